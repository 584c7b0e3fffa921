namespace Wendmoor.Storefront;

/// <summary>A pack for new hospitals, which can be bought once. It is only offered if the decision service returns a product for it.</summary>
public sealed class StarterPack
{
    const int FirstLevel = 6, LastLevel = 10;

    bool isAsking;

    /// <summary>The answer of the decision service, or null while there is nothing to offer.</summary>
    public ImageMessage? Message { get; private set; }

    public event Action? Changed;

    static bool IsWanted =>
        Game.Instance.gameState() is var player && player.GetHospitalLevel() is >= FirstLevel and <= LastLevel && !player.IsStarterPackUsed()
            && !VisitingController.Visiting;

    /// <summary>Checks whether the pack can be offered. Call this once a minute and after each purchase.</summary>
    public void CheckForStarterPack()
    {
        if (!IsWanted)
        {
            // Keep the offer during visits and after level-ups. Only withdraw it once the pack has been bought.
            if (Message is not null && Game.Instance.gameState().IsStarterPackUsed()) Offer(null);
            return;
        }
        if (Message is not null || isAsking) return;
        isAsking = true;
        DecisionPointCalss.RequestImageMessage(nameof(DecisionPoint.starter_pack), answer =>
        {
            isAsking = false;
            if (answer is not null && BaseGameState.Running is not null && answer.Products.Any(IAPController.instance.Grants)) Offer(answer);
        });
    }

    void Offer(ImageMessage? message)
    {
        Message = message;
        Listeners.Tell(Changed);
    }
}
