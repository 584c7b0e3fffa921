namespace Wendmoor.IsoEngine;

public sealed record PathOrder(IPathRequester Player, int LvlFrom, Vector2i From, int LvlTo, Vector2i To, PathType PathType, bool IsPathForPatient);

/// <summary>
/// Finds the ordered ways one after the other on a thread of its own, the oldest order first. In a run that must repeat exactly
/// there is no thread: <see cref="Answer"/> serves what was ordered, at a fixed moment of the step.
/// </summary>
public sealed class PathWorker : IDisposable
{
    readonly Func<PathOrder, InterLevelPathInfo?> find;
    readonly List<PathOrder> orders = [];
    readonly Thread? thread;
    bool stops;

    public PathWorker(Func<PathOrder, InterLevelPathInfo?> find, bool hasThread)
    {
        this.find = find;
        if (!hasThread) return;
        thread = new Thread(Work) { IsBackground = true, Name = "paths" };
        thread.Start();
    }

    public void Order(PathOrder order)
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
        while (Next() is { } order) Serve(order);
    }

    /// <summary>Serves what waits now, on the caller's thread, when there is no worker thread.</summary>
    public void Answer()
    {
        if (thread is not null || orders.Count == 0) return;
        var waiting = orders.ToArray();
        orders.Clear();
        foreach (var order in waiting) Serve(order);
    }

    void Serve(PathOrder order)
    {
        try { order.Player.SetPath(Find(order)); }
        catch (Exception exception) { Log.Error("Somebody could not take the way that was found; the worker goes on", exception); }
    }

    InterLevelPathInfo? Find(PathOrder order)
    {
        try { return find(order); }
        catch (Exception exception)
        {
            Log.Error($"No way could be searched from {order.From} to {order.To}; the worker goes on", exception);
            return null;
        }
    }

    PathOrder? Next()
    {
        lock (orders)
        {
            while (orders.Count == 0 && !stops) Monitor.Wait(orders);
            if (stops) return null;
            var order = orders[0];
            orders.RemoveAt(0);
            return order;
        }
    }

    /// <summary>Waits for the search that is running; what still waits is dropped.</summary>
    public void Dispose()
    {
        lock (orders)
        {
            stops = true;
            Monitor.Pulse(orders);
        }
        thread?.Join();
    }
}
