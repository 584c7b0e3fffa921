namespace Wendmoor.IsoEngine;

/// <summary>
/// Stores which tiles of a level people can walk on, in two bytes per tile. The path worker reads them while the main thread writes. Each tile is
/// read as a whole, so a search sees it either before or after a change.
/// </summary>
public sealed class PassabilityGrid
{
    // Bits 0 to 9 say which kinds of walk the tile allows. Their numbers are the values of PathType.
    const ushort AllPathTypes = 0x3FF, Passable = 1 << 10, Closed = 1 << 11, BlockedForCheck = 1 << 12, Spot = 1 << 13;

    readonly ushort[] tiles;
    int blockedForCheckCount;

    public PassabilityGrid(int width, int height)
    {
        (Width, Height) = (width, height);
        tiles = new ushort[width * height];
        Array.Fill(tiles, (ushort)(AllPathTypes | Passable));
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Returns the tile's index. The tiles of a column have consecutive indices.</summary>
    public int IndexOf(int x, int y) => x * Height + y;

    public bool IsPassable(int tile) => (tiles[tile] & Passable) != 0;
    public bool AllowsPathType(int tile, PathType kind) => (tiles[tile] & 1 << (int)kind) != 0;

    /// <summary>Whether the tile is passable and allows this kind of walk, checked with a single read.</summary>
    public bool CanPass(int tile, PathType kind)
    {
        var required = Passable | 1 << (int)kind;
        return (tiles[tile] & required) == required;
    }

    public bool IsFree(int tile) => (tiles[tile] & (Passable | Spot)) == Passable;

    /// <summary>
    /// Whether no path may enter the tile, whatever is on it. If <paramref name="forPlacementCheck"/> is set, this includes tiles that are only blocked
    /// for a placement check.
    /// </summary>
    public bool IsClosed(int tile, bool forPlacementCheck) => (tiles[tile] & (forPlacementCheck ? Closed | BlockedForCheck : Closed)) != 0;

    public void SetPassable(int tile, bool passable) => SetFlag(tile, Passable, passable);
    public void SetSpot(int tile, bool isSpot) => SetFlag(tile, Spot, isSpot);
    public void CloseTile(int tile) => SetFlag(tile, Closed, isSet: true);

    /// <summary>
    /// Restricts the tile to the given kinds of walk. Does nothing if they include <see cref="PathType.Default"/>, or if the tile is already
    /// restricted.
    /// </summary>
    public void RestrictPathTypes(int tile, PathType[] kinds)
    {
        if (!AllowsPathType(tile, PathType.Default) || Array.IndexOf(kinds, PathType.Default) >= 0) return;
        var allowed = 0;
        foreach (var kind in kinds) allowed |= 1 << (int)kind;
        tiles[tile] = (ushort)(tiles[tile] & ~AllPathTypes | allowed);
    }

    /// <summary>Blocks or frees a rectangle for placement checks only. Freeing one rectangle also frees all the others.</summary>
    public void SetBlockedForCheck(Rectangle area, bool blocked)
    {
        for (var x = Math.Max(area.x, 0); x < Math.Min(area.x + area.xSize, Width); x++)
            for (var y = Math.Max(area.y, 0); y < Math.Min(area.y + area.ySize, Height); y++)
            {
                if ((tiles[IndexOf(x, y)] & BlockedForCheck) != 0 == blocked) continue;
                SetFlag(IndexOf(x, y), BlockedForCheck, blocked);
                blockedForCheckCount += blocked ? 1 : -1;
            }
        if (blocked || blockedForCheckCount == 0) return;
        Log.Info("Error. disabledPassableTiles is bigger than 0. set all walkable");
        for (var tile = 0; tile < tiles.Length; tile++) SetFlag(tile, BlockedForCheck, isSet: false);
        blockedForCheckCount = 0;
    }

    void SetFlag(int tile, ushort bit, bool isSet) => tiles[tile] = (ushort)(isSet ? tiles[tile] | bit : tiles[tile] & ~bit);
}
