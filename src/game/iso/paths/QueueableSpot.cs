using System.Numerics;

namespace Wendmoor.IsoEngine;

/// <summary>
/// A place that people use, such as a door or a chair. It also supports a queue, which the game doesn't use: the first person takes the spot, and
/// the others line up behind. When somebody leaves, the people behind move up.
/// </summary>
public sealed class QueueableSpot(IsoObject isoObject, IsoObjectPrefabData.SpotData spot)
{
    readonly record struct QueuedPerson(SpotData Spot, BasePersonController Person, Action? OnRemoved);

    readonly List<QueuedPerson> persons = [];

    public IsoObject IsoObject => isoObject;
    public int LevelID => isoObject.LevelID;

    /// <summary>The position relative to the object's first tile.</summary>
    public int X => spot.x;
    public int Y => spot.y;
    public int ID => spot.id;
    public Vector2 Direction => spot.direction;

    /// <summary>The spot's tile, in the coordinates of the level.</summary>
    public Vector2i Tile => new(isoObject.X + spot.x, isoObject.Y + spot.y);

    public SpotData Data => new(LevelID, Tile.x, Tile.y, Direction);

    /// <summary>A spot on a level, and the direction that somebody standing there faces.</summary>
    public readonly record struct SpotData(int LevelID, int X, int Y, Vector2 Direction);

    // The queue -----------------------------------------------------------------------------------------------------------

    PFLevelController Level => (PFLevelController)isoObject.Level;

    public int PersonsCount => persons.Count;
    public bool IsFree => persons.Count == 0;
    public bool IsFirst(BasePersonController person) => persons is [var first, ..] && first.Person == person;
    public SpotData GetSpotData(BasePersonController person) => persons[IndexOf(person)].Spot;

    int IndexOf(BasePersonController person) =>
        persons.FindIndex(queued => queued.Person == person) is >= 0 and var index ? index : throw new IsoException("Person not found in queue");

    /// <summary>Adds somebody to the end of the queue and returns their place; null if there is no room.</summary>
    public SpotData? AddPerson(BasePersonController person, Action? onRemoved = null)
    {
        var newSpot = persons.Count == 0 ? Data : FindSpotBehind(persons[^1].Spot) ?? FindSpotNear(Tile);
        if (newSpot is not { } found)
        {
            Log.Warning($"No spot found {person.Object.Name} for object {LevelID} ({isoObject.X}, {isoObject.Y})");
            return null;
        }
        // The first person stands on the spot itself, whose tile was already marked when the object was placed.
        if (persons.Count > 0) Level.AddSpotQueue(found);
        persons.Add(new QueuedPerson(found, person, onRemoved));
        return found;
    }

    public void RemovePerson(BasePersonController person)
    {
        var index = IndexOf(person);
        if (persons.Count > 1) Level.RemoveSpotQueue(persons[^1].Spot);
        for (; index < persons.Count - 1; index++)
        {
            persons[index] = persons[index + 1] with { Spot = persons[index].Spot };
            persons[index].Person.GoTo(persons[index].Spot);
        }
        persons.RemoveAt(persons.Count - 1);
    }

    public void RemoveAllPersons()
    {
        for (var i = 1; i < persons.Count; i++) Level.RemoveSpotQueue(persons[i].Spot);
        var removed = persons.ToArray();
        persons.Clear();
        foreach (var queued in removed) queued.OnRemoved?.Invoke();
    }

    // The queue continues straight on if it can. Otherwise, it turns to a random side, or to the other side if that one is blocked.
    SpotData? FindSpotBehind(SpotData last)
    {
        var currentDirection = last.Direction;
        var sideDirection = new Vector2(-last.Direction.Y, last.Direction.X);
        if (Engine.Current.Random.NextBool(0.5f)) sideDirection = -sideDirection;
        foreach (var facing in (ReadOnlySpan<Vector2>)[currentDirection, sideDirection, -sideDirection])
            if (new Vector2i(last.X - (int)facing.X, last.Y - (int)facing.Y) is var tile
                && IsTileFree(tile)) return new SpotData(LevelID, tile.x, tile.y, facing);
        return null;
    }

    SpotData? FindSpotNear(Vector2i tile) =>
        FindClosestFreeTile(tile) is { } free ? new SpotData(LevelID, free.x, free.y, new Vector2(free.x - tile.x, free.y - tile.y)) : null;

    bool IsTileFree(Vector2i tile) => Level.IsPointInBounds(tile.x, tile.y) && Level.IsFree(tile.x, tile.y);

    /// <summary>Returns a free tile nearby, which is indoors if the given tile is indoors, and outdoors otherwise. Null if there is none.</summary>
    public Vector2i? FindClosestFreeTile(Vector2i around)
    {
        var isInterior = Level.IsPointInterior(around.x, around.y);
        for (var i = 1; i < Math.Max(Level.Width, Level.Height); i++)
            for (var j = -i; j < i; j++)
                foreach (var step in (ReadOnlySpan<Vector2i>)[new(-i, j), new(j, i), new(i, -j), new(-j, -i)])
                    if (around + step is var tile && IsTileFree(tile) && Level.IsPointInterior(tile.x, tile.y) == isInterior) return tile;
        return null;
    }
}
