using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Desktop.Plays;

/// <summary>Measures how long the game takes for each step and, in a window, for each frame. There are two frames per step.</summary>
sealed class MeasureCommand(PlayRun run, Engine engine)
{
    const float PanPixelsPerFrame = 10;

    /// <summary>If a frame takes longer than this many milliseconds, players notice a pause.</summary>
    const int LateFrameMilliseconds = 50;

    public void AddTo(PlayVocabulary vocabulary) => vocabulary.AddCommand("measure", Measure);

    void Measure(PlayLine line)
    {
        var count = Math.Max((int)(line.ReadDouble("a number of seconds") * 30), 1);
        var isPanning = line.NextWord == "panning";
        if (isPanning)
        {
            line.ReadWord("panning");
            engine.Input.Press(MouseButton.Left);
        }
        using var action = line.HasMoreWords ? PlayVocabulary.Current.Execute(line).GetEnumerator() : null;
        List<double> stepTimes = [], emptyFrameTimes = [], fullFrameTimes = [];
        for (int i = 0, waitSteps = 0; i < count; i++, waitSteps--)
        {
            while (waitSteps <= 0 && action?.MoveNext() == true) waitSteps = action.Current;
            var start = Stopwatch.GetTimestamp();
            engine.Step();
            stepTimes.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            for (var half = 0; half < 2 && run.Window is { } window; half++)
            {
                if (isPanning) engine.Input.MovePointer(engine.Input.PointerPosition + new Vector2(i % 60 < 30 ? PanPixelsPerFrame : -PanPixelsPerFrame, 0));
                var (emptyTime, fullTime) = window.MeasureFrame(Engine.StepSeconds / 2, half / 2f);
                emptyFrameTimes.Add(emptyTime);
                fullFrameTimes.Add(fullTime);
            }
        }
        if (isPanning) engine.Input.Release(MouseButton.Left);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"measure: a step takes {GetPercentile(stepTimes, 0.5):0.00} ms, one in twenty takes over {GetPercentile(stepTimes, 0.95):0.00}, the longest {GetPercentile(stepTimes, 1):0.00}"));
        if (fullFrameTimes.Count > 0)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"measure: a frame takes {GetPercentile(fullFrameTimes, 0.5):0.0} ms, {GetPercentile(fullFrameTimes, 0.5) / GetPercentile(emptyFrameTimes, 0.5):0.0} times as long as an empty one; one in twenty takes over "
                + $"{GetPercentile(fullFrameTimes, 0.95):0.0}, the longest {GetPercentile(fullFrameTimes, 1):0.0}; {fullFrameTimes.Count(static time => time > LateFrameMilliseconds)} of {fullFrameTimes.Count} take over {LateFrameMilliseconds}"));
    }

    static double GetPercentile(List<double> times, double fraction) => times.Order().ElementAt((int)((times.Count - 1) * fraction));
}
