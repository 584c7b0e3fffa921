using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// The behaviour that people on the map have in common: requesting paths, walking along them tile by tile, and playing the usual animations.
/// Subclasses decide what the person does next.
/// </summary>
public abstract partial class BasePatientAI : ComponentController, IPathRequester, IMapPerson
{
    /// <summary>Everybody who has been initialised and not yet removed, except doctors and nurses.</summary>
    public static List<BasePatientAI> patients => Registered.Value;

    static readonly PerRun<List<BasePatientAI>> Registered = new(() => []);

    Vector2i tile, destination;
    bool isBeingDestroyed;

    /// <summary>The walking speed, in tiles per second.</summary>
    public float speed = 1.3f;

    public bool isKid;

    /// <summary>The person's name, looks and other details.</summary>
    public BaseCharacterInfo? sprites { get; private set; }

    /// <summary>The person's animated model.</summary>
    public Person? anim { get; private set; }

    /// <summary>Puts the person on a tile, ready to be told where to go.</summary>
    public virtual void Initialize(Vector2i pos)
    {
        if (engineController is null) base.Initialize();
        walkingStateManager = new StateManager();
        nextState = null;
        TeleportTo(pos);
        CurrentWalkingAnimation = Walk;
        CurrentStandIdleAnimation = StandIdle;
        CurrentLayInBedAnimation = BedIdle;
        sprites = Get<BaseCharacterInfo>();
        anim = Get<Person>();
        if (IsListed && !patients.Contains(this)) patients.Add(this);
        ListeningForPath = false;
    }

    public virtual void Initialize(RotatableObject room, string info) { }
    public virtual void Initialize(string info, int timeFromSave) { }

    /// <summary>Whether the person is added to <see cref="patients"/>. Doctors and nurses aren't.</summary>
    protected virtual bool IsListed => true;

    /// <summary>What the person is currently doing. Automated plays can print this.</summary>
    public virtual string CurrentActivity => anim?.Animation ?? "";

    public virtual string SaveToString() => "";
    public virtual void Notify(int id, object? parameters) { }
    public void Notify(StateNotifications message, object? parameters = null) => Notify((int)message, parameters);

    public static void NotifyAll(StateNotifications message, object? parameters = null)
    {
        foreach (var person in patients.ToArray()) person.Notify(message, parameters);
    }

    /// <summary>Called when a walk has ended, even if no path was found, but not when the walk is stopped.</summary>
    public virtual void ReachedDestination() { }

    /// <summary>Clears conditions such as germs, so that they don't carry over to the next person who uses this pooled object.</summary>
    public virtual void ResetCharacterInfo()
    {
        if (Get<BaseCharacterInfo>() is not { } info) return;
        info.IsVIP = info.RequiresDiagnosis = info.HelpRequested = info.HasBacteria = false;
        info.BacteriaGlobalTime = info.AWS_InfectionTime = 0;
    }

    /// <summary>
    /// What the person can talk about when tapped, or null if they have nothing to say. They stay silent if they are too busy (see
    /// <see cref="CloudState"/>) or have already said it.
    /// </summary>
    public CloudsManager.MessageType? CloudMessage => Cloud.messageType;

    public CloudsManager.CloudState CloudState => Cloud.State;

    public BaseCloudController Cloud => field ??= new(this);

    /// <summary>
    /// Sets whether the person can speak now and what they can talk about. If <paramref name="message"/> is null, the topic stays the same.
    /// </summary>
    public void SetSpeechBubble(CloudsManager.CloudState state, CloudsManager.MessageType? message = null) => Cloud.Set(state, message);

    // Position ----------------------------------------------------------------------------------------------------------

    static readonly Vector2i NoTile = new(0, 0);

    PFMapController? Map => engineController?.GetMap<PFMapController>();

    public Vector2i position
    {
        get => tile;
        set
        {
            if (tile == value) return;
            var previousTile = tile;
            tile = value;
            Map?.UpdatePatientPosition(this, previousTile, NoTile);
        }
    }

    public Vector2i destinationTilePos
    {
        get => destination;
        set
        {
            if (destination == value) return;
            var previousDestination = destination;
            destination = value;
            if (value != tile) Map?.UpdatePatientPosition(this, NoTile, previousDestination);
        }
    }

    /// <summary>Moves the person to a tile. This ends any walk, which would otherwise continue from its old position.</summary>
    public void TeleportTo(Vector2i pos)
    {
        StopMovement();
        abortPath();
        position = pos;
        TeleportTo(new Vector3(pos.x, 0, pos.y));
    }

    /// <summary>Moves only the person's model. The tile in <see cref="position"/> stays the same.</summary>
    public void TeleportTo(Vector3 point)
    {
        Object.Position = point;
        anim?.SkipInterpolation();
    }

    // Removal -----------------------------------------------------------------------------------------------------------

    /// <summary>Removes the person from the map. People who come from a pool return there, to be reused for somebody else.</summary>
    public override void IsoDestroy()
    {
        if (!this.IsAlive() || isBeingDestroyed) return;
        isBeingDestroyed = true;
        GeneralCharacterReset();
        if (CharactersList.Instance is { } pools && pools.PutBack(Object)) ResetCharacterInfo();
        var person = Object;
        Play(StandIdle);
        Routines.Run(RemoveComponentNextFrame(person, this));
    }

    static IEnumerator<float> RemoveComponentNextFrame(SceneObject person, BasePatientAI component)
    {
        yield return Routines.NextFrame;
        // Destroy only this component, because its scene object may already have been reused for somebody else.
        component.Destroy();
        if (person.IsAlive() && CharactersList.Instance?.IsTaken(person) != true) person.Active = false;
    }

    protected virtual void GeneralCharacterReset()
    {
        ListeningForPath = false;
        patients.Remove(this);
        RemoveHappyEffect();
        Cloud.Disable();
        randomBedIdleAnimations?.Stop();
        Map?.GetLevel<PFLevelController>(0)?.ForgetPerson(this);
        engineController?.RemoveTask(this);
    }

    protected override void OnDestroyed()
    {
        patients.Remove(this);
        Cloud.Disable();
    }

    public static void ResetAllPatients()
    {
        foreach (var person in patients.ToArray()) person.IsoDestroy();
        patients.Clear();
    }
}
