using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Map;

// Under construction, wrapped, unwrapped.
public partial class RotatableObject
{
    WorkClock? construction;

    /// <summary>Full construction time and what is left of it, in seconds.</summary>
    public float BuildTime { get; protected set; }
    public float buildTimeLeft
    {
        get => (float)(construction?.Left ?? 0);
        protected set => (construction ??= new(() => BuildTime)).StartWithLeft(value);
    }

    /// <summary>Begins the construction of a fresh object.</summary>
    public virtual void StartBuilding()
    {
        if (state != State.fresh) return;
        var wasAnchored = Anchored;
        BuildTime = GetRoomInfo().buildTimeSeconds;
        buildTimeLeft = BuildTime;
        SetAnchored(false);
        Become(State.building);
        SoundsController.Instance.PlayConstruction();
        TellWhatIsBuilt();
        SetAnchored(wasAnchored);
        ShowConstruction();
        // Only a tap outlines it.
        SetBorderActive(false);
    }

    /// <summary>Shows the template of another state in the same place. Nobody is told that it was lifted: for people it never was.</summary>
    protected void Become(State next)
    {
        Anchored = false;
        stoodHere = isoObj is not null;
        RemoveFromMap();
        state = next;
        AddToMap();
    }

    /// <summary>Its construction has begun. For kinds of which the tutorial waits for one by an event of its own.</summary>
    protected virtual void TellWhatIsBuilt() { }

    protected override void OnFrame() => IsoUpdate();

    /// <summary>Every frame.</summary>
    public virtual void IsoUpdate()
    {
        if (state != State.building) return;
        construction?.Run(Engine.Current.Clock.Delta);
        // A room must not change under the player's hands.
        if (buildTimeLeft > 0 || IsDummy || Controller.IsDragging || map.engineController.MainCamera is { Dragging: true }) return;
        var wasAnchored = Anchored;
        NotificationCenter.Instance.FinishedBuilding.Invoke(new FinishedBuildingEventArgs(this));
        Become(State.waitingForUser);
        Anchored = wasAnchored || !IsDummy;
        SoundsController.Instance.PlayAlert();
        if (BuildingHover.activeHover is { IsOpen: true } hover && hover.rotatable == this) CloseConstructionHover();
    }

    /// <summary>
    /// Goes on for a time in which nobody played. The map calls it for every object, when that has been loaded and when the program comes
    /// back from a pause: no kind calls it itself. What is finished by then shows it in the next frame.
    /// </summary>
    public virtual void EmulateTime(TimePassedObject timePassed)
    {
        if (state == State.building) construction?.CatchUp(timePassed);
    }

    public virtual void OnEmulationEnded() { }

    /// <summary>The tap on the wrapped object.</summary>
    public virtual void OnClickWaitForUser()
    {
        if (state != State.waitingForUser || map.VisitingMode) return;
        Become(State.working);
        Anchored = true;
        Celebrate(Over, map.Object);
        Deeds.Tell(new Built(Tag, ObjectiveRotatableEventArgs.EventType.Unwrap));
        RewardBuilding();
    }

    bool isUnwrapping;

    /// <summary>Unwraps it a moment after the tap, and once however often the player taps.</summary>
    /// <returns>False when there is nothing to unwrap, or it has begun already.</returns>
    protected bool UnwrapAfter(float seconds, Action unwrap)
    {
        if (isUnwrapping || state != State.waitingForUser || map.VisitingMode) return false;
        isUnwrapping = true;
        Run(Wait());
        return true;

        IEnumerator<float> Wait()
        {
            yield return Routines.Seconds(seconds);
            unwrap();
            isUnwrapping = false;
        }
    }

    /// <summary>Above the middle of its ground.</summary>
    Vector3 Over => new(position.x + (actualData.tilesX - 1) / 2f, 0.8f, position.y + (actualData.tilesY - 1) / 2f);

    /// <summary>What flies when something new is unwrapped, or finished for diamonds.</summary>
    internal static void Celebrate(Vector3 at, SceneObject? parent, bool withDiamonds = false) =>
        new SceneObject("unpacking", parent) { Position = at }.Add(new Particles(withDiamonds ? Diamonds : Wrapping) { EndsObject = true });

    static readonly ParticleLook Wrapping = new()
    {
        Shape = ParticleShape.Star, Burst = 40, Reach = 1.2f, Life = new(0.5f, 1.2f), Speed = new(2, 4.5f), Spread = 0.6f, Gravity = 4,
        Size = new(0.12f, 0.26f),
        Colours = [Palette.Violet, Palette.Sun, Palette.Pink, Palette.White], InFront = true,
    };

    static readonly ParticleLook Diamonds = Wrapping with { Colours = [Palette.Diamond, Palette.DiamondLight, Palette.White] };

    /// <summary>Hands over a medicine that waits. Kinds with a panel of their own open that instead of the description.</summary>
    public virtual void OnClickWorking()
    {
        if (Collectables is [{ medicine: not null }, ..]) CollectCollectable();
        else InfoPopUp.ShowFor(this);
    }
}
