using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>A night sky with the moon and stars. On the title screen, its darkness also hides the far end of the map.</summary>
static class NightSky
{
    const int StarCount = 46, StarGroupCount = 3;
    const float Height = 330;

    public static readonly Colour DarkBlue = Colour.Hex(0x0D143E);

    public static void AddTo(Element screen)
    {
        // The two gradients overlap, which makes the top of the sky almost opaque.
        foreach (var height in (ReadOnlySpan<float>)[Height, Height / 2])
            new Panel("Dark", screen, new PanelStyle(new Fill(DarkBlue.MultiplyOpacity(0.9f), DarkBlue.MultiplyOpacity(0)), Radius: 0)) { BlocksPointer = false }.FillWidthAtTop(height);
        AddStars(screen);
        new PaintedElement("Moon", screen, PaintMoon).Centre(Anchor.TopRight, 300, 300, -150, 96);
    }

    public static void AddStars(Element screen)
    {
        for (var i = 0; i < StarGroupCount; i++) Twinkle(new PaintedElement("Stars", screen, CreateStarPainter(i)).FillWidthAtTop(Height), i);
    }

    /// <summary>Returns a function that paints one group of stars. Each group twinkles at its own speed.</summary>
    static Action<Painter, Vector2> CreateStarPainter(int group) => (painter, size) =>
    {
        for (var i = group; i < StarCount; i += StarGroupCount)
        {
            var (x, y) = (i * 0.618034f % 1, i * 0.754878f % 1);
            var position = new Vector2(x * size.X, y * y * 190 + 12);
            var radius = 1.1f + i % 4 * 0.55f;
            var colour = Colour.Hex(0xDDE6FF).MultiplyOpacity(0.95f - y * 0.5f);
            painter.Box(Rect.CentredAt(position, radius * 5, radius * 5), new BoxStyle(colour.MultiplyOpacity(0.35f), radius * 2.5f, Softness: radius * 2.5f));
            painter.Box(Rect.CentredAt(position, radius * 2, radius * 2), new BoxStyle(colour, radius));
        }
    };

    static void Twinkle(Element stars, int group) =>
        stars.Animate(2.6f + group * 0.7f, t => stars.Alpha = 0.72f + 0.28f * MathF.Cos(t * MathF.Tau)).Finished = () => Twinkle(stars, group);

    public static void PaintMoon(Painter painter, Vector2 size)
    {
        var middle = size / 2;
        PaintDisc(0, 0, 92, Colour.Hex(0xC7D3FF).MultiplyOpacity(0.30f), softness: 60);
        PaintDisc(0, 0, 58, Fill.Gradient(0xFFFBEA, 0xFFE9B4));
        foreach (var (x, y, radius) in (ReadOnlySpan<(float, float, float)>)[(-22, -14, 13), (16, -28, 8), (20, 12, 17), (-12, 28, 9), (-38, 12, 6)])
            PaintDisc(x, y, radius, Colour.Hex(0xE9CF93).MultiplyOpacity(0.55f));

        void PaintDisc(float x, float y, float radius, Fill fill, float softness = 0) =>
            painter.Box(Rect.CentredAt(middle + new Vector2(x, y), radius * 2, radius * 2), new BoxStyle(fill, radius, Softness: softness));
    }
}
