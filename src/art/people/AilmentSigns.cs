using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static System.MathF;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The visible signs of ailments on people's heads, and the movements that ailments cause.</summary>
public static class AilmentSigns
{
    static readonly Dictionary<string, Ailment> byRoom = new()
    {
        ["BlueDoc"] = Ailment.Headache,
        ["YellowDoc"] = Ailment.Hiccups,
        ["GreenDoc"] = Ailment.Dizziness,
        ["WhiteDoc"] = Ailment.Toothache,
        ["SunnyDoc"] = Ailment.Rash,
        ["RedDoc"] = Ailment.Cold,
        ["PinkDoc"] = Ailment.Sleepless,
        ["SkyDoc"] = Ailment.Vertigo,
        ["PurpleDoc"] = Ailment.Earworm,
    };

    /// <summary>Returns the ailment that is cured in the doctor's room with this tag, or <see cref="Ailment.None"/> if there is no such room.</summary>
    public static Ailment GetAilmentForRoom(string roomTag) => byRoom.GetValueOrDefault(roomTag);

    static readonly Colour Bandage = Hex(0xFFF6E8), PaleGreenSkin = Hex(0xB4DC84) with { A = 0 }, SoreSkin = Hex(0xFF7F76) with { A = 0 }, EyeShadow = Hex(0x9C8BC4) with { A = 0 };

    /// <summary>Adds the visible signs of an ailment to a head, in less detail if the person is seen from far away.</summary>
    internal static void AddSigns(ShapeBuilder m, Ailment ailment)
    {
        var hasFineDetail = PersonParts.HasFineDetail(m);
        void AddBall(ShapeBuilder m, float x, float y, float z, float radius, float halfHeight, Colour colour, int sides, int rings) =>
            m.Ball(x, y, z, radius, halfHeight, colour, hasFineDetail ? sides : 5, hasFineDetail ? rings : 2);
        switch (ailment)
        {
            case Ailment.Headache: // caused by a hat that is too small
                HeadBand(m, degrees: 16, 0.05f, 0.245f, 0.062f, Bandage);
                m.PlaceGroup(Matrix4x4.CreateRotationZ(-0.30f) * Matrix4x4.CreateTranslation(0.05f, 0.425f, -0.02f), hat =>
                {
                    hat.Lathe(0, 0, 0, hasFineDetail ? [(0.115f, 0), (0.115f, 0.020f), (0.066f, 0.022f), (0.074f, 0.135f), (0, 0.135f)] : [(0.115f, 0), (0.066f, 0.022f), (0.074f, 0.135f), (0, 0.135f)], Navy, hasFineDetail ? 8 : 6, smooth: false);
                    hat.Lathe(0, 0.022f, 0, [(0.072f, 0), (0.074f, 0.034f)], Red, hasFineDetail ? 8 : 6, smooth: false);
                });
                break;
            case Ailment.Hiccups: // caused by a grasshopper that sits on the head
                m.PlaceGroup(Matrix4x4.CreateRotationY(0.5f) * Matrix4x4.CreateTranslation(0, 0.47f, -0.02f), hopper =>
                {
                    hopper.PlaceGroup(Matrix4x4.CreateScale(1, 1, 1.9f), body => AddBall(body, 0, 0, 0, 0.052f, 0.050f, Grass, sides: 6, rings: 4));
                    AddBall(hopper, 0, 0.045f, -0.095f, 0.046f, 0.046f, Grass, sides: 6, rings: 4);
                    foreach (var side in Sides)
                    {
                        hopper.Ball(side * 0.030f, 0.070f, -0.120f, 0.018f, 0.020f, Ink, hasFineDetail ? 4 : 3, hasFineDetail ? 3 : 2);
                        hopper.PlaceGroup(Matrix4x4.CreateRotationX(0.6f) * Matrix4x4.CreateTranslation(side * 0.06f, -0.03f, 0.05f), leg => leg.Box(0, 0, 0, 0.022f, 0.13f, 0.028f, GrassDark, bevel: 0));
                    }
                });
                break;
            case Ailment.Dizziness:
                Faces.AddOval(m, sideDegrees: 0, upDegrees: -10, 0.050f, 0.030f, PaleGreenSkin, sides: 8, lift: 0.002f);
                foreach (var side in Sides) Faces.AddOval(m, sideDegrees: side * 38, upDegrees: -19, 0.052f, 0.036f, PaleGreenSkin, sides: 7, lift: 0.003f);
                break;
            case Ailment.Toothache: // a cloth round the chin and the top of the head, where it is tied
                m.TippedForward(0, 0.225f, 0.04f, cloth => cloth.Lathe(0, 0, 0, hasFineDetail ? [(0.246f, 0), (0.252f, 0.045f), (0.240f, 0.09f)] : [(0.251f, 0), (0.247f, 0.09f)], Bandage, sides: 10));
                foreach (var side in Sides) m.PlaceGroup(Matrix4x4.CreateRotationZ(side * -0.7f) * Matrix4x4.CreateTranslation(side * 0.02f, 0.465f, -0.01f), ear => AddBall(ear, 0, 0.055f, 0, 0.034f, 0.070f, Bandage, sides: 5, rings: 3));
                m.Ball(0.125f, 0.115f, -0.110f, 0.080f, 0.075f, Hex(0xFFC2B4) with { A = 0 }, hasFineDetail ? 7 : 6, hasFineDetail ? 5 : 3);
                break;
            case Ailment.Rash:
                foreach (var (sideDegrees, upDegrees, size) in (ReadOnlySpan<(float, float, float)>)[(-44, 2, 0.020f), (-34, -26, 0.024f), (0, 25, 0.022f), (-12, -10, 0.015f), (37, -25, 0.018f), (45, -2, 0.025f), (14, -32, 0.018f), (30, 27, 0.017f)])
                    Faces.AddOval(m, sideDegrees, upDegrees, size, size, Red, sides: 5, lift: 0.004f);
                break;
            case Ailment.Cold: // nose, scarf and thermometer
                AddBall(m, 0, 0.185f, -0.215f, 0.036f, 0.033f, Red, sides: 7, rings: 4);
                m.Lathe(0, -0.035f, 0, [(0.150f, 0), (0.178f, 0.035f), (0.140f, 0.075f)], Blue, hasFineDetail ? 9 : 7);
                m.Box(0.09f, -0.20f, -0.165f, 0.075f, 0.20f, 0.035f, Blue, bevel: 0);
                Thermometer(m);
                break;
            case Ailment.Sleepless:
                foreach (var side in Sides) Faces.AddOval(m, sideDegrees: side * 21, upDegrees: -8, 0.052f, 0.036f, EyeShadow, sides: 7, lift: 0);
                // A nightcap with its tip hanging to one side.
                m.PlaceGroup(Matrix4x4.CreateRotationX(0.45f) * Matrix4x4.CreateTranslation(0, 0.235f, 0.012f), cap => cap.Lathe(0, 0, 0, hasFineDetail ? [(0.246f, 0.03f), (0.250f, 0.085f), (0.196f, 0.16f), (0.105f, 0.245f), (0, 0.265f)] : [(0.252f, 0.03f), (0.202f, 0.16f), (0, 0.272f)], Violet, sides: 9));
                m.PlaceGroup(Matrix4x4.CreateRotationZ(-1.25f) * Matrix4x4.CreateTranslation(0.02f, 0.425f, 0.10f), tip => tip.Lathe(0, 0, 0, [(0.100f, 0), (0.030f, 0.24f)], Violet, hasFineDetail ? 7 : 5));
                AddBall(m, 0.275f, 0.485f, 0.10f, 0.052f, 0.052f, White, sides: 6, rings: 4);
                break;
            case Ailment.Vertigo:
                for (var i = 0; i < 3; i++)
                {
                    var (sin, cos) = SinCos(i * Tau / 3);
                    m.PlaceGroup(Matrix4x4.CreateRotationY(-i * Tau / 3) * Matrix4x4.CreateTranslation(cos * 0.30f, 0.50f, sin * 0.30f), star => star.Gem(0, 0, 0, [(0, -0.065f), (0.060f, 0), (0, 0.065f)], Gold, Hex(0xFFF0A0), sides: 4));
                }
                break;
            case Ailment.Earworm: // headphones with music that doesn't stop
                m.TippedForward(0, 0.285f, 0.02f, band => band.Lathe(0, 0, 0, hasFineDetail ? [(0.205f, 0), (0.212f, 0.025f), (0.205f, 0.05f)] : [(0.210f, 0), (0.210f, 0.05f)], Ink, sides: 10));
                foreach (var side in Sides) m.Ball(side * 0.225f, 0.225f, -0.01f, 0.066f, 0.085f, Coral, hasFineDetail ? 7 : 5, hasFineDetail ? 4 : 3);
                break;
            case Ailment.Fever: // an ice bag, red cheeks and a thermometer
                m.Ball(0, 0.435f, -0.02f, 0.125f, 0.065f, Blue, hasFineDetail ? 8 : 7, hasFineDetail ? 4 : 3);
                m.Cylinder(0, 0.485f, -0.02f, 0.045f, 0.05f, Red, sides: 6, chamfer: 0);
                foreach (var side in Sides) Faces.AddOval(m, sideDegrees: side * 41, upDegrees: -15, 0.055f, 0.040f, SoreSkin, sides: 7, lift: 0.003f);
                Thermometer(m);
                break;
        }
    }

    /// <summary>Adds a ring round the head above the eyes, over any hair.</summary>
    static void HeadBand(ShapeBuilder m, float degrees, float height, float radius, float width, Colour colour) =>
        m.PlaceGroup(Matrix4x4.CreateRotationX(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(0, Faces.HeadCentre + height, 0.012f), ring =>
            ring.Lathe(0, 0, 0, PersonParts.HasFineDetail(m) ? [(radius - 0.006f, 0), (radius, width / 2), (radius - 0.012f, width)] : [(radius, 0), (radius - 0.006f, width)], colour, sides: 10));

    static void Thermometer(ShapeBuilder m) =>
        m.PlaceGroup(Matrix4x4.CreateRotationX(-1.15f) * Matrix4x4.CreateRotationY(-0.35f) * Matrix4x4.CreateTranslation(0.025f, 0.125f, -0.190f), glass =>
        {
            glass.Box(0, 0, 0, 0.026f, 0.13f, 0.026f, White, bevel: 0);
            glass.Box(0, 0.13f, 0, 0.034f, 0.045f, 0.034f, Blue, bevel: 0);
        });

    /// <summary>The number of seconds from one sneeze to the next. The sneeze itself comes in the last second.</summary>
    public const float SneezeInterval = 6;

    /// <summary>Returns the pose with the movements that the ailment causes.</summary>
    internal static Pose ApplyMotion(Ailment ailment, in Pose pose, float t)
    {
        // Returns the strength of a sudden movement that is repeated after each interval. It starts at 1 and soon fades.
        float GetJolt(float interval, float decay) => Exp(-t % interval * decay);
        switch (ailment)
        {
            case Ailment.Hiccups:
                var hiccup = t % 2.3f < 0.28f ? Sin(t % 2.3f / 0.28f * PI) : 0;
                return pose with { Bounce = pose.Bounce + hiccup * 0.13f, Nod = pose.Nod - hiccup * 0.25f };
            case Ailment.Dizziness:
                return pose with { Sway = pose.Sway + Sin(t * 1.9f) * 0.09f, HeadTurn = pose.HeadTurn + Sin(t * 1.3f) * 0.15f, LeftArm = Max(pose.LeftArm, 0.7f), LeftSpread = -0.35f };
            case Ailment.Headache:
                return pose with { Nod = pose.Nod + 0.05f + GetJolt(interval: 1.4f, decay: 5) * 0.07f };
            case Ailment.Toothache:
                return pose with { RightArm = 0.75f, RightSpread = 1.45f, Sway = pose.Sway + Sin(t * 1.6f) * 0.03f };
            case Ailment.Rash when pose.Prop == Prop.None && t % 5 < 1.8f:
                return pose with { RightArm = 0.35f, RightSpread = 1.9f + Sin(t * 17) * 0.12f };
            case Ailment.Cold or Ailment.Fever when t % SneezeInterval is > 5 and var sneeze:
                var isInhaling = sneeze < 5.6f;
                var force = isInhaling ? (sneeze - 5) / 0.6f : Exp((5.6f - sneeze) * 6);
                return pose with { Nod = pose.Nod + (isInhaling ? -0.30f : 0.55f) * force, Lean = pose.Lean + (isInhaling ? -0.10f : 0.25f) * force, Face = Mood.Asleep };
            case Ailment.Sleepless when t % 7 < 2:
                var yawn = Sin(t % 7 / 2 * PI);
                return pose with { Nod = pose.Nod - yawn * 0.2f, RightArm = Max(pose.RightArm, yawn * 1.9f), Face = Mood.Asleep };
            case Ailment.Vertigo:
                return pose with { Sway = pose.Sway + Sin(t * 2.3f) * 0.13f, LeftSpread = 0.75f + Sin(t * 2.3f) * 0.35f, RightSpread = 0.75f - Sin(t * 2.3f) * 0.35f };
            case Ailment.Earworm:
                return pose with { Nod = pose.Nod + Abs(Sin(t * 5.2f)) * 0.13f, Bounce = pose.Bounce + Abs(Sin(t * 5.2f)) * 0.02f };
            default:
                return pose;
        }
    }
}
