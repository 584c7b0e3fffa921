namespace Wendmoor.TutorialSystem;

/// <summary>Levels set the pace: each has its step, and whoever reaches the level goes on there.</summary>
public sealed class TutorialProgressChecker
{
    /// <summary>Until it has arrived, the friend must have been visited, or the epidemic overcome; then the story goes on without that.</summary>
    static readonly (int Level, int Experience, StepTag Before, StepTag GoesOn)[] hardSkips =
        [(6, 125, StepTag.emma_about_wise, StepTag.package_emma), (18, 150, StepTag.bacteria_newspaper, StepTag.bacteria_newspaper)];

    static readonly PerRun<TutorialProgressChecker> instance = new(static () => new());

    readonly Dictionary<int, StepTag> levelToSteptagDictionary = new()
    {
        [2] = StepTag.newspaper_1, [3] = StepTag.level_3, [4] = StepTag.level_4, [5] = StepTag.level_5,
        [6] = StepTag.level_6, [7] = StepTag.level_7, [8] = StepTag.level_8,
        [9] = StepTag.level_9, [10] = StepTag.level_10, [12] = StepTag.level_12, [14] = StepTag.level_14,
        [15] = StepTag.level_15, [16] = StepTag.level_16, [17] = StepTag.level_17,
        [18] = StepTag.level_18, [23] = StepTag.level_23,
    };

    readonly Dictionary<int, StepTag> secondaryLevelToSteptagDictionary = new()
    {
        [11] = StepTag.level_12, [13] = StepTag.level_14, [19] = StepTag.level_19, [20] = StepTag.level_20, [21] = StepTag.level_23, [22] = StepTag.level_23,
    };

    public static TutorialProgressChecker GetInstance() => instance.Value;

    /// <summary>Jumps to the level's step. Levels without one belong to the next that has.</summary>
    public void MatchTutorialStepToLevel(int levelTomatch)
    {
        if (levelToSteptagDictionary.TryGetValue(levelTomatch, out var tag) || secondaryLevelToSteptagDictionary.TryGetValue(levelTomatch, out tag))
            TutorialController.Instance?.SkipTo(tag);
        AreaMapController.Map?.engineController.MainCamera?.StopFollowing();
    }

    /// <summary>Where somebody of this level goes on who has seen nothing yet.</summary>
    public StepTag GetTutorialStepToLevel(int levelTomatch) => levelTomatch switch
    {
        <= 1 => StepTag.zero,
        2 => StepTag.level_3,
        6 => StepTag.level_7,
        20 => StepTag.level_23,
        _ when levelToSteptagDictionary.TryGetValue(levelTomatch, out var tag) || secondaryLevelToSteptagDictionary.TryGetValue(levelTomatch, out tag) => tag,
        _ => TutorialController.Instance?.finalStepTag ?? StepTag.SKIP_TUTORIALS_TO_THIS_STEP,
    };

    /// <summary>Some errands are forgotten when the player has gone on without them.</summary>
    public static void CheckHardSkipOnExp(int level, int exp)
    {
        if (TutorialChain.TutorialController.Instance is not { } chain) return;
        foreach (var skip in hardSkips)
            if (level == skip.Level && exp >= skip.Experience && chain.CurrentTutorialStepIndex < chain.GetStepId(skip.Before))
            {
                TutorialLogger.Log($"Skipping from {chain.CurrentTutorialStepTag} to {skip.GoesOn}, for the player has gone on without it.");
                chain.SetStep(skip.GoesOn);
                TutorialUIController.Instance?.BlinkFriendsButton(false);
            }
    }
}
