using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>Faces, hair and hats, modelled about the neck. Hair takes the first colour, hats and glasses the second.</summary>
static class Heads
{
    public static readonly Shape Face = ShapeBuilder.Build(m =>
    {
        m.Ball(0, 0.205f, 0, 0.215f, 0.215f, First, 8, 5);
        foreach (var side in Sides)
        {
            // Little pyramids: half the triangles of balls, and nobody sees the difference on the map.
            m.Placed(Matrix4x4.CreateScale(0.72f, 1.15f, 1) * Matrix4x4.CreateTranslation(side * 0.078f, 0.20f, -0.188f), eye => eye.Lying(0, 0, 0, e => e.Lathe(0, 0, 0, [(0.046f, 0), (0, 0.034f)], Ink, 4)));
            m.Placed(0, 0, 0, side * -38, cheek => cheek.Lying(0, 0.135f, -0.182f, c => c.Lathe(0, 0, 0, [(0.034f, 0), (0, 0.022f)], Hex(0xFFC4B8) with { A = 0 }, 4)));
        }
    });

    /// <summary>The same face for pictures, where it is seen from near.</summary>
    public static readonly Shape FineFace = ShapeBuilder.Build(m =>
    {
        m.Ball(0, 0.205f, 0, 0.215f, 0.215f, First, 22, 13);
        foreach (var side in Sides)
        {
            m.Ball(side * 0.078f, 0.20f, -0.192f, 0.027f, 0.042f, Ink, 12, 8);
            m.Ball(side * 0.072f, 0.218f, -0.216f, 0.009f, 0.012f, White, 6, 4);
            m.Ball(side * 0.128f, 0.140f, -0.152f, 0.036f, 0.022f, Hex(0xFFB4A4) with { A = 0 }, 10, 6);
        }
        for (var i = -3; i <= 3; i++) m.Ball(i * 0.013f, 0.110f + i * i * 0.0016f, -0.194f + i * i * 0.0006f, 0.009f, 0.008f, Hex(0xA8503F), 6, 4);
    });

    public static readonly Shape[] Hairs = [.. Enum.GetValues<Hair>().Select(Make)];
    public static readonly Shape[] Wears = [.. Enum.GetValues<FaceWear>().Select(Make)];

    static Shape Make(Hair hair) => ShapeBuilder.Build(m =>
    {
        // A cap over the back of the head, tilted so that the face stays free.
        void Cap(float tilt = 0.42f) => m.Placed(Matrix4x4.CreateRotationX(tilt) * Matrix4x4.CreateTranslation(0, 0.215f, 0.012f), cap =>
            cap.Lathe(0, 0, 0, [(0.222f, -0.035f), (0.236f, 0.03f), (0.190f, 0.145f), (0, 0.236f)], First, 9));
        void Hat(float tilt, params ReadOnlySpan<(float, float)> profile)
        {
            var rim = profile.ToArray();
            m.Placed(Matrix4x4.CreateRotationX(tilt) * Matrix4x4.CreateTranslation(0, 0.215f, 0.012f), hat => hat.Lathe(0, 0, 0, rim, Second, 9, smooth: false));
        }

        switch (hair)
        {
            case Hair.Short:
                Cap();
                m.Ball(0.05f, 0.385f, -0.10f, 0.115f, 0.055f, First, 6, 3);
                break;
            case Hair.Parted:
                Cap();
                m.Ball(-0.08f, 0.375f, -0.115f, 0.105f, 0.060f, First, 6, 3);
                m.Ball(0.115f, 0.355f, -0.105f, 0.065f, 0.050f, First, 5, 3);
                break;
            case Hair.Bun:
                Cap();
                m.Ball(0, 0.465f, 0.06f, 0.100f, 0.090f, First, 6, 3);
                break;
            case Hair.Long:
                Cap();
                m.Ball(0, 0.13f, 0.095f, 0.200f, 0.23f, First, 7, 4);
                break;
            case Hair.Bob:
                Cap(0.3f);
                foreach (var side in Sides) m.Ball(side * 0.165f, 0.13f, 0.01f, 0.085f, 0.14f, First, 5, 3);
                m.Ball(0, 0.375f, -0.125f, 0.135f, 0.045f, First, 6, 3);
                break;
            case Hair.Ponytail:
                Cap();
                m.Ball(0, 0.34f, 0.235f, 0.075f, 0.070f, First, 5, 3);
                m.Ball(0, 0.19f, 0.275f, 0.080f, 0.155f, First, 5, 4);
                break;
            case Hair.Pigtails:
                Cap();
                foreach (var side in Sides)
                {
                    m.Ball(side * 0.235f, 0.31f, 0.05f, 0.035f, 0.035f, Second, 4, 2);
                    m.Ball(side * 0.285f, 0.215f, 0.05f, 0.070f, 0.105f, First, 5, 3);
                }
                break;
            case Hair.Curls:
                Cap(0.5f);
                m.Ball(0, 0.34f, 0.04f, 0.275f, 0.185f, First, 8, 4);
                break;
            case Hair.Spikes:
                Cap();
                for (var i = 0; i < 5; i++)
                    m.Lathe(-0.12f + i * 0.06f, 0.36f, -0.07f + i % 2 * 0.10f, [(0.070f, 0), (0, 0.15f)], First, 4);
                break;
            case Hair.Rim:
                foreach (var side in Sides) m.Ball(side * 0.175f, 0.19f, 0.055f, 0.075f, 0.105f, First, 6, 4);
                m.Ball(0, 0.17f, 0.095f, 0.185f, 0.125f, First, 8, 4);
                break;
            case Hair.Cap:
                Cap(0.6f);
                Hat(0.08f, (0.232f, 0.04f), (0.215f, 0.14f), (0.12f, 0.225f), (0, 0.245f));
                m.Box(0, 0.255f, -0.245f, 0.25f, 0.03f, 0.17f, Second, 0);
                break;
            case Hair.Beanie:
                Cap(0.6f);
                Hat(0.18f, (0.240f, 0.03f), (0.244f, 0.09f), (0.215f, 0.15f), (0.12f, 0.24f), (0, 0.265f));
                m.Ball(0, 0.49f, 0.05f, 0.060f, 0.055f, White, 5, 3);
                break;
            case Hair.Scarf:
                m.Placed(Matrix4x4.CreateRotationX(0.42f) * Matrix4x4.CreateTranslation(0, 0.21f, 0.012f), scarf =>
                    scarf.Lathe(0, 0, 0, [(0.224f, -0.035f), (0.238f, 0.04f), (0.190f, 0.150f), (0, 0.240f)], Second, 9));
                // Set back, so that it frames the face.
                m.Ball(0, 0.165f, 0.060f, 0.228f, 0.195f, Second, 8, 4);
                m.Ball(0, 0.03f, 0, 0.165f, 0.080f, Second, 7, 3);
                break;
            case Hair.NurseCap:
                Cap();
                m.Ball(0, 0.13f, 0.10f, 0.185f, 0.15f, First, 6, 3);
                m.Box(0, 0.385f, -0.03f, 0.25f, 0.085f, 0.13f, White, 0);
                m.Box(0, 0.405f, -0.097f, 0.045f, 0.045f, 0.01f, Second, 0);
                break;
            case Hair.SurgeonCap:
                Cap(0.75f);
                Hat(0.22f, (0.232f, 0.01f), (0.245f, 0.08f), (0.20f, 0.18f), (0, 0.235f));
                break;
            case Hair.Turban:
                Hat(0.16f, (0.225f, 0.00f), (0.275f, 0.07f), (0.265f, 0.15f), (0.15f, 0.25f), (0, 0.27f));
                m.Ball(0, 0.37f, -0.235f, 0.035f, 0.045f, Sun, 4, 2);
                break;
            case Hair.TopHat:
                Cap();
                Hat(0.06f, (0.300f, 0.085f), (0.300f, 0.110f), (0.175f, 0.110f), (0.190f, 0.350f), (0, 0.350f));
                m.Lathe(0, 0.335f, 0.018f, [(0.183f, 0), (0.186f, 0.055f)], Red, 9, smooth: false);
                break;
            case Hair.SunHat:
                m.Ball(0, 0.13f, 0.085f, 0.195f, 0.20f, First, 7, 4);
                Hat(0.12f, (0.360f, 0.055f), (0.360f, 0.080f), (0.215f, 0.105f), (0.185f, 0.205f), (0, 0.240f));
                break;
            case Hair.Crest:
                m.Placed(Matrix4x4.CreateRotationX(0.42f) * Matrix4x4.CreateTranslation(0, 0.21f, 0.008f), cap =>
                    cap.Lathe(0, 0, 0, [(0.224f, -0.035f), (0.234f, 0.03f), (0.188f, 0.14f), (0, 0.232f)], First, 9));
                foreach (var (y, z) in (ReadOnlySpan<(float, float)>)[(0.42f, -0.12f), (0.48f, 0.0f), (0.43f, 0.13f)]) m.Ball(0, y, z, 0.075f, 0.115f, Second, 6, 4);
                break;
        }
    });

    const float LensAngle = 22;

    static Shape Make(FaceWear wear) => ShapeBuilder.Build(m =>
    {
        switch (wear)
        {
            case FaceWear.Glasses:
                // Bent round the head: flat ones stood out beside it when seen from behind.
                foreach (var side in Sides)
                    m.Placed(0, 0, 0, side * -LensAngle, lens =>
                    {
                        lens.Plate(0, 0.235f, -0.228f, 0.125f, 0.022f, Second);
                        lens.Plate(0, 0.145f, -0.222f, 0.110f, 0.020f, Second);
                        foreach (var rim in Sides) lens.Plate(rim * 0.056f, 0.150f, -0.224f, 0.022f, 0.10f, Second);
                    });
                break;
            case FaceWear.SunGlasses:
                foreach (var side in Sides)
                    m.Placed(0, 0, 0, side * -LensAngle, lens =>
                    {
                        lens.Plate(0, 0.155f, -0.228f, 0.135f, 0.095f, Ink);
                        lens.Plate(0, 0.215f, -0.232f, 0.16f, 0.028f, Second);
                    });
                break;
            case FaceWear.Beard:
                m.Ball(0, 0.075f, -0.095f, 0.150f, 0.095f, First, 7, 4);
                break;
            case FaceWear.Moustache:
                foreach (var side in Sides) m.Ball(side * 0.052f, 0.115f, -0.200f, 0.062f, 0.030f, First, 4, 3);
                break;
            case FaceWear.Mask:
                m.Ball(0, 0.110f, -0.105f, 0.145f, 0.080f, Second, 7, 4);
                break;
        }
    });
}
