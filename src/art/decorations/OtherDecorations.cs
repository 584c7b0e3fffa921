using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Decorations that don't belong to any other group, such as lanterns, clocks and toys.</summary>
static class OtherDecorations
{
    public static readonly BuildableModel
        Lantern = Decorations.CreateSmall(m =>
        {
            m.Cylinder(0, 0, 0, 0.20f, 0.10f, SteelDark, sides: 8);
            m.Cylinder(0, 0.1f, 0, 0.045f, 1.05f, SteelDark, sides: 6, chamfer: 0);
            m.Lathe(0, 1.12f, 0, [(0.10f, 0), (0.19f, 0.08f), (0.19f, 0.36f), (0.14f, 0.40f)], Hex(0xFFEBAA), sides: 6, smooth: false);
            m.Lathe(0, 1.50f, 0, [(0.25f, 0), (0.08f, 0.16f), (0, 0.22f)], SteelDark, sides: 6, smooth: false);
            for (var i = 0; i < 3; i++) m.Ball(MathF.Sin(i * 2.1f) * 0.17f, 0.08f, MathF.Cos(i * 2.1f) * 0.17f, 0.13f, 0.10f, Leaf, sides: 6, rings: 3);
        }),
        Umbrellas = Decorations.CreateSmall(m =>
        {
            m.Lathe(0, 0, 0, [(0.20f, 0), (0.24f, 0.48f), (0.20f, 0.48f), (0.17f, 0.10f)], WithVariableHue(Sea), sides: 10, smooth: false);
            foreach (var (x, z, tilt, colour) in new[] { (-0.07f, 0.02f, 10f, Coral), (0.08f, 0.05f, -9f, Sun), (0.01f, -0.07f, 2f, Violet) })
                m.RotatedZ(x, 0.16f, z, tilt, u =>
                {
                    u.Lathe(0, 0, 0, [(0.03f, 0), (0.10f, 0.52f), (0.03f, 0.60f)], colour, sides: 6);
                    u.Cylinder(0, 0.58f, 0, 0.02f, 0.16f, WoodDark, sides: 4, chamfer: 0);
                    u.Ball(0.03f, 0.76f, 0, 0.055f, 0.04f, WoodDark, sides: 5, rings: 3);
                });
        }),
        WaterCooler = Decorations.CreateSmall(m =>
        {
            m.Box(0, 0, 0, 0.48f, 0.78f, 0.44f, White, bevel: 0.05f);
            m.Box(0, 0.46f, -0.21f, 0.34f, 0.22f, 0.04f, Lighten(Blue), bevel: 0.01f);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.08f, 0.56f, -0.26f, 0.07f, 0.06f, 0.08f, side < 0 ? Red : Blue, bevel: 0);
            m.Lathe(0, 0.78f, 0, [(0.09f, 0), (0.22f, 0.12f), (0.22f, 0.46f), (0.18f, 0.52f), (0, 0.52f)], WithVariableHue(Hex(0x86CDF2)), sides: 12);
            m.Cylinder(0.30f, 0.20f, 0, 0.06f, 0.34f, Lighten(Coral), sides: 7);
        }),
        GrandfatherClock = Decorations.CreateSmall(m =>
        {
            m.Box(0, 0, 0, 0.56f, 0.22f, 0.42f, WoodDark, bevel: 0.03f);
            m.Box(0, 0.22f, 0, 0.42f, 0.80f, 0.34f, Hex(0xC98F58), bevel: 0.02f);
            m.Box(0, 0.30f, -0.165f, 0.28f, 0.64f, 0.03f, Ink, bevel: 0);
            m.Box(0, 1.00f, 0, 0.58f, 0.52f, 0.42f, Hex(0xC98F58), bevel: 0.04f);
            m.Lathe(0, 1.50f, 0, [(0.32f, 0), (0.10f, 0.14f), (0, 0.20f)], WoodDark, sides: 8);
            m.Disc(0, 1.26f, -0.22f, 0.20f, 0.05f, Cream, sides: 14);
            m.Box(0, 1.26f, -0.26f, 0.025f, 0.14f, 0.02f, Ink, bevel: 0);
            m.Box(0.045f, 1.25f, -0.26f, 0.10f, 0.025f, 0.02f, Ink, bevel: 0);
        }, new MovingPart(m =>
        {
            m.Box(0, -0.40f, 0, 0.025f, 0.40f, 0.02f, Gold, bevel: 0);
            m.Disc(0, -0.42f, 0, 0.07f, 0.03f, Gold, sides: 10);
        }, SwingSideways(0, 0.90f, -0.20f, angle: 0.22f, speed: 3.1f))),
        ToyChest = Decorations.CreateSmall(m =>
        {
            m.Box(0, 0, 0, 0.78f, 0.38f, 0.54f, WithVariableHue(Blue), bevel: 0.04f);
            m.Extrusion(0, 0.19f, -0.28f, CommonShapes.Scaled(CommonShapes.Star, 0.12f), 0.05f, Sun, bevel: 0.01f);
            m.RotatedX(0, 0.38f, 0.26f, degrees: 62, lid => lid.Box(0, 0, 0, 0.80f, 0.50f, 0.08f, Lighten(Blue, 0.3f), bevel: 0.03f));
            m.Ball(-0.22f, 0.44f, 0, 0.15f, 0.15f, Red, sides: 8, rings: 6);
            m.Box(0.10f, 0.34f, 0.04f, 0.20f, 0.22f, 0.20f, Sun, bevel: 0.02f);
            m.Ball(0.26f, 0.50f, -0.08f, 0.11f, 0.12f, WoodDark, sides: 7, rings: 5);
            foreach (var side in CommonShapes.PlusMinusOne) m.Ball(0.26f + side * 0.08f, 0.61f, -0.08f, 0.045f, 0.045f, WoodDark, sides: 5, rings: 3);
        }),
        Jukebox = Decorations.CreateSmall(m =>
        {
            m.Box(0, 0, 0, 0.74f, 0.70f, 0.46f, WithVariableHue(Red), bevel: 0.05f);
            m.TippedForward(0, 0.70f, 0.23f, top => top.Cylinder(0, 0, 0, 0.37f, 0.46f, WithVariableHue(Red), sides: 18, chamfer: 0.02f));
            m.Hoop(0, 0.70f, -0.22f, 0.36f, 0.07f, Sun, sides: 16);
            m.Disc(0, 0.72f, -0.23f, 0.24f, 0.04f, Lighten(Sea, 0.3f), sides: 14);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.32f, 0.05f, -0.23f, 0.07f, 0.62f, 0.05f, Sun, bevel: 0.01f);
            for (var i = 0; i < 4; i++) m.Box(0, 0.10f + i * 0.08f, -0.235f, 0.46f, 0.045f, 0.03f, i % 2 == 0 ? Cream : Orange, bevel: 0);
        }, new MovingPart(TreatmentMachines.Note, t => CreateScale(0.7f) * CreateTranslation(0.12f + MathF.Sin(t * 1.5f) * 0.14f, 1.30f + MathF.Sin(t * 2.3f) * 0.12f, 0))),
        TeaTrolley = Decorations.CreateSmall(m =>
        {
            foreach (var (x, z) in new[] { (-0.32f, -0.18f), (0.32f, -0.18f), (-0.32f, 0.18f), (0.32f, 0.18f) })
            {
                m.Cylinder(x, 0.08f, z, 0.025f, 0.58f, Gold, sides: 5, chamfer: 0);
                m.Ball(x, 0.06f, z, 0.06f, 0.06f, Ink, sides: 6, rings: 4);
            }
            m.Box(0, 0.20f, 0, 0.74f, 0.04f, 0.44f, Wood, bevel: 0.01f);
            m.Box(0, 0.62f, 0, 0.80f, 0.05f, 0.50f, Wood, bevel: 0.02f);
            m.Box(0, 0.67f, 0, 0.40f, 0.01f, 0.50f, White, bevel: 0);
            m.Ball(-0.14f, 0.80f, 0, 0.14f, 0.12f, WithVariableHue(Pink), sides: 9, rings: 6);
            m.RotatedZ(-0.26f, 0.78f, 0, degrees: 50, spout => spout.Cylinder(0, 0, 0, 0.03f, 0.13f, WithVariableHue(Pink), sides: 5, chamfer: 0));
            m.Ball(-0.14f, 0.94f, 0, 0.035f, 0.035f, Gold, sides: 5, rings: 3);
            foreach (var z in CommonShapes.PlusMinusOne) m.Lathe(0.20f, 0.67f, z * 0.12f, [(0.05f, 0), (0.075f, 0.09f), (0.05f, 0.08f)], White, sides: 7);
            m.Lathe(0.05f, 0.24f, 0, [(0.16f, 0), (0.16f, 0.09f), (0, 0.11f)], Hex(0xD99A6C), sides: 9);
            m.Ball(0.05f, 0.37f, 0, 0.04f, 0.04f, Red, sides: 5, rings: 3);
        }),
        Sundial = Decorations.CreateSmall(m =>
        {
            Figures.Plinth(m, 0.34f, 0.56f);
            m.Cylinder(0, 0.56f, 0, 0.36f, 0.06f, Gold, sides: 14);
            m.Cylinder(0, 0.62f, 0, 0.28f, 0.01f, Cream, sides: 14, chamfer: 0);
            for (var i = 0; i < 8; i++) m.PlaceGroup(0, 0.62f, 0, degrees: i * 45, mark => mark.Box(0, 0, -0.31f, 0.03f, 0.02f, 0.07f, Ink, bevel: 0));
            m.RotatedX(0, 0.60f, 0.12f, degrees: -34, needle => needle.Box(0, 0, 0, 0.04f, 0.40f, 0.04f, SteelDark, bevel: 0));
        }),
        BalloonArch = Decorations.CreateLong(m =>
        {
            Colour[] colours = [Red, Sun, Blue, Mint, Violet, Orange];
            for (var i = 0; i < 21; i++)
            {
                var (x, y) = Greenery.GetArchPoint(progress: i / 20f, radius: 0.78f, height: 1.60f);
                m.Ball(x, y + 0.10f, i % 2 * 0.14f - 0.07f, 0.145f, 0.155f, WithVariableHue(colours[i % 6]), sides: 7, rings: 5);
            }
        }),
        Pinboard = Decorations.CreateLong(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.80f, 0, 0.05f, 0.08f, 1.40f, 0.08f, WoodDark, bevel: 0.02f);
            m.Box(0, 0.48f, 0, 1.72f, 0.90f, 0.08f, WoodDark, bevel: 0.02f);
            m.BothSides(side =>
            {
                side.Box(0, 0.54f, -0.03f, 1.60f, 0.78f, 0.05f, Hex(0xE3B27A), bevel: 0);
                foreach (var (x, y, w, h, colour, tilt) in new[] { (-0.56f, 0.80f, 0.34f, 0.42f, White, 4f), (-0.16f, 0.66f, 0.28f, 0.30f, Sun, -6f), (-0.14f, 1.02f, 0.30f, 0.22f, Pink, 3f), (0.24f, 0.74f, 0.34f, 0.44f, Lighten(Blue), -3f), (0.60f, 0.64f, 0.24f, 0.26f, Mint, 7f), (0.60f, 0.98f, 0.28f, 0.24f, White, -4f) })
                    side.RotatedZ(x, y, -0.07f, tilt, note =>
                    {
                        note.Box(0, 0, 0, w, h, 0.02f, colour, bevel: 0);
                        note.Ball(0, h - 0.04f, -0.02f, 0.03f, 0.03f, Red, sides: 5, rings: 3);
                    });
            });
        }),
        BambooScreen = Decorations.CreateLong(m =>
        {
            for (var panel = 0; panel < 3; panel++)
                m.PlaceGroup(-0.60f + panel * 0.60f, 0, 0, degrees: panel % 2 == 0 ? 24 : -24, p =>
                {
                    for (var i = 0; i < 5; i++) p.Cylinder(-0.24f + i * 0.12f, 0, 0, 0.055f, 1.34f, i % 2 == 0 ? Hex(0xDDD08A) : Hex(0xCFC078), sides: 6);
                    foreach (var y in (ReadOnlySpan<float>)[0.22f, 1.06f]) p.Box(0, y, -0.05f, 0.62f, 0.07f, 0.06f, WithVariableHue(Green), bevel: 0.01f);
                });
        }),
        Gallery = Decorations.CreateLong(m =>
        {
            m.Box(0, 0, 0, 1.86f, 1.50f, 0.10f, Lighten(Sea, 0.7f), bevel: 0.03f);
            m.Box(0, 0, 0, 1.90f, 0.14f, 0.24f, White, bevel: 0.03f);
            m.BothSides(side =>
            {
                Frame(side, -0.50f, 0.56f, 0.66f, 0.70f, Lighten(Blue, 0.3f));
                side.Ball(-0.56f, 0.80f, -0.07f, 0.22f, 0.14f, Leaf, sides: 7, rings: 3);
                side.Ball(-0.36f, 1.06f, -0.07f, 0.08f, 0.08f, Sun, sides: 7, rings: 4);
                Frame(side, 0.22f, 0.84f, 0.44f, 0.46f, Lighten(Pink, 0.3f));
                side.Ball(0.22f, 1.06f, -0.07f, 0.12f, 0.13f, PersonColours.Skins[0], sides: 7, rings: 4);
                Frame(side, 0.66f, 0.46f, 0.34f, 0.52f, Lighten(Sun, 0.3f));
                side.Box(0.66f, 0.60f, -0.06f, 0.14f, 0.14f, 0.03f, Red, bevel: 0);
                side.Box(0.60f, 0.74f, -0.06f, 0.14f, 0.14f, 0.03f, Blue, bevel: 0);
            });
        }),
        IceCreamCart = Decorations.CreateMedium(m =>
        {
            m.Box(0, 0.28f, 0, 1.30f, 0.56f, 0.80f, WithVariableHue(Pink), bevel: 0.06f);
            for (var i = 0; i < 4; i++) m.Box(-0.45f + i * 0.30f, 0.34f, -0.41f, 0.15f, 0.42f, 0.03f, White, bevel: 0);
            m.Box(0, 0.84f, 0, 1.40f, 0.07f, 0.90f, White, bevel: 0.02f);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Wheel(0.40f * side + 0.06f, -0.36f, 0.20f, 0.10f);
                m.Cylinder(side * 0.58f, 0.90f, 0.30f, 0.03f, 0.80f, White, sides: 5, chamfer: 0);
            }
            for (var i = 0; i < 7; i++) m.Box(-0.66f + i * 0.22f, 1.68f, 0, 0.22f, 0.08f, 1.10f, i % 2 == 0 ? White : WithVariableHue(Pink), bevel: 0.02f);
            for (var i = 0; i < 3; i++) m.Ball(-0.36f + i * 0.24f, 0.93f, -0.16f, 0.11f, 0.09f, i == 0 ? Pink : i == 1 ? Cream : Mint, sides: 7, rings: 4);
            m.Lathe(0.46f, 0.90f, -0.22f, [(0.02f, 0), (0.12f, 0.30f)], Hex(0xE3B27A), sides: 7);
            m.Ball(0.46f, 1.26f, -0.22f, 0.14f, 0.13f, Pink, sides: 8, rings: 5);
            m.Ball(0.46f, 1.41f, -0.22f, 0.11f, 0.10f, Cream, sides: 8, rings: 5);
            m.Ball(0.46f, 1.53f, -0.22f, 0.04f, 0.04f, Red, sides: 5, rings: 3);
        }),
        Croquet = Decorations.CreateLarge(m =>
        {
            m.Box(0, -0.02f, 0, 2.86f, 0.05f, 2.86f, LeafLight, bevel: 0);
            for (var i = 0; i < 3; i++) m.Box(-0.94f + i * 0.94f, 0, 0, 0.46f, 0.04f, 2.80f, Grass, bevel: 0);
            foreach (var (x, z) in new[] { (-0.9f, 0.8f), (0f, 0.1f), (0.9f, 0.9f), (-0.7f, -0.9f), (0.85f, -0.6f) })
            {
                foreach (var side in CommonShapes.PlusMinusOne) m.Cylinder(x + side * 0.15f, 0.02f, z, 0.025f, 0.30f, White, sides: 5, chamfer: 0);
                m.Box(x, 0.31f, z, 0.35f, 0.05f, 0.05f, White, bevel: 0.01f);
            }
            foreach (var (x, z, colour) in new[] { (-0.2f, -0.6f, Red), (0.3f, 0.7f, Blue), (-1.1f, 0f, Sun) }) m.Ball(x, 0.13f, z, 0.10f, 0.10f, colour, sides: 8, rings: 6);
            m.PlaceGroup(CreateRotationX(-1.2f) * CreateRotationY(0.7f) * CreateTranslation(0.2f, 0.12f, -1.0f), mallet =>
            {
                mallet.Cylinder(0, 0, 0, 0.03f, 0.80f, Wood, sides: 5, chamfer: 0);
                mallet.Box(0, -0.08f, 0, 0.30f, 0.15f, 0.15f, WithVariableHue(Red), bevel: 0.03f);
            });
            m.Cylinder(1.2f, 0.02f, 1.2f, 0.035f, 0.75f, White, sides: 5, chamfer: 0);
            for (var i = 0; i < 3; i++) m.Cylinder(1.2f, 0.45f + i * 0.10f, 1.2f, 0.045f, 0.06f, i == 0 ? Red : i == 1 ? Sun : Blue, sides: 6, chamfer: 0);
        });

    static void Frame(ShapeBuilder m, float x, float y, float width, float height, Colour picture)
    {
        m.Box(x, y, -0.02f, width, height, 0.06f, Gold, bevel: 0.02f);
        m.Box(x, y + 0.06f, -0.05f, width - 0.12f, height - 0.12f, 0.02f, picture, bevel: 0);
    }
}
