namespace Wendmoor.Platform.Ui;

/// <summary>
/// Lets whatever takes a press answer it before the game does: it comes forward under the pointer, gives way under the finger and
/// springs back, and shakes its head when it is off. That is only seen: a press can't slip off a thing that gives way.
/// </summary>
static class TouchAnswer
{
    /// <summary>Units by which the longer side changes, and the most of it that a small thing changes by.</summary>
    const float Forward = 4, Back = -7, Most = 0.07f;

    /// <summary>What is larger is a sheet to tap on, not a thing to press.</summary>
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
        seen.Animate(Shake, t => seen.Aside = ShakeBy * (1 - t) * MathF.Sin(t * 6 * MathF.PI), channel: nameof(seen.Aside));
    }

    static void Move(Element element, float by, float seconds, Func<float, float> curve)
    {
        var seen = SeenOf(element);
        var side = MathF.Max(seen.Extent.X, seen.Extent.Y);
        if (!element.GivesWay || side is 0 or > Largest) return;
        var (from, to) = (seen.Give, 1 + Math.Clamp(by / side, -Most, Most));
        if (from != to) seen.Animate(seconds, t => seen.Give = from + (to - from) * t, curve, channel: nameof(seen.Give));
    }

    /// <summary>A button without a look lies over the thing that it lets the player tap.</summary>
    static Element SeenOf(Element touched)
    {
        while (touched is Button { Look: null } && touched.Parent is Element over && over.Extent == touched.Extent) touched = over;
        return touched;
    }
}
