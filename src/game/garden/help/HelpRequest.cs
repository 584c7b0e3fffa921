using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Garden;

/// <summary>A request for help with an exhausted patch.</summary>
[DynamoDBTable("HelpRequest")]
public sealed class HelpRequest : Plea
{
    /// <summary>The patch's column and row, such as "(2,0)".</summary>
    [DynamoDBRangeKey] public string PlaceID = null!;

    [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
}

/// <summary>Reads and writes the requests for help with patches in the cloud tables. If an operation fails, its task fails.</summary>
public static class PlantationManager
{
    public static async Task PostHelpRequest(string placeID)
    {
        await Pleas<HelpRequest>.Ask(placeID);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
    }

    /// <summary>Records in the request that somebody has helped. This counts even if the owner has taken the request back in the meantime.</summary>
    public static Task FullfillHelpRequest(string saveID, string placeID) => Pleas<HelpRequest>.Help(saveID, placeID);

    public static async Task DeleteHelpRequest(string placeID)
    {
        await Pleas<HelpRequest>.Delete(placeID);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
    }

    /// <summary>Returns the requests, with the cards of the players who have helped.</summary>
    public static Task<List<HelpRequest>> GetUserRequests(string saveID) => Pleas<HelpRequest>.Of(saveID);
}
