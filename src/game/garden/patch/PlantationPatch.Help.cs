namespace Wendmoor.Garden;

// Friends may wake tired soil once.
public sealed partial class PlantationPatch
{
    /// <summary>A request is on its way, and another one would be too many.</summary>
    bool isAsking;

    /// <summary>Tells a host's plea from later ones, if that is known.</summary>
    long? asked;

    /// <summary>Who has helped here last, until the player says thank you.</summary>
    internal Element? Badge { private get; set { field?.Destroy(); field = value; } }

    protected override void OnDestroyed() => Badge = null;

    /// <summary>Asks friends.</summary>
    public bool HelpAsk()
    {
        if (isVisited || !CanAskForHelp || isAsking) return false;
        _ = Ask();
        return true;
    }

    async Task Ask()
    {
        isAsking = true;
        Jump();
        var stay = Stay.Here;
        try
        {
            await PlantationManager.PostHelpRequest(PlaceID);
            if (stay.IsOver || !this.IsAlive()) return;
            // The shovel may have been quicker.
            if (PatchState is not (EPatchState.fallow or EPatchState.waitingForHelp)) { garden.Help.TakeBack(PlaceID); return; }
            WaitForHelp();
            AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.RequestHelpPlantation);
            DailyTask.Count(DailyTask.DailyTaskType.AskForHelp);
            garden.Help.Refresh();
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not save help request: {failure.GetBaseException().Message}");
            if (stay.IsOver) return;
            BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
            // Perhaps only the answer is lost: the next look tells.
            if (!CloudTables.IsRefusal(failure)) garden.Help.Refresh();
        }
        finally { isAsking = false; }
    }

    internal void WaitForHelp()
    {
        PatchState = EPatchState.waitingForHelp;
        hover?.Refresh();
    }

    /// <summary>Nobody is asked any more.</summary>
    internal void ForgetHelp()
    {
        if (PatchState == EPatchState.waitingForHelp) PatchState = EPatchState.fallow;
        hover?.Refresh();
    }

    /// <summary>A friend was here: the same plant grows again, and its next harvest is the last one before a shovel.</summary>
    internal void Helped()
    {
        if (PatchState is not (EPatchState.waitingForHelp or EPatchState.fallow) || GrowingPlant is not { } plant) return;
        PatchState = EPatchState.empty;
        Sow(plant);
        hover?.Refresh();
    }

    /// <summary>What the host's record doesn't know yet, as that somebody has helped meanwhile.</summary>
    /// <param name="plea">Null when nobody asks for help here.</param>
    internal void ShowAsked(HelpRequest? plea)
    {
        asked = plea?.Asked;
        if (plea is not null && GrowingPlant is not null && PatchState != EPatchState.waitingForHelp) PatchState = EPatchState.waitingForHelp;
        else if (plea is null && PatchState == EPatchState.waitingForHelp) PatchState = EPatchState.empty;
    }

    /// <summary>The player helps on a visit.</summary>
    void HelpDone() => AllFeatures.Of<MedicinalGarden>().Sent.HelpWithPatch(garden.HostID, PlaceID, asked);

    /// <summary>The player has helped. Only a visitor's view: the host's record tells what grows there.</summary>
    internal void ShowHelped()
    {
        if (GrowingPlant is null) return;
        ShowDigging();
        timeFromSeed = 0;
        PatchState = EPatchState.producing;
        garden.Thank();
        garden.UpdateHelpRequestsStatus();
    }

    public static int ExpForGardenHelp => BalanceableFactory.CreateExpForGardenHelpBalanceable().GetBalancedValue();
    public static float DrawShovelForGardenHelpChance => BalanceableFactory.CreateShovelDrawChanceForGardenHelpBalanceable().GetBalancedValue();
}
