namespace Wendmoor.Platform.Ui;

/// <summary>
/// Decides where a line may break other than at a space. Japanese and Chinese text can break before almost every character, but Korean text only
/// breaks at spaces.
/// </summary>
static class LineBreaks
{
    const string NeverFirstInLine = "、。，．・：；！？…）」』】》〉”’ー々ゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ％%", NeverLastInLine = "（「『【《〈“‘";

    // How many hiragana characters the ending of a Japanese sentence usually has. Examples are "ました" and "ですね".
    const int EndingLength = 3;

    // The last line of a Thai paragraph should have at least this many letters, because fewer would look lost.
    const int MinThaiLetters = 4;

    static readonly string[] longEndings = ["でしょう", "ましょう", "ください", "なります", "あります", "できます", "ています"];

    /// <param name="previous">The previous character; 0 at the start of a paragraph and after a word joiner.</param>
    public static bool MayBreakBefore(int character, int previous) =>
        previous != 0 && (IsIdeograph(character) || (IsIdeograph(previous) && character > ' '))
        && !NeverFirstInLine.Contains((char)character) && !NeverLastInLine.Contains((char)previous);

    /// <summary>Whether a word may be divided after its hyphen. Words with a very short part, such as "vas-y" and "Кто-то", stay whole.</summary>
    public static bool MayBreakAfterHyphen(ReadOnlySpan<char> text, int hyphen)
    {
        const int ShortPartLength = 2;
        int start = hyphen, end = hyphen + 1;
        while (start > 0 && char.IsLetter(text[start - 1])) start--;
        while (end < text.Length && char.IsLetter(text[end])) end++;
        return hyphen - start > ShortPartLength && end - hyphen - 1 > ShortPartLength;
    }

    /// <summary>Whether both characters belong to the same katakana word. Such a word is divided only if it doesn't fit on a line.</summary>
    public static bool IsWithinKatakanaWord(int character, int previous) => IsKatakana(character) && IsKatakana(previous);

    /// <summary>
    /// Returns where the last few characters of a paragraph begin. These should stay together, so that the last line isn't too short. In Japanese
    /// and Chinese, they are usually the last two to five characters, and in Thai the last word or words. In other languages, returns the end of
    /// the paragraph.
    /// </summary>
    public static int FindLastPieceStart(ReadOnlySpan<char> paragraph)
    {
        var end = paragraph.Length;
        while (end > 0 && !IsLetter(paragraph[end - 1])) end--;
        if (end > 0 && ThaiMarks.IsThai(paragraph[end - 1])) return FindLastThaiWordsStart(paragraph[..end]);
        if (end == 0 || !IsIdeograph(paragraph[end - 1])) return paragraph.Length;
        foreach (var ending in longEndings)
            if (paragraph[..end].EndsWith(ending)) return end - ending.Length;
        var at = end;
        while (at > 0 && end - at < EndingLength && IsHiragana(paragraph[at - 1])) at--;
        if (at > 0 && IsHiragana(paragraph[at - 1])) return at;
        for (var i = 0; i < 2 && at > 0 && IsLetter(paragraph[at - 1]) && (end - at < 2 || !IsHiragana(paragraph[at - 1])); i++) at--;
        return at;
    }

    static int FindLastThaiWordsStart(ReadOnlySpan<char> paragraph)
    {
        var at = paragraph.Length;
        var letters = 0;
        for (; at > 0 && paragraph[at - 1] != ' ' && (paragraph[at - 1] != MeasuredText.ZeroWidthSpace || letters < MinThaiLetters); at--)
            if (char.IsLetter(paragraph[at - 1])) letters++;
        return at;
    }

    static bool IsLetter(char character) => char.IsLetterOrDigit(character) || ThaiMarks.IsThai(character) || character is 'ー' or '々';

    static bool IsHiragana(char character) => character is >= 'ぁ' and <= 'ん';

    static bool IsKatakana(int character) => character is >= 'ァ' and <= 'ヺ' or 'ー';

    static bool IsIdeograph(int character) => character is >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0;
}
