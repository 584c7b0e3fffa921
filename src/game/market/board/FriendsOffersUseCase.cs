namespace Wendmoor.Market;

/// <summary>
/// Collects offers from the player's friends, or from other players if the player has no friends. The offers come from as many sellers as
/// possible: first one advert from each, and then their other adverts. Offers that aren't advertised follow in the same way.
/// </summary>
public static class FriendsOffersUseCase
{
    /// <summary>The maximum number of sellers that are considered. This is far more than the board can show.</summary>
    const int MaxSellers = 200;

    public static async Task<List<PharmacyOrderAdvertised>> GetFriendsOffers(int maxOffers, int maxLevel)
    {
        var allFriends = FriendsDataZipper.GetFbAndIGFWithoutWise();
        string[] sellerIDs = [.. (allFriends.Count > 0 ? allFriends : await Friends.GetPeopleToVisit()).Select(static friend => friend.GetSaveID())
            .OfType<string>().Where(static id => id != VisitingController.WiseSaveID).Take(MaxSellers)];
        if (sellerIDs.Length == 0) return [];
        var publicSaves = await PublicSaveConnector.BatchGetAsync(sellerIDs);
        var offers = new List<PharmacyOrderAdvertised>();
        await CollectOffers([.. publicSaves.Where(static publicSave => publicSave.HasAdvertisedOffer())], offers, maxOffers,
            id => PharmacyOrderConnector.FromQueryAndGetNextSetAdvertisedAsync(id, maxLevel));
        await CollectOffers([.. publicSaves.Where(static publicSave => publicSave.HasStandardOffer())], offers, maxOffers,
            async id => [.. (await PharmacyOrderConnector.FromQueryAndGetNextSetStandardAsync(id, maxLevel)).Select(static order => order.ToAdvertised())]);
        foreach (var friendOffer in offers) friendOffer.isFriendOffer = true;
        return offers;
    }

    /// <summary>
    /// Takes one random offer from each seller until there are enough. If there are still too few after all sellers have been asked, adds further
    /// offers from the same sellers.
    /// </summary>
    public static async Task CollectOffers(IList<PublicSaveModel> sellers, List<PharmacyOrderAdvertised> offers, int maxOffers,
        Func<string, Task<List<PharmacyOrderAdvertised>>> loadOffers)
    {
        var random = Engine.Current.VisualRandom;
        var remainingOffers = new List<PharmacyOrderAdvertised>();
        random.Shuffle(sellers);
        for (var nextSeller = 0; nextSeller < sellers.Count && offers.Count < maxOffers;)
        {
            var requests = sellers.Skip(nextSeller).Take(maxOffers - offers.Count).Select(seller => IgnoreFailure(loadOffers(seller.SaveID))).ToArray();
            nextSeller += requests.Length;
            foreach (var sellerOffers in await Task.WhenAll(requests))
            {
                if (sellerOffers.Count == 0) continue;
                var index = random.Below(sellerOffers.Count);
                offers.Add(sellerOffers[index]);
                sellerOffers.RemoveAt(index);
                remainingOffers.AddRange(sellerOffers);
            }
        }
        random.Shuffle(remainingOffers);
        offers.AddRange(remainingOffers.Take(Math.Max(0, maxOffers - offers.Count)));
    }

    // A seller whose offers can't be read is treated as having none.
    static async Task<List<PharmacyOrderAdvertised>> IgnoreFailure(Task<List<PharmacyOrderAdvertised>> request)
    {
        try { return await request; }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { return []; }
    }
}
