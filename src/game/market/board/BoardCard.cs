using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>A card on the noticeboard. It usually shows an offer with its seller and price.</summary>
sealed class BoardCard : Panel
{
    const float Width = 176, Height = 274;

    static readonly PanelStyle[] Papers = [Paper(0xFFFFFF, 0xF2F8FF), Paper(0xFFF7D6, 0xFFEDB0), Paper(0xEAF9DE, 0xD4F0C0), Paper(0xFFEDEB, 0xFFDAD6)];

    static PanelStyle Paper(int top, int bottom) => new(Fill.Of(top, bottom), 6) { ShadowBlur = 7, ShadowDrop = 4 };

    static readonly PanelStyle Outline = new(new Colour(255, 255, 255, 60), 6);

    Label? price;

    BoardCard(SceneObject row, string name, PanelStyle style) : base(name, row, style) => this.Sized(Width, Height);

    public BoardCard(SceneObject row, PharmacyOrderAdvertised order, int place, string unknownName,
        Action visit) : this(row, order.UserID, Papers[place % Papers.Length])
    {
        var medicine = order.medicine!;
        // The cards are slightly crooked, as if somebody had pinned them up by hand.
        Turn = (place * 37 % 5 - 2) * 0.011f;
        var face = new Panel("Face", this, FriendCardUI.FrameOf(Friends.FrameOf(order.UserID), 52)) { BlocksPointer = false }
            .Pin(At.TopLeft, 52, 52, 8, 16);
        new Picture("Seller", face, Faces.Of(order.UserID)) { Radius = 22 }.Fill(4);
        new Label("Hospital", this, Theme.Bold(Theme.Smallest)) { Text = RichText.Escape(order.GetHospitalName(unknownName)), Wraps = true, Align = Align.Left }
            .Pin(At.TopLeft, 106, 42, 64, 14);
        new Label("Level", this, Theme.Small) { Text = Texts.Get("PATTERN/LEVEL", order.GetLevel()), Align = Align.Left }.Pin(At.TopLeft, 106, 20, 64, 54);
        new Icon("Medicine", this, MedicineIcons.Of(medicine)).Pin(At.Top, 78, 78, 0, 80);
        new Label("Amount", this, Theme.Raised(20, Theme.Blue.Outline)) { Text = $"{order.amount}x" }.Pin(At.Top, 80, 26, 46, 134);
        new Label("Name", this, Theme.Small) { Text = Texts.Get(medicine.Entry.Name), Wraps = true }.Strip(0, 40, 164, 8);
        var plate = new Panel("Price", this, Theme.BlueTile) { BlocksPointer = false }.Pin(At.Bottom, 134, 46, 0, -14);
        new Icon("Coin", plate, Icons.Coin).Pin(At.Left, 30, 30, 10);
        price = new Label("Coins", plate, Theme.Bold(20)) { Text = Texts.Number(order.pricePerUnit) }.Fill(42, 0, 8, 3);
        if (order.pricePerUnit < order.UsualPrice) new Icon("Bargain", this, MarketIcons.Bargain) { Stands = true }.Centre(At.BottomRight, 42, 42, -14, -58);
        if (order.isVisited) new Icon("Visited", this, Signs.Check) { Recolour = Theme.Green.Face, Stands = true }.Centre(At.TopRight, 30, 30, -12, 12);
        ShowHelp(order);
        Pinned();
        new Button("Visit", this) { Look = null, Clicked = visit }.Fill();
        IsSold = order.IsSold && BundleManager.CheckingGlobalOffersState();
    }

    /// <summary>Whether the card is marked as sold.</summary>
    public bool IsSold
    {
        set
        {
            if (IsDestroyed) return;
            Grey = value;
            if (value) price!.Text = Texts.Get("MARKET/SOLD");
        }
    }

    void ShowHelp(PharmacyOrderAdvertised order)
    {
        var next = 0f;
        (bool, IconArt)[] requests = [(order.HasPlantationHelpRequest(), Icons.Tree), (order.HasEpidemyHelpRequest(), FriendsIcons.Parcel),
            (order.HasTreatmentHelpRequest() && FriendCardUI.CanHelpInTreatment, ReportIcons.Bed)];
        foreach (var (asks, art) in requests)
            if (asks) new Icon("Help", this, art) { Stands = true }.Centre(At.TopLeft, 28, 28, 22, 96 + 32 * next++);
    }

    void Pinned() => new Panel("Pin", this, new(Theme.Red.Face, 8) { ShadowBlur = 3, ShadowDrop = 3 }) { BlocksPointer = false }.Centre(At.Top, 16, 16, 0, 6);

    /// <summary>Adds a card for the deal of the day.</summary>
    public static void Deal(SceneObject row, DailyDeal deal, Action open)
    {
        var card = new BoardCard(row, "Deal of the day", Golden) { Turn = 0.014f };
        new Label("Title", card, Theme.Bold(17)) { Wraps = true }.Says("DAILY_DEAL/TITLE").Strip(0, 44, 14, 12);
        new Icon("Item", card, DailyDealConfirmationUI.PictureOf(deal)).Pin(At.Top, 92, 92, 0, 62);
        new Label("Amount", card, Theme.Raised(22, Theme.Blue.Outline)) { Text = $"{deal.amount}x" }.Pin(At.Top, 80, 28, 48, 120);
        var ribbon = new Panel("Ribbon", card, new PanelStyle(Theme.Red.Face, 16) { Border = 2.5f, BorderColour = Colour.White })
        { BlocksPointer = false, Turn = -7 }.Centre(At.Top, 116, 34, -24, 163);
        new Label("Discount", ribbon, Theme.Raised(16, Theme.Red.Outline)) { Text = DailyDealConfirmationUI.Off(deal) }.Fill(10, 0, 10, 0);
        new Label("Old price", card, Theme.Small) { Text = Texts.Get("DAILY_DEAL/INSTEAD_OF", deal.OldPrice) }.Strip(0, 20, 184, 8);
        var plate = new Panel("Price", card, Theme.BlueTile) { BlocksPointer = false }.Pin(At.Bottom, 134, 46, 0, -14);
        new Icon("Diamond", plate, Icons.Diamond).Pin(At.Left, 30, 30, 10);
        new Label("Diamonds", plate, Theme.Bold(20)) { Text = Texts.Number(deal.Price) }.Fill(42, 0, 8, 3);
        card.Pinned();
        new Button("Take", card) { Look = null, Clicked = open }.Fill();
    }

    static readonly PanelStyle Golden = Paper(0xFFF3B0, 0xFFD45E);

    /// <summary>Adds a card for an unlocked slot that has no offer. Only the outline of the card is visible.</summary>
    public static void Empty(SceneObject row, int place) => _ = new BoardCard(row, $"Empty {place}", Outline);

    public static void ForSale(SceneObject row, int price, Action buy)
    {
        var card = new BoardCard(row, "More offers", Outline);
        new Label("Text", card, Theme.Bold(16)) { Wraps = true }.Says("MARKET/MORE_OFFERS").Strip(0, 70, 50, 12);
        new Button("Buy place", card) { Text = Texts.Number(price), Clicked = buy }.Takes(ResourceType.Diamonds).Centre(At.Middle, 126, 54, 0, 26);
    }
}
