namespace Wendmoor.TutorialChain;

/// <summary>The chain of the maternity ward. It has no engine beside it, so it listens and shows by itself.</summary>
public sealed class MaternityTutorialController : TutorialController
{
    /// <summary>Goes on where the record stopped; at the first step when that is none of these.</summary>
    public void Begin(string? saved) =>
        SetStep(Enum.TryParse<StepTag>(saved, out var tag) && GetStepId(tag) >= 0 ? tag : TutorialStepsList[0].StepTag);

    protected override void SetTutorialStep()
    {
        var step = currentTutorialStep;
        if (CurrentTutorialStepIndex >= TutorialStepsList.Count || !Guides.ShowTutorials) Log.Info("Maternity Tutorial is over.");
        else if (!IsShown) SubscribeToStepCondition(step.NecessaryCondition);
        else
        {
            // A step that ends with nothing is over already, and the next one has begun.
            NotificationListener.Instance?.Subscribe(step.NotificationType);
            if (step != currentTutorialStep) return;
            ShowCurrentStepPopupInformation();
            if (step.CameraTargetingType != CameraTargetingType.None) Ui?.TargetCamera(step, true);
        }
    }

    public override void SubscribeToStepCondition(Condition condition)
    {
        if (condition == Condition.VitaminesDeliverd) NotificationListener.Instance?.SubscribeVitamiesDeliverdNotification();
        else if (condition is Condition.SetTutorialArrow or Condition.DrawerOpened) base.SubscribeToStepCondition(condition);
    }
}
