using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

/// <summary>
/// The spots on the map where chests and other finds can appear. A spot that was taken with <see cref="TakeFreeSpot"/> stays taken until it is
/// freed with <see cref="ResetSpot"/> or the map is built again. An object placed with <see cref="PlaceObject"/> frees its spot when it is
/// destroyed.
/// <code>if (map.TreasureSpots.PlaceObject("Egg", look, onTapped: Open) is { } egg) eggs.Add(egg);</code>
/// </summary>
public sealed class TreasureSpots(HospitalAreasMapController map)
{
    readonly List<Vector2i> treasureSpots = [.. SitePlaces.Read<Vector2i[]>("treasureSpots")];

    public List<int> OccupiedSpots { get; } = [];

    public int Count => treasureSpots.Count;

    /// <summary>The middle of a spot's tile.</summary>
    public Vector3 this[int spot] => treasureSpots[Math.Clamp(spot, 0, Count - 1)] is var tile ? new Vector3(tile.x, 0, tile.y) : default;

    /// <summary>Whether the spot is neither taken nor built over.</summary>
    public bool IsFree(int spot) => !OccupiedSpots.Contains(spot) && treasureSpots[spot] is var tile && map.Ground.IsFree(tile.x, tile.y, 1, 1);

    /// <summary>Takes a random free spot. Returns null if there is none. The last spot in the list is never chosen.</summary>
    public (int Number, Vector3 Position)? TakeFreeSpot()
    {
        List<int> freeSpots = [.. Enumerable.Range(0, Count - 1).Where(IsFree)];
        if (freeSpots.Count == 0) return null;
        var spot = freeSpots[BaseGameState.RandomNumber(0, freeSpots.Count)];
        OccupiedSpots.Add(spot);
        return (spot, this[spot]);
    }

    /// <summary>Places a twinkling object on a free spot. Returns null if <see cref="TakeFreeSpot"/> finds none.</summary>
    public SceneObject? PlaceObject(string name, StillShape look, Action<SceneObject> onTapped)
    {
        if (TakeFreeSpot() is not { } spot) return null;
        var treasure = new SceneObject($"{name} {spot.Number}", map.Object) { Position = spot.Position };
        treasure.Add(new StillModel(look));
        treasure.Add(new BoxCollider { Size = new Vector3(0.9f, 0.9f, 0.9f), Centre = new Vector3(0, 0.45f, 0) });
        treasure.Add(new GameEventChestClicker(() => onTapped(treasure), onDestroyed: () => ResetSpot(spot.Number)));
        treasure.Add<SpecialObjectController>();
        new SceneObject("Twinkle", treasure) { Position = new Vector3(0, 0.5f, 0) }.Add(new Particles(twinkle));
        return treasure;
    }

    static readonly ParticleStyle twinkle = ParticleEffects.Sparkles with { ParticlesPerSecond = 1.5f, SpawnRadius = 0.5f, IsInFront = true };

    public void ResetSpot(int spot) => OccupiedSpots.Remove(spot);
}
