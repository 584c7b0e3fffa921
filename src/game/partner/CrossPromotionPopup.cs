using Wendmoor.Art;
using Wendmoor.Platform.Services;

namespace Wendmoor.Partners;

/// <summary>Presents the partner's game and the reward for installing it.</summary>
sealed class CrossPromotionPopup : UIElement
{
    Label info = null!, amount = null!;

    static CrossPromotionController Campaign => CrossPromotionController.instance;

    public override UIElementType uiElementType => UIElementType.crossPromotion;

    protected override void Build()
    {
        var sheet = MakeFrame(520, 430, "PARTNER/TITLE");
        var prize = new Panel("Prize", sheet, Theme.HighlightedTile) { BlocksPointer = false }.Pin(Anchor.Top, 150, 136, y: 20);
        new Icon("Diamond", prize, Icons.Diamond).Fill(18, 12, 18, 42);
        amount = new Label("Amount", prize, Theme.HighlightedText).FillWidthAtBottom(32, -8);
        info = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(96, 168, 34);
        new Button("Look", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = ButtonDownload }.WithTextKey("PARTNER/LOOK")
            .Pin(Anchor.Bottom, 280, 60, y: -18);
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null)
    {
        info.Text = Texts.Get("PARTNER/INFO", Campaign.Partner.Name);
        amount.Text = $"+ {Texts.FormatNumber(Campaign.Partner.DiamondReward)}";
        return base.Open(isFadeIn: true, preservesHovers: false, () =>
        {
            Campaign.CrossPromotionStateChanged -= CloseIfCampaignEnded;
            Campaign.CrossPromotionStateChanged += CloseIfCampaignEnded;
            var player = Game.Instance.gameState();
            if (!player.EverOpenedCrossPromotionPopup)
            {
                player.EverOpenedCrossPromotionPopup = true;
                SaveSynchronizer.Instance.InstantSave();
            }
            AnalyticsController.instance.ReportCrossPromotionOpenPopup();
            whenDone?.Invoke();
        });
    }

    void ButtonDownload()
    {
        AnalyticsController.instance.ReportCrossPromotionOpenStore();
        Links.Open(Campaign.Partner.Page);
        Exit();
    }

    void CloseIfCampaignEnded()
    {
        if (!Campaign.ShouldShowCrossPromotion()) Exit();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        Campaign.CrossPromotionStateChanged -= CloseIfCampaignEnded;
        base.Exit(hidePopupWithShowMainUI);
    }
}
