using Wendmoor.Art;

namespace Wendmoor.Shop;

/// <summary>
/// Opens when an action lacks something: leads to whoever makes it, or sells all of it for one price in diamonds. Afterwards the action
/// is tried again. It sells only what is still missing, and closes by itself when nothing is.
/// </summary>
public sealed class BuyResourcesPopUp : UIElement
{
    const float Width = 600, Low = 400, Well = 140, Card = 160, High = 490, CardWell = 242, LookSeconds = 0.25f;

    Element content = null!;
    Label infoText = null!;
    Button buy = null!, askFriends = null!;
    MissingResources missing = new();
    Func<MissingResources?> stillMissing = static () => null;
    Action? onBought, onResigned;
    bool offerUsed, canAskFriends;
    Glance glance = new(LookSeconds);

    public enum missingResourceType { coin, positive }

    public override UIElementType uiElementType => UIElementType.buyResources;

    /// <summary>Out of sight while the shop lies over it.</summary>
    public bool IsHidden() => !Screen.Active;

    protected override void Build()
    {
        var sheet = MakeFrame(Width, Low, "BUY_RESOURCES_TITLE");
        infoText = new Label("Info", sheet, Theme.Sentence) { Wraps = true }.Strip(0, 52, 14, 30);
        content = new Panel("Content", sheet, Theme.Well) { Layout = Layout.Row(12, 12, along: Align.Centre) }.Strip(0, Well, 74, 20);
        askFriends = new Button("AskFriends", sheet, Theme.Blue) { Icon = Icons.Friends }.Says("ASK_FRIENDS").Pin(At.BottomLeft, 240, 58, 24, -22);
        buy = new Button("Buy", sheet) { TextSize = Theme.MainButtonText, Clicked = BuyResources }.Takes(ResourceType.Diamonds);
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
        (this.onBought, this.onResigned, offerUsed, canAskFriends) = (onBought, onResigned, false, canRequestHelp && onHelpRequested is not null);
        askFriends.Active = onHelpRequested is not null;
        (askFriends.IsOff, askFriends.ClickedWhileOff) = (!canRequestHelp, onHelpRequested);
        askFriends.Clicked = () =>
        {
            Exit();
            onHelpRequested?.Invoke();
        };
        Offer(missing);
        if (Game.Instance.gameState().GetDiamondAmount() < missing.Price)
            AnalyticsController.instance.ReportFunnel(nameof(AnalyticsFunnel.IAPMissingResources), 0, "MissingResourcesPopUp");
        Show(preservesHovers: true);
    }

    /// <summary>Shows what is sold from now on.</summary>
    void Offer(MissingResources missing)
    {
        (this.missing, stillMissing, buy.Text) = (missing, missing.Watch(), Texts.Number(missing.Price));
        ShowContent();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!glance.IsDue(IsVisible && !IsHidden())) return;
        Look();
    }

    /// <summary>What has come in meanwhile isn't sold any more.</summary>
    void Look()
    {
        var now = stillMissing();
        if (now == missing) return;
        if (now is null)
        {
            Exit();
            return;
        }
        // A second tap must not confirm the price that stood there before.
        InitializeID();
        Offer(now);
    }

    void ShowContent()
    {
        while (content.Children.Count > 0) content.Children[^1].Destroy();
        // A diagnosis is bought whole, and has neither a number nor a name.
        var makers = missing.Medicines.Select(need => MissingResources.NeedsDiagnosis(need.Medicine, missing.Diagnosis) ? null
            : AreaMapController.Map?.NameOfMaker(need.Medicine.reference)).ToArray();
        var canMake = makers.Any(static maker => maker is not null);
        for (var i = 0; i < makers.Length; i++)
        {
            var (amount, medicine) = missing.Medicines[i];
            var isDiagnosis = MissingResources.NeedsDiagnosis(medicine, missing.Diagnosis);
            var tile = Tile(isDiagnosis ? null : MedicineIcons.Of(medicine.reference), isDiagnosis ? "" : Texts.Number(amount), medicine.Name);
            // Nobody knows the medicine yet, only where it hurts.
            if (isDiagnosis) new Picture("Where it hurts", tile, medicine.Disease!.DiseasePicSmall).Pin(At.Top, 62, 62, y: 10);
            if (canMake && isDiagnosis) new Label("Name", tile, Theme.Small) { Wraps = true }.Says("BUY_RESOURCES_UNKNOWN").Strip(0, 80, 98, 6);
            else if (canMake) Explain(tile, medicine, makers[i]);
        }
        if (missing.PositiveEnergy > 0) Tile(Icons.Energy, Texts.Number(missing.PositiveEnergy), "POSITIVE_ENERGY");
        if (missing.Coins > 0) Tile(Icons.Coin, Texts.Number(missing.Coins), "COINS");

        infoText.Text = Texts.Get((canMake, canAskFriends) switch
        {
            (true, true) => "BUY_RESOURCES_MAKE_OR_HELP",
            (true, false) => "BUY_RESOURCES_MAKE_INFO",
            (false, true) => "BUY_RESOURCES_INFO_OR_HELP",
            _ =>
                missing.Medicines.Count > 0
                    && missing.Medicines.All(static need => need.Medicine.reference.type == MedicineType.Special)
                    ? "BUY_RESOURCES_TOOLS_INFO" : "BUY_RESOURCES_INFO",
        });
        Frame.Size = new(MathF.Max(Width, content.Children.Count * (Card + 12) + 76), canMake ? High : Low);
        content.Strip(0, canMake ? CardWell : Well, 74, 20);
        // Alone the price stands in the middle. Where there is another way it is the smaller one.
        var (width, height) = canMake ? (170, 48) : (240, 58);
        if (askFriends.Active) buy.Pin(At.BottomRight, width, height, -24, -22); else buy.Pin(At.Bottom, width, height, 0, -22);

        Panel Tile(IconArt? icon, string amount, string name)
        {
            var tile = new Panel(name, content, Theme.Tile).Sized(canMake ? Card : 96, canMake ? CardWell - 24 : 112);
            if (icon is not null) new Icon("Icon", tile, icon).Pin(At.Top, 62, 62, y: 10);
            var number = new Label("Amount", tile, Theme.Bold(20)) { Text = amount };
            if (canMake) number.Strip(0, 28, 72, 4); else number.Strip(1, 32, -4, 4);
            return tile;
        }
    }

    /// <summary>What it is, who makes it, and the way there.</summary>
    void Explain(Panel tile, MedicineDatabaseEntry medicine, string? maker)
    {
        new Label("Name", tile, Theme.Bold(15)) { Text = Texts.Get(medicine.Name), Wraps = true }.Strip(0, 38, 98, 6);
        if (maker is null) return;
        new Label("Maker", tile, Theme.Small) { Text = maker }.Strip(0, 20, 136, 4);
        new Button("Make", tile, Theme.Orange) { TextSize = 17, Clicked = () => Make(medicine.reference) }.Says("BUY_RESOURCES_MAKE")
            .Pin(At.Bottom, Card - 16, 42, y: -8);
    }

    /// <summary>The player makes it instead of paying for it.</summary>
    void Make(MedicineRef medicine)
    {
        Exit();
        UIController.Current?.ExitAllPopUps();
        AreaMapController.Map?.ShowMakerOf(medicine);
    }

    public void BuyResources()
    {
        if (!IsVisible) return;
        Look();
        var offered = missing;
        missing.Offer(stands: () => IsVisible && stillMissing() == offered, bought: () =>
        {
            offerUsed = true;
            Exit();
        }, makeWay: Hide).Take(this);
    }

    public void Hide() => Screen.Active = false;

    public void UnHide()
    {
        Screen.Active = true;
        Look();
    }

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
