using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>Something that is sold for coins. Whoever has too few is offered the others for diamonds, and then buys it after all.</summary>
/// <param name="BuildingTag">The type for which it is bought, for the reports.</param>
public sealed record CoinOffer(int Price, EconomySource Source, string? BuildingTag = null)
{
    /// <summary>Whether it is still to be had: another tap may have been quicker.</summary>
    public Func<bool> Stands { get; init; } = static () => true;

    /// <summary>Hands over what has just been paid.</summary>
    public required Action Deliver { get; init; }

    /// <summary>Where on the map the spent coins rise.</summary>
    public Vector3? SpentAt { get; init; }

    /// <summary>What is tried again with the bought coins, where more than this payment hangs on it.</summary>
    public Action? Again { get; init; }

    /// <summary>The player has too few coins, and buys none.</summary>
    public Action? Resigned { get; init; }

    public bool IsAffordable => Missing <= 0;

    int Missing => Price - Game.Instance.gameState().GetCoinAmount();

    /// <returns>Whether it was paid at once.</returns>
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
