using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>
/// An object on the map, such as a room, a machine or a decoration. Most of them can be bought, moved and turned. Some are under construction and
/// then wrapped before they can be used.
/// </summary>
public partial class RotatableObject : Component, IPricedItem, ILevelUnlockableItem
{
    /// <summary>The state of the object, from the drawer until it is in use. The names are saved.</summary>
    public enum State { fresh = 0, building = 1, waitingForUser = 2, working = 3 }

    State st;

    /// <summary>The name of the type, which is saved.</summary>
    public string Tag { get; protected set; } = "";

    /// <summary>Whether the object is fixed on the map. This is false while the player is moving or turning it.</summary>
    public bool Anchored { get; protected set; }

    public Rotations info { get; private set; } = null!;
    public Rotations GetRotations() => info;

    /// <summary>Returns the properties of the object's type. Must only be called if they are a <see cref="ShopRoomInfo"/>.</summary>
    public ShopRoomInfo GetRoomInfo() => (ShopRoomInfo)info.infos;

    /// <summary>The object's origin, which is its tile with the lowest coordinates.</summary>
    public Vector2i position { get; protected set; }
    public Rotation defaultRotation { get; private set; }
    public Rotation actualRotation { get; protected set; }
    public HospitalArea area { get; set; }

    /// <summary>The footprint for the current rotation and state.</summary>
    public IsoObjectPrefabData actualData { get; private set; } = null!;

    /// <summary>The distance from the object's origin to its middle, in whole tiles.</summary>
    public Vector2i HalfSize { get; private set; }

    /// <summary>The object's tiles and model on the map; null while the object is off the map or can't stand where it is.</summary>
    public IsoObject? isoObj { get; protected set; }
    public bool AddedToMap { get; protected set; }

    /// <summary>Whether the object doesn't fit where it is. The game can't be saved with such an object, unless the player is still moving it.</summary>
    public bool IsDummy { get; protected set; }
    public bool availableInVisitingMode { get; private set; }

    public AreaMapController map { get; private set; } = null!;

    public RotatableSimpleController Controller { get; private set; } = null!;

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

    /// <summary>Called just before the state is set.</summary>
    protected virtual void OnStateChange(State newState, State oldState) { }

    public virtual void SetAnchored(bool value) => Anchored = value;

    // Creation ------------------------------------------------------------------------------------------------------------

    /// <summary>Gives the object its type and places it on the map.</summary>
    /// <param name="shouldDisappear">Whether the object comes from the drawer, and disappears again unless the player buys it.</param>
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
        Controller = Object.Add(new RotatableSimpleController { shouldDisappear = shouldDisappear });
        masterableProperties ??= SetupMasterableProperties();
        ApplyTemplate(rotation);
        AddToMap();
        if (!map.VisitingMode) ChangeBuiltCount(change: 1);
    }

    void ChangeBuiltCount(int change)
    {
        var built = BaseGameState.BuildedObjects;
        if (change > 0 || built.ContainsKey(Tag)) built[Tag] = built.GetValueOrDefault(Tag) + change;
    }

    /// <summary>Creates an object that the player takes out of the drawer.</summary>
    public static RotatableObject GenerateRotatableObject(int x, int y, Rotations info, Rotation defaultRotation) =>
        Create(info, new Vector2i(x, y), defaultRotation, State.fresh, shouldDisappear: true);

    /// <summary>
    /// Creates an object that the game places by itself, and registers it with the map. Returns null if the tag is unknown or there is no map.
    /// </summary>
    /// <param name="settings">The part of the object's saved text after the first semicolon.</param>
    public static RotatableObject? CreateRotatableObject(string tag, Vector2i position, Rotation rotation, State state, string? settings = null)
    {
        if (AreaMapController.Map is not { } map || map.GetPrefabInfo(tag) is not { } info) return null;
        var created = Create(info, position, rotation, state, shouldDisappear: false);
        if (!string.IsNullOrEmpty(settings)) created.Load(";" + settings, new NullableTimePassedObject());
        map.AddRotatableObject(created);
        return created;
    }

    static RotatableObject Create(Rotations info, Vector2i position, Rotation rotation, State state, bool shouldDisappear)
    {
        var created = new SceneObject("Rotatable Object", AreaMapController.Map?.Object) { Position = new Vector3(position.x, 0, position.y) }
            .Add(info.infos.roomController.Create());
        created.Initialize(info, position, rotation, state, shouldDisappear);
        return created;
    }

    /// <summary>
    /// Reads the object's own data, which follows the first semicolon in the text. The time since the save is handled later, by
    /// <see cref="EmulateTime"/>.
    /// </summary>
    public virtual void LoadFromString(string str, TimePassedObject timePassed, int actionsDone) => lastSavedText = str;

    /// <summary>Reads data that can only be restored after all other objects in the same area have been created.</summary>
    public virtual void LoadFromStringAfterAllRoomsLoaded(string str, TimePassedObject timePassed) { }

    public virtual void OnLoadEnded() => OnEmulationEnded();

    // On the map ----------------------------------------------------------------------------------------------------------

    /// <summary>Removes the object from the map and from the game.</summary>
    public virtual void IsoDestroy()
    {
        if (Anchored) SetAnchored(false);
        RemoveFromMap();
        DestroySceneObjects();
        rewards?.Destroy();
        map.RemoveRotatableObject(this);
        map.RemoveDecorationFromMap(this);
        if (!map.VisitingMode) ChangeBuiltCount(change: -1);
        Object.Destroy();
        // People who stopped when the object was lifted can walk on now.
        BasePatientAI.NotifyAll(StateNotifications.OfficeAnchored, parameters: true);
    }

    /// <summary>Returns the scene object with the model; null while the object is off the map or can't stand where it is.</summary>
    public SceneObject? GetObj() => isoObj?.GameObject;

    /// <summary>
    /// The moving parts of the object; null if it has none at the moment. Inactive parts are found too, because everything on the map is inactive
    /// while the map is being built.
    /// </summary>
    public MachineAnimator? MovingParts => GetObj()?.GetInChildren<MachineAnimator>(includeInactive: true);

    /// <summary>The people who are lifted together with the object.</summary>
    internal virtual IEnumerable<SceneObject> Occupants => [];

    public void setStateAnywayAsItsWorking()
    {
        if (state != State.working) state = State.working;
        AddedToMap = true;
    }

    // Queries -------------------------------------------------------------------------------------------------------------

    /// <summary>Whether this is a probe table with a finished elixir. Always false for other types.</summary>
    public virtual bool HasFinishedElixir => false;

    public virtual string GetInfo() => "";
    public virtual bool isTemporaryObject() => false;

    /// <summary>Whether the drawer must stay closed although the object wasn't placed on the map, for example after a can of paint has been used.</summary>
    public virtual bool KeepsDrawerClosed => false;
    public virtual Vector2 GetHoverPosition() => new(position.x, position.y);
    public BuildDummyType GetBuildingType() => info.infos.dummyType;
}
