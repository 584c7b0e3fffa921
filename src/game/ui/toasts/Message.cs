using System.Numerics;

namespace Wendmoor.SimpleUI;

/// <summary>One toast: a short text that pops up, floats upwards and fades.</summary>
public sealed class Message : Component
{
    const float FadeDelay = 0.5f, FadeSeconds = Durations.Toast - 2 * FadeDelay, RiseSpeed = 22.5f;

    readonly Panel pill;
    readonly Label text;
    float timeout;

    Message(Panel pill)
    {
        this.pill = pill;
        text = new Label("Text", pill, Theme.ToastText).Fill(28, 0, 28, 0);
    }

    public static Message Make(Element layer)
    {
        var pill = new Panel("Toast", layer, Theme.Toast) { Active = false, BlocksPointer = false }.Centre(Anchor.Middle, 100, 48);
        return pill.Add(new Message(pill));
    }

    public string Text => text.Text;

    public bool isEnded() => timeout <= 0;

    public void Initialize(string message)
    {
        text.Text = message;
        timeout = Durations.Toast;
        var maxWidth = Engine.Current.Ui.CanvasSize.X - 40;
        var width = text.Measure(float.PositiveInfinity).X + 56;
        // If the text is too long for one line, make room for a second one.
        pill.Size = width <= maxWidth ? new Vector2(width, 48) : new Vector2(maxWidth, 76);
        pill.Active = true;
        pill.MoveAfterSiblings();
        pill.Animate(Durations.Toast, t => pill.VisualOffset = new Vector2(0, -RiseSpeed * Durations.Toast * t), channel: nameof(pill.VisualOffset));
        pill.Animate(FadeSeconds, t => pill.Alpha = 1 - t, delay: FadeDelay, channel: nameof(pill.Alpha));
        pill.Animate(Durations.Appear, t => pill.Zoom = 0.8f + 0.2f * t, Ease.OutBack, channel: nameof(pill.Zoom));
    }

    /// <summary>Removes the toast early. Use this if its text is no longer true.</summary>
    public void Dismiss()
    {
        if (isEnded()) return;
        var from = pill.Alpha;
        timeout = Durations.FadeOut;
        pill.Animate(timeout, t => pill.Alpha = from * (1 - t), channel: nameof(pill.Alpha));
    }

    protected override void OnFrame()
    {
        timeout -= Engine.Current.Clock.RealDelta;
        if (timeout <= 0) pill.Active = false;
    }

    protected override void OnDisabled() => timeout = 0;
}
