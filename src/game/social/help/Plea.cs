using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Social;

/// <summary>
/// A request for help, stored as a row in a table. The player who needs help writes the row, a visitor marks it as helped, and the player receives
/// the help at the next check. Each kind of help has its own table, and a class that names the column for the place:
/// <code>
/// [DynamoDBTable("HelpRequest")]
/// public sealed class HelpRequest : Plea
/// {
///     [DynamoDBRangeKey] public string PlaceID = null!;
///     [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
/// }
/// </code>
/// </summary>
public abstract class Plea : CacheManager.IGetPublicSave
{
    /// <summary>The save id of the player who asks.</summary>
    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>The save id of the player who has helped, or null if nobody has helped yet.</summary>
    public string? ByWhom;

    public bool helped;

    /// <summary>The time of the plea in milliseconds. It distinguishes the plea from later ones for the same place. Null in older rows.</summary>
    public long? Asked;

    /// <summary>The helper's card. It isn't stored in the table, but added when pleas are fetched.</summary>
    [DynamoDBIgnore] public PublicSaveModel? user;

    /// <summary>The place that needs help, such as "(2,0)". Each player has at most one row for each place.</summary>
    [DynamoDBIgnore] public abstract string Place { get; set; }

    public string? GetSaveID() => ByWhom;
}

/// <summary>
/// Reads and writes requests for help in the tables. The returned tasks can fail. By the time a task completes, the player may have left the
/// hospital. Use <see cref="Stay"/> to detect this.
/// </summary>
public static class Pleas<T> where T : Plea, new()
{
    static string Me => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    /// <summary>
    /// Asks for help with a place in the player's hospital, such as a garden patch. This replaces any earlier request for the same place.
    /// </summary>
    public static Task Ask(string place) => CloudTables.Save(New(Me, place));

    internal static T New(string owner, string place) => new() { UserID = owner, Place = place, Asked = (long)ServerTime.getMilliSecTime() };

    /// <summary>Helps another player. If two players help with the same place, only the second player is remembered.</summary>
    /// <returns>False if the request no longer exists. Nothing is written in this case.</returns>
    public static Task<bool> Help(string owner, string place) => Help(owner, place, Me);

    /// <summary>
    /// Answers this request, but not a later one for the same place. Requests from older versions of the game don't contain the time, so they
    /// can't be told apart from later ones.
    /// </summary>
    public static Task<bool> Help(T plea)
    {
        if (plea.Asked is not { } asked) return Help(plea.UserID, plea.Place);
        var helped = new T { UserID = plea.UserID, Place = plea.Place, Asked = asked, ByWhom = Me, helped = true };
        return CloudTables.SaveIf(helped, known: new Dictionary<string, DynamoDBEntry?> { [nameof(Plea.Asked)] = asked });
    }

    internal static Task<bool> Help(string owner, string place, string byWhom) => CloudTables.ChangeUnless<T>(owner, place,
        new() { [nameof(Plea.ByWhom)] = byWhom, [nameof(Plea.helped)] = DynamoDBBool.True }, nameof(Plea.UserID), "-");

    /// <summary>Deletes one of the player's own pleas, which has been answered or is no longer needed. Succeeds even if the plea doesn't exist.</summary>
    public static Task Delete(string place) => CloudTables.Delete<T>(Me, place);

    /// <summary>Returns the player's own pleas, including those that others answered while the player was away.</summary>
    public static async Task<List<T>> Own()
    {
        await NewsOfOthers.HaveArrived;
        return await Of(Me);
    }

    /// <summary>Returns all pleas of a player, sorted by place. Each contains the card of the player who has helped, if any.</summary>
    public static async Task<List<T>> Of(string owner)
    {
        var pleas = await CloudTables.Query<T>(owner);
        string[] helpers = [.. pleas.Where(static plea => plea.helped && !string.IsNullOrEmpty(plea.ByWhom)).Select(static plea => plea.ByWhom!).Distinct()];
        if (helpers.Length == 0) return pleas;
        var cards = await PublicSaveConnector.BatchGetAsync(helpers);
        foreach (var plea in pleas.Where(static plea => plea.helped)) plea.user = cards.Find(card => card.SaveID == plea.ByWhom);
        return pleas;
    }
}
