using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Social;

/// <summary>
/// A request for help with a place, such as a garden patch. It is a row in a table. The player who needs help writes the row, a visitor marks it
/// as helped, and the player receives the help at the next check. Each subclass has its own table and names the column for the place:
/// <code>
/// [DynamoDBTable("HelpRequest")]
/// public sealed class HelpRequest : BaseHelpRequest
/// {
///     [DynamoDBRangeKey] public string PlaceID = null!;
///     [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
/// }
/// </code>
/// </summary>
public abstract class BaseHelpRequest : CacheManager.IGetPublicSave
{
    /// <summary>The save id of the player who asks.</summary>
    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>The save id of the player who has helped, or null if nobody has helped yet.</summary>
    public string? ByWhom;

    public bool helped;

    /// <summary>
    /// The time of the request in milliseconds since 1970. It distinguishes the request from later ones for the same place. Null in older rows.
    /// </summary>
    public long? Asked;

    /// <summary>The helper's public save. It isn't stored in the table, but added when requests are fetched.</summary>
    [DynamoDBIgnore] public PublicSaveModel? user;

    /// <summary>The place that needs help, such as "(2,0)" for a garden patch. Each player has at most one row for each place.</summary>
    [DynamoDBIgnore] public abstract string Place { get; set; }

    public string? GetSaveID() => ByWhom;
}

/// <summary>
/// Reads and writes requests for help in the tables. The returned tasks can fail. By the time a task completes, the player may have left the
/// hospital. Use <see cref="PlayerSession"/> to detect this.
/// </summary>
public static class HelpRequestConnector<T> where T : BaseHelpRequest, new()
{
    static string PlayerID => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    /// <summary>
    /// Asks for help with a place in the player's hospital, such as a garden patch. This replaces any earlier request for the same place.
    /// </summary>
    public static Task PostRequest(string place) => CloudTables.Save(CreateRequest(PlayerID, place));

    internal static T CreateRequest(string ownerID, string place) => new() { UserID = ownerID, Place = place, Asked = (long)ServerTime.getMilliSecTime() };

    /// <summary>Marks another player's request as fulfilled. If two players help with the same place, only the second one is remembered.</summary>
    /// <returns>False if the request no longer exists. Nothing is written in this case.</returns>
    public static Task<bool> MarkAsHelped(string ownerID, string place) => MarkAsHelped(ownerID, place, PlayerID);

    /// <summary>
    /// Marks this request as helped, unless it has been deleted or replaced by a later one for the same place. Requests from older versions of
    /// the game don't say when they were made, so a later one may be marked instead.
    /// </summary>
    public static Task<bool> MarkAsHelped(T request)
    {
        if (request.Asked is not { } asked) return MarkAsHelped(request.UserID, request.Place);
        var helped = new T { UserID = request.UserID, Place = request.Place, Asked = asked, ByWhom = PlayerID, helped = true };
        return CloudTables.SaveIfUnchanged(helped, expectedValues: new Dictionary<string, DynamoDBEntry?> { [nameof(BaseHelpRequest.Asked)] = asked });
    }

    internal static Task<bool> MarkAsHelped(string ownerID, string place, string helperID) => CloudTables.UpdateUnlessEqual<T>(ownerID, place,
        new() { [nameof(BaseHelpRequest.ByWhom)] = helperID, [nameof(BaseHelpRequest.helped)] = DynamoDBBool.True }, nameof(BaseHelpRequest.UserID), "-");

    /// <summary>Deletes one of the player's own requests, which has been answered or is no longer needed. Succeeds even if the request doesn't exist.</summary>
    public static Task DeleteRequest(string place) => CloudTables.Delete<T>(PlayerID, place);

    /// <summary>Returns the player's own requests, including those that others answered while the player was away.</summary>
    public static async Task<List<T>> GetOwnRequests()
    {
        await OtherPlayersSync.Completion;
        return await GetRequests(PlayerID);
    }

    /// <summary>Returns all of a player's requests, sorted by the place that needs help. Each contains the helper's public save, if there is one.</summary>
    public static async Task<List<T>> GetRequests(string ownerID)
    {
        var requests = await CloudTables.Query<T>(ownerID);
        string[] helperIDs =
            [.. requests.Where(static request => request.helped && !string.IsNullOrEmpty(request.ByWhom)).Select(static request => request.ByWhom!).Distinct()];
        if (helperIDs.Length == 0) return requests;
        var publicSaves = await PublicSaveConnector.BatchGetAsync(helperIDs);
        foreach (var request in requests.Where(static request => request.helped)) request.user =
            publicSaves.Find(publicSave => publicSave.SaveID == request.ByWhom);
        return requests;
    }
}
