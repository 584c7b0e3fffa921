namespace Wendmoor.Core;

/// <summary>The player's state in the hospital.</summary>
public sealed partial class GameState : BaseGameState, IGameState
{
    sealed class Registration { public GameState? Value; }

    static readonly PerRun<Registration> Registered = new(() => new());

    /// <summary>Null outside the hospital.</summary>
    static GameState? value => Registered.Value.Value is { IsDestroyed: false } state ? state : null;

    public static GameState Get() => value ?? throw new IsoException("Fatal Failure of GameState.");

    /// <summary>The maternity ward keeps this for itself.</summary>
    public bool IsMaternityFirstLoopCompleted { get => false; set { } }

    public int GetLevelHospital() => hospitalLevel;

    protected override void OnCreated()
    {
        if (value is null) { Registered.Value.Value = this; return; }
        Log.Warning("Multiple instances of GameState were found!");
        Object.Destroy();
    }
}
