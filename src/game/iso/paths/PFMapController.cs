namespace Wendmoor.IsoEngine;

/// <summary>A map on which people walk. It passes their requests for paths to a <see cref="PathWorker"/>.</summary>
public class PFMapController : BaseMapController
{
    PathWorker? worker;

    /// <summary>Tiles of this map that no path may enter, whatever is on them.</summary>
    public virtual IEnumerable<Vector2i> ClosedTiles => [];

    /// <summary>For each level of the map, the tile at which paths lead to the other levels. The game's maps have only one level.</summary>
    protected Vector2i[] ElevatorEntries { get; private set; } = [];

    public sealed class PFMapAdditionalData : IsoMapAdditionalData { public Vector2i elevatorEntry { get; set; } }

    protected override BaseIsoLevelController CreateLevelController() => new PFLevelController();

    public override void CreateMap(IsoMapData mapData)
    {
        var entry = mapData.UnpackData<PFMapAdditionalData>().elevatorEntry;
        base.CreateMap(mapData);
        ElevatorEntries = [.. Levels.Select(level => entry - new Vector2i(level.X, level.Y))];
        for (var i = 0; i < LevelCount; i++)
            if (!Levels[i].IsPointInterior(ElevatorEntries[i].x, ElevatorEntries[i].y)) throw new IsoException($"Elevator not inside level {i}");
        EnablePathFindingThread();
    }

    public override IsoMapData GetData()
    {
        var data = base.GetData();
        data.PackData<PFMapAdditionalData>().elevatorEntry = ElevatorEntries[0] + new Vector2i(Levels[0].X, Levels[0].Y);
        return data;
    }

    public override void IsoDestroy()
    {
        // The worker has to stop first, because it must not search a level that is being destroyed.
        DisablePathfindingThread();
        base.IsoDestroy();
    }

    protected override void OnDestroyed() => DisablePathfindingThread();

    public void EnablePathFindingThread() => worker ??= new PathWorker(GetPath, hasThread: !Engine.Current.IsDeterministic);

    protected override void OnFrame()
    {
        if (!Engine.Current.DelaySimulator.ShouldSkipStep()) worker?.ProcessAll();
    }

    public void DisablePathfindingThread()
    {
        worker?.Dispose();
        worker = null;
    }

    /// <summary>
    /// Requests a path. If an earlier request by the same person is still waiting, the new one replaces it but keeps the old starting point.
    /// </summary>
    public void OrderPath(IPathRequester player, int lvlFrom, Vector2i from, int lvlTo, Vector2i to, PathType pathType, bool isPathForPatient)
    {
        worker?.Enqueue(new PathRequest(player, lvlFrom, from, lvlTo, to, pathType, isPathForPatient));
        if (Engine.Current.DelaySimulator.ShouldFinishNow()) worker?.ProcessAll();
    }

    InterLevelPathInfo? GetPath(PathRequest request)
    {
        var start = (PFLevelController)Levels[request.LvlFrom];
        var target = (PFLevelController)Levels[request.LvlTo];
        if (start == target)
            return start.GetPath(request.From, request.To, request.PathType, request.IsPathForPatient) is { } path ? new([path]) : null;
        return start.GetPath(request.From, ElevatorEntries[request.LvlFrom], request.PathType, request.IsPathForPatient) is { } first
            && target.GetPath(ElevatorEntries[request.LvlTo], request.To, request.PathType, request.IsPathForPatient) is { } second ? new([first, second])
            : null;
    }

    public void AddQueueSpot(QueueableSpot.SpotData spot) => GetLevel<PFLevelController>(spot.LevelID)?.AddSpotQueue(spot);
    public void RemoveQueueSpot(QueueableSpot.SpotData spot) => GetLevel<PFLevelController>(spot.LevelID)?.RemoveSpotQueue(spot);

    PFLevelController? Ground => GetLevel<PFLevelController>(0);

    public virtual void UpdatePatientPosition(IMapPerson? patient, Vector2i previousPosition, Vector2i previousDestination) =>
        Ground?.UpdatePatientPosition(patient, previousPosition, previousDestination);
    public virtual bool isAnyPersonOnTile(Vector2i pos) => Ground?.isAnyPersonOnTile(pos) ?? false;
    public virtual IMapPerson? GetNearPatient(Vector2i pos, int range) => Ground?.GetNearPatient(pos, range);
}
