namespace Wendmoor.Platform;

/// <summary>
/// The only source of time. <see cref="Now"/> is the calendar time. The other times count the seconds for which this run has been going on, and
/// only change from step to step.
/// </summary>
/// <param name="age">How long the run seems to have been going on already.</param>
public sealed class Clock(TimeProvider provider, TimeSpan age = default)
{
    public TimeProvider Provider => provider;

    public DateTimeOffset Now => held ?? provider.GetUtcNow();
    public DateTimeOffset LocalNow => TimeZoneInfo.ConvertTime(Now, provider.LocalTimeZone);

    /// <summary>Game seconds since the start. They pass at the speed given by <see cref="Scale"/>.</summary>
    public double Time { get; private set; } = age.TotalSeconds;

    /// <summary>Seconds since the start, regardless of the scale. Used for motion in the interface.</summary>
    public double RealTime { get; private set; } = age.TotalSeconds;

    /// <summary>
    /// Returns a time for anything that only swings, turns or blinks. A float can't tell two steps apart after some days, so this time starts
    /// again every 105 minutes. At that moment, all sine waves whose frequency has no more than three decimals are back where they began.
    /// </summary>
    public static float Phase(double seconds) => (float)(seconds % (1000 * Math.Tau));

    /// <inheritdoc cref="Phase"/>
    public float RealPhase => Phase(RealTime);

    /// <summary>The length of this step in game seconds.</summary>
    public float Delta { get; private set; } = Engine.StepSeconds;

    public float RealDelta { get; private set; } = Engine.StepSeconds;

    public float Scale { get; set => field = MathF.Max(0, value); } = 1;

    /// <summary>The number of steps since the start.</summary>
    public long Step { get; private set; } = (long)(age.TotalSeconds / Engine.StepSeconds);

    static readonly TimeSpan LongestStandstill = TimeSpan.FromSeconds(10);

    DateTimeOffset lastStep = provider.GetUtcNow();
    DateTimeOffset? held, sleepBegan;

    /// <summary>
    /// The time of the last step before the device went to sleep; null if it hasn't slept. Further steps may have followed since, because several
    /// are run at once after a slow frame.
    /// </summary>
    internal DateTimeOffset? SleepBegan => sleepBegan ?? (provider.GetUtcNow() - lastStep >= LongestStandstill ? lastStep : null);

    /// <summary>Runs an action as if the current time were <paramref name="time"/>.</summary>
    internal void At(DateTimeOffset time, Action work)
    {
        held = time;
        try { work(); }
        finally { held = null; }
    }

    internal void GoOn() => (lastStep, sleepBegan) = (provider.GetUtcNow(), null);

    internal void Advance(float seconds)
    {
        var now = provider.GetUtcNow();
        if (now - lastStep >= LongestStandstill) sleepBegan ??= lastStep;
        lastStep = now;
        (RealDelta, Delta) = (seconds, seconds * Scale);
        Time += seconds * (double)Scale;
        RealTime += seconds;
        Step++;
    }
}
