namespace Wendmoor.Core;

/// <summary>The player's state in the hospital.</summary>
public sealed partial class GameState : BaseGameState, IGameState
{
    /// <summary>Outside the hospital there is none.</summary>
    public static GameState Get() => Running as GameState ?? throw new IsoException("Fatal Failure of GameState.");

    /// <summary>The maternity ward keeps this for itself.</summary>
    public bool IsMaternityFirstLoopCompleted { get => false; set { } }

    public int GetLevelHospital() => hospitalLevel;
}
