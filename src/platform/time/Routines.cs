namespace Wendmoor.Platform;

/// <summary>The point within a step at which a routine continues.</summary>
public enum Segment
{
    EveryFrame,
    /// <summary>Seven times per second of game time.</summary>
    Slow,
    Physics,
    EndOfFrame,
}

/// <summary>
/// Behaviour that runs over time. A routine is an iterator that yields the number of seconds after which it continues:
/// <code>
/// IEnumerator&lt;float&gt; Blink()
/// {
///     while (true)
///     {
///         lamp.Active = !lamp.Active;
///         yield return Routines.Seconds(0.5f);
///     }
/// }
/// </code>
/// A routine runs up to its first yield as soon as it is started. If a component owns it, it ends when the component is disabled or destroyed.
/// </summary>
public static class Routines
{
    /// <summary>Yield this to continue the next time that the routine's <see cref="Segment"/> is run. Most segments are run once per game step.</summary>
    public const float NextFrame = 0;

    static RoutineRunner Runner => Engine.Current.Routines;

    public static Routine Run(IEnumerator<float> steps, Segment segment = Segment.EveryFrame, object? tag = null, bool realTime = false) =>
        Runner.Start(steps, segment, owner: null, tag, realTime);

    public static Routine RunAfter(float seconds, Action action, object? tag = null, bool realTime = false) =>
        Runner.Start(RunLater(seconds, action), Segment.EveryFrame, owner: null, tag, realTime);

    /// <summary>Yield this to continue after a number of seconds. This is game time, unless the routine was started with real time.</summary>
    public static float Seconds(float seconds) => seconds;

    /// <summary>Yield this to continue when <paramref name="other"/> has ended.</summary>
    public static float UntilDone(Routine other) => Runner.UntilDone(other);

    public static int StopTagged(object tag) => Runner.StopTagged(tag);

    static IEnumerator<float> RunLater(float seconds, Action action)
    {
        yield return Seconds(seconds);
        action();
    }
}

/// <summary>A handle to a started routine. It can safely be kept after the routine has ended.</summary>
public sealed class Routine
{
    internal IEnumerator<float>? Steps;
    internal Component? Owner;
    internal object? Tag;
    internal bool UsesRealTime;
    internal double ResumeTime;
    internal Routine? AwaitedRoutine;

    /// <summary>
    /// Whether the routine's own code is being executed right now. If it stops itself, the code still continues up to the next yield, and its
    /// "finally" blocks only run after that.
    /// </summary>
    internal bool IsExecuting;

    public bool IsRunning => Steps is not null;

    public void Stop()
    {
        var steps = Steps;
        Steps = null;
        if (!IsExecuting) steps?.Dispose();
    }
}

/// <summary>Runs the routines of one engine.</summary>
public sealed class RoutineRunner(Clock clock)
{
    const float SlowInterval = 1f / 7;

    readonly List<Routine>[] segments = [[], [], [], []];
    Routine? current;
    double nextSlowRunTime = clock.Time;

    public Routine Start(IEnumerator<float> steps, Segment segment, Component? owner, object? tag, bool realTime)
    {
        var routine = new Routine { Steps = steps, Owner = owner, Tag = tag, UsesRealTime = realTime };
        var wasOwnerRunning = owner is { IsRunning: true };
        if (owner is { IsDestroyed: true }) routine.Stop();
        else Continue(routine);
        // The first step may have disabled the routine's owner. This didn't stop the routine, because it wasn't in the list yet.
        if (wasOwnerRunning && !owner!.IsRunning) routine.Stop();
        if (routine.IsRunning) segments[(int)segment].Add(routine);
        return routine;
    }

    internal float UntilDone(Routine other)
    {
        if (current is not null && other.IsRunning) current.AwaitedRoutine = other;
        return Routines.NextFrame;
    }

    internal void StopOwnedBy(Component owner)
    {
        foreach (var segment in segments)
            for (var i = 0; i < segment.Count; i++)
                if (segment[i].Owner == owner) segment[i].Stop();
    }

    internal int StopTagged(object tag)
    {
        var stoppedCount = 0;
        foreach (var segment in segments)
            for (var i = 0; i < segment.Count; i++)
                if (segment[i].IsRunning && Equals(segment[i].Tag, tag))
                {
                    segment[i].Stop();
                    stoppedCount++;
                }
        return stoppedCount;
    }

    internal void Run(Segment segment)
    {
        if (segment == Segment.Slow)
        {
            if (clock.Time < nextSlowRunTime) return;
            nextSlowRunTime += SlowInterval;
        }
        var routines = segments[(int)segment];
        // Routines started during this pass have already taken their first step and wait for the next pass.
        var count = routines.Count;
        var keptCount = 0;
        for (var i = 0; i < count; i++)
        {
            var routine = routines[i];
            if (routine.IsRunning && !IsWaiting(routine)) Continue(routine);
            if (routine.IsRunning) routines[keptCount++] = routine;
        }
        if (keptCount == count) return;
        routines.RemoveRange(keptCount, count - keptCount);
    }

    bool IsWaiting(Routine routine)
    {
        if (routine.AwaitedRoutine is { IsRunning: true }) return true;
        routine.AwaitedRoutine = null;
        return routine.ResumeTime > GetTimeFor(routine);
    }

    double GetTimeFor(Routine routine) => routine.UsesRealTime ? clock.RealTime : clock.Time;

    void Continue(Routine routine)
    {
        var outer = current;
        current = routine;
        try
        {
            var steps = routine.Steps!;
            routine.IsExecuting = true;
            if (steps.MoveNext()) routine.ResumeTime = GetTimeFor(routine) + steps.Current;
            else routine.Stop();
            if (!routine.IsRunning) steps.Dispose();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Error($"A routine of {routine.Owner?.GetType().Name ?? routine.Tag ?? "the game"} failed and was stopped", exception);
            routine.Steps = null;
        }
        finally
        {
            current = outer;
            routine.IsExecuting = false;
        }
    }
}
