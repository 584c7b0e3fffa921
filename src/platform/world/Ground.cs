using System.Numerics;

namespace Wendmoor.Platform.World;

/// <summary>
/// The floor of the map, one colour a tile. Tile (x, z) is centred on the world's point (x, 0, z); outside the map lies
/// a meadow in squares of two greens, unless whoever lays the map knows better.
/// </summary>
public sealed class Ground
{
    const float TileBlendsPerSecond = 4;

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
        (Width, Depth, tiles, this.outside) = (width, depth, new Colour[width * depth], outside);
        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++) tiles[z * width + x] = colour(x, z);
        Laid?.Invoke();
    }

    public Colour this[int x, int z]
    {
        get => (uint)x < (uint)Width && (uint)z < (uint)Depth ? tiles[z * Width + x]
            : outside?.Invoke(x, z) ?? ((x + z & 1) == 0 ? Beyond : BeyondDark);
        set
        {
            if ((uint)x >= (uint)Width || (uint)z >= (uint)Depth || tiles[z * Width + x] == value) return;
            tiles[z * Width + x] = value;
            TileChanged?.Invoke(x, z);
        }
    }

    /// <summary>
    /// Paints tiles in new colours that run outwards from a point, like spilled paint; each tile blends over as the front passes.
    /// What is painted over meanwhile by somebody else keeps the last one's colour.
    /// </summary>
    /// <param name="speed">Tiles a second.</param>
    public Routine Spread(IReadOnlyList<(int X, int Z, Colour Colour)> tiles, Vector2 from, float speed = 6) =>
        Routines.Run(Spreading(tiles, from, speed));

    IEnumerator<float> Spreading(IReadOnlyList<(int X, int Z, Colour Colour)> tiles, Vector2 from, float speed)
    {
        var (start, clock) = (Engine.Current.Clock.Time, Engine.Current.Clock);
        var before = tiles.Select(tile => this[tile.X, tile.Z]).ToArray();
        var shown = before.ToArray();
        for (var isDone = false; !isDone;)
        {
            isDone = true;
            for (var i = 0; i < tiles.Count; i++)
            {
                var (x, z, colour) = tiles[i];
                if (this[x, z] != shown[i]) continue;
                var share = (clock.Time - start - Vector2.Distance(from, new Vector2(x, z)) / speed) * TileBlendsPerSecond;
                isDone &= share >= 1;
                this[x, z] = shown[i] = Colour.Mix(before[i], colour, share);
            }
            if (!isDone) yield return Routines.NextFrame;
        }
    }
}
