namespace Wendmoor.Social;

/// <summary>
/// Tells whether the tables already contain what other players did while this player was away. This takes a moment if the other players are
/// simulated. <see cref="CloudTables"/> only answers after that, so that nothing outdated is read. Code that keeps what it has read must read it
/// again when <see cref="Completion"/> has been replaced.
/// </summary>
public static class OtherPlayersSync
{
    sealed class State { public TaskCompletionSource? Pending; }
    static readonly PerRun<State> state = new(static () => new());

    static readonly AsyncLocal<bool> isReadingAtOnce = new();

    /// <summary>
    /// Completes when the other players have been simulated up to the present, when this has failed, or when the scene ends. After that,
    /// <see cref="Restart"/> replaces it with a new <see cref="Task"/>.
    /// </summary>
    public static Task Completion => state.Value.Pending?.Task ?? Task.CompletedTask;

    /// <summary>Whether the running code must wait for <see cref="Completion"/> before it reads what other players have written.</summary>
    public static bool MustBeAwaited => !isReadingAtOnce.Value && !Completion.IsCompleted;

    /// <summary>Makes <see cref="Completion"/> wait until the other players have been simulated up to the present.</summary>
    public static void Restart()
    {
        if (Completion.IsCompleted) state.Value.Pending = new();
    }

    /// <summary>Called when the simulation of other players has caught up or failed, and when the scene ends.</summary>
    public static void SetCompleted() => state.Value.Pending?.TrySetResult();

    /// <summary>
    /// Sends requests that don't wait for <see cref="Completion"/>. This is only for the simulation of the other players and for whatever it needs to
    /// know.
    /// </summary>
    public static async Task<T> ReadAtOnce<T>(Func<Task<T>> sendRequests)
    {
        isReadingAtOnce.Value = true;
        return await sendRequests();
    }

    /// <inheritdoc cref="ReadAtOnce{T}"/>
    public static async Task ReadAtOnce(Func<Task> sendRequests)
    {
        isReadingAtOnce.Value = true;
        await sendRequests();
    }
}
