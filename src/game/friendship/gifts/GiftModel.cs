using System.Globalization;
using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Friendship;

/// <summary>A present in somebody's mailbox. Its content is decided when it is opened.</summary>
[DynamoDBTable("Gift")]
public sealed class GiftModel
{
    [DynamoDBHashKey] public string TargetSaveID = null!;

    /// <summary>
    /// The id of the present. It begins with a time in seconds since 1970, such as "1760000000.250000". The table is sorted by id, so older
    /// presents usually come first.
    /// </summary>
    [DynamoDBRangeKey] public string ID = null!;

    /// <summary>The sender's save id.</summary>
    public string? SaveID;
    public bool IsThankYouGift;

    public static GiftModel Create(string from, string to, double at, bool isThankYouGift) =>
        new() { TargetSaveID = to, ID = CreateID(at), SaveID = from, IsThankYouGift = isThankYouGift };

    public static string CreateID(double at) => at.ToString("F6", CultureInfo.InvariantCulture);

    /// <summary>
    /// Whether the present is invalid, because it has no sender or its id is too long. The game never sends such presents, but somebody might
    /// write them into the table to fill up the player's record.
    /// </summary>
    [DynamoDBIgnore] public bool IsInvalid => string.IsNullOrEmpty(SaveID) || ID.Length > Receipts.MaxIDLength;

    public override string ToString() => $"{TargetSaveID},{ID},{SaveID},{IsThankYouGift}";
}

public static class GiftConnector
{
    public static Task SaveAsync(GiftModel gift) => CloudTables.Save(gift);

    /// <summary>Returns everything in somebody's mailbox, the oldest first.</summary>
    public static Task<List<GiftModel>> QueryAndGetRemainingAsync(string saveID) => CloudTables.Query<GiftModel>(saveID);

    /// <summary>The number of presents that are read at once. A mailbox normally contains far fewer.</summary>
    public const int MaxPerRequest = 100;

    /// <summary>Returns the oldest presents in somebody's mailbox. The list may be longer than requested.</summary>
    /// <param name="filter">Returns whether to include a present. The others don't count towards the requested number.</param>
    public static Task<List<GiftModel>> GetOldestAsync(string saveID, int count = MaxPerRequest, Func<GiftModel, bool>? filter = null) =>
        CloudTables.GetFirst<GiftModel>(saveID, count, filter ?? (static _ => true));

    public static Task DeleteAsync(IReadOnlyCollection<GiftModel> gifts) => SaveAsync([], gifts);

    public static Task SaveAsync(IReadOnlyCollection<GiftModel> gifts, IEnumerable<GiftModel> deletedGifts) =>
        CloudTables.SaveAll(gifts, [.. deletedGifts.Select(static gift => (gift.TargetSaveID, gift.ID))]);
}

public sealed class Giver(GiftModel giftModel) : BaseFollower(giftModel.SaveID)
{
    public bool IsThankYouGift() => giftModel.IsThankYouGift;
}
