using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Models of hair, beards, hats, glasses and masks. Each head has two colours: one for its hair, and one that is mostly for hats and glasses.
/// </summary>
static class HairAndHats
{
    /// <summary>
    /// Returns the hair that is visible with an ailment. The nightcap of somebody who can't sleep hides all hair except what hangs out below it.
    /// </summary>
    public static Hair GetVisibleHair(Ailment ailment, Hair own) => ailment != Ailment.Sleepless ? own : own switch
    {
        Hair.Bun or Hair.Long or Hair.Bob or Hair.Curls or Hair.Ponytail or Hair.Pigtails or Hair.SunHat => Hair.Long,
        _ => Hair.BaldOnTop,
    };

    public static void AddHair(ShapeBuilder m, Hair hair)
    {
        // Adds a dome of hair that is tilted back so that it doesn't cover the face.
        void AddHairBase(float tilt = 0.42f) => m.PlaceGroup(Matrix4x4.CreateRotationX(tilt) * Matrix4x4.CreateTranslation(0, 0.215f, 0.012f), cap =>
            cap.Lathe(0, 0, 0, [(0.222f, -0.035f), (0.236f, 0.03f), (0.190f, 0.145f), (0, 0.236f)], FirstColourPlaceholder, sides: 9));
        void AddHat(float tilt, params ReadOnlySpan<(float, float)> profile)
        {
            var rim = profile.ToArray();
            m.PlaceGroup(Matrix4x4.CreateRotationX(tilt) * Matrix4x4.CreateTranslation(0, 0.215f, 0.012f), hat => hat.Lathe(0, 0, 0, rim, SecondColourPlaceholder, sides: 9, smooth: false));
        }

        switch (hair)
        {
            case Hair.Short:
                AddHairBase();
                m.Ball(0.05f, 0.385f, -0.10f, 0.115f, 0.055f, FirstColourPlaceholder, sides: 6, rings: 3);
                break;
            case Hair.Parted:
                AddHairBase();
                m.Ball(-0.08f, 0.375f, -0.115f, 0.105f, 0.060f, FirstColourPlaceholder, sides: 6, rings: 3);
                m.Ball(0.115f, 0.355f, -0.105f, 0.065f, 0.050f, FirstColourPlaceholder, sides: 5, rings: 3);
                break;
            case Hair.Bun:
                AddHairBase();
                m.Ball(0, 0.465f, 0.06f, 0.100f, 0.090f, FirstColourPlaceholder, sides: 6, rings: 3);
                break;
            case Hair.Long:
                AddHairBase();
                m.Ball(0, 0.13f, 0.095f, 0.200f, 0.23f, FirstColourPlaceholder, sides: 7, rings: 4);
                break;
            case Hair.Bob:
                AddHairBase(tilt: 0.3f);
                foreach (var side in Sides) m.Ball(side * 0.165f, 0.13f, 0.01f, 0.085f, 0.14f, FirstColourPlaceholder, sides: 5, rings: 3);
                m.Ball(0, 0.375f, -0.125f, 0.135f, 0.045f, FirstColourPlaceholder, sides: 6, rings: 3);
                break;
            case Hair.Ponytail:
                AddHairBase();
                m.Ball(0, 0.34f, 0.235f, 0.075f, 0.070f, FirstColourPlaceholder, sides: 5, rings: 3);
                m.Ball(0, 0.19f, 0.275f, 0.080f, 0.155f, FirstColourPlaceholder, sides: 5, rings: 4);
                break;
            case Hair.Pigtails:
                AddHairBase();
                foreach (var side in Sides)
                {
                    m.Ball(side * 0.235f, 0.31f, 0.05f, 0.035f, 0.035f, SecondColourPlaceholder, sides: 4, rings: 2);
                    m.Ball(side * 0.285f, 0.215f, 0.05f, 0.070f, 0.105f, FirstColourPlaceholder, sides: 5, rings: 3);
                }
                break;
            case Hair.Curls:
                AddHairBase(tilt: 0.5f);
                m.Ball(0, 0.34f, 0.04f, 0.275f, 0.185f, FirstColourPlaceholder, sides: 8, rings: 4);
                break;
            case Hair.Spikes:
                AddHairBase();
                for (var i = 0; i < 5; i++)
                    m.Lathe(-0.12f + i * 0.06f, 0.36f, -0.07f + i % 2 * 0.10f, [(0.070f, 0), (0, 0.15f)], FirstColourPlaceholder, sides: 4);
                break;
            case Hair.BaldOnTop:
                foreach (var side in Sides) m.Ball(side * 0.175f, 0.19f, 0.055f, 0.075f, 0.105f, FirstColourPlaceholder, sides: 6, rings: 4);
                m.Ball(0, 0.17f, 0.095f, 0.185f, 0.125f, FirstColourPlaceholder, sides: 8, rings: 4);
                break;
            case Hair.Cap:
                AddHairBase(tilt: 0.6f);
                AddHat(tilt: 0.26f, (0.234f, 0.04f), (0.217f, 0.14f), (0.12f, 0.225f), (0, 0.245f));
                m.RotatedX(0, 0.315f, -0.245f, degrees: 14, peak => peak.Box(0, 0, 0, 0.25f, 0.03f, 0.15f, SecondColourPlaceholder, bevel: 0));
                break;
            case Hair.Beanie:
                AddHairBase(tilt: 0.6f);
                AddHat(tilt: 0.18f, (0.240f, 0.03f), (0.244f, 0.09f), (0.215f, 0.15f), (0.12f, 0.24f), (0, 0.265f));
                m.Ball(0, 0.49f, 0.05f, 0.060f, 0.055f, White, sides: 5, rings: 3);
                break;
            case Hair.Scarf:
                m.PlaceGroup(Matrix4x4.CreateRotationX(0.42f) * Matrix4x4.CreateTranslation(0, 0.21f, 0.012f), scarf =>
                    scarf.Lathe(0, 0, 0, [(0.224f, -0.035f), (0.238f, 0.04f), (0.190f, 0.150f), (0, 0.240f)], SecondColourPlaceholder, sides: 9));
                // The scarf is set back so that it frames the face.
                m.Ball(0, 0.165f, 0.060f, 0.228f, 0.195f, SecondColourPlaceholder, sides: 8, rings: 4);
                m.Ball(0, 0.03f, 0, 0.165f, 0.080f, SecondColourPlaceholder, sides: 7, rings: 3);
                break;
            case Hair.NurseCap:
                AddHairBase();
                m.Ball(0, 0.13f, 0.10f, 0.185f, 0.15f, FirstColourPlaceholder, sides: 6, rings: 3);
                m.Box(0, 0.385f, -0.03f, 0.25f, 0.085f, 0.13f, White, bevel: 0);
                m.Box(0, 0.405f, -0.097f, 0.045f, 0.045f, 0.01f, SecondColourPlaceholder, bevel: 0);
                break;
            case Hair.SurgeonCap:
                AddHairBase(tilt: 0.75f);
                AddHat(tilt: 0.22f, (0.232f, 0.01f), (0.245f, 0.08f), (0.20f, 0.18f), (0, 0.235f));
                break;
            case Hair.Turban:
                AddHat(tilt: 0.16f, (0.225f, 0.00f), (0.275f, 0.07f), (0.265f, 0.15f), (0.15f, 0.25f), (0, 0.27f));
                m.Ball(0, 0.37f, -0.235f, 0.035f, 0.045f, Sun, sides: 4, rings: 2);
                break;
            case Hair.TopHat:
                AddHairBase();
                AddHat(tilt: 0.06f, (0.300f, 0.085f), (0.300f, 0.110f), (0.175f, 0.110f), (0.190f, 0.350f), (0, 0.350f));
                m.Lathe(0, 0.335f, 0.018f, [(0.183f, 0), (0.186f, 0.055f)], Red, sides: 9, smooth: false);
                break;
            case Hair.SunHat:
                m.Ball(0, 0.13f, 0.085f, 0.195f, 0.20f, FirstColourPlaceholder, sides: 7, rings: 4);
                AddHat(tilt: 0.12f, (0.360f, 0.055f), (0.360f, 0.080f), (0.215f, 0.105f), (0.185f, 0.205f), (0, 0.240f));
                break;
            case Hair.Crest:
                m.PlaceGroup(Matrix4x4.CreateRotationX(0.42f) * Matrix4x4.CreateTranslation(0, 0.21f, 0.008f), cap =>
                    cap.Lathe(0, 0, 0, [(0.224f, -0.035f), (0.234f, 0.03f), (0.188f, 0.14f), (0, 0.232f)], FirstColourPlaceholder, sides: 9));
                foreach (var (y, z) in (ReadOnlySpan<(float, float)>)[(0.42f, -0.12f), (0.48f, 0.0f), (0.43f, 0.13f)]) m.Ball(0, y, z, 0.075f, 0.115f, SecondColourPlaceholder, sides: 6, rings: 4);
                break;
        }
    }

    const float LensAngle = 22;

    public static void AddFaceWear(ShapeBuilder m, FaceWear wear)
    {
        switch (wear)
        {
            case FaceWear.Glasses:
                // The glasses are bent round the head, because flat ones would stick out beside it when seen from behind.
                foreach (var side in Sides)
                    m.PlaceGroup(0, 0, 0, degrees: side * -LensAngle, lens =>
                    {
                        lens.Plate(0, 0.235f, -0.228f, 0.125f, 0.022f, SecondColourPlaceholder);
                        lens.Plate(0, 0.145f, -0.222f, 0.110f, 0.020f, SecondColourPlaceholder);
                        foreach (var rim in Sides) lens.Plate(rim * 0.056f, 0.150f, -0.224f, 0.022f, 0.10f, SecondColourPlaceholder);
                    });
                break;
            case FaceWear.SunGlasses:
                foreach (var side in Sides)
                    m.PlaceGroup(0, 0, 0, degrees: side * -LensAngle, lens =>
                    {
                        lens.Plate(0, 0.155f, -0.228f, 0.135f, 0.095f, Ink);
                        lens.Plate(0, 0.215f, -0.232f, 0.16f, 0.028f, SecondColourPlaceholder);
                    });
                break;
            case FaceWear.Beard:
                m.Ball(0, 0.075f, -0.095f, 0.150f, 0.095f, FirstColourPlaceholder, sides: 7, rings: 4);
                break;
            case FaceWear.Moustache:
                foreach (var side in Sides) m.Ball(side * 0.052f, 0.115f, -0.200f, 0.062f, 0.030f, FirstColourPlaceholder, sides: 4, rings: 3);
                break;
            case FaceWear.Mask:
                m.Ball(0, 0.110f, -0.105f, 0.145f, 0.080f, SecondColourPlaceholder, sides: 7, rings: 4);
                break;
        }
    }
}
