using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Market;

/// <summary>Names one advertised offer of anybody. The back end keeps these rows; the board draws some of them.</summary>
[DynamoDBTable("Promotion")]
public sealed class PromotionData
{
    public const string All = "Promotion", ByUUID = "PromotionID-UUID-index";

    [DynamoDBHashKey, DynamoDBGlobalSecondaryIndexHashKey(ByUUID)] public string PromotionID = All;

    /// <summary>Drawn by lot, so that whoever starts reading anywhere finds a fair choice.</summary>
    [DynamoDBRangeKey, DynamoDBGlobalSecondaryIndexRangeKey(ByUUID)] public string UUID = null!;

    public int Level;
    public string UserID = null!;
    public string OrderID = null!;
    public long ExpirationTime;
}

/// <summary>The table of promotions.</summary>
public static class PromotionConnector
{
    /// <summary>Begins to read the promotions on one side of a UUID, for players of up to a level.</summary>
    /// <param name="limit">Rows a page, before those are left out that need more; 0 leaves it to the table.</param>
    public static PromotionSearch FromQuery(string uuid, bool uuidLessOrEqual, int maxLevel, int limit) => new(new QueryOperationConfig
    {
        IndexName = PromotionData.ByUUID,
        KeyExpression = new Expression
        {
            ExpressionStatement = $"#PROMOTION_ID = :promotionID AND #UUID {(uuidLessOrEqual ? "<=" : ">")} :uuid",
            ExpressionAttributeNames = { ["#PROMOTION_ID"] = "PromotionID", ["#UUID"] = "UUID" },
            ExpressionAttributeValues = { [":promotionID"] = PromotionData.All, [":uuid"] = uuid },
        },
        FilterExpression = new Expression
        {
            ExpressionStatement = "#LEVEL <= :level",
            ExpressionAttributeNames = { ["#LEVEL"] = "Level" },
            ExpressionAttributeValues = { [":level"] = maxLevel },
        },
        Limit = limit == 0 ? int.MaxValue : limit,
    });
}

/// <summary>Promotions, page by page.</summary>
public sealed class PromotionSearch(QueryOperationConfig query)
{
    ISearch? search;

    public bool IsDone => search is { IsDone: true };

    public Task<List<PromotionData>> GetNextSetAsync() => CloudTables.Ask(async tables =>
        CloudTables.Readable<PromotionData>(tables,
            await (search ??= tables.GetTargetTable<PromotionData>().Query(query)).GetNextSetAsync().ConfigureAwait(false)));
}
