namespace Wendmoor.SimpleUI;

/// <summary>A part of a panel that shows the remaining time of some work, with a button that finishes the work early.</summary>
public sealed class SpeedUpPanel : Element
{
    const float BarHeight = 28, ButtonHeight = 52, ButtonWidth = 200;

    public SpeedUpPanel(SceneObject parent, Action onClicked) : base("Work", parent)
    {
        Progress = new ProgressBarController("Progress", this) { convertToTime = true }.FillWidthAtTop(BarHeight);
        Button = new Button("Speed up", this) { Clicked = onClicked }.SetCurrency(ResourceType.Diamonds).Pin(Anchor.Bottom, ButtonWidth, ButtonHeight);
    }

    public const float DefaultHeight = BarHeight + 16 + ButtonHeight;

    public ProgressBarController Progress { get; }

    /// <summary>The button that finishes the work. It pulses while finishing is free.</summary>
    public Button Button { get; }

    float secondsLeft;

    public void Show(float secondsLeft, float totalSeconds, int price)
    {
        // If the panel now shows other work, such as the next item in the queue, a click that was meant for the previous work must not pay for
        // the new work.
        if (secondsLeft > this.secondsLeft || totalSeconds != Progress.MaxValue) Button.Offer = new object();
        this.secondsLeft = secondsLeft;
        if (Progress.MaxValue != totalSeconds) Progress.SetMaxValue(totalSeconds);
        // Round to whole seconds, because the bar is repainted whenever its value changes.
        var elapsedSeconds = (int)totalSeconds - (int)secondsLeft;
        if (Progress.actualValue != elapsedSeconds) Progress.SetValue(elapsedSeconds);
        Button.Text = price > 0 ? Texts.Get("FINISH_FOR", price) : Texts.ToCapitals(Texts.Get("FREE"));
        Button.SetCurrency(price > 0 ? ResourceType.Diamonds : null);
        Button.SetPulsing(price <= 0);
    }
}
