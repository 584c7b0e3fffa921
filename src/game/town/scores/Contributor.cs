using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.TownEvents;

/// <summary>A player's score in one of the town's events. This is a row of the table "Contributor".</summary>
[DynamoDBTable("Contributor")]
public sealed class ContributorModel
{
    [DynamoDBHashKey] public string EventID = null!;
    [DynamoDBRangeKey] public string SaveID = null!;
    public int amount;

    public override string ToString() => SaveText.Join(',', EventID, SaveID, amount);

    /// <summary>Reads a row from the text written by ToString; returns null if the text has a different format.</summary>
    public static ContributorModel? GetInstance(string text) =>
        text.Split(',') is [var eventID, var saveID, var score] && SaveText.TryParse(score, out int amount)
        ? new() { EventID = eventID, SaveID = saveID, amount = amount } : null;
}

/// <summary>A player in a ranking.</summary>
public sealed class Contributor(string saveID, int score) : BaseFollower(saveID)
{
    public int score { get; set; } = score;

    public bool IsPlayer => GetSaveID() == CognitoEntry.SaveID;
}
