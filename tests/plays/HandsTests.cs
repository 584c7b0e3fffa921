using System.Numerics;
using Raylib_cs;
using Wendmoor.Desktop.Window;
using MouseButton = Wendmoor.Platform.MouseButton;

namespace Wendmoor.Plays.Tests;

public sealed class HandsTests
{
    // raylib's numbers for the input events that it can simulate.
    const int ButtonUp = 5, ButtonDown = 6, Touched = 17;

    [Theory, InlineData(true), InlineData(false)]
    public void Releasing_a_button_after_switching_to_another_window_doesnt_click(bool isHidden)
    {
        using var engine = new Engine();
        var hands = new Hands(engine.Input);
        Assert.False(Clicks());
        Tell(ButtonDown);
        Assert.True(Clicks());
        Tell(ButtonUp);
        hands.LetGo();
        if (isHidden)
        {
            Tell(Touched);
            hands.ComeBack();
        }
        Assert.False(Clicks());
        Tell(Touched);
        Assert.False(Clicks());
        Tell(Touched);
        Assert.True(Clicks());

        bool Clicks()
        {
            hands.Report(Vector2.One);
            engine.Step();
            var wasPressed = engine.Input.WasPressed(MouseButton.Left);
            engine.Step();
            return wasPressed;
        }
    }

    static void Tell(int what) => Raylib.PlayAutomationEvent(new AutomationEvent { Type = (uint)what });
}
