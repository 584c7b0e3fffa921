using Cronos;

namespace Wendmoor.Events;

/// <summary>Counts the weeks of a calendar that comes round again. All times are UTC, and weeks begin on Mondays.</summary>
public static class EventWeeks
{
    const int Days = 7;

    /// <summary>In which week of the cycle a date lies; -1 before it began.</summary>
    /// <param name="weeks">After so many the first one comes again; 0 for never.</param>
    public static int WeekOf(DateTime date, DateTime start, int weeks)
    {
        if (date < start) return -1;
        var week = (SinceMonday(start) + (int)(date - start).TotalDays) / Days;
        return weeks == 0 ? week : week % weeks;
    }

    /// <summary>The first midnight after a moment with which a week begins.</summary>
    public static DateTime NextMonday(DateTime time) => time.Date.AddDays(Days - SinceMonday(time));

    static int SinceMonday(DateTime date) => ((int)date.DayOfWeek + Days - 1) % Days;

    /// <summary>"0 0 29 12 * 2025": five fields of a schedule, and a year that makes one moment of them.</summary>
    public static DateTime ReadStart(string text)
    {
        var fields = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (fields.Length == 6 && SaveText.Read(fields[5], out int year) && year is >= 1970 and < 9999
            && CronExpression.Parse(string.Join(' ', fields[..5])).GetNextOccurrence(new DateTime(year, 1, 1, 0, 0, 0, DateTimeKind.Utc),
                inclusive: true) is { } start && start.Year == year)
            return start;
        throw new FormatException($"A calendar of events can't begin at \"{text}\".");
    }
}
