using System.Numerics;

namespace Wendmoor.Platform;

/// <summary>
/// Tells the other half of a double click, or of a key struck twice, from a press of its own. Once the first half has been spent the others are for
/// nobody, however many follow.
/// </summary>
sealed class SpentPresses
{
    /// <summary>Seconds from letting go to the next press of the same row.</summary>
    const float DoubleSeconds = 0.4f;

    /// <summary>Whoever goes on for longer than this after the press that was heard means it.</summary>
    const float LongestRow = 1;

    /// <summary>Pixels by which a hand moves between two clicks that were meant for the same place.</summary>
    const float Near = 24;

    // Whoever strikes Escape or an arrow again wants to go on in the same way, and pays for nothing.
    static readonly int[] heeded = [(int)MouseButton.Left, Input.FirstKey + (int)Key.Enter, Input.FirstKey + (int)Key.Space];

    readonly record struct Press(int Button, Vector2 At, float Time);

    /// <summary>The finger that is the mouse.</summary>
    public const int Mouse = -1;

    /// <summary>Where and when a press began of which nobody heard, by its finger.</summary>
    readonly Dictionary<int, (Vector2 At, float Time)> unheard = [];

    Press click, strike;
    bool isSpent, isIgnored;

    /// <summary>When the last press that anybody heard of was made or let go.</summary>
    public float Heard { get; private set; }

    public void Spend() => isSpent = true;

    public bool Takes(int button, Vector2 at, float now) => isSpent && now - Heard < LongestRow && IsOtherHalf(button, at, now);

    /// <summary>A button, key or finger goes down.</summary>
    /// <returns>False when nobody may hear of it.</returns>
    public bool Hears(int button, Vector2 at, float now, int finger = Mouse)
    {
        isSpent = isIgnored = Takes(button, at, now);
        if (!isIgnored) Heard = now; else if (button < Input.FirstKey) unheard[finger] = (at, now);
        Remember(button, at, now);
        return !isIgnored;
    }

    public bool IsIgnored(int finger) => unheard.ContainsKey(finger);

    /// <summary>Whoever draws from there, or stays on it, means something else than a second click, and is heard after all.</summary>
    public bool IsMeant(int finger, Vector2 to, float now, out Vector2 from)
    {
        var isKnown = unheard.TryGetValue(finger, out var press);
        from = press.At;
        if (!isKnown || IsNear(from, to) && now - press.Time < DoubleSeconds) return false;
        unheard.Remove(finger);
        (isSpent, isIgnored, Heard) = (false, false, now);
        return true;
    }

    public void LetGo(int button, Vector2 at, float now, int finger = Mouse)
    {
        if (button < Input.FirstKey) unheard.Remove(finger);
        if (Last(button).Button != button) return;
        if (!isIgnored) Heard = now;
        Remember(button, at, now);
    }

    bool IsOtherHalf(int button, Vector2 at, float now)
    {
        var last = Last(button);
        return Array.IndexOf(heeded, button) >= 0 && last.Button == button && last.Time > 0 && now - last.Time < DoubleSeconds
            && (button >= Input.FirstKey || IsNear(last.At, at));
    }

    static bool IsNear(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < Near;

    ref Press Last(int button) => ref button >= Input.FirstKey ? ref strike : ref click;

    void Remember(int button, Vector2 at, float now) => Last(button) = new Press(button, at, now);
}
