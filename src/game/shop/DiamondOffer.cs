using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Something that is sold for diamonds. Between the tap and the goods it sees to the funds, the way to the shop when they don't do,
/// and the second tap that dear things want; nothing is paid for what has been overtaken meanwhile.
/// </summary>
/// <param name="Price">As the player saw it; it holds until the second tap.</param>
/// <param name="BuildingTag">The type for which it is bought, for the reports.</param>
public sealed record DiamondOffer(int Price, EconomySource Source, string? BuildingTag = null)
{
    /// <summary>Whether what the player saw is still to be had, asked at each tap: a patient may have been cured by then.</summary>
    public required Func<bool> Stands { get; init; }

    /// <summary>Hands over what has just been paid.</summary>
    public required Action Deliver { get; init; }

    /// <summary>
    /// Which this is, where one screen sells several things with the same <see cref="Source"/>, or one at changing prices. A tap for another never
    /// confirms it.
    /// </summary>
    public object? What { get; init; }

    /// <summary>Takes the diamonds, where one report doesn't tell it all.</summary>
    public Action<IGameState>? Pay { get; init; }

    /// <summary>Where on the map the spent diamonds rise.</summary>
    public Vector3? SpentAt { get; init; }

    /// <summary>Closes what would stand before the shop.</summary>
    public Action? MakeWay { get; init; }

    /// <summary>One more place in a queue.</summary>
    /// <param name="size">Asked again at the second tap: the next place costs more.</param>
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

    /// <summary>The player's tap.</summary>
    /// <param name="asker">The screen of the tap. Without one nobody can be asked for a second, as when something is let go on the map.</param>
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
