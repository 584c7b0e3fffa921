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

    public IEnumerable<Mark> Marks
    {
        get
        {
            if (currentSettings is not { } settings || settings.SpecialConditions.Exists(static condition => condition.Value)) yield break;
            for (var i = 0; i < settings.Targets.Length; i++)
            {
                // While a popup comes or goes, nothing in it answers.
                if (Engine.Current.Ui.Find(settings.Targets[i]) is not { } element || element is Button { IsOff: true } || settings.HideWhenParentIsAnimating && !element.Answers) continue;
                if (TutorialUIController.IsElsewhere && element.IsWithin(UIController.Current!.GetActiveHover()!.Holder)) continue;
                yield return new Mark(element, Motion: i < settings.AnimTypes.Length ? settings.AnimTypes[i] : TutorialPointerAnimationType.tap, Aside: settings.Offsets.ElementAtOrDefault(i));
                yield break;
            }
        }
    }
}
