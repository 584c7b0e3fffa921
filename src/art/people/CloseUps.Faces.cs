using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;
using static Wendmoor.Art.Speakers;

namespace Wendmoor.Art;

// Eyes, brows and mouths in close-ups. They show a person's mood and ailment.
public static partial class CloseUps
{
    // In these outlines, y points down, and most of the shapes are about two units wide.
    internal static readonly Outline ring = new Outline().Circle(0, 0, 1).Circle(0, 0, 0.86f, isHole: true);

    internal static readonly Outline laughingEye = Outline.ParsePath("M -1.25 0.45 Q -0.9 -0.85 0 -0.85 Q 0.9 -0.85 1.25 0.45 L 0.95 0.62 Q 0.7 -0.32 0 -0.32 Q -0.7 -0.32 -0.95 0.62 Z"),
        pinchedEye = Outline.ParsePath("M -1.1 -0.95 L 0.9 -0.12 Q 1.1 0 0.9 0.12 L -1.1 0.95 L -1.25 0.55 L 0.15 0 L -1.25 -0.55 Z"),
        wavyMouth = Outline.ParsePath("M -1.2 0.25 Q -0.85 -0.75 -0.4 -0.1 Q 0 0.5 0.4 -0.1 Q 0.85 -0.75 1.2 0.25 L 1.0 0.45 Q 0.8 -0.1 0.5 0.3 Q 0 1.0 -0.5 0.3 Q -0.8 -0.1 -1.0 0.45 Z"),
        flatMouth = Outline.ParsePath("M -1.1 -0.16 Q 0 -0.02 1.1 -0.30 Q 1.3 -0.12 1.1 0.05 Q 0 0.34 -1.1 0.18 Q -1.25 0 -1.1 -0.16 Z"),
        frowningMouth = Outline.ParsePath("M -1.2 0.55 Q -0.6 -0.45 0 -0.45 Q 0.6 -0.45 1.2 0.55 L 1.0 0.72 Q 0.5 -0.05 0 -0.05 Q -0.5 -0.05 -1.0 0.72 Z"),
        clenchedMouth = Outline.ParsePath("M -1 -0.55 Q 0 -0.75 1 -0.55 Q 1.25 0 1 0.55 Q 0 0.35 -1 0.55 Q -1.25 0 -1 -0.55 Z"),
        laughingMouth = Outline.ParsePath("M -1.2 -0.55 Q 0 -0.20 1.2 -0.55 Q 1.15 1.05 0 1.05 Q -1.15 1.05 -1.2 -0.55 Z"),
        upperTeeth = Outline.ParsePath("M -1.02 -0.46 Q 0 -0.16 1.02 -0.46 L 0.94 -0.04 Q 0 0.20 -0.94 -0.04 Z"),
        toothGap = Outline.ParsePath("M 0.10 -0.34 L 0.48 -0.38 L 0.44 0.12 L 0.10 0.14 Z"),
        tongueTip = Outline.ParsePath("M -0.62 0.78 Q 0 0.12 0.62 0.78 Q 0 1.12 -0.62 0.78 Z"),
        lashTip = Outline.ParsePath("M -1 0.6 Q 0.3 0.4 1 -1 Q 1.2 0.6 -0.6 1.2 Z"),
        tear = Outline.ParsePath("M 0 -1.2 Q 0.9 0.1 0.7 0.5 Q 0 1.2 -0.7 0.5 Q -0.9 0.1 0 -1.2 Z"),
        spiral = CreateSpiral();

    static Outline CreateSpiral()
    {
        const int Steps = 44;
        const float Turns = 2.3f, HalfThickness = 0.085f;
        var line = new Outline();
        Vector2 GetPoint(int i, float offset)
        {
            var t = i / (float)Steps;
            var (sin, cos) = MathF.SinCos(t * Turns * MathF.Tau);
            return new Vector2(cos, sin) * (0.08f + t * 0.86f + offset);
        }
        line.MoveTo(GetPoint(0, HalfThickness));
        for (var i = 1; i <= Steps; i++) line.LineTo(GetPoint(i, HalfThickness));
        for (var i = Steps; i >= 0; i--) line.LineTo(GetPoint(i, -HalfThickness));
        return line;
    }

    enum MouthShape { Smiles, Laughs, Wavy, Frowns, Clenches, Round, Flat }

    /// <param name="LidClosure">How far the upper eyelid is closed, from 0 (open) to 1 (shut).</param>
    /// <param name="LidSlant">How much lower the eyelid is at the outer corner of the eye.</param>
    /// <param name="BrowHeight">The height of the eyebrows above the eyes. <paramref name="BrowAngle"/> is the angle at which their inner ends
    /// are raised, in degrees. Large angles look sad, and negative ones look angry.</param>
    readonly record struct FacialExpression(float LidClosure, float LidSlant, float BrowHeight, float BrowAngle, MouthShape Mouth, float MouthAngle = 0);

    static readonly FacialExpression[] illExpressions = [new(LidClosure: 0.24f, LidSlant: 0.16f, BrowHeight: 0.078f, BrowAngle: 24, MouthShape.Wavy), new(LidClosure: 0.40f, LidSlant: 0.10f, BrowHeight: 0.080f, BrowAngle: 14, MouthShape.Frowns), new(LidClosure: 0.20f, LidSlant: 0.20f, BrowHeight: 0.084f, BrowAngle: 28, MouthShape.Frowns, MouthAngle: 5), new(LidClosure: 0.32f, LidSlant: 0.14f, BrowHeight: 0.076f, BrowAngle: 20, MouthShape.Flat, MouthAngle: 6)];

    static FacialExpression GetExpression(Subject subject) => (subject.Mood, subject.Ailment) switch
    {
        (Mood.Happy, _) => new(LidClosure: 0, LidSlant: 0, BrowHeight: 0.094f, BrowAngle: 6, MouthShape.Laughs),
        (Mood.Bored, _) => new(LidClosure: 0.46f, LidSlant: 0, BrowHeight: 0.080f, BrowAngle: 0, MouthShape.Flat),
        (Mood.Angry, _) => new(LidClosure: 0.26f, LidSlant: -0.34f, BrowHeight: 0.064f, BrowAngle: -22, MouthShape.Frowns),
        (Mood.Ill, Ailment.Headache) => new(LidClosure: 0.36f, LidSlant: 0.12f, BrowHeight: 0.070f, BrowAngle: 22, MouthShape.Clenches),
        (Mood.Ill, Ailment.Hiccups) => new(LidClosure: 0, LidSlant: 0, BrowHeight: 0.098f, BrowAngle: 12, MouthShape.Round),
        (Mood.Ill, Ailment.Toothache) => new(LidClosure: 0.22f, LidSlant: 0.18f, BrowHeight: 0.080f, BrowAngle: 26, MouthShape.Wavy, MouthAngle: 10),
        (Mood.Ill, Ailment.Rash) => new(LidClosure: 0.30f, LidSlant: -0.10f, BrowHeight: 0.074f, BrowAngle: 8, MouthShape.Wavy),
        (Mood.Ill, Ailment.Cold) => new(LidClosure: 0.38f, LidSlant: 0.10f, BrowHeight: 0.080f, BrowAngle: 20, MouthShape.Flat),
        (Mood.Ill, Ailment.Sleepless) => new(LidClosure: 0.56f, LidSlant: 0.06f, BrowHeight: 0.090f, BrowAngle: 12, MouthShape.Frowns),
        (Mood.Ill, Ailment.Earworm) => new(LidClosure: 0.12f, LidSlant: 0.14f, BrowHeight: 0.084f, BrowAngle: 24, MouthShape.Clenches),
        (Mood.Ill, Ailment.Fever) => new(LidClosure: 0.46f, LidSlant: 0.14f, BrowHeight: 0.082f, BrowAngle: 20, MouthShape.Flat),
        (Mood.Ill, Ailment.Vertigo) => new(LidClosure: 0, LidSlant: 0, BrowHeight: 0.092f, BrowAngle: 22, MouthShape.Wavy),
        (Mood.Ill, _) => illExpressions[subject.Variant % illExpressions.Length],
        _ => new(LidClosure: 0, LidSlant: 0, BrowHeight: 0.086f, BrowAngle: 4, MouthShape.Smiles),
    };

    static void MakeFace(ShapeBuilder m, SdfModel head, Subject subject, CloseUpFace face)
    {
        var expression = GetExpression(subject);
        // A mother looks down at her baby. Now and then she looks up and beams.
        if (subject.Baby is not null) expression = face == CloseUpFace.Emotes ? GetExpression(subject with { Mood = Mood.Happy }) : expression with { BrowHeight = 0.070f, BrowAngle = 10 };
        foreach (var side in Sides) Eye(m, head, subject, face, expression, side);
        Mouth(m, head, subject, face, expression);
    }

    static void Eye(ShapeBuilder m, SdfModel head, Subject subject, CloseUpFace face, FacialExpression expression, float side)
    {
        const float Height = 0.216f;
        var features = GetFeatures(subject);
        var x = side * 0.079f;
        var isEmoting = face == CloseUpFace.Emotes && subject.Baby is null;
        if (isEmoting) expression = subject.Mood == Mood.Happy ? expression with { BrowHeight = 0.098f } : expression with { BrowHeight = 0.064f, BrowAngle = 16 };
        var browY = Height + expression.BrowHeight * features.EyeSize + (subject.Mood == Mood.Bored ? side * 0.008f : 0);
        var browDegrees = side * -expression.BrowAngle;
        head.AddDecal(m, fullBrow, side * 0.084f, browY, new(side * 0.037f, (subject.IsWoman || subject.IsChild ? 0.016f : 0.021f) * features.BrowThickness), Mix(subject.Look.Head.HairColour, Pupil, 0.30f), lift: 0.005f, browDegrees);

        if (subject.Mood == Mood.Asleep || face == CloseUpFace.Blinks || subject.Baby is not null && face == CloseUpFace.Rests)
        {
            head.AddDecal(m, closedEye, x, Height - 0.012f, new(side * 0.037f, 0.022f), Pupil, lift: 0.004f);
            if (subject.IsWoman) head.AddDecal(m, lashTip, x + side * 0.038f, Height - 0.012f, new(side * 0.012f, 0.011f), Pupil, lift: 0.005f);
            return;
        }
        if (isEmoting)
        {
            if (subject.Mood == Mood.Happy) head.AddDecal(m, laughingEye, x, Height - 0.004f, new(0.038f, 0.038f), Pupil, lift: 0.004f);
            else head.AddDecal(m, pinchedEye, x, Height - 0.004f, new(side * -0.038f, 0.030f), Pupil, lift: 0.004f);
            return;
        }
        var size = new Vector2(0.038f, 0.054f) * features.EyeSize;
        if (subject is { Ailment: Ailment.Dizziness, Mood: Mood.Ill })
        {
            head.AddDecal(m, circle, x, Height, size * 1.22f, Pupil, lift: 0.002f);
            head.AddDecal(m, circle, x, Height, size * 1.14f, White, lift: 0.004f);
            head.AddDecal(m, spiral, x, Height, new(side * 0.042f, 0.056f), Hex(0x4E6A50), lift: 0.007f);
            return;
        }
        // People who feel well or are bored look slightly to one side, unless they hold a baby. With vertigo, each eye looks in a different direction.
        var gaze = subject.Ailment == Ailment.Vertigo ? new Vector2(side * 0.010f, side * 0.010f) : subject.Mood is Mood.Well or Mood.Bored && subject.Baby is null ? new Vector2(subject.Variant % 2 == 0 ? 0.006f : -0.006f, 0.001f) : default;
        Speakers.Eyeball(m, head, x, Height, size, subject.EyeColour, gaze);
        if (expression.LidClosure > 0) Lid(m, head, subject, x, Height, size * 1.05f, expression, side);
        else head.AddDecal(m, subject.IsWoman ? lashes : upperLid, x, Height + 0.002f, size * new Vector2(side * 1.06f, subject.IsWoman ? 0.92f : 1), Pupil, lift: 0.008f);
        if (subject.Mood is Mood.Happy or Mood.Well) head.AddDecal(m, lowerLid, x, Height - 0.001f, size * 1.04f, subject.Skin, lift: 0.010f, degrees: side * 5);
        if (subject is { Mood: Mood.Ill, Ailment: Ailment.None } && expression.Mouth == MouthShape.Frowns && side > 0) head.AddDecal(m, tear, x + 0.024f, Height - 0.052f, new(0.011f, 0.016f), Hex(0xA8E4FA), lift: 0.012f);
    }

    /// <summary>Adds an eyelid whose upper edge follows the outline of the eye.</summary>
    static void Lid(ShapeBuilder m, SdfModel head, Subject subject, float x, float y, Vector2 size, FacialExpression expression, float side)
    {
        const int Steps = 12;
        var lid = new Outline();
        var edge = new Outline();
        float GetEyeEdge(float at) => MathF.Sqrt(MathF.Max(0, 1 - at * at));
        float GetLidEdge(float at) => Math.Clamp(expression.LidClosure * 2 - 1 + at * side * expression.LidSlant + 0.12f * (1 - at * at), -GetEyeEdge(at), GetEyeEdge(at));
        for (var i = -Steps; i <= Steps; i++) AddPoint(lid, i, -GetEyeEdge(i / (float)Steps));
        for (var i = Steps; i >= -Steps; i--) AddPoint(lid, i, GetLidEdge(i / (float)Steps));
        for (var i = -Steps; i <= Steps; i++) AddPoint(edge, i, GetLidEdge(i / (float)Steps) - 0.09f);
        for (var i = Steps; i >= -Steps; i--) AddPoint(edge, i, GetLidEdge(i / (float)Steps) + 0.07f);
        head.AddDecal(m, lid, x, y, size, Colour.Multiply(subject.Skin, subject.Skin == PersonColours.Skins[1] ? Hex(0xDCC4C4) : Hex(0xF6DDD6)), lift: 0.009f);
        head.AddDecal(m, edge, x, y, size * new Vector2(1.06f, 1), Pupil, lift: 0.011f);
        if (subject.IsWoman) head.AddDecal(m, lashTip, x + side * size.X * 1.02f, y - GetLidEdge(side * 0.9f) * size.Y + 0.002f, new(side * 0.013f, 0.013f), Pupil, lift: 0.012f);

        static void AddPoint(Outline line, int i, float y)
        {
            var at = new Vector2(i / (float)Steps, y);
            if (line.Contours.Count == 0) line.MoveTo(at);
            else line.LineTo(at);
        }
    }

    static void Mouth(ShapeBuilder m, SdfModel head, Subject subject, CloseUpFace face, FacialExpression expression)
    {
        const float Height = 0.112f;
        var lips = subject.Skin == PersonColours.Skins[1] ? Hex(0x5E2426) : Lips;
        var skew = GetFeatures(subject).MouthAngle + expression.MouthAngle;
        void AddDecal(Outline outline, float width, float height, Colour colour, float lift = 0.004f) => head.AddDecal(m, outline, 0, Height, new(width, height), colour, lift, skew);
        void AddOpenMouth(float width, float height)
        {
            AddDecal(laughingMouth, width, height, lips, lift: 0.003f);
            AddDecal(tongueTip, width, height, Tongue, lift: 0.005f);
            if (subject.IsBaby) return;
            AddDecal(upperTeeth, width, height, White, lift: 0.006f);
            // Children have a gap where a milk tooth has fallen out.
            if (subject.IsChild) AddDecal(toothGap, width, height, lips, lift: 0.008f);
        }
        if (face == CloseUpFace.Emotes)
        {
            if (subject.Mood == Mood.Happy || subject.Baby is not null) AddOpenMouth(0.062f, 0.052f);
            else if (subject.Ailment == Ailment.Sleepless) AddDecal(circle, 0.036f, 0.042f, lips);
            else AddDecal(circle, 0.024f, 0.028f, lips);
            return;
        }
        switch (subject.Mood == Mood.Asleep ? MouthShape.Round : expression.Mouth)
        {
            case MouthShape.Laughs: AddOpenMouth(0.058f, 0.046f); break;
            case MouthShape.Wavy: AddDecal(wavyMouth, 0.042f, 0.017f, lips); break;
            case MouthShape.Frowns: AddDecal(frowningMouth, 0.038f, 0.020f, lips); break;
            case MouthShape.Flat: AddDecal(flatMouth, 0.036f, 0.022f, lips); break;
            case MouthShape.Round: AddDecal(circle, 0.015f, 0.017f, lips); break;
            case MouthShape.Clenches:
                AddDecal(clenchedMouth, 0.044f, 0.026f, lips);
                AddDecal(clenchedMouth, 0.037f, 0.018f, White, lift: 0.006f);
                for (var i = -2; i <= 2; i++) head.AddDecal(m, squareOutline, i * 0.014f, Height, new(0.0013f, 0.010f), lips, lift: 0.008f);
                AddDecal(squareOutline, 0.036f, 0.0013f, lips, lift: 0.008f);
                break;
            default: AddDecal(smile, subject.Baby is null ? 0.046f : 0.052f, 0.027f, lips); break;
        }
    }

    /// <summary>Makes the head of a baby that is fast asleep with a dummy in its mouth.</summary>
    static void MakeBabyFace(ShapeBuilder m, PersonLook baby)
    {
        var head = Speakers.MakeFacelessHead(m, baby.Skin, new(JawWidth: 1.10f, CheekSize: 1.08f, NoseSize: 0.75f, ChinWidth: 0.9f), blush: 0.85f);
        foreach (var side in Sides)
        {
            head.AddDecal(m, closedEye, side * 0.080f, 0.196f, new(side * 0.042f, 0.026f), Pupil, lift: 0.004f);
            head.AddDecal(m, fullBrow, side * 0.084f, 0.270f, new(side * 0.028f, 0.012f), Mix(baby.Skin, baby.Head.HairColour, 0.7f), lift: 0.004f, degrees: side * -8);
        }
        head.AddDecal(m, circle, 0, 0.106f, new(0.054f, 0.038f), Darken(Sun, 0.12f), lift: 0.016f);
        head.AddDecal(m, circle, 0, 0.108f, new(0.050f, 0.034f), Sun, lift: 0.020f);
        m.Ball(0, 0.110f, -0.226f, 0.022f, 0.022f, Coral, sides: 7, rings: 5);
        // The baby has a single curl of hair, and a fist beside its cheek.
        var curl = CreateHair(m, baby.Head.HairColour, bottom: 0.30f, cellSize: 0.016f);
        AddSmoothChain(curl, (0.045f, 0.395f, -0.090f, 0.028f), (0.005f, 0.425f, -0.130f, 0.030f), (-0.045f, 0.392f, -0.180f, 0.026f), (-0.030f, 0.350f, -0.200f, 0.016f), (0.000f, 0.362f, -0.205f, 0.006f));
        curl.AddTo(m);
        var fist = CreateSkin(m, baby.Skin, new(0.07f, 0, -0.32f), new(0.23f, 0.15f, -0.14f), cellSize: 0.014f);
        fist.Ellipsoid(new(0.150f, 0.062f, -0.215f), new(0.050f, 0.046f, 0.044f), blend: 0);
        for (var i = 0; i < 4; i++) fist.Ellipsoid(new(0.114f + i * 0.024f, 0.082f - i * 0.005f, -0.250f), new(0.0155f, 0.024f, 0.018f), blend: 0.004f);
        fist.AddTo(m);
    }

    /// <summary>Places a flat shape on a sphere around the head. The two angles are measured from the middle of the face.</summary>
    internal static void AddDecal(ShapeBuilder m, Outline outline, float sideDegrees, float upDegrees, Vector2 scale, Colour colour, float lift, float degrees = 0) =>
        m.PlaceGroup(Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees)) * Matrix4x4.CreateTranslation(0, 0, -Faces.HeadRadius - lift) * Matrix4x4.CreateRotationX(float.DegreesToRadians(upDegrees))
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(-sideDegrees)) * Matrix4x4.CreateTranslation(0, Faces.HeadCentre, 0), decal => decal.FlatShape(outline, Vector3.Zero, scale, colour, precision: 0.01f));

    /// <summary>Places a flat shape on the surface of the head. The two angles are measured from the middle of the face.</summary>
    static void AddDecal(ShapeBuilder m, SdfModel head, Outline outline, float sideDegrees, float upDegrees, Vector2 scale, Colour colour, float lift)
    {
        var (sin, _) = MathF.SinCos(float.DegreesToRadians(sideDegrees));
        var (sinUp, cosUp) = MathF.SinCos(float.DegreesToRadians(upDegrees));
        head.AddDecal(m, outline, sin * cosUp * Faces.HeadRadius, Faces.HeadCentre + sinUp * Faces.HeadRadius, scale, colour, lift);
    }
}
