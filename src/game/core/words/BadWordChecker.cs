using System.Text;
using System.Text.RegularExpressions;

namespace Wendmoor.Core;

/// <summary>
/// Replaces offensive words in names with asterisks. The patterns are in <c>content/words/*.txt</c>, one per line; anything after a "#" is a
/// comment.
/// </summary>
public sealed class BadWordChecker
{
    static readonly PerRun<BadWordChecker> Current = new(static () => Read(Folder));

    readonly List<Regex> badWordsRegexs = [];

    public BadWordChecker(IEnumerable<string> lines)
    {
        foreach (var line in lines)
            if (line.Split('#')[0].Trim().Replace("\\b", "") is { Length: > 0 } pattern)
                // The patterns are matched without backtracking, because it would make the check of some names extremely slow.
                badWordsRegexs.Add(new Regex(pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.NonBacktracking));
    }

    public static BadWordChecker Instance => Current.Value;

    static string Folder => Path.Combine(Content.Folder, "words");

    /// <summary>Reads the patterns in the background. Otherwise, the game would freeze for a moment when the first name is checked.</summary>
    public static async Task ReadInBackground()
    {
        var folder = Folder;
        Current.Set(await Background.Run(() => Read(folder)));
    }

    static BadWordChecker Read(string folder) =>
        new(Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt").Order().SelectMany(File.ReadLines) : []);

    public string ReplaceBadWords(string text)
    {
        var result = new StringBuilder(text);
        foreach (var pattern in badWordsRegexs)
            foreach (Match match in pattern.Matches(text))
                if (match.Length > 0) result.Replace(match.Value, new string('*', match.Length));
        return result.ToString();
    }
}

public static class StringExtention
{
    public static string ReplaceBadWords(this string text) => BadWordChecker.Instance.ReplaceBadWords(text);
}
