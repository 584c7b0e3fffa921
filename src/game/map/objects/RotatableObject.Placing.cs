using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Places the object on the map, moves it and removes it.
public partial class RotatableObject
{
    /// <summary>The object's model while the object is off the map.</summary>
    SceneObject? temporaryObj;

    State oldState;

    /// <summary>Whether the object is being put where it stood before, so that the paths don't have to be checked again.</summary>
    bool skipsPathCheck;

    /// <summary>Whether the object can stand where it is.</summary>
    public bool ProperlySet => obj is null;

    public bool CanAnchor() => map.CanAddObject(position.x, position.y, map.GetObjID(info, actualRotation, st), info.infos);

    // On and off the map --------------------------------------------------------------------------------------------------

    static void ApplyHue(IsoObject room, float hue)
    {
        if (hue == 0) return;
        foreach (var model in room.GameObject.GetAllInChildren<StillModel>(includeInactive: true)) model.HueShift = hue;
        foreach (var bed in room.GameObject.GetAllInChildren<Art.Bed>(includeInactive: true)) bed.HueShift = hue;
    }

    /// <summary>
    /// Places the object on the map at its current position, in another rotation if necessary. If it doesn't fit, a red copy is shown and
    /// <see cref="IsDummy"/> is true.
    /// </summary>
    public virtual void AddToMap()
    {
        if (st != oldState)
        {
            Anchored = false;
            RemoveFromMap();
            DestroySceneObjects();
            Anchored = true;
            oldState = st;
        }
        ApplyTemplate(actualRotation);
        IsDummy = false;
        var id = map.GetObjID(info, actualRotation, st);
        isoObj = skipsPathCheck ? map.AddObjectWithoutPathCheck(position, id, info.infos) : null;
        skipsPathCheck = false;
        isoObj ??= temporaryObj is { } existing ? map.AddObjectFromExisting(position, id, existing, info: info.infos)
            : map.AddObject(position.x, position.y, id, info: info.infos);
        if (isoObj is not null)
        {
            temporaryObj = null;
            if (MovingParts is { } machine) FindPlacesOfPeople(machine);
            HideDummy();
            ClearDisbledRotation();
            UpdateDiagnosisSprite();
            ShowMastery();
            if (actualData is { hasWalls: true, walls: { } walls }) ApplyHue(isoObj, RoomStyles.GetHue(walls.InnerWallType, position.x, position.y));
        }
        else if (!RotateToAnyAvailableNextRotation()) MakeDummy();
        AddedToMap = true;
        Object.Get<CarriedObjectView>()?.Refresh();
        if (info.infos is DecorationInfo) map.AddDecorationToMap(this);
    }

    /// <summary>
    /// Finds the places where people use the object's machine. Called whenever the machine has moved, even to a place where the object can't stand.
    /// </summary>
    protected virtual void FindPlacesOfPeople(MachineAnimator machine) { }

    /// <summary>Called for tools, such as a can of paint, which are never placed on the map. Shows a red copy of the tool where it can't be used.</summary>
    protected void AddToMapTemporary()
    {
        isoObj = null;
        ApplyTemplate(actualRotation);
        if (IndoorAreaBelow is HospitalArea.Ignore or HospitalArea.Patio) MakeDummy();
        else
        {
            DestroyDummy();
            HideDummy();
        }
        Object.Get<CarriedObjectView>()?.Refresh();
    }

    /// <summary>The kind of indoor area under the object; <see cref="HospitalArea.Ignore"/> outdoors and at the edge of an area.</summary>
    protected HospitalArea IndoorAreaBelow => map.GetAreaTypeFromPositionIfNotOnEdge(position);

    /// <summary>Replaces the standard model of a construction site or a wrapped box if the type has a model of its own.</summary>
    void UpdateDiagnosisSprite()
    {
        if (st is State.building or State.waitingForUser && isoObj!.GameObject.Get<StillModel>() is { } model
            && DefaultModels.GetOwnModel(Tag, actualData.tilesX, actualData.tilesY, st == State.waitingForUser) is { } ownShape) model.Shape = ownShape;
    }

    public virtual void RemoveFromMap()
    {
        if (!AddedToMap) return;
        if (Anchored) throw new IsoException("Fatal failure - removing anchored object!");
        oldState = st;
        if (isoObj is not null)
        {
            temporaryObj = map.GetLevel(0).LightRemoveObject(isoObj);
            temporaryObj!.Active = false;
        }
        isoObj = null;
        DestroyDummy();
        AddedToMap = false;
    }

    void DestroySceneObjects()
    {
        temporaryObj?.Destroy();
        temporaryObj = null;
        DestroyDummy();
    }

    void DestroyDummy()
    {
        obj?.Destroy();
        obj = null;
    }

    void ApplyTemplate(Rotation rotation)
    {
        actualRotation = rotation;
        actualData = map.engineController.Templates[map.GetObjID(info, rotation, st)].prefabData;
        area = actualData.area == HospitalArea.Ignore ? info.infos.Area : actualData.area;
        HalfSize = new Vector2i((actualData.tilesX - 1) / 2, (actualData.tilesY - 1) / 2);
        Object.Position = new Vector3(position.x, 0, position.y);
        Controller.FitCollider();
    }

    // Moving --------------------------------------------------------------------------------------------------------------

    public virtual void MoveTo(int x, int y)
    {
        RemoveAndReposition(x, y);
        ClearDisbledRotation();
        if (CanAnchor()) AddToMap(); else RotateRight();
        NotifyOfChange(rotatedObject: null);
    }

    /// <summary>Moves the object to a tile. If it doesn't fit there in the given rotation, other rotations are tried.</summary>
    public virtual void MoveTo(int x, int y, Rotation beforeRotation)
    {
        RemoveAndReposition(x, y);
        ClearDisbledRotation();
        SetRotation(beforeRotation);
    }

    protected void MoveToTemporaryObject(int x, int y)
    {
        RemoveAndReposition(x, y);
        AddToMapTemporary();
        NotifyOfChange(rotatedObject: null);
    }

    public void ReturnTo(Vector2i previousPosition, Rotation rotation)
    {
        skipsPathCheck = true;
        MoveTo(previousPosition.x, previousPosition.y, rotation);
    }

    public void MoveBy(int x, int y) => MoveTo(position.x + x, position.y + y);

    void RemoveAndReposition(int x, int y)
    {
        if (Anchored) throw new IsoException("Fatal failure - moving anchored object!");
        RemoveFromMap();
        // Keep the whole object on the map, even if it is turned later, because people outside the map can't be saved.
        var size = map.mapConfig.MapSize;
        var side = Math.Max(actualData.tilesX, actualData.tilesY);
        position = new Vector2i(Math.Clamp(x, 0, size.x - side), Math.Clamp(y, 0, size.y - side));
        Object.Position = new Vector3(position.x, 0, position.y);
    }

    static void NotifyOfChange(RotatableObject? rotatedObject) =>
        NotificationCenter.Instance.MoveRotateRoomStartChanging.Invoke(new MoveRotateRoomStartChangingEventArgs("", rotatedObject!));

    /// <summary>Adds the object to the player's storage. Called after it has been removed from the map.</summary>
    public virtual void ToStored()
    {
        BaseGameState.StoredObjects[Tag] = BaseGameState.StoredObjects.GetValueOrDefault(Tag) + 1;
        BaseGameState.Display.Show(_ => ReferenceHolder.Get().giftSystem?.CreateGiftParticle(
            GiftType.Drawer, new Vector3(position.x, 0, position.y), amount: 1, delay: 0, duration: 1.75f, startScale: new Vector3(2), endScale: Vector3.One,
            GetRoomInfo().ShopImage));
    }
}
