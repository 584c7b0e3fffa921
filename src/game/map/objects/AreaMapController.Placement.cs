namespace Wendmoor.Map;

// May it stand here? The land must be of its kind, the ground free, and people must still get from every door to every exit.
public abstract partial class AreaMapController
{
    /// <summary>Stands a new object down; null where it may not stand. Why not is told when the pointer is released.</summary>
    /// <param name="isDoorObject">Belongs to the clinic, whatever its template says.</param>
    public IsoObject? AddObject(int x, int y, int objectID, PathType[]? pathTypes = null, bool isDoorObject = false, BaseRoomInfo? info = null)
    {
        var template = engineController.Objects[objectID].prefabData;
        if (isDoorObject) template.area = Own(HospitalArea.Clinic);
        BaseGameState.Display.Refuse(null);
        if (!CheckArea(x, y, template, info)) return null;
        return KeepWaysOpen(GetLevel(0).AddObject(new IsoObjectData(objectID, x, y), pathTypes));
    }

    /// <summary>The same for an object that was taken up and keeps its scene object.</summary>
    public IsoObject? AddObjectFromExisting(Vector2i position, int id, SceneObject go, PathType[]? pathTypes = null, BaseRoomInfo? info = null)
    {
        var template = engineController.Objects[id].prefabData;
        if (!CheckArea(position.x, position.y, template, info)) return null;
        BaseGameState.Display.Refuse(null);
        var added = GetLevel(0).AddObjectFromExisting(new IsoObjectData(id, position.x, position.y), go, pathTypes);
        // No patient's way leads past machines: they change places also where something shuts a practice in.
        var isMachine = template.area == HospitalArea.Laboratory && info?.dummyType != BuildDummyType.Decoration;
        return isMachine ? added : KeepWaysOpen(added, keepsSceneObject: true);
    }

    /// <summary>
    /// Stands an object down where it stood before, with another look, after a drag or from a save. The ways were fine with it, and
    /// what was built since has heeded it; asked anew, it might be refused because people would now rather take another way.
    /// </summary>
    public IsoObject? AddObjectWhereItStood(Vector2i position, int id, BaseRoomInfo? info)
    {
        var template = engineController.Objects[id].prefabData;
        var isGood = CheckArea(position.x, position.y, template, info) && GetLevel(0).IsFree(position.x, position.y, template.tilesX, template.tilesY);
        BaseGameState.Display.Refuse(null);
        return isGood ? GetLevel(0).AddObjectWithoutValidation(new IsoObjectData(id, position.x, position.y), null) : null;
    }

    /// <summary>Takes an object off again that would shut somebody in.</summary>
    IsoObject? KeepWaysOpen(IsoObject? added, bool keepsSceneObject = false)
    {
        if (added is null || added.Area == HospitalArea.Ignore
            || AreWaysOpen(added.GetSpotOfType(SpotTypes.Door)?.Tile, added.isObjectHaveAnySpot())) return added;
        if (keepsSceneObject) GetLevel(0).LightRemoveObject(added)!.Active = false; else GetLevel(0).RemoveObject(added);
        return null;
    }

    /// <summary>Whether people get from a door to every exit and to all other doors.</summary>
    /// <param name="door">That of the thing in question; any, when it has none.</param>
    bool AreWaysOpen(Vector2i? door, bool hasSpots)
    {
        var from = door ?? GetDoorsPositionMapDependent();
        // As long as the clinic has no door there is no way to keep.
        if (from == Vector2i.zero) return true;
        var (exits, doors) = (CanMakePathFromPositionToAllExits(from, !hasSpots, sendMessage: true), CanMakePathFromPositionToOtherDoors(from));
        return exits && doors;
    }

    /// <summary>The door by which things without a door of their own are judged.</summary>
    protected virtual Vector2i GetDoorsPositionMapDependent() => GetLevel(0).GetAnyDoorOfType(Own(HospitalArea.Clinic));

    /// <summary>Whether an object could stand here; asked for each tile over which it is dragged.</summary>
    public bool CanAddObject(int x, int y, int objectID, BaseRoomInfo info)
    {
        var template = engineController.Objects[objectID].prefabData;
        if (!CheckArea(x, y, template, info)) return false;
        var fits = GetLevel(0).CanAddObject(x, y, template.tilesX, template.tilesY, template, false, false, objectID);
        BaseGameState.Display.Refuse(null);
        return fits;
    }

    /// <summary>Whether the footprint lies on owned land of its kind. Decorations may stand on any.</summary>
    protected virtual bool CheckArea(int x, int y, IsoObjectPrefabData template, BaseRoomInfo? info)
    {
        if (template.area == HospitalArea.Ignore) return true;
        var (place, size) = (new Vector2i(x, y), new Vector2i(template.tilesX, template.tilesY));
        if (info?.dummyType == BuildDummyType.Decoration) return areas.Values.Any(area => area.CanContainObject(place, size));
        if (!areas.TryGetValue(Own(template.area), out var own)) return false;
        if (own.CanContainObject(place, size)) return true;
        switch (template.area)
        {
            case HospitalArea.Laboratory: ShowRefusal(Toast.BelongsInLaboratory); break;
            case HospitalArea.Patio or HospitalArea.MaternityWardPatio: ShowRefusal(Toast.BelongsOnPatio); break;
            case HospitalArea.Clinic or HospitalArea.Hospital or HospitalArea.MaternityWardClinic:
                ShowRefusal(TouchesHall(place, size) ? Toast.HallStaysFree : Toast.BelongsInClinic); break;
        }
        return false;
    }

    /// <summary>The hall of the reception looks as if there were room for a practice.</summary>
    bool TouchesHall(Vector2i place, Vector2i size) => mapConfig.StaticAreas.Any(section => section.wallType == WallType.Reception
        && section.defaultAreas.Any(hall => place.x < hall.position.x + hall.size.x && hall.position.x < place.x + size.x
            && place.y < hall.position.y + hall.size.y && hall.position.y < place.y + size.y));

    /// <summary>Takes an object off the level; its scene object stays in the caller's hands.</summary>
    public SceneObject? RemoveObjectAndGetGameObject(int x, int y) => GetLevel(0).LightRemoveObject(GetLevel(0).GetObject(x, y));
}
