using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// The trunks, arms and hands of the characters who speak to the player.
public static partial class Speakers
{
    internal enum HandPose { Open, Relaxed, Fist, Points, Victory, ThumbUp }

    /// <param name="Trunk">The shape of the trunk from bottom to top. Each row has a height, half the width, half the depth, and how far back the
    /// middle is.</param>
    /// <param name="Elbow">The elbow of the arm that doesn't wave. For the viewer, it is on the left.</param>
    /// <param name="Wrist">The point where the hand begins. <paramref name="HandDegrees"/> is the hand's rotation, anticlockwise from upright.</param>
    sealed record BodyBuild((float Y, float HalfWidth, float HalfDepth, float Z)[] Trunk, float SleeveRadius, Vector3 Elbow, Vector3 Wrist, float HandDegrees, HandPose HandPose, int Pleats = 0, bool HasShortSleeves = false);

    internal static readonly Colour clothShade = Hex(0xA9AFCF), skinShade = Hex(0xD98F80);

    internal static SdfModel CreateCloth(ShapeBuilder m, Colour colour, Vector3 min, Vector3 max, float cellSize = 0.027f) => new(m, min, max, cellSize) { Colour = colour, HollowShade = clothShade };
    internal static SdfModel CreateSkin(ShapeBuilder m, Colour skin, Vector3 min, Vector3 max, float cellSize = 0.0148f) => new(m, min, max, cellSize, 0.018f) { Colour = skin, HollowShade = skinShade };

    static void MakeUpperBody(ShapeBuilder m, SpeakerLook speaker)
    {
        var build = speaker.Build;
        MakeNeck(m, speaker.Skin, build.SleeveRadius);
        m.PlaceGroup(Matrix4x4.CreateScale(1, 1, 0.92f), stand => stand.Lathe(0, 0.648f, 0, [(0.074f, 0), (0.070f, 0.014f), (build.SleeveRadius * 1.24f, 0.024f), (build.SleeveRadius, 0.020f)], speaker.CuffColour, sides: 10));

        var cloth = CreateCloth(m, speaker.ClothColour, new(-0.36f, 0.14f, -0.28f), new(0.24f, 0.72f, 0.06f));
        cloth.OvalLoft(blend: 0, pleats: build.Pleats, build.Trunk);
        var shoulder = new Vector3(-ShoulderX, ShoulderPoint.Y, 0);
        foreach (var side in BodyParts.Sides) cloth.Capsule(new(side * 0.035f, ShoulderPoint.Y + 0.024f, 0.010f), shoulder with { X = side * ShoulderX }, 0.034f, build.SleeveRadius * 0.94f, blend: 0.030f);
        // Add the clothes first, so that the arms cover anything that goes round the body.
        speaker.AddClothes(m, cloth);
        var skinModel = CreateSkin(m, speaker.Skin, Vector3.Min(build.Elbow, build.Wrist) - new Vector3(0.11f), Vector3.Max(build.Elbow, build.Wrist) + new Vector3(0.11f));
        AddArmHalf(m, cloth, skinModel, speaker.Sleeves, shoulder, build.Elbow, blend: 0.020f);
        AddArmHalf(m, cloth, skinModel, speaker.Sleeves, build.Elbow, build.Wrist, blend: 0.008f, isLower: true);
        // A hand that reaches towards the viewer is in front of its cuff.
        var forwardShift = Vector3.Normalize(build.Wrist - build.Elbow).Z * 0.036f;
        Hand(skinModel, GetHandTransform(build.Wrist + new Vector3(0, 0, forwardShift), build.HandDegrees), side: -1, build.HandPose);
        cloth.AddTo(m);
        skinModel.AddTo(m);
    }

    internal static void MakeNeck(ShapeBuilder m, Colour skin, float radius)
    {
        var neck = CreateSkin(m, skin, new(-0.08f, 0.58f, -0.10f), new(0.08f, 0.78f, 0.08f), cellSize: 0.024f);
        neck.Capsule(new(0, 0.58f, 0.012f), new(0, 0.78f, 0.008f), radius * 1.04f, radius * 0.90f, blend: 0);
        // The neck is in the shadow of the chin.
        neck.Tint(new(0, 0.735f, -0.04f), new(0.12f, 0.075f, 0.12f), Mix(skin, Colour.Multiply(skin, skinShade), 0.8f), strength: 1);
        neck.AddTo(m);
    }

    /// <summary>Adds one half of an arm. Short sleeves end above the elbow and long ones at the wrist. Both kinds have a cuff.</summary>
    internal static void AddArmHalf(ShapeBuilder m, SdfModel cloth, SdfModel skinModel, (float Radius, bool IsShort, Colour Cuffs) style, Vector3 from, Vector3 to, float blend, bool isLower = false)
    {
        var (radius, isShort, cuffs) = style;
        if (isShort) skinModel.Capsule(isLower ? from : Vector3.Lerp(from, to, 0.4f), to, radius * 0.70f, isLower ? 0.025f : radius * 0.68f, blend: 0.010f);
        if (isShort && isLower) return;
        var hem = isShort ? Vector3.Lerp(from, to, 0.56f) : to;
        var endRadius = isLower ? radius * 0.80f : isShort ? radius * 1.14f : radius * 0.94f;
        var direction = Vector3.Normalize(to - from);
        if (!isShort && !isLower)
        {
            cloth.Capsule(from, Vector3.Lerp(from, to, 0.66f), radius, radius * 0.96f, blend);
            // Cloth gathers where the arm bends.
            cloth.Capsule(Vector3.Lerp(from, to, 0.84f), to, radius * 0.97f, endRadius, blend: 0.006f);
            return;
        }
        // The round end of the sleeve stays within the cuff.
        cloth.Capsule(from, hem - direction * (endRadius - 0.006f), isLower ? radius * 0.94f : radius, endRadius, blend);
        var cuff = CreateCloth(m, cuffs, hem - new Vector3(0.09f), hem + new Vector3(0.09f), cellSize: 0.018f);
        // The cuff is a flat disc, because it would hide the hand if its ends were round.
        cuff.Add(hem - new Vector3(endRadius + 0.03f), hem + new Vector3(endRadius + 0.03f), 0, at =>
        {
            var up = Vector3.Dot(at - hem, direction);
            var distanceFromAxis = MathF.Sqrt(MathF.Max(0, (at - hem).LengthSquared() - up * up));
            var (x, y) = (MathF.Max(0, distanceFromAxis - endRadius + 0.004f), MathF.Max(0, MathF.Abs(up + 0.003f) - 0.008f));
            return MathF.Sqrt(x * x + y * y) - 0.008f;
        });
        cuff.AddTo(m);
    }

    internal static Matrix4x4 GetHandTransform(Vector3 wrist, float degrees) => Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(wrist);

    /// <summary>Makes the upper half of the waving arm, which points straight down until it is turned.</summary>
    static void MakeUpperArm(ShapeBuilder m, SpeakerLook speaker)
    {
        Vector3 shoulder = new(ShoulderX, ShoulderPoint.Y, 0), elbow = new(ShoulderX, ElbowPoint.Y, 0), margin = new(0.08f);
        var cloth = CreateCloth(m, speaker.ClothColour, elbow - margin, shoulder + margin, cellSize: 0.018f);
        var skinModel = CreateSkin(m, speaker.Skin, elbow - margin, shoulder + margin);
        AddArmHalf(m, cloth, skinModel, speaker.Sleeves, shoulder, elbow, blend: 0);
        cloth.AddTo(m);
        skinModel.AddTo(m);
    }

    /// <summary>Makes the forearm of the waving arm, and whatever the hand holds. The forearm points straight up until it is turned.</summary>
    static void MakeForearm(ShapeBuilder m, SpeakerLook speaker, SpeakersFace face)
    {
        Vector3 elbow = new(ShoulderX, ElbowPoint.Y, 0), wrist = elbow + new Vector3(0, 0.095f, 0), margin = new(0.08f);
        var cloth = CreateCloth(m, speaker.ClothColour, elbow - margin, wrist + margin, cellSize: 0.018f);
        var skinModel = CreateSkin(m, speaker.Skin, elbow - margin, wrist + new Vector3(0.08f, 0.15f, 0.05f));
        AddArmHalf(m, cloth, skinModel, speaker.Sleeves, elbow, wrist, blend: 0, isLower: true);
        var isIll = face == SpeakersFace.Suffers;
        Hand(skinModel, GetHandTransform(wrist, degrees: 0), side: 1, isIll ? HandPose.Relaxed : speaker.WavingHand);
        cloth.AddTo(m);
        skinModel.AddTo(m);
        if (!isIll && speaker.AddHeldObject is { } heldObject) m.PlaceGroup(Matrix4x4.CreateTranslation(wrist), heldObject);
    }

    /// <summary>Adds a hand. Before it is transformed, it is upright and its palm faces the viewer.</summary>
    internal static void Hand(SdfModel skinModel, Matrix4x4 transform, float side, HandPose pose)
    {
        Vector3 TransformPoint(Vector3 point) => Vector3.Transform(point with { X = point.X * side }, transform);
        static Vector3 Knuckle(int finger) => new(-0.0255f + finger * 0.017f, 0.056f - MathF.Abs(finger - 1.2f) * 0.003f, 0);
        if (pose == HandPose.ThumbUp)
        {
            // The thumb points up, and the curled fingers are one above the other.
            skinModel.Capsule(TransformPoint(new(0.004f, 0.004f, 0)), TransformPoint(new(0.004f, 0.050f, 0)), 0.022f, 0.026f, blend: 0.012f);
            for (var i = 0; i < 4; i++) skinModel.Capsule(TransformPoint(new(-0.018f, 0.012f + i * 0.0165f, -0.014f)), TransformPoint(new(0.016f, 0.012f + i * 0.0165f, -0.022f)), 0.0118f, 0.0112f, blend: 0.003f);
            skinModel.Capsule(TransformPoint(new(0.010f, 0.060f, -0.004f)), TransformPoint(new(0.006f, 0.090f, -0.006f)), 0.0165f, 0.0135f, blend: 0.010f);
            skinModel.Capsule(TransformPoint(new(0.006f, 0.090f, -0.006f)), TransformPoint(new(-0.004f, 0.116f, -0.006f)), 0.0138f, 0.0118f, blend: 0.004f);
            return;
        }
        for (var i = 0; i < 4; i++) skinModel.Capsule(TransformPoint(new(-0.010f + i * 0.007f, 0.006f, 0)), TransformPoint(Knuckle(i)), 0.017f, 0.0128f, blend: 0.014f);
        for (var i = 0; i < 4; i++)
        {
            var isStretched = pose switch { HandPose.Fist => false, HandPose.Points => i == 0, HandPose.Victory => i < 2, _ => true };
            var (curl, fan) = isStretched ? (pose == HandPose.Relaxed ? 0.35f + i * 0.10f : 0.10f + i * 0.03f, pose == HandPose.Victory ? i * 0.42f - 0.20f : (i - 1.5f) * 0.12f) : (1.75f, 0);
            var length = (i switch { 0 => 0.048f, 1 => 0.054f, 2 => 0.050f, _ => 0.040f }) * (isStretched ? 0.5f : 0.42f);
            var from = Knuckle(i);
            var middle = from + new Vector3(MathF.Sin(fan), MathF.Cos(curl), -MathF.Sin(curl)) * length;
            var tip = middle + new Vector3(MathF.Sin(fan * 1.3f), MathF.Cos(curl * 1.8f), -MathF.Sin(curl * 1.8f)) * length;
            skinModel.Capsule(TransformPoint(from), TransformPoint(middle), 0.0120f, 0.0114f, blend: 0.006f);
            skinModel.Capsule(TransformPoint(middle), TransformPoint(tip), 0.0114f, 0.0098f, blend: 0.003f);
        }
        var (joint, end) = pose switch
        {
            HandPose.Fist or HandPose.Points or HandPose.Victory => (new Vector3(-0.034f, 0.034f, -0.020f), new Vector3(-0.006f, 0.046f, -0.036f)),
            _ => (new Vector3(-0.044f, 0.036f, -0.006f), new Vector3(-0.054f, 0.066f, -0.008f)),
        };
        skinModel.Capsule(TransformPoint(new(-0.012f, 0.012f, -0.004f)), TransformPoint(joint), 0.017f, 0.0138f, blend: 0.012f);
        skinModel.Capsule(TransformPoint(joint), TransformPoint(end), 0.0138f, 0.0114f, blend: 0.004f);
    }
}
