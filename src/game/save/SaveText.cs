using System.Globalization;

namespace Wendmoor.Saving;

/// <summary>
/// The small texts of the record, as "12+5" or "South". They look the same in every language of the player's machine. Whoever reads one
/// splits it, asks here for each piece, and repairs or drops what can't be read:
/// <code>if (text.Split('/') is [var tag, var amount] &amp;&amp; SaveText.Read(amount, out int count)) ...</code>
/// </summary>
public static class SaveText
{
    public static string Join(char separator, params IEnumerable<object?> parts) =>
        string.Join(separator, parts.Select(static part =>
            part is IFormattable number ? number.ToString(null, CultureInfo.InvariantCulture) : part?.ToString()));

    public static bool Read(string? piece, out int number) => int.TryParse(piece, CultureInfo.InvariantCulture, out number);

    public static bool Read(string? piece, out long number) => long.TryParse(piece, CultureInfo.InvariantCulture, out number);

    /// <summary>Only what can be written again: neither endless nor no number.</summary>
    public static bool Read(string? piece, out float number) => float.TryParse(piece, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    /// <summary>A value by its name alone; a number would pass for any.</summary>
    public static bool Read<T>(string? piece, out T value) where T : struct, Enum => Enum.TryParse(piece, out value) && Enum.GetName(value) == piece;
}
