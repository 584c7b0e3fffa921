namespace Wendmoor.Platform.Services;

public enum ServiceState
{
    Online,
    Offline,
    /// <summary>Each answer takes at least five seconds.</summary>
    Slow,
    /// <summary>Each request fails without being carried out.</summary>
    Failing,
    /// <summary>Requests are carried out, but their answers are lost.</summary>
    Mute,
}

/// <summary>
/// The connection to one outside service. Requests go through it, so that automated plays and developers can simulate a slow or broken
/// connection. Answers arrive on the main thread in a later step. In a reproducible run, they arrive in the next step and in order, unless the
/// service is slow or a play makes the delays random (see <see cref="DelaySimulator"/>).
/// </summary>
public class Service(string name)
{
    const float SlowSeconds = 5;

    public string Name => name;

    public ServiceState State { get; set; }

    /// <summary>Sends a request. It runs in the background, so it must not use the game's state.</summary>
    public Task<T> Send<T>(Func<Task<T>> request)
    {
        var response = new TaskCompletionSource<T>();
        if (State is ServiceState.Slow) Routines.RunAfter(SlowSeconds, () => Process(response, request), realTime: true);
        else if (State is ServiceState.Online && !Engine.Current.IsDeterministic) Process(response, request);
        else Engine.Current.DelaySimulator.PostWithDelay(() => Process(response, request));
        return response.Task;
    }

    public Task Send(Func<Task> request) => Send(async () =>
    {
        await request().ConfigureAwait(false);
        return true;
    });

    void Process<T>(TaskCompletionSource<T> response, Func<Task<T>> request)
    {
        if (State is ServiceState.Offline)
            response.SetException(new HttpRequestException(HttpRequestError.ConnectionError, $"No connection to the service \"{name}\"."));
        else if (State is ServiceState.Failing)
            response.SetException(new ServiceException($"The service \"{name}\" answered with an error."));
        else
        {
            var work = State is ServiceState.Mute ? LoseResponse(request) : Task.Run(request);
            if (!Engine.Current.IsDeterministic)
            {
                CompleteLater(work, response);
                return;
            }
            // In a reproducible run, the request is completed here. Its answer may still be delayed.
            Task.WaitAny(work);
            Engine.Current.DelaySimulator.RunNowOrLater(() => Complete(work, response));
        }
    }

    async Task<T> LoseResponse<T>(Func<Task<T>> request)
    {
        await Task.Run(request).ConfigureAwait(false);
        throw new HttpRequestException(HttpRequestError.ResponseEnded, $"The answer of the service \"{name}\" was lost.");
    }

    static async void CompleteLater<T>(Task<T> work, TaskCompletionSource<T> response)
    {
        // Without ForceYielding, a fast answer could arrive before Send has returned.
        await ((Task)work).ConfigureAwait(
            ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding);
        Complete(work, response);
    }

    static void Complete<T>(Task<T> work, TaskCompletionSource<T> response)
    {
        T result;
        try { result = work.GetAwaiter().GetResult(); }
        catch (Exception exception)
        {
            response.SetException(exception);
            return;
        }
        response.SetResult(result);
    }
}

/// <summary>A connection and the service at its other end, which may be a stand-in on this machine.</summary>
public sealed class Service<TService>(string name, TService implementation) : Service(name) where TService : class
{
    public TService Implementation { get; set; } = implementation;

    public Task<T> Send<T>(Func<TService, Task<T>> request) => Send(() => request(Implementation));
}

/// <summary>Thrown when a service can't carry out a request.</summary>
public sealed class ServiceException(string message) : Exception(message);
