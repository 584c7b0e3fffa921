namespace Wendmoor.TutorialSystem;

/// <summary>What other features ask about the tutorial. There is none yet: all its steps count as done, and nothing waits for one.</summary>
public static class TutorialProgress
{
    sealed class Wish { public bool IsShown; }
    static readonly PerRun<Wish> wish = new(static () => new());

    /// <summary>The player wants to be shown how things go.</summary>
    public static bool ShowTutorials { get => wish.Value.IsShown; set => wish.Value.IsShown = value; }

    public static StepTag CurrentStepTag => StepTag.None;

    public static bool IsTutorialStepCompleted(StepTag tag) => true;

    /// <summary>The player hasn't come to the step yet.</summary>
    public static bool IsBefore(StepTag tag) => CurrentStepTag != tag && !IsTutorialStepCompleted(tag);
}
