namespace Wendmoor.IsoEngine;

/// <summary>Finds the paths between the waypoints inside a room.</summary>
public static class PathCounter
{
    /// <summary>Returns a path for each ordered pair of waypoints, without its first tile; null where there is no path.</summary>
    public static List<List<Vector2i>?> FindPaths(IsoObjectPrefabData room, IReadOnlyList<Vector2i> waypoints) =>
        [.. from start in waypoints from end in waypoints select FindPath(room, start, end)];

    static List<Vector2i>? FindPath(IsoObjectPrefabData room, Vector2i from, Vector2i to)
    {
        var previous = new Dictionary<Vector2i, Vector2i> { [from] = from };
        var pending = new Queue<Vector2i>([from]);
        while (!previous.ContainsKey(to) && pending.TryDequeue(out var tile))
            foreach (var step in (ReadOnlySpan<Vector2i>)[new(0, 1), new(1, 0), new(0, -1), new(-1, 0)])
                if (tile + step is var next && (uint)next.x < room.tilesX && (uint)next.y < room.tilesY
                    && room.TileAt(next.x, next.y).isPassable && previous.TryAdd(next, tile))
                    pending.Enqueue(next);
        if (!previous.ContainsKey(to)) return null;
        var path = new List<Vector2i>();
        for (var tile = to; tile != from; tile = previous[tile]) path.Insert(0, tile);
        return path;
    }
}
