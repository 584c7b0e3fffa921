using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Scenery that players can't tap, such as benches and litter bins.</summary>
public static class SmallScenery
{
    public static StillShape? Find(string name) => name switch
    {
        "bench" => StillShape.Build(OutdoorModels.ParkBench),
        "streetTree" => StillShape.Build(m => Tree(m, LeafDark, Leaf, LeafLight)),
        "cherryTree" => StillShape.Build(m => Tree(m, Blossom, Blossom, BlossomLight)),
        "flowerTub" => StillShape.Build(FlowerTub),
        "litterBin" => StillShape.Build(LitterBin),
        "bicycles" => StillShape.Build(Bicycles),
        "hydrant" => StillShape.Build(Hydrant),
        "sandcastle" => StillShape.Build(Sandcastle),
        "steppingStones" => StillShape.Build(SteppingStones),
        "busSign" => StillShape.Build(MaternityGarden.BusSign),
        "stork" => StillShape.Build(MaternityGarden.Stork),
        "pram" => StillShape.Build(m => MaternityGarden.Pram(m, MaternityGarden.Rose)),
        "washingLine" => StillShape.Build(MaternityGarden.WashingLine),
        "gardenLamp" => StillShape.Build(OutdoorModels.Lamp),
        "hallRunner" => StillShape.Build(HallCarpet),
        _ => null,
    };

    static void HallCarpet(ShapeBuilder m)
    {
        const float Length = 13.7f, Width = 1.56f;
        var red = Mix(Coral, Red, 0.25f);
        m.Box(0, -0.02f, 0, Length, 0.036f, Width, Cream, bevel: 0);
        m.Box(0, -0.02f, 0, Length - 0.10f, 0.042f, Width - 0.14f, red, bevel: 0);
        m.Box(0, -0.02f, 0, Length - 0.34f, 0.048f, Width - 0.38f, Mix(red, White, 0.5f), bevel: 0);
        m.Box(0, -0.02f, 0, Length - 0.42f, 0.054f, Width - 0.46f, Mix(red, White, 0.14f), bevel: 0);
        for (var x = -6f; x <= 6; x += 2)
        {
            m.Box(x, -0.02f, 0, 0.56f, 0.060f, 0.20f, Cream, bevel: 0);
            foreach (var side in CommonShapes.PlusMinusOne) m.Box(x, -0.02f, side * 0.19f, 0.20f, 0.060f, 0.18f, Cream, bevel: 0);
        }
    }

    static void Tree(ShapeBuilder m, Colour darkColour, Colour mainColour, Colour lightColour)
    {
        m.Box(0, 0, 0, 0.80f, 0.26f, 0.80f, Wood, bevel: 0.03f);
        m.Box(0, 0.20f, 0, 0.86f, 0.07f, 0.86f, WoodDark, bevel: 0.02f);
        m.Box(0, 0.22f, 0, 0.70f, 0.06f, 0.70f, Soil, bevel: 0);
        m.PlaceGroup(0, 0.2f, 0, degrees: 0, tree => OutdoorModels.RoundTree(tree, 0.78f, darkColour, mainColour, lightColour));
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8 + 0.4f);
            m.Ball(0.27f * cos, 0.30f, 0.27f * sin, 0.08f, 0.07f, i % 3 == 0 ? White : i % 3 == 1 ? Pink : Leaf, sides: 5, rings: 3);
        }
    }

    static void FlowerTub(ShapeBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.24f, 0), (0.33f, 0.28f), (0.36f, 0.28f), (0.36f, 0.34f), (0.29f, 0.34f)], Brick, sides: 10, smooth: false);
        m.AddSwaying(flowers =>
        {
            flowers.Ball(0, 0.36f, 0, 0.30f, 0.16f, Leaf, sides: 8, rings: 4);
            for (var i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                flowers.Ball(0.09f * MathF.Sqrt(i) * cos, 0.53f - 0.02f * i, 0.09f * MathF.Sqrt(i) * sin, 0.075f, 0.065f, i % 3 == 0 ? Sun : i % 3 == 1 ? Coral : White, sides: 5, rings: 3);
            }
        });
    }

    static void LitterBin(ShapeBuilder m)
    {
        m.Cylinder(0, 0.04f, 0, 0.19f, 0.42f, Sea, sides: 10, chamfer: 0);
        m.Cylinder(0, 0.44f, 0, 0.22f, 0.07f, White, sides: 10);
        m.Cylinder(0, 0.48f, 0, 0.12f, 0.04f, Ink, sides: 9, chamfer: 0);
        m.Cylinder(0, 0, 0, 0.14f, 0.06f, SteelDark, sides: 8, chamfer: 0);
    }

    static void Bicycles(ShapeBuilder m)
    {
        for (var i = 0; i < 4; i++) m.Hoop(-0.75f + i * 0.5f, 0, 0, 0.24f, 0.045f, Steel, sides: 12);
        foreach (var (x, colour, degrees) in (ReadOnlySpan<(float, Colour, float)>)[(-0.62f, Coral, 5), (0.12f, Sea, -4), (0.62f, Sun, 4)])
            m.RotatedZ(x, 0, 0, degrees, bicycle => bicycle.PlaceGroup(0, 0, 0, degrees: 90, b => Bicycle(b, colour)));
    }

    static void Bicycle(ShapeBuilder m, Colour frame)
    {
        foreach (var side in CommonShapes.PlusMinusOne) m.Hoop(side * 0.34f, 0.23f, 0, 0.23f, 0.05f, Ink, sides: 14);
        m.RotatedZ(-0.34f, 0.23f, 0, degrees: -52, bar => bar.Box(0, 0, 0, 0.05f, 0.42f, 0.05f, frame, bevel: 0));
        m.RotatedZ(0.02f, 0.22f, 0, degrees: 16, bar => bar.Box(0, 0, 0, 0.05f, 0.40f, 0.05f, frame, bevel: 0));
        m.RotatedZ(0.02f, 0.22f, 0, degrees: -38, bar => bar.Box(0, 0, 0, 0.05f, 0.42f, 0.05f, frame, bevel: 0));
        m.RotatedZ(0.34f, 0.23f, 0, degrees: 14, bar => bar.Box(0, 0, 0, 0.05f, 0.46f, 0.05f, frame, bevel: 0));
        m.Box(-0.09f, 0.60f, 0, 0.20f, 0.05f, 0.11f, WoodDark, bevel: 0.02f);
        m.Box(0.23f, 0.68f, 0, 0.05f, 0.04f, 0.40f, SteelDark, bevel: 0);
        m.Box(0.40f, 0.46f, 0, 0.18f, 0.15f, 0.24f, Wood, bevel: 0.02f);
    }

    static void Hydrant(ShapeBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.15f, 0.06f, SteelDark, sides: 9);
        m.Cylinder(0, 0.05f, 0, 0.11f, 0.34f, Red, sides: 9, chamfer: 0);
        m.Ball(0, 0.39f, 0, 0.125f, 0.10f, Red, sides: 9, rings: 5);
        m.Pipe(0, 0.26f, 0, 0.055f, 0.38f, Sun, sides: 7);
        m.Ball(0, 0.50f, 0, 0.045f, 0.04f, Sun, sides: 6, rings: 3);
    }

    static void Sandcastle(ShapeBuilder m)
    {
        var sand = Darken(Sand, 0.07f);
        m.Lathe(0, 0, 0, [(0.62f, 0), (0.48f, 0.07f), (0, 0.09f)], Sand, sides: 12);
        m.Box(0, 0.06f, 0, 0.46f, 0.24f, 0.46f, sand, bevel: 0.03f);
        foreach (var x in CommonShapes.PlusMinusOne) foreach (var z in CommonShapes.PlusMinusOne)
        {
            m.Lathe(x * 0.25f, 0.05f, z * 0.25f, [(0.12f, 0), (0.10f, 0.34f), (0.12f, 0.34f), (0.12f, 0.40f), (0, 0.40f)], sand, sides: 8, smooth: false);
            m.Lathe(x * 0.25f, 0.45f, z * 0.25f, [(0.10f, 0), (0, 0.15f)], x == z ? Coral : Sea, sides: 7);
        }
        m.Cylinder(0, 0.30f, 0, 0.015f, 0.40f, WoodDark, sides: 4, chamfer: 0);
        m.AddSwaying(flag => flag.Box(0.09f, 0.58f, 0, 0.18f, 0.11f, 0.02f, Sun, bevel: 0));
        m.Lathe(0.62f, 0, -0.42f, [(0.10f, 0), (0.14f, 0.20f), (0.11f, 0.20f), (0.09f, 0.06f)], Blue, sides: 9, smooth: false);
        m.RotatedZ(0.44f, 0.02f, -0.52f, degrees: 62, spade =>
        {
            spade.Box(0, 0, 0, 0.04f, 0.30f, 0.04f, Sun, bevel: 0);
            spade.Box(0, -0.12f, 0, 0.12f, 0.14f, 0.03f, Red, bevel: 0.01f);
        });
    }

    static void SteppingStones(ShapeBuilder m)
    {
        ReadOnlySpan<Colour> colours = [Coral, Sun, Mint, Blue, Violet, Pink];
        for (var i = 0; i < 6; i++) m.Cylinder(i % 2 * 0.34f - 0.17f, 0, i * 0.62f - 1.55f, 0.25f, 0.03f, Lighten(colours[i], 0.25f), sides: 14);
    }
}
