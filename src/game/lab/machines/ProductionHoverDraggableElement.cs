using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>A medicine in the machine's panel, to be drawn into it or tapped.</summary>
public sealed class ProductionHoverDraggableElement : Component
{
    const float Size = 96, LockedAlpha = 0.67f;

    readonly MedicineRef medicine;
    readonly Label? amount;
    readonly Badge badge;
    int shown = -1;

    ProductionHoverDraggableElement(Panel tile, MedicineProductionMachine machine, MedicineProductionHover hover, MedicineRef medicine, bool isLocked)
    {
        this.medicine = medicine;
        var medicineImage = new Icon("Icon", tile, MedicineIcons.Of(medicine)).Fill(12, 6, 12, 18);
        badge = new Badge("Badge", tile) { Offset = new(-10, 10) };
        if (isLocked)
        {
            medicineImage.Alpha = LockedAlpha;
            new Icon("Lock", tile, Icons.Lock).Pin(At.BottomRight, 34, 34, -4, -6);
            tile.PointerDown = _ => MedicineLockedTooltip.Open(medicine);
            return;
        }
        amount = new Label("Amount", tile, Theme.Amount).Strip(1, 22, -4, 4);
        DragHandle hand = null!;
        hand = new DragHandle(tile, () => machine.AddMedicineToQueue(medicine))
        {
            Explain = () => MedicineTooltip.Open(medicine, showPrerequisites: true).Spare(hover.Bubble),
            DragBegan = _ =>
            {
                medicineImage.Active = false;
                ProductionHoverDraggableMiniature.Take(hand, machine, hover, medicine).Ended = () => { if (this.IsAlive()) medicineImage.Active = true; };
            },
        };
        UpdateBadgeVisibility();
    }

    public static void Make(Element parent, MedicineProductionMachine machine, MedicineProductionHover hover, MedicineRef medicine, bool isLocked)
    {
        var tile = new Panel(medicine.ToString(), parent, isLocked ? Theme.LockedTile : Theme.Tile).Sized(Size, Size);
        tile.Add(new ProductionHoverDraggableElement(tile, machine, hover, medicine, isLocked));
    }

    protected override void OnFrame()
    {
        if (amount is null || Game.Instance.gameState().GetCureCount(medicine) is var held && held == shown) return;
        amount.Text = $"× {shown = held}";
        UpdateBadgeVisibility();
    }

    /// <summary>Patients still lack it.</summary>
    public void UpdateBadgeVisibility() =>
        badge.Text = amount is not null && MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicine) > 0 ? "!" : "";
}

/// <summary>A medicine in the player's hand, on its way to the queue or into the machine itself.</summary>
public sealed class ProductionHoverDraggableMiniature(MedicineProductionMachine room, MedicineProductionHover hover, MedicineRef medicine) : DraggedPicture
{
    bool canAddMedicineToProduction;

    public static ProductionHoverDraggableMiniature Take(Element source, MedicineProductionMachine room, MedicineProductionHover hover, MedicineRef medicine)
    {
        var picture = new Icon("Dragged medicine", Engine.Current.Ui.Tooltips, MedicineIcons.Of(medicine)) { Stands = true }.Centre(At.TopLeft, 84, 84);
        return Take(source, picture, new ProductionHoverDraggableMiniature(room, hover, medicine));
    }

    protected override void Moved()
    {
        if (!room.IsAlive())
        {
            PutAway();
            return;
        }
        var isOver = hover.IsOverQueue || IsOverMachine(Engine.Current.Input.Pointer);
        if (isOver == canAddMedicineToProduction) return;
        canAddMedicineToProduction = isOver;
        var (from, to) = (Picture.Zoom, isOver ? 1.2f : 1);
        Picture.Animate(Pace.Press, t => Picture.Zoom = from + (to - from) * t, channel: nameof(Picture.Zoom));
        if (hover.Owner == room) hover.ShowAdditionalOnList(isOver ? medicine : null);
    }

    protected override void Dropped()
    {
        if (hover.Owner == room) hover.ShowAdditionalOnList(null);
        if (canAddMedicineToProduction) room.AddMedicineToQueue(medicine);
    }

    bool IsOverMachine(Vector2 pixel)
    {
        var ground = Engine.Current.World.Camera.GroundAt(pixel);
        var (x, y) = (ground.X - room.position.x + 0.5f, ground.Z - room.position.y + 0.5f);
        return x >= 0 && y >= 0 && x <= room.actualData.tilesX && y <= room.actualData.tilesY;
    }
}
