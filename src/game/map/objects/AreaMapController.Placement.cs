namespace Wendmoor.Map;

// Decides whether an object can be placed somewhere. It must be on the right kind of land, the ground must be free, and people must usually still
// be able to get from every door to every exit.
public abstract partial class AreaMapController
{
    /// <summary>Places a new object. Returns null if it can't be placed there.</summary>
    /// <param name="isDoorObject">Whether the object belongs in the clinic, even if its template names another area. No caller sets this yet.</param>
    public IsoObject? AddObject(int x, int y, int objectID, PathType[]? pathTypes = null, bool isDoorObject = false, BaseRoomInfo? info = null)
    {
        var template = engineController.Templates[objectID].prefabData;
        if (isDoorObject) template.area = ToLocalArea(HospitalArea.Clinic);
        if (!CheckArea(x, y, template, info)) return null;
        return RemoveIfBlocking(GetLevel(0).AddObject(new IsoObjectData(objectID, x, y), pathTypes));
    }

    /// <summary>Puts an object back on the map with its existing model. Returns null if it can't be placed there.</summary>
    public IsoObject? AddObjectFromExisting(Vector2i position, int id, SceneObject go, PathType[]? pathTypes = null, BaseRoomInfo? info = null)
    {
        var template = engineController.Templates[id].prefabData;
        if (!CheckArea(position.x, position.y, template, info)) return null;
        var added = GetLevel(0).AddObjectFromExisting(new IsoObjectData(id, position.x, position.y), go, pathTypes);
        // Machines in the laboratory may block paths, because patients never need to walk past them.
        var isMachine = template.area == HospitalArea.Laboratory && info?.dummyType != BuildDummyType.Decoration;
        return isMachine ? added : RemoveIfBlocking(added, keepsSceneObject: true);
    }

    /// <summary>
    /// Places an object where it stood before, for example when a drag is cancelled or a save is loaded. The paths aren't checked again, because
    /// they were open before.
    /// </summary>
    public IsoObject? AddObjectWithoutPathCheck(Vector2i position, int id, BaseRoomInfo? info) => IsPlaceFree(position, id, info)
        ? GetLevel(0).AddObjectWithoutValidation(new IsoObjectData(id, position.x, position.y), pathTypes: null) : null;

    /// <summary>
    /// Whether the place is on suitable land and nothing is in the way. Paths, and the tiles that must stay free beside some objects, aren't
    /// checked.
    /// </summary>
    public bool IsPlaceFree(Vector2i position, int id, BaseRoomInfo? info)
    {
        var template = engineController.Templates[id].prefabData;
        var isFree = CheckArea(position.x, position.y, template, info) && GetLevel(0).IsFree(position.x, position.y, template.tilesX, template.tilesY);
        BaseGameState.Display.SetPlacementMessage(null);
        return isFree;
    }

    /// <summary>Removes the object and returns null if it blocks a path. Otherwise, returns the object. Objects without an area aren't checked.</summary>
    IsoObject? RemoveIfBlocking(IsoObject? added, bool keepsSceneObject = false)
    {
        if (added is null || added.Area == HospitalArea.Ignore
            || ArePathsOpen(added.GetSpotOfType(SpotTypes.Door)?.Tile, added.isObjectHaveAnySpot())) return added;
        if (keepsSceneObject) GetLevel(0).LightRemoveObject(added)!.Active = false; else GetLevel(0).RemoveObject(added);
        return null;
    }

    /// <summary>Whether people can get from a door to every exit and to all other doors. Also false if a room's door would lead outside.</summary>
    /// <param name="door">The door of the object to be placed. If it has none, the check starts from any door of the clinic.</param>
    bool ArePathsOpen(Vector2i? door, bool hasSpots)
    {
        var from = door ?? GetDoorsPositionMapDependent();
        // As long as the clinic has no door, there are no paths to keep open.
        if (from == Vector2i.zero) return true;
        var canReachExits = CanMakePathFromPositionToAllExits(from, !hasSpots, sendMessage: true);
        var canReachDoors = CanMakePathFromPositionToOtherDoors(from);
        return canReachExits && canReachDoors;
    }

    /// <summary>Returns the door from which <see cref="ArePathsOpen"/> starts if the object has no door of its own.</summary>
    protected virtual Vector2i GetDoorsPositionMapDependent() => GetLevel(0).GetAnyDoorOfType(ToLocalArea(HospitalArea.Clinic));

    /// <summary>Whether the object fits here. It may still block a path.</summary>
    public bool CanAddObject(int x, int y, int objectID, BaseRoomInfo info)
    {
        var template = engineController.Templates[objectID].prefabData;
        if (!CheckArea(x, y, template, info)) return false;
        var fits = GetLevel(0).CanAddObject(x, y, template.tilesX, template.tilesY, template, isExistedBefore: false, isTemporary: false, objectID);
        BaseGameState.Display.SetPlacementMessage(null);
        return fits;
    }

    /// <summary>
    /// Whether the footprint is on owned land of the right kind. Decorations can be on any owned land, and objects without an area can be
    /// anywhere.
    /// </summary>
    protected virtual bool CheckArea(int x, int y, IsoObjectPrefabData template, BaseRoomInfo? info)
    {
        // Clear the reason for the previous refusal, because not every refusal sets a new one.
        LastRefusal = null;
        BaseGameState.Display.SetPlacementMessage(null);
        if (template.area == HospitalArea.Ignore) return true;
        var position = new Vector2i(x, y);
        var size = new Vector2i(template.tilesX, template.tilesY);
        if (info?.dummyType == BuildDummyType.Decoration) return areas.Values.Any(area => area.CanContainObject(position, size));
        if (!areas.TryGetValue(ToLocalArea(template.area), out var ownArea)) return false;
        if (ownArea.CanContainObject(position, size)) return true;
        // Tells the player why the object can't be placed here. The maternity ward needs no such message, because it has only one building for its rooms.
        switch (template.area)
        {
            case HospitalArea.Laboratory: ReportRefusal(Toast.BelongsInLaboratory); break;
            case HospitalArea.Patio: ReportRefusal(Toast.BelongsOnPatio); break;
            case HospitalArea.Clinic or HospitalArea.Hospital:
                ReportRefusal(OverlapsReceptionHall(position, size) ? Toast.HallStaysFree : Toast.BelongsInClinic); break;
        }
        return false;
    }

    /// <summary>Whether the footprint overlaps the reception hall. Nothing can be built there, although it looks like free space.</summary>
    bool OverlapsReceptionHall(Vector2i position, Vector2i size) => mapConfig.StaticAreas.Any(section => section.wallType == WallType.Reception
        && section.defaultAreas.Any(hall => position.x < hall.position.x + hall.size.x && hall.position.x < position.x + size.x
            && position.y < hall.position.y + hall.size.y && hall.position.y < position.y + size.y));

    public SceneObject? RemoveObjectAndGetGameObject(int x, int y) => GetLevel(0).LightRemoveObject(GetLevel(0).GetObject(x, y));
}
