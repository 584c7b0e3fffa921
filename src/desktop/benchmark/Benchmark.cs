using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Raylib_cs;
using Wendmoor.Desktop.Window;
using Wendmoor.DevTools.Crowds;

namespace Wendmoor.Desktop.Measuring;

/// <summary>
/// Measures the performance of a full hospital or maternity ward. The scenarios take turns, so that other programs on the machine affect all of
/// them alike.
/// </summary>
sealed class Benchmark
{
    const int Rounds = 6, Width = 1280, Height = 720;
    const double SecondsPerRound = 0.3;

    /// <param name="MaxRelativeCost">The highest acceptable cost, as a multiple of the cost of an empty frame, or 0 for no limit.</param>
    sealed record Scenario(string Name, float HalfVisibleHeight, Action<float>? DrawFrame, double MaxRelativeCost = 0)
    {
        public List<double> FrameTimes { get; } = new(100_000);

        /// <summary>
        /// The processor time of each frame on all cores together, in milliseconds. <see cref="LowProcessorTime"/> is one of the lowest values, which
        /// other programs on the machine hardly affect.
        /// </summary>
        public List<double> ProcessorTimes { get; } = new(100_000);
        public double LowProcessorTime => ProcessorTimes.Order().ElementAt(ProcessorTimes.Count / 10);
        public double MedianFrameTime => GetPercentile(0.5);
        public double GetPercentile(double fraction) => FrameTimes.Order().ElementAt((int)(FrameTimes.Count * fraction));
    }

    const int PeopleCount = 200;

    readonly Vector3 viewCentre;
    readonly string title;

    readonly Engine engine;
    readonly Action<float> draw;
    readonly FrameRenderer renderer = new();
    readonly List<double> stepTimes = new(100_000);
    readonly double secondsUntilWindow, secondsUntilPicture;
    double pendingSeconds;
    long frameAllocatedBytes, stepAllocatedBytes;
    int allocationFrameCount, allocationStepCount;

    Benchmark(bool isWard)
    {
        secondsUntilWindow = GetSecondsSinceStart();
        (viewCentre, title) = isWard ? (new Vector3(52, 0, 50), "A full maternity ward") : (new Vector3(34, 0, 34), "A late player's hospital");
        if (isWard)
        {
            _ = new Engine(seed: 1);
            Maternity.MaternityScene.AddFullWorld();
            SimpleUI.UIController.CreateMaternityUI();
        }
        else _ = new Crowd(PeopleCount, isIll: true);
        engine = Engine.Current;
        draw = Draw;
        if (!isWard) Screens.All["main"](engine);
        Draw(time: 0);
        secondsUntilPicture = GetSecondsSinceStart();
    }

    public static int Run(bool isWard = false)
    {
        DriverMemory.KeepFreedMemory();
        WindowOpener.OpenOrExit(Width, Height);
        FrameRenderer.DrawEmptyFrame();
        new Benchmark(isWard).Measure();
        Raylib.CloseWindow();
        return 0;
    }

    static double GetSecondsSinceStart() => (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;

    void Measure()
    {
        var camera = engine.World.Camera;
        var movedObject = engine.World.StillModels.First(model => model.Instance is { Position: var at } && Vector3.Distance(at, viewCentre) < 5).Object;
        var startPosition = movedObject.Position;
        Scenario[] scenarios =
        [
            new("empty frame", HalfVisibleHeight: 8, DrawFrame: null),
            new("size 8 (start), resting", HalfVisibleHeight: 8, Draw, MaxRelativeCost: 7),
            new("size 8, panning 600 pixels a second", HalfVisibleHeight: 8, time => { Pan(time); Draw(time); }, MaxRelativeCost: 9),
            new("size 8, an object moving every frame", HalfVisibleHeight: 8, time => { movedObject.Position = startPosition + new Vector3(time % 1, 0, 0); Draw(time); }, MaxRelativeCost: 11),
            new("size 9 (widest), resting", HalfVisibleHeight: 9, Draw),
            new("size 9, zooming", HalfVisibleHeight: 9, time => { camera.HalfVisibleHeight = 9 - time % 0.2f; Draw(time); }, MaxRelativeCost: 9),
        ];
        for (var round = 0; round < Rounds; round++)
            foreach (var scenario in scenarios) MeasureScenario(scenario, round);
        MeasureAllocations();
        Report(scenarios);
    }

    void MeasureScenario(Scenario scenario, int round)
    {
        engine.World.Camera.HalfVisibleHeight = scenario.HalfVisibleHeight;
        engine.World.Camera.Target = viewCentre;
        do MeasureFrame(draw, time: 0); while (!renderer.IsFullyDrawn);
        var start = Stopwatch.GetTimestamp();
        for (double elapsedSeconds = 0; elapsedSeconds < SecondsPerRound; elapsedSeconds = Stopwatch.GetElapsedTime(start).TotalSeconds)
        {
            var startProcessorTime = Environment.CpuUsage.TotalTime;
            var frameTime = MeasureFrame(scenario.DrawFrame, round + (float)elapsedSeconds);
            scenario.ProcessorTimes.Add((Environment.CpuUsage.TotalTime - startProcessorTime).TotalMilliseconds);
            scenario.FrameTimes.Add(frameTime);
            if (scenario.DrawFrame is null) continue;
            for (pendingSeconds += frameTime / 1000; pendingSeconds >= Engine.StepSeconds; pendingSeconds -= Engine.StepSeconds) stepTimes.Add(MeasureStep());
        }
    }

    double MeasureStep()
    {
        var start = Stopwatch.GetTimestamp();
        engine.Step();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    void MeasureAllocations()
    {
        engine.World.Camera.HalfVisibleHeight = 8;
        engine.World.Camera.Target = viewCentre;
        do MeasureFrame(draw, time: 0); while (!renderer.IsFullyDrawn);
        for (var i = 0; i < 120; i++)
        {
            var allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
            MeasureFrame(draw, time: 0);
            frameAllocatedBytes += GC.GetAllocatedBytesForCurrentThread() - allocatedBefore;
            allocationFrameCount++;
            if (i % 2 == 1) continue;
            allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
            engine.Step();
            stepAllocatedBytes += GC.GetAllocatedBytesForCurrentThread() - allocatedBefore;
            allocationStepCount++;
        }
    }

    double MeasureFrame(Action<float>? draw, float time)
    {
        var start = Stopwatch.GetTimestamp();
        Raylib.BeginDrawing();
        if (draw is null) Raylib.ClearBackground(Color.White);
        else draw(time);
        Raylib.EndDrawing();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    void Draw(float time)
    {
        engine.BeginDraw(elapsedSeconds: 1 / 60f);
        renderer.Draw(engine, stepFraction: 0.5f);
    }

    void Pan(float time)
    {
        var camera = engine.World.Camera;
        camera.Target = viewCentre + (camera.Right * 600 - camera.Up * 200) * (time % 1 * camera.UnitsPerPixel);
    }

    void Report(Scenario[] scenarios)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var emptyFrameTime = scenarios[0].MedianFrameTime;
        Console.WriteLine($"{title} at {Width} x {Height}, with {engine.World.StillModels.Count} still models, {engine.World.MovingModels.Count} moving ones ({renderer.MovingTriangleCount} triangles in view) and the main screen\n");
        foreach (var scenario in scenarios)
        {
            var relativeCost = scenario.MedianFrameTime / emptyFrameTime;
            var verdict = scenario.MaxRelativeCost == 0 ? "" : relativeCost <= scenario.MaxRelativeCost ? $"  within {scenario.MaxRelativeCost}" : $"  MORE THAN {scenario.MaxRelativeCost}";
            Console.WriteLine(
                $"{scenario.Name,-38} {relativeCost,5:0.0} x empty {scenario.MedianFrameTime,6:0.00} ms {1000 / scenario.MedianFrameTime,5:0} fps, {scenario.LowProcessorTime,5:0.0} ms of "
                + $"all cores in light frames; one in twenty takes over {scenario.GetPercentile(0.95):0.0} ms{verdict}");
        }
        stepTimes.Sort();
        Console.WriteLine($"""

            game step             {stepTimes[stepTimes.Count / 2]:0.00} ms
            garbage               {frameAllocatedBytes / allocationFrameCount} bytes per quiet frame, {stepAllocatedBytes / allocationStepCount} per step
            memory                {Process.GetCurrentProcess().WorkingSet64 / 1_000_000} MB
            start                 {secondsUntilWindow:0.00} s until the window opens, {secondsUntilPicture:0.00} s until the hospital appears
            """);
    }
}
