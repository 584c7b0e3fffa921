using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>
/// Chooses the tasks of a week, and those that can replace them. A type of task is only used if the player has reached its level and a feature
/// reports that it is possible (<see cref="Feature.DailyTasks"/>).
/// </summary>
public sealed class DailyQuestGenerator
{
    /// <summary>
    /// The types of task that never occur in a new week. <see cref="DailyTaskType.CompleteAntiEpidemicBoxes"/> can still appear when the player
    /// replaces another task.
    /// </summary>
    static readonly DailyTaskType[] excludedTypes =
        [DailyTaskType.DiagnosePatients, DailyTaskType.CompleteAntiEpidemicBoxes, DailyTaskType.ConnectToFacebook, DailyTaskType.PreventBacteriaSpread];

    /// <summary>The fixed tasks for the first days of a player's first week. Random tasks take the place of any that the player can't do yet.</summary>
    static readonly DailyTaskType[][] firstDays =
    [
        [DailyTaskType.UnlockDailyQuests, DailyTaskType.TapTheDear, DailyTaskType.LevelUp],
        [DailyTaskType.ReadAboutYourDoctorsAndNurses, DailyTaskType.LikeOtherHospitals, DailyTaskType.TreatmentRoomPatients],
        [DailyTaskType.PatientCardSwoosh, DailyTaskType.WhatsNext, DailyTaskType.BuyGoods],
    ];

    readonly int level = Game.Instance.gameState().GetHospitalLevel();
    readonly HashSet<DailyTaskType> possibleTypes = AllFeatures.DailyTasks;
    readonly List<DailyTaskType> remainingTypes = [];

    static RandomGenerator Random => Engine.Current.Random;

    bool IsAvailable(DailyTaskRestrictions task) => task.MinimumLevel <= level && possibleTypes.Contains(task.Type);

    IEnumerable<DailyTaskType> AvailableTypes =>
        DailyTaskDataBase.Current.All.Where(task => IsAvailable(task) && !task.IsFirstWeekOnly && !excludedTypes.Contains(task.Type))
        .Select(static task => task.Type);

    public DailyQuest[] GenerateDailyQuestesForEntireWeek() => GenerateWeek(fixedTasks: []);

    public DailyQuest[] GenerateDailyQuestsForFirstWeekEver() => GenerateWeek(firstDays);

    DailyQuest[] GenerateWeek(DailyTaskType[][] fixedTasks)
    {
        remainingTypes.Clear();
        remainingTypes.AddRange(AvailableTypes);
        if (fixedTasks.Length > 0) remainingTypes.Remove(DailyTaskType.TreatmentRoomPatients);
        var week = new DailyQuest[DailyQuestSynchronizer.DaysOfWeek];
        for (var day = 0; day < week.Length; day++)
        {
            week[day] = new DailyQuest();
            DailyTaskType[] today =
                [.. (fixedTasks.ElementAtOrDefault(day) ?? []).Where(type => DailyTaskDataBase.Current.Find(type) is { } task && IsAvailable(task))];
            for (var slot = 0; slot < DailyQuest.TASK_PER_DAILY_QUEST; slot++)
            {
                var type = slot < today.Length ? today[slot] : TakeRandomType();
                if (type != DailyTaskType.Default) week[day].AssignTaskToDailyQuest(slot, CreateTask(type, day));
                else Log.Error("DailyTask not created properly. Fix it");
            }
        }
        return week;
    }

    /// <summary>Picks a random type of task that hasn't been picked yet. When none are left, all of them can be picked again.</summary>
    DailyTaskType TakeRandomType()
    {
        if (remainingTypes.Count == 0) remainingTypes.AddRange(AvailableTypes);
        if (remainingTypes.Count == 0) return DailyTaskType.Default;
        var drawn = Random.Pick(remainingTypes);
        remainingTypes.Remove(drawn);
        return drawn;
    }

    // Replacements --------------------------------------------------------------------------------------------------------

    /// <summary>Returns the types of task that can replace a task in the given quests. Types that already occur in these quests are left out.</summary>
    public List<DailyTaskType> GetReplacementTypes(IEnumerable<DailyQuest> quests)
    {
        IEnumerable<DailyTaskType> all = [.. AvailableTypes,
            .. possibleTypes.Contains(DailyTaskType.CompleteAntiEpidemicBoxes)
                && level >= DailyTaskDataBase.Current.Find(DailyTaskType.CompleteAntiEpidemicBoxes)!.MinimumLevel
            ? [DailyTaskType.CompleteAntiEpidemicBoxes] : Array.Empty<DailyTaskType>()];
        return [.. all.Except(quests.SelectMany(static quest => quest.taskCollection).Select(static task => task.taskType))];
    }

    // One task ------------------------------------------------------------------------------------------------------------

    /// <param name="day">The day within the player's week of quests, counted from 0.</param>
    public DailyTask CreateTask(DailyTaskType type, int day)
    {
        if (type == DailyTaskType.CurePatientsForGivenDoctor)
            return new DailyTask(type, GetGoal(type, day), Random.Pick([.. GameData.Current.Medicines.ClinicDiseases.Select(static disease => disease.Doctor)
                .Where(doctor => GameData.Current.ObjectInfos.Find(doctor) is { } room && room.unlockLVL <= level)]));
        return new DailyTask(type, type switch
        {
            DailyTaskType.UnlockDailyQuests or DailyTaskType.WhatsNext or DailyTaskType.LevelUp or DailyTaskType.UseABooster => 1,
            DailyTaskType.ReadAboutYourDoctorsAndNurses => Math.Min(GetGoal(type, day),
                GameData.Current.ObjectInfos.DrawerItems.Count(room => room.InfoType == InfoType.Doctor && room.unlockLVL <= level)),
            DailyTaskType.CompleteAntiEpidemicBoxes => Math.Min(GetGoal(type, day), level switch { < 20 => 3, < 25 => 6, < 40 => 9, _ => 12 }),
            _ => GetGoal(type, day),
        });
    }

    static int GetGoal(DailyTaskType type, int day) => DailyTaskDataBase.Current.Find(type)?.Difficulty switch
    {
        DailyTaskDifficulty.Easy => 2 * day + 10,
        DailyTaskDifficulty.Medium => (int)(0.75f * day + 5),
        _ => (int)(day / 2.5f + 1),
    };
}
