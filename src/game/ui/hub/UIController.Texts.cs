using System.Text;

namespace Wendmoor.SimpleUI;

// Formats times and breaks texts into lines.
public sealed partial class UIController
{
    /// <summary>Formats a time such as "1 h 2 min " in the player's language. Seconds are left out if there are hours.</summary>
    public static string GetFormattedTime(int seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        var text = FormatUnit(time.Days == 1 ? "TIME/DAY" : "TIME/DAYS", time.Days) + FormatUnit("TIME/HOURS", time.Hours) + FormatUnit("TIME/MINUTES", time.Minutes)
            + (time.Hours == 0 ? FormatUnit("TIME/SECONDS", time.Seconds) : "");
        return text.Length > 0 ? text : Texts.Get("TIME/SECONDS", 0);
    }

    /// <summary>Formats a time such as "1h 2m " in the player's language, for places with little room. The shortest time is "1s".</summary>
    public static string GetFormattedShortTime(int seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        return time is { Days: > 0, Hours: 0 } ? Texts.Get("TIME_SHORT/DAYS", time.Days) + Texts.Get("TIME_SHORT/MINUTES", time.Minutes)
            : GetFormattedShortTime((long)seconds);
    }

    /// <inheritdoc cref="GetFormattedShortTime(int)"/>
    public static string GetFormattedShortTime(long seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 0));
        var text = FormatUnit("TIME_SHORT/DAYS", time.Days) + FormatUnit("TIME_SHORT/HOURS", time.Hours)
            + (time.Days == 0 ? FormatUnit("TIME_SHORT/MINUTES", time.Minutes) : "") + (time.Hours == 0 ? FormatUnit("TIME_SHORT/SECONDS", time.Seconds) : "");
        return text.Length > 0 ? text : Texts.Get("TIME_SHORT/SECONDS", 1);
    }

    /// <summary>Formats a time in its largest unit only, such as "2h" for 2 hours and 50 minutes.</summary>
    public static string GetRoughTime(int seconds)
    {
        var time = TimeSpan.FromSeconds(Math.Max(seconds, 1));
        return (time.Days > 0 ? Texts.Get("TIME_SHORT/DAYS", time.Days) : time.Hours > 0 ? Texts.Get("TIME_SHORT/HOURS", time.Hours)
            : time.Minutes > 0 ? Texts.Get("TIME_SHORT/MINUTES", time.Minutes) : Texts.Get("TIME_SHORT/SECONDS", time.Seconds)).Trim();
    }

    // No space is added here, because the texts of the units already contain one where the language needs it.
    static string FormatUnit(string key, int number) => number == 0 ? "" : Texts.Get(key, number);

    /// <summary>Breaks a text into lines of at most this many characters, if possible.</summary>
    public static string DivideStringIntoLines(string? toDivide, int maxLineLength)
    {
        if (maxLineLength < 1 || string.IsNullOrEmpty(toDivide)) return "";
        var words = toDivide.Split(' ');
        if (toDivide.Length <= maxLineLength || words.Length < 2) return toDivide;
        var result = new StringBuilder();
        var line = "";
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
