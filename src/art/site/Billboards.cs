using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The models of the town's open-air cinema, with its curtain open or closed, and of the reels above its screen.</summary>
public static class Billboards
{
    const float Front = -0.13f, Bottom = 0.95f, Top = 2.15f, HalfWidth = 1.26f;

    public static readonly StillShape OpenBillboard = StillShape.Build(m =>
    {
        Wall(m);
        m.Box(0, Bottom, Front + 0.03f, 2 * HalfWidth, Top - Bottom, 0.04f, Hex(0xFFF3C4), bevel: 0);
        m.Extrusion(-0.44f, 1.55f, Front - 0.03f, CommonShapes.Scaled(CommonShapes.Star, 0.36f), 0.06f, Orange, bevel: 0.02f);
        m.Extrusion(0.42f, 1.55f, Front - 0.03f, [new(-0.24f, -0.30f), new(-0.24f, 0.30f), new(0.32f, 0)], 0.06f, Coral, bevel: 0.02f);
        foreach (var side in CommonShapes.PlusMinusOne) Curtain(m, side * (HalfWidth - 0.14f), folds: 2);
        Bulbs(m, GoldLight);
    });

    public static readonly StillShape ClosedBillboard = StillShape.Build(m =>
    {
        Wall(m);
        Curtain(m, 0, folds: 17);
        Bulbs(m, Hex(0xB9C2D3));
    });

    public static readonly Machine Reels = new(X: 0, Y: 0, Reel(-0.52f, 0.34f, speed: 2.4f), Reel(0.30f, 0.27f, speed: 3));

    static MovingPart Reel(float x, float radius, float speed) => new(m =>
    {
        m.Disc(0, 0, 0, radius, 0.07f, SteelDark, sides: 20);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Disc(sin * radius * 0.58f, cos * radius * 0.58f, -0.03f, radius * 0.22f, 0.05f, White, sides: 9);
        }
        m.Disc(0, 0, -0.04f, radius * 0.18f, 0.06f, Coral, sides: 9);
    }, MovingPart.SpinAboutZ(x, 2.42f + radius, 0, -speed));

    static void Wall(ShapeBuilder m)
    {
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 1.0f, 0, 0.05f, 0.14f, 0.85f, 0.14f, SteelDark, bevel: 0.02f);
        m.Box(0, 0.80f, 0, 2.80f, 1.50f, 0.16f, Navy, bevel: 0.05f);
        m.Box(0, 2.26f, -0.04f, 2.92f, 0.16f, 0.30f, Coral, bevel: 0.04f);
        m.Box(0, 0.76f, -0.08f, 2.86f, 0.12f, 0.24f, Gold, bevel: 0.03f);
    }

    static void Curtain(ShapeBuilder m, float x, int folds)
    {
        for (var i = 0; i < folds; i++) m.Cylinder(x + (i - (folds - 1) / 2f) * 0.145f, Bottom - 0.06f, Front - 0.01f, 0.085f, Top - Bottom + 0.12f, i % 2 == 0 ? Red : Coral, sides: 7, chamfer: 0);
    }

    static void Bulbs(ShapeBuilder m, Colour light)
    {
        for (var i = 0; i < 7; i++) m.Ball(-1.2f + i * 0.4f, 2.34f, -0.21f, 0.075f, 0.075f, light, sides: 7, rings: 5);
    }
}
