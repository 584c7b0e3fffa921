using Wendmoor.Boxes;

namespace Wendmoor.Tests.Boxes;

public sealed class LootBoxTests : IDisposable
{
    readonly Engine engine = new();
    readonly GameState player = new SceneObject("Player").Add<GameState>();
    readonly LootBoxManager boxes = new();

    public void Dispose() => engine.Dispose();

    static Dictionary<string, object?> CreateResponse(string? campaign, params (string Key, object? Value)[] changes)
    {
        var response = new Dictionary<string, object?>
        {
            ["eventParams"] = campaign is null ? new Dictionary<string, object?>() : new Dictionary<string, object?> { ["responseEngagementID"] = campaign },
            ["iapProduct"] = "box_1", ["lootBoxType"] = "blue", ["lootBoxStandardBooster"] = "", ["lootBoxPremiumBooster"] = "NONE",
        };
        foreach (var (key, value) in changes) response[key] = value;
        return response;
    }

    [Fact]
    public void Remote_numbers_are_brought_into_their_valid_ranges()
    {
        var box = LootBoxData.Parse(CreateResponse("1", ("hardCurrency", 50), ("hardMaxCurrency", "20"), ("lootBoxHardCurrencyChance", 150), ("softMaxCurrency", -5),
            ("lootBoxType", "plaid")));
        Assert.Equal((20, 20, 100, 0, Box.xmas), (box.minHearts, box.maxHearts, box.heartsChance, box.maxCoins, box.box));
        Assert.Equal(box.ToJson(), LootBoxData.FromJson(box.ToJson())!.ToJson());
    }

    [Fact]
    public void The_christmas_box_holds_what_it_says()
    {
        var contents = LootBoxRandomizer.Get(LootBoxData.Christmas);
        Assert.Equal([10, 1000, 4, 4, 4, 4, 4, 4, 1], contents.Select(static gift => gift.GetGiftAmount()));
        var description = LootBoxRandomizer.DescribePossibleContents(LootBoxData.Christmas);
        // The last item can be any ordinary booster.
        Assert.Equal((contents.Count, "Booster"), (description.Count, description[^1].Picture));
    }

    [Fact]
    public void A_box_contains_things_as_often_as_it_says()
    {
        var box = new LootBoxData { minHearts = 1, maxHearts = 1, heartsChance = 100, minCoins = 5, maxCoins = 5, coinsChance = 24 };
        Assert.Equal(["1", "25%"], LootBoxRandomizer.DescribePossibleContents(box).Select(static content => content.Text));
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => LootBoxRandomizer.Get(box).Count == 2), 200, 300);
    }

    [Fact]
    public void A_box_is_for_sale_while_its_campaign_runs_and_keeps_its_contents()
    {
        boxes.HandleDeltaResponse(CreateResponse("may", ("hardMaxCurrency", 60)));
        boxes.HandleDeltaResponse(CreateResponse("may", ("hardMaxCurrency", 1)));
        Assert.Equal(60, boxes.data!.maxHearts);
        Assert.Null(boxes.GetPossibleContents("box_2"));
        player.hospitalLevel = 6;
        Assert.False(boxes.ShowLootBoxOnIapShop("box_1"));
        boxes.HandleDeltaResponse(CreateResponse("june", ("visibleIapShop", 1)));
        Assert.True(boxes.ShowLootBoxOnIapShop("box_1"));
        // The shop doesn't show loot boxes before the courier's boxes are unlocked.
        player.hospitalLevel = 5;
        Assert.False(boxes.ShowLootBoxOnIapShop("box_1"));
        boxes.HandleDeltaResponse(CreateResponse("july", ("iapProduct", "")));
        Assert.NotNull(boxes.GetPossibleContents("box_1"));
        boxes.HandleDeltaResponse(CreateResponse(null));
        Assert.Null(boxes.data);
    }

    [Fact]
    public void The_shop_is_only_notified_of_boxes_if_something_has_changed()
    {
        var notifications = 0;
        boxes.OnLootBoxUpdated += () => notifications++;
        foreach (var (campaign, expectedNotifications) in new[] { (null, 0), ("may", 1), ("may", 1), (null, 2), (null, 2), ("may", 3) })
        {
            boxes.HandleDeltaResponse(CreateResponse(campaign));
            Assert.Equal(expectedNotifications, notifications);
        }
    }

    [Fact]
    public void A_paid_box_has_the_promised_contents_and_is_never_empty()
    {
        boxes.PurchaseStarted("box_2", new LootBoxData { iap = "box_2", minHearts = 165, maxHearts = 165, heartsChance = 100 }.ToJson());
        // The store's answer is delayed. In the meantime, no other box can be bought.
        Assert.False(boxes.PurchaseStarted("box_1", LootBoxData.Christmas.ToJson()));
        boxes.CompletePurchase("box_2");
        // After a restart, another payment arrives before the previous box has been opened. The player then gets the contents of the previous box
        // immediately.
        var restartedManager = new LootBoxManager();
        restartedManager.AbortPurchase();
        restartedManager.CompletePurchase("box_1");
        Assert.Equal(165, player.Diamonds);
        Assert.False(boxes.PurchaseStarted("box_1", LootBoxData.Christmas.ToJson()));
    }

    [Fact]
    public void An_aborted_purchase_makes_room_for_the_next()
    {
        for (var i = 0; i < 2; i++)
        {
            Assert.True(boxes.PurchaseStarted("box_1", LootBoxData.Christmas.ToJson()));
            boxes.AbortPurchase();
        }
    }
}
