using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.CloseUps;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

/// <summary>
/// The hair, hats, glasses, masks and beards of people in close-ups. The hairstyles are the same as in HairAndHats, but mostly made of locks. The
/// locks are few and broad, because many thin ones would look like string.
/// </summary>
static partial class CloseUpHair
{
    /// <summary>Returns the person's hairstyle, which some ailments change. For example, a nightcap replaces a top hat and presses spikes flat.</summary>
    internal static Hair GetVisibleHair(Subject subject) => subject.Ailment switch
    {
        Ailment.Sleepless or Ailment.Toothache or Ailment.Headache or Ailment.Fever => subject.Look.Head.Hair switch
        {
            Hair.Spikes or Hair.Crest or Hair.Cap or Hair.Beanie => Hair.Short,
            Hair.Curls when subject.Ailment == Ailment.Sleepless => Hair.Bob,
            Hair.Bun when subject.IsWoman => Hair.Long,
            Hair.TopHat or Hair.Turban => Hair.Parted,
            Hair.SunHat => Hair.Long,
            var own => own,
        },
        _ => subject.Look.Head.Hair,
    };

    internal static void MakeHair(ShapeBuilder m, Hair kind, Colour hairColour, Colour secondColour, bool isWoman, bool isBaby)
    {
        if (IsHat(kind))
        {
            AddHat(m, kind, hairColour, secondColour, isWoman);
            return;
        }
        var hair = CreateHair(m, hairColour, bottom: kind switch { Hair.Long => -0.17f, Hair.Ponytail or Hair.Pigtails or Hair.Bob => 0, _ => 0.05f }, top: kind is Hair.Bun or Hair.Crest ? 0.62f : 0.58f, cellSize: 0.029f);
        // A baby has a single curl instead of a rim of hair.
        if (isBaby && kind == Hair.BaldOnTop) AddSmoothChain(hair, (0.030f, 0.405f, -0.060f, 0.030f), (-0.010f, 0.450f, -0.080f, 0.030f), (-0.050f, 0.432f, -0.120f, 0.024f), (-0.035f, 0.395f, -0.145f, 0.014f), (-0.008f, 0.408f, -0.150f, 0.006f));
        else AddHairstyle(m, hair, kind, secondColour, isWoman);
        hair.AddTo(m);
    }

    static void AddHairstyle(ShapeBuilder m, SdfModel hair, Hair kind, Colour secondColour, bool isWoman)
    {
        if (kind is not (Hair.BaldOnTop or Hair.Crest)) AddHairBase(hair);
        switch (kind)
        {
            case Hair.Short:
                AddTempleHair(hair);
                // Short locks stand up at the front.
                for (var i = 0; i < 7; i++)
                {
                    var sideDegrees = (i - 3) * 15f;
                    AddHeadStrand(hair, (sideDegrees, 44 - MathF.Abs(i - 3) * 2.5f, 0.004f, 0.014f), (sideDegrees * 1.02f, 55, 0.026f, 0.029f), (sideDegrees * 1.06f + 5, 65, 0.048f, 0.029f), (sideDegrees * 1.12f + 16, 71, 0.066f + i % 2 * 0.016f, 0.008f));
                }
                break;
            case Hair.Parted:
                AddTempleHair(hair);
                SideParting(hair);
                break;
            case Hair.Bun:
                CombBack(hair, knotUpDegrees: 74);
                hair.Ellipsoid(new(0, 0.500f, 0.020f), new(0.084f, 0.074f, 0.074f), blend: 0.004f);
                // The bun is wound like a snail's shell.
                for (var i = 0; i < 12; i++)
                {
                    static (float, float, float, float) GetCoilPoint(int i)
                    {
                        var (sin, cos) = MathF.SinCos(i * 0.72f - 2.2f);
                        var radius = 0.066f - i * 0.0045f;
                        return (sin * radius, 0.502f + cos * radius * 0.86f, -0.024f - i * 0.0042f, 0.027f - i * 0.0008f);
                    }
                    hair.CapsuleChain(blend: 0.003f, GetCoilPoint(i), GetCoilPoint(i + 1));
                }
                // A pin holds the bun.
                Capsule(m, new(-0.112f, 0.462f, -0.030f), new(0.116f, 0.552f, -0.020f), 0.008f, 0.008f, Coral);
                m.Ball(0.116f, 0.552f, -0.020f, 0.017f, 0.017f, Coral, sides: 6, rings: 4);
                // One strand has come loose.
                AddSmoothChain(hair, (0.196f, 0.310f, -0.050f, 0.018f), (0.212f, 0.240f, -0.066f, 0.018f), (0.204f, 0.170f, -0.076f, 0.013f), (0.214f, 0.122f, -0.080f, 0.004f));
                break;
            case Hair.Long:
                MiddleParting(hair);
                FrontStrands(hair);
                break;
            case Hair.Bob:
                hair.Ellipsoid(new(0, 0.190f, 0.080f), new(0.206f, 0.140f, 0.070f), blend: 0.03f);
                for (var i = -3; i <= 3; i++)
                    AddHeadStrand(hair, (i * 10, 78, 0.014f, 0.028f), (i * 14, 58, 0.024f, 0.030f), (i * 15.5f, 38, 0.018f, 0.026f), (i * 16.5f + 3, 25 - i * i * 0.5f, 0.006f, 0.010f));
                foreach (var side in Sides)
                {
                    AddSmoothChain(hair, (side * 0.190f, 0.300f, -0.040f, 0.028f), (side * 0.212f, 0.210f, -0.050f, 0.034f), (side * 0.204f, 0.120f, -0.060f, 0.034f), (side * 0.172f, 0.062f, -0.080f, 0.022f), (side * 0.140f, 0.052f, -0.096f, 0.006f));
                    AddSmoothChain(hair, (side * 0.200f, 0.300f, 0.010f, 0.032f), (side * 0.234f, 0.200f, 0.000f, 0.038f), (side * 0.230f, 0.110f, -0.010f, 0.040f), (side * 0.196f, 0.040f, -0.030f, 0.026f), (side * 0.160f, 0.026f, -0.046f, 0.008f));
                }
                break;
            case Hair.Ponytail:
                AddTempleHair(hair);
                CombBack(hair, knotUpDegrees: 66, knotSideDegrees: 26);
                // The ribbon and the ponytail are high and to one side, so that they can be seen from the front.
                m.Ball(0.152f, 0.444f, 0.052f, 0.048f, 0.048f, Coral, sides: 8, rings: 5);
                AddSmoothChain(hair, (0.146f, 0.458f, 0.070f, 0.030f), (0.206f, 0.486f, 0.060f, 0.044f), (0.266f, 0.420f, 0.050f, 0.046f), (0.284f, 0.310f, 0.040f, 0.045f), (0.272f, 0.220f, 0.040f, 0.034f), (0.286f, 0.150f, 0.040f, 0.018f), (0.312f, 0.106f, 0.040f, 0.004f));
                AddSmoothChain(hair, (0.156f, 0.440f, 0.050f, 0.024f), (0.214f, 0.440f, 0.020f, 0.034f), (0.240f, 0.350f, 0.010f, 0.038f), (0.248f, 0.260f, 0.012f, 0.026f), (0.262f, 0.200f, 0.030f, 0.010f));
                break;
            case Hair.Pigtails:
                MiddleParting(hair);
                foreach (var side in Sides)
                {
                    m.Ball(side * 0.232f, 0.318f, 0.010f, 0.034f, 0.036f, SecondColourPlaceholder, sides: 8, rings: 5);
                    AddSmoothChain(hair, (side * 0.236f, 0.320f, 0.030f, 0.028f), (side * 0.272f, 0.306f, 0.020f, 0.042f), (side * 0.292f, 0.230f, 0.010f, 0.044f), (side * 0.280f, 0.160f, 0.010f, 0.032f), (side * 0.290f, 0.110f, 0.010f, 0.016f), (side * 0.314f, 0.084f, 0.010f, 0.004f));
                    AddSmoothChain(hair, (side * 0.238f, 0.300f, 0.010f, 0.020f), (side * 0.254f, 0.262f, -0.014f, 0.030f), (side * 0.256f, 0.195f, -0.018f, 0.028f), (side * 0.246f, 0.140f, -0.010f, 0.014f), (side * 0.256f, 0.106f, -0.010f, 0.004f));
                }
                break;
            case Hair.Curls:
                hair.Ellipsoid(new(0, 0.290f, 0.050f), new(0.252f, 0.208f, 0.205f), blend: 0);
                Curls(hair, count: isWoman ? 150 : 115, coverage: isWoman ? 1.55f : 1.25f, size: 0.036f);
                break;
            case Hair.Spikes:
                AddTempleHair(hair);
                Spikes(hair);
                break;
            case Hair.BaldOnTop:
                hair.Ellipsoid(new(0, 0.200f, 0.110f), new(0.200f, 0.130f, 0.060f), blend: 0.02f);
                foreach (var side in Sides)
                    foreach (var (y, outwards, upwards) in (ReadOnlySpan<(float, float, float)>)[(0.300f, 0.034f, 0.026f), (0.252f, 0.046f, 0.012f), (0.205f, 0.046f, -0.006f), (0.160f, 0.034f, -0.022f)])
                        hair.CapsuleChain(blend: 0.006f, (side * 0.196f, y, 0.040f, 0.034f), (side * (0.206f + outwards * 0.6f), y + upwards * 0.5f, 0.028f, 0.028f), (side * (0.206f + outwards), y + upwards, 0.016f, 0.008f));
                // Three hairs are left on top.
                foreach (var x in (ReadOnlySpan<float>)[-0.03f, 0, 0.03f]) Capsule(m, new(x, 0.400f, 0), new(x * 2.1f + 0.006f, 0.470f, 0), 0.012f, 0.008f, FirstColourPlaceholder);
                break;
            case Hair.Crest:
                // The sides are cropped.
                hair.Ellipsoid(new(0, 0.272f, 0.050f), new(0.215f, 0.170f, 0.212f), blend: 0);
                var crest = CreateHair(m, secondColour, bottom: 0.25f, top: 0.62f);
                for (var i = 0; i < 6; i++)
                {
                    var (sin, cos) = MathF.SinCos(-0.92f + i * 0.34f);
                    float GetHeight(float distance) => Faces.HeadCentre + cos * distance;
                    crest.CapsuleChain(blend: 0.008f, (0, GetHeight(0.180f), sin * 0.200f, 0.046f), (i % 2 * 0.016f - 0.008f, GetHeight(0.270f), sin * 0.270f, 0.040f), (0.012f, GetHeight(0.345f), sin * 0.330f, 0.022f), (0.026f, GetHeight(0.392f), sin * 0.350f, 0.004f));
                }
                crest.AddTo(m);
                break;
        }
    }

    /// <summary>Adds a smooth base under the rest of the hair.</summary>
    static void AddHairBase(SdfModel hair) => hair.Ellipsoid(new(0, 0.286f, 0.042f), new(0.222f, 0.184f, 0.218f), blend: 0);

    static void AddTempleHair(SdfModel hair)
    {
        foreach (var side in Sides)
        {
            AddHeadStrand(hair, (side * 64, 44, 0.006f, 0.022f), (side * 74, 26, 0.006f, 0.022f), (side * 76, 6, 0.002f, 0.006f));
            AddHeadStrand(hair, (side * 80, 50, 0.008f, 0.026f), (side * 90, 26, 0.010f, 0.026f), (side * 94, 2, 0.006f, 0.014f));
        }
    }

    /// <summary>Adds hair that is parted on the viewer's right.</summary>
    static void SideParting(SdfModel hair)
    {
        AddHeadStrand(hair, (36, 72, 0.010f, 0.018f), (-4, 80, 0.018f, 0.034f), (-62, 58, 0.022f, 0.036f), (-84, 24, 0.014f, 0.018f));
        AddHeadStrand(hair, (36, 66, 0.010f, 0.016f), (2, 63, 0.044f, 0.036f), (-44, 50, 0.038f, 0.038f), (-76, 26, 0.012f, 0.010f));
        AddHeadStrand(hair, (34, 60, 0.010f, 0.015f), (6, 53, 0.046f, 0.032f), (-28, 44, 0.038f, 0.031f), (-60, 29, 0.010f, 0.006f));
        AddHeadStrand(hair, (33, 54, 0.008f, 0.012f), (14, 48, 0.026f, 0.022f), (-8, 42, 0.022f, 0.020f), (-34, 33, 0.006f, 0.005f));
        AddHeadStrand(hair, (42, 60, 0.004f, 0.014f), (54, 46, 0.010f, 0.022f), (66, 28, 0.008f, 0.016f), (70, 14, 0.004f, 0.005f));
        AddHeadStrand(hair, (42, 70, 0.006f, 0.016f), (64, 54, 0.014f, 0.028f), (82, 26, 0.014f, 0.022f), (88, 8, 0.010f, 0.010f));
    }

    static void MiddleParting(SdfModel hair)
    {
        foreach (var side in Sides)
        {
            AddHeadStrand(hair, (side * 3, 82, 0.010f, 0.020f), (side * 42, 70, 0.022f, 0.036f), (side * 74, 44, 0.022f, 0.034f), (side * 86, 14, 0.016f, 0.022f));
            AddHeadStrand(hair, (side * 3, 72, 0.010f, 0.018f), (side * 27, 61, 0.024f, 0.034f), (side * 56, 41, 0.022f, 0.030f), (side * 74, 14, 0.010f, 0.012f));
            AddHeadStrand(hair, (side * 3, 62, 0.010f, 0.016f), (side * 18, 52, 0.022f, 0.027f), (side * 41, 37, 0.018f, 0.024f), (side * 62, 14, 0.004f, 0.006f));
        }
    }

    /// <summary>Adds hair that is combed back towards a knot.</summary>
    static void CombBack(SdfModel hair, float knotUpDegrees, float knotSideDegrees = 0)
    {
        for (var i = -4; i <= 4; i++)
        {
            var startDegrees = 45 - i * i * 1.5f;
            AddHeadStrand(hair, (i * 18, startDegrees, 0.002f, 0.014f), (i * 17 + knotSideDegrees * 0.2f, float.Lerp(startDegrees, knotUpDegrees, 0.45f), 0.018f, 0.026f), (i * 11 + knotSideDegrees * 0.7f, knotUpDegrees, 0.018f, 0.024f));
        }
    }

    /// <param name="coverage">How far down the head the curls reach, from 0 (the top) to 2 (the bottom).</param>
    internal static void Curls(SdfModel hair, int count, float coverage, float size = 0.026f)
    {
        for (var i = 0; i < count; i++)
        {
            // Equal steps in height and rotations by the golden angle spread the curls evenly.
            var up = 1 - i * coverage / count;
            var (sin, cos) = MathF.SinCos(i * 2.39996f);
            var ringRadius = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            var at = new Vector3(ringRadius * sin * 0.268f, 0.290f + up * 0.228f, 0.030f + ringRadius * cos * 0.240f);
            if (at.Z > 0.10f || at.Z < -0.05f && at.Y < 0.362f) continue;
            hair.Ellipsoid(at, new(size + i % 3 * 0.004f), blend: 0.006f);
        }
        for (var i = -6; i <= 6; i++) AddHeadStrand(hair, (i * 11, 46 - i * i * 0.55f, 0.006f, 0.022f), (i * 11 + 3, 50 - i * i * 0.55f, 0.010f, 0.020f), (i * 11, 63 - i * i * 0.55f, 0.012f, 0.026f));
    }

    internal static void Spikes(SdfModel hair)
    {
        for (var i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos((i - 4) * 0.36f);
            var length = 0.300f + i % 2 * 0.030f;
            hair.CapsuleChain(blend: 0.006f, (sin * 0.170f, 0.250f + cos * 0.150f, -0.040f, 0.050f), (sin * 0.230f, 0.250f + cos * 0.215f, -0.060f, 0.034f), (sin * length + 0.014f, 0.250f + cos * length, -0.060f, 0.004f));
        }
        // The fringe is unruly.
        for (var i = 0; i < 6; i++) AddHeadStrand(hair, ((i - 2.5f) * 18 + 8, 62, 0.012f, 0.030f), ((i - 2.5f) * 20, 44, 0.014f, 0.024f), ((i - 2.5f) * 22 - 7, 29 + i % 2 * 5, 0.004f, 0.004f));
    }

    internal static bool IsLong(Hair hair) => hair is Hair.Long or Hair.SunHat;

    /// <summary>
    /// Makes the long hair that falls behind the shoulders. It is a separate part because it would hang in front of the chest like a beard if it
    /// were drawn together with the head.
    /// </summary>
    internal static void MakeHairBehindShoulders(ShapeBuilder m, Colour hairColour)
    {
        var hair = CreateHair(m, Darken(hairColour, 0.10f), bottom: -0.26f, shine: 0, cellSize: 0.050f);
        for (var i = -3; i <= 3; i++)
            hair.CapsuleChain(blend: 0.012f, (i * 0.050f, 0.300f, 0.080f, 0.060f), (i * 0.064f, 0.060f, 0.070f, 0.062f), (i * 0.066f, -0.110f, 0.070f, 0.048f), (i * 0.070f, -0.190f + i * i * 0.006f, 0.070f, 0.012f));
        hair.AddTo(m);
    }

    /// <summary>Adds strands that come forward and end above the chest.</summary>
    static void FrontStrands(SdfModel hair)
    {
        foreach (var side in Sides)
        {
            AddSmoothChain(hair, (side * 0.186f, 0.320f, -0.020f, 0.030f), (side * 0.212f, 0.230f, -0.030f, 0.036f), (side * 0.214f, 0.110f, -0.036f, 0.036f), (side * 0.194f, 0.010f, -0.050f, 0.034f), (side * 0.196f, -0.050f, -0.056f, 0.026f), (side * 0.186f, -0.096f, -0.060f, 0.015f), (side * 0.160f, -0.130f, -0.064f, 0.004f));
            AddSmoothChain(hair, (side * 0.196f, 0.310f, 0.020f, 0.034f), (side * 0.242f, 0.200f, 0.016f, 0.040f), (side * 0.252f, 0.070f, 0.010f, 0.040f), (side * 0.234f, -0.020f, -0.010f, 0.035f), (side * 0.240f, -0.072f, -0.020f, 0.024f), (side * 0.260f, -0.112f, -0.024f, 0.012f), (side * 0.286f, -0.134f, -0.026f, 0.004f));
        }
    }
}
