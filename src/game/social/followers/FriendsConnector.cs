using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Hospital.Connectors;

/// <summary>A hospital that a player likes. <see cref="MeSaveID"/> belongs to the player, and <see cref="SaveID"/> to the hospital.</summary>
[DynamoDBTable("FollowingList2")]
public sealed class FollowingModel
{
    [DynamoDBHashKey] public string MeSaveID = null!;
    [DynamoDBRangeKey] public string SaveID = null!;
}

/// <summary>A player who likes a hospital. <see cref="MeSaveID"/> belongs to the hospital, and <see cref="SaveID"/> to the player.</summary>
[DynamoDBTable("FollowersList2")]
public sealed class FollowerModel
{
    [DynamoDBHashKey] public string MeSaveID = null!;
    [DynamoDBRangeKey] public string SaveID = null!;
}

/// <summary>Reads and writes the tables that record which players like which hospitals.</summary>
public static class FriendsConnector
{
    public static Task SaveFollowingAsync(FollowingModel following) => CloudTables.Save(following);
    public static Task<FollowingModel?> LoadFollowingAsync(string saveID, string targetSaveID) => CloudTables.Load<FollowingModel>(saveID, targetSaveID);
    public static Task<List<FollowingModel>> QueryAndGetRemainingFollowingAsync(string saveID) => CloudTables.Query<FollowingModel>(saveID);
    public static Task DeleteFollowingAsync(string saveID, string visitingSaveID) => CloudTables.Delete<FollowingModel>(saveID, visitingSaveID);

    public static Task SaveFollowerAsync(FollowerModel follower) => CloudTables.Save(follower);
    public static Task DeleteFollowerAsync(string visitingSaveID, string saveID) => CloudTables.Delete<FollowerModel>(visitingSaveID, saveID);
}
