using System.Globalization;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Splits text without breaking apart anything that a reader sees as one letter. Such a letter may consist of several characters, for example a
/// letter with an accent or an emoji with a skin tone.
/// </summary>
public static class Graphemes
{
    /// <summary>Returns as many whole letters from the beginning of the text as fit into the given number of characters.</summary>
    public static string TakeFirst(string text, int maxCharacters)
    {
        if (text.Length <= maxCharacters) return text;
        var end = 0;
        for (var next = NextBoundary(text, end); next <= maxCharacters; next = NextBoundary(text, end)) end = next;
        return text[..end];
    }

    /// <summary>Returns the end of the letter that begins at this position.</summary>
    public static int NextBoundary(string text, int at) =>
        at >= text.Length ? text.Length : at + StringInfo.GetNextTextElementLength(text, at);

    /// <summary>Returns the beginning of the letter that ends at this position.</summary>
    public static int PreviousBoundary(string text, int at)
    {
        var start = 0;
        for (var next = NextBoundary(text, start); next < at; next = NextBoundary(text, start)) start = next;
        return start;
    }
}
