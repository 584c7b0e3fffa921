using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The spots on the site where the player may find something. Whoever lays something there, as a chest or what the town's events hide,
/// takes a spot and gives it back; with each rebuilt hospital all are free again.
/// <code>if (map.TreasureSpots.Take() is { } spot) Lay(spot.Position);</code>
/// </summary>
public sealed class TreasureSpots(HospitalAreasMapController map)
{
    readonly List<Vector2i> treasureSpots = [.. SitePlaces.Of<Vector2i[]>("treasureSpots")];

    /// <summary>Numbers of the spots that somebody has taken.</summary>
    public List<int> OccupiedSpots { get; } = [];

    public int Count => treasureSpots.Count;

    /// <summary>The middle of a spot's tile.</summary>
    public Vector3 this[int spot] => treasureSpots[Math.Clamp(spot, 0, Count - 1)] is var tile ? new Vector3(tile.x, 0, tile.y) : default;

    /// <summary>Neither taken nor built over.</summary>
    public bool IsFree(int spot) => !OccupiedSpots.Contains(spot) && treasureSpots[spot] is var tile && map.Ground.IsFree(tile.x, tile.y, 1, 1);

    /// <summary>Takes one of the free spots by chance; null when there is none. The last of all is never drawn.</summary>
    public (int Number, Vector3 Position)? Take()
    {
        List<int> free = [.. Enumerable.Range(0, Count - 1).Where(IsFree)];
        if (free.Count == 0) return null;
        var spot = free[BaseGameState.RandomNumber(0, free.Count)];
        OccupiedSpots.Add(spot);
        return (spot, this[spot]);
    }

    /// <summary>Gives a spot back.</summary>
    public void ResetSpot(int spot) => OccupiedSpots.Remove(spot);
}
