using System.Text;
using System.Text.RegularExpressions;

namespace Wendmoor.Core;

/// <summary>
/// Covers words that don't belong on a hospital's sign. The patterns stand in <c>content/words/*.txt</c>, one a line; what
/// follows a "#" is a remark.
/// </summary>
public sealed class BadWordChecker
{
    static readonly PerRun<BadWordChecker> Current = new(static () =>
    {
        var folder = Path.Combine(Content.Folder, "words");
        return new BadWordChecker(Directory.Exists(folder) ? Directory.GetFiles(folder, "*.txt").Order().SelectMany(File.ReadLines) : []);
    });

    readonly List<Regex> badWordsRegexs = [];

    public BadWordChecker(IEnumerable<string> lines)
    {
        foreach (var line in lines)
            if (line.Split('#')[0].Trim().Replace("\\b", "") is { Length: > 0 } pattern)
                // Without going back over the text no name can make a pattern take for ever.
                badWordsRegexs.Add(new Regex(pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant | RegexOptions.NonBacktracking));
    }

    public static BadWordChecker Instance => Current.Value;

    /// <summary>The text with each bad word as stars.</summary>
    public string Cover(string text)
    {
        var covered = new StringBuilder(text);
        foreach (var pattern in badWordsRegexs)
            foreach (Match match in pattern.Matches(text))
                if (match.Length > 0) covered.Replace(match.Value, new string('*', match.Length));
        return covered.ToString();
    }
}

public static class StringExtention
{
    public static string ReplaceBadWords(this string text) => BadWordChecker.Instance.Cover(text);
}
