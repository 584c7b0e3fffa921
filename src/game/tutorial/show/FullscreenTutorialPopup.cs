using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Shows pages that fill the whole screen, with a large speaker or a newspaper. A click closes the page, unless the page asks a question.
/// </summary>
public sealed class FullscreenTutorialPopup : TutorialUIModule, IMarks
{
    /// <summary>The number of seconds before a click can close the page, so that the player has time to see who is speaking.</summary>
    const float Opens = 1.7f;

    readonly Dictionary<StepTag, Routine> asked = [];
    TapSheet? page;
    Button[] answers = [];
    FullscreenTutorialSettings? shown;

    /// <summary>Whether a page is open or about to open.</summary>
    public bool PopupActive => shown is not null || asked.Count > 0;

    public bool IsOpen => page.IsAlive();

    /// <summary>Whether the open page is a question, which only its buttons can close.</summary>
    public bool IsAsking => IsOpen && shown is { Answers.Length: > 0 };

    /// <summary>The step of the open page.</summary>
    public StepTag? Shown => IsOpen ? shown?.Step.StepTag : null;

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        if (SettingsFor<FullscreenTutorialSettings>(step, stage) is { } settings) Open(settings);
    }

    internal void Open(FullscreenTutorialSettings settings)
    {
        HideTutorialUI(settings.Step);
        if (!Guides.ShowTutorials)
        {
            TutorialChain.TutorialController.Instance?.ConfirmConditionExecution();
            return;
        }
        asked[settings.Step.StepTag] = Run(ShowFullscreenTutorial(settings));
    }

    IEnumerator<float> ShowFullscreenTutorial(FullscreenTutorialSettings settings)
    {
        var (guide, hub) = (TutorialUIController.Instance!, UIController.get);
        yield return Routines.Seconds(settings.Delay + 0.2f);
        // Wait until the previous page has been closed, because a newspaper and a step of the tutorial can come at the same time.
        while (shown is not null) yield return Routines.Seconds(0.3f);
        shown = settings;
        if (settings.ClosePopups) hub.ExitAllPopUps(true);
        if (settings.CloseHovers) hub.CloseActiveHover();
        hub.ObjectivesPanel?.GoBack();
        while (guide.ShouldWait()) yield return Routines.Seconds(1);
        // Wait until no more presents are flying across the screen, because the page would hide them.
        while (ReferenceHolder.Get().giftSystem is { IsAnyInTheAir: true }) yield return Routines.NextFrame;
        hub.CloseActiveHover();
        if (hub.drawer is { IsVisible: true } drawer) drawer.SetVisible(false);
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        if (!guide.InGameCloud.IsShown) guide.InGameCloud.Hide(true);
        SoundsController.Instance.PlayPopUp();
        var name = RichText.Escape(HospitalNames.Shown(BaseGameState.Running!.HospitalName));
        page = settings.Character == TutorialCharacter.Newspaper ? Newspaper.Open(settings.Step.StepTag, name, guide.OnPointerClick)
            : SpeakersPage.Open(settings.Character,
                "TUTORIAL/" + (settings.OverridenLocKey.Length > 0 ? settings.OverridenLocKey : settings.Step.StepTag.ToString()).ToUpperInvariant(),
                guide.OnPointerClick, name);
        // Stop key presses from reaching anything beneath the page.
        Engine.Current.Ui.Focus.Enter(page);
        guide.fullscreenPopupClosed += Close;
        if (settings.Answers is [var yes, var no])
        {
            answers = SpeakersPage.AddAnswers(page, () => Answer(yes), () => Answer(no));
            yield break;
        }
        yield return Routines.Seconds(Opens);
        page.Hint!.Active = true;
        guide.FullscreenTutorialMode = true;
    }

    static void Answer(string operation)
    {
        ScriptedCall.Read(operation).Do();
        var guide = TutorialUIController.Instance!;
        guide.FullscreenTutorialMode = true;
        guide.OnPointerClick();
    }

    public override void HideTutorialUI(TutorialStep step)
    {
        if (shown?.Step.StepTag == step.StepTag) Close();
        else if (asked.Remove(step.StepTag, out var coming)) coming.Stop();
    }

    public override void Hide()
    {
        Close();
        foreach (var coming in asked.Values) coming.Stop();
        asked.Clear();
    }

    void Close()
    {
        if (TutorialUIController.Instance is { } guide) guide.fullscreenPopupClosed -= Close;
        if (shown is not null && asked.Remove(shown.Step.StepTag, out var showing)) showing.Stop();
        if (page.IsAlive())
        {
            Engine.Current.Ui.Focus.Leave(page);
            page.FadeAway();
        }
        (page, shown) = (null, null);
    }

    protected override void OnDestroyed() => page?.Destroy();

    public IEnumerable<Mark> Marks => (IsAsking ? answers : page.IsAlive() && TutorialUIController.Instance is { FullscreenTutorialMode: true }
        ? [page] : Array.Empty<Element>()).Select(static touched => new Mark(touched, Motion: TutorialPointerAnimationType.idle));
}
