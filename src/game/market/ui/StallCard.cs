using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>A stall under the pharmacy's awning. It has an offer, is empty, is for sale, or stands for a future stall.</summary>
public sealed class StallCard : Panel
{
    public const float Width = 158, Height = 226;

    /// <summary>How far the pharmacy's awning hangs over the card.</summary>
    const float Awning = 4;

    StallCard(SceneObject row, string name, PanelStyle style) : base(name, row, style) => this.Sized(Width, Height);

    Button Tap(Action tapped) => new Button("Open", this) { Look = null, Clicked = tapped }.Fill();

    /// <summary>Shows a batch of medicine, as its owner or a visitor sees it.</summary>
    /// <param name="tapped">Called when the card is tapped, or null if a tap does nothing.</param>
    public static StallCard Of(SceneObject row, PharmacyOrder order, bool isVisit, Action? tapped)
    {
        var (medicine, level) = (order.medicine!, Game.Instance.gameState().GetHospitalLevel());
        var (isLocked, isSold) = (level < medicine.Entry.minimumLevel, order.IsSold);
        var card = new StallCard(row, $"Stall {order.sortOrder + 1}",
            isSold && !isVisit ? Theme.GiftTile : isLocked ? Theme.LockedTile : Theme.Tile);
        var well = new Panel("Well", card, Theme.PictureWell) { BlocksPointer = false }.Pin(At.Top, 116, 108, y: Awning + 8);
        if (isSold && !isVisit) card.ShowBuyer(well, order);
        else
        {
            new Icon("Medicine", well, MedicineIcons.Of(medicine)) { Grey = isLocked || isSold }.Centre(At.Middle, 80, 80, 0, -6);
            if (!isLocked && !isSold)
                new Label("Amount", well, Theme.Raised(22, Theme.Blue.Outline)) { Text = $"{order.amount}x" }.Pin(At.Bottom, 100, 28, 0, 4);
        }
        if (isLocked) card.Say(Texts.Get("MARKET/LEVEL", medicine.Entry.minimumLevel), Theme.TextSoft);
        else if (isSold && isVisit) card.Say(Texts.Get("MARKET/SOLD"), Theme.TextSoft);
        else card.ShowPrice(order, isSold);
        if (!isVisit && !isSold && order is PharmacyOrderAdvertised && !order.IsExpired()) card.Mark(MarketIcons.Megaphone, "Advertised");
        if (isVisit && !isSold && !isLocked && order.pricePerUnit < order.UsualPrice) card.Mark(MarketIcons.Bargain, "Bargain");
        if (tapped is not null) card.Tap(tapped);
        return card;
    }

    void ShowBuyer(Element well, PharmacyOrder order)
    {
        new Picture("Buyer", well, order.bougthBuyWise ? Social.Faces.Of(VisitingController.Wise) : Social.Faces.Of(order.buyerSaveID ?? "")) { Radius = 11 }
            .Centre(At.Middle, 102, 100);
        new LevelStar(this) { Level = order.GetBuyerLevel() }.Centre(At.TopLeft, 40, 40, 26, Awning + 16);
        const int Longest = 14;
        var name = order.GetBuyerHospitalName();
        new Label("Buyer's name", this, Theme.Bold(Theme.Smallest)) { Text = RichText.Escape(name.Length > Longest ? name[..Longest] : name) }
            .Strip(0, 24, Awning + 118, 6);
    }

    void ShowPrice(PharmacyOrder order, bool isSold)
    {
        var plate = new Panel("Price", this, isSold ? Theme.GiftTile : Theme.BlueTile) { BlocksPointer = false }.Pin(At.Bottom, 134, 52, 0, isSold ? -12 : -20);
        new Icon("Coin", plate, Icons.Coin).Pin(At.Left, 34, 34, 10);
        new Label("Coins", plate, Theme.Bold(22, isSold ? Theme.TextGift : Theme.Text)) { Text = $"{(isSold ? "+" : "")}{Texts.Number(order.pricePerUnit)}" }
            .Fill(46, 0, 8, 3);
    }

    void Say(string text, Colour colour) => new Label("Info", this, Theme.Bold(16, colour)) { Text = text, Wraps = true }.Strip(1, 60, -16, 12);

    void Mark(IconArt art, string name) => new Icon(name, this, art) { Stands = true }.Centre(At.TopRight, 46, 46, -18, Awning + 10);

    /// <param name="tapped">Called when the stall is tapped, or null in another player's pharmacy.</param>
    public static StallCard Empty(SceneObject row, int stall, Action? tapped)
    {
        var card = new StallCard(row, $"Stall {stall + 1}", Theme.BlueTile);
        new Icon("Basket", card, MarketIcons.Basket).Pin(At.Top, 112, 112, y: Awning + 14);
        if (tapped is null) card.Say(Texts.Get("MARKET/EMPTY"), Theme.TextSoft);
        else
        {
            new Button("Plus", card, Theme.Green) { IsRound = true, Icon = Signs.Plus, Clicked = tapped }.Centre(At.Middle, 60, 60, 0, 10);
            card.Say(Texts.Get("MARKET/SELL"), Theme.Text);
            card.Tap(tapped).SiblingIndex = 0;
        }
        return card;
    }

    /// <summary>Shows an offer that this version of the game can't use. Its owner can clear the stall.</summary>
    public static StallCard Unknown(SceneObject row, int stall, Action tapped)
    {
        var card = new StallCard(row, $"Stall {stall + 1}", Theme.LockedTile);
        new Label("Question mark", card, Theme.Raised(64, Theme.Blue.Outline)) { Text = "?" }.Centre(At.Middle, 90, 90, 0, -6);
        card.Say(Texts.Get("MARKET/CLEAR"), Theme.Text);
        card.Tap(tapped);
        return card;
    }

    /// <summary>Offers one more stall for sale.</summary>
    public static StallCard ForSale(SceneObject row, int price, Action tapped)
    {
        var card = new StallCard(row, "More stalls", Theme.LockedTile);
        card.Say(Texts.Get("MARKET/MORE_STALLS"), Theme.Text);
        new Button("Buy stall", card) { Text = Texts.Number(price), Clicked = tapped }.Takes(ResourceType.Diamonds).Centre(At.Middle, 120, 54, 0, 4);
        return card;
    }

    /// <summary>Shows a stall that the pharmacy's owner may get later, as pale shelves with a few goods.</summary>
    public static void ToCome(SceneObject row, int stall)
    {
        var card = new StallCard(row, $"Stall to come {stall + 1}", pale) { BlocksPointer = false };
        MedicineRef[] goods =
        [
            new(MedicineType.Syrop, stall % 4), new(MedicineType.Balm, stall % 3),
            new(MedicineType.BaseElixir, stall % 5), new(MedicineType.Capsule, stall % 3),
        ];
        for (var i = 0; i < goods.Length; i++)
            new Icon("Shape", card, MedicineIcons.Of(goods[(i + stall) % goods.Length])) { Recolour = shape }
                .Pin(At.TopLeft, 50, 50, 24 + i % 2 * 60, 34 + i / 2 * 84);
        for (var board = 0; board < 2; board++)
            new Panel("Plank", card, new PanelStyle(shape, 4)) { BlocksPointer = false }.Strip(0, 8, 86 + board * 84, 12);
    }

    static readonly Fill shape = Fill.Of(0xF3E3C8, 0xEDD9B8);
    static readonly PanelStyle pale = new(Fill.Of(0xFFFBF2, 0xFDF1DC), 16) { Border = 2.5f, BorderColour = Colour.Hex(0xF0DFC2) };
}
