using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The models of the ward, the lift and the helipad for VIPs. The ward and the helipad have six levels. Each level adds more objects, which must
/// not stand where people walk.
/// </summary>
public static class VipModels
{
    public const int LevelCount = 6;

    static readonly StillShape[] wards = BuildLevels(FurnishWard), helipads = BuildLevels(FurnishHelipad);

    static StillShape[] BuildLevels(Action<ShapeBuilder, int> build) => [.. Enumerable.Range(0, LevelCount).Select(level => StillShape.Build(m => build(m, level)))];

    /// <summary>Returns the ward's furniture, including the bed frame. The bed itself is a separate object.</summary>
    public static StillShape GetWard(int level) => wards[level];

    public static StillShape GetHelipad(int level) => helipads[level];

    /// <summary>The middle of the bed, relative to the middle of the ward.</summary>
    public static Vector3 BedPosition => new(-1, 0, 1.75f);

    public static Platform.Colour SilkColour => Violet;

    /// <summary>Adds the bed where it stands in the ward. This is only used in pictures.</summary>
    public static void Bed(ShapeBuilder m) => m.PlaceGroup(BedPosition.X, 0, BedPosition.Z, degrees: 0, static bed => Furniture.Bed(bed, SilkColour));

    /// <summary>A cabin of the lift between the VIP ward and the clinic. Its door is on the left.</summary>
    public static StillShape Lift { get; } = StillShape.Build(static m =>
    {
        m.Box(0, 0, 0, 0.56f, 1.62f, 0.98f, Lighten(Violet, 0.25f), bevel: 0.04f);
        m.Box(0, 1.60f, 0, 0.64f, 0.12f, 1.06f, Gold, bevel: 0.03f);
        m.Box(-0.28f, 0.03f, 0, 0.05f, 1.36f, 0.80f, Gold, bevel: 0.01f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(-0.31f, 0.04f, side * 0.18f, 0.04f, 1.28f, 0.34f, Steel, bevel: 0.01f);
        m.Box(-0.335f, 0.04f, 0, 0.01f, 1.28f, 0.02f, SteelDark, bevel: 0);
        m.Box(-0.31f, 1.44f, 0, 0.04f, 0.12f, 0.40f, Ink, bevel: 0.01f);
        m.Ball(-0.34f, 1.50f, 0.10f, 0.04f, 0.04f, Green, sides: 6, rings: 4);
        m.Ball(-0.34f, 1.50f, -0.10f, 0.04f, 0.04f, Coral, sides: 6, rings: 4);
    });

    // The ward measures 7 by 6 tiles. VIPs come in through the door on the right. They walk to the foot of the bed and to the door of the lift.
    static void FurnishWard(ShapeBuilder m, int level)
    {
        var (rug, trim) = level switch { 0 => (Lighten(Violet, 0.65f), Lighten(Violet, 0.4f)), < 3 => (Lighten(Violet, 0.4f), Violet), _ => (Red, Gold) };
        m.Box(0.4f, -0.02f, -0.3f, 3.4f, 0.035f, 2.3f, trim, bevel: 0);
        m.Box(0.4f, -0.02f, -0.3f, 3.1f, 0.045f, 2.0f, rug, bevel: 0);
        m.PlaceGroup(BedPosition.X, 0, BedPosition.Z, degrees: 0, frame => BedFrame(frame, level));
        m.PlaceGroup(-2.9f, 0, 2.3f, degrees: 0, Furniture.Plant);
        m.PlaceGroup(0.1f, 0, 2.35f, degrees: 0, Furniture.NightTable);
        if (level < 1) return;

        m.PlaceGroup(1.3f, 0, 2.2f, degrees: 0, sofa => Furniture.Sofa(sofa, Pink));
        m.Cylinder(2.55f, 0, 2.15f, 0.34f, 0.42f, White, sides: 12);
        m.Bottle(2.47f, 0.42f, 2.15f, 0.34f, Green, Gold);
        m.Cylinder(2.68f, 0.42f, 2.06f, 0.06f, 0.16f, GoldLight, sides: 7);
        if (level < 2) return;

        m.PlaceGroup(-3.0f, 0, 0.6f, degrees: 90, cabinet => Furniture.LowCabinet(cabinet, Gold));
        m.PlaceGroup(-3.0f, 0, -0.7f, degrees: 0, Furniture.Plant);
        Lamp(m, -2.0f, 2.45f);
        if (level < 3) return;

        m.PlaceGroup(-2.2f, 0, -1.9f, degrees: 20, Piano);
        Lamp(m, 3.1f, 2.45f);
        if (level < 4) return;

        m.PlaceGroup(0.1f, 0, -2.15f, degrees: 0, Bath);
        if (level < 5) return;

        m.PlaceGroup(1.45f, 0, -2.3f, degrees: 0, Statue);
        for (var i = 0; i < 6; i++) m.PlaceGroup(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(-0.9f + i * 0.52f, 0.035f, -0.3f + i % 2 * 0.5f), star => star.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Star, 0.15f), 0.02f, GoldLight, bevel: 0));
    }

    static void BedFrame(ShapeBuilder m, int level)
    {
        var metal = level < 1 ? Steel : Gold;
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(side * 0.49f, 0.08f, 0, 0.09f, 0.16f, 1.84f, metal, bevel: 0.03f);
            m.Cylinder(side * 0.50f, 0, 0.96f, 0.055f, level < 3 ? 1.05f : 1.62f, metal, sides: 7);
            m.Ball(side * 0.50f, level < 3 ? 1.10f : 1.66f, 0.96f, 0.09f, 0.09f, metal, sides: 7, rings: 5);
        }
        m.Box(0, 0.30f, 0.99f, 0.94f, 0.68f, 0.08f, Violet, bevel: 0.05f);
        if (level >= 1) m.Extrusion(0, 0.92f, 0.94f, CommonShapes.Scaled(CommonShapes.Star, 0.20f), 0.10f, Gold, bevel: 0.03f);
        if (level < 3) return;
        m.Box(0, 1.58f, 0.72f, 1.16f, 0.09f, 0.62f, level < 5 ? Violet : Red, bevel: 0.03f);
        for (var i = 0; i < 5; i++) m.Ball(-0.46f + i * 0.23f, 1.56f, 0.42f, 0.12f, 0.10f, i % 2 == 0 ? Cream : GoldLight, sides: 7, rings: 4);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.53f, 0.75f, 0.74f, 0.04f, 0.84f, 0.42f, Lighten(level < 5 ? Violet : Red, 0.5f), bevel: 0.02f);
        if (level < 5) return;
        m.Lathe(0, 1.66f, 0.78f, [(0.20f, 0), (0.26f, 0.16f), (0.20f, 0.10f)], Gold, sides: 8, smooth: false);
        m.Ball(0, 1.78f, 0.78f, 0.09f, 0.09f, Red, sides: 7, rings: 5);
    }

    static void Lamp(ShapeBuilder m, float x, float z)
    {
        m.Cylinder(x, 0, z, 0.15f, 0.04f, Gold, sides: 10, chamfer: 0);
        m.Cylinder(x, 0, z, 0.03f, 1.10f, Gold, sides: 6, chamfer: 0);
        m.Lathe(x, 1.06f, z, [(0.25f, 0), (0.14f, 0.30f)], GoldLight, sides: 10);
    }

    static void Piano(ShapeBuilder m)
    {
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.42f, -0.36f), (0.42f, -0.36f), (0.05f, 0.46f)]) m.Cylinder(x, 0, z, 0.05f, 0.36f, Ink, sides: 6, chamfer: 0);
        m.Box(0, 0.34f, -0.16f, 1.10f, 0.20f, 0.66f, Ink, bevel: 0.04f);
        m.Cylinder(0.10f, 0.34f, 0.20f, 0.42f, 0.20f, Ink, sides: 14, chamfer: 0.03f);
        m.Box(0, 0.46f, -0.50f, 1.0f, 0.05f, 0.18f, White, bevel: 0.01f);
        for (var i = 0; i < 9; i++) m.Box(-0.42f + i * 0.105f, 0.50f, -0.46f, 0.045f, 0.03f, 0.11f, Ink, bevel: 0);
        m.RotatedZ(-0.22f, 0.56f, 0.06f, degrees: 34, lid => lid.Box(0.34f, 0, 0, 0.84f, 0.04f, 0.74f, Darken(Ink, 0.1f), bevel: 0.02f));
        m.Cylinder(0, 0, -0.86f, 0.19f, 0.28f, Red, sides: 10);
    }

    static void Bath(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(1.45f, 1, 0.85f), tub =>
        {
            tub.Lathe(0, 0.04f, 0, [(0.30f, 0), (0.44f, 0.30f), (0.50f, 0.40f), (0.42f, 0.36f), (0, 0.34f)], White, sides: 16);
            tub.Cylinder(0, 0.34f, 0, 0.40f, 0.03f, Lighten(Water, 0.3f), sides: 16, chamfer: 0);
        });
        foreach (var x in CommonShapes.PlusMinusOne) foreach (var z in CommonShapes.PlusMinusOne) m.Ball(x * 0.36f, 0.05f, z * 0.20f, 0.07f, 0.07f, Gold, sides: 6, rings: 4);
        for (var i = 0; i < 9; i++) m.Ball(MathF.Sin(i * 2.4f) * 0.42f, 0.40f, MathF.Cos(i * 1.9f) * 0.22f, 0.10f + i % 3 * 0.03f, 0.09f, i % 3 == 0 ? Cream : White, sides: 7, rings: 5);
        m.PlaceGroup(0.30f, 0.46f, -0.05f, degrees: 40, duck =>
        {
            duck.Ball(0, 0, 0, 0.09f, 0.07f, Sun, sides: 7, rings: 5);
            duck.Ball(0, 0.10f, -0.05f, 0.06f, 0.06f, Sun, sides: 7, rings: 5);
            duck.Ball(0, 0.09f, -0.11f, 0.03f, 0.015f, Orange, sides: 5, rings: 3);
        });
        m.Cylinder(-0.66f, 0, 0, 0.035f, 0.62f, Gold, sides: 6, chamfer: 0);
        m.Box(-0.58f, 0.58f, 0, 0.20f, 0.05f, 0.06f, Gold, bevel: 0.02f);
    }

    static void Statue(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 0.54f, 0.42f, 0.54f, White, bevel: 0.04f);
        m.Box(0, 0.12f, -0.28f, 0.34f, 0.14f, 0.02f, Gold, bevel: 0);
        m.Lathe(0, 0.42f, 0, [(0.16f, 0), (0.11f, 0.10f), (0.20f, 0.42f), (0.08f, 0.54f)], Gold, sides: 10);
        m.Ball(0, 1.10f, 0, 0.17f, 0.17f, GoldLight, sides: 10, rings: 7);
        m.Box(0, 1.12f, -0.15f, 0.28f, 0.07f, 0.06f, Ink, bevel: 0.02f);
        m.RotatedX(0.17f, 0.78f, 0, degrees: -38, arm => arm.Cylinder(0, 0, 0, 0.045f, 0.42f, Gold, sides: 6));
        m.Extrusion(0.42f, 1.20f, 0, CommonShapes.Scaled(CommonShapes.Star, 0.14f), 0.07f, GoldLight, bevel: 0.02f);
    }

    // The helipad measures 6 by 6 tiles. VIPs leave it in the middle of its left side.
    static void FurnishHelipad(ShapeBuilder m, int level)
    {
        const float Size = 6, Edge = Size / 2 - 0.32f;
        var (accent, middle) = level switch { 0 => (Lighten(Stone, 0.5f), Stone), < 3 => (Violet, Lighten(Violet, 0.72f)), _ => (Gold, Lighten(Violet, level < 5 ? 0.5f : 0.25f)) };
        m.Box(0, -0.02f, 0, Size - 0.10f, 0.08f, Size - 0.10f, level < 4 ? Stone : Cream, bevel: 0.03f);
        m.Cylinder(0, 0.05f, 0, Size * 0.42f, 0.02f, accent, sides: 28, chamfer: 0);
        m.Cylinder(0, 0.06f, 0, Size * 0.37f, 0.02f, middle, sides: 28, chamfer: 0);
        var sign = level switch { 0 => Lighten(Stone, 0.6f), < 3 => Violet, _ => White };
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * Size * 0.12f, 0.07f, 0, Size * 0.07f, 0.025f, Size * 0.40f, sign, bevel: 0);
        m.Box(0, 0.07f, 0, Size * 0.24f, 0.025f, Size * 0.07f, sign, bevel: 0);
        if (level == 0)
        {
            // Grass grows in the cracks.
            for (var i = 0; i < 14; i++)
            {
                var (x, z) = (MathF.Sin(i * 2.4f) * 2.5f, MathF.Cos(i * 3.9f) * 2.5f);
                m.AddSwaying(blade => blade.Lathe(x, 0.05f, z, [(0.07f, 0), (0, 0.16f + i % 3 * 0.05f)], i % 2 == 0 ? Leaf : LeafDark, sides: 4));
            }
            return;
        }
        foreach (var x in CommonShapes.PlusMinusOne)
            foreach (var z in CommonShapes.PlusMinusOne)
            {
                m.Cylinder(x * Edge, 0.05f, z * Edge, 0.10f, 0.10f, SteelDark, sides: 7);
                m.Ball(x * Edge, 0.16f, z * Edge, 0.08f, 0.07f, GoldLight, sides: 7, rings: 4);
            }
        if (level < 2) return;

        // There is a windsock, and a carpet leads towards the ward.
        m.Cylinder(Edge - 0.1f, 0.05f, Edge - 0.5f, 0.035f, 1.30f, White, sides: 6, chamfer: 0);
        m.AddSwaying(sock => sock.RotatedX(Edge - 0.1f, 1.30f, Edge - 0.5f, degrees: 74, cloth =>
        {
            for (var i = 0; i < 4; i++) cloth.Lathe(0, i * 0.16f, 0, [(0.15f - i * 0.02f, 0), (0.13f - i * 0.02f, 0.16f)], i % 2 == 0 ? Coral : White, sides: 8);
        }));
        m.Box(-2.1f, 0.075f, -0.5f, 1.7f, 0.02f, 0.80f, Red, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(-2.1f, 0.08f, -0.5f + side * 0.37f, 1.7f, 0.02f, 0.05f, Gold, bevel: 0);
        if (level < 3) return;

        foreach (var z in (ReadOnlySpan<float>)[-1.08f, 0.08f])
            foreach (var x in (ReadOnlySpan<float>)[-2.85f, -2.15f])
            {
                m.Cylinder(x, 0.05f, z, 0.035f, 0.46f, Gold, sides: 6, chamfer: 0);
                m.Ball(x, 0.55f, z, 0.07f, 0.07f, GoldLight, sides: 7, rings: 5);
            }
        foreach (var z in (ReadOnlySpan<float>)[-1.08f, 0.08f]) m.Box(-2.5f, 0.38f, z, 0.70f, 0.05f, 0.05f, Red, bevel: 0.02f);
        if (level < 4) return;

        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-Edge, Edge - 0.5f), (Edge - 0.5f, -Edge), (-Edge, -Edge + 0.5f)]) Palm(m, x, z);
        if (level < 5) return;

        m.PlaceGroup(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.12f, 1.72f), star => star.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Star, 0.34f), 0.03f, Gold, bevel: 0));
        m.PlaceGroup(Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.12f, -1.72f), star => star.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Star, 0.34f), 0.03f, Gold, bevel: 0));
        for (var i = 0; i < 20; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 20);
            m.Ball(sin * Size * 0.42f, 0.09f, cos * Size * 0.42f, 0.07f, 0.05f, i % 2 == 0 ? GoldLight : White, sides: 6, rings: 3);
        }
    }

    static void Palm(ShapeBuilder m, float x, float z)
    {
        m.Lathe(x, 0.05f, z, [(0.20f, 0), (0.26f, 0.30f), (0.20f, 0.28f)], Gold, sides: 9, smooth: false);
        m.Cylinder(x, 0.28f, z, 0.06f, 0.86f, Bark, sides: 6, chamfer: 0);
        for (var i = 0; i < 7; i++) m.AddSwaying(top => top.PlaceGroup(x, 1.12f, z, degrees: i * 51.4f, leaf => leaf.RotatedX(0, 0, 0, degrees: 62, blade => blade.Lathe(0, 0, 0, [(0.02f, 0), (0.10f, 0.24f), (0, 0.66f)], i % 2 == 0 ? Leaf : LeafDark, sides: 4))));
    }
}
