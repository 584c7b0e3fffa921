using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

static class Seats
{
    public static readonly BuildableModel
        WoodenBench = Decorations.CreateLong(m =>
        {
            m.Box(0, 0.28f, -0.02f, 1.66f, 0.08f, 0.50f, Wood, bevel: 0.03f);
            m.Box(0, 0.40f, 0.25f, 1.66f, 0.36f, 0.07f, Wood, bevel: 0.03f);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Box(side * 0.76f, 0, 0, 0.10f, 0.54f, 0.52f, WoodDark, bevel: 0.03f);
                m.Box(side * 0.38f, 0.36f, -0.02f, 0.70f, 0.09f, 0.44f, WithVariableHue(Coral), bevel: 0.04f);
            }
        }),
        GardenBench = Decorations.CreateLong(m => m.PlaceGroup(0, 0, 0, degrees: 0, bench =>
        {
            OutdoorModels.ParkBench(bench);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                bench.Box(side * 0.84f, 0, 0.02f, 0.14f, 0.26f, 0.40f, White, bevel: 0.03f);
                bench.Ball(side * 0.84f, 0.36f, 0.02f, 0.15f, 0.14f, Leaf, sides: 7, rings: 4);
            }
        })),
        ReadingCorner = Decorations.CreateLong(m =>
        {
            m.PlaceGroup(-0.46f, 0, 0, degrees: 0, chair => Armchair(chair, WithVariableHue(Sea)));
            m.Box(0.50f, 0, 0.14f, 0.74f, 0.74f, 0.34f, Wood, bevel: 0.03f);
            m.Box(0.50f, 0.40f, -0.02f, 0.64f, 0.28f, 0.05f, WoodDark, bevel: 0);
            m.Box(0.50f, 0.06f, -0.02f, 0.64f, 0.28f, 0.05f, WoodDark, bevel: 0);
            Colour[] bookColours = [Coral, Sun, Mint, Blue, Violet];
            for (var i = 0; i < 10; i++) m.Box(0.26f + i % 5 * 0.12f, 0.07f + i / 5 * 0.34f, -0.05f, 0.10f, 0.20f + i * 3 % 4 * 0.02f, 0.06f, bookColours[(i + i / 5) % 5], bevel: 0);
            m.Cylinder(0.62f, 0.74f, 0.14f, 0.03f, 0.28f, SteelDark, sides: 5, chamfer: 0);
            m.Lathe(0.62f, 0.96f, 0.14f, [(0.17f, 0), (0.09f, 0.18f), (0, 0.18f)], Sun, sides: 9, smooth: false);
        }),
        Armchairs = Decorations.CreateLong(m =>
        {
            m.PlaceGroup(-0.50f, 0, 0.02f, degrees: 0, chair => Armchair(chair, WithVariableHue(Violet)));
            m.PlaceGroup(0.50f, 0, 0.02f, degrees: 0, chair => Armchair(chair, WithVariableHue(Sun)));
            m.Cylinder(0, 0, -0.26f, 0.13f, 0.32f, Wood, sides: 8);
            m.Cylinder(0, 0.32f, -0.26f, 0.05f, 0.09f, White, sides: 6, chamfer: 0);
        }),
        Swing = Decorations.CreateLong(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
                foreach (var tilt in CommonShapes.PlusMinusOne) m.RotatedX(side * 0.86f, 0, -tilt * 0.36f, degrees: tilt * 14, leg => leg.Box(0, 0, 0, 0.08f, 1.58f, 0.08f, Wood, bevel: 0.02f));
            m.Box(0, 1.50f, 0, 1.92f, 0.09f, 0.10f, WoodDark, bevel: 0.02f);
            for (var i = 0; i < 6; i++) m.Box(-0.80f + i * 0.32f, 1.60f, 0, 0.32f, 0.04f, 0.74f, i % 2 == 0 ? White : WithVariableHue(Mint), bevel: 0.01f);
        },
        new MovingPart(m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.60f, -1.08f, 0, 0.03f, 1.08f, 0.03f, Cream, bevel: 0);
            m.Box(0, -1.14f, -0.03f, 1.30f, 0.09f, 0.40f, Mint, bevel: 0.03f);
            m.Box(0, -1.06f, 0.16f, 1.30f, 0.34f, 0.07f, Mint, bevel: 0.03f);
        }, t => CreateRotationX(MathF.Sin(t * 1.8f) * 0.14f) * CreateTranslation(0, 1.52f, 0))),
        Picnic = Decorations.CreateMedium(m =>
        {
            m.Box(0, 0.50f, 0, 1.50f, 0.08f, 0.78f, Wood, bevel: 0.02f);
            m.Box(0, 0.575f, 0, 0.62f, 0.02f, 0.84f, WithVariableHue(Red), bevel: 0);
            m.Box(0, 0.59f, 0, 0.62f, 0.01f, 0.24f, White, bevel: 0);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Box(0, 0.26f, side * 0.72f, 1.50f, 0.07f, 0.30f, Wood, bevel: 0.02f);
                m.Box(side * 0.52f, 0, 0, 0.10f, 0.52f, 1.50f, WoodDark, bevel: 0.02f);
            }
            m.Lathe(-0.50f, 0.58f, 0.05f, [(0.13f, 0), (0.17f, 0.15f), (0, 0.12f)], WoodDark, sides: 8);
            KitchenMachines.Fruit(m, -0.50f, 0.78f, 0.05f, 0.09f, Red);
            m.Cylinder(0.45f, 0.58f, -0.10f, 0.14f, 0.03f, White, sides: 9, chamfer: 0);
            m.Lathe(0.45f, 0.60f, -0.10f, [(0.10f, 0), (0.08f, 0.07f), (0, 0.09f)], Sun, sides: 7);
        }),
        Piano = Decorations.CreateMedium(m =>
        {
            var black = Hex(0x4A5063);
            foreach (var (x, z) in new[] { (-0.62f, -0.15f), (0.62f, -0.15f), (-0.30f, 0.72f) }) m.Cylinder(x, 0, z, 0.07f, 0.46f, black, sides: 6, chamfer: 0);
            m.Box(0, 0.44f, 0.02f, 1.60f, 0.24f, 0.56f, black, bevel: 0.04f);
            m.Lathe(-0.18f, 0.44f, 0.38f, [(0.58f, 0), (0.60f, 0.24f), (0, 0.24f)], black, sides: 14, smooth: false);
            m.Lathe(-0.18f, 0.68f, 0.38f, [(0.50f, 0), (0, 0.01f)], Gold, sides: 14, smooth: false);
            m.RotatedZ(-0.74f, 0.70f, 0.30f, degrees: -42, lid => lid.Box(0.02f, 0, 0, 0.05f, 1.00f, 0.94f, black, bevel: 0.02f));
            m.Box(0, 0.52f, -0.32f, 1.44f, 0.07f, 0.22f, White, bevel: 0.01f);
            for (var i = 0; i < 9; i++) if (i % 4 != 2) m.Box(-0.60f + i * 0.15f, 0.585f, -0.28f, 0.06f, 0.03f, 0.13f, Ink, bevel: 0);
            m.Box(0, 0.68f, -0.10f, 0.50f, 0.24f, 0.03f, White, bevel: 0);
            m.Box(0, 0.28f, -0.74f, 0.62f, 0.09f, 0.28f, WithVariableHue(Red), bevel: 0.04f);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.25f, 0, -0.74f, 0.06f, 0.30f, 0.20f, black, bevel: 0);
        });

    static void Armchair(ShapeBuilder m, Colour colour)
    {
        var pale = Lighten(colour, 0.4f) with { A = colour.A };
        m.Box(0, 0.04f, 0, 0.78f, 0.28f, 0.66f, colour, bevel: 0.06f);
        m.Box(0, 0.10f, 0.27f, 0.78f, 0.74f, 0.18f, colour, bevel: 0.08f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.34f, 0.08f, -0.03f, 0.17f, 0.42f, 0.64f, colour, bevel: 0.06f);
        m.Box(0, 0.30f, -0.06f, 0.50f, 0.11f, 0.46f, pale, bevel: 0.05f);
    }
}
