using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Laboratory machines with mist, syringes, lenses or drip bags.</summary>
static class GlassMachines
{
    public static readonly BuildableModel Inhaler = LabMachines.Create(Hex(0x8ED5F7), height: 2.1f, m =>
    {
        var sky = Hex(0x8ED5F7);
        m.Pipe(0, 0.72f, 0.35f, 0.50f, 1.50f, White, sides: 14);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Pipe(side * 0.45f, 0.72f, 0.35f, 0.52f, 0.14f, sky, sides: 14);
            m.Ball(side * 0.75f, 0.72f, 0.35f, 0.46f, 0.46f, sky, sides: 10, rings: 6);
            m.Box(side * 0.50f, 0.08f, 0.35f, 0.20f, 0.30f, 0.70f, SteelDark, bevel: 0.03f);
        }
        m.Lathe(0, 1.16f, 0.35f, [(0.16f, 0), (0.16f, 0.26f), (0.34f, 0.46f), (0.29f, 0.46f), (0.10f, 0.24f)], Coral, sides: 10, smooth: false);
        m.Disc(0, 0.74f, -0.17f, 0.19f, 0.06f, Cream);
        m.RotatedZ(0, 0.74f, -0.22f, degrees: 35, hand => hand.Box(0, 0, 0, 0.03f, 0.14f, 0.02f, Red, bevel: 0));
        foreach (var (x, colour) in new[] { (-0.62f, Blue), (0.0f, Violet), (0.62f, Mint) })
        {
            m.Box(x, 0.08f, -0.82f, 0.24f, 0.42f, 0.22f, colour, bevel: 0.05f);
            m.Box(x, 0.08f, -0.98f, 0.20f, 0.15f, 0.18f, Lighten(colour), bevel: 0.04f);
            m.Cylinder(x, 0.48f, -0.82f, 0.07f, 0.12f, Steel, sides: 6, chamfer: 0);
        }
    },
    Cloud(phase: 0), Cloud(phase: 0.33f), Cloud(phase: 0.66f));

    public static readonly BuildableModel Shots = LabMachines.Create(Mint, height: 2.7f, m =>
    {
        m.Box(0, 0.08f, 0.45f, 1.30f, 0.36f, 0.90f, White, bevel: 0.06f);
        m.Box(0, 0.40f, 0.82f, 0.30f, 1.80f, 0.16f, Steel, bevel: 0.04f);
        foreach (var y in (ReadOnlySpan<float>)[0.95f, 1.60f]) m.Box(0, y, 0.58f, 0.84f, 0.12f, 0.46f, Steel, bevel: 0.03f);
        m.Lathe(0, 0.44f, 0.40f, [(0.02f, 0), (0.04f, 0.24f), (0.12f, 0.28f), (0.14f, 0.38f), (0.30f, 0.44f)], White, sides: 10);
        m.Cylinder(0, 0.88f, 0.40f, 0.32f, 0.62f, Mint, sides: 12, chamfer: 0);
        m.Cylinder(0, 1.50f, 0.40f, 0.32f, 0.34f, Lighten(Glass, 0.4f), sides: 12, chamfer: 0);
        m.Cylinder(0, 1.82f, 0.40f, 0.42f, 0.09f, White, sides: 12);
        for (var i = 0; i < 4; i++) m.Box(-0.02f, 0.98f + i * 0.16f, 0.075f, i % 2 == 0 ? 0.22f : 0.14f, 0.035f, 0.03f, Navy, bevel: 0);
        for (var i = 0; i < 4; i++)
        {
            m.Cylinder(-0.66f + i * 0.44f, 0.08f, -0.78f, 0.15f, 0.26f, i % 2 == 0 ? Mint : Blue, sides: 9);
            m.Cylinder(-0.66f + i * 0.44f, 0.34f, -0.78f, 0.11f, 0.10f, Coral, sides: 8);
        }
    },
    new MovingPart(m =>
    {
        m.Cylinder(0, 0, 0, 0.10f, 0.56f, Steel, sides: 7, chamfer: 0);
        m.Cylinder(0, 0.54f, 0, 0.36f, 0.11f, Coral, sides: 12);
    }, t => CreateTranslation(0, 1.72f + MathF.Cos(t * 2.2f) * 0.16f, 0.40f)));

    public static readonly BuildableModel MicroscopeMachine = LabMachines.Create(Hex(0x7FA6DC), height: 2.6f, m =>
    {
        Microscope(m, 0, 0.08f, 0.30f, 1);
        m.Box(-0.72f, 0.08f, -0.82f, 0.60f, 0.10f, 0.44f, White, bevel: 0.02f);
        m.Cylinder(-0.82f, 0.18f, -0.82f, 0.11f, 0.03f, Coral, sides: 8, chamfer: 0);
        m.Cylinder(-0.58f, 0.18f, -0.82f, 0.11f, 0.03f, Mint, sides: 8, chamfer: 0);
        m.Flask(0.80f, 0.08f, -0.78f, 0.42f, Violet);
    },
    new MovingPart(m => { for (var i = 0; i < 5; i++) m.Ball(MathF.Sin(i * 1.26f) * 0.20f, 0, MathF.Cos(i * 1.26f) * 0.20f, 0.075f, 0.055f, i % 2 == 0 ? Green : Pink, sides: 6, rings: 3); }, SpinAboutY(0, 0.78f, -0.08f, speed: 1.5f)));

    public static readonly BuildableModel Drips = LabMachines.Create(Hex(0x6FC7E8), height: 2.6f, m =>
    {
        m.Cylinder(0, 0.08f, 0.20f, 0.62f, 0.14f, SteelDark, sides: 12);
        m.Cylinder(0, 0.20f, 0.20f, 0.08f, 2.05f, Steel, sides: 8, chamfer: 0);
        for (var i = 0; i < 4; i++)
            m.PlaceGroup(0, 0, 0.20f, degrees: i * 90 + 45, arm =>
            {
                arm.Box(0, 2.12f, -0.36f, 0.06f, 0.06f, 0.72f, Steel, bevel: 0);
                var bag = i switch { 0 => Coral, 1 => Sun, 2 => Mint, _ => Blue };
                arm.Box(0, 1.42f, -0.68f, 0.46f, 0.44f, 0.20f, bag, bevel: 0.08f);
                arm.Box(0, 1.80f, -0.68f, 0.46f, 0.28f, 0.20f, Lighten(Glass, 0.45f), bevel: 0.08f);
                arm.Cylinder(0, 0.50f, -0.68f, 0.025f, 0.92f, Lighten(bag), sides: 4, chamfer: 0);
                arm.Lathe(0, 0.08f, -0.68f, [(0.17f, 0), (0.21f, 0.36f), (0, 0.36f)], Lighten(bag, 0.25f), sides: 9, smooth: false);
            });
    },
    [.. Enumerable.Range(0, 4).Select(i => new MovingPart(m => m.Ball(0, 0, 0, 0.055f, 0.075f, i switch { 0 => Coral, 1 => Sun, 2 => Mint, _ => Blue }, sides: 6, rings: 4),
        t => CreateTranslation(0, 1.36f - (t * 0.9f + i * 0.27f) % 1 * 0.85f, -0.76f) * CreateRotationY((i * 90 + 45) * MathF.PI / 180) * CreateTranslation(0, 0, 0.20f)))]);

    /// <summary>Adds a microscope, which serves as a laboratory machine and as a decoration.</summary>
    internal static void Microscope(ShapeBuilder m, float x, float y, float z, float size)
    {
        var blue = Hex(0x7FA6DC);
        m.PlaceGroup(CreateScale(size) * CreateTranslation(x, y, z), scope =>
        {
            scope.Box(0, 0, 0, 1.30f, 0.22f, 1.30f, blue, bevel: 0.08f);
            scope.Box(0, 0.20f, 0.46f, 0.34f, 1.30f, 0.30f, White, bevel: 0.06f);
            scope.Box(0, 0.52f, -0.05f, 0.96f, 0.10f, 0.80f, Ink, bevel: 0.03f);
            scope.RotatedX(0, 0.84f, -0.10f, degrees: 16, tube =>
            {
                tube.Cylinder(0, 0, 0, 0.12f, 0.26f, Steel, sides: 9, chamfer: 0);
                tube.Cylinder(0, 0.22f, 0, 0.24f, 0.20f, White, sides: 12);
                tube.Cylinder(0, 0.40f, 0, 0.18f, 0.76f, blue, sides: 12);
                tube.Cylinder(0, 1.14f, 0, 0.24f, 0.14f, White, sides: 12);
                tube.Cylinder(0, 1.27f, 0, 0.16f, 0.05f, Ink, sides: 10);
            });
            scope.Box(0, 1.40f, 0.30f, 0.24f, 0.22f, 0.40f, White, bevel: 0.05f);
            foreach (var side in CommonShapes.PlusMinusOne) scope.Pipe(side * 0.24f, 0.86f, 0.46f, 0.17f, 0.16f, Coral, sides: 10);
        });
    }

    static MovingPart Cloud(float phase) => new(m =>
    {
        m.Ball(0, 0, 0, 0.24f, 0.17f, White, sides: 8, rings: 5);
        m.Ball(0.20f, -0.03f, 0, 0.16f, 0.12f, White, sides: 7, rings: 4);
        m.Ball(-0.20f, -0.03f, 0.02f, 0.15f, 0.11f, White, sides: 7, rings: 4);
    }, t =>
    {
        var progress = (t * 0.4f + phase) % 1;
        return CreateScale(0.35f + progress * 0.75f) * CreateTranslation(MathF.Sin(progress * 5 + phase * 9) * 0.14f, 1.56f + progress * 0.75f, 0.35f);
    });
}
