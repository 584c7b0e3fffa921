namespace Wendmoor.IsoEngine;

public sealed record PathRequest(IPathRequester Player, int LvlFrom, Vector2i From, int LvlTo, Vector2i To, PathType PathType, bool IsPathForPatient);

/// <summary>
/// Finds paths on a thread of its own, one after the other, starting with the oldest request. In a run that must be exactly repeatable, there is
/// no such thread. Instead, paths are only found when <see cref="ProcessAll"/> is called.
/// </summary>
public sealed class PathWorker : IDisposable
{
    readonly Func<PathRequest, InterLevelPathInfo?> findPath;
    readonly List<PathRequest> requests = [];
    readonly Thread? thread;
    bool isStopping;

    public PathWorker(Func<PathRequest, InterLevelPathInfo?> findPath, bool hasThread)
    {
        this.findPath = findPath;
        if (!hasThread) return;
        thread = new Thread(ProcessUntilStopped) { IsBackground = true, Name = "paths" };
        thread.Start();
    }

    public void Enqueue(PathRequest request)
    {
        lock (requests)
        {
            var index = requests.FindIndex(other => ReferenceEquals(other.Player, request.Player));
            if (index < 0) requests.Add(request);
            else requests[index] = request with { LvlFrom = requests[index].LvlFrom, From = requests[index].From };
            Monitor.Pulse(requests);
        }
    }

    void ProcessUntilStopped()
    {
        while (WaitForNextRequest() is { } request) Process(request);
    }

    /// <summary>Handles the waiting requests on the caller's thread, if there is no worker thread.</summary>
    public void ProcessAll()
    {
        if (thread is not null || requests.Count == 0) return;
        var pending = requests.ToArray();
        requests.Clear();
        foreach (var request in pending) Process(request);
    }

    void Process(PathRequest request)
    {
        try { request.Player.SetPath(TryFindPath(request)); }
        catch (Exception exception) { Log.Error("The receiver of a path failed; the worker continues", exception); }
    }

    InterLevelPathInfo? TryFindPath(PathRequest request)
    {
        try { return findPath(request); }
        catch (Exception exception)
        {
            Log.Error($"The search for a path from {request.From} to {request.To} failed; the worker continues", exception);
            return null;
        }
    }

    PathRequest? WaitForNextRequest()
    {
        lock (requests)
        {
            while (requests.Count == 0 && !isStopping) Monitor.Wait(requests);
            if (isStopping) return null;
            var request = requests[0];
            requests.RemoveAt(0);
            return request;
        }
    }

    /// <summary>Waits for the search that is running, and drops the requests that are still waiting.</summary>
    public void Dispose()
    {
        lock (requests)
        {
            isStopping = true;
            Monitor.Pulse(requests);
        }
        thread?.Join();
    }
}
