namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Does some work on another core while the main thread is busy drawing, which is slow on machines without a graphics card. If no other thread
/// has begun the work by the time its result is needed, the main thread does it.
/// </summary>
sealed class ParallelJob(Action work) : IThreadPoolWorkItem, IDisposable
{
    readonly ManualResetEventSlim done = new();
    int isStarted;
    Exception? workException;

    public void Start()
    {
        done.Reset();
        Volatile.Write(ref isStarted, 0);
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>
    /// Waits until the work is done, or does it now if no other thread has begun it. If the work throws an exception, this method throws it too.
    /// </summary>
    public void Complete()
    {
        if (Interlocked.Exchange(ref isStarted, 1) == 0) work();
        else done.Wait();
        if (workException is not { } exception) return;
        workException = null;
        System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(exception);
    }

    void IThreadPoolWorkItem.Execute()
    {
        if (Interlocked.Exchange(ref isStarted, 1) != 0) return;
        try { work(); }
        catch (Exception exception) { workException = exception; }
        done.Set();
    }

    public void Dispose() => done.Dispose();
}
