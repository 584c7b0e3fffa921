namespace Wendmoor.SimpleUI;

/// <summary>In a panel over something that works: how long that takes, and a button that finishes it for diamonds.</summary>
public sealed class SpeedUp : Element
{
    const float Bar = 28, Press = 52, WidestButton = 200;

    /// <summary>As high as <see cref="Natural"/>, or higher.</summary>
    public SpeedUp(SceneObject parent, Action pressed) : base("Work", parent)
    {
        Progress = new ProgressBarController("Progress", this) { convertToTime = true }.Strip(0, Bar);
        Button = new Button("Speed up", this) { Clicked = pressed }.Takes(ResourceType.Diamonds).Pin(At.Bottom, WidestButton, Press);
    }

    public const float Natural = Bar + 16 + Press;

    public ProgressBarController Progress { get; }

    /// <summary>Pulses while it costs nothing.</summary>
    public Button Button { get; }

    float left;

    /// <summary>The price falls with the time that is left.</summary>
    public void Show(float left, float length, int price)
    {
        // That is the next in the queue.
        if (left > this.left || length != Progress.MaxValue) Button.Offer = new object();
        this.left = left;
        if (Progress.MaxValue != length) Progress.SetMaxValue(length);
        // Whole seconds: the bar is painted anew for each change.
        var done = (int)length - (int)left;
        if (Progress.actualValue != done) Progress.SetValue(done);
        Button.Text = price > 0 ? Texts.Get("FINISH_FOR", price) : Texts.InCapitals(Texts.Get("FREE"));
        Button.Takes(price > 0 ? ResourceType.Diamonds : null);
        Button.Beckon(price <= 0);
    }
}
