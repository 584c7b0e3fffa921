using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

public enum PreloadViewMode { Defauult = 0, Ads = 1, DeltaDnaPopup = 2 }

/// <summary>A word in the middle of the screen while something is fetched that the player has asked for.</summary>
public sealed class PreloaderView
{
    Element? view;
    Label? loadingText;

    public bool IsOpen => view.IsAlive();

    public void Open(PreloadViewMode mode)
    {
        if (!IsOpen && (mode == PreloadViewMode.DeltaDnaPopup || BundleManager.IsPreloaderBeforeAdsEnabled())) Show();
        if (loadingText.IsAlive()) loadingText.Says(mode == PreloadViewMode.Ads ? "LOADING_VIDEO" : "LOADING");
    }

    public void Exit()
    {
        view?.Destroy();
        view = null;
    }

    void Show()
    {
        view = new Panel("Preloader", Engine.Current.Ui.Tooltips, Theme.Darkness).Fill();
        loadingText = new Label("Text", new Panel("Pill", view, Theme.Toast).Centre(At.Middle, 320, 64), Theme.ToastText).Fill(20, 0, 20, 0);
    }
}
