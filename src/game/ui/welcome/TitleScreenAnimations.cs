using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>The part of the map that the title screen shows, and the positions of its lights and moving details. All positions are on the map.</summary>
/// <param name="size">Half of the visible height, in world units.</param>
/// <param name="sleeper">The position of the person who snores.</param>
/// <param name="lights">The position, height and reach of each light, in tiles.</param>
sealed record TitleScreenView(float x, float y, float size, float[] sleeper, float[][] fireflies, float[][] lights);

/// <summary>The moving parts of the title screen: fireflies, and a "z" that rises from a sleeping person.</summary>
sealed class TitleScreenAnimations(Element screen, TitleScreenView view)
{
    const float BreathSeconds = 4.2f;
    const int SnoreCount = 3;

    public void StartAll()
    {
        for (var i = 0; i < view.fireflies.Length; i++) AddFirefly(view.fireflies[i], i);
        for (var i = 0; i < SnoreCount; i++) AddSnore(BreathSeconds * i / SnoreCount);
    }

    Element CreateElementAt(float[] position) => new("Place", screen) { FollowedPoint = () => new Vector3(position[0], 1, position[1]) };

    void AddFirefly(float[] position, int index)
    {
        var fly = new PaintedElement("Firefly", CreateElementAt(position), Paint).Centre(Anchor.Middle, 24, 24);
        FlyRound();

        // The firefly flies in a figure of eight.
        void FlyRound() => fly.Animate(7 + index % 5, t =>
        {
            var angle = (t + index * 0.37f) * MathF.Tau;
            fly.VisualOffset = new Vector2((34 + index % 3 * 14) * MathF.Sin(angle), 20 * MathF.Sin(2 * angle));
            fly.Alpha = 0.55f + 0.45f * MathF.Sin(3 * angle);
        }).Finished = FlyRound;

        static void Paint(Painter painter, Vector2 size)
        {
            painter.Box(Rect.CentredAt(size / 2, 16, 16), new BoxStyle(Colour.Hex(0xFFE36B).MultiplyOpacity(0.5f), Radius: 8, Softness: 8));
            painter.Box(Rect.CentredAt(size / 2, 4.5f, 4.5f), new BoxStyle(Colour.Hex(0xFFF7BE), Radius: 2.25f));
        }
    }

    /// <summary>Lets a "z" rise from the sleeping person again and again.</summary>
    void AddSnore(float delay)
    {
        var letter = new Label("Z", CreateElementAt(view.sleeper), Theme.Outlined(34, Theme.Blue.Outline)) { Text = "z", Alpha = 0 }.Centre(Anchor.Middle, 60, 60);
        Rise(delay);

        void Rise(float delay) => letter.Animate(BreathSeconds, t =>
        {
            letter.VisualOffset = new Vector2(18 * MathF.Sin(t * 7) + 26 * t, -92 * t);
            letter.Zoom = 0.55f + 0.75f * t;
            letter.Alpha = MathF.Min(1, MathF.Min(t * 6, (1 - t) * 3));
        }, delay: delay).Finished = () => Rise(delay: 0);
    }
}
