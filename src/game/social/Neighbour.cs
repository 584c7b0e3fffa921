namespace Wendmoor.Social;

/// <summary>How a neighbour plays.</summary>
public enum Temperament
{
    /// <summary>Gives presents often and sells at low prices.</summary>
    Generous,
    /// <summary>Sells at high prices and pays a little less than other neighbours.</summary>
    Thrifty,
    /// <summary>Plays mainly at night.</summary>
    NightOwl,
    /// <summary>Cares most about the beauty of their hospital.</summary>
    Collector,
}

/// <summary>Another player, who is simulated by the game itself. The rest of the game treats neighbours like any other players.</summary>
/// <param name="ID">The neighbour's save id.</param>
/// <param name="Name">The name of the neighbour's hospital, as in the public save.</param>
public sealed record Neighbour(string ID, string Name, Temperament Temperament)
{
    /// <summary>
    /// The neighbour's public save. Each <see cref="NeighbourActivity"/> can change it, and it is stored in the tables after all activities have
    /// run.
    /// </summary>
    public required PublicSaveModel PublicSave { get; init; }

    public int Level => PublicSave.Level;

    /// <summary>The neighbour's progress towards the next level, from 0 to 1.</summary>
    public double LevelProgress { get; init; }
}
