namespace Wendmoor.SimpleUI;

/// <summary>A part of a panel that shows the remaining time of some work, with a button that finishes the work for diamonds.</summary>
public sealed class SpeedUp : Element
{
    const float Bar = 28, Press = 52, WidestButton = 200;

    /// <summary>Creates the element, whose usual height is <see cref="Natural"/>.</summary>
    public SpeedUp(SceneObject parent, Action pressed) : base("Work", parent)
    {
        Progress = new ProgressBarController("Progress", this) { convertToTime = true }.Strip(0, Bar);
        Button = new Button("Speed up", this) { Clicked = pressed }.Takes(ResourceType.Diamonds).Pin(At.Bottom, WidestButton, Press);
    }

    public const float Natural = Bar + 16 + Press;

    public ProgressBarController Progress { get; }

    /// <summary>The button that finishes the work. It pulses while finishing is free.</summary>
    public Button Button { get; }

    float left;

    /// <summary>Updates the remaining time, and the price for finishing the work now.</summary>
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
        Button.Takes(price > 0 ? ResourceType.Diamonds : null);
        Button.Beckon(price <= 0);
    }
}
