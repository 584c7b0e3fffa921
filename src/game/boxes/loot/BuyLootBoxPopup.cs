using Wendmoor.Art;

namespace Wendmoor.Boxes;

/// <summary>Offers a box for sale and shows what it can contain. The popup stays open during the payment, in case the player cancels it.</summary>
public sealed class BuyLootBoxPopup : UIElement
{
    const int MaxColumns = 5;
    const float ColumnWidth = 480, MaxTileWidth = 104, TileHeight = 96, Gap = 8;

    GoodsPicture picture = null!;
    Label text = null!;
    Element contents = null!;
    Button priceText = null!;
    Action? buy;

    public override UIElementType uiElementType => UIElementType.buyLootbox;

    protected override void Build()
    {
        var sheet = MakeFrame(900, 540);
        picture = new GoodsPicture("Box", new Panel("Well", sheet, new PanelStyle(default, Radius: 22)) { BlocksPointer = false }
            .Pin(Anchor.TopLeft, 330, 426, 18, 18).AddGlow(PanelBackgrounds.Rose)).Fill(16);
        var column = new Element("Column", sheet).Pin(Anchor.TopRight, ColumnWidth, 426, -18, 18);
        text = new Label("Text", column, Theme.SpeechText) { Wraps = true }.FillWidthAtTop(84);
        new Label("May hold", column, Theme.Heading).WithTextKey("LOOT_BOX/MAY_HOLD").FillWidthAtTop(26, 92);
        contents = new Element("Contents", column);
        priceText = new Button("Buy", column, Theme.Green) { Icon = ShopIcons.Banknote, TextSize = Theme.MainButtonTextSize, Clicked = () => buy?.Invoke() }
            .Pin(Anchor.Bottom, 250, 60);
    }

    public void Open(LootBoxData box, string textKey, string price, Action buy)
    {
        Fill(box, textKey, price, buy);
        Show(preservesHovers: true);
    }

    public void Fill(LootBoxData box, string textKey, string price, Action buy)
    {
        this.buy = buy;
        Title = Texts.Get(box.Title);
        picture.ItemModel = box.Picture;
        text.Text = textKey.Length > 0 ? Texts.Get(textKey) : "";
        priceText.Text = price;
        while (contents.Children.Count > 0) contents.Children[^1].Destroy();
        var chances = LootBoxRandomizer.DescribePossibleContents(box);
        // If two rows are needed, the contents are divided evenly between them.
        var columnCount = chances.Count > MaxColumns ? (chances.Count + 1) / 2 : chances.Count;
        var tileWidth = MathF.Min(MaxTileWidth, (ColumnWidth + Gap) / columnCount - Gap);
        contents.Layout = Layout.Grid(columnCount, Gap);
        contents.Pin(Anchor.Top, columnCount * (tileWidth + Gap) - Gap, 2 * TileHeight + Gap, 0, 130);
        foreach (var (model, chance) in chances)
            _ = new PictureTile($"Content {contents.Children.Count + 1}", contents, Theme.HighlightedTile, PictureTile.CreatePicture(model), chance, tileWidth, TileHeight);
    }

    // The main screen stays hidden if another popup is still open.
    public override void Exit(bool hidePopupWithShowMainUI = true)
    {
        if (IsVisible) base.Exit(hidePopupWithShowMainUI && !IsOverOtherPopups);
    }
}
