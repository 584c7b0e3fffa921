using Wendmoor.Market;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Market;

/// <summary>Tests of trading at stalls, mostly while the cloud tables fail or answer slowly.</summary>
public sealed class StallTests : FullGameTest
{
    const int RunCount = 14, ActionsPerRun = 80, InitialCoins = 5000;

    // The player's level is too low to make this medicine, so the tests can count every unit of it.
    readonly MedicineRef extract = new(MedicineType.Extract, 2);

    // The keys are the IDs of the offers.
    readonly Dictionary<string, PharmacyOrder> soldOffers = [];
    readonly Dictionary<string, int> removedOffers = [], removalRequests = [];
    int lastId, initialMedicineCount;

    static GameState Player => GameState.Get();
    static PharmacyMarket Market => AllFeatures.Get<PharmacyMarket>();

    /// <summary>Returns the player's offers from the tables, and remembers those that have been sold.</summary>
    Offers LoadOffers()
    {
        var offers = WaitFor(PharmacyManager.RefreshUserOrders(CognitoEntry.SaveID!));
        foreach (var order in offers.All)
            if (order.IsSold) soldOffers.TryAdd(order.ID, order);
        return offers;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whatever_fails_goods_are_either_in_storage_or_on_a_stall_or_sold_and_paid_for(int seed)
    {
        var random = new RandomGenerator(seed);
        var clock = new TestClock();
        for (var run = 0; run < RunCount; run++)
        {
            using var engine = StartGame(clock, seed + run);
            if (run == 0)
            {
                Player.hospitalLevel = 12;
                Player.Coins = InitialCoins;
                Player.Diamonds = 100000;
                Player.AddResource(extract, 400, canExceedLimit: true, EconomySource.DebugCheats);
                initialMedicineCount = Player.GetCureCount(extract);
                Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
            }
            CheckTotals();
            for (var i = 0; i < ActionsPerRun; i++)
            {
                clock.UnixSeconds += random.Below(3);
                DoRandomAction(random);
                Step(random.Below(4));
            }
            // The game is killed here, possibly while requests are still under way.
        }
        Assert.True(soldOffers.Count > 10 && removedOffers.Count > 3, $"Only {soldOffers.Count} batches were sold and {removedOffers.Count} thrown away.");
    }

    /// <summary>If a new offer were missing from a list, its stall would look empty, and the player could put another offer there.</summary>
    [Fact]
    public void An_offer_that_is_still_being_stored_is_already_in_every_list()
    {
        using var engine = StartGame(seed: 1);
        Player.hospitalLevel = 12;
        Player.AddResource(extract, 4, canExceedLimit: true, EconomySource.DebugCheats);
        Step(30);
        var reportedCounts = new List<int>();
        Market.OfferManager.BindUserOffersRefreshCallback(CognitoEntry.SaveID!, offers => reportedCounts.Add(offers.All.Count()), static _ => { });
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        _ = PostOffer(stall: 0);
        Step(2);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        _ = PostOffer(stall: 1);
        Step(600);
        Assert.Equal((0, 2), (reportedCounts[0], reportedCounts[^1]));
        Assert.DoesNotContain(1, reportedCounts);

        Task<bool> PostOffer(int stall) => Market.OfferActions.PostOffer(new PharmacyOrderStandard
        { UserID = CognitoEntry.SaveID!, ID = $"{stall}", medicine = extract, amount = 1, pricePerUnit = 10, sortOrder = stall });
    }

    [Fact]
    public void Stalls_opened_while_an_offer_is_being_removed_appear_as_soon_as_it_is_gone()
    {
        using var engine = StartGame(seed: 1);
        WaitFor(OtherPlayersSync.Completion);
        Player.hospitalLevel = 12;
        Player.AddResource(extract, 4, canExceedLimit: true, EconomySource.DebugCheats);
        Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        var offer = new PharmacyOrderStandard { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 1, pricePerUnit = 10 };
        Assert.True(WaitFor(Market.OfferActions.PostOffer(offer)));
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        var removal = Market.OfferActions.DeleteOffer(offer);
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        var reportedCounts = new List<int>();
        Market.OfferManager.ResumeUserOffersRefresh();
        Market.OfferManager.BindUserOffersRefreshCallback(CognitoEntry.SaveID!, offers => reportedCounts.Add(offers.All.Count()), static _ => { });
        WaitUntil(() => removal.IsCompleted);
        Assert.Empty(reportedCounts);
        Step(30);
        Assert.Equal([0], reportedCounts);
    }

    /// <summary>Sellers may change their offers while a visitor is looking at them.</summary>
    [Fact]
    public void An_offer_that_has_just_replaced_another_under_the_pointer_isnt_bought_by_mistake()
    {
        using var engine = StartGame(seed: 1);
        Player.hospitalLevel = 12;
        Player.Coins = 1000;
        // Dr Wise buys at most one offer a day. He has already bought one today, so he won't buy this one.
        Player.LastBuyByWise = (long)ServerTime.getTime();
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(CreateOffer("cheap", price: 5)));
        UIController.get.Popup<PharmacyPopUpController>().Open(visitMode: true, visitingID: "seller", visitingHospitalName: "Seller");
        WaitUntil(() => GetPrice() == "5");
        WaitFor(PharmacyOrderConnector.DeleteStandardAsync(CreateOffer("cheap", price: 5)));
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(CreateOffer("dear", price: 12)));
        WaitUntil(() => GetPrice() == "12");
        Assert.Equal((1000, 988), (GetCoinsAfterTap(), GetCoinsAfterTap()));

        static string? GetPrice() => (Engine.Current.Ui.Find("Stall 1/Coins") as Label)?.Text;

        static int GetCoinsAfterTap()
        {
            ((Button)Engine.Current.Ui.Find("Stall 1/Open")!).Click();
            Step(30);
            return Player.Coins;
        }

        static PharmacyOrderStandard CreateOffer(string name, int price) =>
            new() { UserID = "seller", ID = name, medicine = new(MedicineType.Syrop, 1), amount = 1, pricePerUnit = price };
    }

    [Fact]
    public void A_double_click_on_a_sold_offer_only_collects_its_coins()
    {
        using var engine = StartGame();
        Player.AddResource(extract, 5, canExceedLimit: true, EconomySource.DebugCheats);
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(new()
        { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30, bought = true, buyerSaveID = "buyer" }));
        var coinsBefore = Player.Coins;
        OpenOwnPharmacy();
        var stall = Engine.Current.Ui.Find("Stall 1/Open")!.Area.Centre * Engine.Current.Ui.Scale;
        foreach (var pause in SimulatedInput.Tap(stall).Concat(SimulatedInput.Tap(stall))) Step(pause);
        Step(30);
        Assert.Equal((coinsBefore + 30, 1), (Player.Coins, UIController.get.ActivePopUps.Count));
    }

    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 10)]
    [InlineData(3, 3)]
    public void The_pharmacy_opens_at_a_sold_offer_unless_the_player_has_gone_to_another_stall(int arrowPresses, int expectedStall)
    {
        using var engine = StartGame();
        Market.OwnStallCount = 12;
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(new()
        { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30, sortOrder = 9, bought = true, buyerSaveID = "buyer" }));
        OpenOwnPharmacy();
        WaitUntil(() => engine.Ui.Find("Stall 6") is not null);
        for (var i = 0; i < arrowPresses; i++)
        {
            engine.Input.Press(Key.Right);
            engine.Input.Release(Key.Right);
            Step();
        }
        Step(60);
        var (row, card) = (engine.Ui.Find("PharmacyPopUpController/Stalls")!.Area, engine.Ui.Find($"Stall {expectedStall}")!);
        Assert.True(card.Area.X >= row.X && card.Area.Right <= row.Right, $"{card.Area} isn't in view.");
        Assert.Equal(arrowPresses > 0, engine.Ui.Focus.Element?.IsWithin((Element)card) == true);
    }

    [Fact]
    public void A_visited_pharmacy_opens_at_the_first_offer_that_the_player_can_buy()
    {
        using var engine = StartGame(createSave: static () =>
        {
            var save = SaveLoadController.GenerateDefaultSave();
            save.Level = 12;
            save.PharmacySlots = 12;
            return save;
        });
        // Dr Wise has already bought an offer today, so he won't buy any of these.
        Player.LastBuyByWise = (long)ServerTime.getTime();
        // The first has been sold, the second is only for players at a higher level, and the third can be bought.
        foreach (var (stall, syrup) in new[] { (0, 1), (3, 3), (8, 1) })
            WaitFor(PharmacyOrderConnector.SaveStandardAsync(new()
            {
                UserID = "seller", ID = $"{stall}", medicine = new(MedicineType.Syrop, syrup), amount = 1, pricePerUnit = 5, sortOrder = stall,
                bought = stall == 0,
            }));
        UIController.get.Popup<PharmacyPopUpController>().Open(visitMode: true, visitingID: "seller", visitingHospitalName: "Seller");
        WaitUntil(() => engine.Ui.Find("Stall 12") is not null);
        Step(30);
        var (row, card) = (engine.Ui.Find("PharmacyPopUpController/Stalls")!.Area, engine.Ui.Find("Stall 9")!.Area);
        Assert.True(card.X >= row.X && card.Right <= row.Right, $"{card} isn't in view.");
    }

    [Fact]
    public void An_offer_is_put_up_advertised_for_free_and_withdrawn_for_diamonds()
    {
        using var engine = StartGame(new TestClock());
        var syrup = new MedicineRef(MedicineType.Syrop, 1);
        Player.hospitalLevel = 12;
        Player.Diamonds = 50;
        Player.AddResource(syrup, 4, canExceedLimit: true, EconomySource.DebugCheats);
        OpenOwnPharmacy();
        ClickButton("Stall 1/Plus");
        ClickButton("CreateOfferPopUp/Advertise");
        ClickButton("CreateOfferPopUp/Sell");
        Assert.Equal((0, 1, true), (LoadOffers().Advertised.Count, LoadOffers().Standard.Count, Market.Board.IsFreeAdAvaiable));

        ClickButton("Stall 1/Open");
        ClickButton("ModifyOfferPopUp/Advertise");
        var offer = Assert.Single(LoadOffers().All);
        Assert.Equal((typeof(PharmacyOrderAdvertised), syrup, 2, offer.UsualPrice), (offer.GetType(), offer.medicine, offer.amount, offer.pricePerUnit));
        Assert.False(Market.Board.IsFreeAdAvaiable);

        ClickButton("Stall 1/Open");
        ClickButton("ModifyOfferPopUp/Delete");
        Assert.Equal((0, 50 - MarketSettings.Current.DeleteOfferCost), (LoadOffers().All.Count(), Player.Diamonds));
    }

    static void OpenOwnPharmacy()
    {
        UIController.get.Popup<PharmacyPopUpController>().Open(visitMode: false, visitingID: null, visitingHospitalName: null);
        WaitUntil(static () => Engine.Current.Ui.Find("Stall 1/Open") is Button);
        Step(30);
    }

    static void ClickButton(string button)
    {
        KeyboardNavigation.Press(Engine.Current.Ui.Find(button)!);
        Step(60);
    }

    [Fact]
    public void A_sale_is_announced_above_the_pharmacy_as_soon_as_the_player_returns()
    {
        using var engine = StartGame(createSave: static () =>
        {
            var record = SaveLoadController.GenerateDefaultSave();
            record.Level = 12;
            return record;
        });
        WaitFor(OtherPlayersSync.Completion);
        Step(60);
        // The player returns, and the neighbours haven't caught up yet.
        OtherPlayersSync.Restart();
        Step(60);
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(new()
        { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30, bought = true, buyerSaveID = "buyer" }));
        OtherPlayersSync.SetCompleted();
        Step(60);
        Assert.NotNull(Engine.Current.Ui.Find("Pharmacy sign"));
    }

    [Fact]
    public void An_offer_on_the_board_leads_to_the_sellers_open_pharmacy()
    {
        using var engine = StartGame();
        Player.hospitalLevel = 12;
        var seller = SaveLoadController.GenerateDefaultSave();
        seller.ID = "seller";
        WaitFor(SaveConnector.SaveAsync(seller));
        Market.Board.LoadState(new() { PharmacyLastRefreshBoardTime = ServerTime.time.GetUnixServerTime(), PharmacyOffers = ["seller!1!Syrop(2)!3!45!False"] },
            new NullableTimePassedObject());
        UIController.get.Popup<GlobalOffersPopUp>().Open(visitingHospitalName: "");
        Step(60);
        ClickButton("seller/Visit");
        WaitUntil(static () => VisitingController.Visiting);
        Assert.True(UIController.get.Popup<PharmacyPopUpController>().IsVisible);
    }

    [Fact]
    public void The_old_doctor_buys_one_expired_offer_a_day()
    {
        var clock = new TestClock();
        using var engine = StartGame(clock);
        Player.hospitalLevel = 12;
        // At this price, nobody else buys them.
        for (var stall = 0; stall < 2; stall++)
            WaitFor(PharmacyOrderConnector.SaveStandardAsync(new()
            { UserID = CognitoEntry.SaveID!, ID = $"{stall}", medicine = extract, amount = 2, pricePerUnit = 9999, sortOrder = stall }));
        foreach (var purchases in (int[])[1, 2])
        {
            OpenOwnPharmacy();
            Step(600);
            Assert.Equal(purchases, LoadOffers().All.Count(static offer => offer.bougthBuyWise));
            clock.UnixSeconds += 25 * 3600;
        }
    }

    /// <summary>If a purchase isn't stored in the tables, the seller doesn't get the coins, and the batch can be sold a second time.</summary>
    [Theory]
    [InlineData(ServiceState.Offline)]
    [InlineData(ServiceState.Failing)]
    [InlineData(ServiceState.Mute)]
    public void A_purchase_reaches_the_tables_in_the_end(ServiceState state)
    {
        var offer = new PharmacyOrderStandard { UserID = "seller", ID = "1", medicine = extract, amount = 2, pricePerUnit = 30 };
        for (var run = 0; run < 2; run++)
        {
            using var engine = StartGame(seed: run);
            if (run == 0)
            {
                Player.hospitalLevel = 12;
                Player.Coins = InitialCoins;
                // The seller is now advertising the offer, but the buyer still sees the old version.
                WaitFor(PharmacyOrderConnector.SaveAdvertisedAsync(offer.ToAdvertised()));
                OutsideServices.Current.Tables.State = state;
                WaitFor(Market.OfferActions.BuyOffer(offer));
                Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
                continue;
            }
            Assert.False(Pharmacy.HasOffersToSell(WaitFor(PharmacyManager.RefreshUserOrders(offer.UserID))));
            WaitFor(Market.OfferActions.ResolvePendingActions(LoadOffers()));
            Assert.Equal((InitialCoins - 30, 2), (Player.Coins, Player.GetCureCount(extract)));
            var storedOffer = WaitFor(PharmacyOrderConnector.LoadAdvertisedAsync(offer))!;
            Assert.Equal((true, CognitoEntry.SaveID), (storedOffer.bought, storedOffer.buyerSaveID));
            Assert.Empty(Player.PendingPharmacyBuyOrderTransactions);
        }
    }

    /// <summary>If the tables don't answer, the offer may reappear on its stall, so the player can try to remove it a second time.</summary>
    [Fact]
    public void Players_who_have_to_remove_an_offer_twice_pay_only_once()
    {
        using var engine = StartGame();
        var offer = new PharmacyOrderStandard { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30 };
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(offer));
        var initialDiamonds = Player.Diamonds;
        var fee = MarketSettings.Current.DeleteOfferCost;
        foreach (var state in (ServiceState[])[ServiceState.Mute, ServiceState.Online])
        {
            OutsideServices.Current.Tables.State = state;
            Player.RemoveDiamonds(fee, EconomySource.PharmacyAdvert);
            Assert.Equal(state is ServiceState.Online, WaitFor(Market.OfferActions.DeleteOffer(offer)));
        }
        Assert.Equal(initialDiamonds - fee, Player.Diamonds);
        Assert.Empty(Player.PendingPharmacyDeleteOrderTransactions);
    }

    /// <summary>
    /// If the player leaves before the tables answer, the save keeps a note of the offer until the next list of offers shows whether it was
    /// stored.
    /// </summary>
    [Fact]
    public void Whoever_leaves_before_the_tables_answer_keeps_the_offer()
    {
        using var engine = StartGame();
        Player.hospitalLevel = 12;
        Player.AddResource(extract, 3, canExceedLimit: true, EconomySource.DebugCheats);
        Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        var posting = Market.OfferActions.PostOffer(new PharmacyOrderStandard { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30 });
        Step(3);
        LoadingGame.Restart();
        WaitUntil(static () => BaseGameState.Current is null);
        Assert.False(posting.IsCompleted);
        Assert.True(WaitFor(posting));
        Assert.Null(BaseGameState.Current);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        WaitUntil(static () => AreaMapController.HomeMapLoaded && Player.PendingPharmacyAddOrderTransactions.Count == 0);
        Assert.Equal((1, 1), (Player.GetCureCount(extract), LoadOffers().All.Count()));
    }

    [Fact]
    public void A_damaged_note_about_a_sale_does_not_prevent_others_from_being_settled()
    {
        using var engine = StartGame();
        string[] damagedNotes = ["1#Extract(2)#99999999999", "2#Extract(2)#some"];
        Player.PendingPharmacyAddOrderTransactions.AddRange([.. damagedNotes, "3#Extract(2)#2"]);
        var medicineCountBefore = Player.GetCureCount(extract);
        WaitFor(Market.OfferActions.ResolvePendingActions(LoadOffers()));
        Assert.Equal(medicineCountBefore + 2, Player.GetCureCount(extract));
        Assert.Equal(damagedNotes, Player.PendingPharmacyAddOrderTransactions);
    }

    void DoRandomAction(RandomGenerator random)
    {
        OutsideServices.Current.Tables.State = random.Below(8) switch
        {
            0 => ServiceState.Offline,
            1 => ServiceState.Failing,
            2 => ServiceState.Slow,
            3 => ServiceState.Mute,
            _ => ServiceState.Online
        };
        var action = random.Below(6);
        if (action < 2)
        {
            PharmacyOrder order = random.NextBool(0.5f) ? new PharmacyOrderAdvertised() : new PharmacyOrderStandard();
            order.UserID = CognitoEntry.SaveID!;
            order.ID = $"{++lastId}";
            order.UUID = $"{lastId}";
            order.medicine = extract;
            order.amount = 1 + random.Below(4);
            order.pricePerUnit = 10 + random.Below(50);
            order.expirationDate = long.MaxValue;
            _ = Market.OfferActions.PostOffer(order);
            return;
        }
        if (OutsideServices.Current.Tables.State is not ServiceState.Online) return;
        if (LoadOffers().All.ToArray() is not { Length: > 0 } rows) return;
        var chosenOffer = random.Pick(rows);
        // Other players may buy an offer even while the player is throwing it away or advertising it.
        if (action == 2 && WaitFor(PharmacyOrderConnector.MarkAsBoughtAsync(chosenOffer, "somebody"))) soldOffers[chosenOffer.ID] = chosenOffer;
        if (random.Below(4) == 0) OutsideServices.Current.Tables.State = ServiceState.Mute;
        else if (action == 3 && rows.FirstOrDefault(static order => order.IsSold) is { } soldOffer) _ = Market.OfferActions.ClaimCoins(soldOffer);
        else if (action == 4 && !chosenOffer.IsSold)
        {
            removalRequests[chosenOffer.ID] = chosenOffer.amount;
            _ = Market.OfferActions.DeleteOffer(chosenOffer);
        }
        else if (action == 5 && !chosenOffer.IsSold) _ = Market.OfferActions.AdvertiseOffer(chosenOffer);
    }

    void CheckTotals()
    {
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Step(60);
        WaitFor(Market.OfferActions.ResolvePendingActions(LoadOffers()));
        var offers = LoadOffers().All.ToList();
        Assert.Empty(Player.PendingPharmacyAddOrderTransactions);
        Assert.Equal(offers.Count, offers.Select(static order => order.ID).Distinct().Count());
        foreach (var (id, amount) in removalRequests)
            if (!soldOffers.ContainsKey(id) && !offers.Exists(order => order.ID == id)) removedOffers[id] = amount;
        var storedCount = Player.GetCureCount(extract);
        var offeredCount = offers.Where(static order => !order.IsSold).Sum(static order => order.amount);
        Assert.Equal(initialMedicineCount, storedCount + offeredCount + soldOffers.Values.Sum(static order => order.amount) + removedOffers.Values.Sum());
        Assert.Equal(InitialCoins + soldOffers.Values.Sum(static order => order.pricePerUnit),
            Player.Coins + offers.Where(static order => order.IsSold).Sum(static order => order.pricePerUnit));
    }
}
