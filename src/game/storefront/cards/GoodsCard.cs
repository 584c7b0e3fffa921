using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Storefront;

/// <summary>The means of payment for the goods on a card. It determines the colour and the icon of the card's button.</summary>
public enum PaymentMethod { PlayMoney, Diamonds, Film }

/// <summary>The picture, texts and price on a card in the shop.</summary>
/// <param name="Picture">The name of a model.</param>
/// <param name="Amount">The amount that is shown in large digits under the picture. Used if the card sells only one kind of item.</param>
/// <param name="Contents">The items in the pack, if the card sells several kinds of items.</param>
/// <param name="Ribbon">The text of the ribbon, such as "Best value". Whatever it claims must be true.</param>
/// <param name="PictureSize">The size of the picture, if the card sells only one kind of item.</param>
public sealed record GoodsCardData(string Title, string Picture, PaymentMethod PaymentMethod, string Price, string Amount = "",
    IReadOnlyList<(string? Picture, string Text)>? Contents = null, string Ribbon = "", float PictureSize = 112);

/// <summary>
/// A card on a shelf of the shop. It shows the goods, the contents of a pack, and a button with the price. Large pictures extend a little beyond
/// the card, so that the goods look like real objects.
/// </summary>
public sealed class GoodsCard : Button
{
    public const float Height = 168;
    const float ButtonHeight = 46, PictureOverhang = 10;

    /// <summary>Packs whose cards are at least this wide have a large picture.</summary>
    const float MinPosterWidth = 470, PosterPictureSize = 176;

    /// <summary>The colours of a card: its background, its lower edge and its text.</summary>
    public sealed record CardColours(Fill Face, Colour Edge, Colour Text)
    {
        public static readonly CardColours Ice = new(Fill.Gradient(0xF1FBFF, 0xA9DEFF), Colour.Hex(0x6DBDF2), Colour.Hex(0x1B5FA9)),
            Honey = new(Fill.Gradient(0xFFFBE6, 0xFFDD7E), Colour.Hex(0xEFB43C), Colour.Hex(0x8A5510)),
            Lilac = new(Fill.Gradient(0xFBF6FF, 0xD9C2FF), Colour.Hex(0xAE8DEE), Colour.Hex(0x4E2FA3)),
            Rose = new(Fill.Gradient(0xFFF6F2, 0xFFB7A4), Colour.Hex(0xF07F69), Colour.Hex(0xA82A2F)),
            Mint = new(Fill.Gradient(0xF4FFF0, 0xBDEBA6), Colour.Hex(0x86C96B), Colour.Hex(0x2B7D25));
    }

    public GoodsCard(string name, SceneObject parent, GoodsCardData goods, CardColours colours, float width, Action buy) : base(name, parent)
    {
        Colours = null;
        Size = new(width, Height);
        Clicked = buy;
        HasMisclickProtection = goods.PaymentMethod == PaymentMethod.Diamonds;
        var card = new PanelStyle(colours.Face, Radius: 18)
        {
            Border = 3, BorderColour = Colour.White, LowerEdgeHeight = 4, LowerEdgeColour = colours.Edge, ShadowBlur = 6,
            ShadowDrop = 4
        };
        new Panel("Card", this, card) { BlocksPointer = false }.Fill();
        var isPoster = goods.Contents is not null && width >= MinPosterWidth;
        var pictureSize = isPoster ? PosterPictureSize : MathF.Min(112, width * 0.44f);
        var pictureArea = goods.Contents is null ? new Rect((width - goods.PictureSize) / 2, 104 - goods.PictureSize, goods.PictureSize, goods.PictureSize)
            : new Rect(4, -PictureOverhang, pictureSize, pictureSize);
        new PaintedElement("Light", this, (painter, _) => PaintGlow(painter, pictureArea.Centre + new Vector2(0, 6), pictureArea.Width * 0.5f)).Fill();
        new GoodsPicture("Goods", this) { ItemModel = goods.Picture }.Pin(Anchor.TopLeft, pictureArea.Width, pictureArea.Height, pictureArea.X, pictureArea.Y);

        if (isPoster)
        {
            new Label("Title", this, Theme.Outlined(23, colours.Text)) { Text = goods.Title, Align = Align.Left }
                .Pin(Anchor.TopLeft, width - pictureSize - 24, 30, pictureSize + 12, 5);
            ShowContents(goods.Contents!, new Rect(pictureSize + 12, 36, width - pictureSize - 18, 76), colours);
        }
        else if (goods.Contents is { } contents)
        {
            new Label("Title", this, Theme.Bold(16, colours.Text)) { Text = goods.Title, Wraps = true }.FillWidthAtBottom(24, -ButtonHeight - 7, 8);
            ShowContents(contents, new Rect(pictureSize + 8, 7, width - pictureSize - 14, 84), colours);
        }
        else new Label("Amount", this, Theme.Outlined(24, colours.Text)) { Text = goods.Amount }.FillWidthAtBottom(30, -ButtonHeight - 8, 6);

        var price = new Button("Price", this, goods.PaymentMethod switch { PaymentMethod.Diamonds => Theme.Violet, PaymentMethod.Film => Theme.Blue, _ => Theme.Green })
        {
            Text = goods.Price, TextSize = 21, Clicked = buy, IconSize = 28, HasMisclickProtection = HasMisclickProtection,
            Icon = goods.PaymentMethod switch { PaymentMethod.Diamonds => Icons.Diamond, PaymentMethod.Film => SettingsIcons.Film, _ => ShopIcons.Banknote },
        };
        if (isPoster) price.Pin(Anchor.BottomRight, 176, ButtonHeight, -9, -8); else price.FillWidthAtBottom(ButtonHeight, -6, 8);
        if (goods.Ribbon.Length > 0) AddRibbon(goods.Ribbon, width, goods.Contents is null ? null : pictureArea);
    }

    /// <summary>Draws rays and a glow behind the goods, so that goods of any colour stand out.</summary>
    internal static void PaintGlow(Painter painter, Vector2 centre, float size)
    {
        painter.Rays(centre, count: 10, width: size * 0.20f, innerRadius: size * 0.07f, outerRadius: size * 1.02f,
            new BoxStyle(new Fill(Colour.White.MultiplyOpacity(0), Colour.White.MultiplyOpacity(0.75f)), Radius: size * 0.08f, Softness: size * 0.06f),
            startAngle: 9);
        painter.Box(Rect.CentredAt(centre, size * 1.5f, size * 1.5f),
            new BoxStyle(Colour.White.MultiplyOpacity(0.9f), Radius: size * 0.75f, Softness: size * 0.42f));
    }

    /// <summary>Shows the first few items of the pack, and how many are left out. Players can see all items before they pay.</summary>
    void ShowContents(IReadOnlyList<(string? Picture, string Text)> contents, Rect area, CardColours colours)
    {
        const float minWidth = 43, maxWidth = 84, letterWidth = 10, amountHeight = 26;
        // Leave enough space for amounts such as "200–600", which are wider than an icon.
        var widths = contents.Select(static content => MathF.Max(minWidth, letterWidth * content.Text.Length + 3)).ToArray();
        var shownCount = contents.Count > 5 ? 4 : contents.Count;
        float GetTotalWidth() => widths[..shownCount].Sum() + (shownCount < widths.Length ? minWidth : 0);
        while (shownCount > 1 && GetTotalWidth() > area.Width) shownCount--;
        var extraWidth = MathF.Min((area.Width - GetTotalWidth()) / Math.Min(shownCount + 1, widths.Length), maxWidth - minWidth);
        var pictureSize = MathF.Min(minWidth + extraWidth - 2, area.Height - amountHeight + 6);
        var x = area.X;
        for (var i = 0; i < shownCount; i++)
        {
            var itemElement = new Element($"Thing {i + 1}", this).Pin(Anchor.TopLeft, widths[i] + extraWidth, area.Height, x, area.Y);
            PictureTile.CreatePicture(contents[i].Picture).Centre(Anchor.Top, pictureSize, pictureSize, 0, (area.Height - amountHeight + 6) / 2)
                .SetParent(itemElement);
            new Label("Amount", itemElement, Theme.Outlined(20, colours.Text)) { Text = contents[i].Text }.FillWidthAtBottom(amountHeight, 0, 2);
            x += widths[i] + extraWidth;
        }
        if (shownCount == widths.Length) return;
        var remainder = new Panel("More", this, new PanelStyle(Colour.White.MultiplyOpacity(0.75f), Radius: 14)) { BlocksPointer = false }
            .Centre(Anchor.TopLeft, minWidth, 36, x + (minWidth + extraWidth) / 2, area.Centre.Y);
        new Label("Rest", remainder, Theme.Bold(19, colours.Text)) { Text = $"+ {widths.Length - shownCount}" }.Fill();
    }

    /// <param name="picture">The area of the picture, on which the ribbon is placed. If null, the ribbon is placed in the corner of the card.</param>
    void AddRibbon(string text, float width, Rect? picture)
    {
        var ribbon = new Panel("Ribbon", this, new PanelStyle(Theme.Red.Face, Radius: 13)
        { Border = 2.5f, BorderColour = Colour.White, ShadowBlur = 4, ShadowDrop = 2 })
        { BlocksPointer = false, Angle = 5 };
        var label = new Label("Text", ribbon, Theme.Bold(16, Colour.White)) { Text = text }.Fill(9, 0, 9, 0);
        var ribbonWidth = MathF.Min(picture?.Width + 8 ?? width * 0.84f, label.Measure(width).X + 22);
        if (picture is { } pictureArea) ribbon.Pin(Anchor.TopLeft, ribbonWidth, 29, pictureArea.Centre.X - ribbonWidth / 2,
            pictureArea.Y + pictureArea.Height * 0.62f);
        else ribbon.Pin(Anchor.TopRight, ribbonWidth, 29, 7, 24);
    }
}
