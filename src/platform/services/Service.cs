namespace Wendmoor.Platform.Services;

public enum ServiceState
{
    Online,
    /// <summary>There is no connection.</summary>
    Offline,
    /// <summary>Each answer takes five seconds.</summary>
    Slow,
    /// <summary>Each request fails without being carried out.</summary>
    Failing,
    /// <summary>Requests are carried out, but their answers are lost.</summary>
    Mute,
}

/// <summary>
/// The connection to one outside service. Every request goes through it, so that automated plays and developers can simulate a slow or broken
/// connection. Answers arrive on the main thread in a later step. In a reproducible run, they arrive in the next step and in order, unless a play
/// uses <see cref="AnswerTimes"/>.
/// </summary>
public class Service(string name)
{
    const float SlowSeconds = 5;

    public string Name => name;

    public ServiceState State { get; set; }

    /// <summary>Sends a request, which runs in the background and must not touch the game.</summary>
    public Task<T> Ask<T>(Func<Task<T>> request)
    {
        var answer = new TaskCompletionSource<T>();
        if (State is ServiceState.Slow) Routines.After(SlowSeconds, () => Answer(answer, request), realTime: true);
        else if (State is ServiceState.Online && !Engine.Current.RepeatsExactly) Answer(answer, request);
        else Engine.Current.Answers.Post(() => Answer(answer, request));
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
            var work = State is ServiceState.Mute ? LoseAnswer(request) : Task.Run(request);
            if (!Engine.Current.RepeatsExactly)
            {
                HandLater(work, answer);
                return;
            }
            // In a reproducible run, the request is completed immediately. Only its answer can be delayed.
            Task.WaitAny(work);
            Engine.Current.Answers.Give(() => Hand(work, answer));
        }
    }

    async Task<T> LoseAnswer<T>(Func<Task<T>> request)
    {
        await Task.Run(request).ConfigureAwait(false);
        throw new HttpRequestException(HttpRequestError.ResponseEnded, $"The answer of the service \"{name}\" was lost.");
    }

    static async void HandLater<T>(Task<T> work, TaskCompletionSource<T> answer)
    {
        // Without ForceYielding, a fast answer could arrive before Ask has returned.
        await ((Task)work).ConfigureAwait(
            ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding);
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

/// <summary>A connection and the service at its other end, which is a local stand-in or, if an address is set, the real service.</summary>
public sealed class Service<TBehind>(string name, TBehind behind) : Service(name) where TBehind : class
{
    public TBehind Behind { get; set; } = behind;

    public Task<T> Ask<T>(Func<TBehind, Task<T>> request) => Ask(() => request(Behind));
}

/// <summary>Thrown when a service can't do what it was asked.</summary>
public sealed class ServiceException(string message) : Exception(message);
