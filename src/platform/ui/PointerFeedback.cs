namespace Wendmoor.Platform.Ui;

/// <summary>
/// Shows at once that an element responds to the pointer. The element grows under the pointer, shrinks while it is pressed, and shakes if the
/// press is refused. Only its appearance changes, not the area that can be pressed.
/// </summary>
static class PointerFeedback
{
    /// <summary>
    /// HoverGrowth and PressGrowth are added to the length of an element's longer side, in canvas units. MaxChange limits the change to a
    /// fraction of that length.
    /// </summary>
    const float HoverGrowth = 4, PressGrowth = -7, MaxChange = 0.07f;

    /// <summary>Elements whose longer side exceeds this don't grow, shrink or shake, because they are surfaces to tap on rather than buttons.</summary>
    const float MaxElementSize = 420;

    const float ShakeSeconds = 0.3f, ShakeDistance = 5;

    public static void ShowPointerOver(Element element, bool isOver) =>
        AnimateScale(element, isOver && element is not Button { IsDisabled: true } ? HoverGrowth : 0, Durations.Release, Ease.Out);

    public static void ShowPress(Element element) => AnimateScale(element, PressGrowth, Durations.Press, Ease.Out);

    public static void ShowRelease(Element element) => AnimateScale(element, growth: 0, Durations.Release * 1.5f, Ease.OutBack);

    public static void ShowRefusal(Element element)
    {
        var visibleElement = FindVisibleElement(element);
        if (MathF.Max(visibleElement.Extent.X, visibleElement.Extent.Y) > MaxElementSize) return;
        visibleElement.Animate(ShakeSeconds, t => visibleElement.PointerShift = ShakeDistance * (1 - t) * MathF.Sin(t * 6 * MathF.PI),
            channel: nameof(visibleElement.PointerShift));
    }

    static void AnimateScale(Element element, float growth, float seconds, Func<float, float> curve)
    {
        var visibleElement = FindVisibleElement(element);
        var side = MathF.Max(visibleElement.Extent.X, visibleElement.Extent.Y);
        if (!element.RespondsToPointer || side is 0 or > MaxElementSize) return;
        var (from, to) = (visibleElement.PointerScale, 1 + Math.Clamp(growth / side, -MaxChange, MaxChange));
        if (from != to) visibleElement.Animate(seconds, t => visibleElement.PointerScale = from + (to - from) * t, curve,
            channel: nameof(visibleElement.PointerScale));
    }

    /// <summary>Returns the element that visibly responds. An invisible button that covers its parent makes the parent respond.</summary>
    static Element FindVisibleElement(Element touched)
    {
        while (touched is Button { Colours: null } && touched.Parent is Element over && over.Extent == touched.Extent) touched = over;
        return touched;
    }
}
