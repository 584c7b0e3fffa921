namespace Wendmoor.Core;

/// <summary>The player's state in the hospital.</summary>
public sealed partial class GameState : BaseGameState, IGameState
{
    /// <summary>Returns the player's state in the hospital. Throws an exception in any other scene.</summary>
    public static GameState Get() => Current as GameState ?? throw new IsoException("Fatal Failure of GameState.");

    /// <summary>Always false in the hospital. Only the maternity ward stores this value.</summary>
    public bool IsMaternityFirstLoopCompleted { get => false; set { } }

    public int GetLevelHospital() => hospitalLevel;
}
