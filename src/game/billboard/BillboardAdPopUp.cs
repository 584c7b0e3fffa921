using Wendmoor.Art;
using static Wendmoor.LiveOps.AdsController.AdType;

namespace Wendmoor.Pictures;

/// <summary>Invites to a film for a diamond, and hands the diamond over afterwards. It is the player's already then; closing this only lets it fly.</summary>
sealed class BillboardAdPopUp : UIElement
{
    Label info = null!, amount = null!;
    Button confirmButton = null!, collectRewardButton = null!;
    int toFly;

    public override UIElementType uiElementType => UIElementType.bilboardAd;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 470, "BILLBOARD/TITLE");
        var well = new Panel("Picture well", sheet, Theme.PictureWell) { BlocksPointer = false, Clips = true }.Strip(0, 196, 16, 16);
        new Picture("Billboard", well, "Site(billboard)").Centre(At.Middle, 190, 190, -92);
        var prize = new Panel("Prize", well, Theme.GiftTile) { BlocksPointer = false }.Centre(At.Right, 132, 128, -100);
        new Icon("Diamond", prize, Icons.Diamond).Fill(14, 10, 14, 40);
        amount = new Label("Amount", prize, Theme.GiftText).Strip(1, 32, -6);
        info = new Label("Info", sheet, Theme.Sentence) { Wraps = true }.Strip(0, 76, 222, 30);
        confirmButton = new Button("Watch", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Icon = SettingsIcons.Film, Clicked = ButtonConfirm }
            .Says("BILLBOARD/WATCH").Pin(At.Bottom, 300, 60, y: -18);
        collectRewardButton = new Button("Collect", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = () => Exit(true) }
            .Says("BILLBOARD/CLAIM").Pin(At.Bottom, 300, 60, y: -18);
    }

    BillboardAd? billboard;

    public void Open(BillboardAd? billboard)
    {
        this.billboard = billboard;
        toFly = 0;
        Fill(AdsController.instance.GetRewardAmount(rewarded_ad_billboard), isWatched: false);
        Show(whenDone: static () => Report(0, "PopUpOpen"));
    }

    void Fill(int diamonds, bool isWatched)
    {
        amount.Text = $"+ {Texts.Number(diamonds)}";
        info.Says(isWatched ? "BILLBOARD/THANKS" : "BILLBOARD/INFO");
        (confirmButton.Active, collectRewardButton.Active) = (!isWatched, isWatched);
    }

    void ButtonConfirm()
    {
        Report(1, "WatchVideoClicked");
        // Having begun, the film counts: there is no second one to offer for a while.
        billboard?.ShowRewardedAd(ShowRewardContent, cancelled: () => Exit(true));
    }

    internal void ShowRewardContent(int diamonds)
    {
        toFly = diamonds;
        Fill(diamonds, isWatched: true);
        SoundsController.Instance.PlayReward();
        // Whoever closed it meanwhile gets the diamond without this.
        if (!IsVisible) FlyReward();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        FlyReward();
    }

    void FlyReward()
    {
        var diamonds = toFly;
        toFly = 0;
        if (diamonds > 0)
            BaseGameState.Display.Fly(new Gift(ResourceType.Diamonds, diamonds) { Place = amount.Area.Centre },
                () => Game.Instance.gameState().UpdateCounter(ResourceType.Diamonds, diamonds));
    }

    static void Report(int step, string name) => AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.BillboardAd), step, name);
}
