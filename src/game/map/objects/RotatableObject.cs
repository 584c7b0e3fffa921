using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Map;

/// <summary>
/// Everything that the player buys, places, moves, turns or stores: rooms, machines, decorations. Its life: taken from the drawer,
/// under construction, wrapped, in use. Kinds override what differs.
/// </summary>
public partial class RotatableObject : Component, IPricedItem, ILevelUnlockableItem
{
    /// <summary>The numbers are saved.</summary>
    public enum State { fresh = 0, building = 1, waitingForUser = 2, working = 3 }

    State st;

    /// <summary>The type's name; saved.</summary>
    public string Tag { get; protected set; } = "";

    /// <summary>Stands fixed on the map; not while it is dragged.</summary>
    public bool Anchored { get; protected set; }

    public Rotations info { get; private set; } = null!;
    public Rotations GetRotations() => info;

    /// <summary>Every type that can be bought has such a record.</summary>
    public ShopRoomInfo GetRoomInfo() => (ShopRoomInfo)info.infos;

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

    public AreaMapController map { get; private set; } = null!;

    /// <summary>The player's hand on it.</summary>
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

    /// <summary>Called before every change of the state.</summary>
    protected virtual void OnStateChange(State newState, State oldState) { }

    public virtual void SetAnchored(bool value) => Anchored = value;

    // Making --------------------------------------------------------------------------------------------------------------

    /// <summary>Becomes an object of a type and stands down on the map.</summary>
    /// <param name="shouldDisappear">Fresh from the drawer: it goes again when the player lets it fall.</param>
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
        TakeTemplate(rotation);
        AddToMap();
        if (!map.VisitingMode) Count(1);
    }

    void Count(int change)
    {
        var built = BaseGameState.BuildedObjects;
        if (change > 0 || built.ContainsKey(Tag)) built[Tag] = built.GetValueOrDefault(Tag) + change;
    }

    /// <summary>Takes an object out of the drawer.</summary>
    public static RotatableObject GenerateRotatableObject(int x, int y, Rotations info, Rotation defaultRotation) =>
        Make(info, new Vector2i(x, y), defaultRotation, State.fresh, shouldDisappear: true);

    /// <summary>Makes an object that the game places by itself and registers it with the map; null for an unknown tag.</summary>
    /// <param name="settings">The object's own part of a save text.</param>
    public static RotatableObject? CreateRotatableObject(string tag, Vector2i position, Rotation rotation, State state, string? settings = null)
    {
        if (AreaMapController.Map is not { } map || map.GetPrefabInfo(tag) is not { } info) return null;
        var made = Make(info, position, rotation, state, shouldDisappear: false);
        if (!string.IsNullOrEmpty(settings)) made.Load(";" + settings, new NullableTimePassedObject());
        map.AddRotatableObject(made);
        return made;
    }

    static RotatableObject Make(Rotations info, Vector2i position, Rotation rotation, State state, bool shouldDisappear)
    {
        var made = new SceneObject("Rotatable Object", AreaMapController.Map?.Object) { Position = new Vector3(position.x, 0, position.y) }
            .Add(info.infos.roomController.Make());
        made.Initialize(info, position, rotation, state, shouldDisappear);
        return made;
    }

    /// <summary>
    /// Reads the object's own part of its save line: the whole text behind the tag, in which that part follows a semicolon. The time
    /// since then is made up for afterwards, in <see cref="EmulateTime"/>.
    /// </summary>
    public virtual void LoadFromString(string str, TimePassedObject timePassed, int actionsDone) => lastText = str;

    /// <summary>The same for what needs the other rooms to stand already.</summary>
    public virtual void LoadFromStringAfterAllRoomsLoaded(string str, TimePassedObject timePassed) { }

    public virtual void OnLoadEnded() => OnEmulationEnded();

    // On the map ----------------------------------------------------------------------------------------------------------

    /// <summary>Removes the object from the map and from the game.</summary>
    public virtual void IsoDestroy()
    {
        if (Anchored) SetAnchored(false);
        RemoveFromMap();
        ForgetSceneObjects();
        rewards?.Destroy();
        map.RemoveRotatableObject(this);
        map.RemoveDecorationFromMap(this);
        if (!map.VisitingMode) Count(-1);
        Object.Destroy();
        // Whoever stopped when it was lifted goes on.
        BasePatientAI.NotifyAll(StateNotifications.OfficeAnchored, true);
    }

    /// <summary>What is drawn of it.</summary>
    public SceneObject? GetObj() => isoObj?.GameObject;

    /// <summary>What moves of it, also while the map is still being built and nothing on it is switched on; none before it is in use.</summary>
    public Works? MovingParts => GetObj()?.GetInChildren<Works>(inactiveToo: true);

    /// <summary>Who is lifted together with it.</summary>
    internal virtual IEnumerable<SceneObject> Riders => [];

    /// <summary>Puts the object into use without construction or wrapping.</summary>
    public void setStateAnywayAsItsWorking()
    {
        if (state != State.working) state = State.working;
        AddedToMap = true;
    }

    // Answers -------------------------------------------------------------------------------------------------------------

    /// <summary>A test-tube table that the player should be shown to; only such tables answer true.</summary>
    public virtual bool WaitsForHint => false;

    public virtual string GetInfo() => "";
    public virtual bool isTemporaryObject() => false;

    /// <summary>It has done its work where it was put down, and the player watches that instead of going on in the drawer.</summary>
    public virtual bool StaysWhereItIsUsed => false;
    public virtual Vector2 GetHoverPosition() => new(position.x, position.y);
    public BuildDummyType GetBuildingType() => info.infos.dummyType;
}
