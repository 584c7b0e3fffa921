using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Compensation;

/// <summary>A present from customer support.</summary>
[DynamoDBTable("RecompensationGifts")]
public sealed class RecompensationGiftModel
{
    /// <summary>The save id of the player who gets the present.</summary>
    [DynamoDBHashKey] public string UserID = null!;

    /// <summary>A whole number other than 0, as text. The present with the highest number is the latest.</summary>
    [DynamoDBRangeKey] public string TransactionID = null!;

    /// <summary>The rewards as text, such as "coin;||250#coin3!diamond;||5#dynamic".</summary>
    public string? Reward;

    /// <summary>The name of a <see cref="RecompensationType"/>.</summary>
    public string? RewardType;
}

public enum RecompensationType { recompensation, reward, support }

public static class RecompensationGiftConnector
{
    public static Task<List<RecompensationGiftModel>> QueryAndGetRemainingAsync(string saveID) => CloudTables.Query<RecompensationGiftModel>(saveID);

    /// <param name="gifts">The rows to delete, without duplicates.</param>
    public static Task DeleteAsync(IReadOnlyCollection<RecompensationGiftModel> gifts) =>
        CloudTables.SaveAll<RecompensationGiftModel>([], [.. gifts.Select(static gift => (gift.UserID, gift.TransactionID))]);
}
