namespace Wendmoor.Core;

/// <summary>
/// Provides the time according to the device's clock, either in UTC (<see cref="getTime"/>) or as the player's local time
/// (<see cref="GetUnixServerTime"/>). Never compare one with the other.
/// </summary>
public sealed class ServerTime
{
    static readonly PerRun<ServerTime> Current = new(() => new());

    public static ServerTime time => Current.Value;

    /// <summary>Returns the seconds since 1970 in UTC, with fractions.</summary>
    public static double getTime() => (Engine.Current.Clock.Now.UtcDateTime - DateTime.UnixEpoch).TotalSeconds;

    public static double getMilliSecTime() => (Engine.Current.Clock.Now.UtcDateTime - DateTime.UnixEpoch).TotalMilliseconds;

    /// <summary>Returns the player's local time.</summary>
    public DateTime GetServerTime() => DateTime.SpecifyKind(Engine.Current.Clock.LocalNow.DateTime, DateTimeKind.Local);

    /// <summary>Returns the local time as seconds since 1970. This differs from UTC by the offset of the player's time zone.</summary>
    public long GetUnixServerTime() => UnixTime(GetServerTime(), addOffset: 0);

    /// <summary>Converts a time to seconds since 1970, and adds an offset in seconds. Local times aren't converted to UTC first.</summary>
    public static long UnixTime(DateTime date, int addOffset) => (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond + addOffset;

    public static DateTime UnixTimestampToDateTime(double unixTime) => DateTime.UnixEpoch.AddTicks((long)(unixTime * TimeSpan.TicksPerSecond));
}
