using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.TownEvents;

/// <summary>
/// What the whole town does, week after week: a row of remote configuration, in the cloud's table "Configs" or in
/// content/services/town-events.json. Names are those of the table.
/// </summary>
[DynamoDBTable("Configs")]
public sealed class GlobalEventsConfigModel
{
    [DynamoDBHashKey] public string Key = null!;
    public string? MinVersion, MaxVersion;

    /// <summary>After so many weeks the first one comes again; 0 for never.</summary>
    public int LenghtInWeeks;

    /// <summary>Weeks are counted from here: minute, hour, day, month, weekday and year.</summary>
    public string StartTime = "";

    /// <summary>So many places win the first, second, third and last prize.</summary>
    public List<int> RewardsRanges = [];

    public int LeaderboardLength;

    [DynamoDBProperty(typeof(SingleGlobalEventModelListConverter))]
    public List<SingleGlobalEventModel> Events = [];
}

/// <summary>One cause of the cycle. Rewards are texts of <see cref="BaseResourceParser"/>.</summary>
public sealed class SingleGlobalEventModel
{
    public string? Type;

    /// <summary>Seconds.</summary>
    public int EventDuration;

    /// <summary>Of the cycle; -1 for what comes once a year, whichever week that is.</summary>
    public int WeekNumber;

    public int MinLevel;

    /// <summary>When it begins within its week, UTC.</summary>
    public string? StartTimeCron;

    public string? FirstPlaceReward, SecondPlaceReward, ThirdPlaceReward, LastReward, TitleTerm, DescriptionTerm;
    public List<GlobalEventGoal>? Goals;
    public GlobalEventOtherParams? OtherParams;
}

/// <summary>A personal goal: its size, what reaching it brings, and what each unit pays on the way there.</summary>
public sealed class GlobalEventGoal
{
    public int Goal;
    public string? Reward;
    public string[]? ContributionRewards;
}

/// <summary>What only some kinds of causes need.</summary>
public sealed class GlobalEventOtherParams
{
    /// <summary>Things that lie about: so many at most, and a new one after so many seconds.</summary>
    public int MaxObjectsOnMap, SpawnInterval;

    /// <summary>Names of pictures: the town's story, the thing on the land, what flies up when it is taken, its icon.</summary>
    public string? MainActivitySprite, MapSprite, ParticleSprite, IconActivitySprite;

    public string? Medicine, RotatableTag;
}

// The row's nested parts. An attribute that isn't there keeps its default, an unknown one is passed over.

sealed class SingleGlobalEventModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row => new SingleGlobalEventModel
    {
        Type = row.Text("Type"), EventDuration = row.Whole("EventDuration"), WeekNumber = row.Whole("WeekNumber"), MinLevel = row.Whole("MinLevel"),
        StartTimeCron = row.Text("StartTimeCron"), FirstPlaceReward = row.Text("FirstPlaceReward"), SecondPlaceReward = row.Text("SecondPlaceReward"),
        ThirdPlaceReward = row.Text("ThirdPlaceReward"), LastReward = row.Text("LastReward"), TitleTerm = row.Text("TitleTerm"),
        DescriptionTerm = row.Text("DescriptionTerm"),
        Goals = row.TryGetValue("Goals", out var goals) ? GlobalEventGoalModelListConverter.Read(goals) : null,
        OtherParams = row.TryGetValue("OtherParams", out var others) ? GlobalEventOtherParamsConverter.Read(others) : null,
    });

    public DynamoDBEntry ToEntry(object value) => throw Rows.NeverWritten;
}

sealed class GlobalEventGoalModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => Read(entry);
    public DynamoDBEntry ToEntry(object value) => throw Rows.NeverWritten;

    internal static List<GlobalEventGoal> Read(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row => new GlobalEventGoal
    {
        Goal = row.Whole("Goal"), Reward = row.Text("Reward"),
        ContributionRewards = row.TryGetValue("ContributionRewards", out var rewards) ? [.. rewards.AsListOfString()] : null,
    });
}

sealed class GlobalEventOtherParamsConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => Read(entry);
    public DynamoDBEntry ToEntry(object value) => throw Rows.NeverWritten;

    internal static GlobalEventOtherParams Read(DynamoDBEntry entry) => entry.AsDocument() is var row ? new()
    {
        MaxObjectsOnMap = row.Whole("MaxObjectsOnMap"), SpawnInterval = row.Whole("SpawnInterval"), MainActivitySprite = row.Text("MainActivitySprite"),
        MapSprite = row.Text("MapSprite"),
        ParticleSprite = row.Text("ParticleSprite"), IconActivitySprite = row.Text("IconActivitySprite"), Medicine = row.Text("Medicine"),
        RotatableTag = row.Text("RotatableTag"),
    } : new();
}
