using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>Shows a medicine that patients are waiting for. One button shows where it is made, and another buys the missing amount.</summary>
sealed class ReportNeededCureController : Panel
{
    readonly UIElement popup;
    readonly MedicineRef medicine;
    readonly int amount, price;
    readonly Action refreshList;

    public ReportNeededCureController(SceneObject parent, UIElement popup, MedicineRef medicine, int amount, Action refreshList)
        : base(medicine.ToString(), parent, Theme.Tile)
    {
        this.popup = popup;
        this.medicine = medicine;
        this.amount = amount;
        this.refreshList = refreshList;
        price = amount * medicine.Entry.diamondPrice;
        Size = new(134, 158);
        new Icon("Icon", this, MedicineIcons.Of(medicine)) { PointerDown = _ => ShowTooltip() }.Pin(Anchor.Top, 56, 56, -20, 6);
        new Label("Amount", this, Theme.Heading) { Text = $"X{amount}" }.Pin(Anchor.Top, 50, 30, 34, 20);
        new Button("Make", this, Theme.Orange) { TextSize = 16, Icon = Symbols.Right, IconSize = 16, Clicked = ShowMaker, IsDefaultFocus = true }
            .WithTextKey("BUY_RESOURCES_MAKE").Pin(Anchor.Bottom, 122, 40, y: -50);
        new Button("Buy", this) { TextSize = 16, Text = $"{price}", Clicked = BuyMissingResource }
            .SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, 122, 38, y: -7);
    }

    void ShowTooltip() => TextTooltip.Open(medicine, cures: false, producedIn: true, showProductionTime: medicine.type != MedicineType.BasePlant);

    void ShowMaker()
    {
        if (AreaMapController.Map?.ShowMakerOf(medicine, amount) == true) popup.Exit();
        else BaseGameState.Display.ShowMessage(Texts.Get("CARD_MEDICINE_LATER"));
    }

    void BuyMissingResource()
    {
        if (!IsMissing) refreshList();
        else
            new DiamondOffer(price, EconomySource.MissingResources)
            { Item = medicine, IsValid = () => IsInteractive && IsMissing, Deliver = DeliverMedicine }.Buy(popup);
    }

    /// <summary>Whether this amount is still missing. A patient may have left since the report was opened.</summary>
    bool IsMissing => MedicineBadgeHintsController.Get().GetMedicineNeededToHealCountFromNeededMedicines(medicine) >= amount;

    /// <summary>Gives the player the medicine. If a patient in bed can now be cured, hearts rise from the tile.</summary>
    void DeliverMedicine()
    {
        // Leave a gap in place of the tile until the medicine has arrived. If the next tile moved there at once, a double click would also buy
        // the next medicine.
        IsInteractive = false;
        this.Animate(Durations.Appear, t => Alpha = 1 - t, channel: nameof(Alpha));
        Game.Instance.gameState().Give(new Gift(medicine, amount) { CanvasPosition = Area.Centre }, EconomySource.MissingResourcesBuy, onArrival: refreshList);
        RotatableObject.FireOnMedicineCollected();
        if (RotatableObject.isNewCureAvailable)
        {
            SoundsController.Instance.PlayAlert();
            RisingHearts.Show(popup.Screen, Area.Centre);
        }
        RotatableObject.isNewCureAvailable = false;
    }
}
