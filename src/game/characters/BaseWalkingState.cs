using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Characters;

/// <summary>A single walk along a path, tile by tile.</summary>
public sealed class BaseWalkingState(BasePatientAI parent, InterLevelPathInfo? pathInfo) : IState
{
    const float DiagonalSpeedFactor = 0.75f, SideOffset = 0.1f, DoorRange = 2;

    /// <summary>The highest speed during a long step, such as one to the middle of a door. It is a multiple of the person's normal speed.</summary>
    const float MaxSpeedFactor = 1.15f;

    readonly List<Vector2i> path = pathInfo is { paths: [var first, ..] } ? first.path : [];
    readonly float movingSpeed = parent.speed;

    // The tiles at both ends of the current step, the actual points between which the person walks, and the middle of the next door.
    Vector3 actualTile, nextTile, actualTilePosition, nextTilePosition, doorPos;
    List<int> nodesIdNearDoor = [];
    int actualTileNumber;
    float travelPercent;
    bool wasDoor;

    public void OnEnter()
    {
        if (path.Count < 2)
        {
            if (path.Count == 0)
            {
                parent.CheckAnimationDirection(actualTile, nextTile);
                parent.ApplyDirection();
            }
            FinishWalk();
            return;
        }
        actualTile = actualTilePosition = parent.Object.Position;
        nodesIdNearDoor = AreaMapController.Map?.CheckIsAnyDoorOnPathAndInWhichPostion(parent, path) ?? [];
        if (nodesIdNearDoor.Contains(0)) doorPos = FindDoorCentre(path[0]);
        nextTile = nextTilePosition = ToPoint(path[1]);
        actualTileNumber = 1;
        travelPercent = 0;
        FaceNextTile();
    }

    public void OnUpdate()
    {
        if (!parent.ListeningForPath) return;
        if (IsWaitingForDetour)
        {
            parent.TryStartNextWalk();
            return;
        }
        if (!wasDoor && ShouldPassDoorCentre)
        {
            nextTilePosition = doorPos;
            actualTileNumber++;
            wasDoor = true;
        }
        travelPercent += Engine.Current.Clock.Delta * GetStepsPerSecond();
        if (actualTilePosition == nextTilePosition) parent.PlayStandIdleAnimation();
        else Move();
        if (travelPercent > 1) FinishStep();
    }

    float GetStepsPerSecond()
    {
        var changesX = (int)actualTile.X != (int)nextTile.X;
        var changesZ = (int)actualTile.Z != (int)nextTile.Z;
        var currentMovementSpeed = changesX != changesZ ? movingSpeed : movingSpeed * DiagonalSpeedFactor;
        var length = MathF.Max(1, MathF.Max(MathF.Abs((int)actualTilePosition.X - (int)nextTilePosition.X),
            MathF.Abs((int)actualTilePosition.Z - (int)nextTilePosition.Z)));
        // A step to the middle of a door may be nearly two tiles long, so limit the speed.
        return MathF.Min(currentMovementSpeed / length, MaxSpeedFactor * movingSpeed / MathF.Max(Vector3.Distance(actualTilePosition, nextTilePosition), 0.1f));
    }

    void Move()
    {
        if (parent.isKid) parent.Play("Base Layer.WALK_KID", fromStart: false);
        else parent.PlayWalkingAnimation();
        parent.Object.Position = Vector3.Lerp(actualTilePosition, nextTilePosition, Math.Clamp(travelPercent, 0, 1));
        if (wasDoor) parent.ApplyDirection(); else FaceNextTile();
    }

    /// <summary>Whether to take a detour through the middle of the next door. Near the end of a walk, this would usually look odd.</summary>
    bool ShouldPassDoorCentre
    {
        get
        {
            if (doorPos == default || actualTileNumber >= path.Count) return false;
            var remainingTiles = path.Count - actualTileNumber;
            return remainingTiles > 5 || actualTileNumber >= 6 && remainingTiles > 2;
        }
    }

    void FaceNextTile()
    {
        parent.CheckAnimationDirection(actualTile, nextTile);
        parent.ApplyDirection();
    }

    void FinishStep()
    {
        if (parent.TryStartNextWalk()) return;
        actualTileNumber++;
        doorPos = default;
        wasDoor = false;
        if (actualTileNumber >= path.Count)
        {
            parent.Object.Position = nextTilePosition;
            parent.position = ToTile(nextTile);
            FinishWalk();
            return;
        }
        actualTile = nextTile;
        actualTilePosition = nextTilePosition;
        parent.Object.Position = actualTilePosition;
        // Take the tile from the path instead of calculating it from the person's position, which isn't exactly in the middle of the tile.
        parent.position = path[actualTileNumber - 1];
        // The last tile isn't checked, because it may be a seat that the person's path type doesn't allow.
        if (actualTileNumber < path.Count - 1 && parent.IsStepBlocked(path[actualTileNumber - 1], path[actualTileNumber]))
        {
            IsWaitingForDetour = true;
            parent.PlayStandIdleAnimation();
            parent.RequestDetour();
            return;
        }
        StartNextStep();
    }

    /// <summary>Whether the person has stopped because something was built across the path, and is waiting for a path around it.</summary>
    internal bool IsWaitingForDetour { get; private set; }

    internal void ContinueOnOldPath()
    {
        IsWaitingForDetour = false;
        StartNextStep();
    }

    void StartNextStep()
    {
        if (nodesIdNearDoor.Contains(actualTileNumber)) doorPos = FindDoorCentre(path[actualTileNumber]);
        nextTile = nextTilePosition = ToPoint(path[actualTileNumber]);
        if (actualTileNumber < path.Count - 1)
            nextTilePosition += new Vector3(nextTile.Z - actualTile.Z, 0, actualTile.X - nextTile.X) * SideOffset;
        FaceNextTile();
        travelPercent = 0;
    }

    // ReachedDestination may already start the person's next walk, which must not be discarded together with this one.
    void FinishWalk()
    {
        parent.ReachedDestination();
        if (parent.walkingStateManager.State == this) parent.walkingStateManager.State = null;
    }

    public void OnExit()
    {
        if (travelPercent > 0.5f) parent.position = ToTile(nextTile);
    }

    public void Notify(int id, object? parameters) { }

    public string SaveToString() => "";

    internal ReadOnlySpan<Vector2i> GetPathRange(int maxTilesBehind, int maxTilesAhead)
    {
        var start = Math.Clamp(actualTileNumber - maxTilesBehind, 0, path.Count);
        return CollectionsMarshal.AsSpan(path).Slice(start, Math.Min(maxTilesAhead + actualTileNumber - start + 1, path.Count - start));
    }

    // Returns the middle of the open double door near this tile; zero if there is none or the person has just passed it.
    Vector3 FindDoorCentre(Vector2i next) =>
        AreaMapController.Map?.CheckIsPositionInDoorNearAndGetCenterOfDoor(next, parent.Object.Position, searchRange: 1, DoorRange) is { } middle
            && middle != actualTilePosition
            ? middle : default;

    static Vector3 ToPoint(Vector2i tile) => new(tile.x, 0, tile.y);
    static Vector2i ToTile(Vector3 point) => new((int)point.X, (int)point.Z);
}
