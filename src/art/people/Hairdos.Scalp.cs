using System.Numerics;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;

namespace Wendmoor.Art;

// What hairdos have in common.
static partial class Hairdos
{
    /// <summary>Leaves the face free, with a hairline as round as the head.</summary>
    internal static void Scalp(ShapeBuilder m) => m.Ball(0, 0.248f, 0.036f, 0.228f, 0.228f, First, 17, 13);

    internal static void Lock(ShapeBuilder m, float x, float y, float z, float wide, float high, float turned, float deep = 0.6f) =>
        m.Placed(Matrix4x4.CreateScale(1, 1, deep) * Matrix4x4.CreateRotationZ(turned) * Matrix4x4.CreateTranslation(x, y, z), part => part.Ball(0, 0, 0, wide, high, First, 8, 5));

    internal static void Curls(ShapeBuilder m)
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

    internal static void Spikes(ShapeBuilder m)
    {
        Scalp(m);
        for (var i = 0; i < 9; i++)
            m.Placed(Matrix4x4.CreateRotationZ((i - 4) * -0.20f) * Matrix4x4.CreateRotationX(i % 2 * 0.35f - 0.35f) * Matrix4x4.CreateTranslation((i - 4) * 0.040f, 0.385f - MathF.Abs(i - 4) * 0.010f, -0.06f + i % 2 * 0.06f),
                static spike => spike.Lathe(0, 0, 0, [(0.060f, 0), (0.034f, 0.07f), (0, 0.125f)], First, 5));
    }
}
