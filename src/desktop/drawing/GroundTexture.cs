using System.Numerics;
using Raylib_cs;

namespace Wendmoor.Desktop.Drawing;

/// <summary>
/// The texture that gives the ground its structure. Each channel is for one kind of ground: lawn, rough ground, slabs or tiles. Values below one
/// half make the ground darker, and values above it make it lighter. The texture covers eight by eight tiles of the map and repeats without a
/// seam.
/// </summary>
sealed unsafe class GroundTexture : IDisposable
{
    const int TileSize = 64, Size = 8 * TileSize;

    readonly float[][] channels = [.. Enumerable.Range(0, 4).Select(static _ => new float[Size * Size])];
    uint randomState = 7;

    public GroundTexture()
    {
        DrawLawn(channels[0]);
        DrawRoughGround(channels[1]);
        DrawSlabs(channels[2]);
        DrawTiles(channels[3]);
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < pixels.Length; i++) pixels[i] = (byte)(Math.Clamp(0.5f + channels[i & 3][i >> 2], 0, 1) * 255);
        channels = [];
        fixed (byte* data = pixels) Texture = Rlgl.LoadTexture(data, Size, Size, PixelFormat.UncompressedR8G8B8A8, 1);
        var mipmaps = 1;
        Rlgl.GenTextureMipmaps(Texture, Size, Size, PixelFormat.UncompressedR8G8B8A8, &mipmaps);
        var texture = new Texture2D { Id = Texture, Mipmaps = mipmaps };
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        Raylib.SetTextureWrap(texture, TextureWrap.Repeat);
    }

    public uint Texture { get; }

    /// <summary>Returns a pseudo-random number between 0 and 1. The sequence is always the same.</summary>
    float GetNextRandom()
    {
        randomState = randomState * 1664525 + 1013904223;
        return (randomState >> 8) / (float)(1 << 24);
    }

    static ref float GetPixel(float[] channel, float x, float y) => ref channel[((int)MathF.Floor(y) & Size - 1) * Size + ((int)MathF.Floor(x) & Size - 1)];

    /// <summary>Draws tufts of three blades of grass each, which point upwards on the screen.</summary>
    void DrawLawn(float[] lawn)
    {
        for (var i = 0; i < 88; i++)
        {
            var x = GetNextRandom() * Size;
            var y = GetNextRandom() * Size;
            var size = 15 + 9 * GetNextRandom();
            for (var blade = -1; blade <= 1; blade++)
            {
                var direction = Vector2.Normalize(new Vector2(1 + blade * 0.42f, 1 - blade * 0.42f));
                for (var distance = 0f; distance < size * (blade == 0 ? 1 : 0.75f); distance += 0.5f)
                {
                    var width = 2.1f * (1 - distance / size);
                    for (var side = -width; side <= width; side += 0.5f)
                        GetPixel(lawn, x + blade * 2.5f + direction.X * distance + direction.Y * side,
                            y - blade * 2.5f + direction.Y * distance - direction.X * side) =
                            -0.20f + 0.44f * distance / size;
                }
            }
        }
    }

    void DrawRoughGround(float[] rough)
    {
        for (var i = 0; i < 5200; i++)
        {
            var x = GetNextRandom() * Size;
            var y = GetNextRandom() * Size;
            var tone = (GetNextRandom() - 0.55f) * 0.22f;
            for (var part = 0; part < 4; part++) GetPixel(rough, x + (part & 1), y + (part >> 1)) = tone;
        }
    }

    /// <summary>Draws two rows of slabs per tile of the map. Each row is offset by half a slab from the next.</summary>
    void DrawSlabs(float[] slabs)
    {
        const int slabHeight = TileSize / 2;
        for (var row = 0; row < Size / slabHeight; row++)
            for (var column = 0; column < Size / TileSize; column++)
                DrawSlab(slabs, column * TileSize + row % 2 * slabHeight, row * slabHeight, TileSize, slabHeight, (GetNextRandom() - 0.5f) * 0.13f,
                    jointWidth: 1.5f,
                    jointTone: -0.15f);
    }

    void DrawTiles(float[] tiles)
    {
        const int side = TileSize / 2;
        for (var row = 0; row < Size / side; row++)
            for (var column = 0; column < Size / side; column++)
                DrawSlab(tiles, column * side, row * side, side, side, (GetNextRandom() - 0.5f) * 0.03f, jointWidth: 0.8f, jointTone: -0.09f);
    }

    /// <summary>Draws one slab or tile with half of the joint around it. The edges that are farther from the viewer are lighter.</summary>
    static void DrawSlab(float[] channel, int x, int y, int width, int height, float tone, float jointWidth, float jointTone)
    {
        for (var i = 0; i < width; i++)
            for (var j = 0; j < height; j++)
            {
                var edge = MathF.Min(MathF.Min(i, j), MathF.Min(width - 1 - i, height - 1 - j)) + 0.5f;
                var isLit = i >= width - jointWidth * 2.5f || j >= height - jointWidth * 2.5f;
                GetPixel(channel, x + i, y + j) = edge < jointWidth ? jointTone : tone + (isLit ? 0.05f : 0);
            }
    }

    public void Dispose() => Rlgl.UnloadTexture(Texture);
}
