using Wendmoor.Platform;

namespace Wendmoor.Art;

/// <summary>The colour of the meadows, which have large patches of lighter and darker green.</summary>
public static class Meadow
{
    public static Colour GetColour(int x, int z)
    {
        var wave = MathF.Sin(x * 0.37f + 1.4f * MathF.Sin(z * 0.19f)) + MathF.Sin(z * 0.31f - x * 0.11f + 1.1f * MathF.Sin(x * 0.23f));
        return Palette.Mix(Palette.GrassDark, Palette.GrassLight, 0.5f + 0.25f * wave);
    }
}
