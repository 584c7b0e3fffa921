namespace Wendmoor.SimpleUI;

/// <summary>The animation with which all popups open and close.</summary>
static class PopupAnimator
{
    public const string IsVisibleParameter = "IsVisible";

    /// <param name="getGrowingPart">Returns the part of the popup that grows while the popup fades in.</param>
    public static Animator Make(Element popup, Func<Element> getGrowingPart) => new(new AnimatorPlan
    {
        Bools = [IsVisibleParameter],
        States =
        [
            new AnimatorState("Hidden", 0) { Entered = () => popup.Alpha = 0 },
            new AnimatorState("Open", Durations.PopupIn) { Entered = () => Open(popup, getGrowingPart()) },
            new AnimatorState("Close", Durations.PopupOut) { Entered = () => Close(popup, getGrowingPart()) },
        ],
        Transitions =
        [
            new Transition("Hidden", "Open", Condition.Is(IsVisibleParameter)),
            new Transition("Open", "Close", Condition.Is(IsVisibleParameter, value: false)),
            new Transition("Close", "Open", Condition.Is(IsVisibleParameter)),
        ],
    })
    { UsesRealTime = true };

    static void Open(Element popup, Element growingPart)
    {
        popup.Animate(Durations.PopupIn * 0.4f, t => popup.Alpha = MathF.Max(popup.Alpha, t), channel: nameof(popup.Alpha));
        growingPart.Animate(Durations.PopupIn, t => growingPart.Zoom = 0.6f + 0.4f * t, Ease.OutBack, channel: nameof(popup.Zoom));
    }

    static void Close(Element popup, Element growingPart)
    {
        var from = popup.Alpha;
        popup.Animate(Durations.PopupOut, t => popup.Alpha = from * (1 - t), Ease.In, channel: nameof(popup.Alpha));
        growingPart.Animate(Durations.PopupOut, t => growingPart.Zoom = 1 - 0.1f * t, Ease.In, channel: nameof(popup.Zoom));
    }
}
