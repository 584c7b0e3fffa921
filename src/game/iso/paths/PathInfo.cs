namespace Wendmoor.IsoEngine;

/// <summary>A way on one level, from the start tile to the target tile, both included.</summary>
public sealed record PathInfo(int lvlID, List<Vector2i> path);

/// <summary>A way with one leg for each level that is walked.</summary>
public sealed record InterLevelPathInfo(List<PathInfo> paths);

/// <summary>Somebody who orders ways.</summary>
public interface IPathRequester
{
    /// <summary>Called on the path worker's thread: post a task and leave. None when there is no way.</summary>
    void SetPath(InterLevelPathInfo? path);
}

/// <summary>Somebody who stands on one tile of the map and is on the way to another.</summary>
public interface IMapPerson
{
    Vector2i position { get; }
    Vector2i destinationTilePos { get; }
}
