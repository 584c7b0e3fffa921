namespace Wendmoor.LiveOps;

// Levels, goals, quests and daily rewards.
public sealed partial class AnalyticsController
{
    public void ReportObjectivesStatus(string levelGoal, int progress, int maxProgress, bool completed) => ReportEvent("objectives", new()
    {
        ["lgType"] = levelGoal,
        ["lgCurrentProgress"] = progress,
        ["lgMaxProgress"] = maxProgress,
        ["lgCompleted"] = completed,
    });

    /// <param name="completedTasks">For each quest of the week, how many of its three tasks were done.</param>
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
