namespace Wendmoor.IsoEngine;

/// <summary>A path on one level, from the start tile to the target tile, including both.</summary>
public sealed record PathInfo(int lvlID, List<Vector2i> path);

/// <summary>A path with one part for each level that it uses.</summary>
public sealed record InterLevelPathInfo(List<PathInfo> paths);

public interface IPathRequester
{
    /// <summary>
    /// May be called on the path worker's thread, so it should only post a task for the main thread and return. The path is null if none was
    /// found.
    /// </summary>
    void SetPath(InterLevelPathInfo? path);
}

public interface IMapPerson
{
    Vector2i position { get; }
    Vector2i destinationTilePos { get; }
}
