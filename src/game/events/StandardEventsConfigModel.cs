using Amazon.DynamoDBv2.DataModel;
using Amazon.DynamoDBv2.DocumentModel;

namespace Wendmoor.Events;

/// <summary>
/// The calendar of special days, on which events change the economy. It comes from the table "Configs" in the cloud or from
/// content/services/special-days.json. The fields have the same names as in the table.
/// </summary>
[DynamoDBTable("Configs")]
public sealed class StandardEventsConfigModel
{
    [DynamoDBHashKey] public string Key = null!;

    /// <summary>The first and last versions of the game that use this calendar. If null, empty or "-", there is no limit.</summary>
    public string? MinVersion, MaxVersion;

    /// <summary>The number of weeks after which the calendar repeats; 0 if it never does.</summary>
    public int LenghtInWeeks;

    /// <summary>When the calendar starts, as minute, hour, day, month, weekday and year, such as "0 0 29 12 * 2025".</summary>
    public string StartTime = "";

    [DynamoDBProperty(typeof(SingleStandardEventModelListConverter))]
    public List<SingleStandardEventModel> Events = [];
}

public sealed class SingleStandardEventModel
{
    public string EventUniqueID = "";

    /// <summary>The duration of the event, in seconds.</summary>
    public int EventDuration;

    /// <summary>The name of the event's picture.</summary>
    public string ArtDecPoint = "";

    /// <summary>When the event starts within its week, as a cron expression in UTC.</summary>
    public string StartTimeCron = "";

    public int WeekNumber;
    public List<EventEffectModel>? Effects;
}

/// <summary>
/// A change that an event makes to a number. The type is the name of one of the <see cref="StandardEventKeys"/>, and the parameter is the factor.
/// </summary>
public sealed class EventEffectModel
{
    public int MinLevel;
    public string Type = "", Parameter = "";
}

sealed class SingleStandardEventModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row => new SingleStandardEventModel
    {
        EventUniqueID = row.GetText("EventUniqueID") ?? "", EventDuration = row.GetInt("EventDuration"), ArtDecPoint = row.GetText("ArtDecPoint") ?? "",
        StartTimeCron = row.GetText("StartTimeCron") ?? "", WeekNumber = row.GetInt("WeekNumber"),
        Effects = row.TryGetValue("Effects", out var effects) ? EventEffectModelListConverter.Read(effects) : null,
    });

    public DynamoDBEntry ToEntry(object value) => throw ConfigRowReader.ReadOnlyException;
}

sealed class EventEffectModelListConverter : IPropertyConverter
{
    public object FromEntry(DynamoDBEntry entry) => Read(entry);
    public DynamoDBEntry ToEntry(object value) => throw ConfigRowReader.ReadOnlyException;

    internal static List<EventEffectModel> Read(DynamoDBEntry entry) => entry.AsListOfDocument().ConvertAll(static row =>
        new EventEffectModel { MinLevel = row.GetInt("MinLevel"), Type = row.GetText("Type") ?? "", Parameter = row.GetText("Parameter") ?? "" });
}
