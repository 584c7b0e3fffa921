using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The part of the body that an ailment sits in, each with a friendly face where one fits.</summary>
static class BodyPictures
{
    static readonly Colour Skin = Hex(0xF9CFA8), Bone = Hex(0xFFFBEF), Blush = Hex(0xFF9E8F);

    public static Action<ShapeBuilder>? Of(string part) => part switch
    {
        "Head" => Head,
        "Brain" => Brain,
        "Nose" => Nose,
        "Lips" => Lips,
        "Throat" => Throat,
        "Skin" => PatchOfSkin,
        "Hand" => Hand,
        "Heart" => Heart,
        "Tummy" => Tummy,
        "Bone" => SingleBone,
        "Foot" => Foot,
        "Ear" => Ear,
        "Eye" => Eye,
        "Lungs" => Lungs,
        "Kidneys" => Kidneys,
        "Bacteria" => Bacteria,
        "VitaminDeficiency" => VitaminDeficiency,
        "None" or "Empty" => Nothing,
        _ => null,
    };

    static void Head(ShapeBuilder m)
    {
        m.Ball(0, 0.60f, 0, 0.60f, 0.60f, Skin, 20, 13);
        m.Ball(0, 0.88f, 0.10f, 0.62f, 0.40f, Hex(0xA86B3C), 18, 8);
        Face(m, 0, 0.52f, -0.56f, 0.22f);
        m.Placed(0, 0, 0, 18, plaster => plaster.Leaning(0.24f, 0.80f, -0.56f, 30, p => { p.Box(0, -0.05f, 0, 0.40f, 0.14f, 0.06f, Cream, 0.03f); p.Box(0, -0.04f, -0.02f, 0.13f, 0.12f, 0.06f, White, 0); }));
    }

    static void Brain(ShapeBuilder m)
    {
        foreach (var side in Pieces.Sides)
            for (var i = 0; i < 5; i++) { var (sin, cos) = MathF.SinCos(i * 0.95f + 0.3f); m.Ball(side * (0.16f + 0.24f * sin), 0.56f + 0.30f * cos, -0.05f + i % 2 * 0.14f, 0.27f, 0.24f, i % 2 == 0 ? Pink : Hex(0xFFB5CA), 12, 8); }
        m.Ball(0, 0.46f, 0.05f, 0.50f, 0.42f, Pink, 14, 9);
        m.Ball(0, 0.10f, 0.10f, 0.14f, 0.18f, Hex(0xF58FB0), 9, 6);
        Face(m, 0, 0.40f, -0.44f, 0.16f);
    }

    static void Nose(ShapeBuilder m)
    {
        m.Lathe(0, 0.16f, 0.08f, [(0.42f, 0), (0.30f, 0.50f), (0.18f, 1.0f), (0, 1.12f)], Skin, 16);
        m.Ball(0, 0.32f, -0.26f, 0.36f, 0.31f, Skin, 16, 10);
        foreach (var side in Pieces.Sides) { m.Ball(side * 0.34f, 0.24f, -0.06f, 0.24f, 0.22f, Skin, 12, 8); m.Ball(side * 0.24f, 0.08f, -0.26f, 0.10f, 0.08f, Hex(0xB9744F), 9, 5); }
        m.Ball(0, 0.38f, -0.56f, 0.14f, 0.12f, Blush, 10, 6);
    }

    static void Lips(ShapeBuilder m)
    {
        foreach (var side in Pieces.Sides) { m.Leaning(side * 0.28f, 0.50f, 0, side * -16, lip => lip.Ball(0, 0, 0, 0.38f, 0.17f, Red, 14, 8)); m.Ball(side * 0.20f, 0.22f, -0.02f, 0.40f, 0.18f, Coral, 14, 8); }
        m.Box(0, 0.34f, -0.16f, 0.78f, 0.10f, 0.10f, White, 0.03f);
    }

    /// <summary>Somebody says "Aah".</summary>
    static void Throat(ShapeBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.62f, 0), (0.34f, 0.26f), (0.32f, 0.60f)], Skin, 18);
        m.Ball(0, 0.94f, 0, 0.56f, 0.48f, Skin, 20, 12);
        m.Ball(0, 1.20f, 0.10f, 0.57f, 0.30f, Hex(0xA86B3C), 18, 8);
        foreach (var side in Pieces.Sides)
        {
            m.Ball(side * 0.23f, 1.04f, -0.50f, 0.055f, 0.085f, Ink, 9, 6);
            m.Ball(side * 0.36f, 0.88f, -0.43f, 0.08f, 0.05f, Blush, 8, 4);
        }
        m.Ball(0, 0.78f, -0.44f, 0.17f, 0.17f, Hex(0xB8455A), 14, 8);
        m.Ball(0, 0.70f, -0.53f, 0.11f, 0.08f, Pink, 10, 5);
        m.Lathe(0, 0.28f, 0, [(0.38f, 0), (0.43f, 0.11f), (0.38f, 0.22f)], Blue, 18);
        m.Box(0.20f, -0.04f, -0.40f, 0.18f, 0.42f, 0.08f, Blue, 0.03f);
    }

    /// <summary>A square with its corners well rounded.</summary>
    static readonly Vector2[] Cushion = [.. Enumerable.Range(0, 32).Select(static i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / 32);
        return 0.60f * new Vector2(MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.5f), cos), MathF.CopySign(MathF.Pow(MathF.Abs(sin), 0.5f), sin));
    })];

    /// <summary>With spots, a plaster and a single hair.</summary>
    static void PatchOfSkin(ShapeBuilder m)
    {
        m.Cookie(0, 0.60f, 0, Cushion, 0.36f, Skin, 0.12f);
        foreach (var (x, y, size) in new[] { (-0.34f, 0.90f, 0.10f), (0.36f, 0.70f, 0.08f), (-0.38f, 0.42f, 0.07f), (0.30f, 0.24f, 0.11f), (-0.16f, 0.20f, 0.06f), (0.06f, 0.98f, 0.06f) })
            m.Ball(x, y, -0.19f, size, size, Coral, 12, 7);
        m.Leaning(0, 0.60f, -0.22f, 40, plaster =>
        {
            plaster.Box(0, -0.34f, 0, 0.24f, 0.68f, 0.10f, Hex(0xE0935A), 0.05f);
            plaster.Box(0, -0.11f, -0.02f, 0.20f, 0.22f, 0.10f, White, 0.03f);
        });
        m.Leaning(0.20f, 1.12f, 0, -18, hair => hair.Lathe(0, 0, 0, [(0.035f, 0), (0, 0.30f)], Bark, 6));
    }

    static void Hand(ShapeBuilder m)
    {
        m.Ball(0, 0.42f, 0, 0.36f, 0.38f, Skin, 14, 9);
        for (var i = 0; i < 4; i++) m.Leaning(-0.24f + i * 0.16f, 0.62f, 0, 15 - i * 10, finger => { finger.Can(0, 0, 0, 0.095f, 0.36f + (i == 1 || i == 2 ? 0.10f : 0), Skin, 9, 0); finger.Ball(0, 0.36f + (i == 1 || i == 2 ? 0.10f : 0), 0, 0.095f, 0.10f, Skin, 9, 6); });
        m.Leaning(0.30f, 0.36f, 0, -62, thumb => { thumb.Can(0, 0, 0, 0.10f, 0.28f, Skin, 9, 0); thumb.Ball(0, 0.28f, 0, 0.10f, 0.10f, Skin, 9, 6); });
        m.Lathe(0, -0.06f, 0, [(0.30f, 0), (0.32f, 0.20f)], Blue, 14);
    }

    static void Heart(ShapeBuilder m)
    {
        m.Cookie(0, 0.6f, 0, Pieces.Scaled(Pieces.Heart, 0.74f), 0.46f, Red, 0.14f);
        Face(m, 0, 0.62f, -0.31f, 0.20f);
    }

    static void Tummy(ShapeBuilder m)
    {
        m.Ball(0, 0.56f, 0, 0.62f, 0.56f, Skin, 20, 12);
        m.Lathe(0, 0.92f, 0, [(0.56f, 0), (0.54f, 0.18f), (0.40f, 0.38f)], Coral, 18);
        m.Lathe(0, -0.02f, 0, [(0.50f, 0), (0.62f, 0.28f)], Blue, 18);
        m.Ball(0, 0.58f, -0.61f, 0.07f, 0.07f, Hex(0xC98860), 8, 5);
        foreach (var side in Pieces.Sides) m.Ball(side * 0.34f, 0.74f, -0.50f, 0.09f, 0.06f, Blush, 8, 4);
    }

    static void SingleBone(ShapeBuilder m) => m.Leaning(0, 0.6f, 0, -42, bone =>
    {
        bone.Can(0, -0.48f, 0, 0.15f, 0.96f, Bone, 14, 0);
        foreach (var end in Pieces.Sides) foreach (var side in Pieces.Sides) bone.Ball(side * 0.16f, end * 0.52f, 0, 0.21f, 0.20f, Bone, 12, 8);
    });

    static void Foot(ShapeBuilder m)
    {
        m.Box(0, 0, -0.10f, 0.54f, 0.30f, 1.10f, Skin, 0.14f);
        m.Can(0, 0.10f, 0.26f, 0.23f, 0.80f, Skin, 14, 0);
        for (var i = 0; i < 5; i++) m.Ball(-0.22f + i * 0.11f, 0.13f, -0.66f + i * 0.03f, 0.085f - i * 0.006f, 0.10f, Skin, 8, 5);
        m.Lathe(0, 0.68f, 0.26f, [(0.25f, 0), (0.27f, 0.26f)], Sun, 14);
    }

    static void Ear(ShapeBuilder m)
    {
        m.Ball(0, 0.62f, 0, 0.42f, 0.58f, Skin, 18, 11);
        m.Ball(-0.04f, 0.66f, -0.26f, 0.25f, 0.38f, Hex(0xE8AC84), 14, 8);
        m.Ball(0.02f, 0.62f, -0.42f, 0.13f, 0.20f, Skin, 10, 6);
        m.Ball(0.04f, 0.10f, -0.04f, 0.20f, 0.17f, Skin, 12, 7);
        m.Ball(0.06f, -0.02f, -0.14f, 0.09f, 0.09f, Gold, 9, 6);
    }

    static void Eye(ShapeBuilder m)
    {
        m.Ball(0, 0.6f, 0, 0.60f, 0.56f, White, 22, 14);
        m.Placed(0, 0, 0, 14, iris => { iris.Ball(0, 0.6f, -0.42f, 0.29f, 0.29f, Blue, 16, 10); iris.Ball(0, 0.6f, -0.60f, 0.16f, 0.17f, Ink, 12, 8); iris.Ball(0.09f, 0.70f, -0.72f, 0.06f, 0.06f, White, 8, 5); });
        m.Placed(0, 0, 0, 0, lid => lid.Tilted(0, 0.6f, 0, 14, l => l.Lathe(0, 0.10f, 0, [(0.60f, 0), (0.58f, 0.14f), (0.52f, 0.27f), (0.42f, 0.38f), (0.30f, 0.46f), (0.15f, 0.51f), (0, 0.53f)], Skin, 20)));
    }

    static void Lungs(ShapeBuilder m)
    {
        foreach (var side in Pieces.Sides) { m.Leaning(side * 0.34f, 0.46f, 0, side * 10, lung => lung.Ball(0, 0, 0, 0.30f, 0.50f, Pink, 14, 10)); m.Ball(side * 0.40f, 0.22f, 0, 0.30f, 0.26f, Pink, 12, 7); m.Leaning(0, 0.94f, 0, side * -50, tube => tube.Can(0, -0.30f, 0, 0.07f, 0.34f, Cream, 9, 0)); }
        m.Can(0, 0.88f, 0, 0.10f, 0.46f, Cream, 12, 0);
        foreach (var side in Pieces.Sides) m.Ball(side * 0.34f, 0.48f, -0.29f, 0.04f, 0.06f, Ink, 7, 4);
    }

    static void Kidneys(ShapeBuilder m)
    {
        foreach (var side in Pieces.Sides)
        {
            m.Ball(side * 0.36f, 0.78f, 0, 0.27f, 0.28f, Hex(0xD96A72), 13, 9);
            m.Ball(side * 0.42f, 0.50f, 0, 0.26f, 0.30f, Hex(0xD96A72), 13, 9);
            m.Ball(side * 0.34f, 0.24f, 0, 0.25f, 0.25f, Hex(0xD96A72), 13, 9);
            m.Leaning(side * 0.12f, 0.52f, 0.04f, side * 20, tube => tube.Can(0, -0.66f, 0, 0.045f, 0.66f, Sun, 8, 0));
            foreach (var eye in Pieces.Sides) m.Ball(side * 0.40f + eye * 0.09f, 0.60f, -0.26f, 0.03f, 0.05f, Ink, 6, 4);
        }
    }

    static void Bacteria(ShapeBuilder m) => MedicineModels.Germ(m, 0, 0.6f, 0, 0.52f, Green);

    static void VitaminDeficiency(ShapeBuilder m)
    {
        Tools.Carrot(m);
        m.Placed(0, 0, 0, 0, drop => drop.Cookie(-0.42f, 0.92f, -0.3f, Pieces.Scaled(Pieces.Drop, 0.16f), 0.12f, Blue, 0.04f));
    }

    static void Nothing(ShapeBuilder m)
    {
        m.Ball(0, 0.6f, 0, 0.56f, 0.56f, Pale(Mint), 18, 11);
        Face(m, 0, 0.62f, -0.53f, 0.20f);
    }

    static void Face(ShapeBuilder m, float x, float y, float z, float apart)
    {
        foreach (var side in Pieces.Sides)
        {
            m.Ball(x + side * apart, y + 0.06f, z, 0.055f, 0.085f, Ink, 8, 5);
            m.Ball(x + side * apart * 1.6f, y - 0.08f, z + 0.06f, 0.08f, 0.05f, Blush, 8, 4);
        }
        for (var i = -2; i <= 2; i++) m.Ball(x + i * 0.045f, y - 0.10f + i * i * 0.012f, z - 0.02f, 0.028f, 0.024f, Ink, 6, 3);
    }
}
