using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

public enum HamsterMood { Rests, Blinks, Hopes, Cheers, Sulks }

/// <summary>The hamster on the page about the town's weekly event.</summary>
public static class Hamster
{
    static readonly Colour fur = Mix(Wood, Orange, 0.42f), belly = Cream, ear = Mix(Pink, fur, 0.25f);

    public static string GetPictureName(HamsterMood mood) => $"Hamster({mood})";

    /// <summary>Returns the picture for a mood. All moods fill the same frame, so that one picture can replace another.</summary>
    internal static PictureSource? Find(string mood) => !Enum.TryParse<HamsterMood>(mood, out var parsedMood) ? null
        : new PictureSource(() => ShapeBuilder.Build(m => AddHamster(m, parsedMood), detailFactor: 1.5f), Yaw: 8, Pitch: 8, Part: new Bounds(new(-0.72f, -0.02f, 0), new(0.72f, 1.42f, 0)));

    static void AddHamster(ShapeBuilder m, HamsterMood mood)
    {
        foreach (var side in CommonShapes.PlusMinusOne) m.Ball(side * 0.19f, 0.06f, -0.22f, 0.13f, 0.07f, ear, sides: 14, rings: 8);
        m.Ball(0, 0.38f, 0, 0.42f, 0.40f, fur, sides: 26, rings: 16);
        m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.6f) * Matrix4x4.CreateTranslation(0, 0.36f, -0.245f), static m => m.Ball(0, 0, 0, 0.31f, 0.31f, belly, sides: 22, rings: 14));
        var headDrop = mood == HamsterMood.Sulks ? 0.05f : 0;
        m.PlaceGroup(0, -headDrop, 0, degrees: 0, head => Head(head, mood));
        m.RotatedZ(0, 0.36f, 0, degrees: 34, static sash => sash.PlaceGroup(Matrix4x4.CreateScale(1.02f, 1, 1.13f), static band => band.Lathe(0, -0.05f, 0, [(0.425f, 0), (0.435f, 0.05f), (0.425f, 0.10f)], Red, sides: 30)));
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            var (sideDegrees, tiltDegrees) = mood switch { HamsterMood.Cheers => (38f, 0f), HamsterMood.Hopes => (30f, -62f), HamsterMood.Sulks => (156f, 10f), _ => (146f, 52f) };
            m.PlaceGroup(side * 0.34f, 0.55f, -0.14f, degrees: 0, shoulder => shoulder.RotatedX(0, 0, 0, tiltDegrees, arm => arm.RotatedZ(0, 0, 0, side * -sideDegrees, static paw =>
            {
                paw.Ball(0, 0.13f, 0, 0.085f, 0.17f, fur, sides: 14, rings: 9);
                paw.Ball(0, 0.29f, 0, 0.07f, 0.06f, ear, sides: 12, rings: 8);
            })));
        }
    }

    static void Head(ShapeBuilder m, HamsterMood mood)
    {
        m.Ball(0, 0.92f, -0.02f, 0.40f, 0.35f, fur, sides: 26, rings: 16);
        foreach (var side in CommonShapes.PlusMinusOne)
        {
            m.RotatedZ(side * 0.27f, 1.14f, 0.02f, degrees: side * -20, static ears =>
            {
                ears.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.5f), static outer => outer.Ball(0, 0.05f, 0, 0.13f, 0.13f, fur, sides: 16, rings: 10));
                ears.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.5f) * Matrix4x4.CreateTranslation(0, 0, -0.04f), static inner => inner.Ball(0, 0.05f, 0, 0.085f, 0.09f, ear, sides: 14, rings: 8));
            });
            m.Ball(side * 0.21f, 0.79f, -0.17f, 0.205f, 0.17f, belly, sides: 18, rings: 11);
            m.Ball(side * 0.32f, 0.82f, -0.315f, 0.055f, 0.035f, Pink, sides: 12, rings: 7);
            Eye(m, side * 0.155f, 0.985f, -0.345f, mood);
        }
        m.Ball(0, 0.895f, -0.405f, 0.05f, 0.036f, Darken(Pink, 0.15f), sides: 12, rings: 8);
        if (mood is HamsterMood.Cheers or HamsterMood.Hopes) m.Ball(0, 0.785f, -0.355f, mood == HamsterMood.Cheers ? 0.075f : 0.045f, mood == HamsterMood.Cheers ? 0.065f : 0.04f, Red, sides: 14, rings: 9);
        else AddCurvedLine(m, 0, 0.80f, -0.385f, mood == HamsterMood.Sulks ? 0.035f : -0.022f, 0.07f);
    }

    static void Eye(ShapeBuilder m, float x, float y, float z, HamsterMood mood)
    {
        if (mood is HamsterMood.Blinks or HamsterMood.Cheers)
        {
            AddCurvedLine(m, x, y, z, mood == HamsterMood.Cheers ? 0.05f : -0.015f, 0.07f);
            return;
        }
        var scale = mood == HamsterMood.Hopes ? 1.2f : 1;
        m.Ball(x, y - (mood == HamsterMood.Sulks ? 0.02f : 0), z, 0.058f * scale, 0.075f * scale, Ink, sides: 14, rings: 9);
        m.Ball(x - 0.018f, y + 0.026f * scale, z - 0.05f * scale, 0.02f * scale, 0.024f * scale, White, sides: 10, rings: 6);
    }

    /// <summary>Adds a mouth or a shut eye.</summary>
    /// <param name="bend">How much higher the middle of the line is than its ends.</param>
    static void AddCurvedLine(ShapeBuilder m, float x, float y, float z, float bend, float halfWidth)
    {
        for (var i = -3; i <= 3; i++) m.Ball(x + i / 3f * halfWidth, y + bend * (1 - i * i / 9f), z, 0.017f, 0.017f, Ink, sides: 8, rings: 5);
    }
}
