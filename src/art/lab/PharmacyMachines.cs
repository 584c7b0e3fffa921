using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Laboratory machines that make drops, capsules and tablets.</summary>
static class PharmacyMachines
{
    public static readonly BuildableModel EyeDrops = LabMachines.Create(Blue, height: 2.3f, m =>
    {
        m.Lathe(-0.10f, 0.08f, 0.20f, [(0.66f, 0), (0.60f, 0.34f), (0.40f, 0.42f)], Blue, sides: 14);
        m.Cylinder(0.86f, 0.08f, 0.55f, 0.08f, 2.05f, Steel, sides: 7, chamfer: 0);
        m.Box(0.40f, 2.06f, 0.50f, 1.02f, 0.10f, 0.12f, Steel, bevel: 0.03f);
        m.Lathe(-0.10f, 1.66f, 0.44f, [(0.03f, 0), (0.10f, 0.14f), (0.10f, 0.36f)], Lighten(Glass, 0.2f), sides: 8);
        m.Ball(-0.10f, 2.18f, 0.44f, 0.18f, 0.20f, Coral, sides: 8, rings: 5);
        LabMachines.SideTable(m, 0.84f, -0.62f, Blue, Glass);
    },
    new MovingPart(m =>
    {
        m.Ball(0, 0, 0, 0.56f, 0.56f, White, sides: 14, rings: 9);
        m.Ball(0, 0.04f, -0.40f, 0.27f, 0.27f, Blue, sides: 10, rings: 6);
        m.Ball(0, 0.05f, -0.58f, 0.14f, 0.14f, Ink, sides: 8, rings: 5);
        m.Ball(0.08f, 0.14f, -0.68f, 0.05f, 0.05f, White, sides: 5, rings: 3);
    }, t => CreateRotationX(0.25f + MathF.Sin(t * 1.7f) * 0.18f) * CreateRotationY(MathF.Sin(t * 1.1f) * 0.5f) * CreateTranslation(-0.10f, 0.94f, 0.20f)),
    new MovingPart(m => m.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Drop, 0.10f), 0.09f, Blue, bevel: 0.02f), t => CreateTranslation(-0.10f, 1.66f - t * 0.8f % 0.20f, 0.30f)));

    public static readonly BuildableModel Nose = LabMachines.Create(Hex(0xF4B08A), height: 2.0f, m =>
    {
        m.Box(0, 0.08f, 0.35f, 1.80f, 0.50f, 0.90f, White, bevel: 0.06f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.45f, 0.16f, -0.11f, 0.76f, 0.32f, 0.05f, Hex(0xF4B08A), bevel: 0.02f);
        m.Bottle(-0.72f, 0.08f, -0.72f, 0.62f, Mint, White);
        m.Bottle(-0.28f, 0.08f, -0.90f, 0.48f, Blue, White);
        m.Bottle(0.62f, 0.08f, -0.80f, 0.56f, Sun, White);
        m.Box(0.18f, 0.08f, -0.88f, 0.34f, 0.22f, 0.26f, Lighten(Blue), bevel: 0.04f);
        m.Ball(0.18f, 0.34f, -0.88f, 0.12f, 0.09f, White, sides: 5, rings: 3);
    },
    new MovingPart(m =>
    {
        var skin = Hex(0xF7C4A2);
        // The spectacles and the moustache make it clear that this is a nose.
        m.Lathe(0, 0.26f, 0.02f, [(0.30f, 0), (0.22f, 0.40f), (0.15f, 0.80f), (0, 0.88f)], skin, sides: 10);
        m.Ball(0, 0.42f, -0.26f, 0.30f, 0.25f, skin, sides: 11, rings: 7);
        m.Ball(0, 0.46f, -0.50f, 0.12f, 0.10f, Hex(0xFF9E8F), sides: 7, rings: 4);
        m.Box(0, 0.94f, -0.20f, 0.34f, 0.07f, 0.07f, Ink, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.26f, 0.36f, -0.10f, 0.17f, 0.15f, skin, sides: 8, rings: 5);
            m.Ball(side * 0.27f, 0.16f, -0.22f, 0.30f, 0.13f, Bark, sides: 8, rings: 5);
            m.Hoop(side * 0.38f, 0.92f, -0.18f, 0.26f, 0.07f, Ink, sides: 14);
            m.Disc(side * 0.38f, 0.92f, -0.16f, 0.21f, 0.04f, Lighten(Glass, 0.3f), sides: 12);
        }
    }, t => CreateScale(1 + MathF.Sin(t * 9) * 0.04f, 1 + MathF.Sin(t * 4.5f) * 0.06f, 1) * CreateTranslation(0, 0.58f, 0.35f)));

    public static readonly BuildableModel Capsules = LabMachines.Create(Red, height: 2.2f, m =>
    {
        m.Box(0, 0.08f, 0.40f, 2.10f, 0.42f, 1.00f, Steel, bevel: 0.06f);
        m.Box(0, 0.50f, 0.40f, 1.90f, 0.05f, 0.80f, Ink, bevel: 0.02f);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(side * 0.94f, 0.50f, 0.40f, 0.22f, 0.90f, 0.62f, White, bevel: 0.05f);
            m.Disc(side * 0.94f, 1.05f, 0.07f, 0.09f, 0.05f, Sun, sides: 8);
        }
        m.Lathe(0.10f, 0.08f, -0.75f, [(0.46f, 0), (0.54f, 0.24f), (0.48f, 0.24f), (0.46f, 0.14f)], Cream, sides: 12, smooth: false);
        for (var i = 0; i < 6; i++) Capsule(m, 0.10f + MathF.Sin(i * 1.05f) * 0.24f, 0.30f + i % 2 * 0.05f, -0.75f + MathF.Cos(i * 1.05f) * 0.24f, 0.10f, i % 2 == 0 ? Red : Blue, i * 50);
    },
    new MovingPart(m => CapsuleHalf(m, Red, side: -1), t => CreateTranslation(-0.03f - (1 - MathF.Cos(t * 3)) * 0.12f, 0.98f, 0.40f)),
    new MovingPart(m => CapsuleHalf(m, White, side: 1), t => CreateTranslation(0.03f + (1 - MathF.Cos(t * 3)) * 0.12f, 0.98f, 0.40f)));

    public static readonly BuildableModel Pills = LabMachines.Create(Sea, height: 2.4f, m =>
    {
        m.Box(0, 0.08f, 0.50f, 1.50f, 0.55f, 0.80f, Sea, bevel: 0.06f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Cylinder(side * 0.60f, 0.60f, 0.60f, 0.07f, 1.35f, Steel, sides: 7, chamfer: 0);
        m.Box(0, 1.88f, 0.60f, 1.50f, 0.26f, 0.50f, Sea, bevel: 0.06f);
        m.Lathe(0, 2.14f, 0.60f, [(0.16f, 0), (0.42f, 0.34f), (0.37f, 0.34f), (0.10f, 0.06f)], White, sides: 10, smooth: false);
        m.Cylinder(0, 0.62f, 0.50f, 0.34f, 0.07f, White, sides: 12);
        m.Box(0, 0.08f, -0.55f, 1.90f, 0.26f, 0.58f, SteelDark, bevel: 0.05f);
        m.Box(0, 0.33f, -0.55f, 1.86f, 0.03f, 0.48f, Ink, bevel: 0);
    },
    new MovingPart(m =>
    {
        m.Cylinder(0, 0, 0, 0.30f, 0.16f, White, sides: 12);
        m.Cylinder(0, 0.14f, 0, 0.12f, 0.78f, Steel, sides: 7, chamfer: 0);
    }, t => CreateTranslation(0, 0.80f + MathF.Abs(MathF.Cos(t * 3.2f)) * 0.42f, 0.56f)),
    new MovingPart(m => { for (var i = 0; i < 4; i++) Tablet(m, i * 0.45f, 0, 0, i % 2 == 0 ? White : Pink); }, t => CreateTranslation(-0.80f + t * 0.4f % 0.45f * 0.5f, 0.36f, -0.55f)));

    public static readonly BuildableModel Fizz = LabMachines.Create(Sun, height: 2.2f, m =>
    {
        m.Lathe(0, 0.08f, 0.15f, [(0.62f, 0), (0.82f, 1.15f), (0.82f, 1.15f)], Hex(0xFFCB57), sides: 16);
        m.Cylinder(0, 1.20f, 0.15f, 0.80f, 0.05f, Hex(0xFFE49A), sides: 16, chamfer: 0);
        m.Lathe(0, 1.22f, 0.15f, [(0.83f, 0), (0.88f, 0.30f), (0.80f, 0.30f)], Lighten(Glass, 0.35f), sides: 16, smooth: false);
        m.RotatedZ(0.34f, 0.90f, 0.30f, degrees: -16, straw =>
        {
            straw.Cylinder(0, 0, 0, 0.06f, 1.20f, Coral, sides: 7, chamfer: 0);
            straw.Cylinder(0, 0.90f, 0, 0.065f, 0.12f, White, sides: 7, chamfer: 0);
        });
        foreach (var (x, z, layer) in new[] { (-0.80f, -0.82f, 0f), (-0.72f, -0.78f, 1f), (0.82f, -0.80f, 0f) }) Tablet(m, x, 0.08f + layer * 0.13f, z, layer > 0 ? Orange : White, 0.24f);
    },
    Bubble(-0.30f, 0.30f, 0.12f, phase: 0), Bubble(0.10f, -0.25f, 0.15f, phase: 0.3f), Bubble(0.36f, 0.10f, 0.10f, phase: 0.6f), Bubble(-0.12f, 0.52f, 0.11f, phase: 0.8f));

    internal static void Capsule(ShapeBuilder m, float x, float y, float z, float size, Colour colour, float degrees) => m.PlaceGroup(x, y, z, degrees, c =>
    {
        c.Pipe(-size * 0.5f, 0, 0, size, size, colour, sides: 7);
        c.Pipe(size * 0.5f, 0, 0, size, size, White, sides: 7);
        c.Ball(-size, 0, 0, size, size, colour, sides: 7, rings: 4);
        c.Ball(size, 0, 0, size, size, White, sides: 7, rings: 4);
    });

    internal static void Tablet(ShapeBuilder m, float x, float y, float z, Colour colour, float size = 0.14f)
    {
        m.Lathe(x, y, z, [(size, 0), (size, size * 0.4f), (size * 0.8f, size * 0.6f), (0, size * 0.6f)], colour, sides: 10, smooth: false);
        m.Box(x, y + size * 0.56f, z, size * 1.4f, size * 0.1f, size * 0.16f, Darken(colour, 0.12f), bevel: 0);
    }

    static void CapsuleHalf(ShapeBuilder m, Colour colour, int side)
    {
        m.Pipe(side * 0.20f, 0, 0, 0.36f, 0.40f, colour, sides: 14);
        m.Ball(side * 0.40f, 0, 0, 0.36f, 0.36f, colour, sides: 12, rings: 7);
    }

    static MovingPart Bubble(float x, float z, float size, float phase) => new(m => m.Ball(0, 0, 0, size, size, White, sides: 7, rings: 5), t =>
    {
        var progress = (t * 0.8f + phase) % 1;
        return CreateScale(0.4f + progress * 0.7f) * CreateTranslation(x, 1.24f + progress * 0.55f, 0.15f + z * 0.6f);
    });
}
