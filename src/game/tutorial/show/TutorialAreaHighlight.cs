namespace Wendmoor.TutorialSystem;

/// <summary>Outlines a piece of the map while a condition holds.</summary>
public sealed class TutorialAreaHighlight : TutorialUIModule
{
    TutorialAreaHighlightSettings? currentSettings;

    public override void ShowTutorialUI(TutorialStep step, int stage) => currentSettings = SettingsFor<TutorialAreaHighlightSettings>(step, stage);
    public override void HideTutorialUI(TutorialStep step) => Hide();
    public override void Hide() => currentSettings = null;
}
