using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// What the steps of the tutorial open for good, and which of those that come at any time are done. It asks the chain where the player is, and
/// follows him: what he leaves ends, what he passes is open, and what he comes to begins, unless it has been done already.
/// </summary>
public sealed partial class TutorialController(TutorialChain.TutorialController chain) : Component, IGuide
{
    sealed class Slot { public TutorialController? Controller; public bool wiseVisitedThisSession; }
    static readonly PerRun<Slot> slot = new(static () => new());

    /// <summary>Steps at which nobody can go on after a pause, and where they go on instead.</summary>
    static readonly Dictionary<StepTag, StepTag> initializationTagMap = new()
    {
        // The card is closed by now. From there on all that has been done is passed over.
        [StepTag.diagnose_open_patient_card] = StepTag.emma_on_Xray, [StepTag.diagnose_text] = StepTag.emma_on_Xray,
        [StepTag.positive_energy_text] = StepTag.emma_on_Xray,
    };

    readonly List<Routine> delayedTriggerables = [];
    TutorialStep[] linear = [], nonLinear = [];
    TutorialScript script = null!;

    public static TutorialController? Instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    /// <summary>Which of the pages have come that come at any time. Others that pay stand there too, for a page pays once.</summary>
    public NonLinearCompletion Completion => chain.Completion;

    public event Action? onTutorialInitializeStart;
    public event Action<TutorialStep>? onStepStart, onStepEnd;
    public event Action<TutorialStep, int>? onStartStage;

    protected override void OnCreated()
    {
        slot.Value.Controller = this;
        Guides.Engine = this;
        chain.StepEntered += Follow;
    }

    /// <summary>Takes its steps out of the script, and gives the chain the same.</summary>
    public void SetupSteps(TutorialScript script)
    {
        this.script = script;
        chain.SetSteps(TutorialScript.Chain(script.steps), TutorialScript.Chain(script.anytime));
        (linear, nonLinear) = (Array.ConvertAll(script.steps, Bind), Array.ConvertAll(script.anytime, Bind));

        TutorialStep Bind(ScriptedStep step) => step.Bind((action, delay, isPermanent) => Schedule(step.tag, action, delay, isPermanent));
    }

    public StepTag finalStepTag => script.finalStep;

    /// <summary>The first one, while no record is loaded.</summary>
    public TutorialStep CurrentStep => linear[chain.CurrentTutorialStepIndex];

    public TutorialStep? FindNonLinear(StepTag tag) => Array.Find(nonLinear, step => step.StepTag == tag);

    public TutorialStep? Find(StepTag tag) => Array.Find(linear, step => step.StepTag == tag) ?? FindNonLinear(tag);

    // Questions -----------------------------------------------------------------------------------------------------------

    public StepTag CurrentStepTag => CurrentStep.StepTag;
    public bool IsTutorialStepCompleted(StepTag tag) => chain.GetStepId(tag) is >= 0 and var index && index < chain.CurrentTutorialStepIndex;
    public bool IsNonLinearStepCompleted(StepTag tag) => Completion.IsDone(tag);

    // From one step to another --------------------------------------------------------------------------------------------

    /// <summary>Begins where the player has stopped. Whatever earlier steps have opened is open again.</summary>
    public void Init(StepTag tag)
    {
        Listeners.Tell(onTutorialInitializeStart, "the tutorial's begin");
        chain.Leave();
        while (initializationTagMap.TryGetValue(tag, out var instead)) tag = instead;
        if (tag == script.stepPriorToWise && slot.Value.wiseVisitedThisSession) tag = script.stepRightAfterWise;
        foreach (var step in nonLinear)
            if (Completion.IsDone(step.StepTag)) Pass(step); else Begin(step, MarkNonLinearStepAsCompleted);
        var start = chain.GetStepId(tag);
        foreach (var step in linear.Take(start < 0 ? linear.Length : start)) Pass(step);
        TutorialLogger.Log(start < 0 ? "Step tag not found in list! For now starting from 0."
            : tag == finalStepTag ? "Reached end of tutorial" : $"Starting from step {start} with tag {tag}");
        chain.SetStep(linear[Math.Max(start, 0)].StepTag);
    }

    /// <summary>Jumps ahead. Whatever the steps between would have opened is open; all else that they would have done is left out.</summary>
    public void SkipTo(StepTag tag)
    {
        TutorialLogger.Log($"SKIP TUTORIAL from {CurrentStepTag} to {tag}");
        if (chain.GetStepId(tag) > chain.CurrentTutorialStepIndex) chain.SetStep(tag);
        if (tag == CurrentStepTag) CurrentStep.ForceMoveOnToStage(CurrentStep.stages.Length - 1);
    }

    void IGuide.SetStep(StepTag tag) => SkipTo(tag);

    /// <summary>The player has gone on, or a record is left or loaded.</summary>
    void Follow(StepTag from, StepTag to)
    {
        TutorialLogger.Log($"From {from} to {to}");
        var (left, entered) = (chain.GetStepId(from), chain.GetStepId(to));
        if (left >= 0)
        {
            linear[left].UnsubscribeListeners();
            StopDelayedTriggerables();
            // One that has ended by itself has done so already.
            for (var i = left; i < entered; i++)
                if (i > left || !linear[i].Completed) Pass(linear[i]);
            Listeners.Tell(onStepEnd, linear[left], "the end of a step");
        }
        if (entered >= 0) Begin(linear[entered], GoToNextStep);
    }

    void Begin(TutorialStep step, Action<TutorialStep> onEnd)
    {
        step.StartStep(onEnd, (step, stage) => Listeners.Tell(onStartStage, step, stage, "the begin of a stage"), 0);
        Listeners.Tell(onStepStart, step, "the begin of a step");
    }

    /// <summary>A step has ended by itself.</summary>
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

    // Steps that come at any time -----------------------------------------------------------------------------------------

    public void MarkNonLinearStepAsCompleted(TutorialStep step)
    {
        step.Completed = true;
        Completion.Mark(step.StepTag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        Listeners.Tell(onStepEnd, step, "the end of a step");
    }

    public void LoadNonLinearStepsCompletion(string? text) =>
        Completion.Load(text, [.. nonLinear.Select(static step => step.StepTag),
            .. script.steps.Where(static step => step.Pays).Select(static step => step.tag)]);
    public string GetParsedNonLinearCompletion() => Completion.ToString();

    // What steps do -------------------------------------------------------------------------------------------------------

    /// <summary>What it would have opened is open; all else that it would have done is left out.</summary>
    static void Pass(TutorialStep step)
    {
        step.Completed = true;
        foreach (var stage in step.stages)
            foreach (var action in stage.onStartTriggerables.Concat(stage.onEndtriggerables))
                if (action.isPermanent) action.method();
    }

    /// <summary>
    /// Does something on the next frame or later. What a step does for itself is left out when the player has gone on meanwhile; what it opens
    /// for good is not.
    /// </summary>
    void Schedule(StepTag tag, Action action, float delay, bool isPermanent)
    {
        Run(Later());

        IEnumerator<float> Later()
        {
            yield return delay > 0 ? Routines.Seconds(delay) : Routines.NextFrame;
            if (isPermanent || CurrentStepTag == tag || FindNonLinear(tag) is { IsRunning: true }) action();
        }
    }

    /// <summary>For what ends with the stage.</summary>
    public void InvokeTriggerableDelayed(Action method, float delay)
    {
        if (delay <= 0) method();
        else delayedTriggerables.Add(Run(Later()));

        IEnumerator<float> Later()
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

    /// <summary>The neighbour's hospital has been seen; after a pause nobody is sent there again.</summary>
    public void SetWiseVisited() => slot.Value.wiseVisitedThisSession |= Guides.ShowTutorials;
}
