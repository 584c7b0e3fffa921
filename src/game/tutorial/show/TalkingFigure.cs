using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// A large animated figure who speaks to the player. It is put together from separate pictures of the body, the head and an arm. The figure fills
/// the height of this element and continues below it, so the element has to be at the bottom of the screen.
/// </summary>
sealed class TalkingFigure : Picture
{
    // The heights at the upper and the lower edge of the element, in the units in which the figure is drawn.
    const float TopEdge = 1.34f, BottomEdge = 0.30f;

    readonly Speaker speaker;
    readonly bool isIll;

    // The angles of the shoulder and the elbow in degrees, for an arm that waves and for one that rests on an aching chest.
    static readonly Vector2 wavingArm = new(-46, 54), achingArm = new(-34, 20);

    SpeakersFace face;
    Vector2 armAngles;
    float nodDegrees, verticalOffset;

    public TalkingFigure(string name, SceneObject? parent, Speaker speaker, bool isIll = false) : base(name, parent)
    {
        this.speaker = speaker;
        this.isIll = isIll;
        FadesAsOne = true;
        armAngles = Speakers.GetRestingArmAngles(speaker);
        Add(new AnimationUpdater());
    }

    /// <summary>Whether all pictures are ready. All of them are requested at once, so that no face is missing when it is needed.</summary>
    bool ArePicturesReady()
    {
        var areReady = true;
        var pictureCache = Engine.Current.Ui.Pictures;
        foreach (var part in (ReadOnlySpan<Speakers.PortraitPart>)[Speakers.Body, Speakers.Arm, Speakers.Forearm])
            foreach (var picture in GetPictureNames(part, BodyVersion)) areReady &= pictureCache.FindOrRequest(picture) is not null;
        foreach (var expression in Faces)
            foreach (var picture in GetPictureNames(Speakers.Head, expression)) areReady &= pictureCache.FindOrRequest(picture) is not null;
        return areReady;
    }

    /// <summary>The version of the body and the arm to draw. If the speaker is ill, the hand that usually waves is relaxed and empty.</summary>
    SpeakersFace BodyVersion => isIll ? SpeakersFace.Suffers : SpeakersFace.Smiles;

    SpeakersFace[] Faces => isIll ? [SpeakersFace.Suffers] : [SpeakersFace.Smiles, SpeakersFace.Speaks, SpeakersFace.Blinks];

    string[] GetPictureNames(Speakers.PortraitPart part, SpeakersFace face) => part.GetPictureNames(speaker, face);

    protected override void Paint(Painter painter)
    {
        if (!ArePicturesReady()) return;
        var unit = Extent.Y / (TopEdge - BottomEdge);
        Vector2 ToLocalPoint(Vector2 point) => new(Extent.X / 2 + point.X * unit, (TopEdge - point.Y) * unit + verticalOffset);
        Show(Speakers.Body, BodyVersion);
        using (painter.ScaleAndRotate(ToLocalPoint(Speakers.NeckPoint), scale: 1, nodDegrees)) Show(Speakers.Head, isIll ? SpeakersFace.Suffers : face);
        using (painter.ScaleAndRotate(ToLocalPoint(Speakers.ShoulderPoint), scale: 1, armAngles.X))
        {
            Show(Speakers.Arm, BodyVersion);
            using (painter.ScaleAndRotate(ToLocalPoint(Speakers.ElbowPoint), scale: 1, armAngles.Y)) Show(Speakers.Forearm, BodyVersion);
        }

        void Show(Speakers.PortraitPart part, SpeakersFace expression) =>
            part.Draw(painter, ToLocalPoint(new(part.X, part.Y)), unit, GetPictureNames(part, expression));
    }

    void UpdatePose(float seconds, float speakingSeconds)
    {
        const float GreetingSeconds = 1.5f, BlinkInterval = 3.4f, BlinkSeconds = 0.13f;
        var isSpeaking = seconds < speakingSeconds;
        var previousPose = (face, nodDegrees, armAngles, verticalOffset);
        var movement = Math.Clamp((speakingSeconds + 0.4f - seconds) / 0.4f, 0, 1);
        nodDegrees = (MathF.Sin(seconds * 5.3f) * 2.4f + MathF.Sin(seconds * 2.1f) * 1.6f) * movement;
        verticalOffset = MathF.Abs(MathF.Sin(seconds * 4.1f)) * -3 * movement;
        var lift = isIll ? 0 : Ease.Out(Math.Clamp(seconds / 0.25f, 0, 1)) * (1 - Ease.Out(Math.Clamp((seconds - GreetingSeconds) / 0.35f, 0, 1)));
        armAngles = Vector2.Lerp(isIll ? achingArm : Speakers.GetRestingArmAngles(speaker), wavingArm + new Vector2(0, MathF.Sin(seconds * 13) * 17), lift);
        face = Engine.Current.Clock.RealPhase % BlinkInterval > BlinkInterval - BlinkSeconds ? SpeakersFace.Blinks
            : isSpeaking && MathF.Sin(seconds * 21) + MathF.Sin(seconds * 12.7f) > -0.3f ? SpeakersFace.Speaks : SpeakersFace.Smiles;
        if (previousPose != (face, nodDegrees, armAngles, verticalOffset)) Repaint();
    }

    public float SpeakingSeconds { get; init; } = 2;

    sealed class AnimationUpdater : Component
    {
        double startTime;
        protected override void OnStarted() => startTime = Engine.Current.Clock.RealTime;
        protected override void OnFrame() =>
            ((TalkingFigure)Object).UpdatePose((float)(Engine.Current.Clock.RealTime - startTime), ((TalkingFigure)Object).SpeakingSeconds);
    }
}
