namespace Wendmoor.Shop;

/// <summary>
/// Covers the screen while the game waits for an answer from the store, so that a second tap can't send the same request again. The cover becomes
/// visible only after a moment. If no answer comes, it disappears after a while.
/// </summary>
public sealed class IAPFade
{
    const float TextDelay = 0.4f, timeoutDelay = 20;

    static readonly PerRun<IAPFade> current = new(static () => new());

    Element? cover;
    Routine? timeoutRoutine;

    public static bool IsVisible => current.Value.cover.IsAlive();

    public static void Show() => current.Value.ShowCover();

    public static void Hide()
    {
        var fade = current.Value;
        fade.timeoutRoutine?.Stop();
        if (fade.cover.IsAlive()) fade.cover.Destroy();
        fade.cover = null;
    }

    void ShowCover()
    {
        Hide();
        cover = new Panel("Wait", Engine.Current.Ui.PersistentLayer, new PanelStyle(Colour.White.MultiplyOpacity(0), Radius: 0)).Fill();
        timeoutRoutine = Routines.Run(WaitForTimeout(), realTime: true);
    }

    IEnumerator<float> WaitForTimeout()
    {
        yield return Routines.Seconds(TextDelay);
        var shade = new Panel("Shade", cover!, Theme.Darkness).Fill();
        shade.Animate(Durations.FadeOut, t => shade.Alpha = t);
        new Label("Text", shade, Theme.Outlined(30, Theme.Blue.Outline)).WithTextKey("STORE/BUSY").Centre(Anchor.Middle, 700, 60);
        yield return Routines.Seconds(timeoutDelay);
        Log.Warning($"IAP server did not respond in a timely manner. Timeout delay = {timeoutDelay}");
        BaseGameState.Display.ShowMessage(Texts.Get("STORE/LATE"));
        Hide();
    }
}
