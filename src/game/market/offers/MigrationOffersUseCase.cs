using Wendmoor.Platform.Services;

namespace Wendmoor.Market;

/// <summary>Gives the player's adverts from older games the random key that the back end needs. This is done once for each player on a device.</summary>
public static class MigrationOffersUseCase
{
    /// <summary>If this fails, it is repeated the next time.</summary>
    public static async Task Execute()
    {
        if (CacheManager.IsOffersMigrationComplete()) return;
        var offers = await PharmacyOrderConnector.QueryAndGetRemainingAdvertisedAsync(CognitoEntry.SaveID!);
        // The others are recent, and may sell something that only a newer game knows.
        offers.RemoveAll(static offer => !string.IsNullOrEmpty(offer.UUID));
        // The rows are overwritten in place. Deleting them as well might erase them all.
        foreach (var offer in offers) offer.UUID = LocalIdentity.NewGuid().ToString();
        await PharmacyOrderConnector.PutAdvertisedAsync(offers);
        CacheManager.SetOffersMigrationComplete();
    }
}
