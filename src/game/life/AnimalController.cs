using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Life;

/// <summary>The places where animals live. Not every map has all kinds of animals.</summary>
sealed record AnimalPlaces(float[][] birds, float[][] butterflies, float[][]? deer = null, float[][]? fishSpawnSpots = null, float[][]? blueBirds = null);

sealed class AnimalController(AnimalPlaces places, RandomGenerator random) : Component
{
    const int FishCount = 2;
    const float FishSeconds = 3;

    readonly List<SceneObject> fishes = [];

    public AnimalAI? currentDeer { get; private set; }

    protected override void OnStarted() => StartRoutine(SpawnAnimals());

    IEnumerator<float> SpawnAnimals()
    {
        while (!AmbientLife.IsMapLoaded) yield return Routines.Seconds(0.5f);
        if (places.deer is { } meadows) currentDeer = SpawnAnimal(AnimalAI.AnimaType.Deer, random.Pick(meadows), width: 6, height: 4, speed: 0.5f);
        foreach (var coordinates in places.blueBirds ?? []) SpawnAnimal(AnimalAI.AnimaType.BlueBird, coordinates, width: 3, height: 2, speed: 0.45f);
        foreach (var coordinates in places.birds) SpawnAnimal(AnimalAI.AnimaType.Bird, coordinates, width: 3, height: 2, speed: 0.45f);
        foreach (var coordinates in places.butterflies) SpawnAnimal(AnimalAI.AnimaType.Butterfiles, coordinates, width: 4, height: 4, speed: 0.35f);
        if (places.fishSpawnSpots is null) yield break;
        for (var i = 0; i < FishCount; i++)
        {
            fishes.Add(new SceneObject("fish", Object) { Active = false });
            fishes[^1].Add(new Animal(AnimalKind.Fish));
        }
        while (true)
        {
            SpawnFish();
            yield return Routines.Seconds(random.Between(2f, 6f));
        }
    }

    AnimalAI SpawnAnimal(AnimalAI.AnimaType type, float[] coordinates, float width, float height, float speed) =>
        new SceneObject(type.ToString(), Object) { Position = ToPoint(coordinates) }.Add(new AnimalAI(type, random)
        {
            width = width, height = height, speed = speed, hasWaitState = type != AnimalAI.AnimaType.Butterfiles,
        });

    void SpawnFish()
    {
        if (fishes.Find(static fish => !fish.Active) is not { } fish) return;
        fish.Position = ToPoint(random.Pick(places.fishSpawnSpots!)) + new Vector3(random.Between(-1f, 1f), 0, random.Between(-1f, 1f));
        fish.Get<Animal>()!.Facing = new Vector2(random.Between(-1f, 1f), random.NextBool(0.5f) ? 1 : -1);
        fish.Active = true;
        Routines.RunAfter(FishSeconds, () => { if (fish.IsAlive()) fish.Active = false; });
    }

    static Vector3 ToPoint(float[] coordinates) => new(coordinates[0], coordinates[1], coordinates[2]);
}
