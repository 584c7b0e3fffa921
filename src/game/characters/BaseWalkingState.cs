using System.Numerics;
using System.Runtime.InteropServices;

namespace Wendmoor.Characters;

/// <summary>A single walk along a path, tile by tile.</summary>
public sealed class BaseWalkingState(BasePatientAI parent, InterLevelPathInfo? pathInfo) : IState
{
    const float DiagonalShare = 0.75f, Aside = 0.1f, DoorRange = 2;

    /// <summary>The highest speed during a long step, such as one to the middle of a door. It is a multiple of the person's normal speed.</summary>
    const float Haste = 1.15f;

    readonly List<Vector2i> leg = pathInfo is { paths: [var first, ..] } ? first.path : [];
    readonly float movingSpeed = parent.speed;

    // The tiles at both ends of the current step, the actual points between which the person walks, and the middle of the next door.
    Vector3 actualTile, nextTile, actualTilePosition, nextTilePosition, doorPos;
    List<int> nodesIdNearDoor = [];
    int actualTileNumber;
    float travelPercent;
    bool wasDoor;

    public void OnEnter()
    {
        if (leg.Count < 2)
        {
            if (leg.Count == 0)
            {
                parent.CheckAnimationDirection(actualTile, nextTile);
                parent.Face();
            }
            End();
            return;
        }
        actualTile = actualTilePosition = parent.Object.Position;
        nodesIdNearDoor = AreaMapController.Map?.CheckIsAnyDoorOnPathAndInWhichPostion(parent, leg) ?? [];
        if (nodesIdNearDoor.Contains(0)) doorPos = DoorNear(leg[0]);
        nextTile = nextTilePosition = At(leg[1]);
        actualTileNumber = 1;
        travelPercent = 0;
        TurnToNext();
    }

    public void OnUpdate()
    {
        if (!parent.ListeningForPath) return;
        if (LooksForAnotherWay)
        {
            parent.TakeNextWalk();
            return;
        }
        if (!wasDoor && GoesThroughDoor)
        {
            nextTilePosition = doorPos;
            actualTileNumber++;
            wasDoor = true;
        }
        travelPercent += Engine.Current.Clock.Delta * StepsASecond();
        if (actualTilePosition == nextTilePosition) parent.PlayStandIdleAnimation();
        else Move();
        if (travelPercent > 1) ReachTile();
    }

    float StepsASecond()
    {
        var (wide, deep) = ((int)actualTile.X != (int)nextTile.X, (int)actualTile.Z != (int)nextTile.Z);
        var currentMovementSpeed = wide != deep ? movingSpeed : movingSpeed * DiagonalShare;
        var length = MathF.Max(1, MathF.Max(MathF.Abs((int)actualTilePosition.X - (int)nextTilePosition.X),
            MathF.Abs((int)actualTilePosition.Z - (int)nextTilePosition.Z)));
        // A step to the middle of a door may be nearly two tiles long, so limit the speed.
        return MathF.Min(currentMovementSpeed / length, Haste * movingSpeed / MathF.Max(Vector3.Distance(actualTilePosition, nextTilePosition), 0.1f));
    }

    void Move()
    {
        if (parent.isKid) parent.Play("Base Layer.WALK_KID", fromStart: false);
        else parent.PlayWalkingAnimation();
        parent.Object.Position = Vector3.Lerp(actualTilePosition, nextTilePosition, Math.Clamp(travelPercent, 0, 1));
        if (wasDoor) parent.Face(); else TurnToNext();
    }

    /// <summary>Whether to take a detour through the middle of the next door. Near the end of a walk, this would usually look odd.</summary>
    bool GoesThroughDoor
    {
        get
        {
            if (doorPos == default || actualTileNumber >= leg.Count) return false;
            var left = leg.Count - actualTileNumber;
            return left > 5 || actualTileNumber >= 6 && left > 2 || parent.PassesEveryDoorCentre;
        }
    }

    void TurnToNext()
    {
        parent.CheckAnimationDirection(actualTile, nextTile);
        parent.Face();
    }

    void ReachTile()
    {
        if (parent.TakeNextWalk()) return;
        actualTileNumber++;
        (doorPos, wasDoor) = (default, false);
        if (actualTileNumber >= leg.Count)
        {
            parent.Object.Position = nextTilePosition;
            parent.position = TileOf(nextTile);
            End();
            return;
        }
        (actualTile, actualTilePosition) = (nextTile, nextTilePosition);
        parent.Object.Position = actualTilePosition;
        // Take the tile from the path instead of calculating it from the person's position, which isn't exactly in the middle of the tile.
        parent.position = leg[actualTileNumber - 1];
        // The last tile isn't checked, because it may be a seat that this path type doesn't allow.
        if (actualTileNumber < leg.Count - 1 && parent.IsShut(leg[actualTileNumber - 1], leg[actualTileNumber]))
        {
            LooksForAnotherWay = true;
            parent.PlayStandIdleAnimation();
            parent.LookForAnotherWay();
            return;
        }
        HeadForNextTile();
    }

    /// <summary>Whether the person has stopped because something was built across the path, and is waiting for a path around it.</summary>
    internal bool LooksForAnotherWay { get; private set; }

    internal void GoOnAnyway()
    {
        LooksForAnotherWay = false;
        HeadForNextTile();
    }

    void HeadForNextTile()
    {
        if (nodesIdNearDoor.Contains(actualTileNumber)) doorPos = DoorNear(leg[actualTileNumber]);
        nextTile = nextTilePosition = At(leg[actualTileNumber]);
        if (actualTileNumber < leg.Count - 1)
            nextTilePosition += new Vector3(nextTile.Z - actualTile.Z, 0, actualTile.X - nextTile.X) * Aside;
        TurnToNext();
        travelPercent = 0;
    }

    // ReachedDestination may already start the person's next walk, which must not be discarded together with this one.
    void End()
    {
        parent.ReachedDestination();
        if (parent.walkingStateManager.State == this) parent.walkingStateManager.State = null;
    }

    public void OnExit()
    {
        if (travelPercent > 0.5f) parent.position = TileOf(nextTile);
    }

    public void Notify(int id, object? parameters) { }

    public string SaveToString() => "";

    internal ReadOnlySpan<Vector2i> Around(int maxTilesBehind, int maxTilesAhead)
    {
        var start = Math.Clamp(actualTileNumber - maxTilesBehind, 0, leg.Count);
        return CollectionsMarshal.AsSpan(leg).Slice(start, Math.Min(maxTilesAhead + actualTileNumber - start + 1, leg.Count - start));
    }

    // Returns the middle of the door near this tile, unless the person has just passed it.
    Vector3 DoorNear(Vector2i next) =>
        AreaMapController.Map?.CheckIsPositionInDoorNearAndGetCenterOfDoor(next, parent.Object.Position, 1, DoorRange) is { } middle
            && middle != actualTilePosition
            ? middle : default;

    static Vector3 At(Vector2i tile) => new(tile.x, 0, tile.y);
    static Vector2i TileOf(Vector3 point) => new((int)point.X, (int)point.Z);
}
