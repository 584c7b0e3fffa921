using Wendmoor.Clinics;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Guides new players, and introduces later features when the player reaches the required level. To understand the tutorial, read
/// content/tutorial.json first, and then <see cref="TutorialPresenter"/>.
/// </summary>
sealed class Tutorial : Feature
{
    public TutorialScript Script { get; } = TutorialScript.Read();

    TutorialController? controller;
    HospitalTutorialController? chain;
    TutorialPresenter? presenter;

    public override void EnterScene(SceneObject scene) => TutorialStatus.StepOrder = Array.ConvertAll(Script.steps, static step => step.tag);

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        if (!TutorialStatus.IsTutorialAvailable) return;
        presenter = TutorialPresenter.AddTo(hub, Script);
        chain = presenter.Chain;
        controller = presenter.Controller;
        var card = hub.PatientCard;
        card.AreTutorialsShown = static () => TutorialStatus.ShowTutorials;
        card.IsBeingExplained = static () => TutorialUIController.Instance is { InGameCloud.AsksToContinue: true };
        chain.StepEntered += (_, step) =>
        {
            if (Script.GetPatient(step) is { } patient) card.SetMode(patient.card, bed => NotificationListener.IsTarget(bed, patient.who));
            else card.SetMode(PatientCardController.Mode.CanDoEverything);
        };
    }

    public override IEnumerable<Setting> Settings => presenter is null ? [] :
    [
        new Setting("TutorialSetting", "TUTORIAL/SETTING", static () => TutorialController.IsEnabled, static isOn => TutorialController.Instance?.Toggle(isOn)),
    ];

    public override IEnumerable<(string, Action<BaseUIController>)> GallerySamples => SamplePages.All;

    public override void AddPlayCommands(Platform.Plays.PlayVocabulary plays)
    {
        TutorialFollower.AddCommands(plays);
        RandomInputPlayer.AddCommand(plays);
        ClumsyPlayer.AddCommand(plays);
    }

    /// <summary>Connects the tutorial to the hospital's map, and adds the arrow that shows beginners what to do next.</summary>
    public override void SetUpSite(HospitalAreasMapController map, Save? save)
    {
        if (TutorialUIController.Instance is not { } ui) return;
        TutorialStatus.SetConditions(isGuiding: () => ui.IsAlive() && ui.IsGuiding,
            isWaitingForReader: () => ui.IsAlive() && TutorialStatus.ShowTutorials && ui.IsWaitingForReader);
        if (CloudsManager.instance is { } cloudsManager) cloudsManager.IsSuppressed = () => ui.InGameCloud.IsNew || ui.fullscreenPopUp.PopupActive;
        if (map.engineController.MainCamera is { } camera) camera.ShowTutorials = static () => TutorialStatus.ShowTutorials;
        var nextStepArrow = map.reception.Object.Add(new NextStepArrow(map.reception)
        {
            CanShow = () => TutorialStatus.ShowTutorials && !ui.fullscreenPopUp.PopupActive && !ui.InGameCloud.IsNew && !ui.StepTargets.Any()
                && map.engineController.MainCamera is not { IsFollowing: true },
        });
        ui.GetIdleTarget = () =>
            nextStepArrow is { IsDestroyed: false, Target: { } target } ? new ClickTarget(target.Element, target.Position ?? default) : null;
    }

    public override void ReadAfterRooms(LoadContext context)
    {
        if (controller is null || chain is null) return;
        var save = context.Save;
        var level = GameState.Get().hospitalLevel;
        TutorialStatus.ShowTutorials = TutorialController.IsEnabled;
        TutorialStatus.IsArrowAnimationNeededForWhiteElixir = save.IsArrowAnimationNeededForWhiteElixir;
        var isSwitchedOnAgain = Platform.Storage.Preferences.GetInt(TutorialController.ToggleTutorials) == TutorialController.OnAfterRestart;
        NotificationListener.Instance!.UnsubscribeAll();
        NotificationListener.Instance!.SubscribeLevelUpNotification();
        NotificationListener.Instance!.SubscribeHardSkips();
        NotificationListener.Instance!.SubscribeKnowsXRay();
        controller.LoadNonLinearStepsCompletion(save.NonLinearCompletion);
        // If the player has switched the tutorial on again, its pages can appear again. Those with a reward stay marked as read, so that no
        // reward is given twice.
        if (isSwitchedOnAgain) controller.Completion.ResetDone(tag => !Script[tag].HasReward);
        controller.Init(isSwitchedOnAgain ? TutorialProgressChecker.GetInstance().GetTutorialStepToLevel(level) : GetResumeStep(save.TutorialStepTag, level));
        controller.CheckTutorialSkip();
        chain.ShowUnreadPages();
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        if (presenter is { IsDestroyed: false }) presenter.RecheckStep();
    }

    public override void LeaveHospital()
    {
        if (presenter is { IsDestroyed: false }) presenter.HandleHospitalUnloaded();
    }

    /// <summary>
    /// Returns the step from which the player continues. This is the saved step, unless it doesn't fit the player's level or can't be continued.
    /// </summary>
    StepTag GetResumeStep(string? saved, int level)
    {
        const int LastLevelWithSteps = 22;
        var tag = Enum.TryParse<StepTag>(saved, out var savedTag) ? savedTag : StepTag.zero;
        var isBehind = tag == StepTag.zero && level > 1 || tag == StepTag.emma_about_wise && level < 6
            || tag == controller!.finalStepTag && level <= LastLevelWithSteps || controller.Find(tag) is null;
        if (TutorialChain.TutorialController.StepIsInWiseHospital(tag)) return StepTag.blink_friends;
        var progressChecker = TutorialProgressChecker.GetInstance();
        if (isBehind) return progressChecker.GetTutorialStepToLevel(level);
        // The program may have ended between a level-up and the next step of the tutorial. In that case, continue with the step for the new level.
        return progressChecker.GetStepForNewLevel(tag, level) is { } levelStep && chain!.GetStepId(tag) is >= 0 and var index
            && index < chain.GetStepId(levelStep) ? levelStep : tag;
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Tutorial, save =>
    {
        if (controller is { IsDestroyed: false } && chain is not null)
        {
            save.TutorialStepTag = Checkers.CheckedTutorialStepTag(controller.CurrentStepTag, isMaternity: false).ToString();
            save.NonLinearCompletion = controller.GetParsedNonLinearCompletion();
            save.IsArrowAnimationNeededForWhiteElixir = TutorialStatus.IsArrowAnimationNeededForWhiteElixir;
        }
        else
        {
            save.TutorialStepTag = save.TutorialStepTag ?? "zero";
            save.NonLinearCompletion = save.NonLinearCompletion ?? "";
        }
    })];

    // Older records can contain the step "wise_2", which took place during a visit. It is replaced by the step that follows the visit.
    public override void WriteDataChangedByVisits(Save save)
    {
        if (save.TutorialStepTag == "wise_2") save.TutorialStepTag = "emma_about_wise";
        // Rewards for tutorial pages are already in the record, so also save which pages have been read. Otherwise, the player could get the rewards again.
        if (controller is { IsDestroyed: false }) save.NonLinearCompletion = controller.GetParsedNonLinearCompletion();
    }
}
