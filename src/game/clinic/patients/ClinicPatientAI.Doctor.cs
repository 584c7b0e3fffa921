using System.Globalization;

namespace Wendmoor.Clinics;

// The states of a patient on the way to the doctor's room, in front of it, inside it, and on the way home.
public sealed partial class ClinicPatientAI
{
    /// <summary>The state of a patient on the way to a seat in front of the room. Saved as "GTDR!" and the number of the seat.</summary>
    sealed class GoingToDoctorRoomState : WalkingToRoomState<ClinicPatientAI>
    {
        readonly int spotID;
        readonly Vector2i tile;
        bool shouldReturn = true;

        public GoingToDoctorRoomState(ClinicPatientAI parent, int spotID, Vector2i tile) : base(parent)
        {
            this.spotID = spotID;
            this.tile = tile;
            parent.waitingSpotID = spotID;
            parent.Info.HideClinicSicknessCloud();
            parent.FreeQueuePlace();
        }

        protected override Vector2i DestinationTile => parent.room!.ReacquireTakenSpot(spotID);

        public override void OnEnter()
        {
            parent.DisableSpeechBubble();
            // Don't set out while the room is being moved.
            if (parent.room!.shouldWork) parent.WalkTo(tile, PathType.GoHealingPath);
        }

        protected override void OnArrived()
        {
            shouldReturn = false;
            parent.AI.State = new SittingOnRoomWaitingSpot(parent, spotID);
        }

        public override void Notify(int id, object? parameters)
        {
            base.Notify(id, parameters);
            if (id == (int)StateNotifications.OfficeReadyToWalkIn) parent.AI.State = new WalkingIntoDoctorRoomState(parent);
            if (id == (int)StateNotifications.OfficeUnAnchored) parent.SetAnimationDirection(isFront: true, isRight: true);
        }

        public override void OnExit()
        {
            if (shouldReturn) parent.FreeSeat();
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"GTDR!{spotID}");
    }

    sealed class SittingOnRoomWaitingSpot(ClinicPatientAI parent, int spotID) : SittingAtDoctorsState<ClinicPatientAI>(parent, spotID)
    {
        protected override IDoctorsRoom Room => parent.room!;

        public override void OnEnter()
        {
            parent.waitingSpotID = SpotID;
            parent.FreeQueuePlace();
            base.OnEnter();
            parent.AllowSpeechBubble(CloudsManager.MessageType.aDocQueue);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeReadyToWalkIn) parent.AI.State = new WalkingIntoDoctorRoomState(parent);
            else base.Notify(id, parameters);
        }

        public override void OnExit()
        {
            base.OnExit();
            parent.FreeSeat();
        }
    }

    sealed class WalkingIntoDoctorRoomState(ClinicPatientAI parent) : CalledInState<ClinicPatientAI>(parent)
    {
        protected override IState Treatment => new HealingState(parent);

        public override void OnEnter()
        {
            parent.Info.HideClinicSicknessCloud();
            base.OnEnter();
            parent.DisableSpeechBubble();
        }
    }

    sealed class HealingState(ClinicPatientAI parent) : TreatedAtDoctorsState<ClinicPatientAI>(parent, kids: 0)
    {
        protected override IDoctorsRoom Room => parent.room!;

        public override void OnEnter()
        {
            parent.DisableSpeechBubble();
            base.OnEnter();
        }
    }

    /// <summary>The state of a patient who leaves through the door and along the street. Saved as "GHS".</summary>
    sealed class GoingHomeState : LeavingState<ClinicPatientAI>
    {
        public GoingHomeState(ClinicPatientAI parent, bool withHurray) : base(parent, withHurray) => parent.isGoHome = true;

        public override void OnEnter()
        {
            parent.FreeDesk();
            parent.FreeSeat();
            parent.Info.HideClinicSicknessCloud();
            base.OnEnter();
            parent.AllowSpeechBubble(CloudsManager.MessageType.cured);
        }

        public override string SaveToString() => "GHS";
    }

    /// <summary>
    /// Whether this is the very first patient, waiting in front of the hospital's sign during the tutorial step
    /// <see cref="StepTag.patient_text_2"/>.
    /// </summary>
    public bool IsStandNearSignState() => AI.State is GreatNameForHospitalState { IsWaiting: true };

    /// <summary>
    /// The state of the very first patient, who waits in front of the hospital's sign until the tutorial no longer needs him there. Saved as
    /// "GNFH".
    /// </summary>
    sealed class GreatNameForHospitalState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        float joyTime;
        bool hasArrived;

        public bool IsWaiting => hasArrived && TutorialStatus.Progress.CurrentStepTag == StepTag.patient_text_2;

        public override void OnEnter()
        {
            parent.isGoHome = true;
            parent.FreeSeat();
            parent.Cheer();
        }

        public override void OnUpdate()
        {
            if (!TutorialStatus.Progress.IsBefore(StepTag.newspaper_1))
            {
                parent.walkingStateManager.State = null;
                parent.AI.State = new GoingHomeState(parent, withHurray: false);
                return;
            }
            var hadCheered = joyTime > CureCheerSeconds;
            joyTime += Engine.Current.Clock.Delta;
            if (!hadCheered && joyTime > CureCheerSeconds) parent.WalkTo(PeoplePlaces.Read().beforeSign, PathType.GoHomePath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.FinishedMoving) return;
            hasArrived = true;
            parent.Play(AnimHash.Stand_Idle);
        }

        public override string SaveToString() => "GNFH";
    }
}
