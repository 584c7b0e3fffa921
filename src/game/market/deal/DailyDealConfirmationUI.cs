using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>Asks for confirmation before the player buys the deal of the day.</summary>
public sealed class DailyDealConfirmationUI : UIElement
{
    Icon item = null!;
    Label discount = null!, amount = null!, nameText = null!, oldPrice = null!, use = null!;
    Button buy = null!;
    DailyDealController? deals;

    public override UIElementType uiElementType => UIElementType.dailyDealConfirmation;

    protected override void Build()
    {
        var sheet = MakeFrame(520, 436, "DAILY_DEAL/TITLE");
        var tile = new Panel("Item", sheet, Theme.GiftTile) { BlocksPointer = false }.Centre(At.Top, 190, 160, 0, 96);
        item = new Icon("Picture", tile).Fill(30, 10, 30, 30);
        amount = new Label("Amount", tile, Theme.Raised(26, Theme.Blue.Outline)).Strip(1, 34, -4, 8);
        discount = new Label("Discount",
            new Panel("Ribbon", sheet, new PanelStyle(Theme.Red.Face, 20) { Border = 3, BorderColour = Colour.White }) { BlocksPointer = false, Turn = 8 }
            .Centre(At.Top, 144, 40, 112, 34),
            Theme.Raised(17, Theme.Red.Outline)).Fill(12, 0, 12, 0);
        nameText = new Label("Name", sheet, Theme.Heading).Strip(0, 30, 184, 20);
        use = new Label("Use", sheet, Theme.Small) { Wraps = true }.Strip(0, 42, 212, 30);
        oldPrice = new Label("Old price", sheet, Theme.Body(17, Theme.TextSoft)).Pin(At.Bottom, 200, 24, 0, -78);
        buy = new Button("Buy", sheet) { TextSize = Theme.MainButtonText, Clicked = ButtonBuy }.Takes(ResourceType.Diamonds)
            .Pin(At.Bottom, 230, 58, 0, -16);
    }

    public void Open(DailyDealController deals)
    {
        if (deals.Current is not { } deal) return;
        this.deals = deals;
        (item.Art, amount.Text, discount.Text) = (PictureOf(deal), $"x {Texts.Number(deal.amount)}", Off(deal));
        (nameText.Text, use.Text) = (Texts.Get(deal.item.Entry.Name), Texts.Get(UseOf(deal.item)));
        (oldPrice.Text, buy.Text) = (Texts.Get("DAILY_DEAL/INSTEAD_OF", deal.OldPrice), Texts.Number(deal.Price));
        Show(preservesHovers: true);
    }

    internal static IconArt? PictureOf(DailyDeal deal) => deal.IsEnergy ? Icons.Energy : MedicineIcons.Of(deal.item);
    internal static string Off(DailyDeal deal) => Texts.Get("DISCOUNT_OFF", (int)MathF.Round((1 - deal.discount) * 100));

    internal static string UseOf(MedicineRef item) =>
        item.type == MedicineType.Fake ? "SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP" : item.GetSpecialItemTarget() switch
        {
            SpecialItemTarget.Storage => "SPECIAL_ITEMS/SPECIAL_STORAGE_TOOLTIP",
            SpecialItemTarget.Tank => "SPECIAL_ITEMS/SPECIAL_TANK_TOOLTIP",
            _ => "SPECIAL_ITEMS/SHOVEL_TOOLTIP",
        };

    void ButtonBuy()
    {
        if (deals?.Offer(Fly) is { } offer) offer.Take(this); else BaseGameState.Display.Say(Texts.Get("DAILY_DEAL/GONE"));
    }

    void Fly(DailyDeal deal)
    {
        var place = item.Area.Centre;
        var player = Game.Instance.gameState();
        BaseGameState.Display.Fly(deal.IsEnergy ? new Gift(ResourceType.PositiveEnergy, deal.amount)
        { Place = place } : new Gift(deal.item, deal.amount) { Place = place },
            () => { if (deal.IsEnergy) player.UpdateCounter(ResourceType.PositiveEnergy, deal.amount); });
        Routines.After(0.1f, () => { if (IsVisible) Exit(true); }, realTime: true);
        if (UIController.Current?.KnownPopup<GlobalOffersPopUp>() is { IsVisible: true } board) board.RefreshOffers();
    }
}
