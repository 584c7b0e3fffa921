namespace Wendmoor.TutorialChain;

// Manages steps that can come at any time, such as newspapers.
public abstract partial class TutorialController
{
    Routine? showRoutine;
    readonly HashSet<StepTag> delayedSteps = [];

    public NonLinearCompletion Completion { get; } = new();

    /// <summary>Raised when a step that can come at any time is shown.</summary>
    public event Action<HospitalTutorialStep>? NonLinearStepShown;

    /// <summary>Raised by <see cref="MarkNonLinearStepAsCompleted"/>, whether the step has been shown or not.</summary>
    public event Action<StepTag>? NonLinearStepCompleted;

    /// <summary>Raised when a step's page, such as a newspaper, has been marked as read. Any reward for it is then given.</summary>
    public event Action<StepTag>? PageRead;

    /// <param name="parsedDict">The text that <see cref="GetParsedNonLinearCompletion"/> returned earlier; null if there is none.</param>
    public void LoadNonLinearStepsCompletion(string? parsedDict) => Completion.Load(parsedDict, NonLinearStepsList.Select(static step => step.StepTag));

    public string GetParsedNonLinearCompletion() => Completion.ToString();

    /// <summary>
    /// Whether the step is done, or its page, such as a newspaper, is waiting to be read. Always true while the tutorial is switched off.
    /// </summary>
    public bool IsNonLinearStepCompleted(StepTag tag) => !TutorialStatus.ShowTutorials || Completion.IsUnreadOrDone(tag);

    public void SubscribeNonLinearSteps()
    {
        foreach (var step in NonLinearStepsList)
            if (!Completion.IsUnreadOrDone(step.StepTag)) SubscribeToStepCondition(step.NecessaryCondition);
    }

    public void MarkNonLinearStepAsCompleted(StepTag tag)
    {
        Completion.MarkDone(tag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        Listeners.Notify(NonLinearStepCompleted, tag, "a step of the tutorial that is done");
    }

    /// <summary>Shows the step as soon as possible. If the program ends before that, the step is shown after the next start.</summary>
    public void SetNonLinearStep(StepTag tag)
    {
        if (FindNonLinear(tag) is null)
        {
            Log.Error($"NonLinear Tutorial Step NOT FOUND! Tag: {tag}");
            return;
        }
        Completion.MarkUnread(tag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        ShowUnreadPages();
    }

    HospitalTutorialStep? FindNonLinear(StepTag tag) => NonLinearStepsList.FirstOrDefault(step => step.StepTag == tag);

    /// <summary>Shows all pages that are waiting to be read, one after another, unless the tutorial is switched off.</summary>
    public void ShowUnreadPages()
    {
        if (showRoutine is not { IsRunning: true }) showRoutine = StartRoutine(ShowOneByOne());
    }

    IEnumerator<float> ShowOneByOne()
    {
        yield return Routines.NextFrame;
        while (TutorialStatus.ShowTutorials && NonLinearStepsList.FirstOrDefault(step => Completion.IsUnread(step.StepTag)) is { } step)
        {
            // Don't interrupt what the player is doing, such as a visit or the current step.
            if (VisitingController.Visiting || IsSpeaking || Ui is { } ui && ui.ShouldWait())
            {
                delayedSteps.UnionWith(NonLinearStepsList.Select(static step => step.StepTag).Where(Completion.IsUnread));
                yield return Routines.Seconds(1);
            }
            // If the page has had to wait, also let the player close any open popups first.
            else if (IsPageOpen || delayedSteps.Contains(step.StepTag) && UIController.Current?.isAnyPopupActive() == true) yield return Routines.Seconds(1);
            else
            {
                ShowNonLinearStep(step);
                if (!IsPageOpen) MarkPageAsRead(step.StepTag);
                yield return Routines.NextFrame;
            }
        }
    }

    static bool IsPageOpen => Ui is { fullscreenPopUp.PopupActive: true };

    /// <summary>Whether pages that can come at any time, such as newspapers, have to wait for the current step.</summary>
    protected internal virtual bool IsSpeaking =>
        currentTutorialStep.NecessaryCondition == Condition.NoCondition ? currentTutorialStep.StepInfoType != StepInfoType.None : ConditionFulified;

    void ShowNonLinearStep(HospitalTutorialStep step)
    {
        Ui?.StopShowCoroutines();
        Ui?.TargetCamera(step, is_delay: true);
        if (step.ForceCloseHovers) UIController.Current?.CloseActiveHover();
        Ui?.ShowGuidesInformation(step);
        Listeners.Notify(NonLinearStepShown, step, "a step of the tutorial that can come at any time");
    }

    void OnPageClosed(FullscreenTutHiddenEventArgs _)
    {
        if (Ui?.fullscreenPopUp.ShownStep is { } tag) MarkPageAsRead(tag);
    }

    void MarkPageAsRead(StepTag tag)
    {
        if (Completion.TryMarkRead(tag)) Listeners.Notify(PageRead, tag, "a page that has been read");
    }
}
