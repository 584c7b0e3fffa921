using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

/// <summary>
/// The chain of tutorial steps in a hospital. It doesn't subscribe to the events that its steps wait for, because the tutorial's engine and the
/// <see cref="TutorialConductor"/> do this.
/// </summary>
public sealed class HospitalTutorialController : TutorialController
{
    protected override void SetTutorialStep()
    {
        if (CurrentTutorialStepIndex < TutorialStepsList.Count)
        {
            var index = CurrentTutorialStepIndex;
            if (IsShown) ShowCurrentStepPopupInformation();
            if (IsShown && index == CurrentTutorialStepIndex && currentTutorialStep.CameraTargetingType != CameraTargetingType.None)
                Ui?.TargetCamera(currentTutorialStep, true);
        }
        else Log.Info("Tutorial is over.");
        InvokeNewStepEvent(currentTutorialStep);
    }

    protected internal override bool IsSpeaking => IsShown && currentTutorialStep.IsShownByModules;

    public override void SubscribeToStepCondition(Condition condition) { }
}
