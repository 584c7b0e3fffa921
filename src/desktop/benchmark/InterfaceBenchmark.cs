using System.Diagnostics;
using System.Globalization;
using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Measuring;

/// <summary>Measures how long it takes to draw some of the screens, at rest and while they change, and how long a step of the game takes on them.</summary>
static class InterfaceBenchmark
{
    const int Width = 1280, Height = 720, Frames = 200;

    public static int Run()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        DriverMemory.KeepFreedMemory();
        WindowOpener.OpenOrExit(Width, Height);
        foreach (var name in (string[])["main", "settings", "storage", "next-level", "report", "languages", "crowded"]) Measure(name);
        Raylib.CloseWindow();
        return 0;
    }

    static void Measure(string name)
    {
        using var engine = new Engine();
        engine.Ui.Resize(Width, Height);
        GamePictures.Register(engine.Pictures);
        Screens.All[name](engine);
        using var canvas = new UiCanvas(engine.Ui);
        // Draws frames until all pictures of models are available, because each frame only creates a few of them.
        do MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)); while (engine.Ui.Pictures.Requested.Count > 0);

        List<double> empty = [], resting = [], partlyChanging = [], fullyChanging = [], preparing = [], steps = [];
        for (var i = 0; i < Frames; i++)
        {
            empty.Add(MeasureFrame(static () => { }));
            resting.Add(MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)));
        }
        // This panel changes in every frame, as an animated portrait would.
        var changingPanel = new Panel("Piece", engine.Ui.Hud, Theme.Well).Centre(Anchor.Middle, 280, 430);
        for (var i = 0; i < Frames; i++)
        {
            changingPanel.Alpha = i % 2 == 0 ? 0.5f : 0.6f;
            partlyChanging.Add(MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)));
        }
        changingPanel.Destroy();
        for (var i = 0; i < Frames; i++)
        {
            engine.Ui.Hud.Alpha = i % 2 == 0 ? 0.999f : 1;
            preparing.Add(MeasureTime(() => engine.Ui.PrepareQuads()));
            fullyChanging.Add(MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)));
            steps.Add(MeasureTime(engine.Step));
        }
        var batches = engine.Ui.PrepareQuads();
        Console.WriteLine(
            $"{name,-11} {CountVisible(engine.Ui.Hud.Parent!),4} elements, {batches.QuadCount,5} pieces in {batches.Count,2} calls: "
            + $"{GetMedian(resting) - GetMedian(empty):0.00} ms at rest, {GetMedian(partlyChanging) - GetMedian(empty):0.00} while a part of it moves, "
            + $"{GetMedian(fullyChanging) - GetMedian(empty):0.00} while all of it moves; assembled in {GetMedian(preparing):0.00} ms; a game step takes {GetMedian(steps):0.00} ms");
    }

    static int CountVisible(SceneObject at) =>
        at.Children.Where(static child => child.Active && child is not Element { Alpha: <= 0 }).Sum(static child => 1 + CountVisible(child));

    static double MeasureFrame(Action draw) => MeasureTime(() =>
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.White);
        draw();
        Raylib.EndDrawing();
    });

    static double MeasureTime(Action act)
    {
        var start = Stopwatch.GetTimestamp();
        act();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double GetMedian(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
