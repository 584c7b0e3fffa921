using System.Numerics;
using System.Text;

namespace Wendmoor.Platform.Ui;

public readonly record struct PlacedGlyph(Glyph Glyph, Vector2 Base, TextStyle Style);

/// <summary>Text broken into lines and measured; made once and drawn many times. Needs no window.</summary>
public sealed class TextBlock
{
    const int SoftHyphen = 0xAD, MayNotBreak = 0x2060;
    internal const int MayBreak = 0x200B;

    readonly List<PlacedGlyph> glyphs = [];
    readonly List<(int Glyphs, float Width)> ends = [];
    float top, lineHeight, ascent;
    int lineStart;

    public TextBlock(string text, TextStyle style, float maxWidth = float.PositiveInfinity, Align align = Align.Left)
        : this([new TextRun(text, style)], maxWidth, align) { }

    public TextBlock(IReadOnlyList<TextRun> runs, float maxWidth = float.PositiveInfinity, Align align = Align.Left)
    {
        var wordStart = 0;
        float x = 0, wordX = 0, lineEnd = 0;
        var number = (Start: 0, X: 0f, End: 0f);
        int before = 0, beforeThat = 0;
        (int Before, PlacedGlyph Sign) hyphen = (-1, default);
        // A place to break that is taken only where a line has no other.
        (int Start, float X) spare = (0, 0);
        for (var run = 0; run < runs.Count; run++)
        {
            var (text, style) = runs[run];
            Grow(style);
            var (next, lastPiece) = (0, LastPieceFrom(text, 0, run == runs.Count - 1));
            foreach (var rune in text.EnumerateRunes())
            {
                var at = next;
                next += rune.Utf16SequenceLength;
                if (rune.Value == '\r') continue;
                if (rune.Value == '\n')
                {
                    EndLine(glyphs.Count, x);
                    Grow(style);
                    (x, wordX, lineEnd, wordStart, before) = (0, 0, 0, glyphs.Count, 0);
                    lastPiece = LastPieceFrom(text, next, run == runs.Count - 1);
                    continue;
                }
                // Thai has no blanks between its words, but these.
                if (rune.Value == MayBreak && at > lastPiece) spare = (glyphs.Count, x);
                else if (rune.Value == MayBreak) (lineEnd, wordStart, wordX) = (x, glyphs.Count, x);
                if (rune.Value is MayBreak or MayNotBreak)
                {
                    before = 0;
                    continue;
                }
                // Shown only where the word is broken there.
                if (rune.Value == SoftHyphen)
                {
                    var sign = style.Face.Find('-');
                    var end = x + sign.Font.Advance(sign.Index) * style.Size;
                    if (end > maxWidth + 0.01f || glyphs.Count == lineStart) continue;
                    hyphen = (glyphs.Count, new PlacedGlyph(sign, new Vector2(x, 0), style));
                    (wordStart, wordX, lineEnd) = (glyphs.Count, x, end);
                    continue;
                }
                // It stays with its number.
                if (rune.Value == '%' && glyphs.Count == wordStart && number.Start >= lineStart) (wordStart, wordX, lineEnd) = number;
                var glyph = style.Face.Find(style.InCapitals ? Texts.Capital(rune).Value : rune.Value);
                var advance = glyph.Font.Advance(glyph.Index) * style.Size;
                // A no-break space is as wide as another, but no place to break.
                bool blank = Rune.IsWhiteSpace(rune), breaks = blank && rune.Value is not (0xA0 or 0x202F);
                if (LineBreaks.MayBreakBefore(rune.Value, before))
                {
                    if (at > lastPiece || LineBreaks.IsWithinWord(rune.Value, before)) spare = (glyphs.Count, x);
                    else (lineEnd, wordStart, wordX) = (x, glyphs.Count, x);
                }
                if (!blank && x + advance > maxWidth + 0.01f && (wordStart > lineStart || spare.Start > lineStart))
                {
                    if (wordStart <= lineStart) (lineEnd, wordStart, wordX) = (spare.X, spare.Start, spare.X);
                    if (hyphen.Before == wordStart) glyphs.Insert(wordStart++, hyphen.Sign);
                    EndLine(wordStart, lineEnd);
                    Grow(style);
                    for (var i = wordStart; i < glyphs.Count; i++)
                    {
                        Grow(glyphs[i].Style);
                        glyphs[i] = glyphs[i] with { Base = glyphs[i].Base with { X = glyphs[i].Base.X - wordX } };
                    }
                    x -= wordX;
                    spare.X -= wordX;
                    wordX = 0;
                }
                if (breaks) (number, lineEnd) = ((wordStart, wordX, lineEnd), x);
                if (ThaiMarks.Raises(rune.Value, before) && glyphs.Count > 0)
                    glyphs[^1] = glyphs[^1] with { Base = glyphs[^1].Base + ThaiMarks.Raised * style.Size };
                if (!blank) glyphs.Add(new PlacedGlyph(glyph, new Vector2(x, 0) + ThaiMarks.Place(rune.Value, before, beforeThat) * style.Size, style));
                x += advance;
                if (breaks) (wordStart, wordX, hyphen.Before) = (glyphs.Count, x, -1);
                else if (rune.Value == '-' && LineBreaks.MayBreakBehind(text, at)) (lineEnd, wordStart, wordX) = (x, glyphs.Count, x);
                (beforeThat, before) = (before, rune.Value);
            }
        }
        EndLine(glyphs.Count, x);
        Height = top;
        Span = float.IsFinite(maxWidth) ? maxWidth : Width;
        Shift(Span, align);
    }

    /// <summary>Where the last piece begins of the paragraph that begins there; behind the text when that doesn't end in it.</summary>
    static int LastPieceFrom(string text, int start, bool endsHere)
    {
        var length = text.AsSpan(start).IndexOf('\n');
        return length < 0 && !endsHere ? text.Length : start + LineBreaks.LastPieceOf(text.AsSpan(start, length < 0 ? text.Length - start : length));
    }

    public IReadOnlyList<PlacedGlyph> Glyphs => glyphs;
    public int Lines => ends.Count;
    public float Width { get; private set; }
    public float Height { get; }

    /// <summary>The width within which the lines are aligned.</summary>
    public float Span { get; }

    void Grow(TextStyle style)
    {
        lineHeight = MathF.Max(lineHeight, style.Size * style.LineHeight);
        ascent = MathF.Max(ascent, style.Face.Main.Ascent * style.Size);
    }

    /// <summary>Sizes may differ within a line, so its base line is known only when the line is over.</summary>
    void EndLine(int end, float width)
    {
        for (var i = lineStart; i < end; i++) glyphs[i] = glyphs[i] with { Base = glyphs[i].Base + new Vector2(0, top + ascent) };
        ends.Add((end, width));
        lineStart = end;
        Width = Math.Max(Width, width);
        top += lineHeight;
        (lineHeight, ascent) = (0, 0);
    }

    void Shift(float space, Align align)
    {
        if (align == Align.Left) return;
        for (int line = 0, from = 0; line < ends.Count; from = ends[line++].Glyphs)
        {
            var shift = (space - ends[line].Width) * (align == Align.Centre ? 0.5f : 1);
            for (var i = from; i < ends[line].Glyphs; i++) glyphs[i] = glyphs[i] with { Base = glyphs[i].Base + new Vector2(shift, 0) };
        }
    }
}
