using System.Globalization;
using Wendmoor.Events;

namespace Wendmoor.Seasons;

/// <summary>The start and the end of a season, as set remotely with a text such as "2024-02-10 00:00:00#2024-02-17 00:00:00".</summary>
public sealed record GameEventData(DateTime StartTime, DateTime EndTime)
{
    /// <summary>Reads the dates. Returns null for an empty text.</summary>
    /// <exception cref="FormatException">The text doesn't contain two dates.</exception>
    public static GameEventData? Parse(string? text) => string.IsNullOrEmpty(text) ? null
        : text.Split('#') is [var start, var end, ..] ? new(ReadTime(start), ReadTime(end))
        : throw new FormatException($"\"{text}\" doesn't consist of two dates.");

    internal static DateTime ReadTime(string text) =>
        DateTime.ParseExact(text, "yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
}

/// <summary>The remotely set dates of seasons, if there are any. They are read once, when they are first needed.</summary>
public sealed class GameEventParser
{
    static readonly PerRun<GameEventParser> current = new(static () =>
    {
        var parser = new GameEventParser();
        parser.LoadGameEventConfigData(BundleManager.Instance.config?.GameEvents);
        return parser;
    });

    public static GameEventParser Instance => current.Value;

    readonly Dictionary<GameEventType, GameEventData?> gameEventsConfigData = [];

    public GameEventData? Find(GameEventType type) => gameEventsConfigData.GetValueOrDefault(type);

    /// <summary>Reads the dates of the seasons. If those of a season can't be read, this is reported, and the season keeps its usual dates.</summary>
    public void LoadGameEventConfigData(IReadOnlyDictionary<string, string>? config)
    {
        gameEventsConfigData.Clear();
        foreach (var (name, text) in config ?? new Dictionary<string, string>())
            try
            {
                var data = GameEventData.Parse(text);
                if (!Enum.TryParse(name, out GameEventType type) || Enum.GetName(type) != name) throw new FormatException($"There is no season \"{name}\".");
                gameEventsConfigData[type] = data;
            }
            catch (Exception exception) when (exception is FormatException or OverflowException)
            {
                AnalyticsController.instance.ReportException("gameEvent.config_failed", exception);
            }
    }
}
