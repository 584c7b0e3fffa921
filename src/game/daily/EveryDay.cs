using Wendmoor.Art;
using Wendmoor.Platform.Plays;
using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>Gives players reasons to come back: three tasks a day, and a calendar with a reward for each day.</summary>
public sealed class EveryDay : Feature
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

    public override void Show(HospitalUIController hub)
    {
        var hudButton = hub.MainScreen.AddButton(HudPlace.Left, "Quests", Theme.Violet, Icons.Quests,
            "DAILY_QUESTS/BUTTON", () => Open(hub, DailyQuestAndDailyRewardUITabController.Quests));
        button = new DailyQuestMainButtonUI(hudButton, Quests, Calendar);
    }

    internal static void Open(BaseUIController hub, int tab) => hub.Popup<DailyQuestAndDailyRewardUITabController>().OpenTabContent(tab);

    public override void Read(Arrival arrival)
    {
        if (!IsInHospital) return;
        Calendar.LoadFromString(arrival.Save.dailyRewardSave);
        Calendar.Invite();
    }

    // New tasks depend on what is on the map, so the tasks are only read after the map has been restored.
    public override void ReadLast(Arrival arrival)
    {
        Quests.LoadFromString(arrival.Save.DailyQuest, mayDraw: IsInHospital);
        button?.Refresh();
    }

    public override void EmulateTime(TimePassedObject away) => Quests.EmulateTime();

    public override IEnumerable<(RecordPart, Action<Save>)> Writes
    {
        get
        {
            yield return (RecordPart.DailyQuests, WriteOnVisit);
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
                if (Quests.TimeTillNextDay > 3600) yield return new(ReminderPlace.QuestDayEnds, Quests.TimeTillNextDay, ReminderKind.DailyQuestDayEnding);
                yield return new(ReminderPlace.QuestDayBegins, Quests.TimeTillNextDay, ReminderKind.DailyQuestNewDay);
            }
            if (Calendar.Invitation is { } invitation) yield return new(ReminderPlace.DailyReward, invitation);
        }
    }

    // Some tasks can be done in other players' hospitals, so the progress is also saved during visits.
    public override void WriteOnVisit(Save save) => save.DailyQuest = Quests.Week.SaveToString();

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => SampleDays.Screens;

    /// <summary>Adds a command for automated plays: "quest 1" completes the first of today's tasks.</summary>
    public override void Teach(PlayVocabulary plays) => plays.Add("quest", line =>
    {
        var task = Quests.GetCurrentDailyQuest.taskCollection[Math.Clamp(line.Whole("the number of a task"), 1, 3) - 1];
        DailyTask.Count(task.taskType, task.TaskProgressGoal, task.doctorRoomTag ?? "");
    });
}
