using Wendmoor.Art;
using Wendmoor.Platform.Plays;
using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>Gives players reasons to come back: three tasks a day, and a calendar with a reward for each day.</summary>
public sealed class DailyFeature : Feature
{
    internal const int FirstLevelWithQuests = 10;

    DailyQuestMainButtonUI? button;

    /// <summary>The daily tasks are counted in every scene, but the calendar is only available in the hospital.</summary>
    public override Scenes Scenes => Scenes.All;

    public DailyQuestController Quests => field.IsAlive() ? field : field = new SceneObject("Quests").Add<DailyQuestController>();
    public DailyRewardController Calendar => field.IsAlive() ? field : field = new SceneObject("Calendar").Add<DailyRewardController>();

    /// <summary>The daily tasks that don't belong to any other feature.</summary>
    public override IEnumerable<DailyTaskType> DailyTasks =>
    [
        DailyTaskType.UnlockDailyQuests, DailyTaskType.PatientTalk, DailyTaskType.RotateDecorations, DailyTaskType.ReadAboutYourDoctorsAndNurses,
        DailyTaskType.WhatsNext, DailyTaskType.LevelUp,
    ];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings => [(DecisionPoint.dailyRewardNew, DailyRewardDeltaConfig.SaveUnparsedData)];

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        var hudButton = hub.MainScreen.AddButton(HudPlace.Left, "Quests", Theme.Violet, Icons.Quests,
            "DAILY_QUESTS/BUTTON", () => OpenTab(hub, DailyQuestAndDailyRewardUITabController.QuestsTab));
        button = new DailyQuestMainButtonUI(hudButton, Quests, Calendar);
    }

    internal static void OpenTab(BaseUIController hub, int tab) => hub.Popup<DailyQuestAndDailyRewardUITabController>().OpenTabContent(tab);

    public override void Read(LoadContext context)
    {
        if (!IsInHospital) return;
        Calendar.LoadFromString(context.Save.dailyRewardSave);
        Calendar.ScheduleAutoOpening();
    }

    // New tasks depend on what is on the map, so the tasks are only read after the map has been restored.
    public override void ReadAfterRooms(LoadContext context)
    {
        Quests.LoadFromString(context.Save.DailyQuest, canCreateTasks: IsInHospital);
        button?.Refresh();
    }

    public override void EmulateTime(TimePassedObject timePassed) => Quests.EmulateTime();

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters
    {
        get
        {
            yield return (RecordPart.DailyQuests, WriteDataChangedByVisits);
            if (IsInHospital) yield return (RecordPart.DailyRewards, save => save.dailyRewardSave = Calendar.SaveToString() ?? save.dailyRewardSave);
        }
    }

    public override IEnumerable<Reminder> Reminders
    {
        get
        {
            if (!IsInHospital) yield break;
            if (!Quests.IsFirstStart && !Quests.isWeekPassed)
            {
                if (Quests.TimeTillNextDay > 3600) yield return new(ReminderPriority.QuestDayEnds, Quests.TimeTillNextDay, ReminderKind.DailyQuestDayEnding);
                yield return new(ReminderPriority.QuestDayBegins, Quests.TimeTillNextDay, ReminderKind.DailyQuestNewDay);
            }
            if (Calendar.NextReminder is { } invitation) yield return new(ReminderPriority.DailyReward, invitation);
        }
    }

    // Some tasks can be done in other players' hospitals, so the progress is also saved during visits.
    public override void WriteDataChangedByVisits(Save save) => save.DailyQuest = Quests.Week.SaveToString();

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => DailySampleScreens.Screens;

    /// <summary>Adds a command for automated plays: "quest 1" completes the first of today's tasks.</summary>
    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("quest", line =>
    {
        var task = Quests.GetCurrentDailyQuest.taskCollection[Math.Clamp(line.ReadInt("the number of a task"), 1, 3) - 1];
        DailyTask.ReportProgress(task.taskType, task.TaskProgressGoal, task.doctorRoomTag ?? "");
    });
}
