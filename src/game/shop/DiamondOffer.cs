using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Something that is sold for diamonds. Between the player's tap and the delivery, it checks the funds, opens the shop if they aren't enough, and
/// asks for a second tap if the price is high. Nothing is paid if the offer has become out of date.
/// </summary>
/// <param name="Price">The price that the player saw. It stays the same until the second tap.</param>
/// <param name="BuildingTag">The type of building that the purchase is for, for the reports.</param>
public sealed record DiamondOffer(int Price, EconomySource Source, string? BuildingTag = null)
{
    /// <summary>
    /// Whether the offer is still valid. This is checked at each tap, because a patient may have been cured in the meantime, for example.
    /// </summary>
    public required Func<bool> Stands { get; init; }

    /// <summary>Delivers what has just been paid for.</summary>
    public required Action Deliver { get; init; }

    /// <summary>
    /// Identifies the item if a screen sells several with the same <see cref="Source"/>, or one with a changing price. A tap on one item never
    /// confirms another.
    /// </summary>
    public object? What { get; init; }

    /// <summary>Takes the diamonds if the payment has to be reported in several parts. If null, it's reported as one.</summary>
    public Action<IGameState>? Pay { get; init; }

    /// <summary>The position on the map from which the spent diamonds are shown rising.</summary>
    public Vector3? SpentAt { get; init; }

    /// <summary>Closes anything that would cover the shop.</summary>
    public Action? MakeWay { get; init; }

    /// <summary>Creates an offer for one more place in a queue.</summary>
    /// <param name="size">Returns the size of the queue. Checked again at the second tap, because the next place costs more.</param>
    public static DiamondOffer ForQueue(int price, string tag, Vector3? spentAt, Func<int> size, Func<bool> canGrow, Action grow)
    {
        var before = size();
        return new(price, EconomySource.EnlargeQueue, tag)
        {
            Stands = () => size() == before && canGrow(),
            SpentAt = spentAt,
            Deliver = () =>
            {
                NotificationCenter.Instance.BoughtWithDiamonds.Invoke(new BoughtWithDiamondsEventArgs());
                grow();
            },
        };
    }

    /// <summary>Called when the player taps the offer.</summary>
    /// <param name="asker">The screen with the offer. If null, no second tap is asked for, for example when something is dropped on the map.</param>
    public void Take(IDiamondTransactionMaker? asker = null)
    {
        if (!Stands()) return;
        if (!IsAffordable) BaseGameState.Display.OpenShop(MakeWay);
        else if (asker is null) Sell();
        else DiamondTransactionController.Instance.AddDiamondTransaction(Price, Sell, asker, (Source, What));
    }

    public bool IsAffordable => Game.Instance.gameState().GetDiamondAmount() >= Price;

    void Sell()
    {
        if (!Stands() || !IsAffordable) return;
        var player = Game.Instance.gameState();
        if (Pay is not null) Pay(player); else player.RemoveDiamonds(Price, Source, BuildingTag);
        if (SpentAt is { } place) BaseGameState.Display.ShowSpent(place, Price, Icons.Diamond);
        Deliver();
    }
}
