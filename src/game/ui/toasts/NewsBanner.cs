namespace Wendmoor.SimpleUI;

/// <summary>
/// Briefly announces that the player has achieved something. It doesn't block anything, and waits until the previous announcement has gone
/// and a new level has been celebrated.
/// </summary>
public static class NewsBanner
{
    const float VisibleSeconds = 3.5f, Height = 84;
    const int QuietFrames = 8;

    sealed class Slot { public Element? Banner; }
    static readonly PerRun<Slot> slot = new(static () => new());

    static bool IsCelebratingLevel => BaseGameState.Current is { IsCelebrationDue: true }
        || UIController.Current?.ActivePopUps.Exists(static popup => popup.uiElementType == UIElementType.levelUp) == true;

    /// <param name="name">The name of the element, for tests and automated plays.</param>
    public static void Show(string name, IconArt icon, string title, string info) => Routines.Run(ShowWhenFree(name, icon, title, info), realTime: true);

    static IEnumerator<float> ShowWhenFree(string name, IconArt icon, string title, string info)
    {
        // Whatever the player has achieved may also bring a new level in the same step, and the banner would cover its heading. A single look isn't
        // enough, because the celebration is no longer due in the frame before it opens.
        for (var quietFrames = 0; quietFrames < QuietFrames; quietFrames = slot.Value.Banner.IsAlive() || IsCelebratingLevel ? 0 : quietFrames + 1)
            yield return Routines.NextFrame;
        var banner = slot.Value.Banner =
            new Panel(name, Engine.Current.Ui.Toasts, Theme.HighlightedTile) { BlocksPointer = false }.Pin(Anchor.Top, 460, Height, 0, 84);
        new Icon("Icon", banner, icon) { HasWhiteRim = true }.Pin(Anchor.Left, 62, 62, 14, -2);
        new Label("Title", banner, Theme.HighlightedText) { Align = Align.Left, Text = title }.Fill(90, 10, 16, 42);
        new Label("Info", banner, Theme.Body(15, Theme.HighlightedTextColour)) { Align = Align.Left, Text = info }.Fill(90, 42, 16, 14);
        SoundsController.Instance.PlayCheering();
        banner.Animate(Durations.PopupIn, t => banner.VisualOffset = new(0, -(Height + 90) * (1 - t)), Ease.OutBack, channel: nameof(Element.VisualOffset));
        Routines.RunAfter(VisibleSeconds, () =>
        {
            if (banner.IsAlive()) banner.Animate(Durations.FadeOut, t => banner.Alpha = 1 - t, channel: nameof(Element.Alpha)).Finished = banner.Destroy;
        }, realTime: true);
    }
}
