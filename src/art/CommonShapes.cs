using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Building blocks for models, such as simple shapes, outlines and rotations.</summary>
static class CommonShapes
{
    /// <summary>The factors −1 and 1 for the positions of parts that come in pairs, such as eyes or wheels.</summary>
    public static ReadOnlySpan<float> PlusMinusOne => [-1f, 1f];

    /// <summary>Tips an upright shape forwards by 90 degrees, so that its top faces the front.</summary>
    public static void TippedForward(this ShapeBuilder m, float x, float y, float z, Action<ShapeBuilder> shape) =>
        m.PlaceGroup(Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(x, y, z), shape);

    /// <summary>Tilts a shape forwards or backwards. Positive angles move its top backwards.</summary>
    public static void RotatedX(this ShapeBuilder m, float x, float y, float z, float degrees, Action<ShapeBuilder> shape) =>
        m.PlaceGroup(Matrix4x4.CreateRotationX(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(x, y, z), shape);

    /// <summary>Leans a shape to one side. Positive angles move its top to the left, as seen from the front.</summary>
    public static void RotatedZ(this ShapeBuilder m, float x, float y, float z, float degrees, Action<ShapeBuilder> shape) =>
        m.PlaceGroup(Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(x, y, z), shape);

    /// <summary>Adds an upright rectangle that faces the front. It consists of only two triangles.</summary>
    public static void Plate(this ShapeBuilder m, float x, float y, float z, float width, float height, Colour colour) =>
        m.TippedForward(x, y + height / 2, z, plate => plate.LevelRectangle(-width / 2, 0, -height / 2, width, height, colour));

    /// <summary>Adds the same shape to the front and the back of a model.</summary>
    public static void BothSides(this ShapeBuilder m, Action<ShapeBuilder> side)
    {
        side(m);
        m.PlaceGroup(0, 0, 0, degrees: 180, side);
    }

    /// <summary>Adds an upright ring whose hole faces the front.</summary>
    public static void Hoop(this ShapeBuilder m, float x, float y, float z, float radius, float thickness, Colour colour, int sides = 16) =>
        m.TippedForward(x, y, z, ring => ring.Lathe(0, -thickness / 2, 0,
            [(radius - thickness, 0), (radius - thickness * 0.3f, 0), (radius, thickness * 0.3f), (radius, thickness * 0.7f), (radius - thickness * 0.3f, thickness), (radius - thickness, thickness), (radius - thickness, 0)],
            colour, sides, smooth: false));

    /// <summary>Adds a round plate that faces the front.</summary>
    public static void Disc(this ShapeBuilder m, float x, float y, float z, float radius, float thickness, Colour colour, int sides = 12) =>
        m.TippedForward(x, y, z, disc => disc.Cylinder(0, -thickness / 2, 0, radius, thickness, colour, sides, thickness * 0.3f));

    /// <summary>Adds a cylinder that runs from left to right and is centred on the given position.</summary>
    public static void Pipe(this ShapeBuilder m, float x, float y, float z, float radius, float length, Colour colour, int sides = 7) =>
        m.PlaceGroup(Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(x + length / 2, y, z), pipe =>
            pipe.Lathe(0, 0, 0, [(0, 0), (radius, 0.001f), (radius, length - 0.001f), (0, length)], colour, sides, smooth: false));

    public static void Flask(this ShapeBuilder m, float x, float y, float z, float size, Colour liquid)
    {
        m.Ball(x, y + size * 0.42f, z, size * 0.42f, size * 0.42f, liquid, sides: 8, rings: 5);
        m.Cylinder(x, y + size * 0.72f, z, size * 0.15f, size * 0.36f, Lighten(Glass, 0.3f), sides: 6, chamfer: 0);
        m.Cylinder(x, y + size * 1.04f, z, size * 0.18f, size * 0.14f, WoodDark, sides: 6, chamfer: 0);
    }

    public static void Bottle(this ShapeBuilder m, float x, float y, float z, float size, Colour liquid, Colour cap)
    {
        m.Lathe(x, y, z, [(size * 0.30f, 0), (size * 0.30f, size * 0.62f), (size * 0.14f, size * 0.80f)], liquid, sides: 7);
        m.Cylinder(x, y + size * 0.78f, z, size * 0.17f, size * 0.22f, cap, sides: 6, chamfer: 0);
    }

    public static void Wheel(this ShapeBuilder m, float x, float z, float radius, float width = 0.12f)
    {
        m.Pipe(x, radius, z, radius, width, Ink, sides: 10);
        m.Pipe(x, radius, z, radius * 0.5f, width + 0.03f, Stone, sides: 8);
    }

    /// <summary>A star with five rounded points and a radius of about 1.</summary>
    public static readonly Vector2[] Star = [.. Enumerable.Range(0, 20).Select(i =>
    {
        // Each point and each notch consists of two vertices, which makes the star look rounded.
        var corner = i / 2;
        var part = i % 2 == 0 ? -1 : 1;
        var (sin, cos) = MathF.SinCos(corner * MathF.Tau / 10 + part * (corner % 2 == 0 ? 0.11f : 0.10f));
        return new Vector2(sin, cos) * (corner % 2 == 0 ? 0.97f : 0.56f);
    })];

    public static readonly Vector2[] Heart = [.. Enumerable.Range(0, 20).Select(i =>
    {
        var t = i * MathF.Tau / 20;
        var sin = MathF.Sin(t);
        return new Vector2(sin * sin * sin, (13 * MathF.Cos(t) - 5 * MathF.Cos(2 * t) - 2 * MathF.Cos(3 * t) - MathF.Cos(4 * t)) / 16 + 0.1f);
    })];

    public static readonly Vector2[] Drop = [.. Enumerable.Range(0, 16).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
        return i == 0 ? new Vector2(0, 1.05f) : new Vector2(sin * (cos > 0 ? 0.72f - cos * 0.42f : 0.72f), cos > 0 ? cos * 0.78f : cos * 0.72f);
    })];

    public static Vector2[] Scaled(Vector2[] outline, float size) => [.. outline.Select(p => p * size)];
}
