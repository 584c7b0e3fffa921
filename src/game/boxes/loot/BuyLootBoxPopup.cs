using Wendmoor.Art;

namespace Wendmoor.Boxes;

/// <summary>Shows a box for sale, with all that may be in it and how likely that is, before anybody pays.</summary>
public sealed class BuyLootBoxPopup : UIElement
{
    const int Across = 6;
    const float Tile = 104, TileHigh = 96, Gap = 8;

    Picture picture = null!;
    Label text = null!;
    Element contents = null!;
    Button priceText = null!;
    Action? buy;

    public override UIElementType uiElementType => UIElementType.buyLootbox;

    protected override void Build()
    {
        var sheet = MakeFrame(760, 592);
        picture = new Picture("Box", sheet).Pin(At.TopLeft, 170, 170, 26, 10);
        text = new Label("Text", sheet, Theme.Sentence) { Wraps = true }.Fill(210, 24, 30, 330);
        new Label("May hold", sheet, Theme.Heading).Says("LOOT_BOX/MAY_HOLD").Strip(0, 26, 180, 20);
        contents = new Element("Contents", sheet) { Layout = Layout.Grid(Across, Gap) }.Pin(At.Top, Across * (Tile + Gap) - Gap, 2 * TileHigh + Gap, 0, 212);
        priceText = new Button("Buy", sheet, Theme.Green) { TextSize = Theme.MainButtonText, Clicked = ButtonIAP }.Pin(At.Bottom, 250, 58, 0, -14);
    }

    /// <param name="words">The key of what is said about it.</param>
    public void Open(LootBoxData box, string words, string price, Action buy)
    {
        this.buy = buy;
        (Title, picture.Model, text.Text, priceText.Text) = (Texts.Get(box.Title), box.Picture, words.Length > 0 ? Texts.Get(words) : "", price);
        while (contents.Children.Count > 0) contents.Children[^1].Destroy();
        foreach (var (model, chance) in LootBoxRandomizer.Chances(box))
            _ = new NewsTile($"Content {contents.Children.Count + 1}", contents, Theme.GiftTile, NewsTile.PictureOf(model), chance, Tile, TileHigh);
        Show();
    }

    void ButtonIAP()
    {
        Exit(true);
        buy?.Invoke();
    }
}
