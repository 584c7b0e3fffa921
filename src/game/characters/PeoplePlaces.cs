namespace Wendmoor.Characters;

/// <summary>Where people come from: <c>people</c> in content/map/places.json.</summary>
public sealed record PeoplePlaces(Vector2i[] startingPoints, PeoplePlaces.Unlocked[] startingPointsByLevel, Vector2i firstPatient, Vector2i levelUpPatient,
    Vector2i tutorialKid, Vector2i[] SpawnPoints, Vector2i[] VIPspots)
{
    /// <summary>The starting points in use from a hospital level on, by their places in the list.</summary>
    public sealed record Unlocked(int fromLevel, int[] points);

    static readonly PerRun<PeoplePlaces> read = new(() => SitePlaces.Of<PeoplePlaces>("people"));
    public static PeoplePlaces Read() => read.Value;

    public Vector2i RandomStart(int level)
    {
        var open = Array.FindLast(startingPointsByLevel, step => step.fromLevel <= level)?.points ?? startingPointsByLevel[0].points;
        return startingPoints[open[BaseGameState.RandomNumber(open.Length)]];
    }
}
