using System.Globalization;
using System.Numerics;

namespace Wendmoor.Clinics;

// The states of a patient on the way from the street through the queue to the desk, and after checking in there.
public sealed partial class ClinicPatientAI
{
    public enum ReceptionState { Default = 0, WaitnQueue = 1, CheckInReception = 2 }

    const float CheckInSeconds = 3;

    /// <summary>
    /// The state of a patient who is in the queue or on the way to the desk. Saved as "GTR!WaitnQueue!2", for example, with the place in the
    /// queue.
    /// </summary>
    sealed class GoToReceptionState(ClinicPatientAI parent, bool isDoctorBuilt, ReceptionState savedState, int queuePlace) : BaseState<ClinicPatientAI>(parent)
    {
        ReceptionState state;
        bool isFinishMovement = true, isCheckingIn;

        public override void OnEnter()
        {
            parent.DisableSpeechBubble();
            if (savedState == ReceptionState.WaitnQueue)
            {
                state = savedState;
                if (Reception.GetWaitingSpotPosInQueueFromID(queuePlace) is var tile && tile != Vector2i.zero)
                {
                    parent.queueReceptionSpotID = queuePlace;
                    parent.TeleportTo(tile);
                }
                if (queuePlace == 0) CheckIn();
                return;
            }
            if (savedState == ReceptionState.CheckInReception) GoToDesk();
            else if (isDoctorBuilt && Reception.IsWaitingQueueFull()) Walk(parent.startingPoint + new Vector2i(0, 1));
            else WalkToReception();
        }

        void WalkToReception()
        {
            Reception.ApproachingPatients.Add(parent);
            Walk(isDoctorBuilt ? PeoplePlaces.Read().beforeReception : PeoplePlaces.Read().beforeReceptionWithoutDoctor);
        }

        void Walk(Vector2i to)
        {
            isFinishMovement = false;
            parent.WalkTo(to, PathType.GoHealingPath);
        }

        public override void OnUpdate()
        {
            if (state != ReceptionState.WaitnQueue) return;
            switch (parent.queueReceptionSpotID)
            {
                case 0:
                    if (isFinishMovement && !Reception.isBusy) GoToDesk();
                    break;
                case > 0 and var place:
                    if (!Reception.GetWaitingSpotInQueue(place - 1, out var tileAhead)) break;
                    Reception.ReturnTakenSpotInQueue(place);
                    parent.queueReceptionSpotID = place - 1;
                    Walk(tileAhead);
                    break;
                default:
                    if (!isFinishMovement) break;
                    if (!Reception.ApproachingPatients.Contains(parent))
                    {
                        if (!Reception.IsWaitingQueueFull()) WalkToReception();
                        break;
                    }
                    if (Reception.GetWaitingSpotInQueue(out var tile) is not (>= 0 and var freePlace)) break;
                    Reception.ApproachingPatients.Remove(parent);
                    parent.queueReceptionSpotID = freePlace;
                    if (freePlace == 0) GoToDesk(); else Walk(tile);
                    break;
            }
        }

        void GoToDesk()
        {
            state = ReceptionState.CheckInReception;
            parent.hasReservedDesk = true;
            Walk(Reception.GetReceptionSpot());
        }

        void CheckIn()
        {
            parent.FreeQueuePlace();
            isCheckingIn = true;
            parent.AI.State = new ReceptionCheckInState(parent, isDoctorBuilt && parent.room is not null, CheckInSeconds);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeReadyToWalkIn) parent.AI.State = new WalkingIntoDoctorRoomState(parent);
            if (id != (int)StateNotifications.FinishedMoving) return;
            isFinishMovement = true;
            parent.Play(AnimHash.Stand_Talk);
            if (state == ReceptionState.CheckInReception) CheckIn(); else state = ReceptionState.WaitnQueue;
        }

        public override void OnExit()
        {
            parent.FreeQueuePlace();
            Reception.ApproachingPatients.Remove(parent);
            // A patient who is called away before reaching the desk must leave it free for somebody else.
            if (!isCheckingIn) parent.FreeDesk();
        }

        public override string SaveToString() =>
            string.Create(CultureInfo.InvariantCulture, $"GTR!{state}!{(state == ReceptionState.WaitnQueue ? parent.queueReceptionSpotID : -1)}");
    }

    /// <summary>The state of a patient who is checking in at the desk. Saved as "RCIS!" and the seconds that are left.</summary>
    sealed class ReceptionCheckInState : BaseState<ClinicPatientAI>
    {
        readonly bool isDoctorBuilt;
        float timeLeft;

        public ReceptionCheckInState(ClinicPatientAI parent, bool isDoctorBuilt, float timeLeft) : base(parent)
        {
            this.isDoctorBuilt = isDoctorBuilt;
            this.timeLeft = timeLeft;
            if (!isDoctorBuilt) parent.Info.ShowClinicSicknessCloud();
            parent.DisableSpeechBubble();
        }

        public override void OnEnter()
        {
            parent.SetAnimationDirection(isFront: false, isRight: false);
            parent.Play(AnimHash.Stand_Talk);
        }

        public override void OnUpdate()
        {
            timeLeft -= Engine.Current.Clock.Delta;
            if (timeLeft >= 0) return;
            parent.AI.State = !isDoctorBuilt
                ? Reception.GetWaitingSpotOnChairs(out var chairTile) is >= 0 and var chair ? new WaitingInReceptionState(parent, chair, chairTile)
                    : new WanderingAroundReceptionState(parent, loadFromSave: false)
                : parent.waitingSpotID >= 0 && parent.room!.GetWaitingSpotByID(parent.waitingSpotID, out var tile)
                    ? new GoingToDoctorRoomState(parent, parent.waitingSpotID, tile)
                : new WanderingAroundState(parent, loadFromSave: false);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeReadyToWalkIn) parent.AI.State = new WalkingIntoDoctorRoomState(parent);
        }

        public override void OnExit() => parent.FreeDesk();

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"RCIS!{MathF.Max(timeLeft, 0)}");
    }

    /// <summary>
    /// The state of a patient who sits in the hall until the hospital has the right doctor. Saved as "WIRS!" and the number of the chair.
    /// </summary>
    sealed class WaitingInReceptionState : BaseState<ClinicPatientAI>
    {
        int chair;
        Vector3? oldPos;
        float animationTime;

        public WaitingInReceptionState(ClinicPatientAI parent, int chair, Vector2i tile) : base(parent)
        {
            this.chair = chair;
            parent.Info.ShowClinicSicknessCloud();
            parent.DisableSpeechBubble();
            parent.WalkTo(tile, PathType.GoReceptionPath);
        }

        public override void OnUpdate()
        {
            animationTime += Engine.Current.Clock.Delta;
            if (animationTime <= 4) return;
            parent.SetRandomSitAnimation();
            animationTime = 0;
        }

        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.FinishedMoving) return;
            var standingPosition = parent.Object.Position;
            oldPos = standingPosition;
            parent.MoveModelBy(Reception.GetWaitingSpotOnChairsDirection(chair));
            parent.CheckAnimationDirection(standingPosition, parent.Object.Position);
            parent.ApplyDirection();
            parent.Play(AnimHash.Sit_Idle);
        }

        public override void OnExit()
        {
            if (oldPos is { } standingPosition) parent.TeleportTo(standingPosition);
            if (chair >= 0) Reception.ReturnTakenSpotOnChairs(chair);
            chair = -1;
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"WIRS!{chair}");
    }

    /// <summary>The state of a patient who walks up and down near the reception because no chair is free. Saved as "WARS".</summary>
    sealed class WanderingAroundReceptionState : BaseState<ClinicPatientAI>
    {
        const float PauseSeconds = 8;

        readonly bool loadFromSave;
        bool isFinishedPath;
        double waitStart = -1;

        public WanderingAroundReceptionState(ClinicPatientAI parent, bool loadFromSave) : base(parent)
        {
            this.loadFromSave = loadFromSave;
            parent.Info.ShowClinicSicknessCloud();
        }

        static Vector2i GetRandomTile()
        {
            var (x, y, width, depth) = HospitalAreasMapController.HospitalMap!.GetReceptionArea();
            return new Vector2i(x + BaseGameState.RandomNumber(0, width), y + BaseGameState.RandomNumber(0, depth));
        }

        public override void OnEnter()
        {
            parent.DisableSpeechBubble();
            Reception.waitingForChairSpot.Add(parent);
            if (loadFromSave) parent.TeleportTo(GetRandomTile());
            parent.Play(AnimHash.Stand_Idle);
            parent.WalkTo(GetRandomTile(), PathType.GoWanderingPath);
        }

        public override void OnUpdate()
        {
            if (waitStart <= 0 || !isFinishedPath || Now - waitStart <= PauseSeconds) return;
            waitStart = Now;
            if (BaseGameState.RandomFloat(0, 1) <= 0.75f) return;
            isFinishedPath = false;
            parent.WalkTo(GetRandomTile(), PathType.GoWanderingPath);
        }

        public override void Notify(int id, object? parameters)
        {
            switch ((StateNotifications)id)
            {
                case StateNotifications.FinishedMoving:
                    parent.PlayIdleAnimation(BaseGameState.RandomFloat(0, 1));
                    waitStart = Now;
                    isFinishedPath = true;
                    break;
                case StateNotifications.ReceptionSpotFree when Reception.GetWaitingSpotOnChairs(out var tile) is >= 0 and var chair:
                    parent.AI.State = new WaitingInReceptionState(parent, chair, tile);
                    break;
                case StateNotifications.OfficeReadyToWalkIn:
                    parent.AI.State = new WalkingIntoDoctorRoomState(parent);
                    break;
            }
        }

        public override void OnExit() => Reception.waitingForChairSpot.Remove(parent);

        public override string SaveToString() => "WARS";
    }

    /// <summary>The state of a patient who stands still and waits to check in. Saved as "WFCS". Only patients from old saves are in this state.</summary>
    sealed class WaitForCheckInState(ClinicPatientAI parent) : BaseState<ClinicPatientAI>(parent)
    {
        public override void OnEnter()
        {
            parent.Play(AnimHash.Stand_Idle);
            parent.DisableSpeechBubble();
        }

        public override string SaveToString() => "WFCS";
    }
}
