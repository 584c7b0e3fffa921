using System.Globalization;
using Wendmoor.Friendship;
using Wendmoor.Market;
using Wendmoor.Neighbours;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Market;

/// <summary>Tests of what neighbours sell and what they buy from the player.</summary>
public sealed class TownTests : IDisposable
{
    const int Hour = 3600, Day = 86400;

    readonly Calendar calendar = new();
    readonly Engine engine;

    public TownTests()
    {
        engine = new Engine(calendar);
        CognitoEntry.SaveID = "me";
        new SceneObject("Player").Add<GameState>().hospitalLevel = 7;
        Answer(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = "me", Level = 7 }));
        Answer(Neighbourhood.CatchUp());
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void Enough_sellers_always_have_something_for_a_new_player()
    {
        for (var look = 0; look < 8; look++)
        {
            var board = Answer(GlobalOffersUseCase.GetOffers()).FindAll(static order => !order.isFriendOffer);
            Assert.Equal(16, board.Select(static order => order.UserID).Distinct().Count());
            Assert.All(board, static order => Assert.True(order is { requiredLevel: <= 7, medicine: not null, pricePerUnit: > 0, IsSold: false }));
            calendar.Seconds += 5 * Hour + look * 700;
            Answer(Neighbourhood.CatchUp());
        }
        // New offers replace old ones, so their number stays the same.
        Assert.Equal(40, Answer(CloudTables.Query<PromotionData>(PromotionData.All)).Count);
    }

    /// <summary>
    /// Puts offers on sale for the given fraction of the usual price. Returns the hours until each of them is sold, or -1 if nobody buys it.
    /// </summary>
    /// <param name="look">The seconds between two checks.</param>
    List<double> HoursUntilSold(float share, int count, int days, int look = 600)
    {
        var (medicine, posted) = (new MedicineRef(MedicineType.Balm, 0), new HashSet<string>());
        for (var i = 0; i < count; i++)
        {
            var order = new PharmacyOrderStandard
            {
                UserID = "me", ID = DateTime.UnixEpoch.AddSeconds(calendar.Seconds + i).ToString(CultureInfo.InvariantCulture), UUID = $"{i}",
                medicine = medicine, amount = 3, requiredLevel = 1,
                pricePerUnit = (int)(medicine.Entry.defaultPrice * 3 * share), expirationDate = calendar.Seconds + 3 * Hour, sortOrder = i,
            };
            posted.Add(order.ID);
            Answer(PharmacyOrderConnector.SaveStandardAsync(order));
        }
        var (start, sold) = (calendar.Seconds, new Dictionary<string, double>());
        while (calendar.Seconds < start + days * Day && sold.Count < count)
        {
            calendar.Seconds += look;
            Answer(Neighbourhood.CatchUp());
            foreach (var order in Answer(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me")))
                if (order.IsSold && posted.Contains(order.ID)) sold.TryAdd(order.ID, (calendar.Seconds - start) / (double)Hour);
        }
        return [.. sold.Values.Concat(Enumerable.Repeat(-1.0, count - sold.Count))];
    }

    [Fact]
    public void A_bargain_goes_soon_an_average_price_within_hours_and_a_greedy_one_never()
    {
        var (bargains, average) = (HoursUntilSold(0.6f, 8, 3), HoursUntilSold(1, 8, 4));
        Assert.True(bargains.Average() < 1.5, $"Bargains took {bargains.Average():0.0} hours.");
        Assert.InRange(average.Average(), 1.5, 24);
        Assert.DoesNotContain(-1, average);
        Assert.All(HoursUntilSold(1.5f, 4, 3, look: 3 * Hour), static hours => Assert.Equal(-1, hours));
    }

    [Fact]
    public void The_market_recovers_from_a_clock_that_was_a_year_ahead()
    {
        const int Year = 365 * Day;
        var start = calendar.Seconds;
        calendar.Seconds += Year;
        Answer(Neighbourhood.CatchUp());
        HoursUntilSold(1, 4, days: 0);
        var friends = new InGameFriendsProvider();
        foreach (var who in Street.Residents) Answer(friends.SendInvitation(who.id));
        calendar.Seconds = start + Hour;
        for (var hour = 0; hour < 3 * 24; hour++)
        {
            Answer(Neighbourhood.CatchUp());
            calendar.Seconds += Hour;
        }
        Assert.All(Answer(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me")), static order => Assert.True(order.IsSold));
        Assert.Equal(40, Answer(CloudTables.Query<PromotionData>(PromotionData.All)).Count);
        Assert.All(Street.Residents, static who => Assert.InRange(Answer(PharmacyManager.RefreshUserOrders(who.id)).All.Count(), 1, 4));
        Assert.InRange(Answer(InGameFriendConnector.FromQueryAndGetNextSetAsync("me")).Count(static row => row.Accepted), 25, 40);
    }

    [Fact]
    public void The_towns_daily_spending_is_limited_to_a_days_income_of_the_clinic()
    {
        var medicine = new MedicineRef(MedicineType.Balm, 0);
        var earned = 0;
        for (var hour = 0; hour < 5 * 24; hour++)
        {
            foreach (var order in Answer(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me")))
                if (order.IsSold) { earned += order.pricePerUnit; Answer(PharmacyOrderConnector.DeleteStandardAsync(order)); }
            for (var stall = 0; stall < 6; stall++)
                Answer(PharmacyOrderConnector.SaveStandardAsync(new PharmacyOrderStandard
                {
                    UserID = "me", ID = $"{hour} {stall}", UUID = "", medicine = medicine, amount = 10,
                    pricePerUnit = medicine.Entry.defaultPrice * 9, requiredLevel = 4,
                    expirationDate = calendar.Seconds + 3 * Hour, sortOrder = stall,
                }));
            calendar.Seconds += Hour;
            Answer(Neighbourhood.CatchUp());
        }
        var most = Trade.CoinsPerDay(7);
        // The last batch may cost more than the neighbours had left to spend.
        Assert.InRange(earned, 3 * most, 6 * most + medicine.Entry.defaultPrice * 9);
    }

    [Fact]
    public void A_fairly_priced_batch_sells_even_if_it_costs_more_than_the_town_spends_in_a_day()
    {
        var medicine = new MedicineRef(MedicineType.Capsule, 1);
        var order = new PharmacyOrderStandard
        {
            UserID = "me", ID = "dear", UUID = "", medicine = medicine, amount = 10, pricePerUnit = medicine.Entry.defaultPrice * 10,
            requiredLevel = medicine.Entry.minimumLevel, expirationDate = calendar.Seconds + 3 * Hour,
        };
        Assert.True(order.pricePerUnit > Trade.CoinsPerDay(7));
        Answer(PharmacyOrderConnector.SaveStandardAsync(order));
        calendar.Seconds += 48 * Hour;
        Answer(Neighbourhood.CatchUp());
        Assert.True(Assert.Single(Answer(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("me"))).IsSold);
    }
}
