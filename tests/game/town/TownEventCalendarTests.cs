using Wendmoor.TownEvents;

namespace Wendmoor.Tests.TownEvents;

public sealed class TownEventCalendarTests
{
    static DateTime ParseUtc(string time) => DateTime.Parse(time + "Z", null, System.Globalization.DateTimeStyles.AdjustToUniversal);

    static (string? Previous, string? Current, string? Next) GetEvents(GlobalEventsConfigModel config, DateTime now)
    {
        var current = GlobalEventDatabase.GetCurrentGlobalEvent(config, now);
        return (GlobalEventDatabase.GetPreviousGlobalEvent(config, now, current)?.EventTitle, current?.EventTitle,
            GlobalEventDatabase.GetNextGlobalEvent(config, now, current)?.EventTitle);
    }

    [Theory]
    [InlineData("2026-03-02 00:00:00", "POST", "CHOIR", "CAROUSEL")]
    [InlineData("2026-03-08 23:59:59", "POST", "CHOIR", "CAROUSEL")]
    [InlineData("2026-03-09 00:00:00", "CHOIR", "CAROUSEL", "DUCKS")]
    [InlineData("2026-05-03 23:59:59", "COCKEREL", "POST", "CHOIR")]
    [InlineData("2025-12-29 00:00:00", null, "COUNTDOWN", "CAROUSEL")]
    [InlineData("2025-12-28 23:59:59", null, null, "COUNTDOWN")]
    // In the weeks of Christmas Eve and New Year's Eve, yearly events replace the usual ones.
    [InlineData("2026-12-24 18:00:00", "ROUNDABOUT", "SLEIGH", "COUNTDOWN")]
    [InlineData("2029-12-24 00:00:00", "CHOIR", "SLEIGH", "COUNTDOWN")]
    [InlineData("2030-01-01 00:00:00", "SLEIGH", "COUNTDOWN", "APPLAUSE")]
    public void Town_events_change_on_Mondays_at_midnight_and_repeat(string now, string? previous, string? current, string? next)
    {
        Assert.Equal((GetTitle(previous), GetTitle(current), GetTitle(next)), GetEvents(TestCalendar.Create(), ParseUtc(now)));
        static string? GetTitle(string? name) => name is null ? null : "EVENTS/" + name;
    }

    [Theory]
    // A cycle that begins on a Wednesday has a short first week.
    [InlineData("2025-12-30 23:59:59", -1)]
    [InlineData("2025-12-31 00:00:00", 0)]
    [InlineData("2026-01-04 23:59:59", 0)]
    [InlineData("2026-01-05 00:00:00", 1)]
    [InlineData("2026-01-26 00:00:00", 0)]
    public void Weeks_begin_on_Mondays(string date, int week) =>
        Assert.Equal(week, GlobalEventDatabase.GetWeekId(ParseUtc(date), new() { StartTime = "0 0 31 12 * 2025", LenghtInWeeks = 4 }));

    /// <summary>
    /// A cycle of three weeks with two events, both in week 0. One lasts for two days from Tuesday at noon, the other for a day from Wednesday
    /// morning.
    /// </summary>
    static readonly GlobalEventsConfigModel SparseConfig = new()
    {
        StartTime = "0 0 29 12 * 2025", LenghtInWeeks = 3,
        Events =
        [
            new() { Type = "CurePatientActivityGlobalEvent", WeekNumber = 0, StartTimeCron = "0 8 * * 3", EventDuration = 86400, TitleTerm = "short" },
            new() { Type = "CurePatientActivityGlobalEvent", WeekNumber = 0, StartTimeCron = "0 12 * * 2", EventDuration = 172800, TitleTerm = "long" },
        ],
    };

    [Theory]
    [InlineData("2025-12-30 12:00:00", null, "long")]
    [InlineData("2025-12-31 09:00:00", null, "long")]
    [InlineData("2026-01-01 11:59:59", null, "long")]
    [InlineData("2026-01-01 12:00:00", "short", null)]
    [InlineData("2026-01-19 00:00:00", "short", null)]
    public void The_current_event_is_found_despite_gaps_and_overlaps(string now, string? previous, string? current) =>
        // The next event never begins before the current one ends, and it may be weeks away.
        Assert.Equal((previous, current, "long"), GetEvents(SparseConfig, ParseUtc(now)));

    [Fact]
    public void A_row_without_events_or_with_an_unreadable_date_brings_none()
    {
        var now = ParseUtc("2026-03-02 00:00:00");
        Assert.Equal((null, null, null), GetEvents(new() { StartTime = "0 0 29 12 * 2025", LenghtInWeeks = 4 }, now));
        Assert.Throws<FormatException>(() => GlobalEventDatabase.GetNextGlobalEvent(new() { StartTime = "soon", Events = SparseConfig.Events }, now, current: null));
    }

    [Fact]
    public void Every_shipped_town_event_can_be_played_and_has_its_texts()
    {
        using var game = new TestEngine(level: 8);
        var calendar = TestCalendar.ReadShipped();
        Assert.Equal([-1, -1, .. Enumerable.Range(0, calendar.LenghtInWeeks)], calendar.Events.Select(static one => one.WeekNumber).Order());
        foreach (var model in calendar.Events)
        {
            var townEvent = GlobalEvent.Create(new GlobalEventData(model, ParseUtc("2026-03-02 00:00:00")));
            Assert.NotNull(townEvent);
            var text = townEvent.SaveToString();
            Assert.DoesNotContain('!', text);
            Assert.Equal(text, GlobalEvent.LoadFromString(text)!.SaveToString());
            Assert.All([model.TitleTerm!, model.DescriptionTerm!, model.TitleTerm + "_DONE"], static key => Assert.NotEqual(key, Texts.Get(key)));
            Assert.All(townEvent.PrizesForRanking.Concat(townEvent.personalGoalsReward).Concat(townEvent.contributionRewards.SelectMany(static list => list)),
                static prize => Assert.NotNull(prize.reward));
        }
    }
}
