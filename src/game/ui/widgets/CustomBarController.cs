namespace Wendmoor.SimpleUI;

/// <summary>A bar in two parts: the current amount, and what would be added to it. The game doesn't use this class at the moment.</summary>
public sealed class CustomBarController(string name, SceneObject? parent = null) : Element(name, parent)
{
    float current, additional;

    /// <summary>Sets the lengths of both parts, as fractions of the whole bar.</summary>
    public void SetBar(float f_current, float f_additional)
    {
        current = Math.Clamp(f_current, 0, 1);
        additional = Math.Clamp(f_additional, 0, 1 - current);
        Repaint();
    }

    protected override void Paint(Painter painter)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        painter.Box(area, new BoxStyle(Theme.TrackFill, Radius: area.Height / 2));
        var inside = area.Inset(3);
        using (painter.Clip(inside with { Width = inside.Width * (current + additional) }))
            painter.Box(inside, new BoxStyle(Theme.Orange.Face, Radius: inside.Height / 2));
        using (painter.Clip(inside with { Width = inside.Width * current })) painter.Box(inside, new BoxStyle(Theme.Green.Face, Radius: inside.Height / 2));
    }
}
