namespace Wendmoor.Core;

/// <summary>Gives access to the player's state from anywhere: <c>Game.Instance.gameState()</c>.</summary>
public sealed class Game
{
    static readonly PerRun<Game> Current = new(() => new());

    public static Game Instance => Current.Value;

    /// <summary>Returns the player's state in the current scene. Throws an exception if there is none.</summary>
    public IGameState gameState() => BaseGameState.Current as IGameState ?? throw new IsoException("Fatal Failure of GameState.");
}
