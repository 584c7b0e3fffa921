using System.Globalization;
using Wendmoor.Art;

namespace Wendmoor.Kids;

// The states of a child who sees a doctor, from the wait for a seat to the way home.
public sealed partial class ChildPatientAI
{
    /// <summary>
    /// The state of a child who plays at the playground until a seat at the doctor's room is free. It isn't saved, because it is the default for
    /// children who see a doctor.
    /// </summary>
    sealed class PlayingOnLawn(ChildPatientAI parent) : BaseState<ChildPatientAI>(parent)
    {
        static readonly string[] playAnimations = ["Base Layer.CARTWHEEL", "Base Layer.HOPSCOTCH", "Base Layer.HURRAY5", "Base Layer.HURRAY2", AnimHash.Stand_Talk];

        float restTimeLeft;

        // Although the child is ill, it looks healthy while it plays.
        public override void OnEnter()
        {
            parent.SetMood(Mood.Well);
            parent.SetEnergyIconVisible(true);
            RunAcrossLawn();
        }

        public override void OnExit()
        {
            parent.SetMood(Mood.Ill);
            parent.StandStill();
        }

        void RunAcrossLawn()
        {
            restTimeLeft = float.PositiveInfinity;
            if (Playground.Current is { } playground) parent.WalkTo(playground.GetRandomLawnTile(), PathType.GoPlaygroundPath); else PlayOnTheSpot();
        }

        void PlayOnTheSpot()
        {
            restTimeLeft = BaseGameState.RandomFloat(2, 5);
            parent.Play(playAnimations[BaseGameState.RandomNumber(playAnimations.Length)]);
        }

        public override void OnUpdate()
        {
            restTimeLeft -= Engine.Current.Clock.Delta;
            if (restTimeLeft <= 0) RunAcrossLawn();
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FinishedMoving) PlayOnTheSpot();
        }
    }

    /// <summary>The state of a child on the way to a seat in front of the doctor's room. Saved as "GTDR!" and the number of the seat.</summary>
    sealed class GoingToDoctorRoomState(ChildPatientAI parent, int spotID) : WalkingToRoomState<ChildPatientAI>(parent)
    {
        bool shouldReturn = true;

        protected override Vector2i DestinationTile => parent.room!.GetWaitingSpotByID(spotID, out var seat) ? seat : parent.position;

        public override void OnEnter()
        {
            parent.waitingSpotID = spotID;
            parent.DisableSpeechBubble();
            parent.SetEnergyIconVisible(true);
            if (parent.room!.shouldWork) WalkToDestination();
        }

        protected override void OnArrived()
        {
            shouldReturn = false;
            parent.AI.State = new SittingOnRoomWaitingSpot(parent, spotID);
        }

        public override void OnExit()
        {
            if (shouldReturn) parent.FreeSeat();
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"GTDR!{spotID}");
    }

    sealed class SittingOnRoomWaitingSpot(ChildPatientAI parent, int spotID) : SittingAtDoctorsState<ChildPatientAI>(parent, spotID)
    {
        protected override IDoctorsRoom Room => parent.room!;

        public override void OnEnter()
        {
            parent.waitingSpotID = SpotID;
            base.OnEnter();
            parent.SetEnergyIconVisible(true);
            parent.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.cDocQueue);
        }

        protected override void ChangePose() => parent.Play(BaseGameState.RandomNumber(3) == 0 ? "Base Layer.SIT_IDLE" : "Base Layer.SIT_KID");

        public override void OnExit()
        {
            base.OnExit();
            parent.FreeSeat();
        }
    }

    sealed class WalkingIntoDoctorRoomState(ChildPatientAI parent) : CalledInState<ChildPatientAI>(parent)
    {
        protected override IState Treatment => new HealingState(parent);

        public override void OnEnter()
        {
            base.OnEnter();
            parent.DisableSpeechBubble();
            parent.SetEnergyIconVisible(true);
        }
    }

    sealed class HealingState(ChildPatientAI parent) : TreatedAtDoctorsState<ChildPatientAI>(parent, kids: 1)
    {
        protected override IDoctorsRoom Room => parent.room!;

        public override void OnEnter()
        {
            parent.DisableSpeechBubble();
            parent.SetEnergyIconVisible(false);
            base.OnEnter();
        }
    }

    sealed class GoHomeChildState(ChildPatientAI parent) : LeavingState<ChildPatientAI>(parent, shouldCheer: true)
    {
        public override void OnEnter()
        {
            parent.isGoHome = true;
            parent.FreeSeat();
            parent.SetEnergyIconVisible(false);
            parent.DisableSpeechBubble();
            base.OnEnter();
        }

        public override string SaveToString() => "GHCS";
    }
}
