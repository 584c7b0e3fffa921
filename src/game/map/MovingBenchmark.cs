using System.Diagnostics;

namespace Wendmoor.Map;

/// <summary>Measures how long it takes to move a room in an advanced player's hospital, including all checks of the new position.</summary>
public static class MovingBenchmark
{
    const int MaxDistance = 4;

    public static string Run()
    {
        using var engine = new Engine();
        var map = SampleHospital.CreateLateGameMap();
        // Collect the garbage from building the hospital now, so that this doesn't happen during a measurement.
        GC.Collect();

        // Refused moves are timed separately. They are usually quick, and there are so many of them that they would hide the cost of a full check.
        var fittingTimes = new List<double>();
        var refusedTimes = new List<double>();
        foreach (var room in map.GetArea(HospitalArea.Clinic)!.rotatableObjects
            .Where(static rotatable => rotatable.isoObj?.GetSpotOfType(SpotTypes.Door) is not null).ToArray())
        {
            var home = room.position;
            var facing = room.actualRotation;
            room.SetAnchored(false);
            for (var x = -MaxDistance; x <= MaxDistance; x++)
                for (var y = -MaxDistance; y <= MaxDistance; y++)
                {
                    var start = Stopwatch.GetTimestamp();
                    room.MoveTo(home.x + x, home.y + y);
                    (room.IsDummy ? refusedTimes : fittingTimes).Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                }
            room.MoveTo(home.x, home.y, facing);
            room.SetAnchored(true);
        }
        return $"A room moved by a tile: {Summarise(fittingTimes)} where it can stand, {Summarise(refusedTimes)} where it can't";

        static string Summarise(List<double> times)
        {
            times.Sort();
            return $"{times[times.Count / 2]:0.00} ms, at most {times[^1]:0.00} ms ({times.Count} times)";
        }
    }
}
