using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.Numerics.Matrix4x4;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

static class Greenery
{
    static readonly (float, float, float)[] FlowerPositions = [(0.10f, 0.22f, -0.27f), (-0.26f, 0.06f, -0.24f), (0.30f, -0.06f, -0.16f), (-0.12f, 0.32f, 0.04f), (-0.34f, -0.08f, 0), (0.02f, -0.08f, -0.36f)];

    public static readonly BuildableModel
        Fern = Decorations.CreateSmall(m =>
        {
            Pot(m, Coral, 0.22f, 0.30f);
            for (var i = 0; i < 8; i++)
                m.PlaceGroup(0, 0.30f, 0, degrees: i * 45, frond =>
                {
                    frond.RotatedX(0, 0, -0.04f, degrees: -38, stem => stem.Ball(0, 0.24f, 0, 0.075f, 0.28f, i % 2 == 0 ? Leaf : LeafDark, sides: 5, rings: 3));
                });
            m.Ball(0, 0.58f, 0, 0.12f, 0.22f, LeafLight, sides: 6, rings: 4);
        }),
        Shrub = Decorations.CreateSmall(m =>
        {
            Pot(m, White, 0.24f, 0.26f);
            m.Cylinder(0, 0.24f, 0, 0.05f, 0.24f, Bark, sides: 6, chamfer: 0);
            m.Ball(0, 0.78f, 0, 0.36f, 0.35f, Leaf, sides: 11, rings: 7);
            foreach (var (x, y, z) in FlowerPositions) m.Ball(x, 0.78f + y, z, 0.055f, 0.055f, WithVariableHue(Pink), sides: 5, rings: 3);
        }),
        RubberPlant = Decorations.CreateSmall(m =>
        {
            Pot(m, Sun, 0.24f, 0.32f);
            m.Cylinder(0, 0.30f, 0, 0.035f, 0.95f, Bark, sides: 5, chamfer: 0);
            for (var i = 0; i < 9; i++)
                m.PlaceGroup(0, 0.48f + i * 0.095f, 0, degrees: i * 137, leaf => leaf.RotatedX(0, 0, -0.20f, degrees: -58, blade => blade.Ball(0, 0.06f, 0, 0.11f, 0.19f, i % 2 == 0 ? LeafDark : Leaf, sides: 6, rings: 3)));
            m.Ball(0, 1.34f, 0, 0.06f, 0.14f, LeafLight, sides: 5, rings: 3);
        }),
        Cactus = Decorations.CreateSmall(m =>
        {
            Pot(m, Violet, 0.24f, 0.28f);
            m.Lathe(0, 0.26f, 0, [(0.15f, 0), (0.19f, 0.20f), (0.18f, 0.55f), (0.10f, 0.72f), (0, 0.76f)], Green, sides: 9);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Ball(side * 0.23f, 0.58f + side * 0.07f, 0, 0.12f, 0.08f, Green, sides: 6, rings: 4);
                m.Ball(side * 0.30f, 0.70f + side * 0.07f, 0, 0.08f, 0.16f, Green, sides: 6, rings: 4);
                m.Ball(side * 0.06f, 0.66f, -0.175f, 0.022f, 0.035f, Ink, sides: 4, rings: 2);
            }
            TreatmentMachines.Flower(m, 0.03f, 1.05f, -0.04f, 0.11f, WithVariableHue(Pink));
        }),
        Tulips = Decorations.CreateLong(m =>
        {
            FlowerBed(m, 1.84f, 0.84f);
            for (var i = 0; i < 12; i++)
            {
                var (x, z) = (-0.70f + i % 6 * 0.28f, i / 6 * 0.32f - 0.16f);
                m.Cylinder(x, 0.15f, z, 0.022f, 0.26f, Green, sides: 4, chamfer: 0);
                m.Ball(x + 0.05f, 0.24f, z, 0.05f, 0.12f, Leaf, sides: 4, rings: 3);
                m.Lathe(x, 0.38f, z, [(0.05f, 0), (0.095f, 0.08f), (0.06f, 0.20f), (0, 0.15f)], (i % 3) switch { 0 => WithVariableHue(Red), 1 => WithVariableHue(Sun), _ => WithVariableHue(Pink) }, sides: 6);
            }
        }),
        Sunflowers = Decorations.CreateLong(m =>
        {
            FlowerBed(m, 1.84f, 0.66f);
            for (var i = 0; i < 4; i++)
            {
                var (x, height) = (-0.66f + i * 0.44f, 1.02f + i * 7 % 4 * 0.10f);
                m.Cylinder(x, 0.1f, 0.04f, 0.032f, height, Green, sides: 5, chamfer: 0);
                foreach (var side in CommonShapes.PlusMinusOne) m.Ball(x + side * 0.12f, 0.40f + side * 0.10f, 0, 0.12f, 0.05f, Leaf, sides: 5, rings: 3);
                m.AddSwaying(air => air.RotatedX(x, height + 0.12f, 0, degrees: 24, head =>
                {
                    for (var petal = 0; petal < 8; petal++) head.RotatedZ(0, 0, 0, degrees: petal * 45, p => p.Ball(0, 0.18f, 0, 0.075f, 0.11f, WithVariableHue(Sun), sides: 4, rings: 3));
                    head.Disc(0, 0, -0.02f, 0.15f, 0.08f, Bark, sides: 9);
                }));
            }
        }),
        RoseArch = Decorations.CreateLong(m =>
        {
            Arch(m, radius: 0.84f, height: 1.55f, White, thickness: 0.07f);
            for (var i = 0; i < 15; i++)
            {
                var (x, y) = GetArchPoint(progress: i / 14f, radius: 0.84f, height: 1.55f);
                m.Ball(x, y, i % 2 * 0.08f - 0.04f, 0.15f, 0.14f, i % 2 == 0 ? Leaf : LeafDark, sides: 6, rings: 3);
                if (i % 2 == 0) m.Ball(x, y + 0.03f, -0.15f, 0.085f, 0.085f, WithVariableHue(i % 4 == 0 ? Red : Pink), sides: 6, rings: 4);
            }
        }),
        Orchids = Decorations.CreateLong(m =>
        {
            m.Box(0, 0, 0, 1.80f, 0.46f, 0.56f, Wood, bevel: 0.04f);
            m.Box(0, 0.46f, 0, 1.86f, 0.06f, 0.62f, WoodDark, bevel: 0.02f);
            foreach (var (x, z) in new[] { (-0.88f, -0.26f), (0.88f, -0.26f), (-0.88f, 0.26f), (0.88f, 0.26f) }) m.Box(x, 0.52f, z, 0.05f, 0.80f, 0.05f, White, bevel: 0);
            m.Box(0, 1.30f, 0.26f, 1.82f, 0.05f, 0.05f, White, bevel: 0);
            m.Box(0, 1.30f, -0.26f, 1.82f, 0.05f, 0.05f, White, bevel: 0);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 0.88f, 1.30f, 0, 0.05f, 0.05f, 0.56f, White, bevel: 0);
            for (var i = 0; i < 4; i++)
            {
                var x = -0.60f + i * 0.40f;
                Pot(m, White, 0.10f, 0.13f, x, 0.52f);
                m.RotatedZ(x, 0.62f, 0, degrees: i % 2 == 0 ? -12 : 12, stem => stem.Cylinder(0, 0, 0, 0.018f, 0.44f, Green, sides: 4, chamfer: 0));
                for (var flower = 0; flower < 3; flower++)
                    m.Ball(x + (i % 2 == 0 ? 1 : -1) * (0.02f + flower * 0.035f), 0.82f + flower * 0.13f, -0.05f, 0.085f, 0.07f, (i % 3) switch { 0 => WithVariableHue(Violet), 1 => WithVariableHue(Pink), _ => White }, sides: 5, rings: 3);
            }
        }),
        Lemons = Decorations.CreateMedium(m =>
        {
            m.Lathe(0, 0, 0, [(0.46f, 0), (0.62f, 0.50f), (0.56f, 0.50f), (0, 0.44f)], Hex(0xF0A070), sides: 12, smooth: false);
            m.Lathe(0, 0.4f, 0, [(0.10f, 0), (0.07f, 0.65f)], Bark, sides: 7);
            m.AddSwaying(crown => crown.Ball(0, 1.45f, 0, 0.72f, 0.60f, Leaf, sides: 12, rings: 7));
            m.AddSwaying(crown => crown.Ball(-0.22f, 1.82f, -0.10f, 0.42f, 0.34f, LeafLight, sides: 9, rings: 6));
            for (var i = 0; i < 9; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 0.9f + 1.2f);
                m.AddSwaying(crown => crown.Ball(sin * 0.66f, 1.28f + i % 3 * 0.24f, cos * 0.66f, 0.095f, 0.115f, Sun, sides: 6, rings: 4));
            }
        }),
        Herbs = Decorations.CreateMedium(m =>
        {
            for (var i = 0; i < 14; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 0.62f);
                var (distance, height) = (0.82f - i * 0.045f, 0.12f + i * 0.048f);
                m.PlaceGroup(sin * distance, -0.02f, cos * distance, degrees: i * 35.5f, stone => stone.Box(0, 0, 0, 0.44f, height + 0.06f, 0.24f, i % 2 == 0 ? Stone : Hex(0xC9CDD8), bevel: 0.05f));
                m.Ball(sin * distance * 0.80f, height + 0.02f, cos * distance * 0.80f, 0.17f, 0.13f + i % 3 * 0.04f, (i % 4) switch { 0 => Leaf, 1 => LeafDark, 2 => LeafLight, _ => Lighten(Violet, 0.2f) }, sides: 6, rings: 3);
            }
            m.Lathe(0, 0, 0, [(0.70f, 0.10f), (0.20f, 0.72f), (0, 0.74f)], Soil, sides: 10);
            m.Ball(0, 0.84f, 0, 0.20f, 0.20f, Violet, sides: 7, rings: 4);
        }),
        Willow = Decorations.CreateMedium(m =>
        {
            m.Lathe(0, 0, 0, [(0.24f, 0), (0.14f, 0.22f), (0.12f, 1.30f)], Bark, sides: 8);
            m.AddSwaying(crown => crown.Ball(0, 1.85f, 0, 0.72f, 0.46f, LeafLight, sides: 12, rings: 6));
            for (var i = 0; i < 13; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 13);
                m.AddSwaying(crown => crown.Lathe(sin * 0.70f, 0.55f + i * 5 % 4 * 0.12f, cos * 0.70f, [(0.03f, 0), (0.16f, 0.40f), (0.19f, 0.95f), (0.05f, 1.30f)], i % 2 == 0 ? Leaf : LeafLight, sides: 5));
            }
        }),
        Cherries = Decorations.CreateMedium(m =>
        {
            m.Box(0, -0.02f, 0, 0.62f, 0.05f, 1.92f, Paving, bevel: 0);
            foreach (var (x, z, size) in new[] { (-0.58f, 0.50f, 1f), (0.58f, 0.50f, 0.94f), (-0.58f, -0.52f, 0.90f), (0.58f, -0.52f, 0.98f) })
            {
                m.Cylinder(x, 0, z, 0.07f, 0.80f * size, Bark, sides: 6, chamfer: 0);
                m.AddSwaying(crown => crown.Ball(x, 1.12f * size, z, 0.46f, 0.40f, Blossom, sides: 9, rings: 6));
                m.AddSwaying(crown => crown.Ball(x - 0.10f, 1.42f * size, z - 0.08f, 0.30f, 0.25f, BlossomLight, sides: 8, rings: 5));
            }
            for (var i = 0; i < 8; i++) m.Ball(MathF.Sin(i * 2.4f) * 0.7f, 0.02f, MathF.Cos(i * 1.7f) * 0.8f, 0.06f, 0.02f, BlossomLight, sides: 5, rings: 2);
        }),
        KiteTree = Decorations.CreateMedium(m =>
        {
            OutdoorModels.RoundTree(m, 1.15f, LeafDark, Leaf, LeafLight);
            m.AddSwaying(air => air.PlaceGroup(CreateRotationZ(0.6f) * CreateTranslation(0.34f, 1.86f, -0.38f), kite =>
            {
                kite.Extrusion(0, 0, 0, [new(0, 0.42f), new(0.26f, 0.08f), new(0, -0.42f), new(-0.26f, 0.08f)], 0.05f, WithVariableHue(Red), bevel: 0.02f);
                kite.Box(0, -0.36f, -0.04f, 0.035f, 0.74f, 0.02f, White, bevel: 0);
                kite.Box(0, 0.06f, -0.04f, 0.46f, 0.035f, 0.02f, White, bevel: 0);
                for (var i = 0; i < 3; i++) kite.Box(i % 2 * 0.06f, -0.54f - i * 0.12f, 0, 0.11f, 0.05f, 0.04f, i % 2 == 0 ? Sun : Blue, bevel: 0);
            }));
        }),
        Maze = Decorations.CreateLarge(m =>
        {
            m.Box(0, -0.02f, 0, 2.90f, 0.05f, 2.90f, Paving, bevel: 0);
            foreach (var (x, z, width, depth) in new[]
            {
                (0f, 1.30f, 2.86f, 0.30f), (1.30f, 0f, 0.30f, 2.86f), (-1.30f, 0.30f, 0.30f, 2.30f), (0.35f, -1.30f, 2.16f, 0.30f),
                (-0.20f, 0.70f, 1.50f, 0.26f), (0.66f, 0.10f, 0.26f, 1.10f), (-0.66f, -0.28f, 0.26f, 1.30f), (0f, -0.72f, 0.80f, 0.26f),
            })
            {
                m.Box(x, 0, z, width, 0.52f, depth, LeafDark, bevel: 0.06f);
                m.Box(x, 0.46f, z, width - 0.08f, 0.10f, depth - 0.08f, Leaf, bevel: 0.03f);
            }
            OutdoorModels.Lamp(m);
        });

    internal static void Pot(ShapeBuilder m, Colour colour, float radius, float height, float x = 0, float y = 0)
    {
        m.Lathe(x, y, 0, [(radius * 0.74f, 0), (radius, height), (0, height)], colour, sides: 9, smooth: false);
        m.Lathe(x, y + height * 0.82f, 0, [(radius * 1.08f, 0), (radius * 1.10f, height * 0.2f), (radius * 0.9f, height * 0.2f)], Lighten(colour, 0.3f), sides: 9, smooth: false);
    }

    internal static void FlowerBed(ShapeBuilder m, float width, float depth)
    {
        m.Box(0, -0.02f, 0, width, 0.17f, depth, Stone, bevel: 0.04f);
        m.Box(0, 0, 0, width - 0.16f, 0.17f, depth - 0.16f, Soil, bevel: 0);
    }

    internal static (float X, float Y) GetArchPoint(float progress, float radius, float height)
    {
        // Follows the arch up the left post, over the half circle at the top, and down the right post.
        var postHeight = height - radius;
        var arcLength = MathF.PI * radius;
        var distance = progress * (2 * postHeight + arcLength);
        if (distance < postHeight) return (-radius, distance);
        if (distance > postHeight + arcLength) return (radius, postHeight - (distance - postHeight - arcLength));
        var (sin, cos) = MathF.SinCos((distance - postHeight) / radius);
        return (-cos * radius, postHeight + sin * radius);
    }

    internal static void Arch(ShapeBuilder m, float radius, float height, Colour colour, float thickness)
    {
        const int parts = 18;
        for (var i = 0; i < parts; i++)
        {
            var (ax, ay) = GetArchPoint(i / (float)parts, radius, height);
            var (bx, by) = GetArchPoint((i + 1f) / parts, radius, height);
            var length = MathF.Sqrt((bx - ax) * (bx - ax) + (by - ay) * (by - ay));
            m.PlaceGroup(CreateRotationZ(MathF.Atan2(by - ay, bx - ax)) * CreateTranslation((ax + bx) / 2, (ay + by) / 2, 0), part =>
                part.Box(0, -thickness / 2, 0, length + thickness * 0.4f, thickness, thickness, colour, bevel: 0));
        }
    }
}
