using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Keeps the two guides of a scene's tutorial together. The chain says when: it alone is moved by what happens in the game. The engine
/// follows it, or leads it where it jumps by itself, and when the chain begins a step that waits for nothing any more, the engine's modules
/// show it: cloud, page, hand, camera.
/// </summary>
public sealed class TutorialConductor(TutorialScript script, HospitalTutorialController chain, TutorialController engine, NotificationListener listener,
    TutorialUIController ui) : Component
{
    HospitalTutorialStep? shown;

    public HospitalTutorialController Chain => chain;
    public TutorialController Engine => engine;

    /// <summary>Lets somebody show the player around.</summary>
    public static TutorialConductor AddTo(BaseUIController hub, TutorialScript script)
    {
        var place = new SceneObject("Tutorial", hub.Object);
        var ui = place.Add(new TutorialUIController());
        hub.Get<BackButtonController>()!.Overlays.Add(ui);
        var listener = place.Add(new NotificationListener());
        return place.Add(new TutorialConductor(script, place.Add(new HospitalTutorialController()), place.Add(new TutorialController()), listener, ui));
    }

    // A level is celebrated when the page has been read.
    bool IsPageUp() => ui.fullscreenPopUp.PopupActive;

    protected override void OnCreated()
    {
        BaseGameState.HoldsCelebration.Add(IsPageUp);
        chain.SetSteps(TutorialScript.Chain(script.steps), TutorialScript.Chain(script.anytime));
        engine.SetupSteps(script);
        chain.Completion = engine.Completion;
        // Later, the chain's jump would hide the cloud that has just been asked for.
        engine.onTutorialInitializeStart += Leave;
        engine.onStartStage += Lead;
        engine.onStepEnd += End;
        chain.TutorialStepStarted += Follow;
        chain.NonLinearStepShown += ShowOutOfTurn;
        chain.NonLinearStepCompleted += Complete;
        chain.PageRead += Reward;
        NotificationCenter.Instance.HomeHospitalLoaded.Notification += GoOn;
        foreach (var step in script.steps.Concat(script.anytime))
            foreach (var (module, settings) in step.Shown)
            {
                (settings.Step, settings.StageNumber) = (engine.Find(step.tag)!, 0);
                ui.Modules.First(module.IsInstanceOfType).AddStepResponseSettings(settings);
            }
    }

    /// <summary>A hospital is being built from a record, perhaps in place of another one.</summary>
    void Leave()
    {
        if (chain.CurrentTutorialStepTag != StepTag.None) End(engine.CurrentStep);
        chain.Leave();
    }

    /// <summary>The engine has begun a step by itself. Steps that come at any time are none of the chain's.</summary>
    void Lead(TutorialStep step, int stage)
    {
        if (step == engine.CurrentStep && chain.CurrentTutorialStepTag != step.StepTag) chain.SetStep(step.StepTag);
    }

    void Follow(HospitalTutorialStep step)
    {
        // A jump to a step that is in no list.
        if (step.StepTag == StepTag.None) return;
        if (engine.CurrentStepTag != step.StepTag)
        {
            engine.SkipTo(step.StepTag);
            // It may have led further, past what is done already.
            if (chain.currentTutorialStep != step) return;
        }
        if (chain.IsShown && shown != step && !IsAway) Show(step);
    }

    void Show(HospitalTutorialStep step)
    {
        shown = step;
        var (written, known) = (script[step.StepTag], engine.CurrentStep);
        foreach (var module in ui.Modules)
            if (module is not TutorialArrowUI || NotificationListener.CanAfford(step.TargetMachineTag)) module.ExecuteOnStageStart(known, 0);
        if (!NotificationListener.CanAfford(step.TargetMachineTag)) Run(PointWhenAffordable());
        Run(Begin());

        IEnumerator<float> PointWhenAffordable()
        {
            while (!NotificationListener.CanAfford(step.TargetMachineTag)) yield return Routines.Seconds(1);
            if (shown == step) ui.tutorialArrowUI.ExecuteOnStageStart(known, 0);
        }

        IEnumerator<float> Begin()
        {
            yield return Routines.NextFrame;
            if (shown != step) yield break;
            foreach (var text in written.opens.Concat(written.does))
            {
                var call = ScriptedCall.Read(text);
                // That comes when the page has been read.
                if (call.Pays) continue;
                if (call.Delay > 0) Routines.After(call.Delay, () => { if (shown == step) call.Do(); }); else call.Do();
            }
            if (shown == step && written.until != NotificationType.None) listener.Subscribe(written.until);
            else if (shown == step && !written.IsSpoken && step.NextStep is not null && written.triggers.Length == 0) chain.IncrementCurrentStep();
        }
    }

    void End(TutorialStep step)
    {
        if (step == engine.CurrentStep) PutAway(step);
    }

    void PutAway(TutorialStep step)
    {
        shown = null;
        listener.ForgetStep();
        foreach (var module in ui.Modules) module.ExecuteOnStepEnd(step);
        ui.CleanUpAllTutorialUI(step);
        foreach (var text in script[step.StepTag].after) ScriptedCall.Read(text).Do();
    }

    // Visits --------------------------------------------------------------------------------------------------------------

    /// <summary>These are played on the way to the old doctor, and at his place.</summary>
    static bool IsPlayedAway(StepTag tag) => tag == StepTag.blink_friends || TutorialChain.TutorialController.StepIsInWiseHospital(tag);

    /// <summary>The present step has nothing to do with the hospital that is shown.</summary>
    public static bool IsAway => VisitingController.Visiting && !IsPlayedAway(Guides.Chain.CurrentStepTag);

    /// <summary>
    /// The hospital is taken down. What a step listens for and points at is in there, so it is put away, and begins anew at home: nothing that
    /// happens in another hospital counts.
    /// </summary>
    public void LeaveHospital()
    {
        if (chain.CurrentTutorialStepTag == StepTag.None) return;
        foreach (var module in ui.Modules) module.Hide();
        AreaMapController.Map?.engineController.MainCamera?.StopFollowing();
        if (!IsPlayedAway(chain.CurrentTutorialStepTag)) PutAway(engine.CurrentStep);
    }

    void GoOn(BaseNotificationEventArgs _)
    {
        var step = chain.currentTutorialStep;
        if (shown == step)
            foreach (var module in ui.Modules) module.ExecuteOnStageStart(engine.CurrentStep, 0);
        else if (chain.IsShown) Show(step);
        else listener.Subscribe(step.NecessaryCondition);
    }

    protected override void OnDestroyed()
    {
        BaseGameState.HoldsCelebration.Remove(IsPageUp);
        NotificationCenter.Instance.HomeHospitalLoaded.Notification -= GoOn;
    }

    /// <summary>While nobody played, what the step waits for may have come, and nobody has told.</summary>
    public void AskAgain()
    {
        Run(Ask());

        IEnumerator<float> Ask()
        {
            yield return Routines.NextFrame;
            var step = chain.currentTutorialStep;
            if (IsAway) yield break;
            if (shown != step) listener.Subscribe(step.NecessaryCondition);
            else if (script[step.StepTag].until is not NotificationType.None and var until) listener.Subscribe(until);
        }
    }

    // Steps that come at any time -----------------------------------------------------------------------------------------

    void ShowOutOfTurn(HospitalTutorialStep step)
    {
        foreach (var module in ui.Modules) module.ExecuteOnStageStart(engine.FindNonLinear(step.StepTag)!, 0);
    }

    /// <summary>What the present step does has been done when it was shown, but for what it pays.</summary>
    void Reward(StepTag tag)
    {
        foreach (var call in script[tag].does.Select(ScriptedCall.Read))
            if (call.Pays || engine.FindNonLinear(tag) is not null) call.Do();
    }

    void Complete(StepTag tag)
    {
        if (engine.FindNonLinear(tag) is { } step) engine.MarkNonLinearStepAsCompleted(step);
    }
}
