using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>
/// A day with three tasks, a star for each completed one, and a reward that depends on the number of stars. Saved as
/// "TapTheDear!2!10^LevelUp!1!1^TapOnCampFire!0!12^False^True^True^0".
/// </summary>
public sealed class DailyQuest
{
    public const int TASK_PER_DAILY_QUEST = 3;

    public DailyTask[] taskCollection { get; } =
        [.. Enumerable.Range(0, TASK_PER_DAILY_QUEST).Select(static _ => new DailyTask(DailyTaskType.Default, goal: 1))];

    public bool IsDailyQuestRewardPackageClaimed { get; set; }

    /// <summary>False once the stars have begun to fly to this day's card.</summary>
    public bool isStarAnimationNeeded { get; set; } = true;

    /// <summary>False once the switch from the previous day to this one has been shown.</summary>
    public bool isSwitchDayAnimationNeeded { get; set; } = true;

    /// <summary>The number of tasks that the player has replaced on this day. The price of the next replacement depends on it.</summary>
    public int replacementTaskCounter { get; set => field = Math.Max(0, value); }

    public int GetCompletedTasksCount() => taskCollection.Count(static task => task.IsCompleted);
    public bool IsCompleted => GetCompletedTasksCount() == TASK_PER_DAILY_QUEST;

    public bool HasUnclaimedReward => !IsDailyQuestRewardPackageClaimed && GetCompletedTasksCount() > 0;

    public void AssignTaskToDailyQuest(int index, DailyTask task)
    {
        taskCollection[index].RemoveListener();
        taskCollection[index] = task;
    }

    /// <summary>Starts tracking the progress of the tasks.</summary>
    public void Init(Action<DailyTask> onTaskCompleted)
    {
        foreach (var task in taskCollection)
        {
            task.Completed = onTaskCompleted;
            task.AddListener();
        }
    }

    public void StopCounting()
    {
        foreach (var task in taskCollection) task.RemoveListener();
    }

    public string SaveToString() => SaveText.Join('^',
    [
        .. taskCollection.Select(static task => task.SaveToString()), IsDailyQuestRewardPackageClaimed,
        isStarAnimationNeeded, isSwitchDayAnimationNeeded, replacementTaskCounter,
    ]);

    /// <summary>
    /// Reads a saved day. Tasks that can't be read become placeholders, and other values that can't be read are the same as on a new day.
    /// </summary>
    public static DailyQuest LoadFromString(string text)
    {
        var quest = new DailyQuest();
        var parts = text.Split('^');
        for (var i = 0; i < Math.Min(TASK_PER_DAILY_QUEST, parts.Length); i++)
            if (DailyTask.LoadFromString(parts[i]) is { } task) quest.taskCollection[i] = task;
        quest.IsDailyQuestRewardPackageClaimed = ReadFlag(index: 3, defaultValue: false);
        quest.isStarAnimationNeeded = ReadFlag(index: 4, defaultValue: true);
        quest.isSwitchDayAnimationNeeded = ReadFlag(index: 5, defaultValue: true);
        if (SaveText.TryParse(parts.ElementAtOrDefault(6), out int replaced)) quest.replacementTaskCounter = replaced;
        return quest;

        bool ReadFlag(int index, bool defaultValue) => bool.TryParse(parts.ElementAtOrDefault(index), out var isSet) ? isSet : defaultValue;
    }
}
