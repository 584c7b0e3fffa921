using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public static class OutdoorModels
{
    public static void RoundTree(ShapeBuilder m, float size, Colour darkColour, Colour mainColour, Colour lightColour)
    {
        m.Lathe(0, 0, 0, [(0.15f * size, 0), (0.09f * size, 0.14f * size), (0.075f * size, 0.75f * size)], Bark, sides: 6);
        m.AddSwaying(crown =>
        {
            crown.Ball(0.02f, 1.12f * size, 0, 0.56f * size, 0.50f * size, mainColour, sides: 10, rings: 6);
            crown.Ball(-0.26f * size, 0.98f * size, 0.22f * size, 0.36f * size, 0.32f * size, darkColour, sides: 8, rings: 5);
            crown.Ball(0.27f * size, 1.02f * size, -0.24f * size, 0.34f * size, 0.30f * size, darkColour, sides: 8, rings: 5);
            crown.Ball(-0.13f * size, 1.50f * size, -0.06f * size, 0.37f * size, 0.33f * size, lightColour, sides: 8, rings: 5);
        });
    }

    public static void Pine(ShapeBuilder m, float size)
    {
        m.Lathe(0, 0, 0, [(0.11f * size, 0), (0.09f * size, 0.4f * size)], Bark, sides: 6);
        foreach (var tier in (ReadOnlySpan<int>)[0, 1, 2])
        {
            var radius = (0.56f - tier * 0.13f) * size;
            var colour = Mix(LeafDark, LeafLight, tier * 0.3f);
            m.AddSwaying(crown => crown.Lathe(0, (0.34f + tier * 0.42f) * size, 0, [(radius * 0.72f, 0.03f), (radius, 0.05f), (radius * 0.5f, 0.34f * size), (0, 0.68f * size)], colour, sides: 9));
        }
    }

    public static void Bush(ShapeBuilder bush, Colour flower) => bush.AddSwaying(m =>
    {
        m.Ball(0, 0.20f, 0, 0.36f, 0.28f, Leaf, sides: 8, rings: 5);
        m.Ball(0.25f, 0.15f, -0.12f, 0.25f, 0.21f, LeafDark, sides: 7, rings: 5);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.05f + 2.4f);
            m.Ball(0.24f * cos, 0.34f + i % 2 * 0.08f, 0.24f * sin, 0.06f, 0.055f, WithVariableHue(flower), sides: 5, rings: 3);
        }
    });

    /// <summary>Adds a kerb that is one tile long and runs along z.</summary>
    public static void Kerb(ShapeBuilder m) => m.Box(0, -0.02f, 0, 0.12f, 0.09f, 1.0f, Palette.Kerb, bevel: 0);

    /// <summary>Adds one dash of the line in the middle of a street.</summary>
    public static void LaneMarking(ShapeBuilder m) => m.LevelRectangle(-0.06f, 0.012f, -0.42f, 0.12f, 0.84f, White);

    /// <summary>Adds a piece of hedge that is one tile long and runs along z.</summary>
    public static void Hedge(ShapeBuilder hedge, Colour flower) => hedge.AddSwaying(m =>
    {
        m.Box(0, 0, 0, 1.62f, 0.52f, 1.02f, LeafDark, bevel: 0.10f);
        foreach (var (x, z, size) in (ReadOnlySpan<(float, float, float)>)[(-0.44f, -0.24f, 0.42f), (0.40f, 0.22f, 0.44f), (-0.30f, 0.34f, 0.36f), (0.42f, -0.36f, 0.34f)])
            m.Ball(x, 0.46f, z, size, 0.20f, x < 0 ? Leaf : Mix(Leaf, LeafDark, 0.4f), sides: 8, rings: 4);
        foreach (var (x, y, z) in (ReadOnlySpan<(float, float, float)>)[(-0.78f, 0.34f, 0.10f), (-0.52f, 0.66f, -0.22f), (0.30f, 0.66f, 0.16f)]) m.Ball(x, y, z, 0.06f, 0.055f, WithVariableHue(flower), sides: 5, rings: 3);
    });

    public static void FlowerBed(ShapeBuilder m, Colour flower)
    {
        m.Box(0, -0.02f, 0, 1.8f, 0.17f, 0.8f, Stone, bevel: 0.04f);
        m.Box(0, 0, 0, 1.62f, 0.17f, 0.62f, Soil, bevel: 0);
        for (var i = 0; i < 10; i++)
        {
            var (x, z) = (-0.66f + i % 5 * 0.33f, i / 5 * 0.30f - 0.15f + i % 2 * 0.04f);
            m.Ball(x, 0.19f, z, 0.15f, 0.13f, Leaf, sides: 5, rings: 2);
            m.Ball(x, 0.36f, z, 0.10f, 0.09f, i % 3 == 0 ? White : WithVariableHue(flower), sides: 5, rings: 3);
        }
    }

    public static void ParkBench(ShapeBuilder m)
    {
        for (var i = 0; i < 3; i++) m.Box(0, 0.28f, -0.17f + i * 0.15f, 1.5f, 0.05f, 0.12f, Wood, bevel: 0.015f);
        for (var i = 0; i < 2; i++) m.Box(0, 0.42f + i * 0.15f, 0.24f, 1.5f, 0.11f, 0.05f, Wood, bevel: 0.015f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1]) m.Box(side * 0.62f, 0, 0.02f, 0.08f, 0.30f, 0.42f, SteelDark, bevel: 0.02f);
    }

    public static void Lamp(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.12f, 0.10f, SteelDark, sides: 7);
        m.Cylinder(0, 0.1f, 0, 0.06f, 1.55f, Steel, sides: 7, chamfer: 0);
        m.Ball(0, 1.78f, 0, 0.19f, 0.19f, Mix(Sun, White, 0.55f), sides: 8, rings: 6);
        m.Cylinder(0, 1.91f, 0, 0.12f, 0.07f, SteelDark, sides: 7);
    }

    public static void Ambulance(ShapeBuilder m)
    {
        foreach (var (x, z) in new[] { (-0.56f, -0.8f), (0.56f, -0.8f), (-0.56f, 0.75f), (0.56f, 0.75f) })
            m.PlaceGroup(Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(x + 0.1f, 0.22f, z), wheel =>
            {
                wheel.Lathe(0, 0, 0, [(0, 0), (0.20f, 0), (0.22f, 0.02f), (0.22f, 0.18f), (0.20f, 0.2f), (0, 0.2f)], Ink, sides: 10, smooth: false);
                wheel.Lathe(0, -0.01f, 0, [(0, 0), (0.10f, 0), (0.10f, 0.22f), (0, 0.22f)], Stone, sides: 8, smooth: false);
            });
        m.Box(0, 0.18f, 0.30f, 1.24f, 1.12f, 1.72f, White, bevel: 0.10f);
        m.Box(0, 0.18f, -0.88f, 1.18f, 0.46f, 0.78f, White, bevel: 0.10f);
        m.Box(0, 0.60f, -0.72f, 1.12f, 0.52f, 0.58f, Mix(Glass, Blue, 0.25f), bevel: 0.12f);
        m.Box(0, 0.42f, 0.02f, 1.28f, 0.16f, 2.36f, WithVariableHue(Coral), bevel: 0.03f);
        m.Box(0, 1.30f, -0.20f, 0.62f, 0.12f, 0.20f, Blue, bevel: 0.04f);
        m.Box(0, 0.20f, -1.28f, 1.0f, 0.12f, 0.06f, Steel, bevel: 0.02f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            m.Box(side * 0.40f, 0.40f, -1.27f, 0.20f, 0.12f, 0.05f, Sun, bevel: 0.02f);
            m.PlaceGroup(side * 0.61f, 0, 0.45f, degrees: 90, panel => Furniture.Cross(panel, 0, 0.88f, 0, 0.18f, Red));
        }
    }
}
