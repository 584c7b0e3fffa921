namespace Wendmoor.Platform.Storage;

/// <summary>
/// Work on the disk, done in the background and strictly one after another. A run that repeats exactly does it immediately. If a piece of work
/// fails, only its own task fails.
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
        // The failure is reported to whoever requested that work.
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
