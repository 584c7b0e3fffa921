using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>A tile with a picture and a short text under it.</summary>
public sealed class PictureTile : Panel
{
    readonly Element picture;

    public PictureTile(string name, SceneObject parent, PanelStyle style, Element picture, string label, float width, float height,
        TextStyle? labelStyle = null) : base(name, parent, style)
    {
        Size = new(width, height);
        this.picture = picture;
        picture.SetParent(this);
        picture.Fill(10, 6, 10, 36);
        Caption = new Label("Name", this, labelStyle ?? Theme.Bold(Theme.MinTextSize)) { Text = label, Wraps = true }.FillWidthAtBottom(38, -1, 5);
        NewBadge = new Badge("New", this) { AnchorMin = Anchor.TopLeft, AnchorMax = Anchor.TopLeft, Offset = new(20, 6) };
    }

    public Label Caption { get; }

    public Badge NewBadge { get; }

    public void SetSize(float leftMargin, float rightMargin, float topMargin, float botMargin) => picture.Fill(leftMargin, topMargin, rightMargin, botMargin);

    /// <summary>Makes a tile that shows the picture and the amount of a reward. A press on the tile shows the reward's name.</summary>
    public static PictureTile AddReward(BaseGiftableResource reward, SceneObject parent, float width) =>
        new("Thing", parent, Theme.HighlightedTile, CreatePicture(reward.GetMainImageForGift()), Texts.FormatNumber(reward.GetGiftAmount()), width, width + 10, Theme.HighlightedText)
        {
            PointerDown = _ => TextTooltip.Open(Texts.Get(reward.GetLocalizationKey()), ""),
        };

    public static Element CreatePicture(MedicineRef medicine) => new Icon("Picture", parent: null, MedicineIcons.Of(medicine));

    /// <param name="model">The name of a model or a medicine. "Booster" and "PremiumBooster" stand for a booster that is chosen at random.</param>
    public static Element CreatePicture(string? model)
    {
        var icon = model switch { "Booster" => Icons.Booster, "PremiumBooster" => Icons.PremiumBooster, _ => MedicineIcons.FindByName(model) };
        return icon is not null ? new Icon("Picture", parent: null, icon) : new Picture("Picture", parent: null, model ?? "");
    }
}
