namespace Wendmoor.Tests;

sealed class TestClock : TimeProvider
{
    public DateTimeOffset Now = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);

    public double UtcOffsetHours;

    /// <summary>Whether daylight saving time adds an hour from the end of March to the end of October.</summary>
    public bool HasDaylightSavingTime;

    public long UnixSeconds { get => Now.ToUnixTimeSeconds(); set => Now = DateTimeOffset.FromUnixTimeSeconds(value); }

    public override DateTimeOffset GetUtcNow() => Now;

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(UtcOffsetHours), "here", "here", "here",
        HasDaylightSavingTime ? [TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            GetLastSunday(month: 3, hour: 2), GetLastSunday(month: 10, hour: 3))] : []);

    static TimeZoneInfo.TransitionTime GetLastSunday(int month, int hour) =>
        TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, hour, 0, 0), month, week: 5, DayOfWeek.Sunday);
}
