using System.Numerics;
using Wendmoor.Platform;
using Wendmoor.Platform.Ui;
using static Wendmoor.Art.Palette;

namespace Wendmoor.Art;

/// <summary>The artwork of the screen for the town's weekly event, such as its progress bar. Each piece has a name and can be drawn at any size.</summary>
public static class TownPageArt
{
    static readonly IconArt roof = new(IconArt.Path("M 4 92 L 50 12 L 96 92 Z", Fill.White, growth: 0));

    static readonly Dictionary<string, Action<Painter, Vector2>> parts = new()
    {
        ["PersonalCityBackground"] = PaintHouses,
        ["PersonalBarOutline"] = static (painter, size) =>
        {
            painter.Box(new Rect(0, 0, size.X, size.Y), new BoxStyle(Colour.Hex(0xA8C8EA), size.Y / 2));
            painter.Box(new Rect(2, 2, size.X - 4, size.Y - 4), new BoxStyle(Fill.Gradient(0xFFFFFF, 0xE6F0FC), size.Y / 2 - 2));
        },
        ["PersonalBarFill"] = static (painter, size) =>
        {
            painter.Box(new Rect(0, 0, size.X, size.Y), new BoxStyle(Theme.Green.Face, size.Y / 2));
            painter.Box(new Rect(6, size.Y / 6, size.X - 12, size.Y * 0.28f), new BoxStyle(Colour.White.MultiplyOpacity(0.5f), size.Y * 0.14f));
        },
        // A glowing frame around an element. Its inside is transparent, so that the element stays visible.
        ["GlowPersonal"] = static (painter, size) =>
        {
            for (var i = 0; i < 3; i++)
                painter.Box(new Rect(i * 5, i * 5, size.X - i * 10, size.Y - i * 10),
                    new BoxStyle(Colour.White.MultiplyOpacity(0), 20 - i * 4, Border: 5, BorderColour: Colour.Hex(0xFFD84A).MultiplyOpacity(0.95f - i * 0.35f)));
        },
        ["Table"] = static (painter, size) =>
        {
            painter.Box(new Rect(size.X * 0.16f, size.Y * 0.3f, size.X * 0.1f, size.Y * 0.7f), new BoxStyle(Darken(Wood, 0.12f), 4));
            painter.Box(new Rect(size.X * 0.74f, size.Y * 0.3f, size.X * 0.1f, size.Y * 0.7f), new BoxStyle(Darken(Wood, 0.12f), 4));
            painter.Box(new Rect(0, size.Y * 0.1f, size.X, size.Y * 0.42f), new BoxStyle(WoodDark, size.Y * 0.2f));
            painter.Box(new Rect(0, 0, size.X, size.Y * 0.40f), new BoxStyle(new Fill(Lighten(Wood, 0.3f), Wood), size.Y * 0.2f));
        },
    };

    public static Action<Painter, Vector2>? Find(string name) => parts.GetValueOrDefault(name);

    static void PaintHouses(Painter painter, Vector2 size)
    {
        var houseWidth = size.X / 13;
        var ground = size.Y;
        var shade = Colour.White.MultiplyOpacity(0.30f);
        for (var i = 0; i < 13; i++)
        {
            var houseHeight = size.Y * (0.34f + 0.16f * MathF.Abs(MathF.Sin(i * 2.1f)));
            painter.Box(new Rect(i * houseWidth + 2, ground - houseHeight, houseWidth - 4, houseHeight), new BoxStyle(shade, 3));
            painter.Icon(roof, new Vector2((i + 0.5f) * houseWidth, ground - houseHeight - houseWidth * 0.34f), houseWidth * 1.02f, recolour: shade);
            for (var window = 0; window < 2; window++)
                painter.Box(new Rect((i + 0.24f + window * 0.32f) * houseWidth, ground - houseHeight + 14, houseWidth * 0.18f, houseWidth * 0.22f), new BoxStyle(Colour.White.MultiplyOpacity(0.34f), 2));
        }
    }
}
