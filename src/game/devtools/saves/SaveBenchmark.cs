using System.Diagnostics;

namespace Wendmoor.DevTools.Saves;

/// <summary>Measures how long an advanced player waits for a save, and for the hospital to load.</summary>
public static class SaveBenchmark
{
    const int Rounds = 40;

    public static string Run()
    {
        using var hospital = new HeadlessHospital(hasVisuals: true);
        var text = SaveLoadController.ToJson(hospital.FillWithPatients(hospital.CreateLateGameRecord()));
        var saveMilliseconds = MeasureMedian(() => Snapshot.Of(hospital.Save()!));
        var loadMilliseconds = MeasureMedian(() => hospital.Load(SaveLoadController.FromJson(text)));
        return $"""
            a record of {text.Length / 1024} KB with {hospital.Map.GetAreas().Values.Sum(area => area.rotatableObjects.Count)} objects
            saving holds the game up for {saveMilliseconds:0.00} ms
            loading takes {loadMilliseconds:0} ms
            """;
    }

    static double MeasureMedian(Action work)
    {
        var times = new double[Rounds];
        for (var i = 0; i < Rounds; i++)
        {
            var start = Stopwatch.GetTimestamp();
            work();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[Rounds / 2];
    }
}
