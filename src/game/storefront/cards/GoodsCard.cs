using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>What a card is paid with: its colour is that of its button.</summary>
public enum Till { PlayMoney, Diamonds, Film }

/// <summary>What stands on a card.</summary>
/// <param name="Picture">A model's name.</param>
/// <param name="Amount">In large figures under the picture, where there is only one thing.</param>
/// <param name="Contents">Everything that is in it, where there are several.</param>
/// <param name="Ribbon">Only what is true.</param>
/// <param name="Size">Of the picture: a dearer pack is also a larger thing.</param>
public sealed record GoodsLook(string Title, string Picture, Till Till, string Price, string Amount = "",
    IReadOnlyList<(string? Picture, string Text)>? Contents = null, string Ribbon = "", float Size = 112);

/// <summary>
/// A painted card on a shelf: light behind the goods, what is in it, and one button with the price. The goods stand a little out of the card,
/// which makes them things instead of pictures.
/// </summary>
public sealed class GoodsCard : Button
{
    public const float Height = 168;
    const float ButtonHeight = 46, OutOfCard = 10, ListHeight = 84;
    const float PosterPicture = 176, Tile = 88, BetweenTiles = 5;
    const int TileRows = 2, LeastColumns = 3;

    /// <summary>Its wall paper.</summary>
    public sealed record Paper(Fill Face, Colour Edge, Colour Ink)
    {
        public static readonly Paper Ice = new(Fill.Of(0xF1FBFF, 0xA9DEFF), Colour.Hex(0x6DBDF2), Colour.Hex(0x1B5FA9)),
            Honey = new(Fill.Of(0xFFFBE6, 0xFFDD7E), Colour.Hex(0xEFB43C), Colour.Hex(0x8A5510)),
            Lilac = new(Fill.Of(0xFBF6FF, 0xD9C2FF), Colour.Hex(0xAE8DEE), Colour.Hex(0x4E2FA3)),
            Rose = new(Fill.Of(0xFFF6F2, 0xFFB7A4), Colour.Hex(0xF07F69), Colour.Hex(0xA82A2F)),
            Mint = new(Fill.Of(0xF4FFF0, 0xBDEBA6), Colour.Hex(0x86C96B), Colour.Hex(0x2B7D25));
    }

    public GoodsCard(string name, SceneObject parent, GoodsLook goods, Paper paper, float width, Action buy) : base(name, parent)
    {
        (Look, Size, Clicked) = (null, new(width, Height), buy);
        var card = new PanelStyle(paper.Face, 18) { Border = 3, BorderColour = Colour.White, Lip = 4, LipColour = paper.Edge, ShadowBlur = 6, ShadowDrop = 4 };
        new Panel("Card", this, card) { BlocksPointer = false }.Fill();
        var isPoster = goods.Contents is { } all && all.Count <= TileRows * ColumnsOfTiles(width);
        var side = isPoster ? PosterPicture : MathF.Min(112, width * 0.44f);
        var stage = goods.Contents is null ? new Rect((width - goods.Size) / 2, 104 - goods.Size, goods.Size, goods.Size) : new Rect(4, -OutOfCard, side, side);
        new Drawing("Light", this, (painter, _) => Shine(painter, stage.Centre + new Vector2(0, 6), stage.Width * 0.5f)).Fill();
        new GoodsPicture("Goods", this) { Shows = goods.Picture }.Pin(At.TopLeft, stage.Width, stage.Height, stage.X, stage.Y);

        if (isPoster) Spread(goods.Contents!, goods.Title, paper, side + 12, width);
        else if (goods.Contents is { } contents) List(contents, goods.Title, paper, side + 8, width);
        else new Label("Amount", this, Theme.Raised(24, paper.Ink)) { Text = goods.Amount }.Strip(1, 30, -ButtonHeight - 8, 6);

        var price = new Button("Price", this, goods.Till switch { Till.Diamonds => Theme.Violet, Till.Film => Theme.Blue, _ => Theme.Green })
        {
            Text = goods.Price, TextSize = 21, Clicked = buy, IconSize = 28, IsDear = goods.Till == Till.Diamonds,
            Icon = goods.Till switch { Till.Diamonds => Icons.Diamond, Till.Film => SettingsIcons.Film, _ => ShopIcons.Note },
        };
        if (isPoster) price.Pin(At.BottomRight, 176, ButtonHeight, -9, -8); else price.Strip(1, ButtonHeight, -6, 8);
        if (goods.Ribbon.Length > 0) Ribbon(goods.Ribbon, width, goods.Contents is null ? null : stage);
    }

    /// <summary>Rays, and a glow in which any colour of goods is seen.</summary>
    internal static void Shine(Painter painter, Vector2 at, float size)
    {
        painter.Rays(at, 10, size * 0.20f, size * 0.07f, size * 1.02f,
            new BoxStyle(new Fill(Colour.White.Faded(0), Colour.White.Faded(0.75f)), size * 0.08f, Softness: size * 0.06f), turn: 9);
        painter.Box(Rect.Around(at, size * 1.5f, size * 1.5f), new BoxStyle(Colour.White.Faded(0.9f), size * 0.75f, Softness: size * 0.42f));
    }

    /// <summary>Beside the large picture; none on a card that is too narrow for one.</summary>
    static int ColumnsOfTiles(float width) => (int)((width - PosterPicture - 24) / (Tile + BetweenTiles)) is >= LeastColumns and var columns ? columns : 0;

    /// <summary>Few packs have room for a tile for each thing.</summary>
    void Spread(IReadOnlyList<(string? Picture, string Text)> contents, string title, Paper paper, float left, float width)
    {
        const float High = 35;
        new Label("Title", this, Theme.Raised(23, paper.Ink)) { Text = title, Align = Align.Left }.Pin(At.TopLeft, width - left - 12, 30, left, 7);
        var columns = ColumnsOfTiles(width);
        // "500–1,500" wants all the room there is.
        var wide = (width - left - 12 + BetweenTiles) / columns - BetweenTiles;
        for (var i = 0; i < contents.Count; i++)
        {
            var tile = new Panel($"Thing {i + 1}", this, new PanelStyle(Colour.White.Faded(0.75f), 12)) { BlocksPointer = false }
                .Pin(At.TopLeft, wide, High, left + i % columns * (wide + BetweenTiles), 39 + i / columns * (High + BetweenTiles));
            NewsTile.PictureOf(contents[i].Picture).Pin(At.Left, 30, 30, 5).SetParent(tile);
            new Label("Amount", tile, Theme.Bold(16, paper.Ink)) { Text = contents[i].Text, Align = Align.Left }.Fill(39, 0, 4, 0);
        }
    }

    /// <summary>As many columns as it needs: nothing that is in it may be left out.</summary>
    void List(IReadOnlyList<(string? Picture, string Text)> contents, string title, Paper paper, float left, float width)
    {
        var rows = contents.Count > 6 ? 4 : 3;
        var line = ListHeight / rows;
        new Label("Title", this, Theme.Bold(16, paper.Ink)) { Text = title, Wraps = true }.Strip(1, 24, -ButtonHeight - 7, 8);
        var list = new Element("Contents", this).Pin(At.TopLeft, width - left, ListHeight, left, 7);
        // A column is as wide as its longest amount wants: "1,656" stands beside a "3".
        var columns = contents.Chunk(rows)
            .Select(static things => (Things: things, Share: LettersOfIcon + things.Max(static thing => thing.Text.Length))).ToArray();
        var letter = (width - left - 6) / columns.Sum(static column => column.Share);
        var x = 0f;
        foreach (var (things, share) in columns)
        {
            var wide = share * letter;
            var icon = MathF.Min(line + 2, wide * (columns.Length > 1 ? 0.56f : 0.45f));
            for (var i = 0; i < things.Length; i++)
            {
                var place = new Element($"Thing {list.Children.Count + 1}", list).Pin(At.TopLeft, wide, line, x, i * line);
                NewsTile.PictureOf(things[i].Picture).Pin(At.Left, icon, icon).SetParent(place);
                new Label("Amount", place, Theme.Bold(columns.Length > 1 ? 15 : 17, paper.Ink)) { Text = things[i].Text, Align = Align.Left }
                    .Fill(icon + 3, 0, 0, 0);
            }
            x += wide;
        }
    }

    const int LettersOfIcon = 4;

    /// <param name="picture">Where the rest of the card is full; else it lies in the corner.</param>
    void Ribbon(string text, float width, Rect? picture)
    {
        var ribbon = new Panel("Ribbon", this, new PanelStyle(Theme.Red.Face, 13)
        { Border = 2.5f, BorderColour = Colour.White, ShadowBlur = 4, ShadowDrop = 2 })
        { BlocksPointer = false, Turn = 5 };
        var label = new Label("Text", ribbon, Theme.Bold(16, Colour.White)) { Text = text }.Fill(9, 0, 9, 0);
        var wide = MathF.Min(picture?.Width + 8 ?? width * 0.84f, label.Measure(width).X + 22);
        if (picture is { } stage) ribbon.Pin(At.TopLeft, wide, 29, stage.Centre.X - wide / 2, stage.Y + stage.Height * 0.62f);
        else ribbon.Pin(At.TopRight, wide, 29, 7, 24);
    }
}
