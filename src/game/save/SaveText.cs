using System.Globalization;

namespace Wendmoor.Saving;

/// <summary>
/// Reads and writes the values in saved strings, such as "12+5" or "South". The format doesn't depend on the language of the player's computer.
/// To read a string, split it, convert each part with these methods, and repair or drop whatever can't be read:
/// <code>if (text.Split('/') is [var tag, var amount] &amp;&amp; SaveText.TryParse(amount, out int count)) ...</code>
/// </summary>
public static class SaveText
{
    public static string Join(char separator, params IEnumerable<object?> parts) =>
        string.Join(separator, parts.Select(static part =>
            part is IFormattable number ? number.ToString(null, CultureInfo.InvariantCulture) : part?.ToString()));

    public static bool TryParse(string? text, out int number) => int.TryParse(text, CultureInfo.InvariantCulture, out number);

    public static bool TryParse(string? text, out long number) => long.TryParse(text, CultureInfo.InvariantCulture, out number);

    /// <summary>Rejects infinity and NaN.</summary>
    public static bool TryParse(string? text, out float number) => float.TryParse(text, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    /// <summary>Reads an enum value by its name. Numbers are rejected, because Enum.TryParse would accept any number.</summary>
    public static bool TryParse<T>(string? text, out T value) where T : struct, Enum => Enum.TryParse(text, out value) && Enum.GetName(value) == text;
}
