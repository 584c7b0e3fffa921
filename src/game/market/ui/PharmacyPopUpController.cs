using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>
/// The stalls of one pharmacy, in a row. The player sells goods in their own pharmacy and buys them in the pharmacy of a visited hospital.
/// </summary>
public sealed partial class PharmacyPopUpController : UIElement
{
    const float CardDelay = 0.07f;

    /// <summary>The number of cards that are visible at once. If there are fewer, pale shelves fill the remaining space.</summary>
    const int MinCardCount = 6;

    /// <summary>
    /// The number of seconds for which the player can't buy anything after the offers have changed. Otherwise, they might buy the wrong one.
    /// </summary>
    const float IgnoredTapSeconds = 0.5f;

    ScrollView stallsView = null!;
    Label titleSign = null!, waitingText = null!, buyHint = null!;
    Button boardButton = null!;
    Routine? cardRoutine;
    double acceptsTapsFrom;
    bool firstLaunch;

    List<PharmacyOrder> orders = [];

    /// <summary>For each shown offer, the details that may change. They are used to decide whether a refresh has to rebuild the cards.</summary>
    object[] shownDetails = [];

    bool visiting;
    string visitingID = "", visitingHospitalName = "";

    static PharmacyMarket Market => AllFeatures.Get<PharmacyMarket>();
    static MainScreen MainScreen => UIController.get.MainScreen;

    public override UIElementType uiElementType => UIElementType.pharmacy;

    protected override void Build()
    {
        const float Width = 1080, Height = 414, Top = 14;
        var sheet = MakeFrame(Width, Height, hasCloseButton: false);
        sheet.Style = ShopStyle.Wall;
        Frame.Centre(Anchor.Middle, Width, Height, 0, 24);
        ShopStyle.AddShelf(sheet).FillWidthAtTop(24, Top + StallCard.Height - 4, 8);
        stallsView = new ScrollView("Stalls", sheet, isHorizontal: true) { FillsWidth = true }.FillWidthAtTop(StallCard.Height + Top + 4, 0, 10);
        stallsView.Content.Layout = Layout.Row(12, new Insets(10, Top, 10, 4), along: Align.Centre);
        titleSign = ShopStyle.AddFront(Frame, Theme.Green, signWidth: 0, () => Exit());
        waitingText = new Label("Waiting", sheet, Theme.Heading).WithTextKey("MARKET/WAITING").Fill(20, 20, 20, 80);
        buyHint = new Label("Hint", sheet, Theme.BodyText) { Active = false }.WithTextKey("MARKET/TAP_TO_BUY").FillWidthAtBottom(40, -14, 20);
        boardButton = new Button("Board", sheet, Theme.Orange) { Icon = MarketIcons.NoticeBoard, Clicked = ButtonGlobalOffers }.WithTextKey("MARKET/BOARD")
            .Pin(Anchor.Bottom, 300, 54, y: -10);
    }

    bool IsWiseHospital() => visiting && visitingID == VisitingController.WiseSaveID;

    /// <param name="visitingID">The save id of the visited hospital; null if the player is in their own.</param>
    public void Open(bool visitMode, string? visitingID, string? visitingHospitalName)
    {
        if (UIController.get.IsDrawerOpen) { UIController.get.CloseDrawers(); return; }
        if (visitMode && string.IsNullOrEmpty(visitingID)) throw new IsoException("UserID string does not contain anything or is null");
        visiting = visitMode;
        this.visitingID = visitingID ?? "";
        this.visitingHospitalName = visitingHospitalName ?? "";
        if (!IsWiseHospital() && !AccountManager.HasInternetConnection()) { BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION); return; }
        SetTitle(this.visitingHospitalName);
        firstLaunch = true;
        orders = [];
        waitingText.Active = !IsWiseHospital();
        ClearCards();
        stallsView.ScrollPosition = 0;
        buyHint.Active = false;
        boardButton.Active = Game.Instance.gameState().GetHospitalLevel() >= Pharmacy.UnlockLevel;
        Show(whenDone: ShowOffers);
    }

    void SetTitle(string ownerName)
    {
        titleSign.Text = visiting ? Texts.Get("PHARMACY_TITLE", ownerName) : Texts.Get("PHARMACY");
        ((Element)titleSign.Parent!).Pin(Anchor.Top, visiting ? 600 : 300, 58, 0, -16);
    }

    internal void ShowSample(bool isVisit, List<PharmacyOrder> offers, int stallCount = 6)
    {
        visiting = isVisit;
        visitingID = "sample";
        firstLaunch = false;
        waitingText.Active = false;
        Market.OwnStallCount = Market.ShownStallCount = stallCount;
        SetTitle("Larkspur Lodge");
        Show(whenDone: () => SetUpPharmacy(offers));
    }

    void ShowOffers()
    {
        if (visiting) UIController.get.SetCounters(active: true);
        MainScreen.CountersToFront();
        if (IsFirstPurchase) StartRoutine(ShowBuyText(), realTime: true);
        if (IsWiseHospital()) SetUpPharmacy([.. Market.WisePharmacy.GetOffers()]);
        else
        {
            Market.OfferManager.ResumeUserOffersRefresh();
            _ = StartSynchronizingOffers();
            if (!visiting) GameState.Get().HomePharmacyVisited = true;
        }
        NotificationCenter.Instance.PharmacyOpened.Invoke(new PharmacyOpenedEventArgs());
    }

    bool IsFirstPurchase =>
        IsWiseHospital() && Game.Instance.gameState().GetHospitalLevel() == Pharmacy.UnlockLevel - 1
            && !TutorialStatus.Progress.IsTutorialStepCompleted(StepTag.wise_thank_you);

    IEnumerator<float> ShowBuyText()
    {
        const float Delay = 2;
        yield return Routines.Seconds(Delay);
        buyHint.Active = IsVisible && IsFirstPurchase && orders.Exists(static order => !order.IsSold);
    }

    // A failed refresh only closes the popup if no offers have been shown yet.
    async Task StartSynchronizingOffers()
    {
        var openingID = GetID();
        var sellerID = visiting ? visitingID : CognitoEntry.SaveID!;
        try
        {
            if (!visiting && DevelopGameParameters.Current.PharmacyMigrationOffersOn) await MigrationOffersUseCase.Execute();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not update actual offers: {exception.GetBaseException().Message}");
            CloseAfterFailure(exception);
            return;
        }
        if (IsVisible && GetID() == openingID) Market.OfferManager.BindUserOffersRefreshCallback(sellerID, OnOffersRefreshed,
            exception => { if (waitingText.Active) CloseAfterFailure(exception); });
    }

    void OnOffersRefreshed(Offers offers)
    {
        if (!IsVisible) return;
        waitingText.Active = false;
        if (visiting && PharmacyMarket.Building is { } pharmacy) pharmacy.HasNewOffers = Pharmacy.HasOffersToSell(offers);
        // Don't rebuild the cards unnecessarily, because the player may be pressing one, or an entrance animation may still be running.
        List<PharmacyOrder> newOrders = [.. offers.All.OrderBy(static order => order.sortOrder)];
        if (firstLaunch || !shownDetails.SequenceEqual(newOrders.Select(GetShownDetails))) SetUpPharmacy(newOrders);
        else foreach (var order in orders) order.isLocalOffer = false;
        // Settle actions that were interrupted because the program was killed or the tables didn't answer.
        if (!visiting) _ = Market.OfferActions.ResolvePendingActions(offers);
    }

    void CloseAfterFailure(Exception exception)
    {
        if (!IsVisible) return;
        Exit();
        ShowFailureMessage(exception);
    }

    /// <summary>Tells the player why the content of a screen couldn't be fetched. Called when the screen closes for this reason.</summary>
    internal static void ShowFailureMessage(Exception exception)
    {
        if (CloudTables.HasAnswered(exception)) BaseGameState.Display.ShowMessage(Texts.Get("MARKET/SHUT"));
        else BaseGameState.Display.ShowConnectionAlert(exception);
    }

    // The row ------------------------------------------------------------------------------------------------------------

    static object GetShownDetails(PharmacyOrder order) =>
        (order.ID, order.GetType(), order.IsExpired(), order.IsSold, order.GetBuyerHospitalName(), order.GetBuyerLevel());

    void SetUpPharmacy(List<PharmacyOrder> orders)
    {
        if (orders != this.orders) acceptsTapsFrom = Engine.Current.Clock.RealTime + IgnoredTapSeconds;
        this.orders = orders;
        shownDetails = [.. orders.Select(GetShownDetails)];
        buyHint.Active &= orders.Exists(static order => !order.IsSold);
        if (!IsVisible) return;
        cardRoutine?.Stop();
        cardRoutine = StartRoutine(InitializeOrders(), realTime: true);
    }

    void ClearCards()
    {
        cardRoutine?.Stop();
        foreach (var card in stallsView.Content.Children.ToArray()) card.Destroy();
    }

    /// <summary>Shows the stalls. They appear one after the other when the popup has just opened, and all at once when they are updated later.</summary>
    IEnumerator<float> InitializeOrders()
    {
        foreach (var card in stallsView.Content.Children.ToArray()) card.Destroy();
        var count = visiting ? Market.ShownStallCount : Market.OwnStallCount;
        for (var stall = 0; stall < count; stall++)
        {
            if (CreateCard(stall) is not { } card) continue;
            if (firstLaunch)
            {
                AnimateAppearance(card);
                yield return Routines.Seconds(CardDelay);
            }
        }
        if (!visiting) AddBuyMoreOffers();
        for (var stall = stallsView.Content.Children.Count; stall < MinCardCount; stall++) StallCard.AddFutureStall(stallsView.Content, stall);
        if (firstLaunch) ShowFirstOffer();
        firstLaunch = false;
    }

    // The sign above the pharmacy has told the player that there are coins to collect or, on a visit, goods to buy. They may be on a stall that
    // isn't in view.
    void ShowFirstOffer()
    {
        var cards = stallsView.Content.Children;
        if (orders.Find(visiting ? CanBuy : static order => order.IsSold) is not { sortOrder: var stall }
            || cards.ElementAtOrDefault(stall) is not Element card) return;
        var focus = Engine.Current.Ui.Focus;
        var focusedButton = focus.IsVisible && focus.Element?.IsWithin(stallsView) == true ? focus.Element : null;
        // The player may already have gone to another stall while the cards were still appearing.
        if (stallsView.ScrollPosition > 0 || focusedButton is not null && focusedButton.Parent != cards[0]) return;
        stallsView.ScrollIntoView(card);
        // Otherwise, the next arrow key would scroll back to the first stall.
        if (focusedButton is not null) focus.SetElement((Element?)card.Find("Open"));
    }

    static void AnimateAppearance(Element card) => card.Animate(Durations.Appear, t => card.Zoom = 0.7f + 0.3f * t, Ease.OutBack, channel: nameof(card.Zoom));

    StallCard? CreateCard(int stall)
    {
        if (orders.Find(order => order.sortOrder == stall) is not { } order) return CreateEmptyCard(stall);
        if (order.medicine is null) return visiting ? CreateEmptyCard(stall) : StallCard.CreateUnusable(stallsView.Content, stall, () => ClearStall(order));
        if (visiting && !order.IsSold && order is not WiseOrder && CacheManager.IsOfferBought(order.ID, order.UserID)) order.bought = true;
        var card = StallCard.CreateForOffer(stallsView.Content, order, visiting, visiting
            ? CanBuy(order) ? () => OnOfferTapped(order) : null
            : order.IsSold ? () => ClaimSoldOffer(order) : () => OpenModifyPopUp(order));
        if (order.runSpawnAnim) AnimateAppearance(card);
        order.runSpawnAnim = false;
        order.runDescentAnim = false;
        return card;
    }

    static bool CanBuy(PharmacyOrder order) =>
        !order.IsSold && order.medicine is { } medicine && Game.Instance.gameState().GetHospitalLevel() >= medicine.Entry.minimumLevel;

    StallCard CreateEmptyCard(int stall) => StallCard.CreateEmpty(stallsView.Content, stall, visiting ? null : () => OpenCreatePopUp(stall));

    void AddBuyMoreOffers()
    {
        var count = Market.OwnStallCount;
        var price = DiamondCostCalculator.GetPharmacyMoreOffersCost(Market.OwnStallCount);
        StallCard.CreateStallForSale(stallsView.Content, price, () => new DiamondOffer(price, EconomySource.PharmacyExtendSlots)
        {
            IsValid = () => Market.OwnStallCount == count,
            Deliver = () =>
            {
                Market.OwnStallCount++;
                SetUpPharmacy(orders);
            },
        }.Buy(this));
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        Market.OfferManager.UnbindUserOffersRefreshCallback();
        cardRoutine?.Stop();
        base.Exit(hidePopupWithShowMainUI);
        NotificationCenter.Instance.PharmacyClosed.Invoke(new PharmacyClosedEventArgs());
        MainScreen.CountersToBack();
        if (visiting) UIController.get.SetCounters(active: false);
        // If the player leaves before the stalls have been loaded, the sign above the pharmacy isn't updated, because nothing can have been collected.
        else if (!waitingText.Active && PharmacyMarket.Building is { } pharmacy) pharmacy.HasSoldOffers = orders.Exists(static order => order.IsSold);
    }
}
