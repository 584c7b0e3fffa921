using Wendmoor.Tests;
using static Wendmoor.Balance.BaseResourceSpriteData;

namespace Wendmoor.Game.Tests;

public sealed class UnboxingTests : IDisposable
{
    readonly TestEngine engine = new(level: 9);
    readonly HospitalUIController hub;
    readonly UnboxingPoUpController popup;
    readonly List<string> closedBoxes = [];

    public UnboxingTests()
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        hub = UIController.CreateHospitalUI();
        popup = hub.Popup<UnboxingPoUpController>();
        engine.Step(20);
    }

    public void Dispose() => engine.Dispose();

    static BaseGiftableResource CreateCoinPrize(int amount) =>
        BaseGiftableResourceFactory.CreateCoinGiftableResource(amount, SpriteType.dynamic, EconomySource.GiftBox);
    static BaseGiftableResource CreateDiamondPrize(int amount) =>
        BaseGiftableResourceFactory.CreateDiamondGiftableResource(amount, SpriteType.dynamic, EconomySource.GiftBox);

    static BaseGiftableResource CreateToolPrize(int id, int amount) =>
        new MedicineResourceGiftableResource(new MedicineRef(MedicineType.Special, id), amount, SpriteType.dynamic, EconomySource.GiftBox);

    PrizeBox CreateBox(string title, params BaseGiftableResource[] prizes) => new(title, "Case(0)", prizes) { Closed = () => closedBoxes.Add(title) };

    string ShownAmounts => string.Join(", ", GetDescendants(popup.Screen).OfType<Label>().Where(static label => label.Name == "Amount").Select(static label => label.Text));

    static IEnumerable<Element> GetDescendants(Element element) =>
        element.Children.OfType<Element>().SelectMany(static child => GetDescendants(child).Prepend(child));

    void ClickPopup(int times = 1)
    {
        for (var i = 0; i < times; i++)
        {
            popup.Click();
            engine.Step(2);
        }
    }

    [Fact]
    public void A_paid_box_waits_for_the_player_and_is_opened_only_once_even_after_a_restart()
    {
        engine.Player.AddLootBoxReward = true;
        engine.Player.LootBoxTransaction = """{"iap":"box_1","box":2,"heartsChance":100,"minHearts":7,"maxHearts":7}""";
        var boxes = new Boxes.LootBoxManager();
        var initialDiamonds = engine.Player.GetDiamondAmount();
        boxes.AbortPurchase();
        boxes.TryToCompletePurchase();
        engine.Step(60);
        Assert.False(popup.IsVisible);
        engine.Step(40);
        Assert.Equal((true, initialDiamonds), (popup.IsVisible, engine.Player.GetDiamondAmount()));
        // The game looks for unopened boxes after loading. This one is already on the screen, so it isn't opened twice.
        boxes.TryToCompletePurchase();
        ClickPopup(2);
        Assert.Equal(("x7", initialDiamonds + 7, false, null),
            (ShownAmounts, engine.Player.GetDiamondAmount(), engine.Player.AddLootBoxReward, engine.Player.LootBoxTransaction));
        ClickPopup();
        boxes.TryToCompletePurchase();
        engine.Step(120);
        Assert.False(popup.IsVisible);
    }

    [Fact]
    public void A_paid_box_can_also_be_opened_in_the_maternity_ward()
    {
        hub.Object.Destroy();
        var ward = UIController.CreateMaternityUI();
        var initialDiamonds = engine.Player.GetDiamondAmount();
        new Boxes.LootBoxManager().CompletePurchase("box_1");
        engine.Step(20);
        ward.Popup<UnboxingPoUpController>().Click();
        Assert.Equal(initialDiamonds + 10, engine.Player.GetDiamondAmount());
    }

    [Fact]
    public void The_storage_counter_leaves_out_what_is_still_in_boxes()
    {
        engine.Player.ElixirStore = new SceneObject("store").Add<Lab.ElixirStorage>();
        BaseGiftableResource[] tools = [CreateToolPrize(id: 0, amount: 2), CreateToolPrize(id: 1, amount: 2), CreateToolPrize(id: 2, amount: 3)];
        foreach (var tool in tools) tool.Collect(updateCounter: false);
        CreateBox("Tools", tools[..2]).Show();
        CreateBox("More tools", tools[2..]).Show();
        engine.Step(10);
        ClickPopup(3);
        string GetStorageText() => ((ProgressBar)((Element)hub.storageCounter.Object).Find("Bar")!).Text;
        Assert.Equal("0/30", GetStorageText());
        engine.Step(90);
        Assert.Equal("2/30", GetStorageText());
        ClickPopup(2);
        engine.Step(90);
        Assert.Equal("4/30", GetStorageText());
    }

    [Fact]
    public void A_paid_box_arrives_once_even_if_the_player_has_switched_hospitals()
    {
        engine.Player.AddLootBoxReward = true;
        engine.Player.LootBoxTransaction = """{"iap":"box_1","heartsChance":100,"minHearts":7,"maxHearts":7}""";
        var initialDiamonds = engine.Player.GetDiamondAmount();
        for (var i = 0; i < 2; i++)
        {
            CognitoEntry.SaveID = $"house {i}";
            new Boxes.LootBoxManager().TryToCompletePurchase();
            engine.Step(30);
        }
        for (var i = 0; i < 3; i++)
        {
            engine.Step(100);
            ClickPopup(3);
        }
        Assert.Equal(initialDiamonds + 7, engine.Player.GetDiamondAmount());
    }

    [Fact]
    public void Boxes_open_one_after_the_other_each_with_its_own_prizes()
    {
        CreateBox("first", CreateDiamondPrize(2), CreateCoinPrize(30), CreateCoinPrize(20)).Show();
        CreateBox("second", CreateCoinPrize(7)).Show();
        engine.Step(20);
        Assert.True(popup.IsVisible);
        ClickPopup(2);    // the first click opens the lid, and the second shows the card
        Assert.Equal("x50", ShownAmounts);
        ClickPopup(2);
        engine.Step(20);
        Assert.Equal("x2", ShownAmounts);
        ClickPopup();
        Assert.False(popup.IsVisible);
        Assert.Equal(["first"], closedBoxes);
        engine.Step(60);
        Assert.True(popup.IsVisible);
        ClickPopup(2);
        Assert.Equal("x7", ShownAmounts);
        ClickPopup();
        Assert.Equal(["first", "second"], closedBoxes);
    }

    [Fact]
    public void Counters_that_another_popup_covers_are_only_in_front_while_a_box_is_open()
    {
        // The pharmacy brings the counters to the front, and their plus buttons open the shop over both.
        var pharmacy = hub.Popup<SettingsPopup>();
        pharmacy.Show(whenDone: hub.MainScreen.CountersToFront);
        engine.Step(20);
        var shop = hub.Popup<CreditsPopup>();
        shop.Show();
        engine.Step(20);
        popup.Open(CreateBox("bought", CreateCoinPrize(7)));
        engine.Step(20);
        Assert.True(hub.MainScreen.Counters.SiblingIndex > popup.Screen.SiblingIndex);
        ClickPopup(3);
        engine.Step(20);
        Assert.InRange(hub.MainScreen.Counters.SiblingIndex, pharmacy.Screen.SiblingIndex, shop.Screen.SiblingIndex);

        // The pharmacy may close before the box does, for example because the connection has been lost.
        popup.Open(CreateBox("next", CreateCoinPrize(7)));
        engine.Step(50);
        hub.MainScreen.CountersToBack();
        var place = hub.MainScreen.Counters.SiblingIndex;
        ClickPopup(3);
        engine.Step(20);
        Assert.Equal(place, hub.MainScreen.Counters.SiblingIndex);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public void A_box_closes_and_the_next_one_opens_even_if_its_callbacks_fail(int clicks)
    {
        static void Fail() => throw new InvalidOperationException("nothing was given");
        new PrizeBox("broken", "Case(0)", [CreateCoinPrize(7)]) { Opened = Fail, Closed = Fail }.Show();
        CreateBox("next", CreateCoinPrize(7)).Show();
        engine.Step(20);
        ClickPopup(clicks);
        if (clicks == 0) popup.Exit();
        Assert.Equal((false, false, 2), (popup.IsVisible, BaseGameState.IsCelebrationBlocked, engine.CountAndClearErrors()));
        engine.Step(60);
        Assert.True(popup.IsVisible);
    }

    [Fact]
    public void A_box_destroyed_with_its_scene_doesnt_delay_celebrations_in_the_next()
    {
        popup.Open(CreateBox("late", CreateCoinPrize(7)));
        popup.Object.Destroy();
        Assert.False(BaseGameState.IsCelebrationBlocked);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_box_can_be_closed_at_any_moment_and_its_prizes_are_still_counted(int clicks)
    {
        var prize = CreateCoinPrize(40);
        var initialCoins = engine.Player.GetCoinAmount();
        prize.Collect(updateCounter: false);
        CreateBox("left", prize, CreateDiamondPrize(1)).Show();
        engine.Step(20);
        ClickPopup(clicks);
        popup.Exit();
        Assert.False(popup.IsVisible);
        engine.Step(120);
        Assert.Equal(["left"], closedBoxes);
        Assert.Equal((initialCoins + 40).ToString(), GetDescendants(hub.coinCounter).OfType<Label>().Single().Text);
    }

    [Fact]
    public void Boxes_that_arrive_unasked_neither_interrupt_the_player_nor_delay_requested_ones()
    {
        hub.Popup<SettingsPopup>().Show();
        engine.Step(20);
        (CreateBox("guest", CreateCoinPrize(1)) with { WaitsForIdle = true }).Show();
        engine.Step(60);
        Assert.False(popup.IsVisible);
        CreateBox("asked for", CreateCoinPrize(2)).Show();
        engine.Step(20);
        ClickPopup(2);
        Assert.Equal("x2", ShownAmounts);
    }

    [Fact]
    public void Hasty_clicks_stop_at_the_prize_card_and_a_later_one_takes_it()
    {
        CreateBox("wild", CreateCoinPrize(5), CreateDiamondPrize(1)).Show();
        engine.Step(20);
        var lidButton = GetDescendants(popup.Screen).OfType<Button>().Single(static button => button.Name == "Lid");
        for (var i = 0; i < 6; i++)
        {
            if (lidButton.IsInteractive) lidButton.Clicked!();
            engine.Step(2);
        }
        Assert.Equal(("x5", false), (ShownAmounts, lidButton.IsInteractive));
        engine.Step(30);
        Assert.True(lidButton.IsInteractive);
    }

    [Fact]
    public void An_empty_box_can_be_closed()
    {
        CreateBox("empty").Show();
        engine.Step(20);
        ClickPopup();
        Assert.False(popup.IsVisible);
    }
}
