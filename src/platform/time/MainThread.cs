namespace Wendmoor.Platform;

/// <summary>
/// Runs work on the main thread. Any thread can post it, and it runs in the next step, in the order of posting. This is also the main thread's
/// synchronisation context, so code there continues on the same thread after an <c>await</c>.
/// </summary>
public sealed class MainThread : SynchronizationContext
{
    readonly Lock pendingLock = new();
    readonly int threadId = Environment.CurrentManagedThreadId;
    List<(SendOrPostCallback Work, object? State)> pending = [], running = [];

    public bool IsCurrent => Environment.CurrentManagedThreadId == threadId;

    public void Post(Action work) => Post(static work => ((Action)work!)(), work);

    public override void Post(SendOrPostCallback work, object? state)
    {
        lock (pendingLock) pending.Add((work, state));
    }

    public override void Send(SendOrPostCallback work, object? state)
    {
        if (IsCurrent) { work(state); return; }
        using var done = new ManualResetEventSlim();
        Post(_ => { try { work(state); } finally { done.Set(); } }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    internal void RunPostedWork()
    {
        lock (pendingLock) (pending, running) = (running, pending);
        foreach (var (work, state) in running)
        {
            try { work(state); }
            catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error("A task posted to the main thread failed", exception); }
        }
        running.Clear();
    }
}
