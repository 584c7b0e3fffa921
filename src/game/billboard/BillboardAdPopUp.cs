using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Billboard;

/// <summary>
/// Offers the player diamonds for watching a film, or coins if it was opened from the shop. The reward is paid as soon as the film has ended. The
/// popup then shows the amount, and the icons fly to the counter when the player closes it.
/// </summary>
sealed class BillboardAdPopUp : UIElement
{
    Label infoText = null!, amountText = null!;
    Button confirmButton = null!, collectRewardButton = null!;
    Icon prizeIcon = null!;
    ResourceType prizeType;
    int unshownReward;

    public override UIElementType uiElementType => UIElementType.bilboardAd;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 470, "BILLBOARD/TITLE");
        var well = new Panel("Picture well", sheet, Theme.PictureWell) { BlocksPointer = false, ClipsChildren = true }.FillWidthAtTop(196, 16, 16).AddLandscape();
        new Picture("Billboard", well, "Site(billboard)").Centre(Anchor.Middle, 190, 190, -92);
        var tile = new Panel("Prize", well, Theme.HighlightedTile) { BlocksPointer = false }.Centre(Anchor.Right, 132, 128, -100);
        prizeIcon = new Icon("Icon", tile, Icons.Diamond).Fill(14, 10, 14, 40);
        amountText = new Label("Amount", tile, Theme.HighlightedText).FillWidthAtBottom(32, -6);
        infoText = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(76, 222, 30);
        confirmButton = new Button("Watch", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Icon = SettingsIcons.Film, Clicked = ButtonConfirm }
            .WithTextKey("BILLBOARD/WATCH").Pin(Anchor.Bottom, 300, 60, y: -18);
        collectRewardButton = new Button("Collect", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = () => Exit() }
            .Pin(Anchor.Bottom, 300, 60, y: -18);
    }

    /// <summary>Shows the film. The first argument is called with the reward when the film has ended, the second if the player cancels it.</summary>
    Action<Action<int>, Action>? showFilm;

    public void Open(BillboardAd? billboard) =>
        Open(ResourceType.Diamonds, rewarded_ad_billboard, (onPaid, onCancelled) => billboard?.ShowRewardedAd(onPaid, onCancelled));

    public void OpenForCoins() =>
        Open(ResourceType.Coin, rewarded_ad_coins, static (onPaid, onCancelled) => AdsController.instance.ShowAd(rewarded_ad_coins, () =>
    {
        var coins = AdsController.instance.GetRewardAmount(rewarded_ad_coins);
        Game.Instance.gameState().AddResource(ResourceType.Coin, coins, EconomySource.RewardedVideo, updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        onPaid(coins);
    }, onCancelled));

    void Open(ResourceType prizeType, AdsController.AdType type, Action<Action<int>, Action> showFilm)
    {
        this.prizeType = prizeType;
        this.showFilm = showFilm;
        unshownReward = 0;
        prizeIcon.Art = prizeType == ResourceType.Coin ? Icons.Coin : Icons.Diamond;
        var hasFilm = prizeType != ResourceType.Coin || AdsController.instance.IsAdAvailable(type);
        SetContent(AdsController.instance.GetRewardAmount(type), hasFilm ? "BILLBOARD/INFO" : $"TOAST/{(int)Toast.NoFilmNow}", closeKey: hasFilm ? null : "OK");
        Show(whenDone: static () => ReportFunnelStep(0, "PopUpOpen"));
    }

    /// <param name="closeKey">The key of the text on the button that closes the popup, or null if the popup offers a film.</param>
    void SetContent(int rewardAmount, string text, string? closeKey = null)
    {
        amountText.Text = $"+ {Texts.FormatNumber(rewardAmount)}";
        infoText.WithTextKey(text);
        confirmButton.Active = closeKey is null;
        collectRewardButton.Active = closeKey is not null;
        if (closeKey is not null) collectRewardButton.WithTextKey(closeKey);
    }

    void ButtonConfirm()
    {
        ReportFunnelStep(1, "WatchVideoClicked");
        showFilm?.Invoke(ShowRewardContent, () => Exit());
    }

    internal void ShowRewardContent(int rewardAmount)
    {
        unshownReward = rewardAmount;
        SetContent(rewardAmount, "BILLBOARD/THANKS", closeKey: "BILLBOARD/CLAIM");
        SoundsController.Instance.PlayReward();
        // If the player has closed the popup in the meantime, the reward's icon flies at once.
        if (!IsVisible) FlyRewardToCounter();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
        FlyRewardToCounter();
    }

    void FlyRewardToCounter()
    {
        var rewardAmount = unshownReward;
        unshownReward = 0;
        if (rewardAmount > 0)
            BaseGameState.Display.FlyToCounter(new Gift(prizeType, rewardAmount) { CanvasPosition = amountText.Area.Centre },
                () => Game.Instance.gameState().UpdateCounter(prizeType, rewardAmount));
    }

    static void ReportFunnelStep(int step, string name) => AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.BillboardAd), step, name);
}
