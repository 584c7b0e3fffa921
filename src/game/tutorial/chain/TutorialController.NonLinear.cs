namespace Wendmoor.TutorialChain;

// Steps that come whenever their time has come, each once: newspapers, the first booster, the first present.
public abstract partial class TutorialController
{
    readonly NonLinearCompletion completion = new();
    Action? onSetStep;
    Routine? showing;

    /// <summary>Such a step is to be seen now.</summary>
    public event Action<HospitalTutorialStep>? NonLinearStepShown;

    /// <summary>Such a step counts as done, shown or not.</summary>
    public event Action<StepTag>? NonLinearStepCompleted;

    /// <param name="parsedDict">As <see cref="GetParsedNonLinearCompletion"/> writes it; null opens all of them anew.</param>
    public void LoadNonLinearStepsCompletion(string? parsedDict) => completion.Load(parsedDict, NonLinearStepsList.Select(static step => step.StepTag));

    public string GetParsedNonLinearCompletion() => completion.ToString();

    /// <summary>Who wants no guide has seen them all.</summary>
    public bool IsNonLinearStepCompleted(StepTag tag) => !Guides.ShowTutorials || completion.IsDone(tag);

    public void SubscribeNonLinearSteps()
    {
        foreach (var step in NonLinearStepsList)
            if (!completion.IsDone(step.StepTag)) SubscribeToStepCondition(step.NecessaryCondition);
    }

    public void MarkNonLinearStepAsCompleted(StepTag tag)
    {
        completion.Mark(tag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        Listeners.Tell(NonLinearStepCompleted, tag, "a step of the tutorial that is done");
    }

    /// <summary>Shows the step as soon as nothing else is being said.</summary>
    public void SetNonLinearStep(StepTag tag)
    {
        onSetStep = null;
        showing?.Stop();
        showing = Run(TryShowNonLinearStepCoroutine(tag));
    }

    IEnumerator<float> TryShowNonLinearStepCoroutine(StepTag tag)
    {
        while (Ui is { } ui && ui.ShouldWait()) yield return Routines.Seconds(1);
        yield return Routines.NextFrame;
        // It would lie over what the player is being asked for.
        if (IsSpeaking) onSetStep = () => SetNonLinearStep(tag);
        else ShowNonLinearStep(tag);
    }

    /// <summary>The present step says something just now.</summary>
    protected virtual bool IsSpeaking => currentTutorialStep.NecessaryCondition == Condition.NoCondition ? currentTutorialStep.StepInfoType != StepInfoType.None : ConditionFulified;

    void ShowNonLinearStep(StepTag tag)
    {
        if (NonLinearStepsList.FirstOrDefault(step => step.StepTag == tag) is not { } step)
        {
            Log.Error($"NonLinear Tutorial Step NOT FOUND! Tag: {tag}");
            return;
        }
        Ui?.StopShowCoroutines();
        Ui?.TargetCamera(step, true);
        if (step.ForceCloseHovers) UIController.Current?.CloseActiveHover();
        Ui?.ShowGuidesInformation(step);
        Listeners.Tell(NonLinearStepShown, step, "a step of the tutorial out of turn");
    }

    void InvokeOnSetStep()
    {
        var waiting = onSetStep;
        onSetStep = null;
        waiting?.Invoke();
    }
}
