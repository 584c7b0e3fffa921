namespace Wendmoor.Storefront;

/// <summary>A pack for new hospitals, which can be bought once. It is only offered if the decision service returns a product for it.</summary>
public sealed class StarterPack
{
    const int FirstLevel = 6, LastLevel = 10;

    bool isRequesting;

    /// <summary>The offer from the decision service. Null before it has been received and after the pack has been bought.</summary>
    public ImageMessage? Message { get; private set; }

    public event Action? Changed;

    static bool CanBeOffered =>
        Game.Instance.gameState() is var player && player.GetHospitalLevel() is >= FirstLevel and <= LastLevel && !player.IsStarterPackUsed()
            && !VisitingController.Visiting;

    /// <summary>Checks whether the pack can be offered. Call this once a minute and after each purchase.</summary>
    public void CheckForStarterPack()
    {
        if (!CanBeOffered)
        {
            // Keep the offer during visits and after level-ups. Only withdraw it once the pack has been bought.
            if (Message is not null && Game.Instance.gameState().IsStarterPackUsed()) SetMessage(null);
            return;
        }
        if (Message is not null || isRequesting) return;
        isRequesting = true;
        DecisionPointCalss.RequestImageMessage(nameof(DecisionPoint.starter_pack), message =>
        {
            isRequesting = false;
            if (message is not null && BaseGameState.Current is not null && message.Products.Any(IAPController.instance.HasContents)) SetMessage(message);
        });
    }

    void SetMessage(ImageMessage? message)
    {
        Message = message;
        Listeners.Notify(Changed);
    }
}
