using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Models of the head with its face, one for each mood. Their origin is the neck. The eyes are large and flat, so that the mood can be seen even
/// on the map, where faces are small.
/// </summary>
static class Faces
{
    public const float HeadCentre = 0.205f, HeadRadius = 0.215f;

    static readonly Colour Blush = Hex(0xFFB0A2) with { A = 0 }, Flush = Hex(0xFF8F80) with { A = 0 }, Pallor = Hex(0xB9DE94) with { A = 0 }, Lips = Hex(0x9C4238), Pupil = Hex(0x2C2A3C);

    public static void AddFace(ShapeBuilder m, Mood mood)
    {
        m.Ball(0, HeadCentre, 0, HeadRadius, HeadRadius, FirstColourPlaceholder, sides: 9, rings: 5);
        foreach (var side in Sides)
        {
            Eye(m, mood, side);
            var cheek = mood switch { Mood.Ill => Pallor, Mood.Angry => Flush, _ => Blush };
            AddOval(m, sideDegrees: side * 41, upDegrees: -17, 0.040f, 0.027f, cheek, sides: 6);
        }
        Mouth(m, mood);
    }

    static void Eye(ShapeBuilder m, Mood mood, float side)
    {
        const float SideDegrees = 21, UpDegrees = 3;
        switch (mood)
        {
            case Mood.Happy: // Each eye looks like a "^".
                foreach (var half in Sides) AddOval(m, side * SideDegrees + half * 5, UpDegrees + 1, 0.030f, 0.011f, Pupil, sides: 4, degrees: half * -38);
                return;
            case Mood.Asleep: // Each eye looks like a "‿".
                foreach (var half in Sides) AddOval(m, side * SideDegrees + half * 5, UpDegrees - 4, 0.029f, 0.011f, Pupil, sides: 4, degrees: half * 24);
                return;
        }
        AddOval(m, side * SideDegrees, UpDegrees, 0.040f, 0.060f, Pupil, sides: 7);
        if (PersonParts.HasFineDetail(m)) AddOval(m, side * SideDegrees + 3.5f, UpDegrees + 6.5f, 0.014f, 0.018f, White, sides: 5, lift: 0.009f);
        switch (mood)
        {
            case Mood.Ill: // heavy lids under worried brows
                AddOval(m, side * SideDegrees, UpDegrees + 12, 0.050f, 0.034f, FirstColourPlaceholder, sides: 6, degrees: side * -8, lift: 0.012f);
                AddOval(m, side * (SideDegrees + 1), UpDegrees + 23, 0.036f, 0.010f, Pupil, sides: 4, degrees: side * -20);
                break;
            case Mood.Bored:
                AddOval(m, side * SideDegrees, UpDegrees + 10, 0.050f, 0.038f, FirstColourPlaceholder, sides: 6, lift: 0.012f);
                AddOval(m, side * SideDegrees, UpDegrees + 4, 0.044f, 0.009f, Pupil, sides: 4, lift: 0.014f);
                break;
            case Mood.Angry:
                AddOval(m, side * SideDegrees, UpDegrees + 13, 0.052f, 0.034f, FirstColourPlaceholder, sides: 6, degrees: side * 22, lift: 0.012f);
                AddOval(m, side * (SideDegrees - 1), UpDegrees + 13, 0.056f, 0.015f, Pupil, sides: 4, degrees: side * 24, lift: 0.014f);
                break;
        }
    }

    static void Mouth(ShapeBuilder m, Mood mood)
    {
        const float UpDegrees = -21;
        switch (mood)
        {
            case Mood.Happy:
                AddOval(m, sideDegrees: 0, UpDegrees, 0.046f, 0.034f, Lips, sides: 8);
                AddOval(m, sideDegrees: 0, UpDegrees + 6, 0.050f, 0.014f, White, sides: 4, lift: 0.006f);
                break;
            case Mood.Asleep:
                AddOval(m, sideDegrees: 0, UpDegrees, 0.014f, 0.014f, Lips, sides: 5);
                break;
            case Mood.Bored:
                AddOval(m, sideDegrees: 0, UpDegrees, 0.034f, 0.009f, Lips, sides: 4);
                break;
            default: // corners of the mouth, turned up or down
                var corner = mood == Mood.Well ? 1 : -1;
                foreach (var half in Sides) AddOval(m, half * 5.5f, UpDegrees + corner, 0.025f, 0.010f, Lips, sides: 4, degrees: half * corner * 22);
                break;
        }
    }

    /// <summary>
    /// Adds a flat oval to the skin. Its position is given by two angles from the middle of the face, and positive side angles are on the
    /// viewer's right. <paramref name="degrees"/> turns the oval anticlockwise.
    /// </summary>
    public static void AddOval(ShapeBuilder m, float sideDegrees, float upDegrees, float radiusX, float radiusY, Colour colour, int sides, float degrees = 0, float lift = 0)
    {
        var transform = Matrix4x4.CreateScale(radiusX, 1, radiusY) * Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees))
            * Matrix4x4.CreateTranslation(0, 0, -HeadRadius + 0.002f - lift) * Matrix4x4.CreateRotationX(float.DegreesToRadians(upDegrees))
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(-sideDegrees)) * Matrix4x4.CreateTranslation(0, HeadCentre, 0);
        // In finer models, the middle of the oval is raised, because it would otherwise sink into the skin.
        if (PersonParts.HasFineDetail(m)) m.PlaceGroup(transform, mark => mark.Lathe(0, 0, 0, [(1, 0), (0, 0.012f)], colour, sides));
        else m.PlaceGroup(transform, mark => mark.LevelDisc(0, 0.003f, 0, colour, sides));
    }
}
