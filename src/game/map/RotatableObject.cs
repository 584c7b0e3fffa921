using System.Numerics;
using Wendmoor.IsoEngine;

namespace Wendmoor.Map;

/// <summary>
/// Everything that the player buys, places, moves, turns or stores: rooms, machines, decorations. Its life: taken from the drawer,
/// under construction, wrapped, in use.
/// </summary>
public partial class RotatableObject : Component
{
    public enum State { fresh = 0, building = 1, waitingForUser = 2, working = 3 }

    /// <summary>The type's name; saved.</summary>
    public string Tag { get; protected set; } = "";

    /// <summary>Stands fixed on the map; not while it is dragged.</summary>
    public bool Anchored { get; set; }

    public Rotations info { get; private set; } = null!;
    public BaseRoomInfo RoomInfo => info.infos;
    public ShopRoomInfo GetRoomInfo() => (ShopRoomInfo)info.infos;
    public Rotations GetRotations() => info;

    /// <summary>The tile of its origin.</summary>
    public Vector2i position { get; protected set; }
    public Rotation defaultRotation { get; private set; }
    public Rotation actualRotation { get; protected set; }
    public HospitalArea area { get; set; }

    /// <summary>What it needs of the ground as it stands now.</summary>
    public IsoObjectPrefabData actualData { get; private set; } = null!;

    /// <summary>Half of the footprint, rounded down.</summary>
    public Vector2i HalfSize { get; private set; }

    /// <summary>What stands on the level; none while the object is off the map or shown as a dummy.</summary>
    public IsoObject? isoObj { get; protected set; }
    public bool AddedToMap { get; protected set; }

    /// <summary>Can't stand where it is; such an object refuses to be saved.</summary>
    public bool IsDummy { get; protected set; }
    public bool availableInVisitingMode { get; private set; }

    /// <summary>Full construction time and what is left of it, in seconds.</summary>
    public float BuildTime { get; protected set; }
    public float buildTimeLeft { get; protected set; }

    public AreaMapController map { get; private set; } = null!;

    State st;
    public State state
    {
        get => st;
        protected set
        {
            OnStateChange(value, st);
            st = value;
        }
    }

    public State GetState() => st;

    /// <summary>Called before every change of the state.</summary>
    protected virtual void OnStateChange(State newState, State oldState) { }

    public virtual void SetAnchored(bool value) => Anchored = value;

    /// <summary>Becomes an object of a type and stands down on the map.</summary>
    public virtual void Initialize(Rotations info, Vector2i position, Rotation rotation, State _state, bool shouldDisappear)
    {
        this.info = info;
        Tag = Object.Name = info.infos.Tag;
        state = _state;
        Anchored = false;
        map = AreaMapController.Map ?? throw new IsoException($"Fatal failure - there is no map for \"{Tag}\"");
        this.position = position;
        actualRotation = defaultRotation = rotation;
        availableInVisitingMode = info.infos.availableInVisitingMode;
        TakeTemplate();
        AddToMap();
    }

    /// <summary>Takes the ground and size of the template for the present rotation and state.</summary>
    protected void TakeTemplate()
    {
        actualData = map.engineController.Objects[map.GetObjID(info, actualRotation, st)].prefabData;
        area = actualData.area;
        HalfSize = new Vector2i((actualData.tilesX - 1) / 2, (actualData.tilesY - 1) / 2);
        Object.Position = new Vector3(position.x, 0, position.y);
    }

    public virtual void AddToMap()
    {
        isoObj = map.AddObject(position.x, position.y, map.GetObjID(info, actualRotation, st), null);
        AddedToMap = isoObj is not null;
        IsDummy = !AddedToMap;
    }

    public virtual void RemoveFromMap()
    {
        if (isoObj is not null) map.GetLevel(0).RemoveObject(isoObj);
        isoObj = null;
        AddedToMap = false;
    }

    /// <summary>Removes the object from the map and from the game.</summary>
    public virtual void IsoDestroy()
    {
        if (Anchored) SetAnchored(false);
        RemoveFromMap();
        map.RemoveRotatableObject(this);
        Object.Destroy();
    }

    /// <summary>A test-tube table that the player should be shown to; only such tables answer true.</summary>
    public virtual bool WaitsForHint => false;

    /// <summary>Shows or hides the outline of its footprint.</summary>
    public void SetBorderActive(bool state, bool hardShow) { }

    /// <summary>Numbered messages from the map to all its objects.</summary>
    public virtual void Notify(int id, object? parameters) { }

    public virtual Vector2 GetHoverPosition() => new(position.x, position.y);

    /// <summary>Makes an object that the game places by itself and registers it with the map.</summary>
    public static RotatableObject? CreateRotatableObject(string tag, Vector2i position, Rotation rotation, State state, string? settings = null)
    {
        if (AreaMapController.Map is not { } map || map.GetPrefabInfo(tag) is not { } info) return null;
        var made = new SceneObject(tag, map.Object).Add(info.infos.roomController.Make());
        made.Initialize(info, position, rotation, state, shouldDisappear: false);
        map.AddRotatableObject(made);
        return made;
    }
}
