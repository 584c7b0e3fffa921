using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

// This part contains the states of a mother who is in her waiting room or in the labour room.
public sealed partial class MaternityPatientAI
{
    sealed class WaitingForSendToDiagnose(MaternityPatientAI parent) : RestingInBed(parent, WFSTD)
    {
        public override void OnEnter()
        {
            base.OnEnter();
            NotificationCenter.Instance.MotherReachedWaitingRoomNotif.Invoke(new BaseNotificationEventArgs());
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.SendToDiagnose)
                parent.SetState(new InDiagnoseQueue(parent, Mothers.CurrentBloodTestRoom?.Queue.NextQueueTime ?? 0));
            else base.Notify(id, parameters);
        }
    }

    /// <summary>
    /// The state of a mother in the queue for the blood test. Saved as "IDQ!WaitingRoomRose!1766552400000", for example. The number determines
    /// her place in the queue. It is usually the time at which she joined, in milliseconds since 1970.
    /// </summary>
    sealed class InDiagnoseQueue(MaternityPatientAI parent, long queuedAt) : RestingInBed(parent, IDQ)
    {
        public override void OnEnter()
        {
            base.OnEnter();
            Mothers.CurrentBloodTestRoom?.Queue.Add(parent, queuedAt);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.FirstInQueue) parent.SetState(new InDiagnose(parent), MaternityCoreLoopParametersHolder.BloodTestTime);
            else base.Notify(id, parameters);
        }

        public override string SaveToString() => $"{base.SaveToString()}!{queuedAt}";
    }

    /// <summary>The state of a mother whose blood is being tested. She stays in her own bed during the test.</summary>
    sealed class InDiagnose(MaternityPatientAI parent) : RestingInBed(parent, MaternityPatientStateTag.ID)
    {
        // After loading, the mother is put back at the front of the queue. In all other cases, she is already in it, and Add does nothing.
        public override void OnEnter()
        {
            base.OnEnter();
            Mothers.CurrentBloodTestRoom?.Queue.Add(parent, queuedAt: 0);
        }

        public override bool IsTimed => true;
        public override void OnTimeUp() => FinishTest();

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.BloodTestSpeedUp) FinishTest();
            else base.Notify(id, parameters);
        }

        void FinishTest()
        {
            parent.SetState(new InWaitingForDiagnoseResults(parent));
            Mothers.CurrentBloodTestRoom?.Queue.FinishTest(parent);
        }
    }

    sealed class InWaitingForDiagnoseResults(MaternityPatientAI parent) : RestingInBed(parent, WFDR)
    {
        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.CuresDelivered)
            {
                MaternityCoreLoopParametersHolder.RandomizeVitaminsForMaternityCharacterInfo(parent.Info);
                parent.SetState(new WaitingForCures(parent));
            }
            else base.Notify(id, parameters);
        }
    }

    sealed class WaitingForCures(MaternityPatientAI parent) : RestingInBed(parent, WFC)
    {
        // Until the mother gets her vitamins, badges show the player where to collect the missing ones.
        public override void OnEnter()
        {
            base.OnEnter();
            foreach (var (vitamin, amount) in parent.Info.RequiredCures)
                MedicineBadgeHintsController.Get().AddSingleMedNeededToHeal(vitamin.reference, amount, producedIn: null, machineExist: true);
        }

        public override void OnExit()
        {
            foreach (var (vitamin, amount) in parent.Info.RequiredCures)
                MedicineBadgeHintsController.Get().RemoveSingleMedicineNeededToHeal(vitamin.reference, amount, machineExist: true);
            base.OnExit();
        }

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.CuresDelivered)
            {
                parent.SetState(new WaitingForLabor(parent), parent.Info.MaxPreLabourTime);
                NotificationCenter.Instance.MotherVitaminazed.Invoke(new BaseNotificationEventArgs());
            }
            else base.Notify(id, parameters);
        }
    }

    /// <summary>The state of a mother who is exercising before the birth. She stretches, does yoga and uses a ball, each for a third of the time.</summary>
    sealed class WaitingForLabor(MaternityPatientAI parent) : BaseState<MaternityPatientAI>(parent), IMotherState
    {
        static readonly (string Motion, SpotTypes Spot)[] exercises =
            [(AnimHash.Mother_Stretch, SpotTypes.StretchSpot), (AnimHash.Mother_Yoga, SpotTypes.YogaSpot),
                (AnimHash.Mother_ExcerciseWithBall, SpotTypes.BallSpot)];

        int currentExercise = -1;

        public MaternityPatientStateTag Tag => WFL;
        public RotatableObject Room => parent.waitingRoom;
        public bool IsTimed => true;
        public void OnTimeUp() => parent.SetState(new ReadyForLabor(parent));

        /// <summary>The index of the exercise that the mother should be doing now. It depends on the remaining time.</summary>
        int DueExercise =>
            parent.Info.MaxPreLabourTime is > 0 and var totalSeconds
            ? Math.Clamp((int)((1 - parent.TimeLeft / totalSeconds) * exercises.Length), 0, exercises.Length - 1) : 0;

        public override void OnEnter() => StartExercise();

        public override void OnUpdate()
        {
            if (DueExercise != currentExercise) StartExercise();
        }

        void StartExercise()
        {
            currentExercise = DueExercise;
            parent.waitingRoom.SetupBed(BedState.Opened);
            parent.Dress(blanket: null);
            parent.TeleportTo(parent.waitingRoom.GetTileOf(exercises[currentExercise].Spot));
            parent.SetAnimationDirection(isFront: true, parent.waitingRoom.actualRotation is Rotation.North or Rotation.South);
            parent.Play(exercises[currentExercise].Motion);
            parent.waitingRoom.ShowYogaMat(exercises[currentExercise].Spot == SpotTypes.YogaSpot);
        }

        public override void Notify(int id, object? parameters)
        {
            switch ((StateNotifications)id)
            {
                case StateNotifications.OfficeMoved or StateNotifications.OfficeAnchored: StartExercise(); break;
                case StateNotifications.SpeedUpWaitingForLabour:
                    // The player has skipped the exercises, so they end even if there is no working labour room to go to. In that case, the
                    // mother waits in bed.
                    if (!parent.SendToLabor()) parent.SetState(new ReadyForLabor(parent));
                    break;
            }
        }

        public override void OnExit()
        {
            parent.waitingRoom.ShowYogaMat(isVisible: false);
            parent.GetUp();
        }

        public override string SaveToString() => parent.SaveState(this);
    }

    sealed class ReadyForLabor(MaternityPatientAI parent) : RestingInBed(parent, RFL, AnimHash.Mother_ReadyForLabour)
    {
        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.SendToLabor) parent.SendToLabor();
            else base.Notify(id, parameters);
        }
    }

    abstract class InLabourRoom(MaternityPatientAI parent, MaternityLabourRoom room, MaternityPatientStateTag tag, string motion)
        : BaseState<MaternityPatientAI>(parent), IMotherState
    {
        public MaternityPatientStateTag Tag => tag;
        public RotatableObject Room => room;
        public virtual bool IsTimed => false;
        public virtual void OnTimeUp() { }

        public override void OnEnter() => LieInLabourBed();

        void LieInLabourBed()
        {
            parent.position = room.GetMachinePosition();
            room.UpdateAppearance(isOccupied: true, isGivingBirth: IsTimed);
            parent.LieDownInBed(room, room.Bed, motion);
        }

        public override void Notify(int id, object? parameters)
        {
            if (id is (int)StateNotifications.OfficeMoved or (int)StateNotifications.OfficeAnchored) LieInLabourBed();
        }

        public override void OnExit()
        {
            room.UpdateAppearance(isOccupied: false);
            parent.GetUp();
        }

        public override string SaveToString() => parent.SaveState(this);
    }

    sealed class InLabor(MaternityPatientAI parent, MaternityLabourRoom room) : InLabourRoom(parent, room, IL, AnimHash.Mother_ReadyForLabour)
    {
        readonly MaternityLabourRoom room = room;

        public override bool IsTimed => true;
        public override void OnTimeUp() => parent.SetState(new LaborFinished(parent, room));

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.SpeedUpLabor) parent.CollectChild(room);
            else base.Notify(id, parameters);
        }
    }

    /// <summary>
    /// The state of a mother whose baby is waiting to be greeted. The tag of the labour room is saved twice, as in
    /// "LF!LabourRoomRose!LabourRoomRose".
    /// </summary>
    sealed class LaborFinished(MaternityPatientAI parent, MaternityLabourRoom room) : InLabourRoom(parent, room, LF, AnimHash.Mother_RestingWithBaby)
    {
        readonly MaternityLabourRoom room = room;

        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.OnChildCollect) parent.CollectChild(room);
            else base.Notify(id, parameters);
        }

        public override string SaveToString() => $"{base.SaveToString()}!{room.Tag}";
    }

    sealed class Bonding(MaternityPatientAI parent) : RestingInBed(parent, B, AnimHash.Mother_RestingWithBaby)
    {
        public override bool IsTimed => true;
        public override void OnTimeUp() => parent.SetState(new WaitingForCollectReward(parent));

        SceneObject? heartParticles;

        public override void OnEnter()
        {
            base.OnEnter();
            heartParticles = new SceneObject("love", parent.Object) { Position = new System.Numerics.Vector3(0, 1, 0.3f) };
            heartParticles.Add(new Platform.World.Particles(MaternityEffects.BondingHearts));
        }

        public override void OnExit()
        {
            heartParticles?.Destroy();
            base.OnExit();
        }

        public override void Notify(int id, object? parameters)
        {
            base.Notify(id, parameters);
            parent.HandleBondingNotification(id);
        }
    }

    sealed class WaitingForCollectReward(MaternityPatientAI parent) : RestingInBed(parent, WFCR, AnimHash.Mother_RestingWithBaby)
    {
        public override void Notify(int id, object? parameters)
        {
            if (id == (int)StateNotifications.CollectRewardForLabor) parent.GoHome();
            else base.Notify(id, parameters);
        }
    }

    // From one state to the next ------------------------------------------------------------------------------------------

    /// <summary>
    /// Sends the mother to the labour room. Called when she is ready and the player sends her there, or when the player skips her exercises. The
    /// player receives the experience points for the stage that she has completed.
    /// </summary>
    /// <returns>False if there is no working labour room.</returns>
    bool SendToLabor()
    {
        if (waitingRoom.GetLabourRoom() is not { state: RotatableObject.State.working } room) return false;
        var points = Info.GetExpForStage(MaternityCharacterInfo.Stage.WaitingForLabor);
        SetState(new GoToLaborRoom(this, room), Info.MaxLabourTime);
        GiveExperience(points, EconomySource.MaternityReadyForLabor);
        return true;
    }

    /// <summary>Creates the baby, shows it to the player, and sends the mother back to her bed with it.</summary>
    void CollectChild(MaternityLabourRoom room)
    {
        var points = Info.GetExpForStage(MaternityCharacterInfo.Stage.InLabor);
        Baby = MaternityAISpawner.SpawnBaby(this);
        MotherPictures.Prepare(this);
        SetState(new ReturnToWaitingRoom(this), Info.MaxHealingAndBondingTime);
        GiveExperience(points, EconomySource.MaternityLabourEnded);
        Mothers.Current.NewbornGreeter.Enqueue(this, room);
    }

    /// <summary>
    /// Puts the mother back into her own bed, where she waits to be sent to a labour room again. Called when the labour room has been removed.
    /// </summary>
    internal void ReturnFromLabourRoom() => SetState(new ReadyForLabor(this));

    void HandleBondingNotification(int id)
    {
        if (id == (int)StateNotifications.CollectRewardForLabor) GoHome();
        else if (id == (int)StateNotifications.SpeedUpRewardForLabor) SetState(new WaitingForCollectReward(this));
    }

    void GoHome()
    {
        MaternityGameState.Get().maternityPatientsCount.AddPatientsCuredBed(1);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.BedPatientHealed);
        var secondsUntilNextMother = MaternityCoreLoopParametersHolder.GetNextMotherSpawnDuration();
        SetState(new GoingOut(this, secondsUntilNextMother), secondsUntilNextMother);
    }

    internal void GiveExperience(int amount, EconomySource source) =>
        Game.Instance.gameState()
        .Give(new Gift(ResourceType.Exp, amount) { MapPosition = Object.WorldPosition + new System.Numerics.Vector3(0, 0.75f, 0) }, source);
}
