using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// The material of the ground. It is stored in the alpha channel of a tile's colour, which isn't needed for transparency because the ground is
/// always opaque.
/// </summary>
public enum GroundMaterial : byte { Lawn = 51, Rough = 102, Slabs = 153, Tiles = 204, None = 255 }

/// <summary>
/// The floor of the map, with one colour per tile. Tile (x, z) is centred on the point (x, 0, z) in the world. Around the map there is a meadow
/// chequered in two greens, unless <see cref="ReplaceTiles"/> is given other colours for it.
/// </summary>
public sealed class Ground
{
    Colour[] tiles = [];
    Func<int, int, Colour>? outside;

    public int Width { get; private set; }
    public int Depth { get; private set; }
    public Colour OutsideColour { get; set; } = Colour.Hex(0xA9DC7C);
    public Colour OutsideColourDark { get; set; } = Colour.Hex(0xA1D674);

    public event Action<int, int>? TileChanged;

    public event Action? TilesReplaced;

    /// <param name="outside">The colours of the tiles around the map. They must never change. If null, there is a chequered meadow.</param>
    public void ReplaceTiles(int width, int depth, Func<int, int, Colour> colour, Func<int, int, Colour>? outside = null)
    {
        spills.Clear();
        Width = width;
        Depth = depth;
        tiles = new Colour[width * depth];
        this.outside = outside;
        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++) tiles[z * width + x] = colour(x, z);
        Listeners.Notify(TilesReplaced);
    }

    public static GroundMaterial GetMaterial(Colour tile) => (GroundMaterial)tile.A;

    /// <summary>Whether the tile is indoors, which is the case if it has a tiled floor.</summary>
    public bool IsIndoors(int x, int z) =>
        (uint)x < (uint)Width && (uint)z < (uint)Depth && GetMaterial(tiles[z * Width + x]) == GroundMaterial.Tiles;

    public Colour this[int x, int z]
    {
        get => (uint)x < (uint)Width && (uint)z < (uint)Depth ? tiles[z * Width + x]
            : outside?.Invoke(x, z) ?? ((x + z & 1) == 0 ? OutsideColour : OutsideColourDark);
        set
        {
            if ((uint)x >= (uint)Width || (uint)z >= (uint)Depth || tiles[z * Width + x] == value) return;
            tiles[z * Width + x] = value;
            Listeners.Notify(TileChanged, x, z);
        }
    }

    readonly List<PaintSpill> spills = [];

    /// <summary>Patches of fresh paint, which are drawn on top of the ground until they are dry.</summary>
    public IReadOnlyList<PaintSpill> Spills => spills;

    /// <summary>
    /// Gives tiles new colours, which spread from a point like spilled paint. The paint is first drawn on top of the ground. The tiles themselves
    /// change colour later, one section of the map after another, because each changed section must be redrawn. If something else changes a
    /// tile's colour in the meantime, the tile keeps that colour.
    /// </summary>
    /// <param name="speed">In tiles per second.</param>
    public Routine SpreadPaint(IReadOnlyList<(int X, int Z, Colour Colour)> tiles, Vector2 from, float speed = 6)
    {
        // This code uses plain arrays and loops, which compile quickly. Otherwise, the game would stutter when the player first uses paint.
        var visibleColours = (Colour[])this.tiles.Clone();
        var isCovered = new bool[this.tiles.Length];
        foreach (var (x, z, _) in tiles) isCovered[z * Width + x] = true;
        foreach (var spill in spills) spill.Finish(this, visibleColours, isCovered);
        spills.Clear();
        var painted = new PaintSpill.Tile[tiles.Count];
        for (var i = 0; i < painted.Length; i++)
        {
            var (x, z, colour) = tiles[i];
            painted[i] = new PaintSpill.Tile(x, z, this[x, z], visibleColours[z * Width + x], colour);
        }
        var newSpill = new PaintSpill(painted, from, speed);
        spills.Add(newSpill);
        return Routines.Run(DryPaint(newSpill));
    }

    IEnumerator<float> DryPaint(PaintSpill spill)
    {
        while (spills.Contains(spill) && spill.DryNextSection(this)) yield return Routines.NextFrame;
        spills.Remove(spill);
    }
}
