using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The upper bodies and arms of people in portraits, and the babies that some of them hold.
public static partial class Busts
{
    static readonly (float, float, float, float)[] mans = [(0.05f, 0.168f, 0.132f, 0), (0.36f, 0.154f, 0.124f, 0), (0.46f, 0.142f, 0.116f, 0), (0.56f, 0.150f, 0.112f, 0), (0.625f, 0.132f, 0.088f, 0), (0.676f, 0.066f, 0.058f, 0.005f)],
        womans = [(0.05f, 0.185f, 0.146f, 0), (0.36f, 0.136f, 0.114f, 0), (0.46f, 0.120f, 0.104f, 0), (0.56f, 0.134f, 0.110f, -0.006f), (0.625f, 0.120f, 0.084f, 0), (0.676f, 0.063f, 0.056f, 0.005f)],
        wide = [(0.05f, 0.300f, 0.230f, 0), (0.36f, 0.164f, 0.136f, 0), (0.46f, 0.120f, 0.104f, 0), (0.56f, 0.134f, 0.110f, -0.006f), (0.625f, 0.120f, 0.084f, 0), (0.676f, 0.063f, 0.056f, 0.005f)],
        // The upper body of a pregnant woman.
        expecting = [(0.05f, 0.215f, 0.180f, -0.02f), (0.30f, 0.196f, 0.205f, -0.065f), (0.40f, 0.182f, 0.190f, -0.060f), (0.50f, 0.146f, 0.136f, -0.022f), (0.58f, 0.134f, 0.108f, -0.004f), (0.630f, 0.118f, 0.082f, 0), (0.676f, 0.063f, 0.056f, 0.005f)];

    static void MakeTrunk(ShapeBuilder m, Sitter who, bool isFar)
    {
        var (body, isBelly) = (who.Look.Body, who.Look.Body.Outfit == Outfit.Belly);
        var thick = who.IsWoman || who.IsChild ? 0.046f : 0.051f;
        (float Thick, bool IsShort, Colour Cuffs) sleeves = (thick, body.BareArms, CuffsOf(body));
        MakeNeck(m, who.Skin, thick * 1.04f);

        var cloth = new Clay(m, new(-0.32f, isFar ? 0.42f : who.Arms == BustArms.OnBlanket ? 0.33f : 0.28f, isBelly ? -0.34f : -0.30f), new(0.32f, 0.72f, 0.06f), 0.027f, 0.024f) { Colour = ClothOf(body), Shade = clothShade };
        var isSkirt = body.Outfit is Outfit.Dress or Outfit.NurseDress or Outfit.Furs;
        cloth.Trunk(0, isSkirt ? 9 : 0, isBelly && who.Baby is null ? expecting : isSkirt ? wide : who.IsWoman ? womans : mans);
        var (half, high) = (who.IsWoman ? 0.132f : 0.144f, 0.630f);
        foreach (var side in Sides) cloth.Limb(new(side * 0.035f, high + 0.026f, 0.010f), new(side * half, high, 0), 0.036f, thick * 0.96f, 0.030f);
        // Adds the clothes first, so that the arms cover anything that goes round the body.
        Dress(m, cloth, who);

        foreach (var side in Sides)
        {
            var shoulder = new Vector3(side * half, high, 0);
            var (elbow, wrist, turned, hold) = ArmOf(who, side);
            var end = isFar ? Vector3.Lerp(shoulder, elbow, 0.4f) : wrist;
            var room = new Vector3(isFar ? thick : 0.10f);
            // With long sleeves, only the hands are bare.
            var flesh = Flesh(m, who.Skin, Vector3.Min(sleeves.IsShort ? elbow : end, end) - room, Vector3.Max(sleeves.IsShort ? elbow : end, end) + room, 0.0175f);
            Sleeve(m, cloth, flesh, sleeves, shoulder, elbow, 0.020f);
            if (!isFar)
            {
                Sleeve(m, cloth, flesh, sleeves, elbow, wrist, 0.008f, isLower: true);
                Hand(flesh, HandAt(wrist + new Vector3(0, 0, -0.020f), turned), side, hold);
            }
            if (!isFar || sleeves.IsShort) flesh.Make(m);
        }
        cloth.Make(m);
    }

    static (Vector3 Elbow, Vector3 Wrist, float Turned, Hold Hold) ArmOf(Sitter who, float side) => who.Arms switch
    {
        BustArms.OnBlanket => (new(side * 0.236f, 0.470f, -0.030f), new(side * 0.166f, 0.412f, -0.190f), side * 158, Hold.Relaxed),
        BustArms.HoldBaby when side < 0 => (new(-0.236f, 0.440f, -0.050f), new(-0.128f, 0.350f, -0.290f), -74, Hold.Relaxed),
        BustArms.HoldBaby => (new(0.240f, 0.430f, -0.050f), new(0.170f, 0.376f, -0.300f), 64, Hold.Relaxed),
        // A pregnant woman's hands rest on her belly.
        _ when who.Look.Body.Outfit == Outfit.Belly => (new(side * 0.246f, 0.470f, -0.020f), new(side * 0.176f, 0.392f, -0.215f), side * (side < 0 ? 74 : 98), Hold.Relaxed),
        _ => (new(side * 0.216f, 0.480f, 0.005f), new(side * 0.236f, 0.350f, -0.030f), side * 172, Hold.Relaxed),
    };

    /// <summary>Makes a baby in a blanket. Only its face, a curl and one small fist can be seen.</summary>
    static void Bundle(Portraits.Collector model, PersonLook baby, float fineness)
    {
        var cloth = baby.Body.Main;
        void Add(Action<ShapeBuilder> shape, in Matrix4x4 place) => model.Add(ShapeBuilder.Build(shape, fineness * 0.62f), place, baby.Skin, baby.Head.HairColour, White);
        Add(m =>
        {
            var wrap = new Clay(m, new(-0.17f, -0.26f, -0.15f), new(0.17f, 0.14f, 0.10f), 0.020f) { Colour = Pale(cloth, 0.30f), Shade = clothShade };
            wrap.Trunk(0, 0, (-0.215f, 0.040f, 0.036f, 0), (-0.160f, 0.090f, 0.076f, 0), (-0.050f, 0.118f, 0.098f, 0), (0.040f, 0.112f, 0.092f, 0), (0.100f, 0.060f, 0.050f, 0));
            // The blanket is tucked in from both sides.
            wrap.Chain(0.006f, (-0.118f, 0.060f, -0.050f, 0.020f), (-0.040f, 0.000f, -0.096f, 0.022f), (0.050f, -0.060f, -0.092f, 0.018f), (0.104f, -0.100f, -0.040f, 0.012f));
            wrap.Chain(0.006f, (0.118f, 0.040f, -0.040f, 0.018f), (0.050f, -0.020f, -0.092f, 0.014f), (0.010f, -0.036f, -0.098f, 0.006f));
            wrap.Chain(0.006f, (-0.110f, -0.030f, -0.050f, 0.012f), (-0.030f, -0.110f, -0.084f, 0.015f), (0.050f, -0.150f, -0.066f, 0.008f));
            wrap.Make(m);
        }, Matrix4x4.CreateRotationZ(0.98f) * Matrix4x4.CreateTranslation(0.005f, HipHeight + 0.085f, -0.235f));
        Add(m =>
        {
            var hood = new Clay(m, new(-0.30f, -0.10f, -0.18f), new(0.30f, 0.50f, 0.20f), 0.034f) { Colour = Pale(cloth, 0.62f), Shade = clothShade };
            hood.Egg(new(0, Faces.Middle, 0.075f), new(0.258f), 0);
            // The seam of the hood goes round the face.
            for (var i = 0; i < 14; i++)
            {
                var (a, b) = (MathF.SinCos(i * MathF.Tau / 14), MathF.SinCos((i + 1) * MathF.Tau / 14));
                hood.Limb(new(a.Sin * 0.218f, Faces.Middle + a.Cos * 0.218f, -0.088f), new(b.Sin * 0.218f, Faces.Middle + b.Cos * 0.218f, -0.088f), 0.038f, 0.032f, 0.004f);
            }
            hood.Make(m);
            BabysFace(m, baby);
        }, Matrix4x4.CreateScale(0.56f) * Matrix4x4.CreateRotationZ(0.52f) * Matrix4x4.CreateRotationY(0.10f) * Matrix4x4.CreateTranslation(-0.060f, HipHeight + 0.110f, -0.270f));
    }
}
