using System.Globalization;
using System.Text;

namespace Wendmoor.Platform.Plays;

/// <summary>What a command of a play asks for cannot be done; the text says why.</summary>
public sealed class PlayFailure(string reason) : Exception(reason);

/// <summary>
/// One line of a play: words between blanks, a name with blanks in double quotes, a comment behind #. A command takes
/// its words one after the other; what is missing or left over fails the line.
/// </summary>
public sealed class PlayLine
{
    readonly List<(string Word, int Start)> words = [];
    readonly string text;
    int taken;

    public PlayLine(string text, int number = 1)
    {
        (this.text, Number) = (text, number);
        for (var at = 0; at < text.Length;)
        {
            if (char.IsWhiteSpace(text[at])) { at++; continue; }
            if (text[at] == '#' && (at == 0 || char.IsWhiteSpace(text[at - 1]))) { this.text = text[..at]; break; }
            var start = at;
            words.Add((ReadWord(ref at), start));
        }
    }

    public int Number { get; }
    public string Text => text.Trim();
    public bool IsEmpty => words.Count == 0;
    public bool HasMore => taken < words.Count;

    /// <summary>The next word, which stays.</summary>
    public string? Peek => HasMore ? words[taken].Word : null;

    string ReadWord(ref int at)
    {
        // A quote may also stand within a word, as in "Inhaler Maker"#1.
        var (word, isQuoted) = (new StringBuilder(), false);
        for (; at < text.Length && (isQuoted || !char.IsWhiteSpace(text[at])); at++)
            if (text[at] == '"') isQuoted = !isQuoted; else word.Append(text[at]);
        if (isQuoted) throw new PlayFailure("a closing quote is missing");
        return word.ToString();
    }

    /// <param name="meaning">What the word stands for, as the vocabulary writes it.</param>
    public string Word(string meaning) => HasMore ? words[taken++].Word : throw new PlayFailure($"{meaning} is missing");

    public double Double(string meaning) => Word(meaning) is var word && double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        ? number : throw new PlayFailure($"{meaning} must be a number, not \"{word}\"");

    public int Whole(string meaning) =>
        Word(meaning) is var word && int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
        ? number : throw new PlayFailure($"{meaning} must be a whole number, not \"{word}\"");

    /// <summary>Everything that follows, exactly as it was written.</summary>
    public string Rest()
    {
        if (!HasMore) return "";
        var start = words[taken].Start;
        taken = words.Count;
        return text[start..];
    }

    /// <summary>The same line with none of its words taken, to be done once more.</summary>
    public PlayLine Anew() => new(text, Number);

    public void End()
    {
        if (HasMore) throw new PlayFailure($"\"{words[taken].Word}\" is one word too many");
    }
}
