using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>Paints a sky with the sun and clouds, as the background of panels.</summary>
public static class Sky
{
    public static readonly PanelStyle DayStyle = new(Fill.Gradient(0x4FB2F5, 0xDDF4FF), 14);

    public static void PaintSun(Painter painter, Vector2 position, float size)
    {
        painter.Rays(position, count: 14, width: size * 0.56f, innerRadius: size * 0.2f, outerRadius: size * 5.6f,
            new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0), Colour.White.MultiplyOpacity(0.30f)), Radius: 12, Softness: 14),
            alternateFill: new Fill(Colour.White.MultiplyOpacity(0), Colour.White.MultiplyOpacity(0.14f)));
        painter.Box(Rect.CentredAt(position, size * 2.1f, size * 2.1f),
            new BoxStyle(Colour.Hex(0xFFF6D8).MultiplyOpacity(0.6f), Radius: size * 1.05f, Softness: size * 0.65f));
        painter.Box(Rect.CentredAt(position, size, size), new BoxStyle(Fill.Gradient(0xFFFBEA, 0xFFE9A6), Radius: size / 2));
    }

    /// <param name="clouds">The position of each cloud, as a fraction of the painted area, and its width in units of the canvas.</param>
    public static void PaintClouds(Painter painter, Vector2 size, params ReadOnlySpan<(float X, float Y, float Width)> clouds)
    {
        var white = Fill.Gradient(0xFFFFFF, 0xE6F4FF);
        foreach (var (x, y, width) in clouds)
        {
            var position = new Vector2(x, y) * size;
            painter.Box(Rect.CentredAt(position, width, width * 0.26f), new BoxStyle(white, Radius: width * 0.13f));
            foreach (var (puff, height) in (ReadOnlySpan<(float, float)>)[(-0.20f, 0.34f), (0.06f, 0.46f), (0.28f, 0.28f)])
                painter.Box(Rect.CentredAt(position + new Vector2(puff, -height * 0.24f) * width, height * width, height * width),
                    new BoxStyle(white, Radius: height * width / 2));
        }
    }
}
