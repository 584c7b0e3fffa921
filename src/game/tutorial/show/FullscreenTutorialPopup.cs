using Wendmoor.Hospital;

namespace Wendmoor.TutorialSystem;

/// <summary>A page with somebody large on it, or a newspaper. A tap closes it.</summary>
public sealed class FullscreenTutorialPopup : TutorialUIModule, IMarks
{
    Button? page;
    Routine? showing;

    /// <summary>A page is up, or on its way.</summary>
    public bool PopupActive { get; private set; }

    public override void ShowTutorialUI(TutorialStep step, int stage)
    {
        if (SettingsFor<FullscreenTutorialSettings>(step, stage) is not { } settings) return;
        showing?.Stop();
        showing = Run(ShowFullscreenTutorial(settings));
    }

    IEnumerator<float> ShowFullscreenTutorial(FullscreenTutorialSettings settings)
    {
        var guide = TutorialUIController.Instance!;
        PopupActive = true;
        yield return Routines.Seconds(settings.Delay + 0.2f);
        if (settings.ClosePopups) UIController.get.ExitAllPopUps(true);
        if (settings.CloseHovers) UIController.get.CloseActiveHover();
        while (guide.ShouldWait()) yield return Routines.Seconds(1);
        UIController.get.CloseActiveHover();
        if (UIController.get.drawer is { IsVisible: true } drawer) drawer.SetVisible(false);
        page = new Button("Tutorial page", Engine.Current.Ui.Toasts, Theme.White) { Clicked = guide.OnPointerClick }.Centre(At.Middle, 700, 260);
        if (settings.Character == TutorialCharacter.Newspaper) new Label("Name", page, Theme.Body(30)) { Text = RichText.Escape(GameState.Get().HospitalName ?? "") }.Fill(24, 24, 24, 24);
        else new Label("Text", page, Theme.Body(22)) { Wraps = true }.Says("TUTORIAL/" + (settings.OverridenLocKey.Length > 0 ? settings.OverridenLocKey : settings.Step.StepTag.ToString()).ToUpperInvariant(), RichText.Escape(GameState.Get().HospitalName ?? "")).Fill(24, 24, 24, 24);
        guide.fullscreenPopupClosed += Hide;
        yield return Routines.Seconds(1.7f);
        guide.FullscreenTutorialMode = true;
    }

    public override void HideTutorialUI(TutorialStep step) => Hide();

    public override void Hide()
    {
        showing?.Stop();
        if (TutorialUIController.Instance is { } guide) guide.fullscreenPopupClosed -= Hide;
        page?.Destroy();
        (page, PopupActive) = (null, false);
    }

    public IEnumerable<Mark> Marks => page.IsAlive() && TutorialUIController.Instance is { FullscreenTutorialMode: true } ? [new Mark(page)] : [];
}
