using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Boosters;

/// <summary>Briefly shows the picture of a booster, surrounded by icons of its effects. Input isn't blocked in the meantime.</summary>
static class BoosterActivatedPopupController
{
    const int SideImages = 10;
    const float Stays = 2.6f, Radius = 150;

    public static void Open(int boosterID, bool activated, float delay) =>
        Routines.After(delay, () => Show(GameData.Current.Boosters.boosters[boosterID], activated));

    static void Show(BoosterDatabase.Booster booster, bool activated)
    {
        var all = new Element("Booster news", Engine.Current.Ui.Toasts).Centre(At.Middle, 420, 380, 0, -30);
        for (var i = 0; i < SideImages; i++)
            if (SideImage(booster.boosterType, i) is { } art) FlyOut(new Icon($"Side {i + 1}", all, art).Centre(At.Middle, 46, 46, 0, -50), i);
        var picture = new Picture("Picture", all, booster.icon).Centre(At.Middle, 210, 210, 0, -50);
        new Label("Title", all, Theme.Celebration).Says(activated ? "BOOSTERS/BOOSTER_ACTIVATED" : "BOOSTERS/BOOSTER_EXPIRED")
            .Centre(At.Bottom, 560, 54, 0, -74);
        new Label("Name", all, Theme.Raised(26, Theme.Orange.Outline)).Says(booster.shortInfo).Centre(At.Bottom, 560, 36, 0, -30);
        if (activated) SoundsController.Instance.PlayReward();
        picture.Animate(Pace.PopupIn, t => picture.Zoom = 0.5f + 0.5f * t, Ease.Pop, channel: nameof(Element.Zoom));
        all.Animate(Pace.Appear, t => all.Alpha = t, channel: nameof(Element.Alpha));
        Routines.After(Stays, () =>
        {
            if (all.IsAlive()) all.Animate(Pace.FadeOut, t => all.Alpha = 1 - t, channel: nameof(Element.Alpha)).Done = all.Destroy;
        }, realTime: true);
    }

    /// <summary>
    /// Returns one of the small icons around the booster's picture. They are coins, stars or a mixture, depending on what the booster increases.
    /// Returns null if it increases neither coins nor experience.
    /// </summary>
    internal static IconArt? SideImage(BoosterType type, int index) => type switch
    {
        BoosterType.Coin => Icons.Coin,
        BoosterType.Exp => Icons.Star,
        BoosterType.CoinAndExp => index % 5 is 2 or 3 ? Icons.Star : Icons.Coin,
        _ => null,
    };

    static void FlyOut(Icon icon, int index)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * (index + 0.5f) / SideImages);
        icon.Animate(Pace.Roll, t => (icon.Shift, icon.Zoom) = (new Vector2(sin, -cos) * Radius * t, 0.4f + 0.6f * t), Ease.Pop,
            index * 0.03f, nameof(Element.Shift));
    }
}
