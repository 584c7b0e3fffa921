namespace Wendmoor.Characters;

/// <summary>An adult or a child who has come to see a doctor. Children who have only come to play also use this class.</summary>
public abstract class DoctorsPatientAI : PersonWithStates
{
    /// <summary>The room of the person's doctor. It can be null, for example for a child who has only come to play.</summary>
    protected internal abstract IDoctorsRoom? DoctorsRoom { get; }

    /// <summary>The index of the person's seat in front of the doctor's room; -1 if they don't have one.</summary>
    public int waitingSpotID { get; protected set; } = -1;

    /// <summary>Whether the person is leaving for good. They then ignore most notifications.</summary>
    public bool isGoHome { get; protected set; }

    protected void FreeSeat()
    {
        if (waitingSpotID < 0) return;
        var seat = waitingSpotID;
        waitingSpotID = -1;
        DoctorsRoom?.ReturnTakenSpot(seat);
    }

    public sealed override void Notify(int id, object? parameters)
    {
        if (id == (int)StateNotifications.ForceRemoveFromDoctorQueue && waitingSpotID >= 0) FreeSeat();
        else if (!isGoHome && this.IsAlive()) HandleNotification(id, parameters);
    }

    /// <summary>Handles a notification. This isn't called for people who are leaving for good.</summary>
    protected abstract void HandleNotification(int id, object? parameters);

    protected override void GeneralCharacterReset()
    {
        isGoHome = true;
        base.GeneralCharacterReset();
    }

    protected void DisableSpeechBubble() => SetSpeechBubble(CloudsManager.CloudState.disabled);

    /// <summary>The state of a patient who has been called in and is walking to the machine. Saved as "WIDRS".</summary>
    protected abstract class CalledInState<T>(T parent) : WalkingToRoomState<T>(parent) where T : DoctorsPatientAI
    {
        protected override Vector2i DestinationTile => parent.DoctorsRoom!.GetMachineSpot();

        protected abstract IState Treatment { get; }

        protected override void OnArrived()
        {
            parent.Play(AnimHash.Stand_Idle);
            parent.AI.State = Treatment;
            parent.DoctorsRoom!.PatientReady(parent);
        }

        public override string SaveToString() => "WIDRS";
    }
}
