namespace Wendmoor.SimpleUI;

public interface ITimerClient
{
    void TimeHasElapsed();
}

/// <summary>Calls its client once after some time, on the main thread.</summary>
public sealed class SimpleTimer
{
    readonly Routine waiting;

    public SimpleTimer(ITimerClient timerClient, double timerLenghtInMilliseconds) =>
        waiting = Routines.After((float)(timerLenghtInMilliseconds / 1000), timerClient.TimeHasElapsed, realTime: true);

    public void Stop() => waiting.Stop();
}
