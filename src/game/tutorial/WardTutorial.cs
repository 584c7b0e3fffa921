using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// The tutorial of the maternity ward, from its first room to the first mother's exercises. Its script is content/tutorial-maternity.json.
/// </summary>
sealed class WardTutorial : Feature
{
    public TutorialScript Script { get; } = TutorialScript.Read(TutorialScript.Ward);

    TutorialConductor? conductor;
    string saved = "";

    public override Scenes Scenes => Scenes.Maternity;

    public override void Show(BaseUIController hub)
    {
        if (Guides.AreThere) conductor = TutorialConductor.AddTo(hub, Script);
    }

    /// <summary>Continues where the player left off. While the tutorial is switched off, the saved step is kept for later.</summary>
    public override void ReadLast(Arrival arrival)
    {
        saved = arrival.Save.MaternityTutorialStepTag;
        if (conductor is null) return;
        if (TutorialUIController.Instance is { } ui) (ui.Between, ui.PointsBetween) = (FirstMothers.Next, true);
        Guides.ShowTutorials = TutorialController.IsWanted;
        NotificationListener.Instance!.ForgetRecord();
        conductor.Engine.Init(!Guides.ShowTutorials
            ? Script.finalStep
            : Enum.TryParse<StepTag>(saved, out var tag) && conductor.Engine.Find(tag) is not null ? tag : Script.steps[0].tag);
    }

    public override void EmulateTime(TimePassedObject away)
    {
        if (conductor is { IsDestroyed: false }) conductor.AskAgain();
    }

    public override void Clear()
    {
        if (conductor is { IsDestroyed: false }) conductor.LeaveHospital();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.Tutorial, save => save.MaternityTutorialStepTag = conductor is { IsDestroyed: false } && Guides.ShowTutorials
            ? Checkers.CheckedTutorialStepTag(conductor.Engine.CurrentStepTag, isMaternity: true).ToString() : saved)];
}
