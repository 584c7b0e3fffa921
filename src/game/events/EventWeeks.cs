using Cronos;

namespace Wendmoor.Events;

/// <summary>Functions for event calendars that are divided into weeks. All times are UTC, and weeks start on Monday.</summary>
public static class EventWeeks
{
    const int DaysPerWeek = 7;

    /// <summary>Returns which week of the calendar contains a date, counted from 0, or -1 if the date is before the start of the calendar.</summary>
    /// <param name="cycleWeeks">The number of weeks after which the calendar repeats; 0 if it never does.</param>
    public static int GetWeekIndex(DateTime date, DateTime start, int cycleWeeks)
    {
        if (date < start) return -1;
        var week = (GetDaysSinceMonday(start) + (int)(date - start).TotalDays) / DaysPerWeek;
        return cycleWeeks == 0 ? week : week % cycleWeeks;
    }

    /// <summary>Returns when the next week starts, which is at 00:00 on Monday.</summary>
    public static DateTime GetNextMonday(DateTime time) => time.Date.AddDays(DaysPerWeek - GetDaysSinceMonday(time));

    static int GetDaysSinceMonday(DateTime date) => ((int)date.DayOfWeek + DaysPerWeek - 1) % DaysPerWeek;

    /// <summary>
    /// Reads a start time such as "0 0 29 12 * 2025". The first five fields are a cron expression and the last one is a year. Returns the first
    /// matching time in that year.
    /// </summary>
    public static DateTime ReadStartTime(string text)
    {
        var fields = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (fields.Length == 6 && SaveText.TryParse(fields[5], out int year) && year is >= 1970 and < 9999
            && CronExpression.Parse(string.Join(' ', fields[..5])).GetNextOccurrence(new DateTime(year, 1, 1, 0, 0, 0, DateTimeKind.Utc),
                inclusive: true) is { } start && start.Year == year)
            return start;
        throw new FormatException($"A calendar of events can't begin at \"{text}\".");
    }
}
