using System.Text.RegularExpressions;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Plays;

sealed partial class OutputCommands(PlayRun run, Engine engine)
{
    /// <summary>Matches most keys of translated texts, such as "HELP/ASK", but not single words, which may be ordinary texts in capitals.</summary>
    [GeneratedRegex("^[A-Z][A-Z0-9]*([_/][A-Z0-9]+)+$")]
    private static partial Regex TextKey { get; }

    public void AddTo(PlayVocabulary vocabulary)
    {
        vocabulary.AddCommand("shot", SaveScreenshot);
        vocabulary.AddCommand("size", Resize);
        vocabulary.AddCommand("log", line => File.WriteAllLines(vocabulary.PrepareFile(line.ReadWord("a file")), run.LogLines));
        vocabulary.AddCommand("print", line =>
        {
            foreach (var text in vocabulary.GetPrintedLines(line)) Console.WriteLine(text);
        });
        vocabulary.AddPrintCommand("ui", _ => Describe());
        vocabulary.AddPrintCommand("focus", _ => [DescribeFocus()]);
    }

    void SaveScreenshot(PlayLine line)
    {
        var vocabulary = PlayVocabulary.Current;
        var file = line.ReadWord("a file");
        Console.WriteLine(run.Window is { } window
            ? $"shot {file}: {GameWindow.PixelWidth} x {GameWindow.PixelHeight}, {window.SaveScreenshot(vocabulary.PrepareFile(file))} colours"
            : $"shot {file}: there is no window");
    }

    void Resize(PlayLine line)
    {
        var (width, height) = PlayScript.ReadSize(line);
        engine.World.Camera.Resize(width, height);
        engine.Ui.Resize(width, height);
        run.Window?.Resize(width, height);
    }

    /// <summary>Fails the play if the screen shows a key that matches <see cref="TextKey"/> instead of the text.</summary>
    public static void RejectTextKeys(Engine engine)
    {
        foreach (var layer in GetLayers(engine)) CheckTexts(layer);

        static void CheckTexts(SceneObject at)
        {
            if (at is not Element { IsActive: true, Alpha: > 0.002f } element) return;
            var text = element switch { Label label => label.Text, Button button => button.Text, _ => "" };
            if (TextKey.IsMatch(text)) throw new PlayFailure($"{element.Name} shows \"{text}\" instead of its text");
            foreach (var child in element.Children) CheckTexts(child);
        }
    }

    static Element[] GetLayers(Engine engine) =>
        [engine.Ui.WorldLayer, engine.Ui.Hud, engine.Ui.Popups, engine.Ui.Toasts, engine.Ui.Tooltips, engine.Ui.PersistentLayer];

    /// <summary>Returns the path of the element that receives key presses; "nothing" if there is none.</summary>
    string DescribeFocus()
    {
        if (engine.Ui.Focus is not { TakesKeys: true, Element: { } chosen }) return "nothing";
        var names = new List<string>();
        for (SceneObject? at = chosen; at is not null && !GetLayers(engine).Contains(at); at = at.Parent) names.Insert(0, at.Name);
        return string.Join('/', names);
    }

    IEnumerable<string> Describe()
    {
        var lines = new List<string>();
        foreach (var layer in GetLayers(engine))
            foreach (var child in layer.Children) Describe(child, depth: 0, lines);
        return lines;
    }

    static void Describe(SceneObject at, int depth, List<string> lines)
    {
        if (at is not Element { IsActive: true, Alpha: > 0.002f } element) return;
        var text = element switch
        {
            Label { Text.Length: > 0 } label => $" \"{label.Text}\"",
            Button { Text.Length: > 0 } button => $" \"{button.Text}\"",
            TextField field => $" \"{field.Text}\"",
            Toggle toggle => toggle.IsOn ? " on" : " off",
            _ => "",
        };
        lines.Add($"{new string(' ', depth * 2)}{element.Name}{text}{(element.IsInteractive ? "" : " (switched off)")}");
        foreach (var child in element.Children) Describe(child, depth + 1, lines);
    }
}
