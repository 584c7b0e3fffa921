using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Keeps the tutorial in line with the player's level. When the player reaches a level that has a step of its own, the tutorial usually continues
/// with this step.
/// </summary>
public sealed class TutorialProgressChecker
{
    static readonly PerRun<TutorialProgressChecker> instance = new(static () => new());

    static TutorialScript Script => AllFeatures.Get<Tutorial>().Script;

    readonly Dictionary<int, StepTag> levelToSteptagDictionary, secondaryLevelToSteptagDictionary;

    TutorialProgressChecker()
    {
        levelToSteptagDictionary = Script.steps.Select(static step => (Awaited: NotificationListener.GetLevel(step.waitsFor), step.tag))
            .Where(static step => step.Awaited is not null).DistinctBy(static step => step.Awaited!.Value.Level)
            .ToDictionary(static step => step.Awaited!.Value.Level, static step => step.tag);
        var levels = levelToSteptagDictionary.Keys.Order().ToArray();
        // A level without a step of its own uses the step of the next level that has one.
        secondaryLevelToSteptagDictionary = Enumerable.Range(levels[0], levels[^1] - levels[0]).Except(levels)
            .ToDictionary(static level => level, level => levelToSteptagDictionary[levels.First(next => next > level)]);
    }

    public static TutorialProgressChecker GetInstance() => instance.Value;

    /// <summary>
    /// Called when the player has reached a level. Skips to the step of this level, unless there is none or the current lesson should end first.
    /// </summary>
    public void MatchTutorialStepToLevel(int levelTomatch)
    {
        if (TutorialController.Instance is { } engine && GetStepForNewLevel(engine.CurrentStepTag, levelTomatch) is { } tag) engine.SkipTo(tag);
        AreaMapController.Map?.engineController.MainCamera?.StopFollowing();
    }

    /// <summary>
    /// Returns the step that the tutorial jumps to when the player reaches a level. Returns null if it should carry on from the current step
    /// instead.
    /// </summary>
    public StepTag? GetStepForNewLevel(StepTag currentStep, int level) => levelToSteptagDictionary.TryGetValue(level, out var levelStep)
        && !(Script.steps.SkipWhile(step => step.tag != currentStep).ToArray() is [{ isHeardOut: true }, .. var rest]
            && rest.First(static step => NotificationListener.GetLevel(step.waitsFor) is not null).tag == levelStep) ? levelStep : null;

    /// <summary>Returns the step at which the tutorial begins for a player who has already reached this level.</summary>
    public StepTag GetTutorialStepToLevel(int levelTomatch) => levelTomatch switch
    {
        <= 1 => StepTag.zero,
        2 => StepTag.level_3,
        6 => StepTag.level_7,
        20 => StepTag.level_23,
        _ when levelToSteptagDictionary.TryGetValue(levelTomatch, out var tag)
            || secondaryLevelToSteptagDictionary.TryGetValue(levelTomatch, out tag) => tag,
        _ => TutorialController.Instance?.finalStepTag ?? StepTag.SKIP_TUTORIALS_TO_THIS_STEP,
    };

    /// <summary>Skips certain steps if the player has gained enough experience without completing them.</summary>
    public static void CheckHardSkipOnExp(int level, int exp)
    {
        if (TutorialChain.TutorialController.Instance is not { } chain) return;
        foreach (var errand in Script.errands)
            if (level == errand.level && exp >= errand.points && chain.CurrentTutorialStepIndex < chain.GetStepId(errand.before))
            {
                TutorialLogger.Log($"Skipping from {chain.CurrentTutorialStepTag} to {errand.goesOn}, because the player has continued without these steps.");
                chain.SetStep(errand.goesOn);
                TutorialUIController.Instance?.BlinkFriendsButton(isBlinking: false);
            }
    }
}
