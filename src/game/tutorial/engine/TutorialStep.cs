namespace Wendmoor.TutorialSystem;

public enum LogicalOperator { AND, OR }

/// <summary>
/// A step of the tutorial, which consists of one or more stages. Each stage first runs its start actions. If its conditions are already met, it
/// ends at once and only runs the end actions that unlock something permanently. Otherwise, it waits for its triggers and then runs all end
/// actions.
/// </summary>
public sealed class TutorialStep
{
    Action<TutorialStep>? onEnd;
    Action<TutorialStep, int>? onStartStage;

    public StepTag StepTag { get; init; }

    /// <summary>The tag of the object on the map that the step is about; empty if there is none.</summary>
    public string TargetRotatableTag { get; init; } = "";

    public TutorialStepStage[] stages { get; init; } = [new()];

    /// <summary>The index of the current stage.</summary>
    public int GetCurrentStage { get; private set; }

    /// <summary>Whether the step has ended or been skipped.</summary>
    public bool Completed { get; set; }

    public bool IsRunning => onStartStage is not null && !Completed;

    TutorialStepStage? CurrentStage => GetCurrentStage < stages.Length ? stages[GetCurrentStage] : null;

    /// <summary>Begins the step. The callbacks passed to an earlier call are no longer used.</summary>
    /// <param name="stage">The index of the stage to begin with. Earlier stages are skipped, but some of their actions are still run.</param>
    public void StartStep(Action<TutorialStep> onEnd, Action<TutorialStep, int> onStageChange, int stage)
    {
        UnsubscribeListeners();
        Completed = false;
        GetCurrentStage = 0;
        this.onEnd = null;
        onStartStage = null;
        while (GetCurrentStage < stage)
        {
            if (GetCurrentStage > 0) RunActions(CurrentStage?.onStartTriggerables, onlyPermanent: false);
            EndStage(onlyPermanent: true);
        }
        this.onEnd = onEnd;
        onStartStage = onStageChange;
        BeginStage();
    }

    /// <summary>Skips all stages before this one.</summary>
    public void ForceMoveOnToStage(int stage)
    {
        while (!Completed && GetCurrentStage < stage)
        {
            UnsubscribeListeners();
            MoveToNextStage(fireOnlyPermanentTriggerables: true);
        }
    }

    void BeginStage()
    {
        onStartStage?.Invoke(this, GetCurrentStage);
        RunActions(CurrentStage?.onStartTriggerables, onlyPermanent: false);
        if (CheckConditions()) MoveToNextStage(fireOnlyPermanentTriggerables: true);
        else CurrentStage?.triggers.ForEach(trigger => trigger.Subscribe(OnTrigger));
    }

    static void RunActions(List<Triggerable>? actions, bool onlyPermanent)
    {
        foreach (var action in actions ?? [])
            if (action.isPermanent || !onlyPermanent) action.method();
    }

    /// <summary>Whether the conditions of the current stage are met. False if it has none, because it then waits for its triggers.</summary>
    bool CheckConditions()
    {
        if (CurrentStage is not { conditions.Count: > 0 } stage) return false;
        var answers = stage.conditions.ConvertAll(static condition => condition());
        return stage.conditionLogicalOperator == LogicalOperator.OR ? answers.Contains(true) : !answers.Contains(false);
    }

    void OnTrigger()
    {
        if (CurrentStage is not { } stage || stage is { triggers.Count: > 1, triggerLogicalOperator: LogicalOperator.AND }
            && !stage.triggers.TrueForAll(static trigger => trigger.triggered)) return;
        UnsubscribeListeners();
        MoveToNextStage(fireOnlyPermanentTriggerables: false);
    }

    void MoveToNextStage(bool fireOnlyPermanentTriggerables)
    {
        EndStage(fireOnlyPermanentTriggerables);
        if (GetCurrentStage < stages.Length) BeginStage(); else EndStep();
    }

    void EndStage(bool onlyPermanent)
    {
        RunActions(CurrentStage?.onEndtriggerables, onlyPermanent);
        TutorialLogger.Log($"Step {StepTag} :: Stage {GetCurrentStage} done!");
        GetCurrentStage++;
    }

    void EndStep()
    {
        Completed = true;
        UnsubscribeListeners();
        var callback = onEnd;
        onEnd = null;
        callback?.Invoke(this);
    }

    public void UnsubscribeListeners()
    {
        foreach (var stage in stages) stage.triggers.ForEach(static trigger => trigger.Unsubscribe());
    }
}

public sealed class TutorialStepStage
{
    public List<Triggerable> onStartTriggerables { get; } = [];
    public List<Triggerable> onEndtriggerables { get; } = [];
    public List<Func<bool>> conditions { get; } = [];
    public List<Trigger> triggers { get; } = [];

    /// <summary>Whether all triggers have to fire or only one. <see cref="conditionLogicalOperator"/> does the same for the conditions.</summary>
    public LogicalOperator triggerLogicalOperator { get; set; }
    public LogicalOperator conditionLogicalOperator { get; set; }
}

/// <param name="isPermanent">Whether the action unlocks something permanently. It is then also run if the step is skipped, and each time the
/// player continues from a later step.</param>
public readonly record struct Triggerable(Action method, bool isPermanent);

static class TutorialLogger
{
    public static void Log(string message) => Platform.Log.Info($"[TUTORIAL] : {message}");
}
