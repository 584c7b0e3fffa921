namespace Wendmoor.Map;

// Checks whether people can still get where they need to go if an object is placed somewhere.
public abstract partial class AreaMapController
{
    /// <summary>The types of path that must lead from every door to an exit.</summary>
    protected abstract PathType[] pathCheckNames { get; }

    /// <summary>Returns 1 if people can get from one tile to the other, otherwise -1.</summary>
    public int CanMakePathFromTo(Vector2i from, Vector2i to) => Ground.GetPath(from, to, PathType.Default, isPathForPatient: false) is null ? -1 : 1;

    /// <summary>
    /// Returns 1 if people can get from this tile to the exit for each of these types of path, -1 if one of these exits can't be reached, or 0 if
    /// the room's door would lead outside.
    /// </summary>
    public int CanMakePathTo(Vector2i pos, PathType[] doorPathTypes, bool isDeco)
    {
        foreach (var kind in doorPathTypes)
        {
            var exit = Site.exits.GetValueOrDefault(kind, Site.exits[PathType.Default]);
            if (Ground.GetPath(pos, exit, kind, isPathForPatient: false) is not { path: var path }) return -1;
            // A room's door must not open onto the patio or the street.
            if (path.Count >= 4 && !isDeco && !IsPosInsideClinic(path[1])) return 0;
        }
        return 1;
    }

    /// <param name="sendMessage">Whether to tell the player if a path is blocked.</param>
    public bool CanMakePathFromPositionToAllExits(Vector2i doorPos, bool hasNoMutal, bool sendMessage)
    {
        var result = CanMakePathTo(doorPos, pathCheckNames, hasNoMutal);
        if (result == -1 && sendMessage) ReportRefusal(Toast.BlocksTheWay);
        return result == 1;
    }

    public virtual bool CanMakePathFromPositionToOtherDoors(Vector2i doorPos)
    {
        var doors = GetLevel(0).GetAllDoorObjectOfArea(ToLocalArea(HospitalArea.Clinic));
        if (Ground.CanReachAll(doorPos, doors, PathType.Default)) return doors.Count > 0;
        ReportRefusal(Toast.BlocksTheWay);
        return false;
    }

    /// <summary>
    /// Returns whether people could still reach all exits and doors if this object were placed here. Also false if a room's door would lead
    /// outside. The caller must check that there is enough space for the object. No message is shown.
    /// </summary>
    public bool KeepsPathsOpen(int x, int y, int objectID)
    {
        var prefabData = engineController.Templates[objectID].prefabData;
        var position = new Vector2i(x, y);
        if (prefabData.area == HospitalArea.Ignore) return true;
        var size = new Vector2i(prefabData.tilesX, prefabData.tilesY);
        var door = prefabData.spotsData.Where(static spot => spot.id == (int)SpotTypes.Door)
            .Select(spot => (Vector2i?)(position + new Vector2i(spot.x, spot.y) + prefabData.rotation.ToTileOffset())).FirstOrDefault();
        Ground.SetAreaPassable(position, size, false);
        try { return ArePathsOpen(door, prefabData.spotsData.Length > 0); }
        finally
        {
            Ground.SetAreaPassable(position, size, true);
            BaseGameState.Display.SetPlacementMessage(null);
        }
    }

    public override bool CheckExitAvailabilityFromNotPlacedRoom(Vector2i doorPos, Vector2i pos, Vector2i size)
    {
        Ground.SetAreaPassable(pos, size, false);
        try { return CanMakePathFromPositionToAllExits(doorPos, hasNoMutal: false, sendMessage: false); }
        finally { Ground.SetAreaPassable(pos, size, true); }
    }
}
