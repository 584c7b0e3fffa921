namespace Wendmoor.Lab;

/// <summary>The popup with which the player collects vitamins in the maternity ward.</summary>
sealed class MaternityVitaminCollectorPopup : UIElement
{
    const float Gap = 12, Edge = 16, Star = 38, Stars = 3, Height = VitaminUI.Height + 2 * Edge + 72;

    readonly List<VitaminUI> cards = [];
    Element row = null!;
    StarsController starController = null!;

    protected override void Build()
    {
        var sheet = MakeFrame(4 * VitaminUI.Width + 3 * Gap + 2 * Edge + 24, Height, "VITAMINS/TAB");
        row = new Element("Glasses", sheet) { Layout = Layout.Row(Gap, across: Align.Centre, along: Align.Centre) }.Strip(0, VitaminUI.Height, Edge);
        starController = new StarsController("Stars", sheet, (int)Stars, Star).Pin(At.Bottom, Stars * Star, Star, 0, -12);
    }

    public void Open(IEnumerable<VitaminCollectorModel> glasses, int masteryLevel)
    {
        while (row.Children.Count > 0) row.Children[^1].Destroy();
        cards.Clear();
        foreach (var glass in glasses.OrderBy(static glass => glass.GetVitaminCollectorUnlockLevel())) cards.Add(VitaminUI.Make(row, glass));
        starController.Active = MasterableProperties.HasBegun;
        Frame.Size = Frame.Size with { Y = Height + (starController.Active ? Star : 0) };
        starController.SetStarsVisible(masteryLevel);
        Show(preservesHovers: true);
        foreach (var card in cards) card.PrepareContent();
    }
}
