using System.Globalization;
using Wendmoor.TutorialSystem;

namespace Wendmoor.Hospital;

// Before the doctor's room, in it, and home again.
public sealed partial class ClinicPatientAI
{
    static readonly Vector2i AlongTheStreet = new(21, 21), OutOfSight = new(20, 20);

    /// <summary>Goes to a seat before the room. Saved as "GTDR!" and the seat.</summary>
    sealed class GoingToDoctorRoomState : WalkingToRoomState<ClinicPatientAI>
    {
        readonly int spotID;
        bool shouldReturn = true;

        public GoingToDoctorRoomState(ClinicPatientAI parent, int spotID, Vector2i tile) : base(parent)
        {
            this.spotID = spotID;
            parent.waitingSpotID = spotID;
            if (parent.room!.shouldWork) parent.WalkTo(tile, PathType.GoHealingPath);
            parent.Record.HideClinicSicknessCloud();
            parent.ReturnQueuePlace();
        }

        protected override Vector2i Spot => parent.room!.ReacquireTakenSpot(spotID);

        // It has begun to walk already, and not if the room is being carried.
        public override void OnEnter() => parent.BeBusy();

        protected override void Arrive()
        {
            shouldReturn = false;
            parent.AI.State = new SittingOnRoomWaitingSpot(parent, spotID);
        }

        public override void Notify(int id, object? parameters)
        {
            base.Notify(id, parameters);
            if (id == (int)StateNotifications.OfficeReadyToWalkIn) parent.AI.State = new WalkingIntoDoctorRoomState(parent);
            if (id == (int)StateNotifications.OfficeUnAnchored) parent.SetAnimationDirection(true, true);
        }

        public override void OnExit()
        {
            if (shouldReturn) parent.ReturnSeat();
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"GTDR!{spotID}");
    }

    /// <summary>Sits before the room. Saved as "SOWS!" and the seat.</summary>
    sealed class SittingOnRoomWaitingSpot : BaseState<ClinicPatientAI>
    {
        readonly int spotID;
        float time;

        public SittingOnRoomWaitingSpot(ClinicPatientAI parent, int spotID) : base(parent)
        {
            this.spotID = parent.waitingSpotID = spotID;
            parent.ReturnQueuePlace();
            parent.abortPath();
            SitDown();
        }

        // Once more when everything stands, as after loading.
        public override void OnEnter()
        {
            parent.HaveSomethingToSay(CloudsManager.MessageType.aDocQueue);
            parent.engineController.AddTask(parent, () =>
            {
                if (parent.AI.State == this) SitDown();
            });
        }

        void SitDown()
        {
            if (!parent.room.IsAlive()) return;
            parent.TeleportTo(parent.room.ReacquireTakenSpot(spotID));
            parent.MoveAside(parent.room.GetSpotDirection(spotID));
            parent.StartDoctorWaitingSitAnimation(parent.room);
        }

        public override void OnUpdate()
        {
            time += Engine.Current.Clock.Delta;
            if (time <= 4) return;
            parent.SetRandomSitAnimation();
            time = 0;
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeReadyToWalkIn) parent.AI.State = new WalkingIntoDoctorRoomState(parent);
            if (id == (int)StateNotifications.OfficeMoved) SitDown();
        }

        public override void OnExit()
        {
            if (parent.room.IsAlive() && parent.room.GetWaitingSpotByID(spotID, out var tile)) parent.TeleportTo(tile);
            parent.ReturnSeat();
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"SOWS!{spotID}");
    }

    /// <summary>Called in. Saved as "WIDRS".</summary>
    sealed class WalkingIntoDoctorRoomState(ClinicPatientAI parent) : WalkingToRoomState<ClinicPatientAI>(parent)
    {
        protected override Vector2i Spot => parent.room!.GetMachineSpot();

        public override void OnEnter()
        {
            parent.Record.HideClinicSicknessCloud();
            base.OnEnter();
            parent.BeBusy();
        }

        protected override void Arrive()
        {
            parent.Play(AnimHash.Stand_Idle);
            parent.AI.State = new HealingState(parent);
            parent.room!.PatientReady(parent);
        }

        public override string SaveToString() => "WIDRS";
    }

    /// <summary>Is treated; the room says when that is over. Saved as "HS".</summary>
    sealed class HealingState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        // The machine may stand only when everything else does, as after loading.
        public override void OnEnter()
        {
            parent.BeBusy();
            parent.engineController.AddTask(parent, () =>
            {
                if (parent.AI.State != this) return;
                parent.StartHealingAnimation();
                parent.AddHappyEffect(parent.room);
            });
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeMoved) parent.StartHealingAnimation();
            if (id == (int)StateNotifications.OfficeUnAnchored) parent.RemoveHappyEffect();
            if (id == (int)StateNotifications.OfficeAnchored) parent.AddHappyEffect(parent.room);
        }

        public override void OnExit()
        {
            parent.StopHealingAnimation();
            parent.RemoveHappyEffect();
        }

        public override string SaveToString() => "HS";
    }

    /// <summary>Out of the door and along the street. Saved as "GHS".</summary>
    sealed class GoingHomeState : LeavingState<ClinicPatientAI>
    {
        public GoingHomeState(ClinicPatientAI parent, bool withHurray) : base(parent, withHurray, AlongTheStreet, OutOfSight) => parent.isGoHome = true;

        public override void OnEnter()
        {
            parent.FreeDesk();
            parent.ReturnSeat();
            parent.Record.HideClinicSicknessCloud();
            base.OnEnter();
            parent.HaveSomethingToSay(CloudsManager.MessageType.cured);
        }

        public override string SaveToString() => "GHS";
    }

    /// <summary>Before the hospital's sign, while the tutorial lets the player name the hospital.</summary>
    public bool IsStandNearSignState() => AI.State is GreatNameForHospitalState { IsWaiting: true };

    /// <summary>The first patient ever has a look at the hospital's sign when somebody shows the player around. Saved as "GNFH".</summary>
    sealed class GreatNameForHospitalState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        static readonly Vector2i BeforeSign = new(21, 42);

        float joy;
        bool isThere;

        public bool IsWaiting => isThere && Guides.Chain.CurrentStepTag == StepTag.patient_text_2;

        public override void OnEnter()
        {
            parent.isGoHome = true;
            parent.ReturnSeat();
            parent.Rejoice();
        }

        public override void OnUpdate()
        {
            if (!Guides.Chain.IsBefore(StepTag.newspaper_1))
            {
                parent.walkingStateManager.State = null;
                parent.AI.State = new GoingHomeState(parent, withHurray: false);
                return;
            }
            var cheered = joy > JoySeconds;
            joy += Engine.Current.Clock.Delta;
            if (!cheered && joy > JoySeconds) parent.WalkTo(BeforeSign, PathType.GoHomePath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.FinishedMoving) return;
            isThere = true;
            parent.Play(AnimHash.Stand_Idle);
        }

        public override string SaveToString() => "GNFH";
    }
}
