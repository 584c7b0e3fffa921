using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>An elixir, or the collecting tool, that the player drags out of the hover onto tables.</summary>
public sealed class ProbeTableHoverElement : Component
{
    const float Size = 112, ElixirHeight = 146;
    const float LockedAlpha = 0.67f;

    readonly ProbeTable probTable;
    readonly MedicineRef? medicine;
    readonly Icon medicineImage;
    readonly Badge badge;

    readonly DragHandle? hand;
    ProbeTableTool? tool;

    /// <summary>Tells that the tile wants to be drawn to the tables; hops towards them.</summary>
    readonly Icon? arrow;

    ProbeTableHoverElement(Panel tile, ProbeTable table, MedicineRef? medicine, bool isLocked)
    {
        (probTable, this.medicine) = (table, medicine);
        medicineImage = new Icon("Icon", tile, medicine is null ? ProbeTableTool.CollectingIcon : MedicineIcons.Of(medicine)).Fill(12, 8, 12, medicine is null ? 16 : 62);
        badge = new Badge("Badge", tile) { Offset = new(-10, 10) };
        if (isLocked)
        {
            tile.PointerDown = _ => MedicineLockedTooltip.Open(medicine!);
            medicineImage.Alpha = LockedAlpha;
            new Icon("Lock", tile, Icons.Lock).Pin(At.BottomRight, 34, 34, -4, -6);
        }
        else
        {
            arrow = new Icon("Arrow", tile, Signs.Right) { Recolour = Theme.Orange.Face, Stands = true }.Centre(At.Top, 30, 30);
            hand = new DragHandle(tile, () => ProbeTableTool.UseOn(table, medicine))
            {
                PointerDown = _ => Pressed(), Dragged = static _ => { }, DragEnded = _ => ForgiveShakyTap(),
            };
        }
        if (medicine is null) new Label("Name", tile, Theme.Amount).Says("COLLECT").Strip(1, 20, -5, 4);
        else if (!isLocked && medicine.Entry is BaseElixirInfo elixir)
        {
            new Label("Name", tile, Theme.Amount).Says(elixir.Name).Strip(1, 22, -36, 5);
            new Icon("Panacea", tile, ProbeTable.Panacea).Pin(At.BottomLeft, 22, 22, 6, -10);
            new Label("Price", tile, Theme.Amount) { Text = $"{elixir.PanaceaAmount}", Align = Align.Left }.Pin(At.BottomLeft, 20, 22, 29, -10);
            new Label("Time", tile, Theme.Small) { Align = Align.Right, Text = UIController.GetFormattedShortTime((int)elixir.ProductionTime) }
                .Pin(At.BottomRight, 60, 22, -7, -10);
        }
        UpdateBadgeVisibility();
    }

    public static void Make(Element parent, ProbeTable table, MedicineRef? medicine, bool isLocked)
    {
        var tile = new Panel(medicine?.ToString() ?? "Collect", parent, isLocked ? Theme.LockedTile : Theme.Tile)
            .Sized(medicine is null ? 92 : Size, medicine is null ? 104 : ElixirHeight);
        tile.Add(new ProbeTableHoverElement(tile, table, medicine, isLocked));
    }

    protected override void OnFrame()
    {
        if (arrow is not { Active: true }) return;
        var (isAbove, hop) = (UIController.get.Hover<ProbeTableHover>().LiesAbove, 6 * MathF.Abs(MathF.Sin(Engine.Current.Clock.RealTime * 4)));
        arrow.Turn = isAbove ? 90 : -90;
        (arrow.AnchorMin, arrow.AnchorMax) = isAbove ? (At.Bottom, At.Bottom) : (At.Top, At.Top);
        arrow.Offset = new Vector2(0, isAbove ? 6 + hop : -6 - hop);
    }

    void UpdateBadgeVisibility() =>
        badge.Text = medicine is not null && MedicineBadgeHintsController.Get().GetMedicineNeededToHealCount(medicine) > 0 ? "!" : "";

    void Pressed()
    {
        ClickSound.Play();
        UpdateBadgeVisibility();
        medicineImage.Active = false;
        if (arrow is not null) arrow.Active = false;
        tool = ProbeTableTool.Initialize(hand!, probTable, medicine, ShowImage);
        UIController.get.Hover<ProbeTableHover>().MakeWay(true);
    }

    void ForgiveShakyTap()
    {
        if (tool is { IsDragged: false }) ProbeTableTool.UseOn(probTable, medicine);
    }

    void ShowImage()
    {
        if (!this.IsAlive()) return;
        medicineImage.Active = true;
        if (arrow is not null) arrow.Active = true;
        UIController.get.Hover<ProbeTableHover>().MakeWay(false);
    }
}
