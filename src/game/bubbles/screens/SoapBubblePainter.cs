using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>Paints a soap bubble. A few rings at its edge look like a thin film, whose colours change over time.</summary>
static class SoapBubblePainter
{
    static readonly Colour[] filmColours = [Colour.Hex(0xFF8FD0), Colour.Hex(0xFFD56B), Colour.Hex(0x7DF0C8), Colour.Hex(0x6FC8FF), Colour.Hex(0xB79BFF)];

    /// <param name="seconds">A time in seconds. The colours change with it.</param>
    public static void Paint(Painter painter, Vector2 centre, float radius, float seconds)
    {
        painter.Box(Rect.CentredAt(centre, radius * 2, radius * 2),
            new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.10f), Colour.Hex(0xBFEBFF).MultiplyOpacity(0.22f)), radius,
            Border: MathF.Max(1.5f, radius * 0.024f),
                Colour.White.MultiplyOpacity(0.95f)));
        // There are only a few rings, because painting each of them costs as much as painting the whole disc.
        const int Rings = 5;
        for (var i = 0; i < Rings; i++)
        {
            // Each ring is a little off centre, so that the film is thick on one side and thin on the other.
            var inset = (i + 0.6f) * radius * 0.038f;
            var offset = new Vector2(MathF.Cos(seconds * 0.7f + 0.6f), MathF.Sin(seconds * 0.7f + 0.6f)) * inset * 0.55f;
            var colour = filmColours[(i + (int)(seconds * 1.3f)) % filmColours.Length];
            painter.Box(Rect.CentredAt(centre + offset, (radius - inset) * 2, (radius - inset) * 2),
                new BoxStyle(Colour.Clear, radius, Border: radius * 0.056f, colour.MultiplyOpacity(0.62f - i * 0.10f)));
        }
        // The white patches look like reflections of windows.
        using (painter.ScaleAndRotate(centre, scale: 1, -38))
        {
            painter.Box(Rect.CentredAt(centre + new Vector2(0, -radius * 0.74f), radius * 0.52f, radius * 0.20f),
                new BoxStyle(Colour.White.MultiplyOpacity(0.92f), radius * 0.10f));
            painter.Box(Rect.CentredAt(centre + new Vector2(radius * 0.40f, -radius * 0.66f), radius * 0.13f, radius * 0.13f),
                new BoxStyle(Colour.White.MultiplyOpacity(0.9f), radius * 0.07f));
            painter.Box(Rect.CentredAt(centre + new Vector2(0, radius * 0.80f), radius * 0.44f, radius * 0.10f),
                new BoxStyle(Colour.White.MultiplyOpacity(0.55f), radius * 0.05f));
        }
    }

    /// <param name="t">The progress of the animation, from 0 to 1.</param>
    public static void PaintPop(Painter painter, Vector2 centre, float radius, float t)
    {
        using var fade = painter.Fade(1 - t * t * t);
        var distance = radius * (1 + 0.55f * Ease.Out(t));
        // The film tears into pieces, which move apart.
        for (var i = 0; i < 9; i++)
        {
            var colour = filmColours[i % filmColours.Length];
            using (painter.ScaleAndRotate(centre, scale: 1, i * 40 + 12))
            {
                painter.Box(Rect.CentredAt(centre + new Vector2(0, -distance), radius * 0.40f * (1 - 0.5f * t), radius * 0.085f),
                    new BoxStyle(colour.MultiplyOpacity(0.95f), radius * 0.05f, Border: 2, Colour.White));
                painter.Icon(BubbleIcons.Drop, centre + new Vector2(radius * 0.30f, -distance * (1.10f + i % 3 * 0.09f)),
                    radius * (0.24f + i % 2 * 0.10f) * (1 - 0.4f * t), outline: 2, Colour.White);
            }
        }
    }
}
