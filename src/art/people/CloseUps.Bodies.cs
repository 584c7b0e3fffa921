using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// The upper bodies and arms of people in portraits, and the babies that some of them hold.
public static partial class CloseUps
{
    static readonly (float, float, float, float)[] manProfile = [(0.05f, 0.168f, 0.132f, 0), (0.36f, 0.154f, 0.124f, 0), (0.46f, 0.142f, 0.116f, 0), (0.56f, 0.150f, 0.112f, 0), (0.625f, 0.132f, 0.088f, 0), (0.676f, 0.066f, 0.058f, 0.005f)],
        womanProfile = [(0.05f, 0.185f, 0.146f, 0), (0.36f, 0.136f, 0.114f, 0), (0.46f, 0.120f, 0.104f, 0), (0.56f, 0.134f, 0.110f, -0.006f), (0.625f, 0.120f, 0.084f, 0), (0.676f, 0.063f, 0.056f, 0.005f)],
        skirtProfile = [(0.05f, 0.300f, 0.230f, 0), (0.36f, 0.164f, 0.136f, 0), (0.46f, 0.120f, 0.104f, 0), (0.56f, 0.134f, 0.110f, -0.006f), (0.625f, 0.120f, 0.084f, 0), (0.676f, 0.063f, 0.056f, 0.005f)],
        pregnantProfile = [(0.05f, 0.215f, 0.180f, -0.02f), (0.30f, 0.196f, 0.205f, -0.065f), (0.40f, 0.182f, 0.190f, -0.060f), (0.50f, 0.146f, 0.136f, -0.022f), (0.58f, 0.134f, 0.108f, -0.004f), (0.630f, 0.118f, 0.082f, 0), (0.676f, 0.063f, 0.056f, 0.005f)];

    static void MakeUpperBody(ShapeBuilder m, Subject subject, bool isSmallPortrait)
    {
        var body = subject.Look.Body;
        var isPregnant = subject.Look.Body.Outfit == Outfit.MaternityDress;
        var armRadius = subject.IsWoman || subject.IsChild ? 0.046f : 0.051f;
        (float Radius, bool IsShort, Colour Cuffs) sleeves = (armRadius, body.HasBareArms, GetCuffColour(body));
        MakeNeck(m, subject.Skin, armRadius * 1.04f);

        var cloth = new SdfModel(m, new(-0.32f, isSmallPortrait ? 0.42f : subject.Arms == CloseUpArms.OnBlanket ? 0.33f : 0.28f, isPregnant ? -0.34f : -0.30f), new(0.32f, 0.72f, 0.06f), cellSize: 0.027f, shadowDistance: 0.024f) { Colour = GetClothColour(body), HollowShade = clothShade };
        var isSkirt = body.Outfit is Outfit.Dress or Outfit.NurseDress or Outfit.Furs;
        cloth.OvalLoft(blend: 0, pleats: isSkirt ? 9 : 0, isPregnant && subject.Baby is null ? pregnantProfile : isSkirt ? skirtProfile : subject.IsWoman ? womanProfile : manProfile);
        var shoulderX = subject.IsWoman ? 0.132f : 0.144f;
        var shoulderY = 0.630f;
        foreach (var side in Sides) cloth.Capsule(new(side * 0.035f, shoulderY + 0.026f, 0.010f), new(side * shoulderX, shoulderY, 0), 0.036f, armRadius * 0.96f, blend: 0.030f);
        // Add the clothes first, so that the arms cover anything that goes round the body.
        AddClothes(m, cloth, subject);

        foreach (var side in Sides)
        {
            var shoulder = new Vector3(side * shoulderX, shoulderY, 0);
            var (elbow, wrist, handDegrees, handPose) = GetArm(subject, side);
            var end = isSmallPortrait ? Vector3.Lerp(shoulder, elbow, 0.4f) : wrist;
            var margin = new Vector3(isSmallPortrait ? armRadius : 0.10f);
            // With long sleeves, only the hands are bare, so a smaller model of the skin is enough.
            var skinModel = CreateSkin(m, subject.Skin, Vector3.Min(sleeves.IsShort ? elbow : end, end) - margin, Vector3.Max(sleeves.IsShort ? elbow : end, end) + margin, cellSize: 0.0175f);
            AddArmHalf(m, cloth, skinModel, sleeves, shoulder, elbow, blend: 0.020f);
            if (!isSmallPortrait)
            {
                AddArmHalf(m, cloth, skinModel, sleeves, elbow, wrist, blend: 0.008f, isLower: true);
                Hand(skinModel, GetHandTransform(wrist + new Vector3(0, 0, -0.020f), handDegrees), side, handPose);
            }
            if (!isSmallPortrait || sleeves.IsShort) skinModel.AddTo(m);
        }
        cloth.AddTo(m);
    }

    static (Vector3 Elbow, Vector3 Wrist, float HandDegrees, HandPose HandPose) GetArm(Subject subject, float side) => subject.Arms switch
    {
        CloseUpArms.OnBlanket => (new(side * 0.236f, 0.470f, -0.030f), new(side * 0.166f, 0.412f, -0.190f), side * 158, HandPose.Relaxed),
        CloseUpArms.HoldBaby when side < 0 => (new(-0.236f, 0.440f, -0.050f), new(-0.128f, 0.350f, -0.290f), -74, HandPose.Relaxed),
        CloseUpArms.HoldBaby => (new(0.240f, 0.430f, -0.050f), new(0.170f, 0.376f, -0.300f), 64, HandPose.Relaxed),
        // A pregnant woman's hands rest on her belly.
        _ when subject.Look.Body.Outfit == Outfit.MaternityDress => (new(side * 0.246f, 0.470f, -0.020f), new(side * 0.176f, 0.392f, -0.215f), side * (side < 0 ? 74 : 98), HandPose.Relaxed),
        _ => (new(side * 0.216f, 0.480f, 0.005f), new(side * 0.236f, 0.350f, -0.030f), side * 172, HandPose.Relaxed),
    };

    /// <summary>Adds a baby in a blanket. Only its face, a curl and one small fist can be seen.</summary>
    static void AddBaby(Portraits.ShapeCollector model, PersonLook baby, float detailFactor)
    {
        var cloth = baby.Body.MainColour;
        void Add(Action<ShapeBuilder> shape, in Matrix4x4 transform) => model.Add(ShapeBuilder.Build(shape, detailFactor * 0.62f), transform, baby.Skin, baby.Head.HairColour, White);
        Add(m =>
        {
            var wrap = new SdfModel(m, new(-0.17f, -0.26f, -0.15f), new(0.17f, 0.14f, 0.10f), cellSize: 0.020f) { Colour = Lighten(cloth, 0.30f), HollowShade = clothShade };
            wrap.OvalLoft(blend: 0, pleats: 0, (-0.215f, 0.040f, 0.036f, 0), (-0.160f, 0.090f, 0.076f, 0), (-0.050f, 0.118f, 0.098f, 0), (0.040f, 0.112f, 0.092f, 0), (0.100f, 0.060f, 0.050f, 0));
            // The blanket is tucked in from both sides.
            wrap.CapsuleChain(blend: 0.006f, (-0.118f, 0.060f, -0.050f, 0.020f), (-0.040f, 0.000f, -0.096f, 0.022f), (0.050f, -0.060f, -0.092f, 0.018f), (0.104f, -0.100f, -0.040f, 0.012f));
            wrap.CapsuleChain(blend: 0.006f, (0.118f, 0.040f, -0.040f, 0.018f), (0.050f, -0.020f, -0.092f, 0.014f), (0.010f, -0.036f, -0.098f, 0.006f));
            wrap.CapsuleChain(blend: 0.006f, (-0.110f, -0.030f, -0.050f, 0.012f), (-0.030f, -0.110f, -0.084f, 0.015f), (0.050f, -0.150f, -0.066f, 0.008f));
            wrap.AddTo(m);
        }, Matrix4x4.CreateRotationZ(0.98f) * Matrix4x4.CreateTranslation(0.005f, HipHeight + 0.085f, -0.235f));
        Add(m =>
        {
            var hood = new SdfModel(m, new(-0.30f, -0.10f, -0.18f), new(0.30f, 0.50f, 0.20f), cellSize: 0.034f) { Colour = Lighten(cloth, 0.62f), HollowShade = clothShade };
            hood.Ellipsoid(new(0, Faces.HeadCentre, 0.075f), new(0.258f), blend: 0);
            // The edge of the hood goes round the face.
            for (var i = 0; i < 14; i++)
            {
                var a = MathF.SinCos(i * MathF.Tau / 14);
                var b = MathF.SinCos((i + 1) * MathF.Tau / 14);
                hood.Capsule(new(a.Sin * 0.218f, Faces.HeadCentre + a.Cos * 0.218f, -0.088f), new(b.Sin * 0.218f, Faces.HeadCentre + b.Cos * 0.218f, -0.088f), 0.038f, 0.032f, blend: 0.004f);
            }
            hood.AddTo(m);
            MakeBabyFace(m, baby);
        }, Matrix4x4.CreateScale(0.56f) * Matrix4x4.CreateRotationZ(0.52f) * Matrix4x4.CreateRotationY(0.10f) * Matrix4x4.CreateTranslation(-0.060f, HipHeight + 0.110f, -0.270f));
    }
}
