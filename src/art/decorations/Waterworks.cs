using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Decorations with water in them.</summary>
static class Waterworks
{
    static readonly Colour Foam = Lighten(Water, 0.65f);

    public static readonly BuildableModel
        BirdBath = Decorations.CreateSmall(m =>
        {
            m.Lathe(0, 0, 0, [(0.26f, 0), (0.24f, 0.08f), (0.09f, 0.14f), (0.08f, 0.52f), (0.38f, 0.66f), (0.38f, 0.72f), (0.32f, 0.72f), (0.28f, 0.66f)], Stone, sides: 12, smooth: false);
            m.Water(water => water.Lathe(0, 0.68f, 0, [(0.32f, 0), (0, 0.001f)], Water, sides: 12, smooth: false));
            Bird(m, 0.20f, 0.72f, -0.12f, WithVariableHue(Blue));
        }),
        BubbleColumn = Decorations.CreateSmall(m =>
        {
            m.Cylinder(0, 0, 0, 0.36f, 0.20f, White, sides: 14);
            m.Cylinder(0, 0.20f, 0, 0.27f, 1.15f, WithVariableHue(Hex(0x8FD8F0)), sides: 14, chamfer: 0);
            m.Cylinder(0, 1.35f, 0, 0.34f, 0.14f, White, sides: 14);
        },
        [.. Enumerable.Range(0, 5).Select(i => new MovingPart(m => m.Ball(0, 0, 0, 0.05f + i % 3 * 0.015f, 0.06f, White, sides: 5, rings: 3),
            t => CreateTranslation(MathF.Sin(i * 2.1f) * 0.16f, 0.28f + (t * 0.35f + i * 0.21f) % 1 * 1.02f, -0.25f + MathF.Abs(MathF.Sin(i * 2.1f)) * 0.06f)))]),
        FishTank = Decorations.CreateLong(m =>
        {
            m.Box(0, 0, 0, 1.70f, 0.42f, 0.58f, Wood, bevel: 0.04f);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.42f, 0.07f, -0.28f, 0.74f, 0.28f, 0.04f, WoodDark, bevel: 0.02f);
            m.Box(0, 0.42f, 0, 1.60f, 0.62f, 0.48f, Hex(0x9ADFF5), bevel: 0);
            m.Box(0, 0.42f, 0, 1.62f, 0.09f, 0.50f, Sun, bevel: 0);
            m.Box(0, 1.02f, 0, 1.68f, 0.08f, 0.56f, White, bevel: 0.02f);
            for (var i = 0; i < 3; i++) m.Ball(-0.58f + i * 0.5f, 0.62f, -0.25f, 0.05f, 0.15f + i % 2 * 0.05f, Leaf, sides: 4, rings: 3);
        },
        Fish(Orange, 0.76f, 0.50f, speed: 0.9f), Fish(Coral, 0.88f, -0.10f, speed: 0.7f)),
        Pond = Decorations.CreateLarge(m =>
        {
            PondBasin(m);
            foreach (var (x, z) in new[] { (-0.7f, 0.3f), (0.4f, 0.7f), (0.7f, -0.4f) }) m.Cylinder(x, 0.10f, z, 0.20f, 0.02f, Leaf, sides: 8, chamfer: 0);
            m.Ball(0.42f, 0.17f, 0.7f, 0.10f, 0.07f, WithVariableHue(Pink), sides: 6, rings: 3);
            Reeds(m, -1.05f, 0.85f);
        },
        Duck(phase: 0, 0.55f, 1), Duck(phase: 1.1f, 0.55f, 0.66f), Duck(phase: 1.7f, 0.55f, 0.6f)),
        OvergrownPond = Decorations.CreateLarge(m =>
        {
            PondBasin(m, Hex(0x8FC79A));
            for (var i = 0; i < 9; i++) m.Ball(MathF.Sin(i * 2.2f) * 0.75f, 0.10f, MathF.Cos(i * 2.9f) * 0.75f, 0.22f, 0.07f, i % 2 == 0 ? LeafDark : Hex(0x93AE62), sides: 7, rings: 3);
            foreach (var (x, z) in new[] { (-1.05f, 0.85f), (0.95f, 0.95f), (1.10f, -0.55f), (-0.75f, -1.05f), (0.1f, 0.5f) }) Reeds(m, x, z);
            m.RotatedZ(0.1f, 0.02f, -0.5f, degrees: 70, plank => plank.Box(0, 0, 0, 0.20f, 0.95f, 0.09f, Bark, bevel: 0.02f));
        }),
        FrogFountain = Decorations.CreateMedium(m =>
        {
            RoundBasin(m, 0.90f);
            m.Ball(0, 0.34f, 0.05f, 0.38f, 0.10f, Leaf, sides: 10, rings: 3);
            m.Ball(0, 0.62f, 0.08f, 0.34f, 0.28f, Green, sides: 10, rings: 6);
            m.Ball(0, 0.80f, -0.10f, 0.30f, 0.20f, Green, sides: 10, rings: 6);
            m.Ball(0, 0.56f, -0.16f, 0.24f, 0.20f, Lighten(LeafLight), sides: 8, rings: 5);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Ball(side * 0.17f, 0.99f, -0.12f, 0.10f, 0.10f, Green, sides: 7, rings: 5);
                m.Ball(side * 0.18f, 1.00f, -0.20f, 0.055f, 0.06f, Ink, sides: 5, rings: 3);
                m.Ball(side * 0.34f, 0.46f, 0.02f, 0.16f, 0.16f, Green, sides: 7, rings: 4);
            }
        }, Jet(0, 0.82f, -0.40f)),
        CrystalFountain = Decorations.CreateMedium(m =>
        {
            RoundBasin(m, 0.92f);
            foreach (var (x, z, size, tilt) in new[] { (0f, 0.05f, 1f, 0f), (-0.34f, 0.14f, 0.62f, 16f), (0.34f, 0.08f, 0.70f, -14f), (0.05f, -0.32f, 0.5f, 4f), (0f, 0.40f, 0.7f, -5f) })
                m.RotatedZ(x, 0.2f, z, tilt, crystal => crystal.Gem(0, 0, 0, [(0.13f * size, 0), (0.21f * size, 0.95f * size), (0, 1.35f * size)], Hex(0x8C7BE0), Hex(0xE0D8FF), sides: 6));
        }, Jet(-0.50f, 0.42f, -0.40f), Jet(0.52f, 0.42f, -0.36f)),
        Waterfall = Decorations.CreateMedium(m =>
        {
            RoundBasin(m, 0.92f);
            foreach (var (x, y, z, size) in new[] { (-0.38f, 0.30f, 0.42f, 0.46f), (0.38f, 0.30f, 0.44f, 0.44f), (0f, 0.50f, 0.55f, 0.50f), (-0.22f, 1.00f, 0.52f, 0.40f), (0.26f, 1.05f, 0.54f, 0.38f), (0f, 1.42f, 0.58f, 0.30f) })
                m.Ball(x, y, z, size, size * 0.8f, x < 0 ? Stone : Hex(0xC6CBD7), sides: 7, rings: 5);
            for (var i = 0; i < 4; i++) m.Box(-0.21f + i * 0.14f, 0.26f, 0.04f, 0.13f, 1.15f - i % 2 * 0.06f, 0.08f, i % 2 == 0 ? Water : Foam, bevel: 0.02f);
            m.Box(0, 1.32f, 0.25f, 0.54f, 0.08f, 0.44f, Water, bevel: 0.02f);
            foreach (var (x, y) in new[] { (-0.62f, 0.62f), (0.62f, 0.66f), (0.34f, 1.42f) }) m.Ball(x, y, 0.20f, 0.17f, 0.15f, Leaf, sides: 6, rings: 4);
        },
        [.. Enumerable.Range(0, 3).Select(i => new MovingPart(m => m.Ball(0, 0, 0, 0.10f, 0.07f, White, sides: 6, rings: 3), MoveUpAndDown(-0.20f + i * 0.20f, 0.26f, -0.10f, height: 0.09f, speed: 5 + i)))]);

    internal static void Bird(ShapeBuilder m, float x, float y, float z, Colour colour)
    {
        m.Ball(x, y + 0.09f, z, 0.09f, 0.08f, colour, sides: 7, rings: 4);
        m.Ball(x - 0.05f, y + 0.18f, z - 0.04f, 0.065f, 0.065f, colour, sides: 6, rings: 4);
        m.Box(x - 0.10f, y + 0.16f, z - 0.08f, 0.06f, 0.03f, 0.04f, Sun, bevel: 0);
        m.Box(x + 0.10f, y + 0.11f, z + 0.02f, 0.10f, 0.03f, 0.05f, colour, bevel: 0);
    }

    static void RoundBasin(ShapeBuilder m, float radius)
    {
        m.Lathe(0, 0, 0, [(radius, 0), (radius, 0.26f), (radius - 0.06f, 0.32f), (radius - 0.15f, 0.32f), (radius - 0.19f, 0.20f)], Stone, sides: 16, smooth: false);
        m.Water(water => water.Lathe(0, 0.21f, 0, [(radius - 0.16f, 0), (0, 0.001f)], Water, sides: 16, smooth: false));
    }

    static void PondBasin(ShapeBuilder m, Colour? water = null)
    {
        m.Water(pool => pool.Lathe(0, 0.075f, 0, [(1.20f, 0), (0, 0.001f)], water ?? Water, sides: 16, smooth: false));
        for (var i = 0; i < 15; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 15);
            m.Ball(sin * 1.22f, 0.04f, cos * 1.22f, 0.24f + i % 3 * 0.02f, 0.14f, i % 2 == 0 ? Stone : Hex(0xC6CBD7), sides: 7, rings: 4);
        }
    }

    static void Reeds(ShapeBuilder m, float x, float z)
    {
        for (var i = 0; i < 4; i++)
        {
            var reedX = x + i * 0.10f - 0.15f;
            var height = 0.55f + i * 5 % 3 * 0.14f;
            m.Cylinder(reedX, 0.02f, z + i % 2 * 0.10f, 0.02f, height, Green, sides: 4, chamfer: 0);
            m.Cylinder(reedX, height - 0.06f, z + i % 2 * 0.10f, 0.045f, 0.20f, Bark, sides: 6, chamfer: 0.02f);
        }
    }

    static MovingPart Fish(Colour colour, float y, float x, float speed) => new(m =>
    {
        m.Ball(0, 0, 0, 0.11f, 0.075f, colour, sides: 7, rings: 4);
        m.Box(0.13f, -0.06f, 0, 0.07f, 0.12f, 0.03f, Lighten(colour), bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(-0.06f, 0.02f, side * 0.085f, 0.018f, 0.02f, Ink, sides: 4, rings: 2);
    }, t => CreateRotationY(MathF.Cos(t * speed) < 0 ? 0 : MathF.PI) * CreateTranslation(MathF.Sin(t * speed + x) * 0.52f, y, -0.25f));

    static MovingPart Duck(float phase, float distance, float size) => new(m =>
    {
        m.Ball(0, 0.09f, 0, 0.17f, 0.11f, Sun, sides: 8, rings: 5);
        m.Ball(0, 0.27f, -0.12f, 0.10f, 0.10f, Sun, sides: 7, rings: 5);
        m.Box(0, 0.23f, -0.23f, 0.10f, 0.035f, 0.10f, Orange, bevel: 0);
        m.RotatedX(0, 0.12f, 0.15f, degrees: 35, tail => tail.Box(0, 0, 0, 0.10f, 0.12f, 0.05f, Sun, bevel: 0.01f));
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.07f, 0.30f, -0.19f, 0.018f, 0.025f, Ink, sides: 4, rings: 2);
    }, t => CreateScale(size) * CreateTranslation(distance, 0.08f + MathF.Sin(t * 3 + phase) * 0.01f, 0) * CreateRotationY(t * 0.35f - phase * 0.6f));

    static MovingPart Jet(float x, float y, float z) => new(m =>
    {
        m.Lathe(0, 0, 0, [(0.05f, 0), (0.035f, 0.20f), (0.09f, 0.34f), (0, 0.40f)], Foam, sides: 7);
    }, t => CreateScale(1, 0.85f + MathF.Sin(t * 6 + x * 5) * 0.15f, 1) * CreateTranslation(x, y, z));
}
