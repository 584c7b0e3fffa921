using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Taking its place on the map and leaving it: moved, turned, or shown in red where it can't stand.
public partial class RotatableObject
{
    internal static readonly Colour CantStand = Palette.Clashes with { A = 120 };

    /// <summary>Rotations that were found not to fit where the object is.</summary>
    readonly bool[] disabledRotation = new bool[4];

    /// <summary>What the level showed of it, set aside while the object is off the map.</summary>
    SceneObject? temporaryObj;

    /// <summary>The red copy that shows where it can't stand.</summary>
    SceneObject? obj;

    State oldState;

    /// <summary>It stood where it is about to be set down.</summary>
    bool stoodHere;

    /// <summary>Stands where it is allowed to.</summary>
    public bool ProperlySet => obj is null;

    public bool CanAnchor() => map.CanAddObject(position.x, position.y, map.GetObjID(info, actualRotation, st), info.infos);

    // On and off the map --------------------------------------------------------------------------------------------------

    static void Paint(IsoObject room, float hue)
    {
        if (hue == 0) return;
        foreach (var model in room.GameObject.AllInChildren<StillModel>(inactiveToo: true)) model.Hue = hue;
        foreach (var bed in room.GameObject.AllInChildren<Art.Bed>(inactiveToo: true)) bed.Hue = hue;
    }

    /// <summary>Stands down where it is, in another rotation if need be; where none fits it becomes a dummy.</summary>
    public virtual void AddToMap()
    {
        if (st != oldState)
        {
            Anchored = false;
            RemoveFromMap();
            ForgetSceneObjects();
            Anchored = true;
            oldState = st;
        }
        TakeTemplate(actualRotation);
        IsDummy = false;
        var id = map.GetObjID(info, actualRotation, st);
        isoObj = stoodHere ? map.AddObjectWhereItStood(position, id, info.infos) : null;
        stoodHere = false;
        isoObj ??= temporaryObj is { } kept ? map.AddObjectFromExisting(position, id, kept, info: info.infos) : map.AddObject(position.x, position.y, id, info: info.infos);
        if (isoObj is not null)
        {
            temporaryObj = null;
            HideDummy();
            ClearDisbledRotation();
            UpdateDiagnosisSprite();
            ShowMastery();
            if (actualData is { hasWalls: true, walls: { } walls }) Paint(isoObj, RoomLooks.HueAt(walls.InnerWallType, position.x, position.y));
        }
        else if (!RotateToAnyAvailableNextRotation()) MakeDummy();
        AddedToMap = true;
        Object.Get<InHand>()?.Refresh();
        if (info.infos is DecorationInfo) map.AddDecorationToMap(this);
    }

    /// <summary>Shows what never stands on the level: as it is over halls, away from their edges, and in red elsewhere.</summary>
    protected void AddToMapTemporary()
    {
        isoObj = null;
        TakeTemplate(actualRotation);
        if (UsedOn is HospitalArea.Ignore or HospitalArea.Patio) MakeDummy();
        else
        {
            ForgetCopy();
            HideDummy();
        }
        Object.Get<InHand>()?.Refresh();
    }

    /// <summary>What it would be used on where it is now.</summary>
    protected virtual HospitalArea UsedOn => map.GetAreaTypeFromPositionIfNotOnEdge(position);

    /// <summary>Diagnostic rooms share one site and one parcel; what is on them tells which it is.</summary>
    void UpdateDiagnosisSprite()
    {
        if (st is State.building or State.waitingForUser && isoObj!.GameObject.Get<StillModel>() is { } shown
            && PlainLooks.Own(Tag, actualData.tilesX, actualData.tilesY, st == State.waitingForUser) is { } own) shown.Shape = own;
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
        ForgetCopy();
        AddedToMap = false;
    }

    void ForgetSceneObjects()
    {
        temporaryObj?.Destroy();
        temporaryObj = null;
        ForgetCopy();
    }

    void ForgetCopy()
    {
        obj?.Destroy();
        obj = null;
    }

    /// <summary>Takes the ground and size of the template for a rotation and the present state.</summary>
    void TakeTemplate(Rotation rotation)
    {
        actualRotation = rotation;
        actualData = map.engineController.Objects[map.GetObjID(info, rotation, st)].prefabData;
        area = actualData.area == HospitalArea.Ignore ? info.infos.Area : actualData.area;
        HalfSize = new Vector2i((actualData.tilesX - 1) / 2, (actualData.tilesY - 1) / 2);
        Object.Position = new Vector3(position.x, 0, position.y);
        Controller.Fit();
    }

    // Moving --------------------------------------------------------------------------------------------------------------

    public virtual void MoveTo(int x, int y)
    {
        Lift(x, y);
        ClearDisbledRotation();
        if (CanAnchor()) AddToMap(); else RotateRight();
        TellOfChange(null);
    }

    /// <summary>Puts the object back where it came from.</summary>
    public virtual void MoveTo(int x, int y, Rotation beforeRotation)
    {
        Lift(x, y);
        ClearDisbledRotation();
        SetRotation(beforeRotation);
    }

    protected void MoveToTemporaryObject(int x, int y)
    {
        Lift(x, y);
        AddToMapTemporary();
        TellOfChange(null);
    }

    /// <summary>Takes a move back.</summary>
    public void ReturnTo(Vector2i place, Rotation rotation)
    {
        stoodHere = true;
        MoveTo(place.x, place.y, rotation);
    }

    public void MoveBy(int x, int y) => MoveTo(position.x + x, position.y + y);

    void Lift(int x, int y)
    {
        if (Anchored) throw new IsoException("Fatal failure - moving anchored object!");
        RemoveFromMap();
        position = new Vector2i(x, y);
        Object.Position = new Vector3(x, 0, y);
    }

    static void TellOfChange(RotatableObject? turned) =>
        NotificationCenter.Instance.MoveRotateRoomStartChanging.Invoke(new MoveRotateRoomStartChangingEventArgs("", turned!));

    // Turning -------------------------------------------------------------------------------------------------------------

    /// <summary>Turns to the next rotation that fits here, about the template's turning point.</summary>
    public virtual void RotateRight()
    {
        RemoveFromMap();
        ForgetSceneObjects();
        TurnToNext();
        AddToMap();
        TellOfChange(this);
    }

    bool RotateToAnyAvailableNextRotation()
    {
        ForgetSceneObjects();
        disabledRotation[(int)actualRotation] = true;
        if (!TurnToNext()) return false;
        // Marked, so that this ends when the map refuses after all.
        disabledRotation[(int)actualRotation] = true;
        AddToMap();
        return true;
    }

    bool TurnToNext()
    {
        var (start, turningPoint, place) = (actualRotation, actualData.rotationPoint, position);
        for (var k = 1; k <= 4; k++)
        {
            var rotation = (Rotation)(((int)start + k) & 3);
            if (disabledRotation[(int)rotation]) continue;
            var id = map.GetObjID(info, rotation, st);
            var moved = turningPoint - map.engineController.Objects[id].prefabData.rotationPoint;
            var candidate = new Vector2i((int)(moved.X + place.x), (int)(moved.Y + place.y));
            if (map.CanAddObject(candidate.x, candidate.y, id, info.infos))
            {
                position = candidate;
                TakeTemplate(rotation);
                RememberRotation();
                return true;
            }
            disabledRotation[(int)rotation] = true;
        }
        return false;
    }

    public virtual void SetRotation(Rotation beforRotation)
    {
        TellOfChange(null);
        RemoveFromMap();
        ForgetSceneObjects();
        TakeTemplate(beforRotation);
        RememberRotation();
        AddToMap();
    }

    /// <summary>The next object out of the drawer faces the same way, also when the game chose it.</summary>
    void RememberRotation() => UIController.Current?.drawer?.SetLastRotation(actualRotation);

    public void ClearDisbledRotation() => Array.Clear(disabledRotation);
    public bool IsDisabledAllRotation() => !disabledRotation.Contains(false);

    // Where it can't stand ------------------------------------------------------------------------------------------------

    void MakeDummy()
    {
        IsDummy = true;
        ForgetSceneObjects();
        obj = new SceneObject("dummy", Object);
        var shown = map.engineController.Objects[map.GetObjID(info, actualRotation, st)].Make(obj);
        foreach (var model in shown.AllInChildren<StillModel>(inactiveToo: true).ToArray())
        {
            var place = new SceneObject("copy", obj)
            {
                Position = model.Object.WorldPosition - Object.WorldPosition,
                Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, model.Turn * MathF.PI / 2),
            };
            if (model.Shape is { } shape) place.Add(new MovingShape(shape.Whole) { Tint = CantStand, Ghost = 1 });
        }
        shown.Destroy();
        SetBorderColor(false);
    }

    void HideDummy()
    {
        IsDummy = false;
        SetBorderColor(true);
    }

    /// <summary>Puts the object into the player's storage, after it has left the map.</summary>
    public virtual void ToStored()
    {
        BaseGameState.StoredObjects[Tag] = BaseGameState.StoredObjects.GetValueOrDefault(Tag) + 1;
        ReferenceHolder.Get().giftSystem?.CreateGiftParticle(GiftType.Drawer, new Vector3(position.x, 0, position.y), 1, 0, 1.75f, new Vector3(2), Vector3.One, GetRoomInfo().ShopImage);
    }

    // Outlines ------------------------------------------------------------------------------------------------------------

    bool hardShow;

    /// <summary>The outlines of its footprint and of the strip that must stay free; made when they are first shown.</summary>
    public Borders? border { get; private set; }
    public Borders? mutalBorder { get; private set; }

    /// <param name="hardShow">Keeps the outlines shown, or ends that: others can't hide them meanwhile.</param>
    public void SetBorderActive(bool state, bool hardShow = false)
    {
        if (actualData is null) return; // it has no place yet
        if (hardShow) this.hardShow = state;
        else if (this.hardShow) return;
        if (state && !border.IsAlive()) border = new SceneObject("border", Object).Add<Borders>();
        if (state && !mutalBorder.IsAlive() && actualData.mutalTiles != MutalType.None) mutalBorder = new SceneObject("MutalBorder", Object).Add<Borders>();
        if (border.IsAlive()) border.Object.Active = state;
        if (mutalBorder.IsAlive()) mutalBorder.Object.Active = state;
        if (state) SetBorderColor(!IsDummy);
    }

    void SetBorderColor(bool ok)
    {
        var size = new Rectangle(0, 0, actualData.tilesX, actualData.tilesY);
        Show(border, size, Anchored ? Borders.Mode.Active : ok ? Borders.Mode.Buildable : Borders.Mode.Collision);
        Show(mutalBorder, actualData.mutalTiles switch
        {
            MutalType.North => new(size.xSize, 0, 1, size.ySize),
            MutalType.South => new(-1, 0, 1, size.ySize),
            MutalType.West => new(0, size.ySize, size.xSize, 1),
            _ => new(0, -1, size.xSize, 1),
        }, ok ? Borders.Mode.MutalPath : Borders.Mode.Collision);

        void Show(Borders? outline, Rectangle area, Borders.Mode mode)
        {
            if (!outline.IsAlive()) return;
            outline.Object.Position = new Vector3(area.x - 0.5f, 0, area.y - 0.5f);
            outline.SetBorderSize(area.xSize, area.ySize);
            outline.SetBorderColor((int)mode);
            outline.Fills = mode == Borders.Mode.Collision;
        }
    }
}
