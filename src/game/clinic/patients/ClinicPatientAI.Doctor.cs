using System.Globalization;

namespace Wendmoor.Hospital;

// Before the doctor's room, in it, and home again.
public sealed partial class ClinicPatientAI
{
    static readonly Vector2i AlongTheStreet = new(21, 21), OutOfSight = new(20, 20);

    /// <summary>Goes to a seat before the room. Saved as "GTDR!" and the seat.</summary>
    sealed class GoingToDoctorRoomState : BaseState<ClinicPatientAI>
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

        public override void Notify(int id, object? parameters)
        {
            switch ((StateNotifications)id)
            {
                case StateNotifications.FinishedMoving:
                    shouldReturn = false;
                    parent.AI.State = new SittingOnRoomWaitingSpot(parent, spotID);
                    break;
                case StateNotifications.OfficeReadyToWalkIn:
                    parent.AI.State = new WalkingIntoDoctorRoomState(parent);
                    break;
                case StateNotifications.OfficeUnAnchored:
                    parent.StandStill();
                    parent.SetAnimationDirection(true, true);
                    break;
                case StateNotifications.OfficeAnchored when parameters is true:
                    parent.WalkTo(parent.room!.ReacquireTakenSpot(spotID), PathType.GoHealingPath);
                    break;
            }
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
        public override void OnEnter() => parent.engineController.AddTask(parent, () =>
        {
            if (parent.AI.State == this) SitDown();
        });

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
    sealed class WalkingIntoDoctorRoomState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        public override void OnEnter()
        {
            parent.Record.HideClinicSicknessCloud();
            Walk();
        }

        void Walk() => parent.WalkTo(parent.room!.GetMachineSpot(), PathType.GoHealingPath);

        public override void Notify(int id, object? parameters)
        {
            switch ((StateNotifications)id)
            {
                case StateNotifications.FinishedMoving:
                    parent.Play(AnimHash.Stand_Idle);
                    parent.AI.State = new HealingState(parent);
                    parent.room!.PatientReady(parent);
                    break;
                case StateNotifications.OfficeUnAnchored:
                    parent.StandStill();
                    break;
                case StateNotifications.OfficeAnchored when parameters is true:
                    Walk();
                    break;
            }
        }

        public override string SaveToString() => "WIDRS";
    }

    /// <summary>Is treated; the room says when that is over. Saved as "HS".</summary>
    sealed class HealingState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        // The machine may stand only when everything else does, as after loading.
        public override void OnEnter() => parent.engineController.AddTask(parent, () =>
        {
            if (parent.AI.State != this) return;
            parent.StartHealingAnimation();
            parent.AddHappyEffect(parent.room);
        });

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
    sealed class GoingHomeState : BaseState<ClinicPatientAI>
    {
        const float HurraySeconds = 1.75f;

        readonly bool withHurray;
        bool goOut = true, goToSet;
        float hurrayTimer;

        public GoingHomeState(ClinicPatientAI parent, bool withHurray) : base(parent)
        {
            this.withHurray = withHurray;
            parent.isGoHome = true;
        }

        public override void OnEnter()
        {
            parent.FreeDesk();
            parent.ReturnSeat();
            parent.Record.HideClinicSicknessCloud();
            if (!withHurray)
            {
                parent.WalkTo(AlongTheStreet, PathType.GoHomePath);
                return;
            }
            parent.StopMovement();
            parent.abortPath();
            parent.Rejoice();
            if (BundleManager.IsParticlesInGameEnabled()) ReferenceHolder.Get().giftSystem?.SpawnPickUpParticle(parent.Object.WorldPosition, newCurePatient: true);
        }

        public override void OnUpdate()
        {
            if (!withHurray || goToSet) return;
            hurrayTimer += Engine.Current.Clock.Delta;
            if (hurrayTimer <= HurraySeconds) return;
            goToSet = true;
            parent.WalkTo(AlongTheStreet, PathType.GoHomePath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.FinishedMoving) return;
            if (!goOut)
            {
                parent.IsoDestroy();
                return;
            }
            goOut = false;
            parent.WalkTo(OutOfSight, PathType.GoHomePath);
        }

        public override string SaveToString() => "GHS";
    }

    /// <summary>The first patient ever has a look at the hospital's sign when somebody shows the player around. Saved as "GNFH".</summary>
    sealed class GreatNameForHospitalState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        public override void OnEnter()
        {
            parent.isGoHome = true;
            parent.ReturnSeat();
            parent.Rejoice();
        }

        public override void OnUpdate()
        {
            parent.walkingStateManager.State = null;
            parent.AI.State = new GoingHomeState(parent, withHurray: false);
        }

        public override string SaveToString() => "GNFH";
    }
}
