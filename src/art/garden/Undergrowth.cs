using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Flowers, grass, stones and the like, which are scattered between the trees.</summary>
public static class Undergrowth
{
    public static IReadOnlyList<Action<ShapeBuilder>> Kinds { get; } =
    [
        m => Flowers(m, White, Sun, seed: 1), m => Flowers(m, Pink, White, seed: 2), m => Flowers(m, Sun, Orange, seed: 3), m => Flowers(m, Violet, Sun, seed: 4),
        Tussock, Rocks, Mushrooms, Tussock, Stump,
    ];

    static void Flowers(ShapeBuilder meadow, Colour petals, Colour centre, int seed) => meadow.AddSwaying(m =>
    {
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + seed);
            var (distance, height) = (0.15f * MathF.Sqrt(i) + 0.02f, 0.08f + (i * 5 + seed) % 4 * 0.025f);
            m.Lathe(distance * cos, 0, distance * sin, [(0.09f, 0), (0.02f, height)], Leaf, sides: 4);
            m.Lathe(distance * cos, height, distance * sin, [(0.03f, -0.02f), (0.10f, 0.02f), (0.03f, 0.035f)], petals, sides: 6);
            m.Lathe(distance * cos, height + 0.03f, distance * sin, [(0.045f, 0), (0, 0.03f)], centre, sides: 4);
        }
    });

    static void Tussock(ShapeBuilder m) => m.AddSwaying(grass =>
    {
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            grass.RotatedZ(0.10f * cos, 0, 0.10f * sin, degrees: -24 * cos, blade => blade.RotatedX(0, 0, 0, degrees: 20 * sin, b => b.Lathe(0, 0, 0, [(0.045f, 0), (0.03f, 0.16f), (0, 0.30f + i % 3 * 0.07f)], i % 2 == 0 ? LeafDark : Leaf, sides: 4)));
        }
    });

    static void Rocks(ShapeBuilder m)
    {
        m.Ball(0, 0.08f, 0, 0.24f, 0.17f, Stone, sides: 7, rings: 4);
        m.Ball(0.24f, 0.04f, -0.12f, 0.14f, 0.11f, Steel, sides: 6, rings: 4);
        m.Ball(-0.16f, 0.02f, -0.20f, 0.09f, 0.08f, Stone, sides: 5, rings: 3);
        m.Ball(-0.05f, 0.19f, 0.02f, 0.13f, 0.07f, Leaf, sides: 6, rings: 3);
    }

    static void Mushrooms(ShapeBuilder m)
    {
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(0, 0, 1.3f), (0.26f, -0.12f, 0.85f), (-0.15f, -0.22f, 0.65f)])
        {
            m.Cylinder(x, 0, z, 0.045f * size, 0.16f * size, Cream, sides: 6, chamfer: 0);
            m.Lathe(x, 0.13f * size, z, [(0.02f, 0), (0.15f * size, 0.01f), (0.11f * size, 0.09f * size), (0, 0.13f * size)], Red, sides: 8);
            m.Ball(x - 0.05f * size, 0.23f * size, z - 0.06f * size, 0.03f * size, 0.02f * size, White, sides: 4, rings: 2);
            m.Ball(x + 0.06f * size, 0.22f * size, z - 0.05f * size, 0.025f * size, 0.02f * size, White, sides: 4, rings: 2);
        }
    }

    static void Stump(ShapeBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.30f, 0), (0.21f, 0.08f), (0.20f, 0.26f)], Bark, sides: 9);
        m.Cylinder(0, 0.24f, 0, 0.20f, 0.03f, Wood, sides: 9, chamfer: 0);
        m.Cylinder(0, 0.25f, 0, 0.11f, 0.025f, WoodDark, sides: 8, chamfer: 0);
        m.Ball(-0.22f, 0.05f, -0.14f, 0.13f, 0.09f, Leaf, sides: 6, rings: 3);
    }
}
