using Wendmoor.Art;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Storefront;

/// <summary>The shop, the starter pack, and the offers that are only available for a limited time.</summary>
sealed class Storefront : Feature
{
    readonly TimedOffersController offers = new();
    readonly StarterPack starterPack = new();

    HudButton? timedOfferButton, starterPackButton;

    static IAPController Store => IAPController.instance;

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
    [
        (DecisionPoint.iap_shop_sections_order, IAPShopConfig.InitializeSections),
        (DecisionPoint.iap_shop_bundles, IAPShopConfig.InitializeBundles),
        (DecisionPoint.iap_shop_coins, IAPShopConfig.InitializeCoinsPackages),
        (DecisionPoint.timed_config, TimedOffersDeltaConfig.Initialize),
    ];

    public override Scenes Scenes => Scenes.All;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        ShopCards.StartReading();
        ShopFront.Opener = (section, onExit) => hub.Popup<IAPShopUI>().Open(section, onExit);
        ShopFront.OpenCharityOffer = isValid => hub.Popup<BreastCancerUI>().Open(isValid);
        if (Store.IsInitialized()) ShowPlusButtons(); else Store.onIapInitialized += ShowPlusButtons;
        hub.Get<BackButtonController>()!.Overlays.Insert(0, new StoreWaitOverlay());
        Store.ProductBought += HandlePurchase;
        if (Store.LootBoxes is { } boxes) boxes.OnLootBoxUpdated += FillShelves;
        base.SetUpMainScreen(hub);
    }

    // The buttons for offers are only shown in the hospital, and not in the maternity ward.
    public override void SetUpMainScreen(HospitalUIController hub)
    {
        starterPackButton = hub.MainScreen.AddButton(HudPlace.Right, "Starter pack", Theme.Orange, Icons.Gift, "PACK/BUTTON", () => OpenOffers(hub)).AddForSaleIcon();
        timedOfferButton = hub.MainScreen.AddButton(HudPlace.Right, "Offers", Theme.Red, ShopIcons.Purse, "OFFER/BUTTON", () => OpenOffers(hub)).AddForSaleIcon();
        starterPack.Changed += RefreshOffers;
        offers.onTimedOffersUpdated += RefreshOffers;
        NotificationCenter.Instance.MailBoxClosed.Notification += ShowStarterPackOnce;
        UpdateOfferButtons();
    }

    /// <summary>
    /// Ignores the back key while the game waits for the store. Otherwise, the key would close the screen on which the player is buying
    /// something.
    /// </summary>
    sealed class StoreWaitOverlay : IBackKeyOverlay
    {
        public bool IsActive => IAPFade.IsVisible;
        public void BackButtonClicked() { }
    }

    /// <summary>
    /// Shows the plus signs beside the player's coins, diamonds and positive energy. They are hidden until the prices are known, because the shop
    /// can't open before that.
    /// </summary>
    static void ShowPlusButtons()
    {
        if (UIController.Current is not { } hub) return;
        hub.ButtonBuyCoins = static () => OpenFromMainScreen(IAPShopSection.sectionCoins);
        hub.ButtonBuyDiamonds = static () => OpenFromMainScreen(IAPShopSection.sectionDiamonds);
        hub.ButtonBuyBundle = static () =>
        {
            OpenFromMainScreen(new IAPShopData().FirstSectionWithPacks);
            // Positive energy isn't sold until the player can earn it. Players who look for it here are told where it comes from.
            if (!PurchaseDelivery.CanAddPositiveEnergy) BaseGameState.Display.ShowMessage(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
        };
    }

    public override void LeaveScene()
    {
        ShopFront.Opener = null;
        ShopFront.OpenCharityOffer = null;
        Store.onIapInitialized -= ShowPlusButtons;
        Store.ProductBought -= HandlePurchase;
        NotificationCenter.Instance.MailBoxClosed.Notification -= ShowStarterPackOnce;
    }

    static void OpenFromMainScreen(IAPShopSection section)
    {
        // Players who are sent to the shop because they lack diamonds or resources are reported differently from those who tap a plus sign.
        var (funnel, name, step) = AnalyticsController.currentIAPFunnel != CurrentIAPFunnel.MissingDiamonds
            ? (CurrentIAPFunnel.PopUp, AnalyticsFunnel.IAPPopUp, 0)
            : UIController.Current?.FindPopup<BuyResourcesPopUp>() is { IsVisible: true }
            ? (CurrentIAPFunnel.MissingResources, AnalyticsFunnel.IAPMissingResources, 1)
            : (CurrentIAPFunnel.MissingDiamonds, AnalyticsFunnel.IAPMissingDiamonds, 0);
        ShopFront.Open(section);
        AnalyticsController.currentIAPFunnel = funnel;
        AnalyticsController.instance.ReportFunnel(name.ToString(), step, "OpenIAPPopUp");
    }

    public override void ReadAfterRooms(LoadContext context)
    {
        Routines.StopTagged(this);
        RunUntilSceneEnds(UpdateOffers(), realTime: true);
        RunUntilSceneEnds(ShowDueOffer(), realTime: true);
        // Filling the shelves takes much longer the first time, so this is done while the loading screen is still visible.
        if (context.IsFullLoad) FillShelves();
    }

    /// <summary>Fills the shop's shelves. This is repeated when the loot box on sale changes, because the player may have the shop open.</summary>
    static void FillShelves() => UIController.Current?.Popup<IAPShopUI>().RefreshData();

    /// <summary>Delivers anything that was paid for but not delivered before the game ended, and then keeps the offers up to date.</summary>
    IEnumerator<float> UpdateOffers()
    {
        while (!SaveLoadManager.timeEmulated) yield return Routines.NextFrame;
        _ = Store.Initialize();
        OfferPictures.Fetch();
        offers.FetchTimedOffers();
        FetchOfferButtonPicture();
        for (var second = 0; ; second++)
        {
            RefreshOnNewDay();
            if (second % 60 == 2) starterPack.CheckForStarterPack();
            if (second % 60 == 59 && Store.NeedsRetry) _ = Store.Initialize();
            offers.RemoveExpired();
            UpdateOfferTime();
            yield return Routines.Seconds(1);
        }
    }

    DateTime lastCheckedDay;

    /// <summary>Updates packs and offers if a new day begins while the game is running.</summary>
    void RefreshOnNewDay()
    {
        var today = Engine.Current.Clock.Now.UtcDateTime.Date;
        if (today == lastCheckedDay) return;
        var isFirstCheck = lastCheckedDay == default;
        lastCheckedDay = today;
        if (isFirstCheck) return;
        foreach (var (point, handler) in RemoteSettings) DecisionPointCalss.RequestConfig(point, handler);
        Routines.RunAfter(MaxResponseSeconds, () =>
        {
            OfferPictures.Fetch();
            offers.FetchTimedOffers();
        });
        Routines.RunAfter(2 * MaxResponseSeconds,
            static () => { if (UIController.Current?.FindPopup<IAPShopUI>() is { IsVisible: true } shop) shop.RefreshData(); });
    }

    const float MaxResponseSeconds = 1;

    // Offers --------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// The pages of the screen with offers. The starter pack comes first. While it is for sale, its button replaces the button for the other
    /// offers, so they have to be on the same screen.
    /// </summary>
    TimedOffersScreenUI.Page[] Pages =>
    [
        .. starterPack.Message is { } pack ? [new(pack)] : Array.Empty<TimedOffersScreenUI.Page>(),
        .. offers.timedOffers.Select(static offer => new TimedOffersScreenUI.Page(offer.Message, offer.timedOfferEndDate)),
    ];

    void OpenOffers(HospitalUIController hub, ImageMessage? firstMessage = null) =>
        hub.Popup<TimedOffersScreenUI>().Open(Pages, Math.Max(0, Array.FindIndex(Pages, page => page.Message == firstMessage)));

    const string StarterPackShownKey = "starter_pack_shown";

    const float DelayAfterMailbox = 2;

    void ShowStarterPackOnce(BaseNotificationEventArgs _)
    {
        if (TutorialStatus.IsTutorialAvailable && !Preferences.Has(StarterPackShownKey))
            Routines.RunAfter(DelayAfterMailbox, () => RunUntilSceneEnds(HospitalUIController.OpenWhenIdle(Open), realTime: true), tag: this, realTime: true);

        void Open(HospitalUIController hub)
        {
            if (starterPack.Message is null || Preferences.Has(StarterPackShownKey)) return;
            Preferences.SetInt(StarterPackShownKey, 1);
            OpenOffers(hub);
        }
    }

    /// <summary>Shows at most one offer each time the hospital is loaded. None appears if the game runs without the tutorial, as in many tests.</summary>
    IEnumerator<float> ShowDueOffer()
    {
        while (!SaveLoadManager.timeEmulated) yield return Routines.NextFrame;
        // If the player's level is too low, no offer appears until the hospital is loaded again. An offer right after a level-up would interrupt
        // the presentation of what the new level unlocks.
        if (!HasRequiredLevelForOffers) yield break;
        while (!TutorialStatus.IsTutorialAvailable || !offers.IsOfferDue) yield return Routines.Seconds(1);
        RunUntilSceneEnds(HospitalUIController.OpenWhenIdle(hub => { if (offers.TakeNextDueOffer() is { } offer) OpenOffers(hub, offer.Message); }),
            realTime: true);
    }

    static bool HasRequiredLevelForOffers => Game.Instance.gameState().GetHospitalLevel() >= TimedOffersController.FirstLevel;

    /// <summary>Replaces the icon on the button for offers if the remote settings name another picture.</summary>
    void FetchOfferButtonPicture()
    {
        if (!timedOfferButton.IsAlive() || timedOfferButton.Find("Picture") is not null
            || TimedOffersDeltaConfig.timedOfferUIBadge is TimedOffersDeltaConfig.DefaultBadge) return;
        DecisionPointCalss.RequestImageMessage(TimedOffersDeltaConfig.timedOfferUIBadge, message =>
        {
            if (message is null || !timedOfferButton.IsAlive()) return;
            timedOfferButton.Icon = null;
            new Picture("Picture", timedOfferButton, message.Picture!).Fill(9, 4, 9, 14);
        });
    }

    void HandlePurchase(string product)
    {
        offers.OnIAPSuccessBought(product);
        starterPack.CheckForStarterPack();
        if (UIController.Current?.FindPopup<IAPShopUI>() is { IsVisible: true } shop) shop.RefreshData();
        if (IAPController.IsSoldOut(product) && UIController.Current?.FindPopup<BreastCancerUI>() is { IsVisible: true } charity) charity.Exit();
    }

    void RefreshOffers()
    {
        UpdateOfferButtons();
        UIController.Current?.FindPopup<TimedOffersScreenUI>()?.Refresh(Pages);
    }

    void UpdateOfferButtons()
    {
        if (!starterPackButton.IsAlive() || !timedOfferButton.IsAlive()) return;
        starterPackButton.IsUnlocked = starterPack.Message is not null;
        timedOfferButton.IsUnlocked = starterPack.Message is null && offers.timedOffers.Count > 0 && HasRequiredLevelForOffers;
    }

    void UpdateOfferTime()
    {
        UpdateOfferButtons();
        if (timedOfferButton.IsAlive() && offers.timedOffers is [var first, ..])
            timedOfferButton.TimeLeft = UIController.GetFormattedShortTime(first.SecondsLeft).Trim();
    }

    // Trying it out -------------------------------------------------------------------------------------------------------

    public override void AddPlayCommands(PlayVocabulary plays)
    {
        plays.AddCommand("purse", static line => LocalStore.AddMoney(line.ReadInt("an amount of play money")));
        plays.AddCommand("buy", static line =>
        {
            var product = line.ReadWord("a product, such as coins4");
            var localStore = LocalStore;
            if (!Store.HasContents(product)) throw new PlayFailure($"\"{product}\" isn't for sale");
            // Players can't buy anything while the game waits for the store. The same applies to automated plays if they simulate slow answers.
            if (IAPFade.IsVisible && Engine.Current.DelaySimulator.HasRandomDelays) throw new PlayFailure("the store is being asked");
            localStore.AddMoney(localStore.GetPrice(product));
            TillPopUp.ConfirmNextPurchase();
            if (IAPController.lootBoxIDS.Contains(product)) Store.LootBoxes!.StartPurchase(product); else Store.BuyProductID(product);
        });
    }

    static PlayMoneyStore LocalStore => OutsideServices.Current.Store.Implementation is PlayMoneyStore store && Store.IsInitialized() ? store
        : throw new PlayFailure("the store isn't open yet");

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("shop", hub => OpenSampleShop(hub, IAPShopSection.Default)),
        ("shop-coins", hub => OpenSampleShop(hub, IAPShopSection.sectionCoins)),
        ("till", static _ => RunWhenStoreReady(static () => Store.BuyProductID("specialpack_1"))),
        ("till-poor", static _ => RunWhenStoreReady(static () => Store.BuyProductID("diamonds4"))),
        ("pack", static hub => new BundleOfferCard(
            new(IAPShopBundleID.bundleSuperBundle4, orderInFeaturesSection: -1, orderInSpecialOffersSection: 1, costInDiamonds: 95),
            IAPShopSection.sectionSpecialOffers, offerOrder: 1, sectionOrder: 1).Buy()),
        ("pack-of-coins", static hub => hub.Popup<CoinPurchaseConfirmationUI>()
            .Open(IAPShopCoinPackageID.packOfCoins3, reward: 1200, diamondCost: 20, static () => { })),
        ("pack-for-diamonds", static hub => hub.Popup<BuyBundlePopUp>().Open(BundleManager.GetPackage("super_bundle_4")!, "Box(premiumBox)", static _ => { })),
        ("charity", static hub => RunWhenStoreReady(() => hub.Popup<BreastCancerUI>().Open(static () => true))),
        ("offer", static hub => ShowOffer(hub, "timed_basket")),
        ("offer-two", static hub => ShowOffer(hub, "timed_month_end")),
        ("message", static hub => hub.Popup<ImageMessagePopUp>().Open(new("Hoard(diamond2)", "TITLE_REWARD", "REWARD_DES", ["reward"],
            new Dictionary<string, object?> { ["rewardCampaign"] = "a sample", ["hardCurrency"] = 5, ["softCurrency"] = 200 }))),
        ("starter-pack", static hub => ShowOffer(hub, nameof(DecisionPoint.starter_pack))),
    ];

    /// <summary>Opens the shop as it looks once the playground is open.</summary>
    void OpenSampleShop(BaseUIController hub, IAPShopSection section)
    {
        GameState.Get().canSpawnKids = true;
        foreach (var (point, handler) in RemoteSettings) DecisionPointCalss.RequestConfig(point, handler);
        Routines.RunAfter(0.2f, OfferPictures.Fetch);
        Routines.RunAfter(0.4f, () => RunWhenStoreReady(() => hub.Popup<IAPShopUI>().Open(section, onExit: null)));
    }

    static void ShowOffer(BaseUIController hub, string point) => RunWhenStoreReady(() => DecisionPointCalss.RequestImageMessage(point, message =>
    {
        var page = new TimedOffersScreenUI.Page(message!, point.StartsWith("timed", StringComparison.Ordinal) ? (int)ServerTime.getTime() + 185_000 : null);
        hub.Popup<TimedOffersScreenUI>().Open(page.EndTime is null ? [page] : [page, page, page]);
    }));

    static void RunWhenStoreReady(Action show)
    {
        if (Store.IsInitialized())
        {
            show();
            return;
        }
        void HandleInitialized()
        {
            Store.onIapInitialized -= HandleInitialized;
            show();
        }
        Store.onIapInitialized += HandleInitialized;
        _ = Store.Initialize();
    }
}
