using Wendmoor.Art;

namespace Wendmoor.Epidemic;

/// <summary>
/// During a visit, shows which of the host's boxes need help now. This is read from the cloud tables, because the host's saved record may be
/// hours old.
/// </summary>
static class HostPackages
{
    public static async Task Show(Epidemy epidemy, string host)
    {
        var stay = Stay.Here;
        try
        {
            var rows = await Pleas<PackageHelpRequest>.Of(host);
            if (stay.IsOver) return;
            foreach (var box in epidemy.Packages) box.Show(rows.Find(row => row.BoxID == box.Place));
            Tell(epidemy, host);
        }
        catch (Exception failure) when (!Content.Stops(failure)) { Log.Warning($"Can't find out what {host} asks for: {failure.GetBaseException().Message}"); }
    }

    /// <summary>
    /// Called when it is known whether the player's help with a box has reached the host. Does nothing if the player has left the host's
    /// hospital.
    /// </summary>
    public static void ShowPacked(string host, string place, bool isPacked)
    {
        if (!VisitingController.Visiting || SaveLoadController.SaveState.ID != host
            || AllFeatures.Of<EpidemicCentre>().House?.Epidemy is not { } epidemy || epidemy.Packages.Find(box => box.Place == place) is not { } box) return;
        if (isPacked)
        {
            box.Finish(CognitoEntry.SaveID ?? "");
            epidemy.House?.Thank();
        }
        Tell(epidemy, host);
    }

    /// <summary>Updates everything that shows whether the host still needs help with a box.</summary>
    public static void Tell(Epidemy epidemy, string host)
    {
        var isAsking = epidemy.Packages.Exists(static box => box.IsAskedFor);
        CacheManager.UpdateEpidemyHelpRequest(host, isAsking);
        HostBarController.ShowPlea(host, FriendsIcons.Parcel, "HELP/ASKS_BOX", isAsking ? epidemy.House?.Object.WorldPosition : null);
        epidemy.TellChange();
    }
}
