using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.MathF;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUpHair;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The ailments in close-ups. They resemble those on the map, but some have an additional funny detail that would be too small to see there.
public static partial class CloseUps
{
    static readonly Colour Green = Hex(0xC4E79A) with { A = 0 }, Linen = Hex(0xFFF6E8), LinenShade = Hex(0xEBDDC8);

    static void AddAilment(ShapeBuilder m, SdfModel head, Ailment ailment)
    {
        switch (ailment)
        {
            case Ailment.Headache: // caused by a hat that is too small, with a plaster on it
                PlaceHat(m, tilt: 0.30f, height: 0.335f, static band => band.Lathe(0, 0, 0, [(0.212f, 0), (0.226f, 0.012f), (0.222f, 0.050f), (0.200f, 0.062f)], Linen, sides: 14));
                PlaceHat(m, tilt: 0.30f, height: 0.352f, static band => band.Lathe(0, 0, 0, [(0.225f, 0), (0.230f, 0.006f), (0.224f, 0.012f)], LinenShade, sides: 14));
                m.PlaceGroup(Matrix4x4.CreateRotationZ(-0.26f) * Matrix4x4.CreateTranslation(0.075f, 0.452f, -0.050f), static hat =>
                {
                    hat.Lathe(0, 0, 0, [(0.06f, 0.002f), (0.122f, 0), (0.130f, 0.010f), (0.122f, 0.020f), (0.07f, 0.018f)], Navy, sides: 12);
                    hat.Lathe(0, 0.012f, 0, [(0.074f, 0), (0.072f, 0.06f), (0.084f, 0.128f), (0.078f, 0.138f), (0, 0.140f)], Navy, sides: 12);
                    hat.Lathe(0, 0.018f, 0, [(0.077f, 0), (0.078f, 0.030f)], Red, sides: 12);
                    foreach (var radians in Sides) hat.PlaceGroup(Matrix4x4.CreateRotationZ(radians * 0.75f) * Matrix4x4.CreateTranslation(0.015f, 0.095f, -0.082f), static strip => strip.Box(0, -0.034f, 0, 0.020f, 0.068f, 0.008f, Hex(0xF6CBA0), bevel: 0));
                });
                break;
            case Ailment.Hiccups: // caused by a grasshopper that sits on the head
                m.PlaceGroup(Matrix4x4.CreateScale(0.86f) * Matrix4x4.CreateRotationY(0.75f) * Matrix4x4.CreateTranslation(0.02f, 0.500f, -0.03f), static hopper =>
                {
                    hopper.PlaceGroup(Matrix4x4.CreateScale(1, 1, 2.0f) * Matrix4x4.CreateRotationX(-0.10f), static body => body.Ball(0, 0, 0.02f, 0.056f, 0.052f, Grass, sides: 8, rings: 6));
                    hopper.Ball(0, 0.060f, -0.105f, 0.062f, 0.060f, GrassLight, sides: 9, rings: 6);
                    foreach (var side in Sides)
                    {
                        hopper.Ball(side * 0.036f, 0.092f, -0.138f, 0.026f, 0.028f, White, sides: 7, rings: 5);
                        hopper.Ball(side * 0.038f, 0.092f, -0.157f, 0.013f, 0.016f, Ink, sides: 6, rings: 4);
                        Capsule(hopper, new(side * 0.022f, 0.110f, -0.10f), new(side * 0.060f, 0.195f, -0.13f), 0.007f, 0.005f, GrassDark);
                        hopper.Ball(side * 0.060f, 0.198f, -0.13f, 0.013f, 0.013f, Coral, sides: 5, rings: 4);
                        Capsule(hopper, new(side * 0.052f, -0.01f, 0.05f), new(side * 0.095f, 0.095f, 0.125f), 0.022f, 0.014f, LeafDark);
                        Capsule(hopper, new(side * 0.095f, 0.095f, 0.125f), new(side * 0.090f, -0.055f, 0.115f), 0.012f, 0.010f, LeafDark);
                        Capsule(hopper, new(side * 0.038f, 0, -0.05f), new(side * 0.068f, -0.055f, -0.07f), 0.010f, 0.009f, LeafDark);
                    }
                    hopper.Ball(0, 0.042f, -0.163f, 0.020f, 0.007f, Lips, sides: 6, rings: 4);
                });
                break;
            case Ailment.Dizziness: // a green nose
                m.Ball(0, 0.180f, -0.213f, 0.022f, 0.018f, Green with { R = 160 }, sides: 7, rings: 5);
                break;
            case Ailment.Toothache: // a cloth with a rabbit's ears
                m.TippedForward(0, 0.225f, -0.010f, static cloth => cloth.Lathe(0, 0, 0, [(0.226f, -0.004f), (0.246f, 0.006f), (0.252f, 0.045f), (0.244f, 0.088f), (0.222f, 0.096f)], Linen, sides: 16));
                m.TippedForward(0, 0.225f, -0.040f, static fold => fold.Lathe(0, 0, 0, [(0.250f, 0), (0.257f, 0.007f), (0.250f, 0.014f)], LinenShade, sides: 16));
                m.Ball(0, 0.478f, -0.005f, 0.040f, 0.034f, LinenShade, sides: 8, rings: 6);
                foreach (var side in Sides)
                {
                    m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.7f) * Matrix4x4.CreateRotationZ(side * -0.52f) * Matrix4x4.CreateTranslation(side * 0.062f, 0.538f, -0.006f), static ear => ear.Ball(0, 0, 0, 0.040f, 0.080f, Linen, sides: 8, rings: 6));
                    m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.7f) * Matrix4x4.CreateRotationZ(side * -0.52f) * Matrix4x4.CreateTranslation(side * 0.062f, 0.538f, -0.022f), static ear => ear.Ball(0, 0, 0, 0.020f, 0.056f, LinenShade, sides: 7, rings: 5));
                }
                break;
            case Ailment.Rash:
                var spots = (ReadOnlySpan<(float SideDegrees, float UpDegrees, float Radius)>)[(-46, 4, 0.020f), (-33, -27, 0.022f), (4, 21, 0.017f), (-9, -12, 0.013f), (33, -30, 0.018f), (49, 1, 0.022f), (13, -36, 0.017f), (-4, 9, 0.011f), (-52, -16, 0.014f), (45, -18, 0.013f), (-15, -34, 0.012f)];
                for (var i = 0; i < spots.Length; i++) AddDecal(m, head, circle, spots[i].SideDegrees, spots[i].UpDegrees, new(spots[i].Radius), i % 3 == 1 ? Coral : Red, lift: 0.005f);
                break;
            case Ailment.Cold: // a red nose with a drop, a scarf and a thermometer
                m.Ball(0, 0.182f, -0.222f, 0.040f, 0.035f, Red, sides: 10, rings: 7);
                m.Ball(0.012f, 0.196f, -0.250f, 0.010f, 0.008f, Lighten(Red, 0.75f), sides: 5, rings: 4);
                AddDecal(m, Platform.Ui.Outline.ParsePath("M 0 -1 Q 0.9 0.2 0.6 0.6 Q 0 1.2 -0.6 0.6 Q -0.9 0.2 0 -1 Z"), sideDegrees: 5, upDegrees: -16, new(0.010f, 0.018f), Water, lift: 0.030f);
                m.Lathe(0, -0.062f, 0, [(0.120f, 0), (0.178f, 0.025f), (0.186f, 0.055f), (0.150f, 0.092f)], Blue, sides: 14);
                m.PlaceGroup(Matrix4x4.CreateRotationZ(0.10f) * Matrix4x4.CreateTranslation(0, -0.030f, 0), static wrap => wrap.Lathe(0, 0, 0, [(0.176f, 0), (0.192f, 0.022f), (0.172f, 0.046f)], Lighten(Blue, 0.62f), sides: 14));
                m.PlaceGroup(Matrix4x4.CreateRotationZ(0.10f) * Matrix4x4.CreateTranslation(0.095f, -0.055f, -0.190f), static end =>
                {
                    end.Box(0, -0.175f, 0, 0.092f, 0.19f, 0.036f, Blue, bevel: 0.014f);
                    end.Box(0, -0.125f, 0, 0.094f, 0.030f, 0.040f, Lighten(Blue, 0.62f), bevel: 0.010f);
                    for (var i = -2; i <= 2; i++) end.Box(i * 0.018f, -0.205f, 0, 0.011f, 0.034f, 0.016f, Lighten(Blue, 0.62f), bevel: 0);
                });
                Thermometer(m);
                break;
            case Ailment.Sleepless: // bags under the eyes, a nightcap and a sleeping sheep
                foreach (var side in Sides) AddDecal(m, head, eyeBags, sideDegrees: side * 21, upDegrees: -13, new(0.042f, 0.020f), Hex(0xA58FC4), lift: 0.003f);
                PlaceHat(m, tilt: 0.34f, height: 0.300f, static cap =>
                {
                    cap.Lathe(0, 0, 0, [(0.222f, 0), (0.240f, 0.012f), (0.240f, 0.048f), (0.222f, 0.060f)], White, sides: 16);
                    cap.Lathe(0, 0.04f, 0, [(0.228f, 0), (0.205f, 0.075f), (0.130f, 0.150f), (0, 0.175f)], Violet, sides: 16);
                });
                var tip = CreateCloth(m, Violet, new(-0.14f, 0.24f, -0.16f), new(0.36f, 0.62f, 0.14f), cellSize: 0.030f);
                tip.CapsuleChain(blend: 0.010f, (0.000f, 0.435f, 0.020f, 0.110f), (0.110f, 0.482f, 0.010f, 0.098f), (0.215f, 0.455f, 0, 0.068f), (0.282f, 0.375f, -0.010f, 0.044f), (0.305f, 0.290f, -0.020f, 0.026f));
                tip.AddTo(m);
                m.Ball(0.305f, 0.275f, -0.02f, 0.050f, 0.050f, White, sides: 8, rings: 6);
                m.PlaceGroup(Matrix4x4.CreateScale(1.15f) * Matrix4x4.CreateTranslation(-0.165f, -0.075f, -0.150f), Sheep);
                break;
            case Ailment.Vertigo: // a ring of stars and a bird above the head
                for (var i = 0; i < 5; i++)
                {
                    var (sin, cos) = SinCos(0.15f + i * Tau / 5);
                    var at = Matrix4x4.CreateTranslation(cos * 0.300f, 0.475f + sin * 0.060f, sin * 0.28f);
                    if (i == 3) m.PlaceGroup(at, Bird);
                    else m.PlaceGroup(Matrix4x4.CreateRotationZ(i * 0.4f) * at, static star => star.Extrusion(0, 0, 0, CommonShapes.Scaled(CommonShapes.Star, 0.058f), 0.030f, Gold, bevel: 0.012f));
                }
                break;
            case Ailment.Earworm: // headphones, a worm and musical notes
                m.TippedForward(0, 0.235f, 0.02f, static band => band.Lathe(0, 0, 0, [(0.236f, 0), (0.250f, 0.010f), (0.250f, 0.034f), (0.236f, 0.044f)], Ink, sides: 16));
                foreach (var side in Sides)
                {
                    m.Ball(side * 0.232f, 0.195f, -0.005f, 0.058f, 0.085f, Ink, sides: 10, rings: 7);
                    m.Ball(side * 0.252f, 0.195f, -0.010f, 0.056f, 0.074f, Coral, sides: 10, rings: 7);
                }
                m.PlaceGroup(Matrix4x4.CreateTranslation(0.262f, 0.225f, -0.040f), static worm =>
                {
                    Vector3[] body = [new(0, -0.03f, 0), new(0.045f, 0.010f, -0.01f), new(0.052f, 0.065f, -0.015f), new(0.040f, 0.115f, -0.02f)];
                    for (var i = 1; i < body.Length; i++) Capsule(worm, body[i - 1], body[i], 0.028f, 0.028f, i % 2 == 0 ? Pink : Lighten(Pink, 0.25f));
                    worm.Ball(0.038f, 0.132f, -0.022f, 0.040f, 0.040f, Pink, sides: 9, rings: 6);
                    foreach (var side in Sides)
                    {
                        worm.Ball(0.036f + side * 0.016f, 0.142f, -0.056f, 0.012f, 0.014f, White, sides: 6, rings: 4);
                        worm.Ball(0.036f + side * 0.016f, 0.141f, -0.066f, 0.006f, 0.008f, Ink, sides: 5, rings: 4);
                    }
                    worm.Ball(0.036f, 0.118f, -0.058f, 0.012f, 0.010f, Lips, sides: 6, rings: 4);
                });
                foreach (var (x, y, radians) in (ReadOnlySpan<(float, float, float)>)[(-0.300f, 0.400f, 0.2f), (-0.345f, 0.285f, -0.2f)]) m.PlaceGroup(Matrix4x4.CreateRotationZ(radians) * Matrix4x4.CreateTranslation(x, y, -0.05f), Note);
                break;
            case Ailment.Fever: // an ice bag with a penguin on it, and a thermometer
                m.Ball(-0.01f, 0.448f, -0.055f, 0.150f, 0.062f, Blue, sides: 14, rings: 8);
                m.Ball(-0.07f, 0.470f, -0.120f, 0.030f, 0.014f, White, sides: 7, rings: 5);
                m.PlaceGroup(Matrix4x4.CreateScale(1.25f) * Matrix4x4.CreateTranslation(0, 0.500f, -0.050f), Penguin);
                Thermometer(m);
                break;
        }
    }

    static readonly Platform.Ui.Outline eyeBags = Platform.Ui.Outline.ParsePath("M -1 -0.5 Q 0 0.2 1 -0.5 Q 0.8 0.9 0 0.9 Q -0.8 0.9 -1 -0.5 Z");

    /// <summary>Adds a thermometer with a red line. Its outer end is blue, because a red one would make it look like a cigarette.</summary>
    static void Thermometer(ShapeBuilder m)
    {
        Vector3 mouth = new(0.030f, 0.118f, -0.205f), end = new(0.122f, 0.094f, -0.358f), toViewer = new(-0.0115f, 0.003f, -0.0075f);
        Capsule(m, mouth, end, 0.016f, 0.016f, White);
        Capsule(m, mouth + toViewer, Vector3.Lerp(mouth, end, 0.62f) + toViewer, 0.007f, 0.007f, Red);
        Capsule(m, Vector3.Lerp(mouth, end, 0.84f), end + (end - mouth) * 0.1f, 0.022f, 0.022f, Blue);
    }

    static void Tuft(ShapeBuilder m, float x, float y, float z, float radiusX, float radiusY, float angle) =>
        m.PlaceGroup(Matrix4x4.CreateRotationZ(angle) * Matrix4x4.CreateTranslation(x, y, z), part => part.Ball(0, 0, 0, radiusX, radiusY, FirstColourPlaceholder, sides: 8, rings: 5));

    static void Sheep(ShapeBuilder m)
    {
        for (var i = 0; i < 12; i++)
        {
            var (sin, cos) = SinCos(i * 2.4f);
            m.Ball(sin * 0.052f, 0.035f + i % 3 * 0.022f, cos * 0.048f, 0.036f, 0.034f, White, sides: 6, rings: 4);
        }
        m.Ball(0.005f, 0.052f, -0.078f, 0.036f, 0.040f, Hex(0x6E6478), sides: 8, rings: 6);
        m.Ball(0.005f, 0.092f, -0.070f, 0.034f, 0.020f, White, sides: 6, rings: 4);
        foreach (var side in Sides)
        {
            m.Ball(0.005f + side * 0.040f, 0.062f, -0.066f, 0.018f, 0.010f, Hex(0x6E6478), sides: 5, rings: 4);
            m.Box(0.005f + side * 0.014f, 0.054f, -0.114f, 0.014f, 0.005f, 0.006f, White, bevel: 0);
        }
    }

    static void Bird(ShapeBuilder m)
    {
        m.Ball(0, 0, 0, 0.052f, 0.048f, Sun, sides: 9, rings: 6);
        m.TippedForward(0.008f, -0.004f, -0.048f, static beak => beak.Lathe(0, 0, 0, [(0.014f, 0), (0, 0.030f)], Orange, sides: 6));
        foreach (var side in Sides)
        {
            m.Ball(side * 0.020f, 0.016f, -0.042f, 0.009f, 0.011f, Ink, sides: 5, rings: 4);
            Tuft(m, side * 0.060f, 0.014f, 0.01f, 0.034f, 0.016f, angle: side * 0.6f);
        }
    }

    static void Penguin(ShapeBuilder m)
    {
        m.Ball(0, 0.055f, 0, 0.050f, 0.064f, Navy, sides: 10, rings: 7);
        m.Ball(0, 0.046f, -0.016f, 0.040f, 0.050f, White, sides: 9, rings: 6);
        m.TippedForward(0, 0.070f, -0.046f, static beak => beak.Lathe(0, 0, 0, [(0.013f, 0), (0, 0.026f)], Orange, sides: 6));
        foreach (var side in Sides)
        {
            m.Ball(side * 0.017f, 0.086f, -0.042f, 0.008f, 0.010f, Ink, sides: 5, rings: 4);
            m.Ball(side * 0.022f, -0.004f, -0.038f, 0.022f, 0.010f, Orange, sides: 6, rings: 4);
            Tuft(m, side * 0.056f, 0.050f, 0, 0.014f, 0.036f, angle: side * 0.5f);
        }
    }

    static void Note(ShapeBuilder m)
    {
        m.Ball(0, 0, 0, 0.024f, 0.019f, Violet, sides: 7, rings: 5);
        m.Box(0.019f, 0, 0, 0.009f, 0.085f, 0.010f, Violet, bevel: 0);
        m.PlaceGroup(Matrix4x4.CreateRotationZ(-0.5f) * Matrix4x4.CreateTranslation(0.034f, 0.074f, 0), static flag => flag.Box(0, -0.012f, 0, 0.040f, 0.016f, 0.010f, Violet, bevel: 0));
    }
}
