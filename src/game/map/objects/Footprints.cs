using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>Footprints of objects, from <c>content/map/footprints.json</c>.</summary>
public sealed class Footprints
{
    /// <summary>The walls of a room. The door is on the tile of the spot <see cref="SpotTypes.Door"/>.</summary>
    public sealed record RoomWalls(Vector2i wallsfrom, Vector2i wallsTo, int DoorID, WallType InnerWallType = WallType.None,
        WallType OuterWallType = WallType.None);

    public readonly record struct Point(float x, float y)
    {
        public static implicit operator Vector2(Point point) => new(point.x, point.y);
    }

    public sealed record Spot(int x, int y, int id, Point direction);

    /// <summary>A footprint that several types can share, described for the rotation North.</summary>
    public sealed class Class
    {
        public required string name { get; init; }
        public required BuildDummyType dummyType { get; init; }

        /// <summary>The area in which all types with this footprint are built; null if each type has an area of its own.</summary>
        public HospitalArea? area { get; init; }
        public required int tilesX { get; init; }
        public required int tilesY { get; init; }
        public RoomWalls? walls { get; init; }
        public Point rotationPoint { get; init; }
        public MutalType mutalTiles { get; init; }
        public Vector2i[] passable { get; init; } = [];
        public Spot[] spots { get; init; } = [];

        /// <summary>The positions of furniture and staff, by the names that rooms use to look them up.</summary>
        public Dictionary<string, Point> points { get; init; } = [];
    }

    public sealed record Type(string Tag, string @class, WallType? InnerWallType = null);

    public required Class[] classes { get; init; }
    public required Type[] tags { get; init; }

    public static Footprints Read() => Content.Read<Footprints>("map/footprints.json");

    public Class ClassOf(string name) => Array.Find(classes, known => known.name == name)
        ?? throw new InvalidDataException($"content/map/footprints.json has no class \"{name}\".");

    /// <summary>Returns the templates for the four rotations of a type.</summary>
    public ObjectTemplate[] Templates(Type type, HospitalArea area)
    {
        var ground = ClassOf(type.@class);
        if ((type.InnerWallType ?? ground.walls?.InnerWallType) == WallType.None)
            throw new InvalidDataException(
                $"\"{type.Tag}\" needs a style of walls, because its footprint \"{ground.name}\" defines none. Add \"walls\" to its record.");
        return Templates(type.Tag, ground, area, type.InnerWallType, rotation => made => Dress(made, type.Tag, ground, rotation));
    }

    public static ObjectTemplate[] Templates(string name, Class ground, HospitalArea area, WallType? look,
        Func<Rotation, Action<SceneObject>> dress, bool isDummy = false)
    {
        var turns = new ObjectTemplate[4];
        for (var side = Rotation.North; side <= Rotation.West; side++)
            turns[(int)side] = new ObjectTemplate($"{name} {side}", Turned(ground, side, ground.area ?? area, look, isDummy), dress(side));
        return turns;
    }

    static IsoObjectPrefabData Turned(Class ground, Rotation side, HospitalArea area, WallType? look, bool isDummy)
    {
        var (width, depth) = ((int)side & 1) == 0 ? (ground.tilesX, ground.tilesY) : (ground.tilesY, ground.tilesX);
        Vector2 Turn(Point place) => Plan.Turned(place.x, place.y, (int)side, ground.tilesX, ground.tilesY);
        Vector2i Tile(int x, int y) => Turn(new Point(x, y)) is var at ? new Vector2i((int)at.X, (int)at.Y) : default;
        var tiles = new IsoObjectPrefabData.TileData[width * depth];
        void Free(int x, int y) => tiles[Tile(x, y).x * depth + Tile(x, y).y] = new(true);
        if (!isDummy)
            foreach (var free in ground.passable) Free(free.x, free.y);
        else
            // The door's tile stays passable on a construction site. Otherwise, the player could block the way to the door before the room is finished.
            foreach (var door in ground.spots)
                if (door.id == (int)SpotTypes.Door) Free(door.x, door.y);
        return new IsoObjectPrefabData
        {
            tilesX = width,
            tilesY = depth,
            area = area,
            rotation = side,
            hasWalls = ground.walls is not null && !isDummy,
            walls = ground.walls is { } walls ? Walls(ground, walls, side, Tile, width, depth, look) : null,
            rotationPoint = Turn(ground.rotationPoint),
            tilesData = tiles,
            mutalTiles = ground.mutalTiles == MutalType.None ? MutalType.None : Strip((Rotation)(((int)Side(ground.mutalTiles) + (int)side) & 3)),
            spotsData = [.. ground.spots.Select(spot =>
                new IsoObjectPrefabData.SpotData(Tile(spot.x, spot.y).x, Tile(spot.x, spot.y).y, spot.id, Facing(spot.direction, side)))],
            points = ground.points.ToDictionary(point => point.Key, point => Turn(point.Value)),
        };
    }

    static IsoWallData Walls(Class ground, RoomWalls walls, Rotation side, Func<int, int, Vector2i> turn, int width, int depth, WallType? look)
    {
        var (one, other) = (turn(walls.wallsfrom.x, walls.wallsfrom.y), turn(walls.wallsTo.x, walls.wallsTo.y));
        var style = look ?? walls.InnerWallType;
        var door = Array.Find(ground.spots, spot => spot.id == (int)SpotTypes.Door);
        return new IsoWallData
        {
            wallsfrom = new Vector2i(Math.Min(one.x, other.x), Math.Min(one.y, other.y)),
            wallsTo = new Vector2i(Math.Max(one.x, other.x), Math.Max(one.y, other.y)),
            InnerWallType = style,
            OuterWallType = style,
            DoorID = walls.DoorID,
            doors = door is null ? [] : [EdgeNumber(turn(door.x, door.y), side, width, depth)],
        };
    }

    /// <summary>Returns the index of a tile along the edge of a rectangle. The positions of doors and windows use the same indexes.</summary>
    static int EdgeNumber(Vector2i tile, Rotation side, int width, int depth) => side switch
    {
        Rotation.East => tile.x,
        Rotation.North => width + tile.y,
        Rotation.West => width + depth + (width - 1 - tile.x),
        _ => 2 * width + depth + (depth - 1 - tile.y),
    };

    static Vector2 Facing(Vector2 direction, Rotation side)
    {
        for (var i = 0; i < (int)side; i++) direction = new Vector2(direction.Y, -direction.X);
        return direction;
    }

    static Rotation Side(MutalType strip) => Enum.Parse<Rotation>(strip.ToString());
    static MutalType Strip(Rotation side) => Enum.Parse<MutalType>(side.ToString());

    static void Dress(SceneObject made, string tag, Class ground, Rotation side)
    {
        if (Looks.Of(tag) is { } look) look.Dress(made, (int)side);
        else PlainLooks.Block(made, ground, side);
        var (x, y) = ((int)side & 1) == 0 ? (ground.tilesX, ground.tilesY) : (ground.tilesY, ground.tilesX);
        DecorationEffects.AddTo(made, tag, (x - 1) / 2f, (y - 1) / 2f);
    }
}
