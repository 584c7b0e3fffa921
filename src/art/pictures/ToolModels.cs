using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Models of tools, building materials and vitamins, and of the lightning bolt that stands for positive energy.</summary>
static class ToolModels
{
    public static Action<ShapeBuilder>? Find(int id) => id switch { 0 => Screwdriver, 1 => Hammer, 2 => Spanner, 3 => Shovel, 4 => Washer, 5 => Plank, 6 => Pipe, _ => null };

    static void Screwdriver(ShapeBuilder m) => m.RotatedZ(0, 0, 0, degrees: -45, s =>
    {
        s.Lathe(0, 0.86f, 0, [(0.12f, 0), (0.22f, 0.12f), (0.24f, 0.56f), (0.16f, 0.72f), (0, 0.76f)], Coral, sides: 12);
        s.Cylinder(0, 0.24f, 0, 0.07f, 0.66f, Steel, sides: 10, chamfer: 0);
        s.Box(0, 0, 0, 0.20f, 0.28f, 0.06f, Steel, bevel: 0.02f);
    });

    static void Hammer(ShapeBuilder m) => m.RotatedZ(0, 0, 0, degrees: -40, h =>
    {
        h.Lathe(0, 0, 0, [(0.10f, 0), (0.13f, 0.06f), (0.09f, 0.50f), (0.09f, 1.30f)], Wood, sides: 10);
        h.Box(0, 1.16f, 0, 0.86f, 0.32f, 0.30f, Steel, bevel: 0.06f);
        h.Box(-0.44f, 1.12f, 0, 0.16f, 0.40f, 0.38f, SteelDark, bevel: 0.04f);
    });

    static void Spanner(ShapeBuilder m) => m.RotatedZ(0, 0, 0, degrees: -42, s =>
    {
        s.Box(0, 0.30f, 0, 0.22f, 0.86f, 0.13f, Steel, bevel: 0.04f);
        foreach (var (y, degrees) in new[] { (0.16f, 180f), (1.30f, 0f) })
            s.RotatedZ(0, y, 0, degrees, jaw =>
            {
                jaw.Disc(0, -0.04f, 0, 0.24f, 0.17f, Steel, sides: 14);
                foreach (var side in CommonShapes.PlusMinusOne) jaw.RotatedZ(side * 0.16f, 0.02f, 0, degrees: side * 10, tooth => tooth.Box(0, 0, 0, 0.14f, 0.32f, 0.17f, Steel, bevel: 0.03f));
            });
    });

    static void Shovel(ShapeBuilder m) => m.RotatedZ(0, 0, 0, degrees: -38, s =>
    {
        s.Extrusion(0, 0.36f, 0, [new(-0.34f, 0.32f), new(0.34f, 0.32f), new(0.36f, -0.06f), new(0.18f, -0.36f), new(0, -0.46f), new(-0.18f, -0.36f), new(-0.36f, -0.06f)], 0.13f, Steel, bevel: 0.04f);
        s.Cylinder(0, 0.62f, 0, 0.075f, 0.92f, Wood, sides: 9, chamfer: 0);
        s.Box(0, 1.50f, 0, 0.46f, 0.13f, 0.14f, Coral, bevel: 0.05f);
    });

    static void Washer(ShapeBuilder m)
    {
        m.Hoop(0, 0.6f, 0, 0.62f, 0.28f, Steel, sides: 26);
        m.Hoop(0.34f, 0.24f, -0.36f, 0.34f, 0.16f, SteelDark, sides: 20);
    }

    static void Plank(ShapeBuilder m)
    {
        for (var i = 0; i < 3; i++)
            m.PlaceGroup(0, i * 0.20f, i * 0.04f, degrees: 30 - i * 22, plank =>
            {
                plank.Box(0, 0, 0, 1.70f, 0.17f, 0.42f, i % 2 == 0 ? Wood : WoodDark, bevel: 0.03f);
                foreach (var side in CommonShapes.PlusMinusOne) plank.Cylinder(side * 0.66f, 0.17f, 0, 0.045f, 0.02f, SteelDark, sides: 7, chamfer: 0);
            });
    }

    static void Pipe(ShapeBuilder m)
    {
        m.Cylinder(0.40f, 0, 0, 0.20f, 0.92f, Steel, sides: 16, chamfer: 0);
        m.Ball(0.40f, 0.92f, 0, 0.20f, 0.20f, Steel, sides: 14, rings: 9);
        m.Pipe(-0.10f, 0.92f, 0, 0.20f, 1.00f, Steel, sides: 16);
        m.Cylinder(0.40f, 0, 0, 0.28f, 0.18f, Sea, sides: 16);
        m.Pipe(-0.60f, 0.92f, 0, 0.28f, 0.18f, Sea, sides: 16);
    }

    public static void Energy(ShapeBuilder m) => m.Extrusion(0, 0, 0, [new(0.22f, 1f), new(-0.62f, -0.06f), new(-0.10f, -0.06f), new(-0.26f, -1f), new(0.62f, 0.16f), new(0.12f, 0.16f)], 0.36f, Hex(0x7ED957), bevel: 0.10f);

    public static Action<ShapeBuilder>? FindVitamin(int id) => id switch
    {
        0 => Apple,
        1 => Cloud,
        2 => Carrot,
        3 => Sunshine,
        _ => null,
    };

    static void Apple(ShapeBuilder m)
    {
        m.Ball(0, 0.52f, 0, 0.58f, 0.52f, Red, sides: 18, rings: 11);
        m.Cylinder(0, 0.94f, 0, 0.045f, 0.30f, Bark, sides: 7, chamfer: 0);
        m.RotatedZ(0.04f, 1.04f, 0, degrees: -62, leaf => leaf.Ball(0, 0.22f, 0, 0.11f, 0.24f, Leaf, sides: 8, rings: 5));
        m.Ball(-0.26f, 0.74f, -0.42f, 0.08f, 0.12f, Lighten(Red, 0.7f), sides: 7, rings: 5);
    }

    static void Cloud(ShapeBuilder m)
    {
        foreach (var (x, y, size) in new[] { (-0.42f, 0.30f, 0.34f), (0f, 0.46f, 0.46f), (0.44f, 0.30f, 0.34f) }) m.Ball(x, y, 0, size, size * 0.86f, White, sides: 14, rings: 9);
        for (var i = 0; i < 3; i++) m.Box(-0.1f + i * 0.14f, -0.24f - i * 0.16f, 0, 0.9f - i * 0.16f, 0.08f, 0.08f, Hex(0x8ED5F7), bevel: 0.03f);
    }

    public static void Carrot(ShapeBuilder m) => m.RotatedZ(0, 0, 0, degrees: -40, carrot =>
    {
        carrot.Lathe(0, -0.1f, 0, [(0, 0), (0.14f, 0.22f), (0.30f, 1.0f), (0.22f, 1.14f), (0, 1.16f)], Orange, sides: 14);
        for (var i = 0; i < 4; i++) carrot.RotatedZ(0, 1.02f, 0, degrees: -36 + i * 24, leaf => leaf.Ball(0, 0.28f, 0, 0.08f, 0.30f, i % 2 == 0 ? Leaf : Green, sides: 7, rings: 4));
    });

    static void Sunshine(ShapeBuilder m)
    {
        for (var i = 0; i < 10; i++) m.RotatedZ(0, 0, 0, degrees: i * 36, ray => ray.Lathe(0, 0.56f, 0, [(0.15f, 0), (0, 0.36f)], Orange, sides: 6));
        m.Ball(0, 0, 0, 0.62f, 0.62f, Sun, sides: 20, rings: 12);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.20f, 0.08f, -0.57f, 0.05f, 0.08f, Ink, sides: 7, rings: 4);
            m.Ball(side * 0.34f, -0.10f, -0.50f, 0.08f, 0.05f, Coral, sides: 7, rings: 4);
        }
    }
}
