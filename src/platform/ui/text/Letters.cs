using System.Globalization;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Cuts a text only between what a reader takes for letters: one may be put together from several characters, as é, a vowel sign of Thai, or a
/// face with its colour.
/// </summary>
public static class Letters
{
    /// <summary>As many whole letters from the text's beginning as fit into so many characters.</summary>
    public static string First(string text, int mostCharacters)
    {
        if (text.Length <= mostCharacters) return text;
        var end = 0;
        for (var next = After(text, end); next <= mostCharacters; next = After(text, end)) end = next;
        return text[..end];
    }

    /// <summary>Where the letter ends that begins here.</summary>
    public static int After(string text, int at) =>
        at >= text.Length ? text.Length : at + StringInfo.GetNextTextElementLength(text, at);

    /// <summary>Where the letter begins that ends here.</summary>
    public static int Before(string text, int at)
    {
        var start = 0;
        for (var next = After(text, start); next < at; next = After(text, start)) start = next;
        return start;
    }
}
