using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>
/// Runs the player's daily quests. Each one begins a day after the previous one, even while the game is closed. After the seventh, the next week
/// begins when the player has confirmed the summary. The times follow the clock in the player's time zone.
/// </summary>
public sealed class DailyQuestController : Component
{
    const int DAY = 86_400, WEEK = DailyQuestSynchronizer.DaysOfWeek * DAY;

    public DailyQuestSynchronizer Week { get; } = new();

    /// <summary>
    /// Raised when the quests have been loaded, the day has changed, a week has begun, a reward has been taken, or a task has been replaced.
    /// </summary>
    public event Action? Changed;

    /// <summary>Raised when one of today's tasks has just been completed.</summary>
    public event Action? StarWon;

    /// <summary>The quest whose progress is being counted. Null before the first week and after the last day.</summary>
    DailyQuest? currentDailyQuest;

    static long LocalUnixTime => ServerTime.time.GetUnixServerTime();

    public bool IsFirstStart => !Week.IsDailyQuestFuncionalityStarted;
    public bool isWeekPassed => Week.DayCounter >= DailyQuestSynchronizer.DaysOfWeek;
    public IReadOnlyList<DailyQuest> GetAllDailyQuests => Week.DailyQuests;

    /// <summary>Today's quest or, when the week is over, that of the last day.</summary>
    public DailyQuest GetCurrentDailyQuest => Week.DailyQuests[Math.Min(Week.DayCounter, DailyQuestSynchronizer.DaysOfWeek - 1)];

    /// <summary>In seconds.</summary>
    public int TimeTillNextDay => IsFirstStart ? 0 : (int)Math.Clamp(Week.WeeklyEnd - WEEK + (Week.DayCounter + 1L) * DAY - LocalUnixTime, 0, DAY);

    /// <summary>Whether a reward can be taken or a new week can begin.</summary>
    public bool NeedsAttention =>
        !IsFirstStart && (isWeekPassed || Week.DailyQuests.Any(quest => quest.HasUnclaimedReward && (quest != GetCurrentDailyQuest || quest.IsCompleted)));

    // Days ----------------------------------------------------------------------------------------------------------------

    protected override void OnCreated() => StartRoutine(UpdateEverySecond());

    // Unsubscribes the current day's tasks, because their events may still be raised after the scene has ended.
    protected override void OnDestroyed() => currentDailyQuest?.StopCounting();

    IEnumerator<float> UpdateEverySecond()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            EmulateTime();
        }
    }

    /// <param name="canCreateTasks">Whether unreadable tasks can be replaced now. This isn't possible in the maternity ward, where the game doesn't know
    /// what the player can do.</param>
    public void LoadFromString(string? text, bool canCreateTasks = true)
    {
        currentDailyQuest?.StopCounting();
        currentDailyQuest = null;
        Week.LoadFromString(text);
        if (IsFirstStart)
        {
            Listeners.Notify(Changed);
            return;
        }
        if (canCreateTasks) ReplaceUnreadableTasks();
        EmulateTime();
        if (currentDailyQuest is null) SetCurrentDailyQuest(isNew: false);
    }

    /// <summary>Replaces tasks that couldn't be read, because the player could never complete them.</summary>
    void ReplaceUnreadableTasks()
    {
        DailyQuestGenerator? generator = null;
        for (var day = 0; day < Week.DailyQuests.Length; day++)
            for (var slot = 0; slot < DailyQuest.TASK_PER_DAILY_QUEST; slot++)
                if (Week.DailyQuests[day].taskCollection[slot].taskType == DailyTaskType.Default)
                {
                    generator ??= new DailyQuestGenerator();
                    Week.DailyQuests[day].AssignTaskToDailyQuest(slot,
                        generator.CreateTask(Engine.Current.Random.Pick(generator.GetReplacementTypes([Week.DailyQuests[day]])), day));
                }
        if (Week.TasksForReplace.Count == 0) Week.TasksForReplace = (generator ?? new()).GetReplacementTypes(Week.DailyQuests);
    }

    /// <summary>Moves on to the current day. If the clock was set back, this may be an earlier day of the same week.</summary>
    public void EmulateTime()
    {
        // Once the week is over, it stays over until the player begins the next one, even if the clock is set back.
        if (IsFirstStart || isWeekPassed) return;
        Week.WeeklyEnd = new StoredTime(Week.WeeklyEnd).GetValidEnd(LocalUnixTime, WEEK);
        var day = (int)Math.Clamp((LocalUnixTime - Week.WeeklyEnd + WEEK) / DAY, 0, DailyQuestSynchronizer.DaysOfWeek);
        if (day == Week.DayCounter) return;
        Week.DayCounter = day;
        if (isWeekPassed) AnalyticsController.instance.ReportDailyWeekFinished([.. Week.DailyQuests.Select(static quest => quest.GetCompletedTasksCount())]);
        SetCurrentDailyQuest();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
    }

    /// <param name="isNew">Whether the tasks are new. If so, the game forgets what has already been counted, such as which doctors the player has
    /// read about.</param>
    void SetCurrentDailyQuest(bool isNew = true)
    {
        currentDailyQuest?.StopCounting();
        currentDailyQuest = isWeekPassed ? null : GetCurrentDailyQuest;
        currentDailyQuest?.Init(OnTaskCompleted);
        if (isNew) DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.InvokeUpdate();
        Listeners.Notify(Changed);
    }

    void OnTaskCompleted(DailyTask task)
    {
        SoundsController.Instance.PlayDailyQuestStar(GetCurrentDailyQuest.GetCompletedTasksCount() - 1);
        Listeners.Notify(StarWon);
    }

    // Weeks ---------------------------------------------------------------------------------------------------------------

    /// <summary>Starts the first week. Called when the player opens the quests for the first time, which also completes the first task.</summary>
    public void FirstWeeklyStart()
    {
        StartWeek(new DailyQuestGenerator(), static generator => generator.GenerateDailyQuestsForFirstWeekEver());
        DailyTask.ReportProgress(DailyTaskType.UnlockDailyQuests);
    }

    void StartWeek(DailyQuestGenerator generator, Func<DailyQuestGenerator, DailyQuest[]> generate)
    {
        Week.SetDailyQuests(generate(generator));
        Week.TasksForReplace = generator.GetReplacementTypes(Week.DailyQuests);
        Week.DayCounter = 0;
        Week.WeeklyEnd = LocalUnixTime + WEEK;
        Week.WeekCounter++;
        SetCurrentDailyQuest();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
    }

    /// <summary>
    /// Pays the rewards that the summary has shown and begins the next week. Both happen in the same step, so that no save contains only one of
    /// them.
    /// </summary>
    public void ClaimRewardWeekly(IReadOnlyList<RewardPackage> rewardsToClaim)
    {
        if (!isWeekPassed) return;
        foreach (var package in rewardsToClaim) package.Collect();
        StartWeek(new DailyQuestGenerator(), static generator => generator.GenerateDailyQuestesForEntireWeek());
    }

    // Rewards and replacements --------------------------------------------------------------------------------------------

    /// <summary>Pays the reward for a day's stars, but only once. Today's reward can't be taken until the player has won all three stars.</summary>
    /// <returns>The reward, which the caller can show, or null if there is none.</returns>
    public RewardPackage? ClaimRewardForQuest(int day)
    {
        var quest = Week.DailyQuests[day];
        if (!quest.HasUnclaimedReward || day > Week.DayCounter || day == Week.DayCounter && !quest.IsCompleted
            || RewardPackage.CreateForDay(quest, day) is not { } package)
        {
            Log.Info($"there is no reward for given quest! Quest has completed tasks: {quest.GetCompletedTasksCount()}");
            return null;
        }
        quest.IsDailyQuestRewardPackageClaimed = true;
        package.Collect();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        Listeners.Notify(Changed);
        return package;
    }

    IEnumerable<DailyTaskType> AvailableReplacementTypes =>
        Week.TasksForReplace.Where(static type => type != DailyTaskType.Default);

    /// <summary>
    /// Whether a task can be replaced. It must still be one of today's tasks, because a new day may have begun since the player chose it.
    /// </summary>
    public bool CanReplace(DailyTask task) => !isWeekPassed && GetCurrentDailyQuest.taskCollection.Contains(task)
        && !task.IsCompleted && DailyTaskDataBase.Current.Find(task.taskType) is { IsFirstWeekOnly: false } && AvailableReplacementTypes.Any();

    /// <summary>Returns the price in diamonds of the next replacement. It rises with the number of replacements on the same day, up to a limit.</summary>
    public int GetReplacementCost() => GetCurrentDailyQuest.replacementTaskCounter switch
    {
        > 8 => 50,
        var n => Math.Max(1, (int)(4.9606f * n + MathF.Pow(0.1994f * n, 2))),
    };

    /// <summary>Replaces a task that the player doesn't like. The player has already paid for this or watched a film.</summary>
    public void ReplaceCurrentDailyTask(DailyTask oldTask)
    {
        if (!CanReplace(oldTask)) return;
        var slot = Array.IndexOf(GetCurrentDailyQuest.taskCollection, oldTask);
        var type = Engine.Current.Random.Pick([.. AvailableReplacementTypes]);
        GetCurrentDailyQuest.AssignTaskToDailyQuest(slot, new DailyQuestGenerator().CreateTask(type, Week.DayCounter));
        GetCurrentDailyQuest.replacementTaskCounter++;
        Week.RemoveTaskFromReplaceTaskList(type);
        currentDailyQuest?.Init(OnTaskCompleted);
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.InvokeUpdate();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        Listeners.Notify(Changed);
    }
}
