namespace Wendmoor.SimpleUI;

/// <summary>
/// A row or a column of cards, such as those of the beds in a ward. The player scrolls through the cards and taps one to select it. The selected card is
/// highlighted and scrolls into view.
/// </summary>
public sealed class SwipeRow : ScrollView
{
    readonly List<Panel> cards = [];

    public SwipeRow(string name, SceneObject parent, float gap = 10, bool isUpright = false) : base(name, parent, isHorizontal: !isUpright) =>
        Content.Layout = isUpright ? Platform.Ui.Layout.Column(gap, new Insets(6, 6, 6, 6)) : Platform.Ui.Layout.Row(gap, new Insets(6, 6, 6, 6));

    /// <summary>The index of the selected card; -1 if no card is selected.</summary>
    public int Chosen { get; private set; } = -1;

    /// <summary>Called when another card has been selected, by the player or by the program.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Adds an empty card for the caller to fill.</summary>
    public Panel Add(string name, float width, float height)
    {
        var index = cards.Count;
        var card = new Panel(name, Content, Theme.Tile).Sized(width, height);
        new Button("Choose", card) { Look = null, Clicked = () => Choose(index) }.Fill();
        cards.Add(card);
        return card;
    }

    public void Choose(int index)
    {
        if (index == Chosen || index < 0 || index >= cards.Count) return;
        Chosen = index;
        for (var i = 0; i < cards.Count; i++) cards[i].Style = i == index ? Theme.GiftTile : Theme.Tile;
        Show(cards[index]);
        Changed?.Invoke(index);
    }

    /// <summary>Scrolls to the selected card, if there is one.</summary>
    public void ShowChosen()
    {
        if (Chosen >= 0) Show(cards[Chosen]);
    }

    public void Clear()
    {
        foreach (var card in cards) card.Destroy();
        cards.Clear();
        Chosen = -1;
    }
}
