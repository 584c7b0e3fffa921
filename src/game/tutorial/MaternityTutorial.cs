using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>The tutorial of the maternity ward. Its script is content/tutorial-maternity.json.</summary>
sealed class MaternityTutorial : Feature
{
    public TutorialScript Script { get; } = TutorialScript.Read(TutorialScript.MaternityFile);

    TutorialPresenter? presenter;
    string savedStep = "";

    public override Scenes Scenes => Scenes.Maternity;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        if (TutorialStatus.IsTutorialAvailable) presenter = TutorialPresenter.AddTo(hub, Script);
    }

    /// <summary>If the tutorial is switched off, skips to its last step, but keeps the saved step for later.</summary>
    public override void ReadAfterRooms(LoadContext context)
    {
        savedStep = context.Save.MaternityTutorialStepTag;
        if (presenter is null) return;
        if (TutorialUIController.Instance is { } ui)
        {
            ui.GetIdleTarget = FirstMothersGuidance.GetNextTarget;
            ui.PointsAtIdleTarget = true;
        }
        TutorialStatus.ShowTutorials = TutorialController.IsEnabled;
        NotificationListener.Instance!.UnsubscribeAll();
        presenter.Controller.Init(!TutorialStatus.ShowTutorials
            ? Script.finalStep
            : Enum.TryParse<StepTag>(savedStep, out var tag) && presenter.Controller.Find(tag) is not null ? tag : Script.steps[0].tag);
    }

    public override void EmulateTime(TimePassedObject timePassed)
    {
        if (presenter is { IsDestroyed: false }) presenter.RecheckStep();
    }

    public override void LeaveHospital()
    {
        if (presenter is { IsDestroyed: false }) presenter.HandleHospitalUnloaded();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.Tutorial, save => save.MaternityTutorialStepTag = presenter is { IsDestroyed: false } && TutorialStatus.ShowTutorials
            ? Checkers.CheckedTutorialStepTag(presenter.Controller.CurrentStepTag, isMaternity: true).ToString() : savedStep)];
}
