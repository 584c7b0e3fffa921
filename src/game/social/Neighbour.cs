namespace Wendmoor.Social;

/// <summary>How a neighbour plays.</summary>
public enum Temperament
{
    /// <summary>Gives often and asks little for it.</summary>
    Generous,
    /// <summary>Waits for a bargain.</summary>
    Thrifty,
    /// <summary>Plays when others sleep.</summary>
    NightOwl,
    /// <summary>Wants rare things, whatever they cost.</summary>
    Collector,
}

/// <summary>
/// Another player, who is simulated by the game itself. The rest of the game only sees this player's rows in the tables, as it does with
/// everybody else.
/// </summary>
/// <param name="ID">The neighbour's save id.</param>
/// <param name="Name">The name of the hospital, as on their card.</param>
public sealed record Neighbour(string ID, string Name, Temperament Temperament)
{
    /// <summary>
    /// The neighbour's card in the tables, which shows the current level. A habit may change it. The changes are written when all habits have
    /// run.
    /// </summary>
    public required PublicSaveModel Card { get; init; }

    public int Level => Card.Level;

    /// <summary>How far the neighbour is on the way to the next level, from 0 to 1.</summary>
    public double Progress { get; init; }
}
