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

/// <summary>A finger on the screen. Positions are in pixels from the top left.</summary>
public readonly record struct Touch(int Id, Vector2 Position, Vector2 Movement, TouchPhase Phase);

/// <summary>
/// The state of the mouse, the keyboard and the touch screen. The window, or an automated play, reports what the player does, and the game reads
/// it in each step. Presses and releases wait in a queue, so that a quick click between two steps isn't lost. Key presses are handled in order.
/// Positions are in pixels from the top left of the picture.
/// </summary>
public sealed class Input
{
    /// <param name="Text">The text that was typed; null if a button or key was pressed or released.</param>
    readonly record struct InputEvent(int Button, bool IsDown, Vector2 At, bool IsForced = false, string? Text = null);

    // The codes of mouse buttons and keys don't overlap, so that the same collections can hold both without boxing.
    internal const int FirstKey = 16;
    const int TextCode = -1;

    static int GetCode(MouseButton button) => (int)button;
    static int GetCode(Key key) => FirstKey + (int)key;

    readonly List<InputEvent> pendingEvents = [];
    readonly HashSet<int> heldCodes = [], pressedCodes = [], releasedCodes = [];
    readonly List<(int Id, Vector2 At, TouchPhase Phase)> pendingTouches = [];
    readonly List<Touch> touches = [];
    readonly Dictionary<int, Vector2> fingerPositions = [];
    Key? repeatedKey, pendingRepeatedKey;
    float pendingWheel;

    // What the game reads ---------------------------------------------------------------------------------------------

    /// <summary>
    /// Usually the current position of the pointer, updated with each drawn frame. During a step in which a mouse button was pressed or released,
    /// this is where that happened, even if the pointer has moved on since.
    /// </summary>
    public Vector2 PointerPosition => stepPosition ?? keyClickPosition ?? ForcedReleasePosition ?? reportedPosition;

    Vector2 reportedPosition;

    /// <summary>
    /// The position of the pointer when <see cref="ReleaseAll"/> was called; null if no releases from that call are waiting for the next step.
    /// Until that step, the pointer seems to stay there, so that it doesn't drag an object any further.
    /// </summary>
    Vector2? ForcedReleasePosition
    {
        get
        {
            foreach (var inputEvent in pendingEvents)
                if (inputEvent.IsForced) return inputEvent.At;
            return null;
        }
    }

    /// <summary>The position of the pointer for the whole of the current step; null between steps.</summary>
    Vector2? stepPosition;

    /// <summary>The position of a click made with a key, while it is in progress.</summary>
    Vector2? keyClickPosition;

    public bool IsClickedByKey => keyClickPosition is not null;

    /// <summary>Whether the player last pressed Enter or the space bar rather than a mouse button.</summary>
    public bool UsesKeyboard { get; private set; }

    /// <summary>Returns whether the interface covers a pixel. Set by the interface.</summary>
    public Func<Vector2, bool> IsOverInterface { get; set; } = static _ => false;

    public bool IsHeld(MouseButton button) => heldCodes.Contains(GetCode(button));
    public bool WasPressed(MouseButton button) => pressedCodes.Contains(GetCode(button));
    public bool WasReleased(MouseButton button) => releasedCodes.Contains(GetCode(button));
    public bool IsHeld(Key key) => heldCodes.Contains(GetCode(key));
    public bool WasPressed(Key key) => pressedCodes.Contains(GetCode(key));
    public bool WasReleased(Key key) => releasedCodes.Contains(GetCode(key));

    /// <summary>Whether the key was pressed, or repeated because the player is holding it down, like Backspace in a text field.</summary>
    public bool WasPressedOrRepeated(Key key) => WasPressed(key) || repeatedKey == key;

    /// <summary>Whether text was typed or any <see cref="Key"/> was pressed, apart from Shift, Control, Alt and the function keys.</summary>
    public bool WasAnyKeyPressed => TypedText.Length > 0
        || pressedCodes.Any(static code => code >= FirstKey
        && (Key)(code - FirstKey) is not (Key.Shift or Key.Control or Key.Alt or (>= Key.F1 and <= Key.F12)));

    /// <summary>
    /// Whether something was released in this step without the player doing it, for example because another window took the focus. Such a release
    /// doesn't count as a click.
    /// </summary>
    public bool WasInterrupted { get; private set; }

    /// <summary>
    /// Whether the press that begins in this step was ignored at first, because it followed another one too quickly, and only counts because the
    /// player is holding or dragging it. It can lift or drag something, but it can't be meant for whatever the first click has made appear.
    /// </summary>
    public bool IsSecondPressHeld { get; private set; }

    readonly DoubleClickFilter doubleClicks = new();

    /// <summary>
    /// Makes the game ignore another press that quickly follows the last one, so that a double click or a double key press only counts once. A
    /// press of Enter or the space bar isn't passed on to anything else in this step. Call this when the player pays for something, and whenever
    /// something new appears that the player can't have meant to press yet.
    /// </summary>
    public void IgnoreNextDoubleClick()
    {
        doubleClicks.IgnoreNextDoubleClick();
        BeginReactionTime();
        foreach (var key in (ReadOnlySpan<Key>)[Key.Enter, Key.Space]) pressedCodes.Remove(GetCode(key));
    }

    /// <summary>Gives the player time to notice something new. See <see cref="IsReactionTimeOver"/>.</summary>
    public void BeginReactionTime()
    {
        lastChangeTime = now;
        framesSinceChange = 0;
    }

    double lastChangeTime = double.MinValue;
    int framesSinceChange;
    bool hasDrawnFrames;

    /// <summary>
    /// Whether the player has had time to respond to the last change reported with <see cref="BeginReactionTime"/>. Until then, a press was
    /// probably meant for what the screen showed before. Frames are counted as well, because a slow machine may not have shown the change yet.
    /// </summary>
    public bool IsReactionTimeOver => now - lastChangeTime >= DoubleClickFilter.DoubleClickSeconds && (!hasDrawnFrames || framesSinceChange >= 2);

    /// <summary>Whether <see cref="IgnoreNextDoubleClick"/> currently makes the game ignore a click at this position or a press of this key.</summary>
    public bool WouldIgnoreAsDoubleClick(Vector2 position) => doubleClicks.WouldIgnore(GetCode(MouseButton.Left), position, now);
    public bool WouldIgnoreAsDoubleClick(Key key) => doubleClicks.WouldIgnore(GetCode(key), default, now);

    /// <summary>Describes the press that was ignored in this step; null if there was none. IsKey is false for mouse buttons and fingers.</summary>
    internal (bool IsKey, Vector2 At)? IgnoredPress { get; private set; }

    /// <summary>How far the wheel was turned in this step: 0.1 per notch, positive when turned away from the player.</summary>
    public float Wheel { get; private set; }

    public string TypedText { get; private set; } = "";

    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>
    /// Whether there was any new input in this step. Mere movements don't count, because they may come from something lying on a touch screen.
    /// </summary>
    public bool HasActivity { get; private set; }

    /// <summary>Whether the player is doing something in this step, holding a button or key, or touching the screen.</summary>
    public bool IsPlayerActive => HasActivity || heldCodes.Count > 0 || fingerPositions.Count > 0;

    /// <summary>
    /// Real seconds since the last press of a button, a key or the screen, or since its release. Presses that were ignored as double clicks don't
    /// count.
    /// </summary>
    public float IdleSeconds => (float)(now - doubleClicks.LastAcceptedTime);

    public float GetAxis(string name) => name switch
    {
        "Horizontal" => (IsHeld(Key.Right) ? 1 : 0) - (IsHeld(Key.Left) ? 1 : 0),
        "Vertical" => (IsHeld(Key.Up) ? 1 : 0) - (IsHeld(Key.Down) ? 1 : 0),
        "Mouse ScrollWheel" => Wheel,
        _ => throw new ArgumentException($"There is no axis \"{name}\"."),
    };

    // What the window reports -----------------------------------------------------------------------------------------

    public void MovePointer(Vector2 to)
    {
        reportedPosition = to;
        stepPosition = null;
    }

    public void Press(MouseButton button)
    {
        UsesKeyboard = false;
        pendingEvents.Add(new InputEvent(GetCode(button), IsDown: true, reportedPosition));
    }

    public void Release(MouseButton button) => pendingEvents.Add(new InputEvent(GetCode(button), IsDown: false, reportedPosition));

    public void Press(Key key)
    {
        UsesKeyboard |= key is Key.Enter or Key.Space;
        pendingEvents.Add(new InputEvent(GetCode(key), IsDown: true, reportedPosition));
    }

    public void Release(Key key) => pendingEvents.Add(new InputEvent(GetCode(key), IsDown: false, reportedPosition));
    public void ReportKeyRepeat(Key key) => pendingRepeatedKey = key;

    /// <summary>Clicks at a position on behalf of a player who uses the keyboard and has no pointer there.</summary>
    public void ClickAt(Vector2 at)
    {
        keyClickPosition = at;
        UsesKeyboard = true;
        pendingEvents.Add(new InputEvent(GetCode(MouseButton.Left), IsDown: true, at));
        pendingEvents.Add(new InputEvent(GetCode(MouseButton.Left), IsDown: false, at));
    }

    public void TurnWheel(float notches) => pendingWheel += notches * 0.1f;

    public void Type(string text)
    {
        if (text.Length > 0) pendingEvents.Add(new InputEvent(TextCode, IsDown: false, reportedPosition, Text: text));
    }

    public void ReportTouch(int id, Vector2 at, TouchPhase phase) => pendingTouches.Add((id, at, phase));

    /// <summary>Releases all buttons, keys and fingers, for example when the window loses the focus.</summary>
    public void ReleaseAll()
    {
        doubleClicks.HandleRelease(GetCode(MouseButton.Left), PointerPosition, now);
        // Anything pressed since the last step isn't in the list of held buttons yet, but must be released as well.
        foreach (var button in heldCodes.Union(pendingEvents.Where(inputEvent => inputEvent.IsDown).Select(inputEvent => inputEvent.Button)).ToArray())
            pendingEvents.Add(new InputEvent(button, IsDown: false, PointerPosition, IsForced: true));
        var newTouches = pendingTouches.Where(finger => finger.Phase == TouchPhase.Began).Select(finger => (finger.Id, finger.At));
        foreach (var (id, at) in fingerPositions.Select(finger => (finger.Key, finger.Value)).Union(newTouches).DistinctBy(finger => finger.Item1).ToArray())
            pendingTouches.Add((id, at, TouchPhase.Canceled));
    }

    /// <summary>
    /// Called before each frame is drawn. Counts the frames since something new appeared, because the player can't respond to it before it has
    /// been on the screen.
    /// </summary>
    internal void BeginDraw()
    {
        hasDrawnFrames = true;
        framesSinceChange++;
    }

    double now, skippedSeconds;

    /// <summary>
    /// Call this when the game has skipped some time, for example after a slow frame. Otherwise, two presses would seem to follow each other more
    /// quickly than they did.
    /// </summary>
    public void AddSkippedTime(float seconds) => skippedSeconds += seconds;

    /// <param name="time">The current time, from <see cref="Clock.RealTime"/>.</param>
    internal void BeginStep(double time)
    {
        now = time + skippedSeconds;
        IgnoredPress = null;
        HasActivity = pendingEvents.Count > 0 || pendingWheel != 0
            || pendingTouches.Exists(static finger => finger.Phase is TouchPhase.Began or TouchPhase.Ended);
        pressedCodes.Clear();
        releasedCodes.Clear();
        WasInterrupted = false;
        IsSecondPressHeld = false;
        TypedText = "";
        if (pendingEvents.Count == 0) keyClickPosition = null;
        var at = PointerPosition;
        for (var i = 0; i < pendingEvents.Count; i++)
        {
            var inputEvent = pendingEvents[i];
            if (MustWaitForNextStep(i)) continue;
            if (inputEvent.Text is { } text)
            {
                TypedText += text;
                pendingEvents.RemoveAt(i--);
                continue;
            }
            var isAccepted = !inputEvent.IsDown || heldCodes.Contains(inputEvent.Button) || doubleClicks.TryAcceptPress(inputEvent.Button, inputEvent.At, now);
            if (!isAccepted) IgnoredPress = (inputEvent.Button >= FirstKey, inputEvent.At);
            var hasChanged = isAccepted && (inputEvent.IsDown ? heldCodes.Add(inputEvent.Button) : heldCodes.Remove(inputEvent.Button));
            if (!inputEvent.IsDown) doubleClicks.HandleRelease(inputEvent.Button, inputEvent.At, now);
            if (hasChanged) (inputEvent.IsDown ? pressedCodes : releasedCodes).Add(inputEvent.Button);
            WasInterrupted |= hasChanged && inputEvent.IsForced;
            if (inputEvent.Button < FirstKey) at = inputEvent.At;
            pendingEvents.RemoveAt(i--);
        }
        if (doubleClicks.TryAcceptIgnoredPress(DoubleClickFilter.MouseFingerId, PointerPosition, now, out var start))
        {
            at = start;
            heldCodes.Add(GetCode(MouseButton.Left));
            pressedCodes.Add(GetCode(MouseButton.Left));
            IsSecondPressHeld = true;
        }
        stepPosition = at;
        Wheel = pendingWheel;
        pendingWheel = 0;
        repeatedKey = pendingRepeatedKey;
        pendingRepeatedKey = null;
        UpdateTouches();
    }

    internal void EndStep() => stepPosition = null;

    bool MustWaitForNextStep(int index)
    {
        var inputEvent = pendingEvents[index];
        if (pressedCodes.Contains(inputEvent.Button) || releasedCodes.Contains(inputEvent.Button)) return true;
        // On a slow machine, a whole shortcut may be pressed and released within one frame. Shift, Control and Alt then stay held for one more step.
        if (!inputEvent.IsDown && pressedCodes.Count > 0 && IsModifier(inputEvent.Button)) return true;
        // Several keys may also have been pressed within one frame. They are handled in order, so that Enter doesn't act before an earlier arrow key,
        // and a letter isn't typed before an earlier Backspace has deleted the one that it replaces.
        var isKey = inputEvent.Button >= FirstKey || inputEvent.Text is not null;
        if (isKey && (inputEvent.IsDown || inputEvent.Text is not null)
            && pressedCodes.Any(static button => button >= FirstKey && !IsModifier(button))) return true;
        for (var i = 0; i < index; i++)
            if (pendingEvents[i].Button == inputEvent.Button || isKey && pendingEvents[i].Button >= FirstKey) return true;
        return false;
    }

    static bool IsModifier(int button) => button - FirstKey is (int)Key.Shift or (int)Key.Control or (int)Key.Alt;

    void UpdateTouches()
    {
        if (fingerPositions.Count == 0 && pendingTouches.Count == 0) { touches.Clear(); return; }
        touches.Clear();
        foreach (var id in pendingTouches.Select(f => f.Id).Concat(fingerPositions.Keys).Distinct().ToArray())
        {
            var previousPosition = fingerPositions.TryGetValue(id, out var lastPosition) ? lastPosition : pendingTouches.Find(f => f.Id == id).At;
            var position = previousPosition;
            var phase = TouchPhase.Stationary;
            // Consecutive moves are combined, but the beginning and the end of a touch each get a step of their own.
            while (pendingTouches.FindIndex(f => f.Id == id) is var next and >= 0
                && (phase == TouchPhase.Stationary || phase == TouchPhase.Moved && pendingTouches[next].Phase == TouchPhase.Moved))
            {
                position = pendingTouches[next].At;
                phase = pendingTouches[next].Phase;
                pendingTouches.RemoveAt(next);
            }
            if (phase == TouchPhase.Began && !doubleClicks.TryAcceptPress(GetCode(MouseButton.Left), position, now, id)) IgnoredPress =
                (IsKey: false, position);
            var isIgnored = doubleClicks.IsPressIgnored(id);
            fingerPositions[id] = position;
            if (phase is TouchPhase.Ended or TouchPhase.Canceled)
            {
                fingerPositions.Remove(id);
                doubleClicks.HandleRelease(GetCode(MouseButton.Left), position, now, id);
            }
            if (isIgnored)
            {
                if (!doubleClicks.TryAcceptIgnoredPress(id, position, now, out previousPosition)) continue;
                pendingTouches.Insert(0, (id, position, TouchPhase.Moved));
                position = fingerPositions[id] = previousPosition;
                phase = TouchPhase.Began;
                IsSecondPressHeld = true;
            }
            touches.Add(new Touch(id, position, position - previousPosition, phase));
            WasInterrupted |= phase == TouchPhase.Canceled;
        }
    }
}
