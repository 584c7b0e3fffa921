using System.Globalization;
using System.Numerics;

namespace Wendmoor.Wards;

// The states of a bed patient on the way from the ambulance to the bed, in bed, and on the way home.
public sealed partial class HospitalPatientAI
{
    Vector2i TileBesideBed => destRoom.ReacquireTakenSpot(spotID);

    /// <summary>The state of a patient who climbs out of the ambulance. Saved as "GTCR".</summary>
    sealed class GoToChangeRoom(HospitalPatientAI parent) : BaseState<HospitalPatientAI>(parent)
    {
        const float ClimbOutSeconds = 1.4f, StepHeight = 0.35f;

        // The patient starts on the step of the ambulance. If the ambulance isn't at the door, for example after loading, the patient starts on the ground.
        readonly Vector3 startPosition = AllFeatures.Get<Ward>().Ambulance is { IsWaitingIn: true } ambulance
            ? ambulance.DoorPosition with { Y = StepHeight } : new Vector3(parent.position.x, 0, parent.position.y);
        float elapsed;

        public override void OnEnter()
        {
            parent.SetSpeechBubble(CloudsManager.CloudState.disabled);
            parent.CheckAnimationDirection(startPosition, parent.Object.Position);
            parent.ApplyDirection();
            parent.TeleportTo(startPosition);
        }

        public override void OnUpdate()
        {
            elapsed += Engine.Current.Clock.Delta;
            var t = Math.Clamp(elapsed / ClimbOutSeconds, 0, 1);
            var ground = new Vector3(parent.position.x, 0, parent.position.y);
            parent.Object.Position = Vector3.Lerp(startPosition, ground, t) with { Y = startPosition.Y * MathF.Max(0, 1 - 2 * t) };
            if (t >= 1) parent.AI.State = new GoToRoom(parent);
        }

        public override string SaveToString() => "GTCR";
    }

    /// <summary>The state of a patient on the way to the bed. Saved as "GTR!" and the number of the bed.</summary>
    sealed class GoToRoom(HospitalPatientAI parent) : WalkingToRoomState<HospitalPatientAI>(parent)
    {
        protected override Vector2i DestinationTile => parent.TileBesideBed;

        public override void OnEnter()
        {
            base.OnEnter();
            parent.SetSpeechBubble(CloudsManager.CloudState.disabled);
        }

        protected override void OnArrived() => parent.AI.State = new InBed(parent);

        public override string SaveToString() => string.Create(CultureInfo.InvariantCulture, $"GTR!{parent.spotID}");
    }

    /// <summary>The state of a patient who is lying in bed. Saved as "IB".</summary>
    sealed class InBed(HospitalPatientAI parent) : BaseState<HospitalPatientAI>(parent)
    {
        public override void OnEnter()
        {
            parent.StopMovement();
            parent.abortPath();
            parent.position = parent.TileBesideBed;
            parent.MoveWithRoom = true;
            parent.destRoom.CoverBed(parent);
            parent.LayInBed();
            parent.RefreshPlagueStatus();
            NotificationCenter.Instance.PatientReachedBed.Invoke(new PatientReachedBedEventArgs(parent.Info.RequiresDiagnosis, parent.Info.HasBacteria));
        }

        // When the player has moved the room, the patient must lie down in the bed again.
        public override void Notify(int id, object? parameters)
        {
            if (id != (int)StateNotifications.OfficeMoved) return;
            parent.position = parent.TileBesideBed;
            parent.LayInBed();
        }

        public override void OnExit()
        {
            parent.MoveWithRoom = false;
            parent.GetOutOfBed();
        }

        public override string SaveToString() => "IB";
    }

    /// <summary>
    /// The state of a patient who no longer belongs to the ward but is still in bed. Cured patients stay until the medicines have worked, and
    /// others leave almost at once. This state isn't saved.
    /// </summary>
    sealed class GettingUp(HospitalPatientAI parent, bool isCured, float delay, HospitalBed bed) : BaseState<HospitalPatientAI>(parent)
    {
        float timeLeft = delay;

        public override void OnEnter() => parent.LayInBed();

        public override void OnUpdate()
        {
            timeLeft -= Engine.Current.Clock.Delta;
            if (timeLeft <= 0) parent.AI.State = new GoHome(parent, isCured);
        }

        // If the player picks up this patient's room, the patient leaves immediately. Patients are also notified about other rooms, which are ignored here.
        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OfficeUnAnchored && !parent.destRoom.Anchored) parent.AI.State = new GoHome(parent, isCured);
        }

        public override void OnExit()
        {
            parent.GetOutOfBed();
            if (bed.Patient is null) bed.SetModelState(isCured ? Art.BedState.Made : Art.BedState.Rumpled);
        }
    }

    /// <summary>The state of a patient who goes home through the door and along the street, in their own clothes.</summary>
    sealed class GoHome(HospitalPatientAI parent, bool isWell) : LeavingState<HospitalPatientAI>(parent, shouldCheer: isWell)
    {
        readonly bool isCured = isWell;

        public override void OnEnter()
        {
            CharacterCreator.SetHospitalCloth(parent.Object);
            if (isCured) parent.speed = 1.3f;
            base.OnEnter();
            parent.SetSpeechBubble(isCured ? CloudsManager.CloudState.notActive : CloudsManager.CloudState.disabled, CloudsManager.MessageType.cured);
        }

        public override string SaveToString() => "GH";
    }

    void LayInBed()
    {
        if (anim is not null) anim.BlanketColour = MyBed.Model?.Blanket;
        LayInBed(destRoom, MyBed.Model.IsAlive() ? MyBed.Model.Object : null);
    }

    void GetOutOfBed()
    {
        if (anim is not null) anim.BlanketColour = null;
        if (!Object.IsAlive()) return;
        Object.Active = true;
        if (destRoom.IsAlive()) TeleportTo(TileBesideBed);
        PlayStandIdleAnimation();
    }
}
