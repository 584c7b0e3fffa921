using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.MovingPart;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Where the laboratory collects and keeps things, and the tables on which elixirs are brewed.</summary>
public static class Stores
{
    /// <summary>One tile: an empty rack of three tubes. What brews in it is <see cref="Brew"/>.</summary>
    public static readonly Look ProbeTable = new(1, 1, plan => plan.Put(Side.East, m =>
    {
        m.Box(0, 0.38f, 0, 0.88f, 0.08f, 0.80f, Wood, 0.03f);
        // Without soft edges: forty of these may stand in view.
        m.Box(0, 0, 0, 0.72f, 0.38f, 0.62f, White, 0);
        foreach (var side in Pieces.Sides) m.Plate(side * 0.18f, 0.06f, -0.32f, 0.31f, 0.26f, Pale(Sea));
        m.Box(0, 0.46f, 0.02f, 0.74f, 0.07f, 0.30f, WoodDark, 0);
        m.Box(0, 0.66f, 0.10f, 0.74f, 0.05f, 0.08f, WoodDark, 0);
        for (var i = 0; i < 3; i++) m.Can(-0.23f + i * 0.23f, 0.53f, 0, 0.085f, 0.30f, Pale(Glass, 0.4f), 6, 0);
    })) { Height = 1.1f };

    /// <summary>Stands on a probe table: the tubes with what is brewing, from nothing (0) to done (1).</summary>
    public static Shape Brew(Colour elixir, float done) => ShapeBuilder.Build(m =>
    {
        // The first drops are seen over the rack's edge: a filled table must not look like an empty one.
        var high = 0.13f + 0.21f * Math.Clamp(done, 0, 1);
        for (var i = 0; i < 3; i++)
        {
            m.Can(-0.23f + i * 0.23f, 0.52f, 0, 0.095f, high, elixir, 8, 0);
            if (done >= 1) m.Ball(-0.23f + i * 0.23f, 0.52f + high, 0, 0.10f, 0.07f, Pale(elixir, 0.35f), 7, 4);
        }
    });

    /// <summary>Covers the first six tables until the player uncovers them.</summary>
    public static readonly Look Cover = new(3, 2, plan => plan.Put(Side.East, m =>
    {
        var sheet = Hex(0xBFD9EE);
        m.Box(0, 0, 0, 2.80f, 0.56f, 1.80f, sheet, 0.16f);
        for (var i = 0; i < 6; i++) m.Ball(-0.92f + i % 3 * 0.92f, 0.50f, -0.42f + i / 3 * 0.84f, 0.56f, 0.16f + i % 2 * 0.05f, sheet, 11, 4);
        for (var i = 0; i < 7; i++) m.Lathe(-1.26f + i * 0.42f, 0, -0.88f, [(0.13f, 0), (0.05f, 0.42f)], sheet, 5);
        for (var i = 0; i < 4; i++) m.Lathe(-1.38f, 0, -0.66f + i * 0.44f, [(0.12f, 0), (0.05f, 0.42f)], sheet, 5);
        foreach (var (x, z, turn) in new[] { (-0.5f, -0.3f, 20f), (0.7f, 0.4f, -15f) })
            m.Placed(x, 0.60f, z, turn, patch => patch.Box(0, 0, 0, 0.34f, 0.10f, 0.32f, Coral, 0.03f));
    })) { Height = 1.2f };

    public static readonly Look Collector = new(3, 3, plan => plan.Put(Side.East, m =>
    {
        m.Can(0, 0, 0, 1.28f, 0.12f, Pale(Violet), 18);
        for (var i = 0; i < 4; i++) m.Placed(0, 0.10f, 0, i * 90 + 45, leg => leg.Tilted(0, 0, -0.80f, 14, strut => strut.Box(0, 0, 0, 0.15f, 0.85f, 0.15f, Sun, 0.04f)));
        m.Lathe(0, 0.80f, 0, [(0.80f, 0), (0.88f, 0.08f), (0.80f, 0.16f)], Sun, 16);
        m.Ball(0, 1.18f, 0, 0.78f, 0.70f, Violet, 16, 10);
        m.Ball(-0.30f, 1.50f, -0.42f, 0.16f, 0.12f, Pale(Violet, 0.7f), 7, 4);
        m.Lathe(0, 1.84f, 0, [(0.18f, 0), (0.18f, 0.12f), (0.52f, 0.48f), (0.46f, 0.48f), (0.12f, 0.14f)], Sun, 14, smooth: false);
        m.Can(0, 0.10f, -0.62f, 0.16f, 0.34f, Pale(Glass, 0.3f), 8, 0);
        m.Can(0, 0.44f, -0.50f, 0.05f, 0.42f, Steel, 6, 0);
    }))
    {
        Height = 2.6f,
        Machine = new(1, 1,
            new MovingPart(m => { for (var i = 0; i < 3; i++) m.Placed(0, 0, 0, i * 120, star => star.Cookie(0, 0, -0.98f, Pieces.Scaled(Pieces.Star, 0.14f), 0.07f, White, 0.02f)); }, t => CreateRotationY(t * 0.8f) * CreateTranslation(0, 1.22f + MathF.Sin(t * 2) * 0.06f, 0)))
            { Faces = Side.East },
    };

    /// <summary>The store for all that isn't kept in tanks.</summary>
    public static readonly Look Store = new(3, 3, plan => plan.Put(Side.East, m =>
    {
        m.Box(0, 0, 0.10f, 2.50f, 1.15f, 2.10f, Cream, 0.05f);
        m.Box(0, 0, -0.95f, 1.15f, 0.86f, 0.06f, SteelDark, 0.02f);
        for (var i = 0; i < 4; i++) m.Box(0, 0.62f + i * 0.07f, -0.99f, 1.05f, 0.05f, 0.05f, Stone, 0);
        foreach (var side in Pieces.Sides)
        {
            m.Box(side * 0.90f, 0.50f, -0.96f, 0.40f, 0.40f, 0.05f, Trim, 0.02f);
            m.Box(side * 0.90f, 0.55f, -0.99f, 0.30f, 0.30f, 0.03f, Glass, 0);
        }
        for (var i = 0; i < 5; i++) m.Tilted(-1.08f + i * 0.54f, 1.13f, -0.98f, -14, stripe => stripe.Box(0, 0, 0.05f, 0.54f, 0.07f, 0.66f, i % 2 == 0 ? Orange : White, 0.01f));
        m.Box(0, 1.14f, 0.28f, 2.62f, 0.14f, 1.90f, Orange, 0.05f);
        m.Lying(0, 1.52f, -0.35f, sign => sign.Can(0, -0.05f, 0, 0.30f, 0.10f, White, 14));
        PharmacyMachines.Capsule(m, 0, 1.52f, -0.46f, 0.10f, Coral, 0);
        Crate(m, 0.62f, 1.28f, 0.40f, 0.42f);
        Crate(m, -0.72f, 0, -1.12f, 0.32f);
    })) { Height = 2.0f };

    /// <summary>The tank for elixirs.</summary>
    public static readonly Look Tank = new(3, 3, plan => plan.Put(Side.East, m =>
    {
        m.Box(0, 0, 0, 2.56f, 0.16f, 2.56f, Steel, 0.05f);
        foreach (var (x, z, high, colour) in new[] { (-0.58f, 0.52f, 1.80f, Blue), (0.58f, 0.52f, 1.55f, Sun), (-0.58f, -0.58f, 1.15f, Coral), (0.58f, -0.58f, 0.90f, Mint) })
        {
            m.Can(x, 0.16f, z, 0.54f, 0.16f, White, 14);
            m.Can(x, 0.32f, z, 0.48f, high * 0.62f, colour, 14, 0);
            m.Can(x, 0.32f + high * 0.62f, z, 0.48f, high * 0.20f, Pale(Glass, 0.35f), 14, 0);
            m.Lathe(x, 0.32f + high * 0.82f, z, [(0.54f, 0), (0.54f, 0.08f), (0.30f, 0.24f), (0, 0.28f)], White, 14, smooth: false);
            m.Can(x, 0.56f + high * 0.82f, z, 0.09f, 0.12f, colour, 7);
        }
        m.Pipe(0, 0.34f, -1.14f, 0.07f, 1.60f, Steel, 7);
        foreach (var side in Pieces.Sides) m.Disc(side * 0.58f, 0.36f, -1.18f, 0.12f, 0.06f, Red, 8);
    })) { Height = 2.5f };

    internal static void Crate(ShapeBuilder m, float x, float y, float z, float size)
    {
        m.Box(x, y, z, size, size * 0.9f, size, Wood, 0.02f);
        foreach (var at in (ReadOnlySpan<float>)[0.04f, 0.68f]) m.Box(x, y + size * at, z, size * 1.06f, size * 0.16f, size * 1.06f, WoodDark, 0);
    }
}
