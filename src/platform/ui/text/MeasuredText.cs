using System.Numerics;
using System.Text;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// A text as one long line, with all the places where it may be broken. It is measured once, and can then be arranged in a
/// <see cref="TextBlock"/> of any width.
/// </summary>
public sealed class MeasuredText
{
    const int SoftHyphen = 0xAD, MayNotBreak = 0x2060;
    internal const int MayBreak = 0x200B;

    readonly List<PlacedGlyph> glyphs = [];
    readonly List<LineEnd> ends = [];

    /// <summary>Where the next glyph begins, and where the previous one ends. There may be spaces between the two.</summary>
    float x, edge;

    int before, beforeThat;

    public MeasuredText(IReadOnlyList<TextRun> runs)
    {
        for (var i = 0; i < runs.Count; i++) Add(runs[i].Text, runs[i].Style, isLast: i == runs.Count - 1);
        if (runs.Count > 0) EndParagraph(runs[^1].Style);
    }

    internal IReadOnlyList<PlacedGlyph> Glyphs => glyphs;

    /// <summary>The places where a line may end, in order. The last one is the end of the text.</summary>
    internal IReadOnlyList<LineEnd> Ends => ends;

    void Add(string text, TextStyle style, bool isLast)
    {
        var (next, lastPiece) = (0, LastPieceFrom(text, 0, isLast));
        foreach (var rune in text.EnumerateRunes())
        {
            var at = next;
            next += rune.Utf16SequenceLength;
            switch (rune.Value)
            {
                case '\r': break;
                case '\n':
                    EndParagraph(style);
                    lastPiece = LastPieceFrom(text, next, isLast);
                    break;
                case MayNotBreak: before = 0; break;
                // Thai has no spaces between words. These characters mark where a line may break instead.
                case MayBreak: MayEnd(isSpare: at > lastPiece); break;
                case SoftHyphen:
                    var sign = new PlacedGlyph(style.Face.Find('-'), new Vector2(x, 0), style);
                    ends.Add(new LineEnd(glyphs.Count, x + sign.Advance, x) { Hyphen = sign });
                    break;
                default:
                    if (LineBreaks.MayBreakBefore(rune.Value, before)) MayEnd(isSpare: at > lastPiece || LineBreaks.IsWithinWord(rune.Value, before));
                    if (Rune.IsWhiteSpace(rune)) AddBlank(rune, style); else AddLetter(rune, style);
                    if (rune.Value == '-' && LineBreaks.MayBreakBehind(text, at)) MayEnd();
                    (beforeThat, before) = (before, rune.Value);
                    break;
            }
        }
    }

    void MayEnd(bool isSpare = false) => ends.Add(new LineEnd(glyphs.Count, edge, x) { IsSpare = isSpare });

    void EndParagraph(TextStyle style)
    {
        // Remove any line ends after the last glyph of the paragraph, because the next line would be empty.
        while (ends.Count > 0 && ends[^1] is { Paragraph: null } end && end.Next == glyphs.Count) ends.RemoveAt(ends.Count - 1);
        ends.Add(new LineEnd(glyphs.Count, edge, x) { Paragraph = style });
        before = 0;
    }

    void AddBlank(Rune blank, TextStyle style)
    {
        x += new PlacedGlyph(style.Face.Find(blank.Value), default, style).Advance;
        // A no-break space is as wide as a normal one, but the line can't break there.
        if (blank.Value is not (0xA0 or 0x202F)) MayEnd();
    }

    void AddLetter(Rune letter, TextStyle style)
    {
        // A percent sign stays on the same line as its number, even if there is a space between them.
        if (letter.Value == '%' && before == ' ' && Rune.IsDigit(new Rune(beforeThat))) ends.RemoveAt(ends.Count - 1);
        if (ThaiMarks.Raises(letter.Value, before) && glyphs.Count > 0)
            glyphs[^1] = glyphs[^1] with { Base = glyphs[^1].Base + ThaiMarks.Raised * style.Size };
        var glyph = style.Face.Find(style.InCapitals ? Texts.Capital(letter).Value : letter.Value);
        glyphs.Add(new PlacedGlyph(glyph, new Vector2(x, 0) + ThaiMarks.Place(letter.Value, before, beforeThat) * style.Size, style));
        edge = x += glyphs[^1].Advance;
    }

    /// <summary>
    /// Returns where the last few characters of a paragraph begin, as <see cref="LineBreaks.LastPieceOf"/> does. If the paragraph continues in
    /// the next section of text, returns the end of this section.
    /// </summary>
    static int LastPieceFrom(string text, int start, bool endsHere)
    {
        var length = text.AsSpan(start).IndexOf('\n');
        return length < 0 && !endsHere ? text.Length : start + LineBreaks.LastPieceOf(text.AsSpan(start, length < 0 ? text.Length - start : length));
    }
}

/// <summary>A place where a line may end.</summary>
/// <param name="Next">The index of the first glyph on the next line.</param>
/// <param name="Edge">The horizontal position at which this line ends.</param>
/// <param name="X">The horizontal position at which the next line begins, after any spaces.</param>
readonly record struct LineEnd(int Next, float Edge, float X)
{
    /// <summary>Whether a line ends here only if it can't end anywhere else.</summary>
    public bool IsSpare { get; init; }

    /// <summary>A hyphen that is shown only if the word is broken here.</summary>
    public PlacedGlyph? Hyphen { get; init; }

    /// <summary>The text style, if a paragraph ends here; otherwise null. An empty paragraph is as high as a line in this style.</summary>
    public TextStyle? Paragraph { get; init; }
}
