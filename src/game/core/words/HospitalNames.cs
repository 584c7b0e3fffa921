using System.Globalization;
using System.Text;

namespace Wendmoor.Core;

/// <summary>
/// Defines what a hospital's name may contain: letters of any language, including combining marks, as well as digits, asterisks and single
/// spaces, but no space at the beginning.
/// </summary>
public static class HospitalNames
{
    /// <summary>
    /// The name that is saved until the player has chosen one. <see cref="GetDisplayName"/> replaces it with the game's name in the player's language.
    /// </summary>
    public const string Default = "Wendmoor";

    /// <summary>Removes anything that a name may not contain, and replaces offensive words with asterisks.</summary>
    public static string CleanTypedName(string typed)
    {
        var cleanName = new StringBuilder();
        foreach (var rune in typed.EnumerateRunes())
            if (!Rune.IsWhiteSpace(rune)) cleanName.Append(IsPartOfWord(rune) ? rune.ToString() : "");
            else if (cleanName.Length > 0 && cleanName[^1] != ' ') cleanName.Append(' ');
        return cleanName.ToString().ReplaceBadWords();
    }

    /// <summary>
    /// Cleans and shortens a name that was loaded from outside, such as that of another player's hospital. Null stays null, and an empty name
    /// stays empty.
    /// </summary>
    public static string? CleanLoadedName(string? name)
    {
        if (name is null) return null;
        // Very long texts are cut first, because cleaning them would take too long.
        var cleanName = CleanTypedName(name.Length > 4 * Checkers.HospitalNameLimit ? name[..(4 * Checkers.HospitalNameLimit)] : name).Trim();
        return Graphemes.TakeFirst(cleanName, Checkers.HospitalNameLimit).Trim();
    }

    /// <summary>Returns the name to show to the player. If the hospital doesn't have one yet, this is the game's name in the player's language.</summary>
    public static string GetDisplayName(string? name) => name is null or "" or Default ? Texts.Get("GAME_NAME") : name;

    // Combining marks count as part of a word, because many scripts write vowels with them. So do asterisks, because they replace offensive words.
    static bool IsPartOfWord(Rune rune) => Rune.IsLetterOrDigit(rune) || rune.Value == '*'
        || Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
}
