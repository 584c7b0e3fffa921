namespace Wendmoor.Characters;

/// <summary>Places that people use, such as the tiles where they appear. They are read from <c>people</c> in content/map/places.json.</summary>
/// <param name="SpawnPoints">The tiles beside the ambulance where its patients get out.</param>
/// <param name="wayHome">The route of patients who go home on foot. They disappear at its end.</param>
/// <param name="beforeReceptionWithoutDoctor">Where patients walk first if the hospital doesn't have a doctor for them yet.</param>
/// <param name="inTheHall">A tile in the hall for patients whose saved tile is blocked.</param>
public sealed record PeoplePlaces(Vector2i[] startingPoints, PeoplePlaces.LevelPoints[] startingPointsByLevel, Vector2i firstPatient, Vector2i levelUpPatient,
    Vector2i tutorialKid, Vector2i[] SpawnPoints, Vector2i[] wayHome, Vector2i beforeReception, Vector2i beforeReceptionWithoutDoctor, Vector2i beforeSign,
    Vector2i inTheHall, Vector2i emergencyEntrance, Vector2i[] VIPspots)
{
    /// <summary>The indices of the <c>startingPoints</c> that are used from a certain hospital level until the next entry takes over.</summary>
    public sealed record LevelPoints(int fromLevel, int[] points);

    static readonly PerRun<PeoplePlaces> cachedPlaces = new(() => SitePlaces.Read<PeoplePlaces>("people"));
    public static PeoplePlaces Read() => cachedPlaces.Value;

    public Vector2i GetRandomStartingPoint(int level)
    {
        var pointIndices = Array.FindLast(startingPointsByLevel, step => step.fromLevel <= level)?.points ?? startingPointsByLevel[0].points;
        return startingPoints[pointIndices[BaseGameState.RandomNumber(pointIndices.Length)]];
    }
}
