using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>The shop: goods on wooden shelves under a striped awning, and the player's purse beside the sign.</summary>
public sealed class IAPShopUI : UIElement
{
    const float Width = 1236, Height = 692, Roof = 66, Board = 24, BetweenShelves = 10, Room = Width - 48, Gap = 9;
    const int MostOnAShelf = 7, ManyThings = 7;

    static readonly Fill Wall = Fill.Of(0xFFF9EC, 0xFFEBCB);

    readonly Dictionary<IAPShopSection, Element> activeModules = [];
    ScrollView shelves = null!;
    Panel pill = null!;
    Label purse = null!;
    decimal weekly;
    Action? onExit;
    Action? toSection;

    public override UIElementType uiElementType => UIElementType.iapShop;

    // A new level would close it in the middle of a choice.
    public override bool HoldsCelebration => true;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, hasClose: false, titleHeight: Roof);
        Frame.Offset = new(0, 9);
        sheet.Style = Theme.Sheet with { Face = Wall };
        shelves = new ScrollView("Shelves", sheet).Fill(0, 4, 0, 2);
        shelves.Content.Layout = Layout.Column(BetweenShelves, new Insets(12, 11, 12, 0));
        new Drawing("Awning", Frame, Awning) { AnchorMax = new(1, 0), Pivot = new(0.5f, 0), AnchorMin = new(0, 0), Offset = new(0, -10), Size = new(16, 74) }
            .Refresh();

        var wood = new PanelStyle(Theme.Orange.Face, 20)
        { Border = 4, BorderColour = Colour.White, Lip = 5, LipColour = Theme.Orange.Lip, ShadowBlur = 9, ShadowDrop = 6 };
        var sign = new Panel("Sign", Frame, wood) { BlocksPointer = false }.Pin(At.Top, 250, 58, 0, -16);
        new Label("Title", sign, Theme.Raised(32, Theme.Orange.Outline)).Says("SHOP/TITLE").Fill(16, 2, 16, 4);

        pill = new Panel("Purse", Frame, Theme.Counter with { Radius = 24 }).Pin(At.TopRight, 270, 46, -62, -4);
        new Icon("Icon", pill, ShopIcons.Purse) { Stands = true }.Centre(At.Left, 62, 62, 18, -3);
        purse = new Label("Left", pill, Theme.CounterText) { Align = Align.Left }.Fill(56, 0, 12, 0);
        pill.PointerDown = _ => TextTooltip.Open(Texts.Get("STORE/PURSE"), Texts.Get("STORE/PURSE_INFO", IAPController.Money(weekly)));
        new Button("Close", Frame, Theme.Red) { IsRound = true, Icon = Signs.Cross, Clicked = () => Exit(true) }.Centre(At.TopRight, 46, 46, -18, 18);
    }

    /// <summary>Striped cloth with scallops, which throws a soft shadow on the upper shelf.</summary>
    static void Awning(Painter painter, Vector2 size)
    {
        var stripes = (int)MathF.Round(size.X / 52) | 1;
        var wide = size.X / stripes;
        painter.Box(new Rect(6, size.Y - 18, size.X - 12, 30), new BoxStyle(new Fill(new Colour(92, 58, 20, 90), new Colour(92, 58, 20, 0)), 12, Softness: 8));
        for (var i = 0; i < stripes; i++)
        {
            var (face, edge) = i % 2 == 0 ? (Fill.Of(0xFF9385, 0xF2554E), Theme.Red.Lip) : (Fill.Of(0xFFFFFF, 0xFFEFE2), Colour.Hex(0xE3C9B4));
            var corners = new Vector4(i == 0 ? 26 : 0, i == stripes - 1 ? 26 : 0, wide / 2, wide / 2);
            painter.Box(new Rect(i * wide, 3, wide + 0.5f, size.Y - 3), new BoxStyle(edge, Corners: corners));
            painter.Box(new Rect(i * wide, 0, wide + 0.5f, size.Y - 4), new BoxStyle(face, Corners: corners));
        }
        painter.Box(new Rect(18, 5, size.X - 36, 12), new BoxStyle(Colour.White.Faded(0.30f), 6));
    }

    /// <param name="section">Comes into view.</param>
    public void Open(IAPShopSection section, Action? onExit)
    {
        ReportOpening();
        this.onExit = onExit;
        toSection = () => ScrollToSection(BundleManager.OpenShopAlwaysOnTop() ? IAPShopSection.Default : section);
        RefreshData();
        toSection();
        if (IsVisible) return;
        // The shelves know how high they are when they have been seen once.
        Show(preservesHovers: true, whenDone: () => toSection?.Invoke());
    }

    void ReportOpening()
    {
        AnalyticsController.IapPopUpCounter++;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPVirtualGoods), 0, "VirtualGoodsOpen");
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.VirtualGoods;
        ImageMessagePopUp.Ask(DecisionPoint.iap_shop_open, new() { ["openCount"] = AnalyticsController.IapPopUpCounter }, over: this);
    }

    /// <summary>Fills the shelves anew: prices, amounts, and what the player has a use for.</summary>
    public void RefreshData()
    {
        ShowPurse();
        while (shelves.Content.Children.Count > 0) shelves.Content.Children[^1].Destroy();
        activeModules.Clear();
        var data = new IAPShopData();
        var shared = new List<OnShelf>();
        foreach (var section in data.Orderedsection)
        {
            var cards = CardsOf(section, data).ToArray();
            if (cards.Length == 0) continue;
            var isPacks = section is IAPShopSection.sectionFeatures or IAPShopSection.sectionSpecialOffers;
            if (!isPacks || WeightOf(shared) + WeightOf(cards) > MostPacks) PutUp(shared);
            shared.AddRange(cards);
            if (!isPacks) PutUp(shared);
        }
        PutUp(shared);
    }

    const float MostPacks = 5.5f;

    /// <param name="Weight">How much wider than others: a box says of many things how likely they are, and some packs hold a lot.</param>
    sealed record OnShelf(IAPShopSection Section, Func<SceneObject, float, GoodsCard> Make, float Weight = 1)
    {
        public bool IsPack => Section is IAPShopSection.sectionFeatures or IAPShopSection.sectionSpecialOffers;
    }

    static float WeightOf(IEnumerable<OnShelf> cards) => cards.Sum(static card => card.Weight);

    /// <summary>Few packs of two kinds share a shelf: a single card on a board looks sold out.</summary>
    void PutUp(List<OnShelf> cards)
    {
        // What is too much for one board lies on several alike.
        var boards = Math.Max(1, (int)MathF.Ceiling(WeightOf(cards) / (cards.Exists(static card => card.IsPack) ? MostPacks : MostOnAShelf)));
        foreach (var some in cards.Chunk(Math.Max(1, (cards.Count + boards - 1) / boards)))
        {
            var shelf = MakeShelf(string.Join(' ', some.Select(static card => card.Section).Distinct()), out var row);
            var width = (Room - Gap * (some.Length - 1)) / WeightOf(some);
            foreach (var card in some)
            {
                activeModules.TryAdd(card.Section, shelf);
                // Two halve the board.
                card.Make(row, some.Length == 2 ? (Room - Gap) / 2 : MathF.Min(width * card.Weight, Room / 2));
            }
        }
        cards.Clear();
    }

    static IEnumerable<OnShelf> CardsOf(IAPShopSection section, IAPShopData data) => section switch
    {
        IAPShopSection.sectionDiamonds =>
            ShopCards.Current.diamondCards.Select(card => new OnShelf(section, (shelf, width) => ShelfCards.Diamonds(shelf, card, width))),
        IAPShopSection.sectionCoins =>
            data.CoinCards.Where(static card => card.IsFilm ? CoinOfferCard.HasFilms : OfferPictures.Of(card) is not null)
            .Select(card => new OnShelf(section, (shelf, width) => ShelfCards.Coins(shelf, card, width))),
        _ => data.OpenTo(section).Where(static card => OfferPictures.Of(card) is not null)
            .Select(card =>
                new OnShelf(section, (shelf, width) => ShelfCards.Pack(shelf, card, OfferPictures.Of(card)!, width),
                    card is CreativeOfferCard { MayHold: not null } ? 1.8f : card is PassingOfferCard pack && pack.Contents.Count() > ManyThings ? 1.5f : 1)),
    };

    Element MakeShelf(string name, out Element row)
    {
        var whole = new Element(name, shelves.Content).Sized(Room, GoodsCard.Height + Board);
        new Drawing("Board", whole, static (painter, size) =>
        {
            painter.Box(new Rect(0, 10, size.X, 16), new BoxStyle(new Fill(new Colour(92, 58, 20, 70), new Colour(92, 58, 20, 0)), 8, Softness: 6));
            painter.Box(new Rect(0, 4, size.X, 15), new BoxStyle(0xB9824A, 7));
            painter.Box(new Rect(0, 0, size.X, 14), new BoxStyle(Fill.Of(0xF6CF97, 0xE0AC6C), 7));
            painter.Box(new Rect(8, 2, size.X - 16, 3), new BoxStyle(Colour.White.Faded(0.45f), 1.5f));
        }).Strip(1, Board);
        row = new Element("Cards", whole) { Layout = Layout.Row(Gap, across: Align.Left) }.Strip(0, GoodsCard.Height, 2);
        return whole;
    }

    async void ShowPurse()
    {
        var answer = await IAPController.instance.Purse();
        if (IsDestroyed) return;
        pill.Active = answer is not null;
        if (answer is null) return;
        weekly = answer.Weekly;
        purse.Text = Texts.Get("STORE/PURSE_AMOUNT", IAPController.Money(answer.Purse));
    }

    /// <summary>The top for a shelf that isn't there, and for a list that fits.</summary>
    public void ScrollToSection(IAPShopSection section)
    {
        // Only when they have been laid out it is known how much there is to scroll.
        _ = shelves.Content.Area;
        shelves.Velocity = 0;
        shelves.Scroll = activeModules.TryGetValue(section, out var shelf)
            ? Math.Clamp(shelf.SiblingIndex * (GoodsCard.Height + Board + BetweenShelves), 0, shelves.Range)
            : 0;
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !LiesOverOthers);
        if (UIController.Current?.KnownPopup<BuyResourcesPopUp>() is { IsVisible: true } waiting && waiting.IsHidden()) waiting.UnHide();
        var back = onExit;
        onExit = null;
        back?.Invoke();
        UIController.Current?.ShopClosed();
    }
}
