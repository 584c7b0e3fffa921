using Wendmoor.TownEvents;

namespace Wendmoor.Tests;

/// <summary>The calendar for tests that expect a certain event on a certain date. It stays the same if the game's own calendar gets more weeks.</summary>
static class TestCalendar
{
    public static GlobalEventsConfigModel Create()
    {
        var calendar = ReadShipped();
        calendar.StartTime = "0 0 29 12 * 2025";
        calendar.LenghtInWeeks = 9;
        return calendar;
    }

    public static GlobalEventsConfigModel ReadShipped() => Content.Read<Dictionary<string, GlobalEventsConfigModel>>("services/town-events.json")["townEvents"];
}
