using Amazon.DynamoDBv2.DataModel;

namespace Wendmoor.Garden;

/// <summary>A player's request for help with an exhausted patch, stored as a row in the cloud tables.</summary>
[DynamoDBTable("HelpRequest")]
public sealed class HelpRequest : BaseHelpRequest
{
    /// <summary>The patch's column and row, such as "(2,0)".</summary>
    [DynamoDBRangeKey] public string PlaceID = null!;

    [DynamoDBIgnore] public override string Place { get => PlaceID; set => PlaceID = value; }
}

/// <summary>Reads and writes the requests for help with garden patches. The returned tasks can fail.</summary>
public static class PlantationManager
{
    public static async Task PostHelpRequest(string placeID)
    {
        await HelpRequestConnector<HelpRequest>.PostRequest(placeID);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
    }

    /// <summary>Marks a request as answered by the player. Does nothing if the request no longer exists.</summary>
    public static Task FullfillHelpRequest(string saveID, string placeID) => HelpRequestConnector<HelpRequest>.MarkAsHelped(saveID, placeID);

    public static async Task DeleteHelpRequest(string placeID)
    {
        await HelpRequestConnector<HelpRequest>.DeleteRequest(placeID);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
    }

    /// <summary>Returns a player's requests, with the public saves of those who have helped.</summary>
    public static Task<List<HelpRequest>> GetUserRequests(string saveID) => HelpRequestConnector<HelpRequest>.GetRequests(saveID);
}
