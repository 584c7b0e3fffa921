using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

enum Expression { Smiles, Laughs, Sings, Smug, Tired, Asleep, Sad, Queasy, Scared, Gasps, Dizzy, Sour, Cross }

/// <summary>Parts of the pictures of ailments, such as faces, hats and clouds. The eyes and mouths look like those in the portraits of patients.</summary>
static class CartoonParts
{
    /// <summary>Returns an empty <see cref="SdfModel"/> with the usual bounds of an ailment's picture.</summary>
    public static SdfModel CreateSdf(this ShapeBuilder m, Colour colour, float cellSize = 0.038f) =>
        new(m, new(-0.4f, -0.12f, -0.34f), new(0.4f, 0.66f, 0.14f), cellSize) { Colour = colour, HollowShade = Speakers.clothShade };

    public static void RoundedBox(this SdfModel sdf, Vector3 middle, Vector3 halfSize, float cornerRadius, float blend = 0, float degrees = 0)
    {
        var reach = new Vector3(halfSize.Length());
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        sdf.Add(middle - reach, middle + reach, blend, at =>
        {
            at -= middle;
            at = new(at.X * cos + at.Y * sin, at.Y * cos - at.X * sin, at.Z);
            var offset = Vector3.Abs(at) - halfSize + new Vector3(cornerRadius);
            return Vector3.Max(offset, Vector3.Zero).Length() + MathF.Min(0, MathF.Max(offset.X, MathF.Max(offset.Y, offset.Z))) - cornerRadius;
        });
    }

    /// <summary>Adds a ring whose hole faces the front.</summary>
    public static void Torus(this SdfModel sdf, Vector3 middle, float radiusX, float radiusY, float thickness, float blend = 0)
    {
        var radii = new Vector2(radiusX, radiusY);
        var reach = new Vector3(radiusX + thickness, radiusY + thickness, thickness);
        sdf.Add(middle - reach, middle + reach, blend, at =>
        {
            at -= middle;
            var inPlane = new Vector2(at.X, at.Y);
            var nearestOnRing = inPlane / MathF.Max((inPlane / radii).Length(), 1e-3f);
            return new Vector3(inPlane - nearestOnRing, at.Z).Length() - thickness;
        });
    }

    public static void Heart(this SdfModel sdf, float x, float y, float z, float size)
    {
        foreach (var side in Sides)
            sdf.Capsule(new(x + side * 0.1f * size, y + 0.075f * size, z), new(x, y - 0.12f * size, z), 0.108f * size, 0.04f * size, blend: 0.02f);
    }

    /// <param name="x">The horizontal position of the point between the eyes. <paramref name="y"/> is its vertical position.</param>
    /// <param name="size">The size of the face. A face in a patient's portrait has size 1.</param>
    /// <param name="eyeDistance">Half the distance between the eyes, at size 1. <paramref name="mouthDistance"/> is the distance from the eyes
    /// down to the mouth, also at size 1, or 0 for no mouth.</param>
    public static void Face(this ShapeBuilder m, SdfModel surface, float x, float y, float size, Expression expression, float eyeDistance = 0.079f, float mouthDistance = 0.104f,
        Colour? iris = null)
    {
        foreach (var side in Sides)
        {
            surface.Tint(x + side * (eyeDistance + 0.04f) * size, y - 0.072f * size, 0.062f * size, Hex(0xFF6F5E), strength: 0.5f);
            m.Eye(surface, x + side * eyeDistance * size, y, size, expression, side, iris);
        }
        if (mouthDistance > 0) m.Mouth(surface, x, y - mouthDistance * size, size, expression);
    }

    /// <param name="side">−1 for the eye on the viewer's left, or 1 for the other one.</param>
    public static void Eye(this ShapeBuilder m, SdfModel surface, float x, float y, float size, Expression expression, float side, Colour? iris = null)
    {
        void AddPart(Outline outline, float width, float height, Colour colour, float lift, float degrees = 0, float offsetY = 0) =>
            surface.AddDecal(m, outline, x, y + offsetY * size, new Vector2(width, height) * size, colour, lift, degrees);
        var hasHeavyLid = false;
        var lidDegrees = 0;
        switch (expression)
        {
            case Expression.Laughs or Expression.Sings: AddPart(CloseUps.laughingEye, 0.038f, 0.038f, Speakers.Pupil, lift: 0.004f); return;
            case Expression.Asleep: AddPart(Speakers.closedEye, 0.037f, 0.022f, Speakers.Pupil, lift: 0.004f); return;
            case Expression.Sour: AddPart(CloseUps.pinchedEye, side * -0.038f, 0.03f, Speakers.Pupil, lift: 0.004f); return;
            case Expression.Dizzy:
                AddPart(Speakers.circle, 0.047f, 0.064f, Speakers.Pupil, lift: 0.002f);
                AddPart(Speakers.circle, 0.042f, 0.059f, White, lift: 0.004f);
                AddPart(CloseUps.spiral, side * 0.04f, 0.054f, Hex(0x4E6A50), lift: 0.007f);
                return;
            case Expression.Scared:
                AddPart(Speakers.circle, 0.05f, 0.064f, Speakers.Pupil, lift: 0.002f);
                AddPart(Speakers.circle, 0.045f, 0.059f, White, lift: 0.004f);
                AddPart(Speakers.circle, 0.02f, 0.027f, Speakers.Pupil, lift: 0.007f);
                AddPart(Speakers.circle, 0.007f, 0.009f, White, lift: 0.009f, offsetY: 0.01f);
                return;
            case Expression.Smug or Expression.Tired:
                hasHeavyLid = true;
                lidDegrees = 4;
                break;
            case Expression.Sad or Expression.Queasy:
                hasHeavyLid = true;
                lidDegrees = 16;
                break;
            case Expression.Cross:
                hasHeavyLid = true;
                lidDegrees = -20;
                break;
        }
        Speakers.Eyeball(m, surface, x, y, new Vector2(0.038f, 0.054f) * size, iris ?? Speakers.Brown);
        if (hasHeavyLid)
        {
            AddPart(Speakers.heavyLid, 0.042f, 0.058f, Colour.Multiply(surface.Colour, Hex(0xEAD8DC)), lift: 0.009f, side * -lidDegrees);
            AddPart(Speakers.lidEdge, 0.042f, 0.058f, Speakers.Pupil, lift: 0.011f, side * -lidDegrees);
        }
        else AddPart(Speakers.upperLid, side * 0.04f, 0.054f, Speakers.Pupil, lift: 0.008f, offsetY: 0.002f);
    }

    public static void Mouth(this ShapeBuilder m, SdfModel surface, float x, float y, float size, Expression expression)
    {
        void AddPart(Outline piece, float width, float height, Colour colour, float lift = 0.004f) =>
            surface.AddDecal(m, piece, x, y, new Vector2(width, height) * size, colour, lift);
        switch (expression)
        {
            case Expression.Laughs or Expression.Sings:
                var openSize = expression == Expression.Sings ? new Vector2(0.062f, 0.062f) : new(0.058f, 0.046f);
                AddPart(CloseUps.laughingMouth, openSize.X, openSize.Y, Speakers.Lips, lift: 0.003f);
                AddPart(CloseUps.tongueTip, openSize.X, openSize.Y, Speakers.Tongue, lift: 0.005f);
                AddPart(CloseUps.upperTeeth, openSize.X, openSize.Y, White, lift: 0.006f);
                break;
            case Expression.Smiles: AddPart(Speakers.smile, 0.048f, 0.028f, Speakers.Lips); break;
            case Expression.Smug: AddPart(Speakers.smile, 0.06f, 0.028f, Speakers.Lips); break;
            case Expression.Asleep or Expression.Gasps: AddPart(Speakers.circle, 0.022f, 0.026f, Speakers.Lips); break;
            case Expression.Tired: AddPart(CloseUps.flatMouth, 0.038f, 0.024f, Speakers.Lips); break;
            case Expression.Sad or Expression.Cross: AddPart(CloseUps.frowningMouth, 0.042f, 0.026f, Speakers.Lips); break;
            default: AddPart(CloseUps.wavyMouth, 0.048f, 0.021f, Speakers.Lips); break;
        }
    }

    public static void Plaster(this ShapeBuilder m, SdfModel surface, float x, float y, float degrees, float size = 1)
    {
        surface.AddDecal(m, Speakers.pocketOutline, x, y, new Vector2(0.062f, 0.021f) * size, Hex(0xE9A36C), lift: 0.007f, degrees);
        surface.AddDecal(m, Speakers.squareOutline, x, y, new Vector2(0.021f, 0.018f) * size, White, lift: 0.01f, degrees);
    }

    public static void Scarf(this ShapeBuilder m, float y, float halfWidth, Colour colour, float halfDepth = 0.12f)
    {
        var scarf = m.CreateSdf(colour);
        scarf.CapsuleChain(blend: 0.01f, (-halfWidth, y + 0.01f, 0, 0.038f), (-halfWidth * 0.7f, y - 0.005f, -halfDepth * 0.7f, 0.04f), (0, y - 0.012f, -halfDepth, 0.04f),
            (halfWidth * 0.7f, y - 0.005f, -halfDepth * 0.7f, 0.04f), (halfWidth, y + 0.01f, 0, 0.038f));
        scarf.RoundedBox(new(halfWidth * 0.55f, y - 0.09f, -halfDepth), new(0.036f, 0.085f, 0.018f), cornerRadius: 0.016f, blend: 0.01f, degrees: 8);
        scarf.AddDecal(m, Speakers.squareOutline, halfWidth * 0.55f + 0.008f, y - 0.14f, new(0.036f, 0.011f), Lighten(colour, 0.6f), lift: 0.005f, degrees: 8);
        scarf.AddTo(m);
    }

    public static void Spots(this ShapeBuilder m, SdfModel surface, Colour colour, params ReadOnlySpan<(float X, float Y, float Size)> spots)
    {
        foreach (var (x, y, size) in spots) surface.AddDecal(m, Speakers.circle, x, y, new(size), colour, lift: 0.004f);
    }

    public static void Cloud(this ShapeBuilder m, float x, float y, float z, float size, Colour colour)
    {
        var cloud = m.CreateSdf(colour);
        foreach (var (offsetX, offsetY, radius) in new[] { (-0.19f, 0, 0.075f), (-0.08f, 0.035f, 0.105f), (0.07f, 0.03f, 0.095f), (0.18f, 0, 0.08f) })
            cloud.Ellipsoid(new(x + offsetX * size, y + offsetY * size, z), new Vector3(radius, radius, radius * 0.8f) * size, blend: 0.012f);
        cloud.AddTo(m);
    }

    /// <param name="size">Half the width of the brim.</param>
    public static void TopHat(this ShapeBuilder m, float x, float y, float z, float size, float degrees, Colour colour, Colour band) =>
        m.RotatedZ(x, y, z, degrees, hat =>
    {
        hat.Lathe(0, 0, 0, [(size * 0.5f, -0.004f), (size * 0.97f, 0), (size, 0.011f), (size * 0.55f, 0.019f)], colour, sides: 14);
        hat.Lathe(0, 0.01f, 0, [(size * 0.6f, 0), (size * 0.68f, size * 0.9f), (size * 0.6f, size * 0.99f), (0, size)], colour, sides: 14);
        hat.Lathe(0, 0.015f, 0, [(size * 0.64f, 0), (size * 0.66f, size * 0.24f)], band, sides: 14);
    });

    public static void BowTie(this ShapeBuilder m, float y, float z, Colour colour)
    {
        foreach (var side in Sides) m.Ellipsoid(side * 0.047f, y, z, 0.048f, 0.031f, 0.02f, colour, degrees: side * 15);
        m.Ball(0, y, z - 0.018f, 0.018f, 0.019f, Darken(colour, 0.25f));
    }

    public static void Moon(this ShapeBuilder m, float x, float y, float size)
    {
        var moon = m.CreateSdf(Sun);
        moon.Ellipsoid(new(x, y, 0), new(size, size, size * 0.4f), blend: 0);
        moon.Ellipsoid(new(x - size * 0.52f, y + size * 0.28f, 0), new(size * 0.84f, size * 0.84f, size), blend: -0.01f);
        moon.AddTo(m);
    }

    /// <summary>Adds an ellipsoid that leans to the left by the given number of degrees.</summary>
    public static void Ellipsoid(this ShapeBuilder m, float x, float y, float z, float radiusX, float radiusY, float radiusZ, Colour colour, float degrees = 0,
        int sides = 9) =>
        m.PlaceGroup(Matrix4x4.CreateScale(radiusX, radiusY, radiusZ) * Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(x, y,
            z),
            egg => egg.Ball(0, 0, 0, 1, 1, colour, sides, sides * 2 / 3));

    /// <summary>Adds a smooth line, such as a rope, through the given points.</summary>
    public static void Rope(this ShapeBuilder m, float radius, Colour colour, params ReadOnlySpan<Vector3> points)
    {
        const int Steps = 4;
        Span<(float, float, float, float)> joints = stackalloc (float, float, float, float)[points.Length];
        for (var i = 0; i < points.Length; i++) joints[i] = (points[i].X, points[i].Y, points[i].Z, 0);
        var last = points[0];
        for (var i = 0; i < points.Length - 1; i++)
            for (var step = 1; step <= Steps; step++)
            {
                var next = SdfModel.CatmullRom(joints, i, step / (float)Steps);
                Capsule(m, last, last = new(next.X, next.Y, next.Z), radius, radius, colour);
            }
    }

    public static void Drop(this ShapeBuilder m, float x, float y, float z, float size) =>
        m.Extrusion(x, y, z, CommonShapes.Scaled(CommonShapes.Drop, size), size * 0.8f, Hex(0x62BDF5), size * 0.25f);

    public static void MusicNote(this ShapeBuilder m, float x, float y, float z, float size, Colour colour, float degrees = -8) =>
        m.RotatedZ(x, y, z, degrees, note =>
    {
        note.Ellipsoid(0, 0, 0, size * 0.3f, size * 0.22f, size * 0.2f, colour, degrees: 18, sides: 7);
        Capsule(note, new(size * 0.25f, 0, 0), new(size * 0.25f, size * 0.95f, 0), size * 0.07f, size * 0.07f, colour);
        note.Rope(radius: size * 0.09f, colour, new(size * 0.25f, size * 0.95f, 0), new(size * 0.5f, size * 0.72f, 0), new(size * 0.55f, size * 0.42f, 0));
    });
}
