using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>
/// Runs the player's daily quests: each begins a day after the one before, however long the game was open or closed meanwhile, and after
/// the seventh the week waits for its summary. Goes by the clock on the player's wall.
/// </summary>
public sealed class DailyQuestController : Component
{
    const int DAY = 86_400, WEEK = DailyQuestSynchronizer.DaysOfWeek * DAY;

    public DailyQuestSynchronizer Week { get; } = new();

    /// <summary>A day has begun, a week, or a reward was taken.</summary>
    public event Action? Changed;

    /// <summary>One of today's tasks was just done.</summary>
    public event Action? StarWon;

    /// <summary>Its tasks count; none before the first week and after the last day.</summary>
    DailyQuest? currentDailyQuest;

    static long GlobalTime => ServerTime.time.GetUnixServerTime();

    public bool IsFirstStart => !Week.IsDailyQuestFuncionalityStarted;
    public bool isWeekPassed => Week.DayCounter >= DailyQuestSynchronizer.DaysOfWeek;
    public IReadOnlyList<DailyQuest> GetAllDailyQuests => Week.DailyQuests;

    /// <summary>That of the last day when the week is over.</summary>
    public DailyQuest GetCurrentDailyQuest => Week.DailyQuests[Math.Min(Week.DayCounter, DailyQuestSynchronizer.DaysOfWeek - 1)];

    /// <summary>Seconds.</summary>
    public int TimeTillNextDay => IsFirstStart ? 0 : (int)Math.Clamp(Week.WeeklyEnd - WEEK + (Week.DayCounter + 1L) * DAY - GlobalTime, 0, DAY);

    /// <summary>Something can be taken, or a new week begun.</summary>
    public bool HasNews =>
        !IsFirstStart && (isWeekPassed || Week.DailyQuests.Any(quest => quest.HasReward && (quest != GetCurrentDailyQuest || quest.IsCompleted)));

    // Days ----------------------------------------------------------------------------------------------------------------

    protected override void OnCreated() => Run(Tick());

    // The reports outlive the scene, and would keep the tasks counting.
    protected override void OnDestroyed() => currentDailyQuest?.Release();

    IEnumerator<float> Tick()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            EmulateTime();
        }
    }

    /// <param name="mayDraw">What the player could do is known here; elsewhere a gap stays until then.</param>
    public void LoadFromString(string? text, bool mayDraw = true)
    {
        currentDailyQuest?.Release();
        currentDailyQuest = null;
        Week.LoadFromString(text);
        if (IsFirstStart) { Listeners.Tell(Changed); return; }
        if (mayDraw) FillGaps();
        EmulateTime();
        if (currentDailyQuest is null) SetCurrentDailyQuest(isNew: false);
    }

    /// <summary>Damaged tasks would keep a day from its third star.</summary>
    void FillGaps()
    {
        DailyQuestGenerator? generator = null;
        for (var day = 0; day < Week.DailyQuests.Length; day++)
            for (var slot = 0; slot < DailyQuest.TASK_PER_DAILY_QUEST; slot++)
                if (Week.DailyQuests[day].taskCollection[slot].taskType == DailyTaskType.Default)
                {
                    generator ??= new DailyQuestGenerator();
                    Week.DailyQuests[day].AssignTaskToDailyQuest(slot,
                        generator.Make(Engine.Current.Chance.Of(generator.CandidatesFor([Week.DailyQuests[day]])), day));
                }
        if (Week.TasksForReplace.Count == 0) Week.TasksForReplace = (generator ?? new()).CandidatesFor(Week.DailyQuests);
    }

    /// <summary>Goes on to the day that the clock tells. One that was set back leads back to an earlier day of the week, but never out of it.</summary>
    public void EmulateTime()
    {
        // Its summary is owed, whatever the clock says afterwards.
        if (IsFirstStart || isWeekPassed) return;
        Week.WeeklyEnd = new StoredTime(Week.WeeklyEnd).Until(GlobalTime, WEEK);
        var day = (int)Math.Clamp((GlobalTime - Week.WeeklyEnd + WEEK) / DAY, 0, DailyQuestSynchronizer.DaysOfWeek);
        if (day == Week.DayCounter) return;
        Week.DayCounter = day;
        if (isWeekPassed) AnalyticsController.instance.ReportDailyWeekFinished([.. Week.DailyQuests.Select(static quest => quest.GetCompletedTasksCount())]);
        SetCurrentDailyQuest();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
    }

    /// <param name="isNew">What was looked at for an earlier task counts again; not so for the tasks of a record, whose pages were read as well.</param>
    void SetCurrentDailyQuest(bool isNew = true)
    {
        currentDailyQuest?.Release();
        currentDailyQuest = isWeekPassed ? null : GetCurrentDailyQuest;
        currentDailyQuest?.Init(TaskCompleted);
        if (isNew) DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.InvokeUpdate();
        Listeners.Tell(Changed);
    }

    void TaskCompleted(DailyTask task)
    {
        SoundsController.Instance.PlayDailyQuestStar(GetCurrentDailyQuest.GetCompletedTasksCount() - 1);
        Listeners.Tell(StarWon);
    }

    // Weeks ---------------------------------------------------------------------------------------------------------------

    /// <summary>The player opens the quests for the first time, which is their first task.</summary>
    public void FirstWeeklyStart()
    {
        Begin(new DailyQuestGenerator(), static generator => generator.GenerateDailyQuestsForFirstWeekEver());
        DailyTask.Count(DailyTaskType.UnlockDailyQuests);
    }

    void Begin(DailyQuestGenerator generator, Func<DailyQuestGenerator, DailyQuest[]> draw)
    {
        Week.SetDailyQuests(draw(generator));
        Week.TasksForReplace = generator.CandidatesFor(Week.DailyQuests);
        (Week.DayCounter, Week.WeeklyEnd) = (0, GlobalTime + WEEK);
        Week.WeekCounter++;
        SetCurrentDailyQuest();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
    }

    /// <summary>Pays what the summary has shown, and begins the next week in the same breath: no record knows the one without the other.</summary>
    public void ClaimRewardWeekly(IReadOnlyList<RewardPackage> rewardsToClaim)
    {
        if (!isWeekPassed) return;
        foreach (var package in rewardsToClaim) package.Collect();
        Begin(new DailyQuestGenerator(), static generator => generator.GenerateDailyQuestesForEntireWeek());
    }

    // Rewards and replacements --------------------------------------------------------------------------------------------

    /// <summary>Pays a day's stars, once. Today's wait until all three are there.</summary>
    /// <returns>What was paid, to be shown.</returns>
    public RewardPackage? ClaimRewardForQuest(int day)
    {
        var quest = Week.DailyQuests[day];
        if (!quest.HasReward || day > Week.DayCounter || day == Week.DayCounter && !quest.IsCompleted || RewardPackage.ForDay(quest, day) is not { } package)
        {
            Log.Info($"there is no reward for given quest! Quest has completed tasks: {quest.GetCompletedTasksCount()}");
            return null;
        }
        quest.IsDailyQuestRewardPackageClaimed = true;
        package.Collect();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        Listeners.Tell(Changed);
        return package;
    }

    IEnumerable<DailyTaskType> Candidates =>
        Week.TasksForReplace.Where(static type => type != DailyTaskType.Default);

    /// <summary>Only today's: midnight may have passed since the player chose it.</summary>
    public bool CanReplace(DailyTask task) => !isWeekPassed && GetCurrentDailyQuest.taskCollection.Contains(task)
        && !task.IsCompleted && DailyTaskDataBase.Current.Of(task.taskType) is { OnlyOnce: false } && Candidates.Any();

    /// <summary>Diamonds: 1, 5, 10 and so on for each further one on the same day.</summary>
    public int GetReplacementCost() => GetCurrentDailyQuest.replacementTaskCounter switch
    {
        > 8 => 50,
        var n => Math.Max(1, (int)(4.9606f * n + MathF.Pow(0.1994f * n, 2))),
    };

    /// <summary>Puts another task in the place of one that the player doesn't like; it is paid for.</summary>
    public void ReplaceCurrentDailyTask(DailyTask old)
    {
        if (!CanReplace(old)) return;
        var slot = Array.IndexOf(GetCurrentDailyQuest.taskCollection, old);
        var type = Engine.Current.Chance.Of([.. Candidates]);
        GetCurrentDailyQuest.AssignTaskToDailyQuest(slot, new DailyQuestGenerator().Make(type, Week.DayCounter));
        GetCurrentDailyQuest.replacementTaskCounter++;
        Week.RemoveTaskFromReplaceTaskList(type);
        currentDailyQuest?.Init(TaskCompleted);
        DailyQuestNotificationCenter.Instance.dailyQuestTaskUpdate.InvokeUpdate();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.DailyQuest);
        Listeners.Tell(Changed);
    }
}
