namespace Wendmoor.SimpleUI;

/// <summary>A part of a panel that shows the remaining time of some work, with a button that finishes the work for diamonds.</summary>
public sealed class SpeedUpPanel : Element
{
    const float BarHeight = 28, ButtonHeight = 52, WidestButton = 200;

    /// <summary>Creates the element, whose usual height is <see cref="DefaultHeight"/>.</summary>
    public SpeedUpPanel(SceneObject parent, Action pressed) : base("Work", parent)
    {
        Progress = new ProgressBarController("Progress", this) { convertToTime = true }.FillWidth(0, BarHeight);
        Button = new Button("Speed up", this) { Clicked = pressed }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, WidestButton, ButtonHeight);
    }

    public const float DefaultHeight = BarHeight + 16 + ButtonHeight;

    public ProgressBarController Progress { get; }

    /// <summary>The button that finishes the work. It pulses while finishing is free.</summary>
    public Button Button { get; }

    float left;

    public void Show(float left, float length, int price)
    {
        // The panel now shows other work, such as the next item in the queue. A click that was meant for the previous work must not pay for this one.
        if (left > this.left || length != Progress.MaxValue) Button.Offer = new object();
        this.left = left;
        if (Progress.MaxValue != length) Progress.SetMaxValue(length);
        // Round to whole seconds, because the bar is repainted whenever its value changes.
        var done = (int)length - (int)left;
        if (Progress.actualValue != done) Progress.SetValue(done);
        Button.Text = price > 0 ? Texts.Get("FINISH_FOR", price) : Texts.InCapitals(Texts.Get("FREE"));
        Button.SetCurrency(price > 0 ? ResourceType.Diamonds : null);
        Button.SetPulsing(price <= 0);
    }
}
