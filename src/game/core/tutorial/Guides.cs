namespace Wendmoor.Core;

/// <summary>
/// One of the two guides of the tutorial, as the rest of the game may ask it. They differ about a step that is in no list: the chain counts
/// it as done, so what it gates is open; the engine has never seen it.
/// </summary>
public interface IGuide
{
    /// <summary>None while nobody is shown around.</summary>
    StepTag CurrentStepTag { get; }

    /// <summary>The step lies behind the player; the present one doesn't.</summary>
    bool IsTutorialStepCompleted(StepTag tag);

    /// <summary>The player hasn't come to the step yet.</summary>
    bool IsBefore(StepTag tag) => CurrentStepTag != tag && !IsTutorialStepCompleted(tag);

    /// <summary>The same of a step that may come at any time, as a newspaper.</summary>
    bool IsNonLinearStepCompleted(StepTag tag);

    /// <summary>Goes on with a certain step.</summary>
    void SetStep(StepTag tag);
}

/// <summary>The way to the tutorial for those who don't know it: <c>Guides.Chain.IsBefore(StepTag.elixir_deliver)</c></summary>
public static class Guides
{
    sealed class State
    {
        public IGuide Chain = new Nobody(), Engine = new Nobody();
        public StepTag[] Lessons = [];
        public bool IsTaught, ShowTutorials, AreTermsAccepted = true, IsArrowAnimationNeededForWhiteElixir;
        public Func<bool> IsPointing = static () => false, IsSpeaking = static () => false;
    }

    static readonly PerRun<State> state = new(static () => new());

    /// <summary>Whether this start of the program shows players around at all; whoever only tries something out goes without.</summary>
    public static bool AreThere { get => state.Value.IsTaught; set => (state.Value.IsTaught, state.Value.ShowTutorials) = (value, value); }

    /// <summary>The player wants to be shown how things go.</summary>
    public static bool ShowTutorials { get => AreThere && state.Value.ShowTutorials; set => state.Value.ShowTutorials = value; }

    /// <summary>Somebody tells the player what to click just now: nothing that can wait opens over it.</summary>
    public static bool IsPointing => state.Value.IsPointing();

    /// <summary>Somebody speaks, or is about to: that is over in a minute, and until then nothing at all opens by itself.</summary>
    public static bool IsSpeaking => state.Value.IsSpeaking();

    /// <summary>For whoever does both.</summary>
    public static void PointsWhile(Func<bool> isPointing, Func<bool> isSpeaking) => (state.Value.IsPointing, state.Value.IsSpeaking) = (isPointing, isSpeaking);

    /// <summary>False while the greeting waits for its answer.</summary>
    public static bool AreTermsAccepted { get => state.Value.AreTermsAccepted; set => state.Value.AreTermsAccepted = value; }

    /// <summary>The steps of the hospital's tutorial in their order of play, also where nobody is shown around.</summary>
    public static StepTag[] Lessons { get => state.Value.Lessons; set => state.Value.Lessons = value; }

    /// <summary>Since level 6 the tables can brew more than a page of elixirs shows, and the player hasn't turned it yet.</summary>
    public static bool IsArrowAnimationNeededForWhiteElixir
    {
        get => state.Value.IsArrowAnimationNeededForWhiteElixir;
        set => state.Value.IsArrowAnimationNeededForWhiteElixir = value;
    }

    public static IGuide Chain { get => state.Value.Chain; set => state.Value.Chain = value; }
    public static IGuide Engine { get => state.Value.Engine; set => state.Value.Engine = value; }

    /// <summary>
    /// Whether something that the tutorial opens is open without it, as each such thing has a level of its own. With
    /// <paramref name="forceCheck"/> the level alone counts, whether somebody is shown around or not.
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

    /// <summary>Nobody shows the player around: nothing waits for a step.</summary>
    sealed class Nobody : IGuide
    {
        public StepTag CurrentStepTag => StepTag.None;
        public bool IsTutorialStepCompleted(StepTag tag) => true;
        public bool IsNonLinearStepCompleted(StepTag tag) => true;
        public void SetStep(StepTag tag) { }
    }
}
