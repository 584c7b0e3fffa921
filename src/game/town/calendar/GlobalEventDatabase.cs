using Cronos;
using Wendmoor.Events;

namespace Wendmoor.TownEvents;

/// <summary>
/// Finds in the calendar what runs at a moment, what ran before and what comes next. All times are UTC, and weeks begin on Mondays. A day is
/// looked through from its midnight up to the next, which belongs to the next day: the week may change there, and with it the causes.
/// </summary>
public static class GlobalEventDatabase
{
    const int DaysInWeek = 7, OfTheYear = -1;

    /// <summary>In which week of the cycle a date lies; -1 before it began.</summary>
    public static int GetWeekId(DateTime date, GlobalEventsConfigModel config) => EventWeeks.WeekOf(date, StartOf(config), config.LenghtInWeeks);

    /// <summary>The event that runs. Of several it is the one that began first.</summary>
    public static GlobalEventData? GetCurrentGlobalEvent(GlobalEventsConfigModel config, DateTime now)
    {
        if (config.Events.Count == 0) return null;
        var start = StartOf(config);
        var longest = TimeSpan.FromSeconds(Math.Max(0, config.Events.Max(static one => one.EventDuration)));
        for (var day = Later(now - longest, start).Date; day <= now; day = day.AddDays(1))
            foreach (var one in On(day, start, config))
                if (one.IsOn(now)) return one;
        return null;
    }

    /// <summary>Of the events that are over the one that began last, and no later than the current one.</summary>
    public static GlobalEventData? GetPreviousGlobalEvent(GlobalEventsConfigModel config, DateTime now, GlobalEventData? current)
    {
        var start = StartOf(config);
        var day = now.Date;
        for (var left = DaysToScan(config); left > 0 && day >= start.Date; left--, day = day.AddDays(-1))
            foreach (var one in On(day, start, config).Reverse())
                if (one.End <= now && (current is null || one.Start <= current.Start)) return one;
        return null;
    }

    /// <summary>The event that begins next, and not before the current one ends.</summary>
    public static GlobalEventData? GetNextGlobalEvent(GlobalEventsConfigModel config, DateTime now, GlobalEventData? current)
    {
        var start = StartOf(config);
        var day = Later(now, start).Date;
        for (var left = DaysToScan(config); left > 0; left--, day = day.AddDays(1))
            foreach (var one in On(day, start, config))
                if (one.Start > now && (current is null || one.Start >= current.End)) return one;
        return null;
    }

    /// <summary>An event by its id; null when the calendar doesn't know it any more.</summary>
    public static GlobalEventData? Find(string eventID) =>
        GlobalEventParser.Instance.globalEventsModel is { } config && GlobalEventData.BeginOf(eventID) is { } begin
            && GetCurrentGlobalEvent(config, begin) is { } found && found.Id == eventID ? found : null;

    static int DaysToScan(GlobalEventsConfigModel config) => config.LenghtInWeeks < 0 ? 0 : DaysInWeek * config.LenghtInWeeks + 1;

    /// <summary>What begins on a day, in its order.</summary>
    static GlobalEventData[] On(DateTime day, DateTime start, GlobalEventsConfigModel config)
    {
        var (from, to) = (Later(day, start), day.AddDays(1));
        if (from >= to) return [];
        var week = EventWeeks.WeekOf(from, start, config.LenghtInWeeks);
        // What belongs to the year comes before what belongs to the cycle, which makes way.
        return [.. config.Events.Where(one => one.WeekNumber == week || one.WeekNumber == OfTheYear)
            .SelectMany(one => CronExpression.Parse(one.StartTimeCron ?? "").GetOccurrences(from, to).Select(begin => (Event: one, Begin: begin)))
            .OrderBy(static one => one.Begin).ThenBy(static one => one.Event.WeekNumber).DistinctBy(static one => one.Begin)
            .Select(static one => new GlobalEventData(one.Event, one.Begin))];
    }

    static DateTime StartOf(GlobalEventsConfigModel config) => EventWeeks.ReadStart(config.StartTime);

    static DateTime Later(DateTime one, DateTime other) => one > other ? one : other;
}
