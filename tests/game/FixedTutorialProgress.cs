namespace Wendmoor.Tests;

sealed class FixedTutorialProgress(StepTag step) : ITutorialProgress
{
    public StepTag CurrentStepTag => step;
    public bool IsTutorialStepCompleted(StepTag tag) => tag < step;
    public bool IsNonLinearStepCompleted(StepTag tag) => true;
    public void SetStep(StepTag tag) { }
}
