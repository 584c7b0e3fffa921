using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Lab;

public enum TableToolType { collect = 0, fill = 1 }

/// <summary>
/// Every table that it comes over is filled with its elixir, or gives away what is ready.
/// </summary>
public sealed class ProbeTableTool : DraggedPicture
{
    const float Size = 76, TableHeight = 0.4f, TapRange = 14;
    static readonly Vector2 InfoSize = new(200, 66);

    static readonly PerRun<List<IFillable>> fillables = new(() => []);
    static readonly PerRun<List<ICollectable>> collectables = new(() => []);

    /// <summary>All tables on the map.</summary>
    public static List<IFillable> fillable => fillables.Value;
    public static List<ICollectable> collectable => collectables.Value;

    readonly Element frame;
    readonly ProbeTable probTable;
    readonly MedicineRef? medicine;
    readonly Panel? info;
    readonly Label? panaceaAmount, storageAmount;
    readonly Vector2 taken = Engine.Current.Ui.Pointer.Position;
    Vector2 place;

    /// <summary>It has left the place where it was taken.</summary>
    internal bool IsDragged { get; private set; }

    ProbeTableTool(Element frame, ProbeTable table, MedicineRef? medicine)
    {
        // Above the finger, so that it doesn't hide the table.
        (this.frame, probTable, this.medicine, Aside) = (frame, table, medicine, new Vector2(0, Size * -0.35f));
        new Icon("Icon", frame, medicine is null ? CollectingIcon : MedicineIcons.Of(medicine)) { Stands = true }.Fill();
        if (medicine is null) return;
        info = new Panel("Info", frame, Theme.Tooltip) { BlocksPointer = false }.Centre(At.Middle, InfoSize.X, InfoSize.Y);
        new Label("Name", info, Theme.Bold(18)).Says(medicine.Entry.Name).Strip(0, 26, 6, 8);
        new Icon("Panacea", info, ProbeTable.Panacea).Pin(At.BottomLeft, 26, 26, 18, -6);
        panaceaAmount = new Label("Price", info) { Align = Align.Left }.Pin(At.BottomLeft, 70, 26, 48, -6);
        new Icon("Tank", info, Icons.Flask).Pin(At.BottomRight, 26, 26, -50, -6);
        storageAmount = new Label("Stock", info, Theme.Bold(18)) { Align = Align.Left }.Pin(At.BottomRight, 34, 26, -12, -6);
    }

    public static IconArt CollectingIcon => Icons.Flask;

    public TableToolType type => medicine is null ? TableToolType.collect : TableToolType.fill;
    int panaceaNeed => (medicine?.Entry as BaseElixirInfo)?.PanaceaAmount ?? 0;

    /// <param name="med">What it fills tables with; nothing for the tool that collects.</param>
    /// <param name="onEnd">The player has let go.</param>
    public static ProbeTableTool Initialize(Element source, ProbeTable table, MedicineRef? med, Action onEnd)
    {
        var frame = new Element("ProbeTableTool", Engine.Current.Ui.Toasts).Centre(At.TopLeft, Size, Size);
        var tool = Take(source, frame, new ProbeTableTool(frame, table, med) { Ended = onEnd });
        UIController.get.ActiveTool = frame;
        tool.place = PlaceUnderPointer();
        tool.ActualisePanaceaCounter();
        return tool;
    }

    /// <summary>Does at one table what the tool does, without a drag.</summary>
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
        if (UIController.Current is { } hub && hub.ActiveTool == frame) hub.ActiveTool = null;
    }

    void ActualisePanaceaCounter()
    {
        if (panaceaAmount is null) return;
        var there = GameState.Get().CheckPanaceaAmount();
        (panaceaAmount.Text, panaceaAmount.Style) = ($"{there}/{panaceaNeed}", Theme.Bold(18, there < panaceaNeed ? Theme.TextBad : Theme.Text));
        storageAmount!.Text = $"{Game.Instance.gameState().GetCureCount(medicine!)}";
    }

    protected override void Follow()
    {
        base.Follow();
        IsDragged |= Vector2.Distance(Engine.Current.Ui.Pointer.Position, taken) > TapRange;
        if (info is null) return;
        // Beside the tool: the tables to which it is drawn lie above it.
        var at = frame.Offset;
        var aside = (Size + InfoSize.X) / 2 + 4;
        info.Offset = new Vector2(at.X - aside < InfoSize.X / 2 ? aside : -aside, Math.Max(0, InfoSize.Y / 2 - at.Y));
    }

    protected override void Moved()
    {
        // Behind a popup, as that of a full tank, nobody sees what it does.
        if (!probTable.IsAlive() || probTable.map.VisitingMode || UIController.get.isAnyPopupActive())
        {
            PutAway();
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
}
