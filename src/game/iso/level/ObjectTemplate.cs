namespace Wendmoor.IsoEngine;

/// <summary>
/// The template of an object that can be placed on the map: its footprint and its appearance. Each rotation of an object has its own template.
/// </summary>
public sealed class ObjectTemplate(string name, IsoObjectPrefabData data, Action<SceneObject>? addVisuals = null)
{
    public string Name => name;
    public IsoObjectPrefabData prefabData => data;

    public SceneObject Create(SceneObject? parent = null)
    {
        var created = new SceneObject(name, parent);
        addVisuals?.Invoke(created);
        return created;
    }
}

/// <summary>The footprint of an object in one rotation, with its walls and spots.</summary>
public sealed class IsoObjectPrefabData
{
    public int tilesX { get; init; } = 1;
    public int tilesY { get; init; } = 1;

    /// <summary>An id for finding all objects of the same type on a level. The game never sets it, so it is always 0.</summary>
    public int id { get; init; }

    public HospitalArea area { get; set; } = HospitalArea.Ignore;
    public Rotation rotation { get; init; }
    public bool hasWalls { get; init; }

    /// <summary>The walls of the room. If <see cref="hasWalls"/> is false, they are only built when the finished room is unwrapped.</summary>
    public IsoWallData? walls { get; init; }

    /// <summary>The point about which the object turns, relative to its first tile.</summary>
    public System.Numerics.Vector2 rotationPoint { get; init; }

    /// <summary>The tiles, column by column: tile (c, r) is entry c * tilesY + r.</summary>
    public TileData[] tilesData { get; init; } = [];

    public MutalType mutalTiles { get; init; }
    public SpotData[] spotsData { get; init; } = [];

    /// <summary>The positions of furniture and staff relative to the first tile, by name.</summary>
    public IReadOnlyDictionary<string, System.Numerics.Vector2> points { get; init; } = new Dictionary<string, System.Numerics.Vector2>();

    /// <summary>The kinds of paths that may cross the object. This is set when an object is placed, but never read.</summary>
    public PathType[] pathTypes { get; set; } = [PathType.Default];

    public TileData TileAt(int column, int row) =>
        column * tilesY + row is var index && index < tilesData.Length ? tilesData[index] : default;

    public readonly record struct TileData(bool isPassable, bool isMutal = false);

    /// <summary>A place that people use, such as a door or a chair. Its position is relative to the object's first tile.</summary>
    /// <param name="id">One of the <see cref="SpotTypes"/>.</param>
    public readonly record struct SpotData(int x, int y, int id, System.Numerics.Vector2 direction);
}

/// <summary>What a spot is for. The files in content/map use these numbers.</summary>
public enum SpotTypes
{
    Door = 0, CorridorChair = 1, InteriorChair = 2, DoctorChair = 3, Machine = 4, FileCase = 5, DiagnosticConsole = 6, HospitalBed = 7,
    YogaSpot = 8, StretchSpot = 9, BallSpot = 10
}
