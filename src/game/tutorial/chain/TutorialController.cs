using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

/// <summary>
/// The chain of tutorial steps in a scene. It knows which step the player has reached, reports every change, and gives the player the coins and
/// experience for completed steps. <see cref="NotificationListener"/> moves the player on when something happens in the game. Features access the
/// chain through <see cref="TutorialStatus.Progress"/>.
/// </summary>
public abstract partial class TutorialController : Component, ITutorialProgress
{
    sealed class Slot { public TutorialController? Chain; }
    static readonly PerRun<Slot> slot = new(static () => new());

    readonly Dictionary<StepTag, int> stepTagIndexDict = [];
    readonly HospitalTutorialStep defaultStep = new() { NotificationType = NotificationType.Error, StepInfoType = StepInfoType.None };

    /// <summary>The chain of the current scene; null in a scene without one.</summary>
    public static TutorialController? Instance => slot.Value.Chain is { IsDestroyed: false } chain ? chain : null;

    // The index of the current step; null while no record is loaded. If the tutorial jumps to an unknown step, the index stays the same and
    // isUnknownStep is set.
    int? currentIndex;
    bool isUnknownStep;
    double enteredAt;

    /// <summary>
    /// Raised when the player has moved from one step to another. The first argument is the old step, or None if a record has just been loaded.
    /// The second one is the new step, or None if another record is being loaded.
    /// </summary>
    public event Action<StepTag, StepTag>? StepEntered;

    /// <summary>Raised when a step begins, and again when its condition has been met.</summary>
    public event Action<HospitalTutorialStep>? TutorialStepStarted;

    public int CurrentTutorialStepIndex => currentIndex ?? 0;
    public StepTag CurrentTutorialStepTag => currentIndex is { } index ? TutorialStepsList[index].StepTag : StepTag.None;

    public bool ConditionFulified { get; private set; }

    public IReadOnlyList<HospitalTutorialStep> TutorialStepsList { get; private set; } = [];
    public IReadOnlyList<HospitalTutorialStep> NonLinearStepsList { get; private set; } = [];

    /// <summary>
    /// Whether the tutorial is about to continue by itself, for example because a patient is on the way. This becomes false if nothing has
    /// happened after a while, or when the condition of the step has been met, because the player then has to do something.
    /// </summary>
    public bool ContinuesSoon =>
        currentTutorialStep.ContinuesByItself && !ConditionFulified && Engine.Current.Clock.Time - enteredAt < MaxContinueDelay;
    const float MaxContinueDelay = 120;

    /// <summary>The current step. If no record is loaded, or after a jump to a step that isn't in the chain, this is a step without a tag.</summary>
    public HospitalTutorialStep currentTutorialStep => currentIndex is { } index && !isUnknownStep ? TutorialStepsList[index] : defaultStep;

    protected static TutorialUIController? Ui => TutorialUIController.Instance;
    static BaseCameraController? Camera => AreaMapController.Map?.engineController.MainCamera;

    protected override void OnCreated()
    {
        slot.Value.Chain = this;
        TutorialStatus.Progress = this;
        NotificationCenter.Instance.FullscreenTutHidden.Notification += OnPageClosed;
    }

    protected override void OnDestroyed() => NotificationCenter.Instance.FullscreenTutHidden.Notification -= OnPageClosed;

    public void SetSteps(IReadOnlyList<HospitalTutorialStep> linearSteps, IReadOnlyList<HospitalTutorialStep> nonLinearSteps)
    {
        TutorialStepsList = linearSteps;
        NonLinearStepsList = nonLinearSteps;
        stepTagIndexDict.Clear();
        foreach (var step in linearSteps)
            if (!stepTagIndexDict.TryAdd(step.StepTag, step.StepID))
                Log.Error($"Error while creating stepTagIndexDict, while trying to add {step.StepTag}, {step.StepID}");
        Log.Info($"Total steps: {stepTagIndexDict.Count}");
    }

    // Methods for subclasses to override -----------------------------------------------------------------------------------

    /// <summary>Called when the current step begins, and again when its condition has been met.</summary>
    protected abstract void SetTutorialStep();

    /// <summary>Called before a step begins or is shown, so that a subclass can remove anything that the previous step has put on the map.</summary>
    protected virtual void ResetTutorialSpecialAnimsPos() { }

    public virtual void SubscribeToStepCondition(Condition condition) => NotificationListener.Instance?.Subscribe(condition);

    // Moving on -----------------------------------------------------------------------------------------------------------

    /// <summary>Jumps to a step. If the chain doesn't contain the step, the player's progress stays the same, and there is no step to show.</summary>
    public void SetStep(StepTag tutorialStepName)
    {
        if (Ui is { } ui)
        {
            ui.BlinkDrawerButton(isBlinking: false);
            ui.HideIndicator();
            ui.InGameCloud.Hide(forceHide: false);
            ui.StopShowCoroutines();
        }
        ConditionFulified = !TutorialStatus.ShowTutorials;
        if (Camera is { } camera) camera.BlockUserInput = false;
        SubscribeNonLinearSteps();
        if (stepTagIndexDict.TryGetValue(tutorialStepName, out var index)) EnterStep(index);
        else
        {
            isUnknownStep = true;
            SetCurrentStep();
        }
    }

    /// <summary>Forgets the current step, so that the step of a newly loaded record begins from the start, even if it is the same one.</summary>
    public void Reset()
    {
        ConditionFulified = false;
        SetCurrentIndex(null);
    }

    void EnterStep(int index)
    {
        SetCurrentIndex(index);
        // SetCurrentIndex may have moved on to a later step, because the player had already done what this one asks for.
        if (currentIndex == index) SetCurrentStep();
    }

    void SetCurrentIndex(int? index)
    {
        var from = CurrentTutorialStepTag;
        currentIndex = index;
        isUnknownStep = false;
        enteredAt = Engine.Current.Clock.Time;
        if (from != CurrentTutorialStepTag) Listeners.Notify(StepEntered, from, CurrentTutorialStepTag, "the player's way through the tutorial");
    }

    /// <summary>
    /// Begins the current step. If the step has to wait for a condition, this is called again when the condition has been met, and the step is
    /// shown then.
    /// </summary>
    public void SetCurrentStep()
    {
        ResetTutorialSpecialAnimsPos();
        Ui?.StopShowCoroutines();
        Camera?.StopFollowing();
        SetTutorialStep();
    }

    /// <summary>If there is a next step, begins it and gives the player the coins and experience for the one that has just ended.</summary>
    public void IncrementCurrentStep()
    {
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.Tutorial), CurrentTutorialStepIndex, CurrentTutorialStepTag.ToString());
        Ui?.HideTapToContinue();
        var finishedStep = currentTutorialStep;
        if (Camera is { } camera) camera.BlockUserInput = finishedStep is { UseCameraTargeting: true, CameraLocked: true };
        if (finishedStep.NextStep is null)
        {
            Log.Info("Next Step null");
            return;
        }
        ConditionFulified = false;
        Ui?.HideIndicator();
        EnterStep(CurrentTutorialStepIndex + 1);
        GiveCashAndExp(finishedStep.CoinsReward, finishedStep.ExperienceReward);
    }

    public void ConfirmConditionExecution() => ConditionFulified = true;

    static void GiveCashAndExp(int coinReward, int expReward)
    {
        var player = Game.Instance.gameState();
        if (coinReward > 0) player.Give(new Gift(ResourceType.Coin, coinReward), EconomySource.Tutorial);
        if (expReward > 0) player.Give(new Gift(ResourceType.Exp, expReward), EconomySource.Tutorial);
    }

    protected void InvokeNewStepEvent(HospitalTutorialStep stepInfo) => Listeners.Notify(TutorialStepStarted, stepInfo, "a step of the tutorial");

    public bool CanShowStep => currentTutorialStep.NecessaryCondition == Condition.NoCondition || ConditionFulified;

    protected void ShowCurrentStepPopupInformation()
    {
        if (VisitingController.Visiting && !StepIsInWiseHospital(CurrentTutorialStepTag)) return;
        if (!ConditionFulified
            && CurrentTutorialStepTag is StepTag.first_yellow_patient_popup_open or StepTag.first_green_patient_popup_open or StepTag.bubble_boy_arrow
            or StepTag.vip_flyby_emma_1 or StepTag.bacteria_emma_micro_1) return;
        if (CurrentTutorialStepTag != StepTag.level_19) Ui?.ShowGuidesInformation(currentTutorialStep);
    }

    // Queries -------------------------------------------------------------------------------------------------------------

    StepTag ITutorialProgress.CurrentStepTag => CurrentTutorialStepTag;

    /// <summary>Returns the index of a step; -1 if it isn't in the chain, as is the case for steps that can come at any time.</summary>
    public int GetStepId(StepTag stepTag) => stepTagIndexDict.GetValueOrDefault(stepTag, -1);

    public bool IsTutorialStepCompleted(StepTag tag) => GetStepId(tag) < CurrentTutorialStepIndex;
    public bool IsTutorialStepEqual(StepTag tag) => CurrentTutorialStepIndex == GetStepId(tag);
    public HospitalTutorialStep GetCurrentStepData() =>
        CurrentTutorialStepIndex < TutorialStepsList.Count ? TutorialStepsList[CurrentTutorialStepIndex] : defaultStep;

    public RotatableObject? FindObjectForStep() => AreaMapController.Map?.FindRotatableObject(GetCurrentStepData().TargetMachineTag);

    /// <summary>Whether the step takes place in the old doctor's hospital.</summary>
    public static bool StepIsInWiseHospital(StepTag tag) => tag is StepTag.wise_pharmacy or StepTag.wise_thank_you;
}
