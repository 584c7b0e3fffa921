namespace Wendmoor.Social;

/// <summary>
/// Checks the tables at regular intervals for anything new, such as help from other players. The first check takes place after one interval. If
/// other players are simulated, there is an additional check when the player returns after an absence. A failed check is logged, and the next one
/// follows as usual.
/// </summary>
/// <param name="seconds">The time between an answer and the next request, in seconds.</param>
/// <param name="check">Sends the request and collects whatever has arrived.</param>
public sealed class PeriodicCheck(float seconds, Func<Task> check)
{
    Routine? checking;

    public bool IsRunning => checking is { IsRunning: true };

    /// <param name="owner">The feature that needs the answers. The checks end with the feature's scene.</param>
    public void Start(Feature owner)
    {
        Stop();
        checking = Routines.Run(KeepChecking(), tag: owner);
    }

    /// <summary>Stops asking. A request that has already been sent is still completed.</summary>
    public void Stop()
    {
        checking?.Stop();
        checking = null;
    }

    IEnumerator<float> KeepChecking()
    {
        while (true)
        {
            var sync = OtherPlayersSync.Completion;
            var next = Engine.Current.Clock.Time + seconds;
            while (Engine.Current.Clock.Time < next && sync == OtherPlayersSync.Completion) yield return Routines.Seconds(Math.Min(seconds, 1));
            var answer = Check();
            while (!answer.IsCompleted) yield return Routines.NextFrame;
        }
    }

    async Task Check()
    {
        try { await check(); }
        catch (Exception failure) when (!Content.IsFatal(failure)) { Log.Warning($"Can't check what has arrived: {failure.GetBaseException().Message}"); }
    }
}
