using System.Globalization;
using System.Text;

namespace Wendmoor.Customising;

/// <summary>What a hospital's name may hold: letters of any language, digits and blanks; it begins with none.</summary>
public static class HospitalNames
{
    /// <summary>Leaves out what a name may not hold, and covers bad words.</summary>
    public static string Clean(string typed)
    {
        var clean = new StringBuilder();
        foreach (var rune in typed.EnumerateRunes())
            if (Rune.IsWhiteSpace(rune) ? clean.Length > 0 : IsPartOfWord(rune)) clean.Append(Rune.IsWhiteSpace(rune) ? " " : rune.ToString());
        return clean.ToString().ReplaceBadWords();
    }

    // Many scripts write vowels as marks of their own. Stars are covered words, which stay covered.
    static bool IsPartOfWord(Rune rune) => Rune.IsLetterOrDigit(rune) || rune.Value == '*'
        || Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
