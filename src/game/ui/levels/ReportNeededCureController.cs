using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Shows a medicine that patients are waiting for. One button shows where it is made, another buys the missing amount.</summary>
sealed class ReportNeededCureController : Panel
{
    readonly UIElement popup;
    readonly MedicineRef medicine;
    readonly int amount, price;
    readonly Action showAgain;

    /// <param name="showAgain">Updates the whole list of missing medicines.</param>
    public ReportNeededCureController(SceneObject parent, UIElement popup, MedicineRef medicine, int amount, Action showAgain)
        : base(medicine.ToString(), parent, Theme.Tile)
    {
        (this.popup, this.medicine, this.amount, this.showAgain) = (popup, medicine, amount, showAgain);
        price = amount * medicine.Entry.diamondPrice;
        Size = new(134, 158);
        new Icon("Icon", this, MedicineIcons.Of(medicine)) { PointerDown = _ => Explain() }.Pin(At.Top, 56, 56, -20, 6);
        new Label("Amount", this, Theme.Heading) { Text = $"X{amount}" }.Pin(At.Top, 50, 30, 34, 20);
        new Button("Make", this, Theme.Orange) { TextSize = 16, Icon = Signs.Right, IconSize = 16, Clicked = Make, ComesFirst = true }
            .Says("BUY_RESOURCES_MAKE").Pin(At.Bottom, 122, 40, y: -50);
        new Button("Buy", this) { TextSize = 16, Text = $"{price}", Clicked = BuyMissingResource }
            .Takes(ResourceType.Diamonds).Pin(At.Bottom, 122, 38, y: -7);
    }

    void Explain() => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant);

    void Make()
    {
        if (AreaMapController.Map?.ShowMakerOf(medicine, amount) == true) popup.Exit(true);
        else BaseGameState.Display.Say(Texts.Get("CARD_MEDICINE_LATER"));
    }

    void BuyMissingResource()
    {
        if (!IsMissing) showAgain();
        else
            new DiamondOffer(price, EconomySource.MissingResources)
            { What = medicine, Stands = () => IsInteractive && IsMissing, Deliver = Receive }.Take(popup);
    }

    /// <summary>Whether patients still need this amount. While the report is open, one of them may leave, or a friend may donate the medicine.</summary>
    bool IsMissing => MedicineBadgeHintsController.Get().GetMedicineNeededToHealCountFromNeededMedicines(medicine) >= amount;

    /// <summary>Gives the player the medicine. If a patient in bed can now be cured, hearts rise from the tile.</summary>
    void Receive()
    {
        // Leave a gap in place of the tile until the medicine has arrived. If the next tile moved there at once, a double click would also buy
        // that medicine.
        IsInteractive = false;
        this.Animate(Pace.Appear, t => Alpha = 1 - t, channel: nameof(Alpha));
        Game.Instance.gameState().Give(new Gift(medicine, amount) { Place = Area.Centre }, EconomySource.MissingResourcesBuy, whenThere: showAgain);
        RotatableObject.FireOnMedicineCollected();
        if (RotatableObject.isNewCureAvailable)
        {
            SoundsController.Instance.PlayAlert();
            RisingHearts.Show(popup.Screen, Area.Centre);
        }
        RotatableObject.isNewCureAvailable = false;
    }
}
