namespace Wendmoor.TutorialChain;

// Steps that come whenever their time has come, each once: newspapers, the first booster, the first present.
public abstract partial class TutorialController
{
    Routine? showing;
    readonly HashSet<StepTag> late = [];

    /// <summary>Which of them have come.</summary>
    public NonLinearCompletion Completion { get; } = new();

    /// <summary>Such a step is to be seen now.</summary>
    public event Action<HospitalTutorialStep>? NonLinearStepShown;

    /// <summary>Such a step counts as done, shown or not.</summary>
    public event Action<StepTag>? NonLinearStepCompleted;

    /// <summary>The player has read a page for the first time; only now it pays.</summary>
    public event Action<StepTag>? PageRead;

    /// <param name="parsedDict">As <see cref="GetParsedNonLinearCompletion"/> writes it; null opens all of them anew.</param>
    public void LoadNonLinearStepsCompletion(string? parsedDict) => Completion.Load(parsedDict, NonLinearStepsList.Select(static step => step.StepTag));

    public string GetParsedNonLinearCompletion() => Completion.ToString();

    /// <summary>Whoever wants no guide has seen them all.</summary>
    public bool IsNonLinearStepCompleted(StepTag tag) => !Guides.ShowTutorials || Completion.IsDone(tag);

    public void SubscribeNonLinearSteps()
    {
        foreach (var step in NonLinearStepsList)
            if (!Completion.IsDone(step.StepTag)) SubscribeToStepCondition(step.NecessaryCondition);
    }

    public void MarkNonLinearStepAsCompleted(StepTag tag)
    {
        Completion.Mark(tag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        Listeners.Tell(NonLinearStepCompleted, tag, "a step of the tutorial that is done");
    }

    /// <summary>Shows the step as soon as nothing else is being said, if need be after the next start of the program.</summary>
    public void SetNonLinearStep(StepTag tag)
    {
        if (FindNonLinear(tag) is null)
        {
            Log.Error($"NonLinear Tutorial Step NOT FOUND! Tag: {tag}");
            return;
        }
        Completion.Expect(tag);
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        ShowUnread();
    }

    HospitalTutorialStep? FindNonLinear(StepTag tag) => NonLinearStepsList.FirstOrDefault(step => step.StepTag == tag);

    /// <summary>Shows one after another what still waits to be read.</summary>
    public void ShowUnread()
    {
        if (showing is not { IsRunning: true }) showing = Run(ShowOneByOne());
    }

    IEnumerator<float> ShowOneByOne()
    {
        yield return Routines.NextFrame;
        while (Guides.ShowTutorials && NonLinearStepsList.FirstOrDefault(step => Completion.IsUnread(step.StepTag)) is { } step)
        {
            // It would lie over what the player is being asked for.
            if (VisitingController.Visiting || IsSpeaking || Ui is { } ui && ui.ShouldWait())
            {
                late.UnionWith(NonLinearStepsList.Select(static step => step.StepTag).Where(Completion.IsUnread));
                yield return Routines.Seconds(1);
            }
            // What had to wait isn't about the popup that is open by now.
            else if (IsPageUp || late.Contains(step.StepTag) && UIController.Current?.isAnyPopupActive() == true) yield return Routines.Seconds(1);
            else
            {
                ShowNonLinearStep(step);
                if (!IsPageUp) HaveRead(step.StepTag);
                yield return Routines.NextFrame;
            }
        }
    }

    static bool IsPageUp => Ui is { fullscreenPopUp.PopupActive: true };

    /// <summary>The present step says something just now.</summary>
    protected internal virtual bool IsSpeaking =>
        currentTutorialStep.NecessaryCondition == Condition.NoCondition ? currentTutorialStep.StepInfoType != StepInfoType.None : ConditionFulified;

    void ShowNonLinearStep(HospitalTutorialStep step)
    {
        Ui?.StopShowCoroutines();
        Ui?.TargetCamera(step, true);
        if (step.ForceCloseHovers) UIController.Current?.CloseActiveHover();
        Ui?.ShowGuidesInformation(step);
        Listeners.Tell(NonLinearStepShown, step, "a step of the tutorial out of turn");
    }

    void ReadPage(FullscreenTutHiddenEventArgs _)
    {
        if (Ui?.fullscreenPopUp.Shown is { } tag) HaveRead(tag);
    }

    void HaveRead(StepTag tag)
    {
        if (Completion.Read(tag)) Listeners.Tell(PageRead, tag, "a page that has been read");
    }
}
