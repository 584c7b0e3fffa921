using System.Globalization;
using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Market;

/// <summary>
/// An offer of one batch of an item, with one price for the whole batch. Players' offers are stored in the tables under the seller's save id, and
/// everybody who knows this id can read them.
/// </summary>
public abstract class PharmacyOrder
{
    public const int MaxAmount = 10;

    // Not stored in the tables -------------------------------------------------------------------------------------------

    /// <summary>Whether the offer is shown among the friends' offers on the board.</summary>
    [DynamoDBIgnore] public bool isFriendOffer;

    /// <summary>Whether the player has set off to visit the seller by tapping on this offer on the board.</summary>
    [DynamoDBIgnore] public bool isVisited;

    /// <summary>Whether the offer was just put up and the tables haven't confirmed it yet.</summary>
    [DynamoDBIgnore] public bool isLocalOffer;

    /// <summary>Whether the card's entrance animation still has to be shown. <c>runDescentAnim</c> has no effect.</summary>
    [DynamoDBIgnore] public bool runSpawnAnim, runDescentAnim;

    /// <summary>The public saves of the seller and the buyer, if they are known.</summary>
    [DynamoDBIgnore] public PublicSaveModel? ownerUser, buyerUser;

    // Stored in the tables -----------------------------------------------------------------------------------------------

    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>Made from the time at which the offer was put up, for example "03/21/2026 14:05:09".</summary>
    [DynamoDBRangeKey] public string ID = null!;

    /// <summary>
    /// The time at which the offer's advert ends, if it has one, in seconds since 1970. After that, a player's unsold offer stays on its stall,
    /// but the old doctor may buy it.
    /// </summary>
    public long expirationDate;

    public int requiredLevel;

    [DynamoDBProperty(typeof(MedicineRefConverter))] public MedicineRef? medicine;
    public int amount;

    /// <summary>The price of the whole batch, despite the name.</summary>
    public int pricePerUnit;

    public bool bought;
    public bool bougthBuyWise;

    /// <summary>The buyer's save id. If the old doctor has bought the offer, this is the seller's own id.</summary>
    public string? buyerSaveID;

    /// <summary>The index of the offer's stall.</summary>
    public int sortOrder;

    public string? UUID;

    public bool IsSold => bought || bougthBuyWise;

    public bool IsExpired() => expirationDate < (long)ServerTime.getTime();

    /// <summary>The usual price of the whole batch.</summary>
    public int UsualPrice => medicine!.Entry.defaultPrice * amount;

    // Buyer and seller ---------------------------------------------------------------------------------------------------

    public string GetBuyerHospitalName() => bougthBuyWise ? Texts.Get("FRIENDS_DR_WISE") : buyerUser?.Name ?? "Wendmoor";
    public int GetBuyerLevel() => bougthBuyWise ? 100 : buyerUser?.Level ?? 1;
    public string GetHospitalName(string defaultValue) => ownerUser is null ? defaultValue : ownerUser.Name ?? defaultValue;
    public int GetLevel() => ownerUser?.Level ?? 1;

    public bool HasPlantationHelpRequest() => ownerUser is { PlantationHelp: true };
    public bool HasEpidemyHelpRequest() => ownerUser is { EpidemyHelp: true };
    public bool HasTreatmentHelpRequest() => ownerUser is { TreatmentHelp: true };

    // The short text -----------------------------------------------------------------------------------------------------

    /// <summary>
    /// Returns a string such as "03/21/2026 14:05:09#Syrop(2)#3". It contains everything that is needed to return the goods to the player if the
    /// offer never reaches the tables.
    /// </summary>
    public string ShortSaveString() => SaveText.Join('#', ID, medicine, amount);

    /// <returns>The offer; null if the text has the wrong form or the medicine is unknown.</returns>
    /// <exception cref="FormatException">The amount isn't a number.</exception>
    public static PharmacyOrder? GetInstance(string strs) => strs.Split('#') is [var id, var medicine, var amount]
        && new PharmacyOrderStandard
        { ID = id, amount = int.Parse(amount, CultureInfo.InvariantCulture), medicine = MedicineRef.Parse(medicine) } is { medicine: not null } order
            ? order : null;

    public string Preety() => $"{UserID}, {ID}, {medicine}, {requiredLevel}";

    /// <summary>Copies this offer's values to another offer, which may belong to a different subclass.</summary>
    protected T CopyTo<T>(T other) where T : PharmacyOrder
    {
        other.isFriendOffer = isFriendOffer;
        other.isVisited = isVisited;
        other.isLocalOffer = isLocalOffer;
        other.runSpawnAnim = runSpawnAnim;
        other.runDescentAnim = runDescentAnim;
        other.ownerUser = ownerUser;
        other.buyerUser = buyerUser;
        other.UserID = UserID;
        other.ID = ID;
        other.expirationDate = expirationDate;
        other.requiredLevel = requiredLevel;
        other.medicine = medicine;
        other.amount = amount;
        other.pricePerUnit = pricePerUnit;
        other.bought = bought;
        other.bougthBuyWise = bougthBuyWise;
        other.buyerSaveID = buyerSaveID;
        other.sortOrder = sortOrder;
        other.UUID = UUID;
        return other;
    }
}

/// <summary>An offer that hasn't been advertised.</summary>
[DynamoDBTable("PharmacyOrdersStandard")]
public sealed class PharmacyOrderStandard : PharmacyOrder
{
    public PharmacyOrderAdvertised ToAdvertised() => CopyTo(new PharmacyOrderAdvertised());
}

/// <summary>An offer that is or was advertised. This class is also used for some other offers, such as those of friends on the board.</summary>
[DynamoDBTable("PharmacyOrdersAdvertised")]
public sealed class PharmacyOrderAdvertised : PharmacyOrder
{
    public PharmacyOrderAdvertised Copy() => CopyTo(new PharmacyOrderAdvertised());

    /// <summary>
    /// Returns the text that is saved for an offer on the noticeboard, such as "seller!03/21/2026 14:05:09!Syrop(2)!3!45!False!False!True".
    /// </summary>
    public override string ToString() => SaveText.Join('!', UserID, ID, medicine, amount, pricePerUnit, bought, isFriendOffer, isVisited);

    /// <summary>Reads a text written by <see cref="ToString"/>. Older texts lack the last two values.</summary>
    public static PharmacyOrderAdvertised Parse(string str)
    {
        if (str.Split('!') is not [var seller, var id, var medicine, var amount, var price, var bought, .. var flags])
            throw new IsoException("COuld not parse string for pharmacy order advertised " + str);
        return new()
        {
            UserID = seller, ID = id, medicine = MedicineRef.Parse(medicine),
            amount = int.Parse(amount, CultureInfo.InvariantCulture), pricePerUnit = int.Parse(price, CultureInfo.InvariantCulture),
            bought = bool.Parse(bought),
            isFriendOffer = flags.Length > 0 && bool.Parse(flags[0]), isVisited = flags.Length > 1 && bool.Parse(flags[1]),
        };
    }
}

/// <summary>All offers of one player.</summary>
public sealed record Offers(List<PharmacyOrderAdvertised> Advertised, List<PharmacyOrderStandard> Standard)
{
    /// <summary>All offers, with the advertised ones first.</summary>
    public IEnumerable<PharmacyOrder> All => Advertised.Concat<PharmacyOrder>(Standard);
}
