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

/// <summary>Another player of this world who is played by the game. The rest of the game only meets them in the tables, like any other player.</summary>
/// <param name="ID">Their save id.</param>
/// <param name="Name">The name of the hospital, as on their card.</param>
public sealed record Neighbour(string ID, string Name, Temperament Temperament)
{
    /// <summary>Their card in the tables, with their current level. A habit may change it. The changes are written when all habits have run.</summary>
    public required PublicSaveModel Card { get; init; }

    public int Level => Card.Level;

    /// <summary>How far they are on the way to the next level, from 0 to 1.</summary>
    public double Progress { get; init; }
}
