using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// The signs that can carry a hospital's name. All of them leave the same space for the name, so that any name fits on any sign. Their
/// decorations are around this space.
/// </summary>
public static class NameSigns
{
    /// <summary>The area of a sign that the name is written in. <c>NameCentreHeight</c> is the height of its centre above the ground.</summary>
    const float NameCentreHeight = 1.30f, Width = 2.66f, Height = 0.80f;

    /// <summary>The z coordinate of the front of every sign's name plate. The name is just in front of it.</summary>
    const float Front = -0.13f;

    sealed record Sign(Colour LetterColour, Action<ShapeBuilder> Build);

    static readonly Outline friendHead = new Outline().Circle(0.36f, 0.24f, 0.20f);
    static readonly Outline shoulders = Outline.ParsePath("M 0 1 Q 0 0.5 0.36 0.5 Q 0.72 0.5 0.72 1 Z"), plus = Outline.ParsePath("M 0.92 0.14 H 1.08 V 0.34 H 1.28 V 0.50 H 1.08 V 0.70 H 0.92 V 0.50 H 0.72 V 0.34 H 0.92 Z");

    /// <summary>
    /// Returns a small plate that shows a neighbour's friend code below the name of their hospital. An "add friend" symbol is to the left of the
    /// code.
    /// </summary>
    public static StillShape FriendCodePlate(string code) => StillShape.Build(m => m.PlaceGroup(0, 0, 0, degrees: 45, front =>
    {
        foreach (var side in CommonShapes.PlusMinusOne) front.Box(side * 0.60f, 0.70f, -0.20f, 0.03f, 0.20f, 0.03f, SteelDark, bevel: 0);
        front.Box(0, 0.32f, -0.26f, 1.70f, 0.42f, 0.08f, Cream, bevel: 0.04f);
        foreach (var part in new[] { friendHead, shoulders, plus }) front.FlatShape(part, new Vector3(-0.77f, 0.64f, -0.31f), new Vector2(0.23f), part == plus ? Green : Navy);
        front.WriteText(string.Join('\u00A0', code.AsEnumerable()), 0.17f, 0.53f, -0.31f, 1.22f, 0.30f, Navy);
    }));

    static readonly Dictionary<string, Sign> signs = new()
    {
        ["Lvl1"] = new(Navy, static m =>
        {
            Posts(m, White, Gold);
            Board(m, Sea, Cream);
            FlowerBeds(m, Leaf, Pink, Sun);
        }),
        ["Lvl2"] = new(Cream, static m =>
        {
            Posts(m, Bark, WoodDark, radius: 0.10f);
            for (var i = 0; i < 3; i++) m.RotatedZ(0, 0.84f + i * 0.32f, 0, degrees: i == 1 ? -1.2f : 0.9f, plank => plank.Box(0, 0, 0, 3.06f - i % 2 * 0.12f, 0.30f, 0.16f, i % 2 == 0 ? Darken(Bark, 0.25f) : Darken(Bark, 0.32f), bevel: 0.04f));
            NamePlate(m, Darken(Bark, 0.30f));
            FlowerBeds(m, LeafDark, White, Sun);
        }),
        ["Lvl3"] = new(White, static m =>
        {
            Posts(m, SteelDark, Steel);
            Board(m, White, Blue);
            foreach (var side in CommonShapes.PlusMinusOne) m.Disc(side * 1.60f, NameCentreHeight, 0, 0.34f, 0.20f, White, sides: 22);
            foreach (var side in CommonShapes.PlusMinusOne) m.Extrusion(side * 1.66f, NameCentreHeight, -0.12f, CommonShapes.Scaled(HouseParts.Cross, 0.20f), 0.06f, Red, bevel: 0.02f);
            FlowerBeds(m, Leaf, Blue, White);
        }),
        ["Lvl4"] = new(Hex(0xB84C6C), static m =>
        {
            Posts(m, White, Coral);
            Board(m, Pink, Hex(0xFFF3F5));
            foreach (var (x, size) in new[] { (-0.42f, 0.20f), (0, 0.32f), (0.42f, 0.20f) }) m.Extrusion(x, 1.98f + size * 0.35f, 0, CommonShapes.Scaled(CommonShapes.Heart, size), 0.16f, x == 0 ? Red : Coral, bevel: 0.04f);
            FlowerBeds(m, Leaf, Pink, Coral);
        }),
        ["Lvl5"] = new(Hex(0x2F6B45), static m =>
        {
            Board(m, Leaf, Hex(0xF4FBE9));
            m.AddSwaying(hedge =>
            {
                for (var i = 0; i < 15; i++) hedge.Ball(-1.54f + i * 0.22f, 1.86f + i % 2 * 0.05f, 0, 0.19f, 0.17f, i % 3 == 0 ? LeafLight : i % 3 == 1 ? Leaf : LeafDark, sides: 7, rings: 4);
                foreach (var side in CommonShapes.PlusMinusOne) for (var i = 0; i < 9; i++) hedge.Ball(side * (1.60f + i % 2 * 0.05f), 0.16f + i * 0.21f, 0, 0.21f, 0.18f, i % 3 == 0 ? LeafDark : i % 3 == 1 ? Leaf : LeafLight, sides: 7, rings: 4);
                for (var i = 0; i < 9; i++) hedge.Ball(-1.45f + i * 0.36f, 1.98f, -0.14f, 0.06f, 0.06f, i % 2 == 0 ? Pink : White, sides: 5, rings: 3);
            });
            FlowerBeds(m, LeafDark, White, Pink);
        }),
        ["Lvl6"] = new(Hex(0x6E3A2A), static m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                for (var i = 0; i < 9; i++) m.Box(side * 1.62f, i * 0.22f, 0, i % 2 == 0 ? 0.46f : 0.42f, 0.21f, 0.42f, i % 2 == 0 ? Brick : Darken(Brick, 0.12f), bevel: 0.02f);
                m.Box(side * 1.62f, 1.98f, 0, 0.56f, 0.10f, 0.52f, Stone, bevel: 0.03f);
                m.Ball(side * 1.62f, 2.22f, 0, 0.17f, 0.17f, Stone, sides: 10, rings: 6);
            }
            Board(m, Darken(Brick, 0.30f), Hex(0xFFF1DF));
            FlowerBeds(m, LeafDark, Coral, Sun);
        }),
        ["Lvl7"] = new(Hex(0x3B3A6B), static m =>
        {
            Posts(m, Ink, Ink);
            Board(m, Ink, Hex(0xFFF8DC));
            foreach (var x in (ReadOnlySpan<float>)[-1.1f, 0, 1.1f])
            {
                m.Cylinder(x, 1.80f, 0, 0.035f, 0.30f, Ink, sides: 6, chamfer: 0);
                m.Lathe(x, 2.02f, -0.10f, [(0.20f, 0), (0.16f, 0.10f), (0.05f, 0.18f), (0, 0.20f)], Ink, sides: 12);
                m.Ball(x, 2.01f, -0.10f, 0.11f, 0.09f, GoldLight, sides: 9, rings: 5);
            }
            FlowerBeds(m, Leaf, Violet, White);
        }),
        ["Lvl8"] = new(Hex(0x7A4B22), static m =>
        {
            Posts(m, WoodDark, WoodDark, radius: 0.09f);
            Board(m, WoodDark, Hex(0xFFF4DC));
            // The roof is high and far back, because it would otherwise hide the name from the player, who looks from above.
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Cylinder(side * 1.56f, 1.90f, 0.10f, 0.08f, 0.60f, WoodDark, sides: 8, chamfer: 0);
                for (var row = 0; row < 3; row++)
                    m.RotatedX(0, 2.62f - row * 0.085f, 0.20f + side * (0.07f + row * 0.12f), degrees: side * 35, shingles => { for (var i = 0; i < 10; i++) shingles.Box(-1.62f + i * 0.36f, 0, 0, 0.34f, 0.05f, 0.20f, (i + row) % 2 == 0 ? Coral : Darken(Coral, 0.08f), bevel: 0.015f); });
            }
            m.Pipe(0, 2.67f, 0.20f, 0.06f, 3.68f, Darken(Coral, 0.15f), sides: 8);
            FlowerBeds(m, Leaf, Sun, Coral);
        }),
        ["Lvl9"] = new(Hex(0x55606F), static m =>
        {
            m.Box(0, 0, 0, 3.40f, 0.46f, 0.50f, Stone, bevel: 0.08f);
            m.Box(0, 0.42f, 0, 3.10f, 1.52f, 0.22f, Stone, bevel: 0.10f);
            NamePlate(m, Hex(0xF2F4F7));
            for (var i = 0; i < 7; i++) m.Ball(-1.5f + i * 0.5f + i % 2 * 0.1f, 0.06f, -0.34f, 0.20f + i % 3 * 0.05f, 0.15f, i % 2 == 0 ? Steel : Stone, sides: 7, rings: 4);
            m.AddSwaying(moss => { for (var i = 0; i < 7; i++) moss.Ball(-1.40f + i * 0.13f, 1.94f - i * 0.012f, -0.03f, 0.13f, 0.07f, i % 2 == 0 ? Leaf : LeafDark, sides: 6, rings: 4); });
        }),
        ["Lvl10"] = new(Hex(0x7B5410), static m =>
        {
            Posts(m, Gold, GoldLight);
            Board(m, Gold, Hex(0xFFFBEB));
            m.Extrusion(0, 2.10f, 0, CommonShapes.Scaled(CommonShapes.Star, 0.40f), 0.18f, Gold, bevel: 0.04f);
            foreach (var side in CommonShapes.PlusMinusOne) for (var i = 0; i < 2; i++) m.Extrusion(side * (0.58f + i * 0.42f), 1.98f - i * 0.05f, 0, CommonShapes.Scaled(CommonShapes.Star, 0.21f - i * 0.05f), 0.14f, GoldLight, bevel: 0.03f);
            FlowerBeds(m, Leaf, Sun, White);
        }),
        ["Lvl11"] = new(White, static m =>
        {
            Posts(m, Lighten(Violet), Gold, radius: 0.10f);
            Board(m, Gold, Hex(0x7D68CC));
            m.Disc(0, 2.16f, 0, 0.40f, 0.20f, Gold, sides: 24);
            m.Disc(0, 2.16f, -0.07f, 0.32f, 0.12f, White, sides: 24);
            m.RotatedZ(0, 2.16f, -0.15f, degrees: 0, hand => hand.Box(0, 0, 0, 0.04f, 0.24f, 0.02f, Ink, bevel: 0));
            m.RotatedZ(0, 2.16f, -0.15f, degrees: -110, hand => hand.Box(0, 0, 0, 0.05f, 0.17f, 0.02f, Ink, bevel: 0));
            FlowerBeds(m, Leaf, Violet, Pink);
        }),
        ["Lvl12"] = new(Hex(0x9A6B12), static m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) Column(m, side * 1.62f, White, Gold);
            Board(m, Gold, White);
            m.Box(0, 1.92f, 0, 3.70f, 0.14f, 0.44f, White, bevel: 0.03f);
            m.Box(0, 2.06f, 0, 3.50f, 0.06f, 0.38f, Gold, bevel: 0.02f);
            m.Extrusion(0, 2.42f, 0, CommonShapes.Scaled(CommonShapes.Heart, 0.34f), 0.20f, Red, bevel: 0.05f);
            foreach (var side in CommonShapes.PlusMinusOne) for (var i = 0; i < 4; i++) m.RotatedZ(side * (0.30f + i * 0.17f), 2.14f + i * 0.03f, 0, degrees: -side * (35 + i * 14), leaf => leaf.Ball(0, 0.15f, 0, 0.07f, 0.19f, i % 2 == 0 ? Gold : GoldLight, sides: 7, rings: 5));
            FlowerBeds(m, LeafDark, White, Gold);
        }),

        ["Acient"] = new(Hex(0x6B5A45), static m =>
        {
            for (var i = 0; i < 2; i++) m.Box(0, i * 0.12f, 0, 3.9f - i * 0.24f, 0.13f, 0.78f - i * 0.12f, i == 0 ? Darken(Cream, 0.10f) : Cream, bevel: 0.02f);
            foreach (var x in (ReadOnlySpan<float>)[-1.66f, 1.66f]) Column(m, x, Cream, Darken(Cream, 0.12f));
            Board(m, Darken(Cream, 0.12f), Hex(0xFFF9EA));
            m.Box(0, 1.90f, 0, 3.80f, 0.15f, 0.50f, Cream, bevel: 0.02f);
            // The gable, which consists of layers of stone.
            for (var i = 0; i < 6; i++) m.Box(0, 2.05f + i * 0.085f, 0, 3.60f - i * 0.62f, 0.09f, 0.44f, i % 2 == 0 ? Cream : Darken(Cream, 0.05f), bevel: 0.01f);
            m.Disc(0, 2.25f, -0.23f, 0.17f, 0.06f, Gold, sides: 18);
        }),
        ["Arizona"] = new(Hex(0x7C3A1E), static m =>
        {
            foreach (var (y, width, tone) in new[] { (0f, 3.5f, 0xE8A06A), (0.30f, 3.2f, 0xF0B37C), (0.62f, 3.34f, 0xE59A66), (1.02f, 3.14f, 0xF3BE8A), (1.46f, 3.26f, 0xE8A46E), (1.80f, 2.6f, 0xF0B37C) })
                m.Box(0, y, 0, width, 0.46f, 0.24f, Hex(tone), bevel: 0.09f);
            NamePlate(m, Hex(0xFFE9C9));
            foreach (var (x, size) in new[] { (-1.86f, 1f), (1.84f, 0.76f) })
                m.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(x, 0, -0.10f), cactus =>
                {
                    cactus.Cylinder(0, 0, 0, 0.17f, 1.42f, Green, sides: 10, chamfer: 0.14f);
                    foreach (var side in CommonShapes.PlusMinusOne)
                    {
                        cactus.Pipe(side * 0.24f, 0.62f + side * 0.12f, 0, 0.10f, 0.32f, Green, sides: 8);
                        cactus.Cylinder(side * 0.38f, 0.56f + side * 0.12f, 0, 0.10f, 0.46f, Green, sides: 8, chamfer: 0.08f);
                    }
                    cactus.Ball(0, 1.46f, 0, 0.10f, 0.08f, Pink, sides: 8, rings: 5);
                });
        }),
        ["Balloon"] = new(Hex(0x2F6FB0), static m =>
        {
            Posts(m, White, White);
            Board(m, Sun, White);
            m.AddSwaying(air =>
            {
                Colour[] colours = [Red, Sun, Blue, Green, Violet, Orange, Pink];
                foreach (var side in CommonShapes.PlusMinusOne)
                    for (var i = 0; i < 7; i++)
                    {
                        var (x, y) = (side * (1.52f + MathF.Sin(i * 2.1f) * 0.30f), 2.22f + i * 0.12f + i % 2 * 0.10f);
                        air.Ball(x, y, MathF.Cos(i * 2.1f) * 0.16f, 0.20f, 0.25f, colours[(i + (side > 0 ? 3 : 0)) % 7], sides: 10, rings: 7);
                        air.Lathe(x, y - 0.29f, MathF.Cos(i * 2.1f) * 0.16f, [(0.05f, 0), (0, 0.07f)], colours[(i + (side > 0 ? 3 : 0)) % 7], sides: 6);
                    }
            });
            foreach (var side in CommonShapes.PlusMinusOne) for (var i = 0; i < 3; i++) m.RotatedZ(side * 1.52f, 1.15f, 0, degrees: (i - 1) * 9, thread => thread.Cylinder(0, 0, 0, 0.012f, 1.0f, White, sides: 4, chamfer: 0));
            FlowerBeds(m, Leaf, Red, Sun);
        }),
        ["Chocolate"] = new(Hex(0xFFF1D6), static m =>
        {
            Colour dark = Hex(0x7A4A2E), milk = Hex(0x9A6240);
            for (var x = 0; x < 7; x++)
                for (var y = 0; y < 4; y++)
                    if ((x, y) != (6, 3))
                    {
                        m.Box(-1.50f + x * 0.5f, 0.20f + y * 0.44f, 0, 0.50f, 0.44f, 0.16f, dark, bevel: 0.01f);
                        m.Box(-1.50f + x * 0.5f, 0.25f + y * 0.44f, -0.05f, 0.40f, 0.34f, 0.12f, milk, bevel: 0.04f);
                    }
            NamePlate(m, dark);
            // The foil around the bottom of the chocolate bar, and the cream that runs down from the top.
            m.Box(0, 0, 0, 3.62f, 0.34f, 0.24f, Red, bevel: 0.03f);
            m.Box(0, 0.30f, 0, 3.62f, 0.09f, 0.26f, GoldLight, bevel: 0.02f);
            for (var i = 0; i < 12; i++)
            {
                m.Ball(-1.66f + i * 0.25f, 1.94f, 0, 0.17f, 0.12f, Cream, sides: 8, rings: 5);
                if (i % 3 == 1) m.Ball(-1.66f + i * 0.25f, 1.84f, -0.08f, 0.08f, 0.15f, Cream, sides: 7, rings: 5);
            }
            foreach (var x in (ReadOnlySpan<float>)[-1.2f, -0.1f, 0.9f])
            {
                m.Ball(x, 2.12f, -0.02f, 0.13f, 0.13f, Red, sides: 10, rings: 7);
                m.RotatedZ(x, 2.22f, 0, degrees: 20, stem => stem.Cylinder(0, 0, 0, 0.015f, 0.18f, LeafDark, sides: 4, chamfer: 0));
            }
        }),
        ["Classic1"] = new(Hex(0x3A4152), static m =>
        {
            Posts(m, Ink, Gold);
            Board(m, Ink, Hex(0xFBFAF4));
            // Ornaments of wrought iron.
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Hoop(side * 0.34f, 2.06f, 0, 0.24f, 0.05f, Ink, sides: 20);
                m.Hoop(side * 0.80f, 2.00f, 0, 0.18f, 0.05f, Ink, sides: 18);
                m.Hoop(side * 1.15f, 1.95f, 0, 0.13f, 0.045f, Ink, sides: 16);
                m.Hoop(side * 0.60f, 0.62f, 0, 0.16f, 0.045f, Ink, sides: 16);
            }
            m.Ball(0, 2.30f, 0, 0.09f, 0.13f, Gold, sides: 9, rings: 6);
            FlowerBeds(m, LeafDark, Red, White);
        }),
        ["Classic2"] = new(Hex(0xFFE9A8), static m =>
        {
            Colour green = Hex(0x2E6650);
            Posts(m, green, Gold, radius: 0.10f);
            Board(m, Gold, green);
            foreach (var side in CommonShapes.PlusMinusOne)
            {
                m.Cylinder(side * 1.56f, 2.00f, 0, 0.16f, 0.05f, Gold, sides: 8, chamfer: 0);
                m.Cylinder(side * 1.56f, 2.05f, 0, 0.13f, 0.26f, GoldLight, sides: 8, chamfer: 0);
                m.Lathe(side * 1.56f, 2.31f, 0, [(0.18f, 0), (0.05f, 0.14f), (0, 0.22f)], green, sides: 8, smooth: false);
            }
            m.Box(0, 1.86f, 0, 1.20f, 0.16f, 0.16f, green, bevel: 0.05f);
            m.Extrusion(0, 2.10f, 0, CommonShapes.Scaled(HouseParts.Cross, 0.22f), 0.12f, Gold, bevel: 0.03f);
            FlowerBeds(m, LeafDark, White, Gold);
        }),
        ["Country"] = new(Hex(0xFFF7E4), static m =>
        {
            for (var i = 0; i < 7; i++) m.Box(-1.44f + i * 0.48f, 0.10f + i % 2 * 0.02f, 0, 0.46f, 1.80f, 0.14f, i % 2 == 0 ? Hex(0xC75B4A) : Hex(0xBB5142), bevel: 0.02f);
            foreach (var y in (ReadOnlySpan<float>)[0.20f, 1.78f]) m.Box(0, y, -0.05f, 3.50f, 0.13f, 0.14f, White, bevel: 0.02f);
            NamePlate(m, Hex(0xBB5142));
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(side * 1.70f, 0, -0.04f, 0.14f, 1.96f, 0.18f, White, bevel: 0.02f);
            for (var i = 0; i < 2; i++) { m.TippedForward(1.30f + i * 0.5f, 0.24f, -0.20f, hay => hay.Cylinder(0, 0, 0, 0.24f, 0.34f, Sun, sides: 14, chamfer: 0.03f)); }
            foreach (var (x, stemHeight) in new[] { (-1.92f, 1.5f), (-1.60f, 1.0f), (-2.05f, 0.8f) })
                m.AddSwaying(flower =>
                {
                    flower.Cylinder(x, 0, -0.24f, 0.03f, stemHeight, LeafDark, sides: 5, chamfer: 0);
                    for (var i = 0; i < 9; i++) flower.RotatedZ(x, stemHeight, -0.26f, degrees: i * 40, petal => petal.Ball(0, 0.19f, 0, 0.06f, 0.11f, Sun, sides: 6, rings: 4));
                    flower.Disc(x, stemHeight, -0.30f, 0.13f, 0.08f, Bark, sides: 12);
                });
        }),
        ["Floral"] = new(Hex(0x9A3F72), static m =>
        {
            Posts(m, White, White);
            Board(m, Leaf, Hex(0xFFFDF6));
            m.AddSwaying(wreath =>
            {
                Colour[] colours = [Pink, White, Coral, Violet, Sun];
                for (var i = 0; i < 34; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 34);
                    // The wreath is almost rectangular, so that it fits around the board.
                    var x = 1.62f * MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.45f), cos);
                    var y = NameCentreHeight + 0.62f * MathF.CopySign(MathF.Pow(MathF.Abs(sin), 0.45f), sin);
                    wreath.Ball(x, y, -0.06f, 0.15f, 0.13f, i % 2 == 0 ? Leaf : LeafDark, sides: 6, rings: 4);
                    if (i % 2 == 1) continue;
                    var colour = colours[i / 2 % 5];
                    for (var petal = 0; petal < 5; petal++)
                    {
                        var (a, b) = MathF.SinCos(petal * MathF.Tau / 5);
                        wreath.Ball(x + a * 0.085f, y + b * 0.085f, -0.20f, 0.07f, 0.07f, colour, sides: 6, rings: 4);
                    }
                    wreath.Ball(x, y, -0.25f, 0.05f, 0.05f, colour == Sun ? Orange : Sun, sides: 6, rings: 4);
                }
            });
            FlowerBeds(m, Leaf, Pink, Violet);
        }),
        ["Modern"] = new(White, static m =>
        {
            m.Box(0, 0, 0, 3.30f, 0.14f, 0.56f, Steel, bevel: 0.02f);
            m.Box(-1.30f, 0.14f, 0.04f, 0.26f, 1.90f, 0.14f, SteelDark, bevel: 0.02f);
            m.Box(0, 0.80f, 0, 3.40f, 1.02f, 0.14f, Hex(0x24344F), bevel: 0.02f);
            m.Box(0, 1.84f, -0.03f, 3.40f, 0.05f, 0.12f, Hex(0x5CF0E4), bevel: 0);
            m.Box(0, 0.74f, -0.03f, 3.40f, 0.05f, 0.12f, Hex(0xFF7BC5), bevel: 0);
            NamePlate(m, Hex(0x24344F));
            m.Box(-1.30f, 2.00f, 0, 0.44f, 0.44f, 0.16f, Hex(0x5CF0E4), bevel: 0.03f);
            m.Extrusion(-1.30f, 2.22f, -0.10f, CommonShapes.Scaled(HouseParts.Cross, 0.16f), 0.05f, White, bevel: 0.01f);
            for (var i = 0; i < 6; i++) m.AddSwaying(grass => grass.Lathe(0.3f + i * 0.22f, 0.14f, -0.16f, [(0.07f, 0), (0.05f, 0.24f + i % 3 * 0.08f), (0, 0.42f + i % 3 * 0.08f)], i % 2 == 0 ? Leaf : LeafLight, sides: 5));
        }),
        ["Tropical"] = new(Hex(0x7A4A12), static m =>
        {
            foreach (var side in CommonShapes.PlusMinusOne) Bamboo(m, side * 1.58f, 2.1f);
            foreach (var y in (ReadOnlySpan<float>)[0.74f, 1.86f]) m.Pipe(0, y, -0.02f, 0.09f, 3.68f, Sun, sides: 9);
            m.Box(0, 0.80f, 0, 3.0f, 1.02f, 0.10f, Hex(0xFFF0C4), bevel: 0.02f);
            NamePlate(m, Hex(0xFFF6DA));
            m.AddSwaying(palm =>
            {
                foreach (var side in CommonShapes.PlusMinusOne)
                    for (var i = 0; i < 5; i++) palm.RotatedZ(side * 1.58f, 2.08f, 0.02f * i, degrees: -side * (-50 + i * 36), leaf => leaf.Ball(0, 0.40f, 0, 0.13f, 0.42f, i % 2 == 0 ? Leaf : LeafDark, sides: 7, rings: 6));
                foreach (var (x, colour) in new[] { (-1.30f, Coral), (1.34f, Pink), (1.02f, Sun) })
                    for (var petal = 0; petal < 5; petal++)
                    {
                        var (a, b) = MathF.SinCos(petal * MathF.Tau / 5);
                        palm.Ball(x + a * 0.13f, 0.66f + b * 0.13f, -0.22f, 0.11f, 0.11f, colour, sides: 7, rings: 4);
                    }
            });
            FlowerBeds(m, LeafDark, Coral, Sun);
        }),
    };

    public static IEnumerable<string> Names => signs.Keys;

    public static bool Has(string sign) => signs.ContainsKey(sign);

    public static Colour GetLetterColour(string sign) => signs.GetValueOrDefault(sign, signs["Lvl1"]).LetterColour;

    /// <summary>Adds a sign with a name on it, facing −z. If the sign is unknown, the first one is used.</summary>
    public static void Build(ShapeBuilder m, string sign, string name = "")
    {
        var look = signs.GetValueOrDefault(sign, signs["Lvl1"]);
        look.Build(m);
        if (name.Length > 0) m.WriteText(name, 0, NameCentreHeight, Front - 0.01f, Width, Height, look.LetterColour);
    }

    /// <summary>The position of the flagpole relative to a sign that faces −z.</summary>
    static readonly Vector3 polePosition = new(2.05f, 0, 0.30f);

    /// <summary>Returns a sign for the map. It is turned towards the viewer, so that it can be read.</summary>
    public static StillShape BuildForMap(string sign, string name, bool hasPole) => StillShape.Build(m => m.PlaceGroup(0, 0, 0, degrees: 45, front =>
    {
        Build(front, sign, name);
        if (hasPole) front.PlaceGroup(polePosition.X, polePosition.Y, polePosition.Z, degrees: 0, Flags.Pole);
    }));

    /// <summary>Adds a flag that waves from the pole of a sign on the map.</summary>
    public static SceneObject AddFlag(SceneObject sign, string flag)
    {
        var rotation = Matrix4x4.CreateRotationY(MathF.PI / 4);
        var flagObject = new SceneObject("Flag", sign) { Position = Vector3.Transform(polePosition, rotation), Rotation = Quaternion.CreateFromRotationMatrix(rotation) };
        flagObject.Add(new Flags.WavingFlag(flag));
        return flagObject;
    }

    /// <summary>Adds line breaks to a name, in the same positions as on the sign.</summary>
    public static string BreakIntoLines(string name) => string.Join('\n', ShapeBuilder.FitText(name, Width, Height / ShapeBuilder.LetterStretch).Lines);

    // Pictures ------------------------------------------------------------------------------------------------------------

    /// <summary>The number of columns and rows into which a large picture of a sign is divided. Each cell is a square picture of its own.</summary>
    public const int Columns = 3, Rows = 2;

    /// <summary>
    /// The area for the name in a large picture of a sign. The distance is measured from the centre of the picture down to the centre of the name.
    /// All values are fractions of the side of one of the squares that make up the picture.
    /// </summary>
    public static readonly (float DistanceBelowCentre, float Width, float Height) NameArea = (0.05f, Width / SquareSide, Height / SquareSide);

    const float SquareSide = 1.61f;

    /// <summary>
    /// Returns a picture of a sign. "Modern" is a picture of the whole sign. There is also a larger one, which consists of several squares;
    /// "Modern/2" is the square with index 2. All signs are drawn at the same scale.
    /// </summary>
    internal static PictureSource? FindPicture(string name)
    {
        var (sign, squareIndex) = name.Split('/') is [var first, var number] && int.TryParse(number, out var parsedIndex) ? (first, parsedIndex) : (name, -1);
        if (!Has(sign)) return null;
        // The sign is turned as it is on the map, so that the light falls on it in the same way.
        var half = 2.1f * MathF.Sqrt(0.5f);
        return new PictureSource(() => BuildForMap(sign, "", hasPole: false).UnculledShape, Yaw: 45, Pitch: 6, HasDarkRim: squareIndex < 0, new Bounds(new(-half, 0, -half), new(half, 2.76f, half)))
        { GridCell = squareIndex < 0 ? null : (squareIndex % Columns, squareIndex / Columns, Columns, Rows) };
    }

    // Parts ---------------------------------------------------------------------------------------------------------------

    static void Posts(ShapeBuilder m, Colour colour, Colour knob, float radius = 0.08f)
    {
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.Cylinder(side * 1.56f, 0, 0, radius, 1.94f, colour, sides: 9, chamfer: 0.02f);
            m.Ball(side * 1.56f, 2.00f, 0, radius + 0.04f, radius + 0.04f, knob, sides: 9, rings: 6);
        }
    }

    static void Board(ShapeBuilder m, Colour frame, Colour face)
    {
        m.Box(0, NameCentreHeight - 0.55f, 0, 3.10f, 1.10f, 0.16f, frame, bevel: 0.06f);
        NamePlate(m, face);
    }

    static void NamePlate(ShapeBuilder m, Colour face) => m.Box(0, NameCentreHeight - 0.45f, 0, 2.86f, 0.90f, -2 * Front, face, bevel: 0.02f);

    static void FlowerBeds(ShapeBuilder m, Colour leaf, Colour firstColour, Colour secondColour) => m.AddSwaying(bed =>
    {
        for (var i = 0; i < 11; i++) bed.Ball(-1.60f + i * 0.32f, 0.15f, -0.10f - i % 2 * 0.08f, 0.22f, 0.19f, i % 2 == 0 ? leaf : Darken(leaf, 0.08f), sides: 7, rings: 4);
        for (var i = 0; i < 13; i++) bed.Ball(-1.62f + i * 0.27f, 0.31f + i % 3 * 0.03f, -0.22f, 0.07f, 0.07f, i % 2 == 0 ? firstColour : secondColour, sides: 6, rings: 4);
    });

    static void Column(ShapeBuilder m, float x, Colour stone, Colour trim)
    {
        m.Cylinder(x, 0.10f, 0, 0.26f, 0.12f, trim, sides: 14, chamfer: 0.02f);
        m.Lathe(x, 0.20f, 0, [(0.19f, 0), (0.17f, 0.8f), (0.15f, 1.60f)], stone, sides: 14);
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos((i - 2) * 0.55f);
            m.Cylinder(x + sin * 0.16f, 0.24f, -cos * 0.16f, 0.022f, 1.54f, trim, sides: 4, chamfer: 0);
        }
        m.Cylinder(x, 1.78f, 0, 0.24f, 0.13f, trim, sides: 14, chamfer: 0.02f);
    }

    static void Bamboo(ShapeBuilder m, float x, float height)
    {
        for (var y = 0f; y < height; y += 0.35f)
        {
            m.Cylinder(x, y, 0, 0.10f, 0.34f, Sun, sides: 9, chamfer: 0.02f);
            m.Cylinder(x, y + 0.32f, 0, 0.115f, 0.04f, WoodDark, sides: 9, chamfer: 0);
        }
    }
}
