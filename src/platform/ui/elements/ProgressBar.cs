using System.Numerics;

namespace Wendmoor.Platform.Ui;

public class ProgressBar : Element
{
    public ProgressBar(string name, SceneObject? parent = null, ButtonColours? colours = null) : base(name, parent)
    {
        Colours = colours ?? Theme.Green;
        Size = new Vector2(200, 30);
    }

    public ButtonColours Colours { get; set => SetAndRepaint(ref field, value); }

    /// <summary>The filled part of the bar, from 0 to 1.</summary>
    public float Value { get; set => SetAndRepaint(ref field, float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1)); }
    public string Text { get; set => SetAndRepaint(ref field, value ?? ""); } = "";
    public float TextSize { get; set => SetAndRepaint(ref field, value); } = 15;

    /// <summary>The width at the left end that is covered by another element, in canvas units. The text is placed to the right of it.</summary>
    public float CoveredWidth { get; init; }

    public void AnimateTo(float value, float seconds = Durations.ValueChange)
    {
        var from = Value;
        this.Animate(seconds, t => Value = from + (value - from) * t, Ease.Out, channel: nameof(Value));
    }

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Box(area, new BoxStyle(Theme.TrackFill, area.Height / 2));
        var inside = area.Inset(3);
        float filledWidth = inside.Width * Value, width = MathF.Max(filledWidth, inside.Height);
        if (Value > 0)
            using (painter.Clip(inside with { Width = filledWidth }))   // A nearly empty bar is drawn wide enough for its rounded ends, and then clipped.
            {
                painter.Box(inside with { Width = width }, new BoxStyle(Colours.Face, inside.Height / 2));
                painter.Box(new Rect(inside.X + 5, inside.Y + 2, width - 10, inside.Height * 0.34f),
                    new BoxStyle(Colour.White.MultiplyOpacity(0.4f), inside.Height * 0.17f));
            }
        if (Text.Length == 0) return;
        var textArea = area with { X = CoveredWidth, Width = area.Width - CoveredWidth };
        var (text, scale) = FitText(Theme.Outlined(TextSize, Colours.Outline));
        // White text with an outline is only easy to read on the filled part, so dark text is used elsewhere.
        var isOnFace = Value > 0 && textArea.Centre.X + text.Width * scale / 2 <= inside.X + filledWidth;
        var style = isOnFace ? Theme.Outlined(TextSize, Colours.Outline)
            : Theme.Bold(TextSize) with { OutlineWidth = 2, Outline = Colour.White.MultiplyOpacity(0.8f) };
        if (!isOnFace) (text, scale) = FitText(style);
        Label.Paint(painter, text, scale, textArea, Align.Centre, atTop: false, style);

        (TextBlock, float) FitText(TextStyle style) =>
            Label.FitText(RichText.Parse(Text, style), new Vector2(textArea.Width - textArea.Height, textArea.Height), wraps: false, Align.Centre);
    }
}
