using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>
/// Places that people hold by their number, as seats, beds or a queue. Whoever takes one gives it back, and it is offered to whoever has had
/// to do without. People save the number and take the same place again.
/// </summary>
/// <param name="at">The tile from which somebody steps onto the place.</param>
/// <param name="offer">Hears of a place that has become free.</param>
public sealed class Places(Func<IsoObjectPrefabData.SpotData, Vector2i> at, Action<int>? offer = null)
{
    readonly List<IsoObjectPrefabData.SpotData> spots = [];
    readonly List<bool> taken = [];

    public int Count => spots.Count;

    public int Free
    {
        get
        {
            var free = 0;
            for (var i = 0; i < Count; i++) free += taken[i] ? 0 : 1;
            return free;
        }
    }

    int FirstFree => taken.IndexOf(false, 0, Math.Min(taken.Count, Count));

    /// <summary>Where they are from now on. Whoever holds a place keeps it.</summary>
    public void Become(IEnumerable<IsoObjectPrefabData.SpotData> places)
    {
        spots.Clear();
        spots.AddRange(places);
        while (taken.Count < Count) taken.Add(false);
    }

    public void Clear()
    {
        spots.Clear();
        taken.Clear();
    }

    public bool Has(int place) => (uint)place < (uint)Count;
    public bool IsFree(int place) => Has(place) && !taken[place];

    public Vector2i TileOf(int place) => at(spots[place]);

    /// <summary>The way from its tile onto the place itself.</summary>
    public Vector2 DirectionOf(int place) => Has(place) ? spots[place].direction : default;

    /// <summary>Takes the first free place; -1 when there is none.</summary>
    public int Take() => FirstFree is var place && Hold(place) ? place : -1;

    /// <summary>Joins behind the last who stands there; -1 when that is the end.</summary>
    public int TakeBehindLast() => taken.LastIndexOf(true) + 1 is var place && Hold(place) ? place : -1;

    /// <summary>Takes a certain place if it is free.</summary>
    public bool Take(int place) => IsFree(place) && Hold(place);

    /// <summary>Takes a certain place, also one that is taken: the one who asks has been given it.</summary>
    public bool Hold(int place) => Has(place) && (taken[place] = true);

    public void Return(int place)
    {
        if (!Has(place)) return;
        taken[place] = false;
        offer?.Invoke(place);
    }
}
