namespace Wendmoor.Characters;

/// <summary>
/// On the way to a spot in a room. Stands still while the player carries that room, and goes on to where it is put down. Kinds name the
/// spot and what follows.
/// </summary>
public abstract class WalkingToRoomState<T>(T parent) : BaseState<T>(parent) where T : BasePatientAI
{
    /// <summary>Where the spot is now.</summary>
    protected abstract Vector2i Spot { get; }

    protected abstract void Arrive();

    protected void Walk() => parent.WalkTo(Spot, PathType.GoHealingPath);

    public override void OnEnter() => Walk();

    public override void Notify(int id, object? parameters)
    {
        switch ((StateNotifications)id)
        {
            case StateNotifications.FinishedMoving: Arrive(); break;
            case StateNotifications.OfficeUnAnchored: parent.StandStill(); break;
            case StateNotifications.OfficeAnchored when parameters is true: Walk(); break;
        }
    }
}

/// <summary>Goes home and is gone, after a little cheering if there is a reason.</summary>
/// <param name="way">Tiles to pass, the last one out of sight.</param>
public abstract class LeavingState<T>(T parent, bool rejoices, params Vector2i[] way) : BaseState<T>(parent) where T : BasePatientAI
{
    int passed;
    float joy;

    public override void OnEnter()
    {
        if (!rejoices)
        {
            WalkOn();
            return;
        }
        parent.StopMovement();
        parent.abortPath();
        parent.Rejoice();
        if (BundleManager.IsParticlesInGameEnabled()) ReferenceHolder.Get().giftSystem?.SpawnPickUpParticle(parent.Object.WorldPosition, newCurePatient: true);
    }

    void WalkOn() => parent.WalkTo(way[passed++], PathType.GoHomePath);

    public override void OnUpdate()
    {
        if (passed > 0) return;
        joy += Engine.Current.Clock.Delta;
        if (joy > BasePatientAI.JoySeconds) WalkOn();
    }

    // Rooms and decorations tell everybody what happens to them; who leaves only cares to have arrived.
    public override void Notify(int id, object? parameters)
    {
        if (id != (int)StateNotifications.FinishedMoving) return;
        if (passed < way.Length) WalkOn(); else parent.IsoDestroy();
    }
}
