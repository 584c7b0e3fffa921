using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

static class KitchenMachines
{
    public static readonly BuildableModel Syrup = LabMachines.Create(Coral, height: 2.1f, [new(-0.20f, 1.15f, 0.15f, ParticleEffects.Steam)], m =>
    {
        m.Cylinder(-0.20f, 0.08f, 0.15f, 0.72f, 0.34f, SteelDark, sides: 14);
        for (var i = 0; i < 3; i++) m.Box(-0.55f + i * 0.35f, 0.16f, -0.55f, 0.20f, 0.14f, 0.10f, Sun, bevel: 0.02f);
        m.Lathe(-0.20f, 0.42f, 0.15f, [(0.62f, 0), (0.80f, 0.22f), (0.80f, 0.55f), (0.70f, 0.72f), (0.62f, 0.72f), (0.60f, 0.62f)], Coral, sides: 16);
        m.Cylinder(-0.20f, 0.98f, 0.15f, 0.62f, 0.04f, Hex(0xC94B6B), sides: 14, chamfer: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(-0.20f + side * 0.86f, 0.86f, 0.15f, 0.16f, 0.10f, 0.34f, Cream, bevel: 0.03f);
        LabMachines.SideTable(m, 0.88f, -0.62f, Coral, Hex(0xC94B6B));
    },
    new MovingPart(m =>
    {
        m.Cylinder(0, 0, 0, 0.05f, 1.05f, Wood, sides: 6, chamfer: 0);
        m.Box(0.16f, 0.02f, 0, 0.36f, 0.16f, 0.06f, WoodDark, bevel: 0.02f);
        m.Box(0, 1.02f, 0, 0.50f, 0.07f, 0.07f, WoodDark, bevel: 0.02f);
    }, t => CreateRotationZ(0.16f) * CreateRotationY(t * 2.2f) * CreateTranslation(-0.20f, 0.94f, 0.15f)));

    public static readonly BuildableModel Balm = LabMachines.Create(Mint, height: 2.5f, m =>
    {
        m.Lathe(-0.15f, 0.08f, 0.30f, [(0.74f, 0), (0.58f, 1.25f)], White, sides: 10);
        m.Lathe(-0.15f, 1.33f, 0.30f, [(0.72f, 0), (0.40f, 0.42f), (0, 0.62f)], Mint, sides: 10, smooth: false);
        m.Box(-0.15f, 0.08f, -0.40f, 0.42f, 0.60f, 0.12f, Wood, bevel: 0.03f);
        m.Disc(-0.15f, 1.02f, -0.30f, 0.15f, 0.08f, Glass, sides: 10);
        m.Lathe(0.82f, 0.08f, -0.55f, [(0.34f, 0), (0.40f, 0.26f), (0.34f, 0.26f)], Stone, sides: 12, smooth: false);
        m.Ball(0.82f, 0.30f, -0.55f, 0.32f, 0.12f, Lighten(Mint, 0.3f), sides: 10, rings: 4);
        m.Cylinder(0.20f, 0.08f, -0.95f, 0.13f, 0.16f, White, sides: 8);
        m.Cylinder(0.20f, 0.24f, -0.95f, 0.14f, 0.06f, Mint, sides: 8);
        m.Cylinder(-0.16f, 0.08f, -1.00f, 0.13f, 0.16f, White, sides: 8);
        m.Cylinder(-0.16f, 0.24f, -1.00f, 0.14f, 0.06f, Coral, sides: 8);
    },
    new MovingPart(m =>
    {
        for (var i = 0; i < 4; i++)
            m.RotatedZ(0, 0, 0, degrees: i * 90 + 20, wing =>
            {
                wing.Box(0, 0.05f, 0, 0.06f, 0.92f, 0.05f, Wood, bevel: 0);
                wing.Box(0.12f, 0.30f, 0, 0.22f, 0.62f, 0.03f, i % 2 == 0 ? Cream : Lighten(Mint), bevel: 0);
            });
        m.Ball(0, 0, -0.05f, 0.11f, 0.11f, Coral, sides: 7, rings: 4);
    }, SpinAboutZ(-0.15f, 1.40f, -0.42f, speed: 1.6f)));

    public static readonly BuildableModel Elixir = LabMachines.Create(Violet, height: 2.3f, [new(0, 1.70f, 0.10f, ParticleEffects.Steam), new(0, 1.60f, 0.10f, ParticleEffects.Sparkles, OnlyWhileWorking: true)], m =>
    {
        m.Lathe(0, 0.08f, 0.10f, [(0.72f, 0), (0.66f, 0.40f), (0.50f, 0.48f), (0, 0.48f)], Violet, sides: 14, smooth: false);
        for (var i = 0; i < 3; i++) m.Ball(-0.26f + i * 0.26f, 0.30f, -0.56f, 0.085f, 0.085f, i == 0 ? Sun : i == 1 ? Coral : Mint, sides: 6, rings: 4);
        // The glass vessel has no walls, only contents, a rim and a handle.
        m.Lathe(0, 0.56f, 0.10f, [(0.44f, 0), (0.52f, 0.34f)], Blue, sides: 14);
        m.Lathe(0, 0.90f, 0.10f, [(0.52f, 0), (0.58f, 0.30f)], Pink, sides: 14);
        m.Lathe(0, 1.20f, 0.10f, [(0.58f, 0), (0.62f, 0.22f), (0, 0.22f)], Sun, sides: 14, smooth: false);
        m.Lathe(0, 1.42f, 0.10f, [(0.64f, 0), (0.68f, 0.26f), (0.61f, 0.26f)], Lighten(Glass, 0.3f), sides: 14, smooth: false);
        m.Hoop(0.74f, 1.12f, 0.10f, 0.26f, 0.08f, White, sides: 12);
        LabMachines.SideTable(m, -0.85f, -0.66f, Violet, Blue);
    },
    new MovingPart(m => { for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0, 0, degrees: i * 120, bubble => bubble.Ball(0.30f, 0, 0, 0.11f + i * 0.02f, 0.10f, i == 0 ? Coral : i == 1 ? White : Mint, sides: 6, rings: 4)); },
        t => CreateRotationY(t * 5) * CreateTranslation(0, 1.46f + MathF.Sin(t * 7) * 0.05f, 0.10f)));

    public static readonly BuildableModel Extract = LabMachines.Create(Green, height: 2.2f, [new(-0.55f, 1.80f, 0.25f, ParticleEffects.Steam)], m =>
    {
        m.Box(-0.55f, 0.08f, 0.25f, 0.90f, 0.42f, 0.90f, SteelDark, bevel: 0.05f);
        m.Ball(-0.55f, 0.92f, 0.25f, 0.46f, 0.46f, Green, sides: 12, rings: 7);
        m.Lathe(-0.55f, 1.30f, 0.25f, [(0.16f, 0), (0.13f, 0.34f), (0.20f, 0.42f), (0, 0.46f)], Lighten(Glass, 0.3f), sides: 9);
        m.RotatedZ(-0.50f, 1.62f, 0.25f, degrees: -72, pipe => pipe.Cylinder(0, 0, 0, 0.07f, 1.10f, Hex(0xE8A368), sides: 7, chamfer: 0));
        for (var i = 0; i < 4; i++) m.Lathe(0.62f, 0.86f + i * 0.16f, 0.25f, [(0.20f, 0), (0.29f, 0.045f), (0.20f, 0.09f)], Hex(0xE8A368), sides: 10, smooth: false);
        m.Cylinder(0.62f, 0.60f, 0.25f, 0.16f, 0.86f, Lighten(Glass, 0.3f), sides: 8, chamfer: 0);
        m.Flask(0.62f, 0.08f, 0.25f, 0.52f, Sun);
        m.Lathe(0.35f, 0.08f, -0.78f, [(0.30f, 0), (0.36f, 0.22f), (0.30f, 0.22f)], Wood, sides: 9, smooth: false);
        for (var i = 0; i < 5; i++) m.Ball(0.35f + MathF.Sin(i * 1.26f) * 0.16f, 0.32f, -0.78f + MathF.Cos(i * 1.26f) * 0.16f, 0.12f, 0.11f, i % 2 == 0 ? Leaf : LeafLight, sides: 5, rings: 3);
    },
    new MovingPart(m => m.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Drop, 0.09f), 0.08f, Sun, bevel: 0.02f), t => CreateTranslation(0.62f, 0.74f - t * 0.9f % 0.36f, 0.02f)),
    new MovingPart(m => m.Ball(0, 0, 0, 0.08f, 0.08f, LeafLight, sides: 6, rings: 4), t => CreateTranslation(-0.55f + MathF.Sin(t * 5) * 0.16f, 1.30f + MathF.Abs(MathF.Sin(t * 3)) * 0.12f, 0.0f)));

    public static readonly BuildableModel Jelly = LabMachines.Create(Pink, height: 1.9f, m =>
    {
        m.Box(0, 0.08f, 0.10f, 1.70f, 0.48f, 1.30f, White, bevel: 0.06f);
        for (var i = 0; i < 3; i++) m.Box(-0.54f + i * 0.54f, 0.16f, -0.55f, 0.46f, 0.32f, 0.05f, i == 1 ? Sun : Pink, bevel: 0.02f);
        m.Lathe(0, 0.56f, 0.10f, [(0.50f, 0), (0.82f, 0.07f), (0.82f, 0.10f), (0, 0.10f)], Cream, sides: 16, smooth: false);
        foreach (var side in CommonShapes.PlusMinusOne) m.Bottle(side * 0.78f, 0.56f, -0.40f, 0.28f, side < 0 ? Mint : Violet, White);
    },
    new MovingPart(m =>
    {
        m.Lathe(0, 0, 0, [(0.62f, 0), (0.56f, 0.26f), (0.46f, 0.30f)], Pink, sides: 12);
        m.Lathe(0, 0.30f, 0, [(0.46f, 0), (0.40f, 0.24f), (0.30f, 0.28f)], Hex(0xFF86AE), sides: 12);
        m.Lathe(0, 0.58f, 0, [(0.30f, 0), (0.24f, 0.18f), (0, 0.24f)], Pink, sides: 12);
        m.Ball(0, 0.86f, 0, 0.10f, 0.10f, Red, sides: 7, rings: 5);
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.17f, 0.19f, -0.56f, 0.045f, 0.07f, Ink, sides: 5, rings: 3);
    }, t => new Matrix4x4(1, 0, 0, 0, MathF.Sin(t * 8) * 0.14f, 1 + MathF.Sin(t * 11) * 0.05f, MathF.Cos(t * 6) * 0.05f - 0.05f, 0, 0, 0, 1, 0, 0, 0.66f, 0.10f, 1)));

    const float GlassBottom = 0.24f, GlassHeight = 1.06f, GlassZ = -0.62f;

    /// <summary>The glasses in front of the fruit press, one for each vitamin.</summary>
    static readonly JuiceGlass[] juiceGlasses = [.. Enumerable.Range(0, 4).Select(static i => new JuiceGlass(new(GetGlassX(i), GlassBottom, GlassZ), radius: 0.19f, GlassHeight, lampHeight: 1.30f, MedicineIcons.GetColour("Vitamins", i)))];

    static float GetGlassX(int index) => -0.87f + index * 0.58f;

    public static readonly BuildableModel Vitamins = LabMachines.Create(Orange, height: 2.3f, [], juiceGlasses, m =>
    {
        m.Box(0, 0.08f, 0.52f, 1.50f, 0.92f, 0.86f, Orange, bevel: 0.08f);
        m.Box(0, 1.00f, 0.52f, 1.60f, 0.07f, 0.94f, Cream, bevel: 0.02f);
        m.Lathe(0, 1.07f, 0.52f, [(0.30f, 0), (0.36f, 0.08f), (0.70f, 0.46f), (0.64f, 0.46f), (0.36f, 0.14f)], White, sides: 14, smooth: false);
        foreach (var (x, z, fruit) in new[] { (-0.28f, 0.36f, Orange), (0.26f, 0.38f, Red), (0.02f, 0.74f, LeafLight), (0.04f, 0.24f, Sun) }) Fruit(m, x, 1.52f, z, 0.23f, fruit);
        // The pipe from the fruit press runs over the lids of the glasses.
        m.Box(0, 1.42f, GlassZ + 0.22f, 2.06f, 0.09f, 0.09f, Steel, bevel: 0.02f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.62f, 1.10f, -0.14f, 0.09f, 0.36f, 0.60f, Steel, bevel: 0.02f);
        m.Box(0, 0.08f, GlassZ, 2.34f, 0.10f, 0.56f, White, bevel: 0.03f);
        for (var i = 0; i < juiceGlasses.Length; i++)
        {
            var x = GetGlassX(i);
            m.Cylinder(x, 0.16f, GlassZ, 0.25f, 0.08f, Orange, sides: 14);
            m.Cylinder(x, GlassBottom, GlassZ, 0.165f, GlassHeight, Lighten(Glass, 0.35f), sides: 12, chamfer: 0);
            m.Cylinder(x, GlassBottom + GlassHeight, GlassZ, 0.25f, 0.12f, Cream, sides: 14);
            // Two bright bars on each glass look like reflections.
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(x + side * 0.185f, GlassBottom, GlassZ - 0.09f, 0.025f, GlassHeight, 0.025f, White, bevel: 0);
        }
    },
    new MovingPart(m =>
    {
        m.Cylinder(0, 0, 0, 0.12f, 0.10f, Steel, sides: 8);
        for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0.02f, 0, degrees: i * 120, blade => blade.Box(0.24f, 0, 0, 0.36f, 0.05f, 0.10f, Steel, bevel: 0.01f));
    }, SpinAboutY(0, 1.62f, 0.52f, speed: 8)));

    internal static void Fruit(ShapeBuilder m, float x, float y, float z, float size, Colour colour)
    {
        m.Ball(x, y, z, size, size * 0.94f, colour, sides: 8, rings: 5);
        m.Box(x + size * 0.2f, y + size * 0.88f, z, size * 0.5f, size * 0.18f, size * 0.3f, Leaf, bevel: 0);
    }
}
