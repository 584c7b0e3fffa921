using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The patterns that are painted on walls. They consist of so few triangles that hundreds of tiles can have them.</summary>
static class WallPatterns
{
    const float Bottom = 0.36f;

    public static void Paint(ShapeBuilder m, RoomStyle style, int length, float height, float front, bool hasWindows)
    {
        var patternHeight = height - Bottom - 0.04f;
        var pale = Lighten(style.Wall, 0.55f);
        var strongColour = Mix(style.Wall, style.Accent, 0.55f);
        for (var tile = 0; tile < length; tile++)
        {
            var x = tile + 0.5f - length / 2f;
            switch (style.Pattern)
            {
                case WallPattern.Flowers when !hasWindows:
                    var y = Bottom + patternHeight * (tile % 2 == 0 ? 0.34f : 0.62f);
                    foreach (var (right, up) in (ReadOnlySpan<(float, float)>)[(-1, 0), (1, 0), (0, -1), (0, 1)]) m.Ball(x + right * 0.085f, y + up * 0.085f, -front, 0.078f, 0.078f, strongColour, sides: 5, rings: 2);
                    m.Ball(x, y, -front - 0.03f, 0.052f, 0.052f, style.Accent == Sun ? Orange : Sun, sides: 5, rings: 2);
                    break;
                case WallPattern.Dots:
                    m.Ball(x - 0.25f, Bottom + patternHeight * 0.35f, -front + 0.02f, 0.065f, 0.065f, tile % 2 == 0 ? Coral : Mint, sides: 6, rings: 2);
                    m.Ball(x + 0.25f, Bottom + patternHeight * 0.68f, -front + 0.02f, 0.065f, 0.065f, tile % 2 == 0 ? Blue : Sun, sides: 6, rings: 2);
                    break;
                case WallPattern.Stripes:
                    m.Box(x, Bottom, -front, 0.34f, patternHeight, 0.02f, pale, bevel: 0);
                    break;
                case WallPattern.Bricks:
                    for (var row = 0; row < (int)(patternHeight / 0.17f); row++)
                        if ((row + tile) % 2 == 0) m.Box(x + row % 3 * 0.14f - 0.14f, Bottom + row * 0.17f, -front, 0.40f, 0.12f, 0.02f, row % 2 == 0 ? strongColour : pale, bevel: 0);
                    break;
                case WallPattern.Planks:
                    m.Box(x, Bottom + patternHeight * 0.30f, -front, 0.98f, 0.13f, 0.04f, tile % 2 == 0 ? Sun : Ink, bevel: 0);
                    break;
                case WallPattern.Tiles:
                    m.Box(x, Bottom + patternHeight * (tile % 2 == 0 ? 0.08f : 0.52f), -front, 0.44f, patternHeight * 0.38f, 0.02f, pale, bevel: 0);
                    break;
                case WallPattern.Glass:
                    m.Box(x, 0.06f, -front, 0.88f, height - 0.12f, 0.05f, tile % 2 == 0 ? Glass : Lighten(Glass, 0.3f), bevel: 0);
                    break;
            }
        }
    }
}
