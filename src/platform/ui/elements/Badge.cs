using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>A small red label with a number or a short text, usually on the corner of an element. It is hidden if its text is empty.</summary>
public sealed class Badge : Element
{
    readonly TextStyle style = Theme.Bold(15, Colour.White);

    public Badge(string name, SceneObject? parent = null) : base(name, parent)
    {
        AnchorMin = Anchor.TopRight;
        AnchorMax = Anchor.TopRight;
        Pivot = Anchor.Middle;
        Size = new Vector2(26, 26);
        Active = false;
    }

    public string Text
    {
        get;
        set
        {
            if (field == (value ??= "")) return;
            var isAppearing = field.Length == 0;
            field = value;
            Active = value.Length > 0;
            Size = new Vector2(MathF.Max(26, new TextBlock(value, style).Width + 14), 26);
            Repaint();
            if (isAppearing) this.Animate(Durations.Appear, t => Zoom = t, Ease.OutBack, channel: nameof(Zoom));
        }
    } = "";

    public int Count { set => Text = value <= 0 ? "" : value > 99 ? "99+" : value.ToString(System.Globalization.CultureInfo.InvariantCulture); }

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Shadow(area, radius: 13, blur: 4, drop: 2);
        painter.Box(area, new BoxStyle(Theme.Red.Face, Radius: 13, Border: 2.5f, Colour.White));
        Label.Paint(painter, new TextBlock(Text, style), scale: 1, area, Align.Centre, atTop: false, style);
    }
}
