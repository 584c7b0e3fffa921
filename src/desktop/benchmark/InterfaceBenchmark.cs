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
        do Frame(() => canvas.Draw(engine.Ui, Width, Height)); while (engine.Ui.Pictures.Requested.Count > 0);

        List<double> empty = [], resting = [], living = [], moving = [], made = [], steps = [];
        for (var i = 0; i < Frames; i++)
        {
            empty.Add(Frame(static () => { }));
            resting.Add(Frame(() => canvas.Draw(engine.Ui, Width, Height)));
        }
        // This panel changes in every frame, as an animated portrait would.
        var piece = new Panel("Piece", engine.Ui.Hud, Theme.Well).Centre(Anchor.Middle, 280, 430);
        for (var i = 0; i < Frames; i++)
        {
            piece.Alpha = i % 2 == 0 ? 0.5f : 0.6f;
            living.Add(Frame(() => canvas.Draw(engine.Ui, Width, Height)));
        }
        piece.Destroy();
        for (var i = 0; i < Frames; i++)
        {
            engine.Ui.Hud.Alpha = i % 2 == 0 ? 0.999f : 1;
            made.Add(Time(() => engine.Ui.Prepare()));
            moving.Add(Frame(() => canvas.Draw(engine.Ui, Width, Height)));
            steps.Add(Time(engine.Step));
        }
        var batches = engine.Ui.Prepare();
        Console.WriteLine(
            $"{name,-11} {Visible(engine.Ui.Hud.Parent!),4} elements, {batches.QuadCount,5} pieces in {batches.Count,2} calls: "
            + $"{Median(resting) - Median(empty):0.00} ms at rest, {Median(living) - Median(empty):0.00} while a part of it moves, "
            + $"{Median(moving) - Median(empty):0.00} while all of it moves; assembled in {Median(made):0.00} ms; a game step takes {Median(steps):0.00} ms");
    }

    static int Visible(SceneObject at) =>
        at.Children.Where(static child => child.Active && child is not Element { Alpha: <= 0 }).Sum(static child => 1 + Visible(child));

    static double Frame(Action draw) => Time(() =>
    {
        Raylib.BeginDrawing();
        Raylib.ClearBackground(Color.White);
        draw();
        Raylib.EndDrawing();
    });

    static double Time(Action act)
    {
        var start = Stopwatch.GetTimestamp();
        act();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
