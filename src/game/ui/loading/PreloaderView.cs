namespace Wendmoor.SimpleUI;

public enum PreloadViewMode { Defauult = 0, Ads = 1, DeltaDnaPopup = 2 }

/// <summary>
/// A word in the middle of the screen while something is fetched that the player has asked for. It takes every tap, and Escape gives up waiting; an
/// answer that comes after that concerns nobody:
/// <code>
/// hub.Preloader.Open(PreloadViewMode.DeltaDnaPopup);
/// DecisionPointCalss.RequestImageMessage("tea_offer", message => { if (hub.Preloader.Exit()) hub.Popup&lt;TeaPopUp&gt;().Open(message); });
/// </code>
/// </summary>
public sealed class PreloaderView : Component, IBackKeyOverlay
{
    /// <summary>Most answers are there sooner, and then nothing flickers. Too faint to be seen, it takes the taps already.</summary>
    const float Patience = 0.25f, Faint = 0.004f;

    Element? view;
    Label? loadingText;

    public bool IsOpen => view.IsAlive();

    public void Open(PreloadViewMode mode)
    {
        if (!IsOpen && (mode == PreloadViewMode.DeltaDnaPopup || BundleManager.IsPreloaderBeforeAdsEnabled())) Show();
        if (loadingText.IsAlive()) loadingText.Says(mode == PreloadViewMode.Ads ? "LOADING_VIDEO" : "LOADING");
    }

    /// <returns>Whether the player still waited.</returns>
    public bool Exit()
    {
        var waited = IsOpen;
        view?.Destroy();
        view = null;
        return waited;
    }

    void Show()
    {
        var shown = new Panel("Preloader", Engine.Current.Ui.Tooltips, Theme.Darkness) { Alpha = Faint }.Fill();
        loadingText = new Label("Text", new Panel("Pill", shown, Theme.Toast).Centre(At.Middle, 320, 64), Theme.ToastText).Fill(20, 0, 20, 0);
        shown.Animate(Pace.FadeIn, t => shown.Alpha = MathF.Max(Faint, t), delay: Patience, channel: nameof(shown.Alpha));
        view = shown;
    }

    bool IBackKeyOverlay.IsActive => IsOpen;
    void IBackKeyOverlay.BackButtonClicked() => Exit();

    protected override void OnDestroyed() => Exit();
}
