namespace Wendmoor.Tests;

/// <summary>The player's clock, which a test can set.</summary>
sealed class TestClock : TimeProvider
{
    public DateTimeOffset Now = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);

    public double UtcOffsetHours;

    public long UnixSeconds { get => Now.ToUnixTimeSeconds(); set => Now = DateTimeOffset.FromUnixTimeSeconds(value); }

    public override DateTimeOffset GetUtcNow() => Now;
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(UtcOffsetHours), "here", "here");
}
