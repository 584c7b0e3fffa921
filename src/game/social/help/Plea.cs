using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Social;

/// <summary>
/// The row with which a player asks all others for help. Its owner writes it, a visitor marks it as helped, and the owner collects the help at the
/// next check. Each kind of plea names its table and its second key:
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
    /// <summary>The player who asks.</summary>
    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>The player who has helped, or null if nobody has helped yet.</summary>
    public string? ByWhom;

    public bool helped;

    /// <summary>The time of the plea in milliseconds. It distinguishes the plea from later ones for the same place. Null in older rows.</summary>
    public long? Asked;

    /// <summary>The helper's card. It is only set in answers and never stored in the table.</summary>
    [DynamoDBIgnore] public PublicSaveModel? user;

    /// <summary>The place that needs help, such as "(2,0)". A player has one row for each place.</summary>
    [DynamoDBIgnore] public abstract string Place { get; set; }

    public string? GetSaveID() => ByWhom;
}

/// <summary>
/// Sends pleas and answers those of others. Each task completes when its request has ended, even if the request has failed. Failed requests
/// aren't repeated, because the next check shows what has arrived. The answer may come after the player has left the hospital: see
/// <see cref="Stay"/>.
/// </summary>
public static class Pleas<T> where T : Plea, new()
{
    static string Me => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    /// <summary>Asks for help, even where somebody has helped before.</summary>
    public static Task Ask(string place) => CloudTables.Save(New(Me, place));

    internal static T New(string owner, string place) => new() { UserID = owner, Place = place, Asked = (long)ServerTime.getMilliSecTime() };

    /// <summary>Helps somebody. If two players help, the second one replaces the first.</summary>
    /// <returns>False if nobody is asking for help there any more. Nothing is written then, because that would bring the plea back.</returns>
    public static Task<bool> Help(string owner, string place) => Help(owner, place, Me);

    /// <summary>Helps with exactly this plea and not with a later one for the same place. Pleas of older versions can't be told apart.</summary>
    public static Task<bool> Help(T plea)
    {
        if (plea.Asked is not { } asked) return Help(plea.UserID, plea.Place);
        var helped = new T { UserID = plea.UserID, Place = plea.Place, Asked = asked, ByWhom = Me, helped = true };
        return CloudTables.SaveIf(helped, known: new Dictionary<string, DynamoDBEntry?> { [nameof(Plea.Asked)] = asked });
    }

    internal static Task<bool> Help(string owner, string place, string byWhom) => CloudTables.ChangeUnless<T>(owner, place,
        new() { [nameof(Plea.ByWhom)] = byWhom, [nameof(Plea.helped)] = DynamoDBBool.True }, nameof(Plea.UserID), "-");

    /// <summary>Deletes a plea, because the player no longer needs help there or has received it. Succeeds even if there is no such row.</summary>
    public static Task Delete(string place) => CloudTables.Delete<T>(Me, place);

    /// <summary>Returns everything that the player is asking for, including the help that arrived while they were away.</summary>
    public static async Task<List<T>> Own()
    {
        await NewsOfOthers.HaveArrived;
        return await Of(Me);
    }

    /// <summary>Returns everything that somebody is asking for, in the order of the places, with the cards of those who have helped.</summary>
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
