namespace Wendmoor.SimpleUI;

/// <summary>What alerts tell other features. Whoever listens takes the handler back.</summary>
public static class AlertEvents
{
    sealed class Heard { public Action? Stopped; }
    static readonly PerRun<Heard> heard = new(() => new());

    /// <summary>The game must not go on as it is: nothing is saved any more until it has loaded again.</summary>
    public static event Action GameStopped { add => heard.Value.Stopped += value; remove => heard.Value.Stopped -= value; }

    internal static void StopGame() => Listeners.Tell(heard.Value.Stopped);
}
