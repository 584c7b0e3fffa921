using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>The screen of the shop. It shows the goods on wooden shelves, and how much play money the player has.</summary>
public sealed class IAPShopUI : UIElement
{
    const float Width = 1236, Height = 692, Roof = 66, Board = 24, BetweenShelves = 10, Room = Width - 48, Gap = 9;
    const int MostOnAShelf = 7;

    readonly Dictionary<IAPShopSection, Element> activeModules = [];
    ScrollView shelves = null!;
    Panel pill = null!;
    Label purse = null!;
    decimal weekly;
    Action? onExit;
    Action? toSection;

    public override UIElementType uiElementType => UIElementType.iapShop;

    // Level-ups have to wait, because the celebration would close the shop while the player is choosing.
    public override bool HoldsCelebration => true;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, hasClose: false, titleHeight: Roof);
        Frame.Offset = new(0, 9);
        sheet.Style = ShopLooks.Wall;
        shelves = new ScrollView("Shelves", sheet) { Surface = ShopLooks.Wall.Face }.Fill(0, 4, 0, 2);
        shelves.Content.Layout = Layout.Column(BetweenShelves, new Insets(12, 11, 12, 0));
        ShopLooks.Front(Frame, Theme.Red, 250, () => Exit(true)).Says("SHOP/TITLE");

        pill = new Panel("Purse", Frame, Theme.Counter with { Radius = 24 }).Pin(At.TopRight, 270, 46, -62, -4);
        new Icon("Icon", pill, ShopIcons.Purse) { Stands = true }.Centre(At.Left, 62, 62, 18, -3);
        purse = new Label("Left", pill, Theme.CounterText) { Align = Align.Left }.Fill(56, 0, 12, 0);
        pill.PointerDown = _ => TextTooltip.Open(Texts.Get("STORE/PURSE"), Texts.Get("STORE/PURSE_INFO", IAPController.Money(weekly)));
    }

    /// <param name="section">The section to scroll to. Remote settings can make the shop always open at the top instead.</param>
    public void Open(IAPShopSection section, Action? onExit)
    {
        ReportOpening();
        this.onExit = onExit;
        toSection = () => ScrollToSection(BundleManager.OpenShopAlwaysOnTop() ? IAPShopSection.Default : section);
        RefreshData();
        toSection();
        if (IsVisible) return;
        // Scroll again when the shop has opened, because the height of the shelves isn't known before.
        Show(preservesHovers: true, whenDone: () => toSection?.Invoke());
    }

    void ReportOpening()
    {
        AnalyticsController.IapPopUpCounter++;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPVirtualGoods), 0, "VirtualGoodsOpen");
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.VirtualGoods;
        ImageMessagePopUp.Ask(DecisionPoint.iap_shop_open, new() { ["openCount"] = AnalyticsController.IapPopUpCounter }, over: this);
    }

    /// <summary>Fills the shelves again with the packs that the player can use now, and with current prices and amounts.</summary>
    public void RefreshData()
    {
        ShowPurse();
        while (shelves.Content.Children.Count > 0) shelves.Content.Children[^1].Destroy();
        activeModules.Clear();
        var data = new IAPShopData();
        foreach (var section in data.Orderedsection) PutUp(section, [.. CardsOf(section, data)]);
    }

    const float MostPacks = 6.3f;

    /// <param name="Weight">The relative width of the card. If it is 2, the card is twice as wide as a card with the weight 1.</param>
    sealed record OnShelf(Func<SceneObject, float, GoodsCard> Make, float Weight = 1);

    /// <summary>Returns the relative width of a card. A pack with more items has a wider card, up to a limit. All boxes have the same width.</summary>
    static float WeightOf(OfferCard card) => card is CreativeOfferCard { MayHold: not null } ? 1.8f
        : MathF.Min(1.7f, 0.6f + 0.25f * (card is PassingOfferCard pack ? pack.Contents.Count() : ((BundleOfferCard)card).multipleRewards.Count));

    static float WeightOf(IEnumerable<OnShelf> cards) => cards.Sum(static card => card.Weight);

    void PutUp(IAPShopSection section, OnShelf[] cards)
    {
        // If there are too many cards for one shelf, they are spread over several.
        var most = section is IAPShopSection.sectionFeatures or IAPShopSection.sectionSpecialOffers ? MostPacks : MostOnAShelf;
        var boards = Math.Max(1, (int)MathF.Ceiling(WeightOf(cards) / most));
        foreach (var some in cards.Chunk(Math.Max(1, (cards.Length + boards - 1) / boards)))
        {
            var shelf = MakeShelf(section.ToString(), out var row);
            activeModules.TryAdd(section, shelf);
            var width = (Room - Gap * (some.Length - 1)) / WeightOf(some);
            // Two cards share the shelf equally.
            foreach (var card in some) card.Make(row, some.Length == 2 ? (Room - Gap) / 2 : MathF.Min(width * card.Weight, Room / 2));
        }
    }

    static IEnumerable<OnShelf> CardsOf(IAPShopSection section, IAPShopData data) => section switch
    {
        IAPShopSection.sectionDiamonds =>
            ShopCards.Current.diamondCards.Select(card => new OnShelf((shelf, width) => ShelfCards.Diamonds(shelf, card, width))),
        IAPShopSection.sectionCoins =>
            data.CoinCards.Where(static card => card.IsFilm || OfferPictures.Of(card) is not null)
            .Select(card => new OnShelf((shelf, width) => ShelfCards.Coins(shelf, card, width))),
        _ => data.OpenTo(section).Where(static card => OfferPictures.Of(card) is not null)
            .Select(card =>
                new OnShelf((shelf, width) => ShelfCards.Pack(shelf, card, OfferPictures.Of(card)!, width), WeightOf(card))),
    };

    Element MakeShelf(string name, out Element row)
    {
        var whole = new Element(name, shelves.Content).Sized(Room, GoodsCard.Height + Board);
        ShopLooks.Board(whole).Strip(1, Board);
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

    /// <summary>Scrolls to a section, or to the top if the section isn't shown or there is nothing to scroll.</summary>
    public void ScrollToSection(IAPShopSection section)
    {
        // Reading this property updates the layout, which determines how far the shop can scroll.
        _ = shelves.Content.Area;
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
