using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Vip;

// The states in which VIPs walk to their bed, lie in it, take the lift to an examination and back, and leave.
public sealed partial class VIPPersonController
{
    /// <summary>A state in which the VIP walks to a particular place, such as the lift. Subclasses decide what happens there.</summary>
    abstract class Walking(VIPPersonController parent, Spot spot) : BaseState<VIPPersonController>(parent)
    {
        public override void OnEnter()
        {
            parent.SetCloud(CloudsManager.CloudState.disabled);
            parent.WalkTo(At(spot), PathType.GoHealingPath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FinishedMoving) Arrive();
        }

        protected abstract void Arrive();
    }

    /// <summary>The state in which the VIP walks to the bed. It is always saved as "GTR!False!0".</summary>
    sealed class GoToRoom(VIPPersonController parent) : Walking(parent, Spot.Bed)
    {
        const float ChangeSeconds = 2;
        float left = -1;

        // A VIP who arrives at the bed for the first time needs a moment to change clothes.
        protected override void Arrive()
        {
            parent.StandStill();
            left = parent.isSettled ? 0.01f : ChangeSeconds;
        }

        public override void OnUpdate()
        {
            if (left < 0) return;
            left -= Engine.Current.Clock.Delta;
            if (left <= 0) parent.AI.State = new InBed(parent);
        }

        public override string SaveToString() => "GTR!False!0";
    }

    /// <summary>The state in which the VIP lies in bed. Saved as "IB".</summary>
    sealed class InBed(VIPPersonController parent) : BaseState<VIPPersonController>(parent)
    {
        public override void OnEnter()
        {
            parent.StopMovement();
            parent.abortPath();
            parent.position = At(Spot.Bed);
            (parent.MoveWithRoom, parent.isSettled) = (true, true);
            parent.LookIll();
            parent.LieInSilk();
            parent.system.Bed?.Take(parent, isAway: false);
            parent.SetCloud(CloudsManager.CloudState.notActive, CloudsManager.MessageType.vipbed);
            if (!VisitingController.Visiting) NotificationCenter.Instance.VIPReachedBed.Invoke(new BaseNotificationEventArgs());
            parent.system.HasChanged();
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
        float left = delay;

        public override void OnEnter() => parent.LieInSilk();

        public override void OnUpdate()
        {
            left -= Engine.Current.Clock.Delta;
            if (left <= 0) parent.GoOn();
        }

        public override void OnExit() => parent.GetOutOfBed();
    }

    /// <summary>
    /// The state in which the VIP walks to the ward's lift on the way to an examination. The saved text, such as "GTE!Xray", names the
    /// examination room.
    /// </summary>
    sealed class GoToElevator(VIPPersonController parent, IDiagnosticRoom room) : Walking(parent, Spot.WardLift)
    {
        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.KeepBed();
            base.OnEnter();
        }

        protected override void Arrive() => parent.AI.State = new InLift(parent, Spot.WardLift, Spot.ClinicLift, () =>
        {
            if (parent.goHome || parent.queueID < 0) parent.ComeBack(); else parent.AI.State = new GoToDiagRoom(parent, room);
        }, $"GTE!{room.Tag}");

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => $"GTE!{room.Tag}";
    }

    /// <summary>The state in which the VIP takes the lift. It is saved as if the VIP were still walking to the lift.</summary>
    sealed class InLift(VIPPersonController parent, Spot from, Spot to, Action then, string saved) : BaseState<VIPPersonController>(parent)
    {
        const float StepSeconds = 0.6f, RideSeconds = 1;
        static readonly Vector3 cabin = new(0.95f, 0, 0);

        float passed;

        static Vector3 Ground(Spot spot) => new(At(spot).x, 0, At(spot).y);

        public override void OnEnter()
        {
            parent.Info.IsBeingDiagnosed = true;
            parent.StandStill();
            parent.anim?.FaceScreen(1, 1);
            parent.PlayWalkingAnimation();
        }

        public override void OnUpdate()
        {
            var before = passed;
            passed += Engine.Current.Clock.Delta;
            if (passed < StepSeconds) parent.Object.Position = Ground(from) + cabin * (passed / StepSeconds);
            else if (passed < StepSeconds + RideSeconds)
            {
                if (before >= StepSeconds) return;
                parent.position = At(to);
                parent.TeleportTo(Ground(to) + cabin);
                parent.anim?.FaceScreen(-1, -1);
            }
            else if (passed < 2 * StepSeconds + RideSeconds)
                parent.Object.Position = Ground(to) + cabin * (1 - (passed - StepSeconds - RideSeconds) / StepSeconds);
            else
            {
                parent.TeleportTo(At(to));
                then();
            }
        }

        public override void OnExit() => parent.Info.IsBeingDiagnosed = false;

        public override string SaveToString() => saved;
    }

    /// <summary>The state in which the VIP walks to the clinic's lift on the way back to the ward. Saved as "RTB!0!False".</summary>
    sealed class ReturnToBed(VIPPersonController parent) : Walking(parent, Spot.ClinicLift)
    {
        public override void OnEnter()
        {
            // The VIP may still be upstairs, for example if the examination was cancelled on the way to the lift.
            if (parent.IsUpstairs) parent.GoOn();
            else base.OnEnter();
        }

        protected override void Arrive() => parent.AI.State = new InLift(parent, Spot.ClinicLift, Spot.WardLift, parent.GoOn, SaveToString());

        public override string SaveToString() => "RTB!0!False";
    }

    /// <summary>
    /// The state in which the VIP walks to the helicopter, happy after a cure and angry otherwise. It isn't saved, because the VIP is no longer a
    /// patient.
    /// </summary>
    sealed class GoHome(VIPPersonController parent) : Walking(parent, Spot.Helicopter)
    {
        float joy = parent.leavesCured ? JoySeconds : 0;

        public override void OnEnter()
        {
            CharacterCreator.SetHospitalCloth(parent.Object);
            if (parent.anim is { } seen) (seen.Mood, seen.Ailment) = (parent.leavesCured ? Mood.Happy : Mood.Angry, Ailment.None);
            if (joy <= 0)
            {
                base.OnEnter();
                return;
            }
            parent.StopMovement();
            parent.abortPath();
            parent.Rejoice();
            parent.SetCloud(CloudsManager.CloudState.notActive, CloudsManager.MessageType.vipcured);
            if (BundleManager.IsParticlesInGameEnabled()) BaseGameState.Display.Sparkle(parent.Object.WorldPosition, isCure: true);
        }

        public override void OnUpdate()
        {
            if (joy <= 0) return;
            joy -= Engine.Current.Clock.Delta;
            if (joy <= 0) parent.WalkTo(At(Spot.Helicopter), PathType.GoHealingPath);
        }

        public override void Notify(int id, object? parameters)
        {
            if (joy <= 0) base.Notify(id, parameters);
        }

        protected override void Arrive() => parent.system.DepartVIP();
    }

    /// <summary>Whether the VIP is in the ward, and not in the clinic at the other end of the lift.</summary>
    bool IsUpstairs => position.y >= At(Spot.WardLift).y - 1;

    void LieInSilk()
    {
        if (system.BedObject is not { } bed) return;
        if (anim is not null) anim.Blanket = VipLooks.Silk;
        TeleportTo(bed.WorldPosition with { Y = 0 });
        SetAnimationDirection(isFront: true, isRight: true);
        LieDown();
    }

    void GetOutOfBed()
    {
        if (anim is not null) anim.Blanket = null;
        if (!Object.IsAlive()) return;
        TeleportTo(At(Spot.Bed));
        PlayStandIdleAnimation();
    }
}
