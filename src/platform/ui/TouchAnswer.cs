namespace Wendmoor.Platform.Ui;

/// <summary>
/// Shows at once that an element responds to the pointer. The element grows under the pointer, shrinks while it is pressed, and shakes if the
/// press is refused. Only its appearance changes, not the area that can be pressed.
/// </summary>
static class TouchAnswer
{
    /// <summary>
    /// How much an element's longer side changes, in canvas units: Forward while the pointer is over the element, and Back while the element is
    /// pressed. Most is the largest change allowed, as a fraction of that side, and limits the effect on small elements.
    /// </summary>
    const float Forward = 4, Back = -7, Most = 0.07f;

    /// <summary>Elements with a longer side than this don't respond in this way, because they are surfaces to tap on rather than buttons.</summary>
    const float Largest = 420;

    const float Shake = 0.3f, ShakeBy = 5;

    public static void PointAt(Element element, bool isOver) =>
        Move(element, isOver && element is not Button { IsOff: true } ? Forward : 0, Pace.Release, Ease.Soft);

    public static void Press(Element element) => Move(element, Back, Pace.Press, Ease.Soft);

    public static void LetGo(Element element) => Move(element, 0, Pace.Release * 1.5f, Ease.Pop);

    public static void Refuse(Element element)
    {
        var seen = SeenOf(element);
        if (MathF.Max(seen.Extent.X, seen.Extent.Y) > Largest) return;
        seen.Animate(Shake, t => seen.PointerShift = ShakeBy * (1 - t) * MathF.Sin(t * 6 * MathF.PI), channel: nameof(seen.PointerShift));
    }

    static void Move(Element element, float by, float seconds, Func<float, float> curve)
    {
        var seen = SeenOf(element);
        var side = MathF.Max(seen.Extent.X, seen.Extent.Y);
        if (!element.RespondsToPointer || side is 0 or > Largest) return;
        var (from, to) = (seen.PointerScale, 1 + Math.Clamp(by / side, -Most, Most));
        if (from != to) seen.Animate(seconds, t => seen.PointerScale = from + (to - from) * t, curve, channel: nameof(seen.PointerScale));
    }

    /// <summary>Returns the element that visibly responds. An invisible button that covers its parent makes the parent respond.</summary>
    static Element SeenOf(Element touched)
    {
        while (touched is Button { Look: null } && touched.Parent is Element over && over.Extent == touched.Extent) touched = over;
        return touched;
    }
}
