using System.Text.RegularExpressions;

namespace Wendmoor.Game.Tests;

public class TranslationTests
{
    /// <summary>A key that stands in two files fails here.</summary>
    static Dictionary<string, string> Read(string language) => TextBook.FilesOf(Path.Combine(Content.Folder, "texts"), language)
        .SelectMany(static file => Content.Read<Dictionary<string, string>>(file)).ToDictionary();

    static string Gaps(string text) => string.Join(' ', Regex.Matches(text, @"\{\d\}").Select(static gap => gap.Value).Order());

    [Fact]
    public void German_says_all_that_English_says() => Assert.Empty(Read("en").Keys.Except(Read("de").Keys));

    [Fact]
    public void Every_language_has_a_file_and_leaves_the_same_gaps_for_numbers_and_names()
    {
        var english = Read("en");
        foreach (var (_, code) in Languages.All)
            Assert.Empty(Read(code).Where(text => !english.TryGetValue(text.Key, out var original) || Gaps(original) != Gaps(text.Value))
                .Select(text => $"{code}: {text.Key}"));
    }
}
