namespace Wendmoor.TutorialSystem;

/// <summary>A hand on the first of several elements that can be seen.</summary>
public sealed class TutorialArrowUI : TutorialUIModule, IMarks
{
    TutorialHandSettings? currentSettings;
    Routine? waiting;

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        waiting?.Stop();
        if (SettingsFor<TutorialHandSettings>(step, stage) is { } settings) waiting = Run(Later(settings));
    }

    IEnumerator<float> Later(TutorialHandSettings settings)
    {
        yield return Routines.Seconds(settings.Delay);
        Init(settings);
    }

    /// <summary>Points at the first of these that can be seen, from now on.</summary>
    public void Init(TutorialHandSettings settings) => currentSettings = settings;

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        waiting?.Stop();
        currentSettings = null;
    }

    public IEnumerable<Mark> Marks =>
        currentSettings?.Targets.Select(static name => Engine.Current.Ui.Find(name)).OfType<Element>().Take(1).Select(static element => new Mark(element)) ?? [];
}
