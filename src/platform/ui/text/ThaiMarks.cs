using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>
/// Offsets for Thai tone marks and for vowels above consonants, in ems. A tone mark above such a vowel is raised, and both move left to make room
/// for the stroke of a tall consonant. The numbers are for Noto Sans Thai.
/// </summary>
static class ThaiMarks
{
    const int SaraAm = 0x0E33;

    public static readonly Vector2 RaisedOffset = new(0, -0.236f);
    static readonly Vector2 besideTallOffset = new(-0.185f, 0);

    public static Vector2 GetOffset(int character, int previous, int secondPrevious)
    {
        if (!IsTone(character) && !IsUpperVowel(character)) return default;
        var isStacked = IsTone(character) && IsUpperVowel(previous);
        return (isStacked ? RaisedOffset : default) + (IsTall(isStacked ? secondPrevious : previous) ? besideTallOffset : default);
    }

    /// <summary>Whether the previous character is a tone mark that must move up to make room for the ring of the vowel after it.</summary>
    public static bool RaisesPreviousTone(int character, int previous) => character == SaraAm && IsTone(previous);

    public static bool IsThai(int character) => character is > 0x0E00 and < 0x0E5C;

    static bool IsTone(int character) => character is >= 0x0E48 and <= 0x0E4C;
    static bool IsUpperVowel(int character) => character is 0x0E31 or >= 0x0E34 and <= 0x0E37 or 0x0E47 or 0x0E4D;
    static bool IsTall(int character) => character is 0x0E1B or 0x0E1D or 0x0E1F;
}
