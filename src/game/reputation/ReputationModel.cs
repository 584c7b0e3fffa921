using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.ReputationSystem;

/// <summary>A player's reputation in one category, stored as a row in the tables.</summary>
[DynamoDBTable("Reputation")]
public sealed class ReputationModel
{
    public const string AmountIndexName = "CategoryID-Amount-index";

    [DynamoDBHashKey] public string CategoryID = null!;
    [DynamoDBRangeKey] public string SaveID = null!;
    public int Amount;
}

public sealed class ReputationContestant(string saveID, int reputationAmount) : BaseFollower(saveID)
{
    public int ReputationAmount { get; set; } = reputationAmount;
    public bool IsPlayer => GetSaveID() == (CognitoEntry.SaveID ?? "");
    public bool IsFriend => GetSaveID() is { } saveID && FriendsDataZipper.CheckIfPresent(saveID);
}
