using System.Globalization;
using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>What a mother is doing. Saved by name.</summary>
public enum MaternityPatientStateTag
{
    NULL = 0,
    /// <summary>On the way to her bed.</summary>
    GTWR = 1,
    /// <summary>Waiting to be sent to the blood test.</summary>
    WFSTD = 2,
    /// <summary>On the way home.</summary>
    GO = 3,
    /// <summary>Waiting for her vitamins.</summary>
    WFC = 4,
    /// <summary>Exercising until it is time to give birth.</summary>
    WFL = 5,
    /// <summary>Ready to give birth.</summary>
    RFL = 6,
    /// <summary>In the queue for the blood test.</summary>
    IDQ = 7,
    /// <summary>Having her blood tested.</summary>
    ID = 8,
    /// <summary>The blood test is finished, but the player hasn't collected the result yet.</summary>
    WFDR = 9,
    /// <summary>Giving birth.</summary>
    IL = 10,
    /// <summary>Waiting for the player to greet the baby.</summary>
    LF = 11,
    /// <summary>Carrying the baby to her bed.</summary>
    RTWR = 12,
    /// <summary>Bonding with the baby in her bed.</summary>
    B = 13,
    /// <summary>On the way to the labour room.</summary>
    GTLR = 14,
    /// <summary>Waiting for the player to open her present.</summary>
    WFCR = 15,
}

public interface IMotherState : IState
{
    MaternityPatientStateTag Tag { get; }

    RotatableObject Room { get; }

    /// <summary>Whether <see cref="MaternityPatientAI.TimeLeft"/> counts down in this state and is saved.</summary>
    bool IsTimed => false;

    /// <summary>Called when the countdown has ended, and again in each frame until the state changes.</summary>
    void OnTimeUp() { }
}

// The states of a mother who is walking, and the base class of the states in which she lies in her bed.
public sealed partial class MaternityPatientAI
{
    string SaveState(IMotherState state) => state.IsTimed
        ? string.Create(CultureInfo.InvariantCulture, $"{state.Tag}!{state.Room.Tag}!{(float)TimeLeft:G7}") : $"{state.Tag}!{state.Room.Tag}";

    /// <summary>A state in which the mother lies in her bed. If the player moves the room, she is moved along with it.</summary>
    class RestingInBed(MaternityPatientAI parent, MaternityPatientStateTag tag, string motion = AnimHash.Mother_RestingWoBaby)
        : BaseState<MaternityPatientAI>(parent), IMotherState
    {
        public MaternityPatientStateTag Tag => tag;
        public RotatableObject Room => parent.waitingRoom;
        public virtual bool IsTimed => false;
        public virtual void OnTimeUp() { }

        public override void OnEnter() => LieInOwnBed();

        void LieInOwnBed()
        {
            parent.position = parent.waitingRoom.GetBedPosition();
            parent.waitingRoom.SetupBed(BedState.Covered);
            parent.LieDownInBed(parent.waitingRoom, parent.waitingRoom.Bed, motion);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id is (int)StateNotifications.OfficeMoved or (int)StateNotifications.OfficeAnchored) LieInOwnBed();
        }

        public override void OnExit()
        {
            parent.waitingRoom.SetupBed(BedState.Opened);
            parent.GetUp();
        }

        public override string SaveToString() => parent.SaveState(this);
    }

    abstract class WalkingToDestination(MaternityPatientAI parent, MaternityPatientStateTag tag, string walkingAnimation, string standingAnimation)
        : WalkingToRoomState<MaternityPatientAI>(parent), IMotherState
    {
        public MaternityPatientStateTag Tag => tag;
        public virtual RotatableObject Room => parent.waitingRoom;
        protected override Vector2i DestinationTile => parent.waitingRoom.GetBedPosition();
        public virtual bool IsTimed => false;
        public virtual void OnTimeUp() { }

        public override void OnEnter()
        {
            PrepareToWalk();
            base.OnEnter();
        }

        protected void PrepareToWalk()
        {
            parent.Dress(blanket: null);
            parent.SetDefaultWalkingAnimation(walkingAnimation);
            parent.SetDefaultStandIdleAnimation(standingAnimation);
        }

        public override void OnExit()
        {
            parent.StopMovement();
            parent.abortPath();
        }

        public override string SaveToString() => parent.SaveState(this);
    }

    sealed class GoToWaitingRoom(MaternityPatientAI parent)
        : WalkingToDestination(parent, GTWR, AnimHash.Mother_WOBaby_Walking, AnimHash.Mother_StandIdle_WO_Baby)
    {
        protected override void OnArrived() => parent.SetState(new WaitingForSendToDiagnose(parent));

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.ForceTeleportToHospitalBed) OnArrived();
            else base.Notify(id, parameters);
        }
    }

    /// <summary>The state of a mother on the way to the labour room. The countdown to the birth has already started.</summary>
    sealed class GoToLaborRoom(MaternityPatientAI parent, MaternityLabourRoom room)
        : WalkingToDestination(parent, GTLR, AnimHash.Mother_WOBaby_Walking, AnimHash.Mother_StandIdle_WO_Baby)
    {
        public override RotatableObject Room => room;
        protected override Vector2i DestinationTile => room.GetMachinePosition();
        public override bool IsTimed => true;

        protected override void OnArrived() => parent.SetState(new InLabor(parent, room), parent.TimeLeft);

        public override void Notify(int id, object? parameters)
        {
            base.Notify(id, parameters);
            if (id == (int)StateNotifications.SpeedUpLabor) parent.CollectChild(room);
        }
    }

    /// <summary>
    /// The state of a mother who carries her baby to her bed. The countdown for bonding has already started. Saved as
    /// "RTWR!WaitingRoomRose!7200", for example.
    /// </summary>
    sealed class ReturnToWaitingRoom(MaternityPatientAI parent)
        : WalkingToDestination(parent, RTWR, AnimHash.Mother_WithBaby_Walking, AnimHash.Mother_StandIdle_W_Baby)
    {
        public override bool IsTimed => true;

        protected override void OnArrived() => parent.SetState(new Bonding(parent), parent.TimeLeft);

        public override void Notify(int id, object? parameters)
        {
            base.Notify(id, parameters);
            parent.HandleBondingNotification(id);
        }
    }

    /// <summary>
    /// The state of a mother who is going home, waving all the way. The countdown until the next mother arrives has already started. Saved as
    /// "GO!(53,69)!940.5!1200", for example.
    /// </summary>
    sealed class GoingOut(MaternityPatientAI parent, double baseSpawnTime)
        : WalkingToDestination(parent, GO, AnimHash.Mother_WithBaby_Bye, AnimHash.Mother_StandIdle_W_Baby)
    {
        protected override Vector2i DestinationTile => MaternityCoreLoopParametersHolder.GetMotherSpawnPosition();
        public override bool IsTimed => true;

        public double BaseSpawnTime => baseSpawnTime;

        const float WavingSeconds = 1;

        bool hasLeft;

        public override void OnEnter()
        {
            Game.Instance.gameState().IsMaternityFirstLoopCompleted = true;
            parent.waitingRoom.SetupBed(BedState.Made);
            PrepareToWalk();
            parent.StandStill();
        }

        // The mother doesn't set out while a popup is open, such as the one with her present. Otherwise the player couldn't see her wave.
        public override void OnUpdate()
        {
            if (hasLeft || parent.TimeLeft > baseSpawnTime - WavingSeconds || UIController.Current?.isAnyPopupActive() == true) return;
            hasLeft = true;
            parent.waitingRoom.GetLabourRoom()?.TakeDownBalloons();
            WalkToDestination();
        }

        protected override void OnArrived() => LeaveWard(parent.TimeLeft);
        public override void OnTimeUp() => LeaveWard(secondsUntilNextMother: 0);

        void LeaveWard(double secondsUntilNextMother) => parent.LeaveWard(secondsUntilNextMother, baseSpawnTime);

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.SpeedUpMotherSpawn) LeaveWard(secondsUntilNextMother: 0);
            else base.Notify(id, parameters);
        }

        public override string SaveToString() =>
            string.Create(CultureInfo.InvariantCulture, $"GO!{DestinationTile}!{(float)parent.TimeLeft:G7}!{(float)baseSpawnTime:G7}");
    }
}
