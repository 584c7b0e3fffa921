namespace Wendmoor.Wards;

public sealed partial class HospitalPatientAI
{
    const float CheerSeconds = 1.5f;

    /// <summary>The current stage of the examination.</summary>
    public CharacterStatus state => Info.IsBeingDiagnosed ? CharacterStatus.Diagnose : queueID >= 0 ? CharacterStatus.InQueue
        : !Info.RequiresDiagnosis && Queue is not null ? CharacterStatus.Healed : CharacterStatus.None;

    /// <summary>The queue for the examination that the patient needs or has already had. Null if none of the patient's illnesses requires one.</summary>
    DiagnosticQueue? Queue => AllFeatures.Get<Ward>().DiagnosticQueues.GetQueue(Info);

    public override bool CanGetUp => destRoom.Anchored;

    protected override void ReserveBed() => destRoom.ReserveBed(this);

    // If the player paid to skip the wait, the patient celebrates and the player gains experience.
    public override void StopDiagnose(bool isPaid)
    {
        // A patient who is still on the way to the machine appears beside it at once.
        if (AI.State is GoToDiagRoom { Room: var room }) TeleportTo(room.GetMachineSpot());
        Info.RequiresDiagnosis = false;
        if (isPaid && Queue?.Kind is { } kind)
        {
            Game.Instance.gameState()
                .Give(new Gift(ResourceType.Exp, kind.CureXPReward) { MapPosition = Object.WorldPosition }, EconomySource.Diagnose, kind.Tag);
        }
        AI.State = new ReturnToBed(this, isPaid ? CheerSeconds : 0);
    }

    public override void TeleportToBed()
    {
        Info.RequiresDiagnosis = false;
        AI.State = new InBed(this);
    }

    public override void CancelDiagnose()
    {
        if (AI.State is GoToDiagRoom or Healing) AI.State = new ReturnToBed(this, cheerSeconds: 0);
    }

    /// <summary>
    /// Puts the patient back into the queue for an examination if they were in it when the hospital was saved. Returns the state in which their
    /// examination continues; null if there is none to continue.
    /// </summary>
    IState? RestoreDiagnosis(SavedPatient saved)
    {
        if (!saved.IsQueued || !Info.RequiresDiagnosis || Queue is not { } queue) return null;
        var isOnTheWay = saved.State == "GTDR";
        double? elapsed = isOnTheWay ? 0 : saved.State == "H" && WorkTimer.TryParse(saved.StateParts.ElementAtOrDefault(1), out var seconds) ? seconds : null;
        return queue.RestoreDiagnosis(this, saved.QueueID, elapsed) is not { } room ? null : isOnTheWay ? new GoToDiagRoom(this, room)
            : new Healing(this, room);
    }

    /// <summary>The state of a patient who goes back to bed, after celebrating briefly if the player paid for the result. Saved as "RTB".</summary>
    sealed class ReturnToBed(HospitalPatientAI parent, float cheerSeconds) : WalkingToRoomState<HospitalPatientAI>(parent)
    {
        float timeLeft = cheerSeconds;

        protected override Vector2i DestinationTile => parent.TileBesideBed;

        public override void OnEnter()
        {
            parent.destRoom.ReserveBed(parent);
            parent.SetSpeechBubble(CloudsManager.CloudState.disabled);
            if (timeLeft <= 0)
            {
                base.OnEnter();
                return;
            }
            parent.StopMovement();
            parent.SetRandomHurrayAnimation();
            if (BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.ShowSparkles(parent.Object.WorldPosition, isCure: true);
        }

        public override void OnUpdate()
        {
            if (timeLeft <= 0) return;
            timeLeft -= Engine.Current.Clock.Delta;
            if (timeLeft <= 0) WalkToDestination();
        }

        protected override void OnArrived() => parent.AI.State = new InBed(parent);

        public override string SaveToString() => "RTB";
    }
}
