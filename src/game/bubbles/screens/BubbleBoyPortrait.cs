using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>A close-up of Ben, the bubble boy. He either blows bubbles or looks at them through his wand.</summary>
sealed class BubbleBoyPortrait : Element
{
    const float TopEdge = 1.36f, BottomEdge = 0.36f, FrameSeconds = 1 / 30f, AnimationSeconds = 3600, BlinkInterval = 3.4f, BlinkSeconds = 0.13f;

    static readonly SpeakersFace[] faces = [SpeakersFace.Blows, SpeakersFace.Smiles, SpeakersFace.Speaks, SpeakersFace.Blinks];

    readonly PaintedScene figure;
    float time, poseStart;
    SpeakersFace shownFace = SpeakersFace.Blows;

    public BubbleBoyPortrait(SceneObject parent) : base("Ben", parent)
    {
        FadesAsOne = true;
        figure = new PaintedScene("Figure", this, Paint).Fill();
    }

    public bool IsBlowing { get; set { if (field != value) poseStart = time; field = value; } } = true;

    public void StartAnimation() => this.Animate(AnimationSeconds, t =>
    {
        if (t * AnimationSeconds - time is > 0 and < FrameSeconds) return;
        time = t * AnimationSeconds;
        figure.Refresh();
    }, channel: nameof(StartAnimation));

    public void StopAnimation() => Engine.Current.Ui.Motions.Stop(this, nameof(StartAnimation));

    void Paint(Painter painter, Vector2 size)
    {
        var unit = size.Y / (TopEdge - BottomEdge);
        Vector2 ToLocalPoint(Vector2 point) => new(size.X * 0.46f + point.X * unit, (TopEdge - point.Y) * unit);
        var breath = MathF.Sin(time * 2.6f);
        var poseProgress = Ease.Out(Math.Clamp((time - poseStart) / 0.35f, 0, 1));
        var currentFace = IsBlowing ? SpeakersFace.Blows
            : time % BlinkInterval > BlinkInterval - BlinkSeconds ? SpeakersFace.Blinks : time - poseStart < 1.6f ? SpeakersFace.Speaks : SpeakersFace.Smiles;
        // Each face is a separate picture. Until the new one has been drawn, Ben keeps the previous one.
        var pictures = Engine.Current.Ui.Pictures;
        if (pictures.RequestAll(GetPictureNames(Speakers.Head, currentFace))) shownFace = currentFace;
        Show(Speakers.Body, SpeakersFace.Smiles);
        using (painter.ScaleAndRotate(ToLocalPoint(Speakers.NeckPoint), scale: 1, 5 + breath * 1.5f)) Show(Speakers.Head, shownFace);
        // Two poses of the arm. Each consists of the angles of the shoulder, the elbow and the wand in degrees, and the length of the wand below the hand.
        Vector4 blowingPose = new(-50, 62, 120, 79), lookingPose = new(-62, 64, 145, 93);
        var arm = Vector4.Lerp(IsBlowing ? lookingPose : blowingPose, IsBlowing ? blowingPose : lookingPose, poseProgress) + new Vector4(breath * 2, 0, 0, 0);
        using (painter.ScaleAndRotate(ToLocalPoint(Speakers.ShoulderPoint), scale: 1, arm.X))
        {
            Show(Speakers.Arm, SpeakersFace.Smiles);
            using (painter.ScaleAndRotate(ToLocalPoint(Speakers.ElbowPoint), scale: 1, arm.Y))
            {
                // The forearm is painted after the wand, so that the fingers close around it.
                var hand = ToLocalPoint(Speakers.ElbowPoint + new Vector2(0, 0.135f));
                var length = arm.W;
                using (painter.ScaleAndRotate(hand, scale: 1, arm.Z - arm.X - arm.Y))
                {
                    painter.Box(new Rect(hand.X - 5, hand.Y - 34, 10, length + 34), new BoxStyle(Fill.Gradient(0xFFD04A, 0xFF9F1F), Radius: 5));
                    painter.Box(Rect.CentredAt(hand.X, hand.Y + length + 32, 76, 76),
                        new BoxStyle(Colour.White.MultiplyOpacity(0.28f), Radius: 38, Border: 9, Colour.Hex(0xFF7D8F)));
                }
                Show(Speakers.Forearm, SpeakersFace.Smiles);
            }
        }
        // Request the other faces before Ben needs them, but not until everything else on the screen has been drawn.
        if (pictures.Requested.Count == 0)
            foreach (var face in faces) pictures.RequestAll(GetPictureNames(Speakers.Head, face));

        void Show(Speakers.PortraitPart part, SpeakersFace face) => part.Draw(painter, ToLocalPoint(new(part.X, part.Y)), unit, GetPictureNames(part, face));
    }

    static string[] GetPictureNames(Speakers.PortraitPart part, SpeakersFace face) => part.GetPictureNames(Speaker.BubbleBoy, face);
}
