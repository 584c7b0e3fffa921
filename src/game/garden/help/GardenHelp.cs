namespace Wendmoor.Garden;

/// <summary>
/// Keeps a garden and the pleas for it in the tables together: brings home what friends have done, and shows on a visit what is still asked for.
/// </summary>
public sealed class GardenHelp
{
    readonly Plantation garden;
    readonly Lookout lookout;
    bool isLooking, looksAgain;

    public GardenHelp(Plantation garden)
    {
        this.garden = garden;
        lookout = new(GardenNumbers.Current.refreshPlantsDuration, Look);
    }

    sealed class Flag { public bool IsSet; }
    static readonly PerRun<Flag> asks = new(static () => new());

    /// <summary>The player asks for help that nobody has given yet. Stands on their card, also during visits.</summary>
    public static bool HaveHelpRequests
    {
        get => asks.Value.IsSet;
        private set
        {
            if (asks.Value.IsSet == value) return;
            asks.Value.IsSet = value;
            PublicSaveManager.Instance?.UpdatePublicSave();
        }
    }

    internal void Begin()
    {
        // As the card has it. The tables soon tell whether that still holds.
        if (!garden.IsVisited) asks.Value.IsSet = garden.Open.Any(static patch => patch.PatchState == EPatchState.waitingForHelp);
        if (garden.IsOpened && CognitoEntry.SaveID is not null) Refresh();
    }

    internal void End() => lookout.Close();

    /// <summary>Looks at once, and from now on as long as anything is asked for.</summary>
    internal void Refresh() => _ = TryToLook();

    async Task TryToLook()
    {
        try { await Look(); }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Nobody knows who has helped in the garden: {failure.GetBaseException().Message}");
            if (garden.IsAlive() && !garden.IsVisited) Watch(true);
        }
    }

    async Task Look()
    {
        // A plea may have been written after the tables were asked.
        looksAgain |= isLooking;
        if (isLooking) return;
        isLooking = true;
        var stay = Stay.Here;
        try
        {
            do
            {
                looksAgain = false;
                var waiting = garden.Open.Where(static patch => patch.PatchState == EPatchState.waitingForHelp).ToHashSet();
                var requests = await (garden.IsVisited ? Pleas<HelpRequest>.Of(garden.HostID) : Pleas<HelpRequest>.Own());
                if (stay.IsOver || !garden.IsAlive()) return;
                if (garden.IsVisited) OnForeignHelpGet(requests); else OnPersonalHelpGet(requests, waiting);
            }
            while (looksAgain);
        }
        finally { isLooking = false; }
    }

    // The player's own ---------------------------------------------------------------------------------------------------

    /// <param name="waiting">Patches that waited for help when the tables were asked.</param>
    void OnPersonalHelpGet(List<HelpRequest> requests, HashSet<PlantationPatch> waiting)
    {
        var isAsking = false;
        foreach (var request in requests)
        {
            var patch = Vector2i.TryParse(request.PlaceID, out var place) ? garden.At(place) : null;
            if (patch is not null) waiting.Remove(patch);
            // What grows or was dug over needs nobody any more, unless that is so only in a window that was left open.
            if (patch is not { NeedsHelp: true })
            {
                _ = DeleteWhenSaved(request.PlaceID);
                continue;
            }
            if (request.helped) BringHome(request, patch);
            else
            {
                isAsking = true;
                // The game may have been closed before it knew that it had asked.
                if (patch.PatchState != EPatchState.waitingForHelp) patch.WaitForHelp();
            }
        }
        foreach (var patch in waiting) patch.ForgetHelp();
        HaveHelpRequests = isAsking;
        Watch(isAsking);
    }

    void BringHome(HelpRequest request, PlantationPatch patch)
    {
        patch.Helped();
        LastHelpersProvider.Instance.AddLastHelper(request.ByWhom);
        PlantationPlayerBadge.Show(patch, request);
        _ = DeleteWhenSaved(request.PlaceID);
    }

    /// <summary>A record that still waits for help would find neither the plea nor the plant.</summary>
    static async Task DeleteWhenSaved(string placeID)
    {
        if (await SaveSynchronizer.Instance.SaveFirst()) await Delete(placeID);
    }

    void Watch(bool isAsking)
    {
        if (!isAsking) lookout.Close();
        else if (!lookout.IsOpen) lookout.Open(AllFeatures.Of<MedicinalGarden>());
    }

    /// <summary>The plea goes. When that fails, the next look finds it again.</summary>
    internal void TakeBack(string placeID) => _ = Delete(placeID);

    static async Task Delete(string placeID)
    {
        try { await PlantationManager.DeleteHelpRequest(placeID); }
        catch (Exception failure) when (!Content.Stops(failure)) { Log.Warning($"Could not delete help request: {failure.GetBaseException().Message}"); }
    }

    // A host's ------------------------------------------------------------------------------------------------------------

    void OnForeignHelpGet(List<HelpRequest> requests)
    {
        foreach (var patch in garden.Open) patch.ShowAsked(requests.Find(request => !request.helped && request.PlaceID == patch.PlaceID));
        garden.UpdateHelpRequestsStatus();
        if (garden.Open.Any(static patch => patch.PatchState == EPatchState.waitingForHelp)) garden.Plead();
    }
}
