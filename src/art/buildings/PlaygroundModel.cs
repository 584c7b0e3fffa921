using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The playground, centred on its ground of seven by eight tiles. On the map, the toys that children play with are separate objects.</summary>
static class PlaygroundModel
{
    const float Right = 3.36f, Back = 3.86f;

    static readonly Colour[] colours = [Coral, Sun, Mint, Blue, Violet];
    static readonly Vector2[] flag = [new(-0.13f, 0), new(0, -0.26f), new(0.13f, 0)];

    public static void Furnish(ShapeBuilder m)
    {
        Hopscotch(m);
        // There is a small meadow with flowers.
        foreach (var (x, z, radius) in new[] { (-2.1f, 2.45f, 0.80f), (-1.45f, 2.75f, 0.78f), (-0.85f, 2.4f, 0.80f), (-1.5f, 2.1f, 0.72f), (-0.95f, 1.65f, 0.80f) }) m.Cylinder(x, 0, z, radius, 0.02f, Lighten(Leaf, 0.35f), sides: 18, chamfer: 0);
        for (var i = 0; i < 9; i++)
        {
            var (x, z) = (-1.5f + MathF.Sin(i * 2.4f) * 1.2f, 2.45f + MathF.Cos(i * 2.4f + 0.6f) * 0.75f);
            m.AddSwaying(flower => flower.Lathe(x, 0, z, [(0.07f, 0), (0.06f, 0.08f), (0, 0.11f)], i % 3 == 0 ? Sun : i % 3 == 1 ? White : Pink, sides: 5));
        }
        m.PlaceGroup(3.0f, 0, 3.45f, degrees: 0, tree => OutdoorModels.RoundTree(tree, 0.85f, LeafDark, Leaf, LeafLight));
        Birdhouse(m, 0.98f, 3.55f);
        ToyChest(m, 0.1f, 3.45f);
        Bunting(m);
    }

    static void Hopscotch(ShapeBuilder m)
    {
        var squareIndex = 0;
        void AddSquare(float x, float z) => m.Box(x, 0, z, 0.48f, 0.022f, 0.48f, Lighten(colours[squareIndex++ % colours.Length], 0.25f), bevel: 0);
        // The hopscotch squares begin near the gate.
        for (var row = 0; row < 4; row++)
        {
            var x = -3.05f + row * 0.53f;
            if (row % 2 == 0) AddSquare(x, -1);
            else foreach (var side in CommonShapes.PlusMinusOne) AddSquare(x, -1 + side * 0.265f);
        }
    }

    /// <summary>Adds little flags along the two high walls.</summary>
    static void Bunting(ShapeBuilder m)
    {
        void AddFlagLine(float length, int count, int firstColour)
        {
            for (var i = 0; i < count; i++)
            {
                var position = (i + 0.5f) / count;
                var sag = MathF.Abs(MathF.Sin(position * MathF.PI * 2)) * 0.20f;
                m.AddSwaying(cloth => cloth.Extrusion((position - 0.5f) * length, 1.46f - sag, 0, flag, 0.02f, colours[(i + firstColour) % colours.Length], bevel: 0));
                m.Box((position - 0.5f) * length, 1.455f - sag, 0, length / count + 0.02f, 0.018f, 0.018f, White, bevel: 0);
            }
        }
        m.PlaceGroup(0, 0, Back - 0.1f, degrees: 0, _ => AddFlagLine(6.6f, count: 17, firstColour: 0));
        m.PlaceGroup(Right - 0.1f, 0, 0, degrees: 90, _ => AddFlagLine(7.6f, count: 20, firstColour: 2));
    }

    static void Birdhouse(ShapeBuilder m, float x, float z)
    {
        m.Cylinder(x, 0, z, 0.035f, 1.15f, WoodDark, sides: 6, chamfer: 0);
        m.Box(x, 1.10f, z, 0.28f, 0.26f, 0.26f, Cream, bevel: 0.02f);
        m.Disc(x, 1.24f, z - 0.14f, 0.06f, 0.02f, Ink, sides: 10);
        foreach (var side in CommonShapes.PlusMinusOne) m.RotatedZ(x + side * 0.09f, 1.40f, z, degrees: side * 52, roof => roof.Box(0, -0.13f, 0, 0.03f, 0.28f, 0.36f, Coral, bevel: 0));
    }

    static void ToyChest(ShapeBuilder m, float x, float z) => m.PlaceGroup(x, 0, z, degrees: 0, chest =>
    {
        chest.Box(0, 0, 0, 0.95f, 0.34f, 0.46f, Blue, bevel: 0.03f);
        foreach (var side in CommonShapes.PlusMinusOne) chest.Box(side * 0.30f, 0, 0, 0.08f, 0.35f, 0.48f, Sun, bevel: 0.01f);
        chest.RotatedX(0, 0.33f, 0.20f, degrees: 18, lid => lid.Box(0, 0, 0, 0.99f, 0.46f, 0.06f, Lighten(Blue, 0.2f), bevel: 0.02f));
        chest.Ball(-0.28f, 0.40f, -0.02f, 0.15f, 0.15f, Coral, sides: 10, rings: 6);
        chest.PlaceGroup(0.06f, 0.28f, 0, degrees: 30, brick => brick.Box(0, 0, 0, 0.19f, 0.19f, 0.19f, Mint, bevel: 0.02f));
        // A teddy bear looks out of the chest.
        chest.Ball(0.30f, 0.42f, -0.03f, 0.12f, 0.12f, Wood, sides: 9, rings: 6);
        foreach (var ear in CommonShapes.PlusMinusOne) chest.Ball(0.30f + ear * 0.09f, 0.53f, -0.03f, 0.045f, 0.045f, WoodDark, sides: 6, rings: 4);
        foreach (var eye in CommonShapes.PlusMinusOne) chest.Ball(0.30f + eye * 0.04f, 0.45f, -0.145f, 0.014f, 0.018f, Ink, sides: 5, rings: 3);
        chest.Ball(0.30f, 0.40f, -0.14f, 0.045f, 0.035f, Cream, sides: 6, rings: 4);
    });

    /// <summary>Adds toys and the children who play with them, for pictures of the playground.</summary>
    public static void AddPlayingChildren(ShapeBuilder m)
    {
        PersonLook GetChildLook(int race, int gender, int index) => Wardrobe.GetLook(PersonGroup.Kid, race, gender, index, index, index);
        Toys.AddWithChild(m, type: 5, 2, 1.5f, quarterTurns: 0, time: 3.1f, GetChildLook(race: 0, gender: 1, index: 1));
        Toys.AddWithChild(m, type: 2, -1.5f, 2.4f, quarterTurns: 1, time: 2.3f, GetChildLook(race: 1, gender: 0, index: 0));
        Toys.AddWithChild(m, type: 4, 0, -0.5f, quarterTurns: 0, time: 2.4f, GetChildLook(race: 2, gender: 1, index: 2));
        Toys.AddWithChild(m, type: 1, 2, -2.6f, quarterTurns: 1, time: 0.3f, GetChildLook(race: 0, gender: 0, index: 2));
    }
}
