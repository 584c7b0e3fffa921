using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

public enum TableToolType { collect = 0, fill = 1 }

/// <summary>
/// An elixir or the collecting tool, while the player is dragging it over probe tables. It fills the empty tables that it passes, or empties the
/// finished ones.
/// </summary>
public sealed class ProbeTableTool : SweepTool
{
    static readonly PerRun<List<IFillable>> fillables = new(() => []);
    static readonly PerRun<List<ICollectable>> collectables = new(() => []);

    /// <summary>All probe tables on the map.</summary>
    public static List<IFillable> fillable => fillables.Value;
    public static List<ICollectable> collectable => collectables.Value;

    readonly ProbeTable probTable;
    readonly MedicineRef? medicine;
    readonly Label? panaceaAmount, storageAmount;
    Vector2i lastTile;

    ProbeTableTool(ProbeTable table, MedicineRef? medicine) : base(MakeFrame("ProbeTableTool"))
    {
        probTable = table;
        this.medicine = medicine;
        lastTile = GetTile(GetPositionUnderPointer());
        new Icon("Icon", Frame, medicine is null ? CollectingIcon : MedicineIcons.Of(medicine)) { HasWhiteRim = true }.Fill();
        if (medicine is null) return;
        var info = MakeInfoPanel();
        new Label("Name", info, Theme.Bold(18)).WithTextKey(medicine.Entry.Name).FillWidthAtTop(26, 6, 8);
        new Icon("Panacea", info, ProbeTable.PanaceaIcon).Pin(Anchor.BottomLeft, 26, 26, 18, -6);
        panaceaAmount = new Label("Price", info) { Align = Align.Left }.Pin(Anchor.BottomLeft, 70, 26, 48, -6);
        new Icon("Tank", info, Icons.Flask).Pin(Anchor.BottomRight, 26, 26, -50, -6);
        storageAmount = new Label("Stock", info, Theme.Bold(18)) { Align = Align.Left }.Pin(Anchor.BottomRight, 34, 26, -12, -6);
    }

    public static IconArt CollectingIcon => Icons.Flask;

    public TableToolType type => medicine is null ? TableToolType.collect : TableToolType.fill;
    int panaceaNeed => (medicine?.Entry as BaseElixirInfo)?.PanaceaAmount ?? 0;

    /// <param name="med">The elixir with which the tool fills tables; null for the collecting tool.</param>
    /// <param name="onEnd">Called when the tool has been put away.</param>
    public static ProbeTableTool Initialize(Element source, ProbeTable table, MedicineRef? med, Action onEnd)
    {
        var tool = StartDrag(source, new ProbeTableTool(table, med), onEnd);
        tool.ActualisePanaceaCounter();
        return tool;
    }

    /// <summary>Uses the tool on a single table, without a drag.</summary>
    public static void UseOn(ProbeTable table, MedicineRef? medicine)
    {
        if (medicine is null ? table.Collect(table.position) : table.Fill(table.position, medicine)) table.CloseHover();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PanaceaCollector.OnPanaceaAmountChanged += ActualisePanaceaCounter;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        PanaceaCollector.OnPanaceaAmountChanged -= ActualisePanaceaCounter;
    }

    void ActualisePanaceaCounter()
    {
        if (panaceaAmount is null) return;
        var available = GameState.Get().CheckPanaceaAmount();
        panaceaAmount.Text = $"{available}/{panaceaNeed}";
        panaceaAmount.Style = Theme.Bold(18, available < panaceaNeed ? Theme.BadTextColour : Theme.TextColour);
        storageAmount!.Text = $"{Game.Instance.gameState().GetCureCount(medicine!)}";
    }

    protected override float TargetHeight => 0.4f;
    protected override bool CanBeUsed => probTable.IsAlive() && !probTable.map.VisitingMode;

    protected override void UseAt(Vector2 point)
    {
        if (GetTile(point) is var tile && tile == lastTile) return;
        lastTile = tile;
        CheckTablesForAction(tile);
    }

    public void CheckTablesForAction(Vector2i position)
    {
        var hasChangedTable = false;
        if (medicine is null) foreach (var table in collectable.ToArray()) hasChangedTable |= table.Collect(position);
        else foreach (var table in fillable.ToArray()) hasChangedTable |= table.Fill(position, medicine);
        if (hasChangedTable) probTable.CloseHover();
    }

    static Vector2i GetTile(Vector2 point) => new((int)MathF.Floor(point.X + 0.5f), (int)MathF.Floor(point.Y + 0.5f));
}
