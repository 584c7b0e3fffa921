using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>The parts that make a popup look like a shop: a striped awning, a wooden sign, a warm background and wooden shelves.</summary>
public static class ShopStyle
{
    public static readonly PanelStyle Wall = Theme.Sheet with { Face = Fill.Gradient(0xFFF9EC, 0xFFEBCB) };

    static readonly PanelStyle wood = new(Theme.Orange.Face, 20)
    { Border = 4, BorderColour = Colour.White, LowerEdgeHeight = 5, LowerEdgeColour = Theme.Orange.LowerEdge, ShadowBlur = 9, ShadowDrop = 6 };

    /// <summary>Adds the awning, the sign and the close button to the upper edge of the frame.</summary>
    /// <returns>The label on the sign.</returns>
    public static Label AddFront(Element frame, ButtonColours cloth, float signWidth, Action close)
    {
        AddAwning(frame, cloth);
        var sign = new Panel("Sign", frame, wood) { BlocksPointer = false }.Pin(Anchor.Top, signWidth, 58, 0, -16);
        new Button("Close", frame, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = close }.Centre(Anchor.TopRight, 46, 46, -18, 18);
        return new Label("Title", sign, Theme.Outlined(32, Theme.Orange.Outline)).Fill(16, 2, 16, 4);
    }

    static void AddAwning(Element frame, ButtonColours cloth) => new PaintedElement("Awning", frame, (painter, size) =>
    {
        var stripes = (int)MathF.Round(size.X / 52) | 1;
        var stripeWidth = size.X / stripes;
        painter.Box(new Rect(6, size.Y - 18, size.X - 12, 30),
            new BoxStyle(new Fill(new Colour(92, 58, 20, 90), new Colour(92, 58, 20, 0)), Radius: 12, Softness: 8));
        for (var i = 0; i < stripes; i++)
        {
            var (face, edge) = i % 2 == 0 ? (cloth.Face, cloth.LowerEdge) : (Fill.Gradient(0xFFFFFF, 0xFFEFE2), Colour.Hex(0xE3C9B4));
            var corners = new Vector4(i == 0 ? 26 : 0, i == stripes - 1 ? 26 : 0, stripeWidth / 2, stripeWidth / 2);
            painter.Box(new Rect(i * stripeWidth, 3, stripeWidth + 0.5f, size.Y - 3), new BoxStyle(edge, Corners: corners));
            painter.Box(new Rect(i * stripeWidth, 0, stripeWidth + 0.5f, size.Y - 4), new BoxStyle(face, Corners: corners));
        }
        painter.Box(new Rect(18, 5, size.X - 36, 12), new BoxStyle(Colour.White.MultiplyOpacity(0.30f), Radius: 6));
    })
    { AnchorMax = new(1, 0), Pivot = new(0.5f, 0), AnchorMin = new(0, 0), Offset = new(0, -10), Size = new(16, 74) };

    public static PaintedElement AddShelf(Element parent) => new("Plank", parent, static (painter, size) =>
    {
        painter.Box(new Rect(0, 10, size.X, 16), new BoxStyle(new Fill(new Colour(92, 58, 20, 70), new Colour(92, 58, 20, 0)), Radius: 8, Softness: 6));
        painter.Box(new Rect(0, 4, size.X, 15), new BoxStyle(0xB9824A, Radius: 7));
        painter.Box(new Rect(0, 0, size.X, 14), new BoxStyle(Fill.Gradient(0xF6CF97, 0xE0AC6C), Radius: 7));
        painter.Box(new Rect(8, 2, size.X - 16, 3), new BoxStyle(Colour.White.MultiplyOpacity(0.45f), Radius: 1.5f));
    });
}
