using System.Diagnostics;

namespace Wendmoor.Map;

/// <summary>Measures how quickly paths are found in an advanced player's hospital.</summary>
public static class PathBenchmark
{
    const int WalkCount = 1000;

    public static string Run()
    {
        using var engine = new Engine();
        var map = SampleHospitals.CreateLateGameMap();

        var level = map.Ground;
        var walks = new List<(Vector2i, Vector2i)>();
        var places = FindReachableTiles(level, SiteLayout.Hospital.exits[PathType.GoHomePath]);
        for (var i = 0; i < WalkCount; i++) walks.Add((engine.Random.Pick(places), engine.Random.Pick(places)));

        var times = new List<double>();
        var tiles = 0L;
        var bytes = 0L;
        for (var round = 0; round < 15; round++)
        {
            tiles = 0;
            bytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            foreach (var (from, to) in walks) tiles += level.GetPath(from, to, PathType.GoHealingPath, isPathForPatient: true)!.path.Count;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        }
        times.Sort();
        return $"{WalkCount} walks of {tiles / (double)WalkCount:0} tiles between {places.Count} places: {times[times.Count / 2]:0.0} ms (best {times[0]:0.0}), "
            + $"{bytes / (double)tiles:0.0} bytes per tile";
    }

    internal static List<Vector2i> FindReachableTiles(HospitalAreasLevelController level, Vector2i from)
    {
        var seen = new HashSet<Vector2i> { from };
        var places = new List<Vector2i> { from };
        for (var i = 0; i < places.Count; i++)
            foreach (var next in level.GetNeighbours(places[i], PathType.GoHealingPath))
                if (!level.Passability.IsClosed(level.Passability.IndexOf(next.x, next.y), forPlacementCheck: false) && seen.Add(next)) places.Add(next);
        return places;
    }
}
