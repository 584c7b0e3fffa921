using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Something that is sold for coins. Players who don't have enough can buy the missing coins for diamonds, and the purchase then continues.
/// </summary>
/// <param name="BuildingTag">The type of building that the purchase is for, for the reports.</param>
public sealed record CoinOffer(int Price, EconomySource Source, string? BuildingTag = null)
{
    /// <summary>Whether the offer is still valid. The player may already have bought it with another tap.</summary>
    public Func<bool> Stands { get; init; } = static () => true;

    /// <summary>Delivers what has just been paid for.</summary>
    public required Action Deliver { get; init; }

    /// <summary>The position on the map from which the spent coins are shown rising.</summary>
    public Vector3? SpentAt { get; init; }

    /// <summary>Called when the missing coins have been bought. If null, only this payment is tried again.</summary>
    public Action? Again { get; init; }

    /// <summary>Called when the player doesn't have enough coins and doesn't buy any.</summary>
    public Action? Resigned { get; init; }

    public bool IsAffordable => Missing <= 0;

    int Missing => Price - Game.Instance.gameState().GetCoinAmount();

    /// <returns>Whether the price was paid at once.</returns>
    public bool Take()
    {
        if (!Stands()) return false;
        if (!IsAffordable)
        {
            BaseGameState.Display.OfferMissing(new MissingResources(coins: Missing) { IsWanted = Stands }, Again
                ?? (() => Take()), Resigned ?? (static () => { }));
            return false;
        }
        if (Price > 0) Game.Instance.gameState().RemoveCoins(Price, Source, updateCounter: true, BuildingTag);
        if (SpentAt is { } place) BaseGameState.Display.ShowSpent(place, Price, Icons.Coin);
        Deliver();
        return true;
    }
}
