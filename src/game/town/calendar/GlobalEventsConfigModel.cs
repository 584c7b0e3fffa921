using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.TownEvents;

/// <summary>
/// The town's events, week by week. This is a row of remote configuration, either in the cloud's table "Configs" or in
/// content/services/town-events.json. The fields have the same names as in the table.
/// </summary>
[DynamoDBTable("Configs")]
public sealed class GlobalEventsConfigModel
{
    [DynamoDBHashKey] public string Key = null!;
    public string? MinVersion, MaxVersion;

    /// <summary>The number of weeks after which the calendar starts again from its first week, or 0 if it never does.</summary>
    public int LenghtInWeeks;

    /// <summary>The time at which the calendar begins, as minute, hour, day, month, weekday and year, such as "0 0 29 12 * 2025".</summary>
    public string StartTime = "";

    /// <summary>How many players win the first, second, third and last prize. There can be more winners if players have the same score.</summary>
    public List<int> RewardsRanges = [];

    public int LeaderboardLength;

    [DynamoDBProperty(typeof(SingleGlobalEventModelListConverter))]
    public List<SingleGlobalEventModel> Events = [];
}

/// <summary>An event in the calendar. Its rewards have the format of <see cref="BaseResourceParser"/>.</summary>
public sealed class SingleGlobalEventModel
{
    public string? Type;

    /// <summary>The duration of the event, in seconds.</summary>
    public int EventDuration;

    /// <summary>The week of the calendar in which the event takes place, or -1 if it takes place every year.</summary>
    public int WeekNumber;

    public int MinLevel;

    /// <summary>When the event begins, as a cron expression in UTC.</summary>
    public string? StartTimeCron;

    public string? FirstPlaceReward, SecondPlaceReward, ThirdPlaceReward, LastReward, TitleTerm, DescriptionTerm;
    public List<GlobalEventGoal>? Goals;
    public GlobalEventOtherParams? OtherParams;
}

/// <summary>A goal in an event, with the reward for reaching it and the rewards for each unit on the way to it.</summary>
public sealed class GlobalEventGoal
{
    public int Goal;
    public string? Reward;
    public string[]? ContributionRewards;
}

/// <summary>Further settings of an event. Most of them only apply to some kinds of events.</summary>
public sealed class GlobalEventOtherParams
{
    /// <summary>
    /// The maximum number of items on the map, and the seconds between two new ones. Only used for events in which players pick up items.
    /// </summary>
    public int MaxObjectsOnMap, SpawnInterval;

    /// <summary>The names of the event's picture, the items' model, the particles that appear when an item is picked up, and the items' icon.</summary>
    public string? MainActivitySprite, MapSprite, ParticleSprite, IconActivitySprite;

    public string? Medicine, RotatableTag;
}

// Converters for the nested parts of the row. A missing attribute keeps its default, and an unknown one is ignored.

sealed class SingleGlobalEventModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row => new SingleGlobalEventModel
    {
        Type = row.GetText("Type"), EventDuration = row.GetInt("EventDuration"), WeekNumber = row.GetInt("WeekNumber"), MinLevel = row.GetInt("MinLevel"),
        StartTimeCron = row.GetText("StartTimeCron"), FirstPlaceReward = row.GetText("FirstPlaceReward"), SecondPlaceReward = row.GetText("SecondPlaceReward"),
        ThirdPlaceReward = row.GetText("ThirdPlaceReward"), LastReward = row.GetText("LastReward"), TitleTerm = row.GetText("TitleTerm"),
        DescriptionTerm = row.GetText("DescriptionTerm"),
        Goals = row.TryGetValue("Goals", out var goals) ? GlobalEventGoalModelListConverter.Read(goals) : null,
        OtherParams = row.TryGetValue("OtherParams", out var others) ? GlobalEventOtherParamsConverter.Read(others) : null,
    });

    public DynamoDBEntry ToEntry(object value) => throw ConfigRowReader.ReadOnlyException;
}

sealed class GlobalEventGoalModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => Read(entry);
    public DynamoDBEntry ToEntry(object value) => throw ConfigRowReader.ReadOnlyException;

    internal static List<GlobalEventGoal> Read(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row => new GlobalEventGoal
    {
        Goal = row.GetInt("Goal"), Reward = row.GetText("Reward"),
        ContributionRewards = row.TryGetValue("ContributionRewards", out var rewards) ? [.. rewards.AsListOfString()] : null,
    });
}

sealed class GlobalEventOtherParamsConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => Read(entry);
    public DynamoDBEntry ToEntry(object value) => throw ConfigRowReader.ReadOnlyException;

    internal static GlobalEventOtherParams Read(DynamoDBEntry entry) => entry.AsDocument() is var row ? new()
    {
        MaxObjectsOnMap = row.GetInt("MaxObjectsOnMap"), SpawnInterval = row.GetInt("SpawnInterval"), MainActivitySprite = row.GetText("MainActivitySprite"),
        MapSprite = row.GetText("MapSprite"),
        ParticleSprite = row.GetText("ParticleSprite"), IconActivitySprite = row.GetText("IconActivitySprite"), Medicine = row.GetText("Medicine"),
        RotatableTag = row.GetText("RotatableTag"),
    } : new();
}
