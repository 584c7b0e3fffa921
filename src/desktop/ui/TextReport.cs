using Wendmoor.Core;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop;

/// <summary>Reports problems with translations, such as missing texts and texts that are too long for the space on the screen.</summary>
static class TextReport
{
    // A text can be shrunk to this fraction of its normal size without looking like a mistake.
    const float MinTextScale = 0.8f;

    /// <param name="arguments">If empty, the report has one line for each language. Otherwise, the first argument is the code of the language to
    /// report on, such as "fr". If "confirm" follows, all texts in this language are marked as up to date.</param>
    public static string Create(IReadOnlyList<string> arguments)
    {
        var folder = Path.Combine(Content.Folder, "texts");
        if (arguments.Count == 0)
            return string.Join('\n', Languages.All.Select(language => new Translation(folder, language.Code) is var one
                ? $"{language.Code,-8} {one.MissingKeys.Count(),5} missing {one.OutdatedKeys.Count(),5} out of date {one.UnchangedKeys.Count(),5} as in English" : ""));
        if (Languages.GetName(arguments[0]) is null) return $"There is no language \"{arguments[0]}\".";
        var translation = new Translation(folder, arguments[0]);
        if (arguments.Contains("confirm")) translation.MarkUpToDate();
        return string.Join('\n', translation.MissingKeys.Select(key => $"missing      {key}: {translation.GetEnglishText(key)}")
            .Concat(translation.OutdatedKeys.Select(key => $"out of date  {key}: {translation.GetEnglishText(key)}"))
            .Concat(translation.UnchangedKeys.Select(key => $"as in English  {key}: {translation.GetEnglishText(key)}")));
    }

    /// <summary>Returns a line for each text on the current screen that is shrunk below <see cref="MinTextScale"/>.</summary>
    public static IEnumerable<string> FindTooLongTexts(Ui ui) => GetDescendants(ui.Hud.Parent!)
        .Select(element => element switch
        {
            Label label => (Text: label.Text, Size: label.Style.Size, Scale: label.TextScale),
            Button button => (Text: button.Text, Size: button.TextSize, Scale: button.TextScale),
            _ => (Text: "", Size: 0, Scale: 1),
        })
        .Where(static text => text.Scale < MinTextScale && text.Text.Length > 0)
        .Select(text => FormattableString.Invariant($"{text.Scale:0%}, {text.Size * text.Scale * ui.Scale:0} pixels: {text.Text.Replace('\n', ' ')}"));

    static IEnumerable<SceneObject> GetDescendants(SceneObject top) => !top.IsActive ? [] : top.Children.SelectMany(GetDescendants).Prepend(top);
}
