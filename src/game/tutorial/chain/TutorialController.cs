using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

/// <summary>
/// The chain of steps of a scene: how it goes on, and what that pays. It alone knows where the player is, and tells when that changes.
/// <see cref="NotificationListener"/> moves it when something happens in the game. Features ask it through <see cref="Guides.Chain"/>.
/// </summary>
public abstract partial class TutorialController : Component, IGuide
{
    sealed class Slot { public TutorialController? Chain; }
    static readonly PerRun<Slot> slot = new(static () => new());

    readonly Dictionary<StepTag, int> stepTagIndexDict = [];
    readonly HospitalTutorialStep defaultStep = new() { NotificationType = NotificationType.Error, StepInfoType = StepInfoType.None };

    /// <summary>The scene's own; null while a scene without one is shown.</summary>
    public static TutorialController? Instance => slot.Value.Chain is { IsDestroyed: false } chain ? chain : null;

    // Where the player is. Without a record he is nowhere; after a jump to a step that is in no list he is lost, at the place where he was.
    int? place;
    bool isLost;
    float enteredAt;

    /// <summary>The player has gone from one step to another. He comes from none when a record is loaded, and goes to none when it is left.</summary>
    public event Action<StepTag, StepTag>? StepEntered;

    /// <summary>A step begins, or begins once more because what it waited for has come.</summary>
    public event Action<HospitalTutorialStep>? TutorialStepStarted;

    public int CurrentTutorialStepIndex => place ?? 0;
    public StepTag CurrentTutorialStepTag => place is { } at ? TutorialStepsList[at].StepTag : StepTag.None;

    /// <summary>What the present step waited for has come.</summary>
    public bool ConditionFulified { get; private set; }

    public IReadOnlyList<HospitalTutorialStep> TutorialStepsList { get; private set; } = [];
    public IReadOnlyList<HospitalTutorialStep> NonLinearStepsList { get; private set; } = [];

    /// <summary>The lesson goes on in a moment, by itself. Whoever doesn't come in time is waited for without ceremony.</summary>
    public bool GoesOnSoon => currentTutorialStep.ComesSoon && Engine.Current.Clock.Time - enteredAt < Soon;
    const float Soon = 120;

    /// <summary>The present step; one without a tag where there is none, as after a jump to nowhere.</summary>
    public HospitalTutorialStep currentTutorialStep => place is { } at && !isLost ? TutorialStepsList[at] : defaultStep;

    protected static TutorialUIController? Ui => TutorialUIController.Instance;
    static BaseCameraController? Camera => AreaMapController.Map?.engineController.MainCamera;

    protected override void OnCreated()
    {
        slot.Value.Chain = this;
        Guides.Chain = this;
        NotificationCenter.Instance.FullscreenTutHidden.Notification += ReadPage;
    }

    protected override void OnDestroyed() => NotificationCenter.Instance.FullscreenTutHidden.Notification -= ReadPage;

    /// <summary>Takes over its steps, in their order.</summary>
    public void SetSteps(IReadOnlyList<HospitalTutorialStep> linear, IReadOnlyList<HospitalTutorialStep> nonLinear)
    {
        (TutorialStepsList, NonLinearStepsList) = (linear, nonLinear);
        stepTagIndexDict.Clear();
        foreach (var step in linear)
            if (!stepTagIndexDict.TryAdd(step.StepTag, step.StepID))
                Log.Error($"Error while creating stepTagIndexDict, while trying to add {step.StepTag}, {step.StepID}");
        Log.Info($"Total steps: {stepTagIndexDict.Count}");
    }

    // What a kind of scene does in its own way -----------------------------------------------------------------------------

    /// <summary>Begins the present step, or goes on with it.</summary>
    protected abstract void SetTutorialStep();

    /// <summary>Puts away what a step has staged.</summary>
    protected virtual void ResetTutorialSpecialAnimsPos() { }

    public virtual void SubscribeToStepCondition(Condition condition) => NotificationListener.Instance?.Subscribe(condition);

    // Going on ------------------------------------------------------------------------------------------------------------

    /// <summary>Jumps to a step. One that is in no list leaves the player where he is, without anything to do there.</summary>
    public void SetStep(StepTag tutorialStepName)
    {
        if (Ui is { } ui)
        {
            ui.BlinkDrawerButton(false);
            ui.HideIndicator();
            ui.InGameCloud.Hide(false);
            ui.StopShowCoroutines();
        }
        ConditionFulified = !Guides.ShowTutorials;
        if (Camera is { } camera) camera.BlockUserInput = false;
        SubscribeNonLinearSteps();
        if (stepTagIndexDict.TryGetValue(tutorialStepName, out var index)) Enter(index);
        else
        {
            isLost = true;
            SetCurrentStep();
        }
    }

    /// <summary>Another record is being loaded: whatever step comes next begins anew.</summary>
    public void Leave()
    {
        ConditionFulified = false;
        GoTo(null);
    }

    void Enter(int index)
    {
        GoTo(index);
        // The step may be over already, and the player further on.
        if (place == index) SetCurrentStep();
    }

    void GoTo(int? index)
    {
        var from = CurrentTutorialStepTag;
        (place, isLost, enteredAt) = (index, false, Engine.Current.Clock.Time);
        if (from != CurrentTutorialStepTag) Listeners.Tell(StepEntered, from, CurrentTutorialStepTag, "the player's way through the tutorial");
    }

    /// <summary>Begins the present step once more.</summary>
    public void SetCurrentStep()
    {
        ResetTutorialSpecialAnimsPos();
        Ui?.StopShowCoroutines();
        Camera?.StopFollowing();
        SetTutorialStep();
    }

    /// <summary>The player has done what the step asked for.</summary>
    public void IncrementCurrentStep()
    {
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.TutorialStepCompleted);
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.Tutorial), CurrentTutorialStepIndex, CurrentTutorialStepTag.ToString());
        Ui?.HideTapToContinue();
        var left = currentTutorialStep;
        if (Camera is { } camera) camera.BlockUserInput = left is { UseCameraTargeting: true, CameraLocked: true };
        if (left.NextStep is null)
        {
            Log.Info("Next Step null");
            return;
        }
        ConditionFulified = false;
        Ui?.HideIndicator();
        Enter(CurrentTutorialStepIndex + 1);
        GiveCashAndExp(left.CoinsReward, left.ExperienceReward);
    }

    public void ConfirmConditionExecution() => ConditionFulified = true;

    static void GiveCashAndExp(int coinReward, int expReward)
    {
        var player = Game.Instance.gameState();
        if (coinReward > 0) player.Give(new Gift(ResourceType.Coin, coinReward), EconomySource.Tutorial);
        if (expReward > 0) player.Give(new Gift(ResourceType.Exp, expReward), EconomySource.Tutorial);
    }

    protected void InvokeNewStepEvent(HospitalTutorialStep stepInfo) => Listeners.Tell(TutorialStepStarted, stepInfo, "a step of the tutorial");

    /// <summary>The present step may be seen: it waits for nothing, or for nothing any more.</summary>
    public bool IsShown => currentTutorialStep.NecessaryCondition == Condition.NoCondition || ConditionFulified;

    protected void ShowCurrentStepPopupInformation()
    {
        if (VisitingController.Visiting && !StepIsInWiseHospital(CurrentTutorialStepTag)) return;
        if (!ConditionFulified
            && CurrentTutorialStepTag is StepTag.first_yellow_patient_popup_open or StepTag.first_green_patient_popup_open or StepTag.bubble_boy_arrow
            or StepTag.vip_flyby_emma_1 or StepTag.bacteria_emma_micro_1) return;
        if (CurrentTutorialStepTag != StepTag.level_19) Ui?.ShowGuidesInformation(currentTutorialStep);
    }

    // Questions -----------------------------------------------------------------------------------------------------------

    StepTag IGuide.CurrentStepTag => CurrentTutorialStepTag;

    /// <summary>The place of a step; -1 for one that is in no list.</summary>
    public int GetStepId(StepTag stepTag) => stepTagIndexDict.GetValueOrDefault(stepTag, -1);

    public bool IsTutorialStepCompleted(StepTag tag) => GetStepId(tag) < CurrentTutorialStepIndex;
    public bool IsTutorialStepEqual(StepTag tag) => CurrentTutorialStepIndex == GetStepId(tag);
    public HospitalTutorialStep GetCurrentStepData() =>
        CurrentTutorialStepIndex < TutorialStepsList.Count ? TutorialStepsList[CurrentTutorialStepIndex] : defaultStep;

    /// <summary>The thing on the map that the step is about.</summary>
    public RotatableObject? FindObjectForStep() => AreaMapController.Map?.FindRotatableObject(GetCurrentStepData().TargetMachineTag);

    /// <summary>Played in another hospital.</summary>
    public static bool StepIsInWiseHospital(StepTag tag) => tag is StepTag.wise_pharmacy or StepTag.wise_thank_you;
}
