using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Something that is sold for coins. Players who don't have enough can buy the missing coins with diamonds, and the purchase then continues.
/// </summary>
/// <param name="BuildingTag">The tag of the object that the purchase is for. It is only used in analytics reports.</param>
public sealed record CoinOffer(int Price, EconomySource Source, string? BuildingTag = null)
{
    /// <summary>Returns whether the offer is still valid. The player may already have bought the item with another tap.</summary>
    public Func<bool> IsValid { get; init; } = static () => true;

    public required Action Deliver { get; init; }

    /// <summary>The position on the map where the spent coins are shown. If null, they aren't shown.</summary>
    public Vector3? SpentAmountPosition { get; init; }

    /// <summary>Called when the player has bought the missing coins. If null, this offer is tried again.</summary>
    public Action? Retry { get; init; }

    /// <summary>Called if the player doesn't buy the missing coins.</summary>
    public Action? OnDeclined { get; init; }

    public bool IsAffordable => MissingCoins <= 0;

    int MissingCoins => Price - Game.Instance.gameState().GetCoinAmount();

    /// <returns>Whether the item has been paid for and delivered.</returns>
    public bool Buy()
    {
        if (!IsValid()) return false;
        if (!IsAffordable)
        {
            BaseGameState.Display.OfferMissingResources(new MissingResources(coins: MissingCoins) { IsStillNeeded = IsValid }, Retry
                ?? (() => Buy()), OnDeclined ?? (static () => { }));
            return false;
        }
        if (Price > 0) Game.Instance.gameState().RemoveCoins(Price, Source, updateCounter: true, BuildingTag);
        if (SpentAmountPosition is { } position) BaseGameState.Display.ShowSpentAmount(position, Price, Icons.Coin);
        Deliver();
        return true;
    }
}
