using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Vip;

// The states in which VIPs walk to their bed, lie in it, take the lift to an examination and back, and leave.
public sealed partial class VIPPersonController
{
    /// <summary>A state in which the VIP walks to a particular place, such as the lift. Subclasses decide what happens there.</summary>
    abstract class WalkingState(VIPPersonController parent, Spot spot) : BaseState<VIPPersonController>(parent)
    {
        public override void OnEnter()
        {
            parent.SetSpeechBubble(CloudsManager.CloudState.disabled);
            parent.WalkTo(GetTile(spot), PathType.GoHealingPath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FinishedMoving) OnArrived();
        }

        protected abstract void OnArrived();
    }

    /// <summary>The state in which the VIP walks to the bed. It is always saved as "GTR!False!0".</summary>
    sealed class GoToRoom(VIPPersonController parent) : WalkingState(parent, Spot.Bed)
    {
        const float ChangeSeconds = 2;
        float timeLeft = -1;

        // A VIP who arrives at the bed for the first time needs a moment to change clothes.
        protected override void OnArrived()
        {
            parent.StandStill();
            timeLeft = parent.hasBeenInBed ? 0.01f : ChangeSeconds;
        }

        public override void OnUpdate()
        {
            if (timeLeft < 0) return;
            timeLeft -= Engine.Current.Clock.Delta;
            if (timeLeft <= 0) parent.AI.State = new InBed(parent);
        }

        public override string SaveToString() => "GTR!False!0";
    }

    sealed class InBed(VIPPersonController parent) : BaseState<VIPPersonController>(parent)
    {
        public override void OnEnter()
        {
            parent.StopMovement();
            parent.abortPath();
            parent.position = GetTile(Spot.Bed);
            parent.MoveWithRoom = true;
            parent.hasBeenInBed = true;
            parent.ShowIllness();
            parent.LieInBed();
            parent.system.Bed?.AssignTo(parent, isAway: false);
            parent.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.vipbed);
            if (!VisitingController.Visiting) NotificationCenter.Instance.VIPReachedBed.Invoke(new BaseNotificationEventArgs());
            parent.system.RaiseChanged();
        }

        public override void OnExit()
        {
            parent.MoveWithRoom = false;
            parent.GetOutOfBed();
        }

        public override string SaveToString() => "IB";
    }

    /// <summary>The state in which the VIP has been discharged, cured or not, but stays in bed until the delay is over. It isn't saved.</summary>
    sealed class GettingUp(VIPPersonController parent, float delay) : BaseState<VIPPersonController>(parent)
    {
        float timeLeft = delay;

        public override void OnEnter() => parent.LieInBed();

        public override void OnUpdate()
        {
            timeLeft -= Engine.Current.Clock.Delta;
            if (timeLeft <= 0) parent.GoHomeOrToBed();
        }

        public override void OnExit() => parent.GetOutOfBed();
    }

    /// <summary>
    /// The state in which the VIP walks to the ward's lift on the way to an examination. The saved text, such as "GTE!Xray", names the
    /// examination room.
    /// </summary>
    sealed class GoToElevator(VIPPersonController parent, IDiagnosticRoom room) : WalkingState(parent, Spot.WardLift)
    {
        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.ReserveBed();
            base.OnEnter();
        }

        protected override void OnArrived() => parent.AI.State = new InLift(parent, Spot.WardLift, Spot.ClinicLift, () =>
        {
            if (parent.goHome || parent.queueID < 0) parent.ReturnToWard(); else parent.AI.State = new GoToDiagRoom(parent, room);
        }, $"GTE!{room.Tag}");

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => $"GTE!{room.Tag}";
    }

    /// <summary>The state in which the VIP takes the lift. It is saved as if the VIP were still walking to the lift.</summary>
    sealed class InLift(VIPPersonController parent, Spot from, Spot to, Action onArrived, string savedState) : BaseState<VIPPersonController>(parent)
    {
        const float StepSeconds = 0.6f, RideSeconds = 1;
        static readonly Vector3 cabinOffset = new(0.95f, 0, 0);

        float elapsed;

        static Vector3 GetPosition(Spot spot) => new(GetTile(spot).x, 0, GetTile(spot).y);

        public override void OnEnter()
        {
            // On the way back, the VIP is no longer in the queue.
            parent.Info.IsBeingDiagnosed = parent.queueID >= 0;
            parent.StandStill();
            parent.anim?.FaceScreenDirection(1, 1);
            parent.PlayWalkingAnimation();
        }

        public override void OnUpdate()
        {
            var previousElapsed = elapsed;
            elapsed += Engine.Current.Clock.Delta;
            if (elapsed < StepSeconds) parent.Object.Position = GetPosition(from) + cabinOffset * (elapsed / StepSeconds);
            else if (elapsed < StepSeconds + RideSeconds)
            {
                if (previousElapsed >= StepSeconds) return;
                parent.position = GetTile(to);
                parent.TeleportTo(GetPosition(to) + cabinOffset);
                parent.anim?.FaceScreenDirection(-1, -1);
            }
            else if (elapsed < 2 * StepSeconds + RideSeconds)
                parent.Object.Position = GetPosition(to) + cabinOffset * (1 - (elapsed - StepSeconds - RideSeconds) / StepSeconds);
            else
            {
                parent.TeleportTo(GetTile(to));
                onArrived();
            }
        }

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => savedState;
    }

    /// <summary>The state in which the VIP walks to the clinic's lift on the way back to the ward. Saved as "RTB!0!False".</summary>
    sealed class ReturnToBed(VIPPersonController parent) : WalkingState(parent, Spot.ClinicLift)
    {
        public override void OnEnter()
        {
            // The VIP may still be upstairs, for example if the examination was cancelled on the way to the lift.
            if (parent.IsUpstairs) parent.GoHomeOrToBed();
            else base.OnEnter();
        }

        protected override void OnArrived() => parent.AI.State = new InLift(parent, Spot.ClinicLift, Spot.WardLift, parent.GoHomeOrToBed, SaveToString());

        public override string SaveToString() => "RTB!0!False";
    }

    /// <summary>
    /// The state in which the VIP walks to the helicopter, happy after a cure and angry otherwise. It isn't saved, because the VIP is no longer a
    /// patient.
    /// </summary>
    sealed class GoHome(VIPPersonController parent) : WalkingState(parent, Spot.Helicopter)
    {
        float cheerSecondsLeft = parent.wasCured ? CureCheerSeconds : 0;

        public override void OnEnter()
        {
            CharacterCreator.SetHospitalCloth(parent.Object);
            if (parent.anim is { } person)
            {
                person.Mood = parent.wasCured ? Mood.Happy : Mood.Angry;
                person.Ailment = Ailment.None;
            }
            if (cheerSecondsLeft <= 0)
            {
                base.OnEnter();
                return;
            }
            parent.StopMovement();
            parent.abortPath();
            parent.Cheer();
            parent.SetSpeechBubble(CloudsManager.CloudState.notActive, CloudsManager.MessageType.vipcured);
            if (BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.ShowSparkles(parent.Object.WorldPosition, isCure: true);
        }

        public override void OnUpdate()
        {
            if (cheerSecondsLeft <= 0) return;
            cheerSecondsLeft -= Engine.Current.Clock.Delta;
            if (cheerSecondsLeft <= 0) parent.WalkTo(GetTile(Spot.Helicopter), PathType.GoHealingPath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (cheerSecondsLeft <= 0) base.Notify(id, parameters);
        }

        protected override void OnArrived() => parent.system.DepartVIP();
    }

    /// <summary>Whether the VIP is on the ward's side of the lift, and not in the clinic.</summary>
    bool IsUpstairs => position.y >= GetTile(Spot.WardLift).y - 1;

    void LieInBed()
    {
        if (system.BedObject is not { } bed) return;
        if (anim is not null) anim.BlanketColour = VipModels.SilkColour;
        TeleportTo(bed.WorldPosition with { Y = 0 });
        SetAnimationDirection(isFront: true, isRight: true);
        LieDown();
    }

    void GetOutOfBed()
    {
        if (anim is not null) anim.BlanketColour = null;
        if (!Object.IsAlive()) return;
        TeleportTo(GetTile(Spot.Bed));
        PlayStandIdleAnimation();
    }
}
