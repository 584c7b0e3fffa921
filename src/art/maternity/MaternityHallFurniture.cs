using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.World;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Furniture for the parts of the maternity ward's hall where no rooms have been built.</summary>
public static class MaternityHallFurniture
{
    public static StillShape? Find(string name) => name switch
    {
        "parasol" => StillShape.Build(Parasol),
        "nests" => StillShape.Build(RoundChairs),
        "rug" => StillShape.Build(static m => MaternityFurniture.Rug(m, MaternityGarden.RoomColours[2], radius: 2.1f)),
        "teaParty" => StillShape.Build(TeaParty),
        "horse" => StillShape.Build(RockingHorse),
        "balls" => StillShape.Build(ExerciseBalls),
        _ => null,
    };

    /// <summary>Adds a parasol with a huge mobile, like the small ones that hang over cradles.</summary>
    static void Parasol(ShapeBuilder m)
    {
        m.Cylinder(0, -0.02f, 0, 1.40f, 0.06f, MaternityGarden.Rose, sides: 28, chamfer: 0);
        m.Cylinder(0, -0.02f, 0, 1.24f, 0.08f, Hex(0xFFF3F6), sides: 28, chamfer: 0);
        m.Lathe(0, 0, 0, [(0.42f, 0), (0.40f, 0.28f), (0.12f, 0.34f), (0.08f, 0.60f), (0.07f, 2.5f)], White, sides: 12);
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            m.Ball(0.36f * cos, 0.36f, 0.36f * sin, 0.15f, 0.13f, i % 2 == 0 ? LeafLight : MaternityGarden.RoomColours[i / 2], sides: 7, rings: 4);
        }
        m.PlaceGroup(0, 2.62f, 0, degrees: 20, mobile => MaternityFurniture.Mobile(mobile, size: 2.4f, hasCanopy: true));
    }

    static void RoundChairs(ShapeBuilder m)
    {
        for (var i = 0; i < 3; i++)
        {
            var colour = MaternityGarden.RoomColours[i * 2];
            m.PlaceGroup((i - 1) * 1.25f, 0, 0, degrees: 0, chair => MaternityFurniture.RoundChair(chair, colour));
        }
    }

    /// <summary>Adds a tea party of bears and a duck, with one free place at the table.</summary>
    static void TeaParty(ShapeBuilder m)
    {
        m.Cylinder(0, 0.05f, 0, 0.16f, 0.26f, White, sides: 10, chamfer: 0);
        m.Cylinder(0, 0.30f, 0, 0.62f, 0.06f, White, sides: 20);
        m.Cylinder(0, 0.355f, 0, 0.46f, 0.012f, MaternityGarden.RosePale, sides: 18, chamfer: 0);
        // A cake with a strawberry on it.
        m.Cylinder(0, 0.36f, 0, 0.17f, 0.10f, Cream, sides: 12);
        m.Cylinder(0, 0.45f, 0, 0.175f, 0.05f, Hex(0xFF9DB4), sides: 12);
        m.Ball(0, 0.54f, 0, 0.05f, 0.055f, Red, sides: 7, rings: 4);
        for (var i = 0; i < 4; i++)
            m.PlaceGroup(0, 0.04f, 0, degrees: 45 + i * 90, side =>
            {
                side.PlaceGroup(0, 0, 1.14f, degrees: 0, guest =>
                {
                    guest.Cylinder(0, 0, 0, 0.38f, 0.09f, MaternityGarden.RoomColours[i], sides: 14, chamfer: 0.04f);
                    if (i == 1) guest.PlaceGroup(0, 0.36f, 0, degrees: 0, duck => MaternityFurniture.Duckling(duck, size: 0.38f));
                    else if (i < 3) guest.PlaceGroup(0, 0.08f, 0, degrees: 0, bear => MaternityFurniture.Bear(bear, size: 1.7f - 0.25f * i));
                });
                side.Lathe(0, 0.32f, 0.42f, [(0.035f, 0), (0.065f, 0.08f)], MaternityGarden.RoomColours[(i + 1) % 5], sides: 8);
            });
    }

    static void RockingHorse(ShapeBuilder m)
    {
        MaternityFurniture.Rug(m, MaternityGarden.RoomColours[0], radius: 1.9f);
        m.PlaceGroup(Matrix4x4.CreateScale(1.5f) * Matrix4x4.CreateRotationY(-0.7f) * Matrix4x4.CreateTranslation(0.15f, 0.05f, 0.2f), horse =>
        {
            foreach (var side in CommonShapes.PlusMinusOne)
                for (var i = -3; i <= 3; i++)
                    horse.RotatedX(side * 0.16f, 0.02f + i * i * 0.018f, i * 0.16f, degrees: i * -13, rocker => rocker.Box(0, 0, 0, 0.06f, 0.06f, 0.18f, Wood, bevel: 0));
            horse.PlaceGroup(0, 0.10f, 0, degrees: 0, body => MaternityGarden.Horse(body, MaternityGarden.Rose));
        });
        foreach (var (x, y, z, degrees, colour) in (ReadOnlySpan<(float, float, float, float, int)>)
            [(-1.00f, 0, -0.35f, 10, 1), (-0.66f, 0, -0.62f, 50, 2), (-0.84f, 0.30f, -0.46f, 25, 3), (-0.35f, 0, -1.05f, 75, 4)])
            m.PlaceGroup(x, 0.04f + y, z, degrees, brick =>
            {
                brick.Box(0, 0, 0, 0.30f, 0.30f, 0.30f, MaternityGarden.RoomColours[colour], bevel: 0.03f);
                brick.Extrusion(0, 0.15f, -0.155f, CommonShapes.Scaled(colour % 2 == 0 ? CommonShapes.Heart : CommonShapes.Star, 0.10f), 0.02f, White, bevel: 0);
            });
    }

    static void ExerciseBalls(ShapeBuilder m)
    {
        MaternityFurniture.Rug(m, MaternityGarden.RoomColours[1], radius: 1.9f);
        m.PlaceGroup(0, 0.03f, 0.55f, degrees: 0, row => MaternityFurniture.ExerciseBalls(row, MaternityGarden.RoomColours[1], MaternityGarden.RoomColours[3]));
        m.PlaceGroup(0.1f, 0.03f, -0.55f, degrees: 75, mat => MaternityFurniture.YogaMat(mat, Hex(0x9FE0C6)));
    }
}
