namespace Wendmoor.Characters;

// This part of the class requests paths and makes the person walk along them.
public abstract partial class BasePatientAI
{
    public StateManager walkingStateManager { get; private set; } = new();

    /// <summary>Whether the person accepts new paths and walks along them.</summary>
    public bool ListeningForPath { get; private set; }

    BaseWalkingState? nextState;
    PathType pathType;

    public void GoTo(Vector2i pos, PathType pathType)
    {
        this.pathType = pathType;
        if (Ground?.IsEnclosed(position, pathType) == true) LeaveBlockedTile(pathType);
        SetAnimationDirection(isFront, isRight);
        PlayStandIdleAnimation();
        Map?.OrderPath(this, lvlFrom: 0, position, lvlTo: 0, pos, pathType, isPathForPatient: true);
        destinationTilePos = pos;
        ListeningForPath = true;
    }

    /// <summary>Moves the person to the nearest free tile if something has been built where they are standing, because no path could begin there.</summary>
    protected void LeaveBlockedTile(PathType pathType)
    {
        if (Ground?.FindNearestFreeTile(position, pathType) is { } tile && tile != position) TeleportTo(tile);
    }

    HospitalAreasLevelController? Ground => Map?.GetLevel<HospitalAreasLevelController>(0);

    /// <summary>Walks to a tile. Any other walk is stopped first, because its end would otherwise be mistaken for the end of this one.</summary>
    public void WalkTo(Vector2i tile, PathType kind)
    {
        StopMovement();
        GoTo(tile, kind);
    }

    public void StandStill()
    {
        StopMovement();
        abortPath();
        Play(AnimHash.Stand_Idle);
    }

    public void GoTo(QueueableSpot.SpotData spot)
    {
        Map?.OrderPath(this, lvlFrom: 0, position, spot.LevelID, new Vector2i(spot.X, spot.Y), PathType.Default, isPathForPatient: true);
        ListeningForPath = true;
    }

    /// <summary>
    /// Called when the search for a path has ended, usually on the worker thread. The main thread later checks whether the path is still needed.
    /// </summary>
    public virtual void SetPath(InterLevelPathInfo? path) => engineController.AddTask(this, () => ReceivePath(path));

    void ReceivePath(InterLevelPathInfo? path)
    {
        if (!this.IsAlive() || !ListeningForPath) return;
        // If no path leads around the obstacle, the person continues on the old path, because stopping halfway would be worse.
        if (path is null && walkingStateManager.State is BaseWalkingState { IsWaitingForDetour: true } blocked)
        {
            blocked.ContinueOnOldPath();
            return;
        }
        var walk = new BaseWalkingState(this, path);
        if (walkingStateManager.State is not null)
        {
            nextState = walk;
            return;
        }
        // Discard any path that was found before the person was stopped, because it begins at their old position.
        nextState = null;
        walkingStateManager.State = walk;
    }

    internal bool TryStartNextWalk()
    {
        if (nextState is not { } next) return false;
        nextState = null;
        walkingStateManager.State = next;
        return true;
    }

    internal bool IsStepBlocked(Vector2i from, Vector2i to)
    {
        if (Ground is not { } level || !level.IsPointInBounds(from.x, from.y)) return false;
        Span<int> neighbours = stackalloc int[8];
        return !neighbours[..level.FindNeighbours(from.x, from.y, pathType, neighbours)].Contains(level.Passability.IndexOf(to.x, to.y));
    }

    internal void RequestDetour() => Map?.OrderPath(this, lvlFrom: 0, position, lvlTo: 0, destinationTilePos, pathType, isPathForPatient: true);

    public void abortPath() => ListeningForPath = false;
    public bool isGetingPath() => ListeningForPath;

    public void StopMovement()
    {
        if (walkingStateManager.State is BaseWalkingState) walkingStateManager.State = null;
    }

    public bool isMovementStopped() => walkingStateManager.State is not BaseWalkingState;

    /// <summary>Returns the tiles of the current path that are near the person; empty if the person isn't walking.</summary>
    public ReadOnlySpan<Vector2i> GetPathRange(int maxTilesBehind, int maxTilesAhead) =>
        walkingStateManager.State is BaseWalkingState walk ? walk.GetPathRange(maxTilesBehind, maxTilesAhead) : [];

    protected override void OnFrame() => walkingStateManager.Update();
}
