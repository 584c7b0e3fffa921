using System.Numerics;

namespace Wendmoor.Platform.Ui;

public readonly record struct PlacedGlyph(Glyph Glyph, Vector2 Origin, TextStyle Style)
{
    internal float Advance => Glyph.Font.GetAdvance(Glyph.Index) * Style.Size;
}

/// <summary>Text arranged in lines. It can be created without a window.</summary>
public sealed class TextBlock
{
    readonly List<PlacedGlyph> glyphs;
    readonly List<(int GlyphEnd, float Width)> lines = [];

    public TextBlock(string text, TextStyle style, float maxWidth = float.PositiveInfinity, Align align = Align.Left)
        : this([new TextRun(text, style)], maxWidth, align) { }

    public TextBlock(IReadOnlyList<TextRun> runs, float maxWidth = float.PositiveInfinity, Align align = Align.Left)
        : this(new MeasuredText(runs), maxWidth, align) { }

    /// <summary>Arranges a text that has already been measured. Use this to try several widths with the same text.</summary>
    public TextBlock(MeasuredText text, float maxWidth = float.PositiveInfinity, Align align = Align.Left)
    {
        glyphs = new(text.Glyphs.Count);
        var first = 0;
        var left = 0f;
        for (var i = 0; i < text.PossibleLineEnds.Count; i++)
        {
            i = FindLineEnd(text.PossibleLineEnds, i, first, left, maxWidth + 0.01f);
            AddLine(text, first, text.PossibleLineEnds[i], left);
            first = text.PossibleLineEnds[i].NextGlyphIndex;
            left = text.PossibleLineEnds[i].NextLineX;
        }
        AlignmentWidth = float.IsFinite(maxWidth) ? maxWidth : Width;
        AlignLines(AlignmentWidth, align);
    }

    public IReadOnlyList<PlacedGlyph> Glyphs => glyphs;
    public int LineCount => lines.Count;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>The width within which the lines are aligned.</summary>
    public float AlignmentWidth { get; }

    /// <summary>
    /// Returns which of the possible line ends to use. If the first word is too wide and can't be divided, the line ends after that word.
    /// </summary>
    static int FindLineEnd(IReadOnlyList<LineEnd> ends, int from, int first, float left, float maxWidth)
    {
        var best = -1;
        for (var i = from; ; i++)
        {
            var end = ends[i];
            var fits = ends[i].EndX - left <= maxWidth;
            if (!fits && best >= 0) return best;
            if (end.ParagraphStyle is not null || !fits && end.Hyphen is null) return i;
            if (fits && end.NextGlyphIndex > first && (best < 0 || !end.IsLastResort || ends[best].IsLastResort)) best = i;
        }
    }

    void AddLine(MeasuredText text, int first, LineEnd end, float left)
    {
        float height = 0, ascent = 0;
        // Text sizes may differ within a line, so its baseline is known only when the whole line has been measured.
        if (first == end.NextGlyphIndex && end.ParagraphStyle is { } style) FitStyle(style);
        for (var i = first; i < end.NextGlyphIndex; i++) FitStyle(text.Glyphs[i].Style);
        var shift = new Vector2(-left, Height + ascent);
        for (var i = first; i < end.NextGlyphIndex; i++) glyphs.Add(MoveGlyph(text.Glyphs[i], shift));
        if (end.Hyphen is { } hyphen) glyphs.Add(MoveGlyph(hyphen, shift));
        // Spaces at the end of a paragraph count towards its width, because the caret of a text field may follow them.
        lines.Add((glyphs.Count, (end.ParagraphStyle is null ? end.EndX : end.NextLineX) - left));
        Width = MathF.Max(Width, lines[^1].Width);
        Height += height;

        void FitStyle(TextStyle style)
        {
            height = MathF.Max(height, style.Size * style.LineHeight);
            ascent = MathF.Max(ascent, style.Typeface.Main.Ascent * style.Size);
        }
    }

    static PlacedGlyph MoveGlyph(PlacedGlyph glyph, Vector2 offset) => glyph with { Origin = glyph.Origin + offset };

    void AlignLines(float space, Align align)
    {
        if (align == Align.Left) return;
        for (int line = 0, from = 0; line < lines.Count; from = lines[line++].GlyphEnd)
        {
            var shift = (space - lines[line].Width) * (align == Align.Centre ? 0.5f : 1);
            for (var i = from; i < lines[line].GlyphEnd; i++) glyphs[i] = MoveGlyph(glyphs[i], new Vector2(shift, 0));
        }
    }
}
