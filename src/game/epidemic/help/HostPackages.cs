using Wendmoor.Art;

namespace Wendmoor.Epidemic;

/// <summary>
/// During a visit, shows which of the host's boxes need help now. This is read from the cloud tables, because the host's saved record may be
/// hours old.
/// </summary>
static class HostPackages
{
    public static async Task UpdateRequests(Epidemy epidemy, string hostID)
    {
        var session = PlayerSession.ForCurrentHospital;
        try
        {
            var rows = await HelpRequestConnector<PackageHelpRequest>.GetRequests(hostID);
            if (session.IsOver) return;
            foreach (var box in epidemy.Packages) box.UpdateRequest(rows.Find(row => row.BoxID == box.BoxID));
            UpdateHelpSigns(epidemy, hostID);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Can't find out what {CognitoEntry.GetHash(hostID)} asks for: {exception.GetBaseException().Message}"); }
    }

    /// <summary>
    /// Called when it is known whether the player's help with a box has reached the host. Does nothing if the player has left the host's
    /// hospital.
    /// </summary>
    public static void ApplyHelpResult(string hostID, string boxID, bool isPacked)
    {
        if (!VisitingController.Visiting || SaveLoadController.SaveState.ID != hostID
            || AllFeatures.Get<EpidemicCentre>().Building?.Epidemy is not { } epidemy
            || epidemy.Packages.Find(box => box.BoxID == boxID) is not { } box) return;
        if (isPacked)
        {
            box.MarkAsPacked(CognitoEntry.SaveID ?? "");
            epidemy.Building?.SayThanks();
        }
        UpdateHelpSigns(epidemy, hostID);
    }

    /// <summary>Updates everything that shows whether the host still needs help with a box.</summary>
    public static void UpdateHelpSigns(Epidemy epidemy, string hostID)
    {
        var isAsking = epidemy.Packages.Exists(static box => box.HasOpenRequest);
        CacheManager.UpdateEpidemyHelpRequest(hostID, isAsking);
        HostBarController.ShowHelpButton(hostID, FriendsIcons.Parcel, "HELP/ASKS_BOX", isAsking ? epidemy.Building?.Object.WorldPosition : null);
        epidemy.NotifyChanged();
    }
}
