using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

/// <summary>
/// Creates the tiles in the panel of a probe table. From an unlocked tile, the player drags an elixir or the collecting tool onto the tables.
/// </summary>
static class ProbeTableHoverElement
{
    static readonly Vector2 ElixirSize = new(112, 146), CollectToolSize = new(92, 104);

    /// <returns>What updates the tile; null if nothing in it can change.</returns>
    public static Action? Make(Element parent, ProbeTable table, MedicineRef? medicine, bool isLocked)
    {
        var hover = UIController.get.Hover<ProbeTableHover>();
        if (isLocked)
        {
            ToolTile.MakeLocked(parent, medicine!, ElixirSize, AddPicture, hover);
            return null;
        }
        var tile = ToolTile.Make(parent, medicine?.ToString() ?? "Collect", medicine is null ? CollectToolSize : ElixirSize, AddPicture, hover,
            (handle, onEnd) => ProbeTableTool.Initialize(handle, table, medicine, onEnd), () => ProbeTableTool.UseOn(table, medicine));
        if (medicine?.Entry is not BaseElixirInfo elixir)
        {
            new Label("Name", tile, Theme.Amount).WithTextKey("COLLECT").FillWidthAtBottom(20, -5, 4);
            return null;
        }
        new Label("Name", tile, Theme.Amount).WithTextKey(elixir.Name).FillWidthAtBottom(38, -31, 4);
        new Icon("Panacea", tile, ProbeTable.PanaceaIcon).Pin(Anchor.BottomLeft, 22, 22, 6, -10);
        new Label("Price", tile, Theme.Amount) { Text = $"{elixir.PanaceaAmount}", Align = Align.Left }.Pin(Anchor.BottomLeft, 20, 22, 29, -10);
        var time = new Label("Time", tile, Theme.SmallText) { Align = Align.Right }.Pin(Anchor.BottomRight, 60, 22, -7, -10);
        return () =>
        {
            time.Text = UIController.GetFormattedShortTime((int)elixir.ProductionTime);
            ToolTile.UpdateNeededIcon(tile, medicine);
        };

        Element AddPicture(Element tile) =>
            new Icon("Icon", tile, medicine is null ? ProbeTableTool.CollectingIcon : MedicineIcons.Of(medicine)).Fill(12, 8, 12, medicine is null ? 16 : 70);
    }
}
