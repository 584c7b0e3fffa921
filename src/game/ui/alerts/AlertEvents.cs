namespace Wendmoor.SimpleUI;

/// <summary>What alerts tell other features. Whoever listens takes the handler back.</summary>
public static class AlertEvents
{
    sealed class Listeners { public Action? Stopped; }
    static readonly PerRun<Listeners> listeners = new(() => new());

    /// <summary>The game must not go on as it is: nothing is saved any more until it has loaded again.</summary>
    public static event Action GameStopped { add => listeners.Value.Stopped += value; remove => listeners.Value.Stopped -= value; }

    internal static void StopGame() => listeners.Value.Stopped?.Invoke();
}
