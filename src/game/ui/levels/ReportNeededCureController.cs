using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A medicine that patients wait for, and the way to whoever makes it. Only a press of its picture tells what it costs to have it at once.</summary>
sealed class ReportNeededCureController : Panel
{
    readonly UIElement popup;
    readonly MedicineRef medicine;
    readonly int amount;
    readonly Action bought;

    /// <param name="bought">Shows the list anew.</param>
    public ReportNeededCureController(SceneObject parent, UIElement popup, MedicineRef medicine, int amount, Action bought)
        : base(medicine.ToString(), parent, Theme.Tile)
    {
        (this.popup, this.medicine, this.amount, this.bought) = (popup, medicine, amount, bought);
        Size = new(134, 146);
        var picture = new Button("Ask", this) { Look = null, Clicked = BuyMissingResource }.Fill(4, 4, 4, 54);
        new Icon("Icon", picture, MedicineIcons.Of(medicine)).Pin(At.Top, 54, 54, y: 4);
        new Label("Name", picture, Theme.Small) { Text = Texts.Get(medicine.Entry.Name), Wraps = true }.Strip(1, 30, 0, 2);
        new Button("Make", this, Theme.Orange) { TextSize = 16, Icon = Signs.Right, IconSize = 16, Clicked = Make, ComesFirst = true }
            .Says("CARD_MAKE", amount).Pin(At.Bottom, 126, 44, y: -6);
    }

    void Make()
    {
        if (AreaMapController.Map?.ShowMakerOf(medicine) == true) popup.Exit(true);
        else BaseGameState.Display.Say(Texts.Get("CARD_MEDICINE_LATER"));
    }

    void BuyMissingResource()
    {
        var hints = MedicineBadgeHintsController.Get();
        BaseGameState.Display.OfferMissing(new MissingResources(medicines: [(amount, medicine.Entry)])
        {
            IsWanted = () => hints.GetMedicineNeededToHealCountFromNeededMedicines(medicine) > 0,
        }, Receive, bought);
    }

    /// <summary>With this medicine somebody in bed can be cured at last: hearts rise.</summary>
    void Receive()
    {
        RotatableObject.FireOnMedicineCollected();
        if (RotatableObject.isNewCureAvailable)
        {
            SoundsController.Instance.PlayAlert();
            RisingHearts.Show(popup.Screen, Area.Centre);
        }
        RotatableObject.isNewCureAvailable = false;
        bought();
    }
}
