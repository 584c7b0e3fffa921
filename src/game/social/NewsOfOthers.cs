namespace Wendmoor.Social;

/// <summary>
/// Tells whether the tables already contain what other players did while this player was away. Simulated players have to catch up first. Code
/// that reads the answers to the player's requests for help must wait for <see cref="HaveArrived"/>. Otherwise it might withdraw a request that a
/// neighbour is about to answer.
/// </summary>
public static class NewsOfOthers
{
    sealed class State { public TaskCompletionSource? Awaited; }
    static readonly PerRun<State> state = new(static () => new());

    /// <summary>
    /// Completes when the tables are up to date, or when simulating the other players has failed. After that, <see cref="Expect"/> replaces it
    /// with a new <see cref="Task"/>.
    /// </summary>
    public static Task HaveArrived => state.Value.Awaited?.Task ?? Task.CompletedTask;

    /// <summary>Makes <see cref="HaveArrived"/> wait until the other players have been simulated up to the present.</summary>
    public static void Expect()
    {
        if (HaveArrived.IsCompleted) state.Value.Awaited = new();
    }

    /// <summary>Called when the simulation of other players has caught up or failed, and when the scene ends.</summary>
    public static void SetArrived() => state.Value.Awaited?.TrySetResult();
}
