using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Friendship;

/// <summary>The table of friendships. Both rows of a pair are written, or deleted, in one request.</summary>
public static class InGameFriendConnector
{
    public static Task SaveAsync(InGameFriendModel inGameFriend) => SaveAsync([inGameFriend]);

    /// <param name="rows">One of each pair.</param>
    public static Task SaveAsync(IEnumerable<InGameFriendModel> rows, IEnumerable<InGameFriendModel>? gone = null) => CloudTables.SaveAll(
        [.. rows.SelectMany(static row => (InGameFriendModel[])[row, InGameFriendModel.CreateRevesedModel(row)])],
        [.. (gone ?? []).SelectMany(static row => ((string, string)[])[(row.MeSaveID, row.SaveID), (row.SaveID, row.MeSaveID)])]);

    public static Task DeleteAsync(string meSaveID, string saveID) => CloudTables.SaveAll<InGameFriendModel>([], [(meSaveID, saveID), (saveID, meSaveID)]);

    /// <summary>How one player stands to others, the oldest invitation first. Only the first page, which holds some thousands.</summary>
    public static Task<List<InGameFriendModel>> FromQueryAndGetNextSetAsync(string meSaveID) => CloudTables.Find<InGameFriendModel>(new QueryOperationConfig
    {
        IndexName = InGameFriendModel.ByTime,
        KeyExpression = new Expression
        {
            ExpressionStatement = "#MeSaveID = :MeSaveID",
            ExpressionAttributeNames = { ["#MeSaveID"] = "MeSaveID" },
            ExpressionAttributeValues = { [":MeSaveID"] = meSaveID },
        },
    });
}
