using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital;

/// <summary>The public data of a hospital, which other players' games can read. Times are in seconds since 1970, UTC, or -1 for never.</summary>
[DynamoDBTable("PublicSaves")]
public sealed class PublicSaveModel
{
    const int AdvertisedOfferSeconds = 3 * 3600, StandardOfferSeconds = 60 * 3600;

    [DynamoDBHashKey]
    public string SaveID = null!;

    public string? Name;
    public string? FacebookID;
    public int Level;

    // Each of these says whether the player is asking for help: in the garden, in the epidemic centre, or with patients in bed.
    public bool PlantationHelp;
    public bool EpidemyHelp;
    public bool TreatmentHelp;

    public long lastPromotionOfferAdd = -1;
    public long lastStandardOfferAdd = -1;
    public long lastActivity = -1;

    /// <summary>
    /// The best prize that the player has recently won with soap bubbles, apart from decorations. It is stored as text, such as
    /// "BubbleBoyRewardMedicine;1760000000;BaseElixir(1)".
    /// </summary>
    public string? BestWonItem;

    public string? Platform;
    public string? Language;
    public string? NotificationApiKey;
    public bool PushOn = true;
    public string? ReputationScores;

    /// <summary>Returns a copy of everything except the Facebook id.</summary>
    public PublicSaveModel Copy()
    {
        var copy = (PublicSaveModel)MemberwiseClone();
        copy.FacebookID = null;
        return copy;
    }

    public bool HasAdvertisedOffer() => IsWithin(lastPromotionOfferAdd, AdvertisedOfferSeconds);
    public bool HasStandardOffer() => IsWithin(lastStandardOfferAdd, StandardOfferSeconds);

    static bool IsWithin(long time, int seconds) => time != -1 && (long)ServerTime.getTime() - time < seconds;

    public string Pretty() => $"save id: {SaveID} facebook: {FacebookID} Name:{Name}";
}
