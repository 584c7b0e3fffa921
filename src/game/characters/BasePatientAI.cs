using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Characters;

/// <summary>
/// Everybody who walks on the map. It orders ways, walks them tile by tile and plays what all people do; what a person wants is
/// decided by the states of its own kind, which hear from <see cref="ReachedDestination"/> that a walk has ended.
/// </summary>
public abstract partial class BasePatientAI : ComponentController, IPathRequester, IMapPerson
{
    protected const string Walk = "Base Layer.WALK", StandIdle = "Base Layer.STAND_IDLE", BedIdle = "Base Layer.BED_IDLE";

    /// <summary>Everybody who was set up, but for doctors.</summary>
    public static List<BasePatientAI> patients => Registered.Value;

    static readonly PerRun<List<BasePatientAI>> Registered = new(() => []);


    BaseWalkingState? nextState;
    Vector2i tile, destination;
    Routine? randomBedIdleAnimations;
    bool isoDestruction;

    public StateManager walkingStateManager { get; private set; } = new();

    /// <summary>A way is awaited, or may be walked. A walk stands still while this is off.</summary>
    public bool ListeningForPath { get; private set; }

    /// <summary>Tiles a second.</summary>
    public float speed = 1.3f;

    public bool isKid;

    protected string CurrentWalkingAnimation = Walk, CurrentStandIdleAnimation = StandIdle, CurrentLayInBedAnimation = BedIdle;
    protected bool isRight = true, isFront = true;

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

    public void TeleportTo(Vector2i pos)
    {
        position = pos;
        TeleportTo(new Vector3(pos.x, 0, pos.y));
    }

    /// <summary>Moves what is seen; the tile stays.</summary>
    public void TeleportTo(Vector3 point)
    {
        Object.Position = point;
        anim?.Jump();
    }

    // Ways --------------------------------------------------------------------------------------------------------------

    PathType pathType;

    public void GoTo(Vector2i pos, PathType pathType)
    {
        this.pathType = pathType;
        SetAnimationDirection(isFront, isRight);
        PlayStandIdleAnimation();
        Map?.OrderPath(this, 0, position, 0, pos, pathType, true);
        destinationTilePos = pos;
        ListeningForPath = true;
    }

    /// <summary>Leaves off any other walk, whose end would else be taken for the end of this one.</summary>
    public void WalkTo(Vector2i tile, PathType kind)
    {
        StopMovement();
        GoTo(tile, kind);
    }

    public void StandStill()
    {
        StopMovement();
        abortPath();
        Play(AnimHash.Stand_Idle);
    }

    /// <summary>What the person would say to who asks; nothing while busy.</summary>
    public CloudsManager.MessageType? CloudMessage => Cloud.messageType;

    public CloudsManager.CloudState CloudState => Cloud.State;

    public BaseCloudController Cloud => field ??= new(this);

    /// <summary>Each state that changes what there is to say tells it here.</summary>
    public void SetCloud(CloudsManager.CloudState state, CloudsManager.MessageType? message = null) => Cloud.Set(state, message);

    public void GoTo(QueueableSpot.SpotData spot)
    {
        Map?.OrderPath(this, 0, position, spot.LevelID, new Vector2i(spot.X, spot.Y), PathType.Default, true);
        ListeningForPath = true;
    }

    /// <summary>Called on the worker's thread.</summary>
    public virtual void SetPath(InterLevelPathInfo? path)
    {
        if (!ListeningForPath) return;
        engineController.AddTask(this, () => Take(path));
    }

    void Take(InterLevelPathInfo? path)
    {
        if (!this.IsAlive()) return;
        // Who finds no way round goes on as before: to have arrived nowhere would be worse.
        if (path is null && walkingStateManager.State is BaseWalkingState { LooksForAnotherWay: true } shut)
        {
            shut.GoOnAnyway();
            return;
        }
        var walk = new BaseWalkingState(this, path);
        if (walkingStateManager.State is not null)
        {
            nextState = walk;
            return;
        }
        // Who was stopped may still have an older way waiting, which begins where the person no longer is.
        nextState = null;
        walkingStateManager.State = walk;
    }

    internal bool TakeNextWalk()
    {
        if (nextState is not { } next) return false;
        nextState = null;
        walkingStateManager.State = next;
        return true;
    }

    /// <summary>Whether something was built between two tiles of the way since it was found.</summary>
    internal bool IsShut(Vector2i from, Vector2i to)
    {
        if (Map?.GetLevel<PFLevelController>(0) is not { } level || !level.IsPointInBounds(from.x, from.y)) return false;
        Span<int> open = stackalloc int[8];
        return !open[..level.Neighbours(from.x, from.y, pathType, open)].Contains(level.Ways.At(to.x, to.y));
    }

    internal void LookForAnotherWay() => Map?.OrderPath(this, 0, position, 0, destinationTilePos, pathType, true);

    public void abortPath() => ListeningForPath = false;
    public bool isGetingPath() => ListeningForPath;

    public void StopMovement()
    {
        if (walkingStateManager.State is BaseWalkingState) walkingStateManager.State = null;
    }

    public bool isMovementStopped() => walkingStateManager.State is not BaseWalkingState;

    /// <summary>The tiles around the person on the way that is being walked; empty for who stands.</summary>
    public ReadOnlySpan<Vector2i> GetPathRange(int maxTilesBehind, int maxTilesAhead) =>
        walkingStateManager.State is BaseWalkingState walk ? walk.Around(maxTilesBehind, maxTilesAhead) : [];

    protected override void OnFrame() => walkingStateManager.Update();

    // Motions -----------------------------------------------------------------------------------------------------------

    public void SetDefaultWalkingAnimation(string state) => CurrentWalkingAnimation = state;
    public void SetDefaultStandIdleAnimation(string state) => CurrentStandIdleAnimation = state;
    public void SetDefaultLayInBedAnimation(string state) => CurrentLayInBedAnimation = state;

    public void PlayWalkingAnimation() => Play(CurrentWalkingAnimation, fromStart: false);
    public void PlayStandIdleAnimation() => Play(CurrentStandIdleAnimation);
    public void PlayLayInBedAnimation() => Play(CurrentLayInBedAnimation);

    protected internal void Play(string state, bool fromStart = true)
    {
        if (anim is null) return;
        // Whoever sat at leisure doesn't walk in slow motion.
        if (anim.Animation != state) anim.Speed = 1;
        if (!anim.Play(state, fromStart)) Log.Warning($"Animator - exception: people know no \"{state}\".");
    }

    public void SetRandomHurrayAnimation() => Play(BaseGameState.RandomNumber(0, 10) switch
    {
        9 => "Base Layer.HURRAY2",
        7 or 8 => "Base Layer.HURRAY3",
        5 or 6 => "Base Layer.HURRAY4",
        3 or 4 => "Base Layer.HURRAY5",
        _ => "Base Layer.HURRAY",
    });

    public void SetRandomStandAnimation()
    {
        var drawn = BaseGameState.RandomNumber(0, 10);
        Play(drawn switch { 9 => "Base Layer.STAND_SNEEZE", >= 6 => "Base Layer.STAND_TALK", >= 3 => "Base Layer.STAND_PHONE", _ => StandIdle });
        if (drawn == 9) SoundsController.Instance.PlayCough();
    }

    public void SetRandomSitAnimation()
    {
        if (anim is not null) anim.Speed = BaseGameState.RandomNumber(5, 10) / 10f;
    }

    /// <summary>Turns the person towards the next tile of its way.</summary>
    public void CheckAnimationDirection(Vector3 actual, Vector3 next)
    {
        (isFront, isRight) = (true, true);
        var (dx, dz) = (actual.X - next.X, actual.Z - next.Z);
        if (dx > 0) isRight = false; else if (dx < 0) isFront = false;
        if (dz > 0) (isFront, isRight) = (true, true); else if (dz < 0) (isFront, isRight) = (false, false);
    }

    public void SetAnimationDirection(bool isFront, bool isRight) => anim?.FaceScreen(isRight ? 1 : -1, isFront ? -1 : 1);

    internal void Face() => SetAnimationDirection(isFront, isRight);

    /// <summary>Looks out from a chair, bench or desk chair that stands like this.</summary>
    protected internal void FaceAsSeat(Rotation seat)
    {
        (isFront, isRight) = seat switch
        {
            Rotation.North => (false, true),
            Rotation.East => (true, true),
            Rotation.South => (true, false),
            _ => (false, false),
        };
        Face();
    }

    public Rotation GetRotation() => isFront && isRight ? Rotation.North : Rotation.East;

    protected void LieDown()
    {
        PlayLayInBedAnimation();
        randomBedIdleAnimations = Run(RandomBedIdleAnimations());
    }

    /// <summary>Reads, claps or just lies there, until the person does something else.</summary>
    IEnumerator<float> RandomBedIdleAnimations()
    {
        yield return Routines.Seconds(BaseGameState.RandomFloat(3, 6));
        while (anim?.Animation == BedIdle)
        {
            var drawn = Engine.Current.LooksChance.Share();
            if (drawn >= 0.75f)
            {
                Play("Base Layer.BED_HANDSMACKING");
                yield return Routines.Seconds(BaseGameState.RandomFloat(6, 8));
            }
            else if (drawn >= 0.35f)
            {
                Play("Base Layer.BED_READING");
                yield return Routines.Seconds(BaseGameState.RandomFloat(15, 18));
            }
            else
            {
                yield return Routines.Seconds(BaseGameState.RandomFloat(3, 8));
                continue;
            }
            // Whoever was led away meanwhile must not be put back to bed.
            if (anim?.Animation is not ("Base Layer.BED_HANDSMACKING" or "Base Layer.BED_READING")) yield break;
            Play(BedIdle);
        }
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
