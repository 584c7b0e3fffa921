using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>A close-up of Ben, the bubble boy. He either blows bubbles or looks at them through his wand.</summary>
sealed class Ben : Element
{
    const float Top = 1.36f, Bottom = 0.36f, Frame = 1 / 30f, Round = 3600, BlinksEvery = 3.4f, Blink = 0.13f;

    readonly PaintedScene figure;
    float now, since;

    public Ben(SceneObject parent) : base("Ben", parent) => (FadesWhole, figure) = (true, new PaintedScene("Figure", this, Paint).Fill());

    public bool IsBlowing { get; set { if (field != value) since = now; field = value; } } = true;

    public void Live() => this.Animate(Round, t =>
    {
        if (t * Round - now is > 0 and < Frame) return;
        now = t * Round;
        figure.Refresh();
    }, channel: nameof(Live));

    public void Rest() => Engine.Current.Ui.Motions.Stop(this, nameof(Live));

    void Paint(Painter painter, Vector2 size)
    {
        var unit = size.Y / (Top - Bottom);
        Vector2 Point(Vector2 point) => new(size.X * 0.46f + point.X * unit, (Top - point.Y) * unit);
        var (breath, changed) = (MathF.Sin(now * 2.6f), Ease.Soft(Math.Clamp((now - since) / 0.35f, 0, 1)));
        var face = IsBlowing ? SpeakersFace.Blows
            : now % BlinksEvery > BlinksEvery - Blink ? SpeakersFace.Blinks : now - since < 1.6f ? SpeakersFace.Speaks : SpeakersFace.Smiles;
        Show(Speakers.Body, SpeakersFace.Smiles);
        using (painter.Turn(Point(Speakers.NeckAt), 1, 5 + breath * 1.5f)) Show(Speakers.Head, face);
        // Two poses of the arm. Each consists of the angles of the shoulder, the elbow and the wand in degrees, and the length of the wand below the hand.
        Vector4 blows = new(-50, 62, 120, 79), looks = new(-62, 64, 145, 93);
        var arm = Vector4.Lerp(IsBlowing ? looks : blows, IsBlowing ? blows : looks, changed) + new Vector4(breath * 2, 0, 0, 0);
        using (painter.Turn(Point(Speakers.ShoulderAt), 1, arm.X))
        {
            Show(Speakers.Arm, SpeakersFace.Smiles);
            using (painter.Turn(Point(Speakers.ElbowAt), 1, arm.Y))
            {
                // The forearm is painted after the wand, so that the fingers close around it.
                var (hand, length) = (Point(Speakers.ElbowAt + new Vector2(0, 0.135f)), arm.W);
                using (painter.Turn(hand, 1, arm.Z - arm.X - arm.Y))
                {
                    painter.Box(new Rect(hand.X - 5, hand.Y - 34, 10, length + 34), new BoxStyle(Fill.Of(0xFFD04A, 0xFF9F1F), 5));
                    painter.Box(Rect.Around(hand.X, hand.Y + length + 32, 76, 76), new BoxStyle(Colour.White.Faded(0.28f), 38, 9, Colour.Hex(0xFF7D8F)));
                }
                Show(Speakers.Forearm, SpeakersFace.Smiles);
            }
        }

        void Show(Speakers.Part part, SpeakersFace look) => part.Draw(painter, Point(new(part.X, part.Y)), unit,
            [.. Enumerable.Range(0, part.Cuts * part.Cuts).Select(square => part.Picture(Speaker.BubbleBoy, $"{look}", square))]);
    }
}
