using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>Determines how much the player has to do for most tasks.</summary>
public enum DailyTaskDifficulty { Default, Easy, Medium, Hard }

/// <param name="MinimumLevel">The hospital level that the player needs for the task.</param>
/// <param name="IsFirstWeekOnly">Whether the task only occurs in a player's first week.</param>
/// <param name="Text">The text key of the description, without "DAILY_QUESTS/". The key of the explanation is the same with "_INFO" at the end.</param>
/// <param name="Picture">The model that is shown on the task's card, unless the task is about a certain doctor's room.</param>
public sealed record DailyTaskRestrictions(DailyTaskType Type, DailyTaskDifficulty Difficulty, int MinimumLevel, string Text,
    string Picture, bool IsFirstWeekOnly = false);

/// <summary>The types of daily task, from content/economy/daily-tasks.json.</summary>
public sealed class DailyTaskDataBase
{
    sealed record Table(DailyTaskRestrictions[] Tasks);

    static readonly PerRun<DailyTaskDataBase> current = new(static () => new());
    public static DailyTaskDataBase Current => current.Value;

    readonly Dictionary<DailyTaskType, DailyTaskRestrictions> tasksByType = Content.Read<Table>("economy/daily-tasks.json").Tasks
        .ToDictionary(static task => task.Type);

    public IEnumerable<DailyTaskRestrictions> All => tasksByType.Values;

    /// <summary>Returns the properties of a type of task; null for <see cref="DailyTaskType.Default"/>, which is only a placeholder.</summary>
    public DailyTaskRestrictions? Find(DailyTaskType type) => tasksByType.GetValueOrDefault(type);
}

static class DailyTaskTexts
{
    public static string GetDescription(this DailyTask task) => GetText(task, "");

    /// <summary>Returns an explanation of how and where the task is done.</summary>
    public static string GetInfo(this DailyTask task) => GetText(task, "_INFO");

    public static string GetProgressString(this DailyTask task) =>
        task.IsCompleted ? Texts.Get("DAILY_QUESTS/COMPLETED") : $"{Texts.FormatNumber(task.taskProgressCounter)} / {Texts.FormatNumber(task.TaskProgressGoal)}";

    /// <summary>Returns the name of a model that shows what the task is about.</summary>
    public static string GetPicture(this DailyTask task) => task.doctorRoomTag ?? DailyTaskDataBase.Current.Find(task.taskType)?.Picture ?? "";

    static string GetText(DailyTask task, string suffix) => DailyTaskDataBase.Current.Find(task.taskType) is not { } row ? ""
        : Texts.Get($"DAILY_QUESTS/{row.Text}{suffix}", task.TaskProgressGoal,
            task.doctorRoomTag is { } room ? Texts.Get(GameData.Current.ObjectInfos.GetObjectNameFromShopInfo(room)) : "");
}
