namespace Wendmoor.Map;

/// <summary>
/// A level of the map that has walls. People can pass between two tiles only if there is no wall between them, or if the wall has a door there.
/// </summary>
public sealed class HospitalAreasLevelController : PFLevelController
{
    /// <summary>The width of each door design and of each window design, in tiles.</summary>
    static readonly int[] DoorWidths = [1, 2, 2, 3], WindowWidths = [2, 1];

    public WallGrid walls { get; private set; } = new(0, 0);

    /// <summary>Raised when the floor in a rectangle may have changed, for example because a room was added or land was bought.</summary>
    public event Action<Rectangle>? FloorChanged;

    internal void NotifyFloorChanged(Rectangle area) => Listeners.Notify(FloorChanged, area);

    AreaMapController AreaMap => (AreaMapController)Map;

    public override void CreateLevel(IsoLevelData levelData)
    {
        if (walls.Width > 0) throw new IsoException("Previous walls not destroyed!");
        walls = new WallGrid(levelData.tileData.GetLength(0), levelData.tileData.GetLength(1));
        base.CreateLevel(levelData);
    }

    public override void IsoDestroy()
    {
        walls = new WallGrid(0, 0);
        base.IsoDestroy();
    }

    // Paths ---------------------------------------------------------------------------------------------------------------

    public override int FindNeighbours(int x, int y, PathType kind, Span<int> neighbours)
    {
        const int North = 1 << (int)Rotation.North, East = 1 << (int)Rotation.East, South = 1 << (int)Rotation.South, West = 1 << (int)Rotation.West;
        var passability = Passability;
        var grid = walls;
        var height = Passability.Height;
        var count = 0;
        var centre = x * height + y;
        var openSides = grid.GetOpenSides(centre);
        if (x == passability.Width - 1) openSides &= ~North;
        if (x == 0) openSides &= ~South;
        if (y == height - 1) openSides &= ~West;
        if (y == 0) openSides &= ~East;

        if ((openSides & North) != 0 && passability.CanPass(centre + height, kind)) neighbours[count++] = centre + height;
        if ((openSides & South) != 0 && passability.CanPass(centre - height, kind)) neighbours[count++] = centre - height;
        if ((openSides & West) != 0 && passability.CanPass(centre + 1, kind)) neighbours[count++] = centre + 1;
        if ((openSides & East) != 0 && passability.CanPass(centre - 1, kind)) neighbours[count++] = centre - 1;

        // A diagonal step can be blocked by the walls at the corner, but not by objects on the two tiles beside it.
        AddDiagonal(North | West, centre + height + 1, South | East, neighbours);
        AddDiagonal(North | East, centre + height - 1, South | West, neighbours);
        AddDiagonal(South | West, centre - height + 1, North | East, neighbours);
        AddDiagonal(South | East, centre - height - 1, North | West, neighbours);
        return count;

        void AddDiagonal(int leaving, int tile, int entering, Span<int> neighbours)
        {
            if ((openSides & leaving) == leaving && passability.CanPass(tile, kind) && (grid.GetOpenSides(tile) & entering) == entering) neighbours[count++] =
                tile;
        }
    }

    /// <summary>
    /// Returns the nearest tile where a person can stand; null if there is none. The search may cross objects and doors, but not walls, so that
    /// nobody is moved through a wall.
    /// </summary>
    public Vector2i? FindNearestFreeTile(Vector2i from, PathType pathType)
    {
        var pending = new Queue<Vector2i>([from]);
        var visited = new HashSet<Vector2i>(pending);
        while (pending.TryDequeue(out var tile))
        {
            if (!IsPointInBounds(tile.x, tile.y)) continue;
            if (CanStandOn(tile, pathType)) return tile;
            foreach (var side in Enum.GetValues<Rotation>())
                if (walls.CheckWall(tile.x, tile.y, side, countDoors: true)
                    && visited.Add(tile + side.ToTileOffset())) pending.Enqueue(tile + side.ToTileOffset());
        }
        return null;
    }

    // Rooms ---------------------------------------------------------------------------------------------------------------

    protected override void AddObjectData(IsoObjectData objectData, IsoObject isoObject, PathType[]? pathTypes)
    {
        base.AddObjectData(objectData, isoObject, pathTypes);
        if (isoObject.prefabData is not { walls: { } wall } room) return;
        if (!room.hasWalls)
        {
            SetWallsPlanned(isoObject, wall, isPlanned: true);
            return;
        }
        CreateWallsAround(isoObject.X, isoObject.Y, wall);
        Listeners.Notify(FloorChanged, new Rectangle(isoObject.X, isoObject.Y, isoObject.W, isoObject.H));
    }

    protected override void RemoveObjectData(IsoObject isoObject)
    {
        base.RemoveObjectData(isoObject);
        if (isoObject.prefabData is not { walls: { } wall } room) return;
        if (!room.hasWalls)
        {
            SetWallsPlanned(isoObject, wall, isPlanned: false);
            return;
        }
        foreach (var (x, y, side) in GetEdges(GetWallRectangle(isoObject, wall)))
            walls.DeleteWall(x, y, side, side is Rotation.East or Rotation.South ? Priorities.OuterWalls : Priorities.InnerWals);
        Listeners.Notify(FloorChanged, new Rectangle(isoObject.X, isoObject.Y, isoObject.W, isoObject.H));
    }

    void SetWallsPlanned(IsoObject constructionSite, IsoWallData wall, bool isPlanned)
    {
        foreach (var (x, y, side, isDoor) in GetWallSegments(GetWallRectangle(constructionSite, wall), wall))
            if (!isDoor) walls.SetPlanned(x, y, side, isPlanned);
    }

    /// <summary>Returns the wall segments around a room, each given by a tile and one of its sides, and whether the segment has a door.</summary>
    internal static IEnumerable<(int X, int Y, Rotation Side, bool IsDoor)> GetWallSegments(Rectangle room, IsoWallData wall)
    {
        var index = 0;
        var doorTilesLeft = 0;
        foreach (var (x, y, side) in GetEdges(room))
        {
            doorTilesLeft = wall.doors.Contains(index++) ? DoorWidths[wall.DoorID] : doorTilesLeft - 1;
            yield return (x, y, side, doorTilesLeft > 0);
        }
    }

    /// <summary>Builds the walls of a room whose origin is at this tile.</summary>
    public void CreateWallsAround(int x, int y, IsoWallData wall) =>
        BuildWalls(GetWallRectangle(x, y, wall), wall, Priorities.OuterWalls, Priorities.InnerWals, replaceStatic: false);

    static Rectangle GetWallRectangle(IsoObject room, IsoWallData wall) => GetWallRectangle(room.X, room.Y, wall);

    internal static Rectangle GetWallRectangle(int x, int y, IsoWallData wall) =>
        new(x + wall.wallsfrom.x, y + wall.wallsfrom.y, wall.wallsTo.x - wall.wallsfrom.x + 1, wall.wallsTo.y - wall.wallsfrom.y + 1);

    public static bool CheckIsPositionInsideWalls(IsoObject isoObject, Vector2i pos) =>
        isoObject.prefabData is { hasWalls: true, walls: { } wall } && GetWallRectangle(isoObject, wall).Contains(pos);

    /// <summary>Returns the position of the door within the room; (-1, -1) if there is none.</summary>
    public static Vector2i GetDoorPosition(IsoObjectPrefabData room)
    {
        foreach (var spot in room.spotsData)
            if (spot.id == (int)SpotTypes.Door) return new Vector2i(spot.x, spot.y);
        return Vector2i.empty;
    }

    public static Vector2i GetDoorPosition(IsoObject room) => GetDoorPosition(room.prefabData);

    // Land ----------------------------------------------------------------------------------------------------------------

    /// <summary>Builds the fixed walls of a rectangle of land. Where the land meets another plot, the wall between them is removed.</summary>
    public void AddStaticWallArea(int x, int y, IsoWallData wall)
    {
        BuildWalls(GetLandRectangle(x, y, wall), wall, Priorities.OuterStaticWalls, Priorities.InnerStaticWalls, replaceStatic: true);
        Listeners.Notify(FloorChanged, GetLandRectangle(x, y, wall));
    }

    public void AddSpecialStaticWallArea(int x, int y, IsoWallData wall) =>
        BuildWalls(GetLandRectangle(x, y, wall), wall, Priorities.SpecialStaticOuter, Priorities.SpecialStaticInner, replaceStatic: false);

    static Rectangle GetLandRectangle(int x, int y, IsoWallData wall) => new(x, y, wall.wallsTo.x - wall.wallsfrom.x, wall.wallsTo.y - wall.wallsfrom.y);

    /// <summary>
    /// Returns the wall segments around a rectangle, each given by a tile and one of its sides. The positions of doors and windows are indices
    /// into this sequence.
    /// </summary>
    static IEnumerable<(int X, int Y, Rotation Side)> GetEdges(Rectangle area)
    {
        var farX = area.x + area.xSize - 1;
        var farY = area.y + area.ySize - 1;
        for (var x = area.x; x <= farX; x++) yield return (x, area.y, Rotation.East);
        for (var y = area.y; y <= farY; y++) yield return (farX, y, Rotation.North);
        for (var x = farX; x >= area.x; x--) yield return (x, farY, Rotation.West);
        for (var y = farY; y >= area.y; y--) yield return (area.x, y, Rotation.South);
    }

    void BuildWalls(Rectangle area, IsoWallData wall, Priorities outer, Priorities inner, bool replaceStatic)
    {
        var index = -1;
        var doorPieces = 0;
        var previousSide = Rotation.South;
        WallPiece piece = default;
        var tilesLeft = 0;
        foreach (var (x, y, side) in GetEdges(area))
        {
            index++;
            if (side != previousSide)
            {
                tilesLeft = 0;
                doorPieces = 0;
                previousSide = side;
            }
            var isFront = side is Rotation.East or Rotation.South;
            var wallType = isFront ? wall.OuterWallType : wall.InnerWallType;
            if (tilesLeft > 0) piece = piece with { Part = piece.Part + 1 };
            else
            {
                if (replaceStatic && walls.CheckStaticWall(x, y, side))
                {
                    walls.DeleteStaticWall(x, y, side);
                    continue;
                }
                var window = isFront ? wall.OuterWindowID : wall.InnerWindowID;
                (piece, tilesLeft) = wall.doors.Contains(index) && (uint)wall.DoorID < DoorWidths.Length
                    ? (new WallPiece(Wallz.door, wall.DoorID), DoorWidths[wall.DoorID])
                    : wall.windows.Contains(index) && (uint)window < WindowWidths.Length ? (new WallPiece(Wallz.window, window), WindowWidths[window])
                    : (new WallPiece(Wallz.wall), 1);
            }
            tilesLeft--;
            if (piece.Kind == Wallz.door)
            {
                piece = piece with { Mirrored = doorPieces++ % 2 == 1 != side is Rotation.North or Rotation.East };
                if (replaceStatic || wall.doorPathTypes.Length > 1) KeepDoorClear(x, y, side, wall.doorPathTypes);
            }
            if (wallType != WallType.None) walls.AddWall(x, y, side, new Wall(isFront ? outer : inner, wallType, piece));
        }
    }

    // Prevents the player from building on the tile behind a door, or on both sides of a door that faces north. Only the given types of path may
    // lead through the door.
    void KeepDoorClear(int x, int y, Rotation side, PathType[] allowedPathTypes)
    {
        if (side == Rotation.North)
        {
            AreaMap.BlockPath(x + 1, y, allowedPathTypes);
            AreaMap.BlockBuilding(x, y, [PathType.Default]);
        }
        else AreaMap.BlockPath(x, y, allowedPathTypes);
    }

    public WallType GetTileWallID(Vector2i pos, Rotation rotation) => walls[pos.x, pos.y, rotation]?.wallID ?? WallType.None;

}
