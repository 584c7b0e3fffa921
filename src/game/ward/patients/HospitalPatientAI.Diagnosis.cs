using System.Globalization;

namespace Wendmoor.Hospital;

// To a machine that finds out what the patient has, and back to bed.
public sealed partial class HospitalPatientAI
{
    const float CheerSeconds = 1.5f;

    /// <summary>The place in the queue of a machine, from 0; -1 for none.</summary>
    public int queueID { get; internal set; } = -1;

    /// <summary>How far the examination is.</summary>
    public CharacterStatus state => Info.IsBeingDiagnosed ? CharacterStatus.Diagnose : queueID >= 0 ? CharacterStatus.InQueue
        : !Info.RequiresDiagnosis && Queue is not null ? CharacterStatus.Healed : CharacterStatus.None;

    /// <summary>Of the only kind of room that can help; none for who has nothing hidden.</summary>
    DiagnosticQueue? Queue => AllFeatures.Of<Ward>().Diagnosis.Of(Info);

    /// <summary>It is the patient's turn.</summary>
    internal void StateToDiagRoom(DiagnosticRoom room) => Person.State = new GoToDiagRoom(this, room);

    /// <summary>The same when nobody has seen the way.</summary>
    internal void BeExamined(DiagnosticRoom room)
    {
        if (Person.State is not Healing) Person.State = new Healing(this, room);
    }

    /// <summary>The machine knows what it is.</summary>
    /// <param name="isPaid">For that nobody had to wait: there is more joy, and something is learned from it.</param>
    internal void StopDiagnose(bool isPaid)
    {
        Info.RequiresDiagnosis = false;
        if (isPaid && Queue?.Kind is { } kind)
        {
            Game.Instance.gameState().Give(new Gift(ResourceType.Exp, kind.CureXPReward) { From = Object.WorldPosition }, EconomySource.Diagnose, kind.Tag);
            AchievementNotificationCenter.Instance.PatientDiagnosed.Invoke(new AchievementProgressEventArgs(1));
        }
        Person.State = new ReturnToBed(this, isPaid ? CheerSeconds : 0);
    }

    /// <summary>The machine knew it long ago.</summary>
    internal void BeBackInBed()
    {
        Info.RequiresDiagnosis = false;
        Person.State = new InBed(this);
    }

    /// <summary>There will be no examination, and the patient stays in bed or goes back there.</summary>
    internal void CancelDiagnose()
    {
        if (Person.State is GoToDiagRoom or Healing) Person.State = new ReturnToBed(this, 0);
    }

    /// <summary>Who was examined, or on the way to that, when the hospital was saved; null when that can't go on.</summary>
    IState? ReadDiagnosis(Saved saved)
    {
        if (!saved.IsQueued || !Info.RequiresDiagnosis || Queue is not { } queue) return null;
        if (!queue.Restore(this, saved.QueueID))
        {
            queue.GiveBack();
            return null;
        }
        var done = 0d;
        var isOnTheWay = saved.State == "GTDR";
        if (!isOnTheWay && (saved.State != "H" || !WorkClock.Read(saved.StateWords.ElementAtOrDefault(1), out done)) || !queue.Room!.TakeBack(this, done)) return null;
        return isOnTheWay ? new GoToDiagRoom(this, queue.Room) : new Healing(this, queue.Room);
    }

    /// <summary>On the way to the machine. Saved as "GTDR!Xray".</summary>
    sealed class GoToDiagRoom(HospitalPatientAI parent, DiagnosticRoom room) : WalkingToRoomState<HospitalPatientAI>(parent)
    {
        protected override Vector2i Spot => room.GetMachineSpot();

        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.destRoom.KeepBed(parent);
            parent.SetCloud(CloudsManager.CloudState.disabled);
            base.OnEnter();
        }

        protected override void Arrive() => parent.Person.State = new Healing(parent, room);

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => $"GTDR!{room.Tag}";
    }

    /// <summary>In the machine. Saved as "H!12.5!Xray", with the seconds that are over.</summary>
    sealed class Healing(HospitalPatientAI parent, DiagnosticRoom room) : BaseState<HospitalPatientAI>(parent)
    {
        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.destRoom.KeepBed(parent);
            parent.StopMovement();
            parent.abortPath();
            parent.position = room.GetMachineSpot();
            parent.SetHealingAnimation(room, -1);
            parent.SetCloud(CloudsManager.CloudState.notActive, CloudsManager.MessageType.diagnosis);
            parent.AddHappyEffect(room);
            room.SetHealing(true);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.OfficeMoved) return;
            parent.position = room.GetMachineSpot();
            parent.SetHealingAnimation(room, -1);
        }

        public override void OnExit()
        {
            parent.Info.IsBeingDiagnosed = false;
            parent.RemoveHappyEffect();
            if (!room.IsAlive()) return;
            parent.TeleportTo(room.GetMachineSpot());
            room.SetHealing(false);
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"H!{room.DiagnoseTime:G7}!{room.Tag}");
    }

    /// <summary>Back to bed, after a little cheering if there is a reason. Saved as "RTB".</summary>
    sealed class ReturnToBed(HospitalPatientAI parent, float delay) : WalkingToRoomState<HospitalPatientAI>(parent)
    {
        float left = delay;

        protected override Vector2i Spot => parent.BedTile;

        public override void OnEnter()
        {
            parent.destRoom.KeepBed(parent);
            parent.SetCloud(CloudsManager.CloudState.disabled);
            if (left <= 0)
            {
                base.OnEnter();
                return;
            }
            parent.StopMovement();
            parent.SetRandomHurrayAnimation();
            if (BundleManager.IsParticlesInGameEnabled()) ReferenceHolder.Get().giftSystem?.SpawnPickUpParticle(parent.Object.WorldPosition, newCurePatient: true);
        }

        public override void OnUpdate()
        {
            if (left <= 0) return;
            left -= Engine.Current.Clock.Delta;
            if (left <= 0) Walk();
        }

        protected override void Arrive() => parent.Person.State = new InBed(parent);

        public override string SaveToString() => "RTB";
    }
}
