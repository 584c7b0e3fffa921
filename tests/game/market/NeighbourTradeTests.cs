using System.Globalization;
using Wendmoor.Friendship;
using Wendmoor.Market;
using Wendmoor.Neighbours;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Market;

public sealed class NeighbourTradeTests : IDisposable
{
    const int Hour = 3600, Day = 86400;

    readonly TestClock clock = new();
    readonly Engine engine;

    public NeighbourTradeTests()
    {
        engine = new Engine(clock);
        CognitoEntry.SaveID = "me";
        new SceneObject("Player").Add<GameState>().hospitalLevel = 7;
        WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "me", Level = 7 }));
        WaitFor(NeighbourSimulation.SimulateMissedPeriod());
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Enough_sellers_always_have_something_for_a_new_player()
    {
        for (var visit = 0; visit < 8; visit++)
        {
            var offers = WaitFor(GlobalOffersUseCase.GetOffers()).FindAll(static order => !order.isFriendOffer);
            Assert.Equal(16, offers.Select(static order => order.UserID).Distinct().Count());
            Assert.All(offers, static order => Assert.True(order is { requiredLevel: <= 7, medicine: not null, pricePerUnit: > 0, IsSold: false }));
            clock.UnixSeconds += 5 * Hour + visit * 700;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        }
        // New promotions replace the old ones, so their number stays the same.
        Assert.Equal(NeighbourProfiles.All.Count, WaitFor(CloudTables.Query<PromotionData>(PromotionData.SharedKey)).Count);
    }

    /// <summary>A test hospital's tables are in the same file, but the neighbours have other offers for each hospital.</summary>
    [Fact]
    public void After_a_test_hospital_was_open_sellers_still_have_what_they_advertise()
    {
        CognitoEntry.SaveID = "my test hospital";
        WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        CognitoEntry.SaveID = "me";
        foreach (var passedHours in (int[])[0, 24])
        {
            clock.UnixSeconds += passedHours * Hour;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            foreach (var advert in WaitFor(GlobalOffersUseCase.GetOffers()).FindAll(static order => !order.isFriendOffer))
            {
                var stall = WaitFor(PharmacyManager.RefreshUserOrders(advert.UserID)).All.Where(order => order.sortOrder == advert.sortOrder);
                Assert.Equal(advert.ID, Assert.Single(stall).ID);
            }
        }
    }

    [Fact]
    public void An_offer_that_the_player_has_bought_isnt_among_the_next_new_ones()
    {
        var bought = WaitFor(GlobalOffersUseCase.GetOffers()).Find(static order => !order.isFriendOffer)!;
        Assert.True(WaitFor(PharmacyOrderConnector.MarkAsBoughtAsync(bought, "me")));
        for (var refresh = 0; refresh < 10; refresh++) Assert.DoesNotContain(WaitFor(GlobalOffersUseCase.GetOffers()), static order => order.IsSold);
    }

    /// <summary>
    /// Puts offers on sale at <paramref name="priceFactor"/> times the usual price. Returns the hours until each of them is sold, or -1 for each
    /// one that isn't sold within the given number of days.
    /// </summary>
    /// <param name="checkInterval">The seconds between two checks.</param>
    List<double> MeasureHoursUntilSold(float priceFactor, int count, int days, int checkInterval = 600)
    {
        var medicine = new MedicineRef(MedicineType.Balm, 0);
        var postedIds = new HashSet<string>();
        for (var i = 0; i < count; i++)
        {
            var order = new PharmacyOrderStandard
            {
                UserID = "me", ID = DateTime.UnixEpoch.AddSeconds(clock.UnixSeconds + i).ToString(CultureInfo.InvariantCulture), UUID = $"{i}",
                medicine = medicine, amount = 3, requiredLevel = 1,
                pricePerUnit = (int)(medicine.Entry.defaultPrice * 3 * priceFactor), expirationDate = clock.UnixSeconds + 3 * Hour, sortOrder = i,
            };
            postedIds.Add(order.ID);
            WaitFor(PharmacyOrderConnector.SaveStandardAsync(order));
        }
        var start = clock.UnixSeconds;
        var hoursUntilSold = new Dictionary<string, double>();
        while (clock.UnixSeconds < start + days * Day && hoursUntilSold.Count < count)
        {
            clock.UnixSeconds += checkInterval;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            foreach (var order in WaitFor(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me")))
                if (order.IsSold && postedIds.Contains(order.ID)) hoursUntilSold.TryAdd(order.ID, (clock.UnixSeconds - start) / (double)Hour);
        }
        return [.. hoursUntilSold.Values.Concat(Enumerable.Repeat(-1.0, count - hoursUntilSold.Count))];
    }

    [Fact]
    public void A_bargain_goes_soon_an_average_price_within_hours_and_a_greedy_one_never()
    {
        var bargainHours = MeasureHoursUntilSold(priceFactor: 0.6f, count: 8, days: 3);
        var averagePriceHours = MeasureHoursUntilSold(priceFactor: 1, count: 8, days: 4);
        Assert.True(bargainHours.Average() < 1.5, $"Bargains took {bargainHours.Average():0.0} hours.");
        Assert.InRange(averagePriceHours.Average(), 1.5, 24);
        Assert.DoesNotContain(-1, averagePriceHours);
        Assert.All(MeasureHoursUntilSold(priceFactor: 1.5f, count: 4, days: 3, checkInterval: 3 * Hour), static hours => Assert.Equal(-1, hours));
    }

    [Fact]
    public void The_market_recovers_from_a_clock_that_was_a_year_ahead()
    {
        const int Year = 365 * Day;
        var start = clock.UnixSeconds;
        clock.UnixSeconds += Year;
        WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        MeasureHoursUntilSold(priceFactor: 1, count: 4, days: 0);
        var friends = new InGameFriendsProvider();
        foreach (var neighbour in NeighbourProfiles.All) WaitFor(friends.SendInvitation(neighbour.id));
        clock.UnixSeconds = start + Hour;
        for (var hour = 0; hour < 3 * 24; hour++)
        {
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            clock.UnixSeconds += Hour;
        }
        Assert.All(WaitFor(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me")), static order => Assert.True(order.IsSold));
        Assert.Equal(NeighbourProfiles.All.Count, WaitFor(CloudTables.Query<PromotionData>(PromotionData.SharedKey)).Count);
        Assert.All(NeighbourProfiles.All, static neighbour => Assert.InRange(WaitFor(PharmacyManager.RefreshUserOrders(neighbour.id)).All.Count(), 1, 4));
        Assert.InRange(WaitFor(InGameFriendConnector.FromQueryAndGetNextSetAsync("me")).Count(static row => row.Accepted), 25, NeighbourProfiles.All.Count);
    }

    [Fact]
    public void The_towns_daily_spending_is_limited_to_a_days_income_of_the_clinic()
    {
        var medicine = new MedicineRef(MedicineType.Balm, 0);
        var earnedCoins = 0;
        for (var hour = 0; hour < 5 * 24; hour++)
        {
            foreach (var order in WaitFor(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me")))
                if (order.IsSold)
                {
                    earnedCoins += order.pricePerUnit;
                    WaitFor(PharmacyOrderConnector.DeleteStandardAsync(order));
                }
            for (var stall = 0; stall < 6; stall++)
                WaitFor(PharmacyOrderConnector.SaveStandardAsync(new PharmacyOrderStandard
                {
                    UserID = "me", ID = $"{hour} {stall}", UUID = "", medicine = medicine, amount = 10,
                    pricePerUnit = medicine.Entry.defaultPrice * 9, requiredLevel = 4,
                    expirationDate = clock.UnixSeconds + 3 * Hour, sortOrder = stall,
                }));
            clock.UnixSeconds += Hour;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        }
        var dailyBudget = NeighbourTrade.GetDailyBudget(level: 7);
        // The last batch may cost more than the neighbours had left to spend.
        Assert.InRange(earnedCoins, 3 * dailyBudget, 6 * dailyBudget + medicine.Entry.defaultPrice * 9);
    }

    [Fact]
    public void A_fairly_priced_batch_sells_even_if_it_costs_more_than_the_town_spends_in_a_day()
    {
        var medicine = new MedicineRef(MedicineType.Capsule, 1);
        var order = new PharmacyOrderStandard
        {
            UserID = "me", ID = "dear", UUID = "", medicine = medicine, amount = 10, pricePerUnit = medicine.Entry.defaultPrice * 10,
            requiredLevel = medicine.Entry.minimumLevel, expirationDate = clock.UnixSeconds + 3 * Hour,
        };
        Assert.True(order.pricePerUnit > NeighbourTrade.GetDailyBudget(level: 7));
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(order));
        clock.UnixSeconds += 48 * Hour;
        WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        Assert.True(Assert.Single(WaitFor(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me"))).IsSold);
    }
}
