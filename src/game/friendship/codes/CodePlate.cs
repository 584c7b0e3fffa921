using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Friendship;

/// <summary>
/// Shows the friend code of a simulated neighbour on a small sign below the name of their hospital. Real players have no such sign, because they
/// decide for themselves who gets their code.
/// </summary>
sealed class CodePlate
{
    const string Sign = "hospitalNameSign";

    SceneObject? plate;

    public void TakeDown()
    {
        plate?.Destroy();
        plate = null;
    }

    public async Task PutUp(string? saveID)
    {
        if (string.IsNullOrEmpty(saveID) || BackendSettings.Current.SharesTables) return;
        try
        {
            if (await FriendCodesConnector.LoadAsync(FriendsDesk.Code(saveID)) is not { } row || row.SaveID != saveID
                || !VisitingController.Visiting || SaveLoadController.SaveState.ID != saveID) return;
            if (HospitalAreasMapController.HospitalMap?.Ground.Object.AllInChildren<SuperObject>(inactiveToo: true)
                .FirstOrDefault(static thing => thing.Object.Name == Sign) is not { } sign) return;
            TakeDown();
            plate = new SceneObject("Friend code", sign.Object);
            plate.Add(new StillModel(NameSigns.CodePlate(row.code)));
        }
        catch (Exception problem) when (!Content.Stops(problem)) { Log.Warning($"The sign can't show a friend code: {problem.GetBaseException().Message}"); }
    }
}
