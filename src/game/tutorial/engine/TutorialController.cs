using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The engine of the hospital's tutorial. It owns what the record keeps: the present step, and which of the steps that come at any time are
/// done. It listens to nothing by itself but follows the chain (see <see cref="TutorialConductor"/>), and repeats what passed steps have opened.
/// </summary>
public sealed partial class TutorialController : Component, IGuide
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
    int currentStepID;

    public static TutorialController? Instance => slot.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    /// <summary>Which of the pages have come that come at any time. Others that pay stand there too, for a page pays once.</summary>
    public NonLinearCompletion Completion { get; } = new();

    public event Action? onTutorialInitializeStart;
    public event Action<TutorialStep>? onStepStart, onStepEnd;
    public event Action<TutorialStep, int>? onStartStage;

    protected override void OnCreated()
    {
        slot.Value.Controller = this;
        Guides.Engine = this;
    }

    /// <summary>Takes its steps out of the script.</summary>
    public void SetupSteps(TutorialScript script)
    {
        this.script = script;
        linear = Array.ConvertAll(script.steps, step => Bind(step, isPassed: true));
        nonLinear = Array.ConvertAll(script.anytime, step => Bind(step, isPassed: false));

        TutorialStep Bind(ScriptedStep step, bool isPassed) =>
            step.Bind((action, delay, isPermanent) => Schedule(step.tag, action, delay, isPermanent), isPassed);
    }

    public StepTag finalStepTag => script.finalStep;

    /// <summary>The last one, once all are over.</summary>
    public TutorialStep CurrentStep => linear[Math.Clamp(currentStepID, 0, linear.Length - 1)];

    public TutorialStep? FindNonLinear(StepTag tag) => Array.Find(nonLinear, step => step.StepTag == tag);

    public TutorialStep? Find(StepTag tag) => Array.Find(linear, step => step.StepTag == tag) ?? FindNonLinear(tag);

    // Questions -----------------------------------------------------------------------------------------------------------

    public StepTag CurrentStepTag => CurrentStep.StepTag;
    public bool IsTutorialStepCompleted(StepTag tag) => IndexOf(tag) is >= 0 and var index && index < currentStepID;
    public bool IsNonLinearStepCompleted(StepTag tag) => Completion.IsDone(tag);

    int IndexOf(StepTag tag) => Array.FindIndex(linear, step => step.StepTag == tag);

    // From one step to another --------------------------------------------------------------------------------------------

    /// <summary>Begins where the player has stopped. Whatever earlier steps have opened is open again.</summary>
    public void Init(StepTag tag)
    {
        Listeners.Tell(onTutorialInitializeStart, "the tutorial's begin");
        while (initializationTagMap.TryGetValue(tag, out var instead)) tag = instead;
        if (tag == script.stepPriorToWise && slot.Value.wiseVisitedThisSession) tag = script.stepRightAfterWise;
        foreach (var step in nonLinear)
            if (Completion.IsDone(step.StepTag)) FirePermanentTriggerables(step); else SetNonlinearStep(step);
        foreach (var step in linear) step.UnsubscribeListeners();
        for (var i = 0; i < linear.Length; i++)
        {
            linear[i].Completed = true;
            if (linear[i].StepTag != tag)
            {
                FirePermanentTriggerables(linear[i]);
                continue;
            }
            currentStepID = i;
            TutorialLogger.Log(tag == finalStepTag ? "Reached end of tutorial" : $"Starting from step {i} with tag {tag}");
            SetStep(linear[i], 0);
            return;
        }
        TutorialLogger.Log("Step tag not found in list! For now starting from 0.");
        currentStepID = 0;
        SetStep(linear[0], 0);
    }

    /// <summary>Jumps ahead. Whatever the steps between would have opened is open; all else that they would have done is left out.</summary>
    public void SkipTo(StepTag tag)
    {
        TutorialLogger.Log($"SKIP TUTORIAL from {CurrentStepTag} to {tag}");
        var target = IndexOf(tag);
        if (target < 0 || target < currentStepID) return;
        var last = linear[target].stages.Length - 1;
        CurrentStep.UnsubscribeListeners();
        if (target == currentStepID)
        {
            CurrentStep.ForceMoveOnToStage(last);
            return;
        }
        for (var i = currentStepID; i < target; i++) FirePermanentTriggerables(linear[i]);
        Listeners.Tell(onStepEnd, CurrentStep, "the end of a step");
        CurrentStep.Completed = true;
        currentStepID = target;
        SetStep(CurrentStep, last);
    }

    void IGuide.SetStep(StepTag tag) => SkipTo(tag);

    void SetStep(TutorialStep step, int stage)
    {
        step.StartStep(GoToNextStep, StartStage, stage);
        Listeners.Tell(onStepStart, step, "the begin of a step");
    }

    void SetNonlinearStep(TutorialStep step)
    {
        step.StartStep(MarkNonLinearStepAsCompleted, StartStage, 0);
        Listeners.Tell(onStepStart, step, "the begin of a step");
    }

    void StartStage(TutorialStep step, int stage) => Listeners.Tell(onStartStage, step, stage, "the begin of a stage");

    /// <summary>A step has ended by itself.</summary>
    void GoToNextStep(TutorialStep step)
    {
        Listeners.Tell(onStepEnd, CurrentStep, "the end of a step");
        if (!CurrentStep.Completed)
        {
            TutorialLogger.Log("Last step hasn't been completed");
            return;
        }
        currentStepID++;
        if (currentStepID < linear.Length)
        {
            SetStep(CurrentStep, 0);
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

    static void FirePermanentTriggerables(TutorialStep step)
    {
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
