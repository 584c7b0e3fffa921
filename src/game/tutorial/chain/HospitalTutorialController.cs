using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

/// <summary>
/// The tutorial steps of the hospital or the maternity ward, in their order. Each step subscribes to its own condition, so
/// <see cref="SubscribeToStepCondition"/> does nothing.
/// </summary>
public sealed class HospitalTutorialController : TutorialController
{
    protected override void SetTutorialStep()
    {
        if (CurrentTutorialStepIndex < TutorialStepsList.Count)
        {
            var index = CurrentTutorialStepIndex;
            if (CanShowStep) ShowCurrentStepPopupInformation();
            if (CanShowStep && index == CurrentTutorialStepIndex && currentTutorialStep.CameraTargetingType != CameraTargetingType.None)
                Ui?.TargetCamera(currentTutorialStep, is_delay: true);
        }
        else Log.Info("Tutorial is over.");
        InvokeNewStepEvent(currentTutorialStep);
    }

    protected internal override bool IsSpeaking => CanShowStep && currentTutorialStep.IsShownByModules;

    public override void SubscribeToStepCondition(Condition condition) { }
}
