namespace Wendmoor.Platform;

/// <summary>
/// The game's source of time. <see cref="Now"/> is the date and time of the device. <see cref="Time"/> and <see cref="RealTime"/> count the
/// seconds since the game was started, and only change from step to step.
/// </summary>
/// <param name="uptime">Makes the clock start as if the program had already been running for this long.</param>
public sealed class Clock(TimeProvider provider, TimeSpan uptime = default)
{
    public TimeProvider Provider => provider;

    public DateTimeOffset Now => overriddenNow ?? provider.GetUtcNow();
    public DateTimeOffset LocalNow => ToLocalTime(Now);

    /// <summary>Converts a time to the player's time zone. With daylight saving time, its offset may differ from the current one.</summary>
    public DateTimeOffset ToLocalTime(DateTimeOffset time) => TimeZoneInfo.ConvertTime(time, provider.LocalTimeZone);

    /// <summary>The game time since the start, in seconds. It passes at the speed given by <see cref="Scale"/>.</summary>
    public double Time { get; private set; } = uptime.TotalSeconds;

    /// <summary>The time since the start, in seconds. It isn't affected by <see cref="Scale"/>.</summary>
    public double RealTime { get; private set; } = uptime.TotalSeconds;

    /// <summary>
    /// Returns a time in seconds for animations that repeat, such as swinging or blinking. It restarts from 0 about every 105 minutes, because a
    /// float would be too imprecise after a few days. A sine wave doesn't jump at that moment if its frequency, in radians per second, has no
    /// more than three decimals.
    /// </summary>
    public static float GetPhase(double seconds) => (float)(seconds % (1000 * Math.Tau));

    public float RealPhase => GetPhase(RealTime);

    /// <summary>The length of this step in game seconds.</summary>
    public float Delta { get; private set; } = Engine.StepSeconds;

    public float RealDelta { get; private set; } = Engine.StepSeconds;

    public float Scale { get; set => field = MathF.Max(0, value); } = 1;

    public long StepCount { get; private set; } = (long)(uptime.TotalSeconds / Engine.StepSeconds);

    static readonly TimeSpan SleepThreshold = TimeSpan.FromSeconds(10);

    DateTimeOffset lastStepTime = provider.GetUtcNow();
    DateTimeOffset? overriddenNow, sleepStartTime;

    /// <summary>
    /// The time of the last step before the device went to sleep; null if it hasn't slept since the last call to
    /// <see cref="ResetSleepDetection"/>. Any long gap between two steps counts as sleep.
    /// </summary>
    internal DateTimeOffset? SleepStartTime => sleepStartTime ?? (provider.GetUtcNow() - lastStepTime >= SleepThreshold ? lastStepTime : null);

    internal void RunAsIfAt(DateTimeOffset time, Action work)
    {
        overriddenNow = time;
        try { work(); }
        finally { overriddenNow = null; }
    }

    /// <summary>Makes <see cref="Now"/> return this time for the rest of the run.</summary>
    internal void StopAt(DateTimeOffset time) => overriddenNow = time;

    internal void ResetSleepDetection()
    {
        lastStepTime = provider.GetUtcNow();
        sleepStartTime = null;
    }

    internal void Advance(float seconds)
    {
        var now = provider.GetUtcNow();
        if (now - lastStepTime >= SleepThreshold) sleepStartTime ??= lastStepTime;
        lastStepTime = now;
        RealDelta = seconds;
        Delta = seconds * Scale;
        Time += seconds * (double)Scale;
        RealTime += seconds;
        StepCount++;
    }
}
