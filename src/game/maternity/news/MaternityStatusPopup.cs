using Wendmoor.Art;
using static Wendmoor.Maternity.MaternityPatientStateTag;

namespace Wendmoor.Maternity;

/// <summary>
/// Shows how the mothers are while the player is in the hospital: what they are waiting for, and which vitamins they need. A button leads to the
/// ward.
/// </summary>
public sealed class MaternityStatusPopup : UIElement
{
    const float Place = 134, PlaceHeight = 146, Gap = 10, Vitamin = 134, VitaminHeight = 158, CheckInterval = 0.25f, Foot = 88, Edge = 18;
    const float Narrow = 620, Face = 188;

    /// <summary>All states in which a mother is waiting for the player, in the order of her stay.</summary>
    static readonly MaternityPatientStateTag[] states = [WFSTD, WFDR, WFC, RFL, LF, WFCR];

    sealed record Sight(string Counts, string Stock);

    readonly Dictionary<MaternityPatientStateTag, (Panel Place, Label Amount)> places = [];
    Element motherPanel = null!, vitaminPanel = null!, NoInfo = null!;
    Panel vitamins = null!;
    Picture present = null!;
    WardForecast forecast = null!;
    Action? goToMaternityAction;
    Sight? seen;
    Glance glance = new(CheckInterval);

    public override UIElementType uiElementType => UIElementType.maternityStatus;

    protected override void Build()
    {
        var sheet = MakeFrame(Narrow, 400, "MATERNITY_STATUS/TITLE");
        motherPanel = new Element("Mothers", sheet) { Layout = Layout.Row(Gap, along: Align.Centre) }.Strip(0, PlaceHeight, Edge, Edge);
        foreach (var state in states) BuildPlace(state);

        vitaminPanel = new Element("Vitamins", sheet).Strip(0, VitaminHeight + 54, Edge + PlaceHeight + 12, Edge);
        new Label("Title", vitaminPanel, Theme.Heading).Says("MATERNITY_STATUS/WISHES").Strip(0, 28, 0);
        vitamins = new Panel("Row", vitaminPanel, Theme.Well) { Layout = Layout.Row(Gap, Gap, along: Align.Centre) }.Strip(0, VitaminHeight + 2 * Gap, 34);

        NoInfo = new Element("Quiet", sheet).Strip(0, Face + 2 * Edge, 0);
        var well = new Panel("Well", NoInfo, Theme.PictureWell).Pin(At.TopLeft, Face, Face, Edge + 8, Edge);
        new LivingPortrait("Nurse", well, Portraits.Name(PersonGroup.Nurse, 0, 1, 1, 2)) { Radius = 11, IsAsleep = true }.Fill(3);
        new Label("Text", NoInfo, Theme.Spoken) { Wraps = true }.Says("MATERNITY_STATUS/NOTHING").Fill(Face + 2 * Edge + 12, Edge, Edge, Edge);

        new Button("Go", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = () => goToMaternityAction?.Invoke() }.Says("MATERNITY_STATUS/GO")
            .Pin(At.Bottom, 260, 60, y: -16);
    }

    void BuildPlace(MaternityPatientStateTag state)
    {
        var place = new Panel(state.ToString(), motherPanel, state is RFL or LF or WFCR ? Theme.GiftTile : Theme.BlueTile).Sized(Place, PlaceHeight);
        if (state == WFCR) present = new Picture("Present", place).Pin(At.Top, 76, 76, 0, 10);
        else new Icon("Icon", place, IconOf(state)).Pin(At.Top, 72, 72, 0, 12);
        new Label("Name", place, Theme.Bold(Theme.Smallest)) { Wraps = true }.Says("MATERNITY_STATUS/" + state).Strip(1, 44, -8, 6);
        var amount = new Label("Amount",
            new Panel("Disc", place, Theme.Counter with { Radius = 16 }) { BlocksPointer = false }.Pin(At.TopRight, 34, 32, -10, 8), Theme.CounterText).Fill();
        places[state] = (place, amount);
    }

    static IconArt IconOf(MaternityPatientStateTag state) => state switch
    {
        WFSTD => MaternityIcons.Suitcase,
        WFDR => MaternityIcons.BloodTest,
        WFC => MaternityIcons.Stage(2),
        RFL => MaternityIcons.Moon,
        _ => MaternityIcons.Baby,
    };

    /// <param name="go">Takes the player to the ward.</param>
    public void Open(WardForecast forecast, Action go)
    {
        (this.forecast, goToMaternityAction) = (forecast, go);
        Fill(CurrentSight());
        Show(preservesHovers: true);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (!glance.IsDue(IsVisible)) return;
        if (CurrentSight() is var now && now != seen) Fill(now);
    }

    // Display -------------------------------------------------------------------------------------------------------------

    static int InStock(MedicineDatabaseEntry vitamin) => Game.Instance.gameState().GetCureCount(vitamin.reference);

    /// <summary>
    /// The vitamins that the mothers need. If several mothers need the same vitamin, only the amount for the last one is included. The player can
    /// look up the others in the ward.
    /// </summary>
    OrderedDictionary<MedicineDatabaseEntry, int> Wanted
    {
        get
        {
            var wanted = new OrderedDictionary<MedicineDatabaseEntry, int>();
            foreach (var mother in forecast.Now)
                foreach (var (vitamin, amount) in mother.Vitamins) wanted[vitamin] = amount;
            return wanted;
        }
    }

    int Count(MaternityPatientStateTag state) => forecast.Now.Count(wait => wait.For == state);

    Sight CurrentSight() => new(string.Join(' ', states.Select(Count)), string.Join(' ', Wanted.Select(static need => InStock(need.Key))));

    void Fill(Sight now)
    {
        seen = now;
        var shown = 0;
        foreach (var (state, (place, amount)) in places)
        {
            var count = Count(state);
            (place.Active, amount.Text) = (count > 0, Texts.Number(count));
            if (count > 0) shown++;
        }
        ShowPresent();
        while (vitamins.Children.Count > 0) vitamins.Children[^1].Destroy();
        var wanted = Wanted;
        foreach (var (vitamin, amount) in wanted.OrderBy(static need => need.Key.reference.id)) ShowVitamin(vitamin, amount);
        (motherPanel.Active, vitaminPanel.Active, NoInfo.Active) = (shown > 0, wanted.Count > 0, shown == 0);
        var content = shown == 0 ? Face + 2 * Edge : Edge + PlaceHeight + (wanted.Count > 0 ? 12 + vitaminPanel.Size.Y : 12);
        var widest = MathF.Max(shown * (Place + Gap), wanted.Count * (Vitamin + Gap) + 2 * Gap);
        Frame.Size = new(MathF.Max(Narrow, widest - Gap + 2 * Edge + 24), HeightOf(content + Foot));
    }

    /// <summary>Shows a single parcel for the presents of all mothers. Its colour depends on whether more of their babies are girls or boys.</summary>
    void ShowPresent()
    {
        var (girls, all) = (forecast.Now.Count(static wait => wait is { For: WFCR, IsGirl: true }), Count(WFCR));
        var isGirl = 2 * girls == all ? Engine.Current.LooksChance.Happens(0.5f) : 2 * girls > all;
        present.Model = isGirl ? "Box(maternityGirlBox)" : "Box(maternityBoyBox)";
    }

    void ShowVitamin(MedicineDatabaseEntry vitamin, int amount)
    {
        var price = Price(vitamin, amount);
        var tile = new Panel($"Vitamin {vitamin.reference.id}", vitamins, Theme.Tile)
        {
            PointerDown = _ => TextTooltip.Open(vitamin.reference, cures: false, producedIn: true, showProductionTime: true),
        }.Sized(Vitamin, VitaminHeight);
        new Icon("Icon", tile, MedicineIcons.Of(vitamin.reference)).Pin(At.Top, 66, 66, 0, 8);
        new Label("Amount", tile, Theme.Bold(20)) { Text = $"X{Texts.Number(amount)}" }.Strip(0, 26, 74);
        if (price > 0)
            new Button("Buy", tile) { Text = Texts.Number(price), Clicked = () => Buy(vitamin, amount) }.Takes(ResourceType.Diamonds)
                .Pin(At.Bottom, Vitamin - 20, 44, y: -10);
        else new Icon("In stock", tile, Signs.Check) { Recolour = Theme.TextGood, Stands = true }.Pin(At.Bottom, 36, 36, y: -12);
    }

    // Selling vitamins ----------------------------------------------------------------------------------------------------

    static int Price(MedicineDatabaseEntry vitamin, int amount) => vitamin.diamondPrice * Math.Max(0, amount - InStock(vitamin));

    /// <summary>Sells a vitamin. The player receives the whole amount that the mother needs, but pays only for the units that weren't in stock.</summary>
    void Buy(MedicineDatabaseEntry vitamin, int amount)
    {
        var price = Price(vitamin, amount);
        if (price <= 0) return;
        new DiamondOffer(price, EconomySource.MissingResourcesStorage)
        {
            What = (vitamin, price),
            Stands = () => IsVisible && Price(vitamin, amount) == price,
            Deliver = () =>
            {
                Game.Instance.gameState().Give(new Gift(vitamin.reference, amount) { Delay = 0.5f }, EconomySource.MissingResourcesBuy);
                Fill(CurrentSight());
            },
        }.Take(this);
    }
}
