namespace Wendmoor.Hospital;

/// <summary>Shows all boosters. Those that the player owns can be used; most others can be bought, which starts them at once.</summary>
sealed class BoosterMenuPopUpController : UIElement
{
    ScrollView scrollRect = null!;
    int[] shownStorage = [];

    public override UIElementType uiElementType => UIElementType.bosterMenu;

    protected override void Build()
    {
        var sheet = MakeFrame(640, 600, "BOOSTERS/TITLE");
        scrollRect = new ScrollView("List", sheet).Fill(14, 10, 14, 10);
        scrollRect.Content.Layout = Layout.Column(gap: 10, padding: new Insets(4, 4, 14, 8));
    }

    public override IEnumerator<float> Open(bool isFadeIn, bool preservesHovers, Action? whenDone = null) => base.Open(isFadeIn, preservesHovers, () =>
    {
        scrollRect.ScrollPosition = 0;
        Refresh();
        NotificationCenter.Instance.BoostersPopUpOpen.Invoke(new BaseNotificationEventArgs());
        BoosterManager.ReportFunnelStep(0, "PopUpOpen");
        whenDone?.Invoke();
    });

    void Refresh()
    {
        var manager = BoosterManager.Instance;
        shownStorage = [.. manager.boosterStorage];
        foreach (var old in scrollRect.Content.Children.ToArray()) old.Destroy();
        var boosters = GameData.Current.Boosters;
        var cards = boosters.PremiumIDs.Reverse().Concat(boosters.StandardIDs).Select(id => new BoosterPanelController(scrollRect.Content, id, this)).ToList();
        if (cards.Find(card => card.boosterID == manager.GetNewBoosterIndex()) is { } newCard) scrollRect.ScrollIntoView(newCard);
        manager.ClearIndicators();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // Players who need diamonds for a booster are sent to the shop, where some packs contain boosters. Wait until the shop has closed, so that all
        // of these boosters are marked as new.
        if (UIController.Current?.TopPopUp == this && !BoosterManager.Instance.boosterStorage.SequenceEqual(shownStorage)) Refresh();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        NotificationCenter.Instance.BoosterPopupClosed.Invoke(new BaseNotificationEventArgs());
        base.Exit(hidePopupWithShowMainUI);
    }
}

sealed class BoosterPanelController : Panel, IDiamondTransactionMaker
{
    const float Height = 104;

    readonly UIElement menu;
    Guid id = IDiamondTransactionMaker.NewID();

    public BoosterPanelController(Element list, int boosterID, UIElement menu) : base($"Booster {boosterID}", list)
    {
        this.boosterID = boosterID;
        this.menu = menu;
        var booster = GameData.Current.Boosters.boosters[boosterID];
        var manager = BoosterManager.Instance;
        var ownedAmount = manager.boosterStorage[boosterID];
        Style = booster.canBuy ? Theme.Tile : Theme.HighlightedTile;
        this.FillColumnWidth(Height);
        var well = new Panel("Well", this, Theme.PictureWell) { BlocksPointer = false }.Pin(Anchor.Left, 84, 84, 10);
        new Picture("Picture", well, booster.icon).Fill(4);
        if (ownedAmount > 0) new Badge("Owned", well) { Text = $"× {ownedAmount}", Offset = new(-8, 8) }.Active = true;
        // The description can be wider if there is no button beside it.
        var infoWidth = ownedAmount > 0 || booster.canBuy ? 296 : 440;
        new Label("Name", this, Theme.Heading) { Align = Align.Left }.WithTextKey(booster.shortInfo).Pin(Anchor.TopLeft, 290, 26, 108, 12);
        new Label("Info", this, Theme.SmallText) { Wraps = true, Align = Align.Left, IsTextAtTop = true }.WithTextKey(booster.info).Pin(Anchor.TopLeft, infoWidth, 58, 108, 40);
        if (ownedAmount > 0)
            new Button("Use", this, Theme.Green) { Clicked = UseBooster, HasMisclickProtection = true }.WithTextKey("BOOSTERS/USE").Pin(Anchor.Right, 150, 50, -14);
        else if (booster.canBuy)
            new Button("Buy", this) { Text = Texts.FormatNumber(booster.GetCurrentPrice()), Clicked = UseBooster }.SetCurrency(ResourceType.Diamonds)
                .Pin(Anchor.Right, 150, 50, -14);
        if (manager.newBoosters[boosterID]) new Badge("New", this) { Text = Texts.Get("NEW"), Pivot = Anchor.Right, Offset = new(-8, 14) };
    }

    public int boosterID { get; }

    void UseBooster()
    {
        var manager = BoosterManager.Instance;
        if (manager.boosterActive || manager.boosterStorage[boosterID] > 0)
        {
            menu.Exit();
            if (manager.Use(boosterID)) BoosterManager.ReportFunnelStep(3, "Activated");
        }
        else manager.Buy(boosterID, this, onBought: () => menu.Exit());
    }

    public void InitializeID() => id = IDiamondTransactionMaker.NewID();
    public Guid GetID() => id;
    public void EraseID() => id = Guid.Empty;
}
