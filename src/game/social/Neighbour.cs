namespace Wendmoor.Social;

/// <summary>How somebody plays.</summary>
public enum Temperament
{
    /// <summary>Gives often and asks little for it.</summary>
    Generous,
    /// <summary>Waits for a bargain.</summary>
    Thrifty,
    /// <summary>Plays when others sleep.</summary>
    NightOwl,
    /// <summary>Wants what is rare, whatever it costs.</summary>
    Collector,
}

/// <summary>
/// Another player of this world, who is played by the game. The rest of the game meets them only in the tables, as it would anybody.
/// </summary>
/// <param name="ID">Their save id.</param>
/// <param name="Name">Of the hospital, as their card tells.</param>
public sealed record Neighbour(string ID, string Name, Temperament Temperament)
{
    /// <summary>Their card in the tables, with their present level. A habit may change it; what has changed is written when all have had their turn.</summary>
    public required PublicSaveModel Card { get; init; }

    public int Level => Card.Level;

    /// <summary>How far they are on the way to the next level, from 0 to 1.</summary>
    public double Progress { get; init; }
}
