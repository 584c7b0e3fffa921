using System.Numerics;

namespace Wendmoor.Platform.Ui;

public sealed class Toggle : Element
{
    float knobPosition;

    public Toggle(string name, SceneObject? parent = null) : base(name, parent)
    {
        Size = new Vector2(64, 34);
        BlocksPointer = true;
    }

    /// <summary>Called when the player uses the switch, but not when the program does.</summary>
    public Action<bool>? Changed { get; set; }

    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            var from = knobPosition;
            this.Animate(Durations.Release, t => { knobPosition = from + ((value ? 1 : 0) - from) * t; Repaint(); }, Ease.Out, channel: nameof(knobPosition));
        }
    }

    protected internal override bool TakesPointer => true;
    public override bool TakesFocus => true;
    protected internal override bool RespondsToPointer => true;

    protected internal override void OnClicked()
    {
        IsOn = !IsOn;
        Engine.Current.Ui.TapHandler(this, () => Changed?.Invoke(IsOn));
    }

    protected override void Paint(Painter painter)
    {
        var (width, height) = (Extent.X, Extent.Y);
        painter.Box(new Rect(0, 0, width, height), new BoxStyle(Fill.Gradient(0xB7C7DE, 0xCFDCEE), height / 2));
        painter.Box(new Rect(0, 0, width, height), new BoxStyle(Theme.Green.Face.MultiplyOpacity(knobPosition), height / 2));
        var disc = Rect.CentredAt(height / 2 + (width - height) * knobPosition, height / 2, height - 6, height - 6);
        painter.Shadow(disc, disc.Height / 2, blur: 4, drop: 2);
        painter.Box(disc, new BoxStyle(Theme.White.Face, disc.Height / 2));
    }
}
