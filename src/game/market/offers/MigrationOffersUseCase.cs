using Wendmoor.Platform.Services;

namespace Wendmoor.Market;

/// <summary>
/// Adverts from older versions of the game lack the random key that the back end needs. This class adds it, once for each player on a device.
/// </summary>
public static class MigrationOffersUseCase
{
    /// <summary>Runs the migration. If it fails, it is repeated when the pharmacy is opened again.</summary>
    public static async Task Execute()
    {
        if (CacheManager.IsOffersMigrationComplete()) return;
        var offers = await PharmacyOrderConnector.QueryAndGetRemainingAdvertisedAsync(CognitoEntry.SaveID!);
        offers.RemoveAll(static offer => !string.IsNullOrEmpty(offer.UUID));
        // Saving an offer replaces its old row, because the keys of the row stay the same. The old rows must not be deleted separately, because
        // that might delete the new ones.
        foreach (var offer in offers) offer.UUID = LocalIdentity.NewGuid().ToString();
        await PharmacyOrderConnector.PutAdvertisedAsync(offers);
        CacheManager.SetOffersMigrationComplete();
    }
}
