using System.Globalization;
using System.Text;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Parses text with tags for the size, the colour and bold type, such as <c>&lt;size=24&gt;</c>, <c>&lt;size=120%&gt;</c>,
/// <c>&lt;color=#FF8800&gt;</c>, <c>&lt;color=red&gt;</c> and <c>&lt;b&gt;</c>, each with a closing tag. Unknown tags are shown as plain text.
/// </summary>
public static class RichText
{
    const int MaxTagLength = 32;

    /// <summary>Escapes user input, such as a name, so that any tags in it are shown as plain text when it is inserted into rich text.</summary>
    public static string Escape(string userInput) => userInput.Replace("<", "<\u2060", StringComparison.Ordinal);

    public static List<TextRun> Parse(string text, TextStyle style)
    {
        var runs = new List<TextRun>();
        if (!text.Contains('<')) return [new TextRun(text, style)];
        var styles = new Stack<(string Tag, TextStyle Before)>();
        var pendingText = new StringBuilder();
        for (var i = 0; i < text.Length;)
        {
            var end = text[i] == '<' ? text.IndexOf('>', i, Math.Min(MaxTagLength, text.Length - i)) : -1;
            if (end < 0 || ApplyTag(text[(i + 1)..end], style, styles) is not { } next)
            {
                if (text[i] != '\u2060') pendingText.Append(text[i]);
                i++;
                continue;
            }
            Flush();
            style = next;
            i = end + 1;
        }
        Flush();
        if (runs.Count == 0) runs.Add(new TextRun("", style));
        return runs;

        void Flush()
        {
            if (pendingText.Length > 0) runs.Add(new TextRun(pendingText.ToString(), style));
            pendingText.Clear();
        }
    }

    static TextStyle? ApplyTag(string tag, TextStyle style, Stack<(string Tag, TextStyle Before)> styles)
    {
        if (tag.StartsWith('/'))
            return styles.TryPeek(out var open) && open.Tag == tag[1..] ? styles.Pop().Before : null;
        var (name, value) = tag.IndexOf('=') is var at and > 0 ? (tag[..at], tag[(at + 1)..]) : (tag, "");
        var next = name switch
        {
            "b" => style with { Typeface = Typeface.Heavy },
            "size" when ParseSize(value, style.Size) is { } size => style with { Size = size },
            "color" when ParseColour(value) is { } colour => style with { Fill = colour },
            _ => null,
        };
        if (next is not null) styles.Push((name, style));
        return next;
    }

    static float? ParseSize(string value, float currentSize)
    {
        var isPercentage = value.EndsWith('%');
        if (!float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var size) || !float.IsFinite(size)) return null;
        return Math.Clamp(isPercentage ? currentSize * size / 100 : size, 4, 200);
    }

    static Colour? ParseColour(string value)
    {
        if (!value.StartsWith('#') || !uint.TryParse(value.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var hex))
            return value switch
            {
                "white" => Platform.Colour.White,
                "red" => Theme.BadTextColour,
                "green" => Theme.GoodTextColour,
                "black" => new Colour(0, 0, 0),
                _ => null
            };
        return value.Length switch
        {
            7 => Platform.Colour.Hex((int)hex),
            9 => Platform.Colour.Hex((int)(hex >> 8)) with { A = (byte)hex },
            _ => null,
        };
    }
}
