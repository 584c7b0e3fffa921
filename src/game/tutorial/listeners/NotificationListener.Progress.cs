using System.Numerics;
using Wendmoor.Epidemic;
using Wendmoor.Garden;
using Wendmoor.Kids;
using Wendmoor.TutorialSystem;
using static Wendmoor.Map.RotatableObject;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for levels, experience, objects on the map, and screens that open and close.
public sealed partial class NotificationListener
{
    // Levels --------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// When the player reaches a level that has a step of its own, jumps to this step, unless the current lesson has to end first. This listener
    /// stays active for all further levels.
    /// </summary>
    public void SubscribeLevelUpNotification() => Listen(Events.LevelUp, args =>
    {
        TutorialProgressChecker.GetInstance().MatchTutorialStepToLevel(args.newLevel);
        // Remove the dust sheet from the first probe tables. The lesson about it is over by now, or won't take place because the tutorial is switched off.
        if (args.newLevel > (TutorialStatus.ShowTutorials ? 2 : 1) && FindPlacedObject(CoverController.ObjectTag) is CoverController cover) cover.RemoveCover();
        if (args.newLevel == 7) Ui.BlinkFriendsButton(isBlinking: false);
        if (args.newLevel == 6) TutorialStatus.IsArrowAnimationNeededForWhiteElixir = true;
        if (args.newLevel == 3 && CurrentTag is StepTag.elixir_deliver_again or StepTag.doctor_speed_up_again or StepTag.doctor_reward_again)
            Chain.SetStep(StepTag.follow_ambulance);
    }, isPermanent: true);

    /// <summary>Skips some steps if the player has gained enough experience without them.</summary>
    public void SubscribeHardSkips() =>
        Listen(Events.ExpAmountChanged, static args => TutorialProgressChecker.CheckHardSkipOnExp(args.level, args.expOnLevel), isPermanent: true);

    public void SubscribeLevelReachedAndClosedNotification(int requiredLevel)
    {
        Ui.StopBlinking();
        Ui.InGameCloud.Hide(forceHide: false);
        Ui.StopShowCoroutines();
        Listen(Events.LevelReachedAndClosed, static _ => ConfirmConditionAndShow(), args => args.level == requiredLevel);
        if (Game.Instance.gameState().GetHospitalLevel() < requiredLevel || IsCelebrating) return;
        Log.Info($"Level: {requiredLevel} already reached before this step. Invoking levelreachedandclosed");
        Unsubscribe(nameof(SubscribeLevelReachedAndClosedNotification));
        ConfirmConditionAndShow();
    }

    static bool IsCelebrating => GameState.Get().IsCelebrationDue || UIController.getHospital?.FindPopup<LevelUpPopUpController>() is { IsVisible: true };

    // Experience ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Waits until the player has as much experience as the script requires for the step. If the player has already done what the step asks for,
    /// the step is skipped.
    /// </summary>
    [WaitsFor(ExpAmountChanged)]
    public void SubscribeExpAmountChangedNotification()
    {
        var player = Game.Instance.gameState();
        // These steps don't appear immediately, but wait until the player gains experience again.
        var mustWaitForEvent = CurrentTag is StepTag.wise_1 or StepTag.vip_flyby_emma_1 or StepTag.bacteria_newspaper;
        if (!mustWaitForEvent && IsReached(player.GetHospitalLevel(), player.GetExperienceAmount())) Show();
        else Listen(Events.ExpAmountChanged, _ => Show(), static args => IsReached(args.level, args.expOnLevel));

        static bool IsReached(int level, int points) =>
            Chain.GetCurrentStepData() is var step && (level > step.Level || level == step.Level && points >= step.Points);

        static void Show()
        {
            // In the meantime, the player may have done what the step asks for without any help.
            if (Chain.GetCurrentStepData().IsDone()) Advance(); else ConfirmConditionAndShow();
        }
    }

    // Objects on the map --------------------------------------------------------------------------------------------------

    /// <summary>Skips a step about an object if the player already has it.</summary>
    [WaitsFor(ObjectDoesNotExistOnLevel)]
    public void SubscribeObjectExistOnLeveldNotification()
    {
        var isDone = Chain.FindObjectForStep() is { } placedObject && CurrentTag switch
        {
            StepTag.syrup_lab_build or StepTag.yellow_doc_build or StepTag.green_doc_build or StepTag.diagnose_xray_build =>
                placedObject.state is State.working or State.waitingForUser,
            StepTag.syrup_lab_unpack or StepTag.yellow_doc_unpack or StepTag.green_doc_unpack or StepTag.diagnose_xray_unpack =>
            placedObject.state == State.working,
            _ => true,
        };
        if (isDone) Advance(); else ConfirmConditionAndShow();
    }

    [Until(PatioDecorationsAdded)]
    public void SubscribePatioDecorationsAdded()
    {
        const int RequiredDecorations = 4;
        if (Map.allDecorationsOnMap.Count >= RequiredDecorations)
        {
            Advance();
            return;
        }
        Ui.BlinkDrawerButton(isBlinking: true);
        Listen(Events.PatioDecorationsAdded, _ =>
        {
            Ui.BlinkDrawerButton(isBlinking: false);
            Advance();
        }, static _ => Map.allDecorationsOnMap.Count >= RequiredDecorations);
    }

    /// <summary>
    /// Waits until the player has sent a patient to the X-ray machine. The button for this is on the patient's card, so the hand points at the
    /// patient in case the player closes the card. If the queue is full, the step is skipped, because the player would have to buy another place.
    /// </summary>
    [Until(PatientSentToXRay)]
    public void SubscribePatientSentToXRay()
    {
        if (FindBed(TargetType.PatientDiagnosis) is { ExaminationQueue.IsFull: true })
        {
            Advance();
            return;
        }
        Listen(Events.PatientSentToXRay, Advance);
        StartRoutine(KeepPointingAtPatient());

        static IEnumerator<float> KeepPointingAtPatient()
        {
            SceneObject? lastPatient = null;
            while (true)
            {
                var patient = PatientToDiagnose;
                if (patient is null) Ui.HideIndicator(); else if (patient != lastPatient) PointAt(patient, isPatient: true);
                lastPatient = patient;
                yield return Routines.Seconds(1);
            }
        }
    }

    /// <summary>
    /// Skips the rest of the lesson about the X-ray machine as soon as the player sends a patient there, or cures a patient who has already been
    /// examined.
    /// </summary>
    public void SubscribeKnowsXRay()
    {
        Listen(Events.PatientSentToXRay, static _ => SkipXRayLesson(), isPermanent: true);
        Listen(Events.PatientCuredInPatientCard, static _ => SkipXRayLesson(),
            static args => args.patient is BedPatientAI { Info: { DisaseDiagnoseType: not DiseaseType.None, RequiresDiagnosis: false } },
            isPermanent: true, name: "cured after all");

        static void SkipXRayLesson()
        {
            var lastStepIndex = Chain.GetStepId(StepTag.positive_energy_text);
            if (Chain.CurrentTutorialStepIndex >= Chain.GetStepId(StepTag.diagnose_spawn) && Chain.CurrentTutorialStepIndex <= lastStepIndex)
                Chain.SetStep(Chain.TutorialStepsList[lastStepIndex + 1].StepTag);
        }
    }

    /// <summary>
    /// Waits until the player has planted something, and makes sure that they have enough coins for the first seed. If something is already
    /// growing, the tutorial continues immediately.
    /// </summary>
    [Until(FirstPlantPlanted)]
    public void SubscribeFirstPlantPlanted()
    {
        if (Map.GetBuilding<Plantation>() is { } garden && garden.OpenPatches.Any(static patch => patch.PatchState != EPatchState.empty))
        {
            Advance();
            return;
        }
        GiveMissingCoins(new MedicineRef(MedicineType.BasePlant, 0).Entry is BasePlantInfo aloe ? aloe.Price : 0);
        Listen(Events.FirstPlantPlanted, Advance);
    }

    [WaitsFor(ExpandConditions)] public void SubscribeExpandConditionsNotification() => ConfirmConditionAndShow();

    // Children ------------------------------------------------------------------------------------------------------------

    [Until(KidsUIOpen)] public void SubscribeKidsUIOpenNotification() => Listen(Events.KidsUIOpen, Advance);
    [Until(KidsUIClosed)] public void SubscribeKidsUIClosedNotification() => Listen(Events.KidsUIClosed, Advance);
    [WaitsFor(KidPatientSpawned)] public void SubscribeKidPatientSpawnedNotification() => ConfirmConditionAndShow();
    [Until(KidArrivedToKidsRoom)] public void SubscribeKidArrivedToKidsRoomNotification() => Advance();

    [WaitsFor(KidsRoomUnlocked)]
    public void SubscribeKidsRoomUnlockedNotification()
    {
        // If the playground is already open for children, the event was raised earlier.
        if (Playground.Current is { } playground && playground.CanGetKids()) ConfirmConditionAndShow();
        else Listen(Events.KidsRoomUnlocked, ConfirmConditionAndShow);
    }

    // Events of later features --------------------------------------------------------------------------------------------

    static readonly Vector3 BubbleBoyPosition = new(21, 0, 35.5f);

    static bool HasOutbreak => Map.GetBuilding<EpidemyObjectController>() is { IsOpened: true, Epidemy.Outbreak: true };

    [Until(EpidemyClicked)]
    public void SubscribeEpidemyClicked()
    {
        Listen(Events.EpidemyClicked, Advance);
        if (CurrentTag == StepTag.epidemy_starting) StartRoutine(WatchOutbreak());

        // Ends the step if the outbreak ends, because there is then nothing left for the player to do.
        static IEnumerator<float> WatchOutbreak()
        {
            while (HasOutbreak) yield return Routines.Seconds(1);
            Advance();
        }
    }

    [WaitsFor(EpidemyStarting)]
    public void SubscribeEpidemyStarting()
    {
        if (HasOutbreak) ConfirmConditionAndShow(); else Listen(Events.EpidemyStarting, ConfirmConditionAndShow);
    }

    [WaitsFor(EpidemyCenterBuilt)] public void SubscribeEpidemyCenterBuilt() => Listen(Events.EpidemyCenterBuilt, ConfirmConditionAndShow);
    [WaitsFor(TreasureCollected)] public void SubscribeTreasureCollected() => Listen(Events.TreasureCollected, ConfirmConditionAndShow);
    [Until(TreasureClicked)] public void SubscribeTreasureClicked() => Listen(Events.TreasureClicked, Advance);
    [WaitsFor(BubbleBoyAvailable)] public void SubscribeBubbleBoyAvailable() => Listen(Events.BubbleBoyAvailable, ConfirmConditionAndShow);

    [Until(BubbleBoyClicked)]
    public void SubscribeBubbleBoyClicked()
    {
        Bubbles.BubbleBoyFeature.House?.Open();
        Listen(Events.BubbleBoyClicked, static () =>
        {
            Ui.StopShowCoroutines();
            Advance();
        });
        PointAt(BubbleBoyPosition);
    }

    // Screens -------------------------------------------------------------------------------------------------------------

    [WaitsFor(OpenWelcomePopUp)] public void SubscribeOpenWelcomePopUp() => ConfirmConditionAndShow();

    /// <summary>Waits until the player has closed the welcome popup, unless it won't appear any more.</summary>
    [Until(CloseWelcomePopUp)]
    public void SubscribeCloseWelcomePopUp()
    {
        if (!WelcomePopupController.IsPending || Game.Instance.gameState().GetHospitalLevel() > 1) Advance(); else Listen(Events.CloseWelcomePopUp, Advance);
    }

    [Until(FullscreenTutHidden)] public void SubscribeFullscreenTutHiddenNotification() => Listen(Events.FullscreenTutHidden, Advance);

    static bool IsQuestPopupOpen => UIController.getHospital?.FindPopup<Daily.DailyQuestAndDailyRewardUITabController>() is { IsVisible: true };

    [Until(ReputationOpened)]
    public void SubscribeReputationOpened() => Listen(Events.ReputationOpened, Advance);

    [Until(DailyQuestPopUpOpen)]
    public void SubscribeDailyQuestPopUpOpen()
    {
        if (IsQuestPopupOpen) Advance(); else Listen(Events.DailyQuestPopUpOpen, Advance);
    }

    [WaitsFor(ShowDailyQuestAnimation)] public void SubscribeShowDailyQuestAnimation() => ConfirmConditionAndShow();

    [Until(DailyQuestPopUpClosed)]
    public void SubscribeDailyQuestPopUpClosed()
    {
        if (!IsQuestPopupOpen)
        {
            Advance();
            return;
        }
        Listen(Events.DailyQuestPopUpClosed, Close);
        Listen(Events.DailyQuestCardFlipped, Close, name: nameof(Events.DailyQuestCardFlipped));

        void Close()
        {
            Unsubscribe(nameof(SubscribeDailyQuestPopUpClosed));
            Unsubscribe(nameof(Events.DailyQuestCardFlipped));
            Advance();
        }
    }

    [WaitsFor(LevelGoalsActive)] public void SubscribeLevelGoalsActive() => ConfirmConditionAndShow();

    [WaitsFor(MicroscopeShow)]
    public void SubscribeMicroscopeShow()
    {
        Ui.tutorialMicroscope.ShowMicroscope();
        ConfirmConditionAndShow();
    }

    [Until(MicroscopeGoodBacteriaAdded)] public void SubscribeMicroscopeGoodBacteriaAdded() => Listen(Events.MicroscopeGoodBacteriaAdded, Advance);
    [Until(MicroscopeClosed)] public void SubscribeMicroscopeClosed() => Listen(Events.MicroscopeClosed, Advance);
    [Until(OliviaLetterClosed)] public void SubscribeOliviaLetterClosed() => Listen(Events.OliviaLetterClosed, Advance);
    [Until(ObjectivePanelOpened)] public void SubscribeObjectivePanelOpened() => Listen(Events.ObjectivePanelOpened, Advance);

    [Until(ObjectivePanelClosed)]
    public void SubscribeObjectivePanelClosed()
    {
        Listen(Events.ObjectivePanelClosed, Advance);
        if (Hub.ObjectivesPanel is { IsSlidIn: false } goals) goals.SlideIn(delay: 0);
    }

    [Until(MailBoxPopupClosed)] public void SubscribeMailBoxPopupClosed() => Listen(Events.MailBoxClosed, Advance);

    [Until(BoosterPopupClosed)]
    public void SubscribeBoosterPopupClosed() => Listen(Events.BoosterPopupClosed, static () =>
    {
        Ui.InGameCloud.Hide(forceHide: false);
        Ui.StopShowCoroutines();
    });
}
