namespace Wendmoor.Platform.Storage;

/// <summary>
/// Work on the disk, beside the game and strictly one after the other. A run that repeats exactly does it at once. One that fails
/// fails its own task alone.
/// </summary>
public sealed class WriteQueue
{
    Task last = Task.CompletedTask;

    public Task Add(Action work)
    {
        if (Engine.Current.RepeatsExactly) return Now(work);
        last = last.ContinueWith(_ => work(), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
        Engine.Current.FinishBeforeEnd(last);
        return last;
    }

    public void Finish()
    {
        // Whoever ordered the work hears of its failure.
        try { last.Wait(); }
        catch (AggregateException) { }
    }

    static Task Now(Action work)
    {
        try { work(); }
        catch (Exception failure) { return Task.FromException(failure); }
        return Task.CompletedTask;
    }
}
