using System.Numerics;

namespace Wendmoor.Platform;

/// <summary>
/// Recognises accidental double clicks and double key presses. After <see cref="IgnoreNextDoubleClick"/>, it ignores presses that quickly follow
/// the previous one.
/// </summary>
sealed class DoubleClickFilter
{
    public const float DoubleClickSeconds = 0.4f;

    /// <summary>The longest time in seconds for which a series of quick presses is ignored. After that, the player is assumed to mean it.</summary>
    const float MaxIgnoredSeconds = 1;

    /// <summary>The greatest distance between the two clicks of a double click, in pixels.</summary>
    const float MaxDoubleClickDistance = 24;

    // Only these presses can be ignored. Players press Escape and the arrow keys repeatedly on purpose, and never pay with them.
    static readonly int[] ignorableButtons = [(int)MouseButton.Left, Input.FirstKey + (int)Key.Enter, Input.FirstKey + (int)Key.Space];

    readonly record struct Press(int Button, Vector2 At, double Time);

    public const int MouseFingerId = -1;

    readonly Dictionary<int, (Vector2 At, double Time)> ignoredPressesByFinger = [];

    Press lastClick, lastKeyPress;
    bool ignoresNextDoubleClick, wasIgnored;

    /// <summary>The last time at which an accepted press began or ended.</summary>
    public double LastAcceptedTime { get; private set; }

    public void IgnoreNextDoubleClick() => ignoresNextDoubleClick = true;

    public bool WouldIgnore(int button, Vector2 at, double now) =>
        ignoresNextDoubleClick && now - LastAcceptedTime < MaxIgnoredSeconds && IsSecondHalfOfDoubleClick(button, at, now);

    public bool TryAcceptPress(int button, Vector2 at, double now, int finger = MouseFingerId)
    {
        ignoresNextDoubleClick = wasIgnored = WouldIgnore(button, at, now);
        if (!wasIgnored) LastAcceptedTime = now;
        else if (button < Input.FirstKey) ignoredPressesByFinger[finger] = (at, now);
        RecordPressOrRelease(button, at, now);
        return !wasIgnored;
    }

    public bool IsPressIgnored(int finger) => ignoredPressesByFinger.ContainsKey(finger);

    /// <summary>Accepts an ignored press after all if it turns into a drag or a long press, because it isn't part of a double click then.</summary>
    public bool TryAcceptIgnoredPress(int finger, Vector2 to, double now, out Vector2 from)
    {
        var isKnown = ignoredPressesByFinger.TryGetValue(finger, out var press);
        from = press.At;
        if (!isKnown || IsNear(from, to) && now - press.Time < DoubleClickSeconds) return false;
        ignoredPressesByFinger.Remove(finger);
        ignoresNextDoubleClick = false;
        wasIgnored = false;
        LastAcceptedTime = now;
        return true;
    }

    public void HandleRelease(int button, Vector2 at, double now, int finger = MouseFingerId)
    {
        if (button < Input.FirstKey) ignoredPressesByFinger.Remove(finger);
        if (GetLastPress(button).Button != button) return;
        if (!wasIgnored) LastAcceptedTime = now;
        RecordPressOrRelease(button, at, now);
    }

    bool IsSecondHalfOfDoubleClick(int button, Vector2 at, double now)
    {
        var last = GetLastPress(button);
        return Array.IndexOf(ignorableButtons, button) >= 0 && last.Button == button && last.Time > 0 && now - last.Time < DoubleClickSeconds
            && (button >= Input.FirstKey || IsNear(last.At, at));
    }

    static bool IsNear(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < MaxDoubleClickDistance;

    ref Press GetLastPress(int button) => ref button >= Input.FirstKey ? ref lastKeyPress : ref lastClick;

    void RecordPressOrRelease(int button, Vector2 at, double now) => GetLastPress(button) = new Press(button, at, now);
}
