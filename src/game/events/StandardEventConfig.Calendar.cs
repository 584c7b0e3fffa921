using Cronos;
using Wendmoor.Platform.Services;

namespace Wendmoor.Events;

// Finds the current event in the calendar of special days. All times are UTC.
public static partial class StandardEventConfig
{
    /// <summary>
    /// When the calendar is searched for events in a period, the search begins earlier by <c>SearchMargin</c>. Otherwise, it would miss an event
    /// at the exact start of the period. <c>OneTick</c> is the shortest possible time span.
    /// </summary>
    static readonly TimeSpan SearchMargin = TimeSpan.FromSeconds(60), OneTick = TimeSpan.FromTicks(1);

    /// <summary>Uses this calendar to find events. Does nothing if the calendar is null or meant for other versions of the game.</summary>
    public static void InitializeEvent(StandardEventsConfigModel? config)
    {
        if (config is not null && IsVersionSupported(config)) UpdateCurrentEvent(config, Engine.Current.Clock.Now);
    }

    public static bool IsVersionSupported(StandardEventsConfigModel config)
    {
        var gameVersion = Version.Parse(Device.GameVersion);
        return (ParseVersionLimit(config.MinVersion) is not { } minVersion || gameVersion >= minVersion)
            && (ParseVersionLimit(config.MaxVersion) is not { } maxVersion || gameVersion <= maxVersion);

        static Version? ParseVersionLimit(string? text) => text is null or "" or "-" ? null : Version.Parse(text);
    }

    /// <summary>
    /// Sets the current event to the one that is running at the given time, if any, and determines when the calendar has to be checked again. If
    /// the calendar can't be read, there is no event.
    /// </summary>
    static void UpdateCurrentEvent(StandardEventsConfigModel config, DateTimeOffset time)
    {
        var now = time.UtcDateTime;
        try
        {
            var current = GetCurrentEvent(config, now);
            // At its exact start time, an event isn't running yet, so it still counts as the next one.
            var next = GetNextEvent(config, now - OneTick);
            if (current is { } found) SetCurrentEvent(new(found.Event.EventUniqueID, found.Start, found.End, found.Event.ArtDecPoint),
                ReadEffects(found.Event));
            else SetCurrentEvent(generalData: null);
            var newEvent = runningEvent.Value;
            var validUntil = EventWeeks.GetNextMonday(now) + OneTick;
            if (current is not null && current.End < validUntil) validUntil = current.End;
            if (next is not null && next.Start + OneTick < validUntil) validUntil = next.Start + OneTick;
            newEvent.Calendar = config;
            newEvent.ValidFrom = time;
            newEvent.ValidUntil = validUntil;
        }
        catch (Exception exception) when (exception is FormatException or ArgumentException)
        {
            Log.Error($"The calendar of special days can't be read, so there are none: {exception.Message}");
            SetCurrentEvent(generalData: null);
        }
    }

    /// <summary>Reads the effects of an event. If one of them can't be read, it and all later ones are left out.</summary>
    static IEnumerable<StandardEventPartialData> ReadEffects(SingleStandardEventModel model)
    {
        foreach (var effect in model.Effects ?? [])
        {
            if (StandardEventPartialData.FromEffect(effect) is not { } factor)
            {
                Log.Error($"The special day {model.EventUniqueID}: the effect \"{effect.Type}\" with \"{effect.Parameter}\" can't be read. "
                    + "It and all later ones are left out.");
                yield break;
            }
            yield return factor;
        }
    }

    public sealed record Occurrence(SingleStandardEventModel Event, DateTime Start)
    {
        public DateTime End => Start.AddSeconds(Event.EventDuration);
    }

    public static Occurrence? GetCurrentEvent(StandardEventsConfigModel config, DateTime now)
    {
        if (config.Events.Count == 0) return null;
        var calendarStart = EventWeeks.ReadStartTime(config.StartTime);
        var time = now.AddSeconds(-Math.Max(0, config.Events.Max(static one => one.EventDuration)));
        if (time < calendarStart) time = calendarStart;
        while (time < now)
        {
            var end = EventWeeks.GetNextMonday(time) is var monday && monday < now ? monday : now;
            if (FindEvents(config, calendarStart, time, end).FirstOrDefault(one => one.Start < now && one.End > now) is { } found) return found;
            time = end;
        }
        return null;
    }

    /// <summary>The limit for the search, which is about ten years.</summary>
    const int MaxWeeks = 520;

    public static Occurrence? GetNextEvent(StandardEventsConfigModel config, DateTime now)
    {
        var calendarStart = EventWeeks.ReadStartTime(config.StartTime);
        var time = now < calendarStart ? calendarStart : now;
        for (var week = 0; week <= Math.Min(config.LenghtInWeeks, MaxWeeks); week++)
        {
            var end = EventWeeks.GetNextMonday(time);
            if (FindEvents(config, calendarStart, time, end).FirstOrDefault(one => one.Start > now) is { } found) return found;
            time = end;
        }
        return null;
    }

    /// <summary>
    /// Returns the events that start between two times, in order. Events that started less than a minute earlier may be included. The period must
    /// lie within one week. Each event is returned at most once.
    /// </summary>
    static IEnumerable<Occurrence> FindEvents(StandardEventsConfigModel config, DateTime calendarStart, DateTime from, DateTime to)
    {
        var week = EventWeeks.GetWeekIndex(from, calendarStart, config.LenghtInWeeks);
        return config.Events.Where(one => one.WeekNumber == week)
            .Select(one =>
                CronExpression.Parse(one.StartTimeCron).GetNextOccurrence(from - SearchMargin) is { } begin && begin < to ? new Occurrence(one, begin) : null)
            .OfType<Occurrence>().OrderBy(static one => one.Start);
    }
}
