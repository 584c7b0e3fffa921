namespace Wendmoor.Characters;

/// <summary>Where people come from, wait and go: <c>people</c> in content/map/places.json.</summary>
/// <param name="SpawnPoints">Beside the ambulance.</param>
/// <param name="wayHome">Along the street and out of sight, for patients who leave.</param>
/// <param name="beforeReceptionWithoutDoctor">Where patients turn who need a doctor that the hospital doesn't have.</param>
/// <param name="inTheHall">Free in every hospital, for whoever can't stay where they were.</param>
public sealed record PeoplePlaces(Vector2i[] startingPoints, PeoplePlaces.Unlocked[] startingPointsByLevel, Vector2i firstPatient, Vector2i levelUpPatient,
    Vector2i tutorialKid, Vector2i[] SpawnPoints, Vector2i[] wayHome, Vector2i beforeReception, Vector2i beforeReceptionWithoutDoctor, Vector2i beforeSign,
    Vector2i inTheHall, Vector2i emergencyEntrance, Vector2i[] VIPspots)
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
