using Wendmoor.Art;

namespace Wendmoor.Market;

/// <summary>Lets the player put items on sale. The stock is on the left. The amount, the price and the choice to advertise are on the right.</summary>
public sealed class CreateOfferPopUp : UIElement
{
    readonly PopupBookmark[] tabs = new PopupBookmark[2];
    ScrollView content = null!;
    Element selection = null!;
    Label emptyText = null!, itemName = null!, amountText = null!, priceText = null!, usualPriceText = null!, advertText = null!;
    Icon itemIcon = null!;
    Button speedUpAd = null!;
    Toggle advertiseToggle = null!;
    ProgressBar storageBar = null!;
    Element advertPanel = null!;

    PharmacyPopUpController pharmacyPopUp = null!;
    MedicineRef? localItem;
    int itemIndex, localAmount, localGold, maxAmount;

    static Noticeboard Board => AllFeatures.Get<PharmacyMarket>().Board;

    protected override void Build()
    {
        var sheet = MakeFrame(860, 540, titleHeight: 126);
        for (var i = 0; i < tabs.Length; i++)
        {
            var isTank = i == 1;
            tabs[i] = new PopupBookmark(isTank ? "Tank" : "Storage", Frame, isTank ? Icons.Flask : Icons.Bottle(Palette.Coral),
                isTank ? "CREATE_OFFER_TITLE_TANK" : "CURE_STORAGE_U", 190)
            { Clicked = () => SetTabVisible(isTank) }
                .Pin(Anchor.TopLeft, 190, 70, 28 + i * 196, 58);
        }
        content = new ScrollView("Stock", sheet).Fill(10, 10, 400, 54);
        content.Content.Layout = Layout.Grid(columns: 3, gap: 8, new Insets(8, 8, 8, 8));
        emptyText = new Label("Nothing", sheet, Theme.BodyText) { Wraps = true }.WithTextKey("MARKET/NOTHING_HERE").Pin(Anchor.Left, 380, 80, 20);

        storageBar = new ProgressBar("Room", sheet).Pin(Anchor.BottomLeft, 380, 28, 20, -16);

        selection = new Element("Chosen", sheet).Fill(446, 10, 14, 10);
        itemIcon = new Icon("Medicine", new Panel("Well", selection, Theme.PictureWell).Pin(Anchor.TopLeft, 92, 92, 4, 2)) { PointerDown = _ => ShowTooltip() }.Fill(10);
        itemName = new Label("Name", selection, Theme.NameText) { Wraps = true, Align = Align.Left }.Pin(Anchor.TopLeft, 262, 60, 108, 0);
        usualPriceText = new Label("Usual", selection, Theme.SmallText) { Align = Align.Left }.Pin(Anchor.TopLeft, 262, 24, 108, 64);
        amountText = AddStepper("Amount", "MARKET/AMOUNT", y: 106, icon: null, () => SetAmount(localAmount - 1), () => SetAmount(localAmount + 1), repeatInterval: 0.15f);
        priceText = AddStepper("Price", "MARKET/PRICE", y: 174, Icons.Coin, () => SetPrice(localGold - 1), () => SetPrice(localGold + 1));

        advertPanel = new Panel("Advert", selection, Theme.BlueTile).FillWidthAtTop(64, 246, 2);
        new Icon("Megaphone", advertPanel, MarketIcons.Megaphone).Pin(Anchor.Left, 42, 42, 10);
        advertText = new Label("Text", advertPanel, Theme.Bold(16)) { Wraps = true, Align = Align.Left }.Fill(60, 4, 150, 6);
        advertiseToggle = new Toggle("Advertise", advertPanel).Pin(Anchor.Right, 64, 34, -16);
        speedUpAd = new Button("Speed up", advertPanel) { Clicked = () => Board.SkipAdvertCooldownForDiamonds(this) }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Right, 128, 46, -8);
        new Button("Sell", selection, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = CreateSale }.WithTextKey("MARKET/PUT_ON_SALE")
            .Pin(Anchor.Bottom, 280, 62, y: -2);
    }

    Label AddStepper(string name, string textKey, float y, IconArt? icon, Action onDecrease, Action onIncrease, float? repeatInterval = null)
    {
        var row = new Panel(name, selection, Theme.Well).FillWidthAtTop(60, y, 2);
        new Label("Text", row, Theme.Heading) { Align = Align.Left }.WithTextKey(textKey).Fill(14, 0, 220, 0);
        AutoRepeat.AddTo(new Button("Less", row, Theme.Blue) { IsRound = true, Icon = Symbols.Minus }.Centre(Anchor.Right, 46, 46, -186), onDecrease, repeatInterval);
        AutoRepeat.AddTo(new Button("More", row, Theme.Blue) { IsRound = true, Icon = Symbols.Plus }.Centre(Anchor.Right, 46, 46, -32), onIncrease, repeatInterval);
        if (icon is not null) new Icon("Coin", row, icon).Centre(Anchor.Right, 28, 28, -146);
        return new Label("Value", row, Theme.Bold(24)).Centre(Anchor.Right, 74, 40, icon is null ? -109 : -98);
    }

    public void Open(int stall, bool isElixirTank, PharmacyPopUpController pharmacyPopUp)
    {
        itemIndex = stall;
        this.pharmacyPopUp = pharmacyPopUp;
        AllFeatures.Get<PharmacyMarket>().OfferManager.PauseUserOffersRefresh();
        advertiseToggle.IsOn = true;
        speedUpAd.Text = Texts.FormatNumber(MarketSettings.Current.SpeedUpCost);
        SetTabVisible(isElixirTank);
        Show(preservesHovers: true);
    }

    void SetTabVisible(bool isElixirTank)
    {
        Title = Texts.Get("MARKET/SELL_TITLE");
        tabs[0].SetBookmarkSelected(!isElixirTank);
        tabs[1].SetBookmarkSelected(isElixirTank);
        foreach (var tile in content.Content.Children.ToArray()) tile.Destroy();
        content.ScrollPosition = 0;
        KeyValuePair<MedicineRef, int>[] stock =
            [.. GameState.Get().EnumerateResourcesMedRef().Where(held => held.Value > 0 && held.Key.IsMedicineForTankElixir() == isElixirTank)];
        foreach (var (medicine, held) in stock)
        {
            var tile = new Panel(medicine.ToString(), content.Content, Theme.Tile).Sized(120, 110);
            new Icon("Icon", tile, MedicineIcons.Of(medicine)).Pin(Anchor.Top, 72, 72, y: 6);
            new Label("Amount", tile, Theme.Amount) { Text = Texts.FormatNumber(held) }.FillWidthAtBottom(24, -4, 4);
            new Button("Choose", tile) { Colours = null, Clicked = () => SelectItem(medicine, held) }.Fill();
        }
        emptyText.Active = stock.Length == 0;
        ActualiseIndicator(isElixirTank);
        localItem = null;
        selection.Active = false;
        if (stock.FirstOrDefault(static held =>
            held.Key.Entry.minimumLevel <= Game.Instance.gameState().GetHospitalLevel()) is { Key: { } firstMedicine } firstStock)
            SelectItem(firstMedicine, firstStock.Value);
    }

    void ActualiseIndicator(bool isElixirTank)
    {
        var player = GameState.Get();
        var (storedAmount, capacity) = isElixirTank
            ? (player.elixirTankAmount, player.maximimElixirTankAmount)
            : (player.elixirStorageAmount, player.maximimElixirStorageAmount);
        storageBar.Value = capacity > 0 ? (float)storedAmount / capacity : 0;
        storageBar.Text = $"{storedAmount}/{capacity}";
        storageBar.Colours = storedAmount >= capacity ? Theme.Red : Theme.Green;
    }

    void SelectItem(MedicineRef medicine, int storedAmount)
    {
        foreach (var tile in content.Content.Children.OfType<Panel>()) tile.Style = tile.Name == medicine.ToString() ? Theme.HighlightedTile : Theme.Tile;
        localItem = medicine;
        maxAmount = Math.Clamp(storedAmount, 1, PharmacyOrder.MaxAmount);
        selection.Active = true;
        itemName.Text = Texts.Get(medicine.Entry.Name);
        itemIcon.Art = MedicineIcons.Of(medicine);
        localAmount = Math.Clamp(storedAmount / 2, 1, PharmacyOrder.MaxAmount);
        localGold = localAmount * medicine.Entry.defaultPrice;
        ShowAmountAndPrice();
        itemIcon.Animate(0.2f, t => itemIcon.Zoom = 1 + 0.1f * MathF.Sin(t * MathF.PI), channel: nameof(itemIcon.Zoom));
    }

    void ShowTooltip()
    {
        if (localItem is { } medicine) TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: true);
    }

    void ShowAmountAndPrice()
    {
        amountText.Text = $"{localAmount}x";
        priceText.Text = Texts.FormatNumber(localGold);
        usualPriceText.Text = Texts.Get("MARKET/USUALLY", localItem!.Entry.defaultPrice * localAmount);
    }

    // Changes the amount, and the price in proportion.
    void SetAmount(int newAmount)
    {
        if (localItem is null || newAmount < 1 || newAmount > maxAmount) return;
        var price = (int)((float)localGold / localAmount * newAmount);
        localAmount = newAmount;
        localGold = Math.Clamp(price, 1, localItem.Entry.maxPrice * newAmount);
        ShowAmountAndPrice();
    }

    // Sets the price if it is within the limits. If the price is below the minimum because the player has reduced the amount, it can still be raised.
    void SetPrice(int newPrice)
    {
        if (localItem is null || newPrice > localItem.Entry.maxPrice * localAmount) return;
        if (newPrice < localGold && newPrice < Math.Max(0, localItem.Entry.minPrice)) return;
        localGold = newPrice;
        ShowAmountAndPrice();
    }

    protected override void OnFrame()
    {
        if (!IsVisible) return;
        var isFree = Board.IsFreeAdAvaiable;
        advertiseToggle.Active = isFree;
        speedUpAd.Active = !isFree;
        advertText.Text = isFree
            ? Texts.Get("MARKET/ADVERTISE")
            : Texts.Get("CREATE_OFFER_ADVERTISE", UIController.GetFormattedTime((int)Board.TimeTillFreeAd).Trim());
    }

    void CreateSale()
    {
        if (localItem is not { } medicine || !IsVisible) return;
        var secondsUntilFreeAd = Board.TimeTillFreeAd;
        var isAdvertised = advertiseToggle.IsOn && Board.TryUseFreeAdvert();
        var offer = OfferActions.CreateOffer(medicine, localAmount, localGold, itemIndex, isAdvertised, pharmacyPopUp.HasOffer);
        Exit();
        pharmacyPopUp.AddToOffersLists(offer, whenRefused: () => { if (isAdvertised) Board.RestoreFreeAdTimer(secondsUntilFreeAd); });
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        base.Exit(hidePopupWithShowMainUI);
        AllFeatures.Get<PharmacyMarket>().OfferManager.ResumeUserOffersRefresh();
    }
}
