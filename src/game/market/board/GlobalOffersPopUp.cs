using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>The noticeboard with random players' offers and a second page for friends' offers. Tapping an offer leads to the seller's pharmacy.</summary>
public sealed class GlobalOffersPopUp : UIElement
{
    static readonly PanelStyle CorkStyle = new(Fill.Gradient(0xF0D3A4, 0xDFB980), 16) { Border = 5, BorderColour = Colour.Hex(0xB67C46) };

    readonly PopupBookmark[] tabs = new PopupBookmark[2];
    ScrollView offersView = null!;
    Label waitingText = null!, countdownText = null!;
    Button freeRefreshButton = null!, paidRefreshButton = null!;
    string visitingHospitalName = "";
    bool showsFriendsOffers, isLoading;

    static Noticeboard Board => AllFeatures.Get<PharmacyMarket>().Board;
    static MarketSettings Settings => MarketSettings.Current;

    public override UIElementType uiElementType => UIElementType.globalOffers;

    protected override void Build()
    {
        var sheet = MakeFrame(1080, 520, titleHeight: 126);
        for (var i = 0; i < tabs.Length; i++)
        {
            var isFriends = i == 1;
            tabs[i] = new PopupBookmark(isFriends ? "Friends" : "Everybody", Frame, isFriends ? Icons.Friends : MarketIcons.NoticeBoard,
                isFriends ? "MARKET/FRIENDS" : "MARKET/EVERYBODY", 190)
            { Clicked = () => ShowTab(isFriends) }.Pin(Anchor.TopLeft, 190, 70, 28 + i * 196, 58);
        }
        var cork = new Panel("Cork", sheet, CorkStyle).Fill(12, 12, 12, 72);
        offersView = new ScrollView("Offers", cork, isHorizontal: true).Fill(6, 4, 6, 4);
        offersView.Content.Layout = Layout.Row(16, new Insets(14, 14, 14, 10));
        waitingText = new Label("Waiting", cork, Theme.Heading).WithTextKey("MARKET/WAITING").Fill(20, 20, 20, 20);
        new Button("Back", sheet, Theme.White) { Clicked = ReturnToPharmacy }.WithTextKey("MARKET/BACK").Pin(Anchor.BottomLeft, 220, 52, 14, -10);
        countdownText = new Label("Counter", sheet, Theme.Bold(16)) { Align = Align.Right }.Pin(Anchor.BottomRight, 360, 52, -250, -10);
        freeRefreshButton = new Button("Refresh", sheet, Theme.Green) { Clicked = FreeRefresh }.WithTextKey("MARKET/REFRESH").Pin(Anchor.BottomRight, 220, 52, -14, -10);
        paidRefreshButton =
            new Button("Refresh at once", sheet) { Clicked = SpeedUpAndRefresh }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.BottomRight, 220, 52, -14, -10);
    }

    /// <param name="visitingHospitalName">The name shown for sellers whose own name isn't known.</param>
    public void Open(string visitingHospitalName)
    {
        this.visitingHospitalName = visitingHospitalName;
        Title = Texts.Get("MARKET/BOARD");
        paidRefreshButton.Text = Texts.AppendPrice("MARKET/REFRESH", Settings.SpeedUpCost);
        ShowTab(isFriends: false);
        Show(whenDone: () =>
        {
            if (VisitingController.Visiting) UIController.get.SetCounters(active: true);
            UIController.get.MainScreen.CountersToFront();
            NotificationCenter.Instance.PharmacyOffersClicked.Invoke(new PharmacyOffersClickedEventArgs());
            LoadOffers(static board =>
                AccountManager.HasInternetConnection() ? board.GetActualGlobalOffers() : throw new IsoException("there is no connection"), isOpening: true);
        });
    }

    internal void ShowSample(List<PharmacyOrderAdvertised> offers)
    {
        Title = Texts.Get("MARKET/BOARD");
        sampleOffers = offers;
        GameState.Get().GlobalOffersSlotsCount = -1;
        Show(whenDone: () => ShowTab(isFriends: false));
    }

    List<PharmacyOrderAdvertised>? sampleOffers;

    void ShowTab(bool isFriends)
    {
        showsFriendsOffers = isFriends;
        tabs[0].SetBookmarkSelected(!isFriends);
        tabs[1].SetBookmarkSelected(isFriends);
        offersView.ScrollPosition = 0;
        if (!isLoading) RefreshOffers();
    }

    async void LoadOffers(Func<Noticeboard, Task<bool>> request, bool isOpening = false)
    {
        var openingID = GetID();
        isLoading = true;
        ClearCards();
        waitingText.Active = true;
        Exception? loadException = null;
        var isNew = false;
        try { isNew = await request(Board); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { loadException = exception; }
        if (GetID() != openingID || !IsVisible) return;
        isLoading = false;
        if (loadException is null)
        {
            if (isNew) DailyTask.ReportProgress(DailyTask.DailyTaskType.BuyGoods);
            RefreshOffers(isNew);
            return;
        }
        Log.Warning($"The board can't be read: {loadException.GetBaseException().Message}");
        if (!isOpening)
        {
            // The new offers couldn't be read, but the previous ones can still be shown.
            RefreshOffers();
            BaseGameState.Display.ShowMessage(Texts.Get("MARKET/NO_ANSWER"));
            return;
        }
        Exit();
        if (AccountManager.HasInternetConnection()) PharmacyPopUpController.ShowFailureMessage(loadException);
        else BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION);
    }

    void FreeRefresh()
    {
        if (!isLoading && Board.CanRefreshGlobalOffers()) LoadOffers(static board => board.RefreshGlobalOffers());
    }

    // The player only pays when the new offers have arrived, so it costs nothing if they can't be fetched.
    void SpeedUpAndRefresh() => new DiamondOffer(Settings.SpeedUpCost, EconomySource.PharmacyRefresh)
    {
        IsValid = () => IsVisible && !isLoading,
        Pay = static _ => { },
        Deliver = () => LoadOffers(static async board =>
        {
            var isNew = await board.RefreshGlobalOffers();
            // The player pays even if the board has been closed in the meantime, because the new offers will be there when it is opened again.
            var player = Game.Instance.gameState();
            player.RemoveDiamonds(Math.Min(Settings.SpeedUpCost, player.GetDiamondAmount()), EconomySource.PharmacyRefresh);
            return isNew;
        }),
    }.Buy(this);

    protected override void OnFrame()
    {
        if (!IsVisible) return;
        var isFree = Board.TimeTillPageRefresh <= 0;
        freeRefreshButton.Active = !isLoading && isFree;
        paidRefreshButton.Active = !isLoading && !isFree;
        countdownText.Active = !isLoading && !isFree;
        if (countdownText.Active) countdownText.Text = Texts.Get("MARKET/NEW_OFFERS_IN", UIController.GetFormattedTime((int)Board.TimeTillPageRefresh).Trim());
    }

    // The cards ----------------------------------------------------------------------------------------------------------

    void ClearCards()
    {
        foreach (var card in offersView.Content.Children.ToArray()) card.Destroy();
    }

    /// <param name="skipsSoldCheck">Whether to skip the check for offers that have been sold since the board was read.</param>
    internal void RefreshOffers(bool skipsSoldCheck = false)
    {
        ClearCards();
        var player = GameState.Get();
        var (slotCount, maxSlots, initialSlots) = showsFriendsOffers
            ? (player.GetFriendsOffersSlotsCount(), BundleManager.GetFriendsOffersMaxSlotsCount(), BundleManager.GetFriendsOffersInitSlotsCount())
            : (player.GetGlobalOffersSlotsCount(), BundleManager.GetGlobalOffersMaxSlotsCount(), BundleManager.GetGlobalOffersInitSlotsCount());
        PharmacyOrderAdvertised[] shownOffers =
            [.. (Board.orders ?? sampleOffers ?? []).Where(order => order.medicine is not null && order.isFriendOffer == showsFriendsOffers).Take(slotCount)];
        var deals = AllFeatures.Get<PharmacyMarket>().DailyDeals;
        var hasDeal = !showsFriendsOffers && deals.Current is not null;
        waitingText.Active = false;
        // The deal of the day replaces one of the offers, or follows them if there are too few.
        var cardCount = shownOffers.Length;
        for (var i = 0; i < shownOffers.Length; i++)
        {
            if (hasDeal && i == deals.BoardIndex)
            {
                AddDealCard(deals);
                continue;
            }
            var order = shownOffers[i];
            var card = new BoardCard(offersView.Content, order, i, visitingHospitalName, () => Visit(order));
            if (!skipsSoldCheck && BundleManager.CheckingGlobalOffersState() && !order.IsSold) _ = CheckingAvailability(order, card);
        }
        if (hasDeal && deals.BoardIndex >= shownOffers.Length)
        {
            AddDealCard(deals);
            cardCount++;
        }
        for (var i = cardCount; i < slotCount; i++) BoardCard.AddEmptySlot(offersView.Content, i);
        if (slotCount < maxSlots) BoardCard.AddSlotForSale(offersView.Content, AlgorithmHolder.GetCostForNewGlobalSlot(slotCount, initialSlots),
            () => BuySlot(slotCount, initialSlots));
    }

    void AddDealCard(DailyDealController deals) =>
        BoardCard.AddDealCard(offersView.Content, deals.Current!, () => UIController.get.Popup<DailyDealConfirmationUI>().Open(deals));

    void BuySlot(int index, int initialSlots)
    {
        var isFriends = showsFriendsOffers;
        new DiamondOffer(AlgorithmHolder.GetCostForNewGlobalSlot(index, initialSlots), isFriends
            ? EconomySource.PharmacyExtendSlotsFriendsOffers
            : EconomySource.PharmacyExtendSlotsGlobalOffers)
        {
            IsValid = () =>
                showsFriendsOffers == isFriends
                && index == (isFriends ? GameState.Get().GetFriendsOffersSlotsCount() : GameState.Get().GetGlobalOffersSlotsCount()),
            Deliver = () =>
            {
                if (isFriends) GameState.Get().FriendsOffersSlotsCount++; else GameState.Get().GlobalOffersSlotsCount++;
                RefreshOffers(skipsSoldCheck: true);
            },
        }.Buy(this);
    }

    void Visit(PharmacyOrderAdvertised order)
    {
        if (!VisitingController.Instance.CanStartVisit(order.UserID))
        {
            if (VisitingController.Visiting && SaveLoadController.SaveState.ID == order.UserID) ReturnToPharmacy();
            return;
        }
        order.isVisited = true;
        Exit();
        VisitingController.Instance.Visit(order.UserID, OpenPharmacy: true);
        AnalyticsController.instance.ReportSocialVisit(VisitingEntryPoint.Pharmacy, order.UserID);
    }

    /// <summary>
    /// Marks the card as sold if its offer is no longer available. A friend's offer may be in the table of advertised offers or in that of
    /// standard ones.
    /// </summary>
    static async Task CheckingAvailability(PharmacyOrderAdvertised order, BoardCard card)
    {
        try
        {
            PharmacyOrder? storedOffer = await PharmacyOrderConnector.LoadAdvertisedAsync(order);
            if (storedOffer is null && order.isFriendOffer) storedOffer = await PharmacyOrderConnector.LoadStandardAsync(order);
            if (storedOffer is { IsSold: false }) return;
            order.bought = storedOffer?.bought ?? true;
            order.bougthBuyWise = storedOffer?.bougthBuyWise ?? false;
            card.IsSold = true;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"It isn't known whether an offer is still there: {exception.GetBaseException().Message}");
        }
    }

    void ReturnToPharmacy()
    {
        Exit();
        PharmacyMarket.Building?.Clicked();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        isLoading = false;
        UIController.get.MainScreen.CountersToBack();
        if (VisitingController.Visiting) UIController.get.SetCounters(active: false);
    }
}
