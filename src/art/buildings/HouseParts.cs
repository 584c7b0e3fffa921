using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Parts of houses. Only the front and the left side of a house are ever visible, so the other two sides have no windows or doors.</summary>
static class HouseParts
{
    /// <summary>Adds four walls, with windows in the two visible sides.</summary>
    /// <param name="doorX">The horizontal position of the door, relative to the middle of the front. If it is NaN, there is no door.</param>
    public static void Walls(ShapeBuilder m, float width, float height, float depth, Colour wall, Colour trim, float doorX = 0, bool isBoarded = false)
    {
        m.Box(0, 0, 0, width, height, depth, wall, bevel: 0.03f);
        m.Box(0, 0, 0, width + 0.08f, 0.16f, depth + 0.08f, Stone, bevel: 0.02f);
        m.PlaceGroup(0, 0, 0, degrees: 0, side => Facade(side, width, depth / 2, height, trim, doorX, isBoarded));
        m.PlaceGroup(0, 0, 0, degrees: 90, side => Facade(side, depth, width / 2, height, trim, float.NaN, isBoarded));
    }

    static void Facade(ShapeBuilder m, float width, float distance, float height, Colour trim, float doorX, bool isBoarded)
    {
        var count = Math.Max(1, (int)(width / 1.35f));
        for (var i = 0; i < count; i++)
        {
            var x = (i + 0.5f) * width / count - width / 2;
            if (MathF.Abs(x - doorX) < 0.72f) continue;
            var windowHeight = MathF.Min(0.72f, height - 0.85f);
            m.Box(x, 0.55f, -distance, 0.74f, windowHeight, 0.08f, Trim, bevel: 0.02f);
            m.Box(x, 0.61f, -distance - 0.035f, 0.60f, windowHeight - 0.13f, 0.03f, isBoarded ? Ink : Glass, bevel: 0);
            if (isBoarded) for (var plank = 0; plank < 2; plank++) m.RotatedZ(x, 0.62f + windowHeight * 0.28f * plank + 0.05f, -distance - 0.07f, degrees: plank == 0 ? 9 : -7, p => p.Box(0, 0, 0, 0.80f, 0.13f, 0.03f, plank == 0 ? Wood : WoodDark, bevel: 0));
            else m.Box(x, 0.61f, -distance - 0.05f, 0.05f, windowHeight - 0.13f, 0.02f, Trim, bevel: 0);
            m.Box(x, 0.49f, -distance - 0.06f, 0.86f, 0.07f, 0.16f, trim, bevel: 0.02f);
        }
        if (float.IsNaN(doorX)) return;
        m.Box(doorX, 0, -distance, 0.96f, 1.18f, 0.10f, trim, bevel: 0.03f);
        m.Box(doorX, 0.02f, -distance - 0.05f, 0.74f, 1.04f, 0.04f, isBoarded ? WoodDark : Lighten(Glass, 0.1f), bevel: 0);
        m.Box(doorX, 0.02f, -distance - 0.07f, 0.05f, 1.04f, 0.03f, trim, bevel: 0);
        m.Box(doorX, -0.02f, -distance - 0.30f, 1.10f, 0.06f, 0.50f, Stone, bevel: 0.02f);
    }

    /// <param name="isWorn">Whether some shingles are missing or covered with moss.</param>
    public static void HippedRoof(ShapeBuilder m, float y, float width, float depth, float rise, Colour colour, bool isWorn = false)
    {
        var (x, z) = (width / 2 + EavesOverhang, depth / 2 + EavesOverhang);
        var run = MathF.Min(x, z);
        Vector3 GetCorner(float toX, float toZ) => new(toX * x, y, toZ * z);
        Vector3 GetRidgeEnd(float toX, float toZ) => new(toX * (x - run), y + rise, toZ * (z - run));
        m.Box(0, y - 0.10f, 0, 2 * x - 0.06f, 0.11f, 2 * z - 0.06f, Trim, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.SlopedFace(GetCorner(-1, side), GetCorner(1, side), GetRidgeEnd(1, side), GetRidgeEnd(-1, side), Darken(colour, 0.20f));
            m.SlopedFace(GetCorner(side, -1), GetCorner(side, 1), GetRidgeEnd(side, 1), GetRidgeEnd(side, -1), Darken(colour, 0.20f));
        }
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            Shingles(m, GetCorner(side, side), GetCorner(-side, side), run, rise, colour, isWorn);
            Shingles(m, GetCorner(side, -side), GetCorner(side, side), run, rise, colour, isWorn);
        }
        var cap = Lighten(colour, 0.28f);
        foreach (var (toX, toZ) in (ReadOnlySpan<(float, float)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)]) RidgeTiles(m, GetCorner(toX, toZ), GetRidgeEnd(toX, toZ), cap);
        if (GetRidgeEnd(-1, -1) != GetRidgeEnd(1, 1)) RidgeTiles(m, GetRidgeEnd(-1, -1), GetRidgeEnd(1, 1), cap);
        m.Ball(x - run, y + rise + 0.03f, z - run, 0.12f, 0.10f, cap, sides: 8, rings: 4);
        m.Ball(run - x, y + rise + 0.03f, run - z, 0.12f, 0.10f, cap, sides: 8, rings: 4);
    }

    const float EavesOverhang = 0.18f;

    /// <summary>Covers one slope of a roof with shingles. The slope's lower edge runs from <paramref name="from"/> to <paramref name="to"/>.</summary>
    static void Shingles(ShapeBuilder m, Vector3 from, Vector3 to, float run, float rise, Colour colour, bool isWorn)
    {
        const float shingleWidth = 0.46f;
        var length = Vector3.Distance(from, to);
        var along = Vector3.Normalize(to - from);
        var inwards = new Vector3(-along.Z, 0, along.X) * run + new Vector3(0, rise, 0);
        var rows = (int)(inwards.Length() / 0.40f);
        var lift = Vector3.Normalize(Vector3.Cross(inwards, along)) * 0.035f;
        if (lift.Y < 0) lift = -lift;
        for (var row = 0; row < rows; row++)
        {
            var (bottom, top) = ((float)row / rows, MathF.Min((row + 1.08f) / rows, 1));
            for (var i = -1; i * shingleWidth < length; i++)
            {
                var start = (i + row % 2 * 0.5f) * shingleWidth;
                // The rows get shorter towards the top.
                var left = MathF.Max(start, bottom * run);
                var right = MathF.Min(start + shingleWidth - 0.035f, length - bottom * run);
                if (right - left < 0.05f) continue;
                var chance = (i * 37 + row * 71 + i * row * 13 + 400) % 23;
                if (isWorn && chance == 0) continue;
                var tone = isWorn && chance is 3 or 4 ? Mix(colour, LeafDark, 0.55f) : Mix(colour, chance % 2 == 0 ? White : Ink, chance % 5 * 0.022f);
                var leftUp = Math.Clamp(left, top * run, length - top * run);
                var rightUp = Math.Clamp(right, top * run, length - top * run);
                m.SlopedFace(from + along * left + inwards * bottom + lift, from + along * right + inwards * bottom + lift, from + along * rightUp + inwards * top, from + along * leftUp + inwards * top, tone);
            }
        }
    }

    static void RidgeTiles(ShapeBuilder m, Vector3 from, Vector3 to, Colour colour)
    {
        var direction = Vector3.Normalize(to - from);
        var side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, direction));
        var up = Vector3.Cross(direction, side);
        var transform = new Matrix4x4(direction.X, direction.Y, direction.Z, 0, up.X, up.Y, up.Z, 0, side.X, side.Y, side.Z, 0, from.X, from.Y, from.Z, 1);
        var length = Vector3.Distance(from, to);
        var count = Math.Max(1, (int)(Vector3.Distance(from, to) / 0.42f));
        m.PlaceGroup(transform, ridge =>
        {
            for (var i = 0; i < count; i++) ridge.Box((i + 0.5f) * length / count, -0.03f, 0, length / count - 0.03f, 0.10f, 0.19f, i % 2 == 0 ? colour : Darken(colour, 0.04f), bevel: 0);
        });
    }

    /// <param name="y">The height of the sill.</param>
    public static void Dormer(ShapeBuilder m, float x, float y, float z, Colour wall, Colour roof)
    {
        m.Box(x, y - 0.20f, z + 0.55f, 0.86f, 0.72f, 1.10f, wall, bevel: 0);
        m.Box(x, y + 0.02f, z, 0.56f, 0.44f, 0.06f, Trim, bevel: 0.02f);
        m.Box(x, y + 0.06f, z - 0.03f, 0.44f, 0.34f, 0.03f, Glass, bevel: 0);
        m.Box(x, y + 0.06f, z - 0.05f, 0.04f, 0.34f, 0.02f, Trim, bevel: 0);
        m.Extrusion(x, y + 0.50f, z + 0.02f, [new(-0.43f, 0), new(0.43f, 0), new(0, 0.34f)], 0.05f, wall, bevel: 0);
        foreach (var side in CommonShapes.PlusMinusOne)
            m.SlopedFace(new(x, y + 0.90f, z - 0.12f), new(x + side * 0.56f, y + 0.44f, z - 0.12f), new(x + side * 0.56f, y + 0.44f, z + 1.3f), new(x, y + 0.90f, z + 1.3f), side < 0 ? roof : Darken(roof, 0.06f));
    }

    public static void Chimney(ShapeBuilder m, float x, float y, float z)
    {
        m.Box(x, y, z, 0.44f, 0.95f, 0.44f, Brick, bevel: 0.02f);
        m.Box(x, y + 0.92f, z, 0.54f, 0.09f, 0.54f, Trim, bevel: 0.02f);
        m.Cylinder(x, y + 1.0f, z, 0.12f, 0.14f, Darken(Brick, 0.2f), sides: 7);
    }

    public static void Awning(ShapeBuilder m, float x, float y, float distance, float width, Colour colour)
    {
        var stripes = Math.Max(3, (int)(width / 0.28f) | 1);
        m.RotatedX(x, y, -distance, degrees: -24, cloth =>
        {
            for (var i = 0; i < stripes; i++) cloth.Box((i + 0.5f) * width / stripes - width / 2, 0, -0.30f, width / stripes, 0.05f, 0.62f, i % 2 == 0 ? colour : White, bevel: 0);
        });
    }

    /// <summary>Adds a round sign that faces −z.</summary>
    public static void Sign(ShapeBuilder m, float x, float y, float z, float radius, Colour colour, Vector2[] symbol, Colour? symbolColour = null)
    {
        m.Disc(x, y, z, radius, 0.09f, White, sides: 14);
        m.Disc(x, y, z - 0.03f, radius * 0.86f, 0.07f, colour, sides: 14);
        m.Extrusion(x, y, z - 0.08f, CommonShapes.Scaled(symbol, radius * 0.56f), 0.06f, symbolColour ?? White, bevel: 0.01f);
    }

    public static readonly Vector2[] Cross = [new(0.32f, 0.95f), new(0.32f, 0.32f), new(0.95f, 0.32f), new(0.95f, -0.32f), new(0.32f, -0.32f), new(0.32f, -0.95f),
        new(-0.32f, -0.95f), new(-0.32f, -0.32f), new(-0.95f, -0.32f), new(-0.95f, 0.32f), new(-0.32f, 0.32f), new(-0.32f, 0.95f)];
}
