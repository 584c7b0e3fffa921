using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>
/// The tile of a medicine in the panel of a production machine. To have an unlocked medicine made, the player clicks the tile or drags it to the
/// queue or the machine.
/// </summary>
public sealed class ProductionHoverDraggableElement : Component
{
    const float Width = 134, Height = 128, PictureSize = 46, LockedAlpha = 0.67f;

    readonly MedicineRef medicine;
    readonly Label? amount, time;

    readonly Icon neededIcon;
    readonly Icon? boosterIcon;
    readonly Element? ingredientRow;
    readonly List<(MedicinePrerequisite Part, Label Amount)> ingredients = [];

    ProductionHoverDraggableElement(Panel tile, MedicineProductionMachine machine, MedicineProductionHover hover, MedicineRef medicine, bool isLocked)
    {
        this.medicine = medicine;
        var medicineImage = new Icon("Icon", tile, MedicineIcons.Of(medicine));
        if (isLocked) medicineImage.Centre(Anchor.Middle, 78, 78); else medicineImage.Pin(Anchor.TopLeft, PictureSize, PictureSize, 8, 7);
        neededIcon = new Icon("Needed", tile, WardIcons.Heart) { HasWhiteRim = true, Active = false }.Centre(Anchor.TopRight, 32, 32, -8, 8);
        if (isLocked)
        {
            medicineImage.Alpha = LockedAlpha;
            new Icon("Lock", tile, Icons.Lock).Pin(Anchor.BottomRight, 34, 34, -4, -6);
            tile.PointerDown = _ => MedicineLockedTooltip.Open(medicine);
            return;
        }
        amount = new Label("Amount", tile, Theme.Amount) { Align = Align.Left }.Pin(Anchor.TopLeft, 70, 22, PictureSize + 14, 8);
        time = new Label("Time", tile, Theme.SmallText) { Align = Align.Left }.Pin(Anchor.TopLeft, 70, 22, PictureSize + 14, 30);
        new Label("Name", tile, Theme.Amount) { Text = Texts.Get(medicine.Entry.Name), Wraps = true }.FillWidthAtTop(38, 55, 4);
        ingredientRow = new Element("Ingredients", tile) { Layout = Layout.Row(1, along: Align.Centre) }.FillWidthAtBottom(26, -6, 3);
        foreach (var part in medicine.Entry.Prerequisities)
        {
            new Icon(part.medicine.Name, ingredientRow, MedicineIcons.Of(part.medicine.reference)).Sized(24, 24);
            ingredients.Add((part, new Label("Amount of it", ingredientRow, Theme.Amount) { Text = $"{part.amount}", Align = Align.Left }.Sized(16, 24)));
        }
        boosterIcon = new Icon("Booster", tile, Icons.Booster).Pin(Anchor.Bottom, 28, 28, y: -5);
        DragHandle handle = null!;
        handle = new DragHandle(tile, () => machine.AddMedicineToQueue(medicine))
        {
            ShowTooltip = () => MedicineTooltip.Open(medicine, showPrerequisites: true).Avoid(hover.Bubble),
            DragBegan = _ =>
            {
                medicineImage.Active = false;
                ProductionHoverDraggableMiniature.StartDrag(handle, machine, hover, medicine).DragEnded = () =>
                {
                    if (this.IsAlive()) medicineImage.Active = true;
                    if (hover.Owner == machine) hover.ShowAdditionalOnList(medicine: null);
                };
            },
        };
    }

    /// <returns>What updates the tile.</returns>
    public static Action Make(Element parent, MedicineProductionMachine machine, MedicineProductionHover hover, MedicineRef medicine, bool isLocked)
    {
        var tile = new Panel(medicine.ToString(), parent, isLocked ? Theme.LockedTile : Theme.Tile).Sized(Width, Height);
        return tile.Add(new ProductionHoverDraggableElement(tile, machine, hover, medicine, isLocked)).Refresh;
    }

    /// <summary>
    /// Shows how many of the medicine there are, how long it takes, whether patients still need it, and which of its ingredients are missing.
    /// While a booster makes ingredients unnecessary, its symbol takes their place.
    /// </summary>
    void Refresh()
    {
        if (amount is null || time is null || boosterIcon is null || ingredientRow is null) return;
        amount.Text = $"{Game.Instance.gameState().GetCureCount(medicine)}";
        time.Text = UIController.GetFormattedShortTime((int)medicine.Entry.ProductionTime).Trim();
        neededIcon.Active = MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicine) > 0;
        boosterIcon.Active = BoosterManager.Instance.NeedsNoIngredients;
        ingredientRow.Active = !boosterIcon.Active;
        foreach (var (part, label) in ingredients)
            label.Style = Theme.Bold(Theme.MinTextSize, Game.Instance.gameState().GetCureCount(part.medicine.reference) < part.amount
                ? Theme.BadTextColour : Theme.TextColour);
    }
}

/// <summary>A medicine that the player is dragging to the queue or to the machine itself.</summary>
public sealed class ProductionHoverDraggableMiniature(MedicineProductionMachine machine, MedicineProductionHover hover, MedicineRef medicine) : DraggedPicture
{
    bool canAddMedicineToProduction;

    public static ProductionHoverDraggableMiniature StartDrag(Element source, MedicineProductionMachine machine, MedicineProductionHover hover,
        MedicineRef medicine)
    {
        var picture = new Icon("Dragged medicine", Engine.Current.Ui.Tooltips, MedicineIcons.Of(medicine)) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 84, 84);
        return StartDrag(source, picture, new ProductionHoverDraggableMiniature(machine, hover, medicine));
    }

    protected override void UpdateDrag()
    {
        // End the drag if the panel has been closed or now belongs to another machine.
        if (hover.Owner != machine)
        {
            EndDrag();
            return;
        }
        var isOverTarget = hover.IsPointerOverQueue || machine.Covers(Engine.Current.World.Camera.PixelToGround(Engine.Current.Input.PointerPosition));
        if (isOverTarget == canAddMedicineToProduction) return;
        canAddMedicineToProduction = isOverTarget;
        var (from, to) = (Picture.Zoom, isOverTarget ? 1.2f : 1);
        Picture.Animate(Durations.Press, t => Picture.Zoom = from + (to - from) * t, channel: nameof(Picture.Zoom));
        hover.ShowAdditionalOnList(isOverTarget ? medicine : null);
    }

    protected override void OnDropped()
    {
        if (canAddMedicineToProduction) machine.AddMedicineToQueue(medicine);
    }
}
