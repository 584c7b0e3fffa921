namespace Wendmoor.Social;

/// <summary>
/// Tells whether the tables already contain what other players did while this player was away. This takes a moment if the other players are
/// simulated. Code that reads the answers to the player's requests for help must wait for <see cref="Completion"/>. Otherwise it might withdraw a
/// request that a neighbour is about to answer.
/// </summary>
public static class OtherPlayersSync
{
    sealed class State { public TaskCompletionSource? Pending; }
    static readonly PerRun<State> state = new(static () => new());

    /// <summary>
    /// Completes when the other players have been simulated up to the present, when this has failed, or when the scene ends. After that,
    /// <see cref="Restart"/> replaces it with a new <see cref="Task"/>.
    /// </summary>
    public static Task Completion => state.Value.Pending?.Task ?? Task.CompletedTask;

    /// <summary>Makes <see cref="Completion"/> wait until the other players have been simulated up to the present.</summary>
    public static void Restart()
    {
        if (Completion.IsCompleted) state.Value.Pending = new();
    }

    /// <summary>Called when the simulation of other players has caught up or failed, and when the scene ends.</summary>
    public static void SetCompleted() => state.Value.Pending?.TrySetResult();
}
