using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Light that bursts out behind the star with the new level, followed by confetti.</summary>
public sealed class LevelUpFireworks : Element
{
    const float ConfettiSeconds = 5, MaxWaitSeconds = 8, BurstSeconds = 0.5f, FlightSeconds = 1.1f;
    static readonly Colour[] colours = [Colour.Hex(0xFF7D8F), Colour.Hex(0xFFD04A), Colour.Hex(0x74DB5B), Colour.Hex(0x5CC4FF), Colour.Hex(0xB48BFF)];
    static readonly Colour light = Colour.Hex(0xFFE995), gold = Colour.Hex(0xFFB62E);

    readonly record struct Piece(Vector2 StartPosition, Vector2 Speed, float RotationSpeed, float StartTime, int ColourIndex, Vector2 Size);

    readonly PaintedElement drawing;
    readonly Piece[] pieces = new Piece[110];
    float time, confettiTime, endTime;

    public LevelUpFireworks(SceneObject parent, Func<Vector2> getStarPosition) : base("Fireworks", parent)
    {
        this.Fill();
        Active = false;
        drawing = new PaintedElement("Confetti", this, (painter, size) => Paint(painter, size, getStarPosition())).Fill();
    }

    public void ShowRays()
    {
        Active = true;
        confettiTime = float.PositiveInfinity;
        endTime = MaxWaitSeconds;
        this.Animate(MaxWaitSeconds + ConfettiSeconds, t =>
        {
            time = t * (MaxWaitSeconds + ConfettiSeconds);
            drawing.Refresh();
            if (time >= endTime) Stop();
        }, channel: nameof(ShowRays));
    }

    public void DropConfetti()
    {
        if (!Active) ShowRays();
        var random = Engine.Current.VisualRandom;
        for (var i = 0; i < pieces.Length; i++)
            pieces[i] = new(new(random.NextFloat(), random.Between(-0.15f, 0.05f)), new(random.Between(-40f, 40f), random.Between(120f, 300f)),
                random.Between(-260f, 260f), random.Between(0, ConfettiSeconds * 0.45f), i % colours.Length,
                new(random.Between(9f, 15f), random.Between(6f, 10f)));
        confettiTime = time;
        endTime = time + ConfettiSeconds;
    }

    public void Stop() => Active = false;

    void Paint(Painter painter, Vector2 size, Vector2 starPosition)
    {
        using var fade = painter.Fade(MathF.Min(1, endTime - time));
        var burst = Ease.Out(MathF.Min(1, time / BurstSeconds));
        // Until the confetti falls, the background is still bright, so the rays are gold. A lighter colour would be hard to see.
        var (rays, strength) = time < confettiTime ? (gold, 0.75f) : (light, 0.5f);
        painter.Rays(starPosition, count: 12, width: 48, innerRadius: 0, outerRadius: 440 * burst,
            new BoxStyle(new Fill(rays.MultiplyOpacity(0), rays.MultiplyOpacity(strength)), Radius: 20, Softness: 16), startAngle: time * 8);
        painter.Box(Rect.CentredAt(starPosition, 260 * burst, 260 * burst), new BoxStyle(light.MultiplyOpacity(0.75f), Radius: 130, Softness: 70));
        for (var i = 0; time < FlightSeconds && i < 16; i++)
        {
            // Small stars fly out of the large one and fall.
            var progress = time / FlightSeconds;
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var distance = (150 + i % 4 * 60) * Ease.Out(progress);
            using (painter.Fade(1 - progress * progress))
                painter.Icon(Icons.Star, starPosition + new Vector2(cos * distance * 1.5f, sin * distance * 0.8f + 130 * progress * progress),
                    (26 + i % 3 * 9) * (1 - 0.5f * progress), outline: 2,
                    Colour.White, recolour: new Fill(light, gold));
        }
        foreach (var piece in pieces)
        {
            var age = time - confettiTime - piece.StartTime;
            if (age <= 0) continue;
            var position = piece.StartPosition * size + piece.Speed * age + new Vector2(MathF.Sin(age * 3 + piece.RotationSpeed) * 18, 0);
            using (painter.ScaleAndRotate(position, scale: 1, piece.RotationSpeed * age)) painter.Box(Rect.CentredAt(position, piece.Size.X, piece.Size.Y),
                new BoxStyle(colours[piece.ColourIndex], Radius: 2));
        }
    }
}
