using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>What the ground is made of. It stands where the alpha of a tile's colour would be; nothing shines through the ground.</summary>
public enum Grain : byte { Lawn = 51, Rough = 102, Slabs = 153, Tiles = 204, None = 255 }

/// <summary>
/// The floor of the map, one colour a tile. Tile (x, z) is centred on the world's point (x, 0, z); outside the map lies
/// a meadow in squares of two greens, unless whoever lays the map knows better.
/// </summary>
public sealed class Ground
{
    Colour[] tiles = [];
    Func<int, int, Colour>? outside;

    public int Width { get; private set; }
    public int Depth { get; private set; }
    public Colour Beyond { get; set; } = Colour.Hex(0xA9DC7C);
    public Colour BeyondDark { get; set; } = Colour.Hex(0xA1D674);

    /// <summary>A tile has a new colour.</summary>
    public event Action<int, int>? TileChanged;

    /// <summary>The whole map was laid anew.</summary>
    public event Action? Laid;

    /// <param name="outside">What lies around the map, where nothing changes.</param>
    public void Lay(int width, int depth, Func<int, int, Colour> colour, Func<int, int, Colour>? outside = null)
    {
        spills.Clear();
        (Width, Depth, tiles, this.outside) = (width, depth, new Colour[width * depth], outside);
        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++) tiles[z * width + x] = colour(x, z);
        Listeners.Tell(Laid);
    }

    public static Grain GrainOf(Colour tile) => (Grain)tile.A;

    /// <summary>Within the map, tiles are laid in houses alone.</summary>
    public bool IsIndoors(int x, int z) =>
        (uint)x < (uint)Width && (uint)z < (uint)Depth && GrainOf(tiles[z * Width + x]) == Grain.Tiles;

    public Colour this[int x, int z]
    {
        get => (uint)x < (uint)Width && (uint)z < (uint)Depth ? tiles[z * Width + x]
            : outside?.Invoke(x, z) ?? ((x + z & 1) == 0 ? Beyond : BeyondDark);
        set
        {
            if ((uint)x >= (uint)Width || (uint)z >= (uint)Depth || tiles[z * Width + x] == value) return;
            tiles[z * Width + x] = value;
            Listeners.Tell(TileChanged, x, z);
        }
    }

    readonly List<Spill> spills = [];

    /// <summary>Paint that is still running. Whoever draws the ground draws it on top.</summary>
    public IReadOnlyList<Spill> Spills => spills;

    /// <summary>
    /// Paints tiles in new colours that run outwards from a point, like spilled paint. The tiles themselves change piece by piece where it
    /// has dried, for each change costs a new picture of the ground there. What is painted over meanwhile by somebody else keeps the last
    /// one's colour.
    /// </summary>
    /// <param name="speed">Tiles a second.</param>
    public Routine Spread(IReadOnlyList<(int X, int Z, Colour Colour)> tiles, Vector2 from, float speed = 6)
    {
        // Plain arrays and loops: the first can of a game would stutter while the runtime compiles anything cleverer.
        var (seen, isCovered) = ((Colour[])this.tiles.Clone(), new bool[this.tiles.Length]);
        foreach (var (x, z, _) in tiles) isCovered[z * Width + x] = true;
        foreach (var wet in spills) wet.Finish(this, seen, isCovered);
        spills.Clear();
        var painted = new Spill.Tile[tiles.Count];
        for (var i = 0; i < painted.Length; i++)
        {
            var (x, z, colour) = tiles[i];
            painted[i] = new Spill.Tile(x, z, this[x, z], seen[z * Width + x], colour);
        }
        var spill = new Spill(painted, from, speed);
        spills.Add(spill);
        return Routines.Run(Drying(spill));
    }

    IEnumerator<float> Drying(Spill spill)
    {
        while (spills.Contains(spill) && spill.DryNext(this)) yield return Routines.NextFrame;
        spills.Remove(spill);
    }
}
