using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Social;

/// <summary>
/// The row by which a player asks all others for help: its owner writes it, a visitor fills it, and the owner's next look brings that home.
/// Each kind names its table and its second key:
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
    /// <summary>Who asks.</summary>
    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>Who has helped; null until then.</summary>
    public string? ByWhom;

    public bool helped;

    /// <summary>When, in milliseconds: tells it from later pleas for the same place. Null in rows of older versions.</summary>
    public long? Asked;

    /// <summary>The helper's card, in answers; never in the table.</summary>
    [DynamoDBIgnore] public PublicSaveModel? user;

    /// <summary>What needs help, as "(2,0)". A player has one row for each.</summary>
    [DynamoDBIgnore] public abstract string Place { get; set; }

    public string? GetSaveID() => ByWhom;
}

/// <summary>
/// Asks for help, and gives it. Each request ends with its task, also when it fails; nothing is sent a second time, as the next look tells what
/// has become of it. The answer may come when nobody wants it any more: see <see cref="Stay"/>.
/// </summary>
public static class Pleas<T> where T : Plea, new()
{
    static string Me => CognitoEntry.SaveID ?? throw new InvalidOperationException("Nobody plays yet.");

    /// <summary>Asks anew, also where somebody has helped before.</summary>
    public static Task Ask(string place) => CloudTables.Save(New(Me, place));

    internal static T New(string owner, string place) => new() { UserID = owner, Place = place, Asked = (long)ServerTime.getMilliSecTime() };

    /// <summary>Helps somebody. Whoever comes second takes the first one's place.</summary>
    /// <returns>False when nobody asks there any more: nothing is written then, or the plea would rise again.</returns>
    public static Task<bool> Help(string owner, string place) => Help(owner, place, Me);

    /// <summary>Helps with this very plea, and with no later one for the same place. Of an older version it can't be told apart.</summary>
    public static Task<bool> Help(T plea)
    {
        if (plea.Asked is not { } asked) return Help(plea.UserID, plea.Place);
        var helped = new T { UserID = plea.UserID, Place = plea.Place, Asked = asked, ByWhom = Me, helped = true };
        return CloudTables.SaveIf(helped, known: new Dictionary<string, DynamoDBEntry?> { [nameof(Plea.Asked)] = asked });
    }

    internal static Task<bool> Help(string owner, string place, string byWhom) => CloudTables.ChangeUnless<T>(owner, place,
        new() { [nameof(Plea.ByWhom)] = byWhom, [nameof(Plea.helped)] = DynamoDBBool.True }, nameof(Plea.UserID), "-");

    /// <summary>The player needs no help there any more, or has taken it home. True to say also when there is no such row.</summary>
    public static Task Delete(string place) => CloudTables.Delete<T>(Me, place);

    /// <summary>All that the player asks for, with what has come of it while they were away.</summary>
    public static async Task<List<T>> Own()
    {
        await NewsOfOthers.HaveCome;
        return await Of(Me);
    }

    /// <summary>All that somebody asks for, in the order of the places, with the cards of those who have helped.</summary>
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
