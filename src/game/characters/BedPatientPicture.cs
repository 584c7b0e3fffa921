using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// A picture of a patient in bed, seen from the foot of the bed. It is made of separate parts, so that the patient can breathe, blink and show
/// symptoms.
/// </summary>
sealed class BedPatientPicture : Picture
{
    // Points on the patient are given in the patient's own coordinates, which start at the feet. TopEdge is the height of the picture's upper
    // edge in these coordinates.
    public const float PixelsPerUnit = 306, TopEdge = 1.470f;
    const float BlinkInterval = 3.7f, BlinkSeconds = 0.13f, BreathSeconds = 3.6f, WaistHeight = 0.40f, CornerRadius = 13;
    static readonly Fill mattress = Fill.Gradient(0xCFD6E8, 0xC6CADC);

    HospitalCharacterInfo? patient;
    readonly Dictionary<(string, CloseUpFace), string[]> pictureNames = [];
    float breathPhase, headTurnDegrees, headRise, headNod;
    CloseUpFace face;
    bool hasPlayedSneeze;

    public BedPatientPicture(string name, SceneObject? parent) : base(name, parent)
    {
        FadesAsOne = true;
        Add(new AnimationUpdater());
    }

    public HospitalCharacterInfo? Patient
    {
        get => patient;
        set
        {
            patient = value;
            face = CloseUpFace.Rests;
            hasPlayedSneeze = false;
            pictureNames.Clear();
            Repaint();
        }
    }

    /// <summary>Converts a point on the patient to a position in the element, as if the patient weren't moving.</summary>
    public static Vector2 GetRestPosition(Vector2 point, float width) => new(width / 2 + point.X * PixelsPerUnit, (TopEdge - point.Y) * PixelsPerUnit);

    /// <summary>
    /// Converts a point on the patient to a position in the element, like <see cref="GetRestPosition(Vector2, float)"/>, but also follows the movements of the
    /// head.
    /// </summary>
    public Vector2 GetCurrentPosition(Vector2 point, float width)
    {
        var at = GetRestPosition(point, width);
        return point.Y < Speakers.NeckPoint.Y
            ? at
            : Vector2.Transform(at - new Vector2(0, HeadOffset),
                Matrix3x2.CreateScale(HeadScale, GetNeckPosition(width)) * Matrix3x2.CreateRotation(float.DegreesToRadians(headTurnDegrees),
                GetNeckPosition(width)));
    }

    /// <summary>Called when the patient has moved or the facial expression has changed.</summary>
    public Action? PoseChanged { get; set; }

    float BodyOffset => (breathPhase * 0.006f + headRise * 0.35f) * PixelsPerUnit;
    float HeadOffset => BodyOffset + headRise * 0.65f * PixelsPerUnit;
    float HeadScale => 1 + headNod * 0.12f;
    Vector2 GetNeckPosition(float width) => GetRestPosition(Speakers.NeckPoint, width) - new Vector2(headTurnDegrees * -0.6f, BodyOffset);

    string[] GetPictureNames(Speakers.PortraitPart part, string name, CloseUpFace face)
    {
        if (!pictureNames.TryGetValue((name, face), out var names))
            pictureNames[(name, face)] = names =
                [.. Enumerable.Range(0, part.SquaresPerSide * part.SquaresPerSide).Select(square => patient!.GetBedPictureName(name, face, square))];
        return names;
    }

    protected override void Paint(Painter painter)
    {
        if (patient is null) return;
        var pictureCache = Engine.Current.Ui.Pictures;
        // Show nothing until the whole patient has been loaded. Other facial expressions may follow later.
        var isLoaded = true;
        foreach (var (part, name) in (ReadOnlySpan<(Speakers.PortraitPart, string)>)[(CloseUps.Pillow, "Pillow"), (CloseUps.Trunk, "Trunk"), (CloseUps.Head, "Head"),
            (CloseUps.Quilt, "Quilt")])
            foreach (var picture in GetPictureNames(part, name, CloseUpFace.Rests)) isLoaded &= pictureCache.FindOrRequest(picture) is not null;
        if (patient.HasLongHair) isLoaded &= pictureCache.FindOrRequest(GetPictureNames(CloseUps.HairBehind, "Mane", CloseUpFace.Rests)[0]) is not null;
        if (!isLoaded) return;

        using var clip = painter.Clip(new Rect(0, 0, Extent.X, Extent.Y));
        DrawPart(CloseUps.Pillow, "Pillow", CloseUpFace.Rests, offset: 0);
        if (patient.HasLongHair)
        {
            using (painter.ScaleAndRotate(GetRestPosition(Speakers.NeckPoint, Extent.X), scale: 1, headTurnDegrees * 0.6f))
                DrawPart(CloseUps.HairBehind, "Mane", CloseUpFace.Rests, BodyOffset);
        }
        using (painter.ScaleAndRotate(GetRestPosition(new(0, WaistHeight), Extent.X), 1 + breathPhase * 0.006f, headTurnDegrees * 0.35f))
            DrawPart(CloseUps.Trunk, "Trunk", CloseUpFace.Rests, headRise * 0.35f * PixelsPerUnit);
        using (painter.ScaleAndRotate(GetNeckPosition(Extent.X), HeadScale, headTurnDegrees))
        {
            DrawPart(CloseUps.Head, "Head", CloseUpFace.Rests, HeadOffset);
            if (face != CloseUpFace.Rests) DrawPart(CloseUps.Face, "Face", face, HeadOffset);
        }
        // The lower corners of the bed are rounded to fit into the panel around it.
        var quiltBottom = Extent.Y - CornerRadius;
        using (painter.Clip(new Rect(0, 0, Extent.X, quiltBottom))) DrawPart(CloseUps.Quilt, "Quilt", CloseUpFace.Rests, offset: 0);
        painter.Box(new Rect(0, quiltBottom, Extent.X, CornerRadius), new BoxStyle(mattress, Corners: new Vector4(0, 0, CornerRadius, CornerRadius)));
        using (painter.Clip(new Rect(CornerRadius, quiltBottom, Extent.X - 2 * CornerRadius, CornerRadius))) DrawPart(CloseUps.Quilt, "Quilt", CloseUpFace.Rests, offset: 0);

        void DrawPart(Speakers.PortraitPart part, string name, CloseUpFace face, float offset) =>
            part.Draw(painter, GetRestPosition(new(part.X, part.Y), Extent.X) - new Vector2(0, offset), PixelsPerUnit, GetPictureNames(part, name, face));
    }

    void UpdateAnimation(float seconds)
    {
        if (patient is null) return;
        var previousPose = (breathPhase, headTurnDegrees, headRise, headNod, face);
        breathPhase = MathF.Sin(seconds * MathF.Tau / BreathSeconds);
        (headTurnDegrees, headRise, headNod, var showsSymptom) = patient.GetHeadMotion(seconds);
        face = showsSymptom ? CloseUpFace.Emotes : seconds % BlinkInterval > BlinkInterval - BlinkSeconds ? CloseUpFace.Blinks : CloseUpFace.Rests;
        // Don't play the sound for every sneeze, because that would disturb a player who is reading.
        if (!hasPlayedSneeze && patient.IsSneezing(seconds))
        {
            hasPlayedSneeze = true;
            SoundsController.Instance.PlaySound("Sneeze", volume: 0.7f);
        }
        if (previousPose == (breathPhase, headTurnDegrees, headRise, headNod, face)) return;
        Repaint();
        PoseChanged?.Invoke();
    }

    sealed class AnimationUpdater : Component
    {
        protected override void OnFrame() => ((BedPatientPicture)Object).UpdateAnimation(Engine.Current.Clock.RealPhase);
    }
}
