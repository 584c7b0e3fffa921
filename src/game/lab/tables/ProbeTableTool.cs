using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Hospital;

public enum TableToolType { collect = 0, fill = 1 }

/// <summary>
/// Hangs on the pointer as long as it is held. Every table that it comes over is filled with its elixir, or gives away what is ready.
/// </summary>
public sealed class ProbeTableTool : Component
{
    const float Size = 76, TableHeight = 0.4f;

    static readonly PerRun<List<IFillable>> fillables = new(() => []);
    static readonly PerRun<List<ICollectable>> collectables = new(() => []);

    /// <summary>All tables on the map.</summary>
    public static List<IFillable> fillable => fillables.Value;
    public static List<ICollectable> collectable => collectables.Value;

    readonly Element frame;
    readonly ProbeTable probTable;
    readonly MedicineRef? medicine;
    readonly Label? panaceaAmount;
    readonly Action onEnd;
    Vector2 place;

    ProbeTableTool(Element frame, ProbeTable table, MedicineRef? medicine, Action onEnd)
    {
        (this.frame, probTable, this.medicine, this.onEnd) = (frame, table, medicine, onEnd);
        new Icon("Icon", frame, medicine is null ? CollectingIcon : MedicineIcons.Of(medicine)) { Stands = true }.Fill();
        if (medicine is null) return;
        var price = new Panel("Price", frame, Theme.Tooltip) { BlocksPointer = false }.Centre(At.Top, 112, 34, y: -24);
        new Icon("Panacea", price, ProbeTable.Panacea).Pin(At.Left, 26, 26, 8);
        panaceaAmount = new Label("Amount", price).Fill(36, 0, 8, 0);
    }

    public static IconArt CollectingIcon => Icons.Flask;

    public TableToolType type => medicine is null ? TableToolType.collect : TableToolType.fill;
    int panaceaNeed => (medicine?.Entry as BaseElixirInfo)?.PanaceaAmount ?? 0;

    /// <param name="med">What it fills tables with; nothing for the tool that collects.</param>
    /// <param name="onEnd">The player has let go.</param>
    public static ProbeTableTool Initialize(ProbeTable table, MedicineRef? med, Action onEnd)
    {
        var frame = new Element("ProbeTableTool", Engine.Current.Ui.Toasts).Centre(At.TopLeft, Size, Size);
        var tool = frame.Add(new ProbeTableTool(frame, table, med, onEnd));
        UIController.get.ActiveTool = frame;
        tool.place = PlaceUnderPointer();
        tool.Follow();
        tool.ActualisePanaceaCounter();
        frame.Animate(Pace.Appear, t => frame.Zoom = 0.6f + 0.4f * t, Ease.Pop);
        return tool;
    }

    protected override void OnEnabled()
    {
        PanaceaCollector.OnPanaceaAmountChanged += ActualisePanaceaCounter;
        Engine.Current.Ui.Placing += Follow;
    }

    protected override void OnDisabled()
    {
        PanaceaCollector.OnPanaceaAmountChanged -= ActualisePanaceaCounter;
        Engine.Current.Ui.Placing -= Follow;
        if (UIController.Current is { } hub && hub.ActiveTool == frame) hub.ActiveTool = null;
    }

    void ActualisePanaceaCounter()
    {
        if (panaceaAmount is null) return;
        var there = GameState.Get().CheckPanaceaAmount();
        (panaceaAmount.Text, panaceaAmount.Style) = ($"{there}/{panaceaNeed}", Theme.Bold(18, there < panaceaNeed ? Theme.TextBad : Theme.Text));
    }

    // Above the finger, so that it doesn't hide the table.
    void Follow() => frame.Offset = Engine.Current.Ui.Pointer.Position - new Vector2(0, Size * 0.35f);

    protected override void OnFrame()
    {
        if (!probTable.IsAlive() || probTable.map.VisitingMode)
        {
            Close();
            return;
        }
        // A quick finger crosses several tables between two steps.
        var (from, to) = (place, PlaceUnderPointer());
        var steps = Math.Clamp((int)(Vector2.Distance(from, to) * 3) + 1, 1, 200);
        var last = TileAt(from);
        for (var i = 1; i <= steps; i++)
        {
            if (TileAt(Vector2.Lerp(from, to, (float)i / steps)) is var tile && tile == last) continue;
            last = tile;
            CheckTablesForAction(tile);
        }
        place = to;
        if (Engine.Current.Input is var hand && !hand.IsHeld(MouseButton.Left) && hand.Touches.Count == 0) Close();
    }

    public void CheckTablesForAction(Vector2i position)
    {
        var hasWorked = false;
        if (medicine is null) foreach (var table in collectable.ToArray()) hasWorked |= table.Collect(position);
        else foreach (var table in fillable.ToArray()) hasWorked |= table.Fill(position, medicine);
        if (hasWorked) probTable.CloseHover();
    }

    // The pointer shows at a table's top and not at the ground, which is seen behind it.
    static Vector2 PlaceUnderPointer()
    {
        var ray = Engine.Current.World.Camera.RayAt(Engine.Current.Input.Pointer);
        var at = ray.From + ray.Way * ((TableHeight - ray.From.Y) / ray.Way.Y);
        return new Vector2(at.X, at.Z);
    }

    static Vector2i TileAt(Vector2 place) => new((int)MathF.Floor(place.X + 0.5f), (int)MathF.Floor(place.Y + 0.5f));

    public void Close()
    {
        onEnd();
        frame.Destroy();
    }
}
