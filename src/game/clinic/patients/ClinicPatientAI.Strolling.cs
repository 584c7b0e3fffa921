using System.Numerics;

namespace Wendmoor.Clinics;

// This part of the class covers what patients do if there is no seat for them outside the doctor's room, such as looking around, using
// decorations and talking to others.
public sealed partial class ClinicPatientAI
{
    enum AIWanderingMode { Default = 0, Walking = 1, CanTalk = 2, Talk = 3 }

    /// <summary>The state of a patient who strolls about while waiting for the doctor. Saved as "WAS".</summary>
    sealed class WanderingAroundState(ClinicPatientAI parent, bool loadFromSave) : BaseState<ClinicPatientAI>(parent)
    {
        const float CheerSeconds = 3, MinTalkDistance = 0.75f, MaxTalkDistance = 1.1f;

        AIWanderingMode wanderingMode;
        bool isFinishedPath, hasFirstFinishedPath, unAnchored;
        double timeWait;
        Decoration? currentDecoration;
        Vector2i entrenceDecorationSpot;
        int currentDecorationSpot = -1;
        ClinicPatientAI? otherPatient;
        Routine? cheerRoutine;

        static HospitalAreasMapController Map => HospitalAreasMapController.HospitalMap!;
        static float GetRandomFraction() => BaseGameState.RandomFloat(0, 1);

        public override void OnEnter()
        {
            // An object may have been placed on the patient's saved tile. The patient then continues in the hall.
            if (loadFromSave && !Map.Ground.CanBePassed(parent.position.x, parent.position.y, PathType.GoWanderingPath))
                parent.TeleportTo(PeoplePlaces.Read().inTheHall);
            parent.Info.HideClinicSicknessCloud();
            if (!TryWalkToWaitingSpot()) isFinishedPath = true;
            timeWait = Now + BaseGameState.RandomNumber(6, 14);
            AllowRemarkAboutArea();
        }

        void AllowRemarkAboutArea() =>
            parent.AllowSpeechBubble(Map.GetAreaTypeFromPosition(parent.position) == HospitalArea.Patio ? CloudsManager.MessageType.patio
                : CloudsManager.MessageType.wandering);

        bool TryWalkToWaitingSpot()
        {
            if (Map.GetWaitingSpot(parent.position, withPatio: true) is var tile && tile == Vector2i.zero) return false;
            isFinishedPath = false;
            parent.WalkTo(tile, PathType.GoWanderingPath);
            return true;
        }

        public override void OnUpdate()
        {
            if (unAnchored || cheerRoutine is not null) return;
            if (Now > timeWait && isFinishedPath) StartNextActivity();
            else if (wanderingMode == AIWanderingMode.CanTalk && hasFirstFinishedPath && otherPatient is null) FindConversationPartner();
        }

        void StartNextActivity()
        {
            if (wanderingMode == AIWanderingMode.Talk) wanderingMode = AIWanderingMode.Default;
            FreeOtherPatient();
            FreeDecoraton();
            AllowRemarkAboutArea();
            if (GetRandomFraction() >= 0.55f)
            {
                if (!TryWalkToWaitingSpot()) timeWait += BaseGameState.RandomNumber(2, 4);
                return;
            }
            currentDecoration = Map.GetAvailableDecoration(out entrenceDecorationSpot, out _);
            if (currentDecoration is null)
            {
                timeWait += BaseGameState.RandomNumber(8, 16);
                return;
            }
            isFinishedPath = false;
            currentDecoration.isPatientUsing = true;
            parent.WalkTo(entrenceDecorationSpot, PathType.GoWanderingPath);
        }

        public override void Notify(int id, object? parameters)
        {
            switch ((StateNotifications)id)
            {
                case StateNotifications.FinishedMoving:
                    ActionWhenFinishedMoving();
                    break;
                case StateNotifications.OfficeReadyToWalkIn:
                    parent.AI.State = new WalkingIntoDoctorRoomState(parent);
                    break;
                case StateNotifications.OfficeUnAnchored:
                    StopCheering();
                    parent.StandStill();
                    unAnchored = true;
                    break;
                case StateNotifications.OfficeAnchored:
                    ResumeStrolling();
                    break;
                case StateNotifications.DoctorRoomUnpacked when currentDecoration is null:
                    parent.StandStill();
                    parent.SetRandomHurrayAnimation();
                    StopCheering();
                    cheerRoutine = Routines.RunAfter(CheerSeconds, () => { if (parent.IsAlive()) ResumeStrolling(); });
                    break;
            }
        }

        void ResumeStrolling()
        {
            StopCheering();
            parent.walkingStateManager.State = null;
            parent.AI.State = new WanderingAroundState(parent, loadFromSave: false);
        }

        void StopCheering()
        {
            cheerRoutine?.Stop();
            cheerRoutine = null;
        }

        public override void OnExit()
        {
            StopCheering();
            wanderingMode = AIWanderingMode.Default;
            FreeDecoraton();
            FreeOtherPatient();
        }

        public override string SaveToString() => "WAS";

        // Decorations -----------------------------------------------------------------------------------------------------

        void ActionWhenFinishedMoving()
        {
            var randomFraction = GetRandomFraction();
            parent.Play(AnimHash.Stand_Idle);
            hasFirstFinishedPath = true;
            if (!currentDecoration.IsAlive() || !currentDecoration.isPatientUsing)
            {
                parent.PlayIdleAnimation(randomFraction);
                AllowRemarkAboutArea();
            }
            else if (parent.position == entrenceDecorationSpot) UseDecoration(currentDecoration);
            wanderingMode = randomFraction > 0.70f ? AIWanderingMode.CanTalk : AIWanderingMode.Default;
            timeWait = Now + BaseGameState.RandomNumber(3, 7);
            isFinishedPath = true;
        }

        void UseDecoration(Decoration decoration)
        {
            if (decoration.isSpot)
            {
                parent.AlignWithSeat(decoration.spotRotation);
                currentDecorationSpot = decoration.GetSpot(out var seat);
                parent.TeleportTo(seat);
            }
            else
            {
                parent.CheckAnimationDirection(ToPosition(parent.position), ToPosition(decoration.position));
                parent.ApplyDirection();
            }
            parent.Play(decoration.interactionType switch
            {
                DecorationInteractionType.Siting => AnimHash.Sit_Idle,
                DecorationInteractionType.Drinking => AnimHash.Stand_Drink,
                _ => AnimHash.Stand_Idle,
            });
            parent.AllowSpeechBubble(CloudsManager.MessageType.decoration);
        }

        static Vector3 ToPosition(Vector2i tile) => new(tile.x, 0, tile.y);

        void FreeDecoraton()
        {
            if (currentDecoration is not { } decoration) return;
            currentDecoration = null;
            if (currentDecorationSpot >= 0)
            {
                decoration.FreeSpot(currentDecorationSpot);
                parent.TeleportTo(entrenceDecorationSpot);
            }
            currentDecorationSpot = -1;
            decoration.isPatientUsing = false;
            parent.Play(AnimHash.Stand_Idle);
        }

        // Talking to other patients ---------------------------------------------------------------------------------------

        void FindConversationPartner()
        {
            var position = parent.Object.Position;
            foreach (var person in patients)
            {
                if (person is not ClinicPatientAI { AI.State: WanderingAroundState { wanderingMode: not AIWanderingMode.Talk } other } candidate
                    || candidate == parent)
                    continue;
                var (x, z) = (candidate.Object.Position.X - position.X, candidate.Object.Position.Z - position.Z);
                if (x * x + z * z is var squaredDistance
                    && (squaredDistance <= MinTalkDistance * MinTalkDistance || squaredDistance >= MaxTalkDistance * MaxTalkDistance)) continue;
                if (Map.IsPosInsideClinic(candidate.position) != Map.IsPosInsideClinic(parent.position)) continue;
                otherPatient = candidate;
                if (other.currentDecoration is not null) continue;
                var endTime = Now + BaseGameState.RandomNumber(6, 14) * 0.5f;
                TalkTo(candidate, endTime);
                other.TalkTo(parent, endTime);
                return;
            }
        }

        void TalkTo(ClinicPatientAI other, double endTime)
        {
            parent.StandStill();
            FreeDecoraton();
            wanderingMode = AIWanderingMode.Talk;
            isFinishedPath = true;
            timeWait = endTime;
            parent.Play(AnimHash.Stand_Talk);
            parent.CheckAnimationDirection(ToPosition(parent.position), ToPosition(other.position));
            parent.ApplyDirection();
        }

        void FreeOtherPatient()
        {
            if (otherPatient is { AI.State: WanderingAroundState other }) other.wanderingMode = AIWanderingMode.Default;
            otherPatient = null;
        }
    }
}
