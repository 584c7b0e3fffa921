using Wendmoor.Art;

namespace Wendmoor.Boxes;

/// <summary>
/// Offers a box for sale and shows everything that it can contain, with the probabilities. The popup stays open during the payment, in case the
/// player cancels it.
/// </summary>
public sealed class BuyLootBoxPopup : UIElement
{
    const int Across = 5;
    const float Column = 480, Tile = 104, TileHigh = 96, Gap = 8;

    GoodsPicture picture = null!;
    Label text = null!;
    Element contents = null!;
    Button priceText = null!;
    Action? buy;

    public override UIElementType uiElementType => UIElementType.buyLootbox;

    protected override void Build()
    {
        var sheet = MakeFrame(900, 540);
        picture = new GoodsPicture("Box", new Panel("Well", sheet, new PanelStyle(default, 22)) { BlocksPointer = false }
            .Pin(At.TopLeft, 330, 426, 18, 18).Lit(Scenery.Rose)).Fill(16);
        var column = new Element("Column", sheet).Pin(At.TopRight, Column, 426, -18, 18);
        text = new Label("Text", column, Theme.Spoken) { Wraps = true }.Strip(0, 84);
        new Label("May hold", column, Theme.Heading).Says("LOOT_BOX/MAY_HOLD").Strip(0, 26, 92);
        contents = new Element("Contents", column);
        priceText = new Button("Buy", column, Theme.Green) { Icon = ShopIcons.Note, TextSize = Theme.MainButtonText, Clicked = () => buy?.Invoke() }
            .Pin(At.Bottom, 250, 60);
    }

    public void Open(LootBoxData box, string words, string price, Action buy)
    {
        Fill(box, words, price, buy);
        Show(preservesHovers: true);
    }

    /// <param name="words">The key of the text about the box.</param>
    public void Fill(LootBoxData box, string words, string price, Action buy)
    {
        this.buy = buy;
        (Title, picture.Shows, text.Text, priceText.Text) = (Texts.Get(box.Title), box.Picture, words.Length > 0 ? Texts.Get(words) : "", price);
        while (contents.Children.Count > 0) contents.Children[^1].Destroy();
        var chances = LootBoxRandomizer.Chances(box);
        // If two rows are needed, the contents are divided evenly between them.
        var across = chances.Count > Across ? (chances.Count + 1) / 2 : chances.Count;
        var tile = MathF.Min(Tile, (Column + Gap) / across - Gap);
        contents.Layout = Layout.Grid(across, Gap);
        contents.Pin(At.Top, across * (tile + Gap) - Gap, 2 * TileHigh + Gap, 0, 130);
        foreach (var (model, chance) in chances)
            _ = new NewsTile($"Content {contents.Children.Count + 1}", contents, Theme.GiftTile, NewsTile.PictureOf(model), chance, tile, TileHigh);
    }

    // The main screen stays hidden if the popup was opened from the shop.
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (IsVisible) base.Exit(hidePopupWithShowMainUI && !LiesOverOthers);
    }
}
