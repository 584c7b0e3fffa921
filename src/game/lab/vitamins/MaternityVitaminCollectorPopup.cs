namespace Wendmoor.Lab;

sealed class MaternityVitaminCollectorPopup : UIElement
{
    const float Gap = 12, Margin = 16, StarSize = 38, StarCount = 3, Height = VitaminUI.Height + 2 * Margin + 72;

    readonly List<VitaminUI> cards = [];
    Element row = null!;
    StarsController starController = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(4 * VitaminUI.Width + 3 * Gap + 2 * Margin + 24, Height, "VITAMINS/TAB");
        row = new Element("Glasses", sheet) { Layout = Layout.Row(Gap, across: Align.Centre, along: Align.Centre) }.FillWidthAtTop(VitaminUI.Height, Margin);
        starController = new StarsController("Stars", sheet, (int)StarCount, StarSize).Pin(Anchor.Bottom, StarCount * StarSize, StarSize, 0, -12);
    }

    public void Open(IEnumerable<VitaminCollectorModel> glasses, int masteryLevel)
    {
        while (row.Children.Count > 0) row.Children[^1].Destroy();
        cards.Clear();
        foreach (var glass in glasses.OrderBy(static glass => glass.GetVitaminCollectorUnlockLevel())) cards.Add(VitaminUI.Make(row, glass));
        starController.Active = MasterableProperties.IsUnlocked;
        Frame.Size = Frame.Size with { Y = Height + (starController.Active ? StarSize : 0) };
        starController.SetStarsVisible(masteryLevel);
        Show(preservesHovers: true);
        foreach (var card in cards) card.PrepareContent();
    }
}
