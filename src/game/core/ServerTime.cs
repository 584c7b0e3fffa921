namespace Wendmoor.Core;

/// <summary>
/// What time it is, by the device's clock. Whoever stores a time keeps to one kind of reading: UTC
/// (<see cref="getTime"/>) or the clock on the player's wall (<see cref="GetUnixServerTime"/>).
/// </summary>
public sealed class ServerTime
{
    static readonly PerRun<ServerTime> Current = new(() => new());

    public static ServerTime time => Current.Value;

    /// <summary>Seconds since 1970, UTC, with fraction.</summary>
    public static double getTime() => (Engine.Current.Clock.Now.UtcDateTime - DateTime.UnixEpoch).TotalSeconds;

    public static double getMilliSecTime() => (Engine.Current.Clock.Now.UtcDateTime - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>The clock on the player's wall.</summary>
    public DateTime GetServerTime() => DateTime.SpecifyKind(Engine.Current.Clock.LocalNow.DateTime, DateTimeKind.Local);

    /// <summary>The wall clock's reading as seconds since 1970: it differs from UTC by the device's offset.</summary>
    public long GetUnixServerTime() => UnixTime(GetServerTime(), 0);

    /// <summary>Seconds since 1970 of a reading, whatever its kind.</summary>
    public static long UnixTime(DateTime date, int addOffset) => (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond + addOffset;

    public static DateTime UnixTimestampToDateTime(double unixTime) => DateTime.UnixEpoch.AddTicks((long)(unixTime * TimeSpan.TicksPerSecond));
}
