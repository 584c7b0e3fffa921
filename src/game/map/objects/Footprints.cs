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

        /// <summary>The area to which all types with this footprint belong; null if this depends on the type.</summary>
        public HospitalArea? area { get; init; }
        public required int tilesX { get; init; }
        public required int tilesY { get; init; }
        public RoomWalls? walls { get; init; }
        public Point rotationPoint { get; init; }
        public MutalType mutalTiles { get; init; }
        public Vector2i[] passable { get; init; } = [];
        public Spot[] spots { get; init; } = [];

        /// <summary>The positions of furniture and staff, by name.</summary>
        public Dictionary<string, Point> points { get; init; } = [];
    }

    public sealed record TypeEntry(string Tag, string @class, WallType? InnerWallType = null);

    public required Class[] classes { get; init; }
    public required TypeEntry[] tags { get; init; }

    public static Footprints Read() => Content.Read<Footprints>("map/footprints.json");

    public Class GetClass(string name) => Array.Find(classes, footprint => footprint.name == name)
        ?? throw new InvalidDataException($"content/map/footprints.json has no class \"{name}\".");

    public ObjectTemplate[] CreateTemplates(TypeEntry type, HospitalArea area)
    {
        var footprint = GetClass(type.@class);
        if ((type.InnerWallType ?? footprint.walls?.InnerWallType) == WallType.None)
            throw new InvalidDataException(
                $"\"{type.Tag}\" needs a style of walls, because its footprint \"{footprint.name}\" defines none. Add \"walls\" to its record.");
        return CreateTemplates(type.Tag, footprint, area, type.InnerWallType, rotation => target => AddVisuals(target, type.Tag, footprint, rotation));
    }

    public static ObjectTemplate[] CreateTemplates(string name, Class footprint, HospitalArea area, WallType? wallType,
        Func<Rotation, Action<SceneObject>> createVisuals, bool isDummy = false)
    {
        var templates = new ObjectTemplate[4];
        for (var side = Rotation.North; side <= Rotation.West; side++)
            templates[(int)side] = new ObjectTemplate($"{name} {side}", CreateRotatedData(footprint, side, footprint.area ?? area, wallType, isDummy), createVisuals(side));
        return templates;
    }

    static IsoObjectPrefabData CreateRotatedData(Class footprint, Rotation side, HospitalArea area, WallType? wallType, bool isDummy)
    {
        var (width, depth) = ((int)side & 1) == 0 ? (footprint.tilesX, footprint.tilesY) : (footprint.tilesY, footprint.tilesX);
        Vector2 RotatePoint(Point point) => FloorPlan.RotatePosition(point.x, point.y, (int)side, footprint.tilesX, footprint.tilesY);
        Vector2i RotateTile(int x, int y) => RotatePoint(new Point(x, y)) is var at ? new Vector2i((int)at.X, (int)at.Y) : default;
        var tiles = new IsoObjectPrefabData.TileData[width * depth];
        void MarkPassable(int x, int y) => tiles[RotateTile(x, y).x * depth + RotateTile(x, y).y] = new(isPassable: true);
        if (!isDummy)
            foreach (var free in footprint.passable) MarkPassable(free.x, free.y);
        else
            // The door's tile is passable even before the room is unwrapped. Otherwise, no other room could be placed, because people must be
            // able to reach every door.
            foreach (var door in footprint.spots)
                if (door.id == (int)SpotTypes.Door) MarkPassable(door.x, door.y);
        return new IsoObjectPrefabData
        {
            tilesX = width,
            tilesY = depth,
            area = area,
            rotation = side,
            hasWalls = footprint.walls is not null && !isDummy,
            walls = footprint.walls is { } walls ? CreateWalls(footprint, walls, side, RotateTile, width, depth, wallType) : null,
            rotationPoint = RotatePoint(footprint.rotationPoint),
            tilesData = tiles,
            mutalTiles = footprint.mutalTiles == MutalType.None ? MutalType.None
            : ToMutalType((Rotation)(((int)ToRotation(footprint.mutalTiles) + (int)side) & 3)),
            spotsData = [.. footprint.spots.Select(spot =>
                new IsoObjectPrefabData.SpotData(RotateTile(spot.x, spot.y).x, RotateTile(spot.x, spot.y).y, spot.id, RotateDirection(spot.direction, side)))],
            points = footprint.points.ToDictionary(point => point.Key, point => RotatePoint(point.Value)),
        };
    }

    static IsoWallData CreateWalls(Class footprint, RoomWalls walls, Rotation side, Func<int, int, Vector2i> rotateTile, int width, int depth,
        WallType? overrideType)
    {
        var firstCorner = rotateTile(walls.wallsfrom.x, walls.wallsfrom.y);
        var secondCorner = rotateTile(walls.wallsTo.x, walls.wallsTo.y);
        var wallType = overrideType ?? walls.InnerWallType;
        var door = Array.Find(footprint.spots, spot => spot.id == (int)SpotTypes.Door);
        return new IsoWallData
        {
            wallsfrom = new Vector2i(Math.Min(firstCorner.x, secondCorner.x), Math.Min(firstCorner.y, secondCorner.y)),
            wallsTo = new Vector2i(Math.Max(firstCorner.x, secondCorner.x), Math.Max(firstCorner.y, secondCorner.y)),
            InnerWallType = wallType,
            OuterWallType = wallType,
            DoorID = walls.DoorID,
            doors = door is null ? [] : [GetEdgeIndex(rotateTile(door.x, door.y), side, width, depth)],
        };
    }

    /// <summary>Returns the index of a tile along the edge of a rectangle, counted in the same way as the positions of doors and windows.</summary>
    static int GetEdgeIndex(Vector2i tile, Rotation side, int width, int depth) => side switch
    {
        Rotation.East => tile.x,
        Rotation.North => width + tile.y,
        Rotation.West => width + depth + (width - 1 - tile.x),
        _ => 2 * width + depth + (depth - 1 - tile.y),
    };

    static Vector2 RotateDirection(Vector2 direction, Rotation side)
    {
        for (var i = 0; i < (int)side; i++) direction = new Vector2(direction.Y, -direction.X);
        return direction;
    }

    static Rotation ToRotation(MutalType strip) => Enum.Parse<Rotation>(strip.ToString());
    static MutalType ToMutalType(Rotation side) => Enum.Parse<MutalType>(side.ToString());

    static void AddVisuals(SceneObject target, string tag, Class footprint, Rotation side)
    {
        if (BuildableModels.Find(tag) is { } look) look.AddTo(target, (int)side);
        else DefaultModels.AddBlock(target, footprint, side);
        var (x, y) = ((int)side & 1) == 0 ? (footprint.tilesX, footprint.tilesY) : (footprint.tilesY, footprint.tilesX);
        DecorationEffects.AddTo(target, tag, (x - 1) / 2f, (y - 1) / 2f);
    }
}
