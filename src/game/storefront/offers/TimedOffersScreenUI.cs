using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>Shows offers with a picture, one on each page: what they contain, what they cost, and how much time is left.</summary>
public sealed class TimedOffersScreenUI : UIElement
{
    const float Width = 900, Height = 540, PictureSide = 330, Column = 480, Inner = 426;

    /// <param name="Ends">In seconds since 1970. Null if the offer doesn't end.</param>
    public sealed record Page(ImageMessage Message, int? Ends = null);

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
        var well = new Panel("Picture well", sheet, new PanelStyle(default, 22)).Pin(At.TopLeft, PictureSide, Inner, 18, 18).Lit(Scenery.Rose);
        picture = new GoodsPicture("Picture", well);
        clock = new Panel("Clock", well, Theme.Counter) { Layout = Layout.Row(8, 6, along: Align.Centre) }.Strip(1, 48, -16, 16);
        new Icon("Icon", clock, Icons.Clock).Sized(30, 30);
        timer = new Label("Left", clock, Theme.Bold(19)).Sized(230, 32);
        text = new Label("Text", sheet, Theme.Spoken) { Wraps = true }.Pin(At.TopRight, Column, 112, -18, 14);
        products = new Element("Products", sheet) { Layout = Layout.Row(14, along: Align.Centre) }.Pin(At.TopRight, Column, Inner - 116, -18, 134);
        paginationIndicator = new PaginationIndicatorController("Pages", sheet).Pin(At.Bottom, 0, 12, 0, -8);
        previousOfferButton =
            new Button("Previous", Frame, Theme.Blue) { IsRound = true, Icon = Signs.Left, Clicked = () => Turn(-1) }.Centre(At.Left, 56, 56, -8);
        nextOfferButton = new Button("Next", Frame, Theme.Blue) { IsRound = true, Icon = Signs.Right, Clicked = () => Turn(1) }.Centre(At.Right, 56, 56, 8);
        Object.Add(new SwipeDetector()).onSwipe += OnSwipe;
    }

    protected override void OnEnabled() => Run(Count(), realTime: true);

    void OnSwipe(SwipeDirection direction)
    {
        // Ignore swipes while another popup is open above this one, such as the one that asks the player to confirm a payment.
        if (!IsVisible || UIController.Current?.TopPopUp != this) return;
        if (direction is SwipeDirection.left) Turn(1);
        else if (direction is SwipeDirection.right) Turn(-1);
        else Exit(true);
    }

    /// <summary>Taps beside the offer don't close this screen, because the player may only have wanted to turn the page.</summary>
    public override bool KeepsFadeFromClosing => true;

    public void Open(IReadOnlyList<Page> pages, int pageId = 0)
    {
        if (pageId >= pages.Count) return;
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.VirtualGoods;
        AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPVirtualGoods), 0, "VirtualGoodsOpen");
        (this.pages, currentPageId) = (pages, pageId);
        ShowPage();
        Show(preservesHovers: true);
    }

    /// <summary>Called when the list of offers has changed. Stays on the same offer if possible.</summary>
    public void Refresh(IReadOnlyList<Page> pages)
    {
        if (!IsVisible) return;
        var shown = this.pages[currentPageId];
        if (pages.TakeWhile(page => page != shown).Count() is var place && place < pages.Count) currentPageId = place;
        this.pages = pages;
        if (pages.Count == 0) Exit(true); else ShowPage();
    }

    void Turn(int by)
    {
        if (pages.Count < 2) return;
        currentPageId = (currentPageId + by + pages.Count) % pages.Count;
        ShowPage();
    }

    void ShowPage()
    {
        currentPageId = Math.Clamp(currentPageId, 0, pages.Count - 1);
        var message = pages[currentPageId].Message;
        (Title, text.Text, picture.Shows) = (Texts.Get(message.Title), Texts.Get(message.Text), message.Picture);
        while (products.Children.Count > 0) products.Children[^1].Destroy();
        var sold = message.Products.Where(IAPController.instance.Grants).ToArray();
        foreach (var product in sold) ShowProduct(product, (Column - 14 * (sold.Length - 1)) / sold.Length);
        previousOfferButton.Active = nextOfferButton.Active = paginationIndicator.Active = pages.Count > 1;
        paginationIndicator.SetPaginationIndicator(currentPageId, pages.Count);
        ShowTime();
    }

    void ShowProduct(string product, float width)
    {
        const float Least = 88, Most = 132, Between = 8, Below = 100;
        var (store, page) = (IAPController.instance, pages[currentPageId]);
        var goods = store.ContentsOf(product);
        var place = new Element(product, products).Sized(width, Inner - 116);
        var columns = Math.Min(goods.Count, Math.Max(1, (int)((width + Between) / (Least + Between))));
        var rows = (goods.Count + columns - 1) / columns;
        // If there are only a few items, they are shown larger.
        var side = Math.Clamp((width + Between) / columns - Between, Least, rows == 1 ? Most : Least);
        var tiles = new Element("Contents", place) { Layout = Layout.Grid(columns, Between) }
            .Centre(At.Middle, columns * (side + Between) - Between, rows * (side + 10 + Between) - Between, 0, -Below / 2);
        foreach (var (good, _) in goods) NewsTile.Of(good, tiles, side);
        new Button("Buy", place, Theme.Green)
        {
            Icon = ShopIcons.Note, Text = store.GetPrizeByProductID(product) ?? "", TextSize = Theme.MainButtonText,
            Clicked = () => store.BuyProductID(product, isTimedOffer: true,
                stands: () => pages.Contains(page) && (page.Ends is not { } end || ServerTime.getTime() < end)),
        }.Pin(At.Bottom, MathF.Min(width, 250), 60);
        if (IAPController.DiscountOf(product) is { Length: > 0 } discount)
            new Label("Discount", place, Theme.Raised(22, Theme.Red.Outline)) { Text = discount }.Strip(1, 32, -66);
    }

    IEnumerator<float> Count()
    {
        while (true)
        {
            if (IsVisible) ShowTime();
            yield return Routines.RealSeconds(1);
        }
    }

    void ShowTime()
    {
        var ends = pages.Count > 0 ? pages[currentPageId].Ends : null;
        // The screen's clock is hidden if the picture contains one of its own.
        clock.Active = ends is not null && !(bool.TryParse(pages[currentPageId].Message["isTickerOnPopup"], out var hasOwn) && hasOwn);
        picture.Fill(16, 16, 16, clock.Active ? 64 : 16);
        if (ends is { } end) timer.Text = Texts.Get("SHOP/ENDS_IN", UIController.GetFormattedShortTime(end - (int)ServerTime.getTime()).Trim());
    }
}
