using System.Numerics;

namespace Wendmoor.Platform;

/// <summary>Recognises accidental double clicks and double key presses. After <see cref="Spend"/>, presses that follow quickly are ignored.</summary>
sealed class SpentPresses
{
    /// <summary>The longest time in seconds between the first and the second half of a double click.</summary>
    public const float DoubleSeconds = 0.4f;

    /// <summary>The longest time in seconds for which a series of quick presses is ignored. After that, the player is assumed to mean it.</summary>
    const float LongestRow = 1;

    /// <summary>How many pixels the pointer may move between two clicks that are meant for the same place.</summary>
    const float Near = 24;

    // Only these presses can be ignored. Players press Escape and the arrow keys repeatedly on purpose, and never pay with them.
    static readonly int[] ignorable = [(int)MouseButton.Left, Input.FirstKey + (int)Key.Enter, Input.FirstKey + (int)Key.Space];

    readonly record struct Press(int Button, Vector2 At, double Time);

    /// <summary>The finger number that stands for the mouse.</summary>
    public const int Mouse = -1;

    /// <summary>Where and when each ignored press began, by finger.</summary>
    readonly Dictionary<int, (Vector2 At, double Time)> ignored = [];

    Press click, keyPress;
    bool isSpent, isIgnored;

    /// <summary>When the last accepted press was made or released.</summary>
    public double LastAccepted { get; private set; }

    public void Spend() => isSpent = true;

    public bool Ignores(int button, Vector2 at, double now) => isSpent && now - LastAccepted < LongestRow && IsOtherHalf(button, at, now);

    /// <summary>Called when a button, key or finger goes down.</summary>
    /// <returns>False if the press must be ignored.</returns>
    public bool Accepts(int button, Vector2 at, double now, int finger = Mouse)
    {
        isSpent = isIgnored = Ignores(button, at, now);
        if (!isIgnored) LastAccepted = now; else if (button < Input.FirstKey) ignored[finger] = (at, now);
        Remember(button, at, now);
        return !isIgnored;
    }

    public bool IsIgnored(int finger) => ignored.ContainsKey(finger);

    /// <summary>
    /// Accepts an ignored press after all if the pointer or finger has moved away or stays down, because then it isn't part of a double click.
    /// </summary>
    public bool AcceptsAfterAll(int finger, Vector2 to, double now, out Vector2 from)
    {
        var isKnown = ignored.TryGetValue(finger, out var press);
        from = press.At;
        if (!isKnown || IsNear(from, to) && now - press.Time < DoubleSeconds) return false;
        ignored.Remove(finger);
        (isSpent, isIgnored, LastAccepted) = (false, false, now);
        return true;
    }

    public void LetGo(int button, Vector2 at, double now, int finger = Mouse)
    {
        if (button < Input.FirstKey) ignored.Remove(finger);
        if (Last(button).Button != button) return;
        if (!isIgnored) LastAccepted = now;
        Remember(button, at, now);
    }

    bool IsOtherHalf(int button, Vector2 at, double now)
    {
        var last = Last(button);
        return Array.IndexOf(ignorable, button) >= 0 && last.Button == button && last.Time > 0 && now - last.Time < DoubleSeconds
            && (button >= Input.FirstKey || IsNear(last.At, at));
    }

    static bool IsNear(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < Near;

    ref Press Last(int button) => ref button >= Input.FirstKey ? ref keyPress : ref click;

    void Remember(int button, Vector2 at, double now) => Last(button) = new Press(button, at, now);
}
