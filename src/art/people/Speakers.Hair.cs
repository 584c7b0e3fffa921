using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// Hair, beards and hats.
public static partial class Speakers
{
    /// <summary>Leaves the face free, with a hairline as round as the head.</summary>
    static void Scalp(ShapeBuilder m) => m.Ball(0, 0.248f, 0.036f, 0.228f, 0.228f, First, 17, 13);

    static void Lock(ShapeBuilder m, float x, float y, float z, float wide, float high, float turned, float deep = 0.6f) =>
        m.Placed(Matrix4x4.CreateScale(1, 1, deep) * Matrix4x4.CreateRotationZ(turned) * Matrix4x4.CreateTranslation(x, y, z), part => part.Ball(0, 0, 0, wide, high, First, 8, 5));

    static void EmmasHair(ShapeBuilder m)
    {
        Scalp(m);
        foreach (var side in Sides)
        {
            Lock(m, side * 0.190f, 0.170f, 0.010f, 0.058f, 0.150f, side * 0.08f, 1.2f);
            Lock(m, side * 0.205f, 0.070f, -0.005f, 0.050f, 0.080f, side * 0.55f, 1.2f);
        }
        m.Ball(0, 0.165f, 0.090f, 0.200f, 0.160f, First, 9, 5);
        // Parted at one side, in strands.
        Lock(m, -0.098f, 0.338f, -0.142f, 0.118f, 0.034f, 0.62f);
        Lock(m, -0.068f, 0.366f, -0.140f, 0.125f, 0.036f, 0.42f);
        Lock(m, -0.030f, 0.392f, -0.132f, 0.110f, 0.034f, 0.20f);
        Lock(m, 0.098f, 0.372f, -0.128f, 0.092f, 0.034f, -0.50f);
        Lock(m, 0.128f, 0.338f, -0.122f, 0.084f, 0.032f, -0.78f);
        m.Placed(Matrix4x4.CreateRotationX(0.12f) * Matrix4x4.CreateTranslation(0, 0.432f, -0.030f), static cap =>
        {
            cap.Box(0, -0.012f, 0.02f, 0.27f, 0.110f, 0.15f, White, 0.040f);
            cap.Box(0, -0.034f, 0.02f, 0.300f, 0.040f, 0.175f, Pale(Blue, 0.45f), 0.014f);
            cap.Box(0, 0.024f, -0.060f, 0.020f, 0.058f, 0.010f, Red, 0);
            cap.Box(0, 0.043f, -0.060f, 0.058f, 0.020f, 0.010f, Red, 0);
        });
    }

    static void WisesBeard(ShapeBuilder m)
    {
        foreach (var side in Sides)
        {
            Lock(m, side * 0.195f, 0.215f, 0.050f, 0.060f, 0.100f, 0, 1.5f);
            m.Placed(Matrix4x4.CreateRotationZ(side * -0.30f) * Matrix4x4.CreateTranslation(side * 0.048f, 0.148f, -0.214f), static half => half.Ball(0, 0, 0, 0.056f, 0.024f, White, 7, 4));
            m.Ball(side * 0.150f, 0.085f, -0.075f, 0.072f, 0.095f, White, 7, 5);
            m.Ball(side * 0.085f, 0.035f, -0.125f, 0.085f, 0.075f, White, 7, 5);
            Lay(m, ring, side * 21, 2, new(0.070f, 0.070f), Gold, 0.024f);
        }
        m.Ball(0, 0.150f, 0.100f, 0.185f, 0.130f, White, 9, 5);
        m.Ball(0, 0.005f, -0.135f, 0.085f, 0.085f, White, 7, 5);
        m.Box(0, 0.212f, -0.236f, 0.036f, 0.010f, 0.008f, Gold, 0);
        // Three hairs are left.
        foreach (var (x, turned) in (ReadOnlySpan<(float, float)>)[(-0.03f, 0.5f), (0, 0.05f), (0.03f, -0.45f)])
            m.Placed(Matrix4x4.CreateRotationZ(turned) * Matrix4x4.CreateTranslation(x, 0.415f, 0), static hair => hair.Lathe(0, 0, 0, [(0.006f, 0), (0.004f, 0.05f), (0, 0.065f)], White, 3));
    }

    static void Curls(ShapeBuilder m)
    {
        Scalp(m);
        for (var i = 0; i < 46; i++)
        {
            // Evenly over the upper half of a ball.
            var (up, turn) = (1 - i / 46f * 1.05f, i * 2.39996f);
            var (sin, cos) = MathF.SinCos(turn);
            var flat = MathF.Sqrt(MathF.Max(0, 1 - up * up));
            var at = new Vector3(flat * sin * 0.225f, 0.265f + up * 0.195f, 0.030f + flat * cos * 0.215f);
            if (at.Z < -0.10f && at.Y < 0.375f) continue;
            m.Ball(at.X, at.Y, at.Z, 0.060f, 0.056f, First, 5, 3);
        }
    }

    static void Pigtails(ShapeBuilder m)
    {
        Scalp(m);
        Lock(m, -0.075f, 0.370f, -0.130f, 0.125f, 0.046f, 0.42f);
        Lock(m, 0.085f, 0.370f, -0.130f, 0.115f, 0.046f, -0.42f);
        foreach (var side in Sides)
        {
            m.Ball(side * 0.232f, 0.330f, 0.03f, 0.040f, 0.040f, Coral, 6, 4);
            m.Ball(side * 0.285f, 0.300f, 0.03f, 0.070f, 0.070f, First, 8, 5);
            m.Ball(side * 0.300f, 0.215f, 0.03f, 0.055f, 0.075f, First, 8, 5);
        }
    }

    static void Quiff(ShapeBuilder m)
    {
        Scalp(m);
        Lock(m, -0.02f, 0.435f, -0.110f, 0.150f, 0.062f, 0.20f, 1);
        Lock(m, 0.075f, 0.460f, -0.080f, 0.105f, 0.058f, 0.45f, 1);
        foreach (var side in Sides) Lock(m, side * 0.205f, 0.240f, 0, 0.028f, 0.090f, 0, 1.6f);
    }

    static void Spikes(ShapeBuilder m)
    {
        Scalp(m);
        for (var i = 0; i < 9; i++)
            m.Placed(Matrix4x4.CreateRotationZ((i - 4) * -0.20f) * Matrix4x4.CreateRotationX(i % 2 * 0.35f - 0.35f) * Matrix4x4.CreateTranslation((i - 4) * 0.040f, 0.385f - MathF.Abs(i - 4) * 0.010f, -0.06f + i % 2 * 0.06f),
                static spike => spike.Lathe(0, 0, 0, [(0.060f, 0), (0.034f, 0.07f), (0, 0.125f)], First, 5));
    }

    static void DriversCap(ShapeBuilder m)
    {
        Scalp(m);
        m.Placed(Matrix4x4.CreateRotationX(0.16f) * Matrix4x4.CreateTranslation(0, 0.300f, 0.010f), static cap =>
        {
            cap.Lathe(0, 0, 0, [(0.222f, 0), (0.226f, 0.055f), (0.255f, 0.115f), (0.235f, 0.155f), (0, 0.175f)], Orange, 11);
            cap.Lathe(0, 0.004f, 0, [(0.227f, 0), (0.230f, 0.045f)], Deep(Orange, 0.5f), 11);
            cap.Placed(Matrix4x4.CreateScale(1, 1, 0.75f) * Matrix4x4.CreateRotationX(-0.12f) * Matrix4x4.CreateTranslation(0, 0.006f, -0.150f), static peak => peak.Ball(0, 0, 0, 0.175f, 0.018f, Deep(Orange, 0.5f), 10, 3));
            cap.Box(0, 0.066f, -0.245f, 0.05f, 0.05f, 0.01f, White, 0);
            cap.Box(0, 0.076f, -0.252f, 0.012f, 0.030f, 0.01f, Red, 0);
            cap.Box(0, 0.085f, -0.252f, 0.030f, 0.012f, 0.01f, Red, 0);
        });
    }
}
