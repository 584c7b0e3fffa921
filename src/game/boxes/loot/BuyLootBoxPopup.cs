using Wendmoor.Art;

namespace Wendmoor.Boxes;

/// <summary>Shows a box for sale, with all that may be in it and how likely that is, before anybody pays. It stays for who thinks again at the till.</summary>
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
        picture = new Picture("Box", new Panel("Well", sheet, Theme.PictureWell) { BlocksPointer = false }.Pin(At.TopLeft, 190, 158, 16, 14).Lit(Scenery.Rose))
            .Centre(At.Middle, 150, 150);
        text = new Label("Text", sheet, Theme.Sentence) { Wraps = true }.Fill(226, 24, 30, 330);
        new Label("May hold", sheet, Theme.Heading).Says("LOOT_BOX/MAY_HOLD").Strip(0, 26, 180, 20);
        contents = new Element("Contents", sheet);
        priceText = new Button("Buy", sheet, Theme.Green) { Icon = ShopIcons.Note, TextSize = Theme.MainButtonText, Clicked = () => buy?.Invoke() }
            .Pin(At.Bottom, 250, 58, 0, -14);
    }

    public void Open(LootBoxData box, string words, string price, Action buy)
    {
        Fill(box, words, price, buy);
        Show(preservesHovers: true);
    }

    /// <param name="words">The key of what is said about it.</param>
    public void Fill(LootBoxData box, string words, string price, Action buy)
    {
        this.buy = buy;
        (Title, picture.Model, text.Text, priceText.Text) = (Texts.Get(box.Title), $"Goods({box.Picture})", words.Length > 0 ? Texts.Get(words) : "", price);
        while (contents.Children.Count > 0) contents.Children[^1].Destroy();
        var chances = LootBoxRandomizer.Chances(box);
        // Two rows are as long as each other.
        var across = chances.Count > Across ? (chances.Count + 1) / 2 : chances.Count;
        contents.Layout = Layout.Grid(across, Gap);
        contents.Pin(At.Top, across * (Tile + Gap) - Gap, 2 * TileHigh + Gap, 0, 212);
        foreach (var (model, chance) in chances)
            _ = new NewsTile($"Content {contents.Children.Count + 1}", contents, Theme.GiftTile, NewsTile.PictureOf(model), chance, Tile, TileHigh);
    }

    // It may lie over the shop.
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (IsVisible) base.Exit(hidePopupWithShowMainUI && !LiesOverOthers);
    }
}
