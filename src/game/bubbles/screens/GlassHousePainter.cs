using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Bubbles;

/// <summary>The background of the bubble boy's screen: the street, seen through the panes of the glass house, and a worktop in the foreground.</summary>
static class GlassHousePainter
{
    const float CounterHeight = 118;

    public static void Paint(Painter painter, Vector2 size)
    {
        var groundY = size.Y - CounterHeight - 92;
        painter.Box(new Rect(0, 0, size.X, size.Y), new BoxStyle(Fill.Gradient(0xAFE3FF, 0xECF9FF)));
        foreach (var (x, y, scale) in new[] { (0.16f, 0.13f, 1.1f), (0.52f, 0.07f, 0.8f), (0.84f, 0.07f, 1.0f) })
            PaintCloud(painter, new(x * size.X, y * size.Y), scale);
        for (var i = 0; i < 5; i++)
            painter.Box(Rect.CentredAt(size.X * (0.02f + i * 0.24f), groundY + 90, 440, 300 + i % 2 * 60),
                new BoxStyle(Fill.Gradient(0xC2EDA4, 0x9CDB84), Radius: 150));
        painter.Icon(Icons.Clinic, new(size.X * 0.62f, groundY - 74), 220);
        foreach (var (x, height) in new[] { (0.30f, 130f), (0.39f, 96f), (0.505f, 120f), (0.74f, 136f), (0.81f, 100f), (0.94f, 150f) })
            painter.Icon(Icons.Tree, new(x * size.X, groundY - height * 0.34f), height);
        painter.Box(new Rect(0, groundY, size.X, 26), new BoxStyle(Fill.Gradient(0xF6EBD4, 0xE4D5B8)));
        painter.Box(new Rect(0, groundY + 24, size.X, 80), new BoxStyle(Fill.Gradient(0xB3BCCB, 0xA3ADBF)));
        for (var i = 0; i * 122 < size.X; i++) painter.Box(new Rect(i * 122 + 20, groundY + 54, 62, 8),
            new BoxStyle(Colour.White.MultiplyOpacity(0.8f), Radius: 4));
        painter.Icon(WardIcons.Ambulance, new(size.X * 0.435f, groundY + 8), 124);
        // Paint a light haze over the street, so that the bubbles stand out.
        painter.Box(new Rect(0, groundY - 200, size.X, 130),
            new BoxStyle(new Fill(Colour.Hex(0xEAF8FF).MultiplyOpacity(0), Colour.Hex(0xEAF8FF).MultiplyOpacity(0.48f))));
        painter.Box(new Rect(0, groundY - 70, size.X, size.Y - CounterHeight - groundY + 80),
            new BoxStyle(new Fill(Colour.Hex(0xEAF8FF).MultiplyOpacity(0.48f), Colour.Hex(0xF2FBFF).MultiplyOpacity(0.52f))));
        PaintPanes(painter, size);
        PaintCounter(painter, size);
    }

    static void PaintCloud(Painter painter, Vector2 position, float scale)
    {
        foreach (var (x, y, width, height) in new[] { (0f, 0f, 210f, 52f), (-34f, -26f, 92f, 76f), (34f, -36f, 112f, 96f) })
            painter.Box(Rect.CentredAt(position + new Vector2(x, y) * scale, width * scale, height * scale),
                new BoxStyle(Colour.White, Radius: height * scale / 2));
    }

    static void PaintPanes(Painter painter, Vector2 size)
    {
        var barColour = Colour.White;
        var edgeColour = Colour.Hex(0xB9DDF2);
        float top = -230, bottom = size.Y - CounterHeight;
        // Light falls in slanting bands.
        for (var i = 0; i < 5; i++)
            using (painter.ScaleAndRotate(new(size.X * (0.08f + i * 0.23f), 300), scale: 1, 24))
                painter.Box(new Rect(size.X * (0.08f + i * 0.23f), -200, i % 2 == 0 ? 84 : 30, 1000), new BoxStyle(Colour.White.MultiplyOpacity(0.20f)));
        for (var i = 0; i <= 4; i++)
        {
            var x = size.X * i / 4;
            painter.Box(new Rect(x - 8, 40, 19, bottom - 40), new BoxStyle(edgeColour));
            painter.Box(new Rect(x - 8, 40, 14, bottom - 40), new BoxStyle(barColour));
        }
        foreach (var y in (ReadOnlySpan<float>)[66, bottom - 150])
        {
            painter.Box(new Rect(0, y, size.X, 14), new BoxStyle(edgeColour));
            painter.Box(new Rect(0, y, size.X, 10), new BoxStyle(barColour));
        }
        painter.Box(new Rect(-60, top, size.X + 120, 304), new BoxStyle(Colour.Clear, Radius: 150, Border: 16, barColour));
    }

    static void PaintCounter(Painter painter, Vector2 size)
    {
        var top = size.Y - CounterHeight;
        painter.Box(new Rect(0, top + 10, size.X, CounterHeight), new BoxStyle(Fill.Gradient(0x58B9E8, 0x3F97D2)));
        for (var i = 0; i * 104 < size.X; i++) painter.Box(new Rect(i * 104 + 8, top + 36, 92, 110),
            new BoxStyle(Fill.Gradient(0x84D4F6, 0x5FB8E6), Radius: 12));
        painter.Box(new Rect(-10, top + 12, size.X + 20, 24), new BoxStyle(Colour.Hex(0x2A6FA8).MultiplyOpacity(0.45f), Radius: 8, Softness: 8));
        painter.Box(new Rect(-10, top - 8, size.X + 20, 32), new BoxStyle(Fill.Gradient(0xFFFFFF, 0xD9ECFA), Radius: 12));
    }

    /// <summary>Paints foam around an object on the worktop.</summary>
    public static void PaintFoam(Painter painter, Vector2 position, float width, int seed)
    {
        // All shadows are painted first, so that the foam looks like a single piece.
        for (var i = 0; i < 26; i++)
        {
            var isShadow = i < 13;
            var k = i % 13;
            var (x, r) = ((k / 12f - 0.5f) * width, 12 + (k * 7 + seed) % 5 * 4f);
            var lift = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(2 * x / width, 2))) * 18 * ((k + seed) % 3) / 2;
            painter.Box(Rect.CentredAt(position + new Vector2(x, isShadow ? 4 - lift : -lift), r * 2, r * 2),
                new BoxStyle(isShadow ? Colour.Hex(0xA9D6F0) : Fill.Gradient(0xFFFFFF, 0xE9F7FF), Radius: r));
        }
    }
}
