using System.Numerics;

namespace Wendmoor.Map;

// Keeps a list of the map's doors and checks which of them people are about to walk through.
public abstract partial class AreaMapController
{
    const float DoorPollSeconds = 0.5f;

    readonly List<Doors> allDoorsOnMap = [];
    Routine? updateDoorInteractionCorountine;

    public IReadOnlyList<Doors> AllDoors => allDoorsOnMap;

    public void AddDoorToMap(Doors door) => allDoorsOnMap.Add(door);
    public void RemoveDoorFromMap(Doors door) => allDoorsOnMap.Remove(door);

    /// <summary>Returns the doors of a room, without those in the fixed walls beside it.</summary>
    internal IEnumerable<Doors> GetDoorsOf(Rectangle room)
    {
        foreach (var door in allDoorsOnMap)
        {
            var doorPosition = door.Object.WorldPosition;
            var inColumn = door.wallRotation is Rotation.North;
            if (doorPosition.X < room.x - 0.6f || doorPosition.X > room.x + room.xSize - 0.4f || doorPosition.Z < room.y - 0.6f
                || doorPosition.Z > room.y + room.ySize - 0.4f) continue;
            var side = inColumn ? Rotation.North : Rotation.West;
            if (Ground.walls[(int)MathF.Floor(doorPosition.X), (int)MathF.Floor(doorPosition.Z), side] is
                {
                    IsStatic: false,
                    IsSpecial: false
                }) yield return door;
        }
    }

    public List<Vector2i> GetAllDoorObjectPositions() => [.. allDoorsOnMap.Select(door => door.position)];

    /// <summary>Returns the other wing of a double door if it is less than <paramref name="dist"/> tiles away; null otherwise.</summary>
    public Doors? GetNearDoorFromMapOfSameRoom(Doors door, float dist) => allDoorsOnMap.Find(other => other != door
        && other.doorRoomID == door.doorRoomID
        && Vector2.Distance(new Vector2(other.position.x, other.position.y), new Vector2(door.position.x, door.position.y)) < dist);

    /// <summary>Returns the centre of an open double door near both the person and the next tile of their path; a zero vector if there is none.</summary>
    public Vector3 CheckIsPositionInDoorNearAndGetCenterOfDoor(Vector2i nextPos, Vector3 currentPos, int searchRange, float range)
    {
        foreach (var door in allDoorsOnMap)
        {
            if (door.nextDoor is not { } other || !door.open && !other.open) continue;
            var i = door.position.x - nextPos.x;
            var j = door.position.y - nextPos.y;
            if (i < -searchRange || i >= searchRange || j < -searchRange || j >= searchRange) continue;
            var middle = ((door.Object.WorldPosition + other.Object.WorldPosition) / 2) with { Y = 0 };
            if (Vector3.Distance(middle, currentPos with { Y = 0 }) < range) return middle;
        }
        return default;
    }

    /// <summary>
    /// If a person is about to walk through a double door, returns the indices of all tiles on their path except the first two and the last;
    /// otherwise, returns an empty list. An index can occur more than once.
    /// </summary>
    public List<int> CheckIsAnyDoorOnPathAndInWhichPostion(BasePatientAI patient, IReadOnlyList<Vector2i> path)
    {
        var tileIndices = new List<int>();
        if (!allDoorsOnMap.Exists(door => door.nextDoor is not null && door.CheckPatient(patient))) return tileIndices;
        for (var i = 2; i < path.Count - 1; i++)
            foreach (var door in allDoorsOnMap)
                if (door.CheckPatient(patient)) tileIndices.Add(i);
        return tileIndices;
    }

    public void WatchDoors()
    {
        if (updateDoorInteractionCorountine is not { IsRunning: true }) updateDoorInteractionCorountine = StartRoutine(UpdateDoorInteractionCorountine());
    }

    void RemoveAllDoors()
    {
        updateDoorInteractionCorountine?.Stop();
        allDoorsOnMap.Clear();
    }

    IEnumerator<float> UpdateDoorInteractionCorountine()
    {
        while (true)
        {
            for (var i = 0; i < allDoorsOnMap.Count; i++)
            {
                // An error at one door must not end this loop. Otherwise, the other doors would no longer open.
                try { allDoorsOnMap[i].UpdateWithNearPatient(); }
                catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"A door can't check whether anybody is near: {exception.Message}"); }
            }
            yield return Routines.Seconds(DoorPollSeconds);
        }
    }

    public void EnableMutalForStaticDoor() => SetDoorBordersVisible(true);
    public void DisableMutalForStaticDoor() => SetDoorBordersVisible(false);

    void SetDoorBordersVisible(bool isShown)
    {
        foreach (var door in allDoorsOnMap)
            if (door.mutalBorder is { } border) border.Enabled = isShown;
    }
}
