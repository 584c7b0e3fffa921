using System.Numerics;
using System.Text;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// A text as one long line, with all the places where it may be broken. It is measured once, and can then be arranged in a
/// <see cref="TextBlock"/> of any width.
/// </summary>
public sealed class MeasuredText
{
    const int SoftHyphen = 0xAD, WordJoiner = 0x2060;
    internal const int ZeroWidthSpace = 0x200B;

    readonly List<PlacedGlyph> glyphs = [];
    readonly List<LineEnd> possibleLineEnds = [];

    /// <summary>Where the next glyph begins, and where the previous one ends. There may be spaces between the two.</summary>
    float x, glyphEnd;

    int previousCharacter, secondPreviousCharacter;

    public MeasuredText(IReadOnlyList<TextRun> runs)
    {
        for (var i = 0; i < runs.Count; i++) Add(runs[i].Text, runs[i].Style, isLast: i == runs.Count - 1);
        if (runs.Count > 0) EndParagraph(runs[^1].Style);
    }

    internal IReadOnlyList<PlacedGlyph> Glyphs => glyphs;

    /// <summary>The places where a line may end, in order. The last one is the end of the text.</summary>
    internal IReadOnlyList<LineEnd> PossibleLineEnds => possibleLineEnds;

    void Add(string text, TextStyle style, bool isLast)
    {
        var next = 0;
        var lastPieceStart = FindLastPieceStart(text, start: 0, isLast);
        foreach (var rune in text.EnumerateRunes())
        {
            var at = next;
            next += rune.Utf16SequenceLength;
            switch (rune.Value)
            {
                case '\r': break;
                case '\n':
                    EndParagraph(style);
                    lastPieceStart = FindLastPieceStart(text, next, isLast);
                    break;
                case WordJoiner: previousCharacter = 0; break;
                // Thai has no spaces between words. Zero-width spaces mark where a line may break instead.
                case ZeroWidthSpace: AddPossibleLineEnd(isLastResort: at > lastPieceStart); break;
                case SoftHyphen:
                    var hyphen = new PlacedGlyph(style.Typeface.FindGlyph('-'), new Vector2(x, 0), style);
                    possibleLineEnds.Add(new LineEnd(glyphs.Count, x + hyphen.Advance, x) { Hyphen = hyphen });
                    break;
                default:
                    if (LineBreaks.MayBreakBefore(rune.Value, previousCharacter))
                        AddPossibleLineEnd(isLastResort: at > lastPieceStart || LineBreaks.IsWithinKatakanaWord(rune.Value, previousCharacter));
                    if (Rune.IsWhiteSpace(rune)) AddSpace(rune, style);
                    else AddLetter(rune, style);
                    if (rune.Value == '-' && LineBreaks.MayBreakAfterHyphen(text, at)) AddPossibleLineEnd();
                    secondPreviousCharacter = previousCharacter;
                    previousCharacter = rune.Value;
                    break;
            }
        }
    }

    void AddPossibleLineEnd(bool isLastResort = false) => possibleLineEnds.Add(new LineEnd(glyphs.Count, glyphEnd, x) { IsLastResort = isLastResort });

    void EndParagraph(TextStyle style)
    {
        // Remove any line ends after the last glyph of the paragraph, because the next line would be empty.
        while (possibleLineEnds.Count > 0 && possibleLineEnds[^1] is { ParagraphStyle: null } end
            && end.NextGlyphIndex == glyphs.Count) possibleLineEnds.RemoveAt(possibleLineEnds.Count - 1);
        possibleLineEnds.Add(new LineEnd(glyphs.Count, glyphEnd, x) { ParagraphStyle = style });
        previousCharacter = 0;
    }

    void AddSpace(Rune space, TextStyle style)
    {
        x += new PlacedGlyph(style.Typeface.FindGlyph(space.Value), default, style).Advance;
        // A line can't break at a no-break space.
        if (space.Value is not (0xA0 or 0x202F)) AddPossibleLineEnd();
    }

    void AddLetter(Rune letter, TextStyle style)
    {
        // A percent sign stays on the same line as its number, even if there is a space between them.
        if (letter.Value == '%' && previousCharacter == ' '
            && Rune.IsDigit(new Rune(secondPreviousCharacter))) possibleLineEnds.RemoveAt(possibleLineEnds.Count - 1);
        if (ThaiMarks.RaisesPreviousTone(letter.Value, previousCharacter) && glyphs.Count > 0)
            glyphs[^1] = glyphs[^1] with { Origin = glyphs[^1].Origin + ThaiMarks.RaisedOffset * style.Size };
        var glyph = style.Typeface.FindGlyph(style.InCapitals ? Texts.ToCapital(letter).Value : letter.Value);
        glyphs.Add(new PlacedGlyph(glyph, new Vector2(x, 0) + ThaiMarks.GetOffset(letter.Value, previousCharacter, secondPreviousCharacter) * style.Size,
            style));
        glyphEnd = x += glyphs[^1].Advance;
    }

    /// <summary>
    /// Returns where the last few characters of a paragraph begin, as <see cref="LineBreaks.FindLastPieceStart"/> does. If the paragraph continues in
    /// the next section of text, returns the end of this section.
    /// </summary>
    static int FindLastPieceStart(string text, int start, bool endsHere)
    {
        var length = text.AsSpan(start).IndexOf('\n');
        return length < 0 && !endsHere ? text.Length : start + LineBreaks.FindLastPieceStart(text.AsSpan(start, length < 0 ? text.Length - start : length));
    }
}

/// <summary>A place where a line may end.</summary>
/// <param name="NextLineX">The horizontal position at which the next line begins, after any spaces.</param>
readonly record struct LineEnd(int NextGlyphIndex, float EndX, float NextLineX)
{
    /// <summary>Whether a line ends here only if it can't end anywhere else.</summary>
    public bool IsLastResort { get; init; }

    /// <summary>A hyphen that is shown only if the word is broken here.</summary>
    public PlacedGlyph? Hyphen { get; init; }

    /// <summary>The text style, if a paragraph ends here; otherwise null. An empty paragraph is as high as a line in this style.</summary>
    public TextStyle? ParagraphStyle { get; init; }
}
