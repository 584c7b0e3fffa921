namespace Wendmoor.Tests;

/// <summary>A guide that always stays at the same step of the tutorial. Example: <c>Guides.Chain = new StandingGuide(StepTag.garden_text)</c></summary>
sealed class StandingGuide(StepTag step) : IGuide
{
    public StepTag CurrentStepTag => step;
    public bool IsTutorialStepCompleted(StepTag tag) => tag < step;
    public bool IsNonLinearStepCompleted(StepTag tag) => true;
    public void SetStep(StepTag tag) { }
}
