using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>Shows how much of a medicine the player has, and how or where it is made.</summary>
public sealed class MedicineTooltip : SharedTooltip
{
    const float Width = 268, HeaderHeight = 88, IngredientsHeight = 74;

    Label medicineName = null!, medicineAmount = null!, textTipSourceRoom = null!, productionTime = null!;
    Icon picture = null!, clock = null!, storageImage = null!, boosterImg = null!;
    Element prerequisites = null!;

    protected override void Build()
    {
        picture = new Icon("Picture", Panel).Pin(Anchor.TopLeft, 56, 56, 12, 14);
        medicineName = new Label("Name", Panel, Theme.TooltipTitle) { Align = Align.Left }.Pin(Anchor.TopLeft, Width - 92, 26, 80, 12);
        storageImage = new Icon("Store", Panel).Pin(Anchor.TopLeft, 22, 22, 80, 43);
        medicineAmount = new Label("Amount", Panel, Theme.Amount) { Align = Align.Left }.Pin(Anchor.TopLeft, 40, 24, 104, 42);
        clock = new Icon("Clock", Panel, Icons.Clock).Pin(Anchor.TopLeft, 18, 18, 146, 45);
        productionTime = new Label("Time", Panel, Theme.TooltipText) { Align = Align.Left }.Pin(Anchor.TopLeft, 96, 24, 168, 42);
        textTipSourceRoom = new Label("Source", Panel, Theme.TooltipText) { Align = Align.Left, Wraps = true }.Pin(Anchor.TopLeft, Width - 154, 40, 146, 34);
        prerequisites = new Element("Ingredients", Panel) { Layout = Layout.Row(6, along: Align.Centre) }.FillWidthAtBottom(IngredientsHeight, -8, 8);
        boosterImg = new Icon("Booster", Panel, Icons.Energy).Pin(Anchor.BottomLeft, 46, 46, 16, -20);
        new Label("Text", boosterImg, Theme.TooltipText) { Wraps = true, Align = Align.Left }.WithTextKey("MACHINE/NO_INGREDIENTS").Pin(Anchor.Left, Width - 84, 46, 54);
    }

    /// <summary>Shows how the medicine is made.</summary>
    public static MedicineTooltip Open(MedicineRef medicine, bool showPrerequisites)
    {
        var tooltip = GetShared<MedicineTooltip>();
        var entry = medicine.Entry;
        tooltip.ShowHeader(entry, UIController.GetFormattedTime((int)entry.ProductionTime), source: null);
        var needsNoIngredients = BoosterManager.Instance.NeedsNoIngredients;
        var ingredients = showPrerequisites && !needsNoIngredients ? entry.Prerequisities : [];
        tooltip.ShowIngredients(ingredients);
        tooltip.boosterImg.Active = needsNoIngredients;
        tooltip.Show(Width, HeaderHeight + (ingredients.Count > 0 || needsNoIngredients ? IngredientsHeight : 0));
        return tooltip;
    }

    /// <summary>Shows where the medicine is made.</summary>
    public static MedicineTooltip Open(MedicineRef medicine)
    {
        var tooltip = GetShared<MedicineTooltip>();
        tooltip.ShowHeader(medicine.Entry, time: null, medicine.type == MedicineType.BaseElixir ? "MADE_IN_TUBES" : "MADE_IN_MIXER");
        tooltip.ShowIngredients([]);
        tooltip.boosterImg.Active = false;
        tooltip.Show(Width, HeaderHeight);
        return tooltip;
    }

    void ShowHeader(MedicineDatabaseEntry entry, string? time, string? source)
    {
        var availableAmount = Game.Instance.gameState().GetCureCount(entry.reference);
        picture.Art = MedicineIcons.Of(entry.reference);
        medicineName.Text = Texts.Get(entry.Name);
        medicineAmount.Text = $"{availableAmount}";
        medicineAmount.Style = Theme.Bold(16, availableAmount > 0 ? Theme.TextColour : Theme.BadTextColour);
        // ElixirStorageCounter uses the same icons.
        storageImage.Art = entry.isTankStorageItem ? Icons.Flask : Icons.Bottle(Fill.Gradient(0xFF9A8A, 0xE5544C));
        clock.Active = time is not null;
        productionTime.Active = time is not null;
        textTipSourceRoom.Active = source is not null;
        productionTime.Text = time ?? "";
        textTipSourceRoom.Text = source is null ? "" : Texts.Get(source);
    }

    void ShowIngredients(IReadOnlyList<MedicinePrerequisite> ingredients)
    {
        while (prerequisites.Children.Count > 0) prerequisites.Children[^1].Destroy();
        foreach (var (medicine, amount) in ingredients)
        {
            var availableAmount = Game.Instance.gameState().GetCureCount(medicine.reference);
            var tile = new Panel(medicine.Name, prerequisites, Theme.Well).Sized(58, 66);
            new Icon("Icon", tile, MedicineIcons.Of(medicine.reference)).Pin(Anchor.Top, 38, 38, y: 4);
            new Label("Amount", tile, Theme.Bold(Theme.MinTextSize, availableAmount < amount ? Theme.BadTextColour : Theme.TextColour)) { Text = $"{availableAmount}/{amount}" }.FillWidthAtBottom(22, -2, 2);
        }
    }
}
