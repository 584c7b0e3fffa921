using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Close-ups of medicines and other goods, such as plants, tools and vitamins. The shape of a medicine shows its type, and the colour
/// distinguishes it from others of that type.
/// </summary>
static class MedicineModels
{
    public static Action<ShapeBuilder>? Find(string type, int id)
    {
        var liquid = MedicineIcons.GetColour(type, id);
        return type switch
        {
            "BaseElixir" => m => Flask(m, liquid),
            "AdvancedElixir" => m => Mixture(m, liquid),
            "Syrop" => m => Syrup(m, liquid),
            "NoseDrops" => m => NoseDrops(m, liquid),
            "EyeDrops" => m => EyeDrops(m, liquid),
            "Capsule" => m => Capsules(m, liquid),
            "Pill" => m => Pills(m, liquid),
            "FizzyTab" => m => Fizz(m, liquid),
            "InhaleMist" => m => Inhaler(m, liquid),
            "Shot" => m => Syringe(m, liquid),
            "Extract" => m => Extract(m, liquid),
            "Drips" => m => Drip(m, liquid),
            "Jelly" => m => Jelly(m, liquid),
            "Balm" => m => Balm(m, liquid),
            "Bacteria" => m => Antidote(m, liquid),
            "BasePlant" => m => Plants.RipePlant(m, id),
            "Special" => ToolModels.Find(id),
            "Fake" => ToolModels.Energy,
            "Vitamins" => ToolModels.FindVitamin(id),
            _ => null,
        };
    }

    static readonly Colour GlassColour = Hex(0xE6F6FD);

    static void Cork(ShapeBuilder m, float y, float radius) => m.Lathe(0, y, 0, [(radius * 0.85f, 0), (radius, 0.20f), (radius * 0.9f, 0.24f), (0, 0.24f)], WoodDark, sides: 14, smooth: false);

    static void Flask(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.50f, 0), (0.66f, 0.18f), (0.70f, 0.44f), (0.62f, 0.70f)], liquid, sides: 24);
        m.Lathe(0, 0.70f, 0, [(0.62f, 0), (0.40f, 0.22f), (0.22f, 0.32f), (0.20f, 0.62f)], GlassColour, sides: 24);
        m.Lathe(0, 1.28f, 0, [(0.27f, 0), (0.29f, 0.05f), (0.27f, 0.10f), (0.19f, 0.10f)], White, sides: 18);
        Cork(m, 1.36f, 0.18f);
        m.Ball(-0.34f, 0.58f, -0.50f, 0.10f, 0.15f, Lighten(liquid, 0.75f), sides: 8, rings: 6);
    }

    static void Mixture(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.66f, 0), (0.70f, 0.08f), (0.46f, 0.66f)], liquid, sides: 6, smooth: false);
        m.Lathe(0, 0.66f, 0, [(0.46f, 0), (0.24f, 0.52f), (0.20f, 0.76f)], GlassColour, sides: 6, smooth: false);
        m.Lathe(0, 1.40f, 0, [(0.28f, 0), (0.28f, 0.10f), (0.18f, 0.10f)], Gold, sides: 6, smooth: false);
        m.Gem(0, 1.50f, 0, [(0.10f, 0), (0.20f, 0.14f), (0, 0.34f)], Darken(liquid, 0.2f), Lighten(liquid, 0.6f), sides: 8);
        m.Extrusion(0, 0.40f, -0.60f, CommonShapes.Scaled(CommonShapes.Star, 0.26f), 0.10f, White, bevel: 0.03f);
    }

    static void Syrup(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.48f, 0), (0.54f, 0.07f), (0.54f, 0.94f), (0.44f, 1.14f), (0.22f, 1.26f), (0.22f, 1.36f)], liquid, sides: 24);
        m.Lathe(0, 0.26f, 0, [(0.55f, 0), (0.56f, 0.01f), (0.56f, 0.50f), (0.55f, 0.51f)], White, sides: 24, smooth: false);
        m.Lathe(0, 1.32f, 0, [(0.27f, 0), (0.29f, 0.03f), (0.29f, 0.24f), (0.24f, 0.29f), (0, 0.29f)], White, sides: 16, smooth: false);
        m.PlaceGroup(0, 0, 0, degrees: 18, label => label.Extrusion(0, 0.52f, -0.57f, CommonShapes.Scaled(CommonShapes.Drop, 0.17f), 0.06f, liquid, bevel: 0.02f));
        m.RotatedZ(0.60f, 0.06f, -0.34f, degrees: -14, spoon =>
        {
            spoon.Ball(0, 0.16f, 0, 0.17f, 0.20f, Steel, sides: 10, rings: 6);
            spoon.Box(0, 0.32f, 0, 0.07f, 0.66f, 0.05f, Steel, bevel: 0.02f);
        });
    }

    static void NoseDrops(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.44f, 0), (0.50f, 0.07f), (0.50f, 0.66f), (0.40f, 0.82f)], liquid, sides: 20);
        m.Lathe(0, 0.18f, 0, [(0.51f, 0), (0.52f, 0.01f), (0.52f, 0.34f), (0.51f, 0.35f)], White, sides: 20, smooth: false);
        m.Lathe(0, 0.80f, 0, [(0.46f, 0), (0.46f, 0.14f), (0.24f, 0.24f), (0.15f, 0.66f), (0.07f, 0.76f), (0, 0.76f)], White, sides: 18, smooth: false);
        m.PlaceGroup(0, 0, 0, degrees: 18, label =>
        {
            label.Ball(0, 0.36f, -0.54f, 0.10f, 0.12f, Hex(0xF7C4A2), sides: 8, rings: 5);
            foreach (var side in CommonShapes.PlusMinusOne) label.Ball(side * 0.08f, 0.31f, -0.53f, 0.065f, 0.06f, Hex(0xF7C4A2), sides: 6, rings: 4);
        });
    }

    static void EyeDrops(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.34f, 0), (0.38f, 0.06f), (0.38f, 0.78f), (0.18f, 0.94f)], Lighten(liquid, 0.25f), sides: 18);
        m.Lathe(0, 0.90f, 0, [(0.22f, 0), (0.22f, 0.08f), (0.15f, 0.12f), (0.09f, 0.48f), (0, 0.52f)], liquid, sides: 14);
        m.PlaceGroup(0, 0, 0, degrees: 18, label =>
        {
            label.Ball(0, 0.42f, -0.30f, 0.24f, 0.20f, White, sides: 14, rings: 9);
            label.Ball(0, 0.42f, -0.46f, 0.11f, 0.12f, liquid, sides: 10, rings: 6);
            label.Ball(0, 0.42f, -0.54f, 0.055f, 0.06f, Ink, sides: 8, rings: 5);
        });
        m.Extrusion(0.52f, 0.20f, -0.24f, CommonShapes.Scaled(CommonShapes.Drop, 0.19f), 0.16f, liquid, bevel: 0.05f);
    }

    static void Capsules(ShapeBuilder m, Colour liquid)
    {
        m.PlaceGroup(Matrix4x4.CreateRotationZ(0.62f) * Matrix4x4.CreateTranslation(-0.05f, 0.62f, 0.1f), c => Capsule(c, liquid, 0.32f));
        m.PlaceGroup(Matrix4x4.CreateRotationZ(-0.35f) * Matrix4x4.CreateTranslation(0.16f, 0.16f, -0.40f), c => Capsule(c, liquid, 0.24f));
    }

    static void Capsule(ShapeBuilder m, Colour colour, float size) => m.PlaceGroup(Matrix4x4.CreateRotationZ(MathF.PI / 2), c =>
    {
        c.Lathe(0, -size * 2.1f, 0, [(0, 0), (size * 0.7f, size * 0.3f), (size, size), (size, size * 2.1f)], colour, sides: 20);
        c.Lathe(0, 0, 0, [(size * 0.97f, 0), (size * 0.97f, size * 1.1f), (size * 0.68f, size * 1.8f), (0, size * 2.1f)], White, sides: 20);
    });

    static void Pills(ShapeBuilder m, Colour liquid)
    {
        foreach (var (x, y, z, tilt, colour) in new[] { (0.12f, 0.66f, 0.1f, 28f, liquid), (-0.26f, 0.22f, -0.24f, -18f, Lighten(liquid, 0.45f)) })
            m.RotatedZ(x, y, z, tilt, turned => turned.TippedForward(0, 0, 0, pill =>
            {
                pill.Lathe(0, -0.14f, 0, [(0, 0), (0.42f, 0), (0.52f, 0.08f), (0.52f, 0.20f), (0.42f, 0.28f), (0, 0.28f)], colour, sides: 24, smooth: false);
                pill.Box(0, 0.13f, 0, 0.74f, 0.03f, 0.07f, Darken(colour, 0.2f), bevel: 0);
            }));
    }

    static void Fizz(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.40f, 0), (0.44f, 0.06f), (0.52f, 0.90f)], liquid, sides: 22);
        m.Cylinder(0, 0.88f, 0, 0.51f, 0.03f, Lighten(liquid, 0.5f), sides: 22, chamfer: 0);
        m.Lathe(0, 0.90f, 0, [(0.53f, 0), (0.57f, 0.32f), (0.50f, 0.32f), (0.47f, 0.02f)], GlassColour, sides: 22);
        foreach (var (x, y, z, size) in new[] { (-0.18f, 1.00f, -0.1f, 0.12f), (0.16f, 1.08f, 0.05f, 0.15f), (0.02f, 1.36f, 0f, 0.10f), (-0.24f, 1.50f, 0f, 0.07f) }) m.Ball(x, y, z, size, size, White, sides: 10, rings: 7);
        m.PlaceGroup(Matrix4x4.CreateRotationX(-0.9f) * Matrix4x4.CreateTranslation(0.52f, 0.16f, -0.42f), tablet => tablet.Lathe(0, 0, 0, [(0, 0), (0.26f, 0), (0.29f, 0.05f), (0.26f, 0.13f), (0, 0.13f)], White, sides: 18, smooth: false));
    }

    static void Inhaler(ShapeBuilder m, Colour liquid)
    {
        m.RotatedZ(0.08f, 0.34f, 0, degrees: -8, body =>
        {
            body.Box(0, 0, 0, 0.52f, 0.92f, 0.48f, liquid, bevel: 0.12f);
            body.Cylinder(0, 0.86f, 0, 0.19f, 0.36f, Steel, sides: 16);
        });
        m.Box(-0.34f, 0.16f, 0, 0.74f, 0.34f, 0.42f, liquid, bevel: 0.10f);
        m.Box(-0.74f, 0.19f, 0, 0.12f, 0.28f, 0.34f, White, bevel: 0.04f);
        foreach (var (x, y, size) in new[] { (-0.98f, 0.36f, 0.12f), (-1.10f, 0.56f, 0.16f), (-0.92f, 0.70f, 0.11f) }) m.Ball(x, y, 0, size, size * 0.85f, Lighten(liquid, 0.75f), sides: 9, rings: 6);
    }

    static void Syringe(ShapeBuilder m, Colour liquid) => m.RotatedZ(0, 0, 0, degrees: -47, s =>
    {
        s.Lathe(0, 0, 0, [(0.20f, 0), (0.24f, 0.04f), (0.24f, 0.76f)], liquid, sides: 18);
        s.Lathe(0, 0.74f, 0, [(0.245f, 0), (0.245f, 0.36f), (0.20f, 0.41f)], GlassColour, sides: 18);
        for (var i = 0; i < 4; i++) s.Box(0, 0.18f + i * 0.17f, -0.235f, i % 2 == 0 ? 0.20f : 0.13f, 0.03f, 0.04f, Navy, bevel: 0);
        s.Cylinder(0, 1.12f, 0, 0.36f, 0.09f, White, sides: 18);
        s.Cylinder(0, 1.20f, 0, 0.075f, 0.42f, Steel, sides: 10);
        s.Cylinder(0, 1.58f, 0, 0.27f, 0.09f, liquid, sides: 18);
        s.Lathe(0, -0.17f, 0, [(0.07f, 0), (0.12f, 0.17f)], White, sides: 12);
        s.Lathe(0, -0.56f, 0, [(0.015f, 0), (0.035f, 0.10f), (0.035f, 0.40f)], SteelDark, sides: 8);
    });

    static void Extract(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0.02f), (0.20f, 0), (0.29f, 0.14f), (0.29f, 0.86f)], liquid, sides: 18);
        m.Lathe(0, 0.86f, 0, [(0.29f, 0), (0.29f, 0.36f)], GlassColour, sides: 18);
        m.Lathe(0, 1.20f, 0, [(0.35f, 0), (0.35f, 0.10f), (0.2f, 0.10f)], White, sides: 18, smooth: false);
        Cork(m, 1.28f, 0.20f);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(side * 0.24f, 0.06f, -0.20f, degrees: side * -50, leaf => leaf.Ball(0, 0.36f, 0, 0.16f, 0.36f, side < 0 ? Leaf : LeafDark, sides: 8, rings: 5));
    }

    static void Drip(ShapeBuilder m, Colour liquid)
    {
        m.Box(0, 0.42f, 0, 0.86f, 0.62f, 0.32f, liquid, bevel: 0.13f);
        m.Box(0, 0.96f, 0, 0.86f, 0.44f, 0.32f, GlassColour, bevel: 0.13f);
        m.Hoop(0, 1.50f, 0, 0.15f, 0.06f, Steel, sides: 14);
        m.Box(0, 0.62f, -0.165f, 0.46f, 0.32f, 0.03f, White, bevel: 0.01f);
        m.Extrusion(0, 0.78f, -0.20f, CommonShapes.Scaled(HouseParts.Cross, 0.11f), 0.04f, Red, bevel: 0.01f);
        m.Cylinder(0, 0.24f, 0, 0.10f, 0.20f, White, sides: 10);
        m.Cylinder(0, 0, 0, 0.04f, 0.28f, Lighten(liquid), sides: 8, chamfer: 0);
    }

    static void Jelly(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.62f, 0), (0.86f, 0.12f), (0.86f, 0.16f), (0, 0.14f)], White, sides: 24, smooth: false);
        m.Lathe(0, 0.14f, 0, [(0.62f, 0), (0.60f, 0.16f), (0.48f, 0.36f), (0.44f, 0.40f)], liquid, sides: 16);
        m.Lathe(0, 0.52f, 0, [(0.46f, 0), (0.42f, 0.20f), (0.26f, 0.38f), (0, 0.42f)], Lighten(liquid, 0.2f), sides: 16);
        m.Ball(0, 1.02f, 0, 0.14f, 0.14f, Red, sides: 12, rings: 8);
        m.PlaceGroup(0, 0, 0, degrees: 18, face => { foreach (var side in CommonShapes.PlusMinusOne) face.Ball(side * 0.15f, 0.42f, -0.545f, 0.045f, 0.07f, Ink, sides: 7, rings: 4); });
    }

    static void Balm(ShapeBuilder m, Colour liquid)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.60f, 0), (0.68f, 0.08f), (0.68f, 0.50f), (0.60f, 0.56f)], White, sides: 26);
        m.Lathe(0, 0.14f, 0, [(0.69f, 0), (0.695f, 0.01f), (0.695f, 0.28f), (0.69f, 0.29f)], liquid, sides: 26, smooth: false);
        m.Lathe(0, 0.54f, 0, [(0.58f, 0), (0.52f, 0.12f), (0.22f, 0.24f), (0.05f, 0.40f), (0, 0.41f)], Lighten(liquid, 0.35f), sides: 22);
        m.PlaceGroup(Matrix4x4.CreateRotationX(-1.15f) * Matrix4x4.CreateTranslation(0.56f, 0.36f, -0.52f), lid => lid.Lathe(0, 0, 0, [(0, 0), (0.46f, 0), (0.50f, 0.05f), (0.50f, 0.16f), (0.44f, 0.20f), (0, 0.20f)], liquid, sides: 22, smooth: false));
    }

    static void Antidote(ShapeBuilder m, Colour liquid)
    {
        Flask(m, liquid);
        m.PlaceGroup(0, 0, 0, degrees: 18, germ => { Germ(germ, 0, 0.40f, -0.66f, 0.20f, White); });
    }

    internal static void Germ(ShapeBuilder m, float x, float y, float z, float size, Colour colour)
    {
        m.Ball(x, y, z, size, size, colour, sides: 14, rings: 9);
        for (var i = 0; i < 8; i++) m.RotatedZ(x, y, z, degrees: i * 45 + 10, hair =>
        {
            hair.Cylinder(0, size * 0.9f, 0, size * 0.10f, size * 0.34f, colour, sides: 6, chamfer: 0);
            hair.Ball(0, size * 1.30f, 0, size * 0.17f, size * 0.17f, colour, sides: 7, rings: 5);
        });
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(x + side * size * 0.34f, y + size * 0.10f, z - size * 0.90f, size * 0.12f, size * 0.18f, Ink, sides: 7, rings: 4);
    }
}
