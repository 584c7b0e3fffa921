namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Does work on another core while the driver blocks this one. Without a graphics card, the driver only returns when a frame has been painted
/// completely. This allocates no memory and never waits for a thread pool that is busy elsewhere. If nobody has begun the work when it is needed,
/// the caller does it.
/// </summary>
sealed class Meanwhile(Action work) : IThreadPoolWorkItem, IDisposable
{
    readonly ManualResetEventSlim done = new();
    int isTaken;
    Exception? failure;

    public void Begin()
    {
        done.Reset();
        Volatile.Write(ref isTaken, 0);
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>Returns when the work is done.</summary>
    public void End()
    {
        if (Interlocked.Exchange(ref isTaken, 1) == 0) work();
        else done.Wait();
        if (failure is not { } thrown) return;
        failure = null;
        System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(thrown);
    }

    void IThreadPoolWorkItem.Execute()
    {
        if (Interlocked.Exchange(ref isTaken, 1) != 0) return;
        try { work(); }
        catch (Exception exception) { failure = exception; }
        done.Set();
    }

    public void Dispose() => done.Dispose();
}
