namespace Wendmoor.Core;

/// <summary>
/// The player's progress in the tutorial. Most steps follow each other in a fixed order. For steps that can come at any time, use
/// <see cref="IsNonLinearStepCompleted"/>, because <see cref="IsTutorialStepCompleted"/> isn't reliable for them.
/// </summary>
public interface ITutorialProgress
{
    StepTag CurrentStepTag { get; }

    /// <summary>Whether the player has completed or skipped the step. The current step doesn't count. Always true if there is no tutorial.</summary>
    bool IsTutorialStepCompleted(StepTag tag);

    /// <summary>Whether the player hasn't reached the step yet.</summary>
    bool IsBefore(StepTag tag) => CurrentStepTag != tag && !IsTutorialStepCompleted(tag);

    /// <summary>Whether a step that can come at any time, such as a newspaper, is waiting to be read, has been read or is no longer needed.</summary>
    bool IsNonLinearStepCompleted(StepTag tag);

    void SetStep(StepTag tag);
}

/// <summary>Gives the rest of the game access to the tutorial, for example <c>TutorialStatus.Progress.IsBefore(StepTag.level_7)</c>.</summary>
public static class TutorialStatus
{
    sealed class State
    {
        public ITutorialProgress Progress = new NoTutorial(), Runner = new NoTutorial();
        public StepTag[] StepOrder = [];
        public bool IsTutorialAvailable, ShowTutorials, AreTermsAccepted = true, IsArrowAnimationNeededForWhiteElixir;
        public Func<bool> IsGuiding = static () => false, IsWaitingForReader = static () => false;
    }

    static readonly PerRun<State> state = new(static () => new());

    /// <summary>Whether there is a tutorial in this run of the program. Automated plays, for example, only have one if they ask for it.</summary>
    public static bool IsTutorialAvailable
    {
        get => state.Value.IsTutorialAvailable;
        set
        {
            state.Value.IsTutorialAvailable = value;
            state.Value.ShowTutorials = value;
        }
    }

    /// <summary>Whether there is a tutorial and the player wants to play it.</summary>
    public static bool ShowTutorials { get => IsTutorialAvailable && state.Value.ShowTutorials; set => state.Value.ShowTutorials = value; }

    /// <summary>Whether the hospital's tutorial is showing a message, marking something to click, or about to continue by itself.</summary>
    public static bool IsGuiding => state.Value.IsGuiding();

    /// <summary>Whether the hospital's tutorial is waiting for the player to read something, or about to continue by itself.</summary>
    public static bool IsWaitingForReader => state.Value.IsWaitingForReader();

    public static void SetConditions(Func<bool> isGuiding, Func<bool> isWaitingForReader)
    {
        state.Value.IsGuiding = isGuiding;
        state.Value.IsWaitingForReader = isWaitingForReader;
    }

    /// <summary>Whether the player has answered the welcome popup. Also true if the popup isn't shown.</summary>
    public static bool AreTermsAccepted { get => state.Value.AreTermsAccepted; set => state.Value.AreTermsAccepted = value; }

    /// <summary>The steps of the hospital's tutorial in the order in which they are played. They are set even if there is no tutorial.</summary>
    public static StepTag[] StepOrder { get => state.Value.StepOrder; set => state.Value.StepOrder = value; }

    /// <summary>Whether to highlight the arrows that turn the pages of elixirs.</summary>
    public static bool IsArrowAnimationNeededForWhiteElixir
    {
        get => state.Value.IsArrowAnimationNeededForWhiteElixir;
        set => state.Value.IsArrowAnimationNeededForWhiteElixir = value;
    }

    /// <summary>Keeps track of the steps that the player has completed.</summary>
    public static ITutorialProgress Progress { get => state.Value.Progress; set => state.Value.Progress = value; }

    /// <summary>
    /// Runs the steps of the tutorial. While there is a tutorial, <see cref="ITutorialProgress.IsTutorialStepCompleted"/> can't be used for steps
    /// outside the fixed order, because it always returns false for them here, and always true in <see cref="Progress"/>.
    /// </summary>
    public static ITutorialProgress Runner { get => state.Value.Runner; set => state.Value.Runner = value; }

    /// <summary>
    /// Returns whether the features that this step unlocks are available without it. Some features require a certain level. While the tutorial is
    /// on, players have to complete the step, so the result is false unless <paramref name="forceCheck"/> is true.
    /// </summary>
    public static bool SkippedTutorialConditionFulfilled(StepTag tag, bool forceCheck)
    {
        if (ShowTutorials && !forceCheck) return false;
        var level = Game.Instance.gameState().GetHospitalLevel();
        return tag switch
        {
            StepTag.zero => level >= 2 || AreTermsAccepted,
            StepTag.lab_intro_small or StepTag.NotEnoughPanacea => level >= 2,
            StepTag.follow_ambulance or StepTag.cure_bed_patient => level >= 3,
            StepTag.package_arrive or StepTag.package_click or StepTag.package_collected
                or StepTag.bubble_boy_intro or StepTag.bubble_boy_arrow or StepTag.bubble_boy_available => level >= 6,
            StepTag.NL_lvl_10_wise_2 or StepTag.daily_quests_unlocked or StepTag.daily_quests_button_arrow => level >= 10,
            StepTag.kids_open => level >= 12,
            StepTag.bacteria_emma_micro_5 => level >= 19,
            StepTag.REPUTATION_BUTTON_TAP or StepTag.REPUTATION_INFO => level >= 20,
            _ => true,
        };
    }

    /// <summary>Used while there is no tutorial. It reports every step as completed, so that nothing waits for one.</summary>
    sealed class NoTutorial : ITutorialProgress
    {
        public StepTag CurrentStepTag => StepTag.None;
        public bool IsTutorialStepCompleted(StepTag tag) => true;
        public bool IsNonLinearStepCompleted(StepTag tag) => true;
        public void SetStep(StepTag tag) { }
    }
}
