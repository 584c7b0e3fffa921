using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>
/// Trunk and limbs, each modelled about its joint and facing −z. <see cref="First"/> and <see cref="Second"/> take the
/// colours of whoever wears them; everything else keeps the colour written here.
/// </summary>
static class BodyParts
{
    internal static readonly Colour First = White with { A = 0 }, Second = White with { A = 128 };

    public const float HipHeight = 0.33f, Shoulder = 0.33f, Neck = 0.37f;

    static readonly (float, float)[] Plain = [(0.140f, 0), (0.168f, 0.05f), (0.155f, 0.24f), (0.066f, 0.40f)];
    static readonly (float, float)[] Skirted = [(0.245f, 0), (0.150f, 0.24f), (0.150f, 0.36f), (0.066f, 0.52f)];
    static readonly (float, float)[] Coated = [(0.200f, 0), (0.185f, 0.17f), (0.170f, 0.36f), (0.066f, 0.52f)];

    public static void Arm(ShapeBuilder m, bool bare)
    {
        if (bare)
        {
            m.Lathe(0, -0.10f, 0, [(0.064f, 0), (0.056f, 0.07f), (0, 0.115f)], First, 5);
            m.Lathe(0, -0.23f, 0, [(0.045f, 0), (0.048f, 0.15f)], Second, 5);
        }
        else m.Lathe(0, -0.23f, 0, [(0.052f, 0), (0.055f, 0.19f), (0, 0.245f)], First, 5);
        m.Ball(0, -0.255f, 0, 0.052f, 0.052f, Second, 4, 2);
    }

    public static void Leg(ShapeBuilder m, LegWear wear, Colour shoe)
    {
        if (wear == LegWear.Long) m.Lathe(0, -0.30f, 0, [(0.066f, 0), (0.076f, 0.30f)], First, 5);
        else
        {
            m.Lathe(0, -0.30f, 0, [(0.050f, 0), (0.054f, 0.30f)], Second, 5);
            if (wear == LegWear.Shorts) m.Lathe(0, -0.15f, 0, [(0.086f, 0), (0.078f, 0.15f)], First, 5);
        }
        m.Box(0, -0.33f, -0.025f, 0.125f, 0.085f, 0.19f, shoe, 0);
    }

    public static void Trunk(ShapeBuilder m, Outfit outfit)
    {
        void Tee(Colour colour) => m.Lathe(0, -0.05f, 0, Plain, colour, 7);
        void Skirt(Colour colour) => m.Lathe(0, -0.17f, 0, Skirted, colour, 8);
        void Coat(Colour colour) => m.Lathe(0, -0.17f, 0, Coated, colour, 7);
        void Ring(float y, float radius, float height, Colour colour) => m.Lathe(0, y, 0, [(radius, 0), (radius, height)], colour, 7, smooth: false);

        switch (outfit)
        {
            case Outfit.Tee:
                Tee(First);
                m.Plate(0, 0.09f, -0.165f, 0.11f, 0.09f, Second);
                break;
            case Outfit.Striped:
                Tee(First);
                Ring(0.04f, 0.174f, 0.055f, Second);
                Ring(0.15f, 0.168f, 0.055f, Second);
                break;
            case Outfit.ShirtAndTie:
                Tee(First);
                m.Plate(0, 0.08f, -0.170f, 0.055f, 0.21f, Second);
                m.Plate(0, 0.27f, -0.147f, 0.075f, 0.05f, Second);
                break;
            case Outfit.Hoodie:
                Tee(First);
                m.Ball(0, 0.33f, 0.075f, 0.145f, 0.075f, First, 7, 3);
                m.Plate(0, 0.03f, -0.172f, 0.17f, 0.085f, Second);
                break;
            case Outfit.Dungarees:
                m.Lathe(0, 0.08f, 0, [(0.160f, 0), (0.150f, 0.11f), (0.066f, 0.27f)], Second, 7);
                m.Lathe(0, -0.06f, 0, [(0.145f, 0), (0.176f, 0.06f), (0.170f, 0.18f)], First, 7);
                m.Plate(0, 0.09f, -0.165f, 0.15f, 0.13f, First);
                foreach (var side in Sides) m.Box(side * 0.068f, 0.19f, -0.115f, 0.035f, 0.16f, 0.06f, First, 0);
                break;
            case Outfit.Dress:
                Skirt(First);
                Ring(0.055f, 0.160f, 0.05f, Second);
                break;
            case Outfit.Cardigan:
                Coat(First);
                m.Plate(0, 0.02f, -0.177f, 0.085f, 0.25f, Second);
                break;
            case Outfit.DoctorsCoat:
                // The room's colour tells doctors apart from afar.
                Coat(Palette.White);
                Ring(-0.18f, 0.207f, 0.075f, First);
                m.Ball(0, 0.325f, 0, 0.118f, 0.050f, First, 7, 3);
                m.Plate(0, 0.08f, -0.172f, 0.110f, 0.22f, First);
                m.Plate(0.095f, 0.02f, -0.170f, 0.07f, 0.06f, Second);
                foreach (var side in Sides) m.Plate(side * 0.062f, 0.16f, -0.165f, 0.022f, 0.15f, Ink);
                break;
            case Outfit.NurseDress:
                Skirt(First);
                m.Box(0, -0.12f, -0.165f, 0.20f, 0.22f, 0.07f, Palette.White, 0);
                m.Plate(0, 0.10f, -0.163f, 0.13f, 0.14f, Palette.White);
                m.Plate(0.035f, 0.15f, -0.175f, 0.05f, 0.05f, Second);
                break;
            case Outfit.Pyjamas:
                Tee(First);
                foreach (var at in (ReadOnlySpan<float>)[0.04f, 0.12f, 0.20f]) m.Plate(0, at, -0.162f + at * 0.05f - 0.015f, 0.035f, 0.035f, Second);
                Ring(-0.045f, 0.162f, 0.035f, Second);
                break;
            case Outfit.Suit:
                Coat(First);
                m.Plate(0, 0.12f, -0.165f, 0.105f, 0.19f, Palette.White);
                m.Plate(0, 0.26f, -0.167f, 0.095f, 0.045f, Second);
                m.Plate(0.095f, 0.19f, -0.155f, 0.04f, 0.05f, Second);
                break;
            case Outfit.Furs:
                Skirt(First);
                m.Ball(0, 0.30f, 0, 0.190f, 0.085f, Second, 8, 4);
                Ring(-0.18f, 0.252f, 0.06f, Second);
                break;
            case Outfit.Vest:
                Tee(First);
                Ring(0.07f, 0.174f, 0.05f, Second);
                foreach (var side in Sides) m.Plate(side * 0.07f, 0.11f, -0.160f, 0.035f, 0.22f, Second);
                m.Box(-0.19f, -0.04f, 0.03f, 0.08f, 0.17f, 0.20f, Bark, 0);
                break;
            case Outfit.Belly:
                Skirt(First);
                m.Ball(0, 0.07f, -0.11f, 0.155f, 0.145f, First, 7, 4);
                m.Plate(0, 0.22f, -0.160f, 0.12f, 0.05f, Second);
                break;
            case Outfit.Romper:
                Tee(First);
                m.Ball(0, 0.11f, -0.115f, 0.095f, 0.10f, Second, 6, 3);
                break;
            case Outfit.Number:
                Tee(First);
                m.Plate(0, 0.06f, -0.170f, 0.040f, 0.15f, Second);
                foreach (var side in Sides) m.Box(side * 0.13f, 0.0f, 0, 0.05f, 0.26f, 0.12f, Second, 0);
                break;
        }
    }

    internal static ReadOnlySpan<float> Sides => [-1f, 1f];
}
