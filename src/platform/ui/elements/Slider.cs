using System.Numerics;

namespace Wendmoor.Platform.Ui;

/// <summary>Lets the player choose a value from 0 to 1.</summary>
public sealed class Slider : Element
{
    public Slider(string name, SceneObject? parent = null) : base(name, parent)
    {
        Size = new Vector2(200, 34);
        BlocksPointer = true;
    }

    public float Value { get; set => SetAndRepaint(ref field, Math.Clamp(value, 0, 1)); }

    /// <summary>Called when the player moves the slider, but not when the program does.</summary>
    public Action<float>? Changed { get; set; }

    public float ArrowKeyStep { get; set; } = 0.1f;

    protected internal override bool TakesPointer => true;
    public override bool TakesFocus => true;
    protected internal override bool WantsDrag(Vector2 movement) => true;

    protected internal override void OnPointerDown(Vector2 at) { base.OnPointerDown(at); MoveTo(at); }
    protected internal override void OnDragged(Vector2 at, Vector2 movement) => MoveTo(at);

    void MoveTo(Vector2 at)
    {
        if (Matrix3x2.Invert(CanvasTransform, out var inverse)) ChangeValue((Vector2.Transform(at, inverse).X - 15) / (Extent.X - 30));
    }

    protected internal override bool OnKey(Key key)
    {
        if (key is not (Key.Left or Key.Right)) return false;
        ChangeValue(Value + (key == Key.Left ? -ArrowKeyStep : ArrowKeyStep));
        return true;
    }

    void ChangeValue(float value)
    {
        var before = Value;
        Value = value;
        if (Value != before) Changed?.Invoke(Value);
    }

    protected override void Paint(Painter painter)
    {
        float middle = Extent.Y / 2, x = 15 + (Extent.X - 30) * Value;
        painter.Box(new Rect(0, middle - 6, Extent.X, 12), new BoxStyle(Theme.TrackFill, Radius: 6));
        painter.Box(new Rect(0, middle - 6, x, 12), new BoxStyle(Theme.Blue.Face, Radius: 6));
        var knob = Rect.CentredAt(x, middle, 30, 30);
        painter.Shadow(knob, radius: 15, blur: 4, drop: 2);
        painter.Box(knob, new BoxStyle(Theme.White.Face, Radius: 15, Border: 2, Theme.LineColour));
    }
}
