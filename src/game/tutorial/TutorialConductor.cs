using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Keeps the two guides of the hospital's tutorial together. The chain says when: it alone is moved by what happens in the game. The engine
/// follows it, or leads it where it jumps by itself, and when the chain begins a step that waits for nothing any more, the engine's modules
/// show it: cloud, page, hand, camera.
/// </summary>
public sealed class TutorialConductor(TutorialScript script, HospitalTutorialController chain, TutorialController engine, NotificationListener listener, TutorialUIController ui) : Component
{
    HospitalTutorialStep? shown;

    protected override void OnCreated()
    {
        chain.SetSteps(TutorialScript.Chain(script.steps), TutorialScript.Chain(script.anytime));
        engine.SetupSteps(script);
        // Later, the chain's jump would hide the cloud that has just been asked for.
        engine.onTutorialInitializeStart += Leave;
        engine.onStartStage += Lead;
        engine.onStepEnd += End;
        chain.TutorialStepStarted += Follow;
        chain.NonLinearStepShown += ShowOutOfTurn;
        chain.NonLinearStepCompleted += Complete;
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
        if (engine.CurrentStepTag != step.StepTag)
        {
            engine.SkipTo(step.StepTag);
            // It may have led further, past what is done already.
            if (chain.currentTutorialStep != step) return;
        }
        if (chain.IsShown && shown != step) Show(step);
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
                if (call.Delay > 0) Routines.After(call.Delay, () => { if (shown == step) call.Do(); }); else call.Do();
            }
            if (shown == step && written.until != NotificationType.None) listener.Subscribe(written.until);
            else if (shown == step && !written.IsSpoken && step.NextStep is not null && written.triggers.Length == 0) chain.IncrementCurrentStep();
        }
    }

    void End(TutorialStep step)
    {
        if (step != engine.CurrentStep) return;
        shown = null;
        listener.ForgetStep();
        foreach (var module in ui.Modules) module.ExecuteOnStepEnd(step);
        ui.CleanUpAllTutorialUI(step);
        foreach (var text in script[step.StepTag].after) ScriptedCall.Read(text).Do();
    }

    // Visits --------------------------------------------------------------------------------------------------------------

    protected override void OnStarted() => Run(WatchForVisits());

    /// <summary>What most steps show belongs to the player's own hospital; elsewhere there is the way home, and what the step shows there.</summary>
    IEnumerator<float> WatchForVisits()
    {
        var wasAway = false;
        while (true)
        {
            yield return Routines.Seconds(0.5f);
            if (VisitingController.Visiting == wasAway) continue;
            wasAway = !wasAway;
            foreach (var module in ui.Modules)
            {
                module.Hide();
                if (shown is not null) module.ExecuteOnStageStart(engine.CurrentStep, 0);
            }
        }
    }

    // Steps that come at any time -----------------------------------------------------------------------------------------

    void ShowOutOfTurn(HospitalTutorialStep step)
    {
        foreach (var module in ui.Modules) module.ExecuteOnStageStart(engine.FindNonLinear(step.StepTag)!, 0);
        foreach (var text in script[step.StepTag].does) ScriptedCall.Read(text).Do();
    }

    void Complete(StepTag tag)
    {
        if (engine.FindNonLinear(tag) is { } step) engine.MarkNonLinearStepAsCompleted(step);
    }
}
