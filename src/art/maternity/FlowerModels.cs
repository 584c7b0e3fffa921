using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The flowers after which the maternity ward's waiting rooms and labour rooms are named.</summary>
public enum Flower { BlueOrchid, Rose, Sunflower, Lavender, Tulip }

/// <summary>Models of flowers that serve as headboards for the beds in the maternity ward. They face −z.</summary>
static class FlowerModels
{
    /// <param name="size">The approximate distance from the middle to the tips of the petals.</param>
    public static void Add(ShapeBuilder m, Flower flower, float x, float y, float z, float size) =>
        m.PlaceGroup(Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(x, y, z), model =>
        {
            switch (flower)
            {
                case Flower.Sunflower:
                    Petals(model, count: 12, distance: 0.72f, 0.19f, 0.34f, Gold, z: 0.06f, startDegrees: 15);
                    Petals(model, count: 12, distance: 0.66f, 0.19f, 0.34f, Sun, z: 0);
                    model.Disc(0, 0, -0.10f, 0.48f, 0.16f, Hex(0xB57B4A), sides: 16);
                    model.Disc(0, 0, -0.17f, 0.30f, 0.10f, Hex(0xC98F58), sides: 12);
                    break;
                case Flower.Rose:
                    Petals(model, count: 7, distance: 0.56f, 0.40f, 0.42f, Hex(0xF58BAA), z: 0.04f);
                    Petals(model, count: 5, distance: 0.34f, 0.32f, 0.34f, Hex(0xFFA9C1), z: -0.08f, startDegrees: 20);
                    model.Disc(0, 0, -0.22f, 0.36f, 0.12f, Hex(0xFFC4D5), sides: 12);
                    model.Disc(0.03f, 0.02f, -0.29f, 0.22f, 0.10f, Hex(0xF79AB6), sides: 10);
                    model.Disc(0.05f, 0.04f, -0.34f, 0.11f, 0.08f, Hex(0xFFD3E0), sides: 8);
                    break;
                case Flower.BlueOrchid:
                    Petals(model, count: 3, distance: 0.58f, 0.27f, 0.42f, Hex(0xA8C8FA), z: 0.05f);
                    foreach (var side in CommonShapes.PlusMinusOne) Petal(model, degrees: side * -78, distance: 0.50f, 0.44f, 0.44f, Hex(0x8DB4F4), z: -0.03f);
                    model.Ball(0, -0.16f, -0.16f, 0.20f, 0.24f, White, sides: 8, rings: 5);
                    model.Ball(0, 0.06f, -0.20f, 0.13f, 0.12f, Sun, sides: 7, rings: 4);
                    break;
                case Flower.Lavender:
                    for (var i = -2; i <= 2; i++)
                        model.RotatedZ(i * 0.10f, -0.75f, MathF.Abs(i) * 0.05f, degrees: i * -19, stalk =>
                        {
                            stalk.Cylinder(0, 0, 0, 0.04f, 0.8f, Leaf, sides: 5, chamfer: 0);
                            for (var bud = 0; bud < 6; bud++) stalk.Ball(bud % 2 * 0.07f - 0.035f, 0.72f + bud * 0.16f, 0, 0.17f - bud * 0.016f, 0.12f, bud % 2 == 0 ? Hex(0xB09AEC) : Hex(0xC9B8F5), sides: 7, rings: 4);
                        });
                    break;
                case Flower.Tulip:
                    foreach (var side in CommonShapes.PlusMinusOne) model.RotatedZ(side * 0.34f, -0.9f, 0.06f, degrees: side * -26, leaf => leaf.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.3f), l => l.Ball(0, 0.62f, 0, 0.20f, 0.66f, side < 0 ? Leaf : LeafLight, sides: 7, rings: 5)));
                    foreach (var side in CommonShapes.PlusMinusOne) model.RotatedZ(side * 0.20f, -0.42f, 0, degrees: side * -17, petal => petal.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.35f), p => p.Lathe(0, 0, 0, [(0.10f, 0), (0.40f, 0.26f), (0.42f, 0.60f), (0.20f, 1.10f), (0, 1.34f)], Hex(0xFF8E74), sides: 9)));
                    model.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.35f) * Matrix4x4.CreateTranslation(0, -0.44f, -0.10f), p => p.Lathe(0, 0, 0, [(0.10f, 0), (0.36f, 0.24f), (0.38f, 0.56f), (0.18f, 0.98f), (0, 1.20f)], Hex(0xFFAB92), sides: 9));
                    break;
            }
        });

    static void Petals(ShapeBuilder m, int count, float distance, float radiusX, float radiusY, Colour colour, float z, float startDegrees = 0)
    {
        for (var i = 0; i < count; i++) Petal(m, startDegrees + i * 360f / count, distance, radiusX, radiusY, colour, z);
    }

    static void Petal(ShapeBuilder m, float degrees, float distance, float radiusX, float radiusY, Colour colour, float z) =>
        m.RotatedZ(0, 0, z, degrees, petal => petal.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.3f), p => p.Ball(0, distance, 0, radiusX, radiusY, colour, sides: 8, rings: 4)));
}
