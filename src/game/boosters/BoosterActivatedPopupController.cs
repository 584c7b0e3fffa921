using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Boosters;

/// <summary>Shows a brief announcement about a booster, without blocking input.</summary>
static class BoosterActivatedPopupController
{
    const int SideImageCount = 10;
    const float VisibleSeconds = 2.6f, Radius = 150;

    public static void Open(int boosterID, bool activated, float delay) =>
        Routines.RunAfter(delay, () => Show(GameData.Current.Boosters.boosters[boosterID], activated));

    static void Show(BoosterDatabase.Booster booster, bool activated)
    {
        var container = new Element("Booster news", Engine.Current.Ui.Toasts).Centre(Anchor.Middle, 420, 380, 0, -30);
        for (var i = 0; i < SideImageCount; i++)
            if (GetSideImage(booster.boosterType, i) is { } art) FlyOut(new Icon($"Side {i + 1}", container, art).Centre(Anchor.Middle, 46, 46, 0, -50), i);
        var picture = new Picture("Picture", container, booster.icon).Centre(Anchor.Middle, 210, 210, 0, -50);
        new Label("Title", container, Theme.CelebrationText).WithTextKey(activated ? "BOOSTERS/BOOSTER_ACTIVATED" : "BOOSTERS/BOOSTER_EXPIRED")
            .Centre(Anchor.Bottom, 560, 54, 0, -74);
        new Label("Name", container, Theme.Outlined(26, Theme.Orange.Outline)).WithTextKey(booster.shortInfo).Centre(Anchor.Bottom, 560, 36, 0, -30);
        if (activated) SoundsController.Instance.PlayReward();
        picture.Animate(Durations.PopupIn, t => picture.Zoom = 0.5f + 0.5f * t, Ease.OutBack, channel: nameof(Element.Zoom));
        container.Animate(Durations.Appear, t => container.Alpha = t, channel: nameof(Element.Alpha));
        Routines.RunAfter(VisibleSeconds, () =>
        {
            if (container.IsAlive()) container.Animate(Durations.FadeOut, t => container.Alpha = 1 - t, channel: nameof(Element.Alpha))
                .Finished = container.Destroy;
        }, realTime: true);
    }

    /// <summary>
    /// Returns one of the small icons around the booster's picture. They are coins, stars or a mixture, depending on what the booster increases.
    /// Returns null if it increases neither coins nor experience.
    /// </summary>
    internal static IconArt? GetSideImage(BoosterType type, int index) => type switch
    {
        BoosterType.Coin => Icons.Coin,
        BoosterType.Exp => Icons.Star,
        BoosterType.CoinAndExp => index % 5 is 2 or 3 ? Icons.Star : Icons.Coin,
        _ => null,
    };

    static void FlyOut(Icon icon, int index)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * (index + 0.5f) / SideImageCount);
        icon.Animate(Durations.ValueChange, t => (icon.VisualOffset, icon.Zoom) = (new Vector2(sin, -cos) * Radius * t, 0.4f + 0.6f * t), Ease.OutBack,
            delay: index * 0.03f, nameof(Element.VisualOffset));
    }
}
