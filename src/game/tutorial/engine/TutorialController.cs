using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Runs the tutorial's steps. When the player moves on, the old step ends, any steps in between only unlock their features, and the new step
/// begins. If the player has already done what the new step asks for, it ends immediately.
/// </summary>
public sealed partial class TutorialController(TutorialChain.TutorialController chain) : Component, ITutorialProgress
{
    sealed class Slot { public TutorialController? Controller; public bool wiseVisitedThisSession; }
    static readonly PerRun<Slot> slot = new(static () => new());

    /// <summary>Steps that can't be continued when the hospital has been loaded again, and the steps from which the player continues instead.</summary>
    static readonly Dictionary<StepTag, StepTag> initializationTagMap = new()
    {
        // These steps are about a patient's card, which is closed after loading.
        [StepTag.diagnose_open_patient_card] = StepTag.emma_on_Xray, [StepTag.diagnose_text] = StepTag.emma_on_Xray,
        [StepTag.positive_energy_text] = StepTag.emma_on_Xray,
        // These steps are about a popup that is closed after loading: the daily quests, and what people say about the hospital.
        [StepTag.daily_quests_popup_1] = StepTag.daily_quests_unlocked, [StepTag.daily_quests_popup_2] = StepTag.daily_quests_unlocked,
        [StepTag.REPUTATION_INFO] = StepTag.REPUTATION_BUTTON_TAP,
        // In an old record, the epidemic centre may not be unwrapped yet. If it is, the tutorial returns to this step at once.
        [StepTag.epidemy_starting] = StepTag.epidemy_emma,
    };

    readonly List<Routine> delayedTriggerables = [];
    TutorialStep[] linearSteps = [], nonLinearSteps = [];
    TutorialScript script = null!;

    public static TutorialController? Instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    public NonLinearCompletion Completion => chain.Completion;

    public event Action? onTutorialInitializeStart;
    public event Action<TutorialStep>? onStepStart, onStepEnd;
    public event Action<TutorialStep, int>? onStartStage;

    protected override void OnCreated()
    {
        slot.Value.Controller = this;
        TutorialStatus.Runner = this;
        chain.StepEntered += OnChainMoved;
    }

    /// <summary>
    /// Creates each step of the script twice: once for this controller, which runs it, and once for the chain, which tracks the player's
    /// progress.
    /// </summary>
    public void SetupSteps(TutorialScript script)
    {
        this.script = script;
        chain.SetSteps(TutorialScript.CreateChain(script.steps), TutorialScript.CreateChain(script.anytime));
        linearSteps = Array.ConvertAll(script.steps, CreateEngineStep);
        nonLinearSteps = Array.ConvertAll(script.anytime, CreateEngineStep);

        TutorialStep CreateEngineStep(ScriptedStep step) =>
            step.CreateStep((action, delay, isPermanent) => ScheduleAction(step.tag, action, delay, isPermanent));
    }

    public StepTag finalStepTag => script.finalStep;

    /// <summary>The current step, or the first step if no record is loaded.</summary>
    public TutorialStep CurrentStep => linearSteps[chain.CurrentTutorialStepIndex];

    public TutorialStep? FindNonLinear(StepTag tag) => Array.Find(nonLinearSteps, step => step.StepTag == tag);

    public TutorialStep? Find(StepTag tag) => Array.Find(linearSteps, step => step.StepTag == tag) ?? FindNonLinear(tag);

    // Queries -------------------------------------------------------------------------------------------------------------

    public StepTag CurrentStepTag => CurrentStep.StepTag;
    public bool IsTutorialStepCompleted(StepTag tag) => chain.GetStepId(tag) is >= 0 and var index && index < chain.CurrentTutorialStepIndex;
    public bool IsNonLinearStepCompleted(StepTag tag) => Completion.IsUnreadOrDone(tag);

    // From one step to another --------------------------------------------------------------------------------------------

    /// <summary>Continues the tutorial from a step. Everything that earlier steps have unlocked is unlocked again.</summary>
    public void Init(StepTag tag)
    {
        Listeners.Notify(onTutorialInitializeStart, "the start of the tutorial");
        chain.Reset();
        while (initializationTagMap.TryGetValue(tag, out var replacement)) tag = replacement;
        if (tag == script.stepPriorToWise && slot.Value.wiseVisitedThisSession) tag = script.stepRightAfterWise;
        foreach (var step in nonLinearSteps)
            if (Completion.IsUnreadOrDone(step.StepTag)) CompleteAndUnlock(step); else BeginStep(step, MarkNonLinearStepAsCompleted);
        var start = chain.GetStepId(tag);
        foreach (var step in linearSteps.Take(start < 0 ? linearSteps.Length : start)) CompleteAndUnlock(step);
        TutorialLogger.Log(start < 0 ? "Step tag not found in list! For now starting from 0."
            : tag == finalStepTag ? "Reached end of tutorial" : $"Starting from step {start} with tag {tag}");
        chain.SetStep(linearSteps[Math.Max(start, 0)].StepTag);
    }

    /// <summary>Jumps ahead to a step. The steps in between unlock their features, but their other actions are skipped.</summary>
    public void SkipTo(StepTag tag)
    {
        TutorialLogger.Log($"SKIP TUTORIAL from {CurrentStepTag} to {tag}");
        if (chain.GetStepId(tag) > chain.CurrentTutorialStepIndex) chain.SetStep(tag);
        if (tag == CurrentStepTag) CurrentStep.ForceMoveOnToStage(CurrentStep.stages.Length - 1);
    }

    void ITutorialProgress.SetStep(StepTag tag) => SkipTo(tag);

    /// <summary>Called when the player has moved to another step, or when another record is being loaded.</summary>
    void OnChainMoved(StepTag from, StepTag to)
    {
        TutorialLogger.Log($"From {from} to {to}");
        var previousIndex = chain.GetStepId(from);
        var newIndex = chain.GetStepId(to);
        if (previousIndex >= 0)
        {
            linearSteps[previousIndex].UnsubscribeListeners();
            StopDelayedTriggerables();
            // A step that has ended by itself has already unlocked its features.
            for (var i = previousIndex; i < newIndex; i++)
                if (i > previousIndex || !linearSteps[i].Completed) CompleteAndUnlock(linearSteps[i]);
            Listeners.Notify(onStepEnd, linearSteps[previousIndex], "the end of a step");
        }
        if (newIndex >= 0) BeginStep(linearSteps[newIndex], GoToNextStep);
    }

    void BeginStep(TutorialStep step, Action<TutorialStep> onEnd)
    {
        step.StartStep(onEnd, (step, stage) => Listeners.Notify(onStartStage, step, stage, "the start of a stage"), stage: 0);
        Listeners.Notify(onStepStart, step, "the start of a step");
    }

    /// <summary>Called when a step has ended because its triggers have fired or its conditions are met.</summary>
    void GoToNextStep(TutorialStep step)
    {
        if (chain.GetCurrentStepData().NextStep is { } next)
        {
            chain.SetStep(next.StepTag);
            return;
        }
        TutorialLogger.Log("Reached end of tutorial");
        SaveSynchronizer.Instance.InstantSave();
    }

    // Steps that can come at any time -----------------------------------------------------------------------------------------

    public void MarkNonLinearStepAsCompleted(TutorialStep step)
    {
        step.Completed = true;
        Completion.MarkDone(step.StepTag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        Listeners.Notify(onStepEnd, step, "the end of a step");
    }

    public void LoadNonLinearStepsCompletion(string? text) =>
        Completion.Load(text, [.. nonLinearSteps.Select(static step => step.StepTag),
            .. script.steps.Where(static step => step.HasReward).Select(static step => step.tag)]);
    public string GetParsedNonLinearCompletion() => Completion.ToString();

    // What steps do -------------------------------------------------------------------------------------------------------

    /// <summary>Marks a step as completed. The step unlocks its features, but its other actions are skipped.</summary>
    static void CompleteAndUnlock(TutorialStep step)
    {
        step.Completed = true;
        foreach (var stage in step.stages)
            foreach (var action in stage.onStartTriggerables.Concat(stage.onEndtriggerables))
                if (action.isPermanent) action.method();
    }

    /// <summary>
    /// Runs an action in the next frame or after a delay. If the step is over by then, the action is skipped, unless it unlocks something
    /// permanently.
    /// </summary>
    void ScheduleAction(StepTag tag, Action action, float delay, bool isPermanent)
    {
        StartRoutine(RunAfterDelay());

        IEnumerator<float> RunAfterDelay()
        {
            yield return delay > 0 ? Routines.Seconds(delay) : Routines.NextFrame;
            if (isPermanent || CurrentStepTag == tag || FindNonLinear(tag) is { IsRunning: true }) action();
        }
    }

    /// <summary>Runs an action after a delay, unless the player leaves the step before that.</summary>
    public void InvokeTriggerableDelayed(Action method, float delay)
    {
        if (delay <= 0) method();
        else delayedTriggerables.Add(StartRoutine(RunAfterDelay()));

        IEnumerator<float> RunAfterDelay()
        {
            yield return Routines.Seconds(delay);
            method();
        }
    }

    public void StopDelayedTriggerables()
    {
        delayedTriggerables.ForEach(static routine => routine.Stop());
        delayedTriggerables.Clear();
    }

    /// <summary>
    /// If the tutorial is switched on, remembers that the player has visited the old doctor's hospital, so that they aren't sent there again when
    /// their own hospital is loaded.
    /// </summary>
    public void SetWiseVisited() => slot.Value.wiseVisitedThisSession |= TutorialStatus.ShowTutorials;
}
