namespace Wendmoor.Social;

/// <summary>
/// Asks the tables now and then whether something has come, as help, and at once when the player was away. One question at a time, the first
/// after a while; one that fails is logged, and the next comes all the same.
/// </summary>
/// <param name="seconds">Between an answer and the next question.</param>
/// <param name="look">Asks, and takes home what there is.</param>
public sealed class Lookout(float seconds, Func<Task> look)
{
    Routine? looking;

    public bool IsOpen => looking is { IsRunning: true };

    /// <param name="owner">Its scene's end is the lookout's.</param>
    public void Open(Feature owner)
    {
        Close();
        looking = Routines.Run(Looking(), tag: owner);
    }

    /// <summary>Nothing is asked any more. An answer on its way still comes.</summary>
    public void Close()
    {
        looking?.Stop();
        looking = null;
    }

    IEnumerator<float> Looking()
    {
        while (true)
        {
            var (news, next) = (NewsOfOthers.HaveCome, Engine.Current.Clock.Time + seconds);
            while (Engine.Current.Clock.Time < next && news == NewsOfOthers.HaveCome) yield return Routines.Seconds(Math.Min(seconds, 1));
            var answer = Look();
            while (!answer.IsCompleted) yield return Routines.NextFrame;
        }
    }

    async Task Look()
    {
        try { await look(); }
        catch (Exception failure) when (!Content.Stops(failure)) { Log.Warning($"No news of help now: {failure.GetBaseException().Message}"); }
    }
}
