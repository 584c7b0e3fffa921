using System.Globalization;
using System.Text;

namespace Wendmoor.Platform.Plays;

/// <summary>Thrown if a line of a play fails. The message says why.</summary>
public sealed class PlayFailure(string reason) : Exception(reason);

/// <summary>
/// One line of a play, which is a script that controls the game as a player would. Words are separated by spaces, names with spaces are in double
/// quotes, and comments begin with #. A command takes its words one after another, and the line fails if any are missing or left over.
/// </summary>
public sealed class PlayLine
{
    readonly List<(string Word, int Start)> words = [];
    readonly string text;
    int position;

    public PlayLine(string text, int number = 1)
    {
        this.text = text;
        Number = number;
        for (var at = 0; at < text.Length;)
        {
            if (char.IsWhiteSpace(text[at])) { at++; continue; }
            if (text[at] == '#' && (at == 0 || char.IsWhiteSpace(text[at - 1]))) { this.text = text[..at]; break; }
            var start = at;
            words.Add((ParseWord(ref at), start));
        }
    }

    public int Number { get; }
    public string Text => text.Trim();
    public bool IsEmpty => words.Count == 0;
    public bool HasMoreWords => position < words.Count;

    /// <summary>How many words have been read. Set this back to read words again.</summary>
    internal int Position { get => position; set => position = value; }

    /// <summary>The next word; null if there is none. Reading this property doesn't take the word from the line.</summary>
    public string? NextWord => HasMoreWords ? words[position].Word : null;

    string ParseWord(ref int at)
    {
        // Quotes may also enclose only part of a word, as in "Inhaler Maker"#1.
        var word = new StringBuilder();
        var isQuoted = false;
        for (; at < text.Length && (isQuoted || !char.IsWhiteSpace(text[at])); at++)
            if (text[at] == '"') isQuoted = !isQuoted;
            else word.Append(text[at]);
        if (isQuoted) throw new PlayFailure("a closing quote is missing");
        return word.ToString();
    }

    /// <param name="meaning">What the word stands for, as it should appear in the message if the word is missing.</param>
    public string ReadWord(string meaning) => HasMoreWords ? words[position++].Word : throw new PlayFailure($"{meaning} is missing");

    public double ReadDouble(string meaning) =>
        ReadWord(meaning) is var word && double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        ? number : throw new PlayFailure($"{meaning} must be a number, not \"{word}\"");

    public int ReadInt(string meaning) =>
        ReadWord(meaning) is var word && int.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
        ? number : throw new PlayFailure($"{meaning} must be a whole number, not \"{word}\"");

    /// <summary>Returns the rest of the line, including quotes and repeated spaces.</summary>
    public string ReadRestOfLine()
    {
        if (!HasMoreWords) return "";
        var start = words[position].Start;
        position = words.Count;
        return text[start..];
    }

    /// <summary>Returns a copy of this line from which no words have been read yet, so that it can be run again.</summary>
    public PlayLine Copy() => new(text, Number);

    public void ExpectEnd()
    {
        if (HasMoreWords) throw new PlayFailure($"\"{words[position].Word}\" is one word too many");
    }
}
