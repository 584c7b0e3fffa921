using System.Numerics;

namespace Wendmoor.Platform;

public enum MouseButton { Left, Right, Middle }

public enum TouchPhase { Began, Moved, Stationary, Ended, Canceled }

public enum Key
{
    Escape, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown, Shift, Control, Alt, Plus, Minus,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
}

/// <summary>A finger on the screen. Positions are pixels from the top left.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Moved, TouchPhase Phase);

/// <summary>
/// Mouse, keys and fingers. Whoever has a window (or plays a play) reports what happens; the game reads what each step
/// brought. Presses and releases wait in a queue and come one edge of each button a step, so a quick click between two steps is never
/// lost. Positions are pixels of the picture, from the top left.
/// </summary>
public sealed class Input
{
    readonly record struct Edge(int Button, bool Down, Vector2 At, bool IsLost = false);

    // Buttons and keys share one set of numbers: asking for one each step must make no garbage.
    internal const int FirstKey = 16;

    static int Code(MouseButton button) => (int)button;
    static int Code(Key key) => FirstKey + (int)key;

    readonly List<Edge> waiting = [];
    readonly HashSet<int> held = [], pressed = [], released = [];
    readonly List<(int Id, Vector2 At, TouchPhase Phase)> fingersWaiting = [];
    readonly List<Touch> touches = [];
    readonly Dictionary<int, Vector2> fingers = [];
    string typedWaiting = "";
    Key? repeated, repeatedWaiting;
    float wheelWaiting;

    // What the game reads ---------------------------------------------------------------------------------------------

    /// <summary>Where the pointer is now; follows every drawn frame.</summary>
    public Vector2 Pointer { get => clicking ?? field; private set; }

    /// <summary>Where a click by key is under way.</summary>
    Vector2? clicking;

    public bool IsClickedByKey => clicking is not null;

    /// <summary>Whoever plays clicks with Enter or the space bar, and hasn't used a mouse since.</summary>
    public bool ClicksByKey { get; private set; }

    /// <summary>Where the pointer was at the step's press or release, else where it is.</summary>
    public Vector2 EdgePointer { get; private set; }

    /// <summary>Tells whether the interface covers a pixel; set by the interface. What it covers never reaches the world.</summary>
    public Func<Vector2, bool> IsOverInterface { get; set; } = static _ => false;

    public bool IsHeld(MouseButton button) => held.Contains(Code(button));
    public bool WasPressed(MouseButton button) => pressed.Contains(Code(button));
    public bool WasReleased(MouseButton button) => released.Contains(Code(button));
    public bool IsHeld(Key key) => held.Contains(Code(key));
    public bool WasPressed(Key key) => pressed.Contains(Code(key));
    public bool WasReleased(Key key) => released.Contains(Code(key));

    /// <summary>It went down, or is held for so long that it counts again, as Backspace in a text.</summary>
    public bool WasStruck(Key key) => WasPressed(key) || repeated == key;

    /// <summary>A key went down that means something by itself: none that is held with others, nor one that the window has for itself.</summary>
    public bool WasAnyKeyPressed => Typed.Length > 0
        || pressed.Any(static code => code >= FirstKey && (Key)(code - FirstKey) is not (Key.Shift or Key.Control or Key.Alt or (>= Key.F1 and <= Key.F12)));

    /// <summary>What this step released was taken out of the player's hand, as by another window, and clicks nothing.</summary>
    public bool WasInterrupted { get; private set; }

    readonly SpentPresses spent = new();

    /// <summary>
    /// What was pressed last has done its work: no other thing hears of it, nor of the other half of a double click or of a key struck twice. For
    /// whatever pays, and whatever brings something new before the player, who can't have meant that yet.
    /// </summary>
    public void Spend()
    {
        spent.Spend();
        foreach (var key in (ReadOnlySpan<Key>)[Key.Enter, Key.Space]) pressed.Remove(Code(key));
    }

    /// <summary>Nobody would hear of a click here now, or of this key. Whoever means it waits a moment.</summary>
    public bool IsSpent(Vector2 place) => spent.Takes(Code(MouseButton.Left), place, now);
    public bool IsSpent(Key key) => spent.Takes(Code(key), default, now);

    /// <summary>What was pressed in this step for nobody: by a key, or on a place.</summary>
    internal (bool IsKey, Vector2 At)? Ignored { get; private set; }

    /// <summary>This step's turn of the wheel, 0.1 a notch, away from the player above 0.</summary>
    public float Wheel { get; private set; }

    /// <summary>What was typed since the last step.</summary>
    public string Typed { get; private set; } = "";

    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Whether this step brought anything that a player did. What only moves may lie on the screen.</summary>
    public bool AnyActivity { get; private set; }

    /// <summary>The player does something in this very step, holds a button or key, or touches the screen.</summary>
    public bool IsBusy => AnyActivity || held.Count > 0 || fingers.Count > 0;

    /// <summary>Real seconds since the player last clicked or struck a key.</summary>
    public float Rest => now - spent.Heard;

    /// <summary>"Horizontal" and "Vertical" from the arrow keys, "Mouse ScrollWheel" from the wheel.</summary>
    public float Axis(string name) => name switch
    {
        "Horizontal" => (IsHeld(Key.Right) ? 1 : 0) - (IsHeld(Key.Left) ? 1 : 0),
        "Vertical" => (IsHeld(Key.Up) ? 1 : 0) - (IsHeld(Key.Down) ? 1 : 0),
        "Mouse ScrollWheel" => Wheel,
        _ => throw new ArgumentException($"There is no axis \"{name}\"."),
    };

    // What the window reports -----------------------------------------------------------------------------------------

    public void MovePointer(Vector2 to) => Pointer = to;

    public void Press(MouseButton button)
    {
        ClicksByKey = IsClickedByKey;
        waiting.Add(new Edge(Code(button), true, Pointer));
    }

    public void Release(MouseButton button) => waiting.Add(new Edge(Code(button), false, Pointer));
    public void Press(Key key)
    {
        ClicksByKey |= key is Key.Enter or Key.Space;
        waiting.Add(new Edge(Code(key), true, Pointer));
    }

    public void Release(Key key) => waiting.Add(new Edge(Code(key), false, Pointer));
    public void Repeat(Key key) => repeatedWaiting = key;

    /// <summary>A click on a place, for whoever has no pointer there: keys do it.</summary>
    public void Click(Vector2 at)
    {
        clicking = at;
        Press(MouseButton.Left);
        Release(MouseButton.Left);
    }

    public void TurnWheel(float notches) => wheelWaiting += notches * 0.1f;
    public void Type(string text) => typedWaiting += text;
    public void Finger(int id, Vector2 at, TouchPhase phase) => fingersWaiting.Add((id, at, phase));

    /// <summary>Lets go of everything, as when the window loses the focus.</summary>
    public void ReleaseAll()
    {
        spent.LetGo(Code(MouseButton.Left), Pointer, now);
        // Also of what was pressed since the last step and isn't held yet.
        foreach (var button in held.Union(waiting.Where(edge => edge.Down).Select(edge => edge.Button)).ToArray())
            waiting.Add(new Edge(button, false, Pointer, IsLost: true));
        var begun = fingersWaiting.Where(finger => finger.Phase == TouchPhase.Began).Select(finger => (finger.Id, finger.At));
        foreach (var (id, at) in fingers.Select(finger => (finger.Key, finger.Value)).Union(begun).DistinctBy(finger => finger.Item1).ToArray())
            fingersWaiting.Add((id, at, TouchPhase.Canceled));
    }

    float now, lost;

    /// <summary>Seconds that no step will make up for, as after a long picture. What was pressed meanwhile still belongs to their beginning.</summary>
    public void Lose(float seconds) => lost += seconds;

    /// <param name="time">In real seconds.</param>
    internal void BeginStep(float time)
    {
        now = time + lost;
        Ignored = null;
        AnyActivity = waiting.Count > 0 || wheelWaiting != 0 || typedWaiting.Length > 0
            || fingersWaiting.Exists(static finger => finger.Phase is TouchPhase.Began or TouchPhase.Ended);
        pressed.Clear();
        released.Clear();
        WasInterrupted = false;
        if (waiting.Count == 0) clicking = null;
        EdgePointer = Pointer;
        for (var i = 0; i < waiting.Count; i++)
        {
            var edge = waiting[i];
            if (pressed.Contains(edge.Button) || released.Contains(edge.Button)) continue;
            var isHeard = !edge.Down || held.Contains(edge.Button) || spent.Hears(edge.Button, edge.At, now);
            if (!isHeard) Ignored = (edge.Button >= FirstKey, edge.At);
            var changes = isHeard && (edge.Down ? held.Add(edge.Button) : held.Remove(edge.Button));
            if (!edge.Down) spent.LetGo(edge.Button, edge.At, now);
            if (changes) (edge.Down ? pressed : released).Add(edge.Button);
            WasInterrupted |= changes && edge.IsLost;
            if (edge.Button < FirstKey) EdgePointer = edge.At;
            waiting.RemoveAt(i--);
        }
        if (spent.IsMeant(SpentPresses.Mouse, Pointer, now, out var start))
        {
            EdgePointer = start;
            held.Add(Code(MouseButton.Left));
            pressed.Add(Code(MouseButton.Left));
        }
        (Wheel, wheelWaiting, Typed, typedWaiting) = (wheelWaiting, 0, typedWaiting, "");
        (repeated, repeatedWaiting) = (repeatedWaiting, null);
        TakeFingers();
    }

    void TakeFingers()
    {
        if (fingers.Count == 0 && fingersWaiting.Count == 0) { touches.Clear(); return; }
        touches.Clear();
        foreach (var id in fingersWaiting.Select(f => f.Id).Concat(fingers.Keys).Distinct().ToArray())
        {
            var was = fingers.TryGetValue(id, out var known) ? known : fingersWaiting.Find(f => f.Id == id).At;
            var (at, phase) = (was, TouchPhase.Stationary);
            // Moves are taken together; a touch's beginning and its end are steps of their own.
            while (fingersWaiting.FindIndex(f => f.Id == id) is var next and >= 0
                && (phase == TouchPhase.Stationary || phase == TouchPhase.Moved && fingersWaiting[next].Phase == TouchPhase.Moved))
            {
                (at, phase) = (fingersWaiting[next].At, fingersWaiting[next].Phase);
                fingersWaiting.RemoveAt(next);
            }
            if (phase == TouchPhase.Began && !spent.Hears(Code(MouseButton.Left), at, now, id)) Ignored = (false, at);
            var isIgnored = spent.IsIgnored(id);
            fingers[id] = at;
            if (phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                fingers.Remove(id);
                spent.LetGo(Code(MouseButton.Left), at, now, id);
            }
            if (isIgnored)
            {
                if (!spent.IsMeant(id, at, now, out was)) continue;
                fingersWaiting.Insert(0, (id, at, TouchPhase.Moved));
                (at, phase) = (fingers[id] = was, TouchPhase.Began);
            }
            touches.Add(new Touch(id, at, at - was, phase));
            WasInterrupted |= phase == TouchPhase.Canceled;
        }
    }
}
