using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>
/// A row with all stalls of one pharmacy: either the player's own, for selling and collecting, or those of the visited hospital, for buying.
/// </summary>
public sealed partial class PharmacyPopUpController : UIElement
{
    const float BetweenCards = 0.07f;

    /// <summary>The number of stalls that are visible at once. If the pharmacy has fewer, the remaining space is filled with pale shelves.</summary>
    const int InARow = 6;

    /// <summary>How long taps on offers are ignored after the offers have changed, in seconds. Otherwise, the player might buy the wrong one.</summary>
    const float Reaction = 0.5f;

    ScrollView row = null!;
    Label sign = null!, waiting = null!, buyHint = null!;
    Button globalOffers = null!;
    Routine? drawing;
    double sellsFrom;
    bool firstLaunch;

    /// <summary>The offers of the pharmacy that is shown.</summary>
    List<PharmacyOrder> orders = [];

    /// <summary>What the cards currently show. If a refresh brings the same data, the cards aren't rebuilt.</summary>
    object[] drawn = [];

    bool visiting;
    string visitingID = "", visitingHospitalName = "";

    static PharmacyMarket Market => AllFeatures.Of<PharmacyMarket>();
    static MainScreen MainScreen => UIController.get.MainScreen;

    public override UIElementType uiElementType => UIElementType.pharmacy;

    protected override void Build()
    {
        const float Width = 1080, Height = 414, Top = 14;
        var sheet = MakeFrame(Width, Height, hasClose: false);
        sheet.Style = ShopLooks.Wall;
        // This popup is placed slightly below the middle, so that the storage counter doesn't cover the button that closes it.
        Frame.Centre(At.Middle, Width, Height, 0, 24);
        ShopLooks.Board(sheet).Strip(0, 24, Top + StallCard.Height - 4, 8);
        row = new ScrollView("Stalls", sheet, isHorizontal: true) { FillsWidth = true }.Strip(0, StallCard.Height + Top + 4, 0, 10);
        row.Content.Layout = Layout.Row(12, new Insets(10, Top, 10, 4), along: Align.Centre);
        sign = ShopLooks.Front(Frame, Theme.Green, 0, () => Exit(true));
        waiting = new Label("Waiting", sheet, Theme.Heading).Says("MARKET/WAITING").Fill(20, 20, 20, 80);
        buyHint = new Label("Hint", sheet, Theme.Sentence) { Active = false }.Says("MARKET/TAP_TO_BUY").Strip(1, 40, -14, 20);
        globalOffers = new Button("Board", sheet, Theme.Orange) { Icon = MarketIcons.Board, Clicked = ButtonGlobalOffers }.Says("MARKET/BOARD")
            .Pin(At.Bottom, 300, 54, y: -10);
    }

    bool IsWiseHospital() => visiting && visitingID == VisitingController.Wise;

    /// <param name="visitingID">The save id of the visited hospital; null in the player's own.</param>
    public void Open(bool visitMode, string? visitingID, string? visitingHospitalName)
    {
        if (UIController.get.IsDrawerOpen) { UIController.get.CloseDrawers(); return; }
        if (visitMode && string.IsNullOrEmpty(visitingID)) throw new IsoException("UserID string does not contain anything or is null");
        (visiting, this.visitingID, this.visitingHospitalName) = (visitMode, visitingID ?? "", visitingHospitalName ?? "");
        if (!IsWiseHospital() && !AccountManager.HasInternetConnection()) { BaseGameState.Display.Alert(AlertType.NO_INTERNET_CONNECTION); return; }
        SetSign(this.visitingHospitalName);
        (firstLaunch, orders, waiting.Active) = (true, [], !IsWiseHospital());
        Clear();
        row.Scroll = 0;
        buyHint.Active = false;
        globalOffers.Active = Game.Instance.gameState().GetHospitalLevel() >= Pharmacy.FirstLevel;
        Show(whenDone: Fill);
    }

    void SetSign(string whose)
    {
        sign.Text = visiting ? Texts.Get("PHARMACY_TITLE", whose) : Texts.Get("PHARMACY");
        ((Element)sign.Parent!).Pin(At.Top, visiting ? 600 : 300, 58, 0, -16);
    }

    internal void ShowSample(bool isVisit, List<PharmacyOrder> offers, int stalls = 6)
    {
        (visiting, visitingID, firstLaunch, waiting.Active) = (isVisit, "sample", false, false);
        Market.OwnStalls = Market.ShownStalls = stalls;
        SetSign("Larkspur Lodge");
        Show(whenDone: () => SetUpPharmacy(offers));
    }

    void Fill()
    {
        if (visiting) UIController.get.SetCounters(true);
        MainScreen.CountersToFront();
        if (IsFirstPurchase) Run(ShowBuyText(), realTime: true);
        if (IsWiseHospital()) SetUpPharmacy([.. Market.Wise.GetOffers()]);
        else
        {
            Market.Manager.ResumeUserOffersRefresh();
            _ = StartSynchronizingOffers();
            if (!visiting) GameState.Get().HomePharmacyVisited = true;
        }
        NotificationCenter.Instance.PharmacyOpened.Invoke(new PharmacyOpenedEventArgs());
    }

    /// <summary>Whether the tutorial has brought the player to the old doctor to buy something.</summary>
    bool IsFirstPurchase =>
        IsWiseHospital() && Game.Instance.gameState().GetHospitalLevel() == Pharmacy.FirstLevel - 1
            && !Guides.Chain.IsTutorialStepCompleted(StepTag.wise_thank_you);

    IEnumerator<float> ShowBuyText()
    {
        const float Patience = 2;
        yield return Routines.RealSeconds(Patience);
        buyHint.Active = IsVisible && IsFirstPurchase && orders.Exists(static order => !order.IsSold);
    }

    // A failed refresh only closes the popup if no offers have been shown yet.
    async Task StartSynchronizingOffers()
    {
        var (opening, seller) = (GetID(), visiting ? visitingID : CognitoEntry.SaveID!);
        try
        {
            if (!visiting && DevelopGameParameters.Current.PharmacyMigrationOffersOn) await MigrationOffersUseCase.Execute();
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"Could not update actual offers: {problem.GetBaseException().Message}");
            Fail(problem);
            return;
        }
        if (IsVisible && GetID() == opening) Market.Manager.BindUserOffersRefreshCallback(seller, Refreshed, problem => { if (waiting.Active) Fail(problem); });
    }

    void Refreshed(Offers offers)
    {
        if (!IsVisible) return;
        waiting.Active = false;
        if (visiting && PharmacyMarket.House is { } house) house.HasNewOffers = Pharmacy.HasOffersToSell(offers);
        // Only rebuild the cards if something has changed, because the player may be pressing one, or an entrance animation may still be running.
        List<PharmacyOrder> news = [.. offers.All.OrderBy(static order => order.sortOrder)];
        if (firstLaunch || !drawn.SequenceEqual(news.Select(ShownDetails))) SetUpPharmacy(news);
        else foreach (var order in orders) order.isLocalOffer = false;
        // Try again to settle trades that were interrupted when the program was killed, because there may have been no answer when the hospital was loaded.
        if (!visiting) _ = Market.Stalls.Settle(offers);
    }

    void Fail(Exception problem)
    {
        if (!IsVisible) return;
        Exit(true);
        ExplainClosing(problem);
    }

    /// <summary>Tells the player why the content of a screen couldn't be fetched. Called when the screen closes for this reason.</summary>
    internal static void ExplainClosing(Exception problem)
    {
        if (CloudTables.HasAnswered(problem)) BaseGameState.Display.Say(Texts.Get("MARKET/SHUT"));
        else BaseGameState.Display.AlertOf(problem);
    }

    // The row ------------------------------------------------------------------------------------------------------------

    static object ShownDetails(PharmacyOrder order) =>
        (order.ID, order.GetType(), order.IsExpired(), order.IsSold, order.GetBuyerHospitalName(), order.GetBuyerLevel());

    void SetUpPharmacy(List<PharmacyOrder> orders)
    {
        if (orders != this.orders) sellsFrom = Engine.Current.Clock.RealTime + Reaction;
        (this.orders, drawn) = (orders, [.. orders.Select(ShownDetails)]);
        buyHint.Active &= orders.Exists(static order => !order.IsSold);
        if (!IsVisible) return;
        drawing?.Stop();
        drawing = Run(InitializeOrders(), realTime: true);
    }

    void Clear()
    {
        drawing?.Stop();
        foreach (var card in row.Content.Children.ToArray()) card.Destroy();
    }

    /// <summary>Shows the stalls one after the other the first time, and all at once after that.</summary>
    IEnumerator<float> InitializeOrders()
    {
        foreach (var card in row.Content.Children.ToArray()) card.Destroy();
        var count = visiting ? Market.ShownStalls : Market.OwnStalls;
        for (var stall = 0; stall < count; stall++)
        {
            if (Card(stall) is not { } card) continue;
            if (firstLaunch)
            {
                Hop(card);
                yield return Routines.RealSeconds(BetweenCards);
            }
        }
        if (!visiting) AddBuyMoreOffers();
        for (var stall = row.Content.Children.Count; stall < InARow; stall++) StallCard.ToCome(row.Content, stall);
        firstLaunch = false;
    }

    static void Hop(Element card) => card.Animate(Pace.Appear, t => card.Zoom = 0.7f + 0.3f * t, Ease.Pop, channel: nameof(card.Zoom));

    StallCard? Card(int stall)
    {
        if (orders.Find(order => order.sortOrder == stall) is not { } order) return Empty(stall);
        if (order.medicine is null) return visiting ? Empty(stall) : StallCard.Unknown(row.Content, stall, () => ClearStall(order));
        if (visiting && !order.IsSold && order is not WiseOrder && CacheManager.IsOfferBought(order.ID, order.UserID)) order.bought = true;
        var canBuy = !order.IsSold && Game.Instance.gameState().GetHospitalLevel() >= order.medicine.Entry.minimumLevel;
        var card = StallCard.Of(row.Content, order, visiting, visiting
            ? canBuy ? () => Choose(order) : null
            : order.IsSold ? () => ClaimSoldOffer(order) : () => Modify(order));
        if (order.runSpawnAnim) Hop(card);
        (order.runSpawnAnim, order.runDescentAnim) = (false, false);
        return card;
    }

    StallCard Empty(int stall) => StallCard.Empty(row.Content, stall, visiting ? null : () => Create(stall));

    void AddBuyMoreOffers()
    {
        var (count, price) = (Market.OwnStalls, DiamondCostCalculator.GetPharmacyMoreOffersCost(Market.OwnStalls));
        StallCard.ForSale(row.Content, price, () => new DiamondOffer(price, EconomySource.PharmacyExtendSlots)
        {
            Stands = () => Market.OwnStalls == count,
            Deliver = () =>
            {
                Market.OwnStalls++;
                SetUpPharmacy(orders);
            },
        }.Take(this));
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        Market.Manager.UnbindUserOffersRefreshCallback();
        drawing?.Stop();
        base.Exit(hidePopupWithShowMainUI);
        NotificationCenter.Instance.PharmacyClosed.Invoke(new PharmacyClosedEventArgs());
        MainScreen.CountersToBack();
        if (visiting) UIController.get.SetCounters(false);
        // If the player leaves before the stalls have been loaded, the sign above the pharmacy stays, because nothing can have been collected.
        else if (!waiting.Active && PharmacyMarket.House is { } house) house.HasSoldOffers = orders.Exists(static order => order.IsSold);
    }
}
