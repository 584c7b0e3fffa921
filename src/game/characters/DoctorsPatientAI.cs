namespace Wendmoor.Characters;

/// <summary>Who sees a doctor: waits on a seat before the room, is called in, cured, and goes home.</summary>
public abstract class DoctorsPatientAI : PersonWithStates
{
    /// <summary>Whose patient this is; none as long as there is no such doctor, or for who only plays.</summary>
    protected internal abstract IDoctorsRoom? Doctor { get; }

    /// <summary>The seat held before the doctor's room; -1 for none.</summary>
    public int waitingSpotID { get; protected set; } = -1;

    /// <summary>On the way home, and deaf to everything.</summary>
    public bool isGoHome { get; protected set; }

    protected void ReturnSeat()
    {
        if (waitingSpotID < 0) return;
        var seat = waitingSpotID;
        waitingSpotID = -1;
        Doctor?.ReturnTakenSpot(seat);
    }

    public sealed override void Notify(int id, object? parameters)
    {
        if (id == (int)StateNotifications.ForceRemoveFromDoctorQueue && waitingSpotID >= 0) ReturnSeat();
        else if (!isGoHome && this.IsAlive()) Hear(id, parameters);
    }

    /// <summary>What is said to who isn't on the way home.</summary>
    protected abstract void Hear(int id, object? parameters);

    protected override void GeneralCharacterReset()
    {
        isGoHome = true;
        base.GeneralCharacterReset();
    }

    protected void BeBusy() => SetCloud(CloudsManager.CloudState.disabled);

    /// <summary>Called in. Saved as "WIDRS".</summary>
    protected abstract class CalledIn<T>(T parent) : WalkingToRoomState<T>(parent) where T : DoctorsPatientAI
    {
        protected override Vector2i Spot => parent.Doctor!.GetMachineSpot();

        protected abstract IState Treatment { get; }

        protected override void Arrive()
        {
            parent.Play(AnimHash.Stand_Idle);
            parent.AI.State = Treatment;
            parent.Doctor!.PatientReady(parent);
        }

        public override string SaveToString() => "WIDRS";
    }
}
