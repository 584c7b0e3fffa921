using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Handles construction. A finished object is wrapped like a present until the player opens it.
public partial class RotatableObject
{
    WorkTimer? construction;

    /// <summary>The full construction time in seconds.</summary>
    public float BuildTime { get; protected set; }
    public float buildTimeLeft
    {
        get => (float)(construction?.SecondsLeft ?? 0);
        protected set => (construction ??= new(() => BuildTime)).StartWithSecondsLeft(value);
    }

    /// <summary>Begins the construction of a new object.</summary>
    public virtual void StartBuilding()
    {
        if (state != State.fresh) return;
        var wasAnchored = Anchored;
        BuildTime = GetRoomInfo().buildTimeSeconds;
        buildTimeLeft = BuildTime;
        SetAnchored(false);
        ChangeState(State.building);
        SoundsController.Instance.PlayConstruction();
        OnConstructionStarted();
        SetAnchored(wasAnchored);
        ShowConstructionHover();
        // The outline appears only after a tap.
        SetBorderActive(false);
    }

    /// <summary>Changes the state, and replaces the object's model on the map. The caller must then set <see cref="Anchored"/> again.</summary>
    protected void ChangeState(State next)
    {
        Anchored = false;
        skipsPathCheck = isoObj is not null;
        RemoveFromMap();
        state = next;
        AddToMap();
    }

    /// <summary>Called when construction has begun. Override this to raise an event that the tutorial needs.</summary>
    protected virtual void OnConstructionStarted() { }

    protected override void OnFrame() => IsoUpdate();

    public virtual void IsoUpdate()
    {
        if (state != State.building) return;
        construction?.Advance(Engine.Current.Clock.Delta);
        if (buildTimeLeft > 0 || IsDummy || Controller.IsDragging || map.engineController.MainCamera is { Dragging: true }) return;
        var wasAnchored = Anchored;
        NotificationCenter.Instance.FinishedBuilding.Invoke(new FinishedBuildingEventArgs(this));
        ChangeState(State.waitingForUser);
        Anchored = wasAnchored || !IsDummy;
        SoundsController.Instance.PlayAlert();
        if (BuildingHover.activeHover is { IsOpen: true } hover && hover.rotatable == this) CloseConstructionHover();
    }

    /// <summary>Catches up on the work that the object would have done while the player was away. Called after loading and after a pause.</summary>
    public virtual void EmulateTime(TimePassedObject timePassed)
    {
        if (state == State.building) construction?.CatchUp(timePassed);
    }

    public virtual void OnEmulationEnded() { }

    /// <summary>Called when the wrapped object is tapped.</summary>
    public virtual void OnClickWaitForUser()
    {
        if (state != State.waitingForUser || map.VisitingMode) return;
        ChangeState(State.working);
        Anchored = true;
        ShowCelebrationParticles(PointAbove, map.Object);
        ProgressEvents.Report(new ObjectBuilt(Tag, ObjectiveRotatableEventArgs.EventType.Unwrap));
        GiveBuildingExperience();
    }

    /// <summary>Whether the player has tapped the wrapped object and it is about to open.</summary>
    public bool IsUnwrapping { get; private set; }

    /// <summary>Unwraps the object after a short delay. Further taps during this time have no effect.</summary>
    /// <returns>False if there is nothing to unwrap, if unwrapping has already begun, or during a visit.</returns>
    protected bool UnwrapAfter(float seconds, Action unwrap)
    {
        if (IsUnwrapping || state != State.waitingForUser || map.VisitingMode) return false;
        IsUnwrapping = true;
        StartRoutine(Wait());
        return true;

        IEnumerator<float> Wait()
        {
            yield return Routines.Seconds(seconds);
            IsUnwrapping = false;
            unwrap();
        }
    }

    Vector3 PointAbove => new(position.x + (actualData.tilesX - 1) / 2f, 0.8f, position.y + (actualData.tilesY - 1) / 2f);

    internal static void ShowCelebrationParticles(Vector3 point, SceneObject? parent, bool withDiamonds = false) =>
        new SceneObject("unpacking", parent) { Position = point }.Add(new Particles(withDiamonds ? DiamondParticles : UnwrapParticles) { DestroysObject = true });

    static readonly ParticleStyle UnwrapParticles = new()
    {
        Shape = ParticleShape.Star, Burst = 40, SpawnRadius = 1.2f, Lifetime = new(0.5f, 1.2f), Speed = new(2, 4.5f), Spread = 0.6f, Gravity = 4,
        Size = new(0.12f, 0.26f),
        Colours = [Palette.Violet, Palette.Sun, Palette.Pink, Palette.White], IsInFront = true,
    };

    static readonly ParticleStyle DiamondParticles = UnwrapParticles with { Colours = [Palette.Diamond, Palette.DiamondLight, Palette.White] };

    /// <summary>
    /// Handles a tap on the object while it is in use. By default, this collects a medicine that is ready, or else opens the description.
    /// </summary>
    public virtual void OnClickWorking()
    {
        if (Collectables is [{ medicine: not null }, ..]) CollectCollectable();
        else InfoPopUp.ShowFor(this);
    }
}
