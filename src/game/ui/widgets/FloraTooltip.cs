namespace Wendmoor.Hospital;

/// <summary>Says of a garden plant where it is collected.</summary>
public sealed class FloraTooltip : SharedTooltip
{
    Label medicineName = null!, medicineDescription = null!;

    protected override void Build()
    {
        medicineName = new Label("Name", Panel, Theme.TooltipTitle).Strip(0, 30, 8, 10);
        medicineDescription = new Label("Text", Panel, Theme.TooltipText) { Wraps = true }.Fill(12, 36, 12, 8);
    }

    public static FloraTooltip Open(MedicineRef medicine)
    {
        var tooltip = Shared<FloraTooltip>();
        tooltip.medicineName.Text = Texts.Get(medicine.Entry.Name);
        tooltip.medicineDescription.Text = Texts.Get("COLLECT_FROM", GetProperCaseString(Texts.Get("PLANTATION")));
        tooltip.Show(230, 92);
        return tooltip;
    }

    /// <summary>Each word with one capital, for names that stand in capitals elsewhere.</summary>
    public static string GetProperCaseString(string wrongCaseString) =>
        string.Join(' ', wrongCaseString.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(word => char.ToUpperInvariant(word[0]) + word[1..].ToLowerInvariant()));
}
