namespace Wendmoor.Core;

/// <summary>The player's state in the hospital.</summary>
public sealed partial class GameState : BaseGameState, IGameState
{
    /// <summary>Returns the player's state in the hospital. Throws an exception in any other scene.</summary>
    public static GameState Get() => Running as GameState ?? throw new IsoException("Fatal Failure of GameState.");

    /// <summary>Only the maternity ward keeps this value.</summary>
    public bool IsMaternityFirstLoopCompleted { get => false; set { } }

    public int GetLevelHospital() => hospitalLevel;
}
