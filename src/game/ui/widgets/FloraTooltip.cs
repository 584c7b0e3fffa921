namespace Wendmoor.Hospital;

/// <summary>A tooltip that says where a garden plant is collected.</summary>
public sealed class FloraTooltip : SharedTooltip
{
    Label medicineName = null!, medicineDescription = null!;

    protected override void Build()
    {
        medicineName = new Label("Name", Panel, Theme.TooltipTitle).FillWidthAtTop(30, 8, 10);
        medicineDescription = new Label("Text", Panel, Theme.TooltipText) { Wraps = true }.Fill(12, 36, 12, 8);
    }

    public static FloraTooltip Open(MedicineRef medicine)
    {
        var tooltip = GetShared<FloraTooltip>();
        tooltip.medicineName.Text = Texts.Get(medicine.Entry.Name);
        tooltip.medicineDescription.Text = Texts.Get("COLLECT_FROM", Texts.Get("PLANTATION"));
        tooltip.Show(230, 92);
        return tooltip;
    }
}
