namespace Wendmoor.Storefront;

/// <summary>A pack for young hospitals, once. It is offered as long as its decision point answers with a product.</summary>
public sealed class StarterPack
{
    const int FirstLevel = 6, LastLevel = 10;

    bool isAsking;

    /// <summary>What the point has answered; null while there is nothing to offer.</summary>
    public ImageMessage? Message { get; private set; }

    public event Action? Changed;

    static bool IsWanted =>
        Game.Instance.gameState() is var player && player.GetHospitalLevel() is >= FirstLevel and <= LastLevel && !player.IsStarterPackUsed()
            && !VisitingController.Visiting;

    /// <summary>To be called once a minute, and when it was bought.</summary>
    public void CheckForStarterPack()
    {
        if (!IsWanted)
        {
            // A visit changes nothing, and whoever has grown up may still take what was offered.
            if (Message is not null && Game.Instance.gameState().IsStarterPackUsed()) Offer(null);
            return;
        }
        if (Message is not null || isAsking) return;
        isAsking = true;
        DecisionPointCalss.RequestImageMessage(nameof(DecisionPoint.starter_pack), answer =>
        {
            isAsking = false;
            if (answer is not null && answer.Products.Any(IAPController.instance.Grants)) Offer(answer);
        });
    }

    void Offer(ImageMessage? message)
    {
        Message = message;
        Listeners.Tell(Changed);
    }
}
