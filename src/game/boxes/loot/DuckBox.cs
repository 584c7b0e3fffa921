namespace Wendmoor.Boxes;

/// <summary>The box with a duck on it, which both houses sell for money: its button, and what a tap on that or on its card in the shop shows.</summary>
sealed class DuckBox : Feature
{
    readonly LootBoxManager boxes = new();
    HudButton? button;

    /// <summary>What is said about the box of today.</summary>
    ImageMessage? said;

    static IAPController Store => IAPController.instance;

    public override Scenes Scenes => Scenes.All;

    public override void Enter(SceneObject scene)
    {
        Store.LootBoxes = boxes;
        boxes.Offered += Offer;
        boxes.OnLootBoxUpdated += ShowChange;
        Run(Watch(), realTime: true);
    }

    public override void Leave() => Store.LootBoxes = null;

    public override void Show(BaseUIController hub)
    {
        button = hub.MainScreen.AddButton(HudPlace.Right, "Loot box", Theme.Violet, Art.Icons.Gift, "LOOT_BOX/BUTTON", () =>
        {
            const float Minute = 60;
            hub.MainScreen.EventButton?.StepAside(Minute);
            Offer();
        });
        (button.Icon, button.IsUnlocked) = (null, false);
        new Picture("Box", button).Fill(9, 4, 9, 14);
        button.ForSale();
    }

    IEnumerator<float> Watch()
    {
        while (true)
        {
            while (!AreaMapController.HomeMapLoaded) yield return Routines.RealSeconds(1);
            boxes.TryToCompletePurchase();
            boxes.CheckState();
            for (var second = 1; AreaMapController.HomeMapLoaded; second++)
            {
                ShowButton();
                yield return Routines.RealSeconds(1);
                if (second % LootBoxManager.INTERVAL_DURATION_IN_SECONDS == 0 && boxes.MayChange) boxes.CheckState();
            }
        }
    }

    /// <summary>It wears the box, and is there while that is for sale and has a price.</summary>
    void ShowButton()
    {
        if (!button.IsAlive()) return;
        button.IsUnlocked = TreasureBoxes.IsOpen && boxes.data is { visibleOnMainUI: true } box && Store.Product(box.iap) is not null;
        if (boxes.data is { } sold && button.Find("Box") is Picture picture) picture.Model = sold.Picture;
    }

    /// <summary>The player may just be looking at the one that was sold until now.</summary>
    void ShowChange()
    {
        said = null;
        ShowButton();
        if (UIController.Current?.KnownPopup<BuyLootBoxPopup>() is not { IsVisible: true } open) return;
        if (boxes.data is null) open.Exit(true); else Fetch(open.Fill);
    }

    void Offer()
    {
        if (UIController.Current is not { Preloader: { IsOpen: false } preloader } hub) return;
        var (stay, isAwaited) = (Stay.Here, false);
        preloader.Open(PreloadViewMode.DeltaDnaPopup);
        // Whoever has given up waiting, or is elsewhere, wants it no more.
        Fetch((box, words, price, buy) => { if (isAwaited) hub.Popup<BuyLootBoxPopup>().Open(box, words, price, buy); },
            () => isAwaited = preloader.Exit() && !stay.IsOver);
    }

    /// <summary>What is said about the box comes from outside; without an answer it is sold without words.</summary>
    /// <param name="answered">Called first, and also when there is nothing to show.</param>
    void Fetch(Action<LootBoxData, string, string, Action> show, Action? answered = null)
    {
        if (said is not null) Show();
        else
            DecisionPointCalss.RequestImageMessage("loot_box_open", message =>
            {
                said = message;
                Show();
            });

        void Show()
        {
            answered?.Invoke();
            if (boxes.data is { } box && Store.GetPrizeByProductID(box.iap) is { } price) show(box, said?.Text ?? "", price, () => boxes.Sell(box.iap));
        }
    }

    // Trying it -----------------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
        [("loot-box", static hub => hub.Popup<BuyLootBoxPopup>().Open(sampleBox, "OFFER/BLUE_BOX", IAPController.Money(10), static () => { }))];

    static readonly LootBoxData sampleBox = new()
    {
        iap = "box_1", box = Box.blue, tag = "BLUE_DUCK", minHearts = 60, maxHearts = 90, heartsChance = 100, minCoins = 200, maxCoins = 600, coinsChance = 100,
        standardBooster = StandardBooster.RANDOM, standardBoosterMinAmount = 1, standardBoosterMaxAmount = 1, standardBoosterChance = 50,
        premiumBooster = PremiumBoosetr.RANDOM,
        premiumBoosterMinAmount = 1, premiumBoosterMaxAmount = 1, premiumBoosterChance = 9, minTankTools = 1, maxTankTools = 2, tankToolsChance = 50,
        minStorageTools = 1, maxStorageTools = 2, storageToolsChance = 50,
    };
}
