using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Opens when something is missing for an action, and sells all of it for one price in diamonds. The offer is updated if the missing amounts
/// change, and the popup closes by itself when nothing is needed any more.
/// </summary>
public sealed class BuyResourcesPopUp : UIElement
{
    const float Width = 600, TileWidth = 96;

    Element content = null!;
    Label infoText = null!;
    Button buyButton = null!, askFriendsButton = null!;
    MissingResources missingResources = new();
    Func<MissingResources?> getStillMissing = static () => null;
    Func<bool> canRequestHelp = static () => false;
    Action? onBought, onResigned;
    bool offerUsed, canAskFriends;

    public enum missingResourceType { coin, positive }

    public override UIElementType uiElementType => UIElementType.buyResources;

    /// <summary>Whether the popup is hidden, for example while the shop is open.</summary>
    public bool IsHidden() => !Screen.Active;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, 400, "BUY_RESOURCES_TITLE");
        infoText = new Label("Info", sheet, Theme.BodyText) { Wraps = true }.FillWidthAtTop(52, 14, 30);
        content = new Panel("Content", sheet, ShopStyle.Wall with { Radius = 14, LowerEdgeHeight = 0 }) { Layout = Layout.Row(gap: 12, padding: 12, along: Align.Centre) }
            .FillWidthAtTop(140, 74, 20);
        ShopStyle.AddShelf(sheet).FillWidthAtTop(24, 202, 16);
        askFriendsButton = new Button("AskFriends", sheet, Theme.Blue) { Icon = Icons.Friends }.WithTextKey("ASK_FRIENDS").Pin(Anchor.BottomLeft, 240, 58, 24, -22);
        buyButton = new Button("Buy", sheet) { TextSize = Theme.MainButtonTextSize, Clicked = BuyResources }.SetCurrency(ResourceType.Diamonds);
    }

    public void Open(int missingAmount, Action? onBought, Action? onResigned, missingResourceType type) =>
        Open(new MissingResources(
            coins: type == missingResourceType.coin ? missingAmount : 0,
            positiveEnergy: type == missingResourceType.positive ? missingAmount : 0), onBought, onResigned);

    /// <param name="onHelpRequested">Called when the player asks friends instead. The button for this is only shown if the callback isn't null.</param>
    /// <param name="canRequestHelp">Returns whether friends can be asked at the moment. If not, the button is grey, but a tap on it still calls
    /// onHelpRequested, which then tells the player when this will be possible.</param>
    public void Open(MissingResources missingResources, Action? onBought, Action? onResigned, Action? onHelpRequested = null, Func<bool>? canRequestHelp = null)
    {
        this.canRequestHelp = canRequestHelp ?? (static () => false);
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.MissingResources;
        this.onBought = onBought;
        this.onResigned = onResigned;
        offerUsed = false;
        canAskFriends = onHelpRequested is not null && this.canRequestHelp();
        askFriendsButton.Active = onHelpRequested is not null;
        askFriendsButton.ClickedWhileDisabled = onHelpRequested;
        RefreshHelpRequest();
        askFriendsButton.Clicked = () =>
        {
            Exit();
            onHelpRequested?.Invoke();
        };
        SetOffer(missingResources);
        if (Game.Instance.gameState().GetDiamondAmount() < missingResources.Price)
            AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPMissingResources), stepNumber: 0, "MissingResourcesPopUp");
        Show(preservesHovers: true);
    }

    void SetOffer(MissingResources missingResources)
    {
        this.missingResources = missingResources;
        getStillMissing = missingResources.CreateTracker();
        buyButton.Text = Texts.FormatNumber(missingResources.Price);
        ShowContent();
    }

    protected override void ShowState()
    {
        RefreshHelpRequest();
        UpdateOffer();
    }

    void RefreshHelpRequest() => askFriendsButton.IsDisabled = !canRequestHelp();

    void UpdateOffer()
    {
        var stillNeeded = getStillMissing();
        if (stillNeeded == missingResources) return;
        if (stillNeeded is null) Exit(); else SetOffer(stillNeeded);
    }

    void ShowContent()
    {
        while (content.Children.Count > 0) content.Children[^1].Destroy();
        foreach (var (amount, medicine) in missingResources.Medicines)
        {
            // If the patient still needs a diagnosis, the right medicine isn't known yet. The tile then only shows which part of the body hurts.
            var isDiagnosis = MissingResources.NeedsDiagnosis(medicine, missingResources.Diagnosis);
            var tile = AddTile(isDiagnosis ? null : MedicineIcons.Of(medicine.reference), isDiagnosis ? "" : Texts.FormatNumber(amount), medicine.Name);
            if (isDiagnosis) new Picture("Where it hurts", tile, DiseaseDatabaseEntry.GetUndiagnosedPicture(medicine.Disease!.DiseaseType)).Centre(Anchor.Middle, 76, 76);
        }
        if (missingResources.PositiveEnergy > 0) AddTile(Icons.Energy, Texts.FormatNumber(missingResources.PositiveEnergy), "POSITIVE_ENERGY");
        if (missingResources.Coins > 0) AddTile(Icons.Coin, Texts.FormatNumber(missingResources.Coins), "COINS");
        infoText.WithTextKey(canAskFriends ? "BUY_RESOURCES_INFO_OR_HELP" : "BUY_RESOURCES_INFO");
        Frame.Size = Frame.Size with { X = MathF.Max(Width, content.Children.Count * (TileWidth + 12) + 76) };
        if (askFriendsButton.Active) buyButton.Pin(Anchor.BottomRight, 240, 58, -24, -22); else buyButton.Pin(Anchor.Bottom, 240, 58, 0, -22);

        Panel AddTile(IconArt? icon, string amount, string name)
        {
            var tile = new Panel(name, content, Theme.Tile).Sized(TileWidth, 112);
            if (icon is not null) new Icon("Icon", tile, icon).Pin(Anchor.Top, 62, 62, y: 10);
            new Label("Amount", tile, Theme.Bold(20)) { Text = amount }.FillWidthAtBottom(32, -4, 4);
            return tile;
        }
    }

    public void BuyResources()
    {
        if (!IsVisible) return;
        UpdateOffer();
        var offeredResources = missingResources;
        missingResources.CreateOffer(isValid: () => IsVisible && getStillMissing() == offeredResources, onBought: () =>
        {
            offerUsed = true;
            Exit();
        }, beforeShopOpens: Hide).Buy(this);
    }

    public void Hide() => Screen.Active = false;

    public void UnHide()
    {
        Screen.Active = true;
        // Hiding the popup released keyboard navigation, so confine it to the popup again.
        Engine.Current.Ui.Focus.AddScope(Screen);
        UpdateOffer();
    }

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        // Clear the callbacks first, so that neither can be called twice.
        var callback = offerUsed ? onBought : onResigned;
        if (!offerUsed) AnalyticsController.instance.ReportDecisionPoint(DecisionPoint.missing_resources_closed, delay: 1);
        onBought = null;
        onResigned = null;
        callback?.Invoke();
    }
}
