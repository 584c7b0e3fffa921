using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.SimpleUI;

/// <summary>The picture of something that is for sale, with a shadow.</summary>
public sealed class GoodsPicture(string name, SceneObject parent) : Picture(name, parent)
{
    static readonly Colour shadow = Theme.TextColour.MultiplyOpacity(0.22f);

    /// <summary>From this size upwards, a box looks the same as on the screen where it is opened.</summary>
    const float MinDetailedSize = 240;

    string itemModel = "";

    public string ItemModel
    {
        set
        {
            itemModel = value;
            Model = $"Goods({value})";
        }
    }

    protected override void Paint(Painter painter)
    {
        var pictureSize = MathF.Min(Extent.X, Extent.Y);
        if (pictureSize >= MinDetailedSize && itemModel.StartsWith("Box(", StringComparison.Ordinal))
        {
            var area = Rect.CentredAt(Extent / 2 - new Vector2(0, 0.06f) * pictureSize, pictureSize * 1.24f, pictureSize * 1.24f);
            painter.Box(Rect.CentredAt(area.Centre.X, area.Y + area.Height * 0.89f, area.Width * 0.76f, area.Height * 0.12f),
                new BoxStyle(shadow, Radius: area.Height * 0.06f, Softness: 12));
            foreach (var layer in PrizeBoxes.Layers) PrizeBoxes.Paint(painter, itemModel, layer, area);
            return;
        }
        painter.Picture(Model, Rect.CentredAt(Extent / 2 + new Vector2(0.02f, 0.05f) * pictureSize, pictureSize, pictureSize), tint: shadow);
        base.Paint(painter);
    }
}
