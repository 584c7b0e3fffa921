using Wendmoor.TutorialSystem;

namespace Wendmoor.TutorialChain;

/// <summary>
/// The chain of the hospital. It doesn't listen for anything itself: the engine follows the chain and subscribes to what each step waits for (see
/// <see cref="TutorialConductor"/>).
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
