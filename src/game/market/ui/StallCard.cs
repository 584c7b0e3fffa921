using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>
/// The card of one stall under the pharmacy's awning. It can show an offer, an empty stall, a stall for sale or one that the owner may get later.
/// </summary>
public sealed class StallCard : Panel
{
    public const float Width = 158, Height = 226;

    const float AwningOverlap = 4;

    StallCard(SceneObject row, string name, PanelStyle style) : base(name, row, style) => this.Sized(Width, Height);

    Button AddTapButton(Action onTapped) => new Button("Open", this) { Colours = null, Clicked = onTapped }.Fill();

    /// <param name="onTapped">Called when the card is tapped, or null if a tap does nothing.</param>
    public static StallCard CreateForOffer(SceneObject row, PharmacyOrder order, bool isVisit, Action? onTapped)
    {
        var medicine = order.medicine!;
        var level = Game.Instance.gameState().GetHospitalLevel();
        var isLocked = level < medicine.Entry.minimumLevel;
        var isSold = order.IsSold;
        var card = new StallCard(row, $"Stall {order.sortOrder + 1}",
            isSold && !isVisit ? Theme.HighlightedTile : isLocked ? Theme.LockedTile : Theme.Tile);
        var well = new Panel("Well", card, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.Top, 116, 108, y: AwningOverlap + 8);
        if (isSold && !isVisit) card.ShowBuyer(well, order);
        else
        {
            new Icon("Medicine", well, MedicineIcons.Of(medicine)) { IsGrey = isLocked || isSold }.Centre(Anchor.Middle, 80, 80, 0, -6);
            if (!isLocked && !isSold)
                new Label("Amount", well, Theme.Outlined(22, Theme.Blue.Outline)) { Text = $"{order.amount}x" }.Pin(Anchor.Bottom, 100, 28, 0, 4);
        }
        if (isLocked) card.AddText(Texts.Get("MARKET/LEVEL", medicine.Entry.minimumLevel), Theme.SoftTextColour);
        else if (isSold && isVisit) card.AddText(Texts.Get("MARKET/SOLD"), Theme.SoftTextColour);
        else card.ShowPrice(order, isSold);
        if (!isVisit && !isSold && order is PharmacyOrderAdvertised && !order.IsExpired()) card.AddMarker(MarketIcons.Megaphone, "Advertised");
        if (isVisit && !isSold && !isLocked && order.pricePerUnit < order.UsualPrice) card.AddMarker(MarketIcons.Bargain, "Bargain");
        if (onTapped is not null) card.AddTapButton(onTapped);
        return card;
    }

    void ShowBuyer(Element well, PharmacyOrder order)
    {
        var buyerID = order.bougthBuyWise ? VisitingController.WiseSaveID : order.buyerSaveID ?? "";
        new Picture("Buyer", well, Social.PlayerPortraits.GetPictureName(buyerID)) { Radius = 11 }
            .Centre(Anchor.Middle, 102, 100);
        new LevelStar(this) { Level = order.GetBuyerLevel() }.Centre(Anchor.TopLeft, 40, 40, 26, AwningOverlap + 16);
        const int MaxNameLength = 14;
        var name = order.GetBuyerHospitalName();
        new Label("Buyer's name", this, Theme.Bold(Theme.MinTextSize)) { Text = RichText.Escape(name.Length > MaxNameLength ? name[..MaxNameLength] : name) }
            .FillWidthAtTop(24, AwningOverlap + 118, 6);
    }

    void ShowPrice(PharmacyOrder order, bool isSold)
    {
        var pricePanel = new Panel("Price", this, isSold ? Theme.HighlightedTile : Theme.BlueTile) { BlocksPointer = false }.Pin(Anchor.Bottom, 134, 52, 0, isSold ? -12 : -20);
        new Icon("Coin", pricePanel, Icons.Coin).Pin(Anchor.Left, 34, 34, 10);
        new Label("Coins", pricePanel, Theme.Bold(22, isSold ? Theme.HighlightedTextColour : Theme.TextColour)) { Text = $"{(isSold ? "+" : "")}{Texts.FormatNumber(order.pricePerUnit)}" }
            .Fill(46, 0, 8, 3);
    }

    void AddText(string text, Colour colour) => new Label("Info", this, Theme.Bold(16, colour)) { Text = text, Wraps = true }.FillWidthAtBottom(60, -16, 12);

    void AddMarker(IconArt art, string name) => new Icon(name, this, art) { HasWhiteRim = true }.Centre(Anchor.TopRight, 46, 46, -18, AwningOverlap + 10);

    /// <param name="onTapped">Called when the stall is tapped, or null in a visited pharmacy.</param>
    public static StallCard CreateEmpty(SceneObject row, int stall, Action? onTapped)
    {
        var card = new StallCard(row, $"Stall {stall + 1}", Theme.BlueTile);
        new Icon("Basket", card, MarketIcons.Basket).Pin(Anchor.Top, 112, 112, y: AwningOverlap + 14);
        if (onTapped is null) card.AddText(Texts.Get("MARKET/EMPTY"), Theme.SoftTextColour);
        else
        {
            new Button("Plus", card, Theme.Green) { IsRound = true, Icon = Symbols.Plus, Clicked = onTapped }.Centre(Anchor.Middle, 60, 60, 0, 10);
            card.AddText(Texts.Get("MARKET/SELL"), Theme.TextColour);
            card.AddTapButton(onTapped).SiblingIndex = 0;
        }
        return card;
    }

    /// <summary>Shows an offer that this version of the game can't use. Its owner can clear the stall.</summary>
    public static StallCard CreateUnusable(SceneObject row, int stall, Action onTapped)
    {
        var card = new StallCard(row, $"Stall {stall + 1}", Theme.LockedTile);
        new Label("Question mark", card, Theme.Outlined(64, Theme.Blue.Outline)) { Text = "?" }.Centre(Anchor.Middle, 90, 90, 0, -6);
        card.AddText(Texts.Get("MARKET/CLEAR"), Theme.TextColour);
        card.AddTapButton(onTapped);
        return card;
    }

    public static StallCard CreateStallForSale(SceneObject row, int price, Action onTapped)
    {
        var card = new StallCard(row, "More stalls", Theme.LockedTile);
        card.AddText(Texts.Get("MARKET/MORE_STALLS"), Theme.TextColour);
        new Button("Buy stall", card) { Text = Texts.FormatNumber(price), Clicked = onTapped }.SetCurrency(ResourceType.Diamonds).Centre(Anchor.Middle, 120, 54, 0, 4);
        return card;
    }

    /// <summary>Adds pale shelves with a few goods, which represent a stall that the pharmacy's owner may get later.</summary>
    public static void AddFutureStall(SceneObject row, int stall)
    {
        var card = new StallCard(row, $"Stall to come {stall + 1}", futureStallStyle) { BlocksPointer = false };
        MedicineRef[] goods =
        [
            new(MedicineType.Syrop, stall % 4), new(MedicineType.Balm, stall % 3),
            new(MedicineType.BaseElixir, stall % 5), new(MedicineType.Capsule, stall % 3),
        ];
        for (var i = 0; i < goods.Length; i++)
            new Icon("Shape", card, MedicineIcons.Of(goods[(i + stall) % goods.Length])) { Recolour = futureGoodsFill }
                .Pin(Anchor.TopLeft, 50, 50, 24 + i % 2 * 60, 34 + i / 2 * 84);
        for (var shelf = 0; shelf < 2; shelf++)
            new Panel("Plank", card, new PanelStyle(futureGoodsFill, 4)) { BlocksPointer = false }.FillWidthAtTop(8, 86 + shelf * 84, 12);
    }

    static readonly Fill futureGoodsFill = Fill.Gradient(0xF3E3C8, 0xEDD9B8);
    static readonly PanelStyle futureStallStyle = new(Fill.Gradient(0xFFFBF2, 0xFDF1DC), 16) { Border = 2.5f, BorderColour = Colour.Hex(0xF0DFC2) };
}
