using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Desktop.Plays;

/// <summary>Measures how long the game takes for each step and, in a window, for each frame. There are two frames per step.</summary>
sealed class MeasureCommand(PlayRun run, Engine engine)
{
    const float PanPerFrame = 10;

    /// <summary>If a frame takes longer than this many milliseconds, players notice a pause.</summary>
    const int LateFrameMilliseconds = 50;

    public void AddTo(PlayVocabulary plays) => plays.Add("measure", Measure);

    void Measure(PlayLine line)
    {
        var count = Math.Max((int)(line.ReadDouble("a number of seconds") * 30), 1);
        var isPanning = line.NextWord == "panning";
        if (isPanning)
        {
            line.ReadWord("panning");
            engine.Input.Press(MouseButton.Left);
        }
        using var action = line.HasMore ? PlayVocabulary.Current.Execute(line).GetEnumerator() : null;
        List<double> steps = [], empty = [], full = [];
        for (int i = 0, waitSteps = 0; i < count; i++, waitSteps--)
        {
            while (waitSteps <= 0 && action?.MoveNext() == true) waitSteps = action.Current;
            var start = Stopwatch.GetTimestamp();
            engine.Step();
            steps.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            for (var half = 0; half < 2 && run.Window is { } window; half++)
            {
                if (isPanning) engine.Input.MovePointer(engine.Input.Pointer + new Vector2(i % 60 < 30 ? PanPerFrame : -PanPerFrame, 0));
                var (emptyTime, fullTime) = window.MeasureFrame(Engine.StepSeconds / 2, half / 2f);
                empty.Add(emptyTime);
                full.Add(fullTime);
            }
        }
        if (isPanning) engine.Input.Release(MouseButton.Left);
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"measure: a step takes {GetPercentile(steps, 0.5):0.00} ms, one in twenty takes over {GetPercentile(steps, 0.95):0.00}, the longest {GetPercentile(steps, 1):0.00}"));
        if (full.Count > 0)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"measure: a frame takes {GetPercentile(full, 0.5):0.0} ms, {GetPercentile(full, 0.5) / GetPercentile(empty, 0.5):0.0} times as long as an empty one; one in twenty takes over "
                + $"{GetPercentile(full, 0.95):0.0}, the longest {GetPercentile(full, 1):0.0}; {full.Count(static time => time > LateFrameMilliseconds)} of {full.Count} take over {LateFrameMilliseconds}"));
    }

    static double GetPercentile(List<double> times, double fraction) => times.Order().ElementAt((int)((times.Count - 1) * fraction));
}
