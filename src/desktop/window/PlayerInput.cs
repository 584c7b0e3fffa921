using System.Numerics;
using Raylib_cs;
using MouseButton = Wendmoor.Platform.MouseButton;

namespace Wendmoor.Desktop.Window;

/// <summary>Reports to the game what the player does with the mouse, its wheel and the keyboard.</summary>
sealed class PlayerInput(Input input)
{
    static readonly (Raylib_cs.MouseButton From, MouseButton To)[] Buttons =
        [(Raylib_cs.MouseButton.Left, MouseButton.Left), (Raylib_cs.MouseButton.Right, MouseButton.Right), (Raylib_cs.MouseButton.Middle, MouseButton.Middle)];

    static readonly Dictionary<KeyboardKey, Key> Keys =
        GetNamedKeys().Concat(Enumerable.Range(0, 12).Select(static i => (From: KeyboardKey.F1 + i, To: Key.F1 + i))).ToDictionary();

    /// <summary>While one of these is held, other keys are treated as commands.</summary>
    static readonly KeyboardKey[] ModifierKeys = [KeyboardKey.LeftControl, KeyboardKey.RightControl, KeyboardKey.LeftAlt, KeyboardKey.RightAlt,
        KeyboardKey.LeftSuper, KeyboardKey.RightSuper];

    readonly Keyboard keyboard = new(mayTextBeLate: OperatingSystem.IsLinux());
    readonly List<KeyboardKey> pressedKeys = [];

    readonly HashSet<KeyboardKey> heldKeys = [];
    readonly HashSet<Raylib_cs.MouseButton> heldButtons = [];

    QuickClicks quickClicks = new();
    bool hadFocus = true, shouldIgnoreRelease;

    /// <summary>Tells the game that all keys and buttons have been released. Call this when the window is hidden or has lost the focus.</summary>
    public void ReleaseAll()
    {
        input.ReleaseAll();
        // When the window loses the focus, raylib forgets which mouse buttons are held. Their later release must not be mistaken for a quick click.
        shouldIgnoreRelease |= heldButtons.Count > 0;
    }

    /// <summary>Ignores whatever was clicked while the window was hidden.</summary>
    public void IgnoreMissedClicks() => quickClicks = new QuickClicks();

    /// <summary>Call this when the pointer has entered the window.</summary>
    /// <param name="isButtonHeld">Whether a button was pressed in another window and hasn't been released yet.</param>
    public void HandlePointerEntry(bool isButtonHeld) => shouldIgnoreRelease = isButtonHeld;

    /// <param name="scale">The number of pixels per unit of the mouse position, which can be more than 1 on a high-density display.</param>
    public void ReportToGame(Vector2 scale, bool isTyping = false)
    {
        var hasFocus = Raylib.IsWindowFocused();
        if (hadFocus && !hasFocus) ReleaseAll();
        hadFocus = hasFocus;
        input.MovePointer(Raylib.GetMousePosition() * scale);
        ReportButtons(scale);
        ReportWheel();
        ReportKeys(isTyping);
    }

    void ReportButtons(Vector2 scale)
    {
        var quickClickDrag = quickClicks.MeasureDrag();
        foreach (var (from, to) in Buttons)
        {
            var wasReleased = QuickClicks.DetectRelease(from);
            // IsMouseButtonDown would always return true here, because of QuickClicks.
            if (!Raylib.IsMouseButtonUp(from))
            {
                if (!heldButtons.Add(from)) continue;
                Press(to, QuickClicks.DragSincePress, scale);
                shouldIgnoreRelease = false;
            }
            else if (heldButtons.Remove(from)) input.Release(to);
            else if (wasReleased)
            {
                var isOldRelease = shouldIgnoreRelease;
                shouldIgnoreRelease = false;
                if (isOldRelease || quickClickDrag is not { } dragDistance) continue;
                Press(to, dragDistance, scale);
                input.Release(to);
            }
        }
    }

    /// <param name="dragDistance">How far the pointer has moved since the press.</param>
    void Press(MouseButton button, Vector2 dragDistance, Vector2 scale)
    {
        input.MovePointer((Raylib.GetMousePosition() - dragDistance) * scale);
        input.Press(button);
        input.MovePointer(Raylib.GetMousePosition() * scale);
    }

    void ReportWheel()
    {
        var wheelMovement = Raylib.GetMouseWheelMoveV();
        // Moving two fingers sideways scrolls a list, but doesn't zoom the map.
        var notches = MathF.Abs(wheelMovement.Y) >= MathF.Abs(wheelMovement.X) ? wheelMovement.Y : input.IsOverInterface(input.PointerPosition)
            ? wheelMovement.X : 0;
        if (notches != 0) input.TurnWheel(notches);
    }

    void ReportKeys(bool isTyping)
    {
        pressedKeys.Clear();
        while (Raylib.GetKeyPressed() is var key and > 0) pressedKeys.Add((KeyboardKey)key);
        var typedText = "";
        while (Raylib.GetCharPressed() is var character and > 0) typedText += char.ConvertFromUtf32(character);
        var isCommand = Array.Exists(ModifierKeys, WasHeldSinceLastFrame);
        var isWriting = isTyping && !isCommand;
        keyboard.Update(pressedKeys, typedText, isWriting, isCommand);
        if (keyboard.IsTextLate)
        {
            input.Type(typedText);
            typedText = "";
        }
        // On a slow machine, several keys may have been pressed since the last frame. They are reported in the order in which they were pressed,
        // so that Enter, for example, doesn't overtake the arrow key before it.
        foreach (var (text, key) in Keyboard.MatchTextToKeys(pressedKeys, typedText))
        {
            input.Type(text);
            if (key != KeyboardKey.Null) Press(key, isWriting);
        }
        // Releases are reported after all presses, because a key such as Shift may have been held while the others were pressed.
        foreach (var (from, to) in Keys)
        {
            if (Raylib.IsKeyPressedRepeat(from) && !keyboard.TryHandleInComposition(to)) input.ReportKeyRepeat(to);
            if (Raylib.IsKeyUp(from) && heldKeys.Remove(from)) input.Release(to);
        }
        HideF12FromRaylib();
    }

    /// <summary>
    /// Makes raylib believe that F12 is always held down, so that it never notices a new press. After F12, it would save a screenshot in whatever
    /// folder the program was started in. After Ctrl+F12, it would record a film until the memory is full.
    /// </summary>
    static unsafe void HideF12FromRaylib()
    {
        const int keyDownEventType = 2;
        var press = new AutomationEvent { Type = keyDownEventType };
        press.Params[0] = (int)KeyboardKey.F12;
        Raylib.PlayAutomationEvent(press);
        // The event may also have added F12 to the pressed keys, although the player hasn't touched it.
        _ = Raylib.GetKeyPressed();
    }

    bool WasHeldSinceLastFrame(KeyboardKey key) => Raylib.IsKeyDown(key) || Raylib.IsKeyReleased(key) || pressedKeys.Contains(key);

    void Press(KeyboardKey key, bool isWriting)
    {
        if (!Keys.TryGetValue(key, out var gameKey))
        {
            if (isWriting || keyboard.GetGameKey(key) is not { } characterKey) return;
            input.Press(characterKey);
            input.Release(characterKey);
        }
        else if (!keyboard.TryHandleInComposition(gameKey))
        {
            if (!heldKeys.Add(key)) input.Release(gameKey);
            input.Press(gameKey);
        }
    }

    static (KeyboardKey From, Key To)[] GetNamedKeys() =>
    [
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Tab, Key.Tab),
        (KeyboardKey.Space, Key.Space), (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.PageUp, Key.PageUp), (KeyboardKey.PageDown, Key.PageDown),
        (KeyboardKey.LeftShift, Key.Shift), (KeyboardKey.RightShift, Key.Shift), (KeyboardKey.LeftAlt, Key.Alt), (KeyboardKey.RightAlt, Key.Alt),
        // macOS uses Command where other systems use Control.
        (OperatingSystem.IsMacOS() ? KeyboardKey.LeftSuper : KeyboardKey.LeftControl, Key.Control),
        (OperatingSystem.IsMacOS() ? KeyboardKey.RightSuper : KeyboardKey.RightControl, Key.Control),
    ];
}
