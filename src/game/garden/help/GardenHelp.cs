namespace Wendmoor.Garden;

/// <summary>
/// Synchronises a garden with the requests for help in the cloud tables. In the player's own garden, it applies what friends have done. On a
/// visit, it shows where help is still needed.
/// </summary>
public sealed class GardenHelp
{
    readonly Plantation garden;
    readonly PeriodicCheck periodicCheck;
    bool isChecking, isCheckPending;

    public GardenHelp(Plantation garden)
    {
        this.garden = garden;
        periodicCheck = new(GardenSettings.Current.refreshPlantsDuration, CheckRequests);
    }

    sealed class Flag { public bool IsSet; }
    static readonly PerRun<Flag> helpFlag = new(static () => new());

    /// <summary>
    /// Whether the player is waiting for friends to help in the garden. Other players see this on the player's card. Visits don't change it.
    /// </summary>
    public static bool HaveHelpRequests
    {
        get => helpFlag.Value.IsSet;
        private set
        {
            if (helpFlag.Value.IsSet == value) return;
            helpFlag.Value.IsSet = value;
            PublicSaveManager.Instance?.UpdatePublicSave();
        }
    }

    internal void StartChecking()
    {
        // If a saved patch was waiting for friends, assume that it still is. The answer from the cloud tables corrects this if necessary.
        if (!garden.IsVisited) helpFlag.Value.IsSet = garden.OpenPatches.Any(static patch => patch.PatchState == EPatchState.waitingForHelp);
        if (garden.IsOpened && CognitoEntry.SaveID is not null) CheckRequestsNow();
    }

    internal void StopChecks() => periodicCheck.Stop();

    internal void CheckRequestsNow() => _ = CheckAndLogErrors();

    async Task CheckAndLogErrors()
    {
        try { await CheckRequests(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't find out who has helped in the garden: {exception.GetBaseException().Message}");
            if (garden.IsAlive() && !garden.IsVisited) SetPeriodicCheck(isNeeded: true);
        }
    }

    async Task CheckRequests()
    {
        // A check that is already running may miss the latest request, so another check follows it.
        isCheckPending |= isChecking;
        if (isChecking) return;
        isChecking = true;
        var session = PlayerSession.ForCurrentHospital;
        try
        {
            do
            {
                isCheckPending = false;
                var waitingPatches = garden.OpenPatches.Where(static patch => patch.PatchState == EPatchState.waitingForHelp).ToHashSet();
                var requests = await (garden.IsVisited ? HelpRequestConnector<HelpRequest>.GetRequests(garden.HostID)
                    : HelpRequestConnector<HelpRequest>.GetOwnRequests());
                if (session.IsOver || !garden.IsAlive()) return;
                if (garden.IsVisited) OnForeignHelpGet(requests); else OnPersonalHelpGet(requests, waitingPatches);
            }
            while (isCheckPending);
        }
        finally { isChecking = false; }
    }

    // Requests of the player ---------------------------------------------------------------------------------------------

    /// <param name="waitingPatches">Patches that were already waiting for help when the tables were queried.</param>
    void OnPersonalHelpGet(List<HelpRequest> requests, HashSet<PlantationPatch> waitingPatches)
    {
        var isAsking = false;
        foreach (var request in requests)
        {
            var patch = Vector2i.TryParse(request.PlaceID, out var position) ? garden.FindPatch(position) : null;
            if (patch is not null) waitingPatches.Remove(patch);
            // The patch doesn't need help any more, for example because the player has dug it over.
            if (patch is not { NeedsHelp: true })
            {
                _ = DeleteRequestAfterSaving(request.PlaceID);
                continue;
            }
            if (request.helped) AcceptHelp(request, patch);
            else
            {
                isAsking = true;
                // The patch isn't marked as waiting yet if the answer to the request was lost or the game was closed before saving.
                if (patch.PatchState != EPatchState.waitingForHelp) patch.WaitForHelp();
            }
        }
        foreach (var patch in waitingPatches) patch.ClearHelpRequest();
        HaveHelpRequests = isAsking;
        SetPeriodicCheck(isAsking);
    }

    void AcceptHelp(HelpRequest request, PlantationPatch patch)
    {
        patch.Helped();
        LastHelpersProvider.Instance.AddLastHelper(request.ByWhom);
        PlantationPlayerBadge.Show(patch, request);
        _ = DeleteRequestAfterSaving(request.PlaceID);
    }

    /// <summary>Saves the game before deleting a request. Otherwise, a friend's help would be lost if an older save were loaded.</summary>
    static async Task DeleteRequestAfterSaving(string placeID)
    {
        if (await SaveSynchronizer.Instance.SaveBeforeRequest()) await DeleteRequest(placeID);
    }

    void SetPeriodicCheck(bool isNeeded)
    {
        if (!isNeeded) periodicCheck.Stop();
        else if (!periodicCheck.IsRunning) periodicCheck.Start(AllFeatures.Get<MedicinalGarden>());
    }

    /// <summary>Deletes a request. If that fails, the next check tries again.</summary>
    internal void WithdrawRequest(string placeID) => _ = DeleteRequest(placeID);

    static async Task DeleteRequest(string placeID)
    {
        try { await PlantationManager.DeleteHelpRequest(placeID); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Could not delete help request: {exception.GetBaseException().Message}"); }
    }

    // Requests of a host --------------------------------------------------------------------------------------------------

    void OnForeignHelpGet(List<HelpRequest> requests)
    {
        foreach (var patch in garden.OpenPatches) patch.UpdateHelpRequest(requests.Find(request => !request.helped && request.PlaceID == patch.PlaceID));
        garden.UpdateHelpRequestsStatus();
        if (garden.OpenPatches.Any(static patch => patch.PatchState == EPatchState.waitingForHelp)) garden.AskVisitorForHelp();
    }
}
