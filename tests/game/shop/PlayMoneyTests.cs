using Wendmoor.Boxes;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;
using Wendmoor.Storefront;

namespace Wendmoor.Tests.Shop;

/// <summary>Tests of the shop, especially of purchases with play money.</summary>
public sealed class PlayMoneyTests : IDisposable
{
    readonly TestEngine game = new(level: 6);
    readonly PlayMoneyStore store = new();

    public PlayMoneyTests()
    {
        OutsideServices.Current.Store.Implementation = store;
        UIController.CreateHospitalUI();
        CognitoEntry.SaveID = "me";
        _ = IAPController.instance.Initialize();
        game.Step(5);
    }

    public void Dispose() => game.Dispose();

    void StoreReceipts()
    {
        var record = new Save { ID = "me" };
        AllFeatures.WriteDataChangedByVisits(record);
        Assert.Single(record.Receipts);
        Assert.True(TaskRunner.WaitFor(SaveSynchronizer.Instance.StoreOnDevice(record)));
        game.Step(10);
    }

    void WaitUntil(Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() => { game.Step(); return condition(); }, 5000));

    int UnconfirmedPaymentCount => store.GetUnconfirmedPayments("me").Result.Count;
    decimal Balance => store.GetPurchasePrompt("coins1").Result!.Balance;

    void BuyProduct(string product, bool pays = true)
    {
        IAPController.instance.BuyProductID(product);
        game.Step(60);
        if (UIController.get.FindPopup<TillPopUp>() is not { IsVisible: true }) return;
        var button = Engine.Current.Ui.Find("TillPopUp/Pay") is { } pay && pays ? pay : Engine.Current.Ui.Find("TillPopUp/Leave");
        ((Platform.Ui.Button)button!).Click();
        game.Step(60);
    }

    [Fact]
    public void Goods_are_delivered_once_and_the_till_keeps_the_payment_until_they_are_saved()
    {
        store.AddMoney(100);
        var diamonds = game.Player.GetDiamondAmount();
        BuyProduct("diamonds1", pays: false);
        Assert.Equal((diamonds, 105m, 0), (game.Player.GetDiamondAmount(), Balance, UnconfirmedPaymentCount));

        BuyProduct("diamonds1");
        Assert.Equal((diamonds + 75, 95m, 1), (game.Player.GetDiamondAmount(), Balance, UnconfirmedPaymentCount));
        Assert.False(IAPController.isPauseBlocked);
        // Until the game has been saved, the store keeps reporting the payment. The diamonds are only delivered again if they have been lost, for
        // example because an older save was loaded.
        _ = IAPController.instance.Initialize();
        game.Step(10);
        Assert.Equal(diamonds + 75, game.Player.GetDiamondAmount());
        AllFeatures.Read(new LoadContext(new Save { Level = 6 }, new HospitalTimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0)));
        game.Player.SetDiamondAmount(diamonds);
        _ = IAPController.instance.Initialize();
        game.Step(10);
        Assert.Equal((diamonds + 75, 1), (game.Player.GetDiamondAmount(), UnconfirmedPaymentCount));

        StoreReceipts();
        WaitUntil(() => UnconfirmedPaymentCount == 0);
        Assert.Equal(95m, Balance);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Bought_diamonds_fly_to_the_counter_in_the_shop(bool continuesShopping)
    {
        var services = new SceneObject("Services");
        services.Add(new HospitalReferenceHolder { giftSystem = services.Add<GiftSystem>() });
        services.Add<ReferenceHolder>();
        store.AddMoney(100);
        game.Player.SetDiamondAmount(69);
        game.Step(30);
        ShopFront.Open();
        game.Step(30);
        var ui = Engine.Current.Ui;
        var amount = (Platform.Ui.Label)ui.Find("IAPShopUI/Diamonds/Value")!;
        Assert.Equal("69", amount.Text);

        IAPController.instance.BuyProductID("diamonds1");
        game.Step(30);
        ((Platform.Ui.Button)ui.Find("TillPopUp/Pay")!).Click();
        WaitUntil(() => ui.Toasts.Find("Gift") is not null);
        // The till then opens while the diamonds are still flying.
        if (continuesShopping) IAPController.instance.BuyProductID("diamonds1");
        var icon = (Platform.Ui.Element)ui.Toasts.Find("Gift")!;
        var arrival = icon.Offset;
        for (; !icon.IsDestroyed; arrival = icon.Offset) StepAndDraw();
        Assert.True(ui.Find("IAPShopUI/Diamonds")!.Area.Contains(arrival), $"The diamonds fly to {arrival}.");
        for (var i = 0; i < 60; i++) StepAndDraw();
        Assert.Equal("144", amount.Text);

        void StepAndDraw()
        {
            game.Step();
            Engine.Current.BeginDraw(Engine.StepSeconds);
        }
    }

    [Fact]
    public void Refused_purchases_take_no_money_from_the_purse()
    {
        BuyProduct("diamonds6");
        BuyProduct("box_1");
        BuyProduct("a_pony");
        OutsideServices.Current.Store.State = ServiceState.Failing;
        BuyProduct("specialpack_1");
        OutsideServices.Current.Store.State = ServiceState.Online;
        game.Step(10);
        Assert.Equal((5m, 0, false), (Balance, UnconfirmedPaymentCount, IAPController.isPauseBlocked));
        Assert.Equal(0, game.Player.GetIAPPurchasesCount());
    }

    [Theory]
    [InlineData(150)]
    [InlineData(300)]
    [InlineData(590)]
    public void The_card_of_a_large_pack_says_how_many_more_items_it_has_and_the_till_shows_them_all(float width)
    {
        const string packId = "bundlepack_4";
        var contents = IAPController.instance.GetContents(packId).Select(static part => Texts.FormatNumber(part.Reward.GetGiftAmount())).ToArray();
        var cardData = new GoodsCardData("", "", Storefront.PaymentMethod.PlayMoney, "", Contents: [.. contents.Select(static text => ("coin", text))]);
        var card = new GoodsCard("Card", Engine.Current.Ui.Hud, cardData, GoodsCard.CardColours.Rose, width, static () => { });
        var shownItemCount = card.Children.Count(static child => child.Name.StartsWith("Thing"));
        Assert.Equal((true, $"+ {contents.Length - shownItemCount}"), (shownItemCount > 0, ((Platform.Ui.Label)card.Find("More/Rest")!).Text));

        IAPController.instance.BuyProductID(packId);
        game.Step(60);
        Assert.Equal(contents, Engine.Current.Ui.Find("TillPopUp/Goods")!.Children.Select(static tile => ((PictureTile)tile).Caption.Text));
    }

    [Fact]
    public void A_lost_answer_costs_neither_money_nor_the_promised_box()
    {
        store.AddMoney(100);
        var lootBoxManager = new LootBoxManager();
        IAPController.instance.LootBoxes = lootBoxManager;
        lootBoxManager.HandleDeltaResponse(TaskRunner.WaitFor(new LocalDecisions().Fetch("loot_box_config", new Dictionary<string, object?>())));
        var boxProductId = lootBoxManager.data!.iap;
        lootBoxManager.StartPurchase(boxProductId);
        game.Step(60);
        OutsideServices.Current.Store.State = ServiceState.Mute;
        ClickButton("TillPopUp/Pay");
        WaitUntil(static () => IAPController.instance.NeedsRetry);
        Assert.Equal((0, 1), (game.Player.GetIAPPurchasesCount(), UnconfirmedPaymentCount));
        lootBoxManager.StartPurchase(boxProductId);
        game.Step(60);
        Assert.False(UIController.get.Popup<TillPopUp>().IsVisible);

        OutsideServices.Current.Store.State = ServiceState.Online;
        lootBoxManager.StartPurchase(boxProductId);
        WaitUntil(static () => !IAPController.instance.NeedsRetry);
        Assert.Equal(1, game.Player.GetIAPPurchasesCount());
        game.Step(90);
        UIController.get.Popup<UnboxingPoUpController>().Exit();
        // A box that the player decides not to buy doesn't prevent the next purchase.
        for (var i = 0; i < 2; i++)
        {
            lootBoxManager.StartPurchase(boxProductId);
            game.Step(60);
            ClickButton("TillPopUp/Leave");
        }
        Assert.Equal(1, UnconfirmedPaymentCount);
    }

    [Fact]
    public async Task A_box_waits_with_the_till_until_somebody_can_open_it()
    {
        store.AddMoney(100);
        await store.Buy("box_1", "me");
        foreach (var expectedPurchases in (int[])[0, 1])
        {
            TaskRunner.WaitFor(IAPController.instance.Initialize());
            game.Step(10);
            Assert.Equal((expectedPurchases, 1), (game.Player.GetIAPPurchasesCount(), UnconfirmedPaymentCount));
            IAPController.instance.LootBoxes = new LootBoxManager();
        }
    }

    [Fact]
    public void A_purchase_waits_for_its_buyer_if_another_hospital_has_been_opened()
    {
        store.AddMoney(100);
        IAPController.instance.BuyProductID("diamonds1");
        game.Step(60);
        OutsideServices.Current.Store.State = ServiceState.Slow;
        ((Platform.Ui.Button)Engine.Current.Ui.Find("TillPopUp/Pay")!).Click();
        CognitoEntry.SaveID = "somebody else";
        WaitUntil(() => UnconfirmedPaymentCount == 1);
        game.Step(300);
        Assert.Equal((0, 1), (game.Player.GetIAPPurchasesCount(), UnconfirmedPaymentCount));
    }

    [Theory]
    [InlineData("valentines_1", 11.5)]
    [InlineData("easter_1", 14)]
    [InlineData("Labor_Day_Special_Offer", 19)]
    [InlineData("diamonds3_20off", 26.4)]
    public void A_seasons_pack_cannot_be_bought_a_fourth_time(string product, double price)
    {
        store.AddMoney(200);
        for (var i = 0; i < 4; i++) BuyProduct(product);
        var player = game.Player;
        Assert.Equal((205m - 3 * (decimal)price, 3, 3),
            (Balance, player.GetIAPPurchasesCount(), player.IAPValentineCount + player.IAPEasterCount + player.IAPLabourDayCount + player.IAPCancerDayCount));
    }

    [Fact]
    public void A_late_delivery_of_the_last_allowed_pack_stops_the_next_purchase()
    {
        const string packId = "easter_1";
        store.AddMoney(200);
        for (var i = 0; i < 2; i++) BuyProduct(packId);
        IAPController.instance.BuyProductID(packId);
        game.Step(60);
        OutsideServices.Current.Store.State = ServiceState.Mute;
        ClickButton("TillPopUp/Pay");
        WaitUntil(static () => IAPController.instance.NeedsRetry);
        OutsideServices.Current.Store.State = ServiceState.Online;
        IAPController.instance.BuyProductID(packId);
        game.Step(60);
        _ = IAPController.instance.Initialize();
        game.Step(10);
        ClickButton("TillPopUp/Pay");
        Assert.Equal((3, 3), (game.Player.GetIAPPurchasesCount(), UnconfirmedPaymentCount));
    }

    [Fact]
    public void The_offer_on_the_screen_stays_when_another_ends()
    {
        TimedOffersScreenUI.Page[] pages = [.. new[] { "COINS", "DIAMONDS", "POSITIVE_ENERGY" }
            .Select(static name => new TimedOffersScreenUI.Page(new("Box(pinkBox)", name, name, [], new Dictionary<string, object?>())))];
        var screen = UIController.get.Popup<TimedOffersScreenUI>();
        screen.Open(pages, pageId: 2);
        game.Step(30);
        ClickButton("TimedOffersScreenUI/Previous");
        screen.Refresh(pages[1..]);
        Assert.Equal(Texts.Get("DIAMONDS"), ((Platform.Ui.Label)Engine.Current.Ui.Find("TimedOffersScreenUI/Text")!).Text);
        screen.Refresh(pages[2..]);
        Assert.Equal(Texts.Get("POSITIVE_ENERGY"), ((Platform.Ui.Label)Engine.Current.Ui.Find("TimedOffersScreenUI/Text")!).Text);
    }

    void ClickButton(string button)
    {
        ((Platform.Ui.Button)Engine.Current.Ui.Find(button)!).Click();
        game.Step(60);
    }

    [Fact]
    public void Neither_Escape_nor_a_new_level_closes_the_shop_while_the_till_counts()
    {
        ShopFront.Open();
        game.Step(30);
        var shop = UIController.get.Popup<IAPShopUI>();
        var backButtonController = UIController.get.Get<BackButtonController>()!;
        IAPFade.Show();
        backButtonController.HandleBackButton();
        Assert.Equal((true, true), (shop.IsVisible, BaseGameState.IsCelebrationBlocked));
        IAPFade.Hide();
        backButtonController.HandleBackButton();
        Assert.Equal((false, false), (shop.IsVisible, BaseGameState.IsCelebrationBlocked));
    }

    [Fact]
    public void Players_short_of_diamonds_are_sent_to_the_shop_and_return_afterwards()
    {
        game.Player.SetDiamondAmount(0);
        var missingResourcesPopup = UIController.get.Popup<BuyResourcesPopUp>();
        missingResourcesPopup.Open(missingAmount: 100, onBought: null, onResigned: null, BuyResourcesPopUp.missingResourceType.coin);
        game.Step(60);
        ClickButton("BuyResourcesPopUp/Buy");
        Assert.Equal((true, true), (missingResourcesPopup.IsHidden(), UIController.get.Popup<IAPShopUI>().IsVisible));
        ClickButton("IAPShopUI/Close");
        Assert.Equal((false, true), (missingResourcesPopup.IsHidden(), missingResourcesPopup.IsVisible));
        // Keyboard navigation is confined to this popup again.
        Assert.Equal(missingResourcesPopup.Screen, Engine.Current.Ui.Focus.Scope);
    }

    [Theory]
    [InlineData(45, 0, 500)]
    [InlineData(44, 44, 0)]
    public void A_pack_for_diamonds_must_be_confirmed_before_it_is_paid_for(int diamonds, int diamondsLeft, int coins)
    {
        game.Player.hospitalLevel = 12;
        game.Player.canSpawnKids = true;
        game.Player.SetDiamondAmount(diamonds);
        var initialCoins = game.Player.GetCoinAmount();
        new BundleOfferCard(new(IAPShopBundleID.bundleSpecialPack, orderInFeaturesSection: 1, orderInSpecialOffersSection: -1, costInDiamonds: 45),
            IAPShopSection.sectionFeatures, offerOrder: 1, sectionOrder: 1).Buy();
        game.Step(60);
        Assert.Equal((diamonds, 2), (game.Player.GetDiamondAmount(), Engine.Current.Ui.Find("BundlePurchaseConfirmationUI/Contents")!.Children.Count));
        ClickButton("BundlePurchaseConfirmationUI/Buy");
        Assert.Equal((diamondsLeft, initialCoins + coins), (game.Player.GetDiamondAmount(), game.Player.GetCoinAmount()));
        Assert.Equal(diamonds == 44, UIController.get.Popup<IAPShopUI>().IsVisible);
    }

    [Theory]
    [InlineData(IAPShopCoinPackageID.packOfCoins2, 1)]
    [InlineData(IAPShopCoinPackageID.packOfCoins4, 0)]
    public void The_first_three_packs_of_coins_show_a_picture_and_each_is_bought_with_one_press(IAPShopCoinPackageID pack, int pictures)
    {
        var popup = UIController.get.Popup<CoinPurchaseConfirmationUI>();
        var purchaseCount = 0;
        popup.Open(pack, reward: 500, diamondCost: 9, () => purchaseCount++);
        game.Step(60);
        Assert.Equal(pictures, Engine.Current.Ui.Find("CoinPurchaseConfirmationUI/Contents")!.Children.Count);
        ClickButton("CoinPurchaseConfirmationUI/Buy");
        Assert.Equal((1, false), (purchaseCount, popup.IsVisible));
    }

    [Fact]
    public async Task The_purse_fills_by_itself_and_keeps_what_it_has()
    {
        var clock = new TestClock();
        using var engine = new Engine(clock);
        var store = new PlayMoneyStore();
        Assert.Equal(5, (await store.GetPurchasePrompt("coins1"))!.Balance);
        clock.Now += TimeSpan.FromDays(22);
        Assert.Equal(20, (await store.GetPurchasePrompt("coins1"))!.Balance);
        // The clock is set back by two weeks. The player doesn't get the money for these weeks again.
        clock.Now -= TimeSpan.FromDays(14);
        Assert.Equal((20, clock.Now.AddDays(20)), ((await store.GetPurchasePrompt("coins1"))!.Balance, (await store.GetPurchasePrompt("coins1"))!.NextMoneyTime));
        clock.Now += TimeSpan.FromDays(20);
        Assert.Equal(25, (await store.GetPurchasePrompt("coins1"))!.Balance);
        // The player corrects a clock that was ten years behind.
        clock.Now = clock.Now.AddYears(10);
        Assert.Equal(75, (await store.GetPurchasePrompt("coins1"))!.Balance);
        // If the clock's battery is dead, the clock may be this far behind whenever the computer starts.
        clock.Now = clock.Now.AddYears(-20);
        Assert.Equal(75, (await store.GetPurchasePrompt("coins1"))!.Balance);
        clock.Now = clock.Now.AddYears(20);
        Assert.Equal(75, (await store.GetPurchasePrompt("coins1"))!.Balance);
    }

    [Theory]
    [InlineData("{\"Purse\":55.0")]
    [InlineData("{\"Purse\":55.0}")]
    [InlineData("null")]
    public async Task An_unreadable_purse_is_replaced_by_a_new_one(string text)
    {
        Preferences.SetString("PlayMoneyTill", text);
        Preferences.Flush();
        var store = new PlayMoneyStore();
        store.AddMoney(20);
        await store.Buy("coins1", "me");
        Assert.Equal(15, (await store.GetPurchasePrompt("coins1"))!.Balance);
    }

    [Fact]
    public void Everything_for_sale_has_contents_a_price_and_a_name()
    {
        string[] products = [.. IAPController.coinProductIDs, .. IAPController.diamondProductIDs, .. IAPController.promoCoinProductIDs,
            .. IAPController.promoDiamondProductIDs, .. IAPController.specialPacksIDs];
        foreach (var product in products)
        {
            Assert.NotEmpty(IAPController.instance.GetContents(product));
            var isForDiamonds = BundleManager.GetPackage(product) is { } package && package.IsForDiamonds();
            Assert.Equal(isForDiamonds, IAPController.instance.FindProduct(product) is null);
            Assert.True(Texts.Has(IAPController.instance.FindProduct(product)?.Title ?? BundleManager.GetPackage(product)!.GetPackageName()), product);
        }
        Assert.Equal(79, products.Length + IAPController.lootBoxIDS.Length);
        game.Player.hospitalLevel = 1;
        string[] someProducts = [.. IAPController.coinProductIDs, "coins6_50off", "diamonds5_65off"];
        Assert.Equal([180, 570, 1440, 3510, 7380, 23820, 23820, 1500],
            someProducts.Select(static product => IAPController.instance.GetContents(product)[0].Reward.GetGiftAmount()));
    }
}
