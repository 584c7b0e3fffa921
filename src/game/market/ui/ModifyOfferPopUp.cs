using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>Lets the player throw away or advertise one of their offers that nobody has bought yet.</summary>
public sealed class ModifyOfferPopUp : UIElement
{
    Icon itemIcon = null!;
    Label amountText = null!, costText = null!, stateText = null!, Counter = null!;
    Button CreateAdvert = null!, SpeedUpAdvert = null!, deleteButton = null!;
    PharmacyOrder currentOrder = null!;
    PharmacyPopUpController pharmacyPopUp = null!;

    static Noticeboard Board => AllFeatures.Get<PharmacyMarket>().Board;
    static MarketSettings Settings => MarketSettings.Current;

    public override UIElementType uiElementType => UIElementType.modifyOffer;

    protected override void Build()
    {
        var sheet = MakeFrame(560, 390, "MARKET/YOUR_OFFER");
        itemIcon = new Icon("Medicine", new Panel("Well", sheet, Theme.PictureWell).Pin(Anchor.TopLeft, 128, 128, 24, 20))
        {
            PointerDown = _ => TextTooltip.Open(currentOrder.medicine!, cures: false, producedIn: true, showProductionTime: true),
        }.Fill(14);
        amountText = new Label("Amount", sheet, Theme.NameText) { Align = Align.Left, Wraps = true }.Pin(Anchor.TopLeft, 340, 58, 174, 16);
        new Icon("Coin", sheet, Icons.Coin).Pin(Anchor.TopLeft, 34, 34, 174, 76);
        costText = new Label("Price", sheet, Theme.Bold(24)) { Align = Align.Left }.Pin(Anchor.TopLeft, 200, 34, 214, 76);
        stateText = new Label("State", sheet, Theme.SmallText) { Align = Align.Left }.Pin(Anchor.TopLeft, 340, 26, 174, 118);
        Counter = new Label("Counter", sheet, Theme.Bold(16)).Pin(Anchor.BottomRight, 240, 26, -24, -92);
        deleteButton = new Button("Delete", sheet, Theme.White) { Icon = Icons.Diamond, HasMisclickProtection = true, Clicked = DeleteOffer }.Pin(Anchor.BottomLeft, 240, 58, 24, -24);
        CreateAdvert = new Button("Advertise", sheet, Theme.Green) { Icon = MarketIcons.Megaphone, Clicked = AdvertiseOffer }
            .WithTextKey("MARKET/ADVERTISE_NOW").Pin(Anchor.BottomRight, 240, 58, -24, -24);
        SpeedUpAdvert = new Button("Advertise at once", sheet) { Clicked = BuyAdvert }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.BottomRight, 240, 58, -24, -24);
    }

    internal void Open(PharmacyOrder order, PharmacyPopUpController pharmacyPopUp)
    {
        currentOrder = order;
        this.pharmacyPopUp = pharmacyPopUp;
        AllFeatures.Get<PharmacyMarket>().OfferManager.PauseUserOffersRefresh();
        itemIcon.Art = MedicineIcons.Of(order.medicine!);
        amountText.Text = Texts.Get("PATTERN/AMOUNT", order.amount, Texts.Get(order.medicine!.Entry.Name));
        costText.Text = Texts.FormatNumber(order.pricePerUnit);
        deleteButton.Text = Texts.AppendPrice("MARKET/DELETE", Settings.DeleteOfferCost);
        SpeedUpAdvert.Text = Texts.AppendPrice("MARKET/ADVERTISE_NOW", Settings.SpeedUpCost);
        Show(preservesHovers: true);
    }

    protected override void OnFrame()
    {
        if (!IsVisible) return;
        // While an offer is advertised, the player can only delete it.
        var isAdvertised = currentOrder is PharmacyOrderAdvertised && !currentOrder.IsExpired();
        var isFree = Board.TimeTillFreeAd < 0;
        stateText.Text = Texts.Get(isAdvertised ? "MARKET/IS_ADVERTISED" : "MARKET/IS_NOT_ADVERTISED");
        if (isAdvertised) deleteButton.Pin(Anchor.Bottom, 240, 58, 0, -24); else deleteButton.Pin(Anchor.BottomLeft, 240, 58, 24, -24);
        CreateAdvert.Active = !isAdvertised && isFree;
        SpeedUpAdvert.Active = !isAdvertised && !isFree;
        Counter.Active = !isAdvertised && !isFree;
        if (!isFree) Counter.Text = Texts.Get("MARKET/FREE_AD_IN", UIController.GetFormattedTime((int)Board.TimeTillFreeAd).Trim());
    }

    void DeleteOffer() => new DiamondOffer(Settings.DeleteOfferCost, EconomySource.PharmacyAdvert)
    {
        Item = deleteButton,
        IsValid = () => IsVisible,
        Deliver = () => CloseAndApply(pharmacyPopUp.RemoveOffer),
    }.Buy(this);

    void AdvertiseOffer()
    {
        var secondsUntilFreeAd = Board.TimeTillFreeAd;
        if (Board.TryUseFreeAdvert()) CloseAndApply(order =>
            pharmacyPopUp.ModifyPlayerOffer(order, whenRefused: () => Board.RestoreFreeAdTimer(secondsUntilFreeAd)));
    }

    void BuyAdvert() => new DiamondOffer(Settings.SpeedUpCost, EconomySource.PharmacyAdvert)
    {
        IsValid = () => IsVisible,
        Deliver = () =>
        {
            var secondsUntilFreeAd = Board.TimeTillFreeAd;
            Board.SetTimeTillFreeAd();
            CloseAndApply(order => pharmacyPopUp.ModifyPlayerOffer(order, whenRefused: () =>
            {
                Board.RestoreFreeAdTimer(secondsUntilFreeAd);
                Game.Instance.gameState().AddDiamonds(Settings.SpeedUpCost, EconomySource.PharmacyRefund);
            }));
        },
    }.Buy(this);

    void CloseAndApply(Action<PharmacyOrder> change)
    {
        Exit();
        change(currentOrder);
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        AllFeatures.Get<PharmacyMarket>().OfferManager.ResumeUserOffersRefresh();
    }
}
