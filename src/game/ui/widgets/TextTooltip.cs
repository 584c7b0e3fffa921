namespace Wendmoor.SimpleUI;

/// <summary>
/// A tooltip with a title and a text, for example to explain an icon while the player presses it:
/// <code>icon.PointerDown = _ =&gt; TextTooltip.Open(medicine, cures: true, producedIn: false, showProductionTime: true);</code>
/// </summary>
public sealed class TextTooltip : Tooltip
{
    sealed class Slot { public TextTooltip? Tooltip; }
    static readonly PerRun<Slot> slot = new(() => new());

    const float Width = 240, Padding = 14;

    readonly Label title, description, time;

    TextTooltip(Element panel)
    {
        panel.Layout = Layout.Column(2, Padding, Align.Left);
        title = AddLine("Title", Theme.TooltipTitle);
        description = AddLine("Description", Theme.TooltipText);
        time = AddLine("Time", Theme.Amount);

        Label AddLine(string name, TextStyle style) => new Label(name, panel, style) { Wraps = true, Align = Align.Left }.FillColumnWidth();
    }

    /// <summary>The shared tooltip; null if there is none.</summary>
    public static TextTooltip? Instance => slot.Value.Tooltip is { IsDestroyed: false } tooltip ? tooltip : null;

    /// <param name="cures">Whether to name the disease that the medicine cures. If there is none, the tooltip says where the medicine is produced.</param>
    public static TextTooltip Open(MedicineRef medicine, bool cures, bool producedIn, bool showProductionTime)
    {
        var name = Texts.Get(medicine.Entry.Name);
        if (medicine.type == MedicineType.Special) return Show(name, Texts.Get(medicine.id switch
        {
            3 => "SPECIAL_ITEMS/SHOVEL_TOOLTIP",
            < 3 => "SPECIAL_ITEMS/SPECIAL_STORAGE_TOOLTIP",
            _ => "SPECIAL_ITEMS/SPECIAL_TANK_TOOLTIP",
        }));
        if (medicine.type == MedicineType.Fake) return Show(name, Texts.Get("CHILDREN_REWARD"));
        var entry = medicine.Entry;
        var text = cures && entry.Disease is { } disease ? Texts.Get("TOOLTIP_CURES", Texts.Get(disease.Name))
            : medicine.type == MedicineType.BasePlant ? Texts.Get("TOOLTIP_GROW_ON_PLANTATION")
            : (cures || producedIn) && GameData.Current.ObjectInfos.Find(entry.ProducedInTag) is { } maker
                ? Texts.Get("TOOLTIP_PRODUCED_IN", Texts.Get(maker.ShopTitle)) : "";
        return Show(name, text, showProductionTime ? UIController.GetFormattedTime((int)entry.ProductionTime) : "");
    }

    public static TextTooltip Open(DiseaseDatabaseEntry disease, MedicineRef medicine) =>
        Show(Texts.Get(disease.Name), Texts.Get("TOOLTIP_CURED_WITH", Texts.Get(medicine.Entry.Name)));

    public static TextTooltip Open(string title, string? desc) => Show(title, desc ?? "");
    public static TextTooltip OpenSingleText(string singleText) => Show(singleText, "");

    /// <summary>Shows a tooltip without a title.</summary>
    /// <param name="shifted">Whether the tooltip is moved to the right by half its width.</param>
    public static TextTooltip Open(string singleText, bool shifted) => Show("", singleText, shift: shifted ? Width / 2 : 0);

    static TextTooltip Show(string title, string description, string time = "", float shift = 0)
    {
        var tooltip = Instance ?? (slot.Value.Tooltip = Make());
        Fill(tooltip.title, title);
        Fill(tooltip.description, description);
        Fill(tooltip.time, time);
        tooltip.Panel.VisualOffset = new(shift, 0);
        tooltip.ShowAtPointer();
        return tooltip;
    }

    static void Fill(Label label, string text)
    {
        label.Text = text;
        label.Active = text.Length > 0;
    }

    static TextTooltip Make()
    {
        var panel = new Panel("Tooltip", Engine.Current.Ui.Tooltips, Theme.Tooltip) { BlocksPointer = false, AutoSize = AutoSize.Height }.Pin(Anchor.TopLeft, Width, 0);
        return panel.Add(new TextTooltip(panel));
    }
}
