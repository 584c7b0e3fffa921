using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Events;

/// <summary>
/// On which days the economy is another one: a row of remote configuration, in the cloud's table "Configs" or in
/// content/services/special-days.json. Names are those of the table.
/// </summary>
[DynamoDBTable("Configs")]
public sealed class StandardEventsConfigModel
{
    [DynamoDBHashKey] public string Key = null!;

    /// <summary>The versions of the game that take part; "-" for no bound.</summary>
    public string? MinVersion, MaxVersion;

    /// <summary>After so many weeks the first one comes again; 0 for never.</summary>
    public int LenghtInWeeks;

    /// <summary>Weeks are counted from here: minute, hour, day, month, weekday and year.</summary>
    public string StartTime = "";

    [DynamoDBProperty(typeof(SingleStandardEventModelListConverter))]
    public List<SingleStandardEventModel> Events = [];
}

/// <summary>One special day of the cycle. It begins once in its week.</summary>
public sealed class SingleStandardEventModel
{
    public string EventUniqueID = "";

    /// <summary>Seconds.</summary>
    public int EventDuration;

    /// <summary>The name of the picture that stands for it.</summary>
    public string ArtDecPoint = "";

    /// <summary>When it begins within its week, UTC.</summary>
    public string StartTimeCron = "";

    public int WeekNumber;
    public List<EventEffectModel>? Effects;
}

/// <summary>A number that changes. Its type is a name of <see cref="StandardEventKeys"/>, its parameter the factor.</summary>
public sealed class EventEffectModel
{
    public int MinLevel;
    public string Type = "", Parameter = "";
}

sealed class SingleStandardEventModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row => new SingleStandardEventModel
    {
        EventUniqueID = row.Text("EventUniqueID") ?? "", EventDuration = row.Whole("EventDuration"), ArtDecPoint = row.Text("ArtDecPoint") ?? "",
        StartTimeCron = row.Text("StartTimeCron") ?? "", WeekNumber = row.Whole("WeekNumber"),
        Effects = row.TryGetValue("Effects", out var effects) ? EventEffectModelListConverter.Read(effects) : null,
    });

    public DynamoDBEntry ToEntry(object value) => throw Rows.NeverWritten;
}

sealed class EventEffectModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => Read(entry);
    public DynamoDBEntry ToEntry(object value) => throw Rows.NeverWritten;

    internal static List<EventEffectModel> Read(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row =>
        new EventEffectModel { MinLevel = row.Whole("MinLevel"), Type = row.Text("Type") ?? "", Parameter = row.Text("Parameter") ?? "" });
}
