using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Decorations that are figures, such as a gnome and a lion.</summary>
static class Figures
{
    static readonly Colour Marble = Hex(0xEEF0F5), MarbleDark = Hex(0xDADDE6);

    public static readonly BuildableModel
        Gnome = Decorations.CreateSmall(m =>
        {
            m.Lathe(0, 0, 0, [(0.24f, 0), (0.26f, 0.16f), (0.16f, 0.42f)], WithVariableHue(Blue), sides: 9);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Ball(side * 0.11f, 0.05f, -0.16f, 0.10f, 0.07f, Bark, sides: 6, rings: 4);
                m.Ball(side * 0.24f, 0.30f, -0.06f, 0.08f, 0.11f, WithVariableHue(Blue), sides: 6, rings: 4);
            }
            m.Ball(0, 0.52f, 0, 0.19f, 0.18f, PersonColours.Skins[0], sides: 9, rings: 6);
            m.Ball(0, 0.40f, -0.11f, 0.17f, 0.17f, White, sides: 8, rings: 5);
            m.Ball(0, 0.53f, -0.20f, 0.05f, 0.045f, Coral, sides: 6, rings: 4);
            Eyes(m, distanceFromMiddle: 0.08f, 0.59f, -0.165f, size: 0.022f);
            m.Lathe(0, 0.60f, 0.01f, [(0.22f, 0), (0.16f, 0.16f), (0.05f, 0.42f), (0, 0.50f)], WithVariableHue(Red), sides: 9);
        }),
        Owl = Decorations.CreateSmall(m =>
        {
            Plinth(m, 0.36f, 0.34f);
            m.Ball(0, 0.64f, 0, 0.25f, 0.32f, MarbleDark, sides: 10, rings: 7);
            m.Ball(0, 0.58f, -0.11f, 0.17f, 0.22f, Marble, sides: 8, rings: 5);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Disc(side * 0.10f, 0.80f, -0.20f, 0.10f, 0.05f, White, sides: 9);
                m.Ball(side * 0.10f, 0.80f, -0.235f, 0.045f, 0.05f, Ink, sides: 6, rings: 4);
                m.Lathe(side * 0.15f, 0.88f, 0, [(0.07f, 0), (0, 0.14f)], MarbleDark, sides: 5);
                m.Ball(side * 0.25f, 0.60f, 0.02f, 0.07f, 0.22f, MarbleDark, sides: 6, rings: 4);
            }
            m.Lathe(0, 0.70f, -0.23f, [(0, 0), (0.035f, 0.06f)], Sun, sides: 5);
        }),
        Skeleton = Decorations.CreateSmall(m =>
        {
            var bone = Hex(0xFFFBEF);
            m.Cylinder(0, 0, 0.10f, 0.28f, 0.06f, SteelDark, sides: 10);
            m.Cylinder(0, 0.06f, 0.16f, 0.03f, 1.22f, Steel, sides: 5, chamfer: 0);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Cylinder(side * 0.09f, 0.12f, 0, 0.045f, 0.40f, bone, sides: 5, chamfer: 0);
                m.Ball(side * 0.09f, 0.12f, -0.04f, 0.065f, 0.04f, bone, sides: 5, rings: 3);
            }
            m.Ball(0, 0.54f, 0, 0.15f, 0.07f, bone, sides: 7, rings: 4);
            m.Cylinder(0, 0.54f, 0.01f, 0.04f, 0.38f, bone, sides: 5, chamfer: 0);
            for (var i = 0; i < 3; i++) m.Ball(0, 0.68f + i * 0.085f, -0.01f, 0.165f + i * 0.01f, 0.030f, bone, sides: 8, rings: 3);
            m.RotatedZ(0.19f, 0.90f, 0, degrees: -150, arm => arm.Cylinder(0, -0.36f, 0, 0.038f, 0.36f, bone, sides: 5, chamfer: 0));
            m.RotatedZ(-0.19f, 0.90f, 0, degrees: -18, arm => arm.Cylinder(0, -0.36f, 0, 0.038f, 0.36f, bone, sides: 5, chamfer: 0));
            m.Ball(0, 1.12f, 0, 0.20f, 0.19f, bone, sides: 9, rings: 6);
            m.Box(0, 0.93f, -0.06f, 0.18f, 0.08f, 0.16f, bone, bevel: 0.03f);
            Eyes(m, distanceFromMiddle: 0.08f, 1.12f, -0.165f, size: 0.05f);
            m.Lathe(0, 1.24f, 0.01f, [(0.24f, 0), (0.24f, 0.03f), (0.14f, 0.03f), (0.14f, 0.20f), (0, 0.20f)], WithVariableHue(Violet), sides: 10, smooth: false);
        }),
        Founder = Decorations.CreateSmall(m =>
        {
            Plinth(m, 0.36f, 0.56f);
            m.Box(0, 0.22f, -0.19f, 0.26f, 0.12f, 0.03f, Gold, bevel: 0.01f);
            m.Ball(0, 0.66f, 0, 0.25f, 0.14f, Marble, sides: 10, rings: 5);
            m.Cylinder(0, 0.70f, 0, 0.09f, 0.14f, Marble, sides: 7, chamfer: 0);
            m.Ball(0, 1.00f, 0, 0.20f, 0.21f, Marble, sides: 10, rings: 7);
            m.Ball(0, 1.12f, 0.03f, 0.21f, 0.13f, MarbleDark, sides: 9, rings: 5);
            foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.07f, 0.93f, -0.19f, 0.08f, 0.035f, MarbleDark, sides: 6, rings: 3);
            m.Ball(0, 0.99f, -0.20f, 0.04f, 0.05f, Marble, sides: 5, rings: 4);
            Eyes(m, distanceFromMiddle: 0.08f, 1.03f, -0.18f, size: 0.022f);
        }),
        Robot = Decorations.CreateSmall(m => { m.Cylinder(0, 0, 0, 0.36f, 0.04f, Leaf, sides: 10, chamfer: 0); },
        new MovingPart(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) m.Pipe(side * 0.20f, 0.13f, 0, 0.13f, 0.10f, SteelDark, sides: 9);
            m.Box(0, 0.18f, 0, 0.38f, 0.40f, 0.34f, Mint, bevel: 0.07f);
            m.Box(0, 0.28f, -0.17f, 0.22f, 0.16f, 0.03f, Cream, bevel: 0.01f);
            m.Box(0, 0.62f, 0, 0.42f, 0.30f, 0.34f, White, bevel: 0.08f);
            m.Box(0, 0.68f, -0.17f, 0.32f, 0.16f, 0.03f, Ink, bevel: 0.01f);
            foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.08f, 0.76f, -0.19f, 0.035f, 0.045f, LeafLight, sides: 5, rings: 3);
            m.Cylinder(0, 0.92f, 0, 0.02f, 0.14f, Steel, sides: 4, chamfer: 0);
            TreatmentMachines.Flower(m, 0, 1.12f, 0, 0.10f, Pink);
            m.Box(-0.26f, 0.36f, -0.10f, 0.08f, 0.08f, 0.30f, Mint, bevel: 0.03f);
            m.Lathe(-0.26f, 0.26f, -0.32f, [(0.09f, 0), (0.10f, 0.18f), (0, 0.18f)], Sea, sides: 7, smooth: false);
        }, t => CreateRotationY(MathF.Sin(t * 0.8f) * 0.7f) * CreateTranslation(0, 0.03f + MathF.Abs(MathF.Sin(t * 4)) * 0.015f, 0))),
        Horse = Decorations.CreateSmall(m =>
        {
            m.Cylinder(0, 0, 0, 0.40f, 0.10f, WithVariableHue(Coral), sides: 14);
            m.Cylinder(0, 0.10f, 0, 0.30f, 0.04f, Cream, sides: 12);
            m.Cylinder(0, 0.10f, 0, 0.03f, 1.40f, Gold, sides: 6, chamfer: 0);
            m.Ball(0, 1.52f, 0, 0.07f, 0.07f, Gold, sides: 7, rings: 5);
        },
        new MovingPart(m =>
        {
            m.PlaceGroup(0, 0, 0, degrees: 60, horse =>
            {
                horse.Ball(0, 0.32f, 0, 0.15f, 0.14f, White, sides: 8, rings: 5);
                horse.Ball(0, 0.32f, 0.12f, 0.15f, 0.14f, White, sides: 8, rings: 5);
                horse.RotatedX(0, 0.36f, -0.08f, degrees: -28, neck =>
                {
                    neck.Ball(0, 0.14f, 0, 0.09f, 0.18f, White, sides: 7, rings: 4);
                    neck.Ball(0, 0.16f, 0.08f, 0.05f, 0.17f, Coral, sides: 5, rings: 4);
                });
                horse.Ball(0, 0.64f, -0.24f, 0.08f, 0.075f, White, sides: 7, rings: 4);
                horse.Ball(0, 0.61f, -0.33f, 0.06f, 0.055f, White, sides: 6, rings: 4);
                foreach (var (x, z, tilt) in new[] { (-0.08f, -0.10f, 30f), (0.08f, -0.10f, 18f), (-0.08f, 0.16f, -24f), (0.08f, 0.16f, -14f) })
                    horse.RotatedX(x, 0.26f, z, tilt, leg => leg.Cylinder(0, -0.24f, 0, 0.04f, 0.24f, White, sides: 5, chamfer: 0));
                horse.Box(0, 0.42f, 0.05f, 0.24f, 0.07f, 0.18f, Red, bevel: 0.03f);
                horse.Ball(0, 0.34f, 0.30f, 0.05f, 0.12f, Coral, sides: 5, rings: 4);
            });
        }, MoveUpAndDown(0, 0.22f, 0, height: 0.20f, speed: 2))),
        Lion = Decorations.CreateMedium(m =>
        {
            m.Box(0, 0, 0.04f, 1.16f, 0.34f, 1.66f, MarbleDark, bevel: 0.05f);
            m.Box(0, 0.34f, 0.04f, 1.04f, 0.06f, 1.54f, Marble, bevel: 0.02f);
            m.Ball(0, 0.70f, 0.30f, 0.36f, 0.32f, Marble, sides: 10, rings: 6);
            m.Ball(0, 0.80f, -0.06f, 0.32f, 0.38f, Marble, sides: 10, rings: 6);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Box(side * 0.20f, 0.40f, -0.42f, 0.19f, 0.20f, 0.58f, Marble, bevel: 0.07f);
                m.Ball(side * 0.32f, 0.56f, 0.42f, 0.19f, 0.20f, Marble, sides: 7, rings: 4);
                m.Ball(side * 0.27f, 1.56f, -0.20f, 0.09f, 0.09f, MarbleDark, sides: 6, rings: 4);
            }
            m.Ball(0, 1.24f, -0.20f, 0.44f, 0.42f, MarbleDark, sides: 11, rings: 7);
            m.Ball(0, 1.24f, -0.38f, 0.30f, 0.29f, Marble, sides: 10, rings: 6);
            m.Ball(0, 1.15f, -0.62f, 0.15f, 0.11f, Marble, sides: 8, rings: 5);
            m.Ball(0, 1.22f, -0.74f, 0.06f, 0.045f, Coral, sides: 6, rings: 3);
            Eyes(m, distanceFromMiddle: 0.13f, 1.32f, -0.625f, size: 0.035f);
            m.Ball(0.38f, 0.60f, 0.74f, 0.11f, 0.11f, MarbleDark, sides: 6, rings: 4);
        }),
        Quartet = Decorations.CreateLarge(m =>
        {
            m.Cylinder(0, -0.02f, 0, 1.42f, 0.14f, Wood, sides: 20);
            m.Cylinder(0, 0.12f, 0, 1.26f, 0.02f, Hex(0xF7D9A8), sides: 20, chamfer: 0);
            foreach (var (x, z, degrees, size, cloth) in new[] { (-0.80f, 0.10f, 48f, 0.8f, Coral), (-0.32f, 0.72f, 14f, 0.9f, Blue), (0.36f, 0.72f, -14f, 1f, Violet), (0.82f, 0.10f, -48f, 1.15f, Mint) })
                m.PlaceGroup(x, 0.14f, z, -degrees, player => Musician(player, size, cloth));
            m.Box(0, 0.14f, -0.55f, 0.05f, 0.62f, 0.05f, SteelDark, bevel: 0);
            m.RotatedX(0, 0.72f, -0.55f, degrees: 25, stand => stand.Box(0, 0, 0, 0.40f, 0.26f, 0.03f, White, bevel: 0));
        },
        new MovingPart(TreatmentMachines.Note, t => CreateTranslation(-0.4f + MathF.Sin(t) * 0.2f, 1.75f + MathF.Sin(t * 1.7f) * 0.15f, 0.3f)),
        new MovingPart(TreatmentMachines.Note, t => CreateScale(0.8f) * CreateTranslation(0.5f + MathF.Sin(t + 2) * 0.2f, 1.95f + MathF.Sin(t * 1.4f + 1) * 0.15f, 0.3f)));

    /// <summary>Adds a rabbit playing a stringed instrument of the given size.</summary>
    static void Musician(ShapeBuilder m, float size, Colour cloth)
    {
        m.Lathe(0, 0, 0, [(0.23f, 0), (0.21f, 0.24f), (0.12f, 0.52f)], cloth, sides: 8);
        m.Ball(0, 0.68f, 0, 0.20f, 0.19f, Cream, sides: 9, rings: 6);
        Eyes(m, distanceFromMiddle: 0.075f, 0.71f, -0.165f, size: 0.028f);
        m.Ball(0, 0.64f, -0.19f, 0.035f, 0.03f, Coral, sides: 5, rings: 3);
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.10f, 0.94f, 0, 0.055f, 0.16f, Cream, sides: 6, rings: 4);
        var height = 0.30f * size;
        m.Ball(0, height * 0.62f, -0.27f, 0.15f * size, height * 0.6f, Hex(0xC9773F), sides: 8, rings: 5);
        m.Ball(0, height * 1.35f, -0.27f, 0.11f * size, height * 0.45f, Hex(0xC9773F), sides: 8, rings: 5);
        m.Box(0, height * 1.4f, -0.31f, 0.05f, height * 1.2f, 0.04f, Ink, bevel: 0);
        m.RotatedZ(-0.05f, height * 1.0f, -0.42f, degrees: 62, bow => bow.Box(0, -0.26f, 0, 0.025f, 0.52f, 0.025f, Cream, bevel: 0));
    }

    internal static void Eyes(ShapeBuilder m, float distanceFromMiddle, float y, float z, float size)
    {
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * distanceFromMiddle, y, z, size, size * 1.4f, Ink, sides: 5, rings: 3);
    }

    internal static void Plinth(ShapeBuilder m, float width, float height)
    {
        m.Box(0, 0, 0, width * 1.25f, 0.08f, width * 1.25f, MarbleDark, bevel: 0.02f);
        m.Box(0, 0.08f, 0, width, height - 0.14f, width, Marble, bevel: 0.02f);
        m.Box(0, height - 0.06f, 0, width * 1.2f, 0.06f, width * 1.2f, MarbleDark, bevel: 0.02f);
    }
}
