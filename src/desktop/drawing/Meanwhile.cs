namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// Work for another core while the driver holds this one up: without a graphics card it waits until every picture is painted. Costs no
/// garbage, and never waits for a pool that is busy elsewhere: who needs the work before anybody has begun it does it.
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
