using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Modelling;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.BodyParts;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

// What eyes and mouth say.
public static partial class Speakers
{
    // One unit is about half the width of an eye or a mouth.
    static readonly Outline round = new Outline().Circle(0, 0, 1), ring = new Outline().Circle(0, 0, 1).Circle(0, 0, 0.86f, hole: true),
        lashes = Outline.Path("M -1.15 0.05 Q -0.9 -1.35 0.1 -1.32 Q 0.88 -1.28 1.12 -0.60 Q 1.32 -0.62 1.56 -0.86 Q 1.56 -0.36 1.14 -0.02 Q 0.92 -0.98 0.1 -1.06 Q -0.75 -1.05 -1.15 0.05 Z"),
        closed = Outline.Path("M -1.2 -0.25 Q 0 0.95 1.2 -0.25 L 1.3 0.02 Q 0 1.45 -1.3 0.02 Z"),
        brow = Outline.Path("M -1.1 0.25 Q -0.1 -0.75 1.2 0.05 Q 0.1 -0.25 -1.0 0.5 Z"),
        smile = Outline.Path("M -1.15 -0.35 Q -0.6 0.38 0 0.38 Q 0.6 0.38 1.15 -0.35 L 1.28 -0.2 Q 0.7 0.72 0 0.72 Q -0.7 0.72 -1.28 -0.2 Z"),
        open = Outline.Path("M -1.1 -0.42 Q 0 -0.18 1.1 -0.42 Q 1.05 1.0 0 1.0 Q -1.05 1.0 -1.1 -0.42 Z"),
        teeth = Outline.Path("M -0.92 -0.36 Q 0 -0.14 0.92 -0.36 L 0.86 -0.02 Q 0 0.14 -0.86 -0.02 Z"),
        tongue = Outline.Path("M -0.62 0.72 Q 0 0.1 0.62 0.72 Q 0 1.1 -0.62 0.72 Z"),
        sad = Outline.Path("M -1 0.4 Q -0.5 -0.3 0 0 Q 0.5 0.3 1 -0.2 L 1.1 0 Q 0.5 0.6 0 0.3 Q -0.5 0 -0.9 0.6 Z");

    static void Face(ShapeBuilder m, Looks who, SpeakersFace face)
    {
        m.Ball(0, Faces.Middle, 0, Faces.Radius, Faces.Radius, First, 17, 13);
        foreach (var side in Sides)
        {
            m.Ball(side * 0.208f, 0.185f, 0.012f, 0.030f, 0.042f, First, 5, 3);
            Lay(m, round, side * 40, -17, new(0.042f, 0.028f), Mix(who.Skin, Hex(0xFF7F70), 0.42f), 0.002f);
            if (who.HasFreckles)
                foreach (var (aside, up) in (ReadOnlySpan<(float, float)>)[(28, -13), (33, -10), (34, -16)]) Lay(m, round, side * aside, up, new(0.0052f), Mix(who.Skin, who.HairColour, 0.55f), 0.004f);
            Eye(m, who, face, side);
        }
        Lay(m, round, 0, -7, new(0.017f, 0.012f), Mix(who.Skin, Hex(0xE0705A), 0.38f), 0.006f);
        Mouth(m, who, face);
    }

    static void Eye(ShapeBuilder m, Looks who, SpeakersFace face, float side)
    {
        const float Apart = 21, Height = 3;
        var browColour = who.IsOld ? White : Mix(who.HairColour, Pupil, 0.30f);
        if (!who.IsOld) Lay(m, brow, side * (Apart + 1), face == SpeakersFace.Suffers ? Height + 24 : Height + 26, new(side * 0.036f, 0.026f), browColour, 0.006f, face == SpeakersFace.Suffers ? side * -20 : side * 2);
        else m.Placed(Matrix4x4.CreateRotationZ(side * -0.16f) * Matrix4x4.CreateTranslation(side * 0.076f, 0.312f, -0.185f), bushy => bushy.Ball(0, 0, 0, 0.046f, 0.020f, White, 6, 3));
        if (face == SpeakersFace.Blinks)
        {
            Lay(m, closed, side * Apart, Height - 2, new(side * 0.034f, 0.020f), Pupil, 0.004f);
            return;
        }
        Lay(m, round, side * Apart, Height, new(0.037f, 0.056f), Pupil, 0.003f);
        Lay(m, round, side * Apart, Height - 5, new(0.027f, 0.031f), who.Eyes, 0.005f);
        Lay(m, round, side * Apart, Height - 2, new(0.018f, 0.024f), Pupil, 0.007f);
        Lay(m, round, side * Apart + 3.2f, Height + 7, new(0.013f, 0.016f), White, 0.009f);
        Lay(m, round, side * Apart - 3, Height - 7, new(0.007f, 0.008f), White, 0.009f);
        if (who.HasLashes) Lay(m, lashes, side * Apart, Height + 0.5f, new(side * 0.040f, 0.050f), Pupil, 0.010f);
        if (face == SpeakersFace.Suffers) Lay(m, round, side * Apart, Height + 14, new(0.050f, 0.030f), First, 0.012f, side * -8);
    }

    static void Mouth(ShapeBuilder m, Looks who, SpeakersFace face)
    {
        var height = who.IsOld ? -24 : -22;
        switch (face)
        {
            case SpeakersFace.Speaks:
                Lay(m, open, 0, height, new(0.046f, 0.040f), Lips, 0.006f);
                Lay(m, tongue, 0, height, new(0.046f, 0.040f), Tongue, 0.008f);
                Lay(m, teeth, 0, height, new(0.046f, 0.040f), White, 0.009f);
                break;
            case SpeakersFace.Suffers:
                Lay(m, sad, 0, height, new(0.040f, 0.022f), Lips, 0.006f);
                break;
            default:
                Lay(m, smile, 0, height, new(0.050f, 0.026f), Lips, 0.006f);
                break;
        }
    }

    /// <summary>Lays a flat piece on the skin, so many degrees to a side and up from the middle of the face.</summary>
    static void Lay(ShapeBuilder m, Outline outline, float aside, float up, Vector2 scale, Colour colour, float lift, float turned = 0) =>
        m.Placed(Matrix4x4.CreateRotationZ(float.DegreesToRadians(turned)) * Matrix4x4.CreateTranslation(0, 0, -Faces.Radius - lift) * Matrix4x4.CreateRotationX(float.DegreesToRadians(up))
            * Matrix4x4.CreateRotationY(float.DegreesToRadians(-aside)) * Matrix4x4.CreateTranslation(0, Faces.Middle, 0), flat => flat.Flat(outline, Vector3.Zero, scale, colour, 0.01f));
}
