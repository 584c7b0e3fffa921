namespace Wendmoor.SimpleUI;

/// <summary>What alerts ask of other features. Whoever listens takes the handler back.</summary>
public static class AlertEvents
{
    sealed class Listeners { public Action? Help, NewVersion, Stopped; }
    static readonly PerRun<Listeners> listeners = new(() => new());

    /// <summary>The game must not go on as it is: nothing is saved any more until it has loaded again.</summary>
    public static event Action GameStopped { add => listeners.Value.Stopped += value; remove => listeners.Value.Stopped -= value; }

    /// <summary>The player wants help.</summary>
    public static event Action HelpWanted { add => listeners.Value.Help += value; remove => listeners.Value.Help -= value; }

    /// <summary>The player wants the page with the new version.</summary>
    public static event Action NewVersionWanted { add => listeners.Value.NewVersion += value; remove => listeners.Value.NewVersion -= value; }

    internal static void StopGame() => listeners.Value.Stopped?.Invoke();
    internal static void AskForHelp() => listeners.Value.Help?.Invoke();
    internal static void AskForNewVersion() => listeners.Value.NewVersion?.Invoke();
}
