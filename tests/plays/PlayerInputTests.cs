using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Wendmoor.Desktop.Window;
using MouseButton = Wendmoor.Platform.MouseButton;

namespace Wendmoor.Plays.Tests;

public sealed class PlayerInputTests
{
    // raylib's numbers for the input events that the tests simulate. FingerUp stands for the release of a mouse button, as in QuickClicks.
    const int KeyUp = 1, KeyDown = 2, ButtonUp = 5, ButtonDown = 6, FingerUp = 14;

    [Theory, InlineData(true), InlineData(false)]
    public void Releasing_a_button_after_switching_to_another_window_doesnt_click(bool isHidden)
    {
        using var engine = new Engine();
        var input = new PlayerInput(engine.Input);
        Assert.False(IsClickReported());
        SimulateEvent(ButtonDown);
        Assert.True(IsClickReported());
        SimulateEvent(ButtonUp);
        input.ReleaseAll();
        if (isHidden)
        {
            SimulateEvent(FingerUp);
            input.IgnoreMissedClicks();
        }
        Assert.False(IsClickReported());
        SimulateEvent(FingerUp);
        Assert.False(IsClickReported());
        SimulateEvent(FingerUp);
        Assert.True(IsClickReported());

        bool IsClickReported()
        {
            input.ReportToGame(Vector2.One);
            engine.Step();
            var wasPressed = engine.Input.WasPressed(MouseButton.Left);
            engine.Step();
            return wasPressed;
        }
    }

    /// <summary>A tap on a touchpad may press and release a button at the same moment. With two fingers, this is the right button.</summary>
    [Theory]
    [InlineData(0, MouseButton.Left)]
    [InlineData(1, MouseButton.Right)]
    [InlineData(2, MouseButton.Middle)]
    [InlineData(3, null)]
    public void A_click_during_one_frame_counts_for_the_button_that_was_pressed(int button, MouseButton? expected)
    {
        using var engine = new Engine();
        var input = new PlayerInput(engine.Input);
        input.ReportToGame(Vector2.One);
        SimulateEvent(FingerUp, button);
        input.ReportToGame(Vector2.One);
        engine.Step();
        Assert.All(Enum.GetValues<MouseButton>(), it => Assert.Equal(it == expected, engine.Input.WasPressed(it)));
    }

    /// <summary>A click on the game may close a menu of another program, which takes the press, but not the release.</summary>
    [Theory, InlineData(0), InlineData(3)]
    public void A_release_doesnt_click_if_another_window_has_taken_the_press(int framesBeforeRelease)
    {
        using var engine = new Engine();
        var input = new PlayerInput(engine.Input);
        input.HandlePointerEntry(isButtonHeld: true);
        for (var frame = 0; frame < framesBeforeRelease; frame++) input.ReportToGame(Vector2.One);
        Assert.False(IsReleaseTakenForClick());
        Assert.True(IsReleaseTakenForClick());
        // This time, the button is released elsewhere before the pointer comes back.
        input.HandlePointerEntry(isButtonHeld: true);
        input.HandlePointerEntry(isButtonHeld: false);
        Assert.True(IsReleaseTakenForClick());

        bool IsReleaseTakenForClick()
        {
            SimulateEvent(FingerUp);
            input.ReportToGame(Vector2.One);
            engine.Step();
            var wasPressed = engine.Input.WasPressed(MouseButton.Left);
            engine.Step();
            return wasPressed;
        }
    }

    /// <summary>On a slow machine, a player may press several keys during one frame.</summary>
    [Theory]
    [InlineData(new[] { KeyboardKey.Left, KeyboardKey.Enter }, "Left Enter")]
    [InlineData(new[] { KeyboardKey.Tab, KeyboardKey.Tab, KeyboardKey.Enter }, "Tab Tab Enter")]
    [InlineData(new[] { KeyboardKey.LeftShift, KeyboardKey.Tab, KeyboardKey.Tab }, "Shift+Tab Shift+Tab")]
    [InlineData(new[] { KeyboardKey.M, KeyboardKey.Down }, "M Down")]
    public void Keys_pressed_during_one_frame_take_effect_one_after_the_other(KeyboardKey[] pressed, string expected)
    {
        using var engine = new Engine();
        foreach (var key in pressed)
        {
            SimulateEvent(KeyDown, (int)key);
            SimulateEvent(KeyUp, (int)key);
        }
        new PlayerInput(engine.Input).ReportToGame(Vector2.One);
        List<string> keysPressed = [];
        for (var step = 0; step < 10; step++)
        {
            engine.Step();
            keysPressed.AddRange(Enum.GetValues<Key>().Where(static key => key != Key.Shift).Where(engine.Input.WasPressed)
                .Select(key => (engine.Input.IsHeld(Key.Shift) ? "Shift+" : "") + key));
        }
        Assert.Equal(expected, string.Join(' ', keysPressed));
        Assert.False(engine.Input.IsPlayerActive);
    }

    /// <summary>When F12 is pressed, raylib would save a screenshot or, with Control, record a film until the memory is full.</summary>
    [Fact]
    public void Raylib_never_notices_a_new_press_of_F12()
    {
        using var engine = new Engine();
        var input = new PlayerInput(engine.Input);
        for (var frame = 0; frame < 2; frame++)
        {
            SimulateEvent(KeyUp, (int)KeyboardKey.F12);
            input.ReportToGame(Vector2.One);
            engine.Step();
            Assert.True(Raylib.IsKeyDown(KeyboardKey.F12));
            Assert.False(engine.Input.WasPressed(Key.F12));
        }
    }

    /// <summary>
    /// In the first parameter, a letter or a space stands for its key, "&lt;" for Backspace and "~" for the key of an accent that is added to the
    /// next letter.
    /// </summary>
    [Theory]
    [InlineData("<<AB", "ab", "< < a b")]
    [InlineData("A<B C", "ab c", "a < b _ c")]
    [InlineData("<~E<", "ê", "< ê <")]
    [InlineData("<A", "aaa", "< aaa")]
    [InlineData("<", "ab", "ab <")]
    [InlineData("A", "", "")]
    public void Text_typed_during_one_frame_stays_in_order_with_the_other_keys(string pressed, string typed, string expected)
    {
        var keys = pressed.Select(static sign => sign switch { '<' => KeyboardKey.Backspace, '~' => KeyboardKey.Grave, _ => (KeyboardKey)sign }).ToList();
        Assert.Equal(expected, string.Join(' ', Keyboard.MatchTextToKeys(keys, typed)
            .Select(static part => part.Text.Replace(' ', '_') + (part.Key == KeyboardKey.Backspace ? "<" : "")).Where(static part => part.Length > 0)));
    }

    static void SimulateEvent(int type, int value = 0) =>
        Raylib.PlayAutomationEvent(MemoryMarshal.Cast<int, AutomationEvent>((ReadOnlySpan<int>)[0, type, value, 0, 0, 0])[0]);
}
