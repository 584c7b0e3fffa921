using System.Numerics;
using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>One toast: a line of text that pops up, floats upwards and fades.</summary>
public sealed class Message : Component
{
    const float FullyShown = 0.5f, Rise = 22.5f;

    /// <summary>How far below the middle it begins when a popup is there, and for how long one may still come.</summary>
    const float BelowPopups = 330, StillComing = 0.3f;

    readonly Panel pill;
    readonly Label text;
    float seconds, timeout;

    Message(Panel pill)
    {
        this.pill = pill;
        text = new Label("Text", pill, Theme.ToastText).Fill(28, 0, 28, 0);
    }

    public static Message Make(Element layer)
    {
        var pill = new Panel("Toast", layer, Theme.Toast) { Active = false, BlocksPointer = false }.Centre(At.Middle, 100, 48);
        return pill.Add(new Message(pill));
    }

    public string Text => text.Text;

    public bool isEnded() => timeout <= 0;

    public void Initialize(string message)
    {
        text.Text = message;
        // Who reads slowly gets to the end of a long one too.
        timeout = seconds = Pace.Toast + 0.04f * MathF.Max(0, message.Length - 25);
        var room = Engine.Current.Ui.CanvasSize.X - 40 - 2 * Aside;
        var width = text.Measure(float.PositiveInfinity).X + 56;
        // A long one takes two lines instead of running out of the screen.
        pill.Size = width <= room ? new Vector2(width, 48) : new Vector2(room, 76);
        pill.Active = true;
        pill.SetAsLast();
        // It floats upwards smoothly, by the same distance at any frame rate.
        pill.Animate(seconds, t => pill.Shift = new Vector2(0, -Rise * Pace.Toast * t), channel: nameof(pill.Shift));
        // Slowly at first: a long line wants to be read to its end.
        pill.Animate(seconds - FullyShown, t => pill.Alpha = 1 - t * t * t, delay: FullyShown, channel: nameof(pill.Alpha));
        pill.Animate(Pace.Appear, t => pill.Zoom = 0.8f + 0.2f * t, Ease.Pop, channel: nameof(pill.Zoom));
    }

    /// <summary>What it says is no longer so.</summary>
    public void End()
    {
        if (isEnded()) return;
        var from = pill.Alpha;
        timeout = Pace.FadeOut;
        pill.Animate(timeout, t => pill.Alpha = from * (1 - t), channel: nameof(pill.Alpha));
    }

    protected override void OnFrame()
    {
        timeout -= Engine.Current.Clock.RealDelta;
        // It would hide what a popup says, or the buttons beside what the player holds.
        if (timeout > seconds - StillComing)
            pill.Offset = IsAnyPopupOpen || AreaMapController.Map?.Dragged is not null ? new Vector2(0, BelowPopups) : new Vector2(Aside, 0);
        if (timeout <= 0) pill.Active = false;
    }

    static bool IsAnyPopupOpen => UIController.Current?.isAnyPopupActive() == true;

    /// <summary>The build menu leaves it the middle of what is still seen of the map.</summary>
    static float Aside => UIController.Current is { } hub && !IsAnyPopupOpen ? hub.MiddleOfMap : 0;

    protected override void OnDisabled() => timeout = 0;
}
