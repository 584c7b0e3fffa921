namespace Wendmoor.Boxes;

/// <summary>The loot box, which is sold for real money in the hospital and in the maternity ward.</summary>
sealed class LootBoxFeature : Feature
{
    readonly LootBoxManager lootBoxManager = new();
    HudButton? button;

    /// <summary>The message about the current box, or null if none has been fetched.</summary>
    ImageMessage? fetchedOfferMessage;

    static IAPController Store => IAPController.instance;

    public override Scenes Scenes => Scenes.All;

    public override void EnterScene(SceneObject scene)
    {
        Store.LootBoxes = lootBoxManager;
        lootBoxManager.OfferRequested += OpenOffer;
        lootBoxManager.OnLootBoxUpdated += OnBoxChanged;
        RunUntilSceneEnds(UpdateRegularly(), realTime: true);
    }

    public override void LeaveScene() => Store.LootBoxes = null;

    public override void SetUpMainScreen(BaseUIController hub)
    {
        button = hub.MainScreen.AddButton(HudPlace.Right, "Loot box", Theme.Violet, Art.Icons.Gift, "LOOT_BOX/BUTTON", () =>
        {
            const float Minute = 60;
            hub.MainScreen.EventButton?.HideFor(Minute);
            OpenOffer();
        });
        button.Icon = null;
        button.IsUnlocked = false;
        new Picture("Box", button).Fill(9, 4, 9, 14);
        button.AddForSaleIcon();
    }

    IEnumerator<float> UpdateRegularly()
    {
        while (true)
        {
            while (!AreaMapController.HomeMapLoaded) yield return Routines.Seconds(1);
            lootBoxManager.TryToCompletePurchase();
            lootBoxManager.CheckState();
            for (var second = 1; AreaMapController.HomeMapLoaded; second++)
            {
                UpdateButton();
                yield return Routines.Seconds(1);
                if (second % LootBoxManager.INTERVAL_DURATION_IN_SECONDS == 0 && lootBoxManager.IsCheckedRegularly) lootBoxManager.CheckState();
            }
        }
    }

    void UpdateButton()
    {
        if (!button.IsAlive()) return;
        button.IsUnlocked = BoxesAndChests.IsUnlocked && lootBoxManager.data is { visibleOnMainUI: true } box && Store.FindProduct(box.iap) is not null;
        if (lootBoxManager.data is { } offeredBox && button.Find("Box") is Picture picture) picture.Model = offeredBox.Picture;
    }

    /// <summary>
    /// Called when a different box is for sale, or when none is for sale any longer. If the player is looking at the previous box, the popup is
    /// updated or closed.
    /// </summary>
    void OnBoxChanged()
    {
        fetchedOfferMessage = null;
        UpdateButton();
        if (UIController.Current?.FindPopup<BuyLootBoxPopup>() is not { IsVisible: true } openPopup) return;
        if (lootBoxManager.data is null) openPopup.Exit(); else FetchOffer(openPopup.Fill);
    }

    void OpenOffer()
    {
        if (UIController.Current is not { Preloader: { IsOpen: false } preloader } hub) return;
        var session = PlayerSession.ForCurrentHospital;
        var isPlayerWaiting = false;
        preloader.Open(PreloadViewMode.DeltaDnaPopup);
        // Don't open the offer if the player has cancelled the waiting screen or left the hospital in the meantime.
        FetchOffer((box, textKey, price, buy) => { if (isPlayerWaiting) hub.Popup<BuyLootBoxPopup>().Open(box, textKey, price, buy); },
            () => isPlayerWaiting = preloader.Exit() && !session.IsOver);
    }

    /// <summary>
    /// Fetches the message about the box from the decision service, unless it is already known, and then shows the box. If there is no answer,
    /// the box is sold without a message.
    /// </summary>
    /// <param name="onAnswered">Called before the box is shown, even if there is nothing to show.</param>
    void FetchOffer(Action<LootBoxData, string, string, Action> show, Action? onAnswered = null)
    {
        if (fetchedOfferMessage is not null) Show();
        else
            DecisionPointCalss.RequestImageMessage("loot_box_open", message =>
            {
                fetchedOfferMessage = message;
                Show();
            });

        void Show()
        {
            onAnswered?.Invoke();
            if (lootBoxManager.data is { } box && Store.GetPrizeByProductID(box.iap) is { } price) show(box, fetchedOfferMessage?.Text ?? "", price, () => lootBoxManager.StartPurchase(box.iap));
        }
    }

    // For developers ------------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
        [("loot-box", static hub => hub.Popup<BuyLootBoxPopup>().Open(sampleBox, "OFFER/BLUE_BOX", IAPController.FormatMoney(10), static () => { }))];

    static readonly LootBoxData sampleBox = new()
    {
        iap = "box_1", box = Box.blue, tag = "BLUE_DUCK", minHearts = 60, maxHearts = 90, heartsChance = 100, minCoins = 200, maxCoins = 600, coinsChance = 100,
        standardBooster = StandardBooster.RANDOM, standardBoosterMinAmount = 1, standardBoosterMaxAmount = 1, standardBoosterChance = 50,
        premiumBooster = PremiumBoosetr.RANDOM,
        premiumBoosterMinAmount = 1, premiumBoosterMaxAmount = 1, premiumBoosterChance = 9, minTankTools = 1, maxTankTools = 2, tankToolsChance = 50,
        minStorageTools = 1, maxStorageTools = 2, storageToolsChance = 50,
    };
}
