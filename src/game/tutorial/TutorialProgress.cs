namespace Wendmoor.TutorialSystem;

/// <summary>What other features ask about the tutorial. There is none yet: all its steps count as done, and nothing waits for one.</summary>
public static class TutorialProgress
{
    public static bool ShowTutorials => false;

    public static StepTag CurrentStepTag => StepTag.None;

    public static bool IsTutorialStepCompleted(StepTag tag) => true;
}
