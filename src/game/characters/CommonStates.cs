using System.Globalization;
using System.Numerics;

namespace Wendmoor.Characters;

/// <summary>
/// The state of a person who is walking to a tile in a room, such as the one beside a machine. The person stops while the player is moving a room
/// or a decoration, and then walks on.
/// </summary>
public abstract class WalkingToRoomState<T>(T parent) : BaseState<T>(parent) where T : BasePatientAI
{
    /// <summary>The tile to which the person is walking. It may change if a room is moved.</summary>
    protected abstract Vector2i DestinationTile { get; }

    protected abstract void OnArrived();

    protected void WalkToDestination() => parent.WalkTo(DestinationTile, PathType.GoHealingPath);

    public override void OnEnter() => WalkToDestination();

    public override void Notify(int id, object? parameters)
    {
        switch ((StateNotifications)id)
        {
            case StateNotifications.FinishedMoving: OnArrived(); break;
            case StateNotifications.OfficeUnAnchored: parent.StandStill(); break;
            case StateNotifications.OfficeAnchored when parameters is true: WalkToDestination(); break;
        }
    }
}

/// <summary>
/// The state of a person who is at a doctor's room, either on a seat or in the machine. The room may not be on the map yet while the hospital is
/// loading, so <see cref="OnRoomReady"/> is called a little later.
/// </summary>
public abstract class AtDoctorsState<T>(T parent) : BaseState<T>(parent) where T : BasePatientAI
{
    bool isOver;

    protected abstract IDoctorsRoom Room { get; }

    /// <summary>The room; null if it has been removed.</summary>
    protected RotatableObject? RoomObject => Room is RotatableObject { IsDestroyed: false } room ? room : null;

    protected abstract void AppearInPlace();

    public override void OnEnter() => parent.engineController.AddTask(parent, () => { if (!isOver) OnRoomReady(); });

    protected virtual void OnRoomReady() => AppearInPlace();

    public override void Notify(int id, object? parameters)
    {
        if (id == (int)StateNotifications.OfficeMoved) AppearInPlace();
    }

    public override void OnExit() => isOver = true;
}

/// <summary>
/// The state of a person who sits in front of a doctor's room. Saved as "SOWS!" and the index of the seat. The subclass must free the seat when
/// the person no longer needs it.
/// </summary>
public abstract class SittingAtDoctorsState<T>(T parent, int seat) : AtDoctorsState<T>(parent) where T : BasePatientAI
{
    const float PoseInterval = 4;

    float time;

    protected int SpotID => seat;

    public override void OnEnter()
    {
        parent.abortPath();
        AppearInPlace();
        base.OnEnter();
    }

    protected override void AppearInPlace()
    {
        if (RoomObject is not { } room || !Room.GetWaitingSpotByID(seat, out var tile)) return;
        var offset = Room.GetSpotDirection(seat);
        parent.TeleportTo(tile);
        parent.TeleportTo(new Vector3(tile.x + offset.X, 0, tile.y + offset.Y));
        parent.StartDoctorWaitingSitAnimation(room);
        ChangePose();
    }

    /// <summary>Called when the person sits down and then every few seconds.</summary>
    protected virtual void ChangePose() { }

    public override void OnUpdate()
    {
        time += Engine.Current.Clock.Delta;
        if (time <= PoseInterval) return;
        ChangePose();
        parent.SetRandomSitAnimation();
        time = 0;
    }

    public override void OnExit()
    {
        base.OnExit();
        if (RoomObject is not null && Room.GetWaitingSpotByID(seat, out var tile)) parent.TeleportTo(tile);
    }

    public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"SOWS!{seat}");
}

/// <summary>The state of a person who is being treated. The room decides when the treatment is over. Saved as "HS".</summary>
/// <param name="kids">1 for children, who have their own places in the machines; 0 for adults.</param>
public abstract class TreatedAtDoctorsState<T>(T parent, int kids) : AtDoctorsState<T>(parent) where T : BasePatientAI
{
    protected override void AppearInPlace()
    {
        if (RoomObject is { } room) parent.SetHealingAnimation(room, kids);
    }

    protected override void OnRoomReady()
    {
        AppearInPlace();
        parent.AddHappyEffect(RoomObject);
    }

    public override void Notify(int id, object? parameters)
    {
        base.Notify(id, parameters);
        // Patients who were in the machine when the hospital was saved don't have to walk there.
        if (id == (int)StateNotifications.OfficeReadyToWalkIn) Room.PatientReady(parent);
        if (id == (int)StateNotifications.OfficeUnAnchored) parent.RemoveHappyEffect();
        if (id == (int)StateNotifications.OfficeAnchored) parent.AddHappyEffect(RoomObject);
    }

    public override void OnExit()
    {
        base.OnExit();
        if (RoomObject is not null) parent.TeleportTo(Room.GetMachineSpot());
        parent.RemoveHappyEffect();
    }

    public override string SaveToString() => "HS";
}

/// <summary>The state of a person who may cheer for a moment, then goes home and disappears.</summary>
/// <param name="exit">Where the person goes; null for the route that patients take.</param>
public abstract class LeavingState<T>(T parent, bool shouldCheer, Vector2i? exit = null) : BaseState<T>(parent) where T : BasePatientAI
{
    readonly Vector2i[] route = exit is { } tile ? [tile] : PeoplePlaces.Read().wayHome;
    int nextIndex;
    float cheerTime;

    public override void OnEnter()
    {
        if (!shouldCheer)
        {
            WalkToNextPoint();
            return;
        }
        parent.StopMovement();
        parent.abortPath();
        parent.Cheer();
        if (BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.ShowSparkles(parent.Object.WorldPosition, isCure: true);
    }

    void WalkToNextPoint() => parent.WalkTo(route[nextIndex++], PathType.GoHomePath);

    public override void OnUpdate()
    {
        if (nextIndex > 0) return;
        cheerTime += Engine.Current.Clock.Delta;
        if (cheerTime > BasePatientAI.CureCheerSeconds) WalkToNextPoint();
    }

    // Handles only the end of a walk. Other notifications, such as those about moved rooms, don't matter to a person who is leaving.
    public override void Notify(int id, object? parameters)
    {
        if (id != (int)StateNotifications.FinishedMoving) return;
        if (nextIndex < route.Length) WalkToNextPoint(); else parent.IsoDestroy();
    }
}
