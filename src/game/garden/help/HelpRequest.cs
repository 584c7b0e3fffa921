using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Garden;

/// <summary>A tired patch whose owner asks friends for help.</summary>
[DynamoDBTable("HelpRequest")]
public sealed class HelpRequest : Plea
{
    /// <summary>The patch's column and row, as "(2,0)".</summary>
    [DynamoDBRangeKey] public string PlaceID = null!;

    [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
}

/// <summary>Pleas for patches, in the tables. A request that fails fails its task.</summary>
public static class PlantationManager
{
    public static async Task PostHelpRequest(string placeID)
    {
        await Pleas<HelpRequest>.Ask(placeID);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
    }

    /// <summary>Done also when the owner has meanwhile taken the plea back: whoever came to help has helped.</summary>
    public static Task FullfillHelpRequest(string saveID, string placeID) => Pleas<HelpRequest>.Help(saveID, placeID);

    public static async Task DeleteHelpRequest(string placeID)
    {
        await Pleas<HelpRequest>.Delete(placeID);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
    }

    /// <summary>With the cards of those who have helped.</summary>
    public static Task<List<HelpRequest>> GetUserRequests(string saveID) => Pleas<HelpRequest>.Of(saveID);
}
