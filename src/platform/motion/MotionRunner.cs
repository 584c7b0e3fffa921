namespace Wendmoor.Platform;

/// <summary>A motion that has been started. References to it can safely be kept after it has ended.</summary>
public sealed class Motion
{
    internal float Time, Duration;
    internal Func<float, float> Curve = Ease.Linear;
    internal Action<float> Apply = static _ => { };
    internal SceneObject? Owner;
    internal object? Channel;

    /// <summary>Called once when the motion has reached its end, not when it is stopped.</summary>
    public Action? Finished { get; set; }

    public bool IsRunning { get; internal set; }

    /// <summary>While this returns true, the motion stands still. Afterwards, it continues from there.</summary>
    public Func<bool>? IsPaused { get; set; }

    public void Stop() => IsRunning = false;

    /// <summary>Jumps to the end of the motion.</summary>
    public void Finish()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Apply(Curve(1));
        Finished?.Invoke();
    }
}

/// <summary>
/// Runs smooth motions on the screen in real time, whatever the game's time scale. They advance with each drawn frame, or with each step of the
/// game if no frames are drawn. If the game has to wait for something, use an <see cref="Animator"/> or a routine.
/// </summary>
public sealed class MotionRunner
{
    readonly List<Motion> running = [];

    public bool IsAnyRunning => running.Count > 0;

    /// <param name="apply">Called with the curve's current value, once immediately and then, after the delay, for each drawn frame.</param>
    /// <param name="owner">The motion stops if this object is destroyed, or if another motion of this object starts on the same channel.</param>
    public Motion Start(float seconds, Action<float> apply, Func<float, float>? curve = null, float delay = 0,
        SceneObject? owner = null, object? channel = null)
    {
        if (owner is not null && channel is not null) Stop(owner, channel);
        var motion = new Motion
        {
            Time = -delay, Duration = MathF.Max(seconds, 0.0001f), Curve = curve ?? Ease.Linear, Apply = apply, Owner = owner,
            Channel = channel, IsRunning = true
        };
        running.Add(motion);
        apply(motion.Curve(0));
        return motion;
    }

    public void Stop(SceneObject owner, object? channel = null)
    {
        foreach (var motion in running)
            if (motion.Owner == owner && (channel is null || Equals(motion.Channel, channel))) motion.IsRunning = false;
    }

    internal void Advance(float seconds)
    {
        // Motions that begin during this loop have just applied their first value. They aren't advanced until the next frame.
        var count = running.Count;
        var keptCount = 0;
        for (var i = 0; i < count; i++)
        {
            var motion = running[i];
            if (motion.Owner is { IsDestroyed: true }) motion.IsRunning = false;
            if (motion.IsRunning) Advance(motion, seconds);
            if (motion.IsRunning) running[keptCount++] = motion;
        }
        running.RemoveRange(keptCount, count - keptCount);
    }

    static void Advance(Motion motion, float seconds)
    {
        if (motion.IsPaused?.Invoke() == true) return;
        motion.Time += seconds;
        if (motion.Time < 0) return;
        try
        {
            if (motion.Time >= motion.Duration) motion.Finish();
            else motion.Apply(motion.Curve(motion.Time / motion.Duration));
        }
        catch (Exception exception)
        {
            motion.IsRunning = false;
            Log.Error($"A motion of \"{motion.Owner?.Name}\" failed and was stopped", exception);
        }
    }
}
