using Wendmoor.Platform.Services;
using Wendmoor.Storefront;

namespace Wendmoor.Tests.Shop;

/// <summary>Tests of the shop's shelves and timed offers, which can be set remotely.</summary>
public sealed class ShelfTests : IDisposable
{
    readonly TestClock clock = new();
    readonly Engine engine;

    public ShelfTests()
    {
        engine = new(clock);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 14;
    }

    public void Dispose() => engine.Dispose();

    void Step()
    {
        for (var i = 0; i < 200; i++)
        {
            engine.Step();
            Thread.Sleep(i % 20 == 0 ? 1 : 0);
        }
    }

    static EventParameters CreateParameters(params (string, object)[] entries)
    {
        var parameters = new EventParameters();
        foreach (var (key, value) in entries) parameters[key] = value;
        return parameters;
    }

    [Fact]
    public void Shelves_follow_the_remote_settings_or_else_the_defaults()
    {
        Assert.Equal([IAPShopSection.sectionDiamonds, IAPShopSection.sectionCoins, IAPShopSection.sectionSpecialOffers], new IAPShopData().Orderedsection);
        Assert.Equal([0, 570, 1440, 3510], new[] { 0, 1, 2, 3 }.Select(static i =>
        {
            GameState.Get().hospitalLevel = 1;
            return new IAPShopData().CoinCards[i].GetRewardAmount();
        }));

        IAPShopConfig.InitializeSections(CreateParameters(("sectionCoins", 2), ("sectionDiamonds", "1"), ("sectionMoon", 9), ("sectionFeatures", -1),
            ("sectionSpecialOffers", "x"), ("Default", 4)));
        var shopData = new IAPShopData();
        Assert.Equal([IAPShopSection.sectionDiamonds, IAPShopSection.sectionCoins], shopData.Orderedsection);
        Assert.Equal(-1, shopData.GetSectionOrder(IAPShopSection.sectionFeatures));

        IAPShopConfig.InitializeBundles(CreateParameters(("bundleSpecialPack", "2;-1;45;purple"), ("bundleCreative1", "1;3;0;none;specialpack_2;picture"),
            ("bundleTapjoy", "one;1;1"), ("bundleSuperBundle4", "1;1"), ("bundleShovels9", "1;1;1")));
        shopData = new IAPShopData();
        Assert.Equal([true, false], shopData.FeatureCards.Select(static card => card.IsCreative()));
        Assert.Single(shopData.SpecialOfferCards);
        Assert.Equal((IAPShopBundleColor.none, 2), (IAPShopConfig.bundles[IAPShopBundleID.bundleSpecialPack].color, IAPShopConfig.bundles.Count));
    }

    [Fact]
    public void Packs_appear_when_the_player_can_use_what_is_in_them()
    {
        IAPShopConfig.InitializeBundles(CreateParameters(("bundleShovels9", "1;-1;38"), ("bundleSpecialPack", "2;-1;45")));
        ShopFront.SellsShovels = true;
        static string GetPacks() =>
            string.Join(' ', new IAPShopData().GetAvailableCards(IAPShopSection.sectionFeatures).Select(static card => ((BundleOfferCard)card).ID));
        Assert.Equal("", GetPacks());
        GameState.Get().hospitalLevel = 15;
        Assert.Equal("bundleShovels9", GetPacks());
        GameState.Get().canSpawnKids = true;
        Assert.Equal("bundleShovels9 bundleSpecialPack", GetPacks());
    }

    [Fact]
    public async Task Offers_depend_on_the_day_of_the_month()
    {
        var decisions = new LocalDecisions();
        foreach (var (day, offers) in new[] { (1, "offer_basket"), (10, "offer_basket offer_tea"), (20, "offer_tea offer_month_end"), (28, "offer_month_end") })
        {
            clock.Now = new(2026, 2, day, 23, 59, 59, TimeSpan.Zero);
            var answer = await decisions.Fetch("timed_config", CreateParameters());
            Assert.Equal(offers, string.Join(' ', answer.Keys.Where(static key => key.StartsWith("offer_"))));
            if (day == 28)
                Assert.Equal($"timed_month_end;3;{new DateTimeOffset(2026, 3, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds()};2", answer["offer_month_end"]);
        }
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(6, true)]
    [InlineData(10, true)]
    [InlineData(11, false)]
    public void The_starter_pack_is_offered_to_young_hospitals_until_it_has_been_bought(int level, bool isOffered)
    {
        GameState.Get().hospitalLevel = level;
        var starterPack = new StarterPack();
        starterPack.CheckForStarterPack();
        Step();
        Assert.Equal(isOffered, starterPack.Message is not null);
        GameData.Current.SpecialPacks.Single(static pack => pack.isStarterPack).ApplyPack();
        starterPack.CheckForStarterPack();
        Assert.Null(starterPack.Message);
    }

    [Fact]
    public void Offers_take_turns_and_make_room_for_the_next_ones()
    {
        int GetTimeIn(int seconds) => (int)clock.UnixSeconds + seconds;
        void SetOffers(string campaignId) => TimedOffersDeltaConfig.Initialize(CreateParameters(
            ("eventParams", CreateParameters(("responseEngagementID", campaignId))), ("interval_for_offers", 100), ("offer_a", $"timed_basket;2;{GetTimeIn(1000)};5"),
            ("offer_broken", "x"), ("offer_b", $"timed_tea;1;{GetTimeIn(500)}"),
            ("offer_twice", $"timed_tea;1;{GetTimeIn(900)};1"), ("offer_over", $"timed_month_end;1;{GetTimeIn(-1)};1"), ("offer_c", $"starter_pack;3;{GetTimeIn(1000)};2")));
        var offers = new TimedOffersController();
        Log.SetAsyncContextListener(null);
        SetOffers("March");
        _ = IAPController.instance.Initialize();
        offers.FetchTimedOffers();
        Step();
        Assert.Equal(["timed_tea", "timed_basket", "starter_pack"], offers.timedOffers.Select(static offer => offer.decisionPoint));
        var shownOffers = new List<string?>();
        for (var i = 0; i < 5; i++)
        {
            shownOffers.Add(offers.TakeNextDueOffer()?.decisionPoint);
            shownOffers.Add(offers.TakeNextDueOffer()?.decisionPoint);
            clock.Now += TimeSpan.FromSeconds(i == 3 ? 99 : 100);
        }
        Assert.Equal(["starter_pack", null, "timed_basket", null, "timed_tea", null, "starter_pack", null, null, null], shownOffers);

        clock.Now += TimeSpan.FromSeconds(2);
        offers.RemoveExpired();
        Assert.Equal(2, offers.timedOffers.Count);
        SetOffers("April");
        Assert.Equal("starter_pack", offers.TakeNextDueOffer()?.decisionPoint);
        offers.FetchTimedOffers();
        Step();
        Assert.Equal(3, offers.timedOffers.Count);
    }
}
