using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Something that is sold for diamonds. If the player doesn't have enough of them, the shop opens. A second tap may be needed to confirm the
/// purchase. Nothing is paid if the offer is no longer valid.
/// </summary>
/// <param name="Price">The price, which stays the same while the game waits for a second tap.</param>
/// <param name="BuildingTag">The tag of the object that the purchase is for. It is only used in analytics reports.</param>
public sealed record DiamondOffer(int Price, EconomySource Source, string? BuildingTag = null)
{
    /// <summary>
    /// Returns whether the offer is still valid. This is checked at each tap, because a patient may have been cured in the meantime, for example.
    /// </summary>
    public required Func<bool> IsValid { get; init; }

    public required Action Deliver { get; init; }

    /// <summary>
    /// Distinguishes offers with the same <see cref="Source"/> on the same screen. Without it, a second tap on another item could confirm this
    /// purchase.
    /// </summary>
    public object? Item { get; init; }

    /// <summary>Replaces the usual payment, for example if the diamonds have to be reported in several parts.</summary>
    public Action<IGameState>? Pay { get; init; }

    /// <summary>The position on the map where the spent diamonds are shown. If null, they aren't shown.</summary>
    public Vector3? SpentAmountPosition { get; init; }

    /// <summary>
    /// Called just before the shop opens if the player doesn't have enough diamonds. It can hide a popup that would cover the shop, for example.
    /// </summary>
    public Action? BeforeShopOpens { get; init; }

    /// <summary>Creates an offer for one more place in a queue.</summary>
    /// <param name="getQueueSize">Returns the current size of the queue. If it has changed, the offer is no longer valid, because the next place costs
    /// more.</param>
    public static DiamondOffer CreateForQueue(int price, string tag, Vector3? spentAmountPosition, Func<int> getQueueSize, Func<bool> canGrow, Action grow)
    {
        var offeredSize = getQueueSize();
        return new(price, EconomySource.EnlargeQueue, tag)
        {
            IsValid = () => getQueueSize() == offeredSize && canGrow(),
            SpentAmountPosition = spentAmountPosition,
            Deliver = () =>
            {
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                grow();
            },
        };
    }

    /// <param name="screen">The screen with the offer. If null, the player doesn't have to confirm the purchase.</param>
    public void Buy(IDiamondTransactionMaker? screen = null)
    {
        if (!IsValid()) return;
        if (!IsAffordable) BaseGameState.Display.OpenShop(BeforeShopOpens);
        else if (screen is null) Sell();
        else DiamondTransactionController.Instance.AddDiamondTransaction(Price, Sell, screen, (Source, Item));
    }

    public bool IsAffordable => Game.Instance.gameState().GetDiamondAmount() >= Price;

    void Sell()
    {
        if (!IsValid() || !IsAffordable) return;
        var player = Game.Instance.gameState();
        if (Pay is not null) Pay(player); else player.RemoveDiamonds(Price, Source, BuildingTag);
        if (SpentAmountPosition is { } position) BaseGameState.Display.ShowSpentAmount(position, Price, Icons.Diamond);
        Deliver();
    }
}
