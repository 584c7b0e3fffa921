using System.Globalization;
using System.Text;

namespace Wendmoor.Core;

/// <summary>Defines what a hospital's name may contain: letters of any language, digits and single spaces, but no space at the beginning.</summary>
public static class HospitalNames
{
    /// <summary>
    /// The name in a record until the player has chosen one. It is never shown: players see the game's own name in their language instead.
    /// </summary>
    public const string First = "Wendmoor";

    /// <summary>Removes anything that a name may not contain, and covers bad words.</summary>
    public static string Clean(string typed)
    {
        var clean = new StringBuilder();
        foreach (var rune in typed.EnumerateRunes())
            if (!Rune.IsWhiteSpace(rune)) clean.Append(IsPartOfWord(rune) ? rune.ToString() : "");
            else if (clean.Length > 0 && clean[^1] != ' ') clean.Append(' ');
        return clean.ToString().ReplaceBadWords();
    }

    /// <summary>
    /// Changes a name that wasn't typed in this game so that it follows the game's rules. Null stays null, and an empty name stays empty.
    /// </summary>
    public static string? Valid(string? written)
    {
        if (written is null) return null;
        // Very long texts are cut first, because cleaning them would take too long.
        var clean = Clean(written.Length > 4 * Checkers.HospitalNameLimit ? written[..(4 * Checkers.HospitalNameLimit)] : written).Trim();
        return Letters.First(clean, Checkers.HospitalNameLimit).Trim();
    }

    /// <summary>Returns the name to show to the player. A hospital without a name is called the same as the game.</summary>
    public static string Shown(string? known) => known is null or "" or First ? Texts.Get("GAME_NAME") : known;

    // Many scripts write vowels as separate marks. Stars stand for covered words, which must stay covered.
    static bool IsPartOfWord(Rune rune) => Rune.IsLetterOrDigit(rune) || rune.Value == '*'
        || Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
