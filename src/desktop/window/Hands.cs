using System.Numerics;
using Raylib_cs;
using MouseButton = Wendmoor.Platform.MouseButton;

namespace Wendmoor.Desktop.Window;

/// <summary>Reports to the game what the player does with mouse, wheel and keys.</summary>
sealed class Hands(Input input)
{
    static readonly (Raylib_cs.MouseButton From, MouseButton To)[] Buttons =
        [(Raylib_cs.MouseButton.Left, MouseButton.Left), (Raylib_cs.MouseButton.Right, MouseButton.Right), (Raylib_cs.MouseButton.Middle, MouseButton.Middle)];

    static readonly (KeyboardKey From, Key To)[] Keys = [.. Named(), .. Range(KeyboardKey.F1, Key.F1, 12), .. Range(KeyboardKey.A, Key.A, 26),
        .. Range(KeyboardKey.Zero, Key.D0, 10), .. Range(KeyboardKey.Kp0, Key.D0, 10)];

    static readonly KeyboardKey[] Command =
        OperatingSystem.IsMacOS() ? [KeyboardKey.LeftSuper, KeyboardKey.RightSuper] : [KeyboardKey.LeftControl, KeyboardKey.RightControl];

    readonly QuickClicks quickClicks = new();
    bool hadFocus = true;

    /// <param name="scale">Pixels of the picture for each unit in which the system reports the pointer.</param>
    public void Report(Vector2 scale)
    {
        var hasFocus = Raylib.IsWindowFocused();
        if (hadFocus && !hasFocus) input.ReleaseAll();
        hadFocus = hasFocus;
        input.MovePointer(Raylib.GetMousePosition() * scale);
        ReportButtons();
        if (Raylib.GetMouseWheelMove() is var notches and not 0) input.TurnWheel(notches);
        ReportKeys();
        while (Raylib.GetCharPressed() is var character and > 0) input.Type(char.ConvertFromUtf32(character));
        // What is pasted counts as typed.
        if (Raylib.IsKeyPressed(KeyboardKey.V) && Array.Exists(Command, static key => Raylib.IsKeyDown(key))) input.Type(Raylib.GetClipboardText_());
    }

    void ReportButtons()
    {
        var isAnyHeld = false;
        var isQuick = quickClicks.Happened();
        foreach (var (from, to) in Buttons)
        {
            isAnyHeld |= Raylib.IsMouseButtonDown(from);
            if (Raylib.IsMouseButtonPressed(from)) input.Press(to);
            else if (Raylib.IsMouseButtonReleased(from)) input.Release(to);
            else continue;
            isQuick = false;
        }
        if (!isQuick || isAnyHeld) return;
        input.Press(MouseButton.Left);
        input.Release(MouseButton.Left);
    }

    void ReportKeys()
    {
        foreach (var (from, to) in Keys)
        {
            if (Raylib.IsKeyPressed(from)) input.Press(to);
            if (Raylib.IsKeyReleased(from)) input.Release(to);
        }
        // The list of what was struck also has the keys that are up again.
        while (Raylib.GetKeyPressed() is var struck and > 0)
            foreach (var (from, to) in Keys)
                if (struck == (int)from && Raylib.IsKeyUp(from) && !Raylib.IsKeyReleased(from))
                {
                    input.Press(to);
                    input.Release(to);
                }
    }

    static IEnumerable<(KeyboardKey, Key)> Range(KeyboardKey from, Key to, int count) =>
        Enumerable.Range(0, count).Select(i => (from + i, to + i));

    static (KeyboardKey, Key)[] Named() =>
    [
        (KeyboardKey.Escape, Key.Escape), (KeyboardKey.Enter, Key.Enter), (KeyboardKey.KpEnter, Key.Enter), (KeyboardKey.Tab, Key.Tab),
        (KeyboardKey.Space, Key.Space), (KeyboardKey.Backspace, Key.Backspace), (KeyboardKey.Delete, Key.Delete),
        (KeyboardKey.Left, Key.Left), (KeyboardKey.Right, Key.Right), (KeyboardKey.Up, Key.Up), (KeyboardKey.Down, Key.Down),
        (KeyboardKey.Home, Key.Home), (KeyboardKey.End, Key.End), (KeyboardKey.PageUp, Key.PageUp), (KeyboardKey.PageDown, Key.PageDown),
        (KeyboardKey.LeftShift, Key.Shift), (KeyboardKey.RightShift, Key.Shift), (KeyboardKey.LeftControl, Key.Control),
        (KeyboardKey.RightControl, Key.Control), (KeyboardKey.LeftAlt, Key.Alt), (KeyboardKey.RightAlt, Key.Alt),
        (KeyboardKey.Equal, Key.Plus), (KeyboardKey.KpAdd, Key.Plus), (KeyboardKey.Minus, Key.Minus), (KeyboardKey.KpSubtract, Key.Minus),
    ];
}
