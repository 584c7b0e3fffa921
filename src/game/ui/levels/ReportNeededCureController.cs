using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A medicine that is missing, with the price in diamonds for all that is missing of it.</summary>
sealed class ReportNeededCureController : Panel
{
    readonly UIElement popup;
    readonly MedicineRef medicine;
    readonly int amount, price;
    readonly Action bought, back;
    bool canClick = true;

    /// <param name="back">Shows this list again when the player has been to the shop.</param>
    public ReportNeededCureController(SceneObject parent, UIElement popup, MedicineRef medicine, int amount, Action bought,
        Action back) : base(medicine.ToString(), parent, Theme.Tile)
    {
        (this.popup, this.medicine, this.amount, this.bought, this.back) = (popup, medicine, amount, bought, back);
        price = amount * medicine.Entry.diamondPrice;
        Size = new(134, 136);
        new Icon("Icon", this, MedicineIcons.Of(medicine)) { PointerDown = _ => MedicineTooltip.Open(medicine) }.Pin(At.Top, 60, 60, -18, 8);
        new Label("Amount", this, Theme.Heading) { Text = $"X{amount}" }.Pin(At.Top, 50, 30, 36, 28);
        new Button("Buy", this) { Text = $"{price}", Clicked = BuyMissingResource }.Takes(ResourceType.Diamonds).Pin(At.Bottom, 114, 46, y: -8);
    }

    void BuyMissingResource() =>
        new DiamondOffer(price, EconomySource.MissingResources)
        {
            Stands = () => canClick,
            MakeWay = () =>
            {
                popup.Exit(true);
                UIController.get.AfterShop = back;
            },
            Deliver = Receive,
        }.Take(popup);

    void Receive()
    {
        canClick = false;
        Game.Instance.gameState().Give(new Gift(medicine, amount) { Place = Area.Centre }, EconomySource.MissingResourcesBuy, whenThere: bought);
        CheckCureReady();
        Active = false;
    }

    /// <summary>With this medicine somebody in bed can be cured at last: hearts rise from the button.</summary>
    void CheckCureReady()
    {
        RotatableObject.FireOnMedicineCollected();
        if (RotatableObject.isNewCureAvailable)
        {
            SoundsController.Instance.PlayAlert();
            RisingHearts.Show(popup.Screen, Area.Centre);
        }
        RotatableObject.isNewCureAvailable = false;
    }
}
