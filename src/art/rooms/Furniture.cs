using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The furniture of rooms, and large building sites. Models are centred on the origin and face −z, which is towards the lower right of the
/// screen. After a quarter turn, they face the lower left.
/// </summary>
public static class Furniture
{
    public static void Bed(ShapeBuilder m, Colour blanket)
    {
        BedFrame(m, blanket);
        m.Box(0, 0.30f, -0.27f, 0.84f, 0.14f, 1.12f, blanket, bevel: 0.05f);
        m.Box(0, 0.31f, 0.27f, 0.85f, 0.145f, 0.16f, Mix(blanket, White, 0.55f), bevel: 0.04f);
    }

    /// <summary>Adds a bed without its blanket.</summary>
    public static void BedFrame(ShapeBuilder m, Colour wood)
    {
        m.Box(0, 0.16f, 0, 0.80f, 0.12f, 1.72f, Steel, bevel: 0.03f);
        m.Box(0, 0.27f, 0, 0.78f, 0.13f, 1.66f, White, bevel: 0.05f);
        m.Box(0, 0.38f, 0.60f, 0.54f, 0.11f, 0.32f, Cream, bevel: 0.05f);
        m.Box(0, 0, 0.88f, 0.86f, 0.78f, 0.08f, Mix(wood, White, 0.35f), bevel: 0.04f);
        m.Box(0, 0, -0.88f, 0.86f, 0.46f, 0.07f, Mix(wood, White, 0.35f), bevel: 0.04f);
    }

    /// <summary>Adds a doctor's desk that is small enough to leave space for walking, even in a small room.</summary>
    public static void SmallDesk(ShapeBuilder m)
    {
        m.Box(0, 0.47f, 0, 1.04f, 0.08f, 0.58f, Wood, bevel: 0.03f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.38f, 0, 0, 0.20f, 0.48f, 0.48f, WoodDark, bevel: 0.02f);
        m.Box(0.20f, 0.55f, -0.04f, 0.14f, 0.08f, 0.10f, Steel, bevel: 0.02f);
        m.Box(0.20f, 0.60f, -0.02f, 0.42f, 0.29f, 0.05f, White, bevel: 0.02f);
        m.Cylinder(-0.38f, 0.55f, -0.12f, 0.055f, 0.13f, Coral, sides: 7);
        m.Box(-0.16f, 0.55f, 0.08f, 0.24f, 0.02f, 0.20f, White, bevel: 0);
    }

    /// <summary>Adds a low shelf with bottles of the elixir that the doctor uses.</summary>
    public static void ElixirShelf(ShapeBuilder m, Colour elixir, Colour accent)
    {
        m.Box(0, 0, 0, 1.56f, 0.46f, 0.42f, White, bevel: 0.03f);
        for (var door = 0; door < 3; door++) m.Box(-0.50f + door * 0.50f, 0.06f, -0.20f, 0.43f, 0.34f, 0.04f, Lighten(accent), bevel: 0.02f);
        m.Box(0, 0.46f, 0, 1.62f, 0.06f, 0.48f, accent, bevel: 0.02f);
        m.Flask(-0.52f, 0.52f, 0, 0.30f, elixir);
        m.Bottle(-0.16f, 0.52f, 0.02f, 0.30f, elixir, White);
        m.Bottle(0.10f, 0.52f, -0.02f, 0.24f, Lighten(elixir), White);
        m.Flask(0.46f, 0.52f, 0, 0.34f, elixir);
    }

    public static void LowCabinet(ShapeBuilder m, Colour drawers)
    {
        m.Box(0, 0, 0, 1.10f, 0.52f, 0.40f, White, bevel: 0.04f);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(side * 0.27f, 0.07f, -0.19f, 0.47f, 0.36f, 0.05f, drawers, bevel: 0.025f);
            m.Box(side * 0.27f, 0.28f, -0.22f, 0.16f, 0.04f, 0.04f, White, bevel: 0);
        }
        m.Box(-0.24f, 0.52f, 0, 0.30f, 0.05f, 0.22f, Cream, bevel: 0);
        m.Bottle(0.14f, 0.52f, 0, 0.24f, Mint, White);
        m.Bottle(0.34f, 0.52f, 0.02f, 0.20f, Coral, White);
    }

    public static void WashStand(ShapeBuilder m)
    {
        m.Box(0, 0, 0.02f, 0.56f, 0.44f, 0.36f, White, bevel: 0.04f);
        m.Box(0, 0.44f, 0, 0.66f, 0.12f, 0.44f, White, bevel: 0.05f);
        m.Box(0, 0.55f, -0.03f, 0.46f, 0.02f, 0.26f, Mix(Blue, White, 0.45f), bevel: 0);
        m.Cylinder(0, 0.56f, 0.15f, 0.03f, 0.16f, Steel, sides: 5, chamfer: 0);
        m.Box(0, 0.70f, 0.09f, 0.05f, 0.04f, 0.16f, Steel, bevel: 0);
        m.Box(0.14f, 0.14f, -0.19f, 0.20f, 0.28f, 0.03f, Mix(Coral, White, 0.35f), bevel: 0);
    }

    public static void ExaminationCouch(ShapeBuilder m, Colour cover)
    {
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.52f, 0, 0, 0.08f, 0.32f, 0.40f, Steel, bevel: 0);
        m.Box(0, 0.30f, 0, 1.34f, 0.13f, 0.52f, cover, bevel: 0.05f);
        m.Box(-0.16f, 0.425f, 0, 0.80f, 0.015f, 0.36f, White, bevel: 0);
        m.Box(0.50f, 0.42f, 0, 0.26f, 0.09f, 0.40f, Mix(cover, White, 0.6f), bevel: 0.04f);
    }

    public static void NightTable(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 0.56f, 0.46f, 0.44f, Wood, bevel: 0.04f);
        m.Box(0, 0.22f, -0.21f, 0.44f, 0.17f, 0.04f, White, bevel: 0.02f);
        m.Cylinder(-0.10f, 0.46f, 0.02f, 0.05f, 0.14f, SteelDark, sides: 6, chamfer: 0);
        m.Lathe(-0.10f, 0.56f, 0.02f, [(0.15f, 0), (0.09f, 0.17f), (0, 0.17f)], Sun, sides: 8, smooth: false);
        m.Lathe(0.14f, 0.46f, -0.06f, [(0.05f, 0), (0.06f, 0.12f)], Glass, sides: 6);
    }

    public static void Chair(ShapeBuilder m, Colour seat)
    {
        m.Box(0, 0.25f, 0, 0.58f, 0.10f, 0.52f, seat, bevel: 0.04f);
        m.Box(0, 0.30f, 0.24f, 0.58f, 0.48f, 0.09f, seat, bevel: 0.04f);
        m.Cylinder(0, 0, 0, 0.06f, 0.26f, SteelDark, sides: 6);
        m.Cylinder(0, 0, 0, 0.20f, 0.05f, Steel, sides: 8);
    }

    public static void WaitingChair(ShapeBuilder m, Colour seat)
    {
        m.Box(0, 0.28f, 0, 0.54f, 0.07f, 0.44f, seat, bevel: 0.03f);
        m.Box(0, 0.34f, 0.20f, 0.54f, 0.36f, 0.06f, Lighten(seat, 0.25f), bevel: 0.03f);
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.21f, 0, 0.02f, 0.05f, 0.29f, 0.34f, Steel, bevel: 0);
    }

    public static void Sofa(ShapeBuilder m, Colour colour)
    {
        m.Box(0, 0.05f, 0, 1.55f, 0.30f, 0.70f, colour, bevel: 0.06f);
        m.Box(0, 0.10f, 0.30f, 1.55f, 0.66f, 0.20f, colour, bevel: 0.07f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            m.Box(side * 0.72f, 0.08f, -0.02f, 0.20f, 0.44f, 0.72f, colour, bevel: 0.07f);
            m.Box(side * 0.31f, 0.33f, -0.05f, 0.58f, 0.11f, 0.54f, Mix(colour, White, 0.4f), bevel: 0.05f);
        }
    }

    public static void Plant(ShapeBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.12f, 0), (0.18f, 0.29f), (0, 0.29f)], Cream, sides: 8, smooth: false);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            m.Ball(0.13f * cos, 0.47f + i % 2 * 0.07f, 0.13f * sin, 0.13f, 0.21f, i % 2 == 0 ? Leaf : LeafDark, sides: 5, rings: 3);
        }
        m.Ball(0, 0.70f, 0, 0.14f, 0.21f, LeafLight, sides: 6, rings: 3);
    }

    public static void Rug(ShapeBuilder m, Colour colour, float width, float depth)
    {
        m.Box(0, -0.02f, 0, width, 0.035f, depth, colour, bevel: 0);
        var field = Mix(colour, White, 0.45f) with { A = colour.A };
        var pattern = Mix(colour, White, 0.66f) with { A = colour.A };
        m.Box(0, -0.02f, 0, width - 0.24f, 0.043f, depth - 0.24f, field, bevel: 0);
        m.Box(0, -0.02f, 0, width - 0.44f, 0.050f, depth - 0.44f, pattern, bevel: 0);
        m.Box(0, -0.02f, 0, width - 0.54f, 0.057f, depth - 0.54f, field, bevel: 0);
        // The flower in the middle of the rug.
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            m.Cylinder(0.27f * cos, -0.02f, 0.27f * sin, 0.13f, 0.064f, pattern, sides: 10, chamfer: 0);
        }
        m.Cylinder(0, -0.02f, 0, 0.21f, 0.071f, field, sides: 12, chamfer: 0);
        m.Cylinder(0, -0.02f, 0, 0.11f, 0.078f, pattern, sides: 10, chamfer: 0);
    }

    public static void Console(ShapeBuilder m, Colour colour)
    {
        m.Box(0, 0, 0, 0.86f, 0.62f, 0.46f, White, bevel: 0.04f);
        m.PlaceGroup(Matrix4x4.CreateRotationX(0.45f) * Matrix4x4.CreateTranslation(0, 0.62f, 0.04f), top =>
        {
            top.Box(0, -0.02f, 0, 0.84f, 0.08f, 0.44f, colour, bevel: 0.03f);
            top.Box(-0.16f, 0.05f, 0.02f, 0.40f, 0.03f, 0.28f, Ink, bevel: 0);
            for (var i = 0; i < 3; i++) top.Box(0.20f, 0.05f, -0.10f + i * 0.12f, 0.14f, 0.04f, 0.07f, i == 1 ? Sun : Coral, bevel: 0.01f);
        });
    }

    public static void Drip(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.17f, 0.05f, SteelDark, sides: 7);
        m.Cylinder(0, 0.05f, 0, 0.024f, 1.22f, Steel, sides: 5, chamfer: 0);
        m.Box(0, 1.24f, 0, 0.30f, 0.035f, 0.035f, Steel, bevel: 0);
        m.Box(0.11f, 0.94f, 0, 0.16f, 0.27f, 0.08f, Mix(Blue, White, 0.45f), bevel: 0.03f);
    }

    public static void Reception(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 3.1f, 0.62f, 0.62f, White, bevel: 0.06f);
        m.Box(0, 0.08f, -0.30f, 2.9f, 0.40f, 0.06f, Sea, bevel: 0.03f);
        m.Box(0, 0.62f, 0, 3.24f, 0.08f, 0.76f, Wood, bevel: 0.03f);
        Cross(m, 0, 0.28f, -0.35f, 0.15f, White);
        m.Box(0.85f, 0.70f, 0.05f, 0.44f, 0.30f, 0.05f, White, bevel: 0.02f);
        m.Box(-1.05f, 0.70f, 0, 0.30f, 0.10f, 0.22f, Sun, bevel: 0.03f);
        m.Lathe(-0.35f, 0.70f, 0, [(0.12f, 0), (0.11f, 0.04f), (0.03f, 0.10f), (0, 0.11f)], Sun, sides: 8);
    }

    public static void Cross(ShapeBuilder m, float x, float y, float z, float size, Colour colour)
    {
        m.Box(x, y - size, z, size * 0.7f, size * 2, 0.04f, colour, bevel: 0.01f);
        m.Box(x, y - size * 0.35f, z, size * 2, size * 0.7f, 0.04f, colour, bevel: 0.01f);
    }

    /// <summary>Adds a large building site with scaffolding.</summary>
    public static void ConstructionSite(ShapeBuilder m, int width, int depth)
    {
        var halfX = width / 2f;
        var halfZ = depth / 2f;
        m.Box(0, -0.02f, 0, width - 0.1f, 0.05f, depth - 0.1f, Mix(Soil, Paving, 0.55f), bevel: 0.02f);
        void Fence(float x, float z, float length, bool alongX)
        {
            var (sx, sz) = alongX ? (length, 0.07f) : (0.07f, length);
            var planks = (int)(length * 2);
            for (var i = 0; i < planks; i++)
            {
                var offset = (i + 0.5f) * length / planks - length / 2;
                m.Box(x + (alongX ? offset : 0), 0.30f, z + (alongX ? 0 : offset), alongX ? length / planks : 0.06f, 0.15f,
                    alongX ? 0.06f : length / planks, i % 2 == 0 ? Sun : Ink, bevel: 0);
            }
            foreach (var end in (ReadOnlySpan<float>)[-1, 0, 1])
                m.Box(x + (alongX ? end * (sx / 2 - 0.05f) : 0), 0, z + (alongX ? 0 : end * (sz / 2 - 0.05f)), 0.09f, 0.52f, 0.09f, Cream, bevel: 0.02f);
        }
        Fence(0, -halfZ + 0.1f, width - 0.2f, alongX: true);
        Fence(-halfX + 0.1f, 0, depth - 0.2f, alongX: false);
        // The scaffolding and the first rows of bricks, along the two sides at the back.
        foreach (var level in (ReadOnlySpan<float>)[0.75f, 1.45f])
        {
            m.Box(0, level, halfZ - 0.35f, width - 0.3f, 0.06f, 0.42f, Wood, bevel: 0.01f);
            m.Box(halfX - 0.35f, level, 0, 0.42f, 0.06f, depth - 0.3f, Wood, bevel: 0.01f);
        }
        for (var i = 0; i < 4; i++)
        {
            var offset = i / 3f * 2 - 1;
            m.Cylinder(offset * (halfX - 0.2f), 0, halfZ - 0.55f, 0.035f, 1.75f, Orange, sides: 5, chamfer: 0);
            m.Cylinder(halfX - 0.55f, 0, offset * (halfZ - 0.2f), 0.035f, 1.75f, Orange, sides: 5, chamfer: 0);
        }
        for (var i = 0; i < width * 2; i++) m.Box(-halfX + 0.35f + i * 0.47f, 0.03f, halfZ - 0.15f, 0.44f, 0.30f + (i * 7 % 3) * 0.16f, 0.16f, Mix(Coral, Cream, 0.35f), bevel: 0.02f);
        for (var i = 0; i < depth * 2; i++) m.Box(halfX - 0.15f, 0.03f, -halfZ + 0.35f + i * 0.47f, 0.16f, 0.30f + (i * 5 % 3) * 0.16f, 0.44f, Mix(Coral, Cream, 0.35f), bevel: 0.02f);
        // A stack of bricks, a heap of sand and a cement mixer.
        for (var i = 0; i < 6; i++) m.Box(-halfX + 0.8f + i % 3 * 0.27f, 0.03f + i / 3 * 0.15f, -halfZ + 0.9f, 0.25f, 0.14f, 0.5f, Coral, bevel: 0.02f);
        m.Lathe(0.4f, 0.03f, -halfZ + 1.1f, [(0.5f, 0), (0.32f, 0.18f), (0.1f, 0.34f), (0, 0.36f)], Mix(Sun, Paving, 0.5f), sides: 9);
        m.PlaceGroup(Matrix4x4.CreateRotationX(-0.7f) * Matrix4x4.CreateTranslation(-0.5f, 0.55f, 0.25f), drum =>
            drum.Lathe(0, -0.3f, 0, [(0.18f, 0), (0.33f, 0.18f), (0.33f, 0.36f), (0.18f, 0.62f), (0.13f, 0.62f), (0, 0.5f)], Orange, sides: 9, smooth: false));
        m.Box(-0.5f, 0.03f, 0.25f, 0.6f, 0.22f, 0.5f, Steel, bevel: 0.04f);
    }
}
