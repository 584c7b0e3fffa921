namespace Wendmoor.Map;

/// <summary>The priority of a wall. If one side of a tile has two walls, the one with the higher priority is usually shown.</summary>
public enum Priorities { InnerStaticWalls = 0, OuterWalls = 1, InnerWals = 2, OuterStaticWalls = 3, SpecialStaticOuter = 4, SpecialStaticInner = 5 }

/// <summary>One piece of wall on one side of a tile.</summary>
public sealed record Wall(Priorities priority, WallType wallID, WallPiece piece)
{
    public bool isDoor => piece.Kind == Wallz.door;
    public bool IsStatic => priority is Priorities.InnerStaticWalls or Priorities.OuterStaticWalls;
    public bool IsSpecial => priority >= Priorities.SpecialStaticOuter;
}

public enum Wallz { wall = 0, window = 1, door = 2 }

/// <param name="Part">The part of the window or door that this piece shows. Some windows and doors are several tiles long.</param>
/// <param name="Mirrored">Whether the leaf of the door opens in the opposite direction.</param>
public readonly record struct WallPiece(Wallz Kind, int Design = 0, int Part = 0, bool Mirrored = false);

/// <summary>
/// The walls on the map. A wall stands between two tiles and belongs to both of them. There can be two walls in the same place: one that is
/// shown, and one behind it that appears when the first is removed.
/// </summary>
public sealed class WallGrid
{
    struct WallSlot
    {
        public Wall? ShownWall, WallBehind;

        /// <summary>The number of rooms that will have a wall here once they have been finished and unwrapped.</summary>
        public int PlannedWallCount;
    }

    readonly WallSlot[,] north, west;
    readonly byte[] openSides;

    public WallGrid(int width, int height)
    {
        (Width, Height) = (width, height);
        north = new WallSlot[width + 1, height];
        west = new WallSlot[width, height + 1];
        openSides = new byte[width * height];
        Array.Fill(openSides, (byte)0xF);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Raised with a tile and one of its sides when the wall that is shown there may have changed, for example because it was removed.</summary>
    public event Action<Vector2i, Rotation>? Changed;

    ref WallSlot GetSide(int x, int y, Rotation side)
    {
        switch (side)
        {
            case Rotation.North: return ref north[x + 1, y];
            case Rotation.South: return ref north[x, y];
            case Rotation.West: return ref west[x, y + 1];
            default: return ref west[x, y];
        }
    }

    bool IsInBounds(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;

    /// <summary>The wall that is shown; null if there is none.</summary>
    public Wall? this[int x, int y, Rotation side] => IsInBounds(x, y) ? GetSide(x, y, side).ShownWall
        : new Vector2i(x, y) + side.ToTileOffset() is var across && IsInBounds(across.x, across.y) ? GetSide(across.x, across.y, side.Opposite()).ShownWall
        : null;

    /// <summary>
    /// Returns the sides of a tile that people can walk through, with one bit for each <see cref="Rotation"/>. Doors count as open, and planned
    /// walls as closed.
    /// </summary>
    public int GetOpenSides(int tile) => openSides[tile];

    /// <summary>Whether this side of the tile has no wall. If countDoors is true, a wall with a door counts as no wall.</summary>
    public bool CheckWall(int x, int y, Rotation side, bool countDoors) => GetSide(x, y, side).ShownWall is not { } wall || countDoors && wall.isDoor;

    public bool CheckStaticWall(int x, int y, Rotation side)
    {
        ref var entry = ref GetSide(x, y, side);
        return entry.ShownWall is { IsStatic: true } || entry.WallBehind is { IsStatic: true };
    }

    public void AddWall(int x, int y, Rotation side, Wall wall)
    {
        ref var entry = ref GetSide(x, y, side);
        if (entry.ShownWall is not { } shownWall) entry.ShownWall = wall;
        else if (entry.WallBehind is { IsSpecial: false } && !shownWall.IsSpecial) throw new IsoException("There already are walls in this place!");
        else if (wall.IsSpecial)
        {
            if (shownWall.IsSpecial)
            {
                entry.ShownWall = entry.WallBehind;
                entry.WallBehind = null;
            }
            else entry = entry with { ShownWall = wall, WallBehind = shownWall.IsStatic ? entry.WallBehind : shownWall };
        }
        else if (wall.priority <= Priorities.OuterWalls && side is Rotation.East or Rotation.West
            && shownWall is { priority: Priorities.SpecialStaticOuter, isDoor: false }) entry.ShownWall = wall;
        else if (wall.priority < shownWall.priority) entry.WallBehind = wall;
        else entry = entry with { ShownWall = wall, WallBehind = shownWall };
        UpdateAndNotify(x, y, side);
    }

    /// <summary>
    /// Removes and returns the wall with this priority; null if there is none. If there is another wall behind it, that one is shown instead.
    /// </summary>
    public Wall? DeleteWall(int x, int y, Rotation side, Priorities priority) => DeleteMatchingWall(x, y, side, wall => wall.priority == priority);

    public Wall? DeleteStaticWall(int x, int y, Rotation side) => DeleteMatchingWall(x, y, side, static wall => wall.IsStatic);

    Wall? DeleteMatchingWall(int x, int y, Rotation side, Func<Wall, bool> matches)
    {
        ref var entry = ref GetSide(x, y, side);
        var shownWall = entry.ShownWall;
        var behind = entry.WallBehind;
        if (shownWall is not null && matches(shownWall)) entry = entry with { ShownWall = behind, WallBehind = null };
        else if (behind is not null && matches(behind)) { entry.WallBehind = null; return behind; }
        else return null;
        UpdateAndNotify(x, y, side);
        return shownWall;
    }

    /// <summary>
    /// Marks the place of a wall that will be built later, or removes the mark. People can't walk through a marked place, so the player can't
    /// build anything that would become unreachable once the wall is there.
    /// </summary>
    public void SetPlanned(int x, int y, Rotation side, bool isPlanned)
    {
        GetSide(x, y, side).PlannedWallCount += isPlanned ? 1 : -1;
        UpdateOpenSides(x, y, side);
    }

    void UpdateAndNotify(int x, int y, Rotation side)
    {
        UpdateOpenSides(x, y, side);
        Listeners.Notify(Changed, new Vector2i(x, y), side);
    }

    void UpdateOpenSides(int x, int y, Rotation side)
    {
        var isOpen = CheckWall(x, y, side, countDoors: true) && GetSide(x, y, side).PlannedWallCount == 0;
        var neighbour = new Vector2i(x, y) + side.ToTileOffset();
        SetOpen(x, y, side, isOpen);
        SetOpen(neighbour.x, neighbour.y, side.Opposite(), isOpen);
    }

    void SetOpen(int x, int y, Rotation side, bool isOpen)
    {
        if (!IsInBounds(x, y)) return;
        ref var sides = ref openSides[x * Height + y];
        sides = (byte)(isOpen ? sides | 1 << (int)side : sides & ~(1 << (int)side));
    }

    /// <summary>Returns the shape of the walls at the corner that a tile shares with its neighbours to the north and west.</summary>
    public CornerType GetCornerType(int x, int y)
    {
        bool hasNorth = this[x, y, Rotation.North] is not null, hasWest = this[x, y, Rotation.West] is not null,
            hasWestOfNorth = this[x + 1, y, Rotation.West] is not null, hasNorthOfWest = this[x, y + 1, Rotation.North] is not null;
        return (hasNorth, hasWest, hasWestOfNorth, hasNorthOfWest) switch
        {
            (true, true, true, true) => CornerType.quadruple,
            (true, true, false, true) => CornerType.tripleNoNorth,
            (true, false, true, true) => CornerType.tripleNoSouth,
            (true, true, true, false) => CornerType.tripleNoWest,
            (false, true, true, true) => CornerType.tripleNoEast,
            (true, true, false, false) => CornerType.cornerTop,
            (true, false, true, false) => CornerType.cornerLeft,
            (false, true, false, true) => CornerType.cornerRight,
            (false, false, true, true) => CornerType.cornerBotton,
            _ => CornerType.none,
        };
    }
}

public enum CornerType { cornerLeft, cornerRight, cornerTop, cornerBotton, tripleNoNorth, tripleNoSouth, tripleNoWest, tripleNoEast, quadruple, none }
