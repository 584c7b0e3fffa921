using Wendmoor.Core;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>What translators want to know: what is missing, what is out of date, and what is too long for its place.</summary>
static class TextReport
{
    // A label shrinks so far without looking like a mistake.
    const float LeastFit = 0.8f;

    /// <param name="words">Nothing for all languages, a line each; or one as "fr"; and "confirm" when all its texts are up to date.</param>
    public static string Of(IReadOnlyList<string> words)
    {
        var folder = Path.Combine(Content.Folder, "texts");
        if (words.Count == 0)
            return string.Join('\n', Languages.All.Select(language => new Translation(folder, language.Code) is var one
                ? $"{language.Code,-8} {one.Missing.Count(),5} missing {one.OutOfDate.Count(),5} out of date {one.Same.Count(),5} as in English" : ""));
        if (Languages.NameOf(words[0]) is null) return $"There is no language \"{words[0]}\".";
        var translation = new Translation(folder, words[0]);
        if (words.Contains("confirm")) translation.Confirm();
        return string.Join('\n', translation.Missing.Select(key => $"missing      {key}: {translation.English(key)}")
            .Concat(translation.OutOfDate.Select(key => $"out of date  {key}: {translation.English(key)}"))
            .Concat(translation.Same.Select(key => $"as in English  {key}: {translation.English(key)}")));
    }

    /// <summary>The texts of a drawn screen that had to get much smaller to fit.</summary>
    public static IEnumerable<string> TooLong(Ui ui) => Below(ui.Hud.Parent!)
        .Select(element => element switch
        {
            Label label => (label.Text, Size: label.Style.Size, label.Shrunk),
            Button button => (button.Text, Size: button.TextSize, button.Shrunk),
            _ => ("", 0, 1),
        })
        .Where(static text => text.Shrunk < LeastFit && text.Item1.Length > 0)
        .Select(text => FormattableString.Invariant($"{text.Shrunk:0%}, {text.Size * text.Shrunk * ui.Scale:0} pixels: {text.Item1.Replace('\n', ' ')}"));

    static IEnumerable<SceneObject> Below(SceneObject top) => !top.IsActive ? [] : top.Children.SelectMany(Below).Prepend(top);
}
