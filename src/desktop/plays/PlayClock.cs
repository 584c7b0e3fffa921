namespace Wendmoor.Desktop.Plays;

/// <summary>
/// The clock of a play. It advances with the game's steps instead of real time, can skip ahead, and has the time zone that the play sets.
/// </summary>
sealed class PlayClock(DateTimeOffset start) : TimeProvider
{
    readonly TimeZoneInfo zone = start.Offset == TimeSpan.Zero ? TimeZoneInfo.Utc
        : TimeZoneInfo.CreateCustomTimeZone("Play", start.Offset, "Play", "Play");
    readonly List<Timer> timers = [];
    TimeSpan skippedTime;
    long stepCount;

    // This is calculated from the number of steps, so that thirty steps are exactly one second.
    TimeSpan Elapsed => skippedTime + TimeSpan.FromTicks(stepCount * TimeSpan.TicksPerSecond / 30);

    public override DateTimeOffset GetUtcNow() => start.ToUniversalTime() + Elapsed;
    public override TimeZoneInfo LocalTimeZone => zone;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => Elapsed.Ticks;

    public void Step()
    {
        stepCount++;
        FireDueTimers();
    }

    public void Skip(TimeSpan time)
    {
        skippedTime += time;
        FireDueTimers();
    }

    /// <summary>
    /// Creates a timer that follows this clock, because the machine's own timers would fire at a different moment in each run of the play.
    /// </summary>
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        timers.Add(timer);
        return timer;
    }

    void FireDueTimers()
    {
        for (var i = 0; i < timers.Count; i++) timers[i].FireIfDue();
    }

    sealed class Timer(PlayClock clock, TimerCallback callback, object? state) : ITimer
    {
        TimeSpan? nextFireTime;
        TimeSpan interval;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            nextFireTime = dueTime < TimeSpan.Zero ? null : clock.Elapsed + dueTime;
            interval = period;
            return true;
        }

        public void FireIfDue()
        {
            if (nextFireTime > clock.Elapsed || nextFireTime is null) return;
            nextFireTime = interval > TimeSpan.Zero ? clock.Elapsed + interval : null;
            callback(state);
        }

        public void Dispose() => clock.timers.Remove(this);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
