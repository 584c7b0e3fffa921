using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Platform.Modelling;

// Flat shapes and text. They consist of ordinary triangles, so text on a static model needs no texture.
public sealed partial class ShapeBuilder
{
    /// <summary>
    /// The map is seen from above, which makes letters on an upright board look flatter. They are stretched to this many times their height to
    /// compensate.
    /// </summary>
    public const float LetterStretch = 1.3f;

    /// <summary>The height of a line, in ems.</summary>
    const float LineHeight = 0.98f;

    /// <summary>Adds a flat piece that has this outline and faces −z. The outline's own y axis points down, as on paper.</summary>
    /// <param name="precision">The x coordinates of the outline are rounded to multiples of this, in the outline's own units.</param>
    /// <param name="sliceWidth">If set, the piece is also divided at multiples of this length, in the same units, so that it can be bent later.</param>
    public void FlatShape(Outline outline, Vector3 at, Vector2 scale, Colour colour, float precision = 0.02f, float sliceWidth = 0)
    {
        var edges = new List<(Vector2 From, Vector2 To, int Direction)>();
        var cuts = new SortedSet<float>();
        foreach (var contour in outline.Contours)
            for (var i = 0; i < contour.Count; i++)
            {
                var a = SnapX(contour[i]);
                var b = SnapX(contour[(i + 1) % contour.Count]);
                if (a.X == b.X) continue;
                cuts.Add(a.X);
                edges.Add(a.X < b.X ? (a, b, 1) : (b, a, -1));
            }
        if (edges.Count == 0) return;
        if (sliceWidth > 0)
            for (var x = MathF.Ceiling(cuts.Min / sliceWidth) * sliceWidth; x < cuts.Max; x += sliceWidth) cuts.Add(x);

        var left = float.NaN;
        var crossedEdges = new List<(float From, float To, int Direction)>();
        foreach (var right in cuts)
        {
            if (!float.IsNaN(left)) FillBetween(left, right);
            left = right;
        }

        Vector2 SnapX(Vector2 point) => point with { X = MathF.Round(point.X / precision) * precision };

        void FillBetween(float from, float to)
        {
            crossedEdges.Clear();
            foreach (var (a, b, direction) in edges)
                if (a.X <= from && b.X >= to) crossedEdges.Add((GetHeightAt(a, b, from), GetHeightAt(a, b, to), direction));
            crossedEdges.Sort(static (one, other) => (one.From + one.To).CompareTo(other.From + other.To));
            var windingNumber = 0;
            var top = default((float From, float To, int Direction));
            foreach (var edge in crossedEdges)
            {
                if (windingNumber == 0) top = edge;
                windingNumber += edge.Direction;
                if (windingNumber == 0) AddSlice(from, to, top, edge);
            }
        }

        static float GetHeightAt(Vector2 a, Vector2 b, float x) => a.Y + (b.Y - a.Y) * (x - a.X) / (b.X - a.X);

        void AddSlice(float from, float to, (float From, float To, int Direction) top, (float From, float To, int Direction) bottom)
        {
            var first = vertices.Count;
            foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(from, top.From), (to, top.To), (to, bottom.To), (from, bottom.From)])
                Add(at + new Vector3(x * scale.X, -y * scale.Y, 0), -Vector3.UnitZ, colour);
            AddQuad(first, first + 1, first + 2, first + 3);
        }
    }

    /// <summary>
    /// Writes text on an upright surface that faces −z, as large as the space allows. The text is broken into lines if that makes it noticeably
    /// larger.
    /// </summary>
    /// <param name="x">The horizontal centre of the space; <paramref name="y"/> is its vertical centre.</param>
    public void WriteText(string text, float x, float y, float z, float width, float height, Colour colour)
    {
        var (lines, size) = FitText(text, width, height / LetterStretch);
        // Ideographs are more complicated than letters. Their outlines are simplified more, because a shape can only hold a limited number of vertices.
        var precision = text.EnumerateRunes().Any(static rune => rune.Value > 0x2E00) ? 0.04f : 0.02f;
        for (var i = 0; i < lines.Length; i++)
        {
            var pen = x - MeasureWidth(lines[i]) * size / 2;
            // Centres capital letters vertically in their line.
            var baseline = y + ((lines.Length - 1) / 2f - i) * LineHeight * size * LetterStretch - 0.36f * size * LetterStretch;
            foreach (var rune in lines[i].EnumerateRunes())
            {
                var glyph = Typeface.Heavy.FindGlyph(rune.Value);
                FlatShape(glyph.Font.GetOutline(glyph.Index), new Vector3(pen, baseline, z), new Vector2(size, size * LetterStretch), colour, precision);
                pen += glyph.Font.GetAdvance(glyph.Index) * size;
            }
        }
    }

    /// <summary>Breaks the text into lines if that makes it noticeably larger.</summary>
    public static (string[] Lines, float Size) FitText(string text, float width, float height)
    {
        const int MaxLines = 3;
        const float MinEnlargement = 1.2f;
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var best = (Lines: (string[])[string.Join(' ', words)], Size: 0f);
        for (var count = 1; count <= Math.Min(MaxLines, words.Length); count++)
        {
            var lines = BreakIntoLines(words, count);
            var size = MathF.Min(width / MathF.Max(lines.Max(MeasureWidth), 0.01f), height / (LineHeight * count));
            if (size > best.Size * (count == 1 ? 1 : MinEnlargement)) best = (lines, size);
        }
        return best;
    }

    /// <summary>Distributes the words over the given number of lines so that the longest line is as short as possible.</summary>
    static string[] BreakIntoLines(ReadOnlySpan<string> words, int count)
    {
        if (count == 1) return [string.Join(' ', words!)];
        string[]? best = null;
        for (var first = 1; first <= words.Length - count + 1; first++)
        {
            string[] lines = [string.Join(' ', words[..first]!), .. BreakIntoLines(words[first..], count - 1)];
            if (best is null || lines.Max(MeasureWidth) < best.Max(MeasureWidth)) best = lines;
        }
        return best!;
    }

    static float MeasureWidth(string text)
    {
        var width = 0f;
        foreach (var rune in text.EnumerateRunes())
        {
            var glyph = Typeface.Heavy.FindGlyph(rune.Value);
            width += glyph.Font.GetAdvance(glyph.Index);
        }
        return width;
    }
}
