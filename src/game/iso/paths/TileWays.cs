namespace Wendmoor.IsoEngine;

/// <summary>
/// Where people may walk on a level, two bytes a tile. The main thread writes, the path worker reads at the same time: each tile
/// is read whole, so a search sees it either before or after a change.
/// </summary>
public sealed class TileWays
{
    // Bits 0 to 9 are the kinds of walk that the tile admits, by PathType.
    const ushort AllKinds = 0x3FF, Passable = 1 << 10, Closed = 1 << 11, Planned = 1 << 12, Spot = 1 << 13;

    readonly ushort[] tiles;
    int planned;

    public TileWays(int width, int height)
    {
        (Width, Height) = (width, height);
        tiles = new ushort[width * height];
        Array.Fill(tiles, (ushort)(AllKinds | Passable));
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The tile's number; tiles of one column follow each other.</summary>
    public int At(int x, int y) => x * Height + y;

    public bool IsPassable(int tile) => (tiles[tile] & Passable) != 0;
    public bool Admits(int tile, PathType kind) => (tiles[tile] & 1 << (int)kind) != 0;

    /// <summary>Passable and admits the kind, in one reading.</summary>
    public bool LetsPass(int tile, PathType kind)
    {
        var asked = Passable | 1 << (int)kind;
        return (tiles[tile] & asked) == asked;
    }

    /// <summary>Passable and not the place of a spot.</summary>
    public bool IsFree(int tile) => (tiles[tile] & (Passable | Spot)) == Passable;

    /// <summary>Closed to searches, whatever stands there.</summary>
    public bool IsClosed(int tile, bool alsoPlanned) => (tiles[tile] & (alsoPlanned ? Closed | Planned : Closed)) != 0;

    public void SetPassable(int tile, bool passable) => Set(tile, Passable, passable);
    public void SetSpot(int tile, bool isSpot) => Set(tile, Spot, isSpot);
    public void Close(int tile) => Set(tile, Closed, true);

    /// <summary>Restricts the tile to some kinds of walk; a tile that is restricted already stays as it is.</summary>
    public void Restrict(int tile, PathType[] kinds)
    {
        if (!Admits(tile, PathType.Default) || Array.IndexOf(kinds, PathType.Default) >= 0) return;
        var admitted = 0;
        foreach (var kind in kinds) admitted |= 1 << (int)kind;
        tiles[tile] = (ushort)(tiles[tile] & ~AllKinds | admitted);
    }

    /// <summary>Blocks or frees a rectangle for the placement checks alone; freeing leaves nothing blocked behind.</summary>
    public void Plan(Rectangle area, bool blocked)
    {
        for (var x = Math.Max(area.x, 0); x < Math.Min(area.x + area.xSize, Width); x++)
            for (var y = Math.Max(area.y, 0); y < Math.Min(area.y + area.ySize, Height); y++)
            {
                if ((tiles[At(x, y)] & Planned) != 0 == blocked) continue;
                Set(At(x, y), Planned, blocked);
                planned += blocked ? 1 : -1;
            }
        if (blocked || planned == 0) return;
        Log.Info("Error. disabledPassableTiles is bigger than 0. set all walkable");
        for (var tile = 0; tile < tiles.Length; tile++) Set(tile, Planned, false);
        planned = 0;
    }

    void Set(int tile, ushort bit, bool on) => tiles[tile] = (ushort)(on ? tiles[tile] | bit : tiles[tile] & ~bit);
}
