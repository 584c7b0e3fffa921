using Wendmoor.Art;

namespace Wendmoor.Market;

public sealed class DailyDealConfirmationUI : UIElement
{
    Icon itemIcon = null!;
    Label discountText = null!, amountText = null!, nameText = null!, oldPriceText = null!, descriptionText = null!;
    Button buyButton = null!;
    DailyDealController? deals;

    public override UIElementType uiElementType => UIElementType.dailyDealConfirmation;

    protected override void Build()
    {
        var sheet = MakeFrame(520, 436, "DAILY_DEAL/TITLE");
        var tile = new Panel("Item", sheet, Theme.HighlightedTile) { BlocksPointer = false }.Centre(Anchor.Top, 190, 160, 0, 96);
        itemIcon = new Icon("Picture", tile).Fill(30, 10, 30, 30);
        amountText = new Label("Amount", tile, Theme.Outlined(26, Theme.Blue.Outline)).FillWidthAtBottom(34, -4, 8);
        discountText = new Label("Discount",
            new Panel("Ribbon", sheet, new PanelStyle(Theme.Red.Face, 20) { Border = 3, BorderColour = Colour.White }) { BlocksPointer = false, Angle = 8 }
            .Centre(Anchor.Top, 144, 40, 112, 34),
            Theme.Outlined(17, Theme.Red.Outline)).Fill(12, 0, 12, 0);
        nameText = new Label("Name", sheet, Theme.Heading).FillWidthAtTop(30, 184, 20);
        descriptionText = new Label("Use", sheet, Theme.SmallText) { Wraps = true }.FillWidthAtTop(42, 212, 30);
        oldPriceText = new Label("Old price", sheet, Theme.Body(17, Theme.SoftTextColour)).Pin(Anchor.Bottom, 200, 24, 0, -78);
        buyButton = new Button("Buy", sheet) { TextSize = Theme.MainButtonTextSize, Clicked = ButtonBuy }.SetCurrency(ResourceType.Diamonds)
            .Pin(Anchor.Bottom, 230, 58, 0, -16);
    }

    public void Open(DailyDealController deals)
    {
        if (deals.Current is not { } deal) return;
        this.deals = deals;
        itemIcon.Art = GetIcon(deal);
        amountText.Text = $"x {Texts.FormatNumber(deal.amount)}";
        discountText.Text = GetDiscountText(deal);
        nameText.Text = Texts.Get(deal.item.Entry.Name);
        descriptionText.Text = Texts.Get(GetDescriptionKey(deal.item));
        oldPriceText.Text = Texts.Get("DAILY_DEAL/INSTEAD_OF", deal.UsualPrice);
        buyButton.Text = Texts.FormatNumber(deal.Price);
        Show(preservesHovers: true);
    }

    internal static IconArt? GetIcon(DailyDeal deal) => deal.IsEnergy ? Icons.Energy : MedicineIcons.Of(deal.item);
    internal static string GetDiscountText(DailyDeal deal) => Texts.Get("DISCOUNT_OFF", (int)MathF.Round((1 - deal.discount) * 100));

    internal static string GetDescriptionKey(MedicineRef item) =>
        item.type == MedicineType.Fake ? "SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP" : item.GetSpecialItemTarget() switch
        {
            SpecialItemTarget.Storage => "SPECIAL_ITEMS/SPECIAL_STORAGE_TOOLTIP",
            SpecialItemTarget.Tank => "SPECIAL_ITEMS/SPECIAL_TANK_TOOLTIP",
            _ => "SPECIAL_ITEMS/SHOVEL_TOOLTIP",
        };

    void ButtonBuy()
    {
        if (deals?.CreateOffer(FlyToCounter) is { } offer) offer.Buy(this); else BaseGameState.Display.ShowMessage(Texts.Get("DAILY_DEAL/GONE"));
    }

    void FlyToCounter(DailyDeal deal)
    {
        var position = itemIcon.Area.Centre;
        var player = Game.Instance.gameState();
        BaseGameState.Display.FlyToCounter(deal.IsEnergy ? new Gift(ResourceType.PositiveEnergy, deal.amount)
        { CanvasPosition = position } : new Gift(deal.item, deal.amount) { CanvasPosition = position },
            () => { if (deal.IsEnergy) player.UpdateCounter(ResourceType.PositiveEnergy, deal.amount); });
        Routines.RunAfter(0.1f, () => { if (IsVisible) Exit(); }, realTime: true);
        if (UIController.Current?.FindPopup<GlobalOffersPopUp>() is { IsVisible: true } board) board.RefreshOffers();
    }
}
