using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>A card on the noticeboard. It usually shows an offer with its seller and price.</summary>
sealed class BoardCard : Panel
{
    const float Width = 176, Height = 274;

    static readonly PanelStyle[] PaperStyles =
        [CreatePaperStyle(0xFFFFFF, 0xF2F8FF), CreatePaperStyle(0xFFF7D6, 0xFFEDB0), CreatePaperStyle(0xEAF9DE, 0xD4F0C0),
        CreatePaperStyle(0xFFEDEB, 0xFFDAD6)];

    static PanelStyle CreatePaperStyle(int top, int bottom) => new(Fill.Gradient(top, bottom), 6) { ShadowBlur = 7, ShadowDrop = 4 };

    static readonly PanelStyle OutlineStyle = new(new Colour(255, 255, 255, 60), 6);

    Label? priceLabel;

    BoardCard(SceneObject row, string name, PanelStyle style) : base(name, row, style) => this.Sized(Width, Height);

    public BoardCard(SceneObject row, PharmacyOrderAdvertised order, int slot, string fallbackName,
        Action onVisit) : this(row, order.UserID, PaperStyles[slot % PaperStyles.Length])
    {
        var medicine = order.medicine!;
        // Most cards are slightly crooked, as if somebody had pinned them up by hand.
        Angle = (slot * 37 % 5 - 2) * 0.6f;
        var portraitFrame = new Panel("Face", this, FriendCardUI.GetFrameStyle(Friends.GetFrame(order.UserID), 52)) { BlocksPointer = false }
            .Pin(Anchor.TopLeft, 52, 52, 8, 16);
        new Picture("Seller", portraitFrame, PlayerPortraits.GetPictureName(order.UserID)) { Radius = 22 }.Fill(4);
        new Label("Hospital", this, Theme.Bold(Theme.MinTextSize)) { Text = RichText.Escape(order.GetHospitalName(fallbackName)), Wraps = true, Align = Align.Left }
            .Pin(Anchor.TopLeft, 106, 42, 64, 14);
        new Label("Level", this, Theme.SmallText) { Text = Texts.Get("PATTERN/LEVEL", order.GetLevel()), Align = Align.Left }.Pin(Anchor.TopLeft, 106, 20, 64, 54);
        new Icon("Medicine", this, MedicineIcons.Of(medicine)).Pin(Anchor.Top, 78, 78, 0, 80);
        new Label("Amount", this, Theme.Outlined(20, Theme.Blue.Outline)) { Text = $"{order.amount}x" }.Pin(Anchor.Top, 80, 26, 46, 134);
        new Label("Name", this, Theme.SmallText) { Text = Texts.Get(medicine.Entry.Name), Wraps = true }.FillWidthAtTop(40, 164, 8);
        var pricePlate = new Panel("Price", this, Theme.BlueTile) { BlocksPointer = false }.Pin(Anchor.Bottom, 134, 46, 0, -14);
        new Icon("Coin", pricePlate, Icons.Coin).Pin(Anchor.Left, 30, 30, 10);
        priceLabel = new Label("Coins", pricePlate, Theme.Bold(20)) { Text = Texts.FormatNumber(order.pricePerUnit) }.Fill(42, 0, 8, 3);
        if (order.pricePerUnit < order.UsualPrice) new Icon("Bargain", this, MarketIcons.Bargain) { HasWhiteRim = true }.Centre(Anchor.BottomRight, 42, 42, -14, -58);
        if (order.isVisited) new Icon("Visited", this, Symbols.Check) { Recolour = Theme.Green.Face, HasWhiteRim = true }.Centre(Anchor.TopRight, 30, 30, -12, 12);
        ShowHelpRequests(order);
        AddDrawingPin();
        new Button("Visit", this) { Colours = null, Clicked = onVisit }.Fill();
        IsSold = order.IsSold && BundleManager.CheckingGlobalOffersState();
    }

    public bool IsSold
    {
        set
        {
            if (IsDestroyed) return;
            IsGrey = value;
            if (value) priceLabel!.Text = Texts.Get("MARKET/SOLD");
        }
    }

    void ShowHelpRequests(PharmacyOrderAdvertised order)
    {
        var position = 0f;
        (bool, IconArt)[] requests = [(order.HasPlantationHelpRequest(), Icons.Tree), (order.HasEpidemyHelpRequest(), FriendsIcons.Parcel),
            (order.HasTreatmentHelpRequest() && FriendCardUI.CanHelpInTreatment, TreatmentIcons.Bed)];
        foreach (var (isRequested, art) in requests)
            if (isRequested) new Icon("Help", this, art) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 28, 28, 22, 96 + 32 * position++);
    }

    void AddDrawingPin() => new Panel("Pin", this, new(Theme.Red.Face, 8) { ShadowBlur = 3, ShadowDrop = 3 }) { BlocksPointer = false }.Centre(Anchor.Top, 16, 16, 0, 6);

    public static void AddDealCard(SceneObject row, DailyDeal deal, Action onOpen)
    {
        var card = new BoardCard(row, "Deal of the day", GoldenPaperStyle) { Angle = 0.8f };
        new Label("Title", card, Theme.Bold(17)) { Wraps = true }.WithTextKey("DAILY_DEAL/TITLE").FillWidthAtTop(44, 14, 12);
        new Icon("Item", card, DailyDealConfirmationUI.GetIcon(deal)).Pin(Anchor.Top, 92, 92, 0, 62);
        new Label("Amount", card, Theme.Outlined(22, Theme.Blue.Outline)) { Text = $"{deal.amount}x" }.Pin(Anchor.Top, 80, 28, 48, 120);
        var ribbon = new Panel("Ribbon", card, new PanelStyle(Theme.Red.Face, 16) { Border = 2.5f, BorderColour = Colour.White })
        { BlocksPointer = false, Angle = -7 }.Centre(Anchor.Top, 116, 34, -24, 163);
        new Label("Discount", ribbon, Theme.Outlined(16, Theme.Red.Outline)) { Text = DailyDealConfirmationUI.GetDiscountText(deal) }.Fill(10, 0, 10, 0);
        new Label("Old price", card, Theme.SmallText) { Text = Texts.Get("DAILY_DEAL/INSTEAD_OF", deal.UsualPrice) }.FillWidthAtTop(20, 184, 8);
        var pricePlate = new Panel("Price", card, Theme.BlueTile) { BlocksPointer = false }.Pin(Anchor.Bottom, 134, 46, 0, -14);
        new Icon("Diamond", pricePlate, Icons.Diamond).Pin(Anchor.Left, 30, 30, 10);
        new Label("Diamonds", pricePlate, Theme.Bold(20)) { Text = Texts.FormatNumber(deal.Price) }.Fill(42, 0, 8, 3);
        card.AddDrawingPin();
        new Button("Take", card) { Colours = null, Clicked = onOpen }.Fill();
    }

    static readonly PanelStyle GoldenPaperStyle = CreatePaperStyle(0xFFF3B0, 0xFFD45E);

    public static void AddEmptySlot(SceneObject row, int slot) => _ = new BoardCard(row, $"Empty {slot}", OutlineStyle);

    public static void AddSlotForSale(SceneObject row, int price, Action onBuy)
    {
        var card = new BoardCard(row, "More offers", OutlineStyle);
        new Label("Text", card, Theme.Bold(16)) { Wraps = true }.WithTextKey("MARKET/MORE_OFFERS").FillWidthAtTop(70, 50, 12);
        new Button("Buy place", card) { Text = Texts.FormatNumber(price), Clicked = onBuy }.SetCurrency(ResourceType.Diamonds).Centre(Anchor.Middle, 126, 54, 0, 26);
    }
}
