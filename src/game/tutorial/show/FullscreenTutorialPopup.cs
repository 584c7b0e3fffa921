using Wendmoor.TutorialChain;

namespace Wendmoor.TutorialSystem;

/// <summary>
/// Shows pages that fill the whole screen, with a large character who speaks or with a newspaper. A click closes the page, unless the page asks a
/// question.
/// </summary>
public sealed class FullscreenTutorialPopup : TutorialUIModule, IClickTargetProvider
{
    /// <summary>The number of seconds before a click can close the page, so that the player has time to see who is speaking.</summary>
    const float MinReadSeconds = 1.7f;

    readonly Dictionary<StepTag, Routine> pendingPages = [];
    TapOverlay? page;
    Button[] answers = [];
    FullscreenTutorialSettings? shownSettings;

    /// <summary>Whether a page is open or about to open.</summary>
    public bool PopupActive => shownSettings is not null || pendingPages.Count > 0;

    public bool IsOpen => page.IsAlive();

    /// <summary>Whether the open page is a question, which only its buttons can close.</summary>
    public bool IsAsking => IsOpen && shownSettings is { Answers.Length: > 0 };

    public StepTag? ShownStep => IsOpen ? shownSettings?.Step.StepTag : null;

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        if (GetSettingsFor<FullscreenTutorialSettings>(step, stage) is { } settings) Open(settings);
    }

    internal void Open(FullscreenTutorialSettings settings)
    {
        HideTutorialUI(settings.Step);
        if (!TutorialStatus.ShowTutorials)
        {
            TutorialChain.TutorialController.Instance?.ConfirmConditionExecution();
            return;
        }
        pendingPages[settings.Step.StepTag] = StartRoutine(ShowFullscreenTutorial(settings));
    }

    IEnumerator<float> ShowFullscreenTutorial(FullscreenTutorialSettings settings)
    {
        var guide = TutorialUIController.Instance!;
        var hub = UIController.get;
        yield return Routines.Seconds(settings.Delay + 0.2f);
        // Wait until the previous page has been closed, because a newspaper and a step of the tutorial can come at the same time.
        while (shownSettings is not null) yield return Routines.Seconds(0.3f);
        shownSettings = settings;
        if (settings.ClosePopups) hub.ExitAllPopUps(ignoreUpdateRewardPopup: true);
        if (settings.CloseHovers) hub.CloseActiveHover();
        hub.ObjectivesPanel?.Collapse();
        while (guide.ShouldWait()) yield return Routines.Seconds(1);
        // Let rewards finish flying across the screen first, because the page would hide them.
        while (ReferenceHolder.Get().giftSystem is { IsAnyFlying: true }) yield return Routines.NextFrame;
        hub.CloseActiveHover();
        if (hub.drawer is { IsVisible: true } drawer) drawer.SetVisible(false);
        if (hub.IsDrawerOpen) hub.CloseDrawers();
        if (!guide.InGameCloud.IsShown) guide.InGameCloud.Hide(forceHide: true);
        SoundsController.Instance.PlayPopUp();
        var name = RichText.Escape(HospitalNames.GetDisplayName(BaseGameState.Current!.HospitalName));
        page = settings.Character == TutorialCharacter.Newspaper ? Newspaper.Open(settings.Step.StepTag, name, guide.OnPointerClick)
            : SpeakerPage.Open(settings.Character,
                "TUTORIAL/" + (settings.OverridenLocKey.Length > 0 ? settings.OverridenLocKey : settings.Step.StepTag.ToString()).ToUpperInvariant(),
                guide.OnPointerClick, name);
        // Keep the keyboard from selecting anything beneath the page.
        Engine.Current.Ui.Focus.AddScope(page);
        guide.fullscreenPopupClosed += Close;
        if (settings.Answers is [var yes, var no])
        {
            answers = SpeakerPage.AddAnswers(page, () => RunAnswer(yes), () => RunAnswer(no));
            yield break;
        }
        yield return Routines.Seconds(MinReadSeconds);
        page.Hint!.Active = true;
        guide.FullscreenTutorialMode = true;
    }

    static void RunAnswer(string operation)
    {
        ScriptedCall.Parse(operation).Run();
        var guide = TutorialUIController.Instance!;
        guide.FullscreenTutorialMode = true;
        guide.OnPointerClick();
    }

    public override void HideTutorialUI(TutorialStep step)
    {
        if (shownSettings?.Step.StepTag == step.StepTag) Close();
        else if (pendingPages.Remove(step.StepTag, out var routine)) routine.Stop();
    }

    public override void Hide()
    {
        Close();
        foreach (var routine in pendingPages.Values) routine.Stop();
        pendingPages.Clear();
    }

    void Close()
    {
        if (TutorialUIController.Instance is { } guide) guide.fullscreenPopupClosed -= Close;
        if (shownSettings is not null && pendingPages.Remove(shownSettings.Step.StepTag, out var routine)) routine.Stop();
        if (page.IsAlive())
        {
            Engine.Current.Ui.Focus.RemoveScope(page);
            page.FadeAway();
        }
        page = null;
        shownSettings = null;
    }

    protected override void OnDestroyed() => page?.Destroy();

    public IEnumerable<ClickTarget> ClickTargets => (IsAsking ? answers : page.IsAlive() && TutorialUIController.Instance is { FullscreenTutorialMode: true }
        ? [page] : Array.Empty<Element>()).Select(static element => new ClickTarget(element, Motion: TutorialPointerAnimationType.idle));
}
