namespace Wendmoor.SimpleUI;

public static class AlertEvents
{
    sealed class Handlers { public Action? Stopped; }
    static readonly PerRun<Handlers> handlers = new(() => new());

    /// <summary>Raised when an alert stops the game. Regular automatic saves then stop until the hospital has been loaded again.</summary>
    public static event Action GameStopped { add => handlers.Value.Stopped += value; remove => handlers.Value.Stopped -= value; }

    internal static void RaiseGameStopped() => Listeners.Notify(handlers.Value.Stopped);
}
