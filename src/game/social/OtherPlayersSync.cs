namespace Wendmoor.Social;

/// <summary>
/// Tells whether the tables already contain what other players did while this player was away. This takes a moment if the other players are
/// simulated. <see cref="CloudTables"/> waits for <see cref="Readiness"/> before it reads anything, so that nothing outdated is shown. Code that
/// keeps what it has read must read it again when <see cref="Completion"/> has been replaced. Code that reads the answers to the player's requests
/// for help must also wait for <see cref="Completion"/>. Otherwise it might withdraw a request that a neighbour is about to answer.
/// </summary>
public static class OtherPlayersSync
{
    sealed class State { public TaskCompletionSource? Pending, Reading; }
    static readonly PerRun<State> state = new(static () => new());

    static readonly AsyncLocal<bool> isReadingAtOnce = new();

    /// <summary>
    /// Completes when the other players have been simulated up to the present, when this has failed, or when the scene ends. After that,
    /// <see cref="Restart"/> replaces it with a new <see cref="Task"/>.
    /// </summary>
    public static Task Completion => state.Value.Pending?.Task ?? Task.CompletedTask;

    /// <summary>
    /// Completes together with <see cref="Completion"/>, but earlier if the simulation takes very long, because outdated data is then better than
    /// none. Already completed for code within <see cref="ReadAtOnce"/>.
    /// </summary>
    public static Task Readiness => isReadingAtOnce.Value ? Task.CompletedTask : state.Value.Reading?.Task ?? Task.CompletedTask;

    /// <summary>Makes <see cref="Completion"/> wait until the other players have been simulated up to the present.</summary>
    public static void Restart()
    {
        if (Completion.IsCompleted) state.Value.Pending = new();
        if (Readiness.IsCompleted) state.Value.Reading = new();
    }

    /// <summary>Called when the simulation of other players takes so long that nobody should wait for it any more.</summary>
    public static void SetReadable() => state.Value.Reading?.TrySetResult();

    /// <summary>Called when the simulation of other players has caught up or failed, and when the scene ends.</summary>
    public static void SetCompleted()
    {
        state.Value.Pending?.TrySetResult();
        SetReadable();
    }

    /// <summary>
    /// Sends requests that don't wait for <see cref="Readiness"/>. This is only for the simulation of the other players, for whatever it needs to know,
    /// and for what it might delete.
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
