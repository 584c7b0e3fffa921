using System.Numerics;
using Wendmoor.Epidemic;
using Wendmoor.Garden;
using Wendmoor.Kids;
using Wendmoor.TutorialSystem;
using static Wendmoor.Map.RotatableObject;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for levels, experience, objects on the map, children, screens, and features that appear later in the game.
public sealed partial class NotificationListener
{
    // Levels --------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Listens for new levels. If a level has a step of its own, the tutorial jumps to this step, unless the current lesson should end first.
    /// </summary>
    public void SubscribeLevelUpNotification() => Listen(Events.LevelUp, args =>
    {
        TutorialProgressChecker.GetInstance().MatchTutorialStepToLevel(args.newLevel);
        // Remove the dust sheet from the first probe tables. The lesson about it is over by now, or won't take place because the tutorial is switched off.
        if (args.newLevel > (TutorialStatus.ShowTutorials ? 2 : 1) && FindPlacedObject(CoverController.ObjectTag) is CoverController cover) cover.RemoveCover();
        if (args.newLevel == 7) Ui.BlinkFriendsButton(isBlinking: false);
        if (args.newLevel == 6) TutorialStatus.IsArrowAnimationNeededForWhiteElixir = true;
        if (args.newLevel == 3 && CurrentStepTag is StepTag.elixir_deliver_again or StepTag.doctor_speed_up_again or StepTag.doctor_reward_again)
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
        Listen(Events.LevelReachedAndClosed, static _ => ConfirmAndShowStep(), args => args.level == requiredLevel);
        if (Game.Instance.gameState().GetHospitalLevel() < requiredLevel || IsCelebrating) return;
        Log.Info($"Level: {requiredLevel} already reached before this step. Invoking levelreachedandclosed");
        Unsubscribe(nameof(SubscribeLevelReachedAndClosedNotification));
        ConfirmAndShowStep();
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
        var mustWaitForEvent = CurrentStepTag is StepTag.wise_1 or StepTag.vip_flyby_emma_1 or StepTag.bacteria_newspaper;
        if (!mustWaitForEvent && IsReached(player.GetHospitalLevel(), player.GetExperienceAmount())) Show();
        else Listen(Events.ExpAmountChanged, _ => Show(), static args => IsReached(args.level, args.expOnLevel));

        static bool IsReached(int level, int points) =>
            Chain.GetCurrentStepData() is var step && (level > step.Level || level == step.Level && points >= step.Points);

        static void Show()
        {
            // The player may already have done what the step asks for.
            if (Chain.GetCurrentStepData().IsDone()) GoToNextStep(); else ConfirmAndShowStep();
        }
    }

    // Objects on the map --------------------------------------------------------------------------------------------------

    /// <summary>
    /// Skips a step about an object if the object is already on the map. Some steps are only skipped if it has also been finished or unwrapped.
    /// </summary>
    [WaitsFor(ObjectDoesNotExistOnLevel)]
    public void SubscribeObjectExistOnLeveldNotification()
    {
        var isDone = Chain.FindObjectForStep() is { } placedObject && CurrentStepTag switch
        {
            StepTag.syrup_lab_build or StepTag.yellow_doc_build or StepTag.green_doc_build or StepTag.diagnose_xray_build =>
                placedObject.state is State.working or State.waitingForUser,
            StepTag.syrup_lab_unpack or StepTag.yellow_doc_unpack or StepTag.green_doc_unpack or StepTag.diagnose_xray_unpack =>
            placedObject.state == State.working,
            _ => true,
        };
        if (isDone) GoToNextStep(); else ConfirmAndShowStep();
    }

    [Until(PatioDecorationsAdded)]
    public void SubscribePatioDecorationsAdded()
    {
        const int RequiredDecorations = 4;
        if (Map.allDecorationsOnMap.Count >= RequiredDecorations)
        {
            GoToNextStep();
            return;
        }
        Ui.BlinkDrawerButton(isBlinking: true);
        Listen(Events.PatioDecorationsAdded, _ =>
        {
            Ui.BlinkDrawerButton(isBlinking: false);
            GoToNextStep();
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
            GoToNextStep();
            return;
        }
        Listen(Events.PatientSentToXRay, GoToNextStep);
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
    /// Waits until the player has planted something, and makes sure that they have enough coins for the first seed. If a patch of the garden is
    /// already in use, the tutorial continues immediately.
    /// </summary>
    [Until(FirstPlantPlanted)]
    public void SubscribeFirstPlantPlanted()
    {
        if (Map.GetBuilding<Plantation>() is { } garden && garden.OpenPatches.Any(static patch => patch.PatchState != EPatchState.empty))
        {
            GoToNextStep();
            return;
        }
        GiveMissingCoins(new MedicineRef(MedicineType.BasePlant, 0).Entry is BasePlantInfo aloe ? aloe.Price : 0);
        Listen(Events.FirstPlantPlanted, GoToNextStep);
    }

    [WaitsFor(ExpandConditions)] public void SubscribeExpandConditionsNotification() => ConfirmAndShowStep();

    // Children ------------------------------------------------------------------------------------------------------------

    [Until(KidsUIOpen)] public void SubscribeKidsUIOpenNotification() => Listen(Events.KidsUIOpen, GoToNextStep);
    [Until(KidsUIClosed)] public void SubscribeKidsUIClosedNotification() => Listen(Events.KidsUIClosed, GoToNextStep);
    [WaitsFor(KidPatientSpawned)] public void SubscribeKidPatientSpawnedNotification() => ConfirmAndShowStep();
    [Until(KidArrivedToKidsRoom)] public void SubscribeKidArrivedToKidsRoomNotification() => GoToNextStep();

    [WaitsFor(KidsRoomUnlocked)]
    public void SubscribeKidsRoomUnlockedNotification()
    {
        // If the playground is already open for children, the event was raised earlier.
        if (Playground.Current is { } playground && playground.CanGetKids()) ConfirmAndShowStep();
        else Listen(Events.KidsRoomUnlocked, ConfirmAndShowStep);
    }

    // Events of later features --------------------------------------------------------------------------------------------

    static readonly Vector3 BubbleBoyPosition = new(21, 0, 35.5f);

    static bool HasOutbreak => Map.GetBuilding<EpidemyObjectController>() is { IsOpened: true, Epidemy.Outbreak: true };

    [Until(EpidemyClicked)]
    public void SubscribeEpidemyClicked()
    {
        Listen(Events.EpidemyClicked, GoToNextStep);
        if (CurrentStepTag == StepTag.epidemy_starting) StartRoutine(EndStepAfterOutbreak());

        // Ends the step if the outbreak ends, because there is then nothing left for the player to do.
        static IEnumerator<float> EndStepAfterOutbreak()
        {
            while (HasOutbreak) yield return Routines.Seconds(1);
            GoToNextStep();
        }
    }

    [WaitsFor(EpidemyStarting)]
    public void SubscribeEpidemyStarting()
    {
        if (HasOutbreak) ConfirmAndShowStep(); else Listen(Events.EpidemyStarting, ConfirmAndShowStep);
    }

    [WaitsFor(EpidemyCenterBuilt)] public void SubscribeEpidemyCenterBuilt() => Listen(Events.EpidemyCenterBuilt, ConfirmAndShowStep);
    [WaitsFor(TreasureCollected)] public void SubscribeTreasureCollected() => Listen(Events.TreasureCollected, ConfirmAndShowStep);
    [Until(TreasureClicked)] public void SubscribeTreasureClicked() => Listen(Events.TreasureClicked, GoToNextStep);
    [WaitsFor(BubbleBoyAvailable)] public void SubscribeBubbleBoyAvailable() => Listen(Events.BubbleBoyAvailable, ConfirmAndShowStep);

    [Until(BubbleBoyClicked)]
    public void SubscribeBubbleBoyClicked()
    {
        Bubbles.BubbleBoyFeature.House?.Open();
        Listen(Events.BubbleBoyClicked, static () =>
        {
            Ui.StopShowCoroutines();
            GoToNextStep();
        });
        PointAt(BubbleBoyPosition);
    }

    // Screens -------------------------------------------------------------------------------------------------------------

    [WaitsFor(OpenWelcomePopUp)] public void SubscribeOpenWelcomePopUp() => ConfirmAndShowStep();

    /// <summary>Waits until the player has closed the welcome popup, unless it won't appear any more.</summary>
    [Until(CloseWelcomePopUp)]
    public void SubscribeCloseWelcomePopUp()
    {
        if (!WelcomePopupController.IsPending
            || Game.Instance.gameState().GetHospitalLevel() > 1) GoToNextStep();
        else Listen(Events.CloseWelcomePopUp, GoToNextStep);
    }

    [Until(FullscreenTutHidden)] public void SubscribeFullscreenTutHiddenNotification() => Listen(Events.FullscreenTutHidden, GoToNextStep);

    static bool IsQuestPopupOpen => UIController.getHospital?.FindPopup<Daily.DailyQuestAndDailyRewardUITabController>() is { IsVisible: true };

    [Until(ReputationOpened)]
    public void SubscribeReputationOpened() => Listen(Events.ReputationOpened, GoToNextStep);

    [Until(DailyQuestPopUpOpen)]
    public void SubscribeDailyQuestPopUpOpen()
    {
        if (IsQuestPopupOpen) GoToNextStep(); else Listen(Events.DailyQuestPopUpOpen, GoToNextStep);
    }

    [WaitsFor(ShowDailyQuestAnimation)] public void SubscribeShowDailyQuestAnimation() => ConfirmAndShowStep();

    [Until(DailyQuestPopUpClosed)]
    public void SubscribeDailyQuestPopUpClosed()
    {
        if (!IsQuestPopupOpen)
        {
            GoToNextStep();
            return;
        }
        Listen(Events.DailyQuestPopUpClosed, Close);
        Listen(Events.DailyQuestCardFlipped, Close, name: nameof(Events.DailyQuestCardFlipped));

        void Close()
        {
            Unsubscribe(nameof(SubscribeDailyQuestPopUpClosed));
            Unsubscribe(nameof(Events.DailyQuestCardFlipped));
            GoToNextStep();
        }
    }

    [WaitsFor(LevelGoalsActive)] public void SubscribeLevelGoalsActive() => ConfirmAndShowStep();

    [WaitsFor(MicroscopeShow)]
    public void SubscribeMicroscopeShow()
    {
        Ui.tutorialMicroscope.ShowMicroscope();
        ConfirmAndShowStep();
    }

    [Until(MicroscopeGoodBacteriaAdded)] public void SubscribeMicroscopeGoodBacteriaAdded() => Listen(Events.MicroscopeGoodBacteriaAdded, GoToNextStep);
    [Until(MicroscopeClosed)] public void SubscribeMicroscopeClosed() => Listen(Events.MicroscopeClosed, GoToNextStep);
    [Until(OliviaLetterClosed)] public void SubscribeOliviaLetterClosed() => Listen(Events.OliviaLetterClosed, GoToNextStep);
    [Until(ObjectivePanelOpened)] public void SubscribeObjectivePanelOpened() => Listen(Events.ObjectivePanelOpened, GoToNextStep);

    [Until(ObjectivePanelClosed)]
    public void SubscribeObjectivePanelClosed()
    {
        Listen(Events.ObjectivePanelClosed, GoToNextStep);
        if (Hub.ObjectivesPanel is { IsSlidIn: false } goals) goals.SlideIn(delay: 0);
    }

    [Until(MailBoxPopupClosed)] public void SubscribeMailBoxPopupClosed() => Listen(Events.MailBoxClosed, GoToNextStep);

    [Until(BoosterPopupClosed)]
    public void SubscribeBoosterPopupClosed() => Listen(Events.BoosterPopupClosed, static () =>
    {
        Ui.InGameCloud.Hide(forceHide: false);
        Ui.StopShowCoroutines();
    });
}
