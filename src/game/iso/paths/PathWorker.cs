namespace Wendmoor.IsoEngine;

public sealed record PathOrder(IPathRequester Player, int LvlFrom, Vector2i From, int LvlTo, Vector2i To, PathType PathType, bool IsPathForPatient);

/// <summary>
/// Finds paths on a thread of its own, one after the other, starting with the oldest request. In a run that must be exactly repeatable, there is
/// no such thread. Instead, paths are only found when <see cref="ProcessAll"/> is called.
/// </summary>
public sealed class PathWorker : IDisposable
{
    readonly Func<PathOrder, InterLevelPathInfo?> findPath;
    readonly List<PathOrder> orders = [];
    readonly Thread? thread;
    bool isStopping;

    public PathWorker(Func<PathOrder, InterLevelPathInfo?> findPath, bool hasThread)
    {
        this.findPath = findPath;
        if (!hasThread) return;
        thread = new Thread(ProcessUntilStopped) { IsBackground = true, Name = "paths" };
        thread.Start();
    }

    public void Enqueue(PathOrder order)
    {
        lock (orders)
        {
            var index = orders.FindIndex(other => ReferenceEquals(other.Player, order.Player));
            if (index < 0) orders.Add(order);
            else orders[index] = order with { LvlFrom = orders[index].LvlFrom, From = orders[index].From };
            Monitor.Pulse(orders);
        }
    }

    void ProcessUntilStopped()
    {
        while (WaitForNextOrder() is { } order) Process(order);
    }

    /// <summary>Handles the waiting requests on the caller's thread, if there is no worker thread.</summary>
    public void ProcessAll()
    {
        if (thread is not null || orders.Count == 0) return;
        var pending = orders.ToArray();
        orders.Clear();
        foreach (var order in pending) Process(order);
    }

    void Process(PathOrder order)
    {
        try { order.Player.SetPath(TryFindPath(order)); }
        catch (Exception exception) { Log.Error("The receiver of a path failed; the worker continues", exception); }
    }

    InterLevelPathInfo? TryFindPath(PathOrder order)
    {
        try { return findPath(order); }
        catch (Exception exception)
        {
            Log.Error($"The search for a path from {order.From} to {order.To} failed; the worker continues", exception);
            return null;
        }
    }

    PathOrder? WaitForNextOrder()
    {
        lock (orders)
        {
            while (orders.Count == 0 && !isStopping) Monitor.Wait(orders);
            if (isStopping) return null;
            var order = orders[0];
            orders.RemoveAt(0);
            return order;
        }
    }

    /// <summary>Waits for the search that is running, and drops the requests that are still waiting.</summary>
    public void Dispose()
    {
        lock (orders)
        {
            isStopping = true;
            Monitor.Pulse(orders);
        }
        thread?.Join();
    }
}
