using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// A surface for other elements: a rounded box that can have a border, a thick lower edge and a shadow. By default, it keeps the pointer from
/// reaching whatever is beneath it.
/// </summary>
public class Panel : Element
{
    public Panel(string name, SceneObject? parent = null, PanelStyle? style = null) : base(name, parent)
    {
        Style = style ?? Theme.Sheet;
        BlocksPointer = true;
    }

    public PanelStyle Style { get; set => SetAndRepaint(ref field, value); }

    protected override void Paint(Painter painter) => Paint(painter, new Rect(0, 0, Extent.X, Extent.Y), Style);

    internal static void Paint(Painter painter, Rect area, PanelStyle style)
    {
        var radius = MathF.Min(style.Radius, MathF.Min(area.Width, area.Height) / 2);
        if (style.ShadowBlur > 0) painter.Shadow(area, radius, style.ShadowBlur, style.ShadowDrop);
        if (style.LowerEdgeHeight != 0) painter.Box(area.Moved(0, style.LowerEdgeHeight),
            new BoxStyle(style.LowerEdgeColour, radius, Corners: style.Corners, OffsetFromCover: style.LowerEdgeHeight));
        painter.Box(area, new BoxStyle(style.Face, radius, style.Border, style.BorderColour, Corners: style.Corners));
    }
}

/// <summary>An element that is drawn by a function, which receives the painter and the element's size.</summary>
public sealed class PaintedElement(string name, SceneObject? parent, Action<Painter, Vector2> paint) : Element(name, parent)
{
    protected override void Paint(Painter painter) => paint(painter, Extent);

    public void Refresh() => Repaint();
}
