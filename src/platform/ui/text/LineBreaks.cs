namespace Wendmoor.Platform.Ui;

/// <summary>Where lines may break without a blank: in Japanese and Chinese before almost every character, in Korean nowhere.</summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；！？…）」』】》〉”’ー々ゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ％%", NeverLast = "（「『【《〈“‘";

    // Most sentences end in three, as "ました" and "ですね".
    const int UsualEnding = 3;

    // Shorter words of Thai look lost in a line of their own.
    const int EnoughThai = 4;

    static readonly string[] longEndings = ["でしょう", "ましょう", "ください", "なります", "あります", "できます", "ています"];

    /// <param name="before">The character before it in the line, or 0.</param>
    public static bool MayBreakBefore(int character, int before) =>
        before != 0 && (IsIdeograph(character) || (IsIdeograph(before) && character > ' '))
        && !NeverFirst.Contains((char)character) && !NeverLast.Contains((char)before);

    /// <summary>A word may be divided behind its hyphen, but not into crumbs: "vas-y" and "Кто-то" stay whole.</summary>
    public static bool MayBreakBehind(ReadOnlySpan<char> text, int hyphen)
    {
        const int Crumb = 2;
        int start = hyphen, end = hyphen + 1;
        while (start > 0 && char.IsLetter(text[start - 1])) start--;
        while (end < text.Length && char.IsLetter(text[end])) end++;
        return hyphen - start > Crumb && end - hyphen - 1 > Crumb;
    }

    /// <summary>Both belong to a word in katakana, which is divided only where it fits into no line.</summary>
    public static bool IsWithinWord(int character, int before) => IsKatakana(character) && IsKatakana(before);

    /// <summary>
    /// Where the last piece of a paragraph begins that must not be divided, so that no line holds a lonely character: two of them, or the
    /// whole ending of a Japanese verb, with the characters to which it belongs, or the last words of a Thai one.
    /// </summary>
    public static int LastPieceOf(ReadOnlySpan<char> paragraph)
    {
        var end = paragraph.Length;
        while (end > 0 && !IsLetter(paragraph[end - 1])) end--;
        if (end > 0 && ThaiMarks.IsThai(paragraph[end - 1])) return LastThaiWords(paragraph[..end]);
        if (end == 0 || !IsIdeograph(paragraph[end - 1])) return paragraph.Length;
        foreach (var ending in longEndings)
            if (paragraph[..end].EndsWith(ending)) return end - ending.Length;
        var at = end;
        while (at > 0 && end - at < UsualEnding && IsHiragana(paragraph[at - 1])) at--;
        if (at > 0 && IsHiragana(paragraph[at - 1])) return at;
        for (var i = 0; i < 2 && at > 0 && IsLetter(paragraph[at - 1]) && (end - at < 2 || !IsHiragana(paragraph[at - 1])); i++) at--;
        return at;
    }

    static int LastThaiWords(ReadOnlySpan<char> paragraph)
    {
        var (at, letters) = (paragraph.Length, 0);
        for (; at > 0 && paragraph[at - 1] != ' ' && (paragraph[at - 1] != MeasuredText.MayBreak || letters < EnoughThai); at--)
            if (char.IsLetter(paragraph[at - 1])) letters++;
        return at;
    }

    static bool IsLetter(char character) => char.IsLetterOrDigit(character) || ThaiMarks.IsThai(character) || character is 'ー' or '々';

    static bool IsHiragana(char character) => character is >= 'ぁ' and <= 'ん';

    static bool IsKatakana(int character) => character is >= 'ァ' and <= 'ヺ' or 'ー';

    static bool IsIdeograph(int character) => character is >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0;
}
