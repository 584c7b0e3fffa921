namespace Wendmoor.Platform.Ui;

/// <summary>Where lines may break without a blank: in Japanese and Chinese before almost every character, in Korean nowhere.</summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．・：；！？…）」』】》〉”’ー々ゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ％%", NeverLast = "（「『【《〈“‘";

    /// <param name="before">The character before it in the line, or 0.</param>
    public static bool MayBreakBefore(int character, int before) =>
        before != 0 && (IsIdeograph(character) || (IsIdeograph(before) && character > ' '))
        && !NeverFirst.Contains((char)character) && !NeverLast.Contains((char)before);

    static bool IsIdeograph(int character) => character is >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0;
}
