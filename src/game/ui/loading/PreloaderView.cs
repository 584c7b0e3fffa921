namespace Wendmoor.SimpleUI;

public enum PreloadViewMode { Defauult = 0, Ads = 1, DeltaDnaPopup = 2 }

/// <summary>
/// Shows a short text in the middle of the screen, and blocks all taps, while something that the player has requested is being fetched. Escape
/// ends the wait, and an answer that arrives after that must be ignored:
/// <code>
/// hub.Preloader.Open(PreloadViewMode.DeltaDnaPopup);
/// DecisionPointCalss.RequestImageMessage("tea_offer", message => { if (hub.Preloader.Exit()) hub.Popup&lt;TeaPopUp&gt;().Open(message); });
/// </code>
/// </summary>
public sealed class PreloaderView : Component, IBackKeyOverlay
{
    /// <summary>
    /// The view becomes visible after <c>VisibleDelay</c> seconds, so that the screen doesn't flicker if the answer arrives sooner. Until then,
    /// its opacity is <c>InvisibleAlpha</c>, because elements with an opacity of 0 don't block taps.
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

    /// <returns>Whether the view was still open.</returns>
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
