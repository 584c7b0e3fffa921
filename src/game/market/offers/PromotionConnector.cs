using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Market;

/// <summary>
/// A promotion, which refers to one of a player's advertised offers. The noticeboard picks some promotions at random and shows their offers.
/// </summary>
[DynamoDBTable("Promotion")]
public sealed class PromotionData
{
    public const string SharedKey = "Promotion", UUIDIndex = "PromotionID-UUID-index";

    [DynamoDBHashKey, DynamoDBGlobalSecondaryIndexHashKey(UUIDIndex)] public string PromotionID = SharedKey;

    /// <summary>A random key, by which the promotions are sorted.</summary>
    [DynamoDBRangeKey, DynamoDBGlobalSecondaryIndexRangeKey(UUIDIndex)] public string UUID = null!;

    public int Level;
    public string UserID = null!;
    public string OrderID = null!;
    public long ExpirationTime;
}

public static class PromotionConnector
{
    /// <summary>
    /// Returns a search for the promotions up to a UUID or, if <paramref name="uuidLessOrEqual"/> is false, for those after it. Promotions that
    /// need a level above <paramref name="maxLevel"/> are left out.
    /// </summary>
    /// <param name="limit">The maximum number of rows to read per page, including those that are left out. 0 means no limit.</param>
    public static PromotionSearch FromQuery(string uuid, bool uuidLessOrEqual, int maxLevel, int limit) => new(new QueryOperationConfig
    {
        IndexName = PromotionData.UUIDIndex,
        KeyExpression = new Expression
        {
            ExpressionStatement = $"#PROMOTION_ID = :promotionID AND #UUID {(uuidLessOrEqual ? "<=" : ">")} :uuid",
            ExpressionAttributeNames = { ["#PROMOTION_ID"] = "PromotionID", ["#UUID"] = "UUID" },
            ExpressionAttributeValues = { [":promotionID"] = PromotionData.SharedKey, [":uuid"] = uuid },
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

public sealed class PromotionSearch(QueryOperationConfig query)
{
    ISearch? search;

    public bool IsDone => search is { IsDone: true };

    /// <summary>
    /// Returns the next page without the expired promotions, which stay in the table until the offer is sold or withdrawn. If another program has
    /// added a promotion, it may have no expiration time, and then never expires.
    /// </summary>
    public async Task<List<PromotionData>> GetNextSetAsync()
    {
        var promotions = await CloudTables.Execute(async tables => CloudTables.ConvertReadable<PromotionData>(tables,
            await (search ??= tables.GetTargetTable<PromotionData>().Query(query)).GetNextSetAsync().ConfigureAwait(false)));
        return promotions.FindAll(static promotion => promotion.ExpirationTime == 0 || promotion.ExpirationTime >= (long)ServerTime.getTime());
    }
}
