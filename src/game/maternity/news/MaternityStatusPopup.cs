using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>
/// Shows players in the hospital what the mothers in the ward are waiting for. Missing vitamins can be bought here, and a button leads to the
/// ward.
/// </summary>
public sealed class MaternityStatusPopup : UIElement
{
    const float StateTileWidth = 134, StateTileHeight = 146, Gap = 10, VitaminWidth = 134, VitaminHeight = 158, FooterHeight = 88,
        EdgeMargin = 18;
    const float MinWidth = 620, PortraitSize = 188;

    /// <summary>All states in which a mother is waiting for the player, in the order of her stay.</summary>
    static readonly MaternityPatientStateTag[] states = [WFSTD, WFDR, WFC, RFL, LF, WFCR];

    sealed record Snapshot(string Counts, string Stock);

    readonly Dictionary<MaternityPatientStateTag, (Panel Tile, Label Amount)> stateTiles = [];
    Element motherPanel = null!, vitaminPanel = null!, NoInfo = null!;
    Panel vitamins = null!;
    Picture present = null!;
    WardForecast forecast = null!;
    Action? goToMaternityAction;
    Snapshot? shownSnapshot;

    public override UIElementType uiElementType => UIElementType.maternityStatus;

    protected override void Build()
    {
        var sheet = MakeFrame(MinWidth, 400, "MATERNITY_STATUS/TITLE");
        motherPanel = new Element("Mothers", sheet) { Layout = Layout.Row(Gap, along: Align.Centre) }.FillWidthAtTop(StateTileHeight, EdgeMargin, EdgeMargin);
        foreach (var state in states) BuildStateTile(state);

        vitaminPanel = new Element("Vitamins", sheet).FillWidthAtTop(VitaminHeight + 54, EdgeMargin + StateTileHeight + 12, EdgeMargin);
        new Label("Title", vitaminPanel, Theme.Heading).WithTextKey("MATERNITY_STATUS/WISHES").FillWidthAtTop(28, 0);
        vitamins = new Panel("Row", vitaminPanel, Theme.Well) { Layout = Layout.Row(Gap, padding: Gap, along: Align.Centre) }.FillWidthAtTop(VitaminHeight + 2 * Gap, 34);

        NoInfo = new Element("Quiet", sheet).FillWidthAtTop(PortraitSize + 2 * EdgeMargin, 0);
        var well = new Panel("Well", NoInfo, Theme.PictureWell).Pin(Anchor.TopLeft, PortraitSize, PortraitSize, EdgeMargin + 8, EdgeMargin);
        new AnimatedPortrait("Nurse", well, Portraits.GetName(PersonGroup.Nurse, race: 0, gender: 1, head: 1, body: 2)) { Radius = 11, IsAsleep = true }.Fill(3);
        new Label("Text", NoInfo, Theme.SpeechText) { Wraps = true }.WithTextKey("MATERNITY_STATUS/NOTHING").Fill(PortraitSize + 2 * EdgeMargin + 12, EdgeMargin, EdgeMargin, EdgeMargin);

        new Button("Go", sheet, Theme.Green) { TextSize = Theme.MainButtonTextSize, Clicked = () => goToMaternityAction?.Invoke() }.WithTextKey("MATERNITY_STATUS/GO")
            .Pin(Anchor.Bottom, 260, 60, y: -16);
    }

    void BuildStateTile(MaternityPatientStateTag state)
    {
        var tile = new Panel(state.ToString(), motherPanel, state is RFL or LF or WFCR ? Theme.HighlightedTile : Theme.BlueTile)
            .Sized(StateTileWidth, StateTileHeight);
        if (state == WFCR) present = new Picture("Present", tile).Pin(Anchor.Top, 76, 76, 0, 10);
        else new Icon("Icon", tile, GetIcon(state)).Pin(Anchor.Top, 72, 72, 0, 12);
        new Label("Name", tile, Theme.Bold(Theme.MinTextSize)) { Wraps = true }.WithTextKey("MATERNITY_STATUS/" + state).FillWidthAtBottom(44, -8, 6);
        var amount = new Label("Amount",
            new Panel("Disc", tile, Theme.Counter with { Radius = 16 }) { BlocksPointer = false }.Pin(Anchor.TopRight, 34, 32, -10, 8), Theme.CounterText).Fill();
        stateTiles[state] = (tile, amount);
    }

    static IconArt GetIcon(MaternityPatientStateTag state) => state switch
    {
        WFSTD => MaternityIcons.Suitcase,
        WFDR => MaternityIcons.BloodTest,
        WFC => MaternityIcons.GetStage(2),
        RFL => MaternityIcons.Moon,
        _ => MaternityIcons.Baby,
    };

    public void Open(WardForecast forecast, Action enterWard)
    {
        this.forecast = forecast;
        goToMaternityAction = enterWard;
        UpdateContents(TakeSnapshot());
        Show(preservesHovers: true);
    }

    protected override void ShowState()
    {
        if (TakeSnapshot() is var snapshot && snapshot != shownSnapshot) UpdateContents(snapshot);
    }

    // Display -------------------------------------------------------------------------------------------------------------

    static int GetStock(MedicineDatabaseEntry vitamin) => Game.Instance.gameState().GetCureCount(vitamin.reference);

    /// <summary>
    /// The vitamins that the mothers need. If several mothers need the same vitamin, only the amount for the last one is included. The player can
    /// see all amounts in the ward.
    /// </summary>
    OrderedDictionary<MedicineDatabaseEntry, int> NeededVitamins
    {
        get
        {
            var neededVitamins = new OrderedDictionary<MedicineDatabaseEntry, int>();
            foreach (var mother in forecast.WaitingMothers)
                foreach (var (vitamin, amount) in mother.Vitamins) neededVitamins[vitamin] = amount;
            return neededVitamins;
        }
    }

    int CountMothersIn(MaternityPatientStateTag state) => forecast.WaitingMothers.Count(mother => mother.State == state);

    Snapshot TakeSnapshot() => new(string.Join(' ', states.Select(CountMothersIn)), string.Join(' ', NeededVitamins.Select(static need => GetStock(need.Key))));

    void UpdateContents(Snapshot snapshot)
    {
        shownSnapshot = snapshot;
        var visibleTileCount = 0;
        foreach (var (state, (tile, amount)) in stateTiles)
        {
            var count = CountMothersIn(state);
            tile.Active = count > 0;
            amount.Text = Texts.FormatNumber(count);
            if (count > 0) visibleTileCount++;
        }
        ChoosePresentPicture();
        while (vitamins.Children.Count > 0) vitamins.Children[^1].Destroy();
        var neededVitamins = NeededVitamins;
        foreach (var (vitamin, amount) in neededVitamins.OrderBy(static need => need.Key.reference.id)) ShowVitamin(vitamin, amount);
        motherPanel.Active = visibleTileCount > 0;
        vitaminPanel.Active = neededVitamins.Count > 0;
        NoInfo.Active = visibleTileCount == 0;
        var contentHeight = visibleTileCount == 0 ? PortraitSize + 2 * EdgeMargin
            : EdgeMargin + StateTileHeight + (neededVitamins.Count > 0 ? 12 + vitaminPanel.Size.Y : 12);
        var contentWidth = MathF.Max(visibleTileCount * (StateTileWidth + Gap), neededVitamins.Count * (VitaminWidth + Gap) + 2 * Gap);
        Frame.Size = new(MathF.Max(MinWidth, contentWidth - Gap + 2 * EdgeMargin + 24), GetFrameHeight(contentHeight + FooterHeight));
    }

    /// <summary>Shows a single parcel for the presents of all mothers. Its colour depends on whether more of their babies are girls or boys.</summary>
    void ChoosePresentPicture()
    {
        var girlCount = forecast.WaitingMothers.Count(static mother => mother is { State: WFCR, HasBabyGirl: true });
        var presentCount = CountMothersIn(WFCR);
        var isGirl = 2 * girlCount == presentCount ? Engine.Current.VisualRandom.NextBool(0.5f) : 2 * girlCount > presentCount;
        present.Model = isGirl ? "Box(maternityGirlBox)" : "Box(maternityBoyBox)";
    }

    void ShowVitamin(MedicineDatabaseEntry vitamin, int amount)
    {
        var price = GetPrice(vitamin, amount);
        var tile = new Panel($"Vitamin {vitamin.reference.id}", vitamins, Theme.Tile)
        {
            PointerDown = _ => TextTooltip.Open(vitamin.reference, cures: false, producedIn: true, showProductionTime: true),
        }.Sized(VitaminWidth, VitaminHeight);
        new Icon("Icon", tile, MedicineIcons.Of(vitamin.reference)).Pin(Anchor.Top, 66, 66, 0, 8);
        new Label("Amount", tile, Theme.Bold(20)) { Text = $"X{Texts.FormatNumber(amount)}" }.FillWidthAtTop(26, 74);
        if (price > 0)
            new Button("Buy", tile) { Text = Texts.FormatNumber(price), Clicked = () => Buy(vitamin, amount) }.SetCurrency(ResourceType.Diamonds)
                .Pin(Anchor.Bottom, VitaminWidth - 20, 44, y: -10);
        else new Icon("In stock", tile, Symbols.Check) { Recolour = Theme.GoodTextColour, HasWhiteRim = true }.Pin(Anchor.Bottom, 36, 36, y: -12);
    }

    // Selling vitamins ----------------------------------------------------------------------------------------------------

    static int GetPrice(MedicineDatabaseEntry vitamin, int amount) => vitamin.diamondPrice * Math.Max(0, amount - GetStock(vitamin));

    /// <summary>Sells a vitamin. The player receives the whole amount that the mother needs, but pays only for the units that weren't in stock.</summary>
    void Buy(MedicineDatabaseEntry vitamin, int amount)
    {
        var price = GetPrice(vitamin, amount);
        if (price <= 0) return;
        new DiamondOffer(price, EconomySource.MissingResourcesStorage)
        {
            Item = (vitamin, price),
            IsValid = () => IsVisible && GetPrice(vitamin, amount) == price,
            Deliver = () =>
            {
                Game.Instance.gameState().Give(new Gift(vitamin.reference, amount) { Delay = 0.5f }, EconomySource.MissingResourcesBuy);
                UpdateContents(TakeSnapshot());
            },
        }.Buy(this);
    }
}
