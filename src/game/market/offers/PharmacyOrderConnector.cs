using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Market;

/// <summary>Reads and writes the tables of standard and advertised offers.</summary>
public static class PharmacyOrderConnector
{
    /// <summary>The maximum number of rows to read when looking for offers that a player can buy. Offers that the player can't buy count as well.</summary>
    const int BuyableQueryLimit = 50;

    public static Task SaveStandardAsync(PharmacyOrderStandard order) => CloudTables.Save(order);
    public static Task<PharmacyOrderStandard?> LoadStandardAsync(PharmacyOrder order) => CloudTables.Load<PharmacyOrderStandard>(order.UserID, order.ID);
    public static Task DeleteStandardAsync(PharmacyOrder order) => CloudTables.Delete<PharmacyOrderStandard>(order.UserID, order.ID);

    /// <summary>Returns all of a seller's offers that haven't been advertised, whether they are sold or not.</summary>
    public static Task<List<PharmacyOrderStandard>> QueryAndGetRemainingStandardAsync(string saveID) =>
        ClearInvalidOffers(CloudTables.Query<PharmacyOrderStandard>(saveID));

    /// <summary>
    /// Returns a seller's unadvertised offers that a player of level <paramref name="limit"/> could buy now. Only the first page is read.
    /// </summary>
    public static Task<List<PharmacyOrderStandard>> FromQueryAndGetNextSetStandardAsync(string saveID, int limit) =>
        FindBuyableOffers<PharmacyOrderStandard>(saveID, limit);

    public static async Task SaveAdvertisedAsync(PharmacyOrderAdvertised order)
    {
        await CloudTables.Save(order);
        await PromotionService.AddPromotion(order);
    }

    public static Task<PharmacyOrderAdvertised?> LoadAdvertisedAsync(PharmacyOrder order) => CloudTables.Load<PharmacyOrderAdvertised>(order.UserID, order.ID);
    public static async Task DeleteAdvertisedAsync(PharmacyOrder order)
    {
        await PromotionService.RemovePromotion(order);
        await CloudTables.Delete<PharmacyOrderAdvertised>(order.UserID, order.ID);
    }

    public static Task<List<PharmacyOrderAdvertised>> QueryAndGetRemainingAdvertisedAsync(string saveID) =>
        ClearInvalidOffers(CloudTables.Query<PharmacyOrderAdvertised>(saveID));
    public static Task<List<PharmacyOrderAdvertised>> FromQueryAndGetNextSetAdvertisedAsync(string saveID, int limit) =>
        FindBuyableOffers<PharmacyOrderAdvertised>(saveID, limit);
    public static Task PutAdvertisedAsync(IReadOnlyCollection<PharmacyOrderAdvertised> orders) => CloudTables.SaveAll(orders);

    /// <summary>Returns those of the given offers that still exist, in any order.</summary>
    public static Task<List<PharmacyOrderAdvertised>> BatchGetAdvertisedAsync(IEnumerable<(string UserID, string ID)> keys) =>
        ClearInvalidOffers(CloudTables.LoadAll<PharmacyOrderAdvertised>(keys.Select(static key => (key.UserID, (string?)(key.ID ?? "")))));

    // Offers that somebody may buy at the same moment ----------------------------------------------------------------------------

    /// <returns>False if somebody else was quicker or the offer is gone.</returns>
    public static async Task<bool> MarkAsBoughtAsync(PharmacyOrder order, string buyerSaveID, bool isForWise = false)
    {
        var sale = new Dictionary<string, DynamoDBEntry> { [nameof(order.bought)] = DynamoDBBool.True, [nameof(order.buyerSaveID)] = buyerSaveID };
        if (isForWise) sale[nameof(order.bougthBuyWise)] = DynamoDBBool.True;
        if (!await ChangeUnsoldAsync(order, sale)) return false;
        await PromotionService.RemovePromotion(order);
        return true;
    }

    /// <returns>False if the offer is sold or gone.</returns>
    public static async Task<bool> RenewAdvertAsync(PharmacyOrderAdvertised order)
    {
        if (!await ChangeUnsoldAsync(order, new() { [nameof(order.expirationDate)] = order.expirationDate })) return false;
        await PromotionService.AddPromotion(order);
        return true;
    }

    /// <summary>Deletes an offer from the table that the method's name mentions, unless the offer has been sold.</summary>
    /// <returns>False if the offer has been sold and therefore stays.</returns>
    public static Task<bool> DeleteUnsoldStandardAsync(PharmacyOrder order) => DeleteUnsoldAsync<PharmacyOrderStandard>(order);

    /// <inheritdoc cref="DeleteUnsoldStandardAsync"/>
    public static async Task<bool> DeleteUnsoldAdvertisedAsync(PharmacyOrder order)
    {
        if (!await DeleteUnsoldAsync<PharmacyOrderAdvertised>(order)) return false;
        await PromotionService.RemovePromotion(order);
        return true;
    }

    static Task<bool> DeleteUnsoldAsync<T>(PharmacyOrder order) where T : PharmacyOrder =>
        CloudTables.DeleteUnlessEqual<T>(order.UserID, order.ID, nameof(order.bought), DynamoDBBool.True);

    static Task<bool> ChangeUnsoldAsync(PharmacyOrder order, Dictionary<string, DynamoDBEntry> changes) => order is PharmacyOrderAdvertised
        ? CloudTables.UpdateUnlessEqual<PharmacyOrderAdvertised>(order.UserID, order.ID, changes, nameof(order.bought), DynamoDBBool.True)
        : CloudTables.UpdateUnlessEqual<PharmacyOrderStandard>(order.UserID, order.ID, changes, nameof(order.bought), DynamoDBBool.True);

    static Task<List<T>> FindBuyableOffers<T>(string saveID, int maxLevel) where T : PharmacyOrder =>
        ClearInvalidOffers(CloudTables.QueryFirstPage<T>(new QueryOperationConfig
        {
            KeyExpression = new Expression
            {
                ExpressionStatement = "#USER_ID = :userid",
                ExpressionAttributeNames = { ["#USER_ID"] = "UserID" },
                ExpressionAttributeValues = { [":userid"] = saveID },
            },
            FilterExpression = new Expression
            {
                ExpressionStatement = "#LEVEL <= :level AND #BOUGHT = :bought AND #BOUGHT_BY_WISE = :bougthBuyWise",
                ExpressionAttributeNames = { ["#LEVEL"] = "requiredLevel", ["#BOUGHT"] = "bought", ["#BOUGHT_BY_WISE"] = "bougthBuyWise" },
                ExpressionAttributeValues = { [":level"] = maxLevel, [":bought"] = DynamoDBBool.False, [":bougthBuyWise"] = DynamoDBBool.False },
            },
            Limit = BuyableQueryLimit,
        }));

    /// <summary>The oldest expiration date that an offer can have, in seconds before now. Earlier dates are replaced by this one.</summary>
    const long MaxOfferAge = 60 * 86400;

    /// <summary>
    /// Clears the details of offers that this game can't use. A newer version may sell medicines that this one doesn't have, and anybody can
    /// write an invalid row. The offer then has no medicine and a price of 0, and only occupies its stall until the seller clears it.
    /// </summary>
    static async Task<List<T>> ClearInvalidOffers<T>(Task<List<T>> request) where T : PharmacyOrder
    {
        var orders = await request;
        var oldestExpiration = (long)ServerTime.getTime() - MaxOfferAge;
        foreach (var order in orders)
        {
            order.expirationDate = Math.Max(order.expirationDate, oldestExpiration);
            if (order.ID.Length <= Receipts.MaxIDLength && order.medicine is { } medicine && GameData.Current.Medicines.Find(medicine) is { } entry
                && order.amount is >= 1 and <= PharmacyOrder.MaxAmount && order.pricePerUnit >= 0 && order.pricePerUnit <= entry.maxPrice * order.amount)
                continue;
            order.medicine = null;
            order.amount = 0;
            order.pricePerUnit = 0;
        }
        return orders;
    }
}
