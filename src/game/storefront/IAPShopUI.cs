using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>The screen of the shop. It shows the goods on wooden shelves, and the player's coins, diamonds, energy and play money.</summary>
public sealed class IAPShopUI : UIElement
{
    const float Width = 1236, Height = 692, TitleHeight = 66, BoardHeight = 24, ShelfGap = 10, ShelfWidth = Width - 48, Gap = 9;
    const int MaxCardsPerShelf = 7;

    readonly Dictionary<IAPShopSection, Element> activeModules = [];
    readonly Dictionary<GiftType, UICounterScript> counters = [];
    ScrollView shelves = null!;
    Panel purseCounter = null!;
    Label purseText = null!;
    decimal weeklyMoney;
    Action? onExit;
    Action? scrollToSection;

    public override UIElementType uiElementType => UIElementType.iapShop;

    // The celebration of a new level has to wait, because it would close the shop while the player is choosing.
    public override bool BlocksCelebration => true;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, hasCloseButton: false, titleHeight: TitleHeight);
        Frame.Offset = new(0, 9);
        sheet.Style = ShopStyle.Wall;
        shelves = new ScrollView("Shelves", sheet) { Surface = ShopStyle.Wall.Face }.Fill(0, 4, 0, 2);
        shelves.Content.Layout = Layout.Column(ShelfGap, new Insets(12, 11, 12, 0));
        ShopStyle.AddFront(Frame, Theme.Red, signWidth: 250, () => Exit()).WithTextKey("SHOP/TITLE");

        // The shop covers the counters of the main screen.
        var counterRow = new Element("Counters", Frame) { Layout = Layout.Row(26, across: Align.Centre) }.Pin(Anchor.TopLeft, 450, 40, 26, -1);
        counters[GiftType.Coin] = new("Coins", counterRow, Icons.Coin, width: 136);
        counters[GiftType.Diamond] = new("Diamonds", counterRow, Icons.Diamond, width: 118);
        counters[GiftType.PositiveEnergy] = new("Energy", counterRow, Icons.Energy, width: 104);

        purseCounter = new Panel("Purse", Frame, Theme.Counter with { Radius = 24 }).Pin(Anchor.TopRight, 270, 46, -62, -4);
        new Icon("Icon", purseCounter, ShopIcons.Purse) { HasWhiteRim = true }.Centre(Anchor.Left, 62, 62, 18, -3);
        purseText = new Label("Left", purseCounter, Theme.CounterText) { Align = Align.Left }.Fill(56, 0, 12, 0);
        purseCounter.PointerDown = _ => TextTooltip.Open(Texts.Get("STORE/PURSE"), Texts.Get("STORE/PURSE_INFO", IAPController.FormatMoney(weeklyMoney)));
    }

    /// <param name="section">The section to scroll to. Remote settings can make the shop always open at the top instead.</param>
    public void Open(IAPShopSection section, Action? onExit)
    {
        ReportOpening();
        this.onExit = onExit;
        scrollToSection = () => ScrollToSection(BundleManager.OpenShopAlwaysOnTop() ? IAPShopSection.Default : section);
        RefreshData();
        scrollToSection();
        ReferenceHolder.Current?.giftSystem?.FindTargetInFront = type => CoversMainCounters ? counters.GetValueOrDefault(type) : null;
        if (IsVisible) return;
        // Scroll again when the shop has opened, because the height of the shelves isn't known until then.
        Show(preservesHovers: true, whenDone: () => scrollToSection?.Invoke());
    }

    // While a box is being opened, the counters of the main screen are in front of everything else.
    bool CoversMainCounters => IsVisible && UIController.Current?.TopPopUp is not UnboxingPoUpController;

    void ReportOpening()
    {
        AnalyticsController.IapPopUpCounter++;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPVirtualGoods), stepNumber: 0, "VirtualGoodsOpen");
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.VirtualGoods;
        ImageMessagePopUp.RequestAndShow(DecisionPoint.iap_shop_open, new() { ["openCount"] = AnalyticsController.IapPopUpCounter }, popupBelow: this);
    }

    protected override void ShowState()
    {
        if (UIController.Current is not { } hub) return;
        counters[GiftType.Coin].SetValue(hub.coinCounter.ShownAmount);
        counters[GiftType.Diamond].SetValue(hub.diamondCounter.ShownAmount);
        counters[GiftType.PositiveEnergy].SetValue(hub.energyCounter.ShownAmount);
    }

    /// <summary>Updates the goods on the shelves, with their prices and amounts, and the player's play money.</summary>
    public void RefreshData()
    {
        ShowPurse();
        while (shelves.Content.Children.Count > 0) shelves.Content.Children[^1].Destroy();
        activeModules.Clear();
        var data = new IAPShopData();
        foreach (var section in data.Orderedsection) AddShelves(section, [.. GetCards(section, data)]);
    }

    const float MaxRelativeWidthOfPacks = 6.3f;

    /// <param name="RelativeWidth">The intended width of the card, relative to the others on the shelf.</param>
    sealed record ShelfCard(Func<SceneObject, float, GoodsCard> Create, float RelativeWidth = 1);

    /// <summary>Returns the relative width of a card. A pack with more items has a wider card, up to a limit. All boxes have the same width.</summary>
    static float GetRelativeWidth(OfferCard card) => card is CreativeOfferCard { PossibleContents: not null } ? 1.8f
        : MathF.Min(1.7f, 0.6f + 0.25f * (card is RemoteOfferCard pack ? pack.Contents.Count() : ((BundleOfferCard)card).multipleRewards.Count));

    static float GetRelativeWidth(IEnumerable<ShelfCard> cards) => cards.Sum(static card => card.RelativeWidth);

    void AddShelves(IAPShopSection section, ShelfCard[] cards)
    {
        // If there are too many cards for one shelf, they are spread over several.
        var maxRelativeWidth = section is IAPShopSection.sectionFeatures or IAPShopSection.sectionSpecialOffers ? MaxRelativeWidthOfPacks : MaxCardsPerShelf;
        var shelfCount = Math.Max(1, (int)MathF.Ceiling(GetRelativeWidth(cards) / maxRelativeWidth));
        foreach (ShelfCard[] shelfCards in cards.Chunk(Math.Max(1, (cards.Length + shelfCount - 1) / shelfCount)))
        {
            var shelf = MakeShelf(section.ToString(), out var row);
            activeModules.TryAdd(section, shelf);
            var width = (ShelfWidth - Gap * (shelfCards.Length - 1)) / GetRelativeWidth(shelfCards);
            foreach (var card in shelfCards) card.Create(row, shelfCards.Length == 2 ? (ShelfWidth - Gap) / 2
                : MathF.Min(width * card.RelativeWidth, ShelfWidth / 2));
        }
    }

    static IEnumerable<ShelfCard> GetCards(IAPShopSection section, IAPShopData data) => section switch
    {
        IAPShopSection.sectionDiamonds =>
            ShopCards.Current.diamondCards.Select(card => new ShelfCard((shelf, width) => ShelfCards.CreateDiamondCard(shelf, card, width))),
        IAPShopSection.sectionCoins =>
            data.CoinCards.Where(static card => card.IsFilm || OfferPictures.Of(card) is not null)
            .Select(card => new ShelfCard((shelf, width) => ShelfCards.CreateCoinCard(shelf, card, width))),
        _ => data.GetAvailableCards(section).Where(static card => OfferPictures.Of(card) is not null)
            .Select(card =>
                new ShelfCard((shelf, width) => ShelfCards.CreatePackCard(shelf, card, OfferPictures.Of(card)!, width), GetRelativeWidth(card))),
    };

    Element MakeShelf(string name, out Element row)
    {
        var shelf = new Element(name, shelves.Content).Sized(ShelfWidth, GoodsCard.Height + BoardHeight);
        ShopStyle.AddShelf(shelf).FillWidthAtBottom(BoardHeight);
        row = new Element("Cards", shelf) { Layout = Layout.Row(Gap, across: Align.Left) }.FillWidthAtTop(GoodsCard.Height, 2);
        return shelf;
    }

    async void ShowPurse()
    {
        var purse = await IAPController.instance.FetchPurse();
        if (IsDestroyed) return;
        purseCounter.Active = purse is not null;
        if (purse is null) return;
        weeklyMoney = purse.WeeklyMoney;
        purseText.Text = Texts.Get("STORE/PURSE_AMOUNT", IAPController.FormatMoney(purse.Balance));
    }

    /// <summary>Scrolls to a section, or to the top if the section isn't shown or there is nothing to scroll.</summary>
    public void ScrollToSection(IAPShopSection section)
    {
        // Reading this property updates the layout, which determines how far the shop can scroll.
        _ = shelves.Content.Area;
        shelves.ScrollPosition = activeModules.TryGetValue(section, out var shelf)
            ? Math.Clamp(shelf.SiblingIndex * (GoodsCard.Height + BoardHeight + ShelfGap), 0, shelves.ScrollRange)
            : 0;
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
        if (UIController.Current?.FindPopup<BuyResourcesPopUp>() is { IsVisible: true } popup && popup.IsHidden()) popup.UnHide();
        var callback = onExit;
        onExit = null;
        callback?.Invoke();
        UIController.Current?.HandleStorefrontClosed();
    }
}
