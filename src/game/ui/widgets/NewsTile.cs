using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A tile with a picture and a short text under it.</summary>
public sealed class NewsTile : Panel
{
    readonly Element picture;

    public NewsTile(string name, SceneObject parent, PanelStyle style, Element picture, string label, float width, float height,
        TextStyle? labelStyle = null) : base(name, parent, style)
    {
        Size = new(width, height);
        this.picture = picture;
        picture.SetParent(this);
        picture.Fill(10, 6, 10, 36);
        Words = new Label("Name", this, labelStyle ?? Theme.Bold(Theme.Smallest)) { Text = label, Wraps = true }.Strip(1, 38, -1, 5);
        New = new Badge("New", this) { AnchorMin = At.TopLeft, AnchorMax = At.TopLeft, Offset = new(20, 6) };
    }

    public Label Words { get; }

    /// <summary>The badge that marks the tile as new.</summary>
    public Badge New { get; }

    public void SetSize(float leftMargin, float rightMargin, float topMargin, float botMargin) => picture.Fill(leftMargin, topMargin, rightMargin, botMargin);

    /// <summary>Makes a tile that shows the picture and the amount of a reward. A press on the tile shows the reward's name.</summary>
    public static NewsTile Of(BaseGiftableResource good, SceneObject parent, float side) =>
        new("Thing", parent, Theme.GiftTile, PictureOf(good.GetMainImageForGift()), Texts.Number(good.GetGiftAmount()), side, side + 10, Theme.GiftText)
        {
            PointerDown = _ => TextTooltip.Open(Texts.Get(good.GetLocalizationKey()), ""),
        };

    public static Element PictureOf(MedicineRef medicine) => new Icon("Picture", null, MedicineIcons.Of(medicine));

    /// <param name="model">The name of a model, or of a medicine.</param>
    public static Element PictureOf(string? model) =>
        MedicineIcons.Named(model) is { } icon ? new Icon("Picture", null, icon) : new Picture("Picture", null, model ?? "");
}
