using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Market;

/// <summary>Chooses the offers for the board: random adverts, at most one from each seller, and the offers for the friends' page.</summary>
public static class GlobalOffersUseCase
{
    const int QueryLimit = 2000;

    public static async Task<List<PharmacyOrderAdvertised>> GetOffers()
    {
        var level = Game.Instance.gameState().GetHospitalLevel();
        var randomOffers = GetRandomOffers(level);
        var friendsOffers = FriendsOffersUseCase.GetFriendsOffers(GameState.Get().GetFriendsOffersSlotsCount(), level);
        await Task.WhenAll(randomOffers, friendsOffers);
        return [.. await randomOffers, .. await friendsOffers];
    }

    /// <summary>
    /// Returns the adverts that some random promotions refer to. Promotions are sorted by random keys, so they are read from a random position,
    /// first in one direction and then in the other, until there are enough.
    /// </summary>
    static async Task<List<PharmacyOrderAdvertised>> GetRandomOffers(int maxLevel)
    {
        var promos = new List<PromotionData>();
        var startKey = LocalIdentity.NewGuid().ToString();
        var startsWithLess = Engine.Current.VisualRandom.NextBool(0.5f);
        var maxCount = BundleManager.GetGlobalOffersMaxSlotsCount();
        foreach (var isLess in (bool[])[startsWithLess, !startsWithLess])
        {
            var search = PromotionConnector.FromQuery(startKey, isLess, maxLevel, QueryLimit);
            while (!search.IsDone && promos.Count < maxCount) AddNewPromos(promos, await search.GetNextSetAsync(), CognitoEntry.SaveID!, maxCount);
        }
        if (promos.Count == 0) return [];
        try
        {
            var offers = await PharmacyOrderConnector.BatchGetAdvertisedAsync([.. promos.Select(static promo => (promo.UserID, promo.OrderID))]);
            // Shuffle the offers, because the board may only have room for the first few of them.
            Engine.Current.VisualRandom.Shuffle(offers);
            return offers;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch other players' offers for the board: {exception.GetBaseException().Message}");
            return [];
        }
    }

    /// <summary>
    /// Adds at most one promotion from each seller, and none of the player's own. Promotions with invalid keys are left out, because anybody may
    /// have written them.
    /// </summary>
    public static void AddNewPromos(List<PromotionData> promos, IEnumerable<PromotionData> newPromos, string userID, int maxCount)
    {
        foreach (var promo in newPromos)
        {
            if (promos.Count >= maxCount) return;
            if (promo.UserID != userID && TableInfo.CanBeKey(promo.UserID, promo.OrderID ?? "") && !promos.Exists(existing => existing.UserID == promo.UserID))
                promos.Add(promo);
        }
    }
}
