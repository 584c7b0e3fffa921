using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Models of the packs that the shop sells, and of a rubber duck that also appears in other pictures. The more coins or diamonds a pack contains,
/// the larger and sillier it looks, so that the player can compare packs without reading a number.
/// </summary>
static class ShopPackModels
{
    public const int MaxSize = 6;

    static readonly Colour Cloth = Hex(0xE2B07A), Tin = Hex(0xB9CBE0), Oak = Hex(0xC98F58);

    /// <param name="kind">Either "umbrella", "tools", or a currency and a size from 1 to 6, such as "coin3" or "diamond1".</param>
    public static Action<ShapeBuilder>? Find(string kind)
    {
        if (kind == "umbrella") return Umbrella;
        if (kind == "tools") return Toolbox;
        if (kind.Length < 2 || kind[^1] - '0' is not (>= 1 and <= MaxSize) || kind[..^1] is not ("coin" or "diamond")) return null;
        var isDiamonds = kind[0] == 'd';
        return kind[^1] switch
        {
            '1' => m => Handful(m, isDiamonds),
            '2' => m => Pouch(m, isDiamonds),
            '3' => m => Bucket(m, isDiamonds),
            '4' => m => Wheelbarrow(m, isDiamonds),
            '5' => m => Chest(m, isDiamonds),
            _ => m => Bathtub(m, isDiamonds),
        };
    }

    static void Handful(ShapeBuilder m, bool isDiamonds)
    {
        foreach (var (x, y, z, tiltRadians, turnRadians) in new[] { (-0.42f, 0f, 0.10f, 0.05f, 0f), (0.36f, 0f, 0.16f, -0.06f, 1f), (-0.02f, 0.01f, -0.26f, 0.02f, 2f), (-0.04f, 0.16f, 0.06f, 0.16f, 0.5f) })
            CoinOrDiamond(m, isDiamonds, new(x, y, z), 0.34f, tiltRadians, turnRadians);
    }

    static void Pouch(ShapeBuilder m, bool isDiamonds)
    {
        m.Lathe(0, 0, 0, [(0.42f, 0), (0.70f, 0.12f), (0.78f, 0.40f), (0.66f, 0.74f), (0.50f, 0.92f)], Cloth, sides: 22);
        m.Lathe(0, 0.88f, 0, [(0.50f, 0), (0.56f, 0.05f), (0.50f, 0.10f)], isDiamonds ? Violet : Red, sides: 22);
        m.Lathe(0, 0.96f, 0, [(0.50f, 0), (0.66f, 0.16f), (0.60f, 0.18f), (0.44f, 0.04f)], Lighten(Cloth, 0.25f), sides: 22);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(0.10f + side * 0.05f, 0.90f, -0.56f, degrees: 160 + side * 24, tail => tail.Ball(0, 0.14f, 0, 0.05f, 0.16f, isDiamonds ? Violet : Red, sides: 8, rings: 5));
        m.Extrusion(0, 0.42f, -0.77f, CommonShapes.Scaled(CommonShapes.Star, 0.26f), 0.08f, Lighten(Cloth, 0.6f), bevel: 0.03f);
        Heap(m, isDiamonds, new(0, 0.98f, 0), 0.48f, 0.48f, 0.34f, pieceCount: 9, size: 0.21f);
    }

    static void Bucket(ShapeBuilder m, bool isDiamonds)
    {
        m.Lathe(0, 0, 0, [(0.52f, 0), (0.56f, 0.04f), (0.76f, 0.96f), (0.82f, 1.00f), (0.76f, 1.04f), (0.70f, 0.96f)], Tin, sides: 26, smooth: false);
        m.Lathe(0, 0.34f, 0, [(0.635f, 0), (0.65f, 0.02f), (0.695f, 0.24f), (0.68f, 0.26f)], isDiamonds ? Blue : Coral, sides: 26, smooth: false);
        // The handle of the bucket leans forwards.
        m.RotatedX(0, 0.98f, 0, degrees: -62, hoop => hoop.Hoop(0, 0, 0, 0.86f, 0.06f, SteelDark, sides: 30));
        Heap(m, isDiamonds, new(0, 0.98f, 0), 0.70f, 0.70f, 0.46f, pieceCount: 16, size: 0.23f);
    }

    static void Wheelbarrow(ShapeBuilder m, bool isDiamonds)
    {
        var paint = isDiamonds ? Mint : Red;
        m.PlaceGroup(0.98f, 0.30f, 0, degrees: 90, wheel => { wheel.Disc(0, 0, 0, 0.30f, 0.15f, Ink, sides: 22); wheel.Disc(0, 0, 0, 0.17f, 0.19f, White, sides: 18); });
        m.PlaceGroup(0.98f, 0.30f, 0, degrees: 0, wheel => { wheel.Disc(0, 0, 0, 0.30f, 0.15f, Ink, sides: 24); wheel.Disc(0, 0, 0, 0.17f, 0.19f, Sun, sides: 18); });
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Box(-0.50f, 0, side * 0.34f, 0.10f, 0.42f, 0.10f, WoodDark, bevel: 0.02f);
            m.RotatedZ(-0.15f, 0.40f, side * 0.46f, degrees: 96, pole => pole.Cylinder(0, -0.62f, 0, 0.065f, 1.50f, Wood, sides: 10));
        }
        m.Box(0, 0.36f, 0, 1.10f, 0.20f, 0.80f, Darken(paint, 0.12f), bevel: 0.06f);
        m.Box(0, 0.50f, 0, 1.46f, 0.34f, 1.02f, paint, bevel: 0.08f);
        m.Box(0, 0.80f, 0, 1.56f, 0.08f, 1.12f, Lighten(paint, 0.35f), bevel: 0.03f);
        Heap(m, isDiamonds, new(0, 0.84f, 0), 0.74f, 0.52f, 0.86f, pieceCount: 30, size: 0.26f);
    }

    static void Chest(ShapeBuilder m, bool isDiamonds)
    {
        var trim = isDiamonds ? Violet : Gold;
        m.Box(0, 0, 0, 1.70f, 0.74f, 1.04f, Oak, bevel: 0.05f);
        m.RotatedX(0, 0.74f, 0.52f, degrees: 42, lid =>
        {
            lid.Box(0, 0, 0, 1.74f, 0.96f, 0.16f, Oak, bevel: 0.06f);
            lid.Box(0, 0.08f, -0.07f, 1.50f, 0.78f, 0.05f, Darken(Oak, 0.25f), bevel: 0.02f);
            foreach (var x in (ReadOnlySpan<float>)[-0.66f, 0.66f]) lid.Box(x, 0, 0.02f, 0.18f, 1.00f, 0.20f, trim, bevel: 0.03f);
        });
        foreach (var x in (ReadOnlySpan<float>)[-0.66f, 0.66f]) m.Box(x, 0, 0, 0.18f, 0.77f, 1.10f, trim, bevel: 0.03f);
        m.Box(0, 0.40f, -0.54f, 0.34f, 0.36f, 0.08f, trim, bevel: 0.03f);
        m.Extrusion(0, 0.57f, -0.60f, CommonShapes.Scaled(CommonShapes.Heart, 0.09f), 0.04f, Ink, bevel: 0.01f);
        Heap(m, isDiamonds, new(0, 0.74f, -0.02f), 0.80f, 0.46f, 0.60f, pieceCount: 26, size: 0.24f);
        CoinOrDiamond(m, isDiamonds, new(-0.78f, 0, -0.74f), 0.24f, tiltRadians: 0.03f, turnRadians: 1);
        CoinOrDiamond(m, isDiamonds, new(0.60f, 0, -0.80f), 0.24f, tiltRadians: -0.03f, turnRadians: 2);
    }

    /// <summary>Adds a bathtub full of coins or diamonds, with the rubber duck in it.</summary>
    static void Bathtub(ShapeBuilder m, bool isDiamonds)
    {
        foreach (var x in (ReadOnlySpan<float>)[-0.62f, 0.62f]) m.Ball(x, 0.09f, -0.36f, 0.13f, 0.12f, Gold, sides: 12, rings: 7);
        m.PlaceGroup(Matrix4x4.CreateScale(1.45f, 1, 0.92f), tub =>
        {
            tub.Lathe(0, 0.10f, 0, [(0.44f, 0), (0.62f, 0.08f), (0.72f, 0.32f), (0.76f, 0.66f)], White, sides: 34);
            tub.Lathe(0, 0.74f, 0, [(0.75f, 0), (0.83f, 0.02f), (0.84f, 0.08f), (0.78f, 0.11f), (0.68f, 0.06f)], isDiamonds ? Pink : Sea, sides: 34);
        });
        Heap(m, isDiamonds, new(0, 0.80f, 0), 1.00f, 0.62f, 0.52f, pieceCount: 32, size: 0.26f);
        m.PlaceGroup(-0.62f, 1.12f, -0.12f, degrees: 12, duck => duck.PlaceGroup(Matrix4x4.CreateScale(0.95f), RubberDuck));
        foreach (var (x, y) in new[] { (1.06f, 1.12f), (1.20f, 1.32f), (1.00f, 1.46f) }) m.Ball(x, y, 0.05f, 0.085f + 0.03f * (x - 1), 0.085f + 0.03f * (x - 1), Lighten(Glass, 0.4f), sides: 12, rings: 8);
    }

    /// <summary>Adds the rubber duck that appears in many of the game's pictures.</summary>
    public static void RubberDuck(ShapeBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.18f, 0), (0.40f, 0.08f), (0.46f, 0.24f), (0.36f, 0.40f), (0, 0.46f)], Sun, sides: 22);
        m.PlaceGroup(0, 0.18f, 0.34f, degrees: 0, tail => tail.RotatedX(0, 0.06f, 0, degrees: 38, tip => tip.Ball(0, 0.10f, 0, 0.14f, 0.20f, Sun, sides: 12, rings: 7)));
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(side * 0.42f, 0.20f, 0.04f, degrees: side * -14, wing => wing.Ball(0, 0.04f, 0, 0.10f, 0.15f, Mix(Sun, Orange, 0.45f), sides: 12, rings: 7));
        m.Ball(0, 0.64f, -0.14f, 0.30f, 0.28f, Sun, sides: 22, rings: 14);
        m.PlaceGroup(Matrix4x4.CreateScale(1.3f, 0.55f, 1) * Matrix4x4.CreateTranslation(0, 0.58f, -0.45f), bill => bill.Ball(0, 0, 0, 0.12f, 0.11f, Orange, sides: 14, rings: 8));
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Ball(side * 0.125f, 0.71f, -0.375f, 0.058f, 0.078f, White, sides: 12, rings: 8);
            m.Ball(side * 0.118f, 0.705f, -0.420f, 0.032f, 0.046f, Ink, sides: 10, rings: 6);
        }
    }

    public static void RubberDuckInHat(ShapeBuilder m)
    {
        RubberDuck(m);
        m.RotatedZ(-0.05f, 0.83f, -0.12f, degrees: 12, static head => head.PlaceGroup(Matrix4x4.CreateScale(0.74f), static hat =>
        {
            hat.Lathe(0, 0, 0, [(0.20f, 0), (0.10f, 0.18f), (0.015f, 0.33f)], Coral, sides: 20);
            hat.Lathe(0, 0.09f, 0, [(0.157f, 0), (0.128f, 0.06f)], White, sides: 20);
            hat.Ball(0, 0.34f, 0, 0.058f, 0.058f, White, sides: 12, rings: 8);
        }));
    }

    /// <summary>Adds a basket full of diamonds, with tools and a rubber duck under an umbrella.</summary>
    public static void Umbrella(ShapeBuilder m)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(1.12f, 1, 0.84f), basket =>
        {
            basket.Lathe(0, -0.52f, 0, [(0, 0), (0.70f, 0), (0.80f, 0.10f), (0.94f, 0.52f)], Oak, sides: 26);
            foreach (var y in (ReadOnlySpan<float>)[-0.36f, -0.16f]) basket.Lathe(0, y, 0, [(0.87f + y * 0.14f, 0), (0.94f + y * 0.14f, 0.05f), (0.90f + y * 0.14f, 0.10f)], Darken(Oak, 0.14f), sides: 26);
            basket.Lathe(0, -0.04f, 0, [(0.92f, 0), (1.02f, 0.06f), (0.98f, 0.14f), (0.86f, 0.10f)], Lighten(Oak, 0.3f), sides: 26);
        });
        Heap(m, isDiamonds: true, new(0, 0, 0), 1.00f, 0.72f, 0.46f, pieceCount: 34, size: 0.25f);
        Hammer(m, new(-0.66f, 0.12f, -0.06f), degrees: 30);
        Screwdriver(m, new(0.70f, 0.14f, -0.08f), degrees: -32);
        m.PlaceGroup(0.30f, 0.40f, -0.26f, degrees: 14, duck => duck.PlaceGroup(Matrix4x4.CreateScale(0.62f), RubberDuck));
        m.RotatedZ(-0.10f, 0.20f, 0.10f, degrees: 7, umbrella =>
        {
            umbrella.Cylinder(0, 0, 0, 0.055f, 1.40f, Wood, sides: 12);
            umbrella.Lathe(0, 1.16f, 0, [(0, 0.12f), (1.06f, 0), (1.10f, 0.02f), (1.00f, 0.24f)], White, sides: 8, smooth: false);
            umbrella.Lathe(0, 1.40f, 0, [(1.00f, 0), (0.80f, 0.30f), (0.46f, 0.52f), (0, 0.62f)], Coral, sides: 8, smooth: false);
            for (var i = 0; i < 8; i++) umbrella.PlaceGroup(0, 0, 0, degrees: i * 45, rib => rib.Ball(1.09f, 1.17f, 0, 0.05f, 0.05f, Gold, sides: 10, rings: 6));
            umbrella.Cylinder(0, 1.98f, 0, 0.045f, 0.20f, Gold, sides: 12);
        });
    }

    public static void Toolbox(ShapeBuilder m)
    {
        m.Box(0, 0, 0, 1.80f, 0.66f, 0.92f, Oak, bevel: 0.05f);
        m.Box(0, 0.58f, 0, 1.62f, 0.10f, 0.74f, Darken(Oak, 0.35f), bevel: 0.02f);
        Hammer(m, new(-0.52f, 0.40f, 0.10f), degrees: 14);
        Screwdriver(m, new(0.06f, 0.50f, 0.12f), degrees: -6);
        m.RotatedZ(0.46f, 0.40f, 0.10f, degrees: -20, wrench =>
        {
            wrench.Box(0, 0, 0, 0.15f, 0.92f, 0.09f, Tin, bevel: 0.04f);
            wrench.Hoop(0, 1.04f, 0, 0.16f, 0.10f, Tin, sides: 18);
        });
        foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.82f, 0.10f, -0.08f, 0.12f, 1.10f, 0.30f, Darken(Oak, 0.12f), bevel: 0.04f);
        m.RotatedX(0, 1.10f, -0.08f, degrees: 0, bar => bar.Box(0, 0, 0, 1.74f, 0.13f, 0.13f, Red, bevel: 0.05f));
        m.Extrusion(0, 0.33f, -0.47f, CommonShapes.Scaled(CommonShapes.Star, 0.18f), 0.05f, Lighten(Oak, 0.6f), bevel: 0.02f);
    }

    static void Hammer(ShapeBuilder m, Vector3 at, float degrees) => m.RotatedZ(at.X, at.Y, at.Z, degrees, hammer =>
    {
        hammer.Cylinder(0, 0, 0, 0.065f, 0.92f, Wood, sides: 12);
        hammer.Box(0.03f, 0.84f, 0, 0.52f, 0.22f, 0.22f, SteelDark, bevel: 0.05f);
    });

    static void Screwdriver(ShapeBuilder m, Vector3 at, float degrees) => m.RotatedZ(at.X, at.Y, at.Z, degrees, driver =>
    {
        driver.Cylinder(0, 0, 0, 0.045f, 0.55f, Tin, sides: 10);
        driver.Cylinder(0, 0.46f, 0, 0.12f, 0.48f, Red, sides: 14);
    });

    /// <summary>Adds a mound of coins or diamonds. There are whole pieces only on its surface, because its inside is never seen.</summary>
    internal static void Heap(ShapeBuilder m, bool isDiamonds, Vector3 at, float halfWidth, float halfDepth, float height, int pieceCount, float size)
    {
        m.PlaceGroup(Matrix4x4.CreateScale(halfWidth, 1, halfDepth) * Matrix4x4.CreateTranslation(at), mound => mound.Ball(0, 0, 0, 1, height * 0.80f, isDiamonds ? Palette.Diamond : Mix(Gold, Orange, 0.30f), sides: 20, rings: 10));
        for (var i = 0; i < pieceCount; i++)
        {
            // The pieces are arranged like the seeds of a sunflower, so that they are spread evenly.
            var relativeRadius = MathF.Sqrt((i + 0.4f) / pieceCount) * 0.90f;
            var angle = i * 2.39996f;
            var (sin, cos) = MathF.SinCos(angle);
            var up = MathF.Sqrt(MathF.Max(0, 1 - relativeRadius * relativeRadius)) * height * 0.84f;
            CoinOrDiamond(m, isDiamonds, at + new Vector3(cos * relativeRadius * halfWidth, up - size * 0.12f, sin * relativeRadius * halfDepth), size, sin * relativeRadius * 0.7f, angle, -cos * relativeRadius * 0.8f, isBlank: true);
        }
        if (isDiamonds) return;
        // Only a few coins on top of the heap have a cross. The others are blank, because they overlap and would cut through each other's crosses.
        var crossCount = Math.Clamp((int)(0.62f * halfWidth * halfDepth / (size * size)), 3, 8);
        for (var i = 0; i < crossCount; i++)
        {
            var relativeRadius = MathF.Sqrt((i + 0.5f) / crossCount) * 0.80f;
            var angle = i * 2.39996f + 3.6f;
            var (sin, cos) = MathF.SinCos(angle);
            var up = MathF.Sqrt(1 - relativeRadius * relativeRadius) * height * 0.84f;
            CoinOrDiamond(m, isDiamonds: false, at + new Vector3(cos * relativeRadius * halfWidth, up + size * 0.34f, sin * relativeRadius * halfDepth), size, sin * relativeRadius * 0.7f, angle * 0.3f, -cos * relativeRadius * 0.8f);
        }
    }

    static void CoinOrDiamond(ShapeBuilder m, bool isDiamonds, Vector3 at, float size, float tiltRadians, float turnRadians, float leanRadians = 0, bool isBlank = false) =>
        m.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationY(turnRadians) * Matrix4x4.CreateRotationX(tiltRadians) * Matrix4x4.CreateRotationZ(leanRadians) * Matrix4x4.CreateTranslation(at), piece =>
        {
            if (isDiamonds) piece.Gem(0, 0.72f, 0, [(0, -0.80f), (0.92f, 0.10f), (0.84f, 0.26f), (0.52f, 0.50f), (0, 0.50f)], Palette.Diamond, DiamondLight, sides: 8);
            else
            {
                piece.Lathe(0, 0, 0, [(0.92f, 0), (1, 0.08f), (1, 0.26f), (0.92f, 0.34f), (0.74f, 0.34f), (0.72f, 0.29f), (0, 0.29f)], Gold, sides: 16, smooth: false);
                if (!isBlank) RewardModels.Cross(piece, new(0, 0.29f, 0), 1);
            }
        });
}
