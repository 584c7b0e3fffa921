namespace Wendmoor.Garden;

// Friends can restore a patch once. After that, it needs a shovel before they can help again.
public sealed partial class PlantationPatch
{
    /// <summary>Whether a request is being sent.</summary>
    bool isSendingRequest;

    /// <summary>On a visit, the time at which the host asked for help with this patch, in milliseconds since 1970. Null if there is no request or its time
    /// isn't known.</summary>
    long? requestTime;

    /// <summary>The picture of the friend who has restored this patch.</summary>
    internal Element? Badge { private get; set { field?.Destroy(); field = value; } }

    protected override void OnDestroyed() => Badge = null;

    /// <summary>Asks friends to restore the patch. Returns false if that isn't possible now.</summary>
    public bool HelpAsk()
    {
        if (isVisited || !CanAskForHelp || isSendingRequest) return false;
        _ = SendHelpRequest();
        return true;
    }

    async Task SendHelpRequest()
    {
        isSendingRequest = true;
        PlayBounce();
        var session = PlayerSession.ForCurrentHospital;
        try
        {
            await PlantationManager.PostHelpRequest(PlaceID);
            if (session.IsOver || !this.IsAlive()) return;
            // The player may have used a shovel in the meantime.
            if (PatchState is not (EPatchState.fallow or EPatchState.waitingForHelp)) { garden.Help.WithdrawRequest(PlaceID); return; }
            WaitForHelp();
            AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.RequestHelpPlantation);
            DailyTask.ReportProgress(DailyTask.DailyTaskType.AskForHelp);
            garden.Help.CheckRequestsNow();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not save help request: {exception.GetBaseException().Message}");
            if (session.IsOver) return;
            BaseGameState.Display.ShowMessage(Texts.Get("FRIENDS/NOT_SENT"));
            // If there was no answer, the request may still have arrived, so check the cloud tables.
            if (!CloudTables.IsDefiniteFailure(exception)) garden.Help.CheckRequestsNow();
        }
        finally { isSendingRequest = false; }
    }

    internal void WaitForHelp() => PatchState = EPatchState.waitingForHelp;

    /// <summary>Called when the request for help with this patch no longer exists.</summary>
    internal void ClearHelpRequest()
    {
        if (PatchState == EPatchState.waitingForHelp) PatchState = EPatchState.fallow;
    }

    /// <summary>Called when a friend has helped. The same plant grows again, and after its next harvest only a shovel can restore the soil.</summary>
    internal void Helped()
    {
        if (PatchState is not (EPatchState.waitingForHelp or EPatchState.fallow) || GrowingPlant is not { } plant) return;
        PatchState = EPatchState.empty;
        Sow(plant);
    }

    /// <summary>Called on a visit with the current request for this patch, because the host's save may be out of date.</summary>
    /// <param name="request">The host's open request for help, or null if there is none.</param>
    internal void UpdateHelpRequest(HelpRequest? request)
    {
        requestTime = request?.Asked;
        if (request is not null && GrowingPlant is not null && PatchState != EPatchState.waitingForHelp) PatchState = EPatchState.waitingForHelp;
        else if (request is null && PatchState == EPatchState.waitingForHelp) PatchState = EPatchState.empty;
    }

    /// <summary>Helps the owner of the garden with this patch. Called on a visit.</summary>
    void HelpDone() => AllFeatures.Get<MedicinalGarden>().SentHelp.HelpWithPatch(garden.HostID, PlaceID, requestTime);

    /// <summary>Shows a visitor that their help has been accepted. This doesn't change the host's save.</summary>
    internal void ShowHelpAccepted()
    {
        if (GrowingPlant is null) return;
        ShowDigging();
        timeFromSeed = 0;
        PatchState = EPatchState.producing;
        garden.ThankVisitor();
        garden.UpdateHelpRequestsStatus();
    }

    public static int ExpForGardenHelp => BalanceableFactory.CreateExpForGardenHelpBalanceable().GetBalancedValue();
    public static float DrawShovelForGardenHelpChance => BalanceableFactory.CreateShovelDrawChanceForGardenHelpBalanceable().GetBalancedValue();
}
