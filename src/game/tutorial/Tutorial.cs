namespace Wendmoor.TutorialSystem;

/// <summary>Shows a new player how things go. None is played yet; its texts stay as they were loaded.</summary>
sealed class Tutorial : Feature
{
    public override IEnumerable<(RecordPart, Action<Save>)> Writes =>
        [(RecordPart.Tutorial, static save => (save.TutorialStepTag, save.NonLinearCompletion) = (save.TutorialStepTag ?? "zero", save.NonLinearCompletion ?? ""))];

    // That step is the visit itself.
    public override void WriteOnVisit(Save save)
    {
        if (save.TutorialStepTag == "wise_2") save.TutorialStepTag = "emma_about_wise";
    }
}
