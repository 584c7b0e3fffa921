using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Shows text, which can contain the tags of <see cref="RichText"/>. If the text is too long for one line, it is normally made slightly smaller
/// first. If that isn't enough and there is room for more lines, it is wrapped and, if necessary, also made smaller.
/// </summary>
public class Label : Element
{
    const float MinReadableScale = 0.8f;

    TextBlock? block;
    Vector2 blockSize;
    float blockScale = 1;

    public Label(string name, SceneObject? parent = null, TextStyle? style = null) : base(name, parent) => Style = style ?? Theme.BodyText;

    public string Text { get; set => SetAndRefit(ref field, value ?? ""); } = "";
    public TextStyle Style { get; set => SetAndRefit(ref field, value); }
    public Align Align { get; set => SetAndRefit(ref field, value); } = Align.Centre;

    /// <summary>Less than 1 if the text was made smaller to fit.</summary>
    public float TextScale => blockScale;

    /// <summary>Whether the text is at the top of its rectangle instead of in the middle.</summary>
    public bool IsTextAtTop { get; set => SetAndRefit(ref field, value); }

    /// <summary>
    /// Whether the text is wrapped before it is made smaller, as is usual for a paragraph. Otherwise, it stays on one line if it is readable
    /// there.
    /// </summary>
    public bool Wraps { get; set => SetAndRefit(ref field, value); }

    public override Vector2 Measure(float maxWidth)
    {
        var text = new TextBlock(RichText.Parse(Text, Style), Wraps ? maxWidth : float.PositiveInfinity);
        return new Vector2(MathF.Ceiling(text.Width), text.Height);
    }

    void SetAndRefit<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        block = null;
        Repaint();
        if (AutoSize != AutoSize.None) InvalidateLayout();
    }

    protected override void Paint(Painter painter)
    {
        if (Text.Length == 0) return;
        if (block is null || blockSize != Extent)
        {
            (block, blockScale) = FitText(RichText.Parse(Text, Style), Extent, Wraps, Align);
            blockSize = Extent;
        }
        Paint(painter, block, blockScale, new Rect(0, 0, Extent.X, Extent.Y), Align, IsTextAtTop, Style);
    }

    internal static (TextBlock Block, float Scale) FitText(List<TextRun> runs, Vector2 available, bool wraps, Align align)
    {
        var text = new MeasuredText(runs);
        if (!wraps)
        {
            var line = new TextBlock(text, align: align);
            var scale = line.Width <= available.X ? 1 : available.X / line.Width;
            var minScale = runs.Count == 0 ? 1 : MathF.Max(MinReadableScale, Theme.MinTextSize / runs.Max(static run => run.Style.Size));
            // A text with line breaks of its own may be too tall even if it isn't wrapped.
            var fitsHeight = line.LineCount == 1 || line.Height * scale <= available.Y + 2;
            if (fitsHeight && (scale >= MathF.Min(minScale, 1) || available.Y < line.Height * 1.5f)) return (line, scale);
        }
        // The wrapped text is made smaller if its lines or its longest word don't fit.
        for (var scale = 1f; ; scale *= 0.94f)
        {
            var lines = new TextBlock(text, available.X / scale, align);
            if ((lines.Width * scale <= available.X + 0.5f && lines.Height * scale <= available.Y + 2) || scale < 0.4f)
                return (align == Align.Centre ? BalanceLines(lines, text) : lines, scale);
        }
    }

    /// <summary>
    /// Wraps the text into the same number of lines, but with similar lengths, so that a centred sentence doesn't leave its last word on a line
    /// of its own.
    /// </summary>
    static TextBlock BalanceLines(TextBlock lines, MeasuredText text)
    {
        var minWidth = lines.Width / lines.LineCount;
        var best = lines;
        for (var i = 0; i < 5 && lines.LineCount > 1; i++)
        {
            var width = (minWidth + best.Width) / 2;
            var narrower = new TextBlock(text, width, Align.Centre);
            if (narrower.LineCount == lines.LineCount && narrower.Width <= width) best = narrower; else minWidth = width;
        }
        return best;
    }

    internal static void Paint(Painter painter, TextBlock block, float scale, Rect area, Align align, bool atTop, TextStyle style)
    {
        var width = block.AlignmentWidth * scale;
        var x = align switch { Align.Centre => (area.Width - width) / 2, Align.Right => area.Width - width, _ => 0 };
        // The letters of Open Sans are rather low in their line, so the text is moved up a little.
        var y = atTop ? 0 : (area.Height - block.Height * scale) / 2 - style.Size * scale * 0.055f;
        using (painter.Move(area.X + x, area.Y + y))
        using (painter.ScaleAndRotate(Vector2.Zero, scale)) painter.Text(block, Vector2.Zero);
    }
}
