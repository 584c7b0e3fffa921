using Wendmoor.Art;

namespace Wendmoor.Achievements;

/// <summary>Says for a moment that a stage was reached. It is in nobody's way.</summary>
static class AchievementInfoPopUpController
{
    const float Stays = 3.5f, Height = 84;

    sealed class Slot { public Element? Banner; }
    static readonly PerRun<Slot> slot = new(static () => new());

    public static void Open(Achievement reached)
    {
        slot.Value.Banner?.Destroy();
        var banner = slot.Value.Banner = new Panel("Achievement news", Engine.Current.Ui.Toasts, Theme.GiftTile) { BlocksPointer = false }
            .Pin(At.Top, 460, Height, 0, 84);
        new Icon("Trophy", banner, Icons.Trophy) { Stands = true }.Pin(At.Left, 62, 62, 14, -2);
        new Label("Title", banner, Theme.GiftText) { Align = Align.Left, Text = Texts.Get(reached.achievementInfo.titleString) }.Fill(90, 10, 16, 42);
        new Label("Where", banner, Theme.Body(15, Theme.TextGift)) { Align = Align.Left }.Says("ACHIEVEMENTS/REACHED").Fill(90, 42, 16, 14);
        SoundsController.Instance.PlayCheering();
        banner.Animate(Pace.PopupIn, t => banner.Shift = new(0, -(Height + 90) * (1 - t)), Ease.Pop, channel: nameof(Element.Shift));
        Routines.After(Stays, () =>
        {
            if (banner.IsAlive()) banner.Animate(Pace.FadeOut, t => banner.Alpha = 1 - t, channel: nameof(Element.Alpha)).Done = banner.Destroy;
        }, realTime: true);
    }
}
