using Wendmoor.Friendship;
using Wendmoor.Market;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Friends;

/// <summary>
/// Simulates a player who plays on twenty days. The player exchanges presents, makes friends, trades and visits others, in random order and with
/// tables that sometimes fail. At the end of each day, the game is killed. At the beginning of each day, the test checks that nothing has been
/// lost or duplicated.
/// </summary>
public sealed class TwentyDaysTests : PlayedGame
{
    const int Days = 20, ActionsADay = 30, Present = 30, PriceOfOne = 7, Hour = 3600;

    readonly Calendar calendar = new();
    readonly List<LogLine> log = [];

    // The player only sells the first of these medicines and only buys the second. Neither can be made at the player's level, so the test can count them.
    readonly MedicineRef sold = new(MedicineType.Extract, 2), bought = new(MedicineType.BaseElixir, 10);

    // The player's offers that others have bought, by id.
    readonly Dictionary<string, PharmacyOrder> sales = [];
    readonly Dictionary<string, int> thrownAway = [], unwanted = [];
    readonly HashSet<string> presents = [], opened = [];
    int made, coins, units, visits;
    string hospital = "";

    static GameState Player => GameState.Get();
    static FriendsAndGifts Friends => AllFeatures.Of<FriendsAndGifts>();
    static PharmacyMarket Market => AllFeatures.Of<PharmacyMarket>();
    static VisitingController Way => VisitingController.Instance;
    static string Me => CognitoEntry.SaveID!;
    static ServiceState Tables { get => OutsideServices.Current.Tables.State; set => OutsideServices.Current.Tables.State = value; }

    [Fact]
    public void Nothing_is_lost_or_duplicated_in_twenty_days()
    {
        const int Seed = 1;
        var dice = new Chance(Seed);
        Log.ListenHere(log.Add);
        try
        {
            for (var day = 0; day < Days; day++)
            {
                using var engine = Start(calendar, Seed + day);
                (BundleManager.Instance.config!.GiftRewardGeneratorData, BundleManager.Instance.config.AddWiseGiftIntervalInHours) =
                    ($"Coin^100?AdvancedElixir(0)^100?0^{Present}?a^1;b^1;c^1;d^1;e^1", 10000);
                if (day == 0) Begin();
                Count();
                for (var i = 0; i < ActionsADay && UIController.Current is not null; i++)
                {
                    calendar.Seconds += dice.Below(20);
                    Act(dice);
                    Step(dice.Below(8));
                }
                calendar.Seconds += (12 + dice.Below(24)) * Hour;
            }
        }
        finally { Log.ListenHere(null); }
        Assert.DoesNotContain(log, static line => line.Level == LogLevel.Error);
        Assert.True(opened.Count > 20 && sales.Count > 10 && visits > 20, $"Only {opened.Count} presents, {sales.Count} sales and {visits} visits.");
    }

    void Begin()
    {
        (Player.hospitalLevel, Player.Coins, Player.Diamonds) = (12, 5000, 100000);
        Player.AddResource(sold, 400, canExceedLimit: true, EconomySource.DebugCheats);
        Friends.Receiver.Wise.UpdateLastBuyOrLastRefreshWithSomeGiftsTime();
        Assert.True(Answer(SaveSynchronizer.Instance.SaveFirst()));
        (coins, units, hospital) = (Player.Coins, Player.GetCureCount(sold), Standing());
    }

    static string Standing() =>
        string.Join('\n', AreaMapController.Map!.Placed.Select(static thing => $"{thing.Tag} {thing.position}"));

    // Actions -------------------------------------------------------------------------------------------------------------

    void Act(Chance dice)
    {
        Tables = ServiceState.Online;
        var somebody = dice.Of(Street.Residents).id;
        if (dice.Happens(0.2f) && Presents().Count < GiftsAPI.MaxGifts)
            Answer(GiftConnector.SaveAsync(GiftModel.Of(somebody, Me, ServerTime.getTime() + ++made / 1e5, isThankYouGift: false)));
        var rows = Rows().All.ToArray();
        if (rows.Length > 0 && dice.Happens(0.2f) && dice.Of(rows) is var wanted && Answer(PharmacyOrderConnector.BuyAsync(wanted, somebody)))
            sales[wanted.ID] = wanted;
        // After a failed return from a visit, the game is in the loading scene again.
        if (UIController.Current is null) return;
        Tables = dice.Below(8) switch { 0 => ServiceState.Offline, 1 => ServiceState.Failing, 2 => ServiceState.Slow, _ => ServiceState.Online };
        switch (dice.Below(12))
        {
            case 0: _ = Friends.Receiver.FetchGifts(); break;
            case 1 or 2: _ = Friends.Receiver.CollectAll(); break;
            case 3: Try(Friends.Sender.Send(somebody)); break;
            case 4: Try(Friends.Friends.SendInvitation(somebody)); break;
            case 5 when Friends.Friends.GetPendingInvitationsSendByOthers() is [InGameFriend inviting, ..]: Try(Friends.Friends.AcceptInvite(inviting)); break;
            case 6 when Friends.Friends.GetInGameFriends() is { Count: > 5 } all: Try(Friends.Friends.EndFriendshipRelation((InGameFriend)dice.Of(all))); break;
            case 7 when VisitingController.Visiting: Way.Restore(); break;
            case 7 or 8 when Way.Call(dice.Happens(0.2f) ? VisitingController.Wise : somebody, VisitingEntryPoint.Friends):
                visits++;
                Step(dice.Below(60));
                break;
            case 9: Post(dice); break;
            case 10 when !VisitingController.Visiting: ChangeAnOffer(dice, rows); break;
            case 11: BuySomething(dice, somebody); break;
        }
    }

    /// <summary>Ignores a failure of the tables during a request, because it doesn't matter in this test.</summary>
    static async void Try(Task request)
    {
        try { await request; }
        catch (Exception failure) when (failure is ServiceException or HttpRequestException) { }
    }

    void Post(Chance dice)
    {
        PharmacyOrder order = dice.Happens(0.5f) ? new PharmacyOrderAdvertised() : new PharmacyOrderStandard();
        (order.UserID, order.ID, order.UUID, order.medicine, order.amount, order.pricePerUnit, order.expirationDate) =
            (Me, $"{++made}", $"{made}", sold, 1 + dice.Below(4), 10 + dice.Below(50), long.MaxValue);
        _ = Market.Stalls.Post(order);
    }

    void ChangeAnOffer(Chance dice, PharmacyOrder[] rows)
    {
        if (rows.Length == 0) return;
        var order = rows.FirstOrDefault(static row => row.IsSold) is { } ready && dice.Happens(0.6f) ? ready : dice.Of(rows);
        if (order.IsSold) _ = Market.Stalls.Claim(order);
        else if (dice.Happens(0.5f)) _ = Market.Stalls.Advertise(order);
        else
        {
            unwanted[order.ID] = order.amount;
            _ = Market.Stalls.Remove(order);
        }
    }

    void BuySomething(Chance dice, string seller)
    {
        var amount = 1 + dice.Below(3);
        var order = new PharmacyOrderStandard
        {
            UserID = seller, ID = $"{++made}", UUID = "", medicine = bought, amount = amount, pricePerUnit = amount * PriceOfOne,
            expirationDate = long.MaxValue
        };
        if (Player.Coins >= order.pricePerUnit && Player.CanAddAmountForTankStorage(amount)) _ = Market.Stalls.Buy(order);
    }

    // Results -------------------------------------------------------------------------------------------------------------

    /// <summary>Returns the player's offers, and notes which of them have been bought.</summary>
    Offers Rows()
    {
        var offers = Answer(PharmacyManager.RefreshUserOrders(Me));
        foreach (var order in offers.All)
            if (order.IsSold) sales.TryAdd(order.ID, order);
        return offers;
    }

    List<GiftModel> Presents()
    {
        var rows = Answer(GiftConnector.QueryAndGetRemainingAsync(Me));
        presents.UnionWith(rows.Select(static row => row.ID));
        return rows;
    }

    void Count()
    {
        Tables = ServiceState.Online;
        Step(60);
        Answer(Market.Stalls.Settle(Rows()));
        var rows = Rows().All.ToList();
        foreach (var (id, amount) in unwanted)
            if (!sales.ContainsKey(id) && !rows.Exists(order => order.ID == id)) thrownAway[id] = amount;
        Assert.Equal(units, Player.GetCureCount(sold) + rows.Where(static order => !order.IsSold).Sum(static order => order.amount)
            + sales.Values.Sum(static order => order.amount) + thrownAway.Values.Sum());

        // Opened presents are recorded in the save, and all others are still in the mailbox.
        var waiting = Presents().ConvertAll(static row => row.ID);
        opened.UnionWith(SaveSynchronizer.Instance.WriteRecord()!.PaidGifts);
        Assert.Equal(presents.Except(opened).Order(), waiting.Except(opened).Order());
        var earned = opened.Count * Present + sales.Values.Sum(static order => order.pricePerUnit)
            - rows.Where(static order => order.IsSold).Sum(static order => order.pricePerUnit);
        Assert.Equal(coins + earned, Player.Coins + Player.GetCureCount(bought) * PriceOfOne);

        Assert.Equal(hospital, Standing());
        foreach (var mine in Answer(InGameFriendConnector.FromQueryAndGetNextSetAsync(Me)))
            Assert.Contains(Answer(InGameFriendConnector.FromQueryAndGetNextSetAsync(mine.SaveID)),
                theirs => theirs.SaveID == Me && theirs.Accepted == mine.Accepted);
    }
}
