using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// Everybody who walks on the map. It orders ways, walks them tile by tile and plays what all people do; what a person wants is
/// decided by the states of its own kind, which hear from <see cref="ReachedDestination"/> that a walk has ended.
/// </summary>
public abstract partial class BasePatientAI : ComponentController, IPathRequester, IMapPerson
{
    /// <summary>Everybody who was set up, but for doctors.</summary>
    public static List<BasePatientAI> patients => Registered.Value;

    static readonly PerRun<List<BasePatientAI>> Registered = new(() => []);

    Vector2i tile, destination;
    bool isoDestruction;

    /// <summary>Tiles a second.</summary>
    public float speed = 1.3f;

    public bool isKid;

    /// <summary>Who this is.</summary>
    public BaseCharacterInfo? sprites { get; private set; }

    /// <summary>What is seen of the person.</summary>
    public Person? anim { get; private set; }

    /// <summary>Sets the person on a tile, ready for its first order.</summary>
    public virtual void Initialize(Vector2i pos)
    {
        if (engineController is null) base.Initialize();
        walkingStateManager = new StateManager();
        nextState = null;
        TeleportTo(pos);
        (CurrentWalkingAnimation, CurrentStandIdleAnimation, CurrentLayInBedAnimation) = (Walk, StandIdle, BedIdle);
        sprites = Get<BaseCharacterInfo>();
        anim = Get<Person>();
        if (IsListed && !patients.Contains(this)) patients.Add(this);
        ListeningForPath = false;
    }

    public virtual void Initialize(RotatableObject room, string info) { }
    public virtual void Initialize(string info, int timeFromSave) { }

    /// <summary>Doctors sit at their desks and are no concern of doors and decorations.</summary>
    protected virtual bool IsListed => true;

    /// <summary>Others cut the corner when their walk is nearly over.</summary>
    public virtual bool PassesEveryDoorCentre => false;

    /// <summary>What the person does now, for plays.</summary>
    public virtual string Doing => anim?.Animation ?? "";

    public virtual string SaveToString() => "";
    public virtual void Notify(int id, object? parameters) { }
    public void Notify(StateNotifications message, object? parameters) => Notify((int)message, parameters);

    public static void NotifyAll(StateNotifications message, object? parameters)
    {
        foreach (var person in patients.ToArray()) person.Notify(message, parameters);
    }

    /// <summary>A walk has ended, also one that found no way.</summary>
    public virtual void ReachedDestination() { }

    /// <summary>Forgets what the last life of a pooled person left in its record.</summary>
    public virtual void ResetCharacterInfo()
    {
        if (Get<BaseCharacterInfo>() is not { } info) return;
        info.IsVIP = info.RequiresDiagnosis = info.HelpRequested = info.HasBacteria = false;
        info.BacteriaGlobalTime = info.AWS_InfectionTime = 0;
    }

    /// <summary>What the person would say to whoever asks; nothing while busy.</summary>
    public CloudsManager.MessageType? CloudMessage => Cloud.messageType;

    public CloudsManager.CloudState CloudState => Cloud.State;

    public BaseCloudController Cloud => field ??= new(this);

    /// <summary>Each state that changes what there is to say tells it here.</summary>
    public void SetCloud(CloudsManager.CloudState state, CloudsManager.MessageType? message = null) => Cloud.Set(state, message);

    // Where -------------------------------------------------------------------------------------------------------------

    static readonly Vector2i Nowhere = new(0, 0);

    PFMapController? Map => engineController?.GetMap<PFMapController>();

    public Vector2i position
    {
        get => tile;
        set
        {
            if (tile == value) return;
            var old = tile;
            tile = value;
            Map?.UpdatePatientPosition(this, old, Nowhere);
        }
    }

    public Vector2i destinationTilePos
    {
        get => destination;
        set
        {
            if (destination == value) return;
            var old = destination;
            destination = value;
            if (value != tile) Map?.UpdatePatientPosition(this, Nowhere, old);
        }
    }

    /// <summary>Sets the person on a tile. That ends any walk, which would otherwise go on from where it was.</summary>
    public void TeleportTo(Vector2i pos)
    {
        StopMovement();
        abortPath();
        position = pos;
        TeleportTo(new Vector3(pos.x, 0, pos.y));
    }

    /// <summary>Moves what is seen; the tile stays.</summary>
    public void TeleportTo(Vector3 point)
    {
        Object.Position = point;
        anim?.Jump();
    }

    // End ---------------------------------------------------------------------------------------------------------------

    /// <summary>Sends the person back to its pool, for the next one to be made of it.</summary>
    public override void IsoDestroy()
    {
        if (!this.IsAlive() || isoDestruction) return;
        isoDestruction = true;
        GeneralCharacterReset();
        if (CharactersList.Instance is { } pools && pools.PutBack(Object)) ResetCharacterInfo();
        var person = Object;
        Play(StandIdle);
        Routines.Run(LeaveNextFrame(person, this));
    }

    static IEnumerator<float> LeaveNextFrame(SceneObject person, BasePatientAI old)
    {
        yield return Routines.NextFrame;
        // The factory may have made somebody new of the same object meanwhile, who then brings a behaviour of its own.
        old.Destroy();
        if (person.IsAlive() && CharactersList.Instance?.IsTaken(person) != true) person.Active = false;
    }

    protected virtual void GeneralCharacterReset()
    {
        ListeningForPath = false;
        patients.Remove(this);
        RemoveHappyEffect();
        Cloud.Leave();
        randomBedIdleAnimations?.Stop();
        Map?.GetLevel<PFLevelController>(0)?.ForgetPerson(this);
        engineController?.RemoveTask(this);
    }

    protected override void OnDestroyed()
    {
        patients.Remove(this);
        Cloud.Leave();
    }

    public static void ResetAllPatients()
    {
        foreach (var person in patients.ToArray()) person.IsoDestroy();
        patients.Clear();
    }
}
