using static Wendmoor.Progress.DailyTask;

namespace Wendmoor.Daily;

/// <summary>
/// The player's week of quests, which is saved as "1773050400;2;1;quests;candidates;". This contains the end of the week, the current day, the
/// number of the week, the quest for each day, and the tasks that may replace others.
/// </summary>
public sealed class DailyQuestSynchronizer
{
    public const int DaysOfWeek = 7;

    /// <summary>The end of the week, in seconds since 1970 in the player's local time; 0 before the first week.</summary>
    public long WeeklyEnd { get; set => field = Math.Max(0, value); }

    /// <summary>The current day within the week, counted from 0. It is 7 if the week is over and the next one hasn't begun yet.</summary>
    public int DayCounter { get; set => field = Math.Clamp(value, 0, DaysOfWeek); }

    /// <summary>The number of the player's current week, counted from 1; 0 before the first week.</summary>
    public int WeekCounter { get; set => field = Math.Max(0, value); }

    public DailyQuest[] DailyQuests { get; private set; } = CreateEmptyQuests();

    /// <summary>
    /// The types of task that can still replace others this week. When a type has been used, it is removed, and a
    /// <see cref="DailyTaskType.Default"/> is added at the end.
    /// </summary>
    public List<DailyTaskType> TasksForReplace { get; set; } = [];

    public bool IsDailyQuestFuncionalityStarted => WeeklyEnd != 0;

    public bool CanReplaceTasks => TasksForReplace.Exists(static type => type != DailyTaskType.Default);

    public void SetDailyQuests(DailyQuest[] quests)
    {
        foreach (var quest in DailyQuests) quest.StopCounting();
        DailyQuests = quests;
    }

    public void RemoveTaskFromReplaceTaskList(DailyTaskType type)
    {
        TasksForReplace.Remove(type);
        TasksForReplace.Add(DailyTaskType.Default);
    }

    static DailyQuest[] CreateEmptyQuests() => [.. Enumerable.Range(0, DaysOfWeek).Select(static _ => new DailyQuest())];

    /// <summary>Resets everything, as for a player who has never had quests.</summary>
    public void GenerateDefaultSave()
    {
        WeeklyEnd = 0;
        DayCounter = 0;
        WeekCounter = 0;
        SetDailyQuests(CreateEmptyQuests());
        TasksForReplace = [.. Enumerable.Repeat(DailyTaskType.Default, DaysOfWeek)];
    }

    public string SaveToString() =>
        SaveText.Join(';', WeeklyEnd, DayCounter, WeekCounter, SaveText.Join('?', DailyQuests.Select(static quest => quest.SaveToString())),
            SaveText.Join('?', TasksForReplace.Cast<object>()), "");

    /// <summary>
    /// Reads the saved week. If its end, day or number can't be read, the player starts again from the first week. If a single quest is damaged,
    /// the others are kept.
    /// </summary>
    public void LoadFromString(string? text)
    {
        GenerateDefaultSave();
        if (string.IsNullOrEmpty(text)) return;
        var parts = text.Split(';');
        if (parts.Length < 4 || !SaveText.TryParse(parts[0], out long end) || !SaveText.TryParse(parts[1], out int day)
            || !SaveText.TryParse(parts[2], out int week))
        {
            Log.Warning($"Daily quests: cannot read \"{text}\"; the player gets new ones.");
            return;
        }
        WeeklyEnd = end;
        DayCounter = day;
        WeekCounter = week;
        var quests = parts[3].Split('?');
        for (var i = 0; i < Math.Min(DaysOfWeek, quests.Length); i++) DailyQuests[i] = DailyQuest.LoadFromString(quests[i]);
        TasksForReplace = [];
        foreach (var name in (parts.ElementAtOrDefault(4) ?? "").Split('?'))
            if (SaveText.TryParse(name, out DailyTaskType type)) TasksForReplace.Add(type);
    }
}
