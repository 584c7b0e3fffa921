using Wendmoor.Friendship;
using Wendmoor.Market;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Friends;

/// <summary>
/// Simulates a player who plays on twenty days. The player exchanges presents, makes friends, trades and visits others, in random order and with
/// cloud tables that sometimes fail. At the end of each day, the game is killed. At the beginning of each day, the test checks that nothing has
/// been lost or duplicated.
/// </summary>
public sealed class TwentyDaysTests : FullGameTest
{
    const int Days = 20, ActionsPerDay = 30, CoinsPerGift = 30, UnitPrice = 7, Hour = 3600;

    readonly TestClock clock = new();
    readonly List<LogLine> log = [];

    // The player only sells the first of these medicines and only buys the second. Neither can be made at the player's level, so the test can count them.
    readonly MedicineRef soldMedicine = new(MedicineType.Extract, 2), boughtMedicine = new(MedicineType.BaseElixir, 10);

    // The player's offers that others have bought, by id.
    readonly Dictionary<string, PharmacyOrder> sales = [];
    readonly Dictionary<string, int> removedOffers = [], removalRequests = [];
    readonly HashSet<string> giftIds = [], openedGiftIds = [];
    int lastId, initialCoins, initialMedicineCount, visits;
    string initialObjects = "";

    static GameState Player => GameState.Get();
    static FriendsAndGifts Friends => AllFeatures.Get<FriendsAndGifts>();
    static PharmacyMarket Market => AllFeatures.Get<PharmacyMarket>();
    static VisitingController Visits => VisitingController.Instance;
    static string Me => CognitoEntry.SaveID!;
    static ServiceState TablesState { get => OutsideServices.Current.Tables.State; set => OutsideServices.Current.Tables.State = value; }

    [Fact]
    public void Nothing_is_lost_or_duplicated_in_twenty_days()
    {
        const int Seed = 1;
        var random = new RandomGenerator(Seed);
        Log.SetAsyncContextListener(log.Add);
        try
        {
            for (var day = 0; day < Days; day++)
            {
                using var engine = StartGame(clock, Seed + day);
                BundleManager.Instance.config!.GiftRewardGeneratorData = $"Coin^100?AdvancedElixir(0)^100?0^{CoinsPerGift}?a^1;b^1;c^1;d^1;e^1";
                BundleManager.Instance.config.AddWiseGiftIntervalInHours = 10000;
                if (day == 0) SetUpPlayer();
                CheckTotals();
                for (var i = 0; i < ActionsPerDay && UIController.Current is not null; i++)
                {
                    clock.UnixSeconds += random.Below(20);
                    DoRandomAction(random);
                    Step(random.Below(8));
                }
                clock.UnixSeconds += (12 + random.Below(24)) * Hour;
            }
        }
        finally { Log.SetAsyncContextListener(null); }
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
        Assert.True(openedGiftIds.Count > 20 && sales.Count > 10 && visits > 20, $"Only {openedGiftIds.Count} presents, {sales.Count} sales and {visits} visits.");
    }

    void SetUpPlayer()
    {
        Player.hospitalLevel = 12;
        Player.Coins = 5000;
        Player.Diamonds = 100000;
        Player.AddResource(soldMedicine, 400, canExceedLimit: true, EconomySource.DebugCheats);
        Friends.GiftReceiver.WiseGifts.UpdateLastBuyOrLastRefreshWithSomeGiftsTime();
        Assert.True(WaitFor(SaveSynchronizer.Instance.SaveBeforeRequest()));
        initialCoins = Player.Coins;
        initialMedicineCount = Player.GetCureCount(soldMedicine);
        initialObjects = GetPlacedObjects();
    }

    static string GetPlacedObjects() =>
        string.Join('\n', AreaMapController.Map!.AllObjects.Select(static thing => $"{thing.Tag} {thing.position}"));

    // Actions -------------------------------------------------------------------------------------------------------------

    void DoRandomAction(RandomGenerator random)
    {
        TablesState = ServiceState.Online;
        var somebody = random.Pick(NeighbourProfiles.All).id;
        if (random.NextBool(0.2f) && LoadPresents().Count < GiftsAPI.MaxGifts)
            WaitFor(GiftConnector.SaveAsync(GiftModel.Create(somebody, Me, ServerTime.getTime() + ++lastId / 1e5, isThankYouGift: false)));
        var rows = LoadOffers().All.ToArray();
        if (rows.Length > 0 && random.NextBool(0.2f) && random.Pick(rows) is var offer && WaitFor(PharmacyOrderConnector.MarkAsBoughtAsync(offer, somebody)))
            sales[offer.ID] = offer;
        // After a failed return from a visit, the game is in the loading scene again.
        if (UIController.Current is null) return;
        TablesState = random.Below(8) switch { 0 => ServiceState.Offline, 1 => ServiceState.Failing, 2 => ServiceState.Slow, _ => ServiceState.Online };
        switch (random.Below(12))
        {
            case 0: _ = Friends.GiftReceiver.FetchGifts(); break;
            case 1 or 2: _ = Friends.GiftReceiver.CollectAll(); break;
            case 3: IgnoreFailure(Friends.GiftSender.SendGift(somebody)); break;
            case 4: IgnoreFailure(Friends.Friends.SendInvitation(somebody)); break;
            case 5 when Friends.Friends.GetPendingInvitationsSendByOthers() is [InGameFriend inviter, ..]:
                IgnoreFailure(Friends.Friends.AcceptInvite(inviter));
                break;
            case 6 when Friends.Friends.GetInGameFriends() is { Count: > 5 } all:
                IgnoreFailure(Friends.Friends.EndFriendshipRelation((InGameFriend)random.Pick(all)));
                break;
            case 7 when VisitingController.Visiting: Visits.Restore(); break;
            case 7 or 8 when Visits.TryVisit(random.NextBool(0.2f) ? VisitingController.WiseSaveID : somebody, VisitingEntryPoint.Friends):
                visits++;
                Step(random.Below(60));
                break;
            case 9: PostOffer(random); break;
            case 10 when !VisitingController.Visiting: ChangeAnOffer(random, rows); break;
            case 11: BuySomething(random, somebody); break;
        }
    }

    static async void IgnoreFailure(Task request)
    {
        try { await request; }
        catch (Exception exception) when (exception is ServiceException or HttpRequestException) { }
    }

    void PostOffer(RandomGenerator random)
    {
        PharmacyOrder order = random.NextBool(0.5f) ? new PharmacyOrderAdvertised() : new PharmacyOrderStandard();
        order.UserID = Me;
        order.ID = $"{++lastId}";
        order.UUID = $"{lastId}";
        order.medicine = soldMedicine;
        order.amount = 1 + random.Below(4);
        order.pricePerUnit = 10 + random.Below(50);
        order.expirationDate = long.MaxValue;
        _ = Market.OfferActions.PostOffer(order);
    }

    void ChangeAnOffer(RandomGenerator random, PharmacyOrder[] rows)
    {
        if (rows.Length == 0) return;
        var order = rows.FirstOrDefault(static row => row.IsSold) is { } soldOrder && random.NextBool(0.6f) ? soldOrder : random.Pick(rows);
        if (order.IsSold) _ = Market.OfferActions.ClaimCoins(order);
        else if (random.NextBool(0.5f)) _ = Market.OfferActions.AdvertiseOffer(order);
        else
        {
            removalRequests[order.ID] = order.amount;
            _ = Market.OfferActions.DeleteOffer(order);
        }
    }

    void BuySomething(RandomGenerator random, string seller)
    {
        var amount = 1 + random.Below(3);
        var order = new PharmacyOrderStandard
        {
            UserID = seller, ID = $"{++lastId}", UUID = "", medicine = boughtMedicine, amount = amount, pricePerUnit = amount * UnitPrice,
            expirationDate = long.MaxValue
        };
        if (Player.Coins >= order.pricePerUnit && Player.CanAddAmountForTankStorage(amount)) _ = Market.OfferActions.BuyOffer(order);
    }

    // Results -------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the player's offers, and notes which of them have been bought.</summary>
    Offers LoadOffers()
    {
        var offers = WaitFor(PharmacyManager.RefreshUserOrders(Me));
        foreach (var order in offers.All)
            if (order.IsSold) sales.TryAdd(order.ID, order);
        return offers;
    }

    List<GiftModel> LoadPresents()
    {
        var rows = WaitFor(GiftConnector.QueryAndGetRemainingAsync(Me));
        giftIds.UnionWith(rows.Select(static row => row.ID));
        return rows;
    }

    void CheckTotals()
    {
        TablesState = ServiceState.Online;
        Step(60);
        WaitFor(Market.OfferActions.ResolvePendingActions(LoadOffers()));
        var rows = LoadOffers().All.ToList();
        foreach (var (id, amount) in removalRequests)
            if (!sales.ContainsKey(id) && !rows.Exists(order => order.ID == id)) removedOffers[id] = amount;
        Assert.Equal(initialMedicineCount, Player.GetCureCount(soldMedicine) + rows.Where(static order => !order.IsSold).Sum(static order => order.amount)
            + sales.Values.Sum(static order => order.amount) + removedOffers.Values.Sum());

        // Opened presents are recorded in the save, and all others are still in the mailbox.
        var unopenedGiftIds = LoadPresents().ConvertAll(static row => row.ID);
        openedGiftIds.UnionWith(SaveSynchronizer.Instance.UpdateRecord()!.PaidGifts);
        Assert.Equal(giftIds.Except(openedGiftIds).Order(), unopenedGiftIds.Except(openedGiftIds).Order());
        var earnedCoins = openedGiftIds.Count * CoinsPerGift + sales.Values.Sum(static order => order.pricePerUnit)
            - rows.Where(static order => order.IsSold).Sum(static order => order.pricePerUnit);
        Assert.Equal(initialCoins + earnedCoins, Player.Coins + Player.GetCureCount(boughtMedicine) * UnitPrice);

        Assert.Equal(initialObjects, GetPlacedObjects());
        foreach (var ownRow in WaitFor(InGameFriendConnector.FromQueryAndGetNextSetAsync(Me)))
            Assert.Contains(WaitFor(InGameFriendConnector.FromQueryAndGetNextSetAsync(ownRow.SaveID)),
                friendsRow => friendsRow.SaveID == Me && friendsRow.Accepted == ownRow.Accepted);
    }
}
