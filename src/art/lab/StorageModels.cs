using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The laboratory's stores, and the tables on which elixirs are brewed.</summary>
public static class StorageModels
{
    /// <summary>A table with three empty test tubes. The elixir that is brewed in them is a separate model, <see cref="ElixirInTubes"/>.</summary>
    public static readonly BuildableModel ProbeTable = new(tilesX: 1, tilesY: 1, plan => plan.Place(Side.East, m =>
    {
        m.Box(0, 0.38f, 0, 0.88f, 0.08f, 0.80f, Wood, bevel: 0.03f);
        // The edges of this box aren't rounded, because many of these tables may be visible at once and rounded edges take more triangles.
        m.Box(0, 0, 0, 0.72f, 0.38f, 0.62f, White, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne) m.Plate(side * 0.18f, 0.06f, -0.32f, 0.31f, 0.26f, Lighten(Sea));
        m.Box(0, 0.46f, 0.02f, 0.74f, 0.07f, 0.30f, WoodDark, bevel: 0);
        m.Box(0, 0.66f, 0.10f, 0.74f, 0.05f, 0.08f, WoodDark, bevel: 0);
        for (var i = 0; i < 3; i++) m.Cylinder(-0.23f + i * 0.23f, 0.53f, 0, 0.085f, 0.30f, Lighten(Glass, 0.4f), sides: 6, chamfer: 0);
    }));

    /// <summary>Returns the elixir in the three test tubes of a table. The progress is 0 when brewing begins and 1 when the elixir is ready.</summary>
    public static Shape ElixirInTubes(Colour elixir, float progress) => ShapeBuilder.Build(m =>
    {
        // Even the first drops are visible above the edge of the rack, so that a table in use never looks like an empty one.
        var height = 0.13f + 0.21f * Math.Clamp(progress, 0, 1);
        // White looks like the glass, so it gets a dark edge.
        var isWhite = elixir is { R: > 220, G: > 220, B: > 220 };
        for (var i = 0; i < 3; i++)
        {
            m.Cylinder(-0.23f + i * 0.23f, 0.52f, 0, 0.095f, height, elixir, sides: 8, chamfer: 0);
            if (isWhite) m.Cylinder(-0.23f + i * 0.23f, 0.48f + height, 0, 0.11f, 0.05f, Navy, sides: 8, chamfer: 0);
            if (progress >= 1) m.Ball(-0.23f + i * 0.23f, 0.52f + height, 0, 0.10f, 0.07f, Lighten(elixir, 0.35f), sides: 7, rings: 4);
        }
    });

    /// <summary>The dust sheet over the first six tables in the laboratory.</summary>
    public static readonly BuildableModel TableCover = new(tilesX: 3, tilesY: 2, plan => plan.Place(Side.East, m =>
    {
        var sheet = Hex(0xBFD9EE);
        m.Box(0, 0, 0, 2.80f, 0.56f, 1.80f, sheet, bevel: 0.16f);
        for (var i = 0; i < 6; i++) m.Ball(-0.92f + i % 3 * 0.92f, 0.50f, -0.42f + i / 3 * 0.84f, 0.56f, 0.16f + i % 2 * 0.05f, sheet, sides: 11, rings: 4);
        for (var i = 0; i < 7; i++) m.Lathe(-1.26f + i * 0.42f, 0, -0.88f, [(0.13f, 0), (0.05f, 0.42f)], sheet, sides: 5);
        for (var i = 0; i < 4; i++) m.Lathe(-1.38f, 0, -0.66f + i * 0.44f, [(0.12f, 0), (0.05f, 0.42f)], sheet, sides: 5);
        foreach (var (x, z, degrees) in new[] { (-0.5f, -0.3f, 20f), (0.7f, 0.4f, -15f) })
            m.PlaceGroup(x, 0.60f, z, degrees, patch => patch.Box(0, 0, 0, 0.34f, 0.10f, 0.32f, Coral, bevel: 0.03f));
    }));

    // The three stores, which grow in five stages (0 to 4) ------------------------------------------------------------------

    public static BuildableModel PanaceaCollector(int stage) => new(tilesX: 3, tilesY: 3, plan => plan.Place(Side.East, m =>
    {
        var radius = 0.66f + stage * 0.05f;
        var height = 0.60f + stage * 0.04f;
        var top = 1.14f + height;
        m.Cylinder(0, 0, 0, 1.28f, 0.12f, Lighten(Violet), sides: 18);
        for (var i = 0; i < 4; i++) m.PlaceGroup(0, 0.10f, 0, degrees: i * 90 + 45, leg => leg.RotatedX(0, 0, -0.80f, degrees: 14, strut => strut.Box(0, 0, 0, 0.15f, 0.85f, 0.15f, Sun, bevel: 0.04f)));
        m.Lathe(0, 0.80f, 0, [(radius + 0.02f, 0), (radius + 0.10f, 0.08f), (radius + 0.02f, 0.16f)], Sun, sides: 16);
        m.Ball(0, 1.18f, 0, radius, height, Violet, sides: 16, rings: 10);
        m.Ball(-0.30f, 1.18f + height * 0.5f, -0.42f, 0.16f, 0.12f, Lighten(Violet, 0.7f), sides: 7, rings: 4);
        m.Lathe(0, top, 0, [(0.18f, 0), (0.18f, 0.12f), (0.52f, 0.48f), (0.46f, 0.48f), (0.12f, 0.14f)], Sun, sides: 14, smooth: false);
        m.Cylinder(0, 0.10f, -0.62f, 0.16f, 0.34f, Lighten(Glass, 0.3f), sides: 8, chamfer: 0);
        m.Cylinder(0, 0.44f, -0.50f, 0.05f, 0.42f, Steel, sides: 6, chamfer: 0);
        for (var i = 0; i < stage; i++)
            m.PlaceGroup(0, 0.12f, 0, degrees: i * 90, flask =>
            {
                flask.Ball(1.0f, 0.20f, 0, 0.20f, 0.20f, Pink, sides: 9, rings: 6);
                flask.Cylinder(1.0f, 0.36f, 0, 0.07f, 0.16f, Lighten(Glass, 0.3f), sides: 7, chamfer: 0);
                flask.Cylinder(1.0f, 0.50f, 0, 0.09f, 0.06f, WoodDark, sides: 7, chamfer: 0);
            });
        if (stage >= 2) m.Lathe(0, 1.12f + height * 0.55f, 0, [(radius * 0.86f, 0), (radius * 0.90f, 0.05f), (radius * 0.82f, 0.10f)], Sun, sides: 16);
        if (stage >= 3) m.Ball(0, top + 0.46f, 0, 0.40f, 0.16f, Pink, sides: 12, rings: 5);
        if (stage >= 4) for (var i = 0; i < 6; i++) m.PlaceGroup(0, top + 0.44f, 0, degrees: i * 60, jewel => jewel.Ball(0.52f, 0.04f, 0, 0.07f, 0.07f, Sea, sides: 6, rings: 4));
    }))
    {
        Machine = new(X: 1, Y: 1,
            new MovingPart(m => { for (var i = 0; i < 3; i++) m.PlaceGroup(0, 0, 0, degrees: i * 120, drop => drop.Ball(0, 0, -0.98f, 0.10f, 0.10f, Pink, sides: 8, rings: 6)); }, t => CreateRotationY(t * 0.8f) * CreateTranslation(0, 1.22f + MathF.Sin(t * 2) * 0.06f, 0)))
        { FrontSide = Side.East },
    };

    /// <summary>Returns the storage for medicines, plants and tools.</summary>
    public static BuildableModel Storage(int stage) => new(tilesX: 3, tilesY: 3, plan => plan.Place(1, 1, Side.East, m =>
    {
        m.Box(0, 0, 0.10f, 2.50f, 1.15f, 2.10f, Cream, bevel: 0.05f);
        m.Box(0, 0, -0.95f, 1.15f, 0.86f, 0.06f, SteelDark, bevel: 0.02f);
        for (var i = 0; i < 4; i++) m.Box(0, 0.62f + i * 0.07f, -0.99f, 1.05f, 0.05f, 0.05f, Stone, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(side * 0.90f, 0.50f, -0.96f, 0.40f, 0.40f, 0.05f, Trim, bevel: 0.02f);
            m.Box(side * 0.90f, 0.55f, -0.99f, 0.30f, 0.30f, 0.03f, Glass, bevel: 0);
        }
        for (var i = 0; i < 5; i++) m.RotatedX(-1.08f + i * 0.54f, 1.13f, -0.98f, degrees: -14, stripe => stripe.Box(0, 0, 0.05f, 0.54f, 0.07f, 0.66f, i % 2 == 0 ? Orange : White, bevel: 0.01f));
        m.Box(0, 1.14f, 0.28f, 2.62f, 0.14f, 1.90f, Orange, bevel: 0.05f);
        Crate(m, -0.72f, 0, -1.12f, 0.32f);
        var roof = 1.28f;
        var back = 0.42f;
        // At stages 2 and 4, the store gets another floor. At stages 1 and 3, it gets crates on its roof.
        for (var floor = 0; floor < stage / 2; floor++)
        {
            var width = 1.90f - floor * 0.55f;
            var depth = 1.30f - floor * 0.35f;
            m.Box(0, roof, back, width, 0.62f, depth, Cream, bevel: 0.04f);
            for (var side = 0; side < 4; side++)
                m.PlaceGroup(0, roof, back, degrees: side * 90, wall =>
                {
                    var front = -(side % 2 == 0 ? depth : width) / 2;
                    foreach (var x in CommonShapes.PlusMinusOne)
                    {
                        wall.Box(x * 0.28f, 0.16f, front - 0.01f, 0.30f, 0.32f, 0.04f, Trim, bevel: 0);
                        wall.Box(x * 0.28f, 0.20f, front - 0.03f, 0.22f, 0.24f, 0.03f, Glass, bevel: 0);
                    }
                });
            m.Box(0, roof + 0.62f, back, width + 0.16f, 0.12f, depth + 0.16f, Orange, bevel: 0.04f);
            roof += 0.74f;
        }
        if (stage % 2 == 1) foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.42f, 0.16f), (-0.34f, 0.24f)]) Crate(m, x, roof, back + z, 0.38f);
        if (stage >= 3) Crate(m, 0.98f, 1.28f, -0.45f, 0.36f);
        if (stage >= 4)
        {
            m.Cylinder(0, roof, back, 0.03f, 0.80f, White, sides: 6, chamfer: 0);
            m.Box(0.24f, roof + 0.50f, back, 0.44f, 0.28f, 0.03f, Coral, bevel: 0);
        }
        var signOffset = stage < 2 ? 0 : -0.22f;
        m.TippedForward(0, 1.52f, -0.35f + signOffset, plate => plate.Cylinder(0, -0.05f, 0, 0.30f, 0.10f, White, sides: 14));
        PharmacyMachines.Capsule(m, 0, 1.52f, -0.46f + signOffset, 0.10f, Coral, degrees: 0);
    }, facesViewer: true));

    /// <summary>Returns the tank for elixirs and vitamins. It begins with two cylinders, and gets more and taller ones as it grows.</summary>
    public static BuildableModel Tank(int stage) => new(tilesX: 3, tilesY: 3, plan => plan.Place(1, 1, Side.East, m =>
    {
        var size = 0.80f + stage * 0.10f;
        var lid = stage >= 3 ? Sun : White;
        var index = 0;
        m.Box(0, 0, 0, 2.56f, 0.16f, 2.56f, Steel, bevel: 0.05f);
        foreach (var (x, z, fullHeight, colour) in new[] { (-0.58f, -0.58f, 1.10f, Blue), (0.58f, -0.58f, 0.90f, Mint), (-0.58f, 0.52f, 1.55f, Sun), (0.58f, 0.52f, 1.80f, Coral) })
        {
            if (index++ >= 2 + stage)
            {
                m.Cylinder(x, 0.16f, z, 0.50f, 0.05f, SteelDark, sides: 14);
                continue;
            }
            var height = fullHeight * size;
            m.Cylinder(x, 0.16f, z, 0.54f, 0.16f, lid, sides: 14);
            m.Cylinder(x, 0.32f, z, 0.48f, height * 0.62f, colour, sides: 14, chamfer: 0);
            m.Cylinder(x, 0.32f + height * 0.62f, z, 0.48f, height * 0.20f, Lighten(Glass, 0.35f), sides: 14, chamfer: 0);
            m.Lathe(x, 0.32f + height * 0.82f, z, [(0.54f, 0), (0.54f, 0.08f), (0.30f, 0.24f), (0, 0.28f)], lid, sides: 14, smooth: false);
            m.Cylinder(x, 0.56f + height * 0.82f, z, 0.09f, 0.12f, colour, sides: 7);
            if (stage >= 4) m.Ball(x, 0.78f + height * 0.82f, z, 0.17f, 0.17f, Lighten(colour, 0.3f), sides: 9, rings: 6);
        }
        m.Pipe(0, 0.34f, -1.14f, 0.07f, 1.60f, Steel, sides: 7);
        foreach (var side in CommonShapes.PlusMinusOne) m.Disc(side * 0.58f, 0.36f, -1.18f, 0.12f, 0.06f, Red, sides: 8);
    }, facesViewer: true));

    internal static void Crate(ShapeBuilder m, float x, float y, float z, float size)
    {
        m.Box(x, y, z, size, size * 0.9f, size, Wood, bevel: 0.02f);
        foreach (var relativeY in (ReadOnlySpan<float>)[0.04f, 0.68f]) m.Box(x, y + size * relativeY, z, size * 1.06f, size * 0.16f, size * 1.06f, WoodDark, bevel: 0);
    }
}
