using System.Globalization;
using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Market;

/// <summary>
/// An offer: one batch of a medicine in a stall, at one price for the whole of it. It is a row of the tables under its seller's save id,
/// which everybody may read who knows that id.
/// </summary>
public abstract class PharmacyOrder
{
    public const int MostInBatch = 10;

    // Only in this game --------------------------------------------------------------------------------------------------

    /// <summary>Stands among the friends' offers.</summary>
    [DynamoDBIgnore] public bool isFriendOffer;

    /// <summary>The player has been there from the board.</summary>
    [DynamoDBIgnore] public bool isVisited;

    /// <summary>Just put up; the tables haven't confirmed it yet.</summary>
    [DynamoDBIgnore] public bool isLocalOffer;

    /// <summary>Its card still has to hop into the stall, and the medicine to drop from the stock.</summary>
    [DynamoDBIgnore] public bool runSpawnAnim, runDescentAnim;

    /// <summary>The cards of those who deal with it, where they are known.</summary>
    [DynamoDBIgnore] public PublicSaveModel? ownerUser, buyerUser;

    // In the row ---------------------------------------------------------------------------------------------------------

    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>When it was put up, by the clock on the seller's wall: "03/21/2026 14:05:09".</summary>
    [DynamoDBRangeKey] public string ID = null!;

    /// <summary>Until when it is advertised, in seconds since 1970. It stays on its stall afterwards.</summary>
    public long expirationDate;

    /// <summary>The hospital level that the medicine needs.</summary>
    public int requiredLevel;

    [DynamoDBProperty(typeof(MedicineRefConverter))] public MedicineRef? medicine;
    public int amount;

    /// <summary>Of the whole batch, whatever the name says.</summary>
    public int pricePerUnit;

    public bool bought;
    public bool bougthBuyWise;

    /// <summary>What the old doctor buys has the seller's own id here.</summary>
    public string? buyerSaveID;

    /// <summary>The stall, counted from 0.</summary>
    public int sortOrder;

    public string? UUID;

    public bool IsSold => bought || bougthBuyWise;

    /// <summary>Advertising has ended.</summary>
    public bool IsExpired() => expirationDate < (long)ServerTime.getTime();

    /// <summary>What the batch usually costs.</summary>
    public int UsualPrice => medicine!.Entry.defaultPrice * amount;

    // Who deals with it --------------------------------------------------------------------------------------------------

    public string GetBuyerHospitalName() => bougthBuyWise ? Texts.Get("FRIENDS_DR_WISE") : buyerUser?.Name ?? "Wendmoor";
    public int GetBuyerLevel() => bougthBuyWise ? 100 : buyerUser?.Level ?? 1;
    public string GetHospitalName(string defaultValue) => ownerUser is null ? defaultValue : ownerUser.Name ?? defaultValue;
    public int GetLevel() => ownerUser?.Level ?? 1;

    public bool HasPlantationHelpRequest() => ownerUser is { PlantationHelp: true };
    public bool HasEpidemyHelpRequest() => ownerUser is { EpidemyHelp: true };
    public bool HasTreatmentHelpRequest() => ownerUser is { TreatmentHelp: true };

    // Its short text -----------------------------------------------------------------------------------------------------

    /// <summary>"03/21/2026 14:05:09#Syrop(2)#3": what comes back to the player when the offer never reached the tables.</summary>
    public string ShortSaveString() => SaveText.Join('#', ID, medicine, amount);

    /// <returns>Null for anything but a batch of a known medicine.</returns>
    /// <exception cref="FormatException">The amount is no number.</exception>
    public static PharmacyOrder? GetInstance(string strs) => strs.Split('#') is [var id, var medicine, var amount]
        && new PharmacyOrderStandard
        { ID = id, amount = int.Parse(amount, CultureInfo.InvariantCulture), medicine = MedicineRef.Parse(medicine) } is { medicine: not null } order
            ? order : null;

    public string Preety() => $"{UserID}, {ID}, {medicine}, {requiredLevel}";

    /// <summary>Gives a new offer of another kind all that this one has.</summary>
    protected T As<T>(T other) where T : PharmacyOrder
    {
        (other.isFriendOffer, other.isVisited, other.isLocalOffer, other.runSpawnAnim, other.runDescentAnim) =
            (isFriendOffer, isVisited, isLocalOffer, runSpawnAnim, runDescentAnim);
        (other.ownerUser, other.buyerUser, other.UserID, other.ID, other.expirationDate, other.requiredLevel) =
            (ownerUser, buyerUser, UserID, ID, expirationDate, requiredLevel);
        (other.medicine, other.amount, other.pricePerUnit, other.bought, other.bougthBuyWise) = (medicine, amount, pricePerUnit, bought, bougthBuyWise);
        (other.buyerSaveID, other.sortOrder, other.UUID) = (buyerSaveID, sortOrder, UUID);
        return other;
    }
}

/// <summary>Seen by whoever comes into the seller's pharmacy.</summary>
[DynamoDBTable("PharmacyOrdersStandard")]
public sealed class PharmacyOrderStandard : PharmacyOrder
{
    public PharmacyOrderAdvertised ToAdvertised() => As(new PharmacyOrderAdvertised());
}

/// <summary>Besides that on everybody's board, until it expires.</summary>
[DynamoDBTable("PharmacyOrdersAdvertised")]
public sealed class PharmacyOrderAdvertised : PharmacyOrder
{
    /// <summary>The same batch, advertised anew.</summary>
    public PharmacyOrderAdvertised Renewed() => As(new PharmacyOrderAdvertised());

    /// <summary>As the board is kept in the record: "seller!03/21/2026 14:05:09!Syrop(2)!3!45!False!False!True".</summary>
    public override string ToString() => SaveText.Join('!', UserID, ID, medicine, amount, pricePerUnit, bought, isFriendOffer, isVisited);

    /// <summary>Reads what <see cref="ToString"/> writes; older texts lack the last two.</summary>
    public static PharmacyOrderAdvertised Parse(string str)
    {
        if (str.Split('!') is not [var seller, var id, var medicine, var amount, var price, var bought, .. var marks])
            throw new IsoException("COuld not parse string for pharmacy order advertised " + str);
        return new()
        {
            UserID = seller, ID = id, medicine = MedicineRef.Parse(medicine),
            amount = int.Parse(amount, CultureInfo.InvariantCulture), pricePerUnit = int.Parse(price, CultureInfo.InvariantCulture),
            bought = bool.Parse(bought),
            isFriendOffer = marks.Length > 0 && bool.Parse(marks[0]), isVisited = marks.Length > 1 && bool.Parse(marks[1]),
        };
    }
}

/// <summary>All that one player has on sale.</summary>
public sealed record Offers(List<PharmacyOrderAdvertised> Advertised, List<PharmacyOrderStandard> Standard)
{
    /// <summary>The advertised ones first.</summary>
    public IEnumerable<PharmacyOrder> All => Advertised.Concat<PharmacyOrder>(Standard);
}
