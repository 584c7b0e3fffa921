using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Friendship;

/// <summary>
/// The table of friendships and invitations. Each of them has two rows, one for each player. The other player's row is changed first. If the
/// program is interrupted before the player's own row is changed, the player can repeat the change.
/// </summary>
public static class InGameFriendConnector
{
    public static Task SaveAsync(InGameFriendModel inGameFriend) => SaveAsync([inGameFriend]);

    /// <param name="rows">The player's own rows. The rows of the other players are updated to match.</param>
    public static async Task SaveAsync(IEnumerable<InGameFriendModel> rows, IEnumerable<InGameFriendModel>? deletedRows = null)
    {
        InGameFriendModel[] ownRows = [.. rows], endedRows = [.. deletedRows ?? []];
        await CloudTables.SaveAll(Array.ConvertAll(ownRows, InGameFriendModel.CreateRevesedModel),
            Array.ConvertAll(endedRows, static row => (row.SaveID, row.MeSaveID)));
        await CloudTables.SaveAll(ownRows, Array.ConvertAll(endedRows, static row => (row.MeSaveID, row.SaveID)));
    }

    public static Task DeleteAsync(string meSaveID, string saveID) => SaveAsync([], [new() { MeSaveID = meSaveID, SaveID = saveID }]);

    /// <summary>
    /// Returns a player's friendships and invitations, with the oldest invitation first. Only the first page of the results is read, which can
    /// hold several thousand rows.
    /// </summary>
    public static Task<List<InGameFriendModel>> FromQueryAndGetNextSetAsync(string meSaveID) =>
        CloudTables.QueryFirstPage<InGameFriendModel>(new QueryOperationConfig
        {
            IndexName = InGameFriendModel.TimeIndex,
            KeyExpression = new Expression
            {
                ExpressionStatement = "#MeSaveID = :MeSaveID",
                ExpressionAttributeNames = { ["#MeSaveID"] = "MeSaveID" },
                ExpressionAttributeValues = { [":MeSaveID"] = meSaveID },
            },
        });
}
