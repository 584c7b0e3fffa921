namespace Wendmoor.Platform.World;

/// <summary>
/// The floor of the map, one colour a tile. Tile (x, z) is centred on the world's point (x, 0, z); outside the map lies
/// a meadow in squares of two greens.
/// </summary>
public sealed class Ground
{
    Colour[] tiles = [];

    public int Width { get; private set; }
    public int Depth { get; private set; }
    public Colour Beyond { get; set; } = Colour.Hex(0xA9DC7C);
    public Colour BeyondDark { get; set; } = Colour.Hex(0xA1D674);

    /// <summary>A tile has a new colour.</summary>
    public event Action<int, int>? TileChanged;

    /// <summary>The whole map was laid anew.</summary>
    public event Action? Laid;

    public void Lay(int width, int depth, Func<int, int, Colour> colour)
    {
        (Width, Depth, tiles) = (width, depth, new Colour[width * depth]);
        for (var z = 0; z < depth; z++)
            for (var x = 0; x < width; x++) tiles[z * width + x] = colour(x, z);
        Laid?.Invoke();
    }

    public Colour this[int x, int z]
    {
        get => (uint)x < (uint)Width && (uint)z < (uint)Depth ? tiles[z * Width + x]
            : (x + z & 1) == 0 ? Beyond : BeyondDark;
        set
        {
            if ((uint)x >= (uint)Width || (uint)z >= (uint)Depth || tiles[z * Width + x] == value) return;
            tiles[z * Width + x] = value;
            TileChanged?.Invoke(x, z);
        }
    }
}
