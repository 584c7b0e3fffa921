using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Models of building sites and presents. Finished rooms, for example, are wrapped like presents until the player opens them.</summary>
public static class ConstructionModels
{
    /// <summary>Adds a building site whose middle is at the origin.</summary>
    public static void BuildingSite(ShapeBuilder m, int width, int depth)
    {
        if (width > 2 && depth > 2)
        {
            Furniture.ConstructionSite(m, width, depth);
            return;
        }
        // A small site has no scaffolding, only planks, a cone and a tool box.
        m.Box(0, -0.02f, 0, width - 0.10f, 0.05f, depth - 0.10f, Mix(Soil, Paving, 0.55f), bevel: 0.02f);
        for (var i = 0; i < width + depth; i++) m.PlaceGroup((i + 0.5f) * (width - 0.4f) / (width + depth) - width / 2f + 0.2f, 0.03f, i % 2 * 0.10f, degrees: i % 2 == 0 ? 6 : -9, plank => plank.Box(0, 0, 0, 0.16f, 0.07f + i % 3 * 0.05f, depth - 0.40f, i % 2 == 0 ? Wood : WoodDark, bevel: 0.01f));
        m.Box(width / 2f - 0.26f, 0.03f, -depth / 2f + 0.24f, 0.24f, 0.04f, 0.24f, Orange, bevel: 0.01f);
        m.Lathe(width / 2f - 0.26f, 0.06f, -depth / 2f + 0.24f, [(0.10f, 0), (0.07f, 0.14f)], Orange, sides: 8);
        m.Lathe(width / 2f - 0.26f, 0.20f, -depth / 2f + 0.24f, [(0.07f, 0), (0.05f, 0.08f)], White, sides: 8);
        m.Lathe(width / 2f - 0.26f, 0.28f, -depth / 2f + 0.24f, [(0.05f, 0), (0, 0.12f)], Orange, sides: 8);
        m.Box(-width / 2f + 0.26f, 0.12f, -depth / 2f + 0.26f, 0.32f, 0.17f, 0.18f, Red, bevel: 0.03f);
        m.Box(-width / 2f + 0.26f, 0.29f, -depth / 2f + 0.26f, 0.18f, 0.05f, 0.04f, Ink, bevel: 0);
    }

    /// <summary>Adds a building site with a pallet on which the room's machine has been delivered.</summary>
    public static void BuildingSite(ShapeBuilder m, int width, int depth, Delivery delivery)
    {
        BuildingSite(m, width, depth);
        m.PlaceGroup(width * 0.1f, 0.03f, depth * 0.1f, degrees: 0, pallet =>
        {
            for (var i = 0; i < 4; i++) pallet.Box(-0.72f + i * 0.48f, 0, 0, 0.40f, 0.10f, 1.70f, i % 2 == 0 ? Wood : WoodDark, bevel: 0.01f);
            pallet.PlaceGroup(Matrix4x4.CreateScale(0.85f) * Matrix4x4.CreateTranslation(0, 0.10f, 0), delivery.AddMachine);
        });
    }

    /// <summary>Adds a present with a picture of the room's machine on each of the two visible sides.</summary>
    public static void WrappedBox(ShapeBuilder m, int width, int depth, Delivery delivery)
    {
        WrappedBox(m, width, depth, delivery.PaperColour, Sun);
        AddMachinePicture(width, depth, degrees: 0);
        AddMachinePicture(depth, width, degrees: 90);

        void AddMachinePicture(float frontWidth, float sideDepth, float degrees) => m.PlaceGroup(0, 0, 0, degrees, side =>
        {
            var (x, z) = (degrees == 0 ? frontWidth / 4 + 0.05f : -frontWidth / 4 - 0.05f, -sideDepth / 2 + 0.10f);
            side.Box(x, 0.16f, z, 1.34f, 1.06f, 0.06f, Cream, bevel: 0.02f);
            side.PlaceGroup(Matrix4x4.CreateScale(0.50f, 0.50f, 0.03f) * Matrix4x4.CreateTranslation(x, 0.22f, z - 0.05f), delivery.AddMachine);
        });
    }

    public static void WrappedBox(ShapeBuilder m, int width, int depth) => WrappedBox(m, width, depth, Sea, Sun);

    public static void WrappedBox(ShapeBuilder m, int width, int depth, Colour paper, Colour ribbon)
    {
        var boxWidth = width - 0.24f;
        var boxDepth = depth - 0.24f;
        var shorterSide = MathF.Min(width, depth);
        var height = 0.45f + 0.24f * shorterSide;
        var band = 0.14f + 0.07f * shorterSide;
        m.Box(0, 0, 0, boxWidth, height, boxDepth, paper, bevel: 0.06f);
        m.Box(0, height * 0.74f, 0, boxWidth + 0.12f, height * 0.28f, boxDepth + 0.12f, Lighten(paper, 0.28f), bevel: 0.05f);
        m.Box(0, 0, 0, boxWidth + 0.15f, height * 1.035f, band, ribbon, bevel: 0.02f);
        m.Box(0, 0, 0, band, height * 1.035f, boxDepth + 0.15f, ribbon, bevel: 0.02f);
        // Only the two visible sides have stickers.
        for (var i = 0; i < width * 4; i++) AddSticker((i + 0.5f) * boxWidth / (width * 4) - boxWidth / 2, i, -boxDepth / 2, 0);
        for (var i = 0; i < depth * 4; i++) AddSticker((i + 0.5f) * boxDepth / (depth * 4) - boxDepth / 2, i, -boxWidth / 2, 90);
        var bow = 0.12f + 0.10f * shorterSide;
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.RotatedZ(side * bow * 0.15f, height, 0, degrees: side * -52, loop => loop.Ball(0, bow * 1.05f, 0, bow * 0.62f, bow * 1.0f, ribbon, sides: 9, rings: 6));
            m.PlaceGroup(side * bow * 0.7f, height * 1.04f, -bow * 0.6f, degrees: side * -28, tail => tail.Box(0, 0, 0, bow * 0.5f, 0.05f, bow * 1.7f, Darken(ribbon, 0.08f), bevel: 0.01f));
        }
        m.Ball(0, height + bow * 0.45f, 0, bow * 0.48f, bow * 0.45f, ribbon, sides: 8, rings: 5);

        void AddSticker(float x, int i, float z, float degrees)
        {
            if (MathF.Abs(x) < band * 0.8f) return;
            var (shape, relativeHeight) = i % 2 == 0 ? (CommonShapes.Star, 0.22f) : (CommonShapes.Heart, 0.52f);
            m.PlaceGroup(0, 0, 0, degrees, side => side.Extrusion(x, height * relativeHeight, z, CommonShapes.Scaled(shape, 0.06f + 0.015f * shorterSide), 0.03f, Lighten(paper, 0.62f), bevel: 0));
        }
    }
}

/// <summary>The machine that is delivered to a building site, and the colour of the paper in which the finished room is wrapped.</summary>
public sealed record Delivery(Colour PaperColour, Action<ShapeBuilder> AddMachine);
