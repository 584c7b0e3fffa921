using System.Diagnostics;
using System.Globalization;
using Raylib_cs;
using Wendmoor.Art;
using Wendmoor.Desktop.Window;
using Wendmoor.Platform.Ui;

namespace Wendmoor.Desktop.Measuring;

/// <summary>
/// Measures how long it takes to draw some of the screens, both at rest and while they change, and how long a step of the game takes on each of
/// them.
/// </summary>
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

    static void Measure(string screenName)
    {
        using var engine = new Engine();
        engine.Ui.Resize(Width, Height);
        GamePictures.Register(engine.Pictures);
        Screens.All[screenName](engine);
        using var canvas = new UiCanvas(engine.Ui);
        // Draws frames until all pictures of models are available, because each frame only creates a few of them.
        do MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)); while (engine.Ui.Pictures.Requested.Count > 0);

        List<double> emptyTimes = [], restingTimes = [], partialChangeTimes = [], fullChangeTimes = [], preparationTimes = [], stepTimes = [];
        for (var i = 0; i < Frames; i++)
        {
            emptyTimes.Add(MeasureFrame(static () => { }));
            restingTimes.Add(MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)));
        }
        // This panel changes in every frame, as an animated portrait would.
        var changingPanel = new Panel("Piece", engine.Ui.Hud, Theme.Well).Centre(Anchor.Middle, 280, 430);
        for (var i = 0; i < Frames; i++)
        {
            changingPanel.Alpha = i % 2 == 0 ? 0.5f : 0.6f;
            partialChangeTimes.Add(MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)));
        }
        changingPanel.Destroy();
        for (var i = 0; i < Frames; i++)
        {
            engine.Ui.Hud.Alpha = i % 2 == 0 ? 0.999f : 1;
            preparationTimes.Add(MeasureTime(() => engine.Ui.PrepareQuads()));
            fullChangeTimes.Add(MeasureFrame(() => canvas.Draw(engine.Ui, Width, Height)));
            stepTimes.Add(MeasureTime(engine.Step));
        }
        var batches = engine.Ui.PrepareQuads();
        Console.WriteLine(
            $"{screenName,-11} {CountVisible(engine.Ui.Hud.Parent!),4} elements, {batches.QuadCount,5} pieces in {batches.Count,2} calls: "
            + $"{GetMedian(restingTimes) - GetMedian(emptyTimes):0.00} ms at rest, {GetMedian(partialChangeTimes) - GetMedian(emptyTimes):0.00} while a part of it moves, "
            + $"{GetMedian(fullChangeTimes) - GetMedian(emptyTimes):0.00} while all of it moves; assembled in {GetMedian(preparationTimes):0.00} ms; a game step takes {GetMedian(stepTimes):0.00} ms");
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

    static double MeasureTime(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double GetMedian(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
