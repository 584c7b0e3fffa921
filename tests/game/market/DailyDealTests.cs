using Wendmoor.Market;

namespace Wendmoor.Tests.Market;

public sealed class DailyDealTests : IDisposable
{
    const string OtherSettings = "!1%1%3%86400!2%1%0!2!1.5";

    readonly TestClock clock = new();
    readonly Engine engine;
    readonly GameState player;
    readonly DailyDealController deals = new();

    public DailyDealTests()
    {
        engine = new Engine(clock);
        player = new SceneObject("Player").Add<GameState>();
        player.hospitalLevel = 9;
        player.Diamonds = 100;
        player.ElixirStore = new SceneObject("Storage").Add<Wendmoor.Lab.ElixirStorage>();
        player.ElixirTank = new SceneObject("Tank").Add<Wendmoor.Lab.ElixirTank>();
        BundleManager.Instance.config = new ConfigModel();
    }

    public void Dispose() => engine.Dispose();

    void SetDeals(string offers)
    {
        BundleManager.Instance.config!.DailyDealConfig = offers + OtherSettings;
        deals.RenewIfExpired();
    }

    [Fact]
    public void A_daily_deal_costs_what_its_card_says_and_the_next_one_comes_the_day_after()
    {
        SetDeals("Special(1)%3%0.5");
        var deal = deals.Current!;
        Assert.InRange(deals.BoardIndex, 1, 3);
        var offer = deals.CreateOffer(static _ => { })!;
        offer.Buy();
        offer.Buy();
        Assert.Equal((100 - deal.Price, 3), (player.Diamonds, player.GetCureCount(deal.item)));
        clock.Now = clock.Now.AddSeconds(86399);
        deals.RenewIfExpired();
        Assert.Null(deals.Current);
        clock.Now = clock.Now.AddSeconds(1);
        deals.RenewIfExpired();
        Assert.NotNull(deals.Current);
    }

    [Fact]
    public void Daily_deals_offer_shovels_and_positive_energy_only_to_players_who_can_use_them()
    {
        SetDeals("Special(3)%3%0.6^Fake(0)%12%0.5");
        Assert.Null(deals.Current);
        player.hospitalLevel = 15;
        clock.Now = clock.Now.AddDays(1);
        deals.RenewIfExpired();
        Assert.Equal(new MedicineRef(MedicineType.Special, 3), deals.Current!.item);
        player.canSpawnKids = true;
        clock.Now = clock.Now.AddDays(1);
        SetDeals("Fake(0)%12%0.5");
        Assert.True(deals.Current!.IsEnergy);
    }

    [Fact]
    public void An_unreadable_text_doesnt_replace_the_deals()
    {
        SetDeals("Special(1)%3%0.5");
        BundleManager.Instance.config!.DailyDealConfig = "Special(1)%3";
        foreach (var dealController in (DailyDealController[])[deals, new()])
            Assert.Equal("Special(1)", Assert.Single(dealController.Data!.DailyDeals).item.ToString());
    }

    [Theory]
    [InlineData("Special(1)%2%0.5^1700000000^3", "Special(1)%2%0.5^1700000000^3")]
    [InlineData("null^1700000000^0", "null^1700000000^0")]
    [InlineData("Special(99)%2%0.5^1700000000^3", "null^1700000000^3")]
    [InlineData("Special(1)%2%0.5", "null^0^0")]
    [InlineData("", "null^0^0")]
    public void Every_saved_deal_loads_and_saves_again(string saved, string expected)
    {
        deals.Load(saved);
        Assert.Equal(expected, deals.Save());
    }
}
