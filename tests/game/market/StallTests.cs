using Wendmoor.Market;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Market;

/// <summary>Checks that no medicines or coins are lost or duplicated while a player trades, tables fail and the game is killed.</summary>
public sealed class StallTests : PlayedGame
{
    const int Runs = 14, ActionsInRun = 80, Coins = 5000;

    // The player's level is too low to make this medicine, so the tests can count every unit of it.
    readonly MedicineRef extract = new(MedicineType.Extract, 2);

    // The keys are the IDs of offers: those that were sold, those that the player threw away, and those that the player tried to throw away.
    readonly Dictionary<string, PharmacyOrder> sold = [];
    readonly Dictionary<string, int> thrownAway = [], unwanted = [];
    int made, units;

    static GameState Player => GameState.Get();
    static PharmacyMarket Market => AllFeatures.Of<PharmacyMarket>();

    /// <summary>Returns the player's offers from the tables, and remembers those that have been sold.</summary>
    Offers Rows()
    {
        var offers = Answer(PharmacyManager.RefreshUserOrders(CognitoEntry.SaveID!));
        foreach (var order in offers.All)
            if (order.IsSold) sold.TryAdd(order.ID, order);
        return offers;
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whatever_fails_goods_are_either_in_storage_or_on_a_stall_or_sold_and_paid_for(int seed)
    {
        var (dice, calendar) = (new Chance(seed), new Calendar());
        for (var run = 0; run < Runs; run++)
        {
            using var engine = Start(calendar, seed + run);
            if (run == 0)
            {
                (Player.hospitalLevel, Player.Coins, Player.Diamonds) = (12, Coins, 100000);
                Player.AddResource(extract, 400, canExceedLimit: true, EconomySource.DebugCheats);
                units = Player.GetCureCount(extract);
                Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
            }
            Count();
            for (var i = 0; i < ActionsInRun; i++)
            {
                calendar.Seconds += dice.Below(3);
                Act(dice);
                Step(dice.Below(4));
            }
            // The game is killed here, while some requests are still under way.
        }
        Assert.True(sold.Count > 10 && thrownAway.Count > 3, $"Only {sold.Count} batches were sold and {thrownAway.Count} thrown away.");
    }

    /// <summary>If an offer were missing from a list, its place would look empty, and the player could put another offer there.</summary>
    [Fact]
    public void An_offer_that_is_still_being_stored_is_already_in_every_list()
    {
        using var engine = Start(seed: 1);
        Player.hospitalLevel = 12;
        Player.AddResource(extract, 4, canExceedLimit: true, EconomySource.DebugCheats);
        Step(30);
        var told = new List<int>();
        Market.Manager.BindUserOffersRefreshCallback(CognitoEntry.SaveID!, offers => told.Add(offers.All.Count()), static _ => { });
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        _ = Put(0);
        Step(2);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        _ = Put(1);
        Step(600);
        Assert.Equal((0, 2), (told[0], told[^1]));
        Assert.DoesNotContain(1, told);

        Task<bool> Put(int stall) => Market.Stalls.Post(new PharmacyOrderStandard
        { UserID = CognitoEntry.SaveID!, ID = $"{stall}", medicine = extract, amount = 1, pricePerUnit = 10, sortOrder = stall });
    }

    [Fact]
    public void Stalls_opened_while_an_offer_is_being_removed_appear_as_soon_as_it_is_gone()
    {
        using var engine = Start(seed: 1);
        Player.hospitalLevel = 12;
        Player.AddResource(extract, 4, canExceedLimit: true, EconomySource.DebugCheats);
        Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
        var offer = new PharmacyOrderStandard { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 1, pricePerUnit = 10 };
        Assert.True(Answer(Market.Stalls.Post(offer)));
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        var removal = Market.Stalls.Remove(offer);
        Step(30);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        var told = new List<int>();
        Market.Manager.ResumeUserOffersRefresh();
        Market.Manager.BindUserOffersRefreshCallback(CognitoEntry.SaveID!, offers => told.Add(offers.All.Count()), static _ => { });
        Until(() => removal.IsCompleted);
        Assert.Empty(told);
        Step(30);
        Assert.Equal([0], told);
    }

    /// <summary>Sellers may change their offers while a visitor is looking at them.</summary>
    [Fact]
    public void An_offer_that_has_just_replaced_another_under_the_pointer_isnt_bought_by_mistake()
    {
        using var engine = Start(seed: 1);
        // Dr Wise buys at most one offer a day. He has already bought one today, so he won't buy this one.
        (Player.hospitalLevel, Player.Coins, Player.LastBuyByWise) = (12, 1000, (long)ServerTime.getTime());
        Answer(PharmacyOrderConnector.SaveStandardAsync(Batch("cheap", 5)));
        UIController.get.Popup<PharmacyPopUpController>().Open(true, "seller", "Seller");
        Until(() => Price() == "5");
        Answer(PharmacyOrderConnector.DeleteStandardAsync(Batch("cheap", 5)));
        Answer(PharmacyOrderConnector.SaveStandardAsync(Batch("dear", 12)));
        Until(() => Price() == "12");
        Assert.Equal((1000, 988), (CoinsAfterTap(), CoinsAfterTap()));

        static string? Price() => (Engine.Current.Ui.Find("Stall 1/Coins") as Label)?.Text;

        static int CoinsAfterTap()
        {
            ((Button)Engine.Current.Ui.Find("Stall 1/Open")!).Click();
            Step(30);
            return Player.Coins;
        }

        static PharmacyOrderStandard Batch(string name, int price) =>
            new() { UserID = "seller", ID = name, medicine = new(MedicineType.Syrop, 1), amount = 1, pricePerUnit = price };
    }

    /// <summary>If a purchase isn't stored in the tables, the seller doesn't get the coins, and the batch can be sold a second time.</summary>
    [Theory]
    [InlineData(ServiceState.Offline)]
    [InlineData(ServiceState.Failing)]
    [InlineData(ServiceState.Mute)]
    public void A_purchase_reaches_the_tables_in_the_end(ServiceState state)
    {
        var row = new PharmacyOrderStandard { UserID = "seller", ID = "1", medicine = extract, amount = 2, pricePerUnit = 30 };
        for (var run = 0; run < 2; run++)
        {
            using var engine = Start(seed: run);
            if (run == 0)
            {
                (Player.hospitalLevel, Player.Coins) = (12, Coins);
                // The seller is now advertising the offer, but the buyer still sees the old version.
                Answer(PharmacyOrderConnector.SaveAdvertisedAsync(row.ToAdvertised()));
                OutsideServices.Current.Tables.State = state;
                Answer(Market.Stalls.Buy(row));
                Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
                continue;
            }
            Answer(Market.Stalls.Settle(Rows()));
            Assert.Equal((Coins - 30, 2), (Player.Coins, Player.GetCureCount(extract)));
            var there = Answer(PharmacyOrderConnector.LoadAdvertisedAsync(row))!;
            Assert.Equal((true, CognitoEntry.SaveID), (there.bought, there.buyerSaveID));
            Assert.Empty(Player.PendingPharmacyBuyOrderTransactions);
        }
    }

    /// <summary>If the tables don't answer, the offer stays visible, so the player can try to remove it again.</summary>
    [Fact]
    public void Players_who_have_to_remove_an_offer_twice_pay_only_once()
    {
        using var engine = Start();
        var offer = new PharmacyOrderStandard { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30 };
        Answer(PharmacyOrderConnector.SaveStandardAsync(offer));
        var (diamonds, fee) = (Player.Diamonds, MarketSettings.Current.DeleteOfferCost);
        foreach (var state in (ServiceState[])[ServiceState.Mute, ServiceState.Online])
        {
            OutsideServices.Current.Tables.State = state;
            Player.RemoveDiamonds(fee, EconomySource.PharmacyAdvert);
            Assert.Equal(state is ServiceState.Online, Answer(Market.Stalls.Remove(offer)));
        }
        Assert.Equal(diamonds - fee, Player.Diamonds);
        Assert.Empty(Player.PendingPharmacyDeleteOrderTransactions);
    }

    /// <summary>The save keeps a record of the offer until the next list of offers shows whether it was stored.</summary>
    [Fact]
    public void Whoever_leaves_before_the_tables_answer_keeps_the_offer()
    {
        using var engine = Start();
        Player.hospitalLevel = 12;
        Player.AddResource(extract, 3, canExceedLimit: true, EconomySource.DebugCheats);
        Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        var posting = Market.Stalls.Post(new PharmacyOrderStandard { UserID = CognitoEntry.SaveID!, ID = "1", medicine = extract, amount = 2, pricePerUnit = 30 });
        Step(3);
        LoadingGame.Restart();
        Until(static () => BaseGameState.Running is null);
        Assert.False(posting.IsCompleted);
        Assert.True(Answer(posting));
        Assert.Null(BaseGameState.Running);
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Until(static () => AreaMapController.HomeMapLoaded && Player.PendingPharmacyAddOrderTransactions.Count == 0);
        Assert.Equal((1, 1), (Player.GetCureCount(extract), Rows().All.Count()));
    }

    [Fact]
    public void A_damaged_note_about_a_sale_does_not_prevent_others_from_being_settled()
    {
        using var engine = Start();
        string[] damaged = ["1#Extract(2)#99999999999", "2#Extract(2)#some"];
        Player.PendingPharmacyAddOrderTransactions.AddRange([.. damaged, "3#Extract(2)#2"]);
        var before = Player.GetCureCount(extract);
        Answer(Market.Stalls.Settle(Rows()));
        Assert.Equal(before + 2, Player.GetCureCount(extract));
        Assert.Equal(damaged, Player.PendingPharmacyAddOrderTransactions);
    }

    void Act(Chance dice)
    {
        OutsideServices.Current.Tables.State = dice.Below(8) switch
        {
            0 => ServiceState.Offline,
            1 => ServiceState.Failing,
            2 => ServiceState.Slow,
            3 => ServiceState.Mute,
            _ => ServiceState.Online
        };
        var action = dice.Below(6);
        if (action < 2)
        {
            PharmacyOrder order = dice.Happens(0.5f) ? new PharmacyOrderAdvertised() : new PharmacyOrderStandard();
            (order.UserID, order.ID, order.UUID, order.medicine, order.amount, order.pricePerUnit) =
                (CognitoEntry.SaveID!, $"{++made}", $"{made}", extract, 1 + dice.Below(4), 10 + dice.Below(50));
            order.expirationDate = long.MaxValue;
            _ = Market.Stalls.Post(order);
            return;
        }
        if (OutsideServices.Current.Tables.State is not ServiceState.Online) return;
        if (Rows().All.ToArray() is not { Length: > 0 } rows) return;
        var chosen = dice.Of(rows);
        // Other players may buy an offer even while the player is throwing it away or advertising it.
        if (action == 2 && Answer(PharmacyOrderConnector.BuyAsync(chosen, "somebody"))) sold[chosen.ID] = chosen;
        if (dice.Below(4) == 0) OutsideServices.Current.Tables.State = ServiceState.Mute;
        else if (action == 3 && rows.FirstOrDefault(static order => order.IsSold) is { } ready) _ = Market.Stalls.Claim(ready);
        else if (action == 4 && !chosen.IsSold) { unwanted[chosen.ID] = chosen.amount; _ = Market.Stalls.Remove(chosen); }
        else if (action == 5 && !chosen.IsSold) _ = Market.Stalls.Advertise(chosen);
    }

    void Count()
    {
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Step(60);
        Answer(Market.Stalls.Settle(Rows()));
        var rows = Rows().All.ToList();
        Assert.Empty(Player.PendingPharmacyAddOrderTransactions);
        Assert.Equal(rows.Count, rows.Select(static order => order.ID).Distinct().Count());
        foreach (var (id, amount) in unwanted)
            if (!sold.ContainsKey(id) && !rows.Exists(order => order.ID == id)) thrownAway[id] = amount;
        var held = Player.GetCureCount(extract);
        var onStalls = rows.Where(static order => !order.IsSold).Sum(static order => order.amount);
        Assert.Equal(units, held + onStalls + sold.Values.Sum(static order => order.amount) + thrownAway.Values.Sum());
        Assert.Equal(Coins + sold.Values.Sum(static order => order.pricePerUnit),
            Player.Coins + rows.Where(static order => order.IsSold).Sum(static order => order.pricePerUnit));
    }
}
