using System.Numerics;

namespace Wendmoor.IsoEngine;

/// <summary>A place at an object where somebody stands to use it. Spot 0 is the door.</summary>
public sealed class QueueableSpot(IsoObject isoObject, IsoObjectPrefabData.SpotData spot)
{
    public IsoObject IsoObject => isoObject;
    public int LevelID => isoObject.LevelID;

    /// <summary>Counted from the object's first tile.</summary>
    public int X => spot.x;
    public int Y => spot.y;
    public int ID => spot.id;
    public Vector2 Direction => spot.direction;

    /// <summary>On the level.</summary>
    public Vector2i Tile => new(isoObject.X + spot.x, isoObject.Y + spot.y);

    public SpotData Place => new(LevelID, Tile.x, Tile.y, Direction);

    /// <summary>A spot on a level and the way that somebody standing there faces.</summary>
    public readonly record struct SpotData(int LevelID, int X, int Y, Vector2 Direction);
}
