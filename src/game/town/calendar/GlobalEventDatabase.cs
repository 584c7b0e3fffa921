using Cronos;
using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>
/// Finds events in the calendar, such as the current and the next one. All times are in UTC, and weeks begin on Mondays. The calendar is searched
/// one day at a time, because the week may change at midnight.
/// </summary>
public static class GlobalEventDatabase
{
    const int DaysInWeek = 7, YearlyWeek = -1;

    /// <summary>Returns the week of the calendar to which a date belongs, or -1 if the date is before the calendar begins.</summary>
    public static int GetWeekId(DateTime date, GlobalEventsConfigModel config) => EventWeeks.GetWeekIndex(date, GetStart(config), config.LenghtInWeeks);

    /// <summary>Returns the current event. If there are several, it is the one that began first.</summary>
    public static GlobalEventData? GetCurrentGlobalEvent(GlobalEventsConfigModel config, DateTime now)
    {
        if (config.Events.Count == 0) return null;
        var start = GetStart(config);
        var maxDuration = TimeSpan.FromSeconds(Math.Max(0, config.Events.Max(static globalEvent => globalEvent.EventDuration)));
        for (var day = GetLater(now - maxDuration, start).Date; day <= now; day = day.AddDays(1))
            foreach (var globalEvent in GetEventsOn(day, start, config))
                if (globalEvent.IsRunningAt(now)) return globalEvent;
        return null;
    }

    /// <summary>Returns the latest event that is over. Events that began after the current one don't count.</summary>
    public static GlobalEventData? GetPreviousGlobalEvent(GlobalEventsConfigModel config, DateTime now, GlobalEventData? current)
    {
        var start = GetStart(config);
        var day = now.Date;
        for (var daysLeft = GetDaysToScan(config); daysLeft > 0 && day >= start.Date; daysLeft--, day = day.AddDays(-1))
            foreach (var globalEvent in GetEventsOn(day, start, config).Reverse())
                if (globalEvent.End <= now && (current is null || globalEvent.Start <= current.Start)) return globalEvent;
        return null;
    }

    /// <summary>Returns the next event. Events that begin before the current one has ended don't count.</summary>
    public static GlobalEventData? GetNextGlobalEvent(GlobalEventsConfigModel config, DateTime now, GlobalEventData? current)
    {
        var start = GetStart(config);
        var day = GetLater(now, start).Date;
        for (var daysLeft = GetDaysToScan(config); daysLeft > 0; daysLeft--, day = day.AddDays(1))
            foreach (var globalEvent in GetEventsOn(day, start, config))
                if (globalEvent.Start > now && (current is null || globalEvent.Start >= current.End)) return globalEvent;
        return null;
    }

    public static GlobalEventData? FindEvent(string eventID) =>
        GlobalEventParser.Instance.globalEventsModel is { } config && GlobalEventData.ReadStart(eventID) is { } eventStart
            && GetCurrentGlobalEvent(config, eventStart) is { } found && found.Id == eventID ? found : null;

    static int GetDaysToScan(GlobalEventsConfigModel config) => config.LenghtInWeeks < 0 ? 0 : DaysInWeek * config.LenghtInWeeks + 1;

    /// <summary>Returns the events that begin on a day, in order.</summary>
    static GlobalEventData[] GetEventsOn(DateTime day, DateTime start, GlobalEventsConfigModel config)
    {
        var (from, to) = (GetLater(day, start), day.AddDays(1));
        if (from >= to) return [];
        var week = EventWeeks.GetWeekIndex(from, start, config.LenghtInWeeks);
        // If a yearly and a weekly event begin at the same time, only the yearly one takes place.
        return [.. config.Events.Where(entry => entry.WeekNumber == week || entry.WeekNumber == YearlyWeek)
            .SelectMany(entry => CronExpression.Parse(entry.StartTimeCron ?? "").GetOccurrences(from, to).Select(eventStart => (Event: entry, Begin: eventStart)))
            .OrderBy(static entry => entry.Begin).ThenBy(static entry => entry.Event.WeekNumber).DistinctBy(static entry => entry.Begin)
            .Select(static entry => new GlobalEventData(entry.Event, entry.Begin))];
    }

    static DateTime GetStart(GlobalEventsConfigModel config) => EventWeeks.ReadStartTime(config.StartTime);

    static DateTime GetLater(DateTime one, DateTime other) => one > other ? one : other;
}
