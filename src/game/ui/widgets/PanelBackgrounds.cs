using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Backgrounds for panels. Add the background before the other elements, so that it is drawn behind them.</summary>
public static class PanelBackgrounds
{
    public static Panel AddLandscape(this Panel panel)
    {
        panel.Style = panel.Style with { Face = Fill.Gradient(0x8FD3FB, 0xE4F6FF) };
        panel.AddBackground("Country", PaintLandscape);
        LargePicture.RoundCorners(panel, panel.Style.Radius);
        return panel;
    }

    static void PaintLandscape(Painter painter, Vector2 size)
    {
        var groundY = size.Y * 0.5f;
        Sky.PaintClouds(painter, size, (0.12f, 0.24f, 74), (0.88f, 0.17f, 92), (0.70f, 0.36f, 44));
        for (var i = 0; i < 4; i++)
            painter.Box(new Rect(size.X * (i * 0.32f - 0.21f), groundY - 22 - i % 2 * 17, size.X * 0.46f, 96),
                new BoxStyle(Fill.Gradient(0xCDEFB4, 0xA9DF8C), Radius: 48));
        foreach (var (x, height) in new[] { (0.05f, 62f), (0.13f, 44f), (0.83f, 48f), (0.90f, 66f), (0.98f, 46f) })
            painter.Icon(Icons.Tree, new(x * size.X, groundY - height * 0.20f), height);
        painter.Box(Rect.CentredAt(size.X / 2, groundY + size.X * 1.5f, size.X * 3, size.X * 3),
            new BoxStyle(Fill.Gradient(0xA6DF78, 0x7CC552), Radius: size.X * 1.5f));
        painter.Box(Rect.CentredAt(size.X / 2, size.Y * 0.70f, MathF.Min(size.X * 0.62f, size.Y * 1.1f), size.Y * 0.34f),
            new BoxStyle(Colour.Hex(0x3C7A2E).MultiplyOpacity(0.30f), Radius: size.Y * 0.17f, Softness: size.Y * 0.08f));
        foreach (var (x, y) in new[] { (0.08f, 0.74f), (0.15f, 0.90f), (0.87f, 0.72f), (0.94f, 0.88f), (0.80f, 0.93f), (0.03f, 0.60f) })
            for (var petal = 0; petal < 5; petal++)
            {
                var (sin, cos) = MathF.SinCos(petal * MathF.Tau / 5);
                painter.Box(Rect.CentredAt(new Vector2(x, y) * size + new Vector2(cos, sin) * 2.6f, 4.4f, 4.4f), new BoxStyle(Colour.White, Radius: 2.2f));
            }
    }

    public static readonly Fill Rose = Fill.Gradient(0xFF9C8A, 0xFFD2C2);

    /// <summary>Adds a round glow with rays as the background.</summary>
    /// <param name="background">The background colour around the glow; null for light blue.</param>
    public static Panel AddGlow(this Panel panel, Fill? background = null)
    {
        panel.Style = panel.Style with { Face = background ?? Fill.Gradient(0x86C9FC, 0xC4E6FF) };
        return panel.AddBackground("Light", static (painter, size) =>
        {
            const int RayCount = 12;
            var middle = size * new Vector2(0.5f, 0.48f);
            for (var i = 0; i < RayCount; i++)
            {
                // Limit the length of the ray, because parts beyond the edge of the panel would be invisible but still take time to draw.
                var (sin, cos) = MathF.SinCos((i + 0.4f) * MathF.Tau / RayCount);
                var length = MathF.Min(size.X / MathF.Abs(sin), size.Y / MathF.Abs(cos)) / 2;
                using (painter.ScaleAndRotate(middle, scale: 1, (i + 0.4f) * 360 / RayCount))
                    painter.Box(new Rect(middle.X - size.Y * 0.075f, middle.Y - length, size.Y * 0.15f, length),
                        new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0.10f), Colour.White.MultiplyOpacity(i % 2 == 0 ? 0.55f : 0.28f)), Softness: 5));
            }
            painter.Box(Rect.CentredAt(middle, size.Y * 0.80f, size.Y * 0.80f),
                new BoxStyle(Colour.Hex(0xFFFBEA).MultiplyOpacity(0.62f), Radius: size.Y * 0.40f, Softness: size.Y * 0.24f));
            painter.Box(Rect.CentredAt(size.X / 2, size.Y * 0.74f, size.Y * 0.72f, size.Y * 0.30f),
                new BoxStyle(Theme.TextColour.MultiplyOpacity(0.26f), Radius: size.Y * 0.15f, Softness: size.Y * 0.07f));
        });
    }

    /// <summary>Adds a row of pale trees and hospitals along the bottom of a page. Buttons can be placed in front of them.</summary>
    public static Panel AddNeighbourhood(this Panel sheet) => sheet.AddBackground("Neighbourhood", static (painter, size) =>
    {
        const float LawnHeight = 46, SkyHeight = 170;
        var corner = Theme.Sheet.Radius;
        var sky = Colour.Hex(0xB4DFFA);
        painter.Box(new Rect(0, size.Y - LawnHeight - SkyHeight, size.X, SkyHeight), new BoxStyle(new Fill(sky.MultiplyOpacity(0), sky)));
        using (painter.Fade(0.62f))
            for (var i = 0; i * 96 + 70 < size.X; i++)
            {
                var isHouse = i % 3 == 1;
                var height = 46 + i * 5 % 4 * 7f;
                painter.Icon(isHouse ? Icons.Clinic : Icons.Tree, new(i * 96 + 50, size.Y - LawnHeight - height * (isHouse ? 0.34f : 0.26f)),
                    isHouse ? height + 16 : height);
            }
        painter.Box(new Rect(0, size.Y - LawnHeight, size.X, LawnHeight), new BoxStyle(Fill.Gradient(0xD3EFC2, 0xB6E39B), Corners: new(0, 0, corner, corner)));
    });

    static Panel AddBackground(this Panel panel, string name, Action<Painter, Vector2> paint)
    {
        new PaintedElement(name, panel, (painter, size) =>
        {
            using (painter.Clip(new Rect(0, 0, size.X, size.Y))) paint(painter, size);
        }).Fill();
        return panel;
    }
}
