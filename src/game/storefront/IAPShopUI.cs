using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>The screen of the shop. It shows the goods on wooden shelves, and how much play money the player has.</summary>
public sealed class IAPShopUI : UIElement
{
    const float Width = 1236, Height = 692, TitleHeight = 66, BoardHeight = 24, BetweenShelves = 10, ShelfWidth = Width - 48, Gap = 9;
    const int MaxCardsPerShelf = 7;

    readonly Dictionary<IAPShopSection, Element> activeModules = [];
    ScrollView shelves = null!;
    Panel pill = null!;
    Label purse = null!;
    decimal weekly;
    Action? onExit;
    Action? scrollToSection;

    public override UIElementType uiElementType => UIElementType.iapShop;

    // Level-ups have to wait, because the celebration would close the shop while the player is choosing.
    public override bool BlocksCelebration => true;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height, hasClose: false, titleHeight: TitleHeight);
        Frame.Offset = new(0, 9);
        sheet.Style = ShopStyle.Wall;
        shelves = new ScrollView("Shelves", sheet) { Surface = ShopStyle.Wall.Face }.Fill(0, 4, 0, 2);
        shelves.Content.Layout = Layout.Column(BetweenShelves, new Insets(12, 11, 12, 0));
        ShopStyle.AddFront(Frame, Theme.Red, 250, () => Exit(true)).WithTextKey("SHOP/TITLE");

        pill = new Panel("Purse", Frame, Theme.Counter with { Radius = 24 }).Pin(Anchor.TopRight, 270, 46, -62, -4);
        new Icon("Icon", pill, ShopIcons.Purse) { HasRim = true }.Centre(Anchor.Left, 62, 62, 18, -3);
        purse = new Label("Left", pill, Theme.CounterText) { Align = Align.Left }.Fill(56, 0, 12, 0);
        pill.PointerDown = _ => TextTooltip.Open(Texts.Get("STORE/PURSE"), Texts.Get("STORE/PURSE_INFO", IAPController.FormatMoney(weekly)));
    }

    /// <param name="section">The section to scroll to. Remote settings can make the shop always open at the top instead.</param>
    public void Open(IAPShopSection section, Action? onExit)
    {
        ReportOpening();
        this.onExit = onExit;
        scrollToSection = () => ScrollToSection(BundleManager.OpenShopAlwaysOnTop() ? IAPShopSection.Default : section);
        RefreshData();
        scrollToSection();
        if (IsVisible) return;
        // Scroll again when the shop has opened, because the height of the shelves isn't known before.
        Show(preservesHovers: true, whenDone: () => scrollToSection?.Invoke());
    }

    void ReportOpening()
    {
        AnalyticsController.IapPopUpCounter++;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPVirtualGoods), 0, "VirtualGoodsOpen");
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.VirtualGoods;
        ImageMessagePopUp.RequestAndShow(DecisionPoint.iap_shop_open, new() { ["openCount"] = AnalyticsController.IapPopUpCounter }, over: this);
    }

    /// <summary>Fills the shelves again with the packs that the player can use now, and with current prices and amounts.</summary>
    public void RefreshData()
    {
        ShowPurse();
        while (shelves.Content.Children.Count > 0) shelves.Content.Children[^1].Destroy();
        activeModules.Clear();
        var data = new IAPShopData();
        foreach (var section in data.Orderedsection) AddShelves(section, [.. CardsOf(section, data)]);
    }

    const float MaxPackWeight = 6.3f;

    /// <param name="Weight">The relative width of the card. If it is 2, the card is twice as wide as a card with the weight 1.</param>
    sealed record OnShelf(Func<SceneObject, float, GoodsCard> Make, float Weight = 1);

    /// <summary>Returns the relative width of a card. A pack with more items has a wider card, up to a limit. All boxes have the same width.</summary>
    static float WeightOf(OfferCard card) => card is CreativeOfferCard { PossibleContents: not null } ? 1.8f
        : MathF.Min(1.7f, 0.6f + 0.25f * (card is PassingOfferCard pack ? pack.Contents.Count() : ((BundleOfferCard)card).multipleRewards.Count));

    static float WeightOf(IEnumerable<OnShelf> cards) => cards.Sum(static card => card.Weight);

    void AddShelves(IAPShopSection section, OnShelf[] cards)
    {
        // If there are too many cards for one shelf, they are spread over several.
        var most = section is IAPShopSection.sectionFeatures or IAPShopSection.sectionSpecialOffers ? MaxPackWeight : MaxCardsPerShelf;
        var boards = Math.Max(1, (int)MathF.Ceiling(WeightOf(cards) / most));
        foreach (var some in cards.Chunk(Math.Max(1, (cards.Length + boards - 1) / boards)))
        {
            var shelf = MakeShelf(section.ToString(), out var row);
            activeModules.TryAdd(section, shelf);
            var width = (ShelfWidth - Gap * (some.Length - 1)) / WeightOf(some);
            // Two cards share the shelf equally.
            foreach (var card in some) card.Make(row, some.Length == 2 ? (ShelfWidth - Gap) / 2 : MathF.Min(width * card.Weight, ShelfWidth / 2));
        }
    }

    static IEnumerable<OnShelf> CardsOf(IAPShopSection section, IAPShopData data) => section switch
    {
        IAPShopSection.sectionDiamonds =>
            ShopCards.Current.diamondCards.Select(card => new OnShelf((shelf, width) => ShelfCards.CreateDiamondCard(shelf, card, width))),
        IAPShopSection.sectionCoins =>
            data.CoinCards.Where(static card => card.IsFilm || OfferPictures.Of(card) is not null)
            .Select(card => new OnShelf((shelf, width) => ShelfCards.CreateCoinCard(shelf, card, width))),
        _ => data.GetAvailableCards(section).Where(static card => OfferPictures.Of(card) is not null)
            .Select(card =>
                new OnShelf((shelf, width) => ShelfCards.CreatePackCard(shelf, card, OfferPictures.Of(card)!, width), WeightOf(card))),
    };

    Element MakeShelf(string name, out Element row)
    {
        var whole = new Element(name, shelves.Content).Sized(ShelfWidth, GoodsCard.Height + BoardHeight);
        ShopStyle.AddShelf(whole).FillWidth(1, BoardHeight);
        row = new Element("Cards", whole) { Layout = Layout.Row(Gap, across: Align.Left) }.FillWidth(0, GoodsCard.Height, 2);
        return whole;
    }

    async void ShowPurse()
    {
        var answer = await IAPController.instance.FetchPurse();
        if (IsDestroyed) return;
        pill.Active = answer is not null;
        if (answer is null) return;
        weekly = answer.Weekly;
        purse.Text = Texts.Get("STORE/PURSE_AMOUNT", IAPController.FormatMoney(answer.Purse));
    }

    /// <summary>Scrolls to a section, or to the top if the section isn't shown or there is nothing to scroll.</summary>
    public void ScrollToSection(IAPShopSection section)
    {
        // Reading this property updates the layout, which determines how far the shop can scroll.
        _ = shelves.Content.Area;
        shelves.Scroll = activeModules.TryGetValue(section, out var shelf)
            ? Math.Clamp(shelf.SiblingIndex * (GoodsCard.Height + BoardHeight + BetweenShelves), 0, shelves.ScrollRange)
            : 0;
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
        if (UIController.Current?.FindPopup<BuyResourcesPopUp>() is { IsVisible: true } waiting && waiting.IsHidden()) waiting.UnHide();
        var back = onExit;
        onExit = null;
        back?.Invoke();
        UIController.Current?.HandleShopClosed();
    }
}
