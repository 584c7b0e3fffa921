using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Small buildings for the grounds, and clutter such as weeds, stumps and crates.</summary>
static class BuildingsAndClutter
{
    public static readonly BuildableModel
        MoonGate = Decorations.CreateMedium(m =>
        {
            m.Hoop(0, 0.92f, 0, 0.95f, 0.26f, White, sides: 22);
            m.Hoop(0, 0.92f, -0.10f, 0.76f, 0.10f, WithVariableHue(Red), sides: 22);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Box(side * 0.62f, 0, 0, 0.56f, 0.30f, 0.34f, Stone, bevel: 0.04f);
                m.Ball(side * 0.72f, 0.30f, -0.28f, 0.22f, 0.19f, Leaf, sides: 7, rings: 4);
            }
            m.Box(0, 1.84f, 0, 0.90f, 0.10f, 0.50f, WithVariableHue(Red), bevel: 0.04f);
            m.Box(0, -0.02f, 0, 0.70f, 0.05f, 1.80f, Paving, bevel: 0);
        }),
        ClockTower = Decorations.CreateMedium(m =>
        {
            m.Box(0, 0, 0, 1.46f, 0.20f, 1.46f, Stone, bevel: 0.04f);
            m.Box(0, 0.20f, 0, 1.04f, 1.70f, 1.04f, Cream, bevel: 0.04f);
            foreach (var y in (ReadOnlySpan<float>)[0.20f, 1.10f]) m.Box(0, y, 0, 1.12f, 0.09f, 1.12f, WithVariableHue(Coral), bevel: 0.02f);
            m.Box(0, 0.28f, -0.52f, 0.36f, 0.60f, 0.05f, WoodDark, bevel: 0.02f);
            m.Box(0, 1.88f, 0, 1.22f, 0.12f, 1.22f, White, bevel: 0.04f);
            m.PlaceGroup(0, 2.0f, 0, degrees: 45, roof => roof.Lathe(0, 0, 0, [(0.92f, 0), (0.34f, 0.52f), (0, 0.95f)], WithVariableHue(Coral), sides: 4, smooth: false));
            m.Ball(0, 2.98f, 0, 0.07f, 0.07f, Gold, sides: 6, rings: 4);
            for (var face = 0; face < 4; face++) m.PlaceGroup(0, 0, 0, degrees: face * 90, f =>
            {
                f.Disc(0, 1.52f, -0.52f, 0.34f, 0.06f, Gold, sides: 16);
                f.Disc(0, 1.52f, -0.55f, 0.28f, 0.05f, White, sides: 16);
            });
        },
        [.. Enumerable.Range(0, 4).SelectMany(face => new[] { ClockHand(degrees: face * 90, length: 0.20f, speed: 0.9f), ClockHand(degrees: face * 90, length: 0.13f, speed: 0.12f) })]),
        TeaHouse = Decorations.CreateLarge(m =>
        {
            m.Cylinder(0, 0, 0, 1.36f, 0.16f, Wood, sides: 8);
            m.Cylinder(0, 0.16f, 0, 1.22f, 0.02f, Hex(0xF7D9A8), sides: 8, chamfer: 0);
            for (var i = 0; i < 8; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
                m.Cylinder(sin * 1.16f, 0.16f, cos * 1.16f, 0.06f, 1.30f, White, sides: 6, chamfer: 0);
            }
            // The front and the right side have no railings.
            foreach (var degrees in (ReadOnlySpan<float>)[90, 135, 180, 225]) m.PlaceGroup(0, 0, 0, degrees, side =>
            {
                side.Box(0, 0.52f, -1.08f, 0.86f, 0.06f, 0.06f, White, bevel: 0);
                for (var i = 0; i < 4; i++) side.Box(-0.30f + i * 0.2f, 0.16f, -1.08f, 0.04f, 0.38f, 0.04f, White, bevel: 0);
            });
            m.Lathe(0, 1.44f, 0, [(1.46f, 0), (1.36f, 0.08f), (0.50f, 0.62f), (0.46f, 0.72f)], WithVariableHue(Mint), sides: 8, smooth: false);
            m.Lathe(0, 2.14f, 0, [(0.58f, 0), (0.10f, 0.34f), (0, 0.52f)], WithVariableHue(Mint), sides: 8, smooth: false);
            m.Ball(0, 2.68f, 0, 0.08f, 0.08f, Gold, sides: 6, rings: 4);
            m.Cylinder(0, 0.16f, -0.15f, 0.06f, 0.38f, White, sides: 6, chamfer: 0);
            m.Cylinder(0, 0.52f, -0.15f, 0.34f, 0.05f, White, sides: 12);
            m.Ball(0, 0.66f, -0.15f, 0.11f, 0.10f, Pink, sides: 7, rings: 5);
        }),
        GlassHouse = Decorations.CreateLarge(m =>
        {
            m.Box(0, 0, 0, 2.66f, 0.26f, 2.10f, Brick, bevel: 0.04f);
            m.Box(0, 0.20f, 0, 2.50f, 0.08f, 1.94f, Soil, bevel: 0);
            for (var i = 0; i < 12; i++)
                m.Ball(-1.02f + i % 6 * 0.41f, 0.46f + i * 7 % 5 * 0.06f, i / 6 * 0.9f - 0.45f, 0.25f, 0.28f, (i % 3) switch { 0 => Leaf, 1 => LeafDark, _ => LeafLight }, sides: 7, rings: 4);
            for (var i = 0; i < 6; i++) m.Ball(-0.95f + i * 0.38f, 0.74f + i % 2 * 0.08f, -0.55f, 0.08f, 0.08f, i % 2 == 0 ? Red : WithVariableHue(Pink), sides: 6, rings: 4);
            for (var i = 0; i < 6; i++)
            {
                var x = -1.26f + i * 0.504f;
                foreach (var side in CommonShapes.PlusMinusOne)
                {
                    m.Box(x, 0.26f, side * 0.99f, 0.05f, 0.86f, 0.05f, White, bevel: 0);
                    m.RotatedX(x, 1.10f, side * 0.99f, degrees: side * -52, beam => beam.Box(0, 0, 0, 0.05f, 1.26f, 0.05f, White, bevel: 0));
                }
            }
            foreach (var (y, z) in new[] { (1.09f, -0.99f), (1.09f, 0.99f), (1.86f, 0f) }) m.Box(0, y, z, 2.62f, 0.07f, 0.07f, White, bevel: 0.01f);
            // There are only two panes of glass, which look like reflections of the light.
            foreach (var i in (ReadOnlySpan<int>)[0, 3]) m.RotatedX(-1.0f + i * 0.504f, 1.14f, 0.94f, degrees: -52, pane => pane.Box(0, 0, 0, 0.45f, 1.14f, 0.02f, Lighten(Glass, 0.3f), bevel: 0));
        }),
        Observatory = Decorations.CreateLarge(m =>
        {
            m.Cylinder(0, 0, 0, 1.36f, 0.14f, Stone, sides: 18);
            m.Cylinder(0, 0.14f, 0, 1.14f, 0.92f, White, sides: 18, chamfer: 0);
            m.Cylinder(0, 0.98f, 0, 1.24f, 0.12f, WithVariableHue(Violet), sides: 18);
            m.Box(0, 0.14f, -1.10f, 0.46f, 0.66f, 0.12f, Wood, bevel: 0.03f);
            foreach (var degrees in (ReadOnlySpan<float>)[45, -45, 80]) m.PlaceGroup(0, 0, 0, degrees, window => window.Disc(0, 0.64f, -1.13f, 0.17f, 0.05f, Glass, sides: 10));
        },
        new MovingPart(m =>
        {
            m.Lathe(0, 0, 0, [(1.14f, 0), (1.04f, 0.45f), (0.74f, 0.85f), (0.34f, 1.08f), (0, 1.14f)], Violet, sides: 18);
            for (var i = 0; i < 5; i++) m.RotatedX(0, 0, 0, degrees: -18 - i * 13, slit => slit.Box(0, 1.04f, 0, 0.40f, 0.10f, 0.28f, Ink, bevel: 0));
            m.RotatedX(0, 0.42f, -0.50f, degrees: -48, tube =>
            {
                tube.Cylinder(0, 0, 0, 0.17f, 0.92f, White, sides: 10, chamfer: 0);
                tube.Cylinder(0, 0.90f, 0, 0.21f, 0.12f, Gold, sides: 10);
            });
        }, t => CreateRotationY(0.45f + MathF.Sin(t * 0.25f) * 0.8f) * CreateTranslation(0, 1.10f, 0))),
        Weeds = Decorations.CreateSmall(m =>
        {
            for (var i = 0; i < 9; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                m.PlaceGroup(sin * 0.22f, 0, cos * 0.22f, degrees: i * 73, tuft => tuft.RotatedX(0, 0, 0, degrees: -22, blade => blade.Lathe(0, 0, 0, [(0.06f, 0), (0.05f, 0.20f), (0, 0.44f + i % 3 * 0.10f)], i % 2 == 0 ? LeafDark : Hex(0x93AE62), sides: 4)));
            }
            m.Ball(0.14f, 0.52f, -0.08f, 0.09f, 0.09f, White, sides: 7, rings: 5);
            m.Ball(-0.12f, 0.42f, -0.16f, 0.07f, 0.05f, Sun, sides: 6, rings: 3);
        }),
        Stump = Decorations.CreateSmall(m =>
        {
            m.Lathe(0, 0, 0, [(0.40f, 0), (0.28f, 0.12f), (0.27f, 0.38f), (0.24f, 0.40f), (0, 0.40f)], Bark, sides: 10);
            m.Cylinder(0, 0.39f, 0, 0.22f, 0.02f, Wood, sides: 10, chamfer: 0);
            m.Cylinder(0, 0.41f, 0, 0.12f, 0.01f, WoodDark, sides: 8, chamfer: 0);
            m.Cylinder(-0.32f, 0, -0.20f, 0.03f, 0.12f, Cream, sides: 5, chamfer: 0);
            m.Lathe(-0.32f, 0.10f, -0.20f, [(0.11f, 0), (0.08f, 0.07f), (0, 0.10f)], Red, sides: 8);
            m.Box(0.10f, 0.40f, 0, 0.05f, 0.10f, 0.05f, Leaf, bevel: 0);
        }),
        Crates = Decorations.CreateSmall(m =>
        {
            StorageModels.Crate(m, -0.14f, 0, 0.10f, 0.46f);
            m.PlaceGroup(0.24f, 0, -0.18f, degrees: 24, crate => StorageModels.Crate(crate, 0, 0, 0, 0.34f));
            m.PlaceGroup(-0.10f, 0.42f, 0.10f, degrees: -15, crate => StorageModels.Crate(crate, 0, 0, 0, 0.32f));
            m.Ball(-0.32f, 0.06f, -0.26f, 0.13f, 0.10f, LeafDark, sides: 6, rings: 3);
        });

    static MovingPart ClockHand(float degrees, float length, float speed) =>
        new(m => m.Box(0, -0.02f, 0, 0.04f, length, 0.03f, Ink, bevel: 0),
            t => CreateRotationZ(-t * speed * 0.5f) * CreateTranslation(0, 1.52f, -0.60f) * CreateRotationY(degrees * MathF.PI / 180));
}
