using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Friendship;

/// <summary>
/// Shows the friend code of a simulated neighbour on a small sign below the name of their hospital. Real players have no such sign, because they
/// decide for themselves who gets their code.
/// </summary>
sealed class FriendCodeSign
{
    const string HospitalSignName = "hospitalNameSign";

    SceneObject? codeSign;

    public void Remove()
    {
        codeSign?.Destroy();
        codeSign = null;
    }

    public async Task Show(string? saveID)
    {
        if (string.IsNullOrEmpty(saveID) || BackendSettings.Current.AreTablesShared) return;
        try
        {
            if (await FriendCodesConnector.LoadAsync(LocalFriendService.CalculateFriendCode(saveID)) is not { } row || row.SaveID != saveID
                || !VisitingController.Visiting || SaveLoadController.SaveState.ID != saveID) return;
            if (HospitalAreasMapController.HospitalMap?.Ground.Object.GetAllInChildren<SuperObject>(includeInactive: true)
                .FirstOrDefault(static placedObject => placedObject.Object.Name == HospitalSignName) is not { } sign) return;
            Remove();
            codeSign = new SceneObject("Friend code", sign.Object);
            codeSign.Add(new StillModel(NameSigns.FriendCodePlate(row.code)));
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"The sign can't show a friend code: {exception.GetBaseException().Message}"); }
    }
}
