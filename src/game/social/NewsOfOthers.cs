namespace Wendmoor.Social;

/// <summary>
/// What others did while the player was away. Where the game plays them, the tables know it only when they have lived through that time: whoever
/// looks for help of the player's waits for <see cref="HaveCome"/>, or would take back a plea that is about to be met.
/// </summary>
public static class NewsOfOthers
{
    sealed class State { public TaskCompletionSource? Awaited; }
    static readonly PerRun<State> state = new(static () => new());

    /// <summary>Ends when the tables know everything up to the player's return. Another one each time that the player was away.</summary>
    public static Task HaveCome => state.Value.Awaited?.Task ?? Task.CompletedTask;

    /// <summary>The player leaves, or begins.</summary>
    public static void Await()
    {
        if (HaveCome.IsCompleted) state.Value.Awaited = new();
    }

    /// <summary>The player hears of them now, or never will.</summary>
    public static void Come() => state.Value.Awaited?.TrySetResult();
}
