using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>
/// Numbered places for people, such as seats or a queue. A place that is given back can be offered to somebody who is waiting for one. People
/// save the number of their place, so that they can take the same one again after loading.
/// </summary>
/// <param name="getTile">Returns the tile to which somebody walks to take the place.</param>
/// <param name="onFreed">Called with the number of a place that has become free.</param>
public sealed class SpotPool(Func<IsoObjectPrefabData.SpotData, Vector2i> getTile, Action<int>? onFreed = null)
{
    readonly List<IsoObjectPrefabData.SpotData> spots = [];
    readonly List<bool> isTaken = [];

    public int Count => spots.Count;

    public int FreeCount
    {
        get
        {
            var count = 0;
            for (var i = 0; i < Count; i++) count += isTaken[i] ? 0 : 1;
            return count;
        }
    }

    int FirstFree => isTaken.IndexOf(false, 0, Math.Min(isTaken.Count, Count));

    /// <summary>Replaces the list of places. People who have already taken a place keep its number.</summary>
    public void SetSpots(IEnumerable<IsoObjectPrefabData.SpotData> newSpots)
    {
        spots.Clear();
        spots.AddRange(newSpots);
        while (isTaken.Count < Count) isTaken.Add(false);
    }

    public void Clear()
    {
        spots.Clear();
        isTaken.Clear();
    }

    public bool HasSpot(int spot) => (uint)spot < (uint)Count;
    public bool IsFree(int spot) => HasSpot(spot) && !isTaken[spot];

    public Vector2i GetTile(int spot) => getTile(spots[spot]);

    /// <summary>For a seat, returns the exact position of the person who sits on it, relative to the seat's tile.</summary>
    public Vector2 GetDirection(int spot) => HasSpot(spot) ? spots[spot].direction : default;

    /// <summary>Takes the first free place and returns its number; -1 if there is none.</summary>
    public int TakeFirstFree() => FirstFree is var spot && ForceTake(spot) ? spot : -1;

    /// <summary>
    /// Takes the place behind the last one that is taken, or the first if all are free. Returns its number; -1 if there is no such place.
    /// </summary>
    public int TakeBehindLast() => isTaken.LastIndexOf(true) + 1 is var spot && ForceTake(spot) ? spot : -1;

    public bool TryTake(int spot) => IsFree(spot) && ForceTake(spot);

    /// <summary>Takes the place with this number even if it is already taken. Call this for a person who has been given the place before.</summary>
    public bool ForceTake(int spot) => HasSpot(spot) && (isTaken[spot] = true);

    public void FreeSpot(int spot)
    {
        if (!HasSpot(spot)) return;
        isTaken[spot] = false;
        onFreed?.Invoke(spot);
    }
}
