using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>Shows one offer on each page, with its picture, contents, price and remaining time.</summary>
public sealed class TimedOffersScreenUI : UIElement
{
    const float Width = 900, Height = 540, PictureSide = 330, ColumnWidth = 480, InnerHeight = 426;

    /// <param name="EndTime">In seconds since 1970. Null if the offer doesn't end.</param>
    public sealed record Page(ImageMessage Message, int? EndTime = null);

    IReadOnlyList<Page> pages = [];

    int currentPageId;
    GoodsPicture picture = null!;
    Label text = null!, timer = null!;
    Element products = null!, clock = null!;
    Button previousOfferButton = null!, nextOfferButton = null!;
    PaginationIndicatorController paginationIndicator = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Height);
        var well = new Panel("Picture well", sheet, new PanelStyle(default, Radius: 22)).Pin(Anchor.TopLeft, PictureSide, InnerHeight, 18, 18).AddGlow(PanelBackgrounds.Rose);
        picture = new GoodsPicture("Picture", well);
        clock = new Panel("Clock", well, Theme.Counter) { Layout = Layout.Row(gap: 8, padding: 6, along: Align.Centre) }.FillWidthAtBottom(48, -16, 16);
        new Icon("Icon", clock, Icons.Clock).Sized(30, 30);
        timer = new Label("Left", clock, Theme.Bold(19)).Sized(230, 32);
        text = new Label("Text", sheet, Theme.SpeechText) { Wraps = true }.Pin(Anchor.TopRight, ColumnWidth, 112, -18, 14);
        products = new Element("Products", sheet) { Layout = Layout.Row(gap: 14, along: Align.Centre) }.Pin(Anchor.TopRight, ColumnWidth, InnerHeight - 116, -18, 134);
        paginationIndicator = new PaginationIndicatorController("Pages", sheet).Pin(Anchor.Bottom, 0, 12, 0, -8);
        previousOfferButton =
            new Button("Previous", Frame, Theme.Blue) { IsRound = true, Icon = Symbols.Left, Clicked = () => TurnPagesBy(-1) }.Centre(Anchor.Left, 56, 56, -8);
        nextOfferButton = new Button("Next", Frame, Theme.Blue) { IsRound = true, Icon = Symbols.Right, Clicked = () => TurnPagesBy(1) }.Centre(Anchor.Right, 56, 56, 8);
        Object.Add(new SwipeDetector()).onSwipe += OnSwipe;
    }

    protected override void OnEnabled() => StartRoutine(UpdateTimer(), realTime: true);

    void OnSwipe(SwipeDirection direction)
    {
        // Ignore swipes while another popup is open above this one, such as the one that asks the player to confirm a payment.
        if (!IsVisible || UIController.Current?.TopPopUp != this) return;
        if (direction is SwipeDirection.left) TurnPagesBy(1);
        else if (direction is SwipeDirection.right) TurnPagesBy(-1);
        else Exit();
    }

    /// <summary>Taps beside the offer don't close this screen, because the player may only have wanted to turn the page.</summary>
    public override bool BlocksFadeClicks => true;

    public void Open(IReadOnlyList<Page> pages, int pageId = 0)
    {
        if (pageId >= pages.Count) return;
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.VirtualGoods;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPVirtualGoods), stepNumber: 0, "VirtualGoodsOpen");
        this.pages = pages;
        currentPageId = pageId;
        ShowPage();
        Show(preservesHovers: true);
    }

    /// <summary>Called when the list of offers has changed. Stays on the same offer if possible.</summary>
    public void Refresh(IReadOnlyList<Page> pages)
    {
        if (!IsVisible) return;
        var shownPage = this.pages[currentPageId];
        if (pages.TakeWhile(page => page != shownPage).Count() is var index && index < pages.Count) currentPageId = index;
        this.pages = pages;
        if (pages.Count == 0) Exit(); else ShowPage();
    }

    void TurnPagesBy(int offset)
    {
        if (pages.Count < 2) return;
        currentPageId = (currentPageId + offset + pages.Count) % pages.Count;
        ShowPage();
    }

    void ShowPage()
    {
        currentPageId = Math.Clamp(currentPageId, 0, pages.Count - 1);
        var message = pages[currentPageId].Message;
        Title = Texts.Get(message.Title);
        text.Text = Texts.Get(message.Text);
        picture.ItemModel = message.Picture;
        while (products.Children.Count > 0) products.Children[^1].Destroy();
        var availableProducts = message.Products.Where(IAPController.instance.HasContents).ToArray();
        foreach (var product in availableProducts) ShowProduct(product, (ColumnWidth - 14 * (availableProducts.Length - 1)) / availableProducts.Length);
        previousOfferButton.Active = nextOfferButton.Active = paginationIndicator.Active = pages.Count > 1;
        paginationIndicator.SetPaginationIndicator(currentPageId, pages.Count);
        ShowTime();
    }

    void ShowProduct(string product, float width)
    {
        const float MinTileSize = 88, MaxTileSize = 132, Gap = 8, ButtonSpace = 100;
        var store = IAPController.instance;
        var page = pages[currentPageId];
        var rewards = store.GetContents(product);
        var productElement = new Element(product, products).Sized(width, InnerHeight - 116);
        var columns = Math.Min(rewards.Count, Math.Max(1, (int)((width + Gap) / (MinTileSize + Gap))));
        var rows = (rewards.Count + columns - 1) / columns;
        // If all items fit into one row, they can be larger.
        var tileSize = Math.Clamp((width + Gap) / columns - Gap, MinTileSize, rows == 1 ? MaxTileSize : MinTileSize);
        var tiles = new Element("Contents", productElement) { Layout = Layout.Grid(columns, Gap) }
            .Centre(Anchor.Middle, columns * (tileSize + Gap) - Gap, rows * (tileSize + 10 + Gap) - Gap, 0, -ButtonSpace / 2);
        foreach (var (reward, _) in rewards) PictureTile.AddReward(reward, tiles, tileSize);
        new Button("Buy", productElement, Theme.Green)
        {
            Icon = ShopIcons.Banknote, Text = store.GetPrizeByProductID(product) ?? "", TextSize = Theme.MainButtonTextSize,
            Clicked = () => store.BuyProductID(product, isTimedOffer: true,
                isValid: () => pages.Contains(page) && (page.EndTime is not { } end || ServerTime.getTime() < end)),
        }.Pin(Anchor.Bottom, MathF.Min(width, 250), 60);
        if (IAPController.GetDiscountText(product) is { Length: > 0 } discount)
            new Label("Discount", productElement, Theme.Outlined(22, Theme.Red.Outline)) { Text = discount }.FillWidthAtBottom(32, -66);
    }

    IEnumerator<float> UpdateTimer()
    {
        while (true)
        {
            if (IsVisible) ShowTime();
            yield return Routines.Seconds(1);
        }
    }

    void ShowTime()
    {
        var endTime = pages.Count > 0 ? pages[currentPageId].EndTime : null;
        // The screen's clock is hidden if the picture contains one of its own.
        clock.Active = endTime is not null && !(bool.TryParse(pages[currentPageId].Message["isTickerOnPopup"], out var pictureHasClock) && pictureHasClock);
        picture.Fill(16, 16, 16, clock.Active ? 64 : 16);
        if (endTime is { } end) timer.Text = Texts.Get("SHOP/ENDS_IN", UIController.GetFormattedShortTime(end - (int)ServerTime.getTime()).Trim());
    }
}
