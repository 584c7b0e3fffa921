namespace Wendmoor.Social;

/// <summary>
/// Checks the tables at regular intervals for anything new, such as help from other players. The first regular check takes place after one
/// interval. There are additional checks when simulated players catch up after an absence. A failed check is logged, and the next one follows as
/// usual.
/// </summary>
/// <param name="interval">The time between an answer and the next request, in seconds.</param>
/// <param name="check">Sends the request and collects whatever has arrived.</param>
public sealed class PeriodicCheck(float interval, Func<Task> check)
{
    Routine? routine;

    public bool IsRunning => routine is { IsRunning: true };

    /// <param name="owner">The feature that needs the answers. The checks end with the feature's scene.</param>
    public void Start(Feature owner)
    {
        Stop();
        routine = Routines.Run(KeepChecking(), tag: owner);
    }

    /// <summary>Stops the checks. A request that has already been sent is still completed.</summary>
    public void Stop()
    {
        routine?.Stop();
        routine = null;
    }

    IEnumerator<float> KeepChecking()
    {
        while (true)
        {
            var sync = OtherPlayersSync.Completion;
            var isSynced = sync.IsCompleted;
            var nextCheckAt = Engine.Current.Clock.Time + interval;
            while (Engine.Current.Clock.Time < nextCheckAt && sync == OtherPlayersSync.Completion && sync.IsCompleted == isSynced)
                yield return Routines.Seconds(Math.Min(interval, 1));
            var currentCheck = Check();
            while (!currentCheck.IsCompleted) yield return Routines.NextFrame;
        }
    }

    async Task Check()
    {
        try { await check(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Can't check what has arrived: {exception.GetBaseException().Message}"); }
    }
}
