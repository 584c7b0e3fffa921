using System.Globalization;
using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Kids;

// Before the doctor's room, in it, and home again.
public sealed partial class ChildPatientAI
{
    /// <summary>Runs about the playground until a seat is free. There is no text for that: who has none romps.</summary>
    sealed class Romping(ChildPatientAI parent) : BaseState<ChildPatientAI>(parent)
    {
        static readonly string[] pranks = ["Base Layer.CARTWHEEL", "Base Layer.HOPSCOTCH", "Base Layer.HURRAY5", "Base Layer.HURRAY2", AnimHash.Stand_Talk];

        float rest;

        // Who is ill forgets it while there is something to run after.
        public override void OnEnter()
        {
            parent.Feel(Mood.Well);
            parent.ShowEnergy(true);
            Run();
        }

        public override void OnExit()
        {
            parent.Feel(Mood.Ill);
            parent.StandStill();
        }

        void Run()
        {
            rest = float.PositiveInfinity;
            if (Playground.Current is { } playground) parent.WalkTo(playground.RandomLawn(), PathType.GoPlaygroundPath); else Rest();
        }

        void Rest()
        {
            rest = BaseGameState.RandomFloat(2, 5);
            parent.Play(pranks[BaseGameState.RandomNumber(pranks.Length)]);
        }

        public override void OnUpdate()
        {
            rest -= Engine.Current.Clock.Delta;
            if (rest <= 0) Run();
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FinishedMoving) Rest();
        }
    }

    /// <summary>Goes to a seat before the room. Saved as "GTDR!" and the seat.</summary>
    sealed class GoingToDoctorRoomState(ChildPatientAI parent, int spotID) : WalkingToRoomState<ChildPatientAI>(parent)
    {
        bool shouldReturn = true;

        protected override Vector2i Spot => parent.room!.GetWaitingSpotByID(spotID, out var seat) ? seat : parent.position;

        public override void OnEnter()
        {
            parent.waitingSpotID = spotID;
            parent.BeBusy();
            parent.ShowEnergy(true);
            if (parent.room!.shouldWork) Walk();
        }

        protected override void Arrive()
        {
            shouldReturn = false;
            parent.AI.State = new SittingOnRoomWaitingSpot(parent, spotID);
        }

        public override void OnExit()
        {
            if (shouldReturn) parent.ReturnSeat();
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"GTDR!{spotID}");
    }

    /// <summary>Sits before the room, as still as children sit. Saved as "SOWS!" and the seat.</summary>
    sealed class SittingOnRoomWaitingSpot(ChildPatientAI parent, int spotID) : BaseState<ChildPatientAI>(parent)
    {
        const float Patience = 4;

        float time;

        // Once more when everything stands, as after loading.
        public override void OnEnter()
        {
            parent.waitingSpotID = spotID;
            parent.abortPath();
            SitDown();
            parent.ShowEnergy(true);
            parent.SetCloud(CloudsManager.CloudState.notActive, CloudsManager.MessageType.cDocQueue);
            parent.engineController.AddTask(parent, () =>
            {
                if (parent.AI.State == this) SitDown();
            });
        }

        void SitDown()
        {
            if (parent.Place is not { } place || !place.IsAlive() || !parent.room!.GetWaitingSpotByID(spotID, out var seat)) return;
            parent.TeleportTo(seat);
            var onto = parent.room.GetSpotDirection(spotID);
            parent.TeleportTo(new Vector3(seat.x + onto.X, 0, seat.y + onto.Y));
            parent.StartDoctorWaitingSitAnimation(place);
            Fidget();
        }

        void Fidget() => parent.Play(BaseGameState.RandomNumber(3) == 0 ? "Base Layer.SIT_IDLE" : "Base Layer.SIT_KID");

        public override void OnUpdate()
        {
            time += Engine.Current.Clock.Delta;
            if (time <= Patience) return;
            Fidget();
            parent.SetRandomSitAnimation();
            time = 0;
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeMoved) SitDown();
        }

        public override void OnExit()
        {
            if (parent.Place.IsAlive() && parent.room!.GetWaitingSpotByID(spotID, out var seat)) parent.TeleportTo(seat);
            parent.ReturnSeat();
        }

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"SOWS!{spotID}");
    }

    /// <summary>Called in. Saved as "WIDRS".</summary>
    sealed class WalkingIntoDoctorRoomState(ChildPatientAI parent) : WalkingToRoomState<ChildPatientAI>(parent)
    {
        protected override Vector2i Spot => parent.room!.GetMachineSpot();

        public override void OnEnter()
        {
            base.OnEnter();
            parent.BeBusy();
            parent.ShowEnergy(true);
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
    sealed class HealingState(ChildPatientAI parent) : BaseState<ChildPatientAI>(parent)
    {
        // The machine may stand only when everything else does, as after loading.
        public override void OnEnter()
        {
            parent.BeBusy();
            parent.ShowEnergy(false);
            parent.engineController.AddTask(parent, () =>
            {
                if (parent.AI.State != this) return;
                TakePlace();
                parent.AddHappyEffect(parent.Place);
            });
        }

        void TakePlace()
        {
            if (parent.Place is { } place && place.IsAlive()) parent.SetHealingAnimation(place, kids: 1);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeMoved) TakePlace();
            if (id == (int)StateNotifications.OfficeUnAnchored) parent.RemoveHappyEffect();
            if (id == (int)StateNotifications.OfficeAnchored) parent.AddHappyEffect(parent.Place);
        }

        public override void OnExit()
        {
            if (parent.Place.IsAlive()) parent.TeleportTo(parent.room!.GetMachineSpot());
            parent.RemoveHappyEffect();
        }

        public override string SaveToString() => "HS";
    }

    /// <summary>Cured: a cheer, and home along the street. Saved as "GHCS".</summary>
    sealed class GoHomeChildState(ChildPatientAI parent) : LeavingState<ChildPatientAI>(parent, rejoices: true, AlongTheStreet, OutOfSight)
    {
        public override void OnEnter()
        {
            parent.isGoHome = true;
            parent.ReturnSeat();
            parent.ShowEnergy(false);
            parent.BeBusy();
            base.OnEnter();
        }

        public override string SaveToString() => "GHCS";
    }
}
