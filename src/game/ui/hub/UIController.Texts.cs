using System.Globalization;
using System.Text;

namespace Wendmoor.SimpleUI;

// Times and lines as texts.
public sealed partial class UIController
{
    public static string StringToLowerFirstUpper(string toChange) =>
        toChange.Length == 0 ? "" : char.ToUpper(toChange[0], CultureInfo.CurrentCulture) + toChange[1..].ToLower(CultureInfo.CurrentCulture);

    /// <summary>As "1 h 2 min " in the player's language: seconds show only below an hour.</summary>
    public static string GetFormattedTime(int seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        var text = Part(time.Days, Unit("DAYS") + " ") + Part(time.Hours, Unit("HOURS") + " ") + Part(time.Minutes, Unit("MINUTES") + " ")
            + (time.Hours == 0 ? Part(time.Seconds, Unit("SECONDS")) : "");
        return text.Length > 0 ? text : "0" + Unit("SECONDS");

        static string Unit(string key) => " " + Texts.Get("TIME/" + key);
    }

    /// <summary>As "1h 2m " in the player's language, for small places; never less than "1s".</summary>
    public static string GetFormattedShortTime(int seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        var text = Part(time.Days, Short("DAYS") + " ")
            + (time is { Hours: 0, Days: > 0 } ? $"{time.Minutes}{Short("MINUTES")} " : Part(time.Hours, Short("HOURS") + " "))
            + (time.Days == 0 ? Part(time.Minutes, Short("MINUTES") + " ") + (time.Hours == 0 ? Part(time.Seconds, Short("SECONDS")) : "") : "");
        return text.Length > 0 ? text : "1" + Short("SECONDS");
    }

    /// <inheritdoc cref="GetFormattedShortTime(int)"/>
    public static string GetFormattedShortTime(long seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        var text = Part(time.Days, Short("DAYS") + " ") + Part(time.Hours, Short("HOURS") + " ") + (time.Days == 0
            ? Part(time.Minutes, Short("MINUTES") + " ") : "")
            + (time.Hours == 0 ? Part(time.Seconds, Short("SECONDS")) : "");
        return text.Length > 0 ? text : "1" + Short("SECONDS");
    }

    // Stands right after the number; a language that wants a blank there begins it with one.
    static string Short(string key) => Texts.Get("TIME_SHORT/" + key);

    static string Part(int number, string unit) => number == 0 ? "" : number.ToString(CultureInfo.InvariantCulture) + unit;

    /// <summary>Breaks a text into lines of at most so many letters, where it can.</summary>
    public static string DivideStringIntoLines(string? toDivide, int maxLineLength)
    {
        if (maxLineLength < 1 || string.IsNullOrEmpty(toDivide)) return "";
        var words = toDivide.Split(' ');
        if (toDivide.Length <= maxLineLength || words.Length < 2) return toDivide;
        var (result, line) = (new StringBuilder(), "");
        foreach (var word in words)
        {
            if (word.Length + line.Length >= maxLineLength)
            {
                result.Append(line);
                line = Environment.NewLine;
            }
            line += word + " ";
        }
        if (line.Length > 1) result.Append(line);
        return result.ToString();
    }
}
