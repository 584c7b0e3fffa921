using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Opens when an action lacks something: shows what, and sells all of it for one price in diamonds. Afterwards the action is tried
/// again.
/// </summary>
public sealed class BuyResourcesPopUp : UIElement
{
    Element content = null!;
    Label infoText = null!;
    Button buy = null!, askFriends = null!;
    MissingResources missing = new();
    Action? onBought, onResigned;
    bool offerUsed;

    public enum missingResourceType { coin, positive }

    public override UIElementType uiElementType => UIElementType.buyResources;

    /// <summary>Out of sight while the shop lies over it.</summary>
    public bool IsHidden() => !Screen.Active;

    protected override void Build()
    {
        var sheet = MakeFrame(600, 400, "BUY_RESOURCES_TITLE");
        infoText = new Label("Info", sheet, Theme.Sentence) { Wraps = true }.Strip(0, 52, 14, 30);
        content = new Panel("Content", sheet, Theme.Well) { Layout = Layout.Row(12, 12, along: Align.Centre) }.Strip(0, 140, 74, 20);
        askFriends = new Button("AskFriends", sheet, Theme.Blue) { Icon = Icons.Friends }.Says("ASK_FRIENDS").Pin(At.BottomLeft, 240, 58, 24, -22);
        buy = new Button("Buy", sheet, Theme.Violet) { Icon = Icons.Diamond, TextSize = Theme.MainButtonText, Clicked = BuyResources };
    }

    /// <summary>Offers an amount of one currency.</summary>
    public void Open(int missingAmount, Action? onBought, Action? onResigned, missingResourceType type) =>
        Open(new MissingResources(
            coins: type == missingResourceType.coin ? missingAmount : 0,
            positiveEnergy: type == missingResourceType.positive ? missingAmount : 0), onBought, onResigned);

    /// <param name="onHelpRequested">Asks friends instead; the button is there only when this is given.</param>
    /// <param name="canRequestHelp">Else the button is grey, and its action says why.</param>
    public void Open(MissingResources missing, Action? onBought, Action? onResigned, Action? onHelpRequested = null, bool canRequestHelp = false)
    {
        AnalyticsController.currentIAPFunnel = CurrentIAPFunnel.MissingResources;
        (this.missing, this.onBought, this.onResigned, offerUsed) = (missing, onBought, onResigned, false);
        infoText.Text = Texts.Get(canRequestHelp && onHelpRequested is not null ? "BUY_RESOURCES_INFO_OR_HELP" : "BUY_RESOURCES_INFO");
        buy.Text = $"{missing.Price}";
        askFriends.Active = onHelpRequested is not null;
        (askFriends.IsOff, askFriends.ClickedWhileOff) = (!canRequestHelp, onHelpRequested);
        askFriends.Clicked = () =>
        {
            Exit();
            onHelpRequested?.Invoke();
        };
        // Alone the price stands in the middle.
        if (askFriends.Active) buy.Pin(At.BottomRight, 240, 58, -24, -22); else buy.Pin(At.Bottom, 240, 58, 0, -22);
        ShowContent();
        if (Game.Instance.gameState().GetDiamondAmount() < missing.Price)
            AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPMissingResources), 0, "MissingResourcesPopUp");
        Show(preservesHovers: true);
    }

    void ShowContent()
    {
        while (content.Children.Count > 0) content.Children[^1].Destroy();
        foreach (var (amount, medicine) in missing.Medicines)
        {
            // A diagnosis is bought whole and has no number.
            var isDiagnosis = MissingResources.NeedsDiagnosis(medicine, missing.Diagnosis);
            Tile(MedicineIcons.Of(medicine.reference), isDiagnosis ? "" : $"{amount}", medicine.Name);
        }
        if (missing.PositiveEnergy > 0) Tile(Icons.Energy, $"{missing.PositiveEnergy}", "POSITIVE_ENERGY");
        if (missing.Coins > 0) Tile(Icons.Coin, $"{missing.Coins}", "COINS");

        void Tile(IconArt icon, string amount, string name)
        {
            var tile = new Panel(name, content, Theme.Tile).Sized(96, 112);
            new Icon("Icon", tile, icon).Pin(At.Top, 62, 62, y: 10);
            new Label("Amount", tile, Theme.Bold(20)) { Text = amount }.Strip(1, 32, -4, 4);
        }
    }

    public void BuyResources() => missing.Offer(stands: () => IsVisible, bought: () =>
    {
        offerUsed = true;
        Exit();
    }, makeWay: Hide).Take(this);

    public void Hide() => Screen.Active = false;
    public void UnHide() => Screen.Active = true;

    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (!IsVisible) return;
        base.Exit(hidePopupWithShowMainUI);
        // Each is called once, whatever it opens next.
        var next = offerUsed ? onBought : onResigned;
        if (!offerUsed) AnalyticsController.instance.ReportDecisionPoint(DecisionPoint.missing_resources_closed, 1);
        (onBought, onResigned) = (null, null);
        next?.Invoke();
    }
}
