using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Shows the current step, for example with a speech bubble or a page, as soon as its condition is met. Then listens for the event that ends the
/// step, and removes the step from the screen when the player has moved on. Also shows steps that can come at any time.
/// </summary>
public sealed class TutorialPresenter(TutorialScript script, HospitalTutorialController chain, TutorialController controller, NotificationListener listener,
    TutorialUIController ui) : Component
{
    HospitalTutorialStep? shownStep;

    public HospitalTutorialController Chain => chain;
    public TutorialController Controller => controller;

    public static TutorialPresenter AddTo(BaseUIController hub, TutorialScript script)
    {
        var parent = new SceneObject("Tutorial", hub.Object);
        var presenter = AddTo(parent, script);
        hub.Get<BackButtonController>()!.Overlays.Add(parent.Get<TutorialUIController>()!);
        return presenter;
    }

    public static TutorialPresenter AddTo(SceneObject parent, TutorialScript script)
    {
        var ui = parent.Add(new TutorialUIController());
        var listener = parent.Add(new NotificationListener());
        var chain = parent.Add(new HospitalTutorialController());
        return parent.Add(new TutorialPresenter(script, chain, parent.Add(new TutorialController(chain)), listener, ui));
    }

    // Level-up celebrations wait until the player has closed the tutorial's page.
    bool IsPageOpen() => ui.fullscreenPopUp.PopupActive;

    protected override void OnCreated()
    {
        BaseGameState.CelebrationBlockers.Add(IsPageOpen);
        controller.SetupSteps(script);
        controller.onStepEnd += OnStepEnded;
        chain.TutorialStepStarted += ShowIfReady;
        chain.NonLinearStepShown += ShowNonLinearStep;
        chain.NonLinearStepCompleted += CompleteNonLinearStep;
        chain.PageRead += RunPageActions;
        NotificationCenter.Instance.HomeHospitalLoaded.Notification += OnHomeHospitalLoaded;
        if (script.patients.Length > 0) StartRoutine(CheckPatients());
        foreach (var step in script.steps.Concat(script.anytime))
            foreach (var (module, settings) in step.Modules)
            {
                settings.Step = controller.Find(step.tag)!;
                settings.StageNumber = 0;
                ui.Modules.First(module.IsInstanceOfType).AddStepResponseSettings(settings);
            }
    }

    void ShowIfReady(HospitalTutorialStep step)
    {
        if (step.StepTag != StepTag.None && chain.CanShowStep && shownStep != step && !IsOnUnrelatedVisit) Show(step);
    }

    void Show(HospitalTutorialStep step)
    {
        shownStep = step;
        var scriptedStep = script[step.StepTag];
        var engineStep = controller.CurrentStep;
        foreach (var module in ui.Modules) module.ExecuteOnStageStart(engineStep, stageIndex: 0);
        StartRoutine(RunStepActions());

        IEnumerator<float> RunStepActions()
        {
            yield return Routines.NextFrame;
            if (shownStep != step) yield break;
            foreach (var text in scriptedStep.opens.Concat(scriptedStep.does))
            {
                var call = ScriptedCall.Parse(text);
                // Skip rewards, because they are only given when the player has read the step's page.
                if (call.IsReward) continue;
                if (call.Delay > 0) Routines.RunAfter(call.Delay, () => { if (shownStep == step) call.Run(); }); else call.Run();
            }
            if (shownStep == step && scriptedStep.until != NotificationType.None) listener.Subscribe(scriptedStep.until);
            else if (shownStep == step && !scriptedStep.HasText && step.NextStep is not null && scriptedStep.triggers.Length == 0) chain.IncrementCurrentStep();
        }
    }

    /// <summary>Called when a step has ended. Steps that can come at any time end without affecting the current one.</summary>
    void OnStepEnded(TutorialStep step)
    {
        if (controller.FindNonLinear(step.StepTag) is null) CleanUpStep(step);
    }

    void CleanUpStep(TutorialStep step)
    {
        shownStep = null;
        listener.UnsubscribeStep();
        foreach (var module in ui.Modules) module.ExecuteOnStepEnd(step);
        ui.CleanUpAllTutorialUI(step);
        foreach (var text in script[step.StepTag].after) ScriptedCall.Parse(text).Run();
    }

    // Visits --------------------------------------------------------------------------------------------------------------

    /// <summary>Whether a step takes place on the way to the old doctor's hospital or during the visit there.</summary>
    static bool IsVisitStep(StepTag tag) => tag == StepTag.blink_friends || TutorialChain.TutorialController.StepIsInWiseHospital(tag);

    public static bool IsOnUnrelatedVisit => VisitingController.Visiting && !IsVisitStep(TutorialStatus.Progress.CurrentStepTag);

    /// <summary>
    /// Called when a hospital is unloaded. The current step is removed from the screen, because it may refer to objects in that hospital, and
    /// begins again when the player returns. Steps about the visit to the old doctor continue instead.
    /// </summary>
    public void HandleHospitalUnloaded()
    {
        if (chain.CurrentTutorialStepTag == StepTag.None) return;
        foreach (var module in ui.Modules) module.Hide();
        AreaMapController.Map?.engineController.MainCamera?.StopFollowing();
        if (!IsVisitStep(chain.CurrentTutorialStepTag)) CleanUpStep(controller.CurrentStep);
    }

    void OnHomeHospitalLoaded(BaseNotificationEventArgs _)
    {
        var step = chain.currentTutorialStep;
        if (shownStep == step)
            foreach (var module in ui.Modules) module.ExecuteOnStageStart(controller.CurrentStep, stageIndex: 0);
        else if (chain.CanShowStep) Show(step);
        else listener.Subscribe(step.NecessaryCondition);
    }

    protected override void OnDestroyed()
    {
        BaseGameState.CelebrationBlockers.Remove(IsPageOpen);
        NotificationCenter.Instance.HomeHospitalLoaded.Notification -= OnHomeHospitalLoaded;
    }

    /// <summary>
    /// Checks whether the current step can go on. Called after an absence, because something that the step is waiting for may have happened
    /// without an event being raised.
    /// </summary>
    public void RecheckStep()
    {
        StartRoutine(Recheck());

        IEnumerator<float> Recheck()
        {
            yield return Routines.NextFrame;
            var step = chain.currentTutorialStep;
            if (IsOnUnrelatedVisit) yield break;
            if (shownStep != step) listener.Subscribe(step.NecessaryCondition);
            else if (script[step.StepTag].until is not NotificationType.None and var until) listener.Subscribe(until);
        }
    }

    /// <summary>Restarts a lesson if the patient whom it is about has gone and the player hasn't done what the current step asks for.</summary>
    IEnumerator<float> CheckPatients()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            var step = chain.currentTutorialStep;
            if (shownStep == step && !IsOnUnrelatedVisit && script.GetPatient(step.StepTag) is { } patient && patient.from != step.StepTag && !step.IsDone()
                && NotificationListener.FindBed(patient.who) is null) chain.SetStep(patient.from);
        }
    }

    // Steps that can come at any time -----------------------------------------------------------------------------------------

    /// <summary>Shows a step that can come at any time. This only affects the modules that the step uses.</summary>
    void ShowNonLinearStep(HospitalTutorialStep step)
    {
        var engineStep = controller.FindNonLinear(step.StepTag)!;
        foreach (var module in ui.Modules.Where(module => module.HasSettingsFor(engineStep))) module.ExecuteOnStageStart(engineStep, stageIndex: 0);
    }

    /// <summary>
    /// Gives the rewards for a page that the player has read. If the page belongs to a step that can come at any time, the step's other actions
    /// are also run now. For all other steps, they were run when the step was shown.
    /// </summary>
    void RunPageActions(StepTag tag)
    {
        foreach (var call in script[tag].does.Select(ScriptedCall.Parse))
            if (call.IsReward || controller.FindNonLinear(tag) is not null) call.Run();
    }

    void CompleteNonLinearStep(StepTag tag)
    {
        if (controller.FindNonLinear(tag) is { } step) controller.MarkNonLinearStepAsCompleted(step);
    }
}
