namespace Wendmoor.LiveOps;

// Events about levels, goals, quests and rewards.
public sealed partial class AnalyticsController
{
    /// <summary>The names of the event parameters that report how many of each tool the player has. The index is the ID of the tool.</summary>
    static readonly string[] ToolNames = ["screwdriver", "hammer", "spanner", "shovel", "washer", "plank", "pipe"];

    public void ReportLevelUp(bool onMainScene)
    {
        var parameters = new EventParameters { ["gameplayTime"] = (int)Game.Instance.gameState().GetGameplayTimer() };
        AddTools(parameters);
        ReportEvent(onMainScene ? "levelUp" : "maternityLevelUp", parameters);
    }

    internal static void AddTools(EventParameters parameters)
    {
        IGameState state;
        try { state = Game.Instance.gameState(); }
        catch (IsoException)
        {
            // There is no game state while one scene replaces another, so the tools can't be counted.
            return;
        }
        for (var id = 0; id < ToolNames.Length; id++)
            parameters[ToolNames[id]] = state.GetCureCount(new MedicineRef(MedicineType.Special, id));
    }

    public void ReportObjectivesStatus(string levelGoal, int progress, int maxProgress, bool completed) => ReportEvent("objectives", new()
    {
        ["lgType"] = levelGoal,
        ["lgCurrentProgress"] = progress,
        ["lgMaxProgress"] = maxProgress,
        ["lgCompleted"] = completed,
    });

    /// <param name="completedTasks">The number of completed tasks, out of three, for each quest of the week.</param>
    public void ReportDailyWeekFinished(IReadOnlyCollection<int> completedTasks) => ReportEvent("dailyquest", new()
    {
        ["actionType"] = AnalyticsDailyQuestAction.WeekFinished,
        ["completedQuests"] = completedTasks.Count(tasks => tasks == 3),
        ["completedTasks"] = completedTasks.Sum(),
    });

    public void ReportDailyRewardClaimed(int DayNumber, bool usingAd) =>
        ReportEvent("dailyRewardClaimed", new() { ["dayNumber"] = DayNumber, ["withAd"] = usingAd });

    public void ReportRewardFormDeltaConfirmation(string? rewardID)
    {
        var parameters = new EventParameters();
        if (!string.IsNullOrEmpty(rewardID)) parameters["rewardCampaign"] = rewardID;
        ReportEvent("rewardReceived", parameters);
    }
}
