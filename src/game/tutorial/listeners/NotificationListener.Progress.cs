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
    public void SubscribeLevelUpNotification() => Await(Events.LevelUp, args =>
    {
        TutorialProgressChecker.GetInstance().MatchTutorialStepToLevel(args.newLevel);
        // Remove the dust sheet from the first probe tables. The lesson about it is over by now, or won't take place because the tutorial is switched off.
        if (args.newLevel > (Guides.ShowTutorials ? 2 : 1) && Standing(CoverController.ObjectTag) is CoverController cover) cover.RemoveCover();
        if (args.newLevel == 7) Ui.BlinkFriendsButton(false);
        if (args.newLevel == 6) Guides.IsArrowAnimationNeededForWhiteElixir = true;
        if (args.newLevel == 3 && Tag is StepTag.elixir_deliver_again or StepTag.doctor_speed_up_again or StepTag.doctor_reward_again)
            Chain.SetStep(StepTag.follow_ambulance);
    }, stays: true);

    /// <summary>Skips some steps if the player has gained enough experience without them.</summary>
    public void SubscribeHardSkips() =>
        Await(Events.ExpAmountChanged, static args => TutorialProgressChecker.CheckHardSkipOnExp(args.level, args.expOnLevel), stays: true);

    /// <summary>Waits until the player has reached the level and closed the level-up celebration.</summary>
    public void SubscribeLevelReachedAndClosedNotification(int requiredLevel)
    {
        Ui.StopBlinking();
        Ui.InGameCloud.Hide(false);
        Ui.StopShowCoroutines();
        Await(Events.LevelReachedAndClosed, static _ => ConfirmAndSet(), args => args.level == requiredLevel);
        if (Game.Instance.gameState().GetHospitalLevel() < requiredLevel || IsCelebrating) return;
        Log.Info($"Level: {requiredLevel} already reached before this step. Invoking levelreachedandclosed");
        Forget(nameof(SubscribeLevelReachedAndClosedNotification));
        ConfirmAndSet();
    }

    static bool IsCelebrating => GameState.Get().IsCelebrationDue || UIController.getHospital?.KnownPopup<LevelUpPopUpController>() is { IsVisible: true };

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
        var canWait = Tag is StepTag.wise_1 or StepTag.vip_flyby_emma_1 or StepTag.bacteria_newspaper;
        if (!canWait && IsReached(player.GetHospitalLevel(), player.GetExperienceAmount())) Show();
        else Await(Events.ExpAmountChanged, _ => Show(), static args => IsReached(args.level, args.expOnLevel));

        static bool IsReached(int level, int points) =>
            Chain.GetCurrentStepData() is var step && (level > step.Level || level == step.Level && points >= step.Points);

        static void Show()
        {
            // In the meantime, the player may have done what the step asks for without any help.
            if (Chain.GetCurrentStepData().IsDone()) Advance(); else ConfirmAndSet();
        }
    }

    // Objects on the map --------------------------------------------------------------------------------------------------

    /// <summary>Skips a step about an object if the player already has it.</summary>
    [WaitsFor(ObjectDoesNotExistOnLevel)]
    public void SubscribeObjectExistOnLeveldNotification()
    {
        var isDone = Chain.FindObjectForStep() is { } thing && Tag switch
        {
            StepTag.syrup_lab_build or StepTag.yellow_doc_build or StepTag.green_doc_build or StepTag.diagnose_xray_build =>
                thing.state is State.working or State.waitingForUser,
            StepTag.syrup_lab_unpack or StepTag.yellow_doc_unpack or StepTag.green_doc_unpack or StepTag.diagnose_xray_unpack => thing.state == State.working,
            _ => true,
        };
        if (isDone) Advance(); else ConfirmAndSet();
    }

    [Until(PatioDecorationsAdded)]
    public void SubscribePatioDecorationsAdded()
    {
        const int Enough = 4;
        if (Map.allDecorationsOnMap.Count >= Enough)
        {
            Advance();
            return;
        }
        Ui.BlinkDrawerButton(true);
        Await(Events.PatioDecorationsAdded, _ =>
        {
            Ui.BlinkDrawerButton(false);
            Advance();
        }, static _ => Map.allDecorationsOnMap.Count >= Enough);
    }

    /// <summary>
    /// Waits until the player has sent a patient to the X-ray machine. The button for this is on the patient's card, so the hand points at the
    /// patient in case the player closes the card. If the queue is full, the step is skipped, because the player would have to buy another place.
    /// </summary>
    [Until(PatientSentToXRay)]
    public void SubscribePatientSentToXRay()
    {
        if (BedOf(TargetType.PatientDiagnosis) is { Examination.IsFull: true })
        {
            Advance();
            return;
        }
        Await(Events.PatientSentToXRay, Advance);
        Run(Lead());

        static IEnumerator<float> Lead()
        {
            SceneObject? led = null;
            while (true)
            {
                var patient = ToBeExamined;
                if (patient is null) Ui.HideIndicator(); else if (patient != led) PointAt(patient, isPatient: true);
                led = patient;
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
        Await(Events.PatientSentToXRay, static _ => Skip(), stays: true);
        Await(Events.PatientCuredInPatientCard, static _ => Skip(),
            static args => args.patient is BedPatientAI { Info: { DisaseDiagnoseType: not DiseaseType.None, RequiresDiagnosis: false } },
            stays: true, name: "cured after all");

        static void Skip()
        {
            var last = Chain.GetStepId(StepTag.positive_energy_text);
            if (Chain.CurrentTutorialStepIndex >= Chain.GetStepId(StepTag.diagnose_spawn) && Chain.CurrentTutorialStepIndex <= last)
                Chain.SetStep(Chain.TutorialStepsList[last + 1].StepTag);
        }
    }

    /// <summary>
    /// Waits until the player has planted something, and makes sure that they have enough coins for the first seed. If something is already
    /// growing, the tutorial continues immediately.
    /// </summary>
    [Until(FirstPlantPlanted)]
    public void SubscribeFirstPlantPlanted()
    {
        if (Map.Building<Plantation>() is { } garden && garden.Open.Any(static patch => patch.PatchState != EPatchState.empty))
        {
            Advance();
            return;
        }
        BringCoins(new MedicineRef(MedicineType.BasePlant, 0).Entry is BasePlantInfo aloe ? aloe.Price : 0);
        Await(Events.FirstPlantPlanted, Advance);
    }

    [WaitsFor(ExpandConditions)] public void SubscribeExpandConditionsNotification() => ConfirmAndSet();

    // Children ------------------------------------------------------------------------------------------------------------

    [Until(KidsUIOpen)] public void SubscribeKidsUIOpenNotification() => Await(Events.KidsUIOpen, Advance);
    [Until(KidsUIClosed)] public void SubscribeKidsUIClosedNotification() => Await(Events.KidsUIClosed, Advance);
    [WaitsFor(KidPatientSpawned)] public void SubscribeKidPatientSpawnedNotification() => ConfirmAndSet();
    [Until(KidArrivedToKidsRoom)] public void SubscribeKidArrivedToKidsRoomNotification() => Advance();

    [WaitsFor(KidsRoomUnlocked)]
    public void SubscribeKidsRoomUnlockedNotification()
    {
        // If the playground is already open for children, the event was raised earlier.
        if (Playground.Current is { } playground && playground.CanGetKids()) ConfirmAndSet();
        else Await(Events.KidsRoomUnlocked, ConfirmAndSet);
    }

    // Events of later features --------------------------------------------------------------------------------------------

    static readonly Vector3 OverBubbleBoy = new(21, 0, 35.5f);

    static bool HasOutbreak => Map.Building<EpidemyObjectController>() is { IsOpened: true, Epidemy.Outbreak: true };

    [Until(EpidemyClicked)]
    public void SubscribeEpidemyClicked()
    {
        Await(Events.EpidemyClicked, Advance);
        if (Tag == StepTag.epidemy_starting) Run(WatchOutbreak());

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
        if (HasOutbreak) ConfirmAndSet(); else Await(Events.EpidemyStarting, ConfirmAndSet);
    }

    [WaitsFor(EpidemyCenterBuilt)] public void SubscribeEpidemyCenterBuilt() => Await(Events.EpidemyCenterBuilt, ConfirmAndSet);
    [WaitsFor(TreasureCollected)] public void SubscribeTreasureCollected() => Await(Events.TreasureCollected, ConfirmAndSet);
    [Until(TreasureClicked)] public void SubscribeTreasureClicked() => Await(Events.TreasureClicked, Advance);
    [WaitsFor(BubbleBoyAvailable)] public void SubscribeBubbleBoyAvailable() => Await(Events.BubbleBoyAvailable, ConfirmAndSet);

    [Until(BubbleBoyClicked)]
    public void SubscribeBubbleBoyClicked()
    {
        Bubbles.BubbleHouse.House?.Open();
        Await(Events.BubbleBoyClicked, static () =>
        {
            Ui.StopShowCoroutines();
            Advance();
        });
        PointAt(OverBubbleBoy);
    }

    // Screens -------------------------------------------------------------------------------------------------------------

    [WaitsFor(OpenWelcomePopUp)] public void SubscribeOpenWelcomePopUp() => ConfirmAndSet();

    /// <summary>Waits until the player has closed the welcome popup, unless it won't appear any more.</summary>
    [Until(CloseWelcomePopUp)]
    public void SubscribeCloseWelcomePopUp()
    {
        if (!WelcomePopupController.IsStillToCome || Game.Instance.gameState().GetHospitalLevel() > 1) Advance(); else Await(Events.CloseWelcomePopUp, Advance);
    }

    [Until(FullscreenTutHidden)] public void SubscribeFullscreenTutHiddenNotification() => Await(Events.FullscreenTutHidden, Advance);

    static bool IsReadingQuests => UIController.getHospital?.KnownPopup<Daily.DailyQuestAndDailyRewardUITabController>() is { IsVisible: true };

    [Until(ReputationOpened)]
    public void SubscribeReputationOpened() => Await(Events.ReputationOpened, Advance);

    [Until(DailyQuestPopUpOpen)]
    public void SubscribeDailyQuestPopUpOpen()
    {
        if (IsReadingQuests) Advance(); else Await(Events.DailyQuestPopUpOpen, Advance);
    }

    [WaitsFor(ShowDailyQuestAnimation)] public void SubscribeShowDailyQuestAnimation() => ConfirmAndSet();

    [Until(DailyQuestPopUpClosed)]
    public void SubscribeDailyQuestPopUpClosed()
    {
        if (!IsReadingQuests)
        {
            Advance();
            return;
        }
        Await(Events.DailyQuestPopUpClosed, Close);
        Await(Events.DailyQuestCardFlipped, Close, name: nameof(Events.DailyQuestCardFlipped));

        void Close()
        {
            Forget(nameof(SubscribeDailyQuestPopUpClosed));
            Forget(nameof(Events.DailyQuestCardFlipped));
            Advance();
        }
    }

    [WaitsFor(LevelGoalsActive)] public void SubscribeLevelGoalsActive() => ConfirmAndSet();

    [WaitsFor(MicroscopeShow)]
    public void SubscribeMicroscopeShow()
    {
        Ui.tutorialMicroscope.ShowMicroscope();
        ConfirmAndSet();
    }

    [Until(MicroscopeGoodBacteriaAdded)] public void SubscribeMicroscopeGoodBacteriaAdded() => Await(Events.MicroscopeGoodBacteriaAdded, Advance);
    [Until(MicroscopeClosed)] public void SubscribeMicroscopeClosed() => Await(Events.MicroscopeClosed, Advance);
    [Until(OliviaLetterClosed)] public void SubscribeOliviaLetterClosed() => Await(Events.OliviaLetterClosed, Advance);
    [Until(ObjectivePanelOpened)] public void SubscribeObjectivePanelOpened() => Await(Events.ObjectivePanelOpened, Advance);

    [Until(ObjectivePanelClosed)]
    public void SubscribeObjectivePanelClosed()
    {
        Await(Events.ObjectivePanelClosed, Advance);
        if (Hub.ObjectivesPanel is { IsSlidIn: false } goals) goals.SlideIn(0);
    }

    [Until(MailBoxPopupClosed)] public void SubscribeMailBoxPopupClosed() => Await(Events.MailBoxClosed, Advance);

    [Until(BoosterPopupClosed)]
    public void SubscribeBoosterPopupClosed() => Await(Events.BoosterPopupClosed, static () =>
    {
        Ui.InGameCloud.Hide(false);
        Ui.StopShowCoroutines();
    });
}
