namespace Wendmoor.Daily;

/// <summary>Sample quests, rewards and boxes for the developers' gallery of screens.</summary>
static class DailySampleScreens
{
    static DailyFeature Feature => AllFeatures.Get<DailyFeature>();

    public static IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("quests", static hub => OpenSampleQuests(hub, day: 3)),
        ("quests-done", static hub =>
        {
            OpenSampleQuests(hub, day: 1);
            foreach (var task in Feature.Quests.GetCurrentDailyQuest.taskCollection) ReportCompletion(task);
        }),
        ("quests-week", static hub =>
            hub.Popup<DailyQuestWeeklyUI>()
            .Open(CreateSampleWeek(DailyQuestSynchronizer.DaysOfWeek),
            RewardPackage.CreateUnclaimedRewards(CreateSampleWeek(DailyQuestSynchronizer.DaysOfWeek)))),
        ("quests-replace", static hub =>
        {
            LoadSampleQuests(day: 3);
            hub.Popup<ReplaceDailyTaskPopup>().Open(Feature.Quests.GetCurrentDailyQuest.taskCollection[2]);
        }),
        ("calendar", static hub =>
        {
            Feature.Calendar.LoadFromString(save: null);
            DailyFeature.OpenTab(hub, DailyQuestAndDailyRewardUITabController.CalendarTab);
        }),
        ("box", static hub => hub.Popup<UnboxingPoUpController>().ShowSample(CreateSampleBox("Case(0)"), secondsSinceClick: -1)),
        ("box-opens", static hub => hub.Popup<UnboxingPoUpController>().ShowSample(CreateSampleBox("Case(5)"), secondsSinceClick: 1.36f)),
        ("box-cards", static hub => hub.Popup<UnboxingPoUpController>().ShowSample(CreateSampleBox("Case(10)"), secondsSinceClick: 4)),
    ];

    static PrizeBox CreateSampleBox(string picture) => new(Texts.Get("DAILY_QUESTS/WEEKLY_SUMMARY"), picture, RewardPackage.CreateForSevenDays().RewardListInPackage);

    static void OpenSampleQuests(BaseUIController hub, int day)
    {
        LoadSampleQuests(day);
        DailyFeature.OpenTab(hub, DailyQuestAndDailyRewardUITabController.QuestsTab);
    }

    static void LoadSampleQuests(int day)
    {
        var now = ServerTime.time.GetUnixServerTime();
        Feature.Quests.LoadFromString(SaveText.Join(';', now + (DailyQuestSynchronizer.DaysOfWeek - day) * 86_400 - 30_000, day, 1,
            SaveText.Join('?', CreateSampleWeek(day).Select(static quest => quest.SaveToString())), "PatientTalk?RotateDecorations", ""));
    }

    static DailyQuest[] CreateSampleWeek(int completedDays)
    {
        var week = new DailyQuestGenerator().GenerateDailyQuestesForEntireWeek();
        for (var day = 0; day < completedDays; day++)
        {
            week[day].isStarAnimationNeeded = false;
            week[day].isSwitchDayAnimationNeeded = false;
            for (var task = 0; task < DailyQuest.TASK_PER_DAILY_QUEST - day % 3; task++) CompleteTask(week[day], task);
        }
        if (completedDays < week.Length)
        {
            // Skip the animation that leads from the previous day to this one.
            week[completedDays].isSwitchDayAnimationNeeded = false;
            CompleteTask(week[completedDays], slot: 0);
        }
        week[0].IsDailyQuestRewardPackageClaimed = true;
        return week;
    }

    static void CompleteTask(DailyQuest quest, int slot)
    {
        var task = quest.taskCollection[slot];
        quest.AssignTaskToDailyQuest(slot, new DailyTask(task.taskType, task.TaskProgressGoal, task.doctorRoomTag, task.TaskProgressGoal));
    }

    static void ReportCompletion(DailyTask task) =>
        DailyTask.ReportProgress(task.taskType, task.TaskProgressGoal, task.doctorRoomTag ?? "");
}
