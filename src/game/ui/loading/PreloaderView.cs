namespace Wendmoor.SimpleUI;

public enum PreloadViewMode { Defauult = 0, Ads = 1, DeltaDnaPopup = 2 }

/// <summary>
/// Shows a short text in the middle of the screen while something that the player has requested is being fetched. It blocks all taps. Escape
/// ends the wait, and an answer that arrives after that must be ignored:
/// <code>
/// hub.Preloader.Open(PreloadViewMode.DeltaDnaPopup);
/// DecisionPointCalss.RequestImageMessage("tea_offer", message => { if (hub.Preloader.Exit()) hub.Popup&lt;TeaPopUp&gt;().Open(message); });
/// </code>
/// </summary>
public sealed class PreloaderView : Component, IBackKeyOverlay
{
    /// <summary>
    /// The delay in seconds before the view becomes visible. Most answers arrive sooner, so the screen doesn't flicker. Until then, the view
    /// already blocks taps, but is too faint to be seen.
    /// </summary>
    const float VisibleDelay = 0.25f, InvisibleAlpha = 0.004f;

    Element? view;
    Label? loadingText;

    public bool IsOpen => view.IsAlive();

    public void Open(PreloadViewMode mode)
    {
        if (!IsOpen && (mode == PreloadViewMode.DeltaDnaPopup || BundleManager.IsPreloaderBeforeAdsEnabled())) Show();
        if (loadingText.IsAlive()) loadingText.WithTextKey(mode == PreloadViewMode.Ads ? "LOADING_VIDEO" : "LOADING");
    }

    /// <returns>Whether the player was still waiting.</returns>
    public bool Exit()
    {
        var wasOpen = IsOpen;
        view?.Destroy();
        view = null;
        return wasOpen;
    }

    void Show()
    {
        var panel = new Panel("Preloader", Engine.Current.Ui.Tooltips, Theme.Darkness) { Alpha = InvisibleAlpha }.Fill();
        loadingText = new Label("Text", new Panel("Pill", panel, Theme.Toast).Centre(Anchor.Middle, 320, 64), Theme.ToastText).Fill(20, 0, 20, 0);
        panel.Animate(Durations.FadeIn, t => panel.Alpha = MathF.Max(InvisibleAlpha, t), delay: VisibleDelay, channel: nameof(panel.Alpha));
        view = panel;
    }

    bool IBackKeyOverlay.IsActive => IsOpen;
    void IBackKeyOverlay.BackButtonClicked() => Exit();

    protected override void OnDestroyed() => Exit();
}
