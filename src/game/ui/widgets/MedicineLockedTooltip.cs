using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>A tooltip that says at which level a medicine is unlocked.</summary>
public sealed class MedicineLockedTooltip : SharedTooltip
{
    Label unlockedText = null!;

    protected override void Build()
    {
        new Icon("Lock", Panel, Icons.Lock).Pin(Anchor.Left, 30, 30, 12);
        unlockedText = new Label("Text", Panel, Theme.TooltipTitle) { Align = Align.Left }.Fill(50, 8, 12, 8);
    }

    public static MedicineLockedTooltip Open(MedicineRef medicine)
    {
        var tooltip = GetShared<MedicineLockedTooltip>();
        tooltip.unlockedText.Text = Texts.Get("UNLOCKS_AT", medicine.Entry.minimumLevel);
        tooltip.Show(230, 52);
        return tooltip;
    }
}
