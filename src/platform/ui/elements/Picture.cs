namespace Wendmoor.Platform.Ui;

/// <summary>The direction in which a picture is revealed. "Whole" always shows the whole picture.</summary>
public enum FillDirection { Whole, FromLeft, FromBottom, Clockwise }

/// <summary>A picture of one of the game's own models, such as a room, a person or an object. It is chosen by the model's name.</summary>
public class Picture : Element
{
    public Picture(string name, SceneObject? parent = null, string model = "") : base(name, parent) => Model = model;

    public string Model { get; set => SetAndRepaint(ref field, value ?? ""); }
    public Colour Tint { get; set => SetAndRepaint(ref field, value); } = Colour.White;
    public float Radius { get; set => SetAndRepaint(ref field, value); }
    public FillDirection FillDirection { get; set => SetAndRepaint(ref field, value); }
    public float FillAmount { get; set => SetAndRepaint(ref field, Math.Clamp(value, 0, 1)); } = 1;

    internal override bool ShowsPictures => true;

    protected override void Paint(Painter painter)
    {
        var side = MathF.Min(Extent.X, Extent.Y);
        var area = Rect.CentredAt(Extent / 2, side, side);
        var visibleArea = FillDirection switch
        {
            FillDirection.FromLeft => area with { Width = area.Width * FillAmount },
            FillDirection.FromBottom => new Rect(area.X, area.Y + area.Height * (1 - FillAmount), area.Width, area.Height * FillAmount),
            _ => area,
        };
        using (painter.Clip(visibleArea)) painter.Picture(Model, area, Radius, Tint, FillDirection == FillDirection.Clockwise ? FillAmount : 1);
    }
}
