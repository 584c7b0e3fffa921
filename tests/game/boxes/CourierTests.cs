using Wendmoor.Boxes;

namespace Wendmoor.Tests.Boxes;

public sealed class CourierTests : IDisposable
{
    readonly TestClock clock = new();
    readonly Engine engine;
    readonly GameState player;
    readonly HospitalCasesManager cases = new();

    public CourierTests()
    {
        engine = new Engine(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 9;
        BundleManager.Instance.config = new ConfigModel { PackageIntervals = [300, 3600, 21600] };
    }

    public void Dispose() => engine.Dispose();

    [Fact]
    public void The_first_boxes_come_soon_and_later_ones_take_their_time()
    {
        cases.StartCounting();
        foreach (var waitSeconds in (int[])[300, 3600, 21600, 21600])
        {
            Assert.Equal(waitSeconds, cases.SecondsLeft);
            clock.Now = clock.Now.AddSeconds(waitSeconds - 1);
            Assert.False(cases.OrderDelivery(tier: 0));
            clock.Now = clock.Now.AddSeconds(1);
            Assert.True(cases.OrderDelivery(tier: 0));
        }
        Assert.Equal([0, 0, 0, 0], cases.Cargo);
        Assert.EndsWith("?0!0!0?!0!0!0!0", cases.SaveToString());
        cases.UnloadCargo();
        Assert.Equal(4, cases.OpenDeliveredBoxes().Count);
        Assert.Empty(cases.casesStack);
        Assert.True(player.Coins >= 4 * 40);
    }

    [Fact]
    public void Four_boxes_make_a_larger_one_and_a_full_shelf_takes_no_fifth()
    {
        cases.LoadFromString("5?1700000000?4!1!0");
        Assert.Equal((true, false), (cases.CanDeliver(tier: 0), cases.CanPutOnShelf(tier: 0)));
        Assert.Equal(0, cases.PutOnShelf(tier: 0));
        Assert.True(cases.PutOnShelf(tier: 1) > 0);
        Assert.Equal((0, 2), (cases.CountOnShelf(tier: 0), cases.CountOnShelf(tier: 1)));
        Assert.False(cases.OrderDelivery(tier: 1));
        Assert.Equal(4 * 2 * DiamondCostCalculator.GetCostForCase(timeRemaining: 21600, baseTime: 21600), cases.GetPrice(tier: 2));
        Assert.True(cases.PutOnShelf(tier: 0) > 0);
        Assert.Equal(1, cases.CountOnShelf(tier: 0));
    }

    [Fact]
    public void A_bought_delivery_is_ready_at_once_and_paid_for_only_once()
    {
        player.Diamonds = 500;
        cases.LoadFromString("5?0?1!0!0");
        var offer = cases.CreateOffer(tier: 1);
        offer.Buy();
        offer.Buy();
        Assert.Equal(500 - offer.Price, player.Diamonds);
        Assert.True(cases.CanDeliver(tier: 1));
    }

    [Theory]
    [InlineData("3?1700000000?2!0!0", "3?1700000000?2!0!0")]
    [InlineData("5?1700000000?4!1!0?0!2", "5?1700000000?4!1!0?0!2")]
    [InlineData("5?1700000000?4!1!0?!1", "5?1700000000?4!1!0?1")]                 // the courier was still bringing one box
    [InlineData("5?1700000000?0!0!0?0?0!150!0!!!", "5?1700000000?0!0!0?0")]        // a prize was being shown
    [InlineData("x?1700000000?4!1!0?0!7!2", "0?0?0!0!0?0!2")]
    [InlineData("5?1700000000?4!1!0!9", "0?0?0!0!0")]
    [InlineData("", "0?0?0!0!0")]
    public void Every_saved_depot_loads_and_saves_again(string saved, string expected)
    {
        cases.LoadFromString(saved);
        Assert.Equal(expected, cases.SaveToString());
    }

    [Fact]
    public void A_box_that_was_ordered_while_the_tutorials_is_on_its_way_is_saved()
    {
        cases.LoadFromString("5?1700000000?0!0!0");
        cases.IsTutorialBox = true;
        cases.Cargo.Add(0);
        Assert.Equal("5?1700000000?0!0!0", cases.SaveToString());
        Assert.True(cases.OrderDelivery(tier: 0));
        Assert.EndsWith("?0!0!0?!0", cases.SaveToString());
    }

    [Fact]
    public void A_box_with_unreadable_contents_stays_where_it_is()
    {
        CasePrizeGenerator.Initialize(new Dictionary<string, object?> { ["tier1"] = "coin;||70#coin1", ["tier2"] = "", ["tier1 "] = "" });
        CasePrizeGenerator.Initialize(new Dictionary<string, object?> { ["tier1"] = "bundle;||1@goodieBox" });
        cases.LoadFromString("5?1700000000?0!0!0?0!1");
        Assert.Equal(1, Assert.Single(cases.OpenDeliveredBoxes()).Tier);
        Assert.Equal([0], cases.casesStack);
    }

    [Fact]
    public void No_box_is_empty_and_a_larger_one_is_worth_more_than_four()
    {
        double[] averageWorth = [0, 0, 0];
        const int Samples = 200;
        for (var tier = 0; tier < averageWorth.Length; tier++)
            for (var i = 0; i < Samples; i++) averageWorth[tier] += CasePrizeGenerator.CreateDepotBox(tier)!.GetBundledGifts().Sum(EstimateWorth) / Samples;
        Assert.True(averageWorth[1] > 4 * averageWorth[0] && averageWorth[2] > 4 * averageWorth[1], string.Join(", ", averageWorth));
        for (var i = 0; i < Samples; i++)
        {
            Assert.NotEmpty(CasePrizeGenerator.PrepareCasePrizeForVip());
            Assert.NotEmpty(CasePrizeGenerator.PrepareCasePrizeForTreasure(canContainDiamonds: i % 2 == 0));
            foreach (var tier in Enum.GetValues<CaseTier>()) Assert.NotEmpty(CasePrizeGenerator.StandardPrize(tier, EconomySource.GiftBoxPrize));
        }

        // These rough values are only meant for comparing boxes. They aren't prices.
        static double EstimateWorth(BaseGiftableResource gift) => gift.GetGiftAmount() * gift.rewardType switch
        {
            BaseGiftableResourceFactory.BaseResroucesType.coin => 1,
            BaseGiftableResourceFactory.BaseResroucesType.diamond => 280,
            BaseGiftableResourceFactory.BaseResroucesType.booster => 350,
            _ => 60.0,
        };
    }

    [Fact]
    public void Boxes_never_contain_the_last_decoration_or_a_premium_booster()
    {
        var parameters = CasePrizeGenerator.Settings.casePrizesParams;
        parameters.decoAmount[(int)CaseTier.Small] = 1;
        parameters.boosterProbabilities[(int)CaseTier.Small] = [1, 0, 0];
        var foundKeys = Enumerable.Range(0, 600).SelectMany(static _ => CasePrizeGenerator.StandardPrize(CaseTier.Small, EconomySource.GiftBoxPrize))
            .Select(static gift => gift.GetLocalizationKey()).ToHashSet();
        var decorations = GameData.Current.ObjectInfos.RandomRewardDecorations.Where(decoration => decoration.unlockLVL <= player.hospitalLevel)
            .Select(static decoration => decoration.ShopTitle).ToList();
        var boosters = GameData.Current.Boosters.boosters;
        Assert.Equal(decorations[..^1], decorations.Where(foundKeys.Contains));
        Assert.Equal(boosters.Where(static booster => !booster.isPremium), boosters.Where(booster => foundKeys.Contains(booster.shortInfo)));
    }

    [Fact]
    public void Players_who_have_spent_diamonds_find_one_in_the_next_chest()
    {
        player.DiamondUsedLately = true;
        Assert.Equal(BaseGiftableResourceFactory.BaseResroucesType.diamond,
            Assert.Single(CasePrizeGenerator.PrepareCasePrizeForTreasure(canContainDiamonds: true)).rewardType);
        Assert.False(player.DiamondUsedLately);
    }
}
