using System.Numerics;

namespace Wendmoor.Storefront;

/// <summary>Something for sale. Whatever it looks like elsewhere, here it has an outline, and a shadow of its own shape.</summary>
sealed class GoodsPicture(string name, SceneObject parent) : Picture(name, parent)
{
    static readonly Colour shadow = Theme.Text.Faded(0.22f);

    /// <summary>A model's name.</summary>
    public string Shows { set => Model = $"Goods({value})"; }

    protected override void Paint(Painter painter)
    {
        var side = MathF.Min(Extent.X, Extent.Y);
        painter.Picture(Model, Rect.Around(Extent / 2 + new Vector2(0.02f, 0.05f) * side, side, side), tint: shadow);
        base.Paint(painter);
    }
}
