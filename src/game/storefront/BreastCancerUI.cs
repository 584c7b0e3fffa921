using Wendmoor.Art;
using Wendmoor.Events;
using Wendmoor.Platform.Services;

namespace Wendmoor.Storefront;

/// <summary>The popup that sells diamonds at a discount during the charity season. It can have a link to a page with more information.</summary>
public sealed class BreastCancerUI : UIElement
{
    static string Product => IAPController.GetSeasonPackID(GameEventType.CancerDay);

    Button buyButton = null!;
    Label amount = null!;
    Func<bool> isAvailable = static () => true;

    public override UIElementType uiElementType => UIElementType.breastCancerFundation;

    protected override void Build()
    {
        var sheet = MakeFrame(620, 400, "CHARITY/TITLE", hasCloseButton: false);
        new Button("Close", Frame, Theme.Red) { IsRound = true, Icon = Symbols.Cross, Clicked = ButtonExit }.Centre(Anchor.TopRight, 44, 44, -8, 8);
        var hasCharityLink = BundleManager.GetCharityFoundationUrl().Length > 0;
        var well = new Panel("Well", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.TopLeft, 212, hasCharityLink ? 206 : 294, 16, 16).AddGlow(PanelBackgrounds.Rose);
        new GoodsPicture("Goods", well) { ItemModel = "Hoard(diamond3)" }.Centre(Anchor.Middle, 184, 184, 0, -10);
        amount = new Label("Amount", well, Theme.Outlined(34, Theme.Blue.Outline)).FillWidthAtBottom(44, -2);
        new Label("Info", sheet, Theme.SpeechText) { Wraps = true }.WithTextKey("CHARITY/INFO").Fill(240, 22, 26, 104);
        new Button("More", sheet, Theme.White)
        { Clicked = static () => Links.Open(BundleManager.GetCharityFoundationUrl()), Active = hasCharityLink }
            .WithTextKey("CHARITY/MORE").Pin(Anchor.BottomLeft, 220, 58, 24, -22);
        buyButton = new Button("Buy", sheet, Theme.Green)
        { Icon = ShopIcons.Banknote, TextSize = Theme.MainButtonTextSize, Clicked = () => IAPController.instance.BuyProductID(Product, isValid: isAvailable) }
            .Pin(Anchor.BottomRight, 240, 58, -24, -22);
    }

    protected override void OnEnabled() => StartRoutine(CloseWhenOver(), realTime: true);

    /// <param name="isAvailable">Returns whether the offer is still available. The popup closes when it isn't.</param>
    public void Open(Func<bool> isAvailable)
    {
        this.isAvailable = isAvailable;
        amount.Text = Texts.FormatNumber(IAPController.instance.GetContents(Product)[0].Reward.GetGiftAmount());
        buyButton.Text = IAPController.instance.GetPrizeByProductID(Product) ?? "";
        Show();
    }

    IEnumerator<float> CloseWhenOver()
    {
        while (true)
        {
            if (IsVisible && !isAvailable()) Exit();
            yield return Routines.Seconds(1);
        }
    }

    void ButtonExit()
    {
        Exit();
        ShopFront.Open(IAPShopSection.sectionSpecialOffers);
    }
}
