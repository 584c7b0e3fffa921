using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Plays;

sealed class LookCommands(PlayRun run, Engine engine)
{
    public void AddTo(PlayVocabulary plays)
    {
        plays.Add("shot", Shoot);
        plays.Add("size", Resize);
        plays.Add("log", line => File.WriteAllLines(plays.Near(line.Word("a file")), run.LogLines));
        plays.Add("print", line =>
        {
            foreach (var text in plays.Print(line)) Console.WriteLine(text);
        });
        plays.AddPrint("ui", _ => Describe());
    }

    void Shoot(PlayLine line)
    {
        var plays = PlayVocabulary.Current;
        var file = line.Word("a file");
        Console.WriteLine(run.Window is { } window
            ? $"shot {file}: {GameWindow.PixelWidth} x {GameWindow.PixelHeight}, {window.Shoot(plays.Near(file))} colours"
            : $"shot {file}: there is no window");
    }

    void Resize(PlayLine line)
    {
        var (width, height) = PlayScript.Size(line);
        engine.World.Camera.Resize(width, height);
        engine.Ui.Resize(width, height);
        run.Window?.Resize(width, height);
    }

    IEnumerable<string> Describe()
    {
        var lines = new List<string>();
        foreach (var layer in (Element[])[engine.Ui.World, engine.Ui.Hud, engine.Ui.Popups, engine.Ui.Toasts, engine.Ui.Tooltips, engine.Ui.Lasting])
            foreach (var child in layer.Children) Describe(child, 0, lines);
        return lines;
    }

    static void Describe(SceneObject at, int depth, List<string> lines)
    {
        if (at is not Element { IsActive: true, Alpha: > 0.002f } element) return;
        var text = element switch
        {
            Label { Text.Length: > 0 } label => $" \"{label.Text}\"",
            Button { Text.Length: > 0 } button => $" \"{button.Text}\"",
            Field field => $" \"{field.Text}\"",
            Toggle toggle => toggle.IsOn ? " on" : " off",
            _ => "",
        };
        lines.Add($"{new string(' ', depth * 2)}{element.Name}{text}{(element.IsInteractive ? "" : " (switched off)")}");
        foreach (var child in element.Children) Describe(child, depth + 1, lines);
    }
}
