using Wendmoor.Clinics;
using Wendmoor.TutorialChain;
using Wendmoor.Wards;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Guides new players, and introduces later features when the player reaches the required level. To understand the tutorial, read
/// content/tutorial.json first, and then <see cref="TutorialConductor"/>.
/// </summary>
sealed class Tutorial : Feature
{
    public TutorialScript Script { get; } = TutorialScript.Read();

    TutorialController? engine;
    HospitalTutorialController? chain;
    TutorialConductor? conductor;

    public override void Enter(SceneObject scene) => Guides.Lessons = Array.ConvertAll(Script.steps, static step => step.tag);

    public override void Show(HospitalUIController hub)
    {
        if (!Guides.AreThere) return;
        conductor = TutorialConductor.AddTo(hub, Script);
        (chain, engine) = (conductor.Chain, conductor.Engine);
        var card = hub.PatientCard;
        card.ShowTutorials = static () => Guides.ShowTutorials;
        card.IsBeingExplained = static () => TutorialUIController.Instance is { InGameCloud.AsksToContinue: true };
        chain.StepEntered += (_, step) =>
        {
            if (Script.PatientAt(step) is { } patient) card.SetMode(patient.card, bed => NotificationListener.IsMeant(bed, patient.who));
            else card.SetMode(PatientCardController.Mode.CanDoEverything);
        };
    }

    public override IEnumerable<Setting> Settings => conductor is null ? [] :
    [
        new Setting("TutorialSetting", "TUTORIAL/SETTING", static () => TutorialController.IsWanted, static isOn => TutorialController.Instance?.Toggle(isOn)),
    ];

    public override IEnumerable<(string, Action<BaseUIController>)> Sights => SamplePages.All;

    public override void Teach(Platform.Plays.PlayVocabulary plays)
    {
        Follower.Teach(plays);
        Rebel.Teach(plays);
        Clumsy.Teach(plays);
    }

    /// <summary>
    /// Connects the tutorial to the hospital's map. In a new hospital, an arrow points at the next thing to do whenever the tutorial has nothing
    /// to show.
    /// </summary>
    public override void Settle(HospitalAreasMapController map, Save? save)
    {
        if (TutorialUIController.Instance is not { } ui) return;
        Guides.PointsWhile(() => ui.IsAlive() && ui.IsPointing, () => ui.IsAlive() && Guides.ShowTutorials && ui.IsMidLesson,
            () => ui.IsAlive() && Guides.ShowTutorials && ui.InGameCloud.HasJustAsked);
        if (CloudsManager.instance is { } people) people.IsHushed = () => ui.InGameCloud.IsNew || ui.fullscreenPopUp.PopupActive;
        if (map.engineController.MainCamera is { } camera) camera.ShowTutorials = static () => Guides.ShowTutorials;
        var between = map.reception.Object.Add(new FirstSteps(map.reception)
        {
            IsFree = () => Guides.ShowTutorials && !ui.fullscreenPopUp.PopupActive && !ui.InGameCloud.IsNew && !ui.StepMarks.Any()
                && map.engineController.MainCamera is not { IsFollowing: true },
        });
        ui.Between = () => between is { IsDestroyed: false, Target: { } target } ? new Mark(target.Element, target.Place ?? default) : null;
    }

    /// <summary>Continues the tutorial where the player left off.</summary>
    public override void ReadLast(Arrival arrival)
    {
        if (engine is null || chain is null) return;
        var (save, level) = (arrival.Save, GameState.Get().hospitalLevel);
        Guides.ShowTutorials = TutorialController.IsWanted;
        Guides.IsArrowAnimationNeededForWhiteElixir = save.IsArrowAnimationNeededForWhiteElixir;
        var isNew = Platform.Storage.Preferences.GetInt(TutorialController.ToggleTutorials) == TutorialController.BackSoon;
        NotificationListener.Instance!.ForgetRecord();
        NotificationListener.Instance!.SubscribeLevelUpNotification();
        NotificationListener.Instance!.SubscribeHardSkips();
        NotificationListener.Instance!.SubscribeKnowsXRay();
        engine.LoadNonLinearStepsCompletion(save.NonLinearCompletion);
        // If the player has switched the tutorial on again, its pages can appear again. Those with a reward stay marked as read, so that no
        // reward is given twice.
        if (isNew) engine.Completion.Reopen(tag => !Script[tag].Pays);
        engine.Init(isNew ? TutorialProgressChecker.GetInstance().GetTutorialStepToLevel(level) : WhereToGoOn(save.TutorialStepTag, level));
        engine.CheckTutorialSkip();
        chain.ShowUnread();
    }

    public override void EmulateTime(TimePassedObject away)
    {
        if (conductor is { IsDestroyed: false }) conductor.AskAgain();
    }

    public override void Clear()
    {
        if (conductor is { IsDestroyed: false }) conductor.LeaveHospital();
    }

    /// <summary>
    /// Returns the step from which the player continues. This is the saved step, unless it doesn't fit the player's level or can't be continued.
    /// </summary>
    StepTag WhereToGoOn(string? saved, int level)
    {
        const int LastLevelWithSteps = 22;
        var tag = Enum.TryParse<StepTag>(saved, out var known) ? known : StepTag.zero;
        var isBehind = tag == StepTag.zero && level > 1 || tag == StepTag.emma_about_wise && level < 6
            || tag == engine!.finalStepTag && level <= LastLevelWithSteps || engine.Find(tag) is null;
        if (TutorialChain.TutorialController.StepIsInWiseHospital(tag)) return StepTag.blink_friends;
        var pace = TutorialProgressChecker.GetInstance();
        if (isBehind) return pace.GetTutorialStepToLevel(level);
        // The program may have ended between a level-up and the next step of the tutorial. In that case, continue with the step for the new level.
        return pace.StepAfter(tag, level) is { } led && chain!.GetStepId(tag) is >= 0 and var reached && reached < chain.GetStepId(led) ? led : tag;
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Tutorial, save =>
    {
        if (engine is { IsDestroyed: false } && chain is not null)
        {
            (save.TutorialStepTag, save.NonLinearCompletion) =
                (Checkers.CheckedTutorialStepTag(engine.CurrentStepTag, isMaternity: false).ToString(), engine.GetParsedNonLinearCompletion());
            save.IsArrowAnimationNeededForWhiteElixir = Guides.IsArrowAnimationNeededForWhiteElixir;
        }
        else (save.TutorialStepTag, save.NonLinearCompletion) = (save.TutorialStepTag ?? "zero", save.NonLinearCompletion ?? "");
    })];

    // Older records can contain the step "wise_2", which took place during a visit. It is replaced by the step that follows the visit.
    public override void WriteOnVisit(Save save)
    {
        if (save.TutorialStepTag == "wise_2") save.TutorialStepTag = "emma_about_wise";
        // Rewards for tutorial pages are already in the record, so also save which pages have been read. Otherwise, the player could get the rewards again.
        if (engine is { IsDestroyed: false }) save.NonLinearCompletion = engine.GetParsedNonLinearCompletion();
    }
}
