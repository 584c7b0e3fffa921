namespace Wendmoor.SimpleUI;

/// <summary>
/// A row or a column of cards that the player can scroll through. A tap selects a card. The selected card is highlighted and scrolls into view.
/// </summary>
public sealed class CardSelector : ScrollView
{
    readonly List<Panel> cards = [];

    public CardSelector(string name, SceneObject parent, float gap = 10, bool isVertical = false) : base(name, parent, isHorizontal: !isVertical) =>
        Content.Layout = isVertical ? Platform.Ui.Layout.Column(gap, new Insets(6, 6, 6, 6)) : Platform.Ui.Layout.Row(gap, new Insets(6, 6, 6, 6));

    /// <summary>The index of the selected card; -1 if no card is selected.</summary>
    public int SelectedIndex { get; private set; } = -1;

    /// <summary>Called when another card has been selected, by the player or by the program.</summary>
    public Action<int>? SelectionChanged { get; set; }

    /// <summary>Adds an empty card for the caller to fill.</summary>
    public Panel Add(string name, float width, float height)
    {
        var index = cards.Count;
        var card = new Panel(name, Content, Theme.Tile).Sized(width, height);
        new Button("Choose", card) { Colours = null, Clicked = () => Select(index) }.Fill();
        cards.Add(card);
        return card;
    }

    public void Select(int index)
    {
        if (index == SelectedIndex || index < 0 || index >= cards.Count) return;
        SelectedIndex = index;
        for (var i = 0; i < cards.Count; i++) cards[i].Style = i == index ? Theme.HighlightedTile : Theme.Tile;
        ScrollIntoView(cards[index]);
        SelectionChanged?.Invoke(index);
    }

    public void ScrollToSelected()
    {
        if (SelectedIndex >= 0) ScrollIntoView(cards[SelectedIndex]);
    }

    public void Clear()
    {
        foreach (var card in cards) card.Destroy();
        cards.Clear();
        SelectedIndex = -1;
    }
}
