using Amazon.DynamoDBv2.DataModel;
using Wendmoor.Market;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Market;

public sealed class OfferTests
{
    static PharmacyOrderAdvertised CreateOffer(string id, string medicine = "Syrop(2)", int amount = 3, int price = 45) => new()
    {
        UserID = "seller", ID = id, medicine = MedicineRef.Get(medicine), amount = amount, pricePerUnit = price, isVisited = true, isFriendOffer = true,
    };

    [Fact]
    public void The_texts_of_offers_are_read_back_as_they_were_written()
    {
        using var engine = new Engine();
        var offer = CreateOffer("03/21/2026 14:05:09");
        Assert.Equal("03/21/2026 14:05:09#Syrop(2)#3", offer.ShortSaveString());
        Assert.Equal(offer.ShortSaveString(), PharmacyOrder.GetInstance(offer.ShortSaveString())!.ShortSaveString());
        Assert.Equal("seller!03/21/2026 14:05:09!Syrop(2)!3!45!False!True!True", offer.ToString());
        Assert.Equal(offer.ToString(), PharmacyOrderAdvertised.Parse(offer.ToString()).ToString());
        Assert.Equal("a!b!Syrop(2)!3!45!True!False!False", PharmacyOrderAdvertised.Parse("a!b!Syrop(2)!3!45!True").ToString());
        Assert.Throws<IsoException>(static () => PharmacyOrderAdvertised.Parse("a!b!Syrop(2)!3!45"));
        Assert.All((string[])["a#Syrop(2)", "a#Syrop(2)#3#4", "a#Syrop(99)#3"], static text => Assert.Null(PharmacyOrder.GetInstance(text)));
    }

    /// <summary>Anybody can write a row into the market's tables, so the game clears the details of offers that it could never have made.</summary>
    [Theory]
    [InlineData("1", 0, 2, 30, true)]
    [InlineData("1", 0, 1, -2000000000, false)]
    [InlineData("1", 0, 1, int.MaxValue, false)]
    [InlineData("1", 0, -1000, 1, false)]
    [InlineData("1", 0, 11, 30, false)]
    [InlineData("1", 99, 2, 30, false)]
    [InlineData("An id that fills the records of all who buy, as they have to remember it", 0, 2, 30, false)]
    public void Offers_that_the_game_could_not_have_made_are_ignored(string id, int balmId, int amount, int price, bool isValid)
    {
        using var engine = new Engine();
        var medicine = new MedicineRef(MedicineType.Balm, balmId);
        WaitFor(PharmacyOrderConnector.SaveStandardAsync(new() { UserID = "seller", ID = id, medicine = medicine, amount = amount, pricePerUnit = price }));
        var offer = Assert.Single(WaitFor(PharmacyOrderConnector.QueryAndGetRemainingStandardAsync("seller")));
        Assert.Equal(isValid ? (medicine, amount, price) : (null, 0, 0), (offer.medicine, offer.amount, offer.pricePerUnit));
    }

    [Fact]
    public void Adverts_of_older_versions_get_a_key_and_those_of_newer_ones_stay_unchanged()
    {
        using var engine = new Engine();
        CognitoEntry.SaveID = "seller";
        var unknownMedicine = new MedicineRef(MedicineType.Balm, 99);
        WaitFor(PharmacyOrderConnector.SaveAdvertisedAsync(CreateOffer("old")));
        WaitFor(PharmacyOrderConnector.SaveAdvertisedAsync(new() { UserID = "seller", ID = "new", UUID = "key", medicine = unknownMedicine, amount = 2 }));
        WaitFor(MigrationOffersUseCase.Execute());
        Assert.NotNull(WaitFor(PharmacyOrderConnector.LoadAdvertisedAsync(CreateOffer("old")))!.UUID);
        var untouchedOffer = WaitFor(PharmacyOrderConnector.LoadAdvertisedAsync(CreateOffer("new")))!;
        Assert.Equal(("key", unknownMedicine, 2), (untouchedOffer.UUID, untouchedOffer.medicine, untouchedOffer.amount));
    }

    [Fact]
    public void The_next_free_advert_is_available_when_it_was_promised()
    {
        using var engine = new Engine();
        var board = new Noticeboard();
        board.SetTimeTillFreeAd();
        for (var i = 0; i < 3600 * 30; i++) board.UpdateTimers(engine.Clock.Delta);
        Assert.Equal(MarketSettings.Current.AdTime - 3600, board.TimeTillFreeAd, 0.1);
    }

    [Fact]
    public void One_unreadable_offer_on_the_board_doesnt_affect_the_others()
    {
        using var engine = new Engine();
        var log = new List<LogLine>();
        Log.SetAsyncContextListener(log.Add);
        var board = new Noticeboard();
        var save = new Hospital.Save
        { PharmacyOffers = ["a!b!Syrop(2)!3!45!True", "secret!b", "a!b!Syrop(2)!x!45!True"], PharmacyTime = 1e9f, PharmacyPageRefreshTime = float.NaN };
        board.LoadState(save, new NullableTimePassedObject());
        board.SaveState(save);
        Assert.Equal(["a!b!Syrop(2)!3!45!True!False!False"], save.PharmacyOffers!);
        // Anybody who knows the id of the seller's save can play it.
        Assert.DoesNotContain(log, static line => line.Text.Contains("secret", StringComparison.Ordinal));
        // A timer that is NaN would prevent every save.
        Assert.Equal((MarketSettings.Current.AdTime, -1), (save.PharmacyTime, save.PharmacyPageRefreshTime));
    }

    [Fact]
    public void The_old_doctors_offers_change_every_six_hours_on_the_grid_of_the_first()
    {
        var clock = new TestClock();
        using var engine = new Engine(clock);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        var oldDoctorsShop = new WisePharmacyManager();
        var firstOffers = oldDoctorsShop.GetOffers();
        var startTime = oldDoctorsShop.LastRefreshTime;
        Assert.Equal([0, 1, 2, 3, 4, 5], firstOffers.Select(static order => order.sortOrder));
        Assert.Equal(6, firstOffers.Select(static order => order.medicine).Distinct().Count());
        Assert.All(firstOffers, static order => Assert.Equal(order.UsualPrice, order.pricePerUnit));
        oldDoctorsShop.GetOffers()[2].bought = true;

        var save = new Hospital.Save();
        oldDoctorsShop.SaveState(save);
        var restartedShop = new WisePharmacyManager();
        restartedShop.Initialize(save);
        clock.UnixSeconds += 6 * 3600;
        Assert.Equal([false, false, true, false, false, false], restartedShop.GetOffers().Select(static order => order.bought));
        clock.UnixSeconds += 9 * 3600;
        Assert.All(restartedShop.GetOffers(), static order => Assert.False(order.bought));
        Assert.Equal(startTime + 12 * 3600, restartedShop.LastRefreshTime);
    }

    [Fact]
    public void The_board_shows_one_offer_of_each_seller_and_none_of_the_players_own()
    {
        PromotionData[] page =
            [.. ((string[])["a", "me", "a", "b", "c", "d"]).Select(static (seller, i) => new PromotionData { UserID = seller, OrderID = $"{i}" })];
        List<PromotionData> board = [];
        GlobalOffersUseCase.AddNewPromos(board, page, "me", maxCount: 3);
        Assert.Equal(["0", "3", "4"], board.Select(static promo => promo.OrderID));
    }

    [Fact]
    public void An_advert_is_on_the_board_until_it_ends_and_again_once_it_is_renewed()
    {
        const int ThreeHours = 3 * 3600;
        var clock = new TestClock();
        using var engine = new Engine(clock);
        CognitoEntry.SaveID = "buyer";
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        var offer = CreateOffer("1");
        offer.UUID = "key";
        offer.expirationDate = clock.UnixSeconds + ThreeHours;
        WaitFor(PharmacyOrderConnector.SaveAdvertisedAsync(offer));
        Assert.Single(WaitFor(GlobalOffersUseCase.GetOffers()));

        clock.UnixSeconds += ThreeHours + 1;
        Assert.Empty(WaitFor(GlobalOffersUseCase.GetOffers()));

        offer.expirationDate = clock.UnixSeconds + ThreeHours;
        Assert.True(WaitFor(PharmacyOrderConnector.RenewAdvertAsync(offer)));
        Assert.Single(WaitFor(GlobalOffersUseCase.GetOffers()));
    }

    /// <summary>A promotion as another program might write it.</summary>
    [DynamoDBTable("Promotion")]
    public sealed class PromotionWithoutExpirationTime
    {
        [DynamoDBHashKey] public string PromotionID = PromotionData.SharedKey;
        [DynamoDBRangeKey] public string UUID = null!;
        public int Level;
        public string UserID = null!, OrderID = null!;
    }

    [Fact]
    public void An_advert_whose_promotion_has_no_expiration_time_is_on_the_board()
    {
        using var engine = new Engine();
        CognitoEntry.SaveID = "buyer";
        new SceneObject("Player").Add<GameState>().hospitalLevel = 12;
        WaitFor(CloudTables.SaveAll<PharmacyOrderAdvertised>([new() { UserID = "anna", ID = "1" }, new() { UserID = "bert", ID = "1" }]));
        WaitFor(CloudTables.Save(new PromotionWithoutExpirationTime { UUID = "a", UserID = "anna", OrderID = "1" }));
        WaitFor(CloudTables.Save(new PromotionData { UUID = "b", UserID = "bert", OrderID = "1", ExpirationTime = 0 }));
        Assert.Equal(["anna", "bert"], WaitFor(GlobalOffersUseCase.GetOffers()).Select(static offer => offer.UserID).Order());
    }

    [Theory]
    [InlineData(10, 3, 8, 8, 8)]
    [InlineData(2, 10, 8, 2, 8)]
    [InlineData(3, 0, 8, 3, 0)]
    [InlineData(3, 3, 0, 0, 0)]
    public async Task Friends_offers_are_spread_over_as_many_as_possible(int friendCount, int offersPerFriend, int maxOffers, int expectedRequests,
        int expectedOffers)
    {
        using var engine = new Engine();
        var collectedOffers = new List<PharmacyOrderAdvertised>();
        var requestedIds = new List<string>();
        await FriendsOffersUseCase.CollectOffers([.. Enumerable.Range(0, friendCount).Select(static i => new PublicSaveModel { SaveID = $"{i}" })], collectedOffers, maxOffers, id =>
        {
            requestedIds.Add(id);
            return Task.FromResult(Enumerable.Range(0, offersPerFriend).Select(i => new PharmacyOrderAdvertised { UserID = id, ID = $"{i}" }).ToList());
        });
        Assert.Equal((expectedRequests, expectedOffers), (requestedIds.Count, collectedOffers.Count));
        Assert.Equal(collectedOffers.Count, collectedOffers.Select(static order => (order.UserID, order.ID)).Distinct().Count());
        Assert.Equal(Math.Min(friendCount, expectedOffers), collectedOffers.Take(friendCount).Select(static order => order.UserID).Distinct().Count());
    }

    [Theory]
    [InlineData("anna", "anna")]
    [InlineData(null, "bert carla")]
    public void The_friends_page_shows_neighbours_only_to_players_without_friends(string? friend, string sellers)
    {
        using var engine = new Engine(new TestClock());
        CognitoEntry.SaveID = "me";
        new SceneObject("Player").Add<GameState>().LoadData(new() { Level = 12 });
        var now = (long)ServerTime.getTime();
        string[] ids = ["anna", "bert", "carla"];
        WaitFor(PublicSaveConnector.SaveAllAsync(
            [.. ids.Select(id => new PublicSaveModel { SaveID = id, Level = 9, lastPromotionOfferAdd = now, lastStandardOfferAdd = now })]));
        PharmacyOrderStandard[] offers = [.. ids.Select(static id => new PharmacyOrderStandard
        { UserID = id, ID = "1", UUID = id, medicine = new MedicineRef(MedicineType.Balm, 0), amount = 3, pricePerUnit = 40, requiredLevel = 1 })];
        // Anna doesn't advertise her offer.
        WaitFor(CloudTables.SaveAll(offers[..1]));
        WaitFor(CloudTables.SaveAll(Array.ConvertAll(offers[1..], static offer => offer.ToAdvertised())));
        PlayerFinder.FindPlayerIDs = static (_, _) => Task.FromResult<IReadOnlyList<string>>(["bert", "carla"]);
        FriendsDataZipper.InGameFriends = () => friend is null ? [] : [new BaseFollower(friend)];
        FriendsDataZipper.ZipFbInGameFriends();
        Assert.Equal(sellers,
            string.Join(' ', WaitFor(GlobalOffersUseCase.GetOffers()).Select(static offer => offer.UserID).Order()));
    }
}
