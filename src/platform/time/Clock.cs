namespace Wendmoor.Platform;

/// <summary>
/// The one source of time. <see cref="Now"/> is the calendar; the seconds count how long this run has been playing and
/// move only from step to step.
/// </summary>
public sealed class Clock(TimeProvider provider)
{
    public TimeProvider Provider => provider;

    public DateTimeOffset Now => held ?? provider.GetUtcNow();
    public DateTimeOffset LocalNow => TimeZoneInfo.ConvertTime(Now, provider.LocalTimeZone);

    /// <summary>Game seconds since the start; stand nearly still while the game's scale is 0.0001.</summary>
    public float Time => (float)time;

    /// <summary>The same without the scale, for the interface's motion.</summary>
    public float RealTime => (float)realTime;

    /// <summary>Game seconds that this step lasts.</summary>
    public float Delta { get; private set; } = Engine.StepSeconds;

    public float RealDelta { get; private set; } = Engine.StepSeconds;

    public float Scale { get; set => field = MathF.Max(0, value); } = 1;

    /// <summary>Steps since the start.</summary>
    public long Step { get; private set; }

    double time, realTime;
    DateTimeOffset lastStep = provider.GetUtcNow();
    DateTimeOffset? held;

    /// <summary>How far the calendar has moved since the last step.</summary>
    internal TimeSpan SinceLastStep => provider.GetUtcNow() - lastStep;

    /// <summary>Does something as if it were still the time of the last step.</summary>
    internal void AsOfLastStep(Action work)
    {
        held = lastStep;
        try { work(); }
        finally { held = null; }
    }

    internal void GoOn() => lastStep = provider.GetUtcNow();

    internal void Advance(float seconds)
    {
        GoOn();
        (RealDelta, Delta) = (seconds, seconds * Scale);
        time += seconds * (double)Scale;
        realTime += seconds;
        Step++;
    }
}
