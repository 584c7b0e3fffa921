namespace Wendmoor.Platform.Services;

public enum ServiceState
{
    Online,
    /// <summary>There is no connection.</summary>
    Offline,
    /// <summary>An answer takes five seconds.</summary>
    Slow,
    /// <summary>An error at once.</summary>
    Failing,
    /// <summary>Does what it is asked, but its answers are lost.</summary>
    Mute,
}

/// <summary>
/// The line to one outside service. Every request goes through it, so a play or a developer can cut it, slow it down or
/// make it fail, whatever stands at its end. Answers come on the main thread at a later step; in a run that repeats
/// exactly, at the next one and in order.
/// </summary>
public class Service(string name)
{
    const float SlowSeconds = 5;

    public string Name => name;

    public ServiceState State { get; set; }

    /// <summary>The request runs beside the game and must not touch it.</summary>
    public Task<T> Ask<T>(Func<Task<T>> request)
    {
        var answer = new TaskCompletionSource<T>();
        if (State is ServiceState.Slow) Routines.After(SlowSeconds, () => Answer(answer, request), realTime: true);
        else if (State is ServiceState.Online && !Engine.Current.RepeatsExactly) Answer(answer, request);
        else Engine.Current.MainThread.Post(() => Answer(answer, request));
        return answer.Task;
    }

    public Task Ask(Func<Task> request) => Ask(async () =>
    {
        await request().ConfigureAwait(false);
        return true;
    });

    void Answer<T>(TaskCompletionSource<T> answer, Func<Task<T>> request)
    {
        if (State is ServiceState.Offline)
            answer.SetException(new HttpRequestException(HttpRequestError.ConnectionError, $"No connection to the service \"{name}\"."));
        else if (State is ServiceState.Failing)
            answer.SetException(new ServiceException($"The service \"{name}\" answered with an error."));
        else
        {
            var work = State is ServiceState.Mute ? Unheard(request) : Task.Run(request);
            if (Engine.Current.RepeatsExactly) Hand(work, answer); else HandLater(work, answer);
        }
    }

    async Task<T> Unheard<T>(Func<Task<T>> request)
    {
        await Task.Run(request).ConfigureAwait(false);
        throw new HttpRequestException(HttpRequestError.ResponseEnded, $"The answer of the service \"{name}\" was lost.");
    }

    static async void HandLater<T>(Task<T> work, TaskCompletionSource<T> answer)
    {
        await ((Task)work).ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        Hand(work, answer);
    }

    static void Hand<T>(Task<T> work, TaskCompletionSource<T> answer)
    {
        T result;
        try { result = work.GetAwaiter().GetResult(); }
        catch (Exception exception)
        {
            answer.SetException(exception);
            return;
        }
        answer.SetResult(result);
    }
}

/// <summary>A line with what stands at its end: a local stand-in, or the real thing where an address is set.</summary>
public sealed class Service<TBehind>(string name, TBehind behind) : Service(name) where TBehind : class
{
    public TBehind Behind { get; set; } = behind;

    public Task<T> Ask<T>(Func<TBehind, Task<T>> request) => Ask(() => request(Behind));
}

/// <summary>A service was reached and could not do what it was asked.</summary>
public sealed class ServiceException(string message) : Exception(message);
