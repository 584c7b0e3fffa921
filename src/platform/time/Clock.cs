namespace Wendmoor.Platform;

/// <summary>
/// The one source of time. <see cref="Now"/> is the calendar; the seconds count how long this run has been playing and
/// move only from step to step.
/// </summary>
public sealed class Clock(TimeProvider provider)
{
    public TimeProvider Provider => provider;

    public DateTimeOffset Now => provider.GetUtcNow();
    public DateTimeOffset LocalNow => provider.GetLocalNow();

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

    internal void Advance(float seconds)
    {
        (RealDelta, Delta) = (seconds, seconds * Scale);
        time += seconds * (double)Scale;
        realTime += seconds;
        Step++;
    }
}
