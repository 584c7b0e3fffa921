using System.Diagnostics;

namespace Wendmoor.Map;

/// <summary>Measures how quickly paths are found in an advanced player's hospital.</summary>
public static class PathBenchmark
{
    const int WalkCount = 1000;

    public static string Run()
    {
        using var engine = new Engine();
        var map = SampleHospital.CreateLateGameMap();

        var level = map.Ground;
        var walks = new List<(Vector2i, Vector2i)>();
        var reachableTiles = FindReachableTiles(level, SiteLayout.Hospital.exits[PathType.GoHomePath]);
        for (var i = 0; i < WalkCount; i++) walks.Add((engine.Random.Pick(reachableTiles), engine.Random.Pick(reachableTiles)));

        var times = new List<double>();
        var tileCount = 0L;
        var allocatedBytes = 0L;
        for (var round = 0; round < 15; round++)
        {
            tileCount = 0;
            allocatedBytes = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            foreach (var (from, to) in walks) tileCount += level.GetPath(from, to, PathType.GoHealingPath, isPathForPatient: true)!.path.Count;
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            allocatedBytes = GC.GetAllocatedBytesForCurrentThread() - allocatedBytes;
        }
        times.Sort();
        return $"{WalkCount} walks of {tileCount / (double)WalkCount:0} tiles between {reachableTiles.Count} places: {times[times.Count / 2]:0.0} ms (best {times[0]:0.0}), "
            + $"{allocatedBytes / (double)tileCount:0.0} bytes per tile";
    }

    internal static List<Vector2i> FindReachableTiles(HospitalAreasLevelController level, Vector2i from)
    {
        var visitedTiles = new HashSet<Vector2i> { from };
        var reachableTiles = new List<Vector2i> { from };
        for (var i = 0; i < reachableTiles.Count; i++)
            foreach (var next in level.GetNeighbours(reachableTiles[i], PathType.GoHealingPath))
                if (!level.Passability.IsClosed(level.Passability.IndexOf(next.x, next.y), forPlacementCheck: false)
                    && visitedTiles.Add(next)) reachableTiles.Add(next);
        return reachableTiles;
    }
}
