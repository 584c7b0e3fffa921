using System.Numerics;

namespace Wendmoor.Plantations;

// Friends may wake tired soil once.
public sealed partial class PlantationPatch
{
    /// <summary>A request is on its way, and another one would be too many.</summary>
    bool isAsking, isHelping;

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
    internal void ShowAsked(bool asks)
    {
        if (asks && GrowingPlant is not null && PatchState != EPatchState.waitingForHelp) PatchState = EPatchState.waitingForHelp;
        else if (!asks && PatchState == EPatchState.waitingForHelp) PatchState = EPatchState.empty;
    }

    /// <summary>The player helps on a visit.</summary>
    void HelpDone()
    {
        if (!isHelping) _ = Help();
    }

    async Task Help()
    {
        isHelping = true;
        var (home, stay, host) = (Stay.AtHome, Stay.Here, garden.HostID);
        try
        {
            await PlantationManager.FullfillHelpRequest(host, PlaceID);
            if (home.IsOver) return;
            // Earned also when the player has gone home meanwhile.
            Reward(host);
            if (stay.IsOver || !this.IsAlive()) return;
            ShowDigging();
            timeFromSeed = 0;
            PatchState = EPatchState.producing;
            garden.Thank();
            garden.UpdateHelpRequestsStatus();
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not save fulfilled help request: {failure.GetBaseException().Message}");
            if (!stay.IsOver) BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
        }
        finally { isHelping = false; }
    }

    const int FirstLevelWithShovels = 15;

    public static int ExpForGardenHelp => BalanceableFactory.CreateExpForGardenHelpBalanceable().GetBalancedValue();
    public static float DrawShovelForGardenHelpChance => BalanceableFactory.CreateShovelDrawChanceForGardenHelpBalanceable().GetBalancedValue();

    void Reward(string host)
    {
        var (player, from) = (Player, this.IsAlive() ? Middle : (Vector3?)null);
        player.Give(new Gift(ResourceType.Exp, ExpForGardenHelp) { Delay = 0.5f, From = from }, EconomySource.PlantationHelp);
        if (player.hospitalLevel >= FirstLevelWithShovels && Engine.Current.Chance.Happens(DrawShovelForGardenHelpChance))
            player.Give(new Gift(Shovel, 1) { Delay = 0.5f, From = from }, EconomySource.BonusItem);
        AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.GiveHelpPlantation, host);
        DailyTask.Count(DailyTask.DailyTaskType.HelpInMedicinalGardens);
        player.IncrementHelpsCounter();
        // The plea is answered, and nobody pays for it again.
        SaveSynchronizer.Instance.InstantSave();
    }
}
