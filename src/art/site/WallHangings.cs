using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The decorations on the long walls of halls, such as clocks and pictures. Each is modelled for a wall whose surface is at z = 0 and faces −z.
/// </summary>
public static class WallHangings
{
    public const int KindCount = 5;

    /// <param name="kind">Which decoration to add, from 1 to <see cref="KindCount"/>.</param>
    public static void Add(ShapeBuilder m, int kind)
    {
        switch (kind)
        {
            case 1:
                m.Disc(0, 0.98f, -0.02f, 0.24f, 0.07f, Sea, sides: 16);
                m.Disc(0, 0.98f, -0.05f, 0.20f, 0.05f, White, sides: 16);
                m.Plate(0, 0.97f, -0.09f, 0.035f, 0.14f, Ink);
                m.Plate(0.055f, 0.965f, -0.09f, 0.11f, 0.035f, Ink);
                break;
            case 2:
                Frame(m, 0, 0.96f, 0.72f);
                m.Plate(0, 0.76f, -0.05f, 0.84f, 0.60f, Lighten(Water, 0.3f));
                m.Extrusion(0.18f, 0.80f, -0.055f, [new(-0.22f, 0), new(0.22f, 0), new(0, 0.30f)], 0.01f, Lighten(Violet, 0.3f), bevel: 0);
                m.Extrusion(-0.12f, 0.80f, -0.065f, [new(-0.28f, 0), new(0.28f, 0), new(0, 0.24f)], 0.01f, Mint, bevel: 0);
                m.Plate(0, 0.76f, -0.075f, 0.84f, 0.10f, Green);
                m.Disc(0.27f, 1.22f, -0.055f, 0.07f, 0.01f, Sun, sides: 10);
                break;
            case 3:
                foreach (var side in CommonShapes.PlusMinusOne) Frame(m, side * 0.34f, 0.50f, 0.66f);
                m.Plate(-0.34f, 0.77f, -0.05f, 0.40f, 0.56f, Lighten(Coral, 0.55f));
                m.Extrusion(-0.34f, 1.05f, -0.06f, CommonShapes.Scaled(CommonShapes.Heart, 0.14f), 0.02f, Coral, bevel: 0);
                m.Plate(0.34f, 0.77f, -0.05f, 0.40f, 0.56f, Lighten(Sea, 0.55f));
                m.Extrusion(0.34f, 1.05f, -0.06f, CommonShapes.Scaled(HouseParts.Cross, 0.13f), 0.02f, Sea, bevel: 0);
                break;
            case 4:
                m.Box(0, 0.68f, 0, 1.20f, 0.70f, 0.07f, WoodDark, bevel: 0.02f);
                m.Plate(0, 0.73f, -0.045f, 1.08f, 0.59f, Lighten(Wood, 0.3f));
                foreach (var (x, y, colour) in (ReadOnlySpan<(float, float, Colour)>)[(-0.36f, 1.00f, White), (-0.30f, 0.78f, Pink), (-0.02f, 0.94f, Sun), (0.06f, 0.77f, White), (0.32f, 1.02f, Mint), (0.38f, 0.80f, Blue)])
                    m.Plate(x, y, -0.055f, 0.24f, 0.20f, Lighten(colour, 0.35f));
                break;
            case 5:
                m.Box(0, 0.78f, -0.10f, 0.90f, 0.05f, 0.22f, Wood, bevel: 0.01f);
                foreach (var x in (ReadOnlySpan<float>)[-0.28f, 0.02f, 0.30f])
                {
                    m.Lathe(x, 0.83f, -0.10f, [(0.07f, 0), (0.095f, 0.13f)], x > 0.1f ? Sun : x < -0.1f ? Coral : White, sides: 8);
                    m.Ball(x, 1.02f, -0.10f, 0.12f, 0.12f, x is > 0 and < 0.1f ? LeafLight : Leaf, sides: 7, rings: 4);
                }
                m.Ball(0.36f, 0.86f, -0.19f, 0.07f, 0.11f, Leaf, sides: 5, rings: 4);
                break;
        }
    }

    static void Frame(ShapeBuilder m, float x, float width, float height) => m.Box(x, 1.05f - height / 2, 0, width, height, 0.07f, Trim, bevel: 0.02f);
}
