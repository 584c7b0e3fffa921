using Wendmoor.Events;
using Wendmoor.Platform.Services;
using Wendmoor.Seasons;
using Wendmoor.Storefront;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Shop;

/// <summary>Tests the packs and offers that the shop sells in the course of a year.</summary>
public sealed class ShopYearTests : IDisposable
{
    static readonly string[] productsNotOnShelves = ["specialpack_1", "valentines_1", "easter_1", "Labor_Day_Special_Offer", "super_bundle_1", "super_bundle_2"];

    readonly TestClock clock = new() { Now = new(2027, 1, 1, 9, 0, 0, TimeSpan.Zero) };
    readonly Engine engine;
    readonly GameState player;
    readonly PlayMoneyStore store;

    public ShopYearTests()
    {
        engine = new(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 14;
        player.canSpawnKids = true;
        OutsideServices.Current.Store.Implementation = store = new PlayMoneyStore();
        UIController.CreateHospitalUI();
        CognitoEntry.SaveID = "me";
        WaitFor(IAPController.instance.Initialize());
    }

    public void Dispose() => engine.Dispose();

    void Step()
    {
        for (var i = 0; i < 60; i++) engine.Step();
    }

    /// <summary>Returns how many coins, diamonds, units of energy, tools, boosters and stored objects the player has.</summary>
    int[] CountPossessions() =>
    [
        player.GetCoinAmount(), player.GetDiamondAmount(), player.PositiveEnergyAmount,
        Enumerable.Range(0, 7).Sum(id => player.GetCureCount(new MedicineRef(MedicineType.Special, id))),
        BoosterManager.Instance.boosterStorage.Sum(), BaseGameState.StoredObjects.Values.Sum(),
    ];

    static int GetPossessionIndex(BaseGiftableResource good) => good switch
    {
        SoftCurrencyGiftableResource => 0,
        HardCurrencyGiftableResource => 1,
        PositiveEnergyGiftableResource => 2,
        BoosterResource => 4,
        DecorationGiftableResource => 5,
        _ => 3,
    };

    static void ClickButton(string button) => ((Platform.Ui.Button)Engine.Current.Ui.Find(button)!).Click();

    void BuyAndCheckContents(RemoteOfferCard card)
    {
        player.SetDiamondAmount(card.costInDiamonds);
        if (card.costInDiamonds == 0) store.AddMoney(store.GetPrice(card.IapProductId));
        var expected = CountPossessions();
        expected[1] -= card.costInDiamonds;
        foreach (var good in card.Contents) expected[GetPossessionIndex(good)] += good.GetGiftAmount();
        card.Buy();
        Step();
        ClickButton(card.costInDiamonds > 0 ? "BuyBundlePopUp/Buy" : "TillPopUp/Pay");
        Step();
        Assert.Equal((card.IapProductId, string.Join(' ', expected)), (card.IapProductId, string.Join(' ', CountPossessions())));
    }

    [Fact]
    public void Each_pack_is_for_sale_at_some_time_of_the_year_and_contains_what_its_card_says()
    {
        var boughtProducts = new HashSet<string>();
        for (; clock.Now.Year == 2027; clock.Now += TimeSpan.FromDays(1))
        {
            IAPShopConfig.InitializeBundles(WaitFor(new LocalDecisions().Fetch("iap_shop_bundles", new EventParameters())));
            var data = new IAPShopData();
            RemoteOfferCard[] packs = [.. data.SpecialOfferCards.OfType<RemoteOfferCard>().Where(static card => card.IsAccesibleToPlayer())];
            Assert.InRange(packs.Length, 2, 3);
            foreach (var card in packs.Concat(data.FeatureCards.OfType<RemoteOfferCard>()))
            {
                if (!boughtProducts.Add(card.IapProductId)) continue;
                var hasPicture = !card.IsCreative()
                    || ImageMessage.Parse(WaitFor(new LocalDecisions().Fetch(card.DecisionPoint, new EventParameters()))) is not null;
                Assert.True(hasPicture, $"The shop doesn't show {card.IapProductId}, because decisions.json has no picture \"{card.DecisionPoint}\".");
                BuyAndCheckContents(card);
            }
        }
        Assert.Equal(IAPController.specialPacksIDs.Except(productsNotOnShelves).Order(), boughtProducts.Order());
    }

    [Fact]
    public void The_shop_opens_at_the_shelf_that_the_player_asked_for()
    {
        IAPShopConfig.InitializeSections(WaitFor(new LocalDecisions().Fetch("iap_shop_sections_order", new EventParameters())));
        IAPShopConfig.InitializeBundles(WaitFor(new LocalDecisions().Fetch("iap_shop_bundles", new EventParameters())));
        foreach (var (section, product) in new[] { (IAPShopSection.sectionCoins, "packOfCoins1"), (IAPShopSection.sectionFeatures, "bundlePositiveEnergy50") })
        {
            ShopFront.Open(section);
            Step();
            Assert.True(engine.Ui.Find("IAPShopUI/Shelves")!.Area.Contains(engine.Ui.Find(product)!.Area.Centre), product);
        }
    }

    [Fact]
    public void Each_month_ends_with_two_different_packs_at_a_lower_price()
    {
        var seenProducts = new HashSet<string>();
        for (var month = 1; month <= 12; month++)
        {
            clock.Now = new(2027, month, 20, 9, 0, 0, TimeSpan.Zero);
            var products = ImageMessage.Parse(WaitFor(new LocalDecisions().Fetch("timed_month_end", new EventParameters())))!.Products.ToArray();
            Assert.All(products, static product => Assert.True(IAPController.instance.FindProduct(product) is not null && IAPController.GetDiscountText(product) != ""));
            // Season packs must not be among them, because the player may already have bought as many of these as allowed.
            Assert.DoesNotContain(products, static product =>
                Enum.GetValues<Events.GameEventType>().Any(season => IAPController.GetSeasonPackID(season) == product));
            seenProducts.UnionWith(products);
        }
        Assert.Equal(24, seenProducts.Count);
    }

    [Theory]
    [InlineData("pack")]
    [InlineData("season")]
    [InlineData("charity")]
    [InlineData("timed offer")]
    [InlineData("timed offer, withdrawn")]
    public void An_offer_that_ends_while_it_is_open_cannot_be_bought(string kind)
    {
        store.AddMoney(100);
        clock.Now = new(2027, 2, 15, 23, 59, 0, TimeSpan.Zero);
        IAPShopConfig.InitializeBundles(WaitFor(new LocalDecisions().Fetch("iap_shop_bundles", new EventParameters())));
        var hub = UIController.get;
        var endTime = clock.Now.AddMinutes(1);
        if (kind == "pack") new IAPShopData().SpecialOfferCards.OfType<RemoteOfferCard>().First(static card => card.IapProductId == "valentines_3").Buy();
        else
        {
            if (kind == "season") hub.Popup<EventPopUp>().Open(BaseGameEventInfo.All.First(static season => season.IsActive()));
            else if (kind == "charity") hub.Popup<BreastCancerUI>().Open(() => clock.Now < endTime);
            else
                hub.Popup<TimedOffersScreenUI>().Open(
                    [new(ImageMessage.Parse(WaitFor(new LocalDecisions().Fetch("timed_month_end", new EventParameters())))!, (int)endTime.ToUnixTimeSeconds())]);
            Step();
            ClickButton($"{hub.TopPopUp!.Object.Name}/Buy");
        }
        Step();
        if (kind.EndsWith("withdrawn")) hub.Popup<TimedOffersScreenUI>().Refresh([]); else clock.Now += TimeSpan.FromDays(1);
        IAPShopConfig.InitializeBundles(WaitFor(new LocalDecisions().Fetch("iap_shop_bundles", new EventParameters())));
        ClickButton("TillPopUp/Pay");
        Step();
        Assert.Equal(0, player.GetIAPPurchasesCount());
    }

    [Fact]
    public void Offers_show_their_remaining_time_and_end_on_time_even_if_reopened()
    {
        clock.Now = new(2027, 2, 15, 12, 0, 0, TimeSpan.Zero);
        var hub = UIController.get;
        var isOver = false;
        var season = BaseGameEventInfo.All.First(static season => season.IsActive());
        var offer = new TimedOffersScreenUI.Page(new("", "COINS", "COINS", [], new Dictionary<string, object?>()),
            (int)clock.Now.AddHours(1).ToUnixTimeSeconds());
        foreach (var openPopup in (Action[])[() => hub.Popup<TimedOffersScreenUI>().Open([offer]), () => hub.Popup<EventPopUp>().Open(season)])
        {
            var timeLeft = Reopen(openPopup, out var popup);
            clock.Now += TimeSpan.FromMinutes(10);
            Step();
            Assert.NotEqual(timeLeft, GetRemainingTime(popup));
            popup.Exit();
        }
        Reopen(() => hub.Popup<BreastCancerUI>().Open(() => !isOver), out var charityPopup);
        isOver = true;
        Step();
        Assert.False(charityPopup.IsVisible);

        string? Reopen(Action openPopup, out UIElement popup)
        {
            openPopup();
            Step();
            popup = hub.TopPopUp!;
            popup.Exit();
            Step();
            openPopup();
            Step();
            return GetRemainingTime(popup);
        }
        static string? GetRemainingTime(UIElement popup) => (Engine.Current.Ui.Find(popup.Object.Name + "/Left") as Platform.Ui.Label)?.Text;
    }
}
