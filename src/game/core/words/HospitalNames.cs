using System.Globalization;
using System.Text;

namespace Wendmoor.Core;

/// <summary>What a hospital's name may hold: letters of any language, digits and single blanks; it begins with none.</summary>
public static class HospitalNames
{
    /// <summary>What a record says until the player has chosen a name. Nobody sees it: each reads the game's own name in his letters.</summary>
    public const string First = "Wendmoor";

    /// <summary>Leaves out what a name may not hold, and covers bad words.</summary>
    public static string Clean(string typed)
    {
        var clean = new StringBuilder();
        foreach (var rune in typed.EnumerateRunes())
            if (!Rune.IsWhiteSpace(rune)) clean.Append(IsPartOfWord(rune) ? rune.ToString() : "");
            else if (clean.Length > 0 && clean[^1] != ' ') clean.Append(' ');
        return clean.ToString().ReplaceBadWords();
    }

    /// <summary>A name that came from elsewhere, as this game would have let somebody type it. An empty one says so itself.</summary>
    public static string? Known(string? written)
    {
        if (written is null) return null;
        // So much of it could ever be a name, and cleaning takes time.
        var clean = Clean(written.Length > 4 * Checkers.HospitalNameLimit ? written[..(4 * Checkers.HospitalNameLimit)] : written).Trim();
        return Letters.First(clean, Checkers.HospitalNameLimit).Trim();
    }

    /// <summary>For the player's eyes: a hospital that nobody has named yet is called as the game is.</summary>
    public static string Shown(string? known) => known is null or "" or First ? Texts.Get("GAME_NAME") : known;

    // Many scripts write vowels as marks of their own. Stars are covered words, which stay covered.
    static bool IsPartOfWord(Rune rune) => Rune.IsLetterOrDigit(rune) || rune.Value == '*'
        || Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
