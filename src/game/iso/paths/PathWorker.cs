namespace Wendmoor.IsoEngine;

public sealed record PathOrder(IPathRequester Player, int LvlFrom, Vector2i From, int LvlTo, Vector2i To, PathType PathType, bool IsPathForPatient);

/// <summary>
/// Finds paths on a thread of its own, one after the other, starting with the oldest order. In a run that must be exactly repeatable, there is no
/// such thread. Instead, paths are only found when <see cref="ProcessAll"/> is called.
/// </summary>
public sealed class PathWorker : IDisposable
{
    readonly Func<PathOrder, InterLevelPathInfo?> find;
    readonly List<PathOrder> orders = [];
    readonly Thread? thread;
    bool isStopping;

    public PathWorker(Func<PathOrder, InterLevelPathInfo?> find, bool hasThread)
    {
        this.find = find;
        if (!hasThread) return;
        thread = new Thread(Work) { IsBackground = true, Name = "paths" };
        thread.Start();
    }

    public void Enqueue(PathOrder order)
    {
        lock (orders)
        {
            var waiting = orders.FindIndex(other => ReferenceEquals(other.Player, order.Player));
            if (waiting < 0) orders.Add(order);
            else orders[waiting] = order with { LvlFrom = orders[waiting].LvlFrom, From = orders[waiting].From };
            Monitor.Pulse(orders);
        }
    }

    void Work()
    {
        while (Next() is { } order) Process(order);
    }

    /// <summary>Handles the waiting orders on the caller's thread, if there is no worker thread.</summary>
    public void ProcessAll()
    {
        if (thread is not null || orders.Count == 0) return;
        var waiting = orders.ToArray();
        orders.Clear();
        foreach (var order in waiting) Process(order);
    }

    void Process(PathOrder order)
    {
        try { order.Player.SetPath(Find(order)); }
        catch (Exception exception) { Log.Error("The receiver of a path failed; the worker continues", exception); }
    }

    InterLevelPathInfo? Find(PathOrder order)
    {
        try { return find(order); }
        catch (Exception exception)
        {
            Log.Error($"The search for a path from {order.From} to {order.To} failed; the worker continues", exception);
            return null;
        }
    }

    PathOrder? Next()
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

    /// <summary>Waits for the search that is running, and drops the orders that are still waiting.</summary>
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
