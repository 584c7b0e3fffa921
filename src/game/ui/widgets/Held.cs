namespace Wendmoor.SimpleUI;

/// <summary>
/// Makes a button carry out its action as soon as it is pressed, and repeat it while it is held. The action is repeated faster and faster, unless
/// a fixed pace is given.
/// </summary>
public sealed class Held : Component
{
    const float FirstWait = 0.5f, BetweenSteps = 0.1f;
    const int SlowSteps = 4, SingleSteps = 50;

    Action step = null!;
    float waited;
    int steps;
    float? pace;
    bool isDown, isCounted;

    /// <param name="pace">The seconds between two repetitions. If this is null, the repetitions become faster and faster.</param>
    public static void Make(Button button, Action step, float? pace = null)
    {
        var held = button.Add(new Held { step = step, pace = pace });
        button.PointerDown = _ =>
        {
            (held.isDown, held.isCounted, held.waited, held.steps) = (true, true, 0, 0);
            step();
        };
        button.PointerUp = _ => held.isDown = false;
        // Only run the action for key presses here. If the button was pressed with the pointer, the action has already run.
        button.Clicked = () => { if (!held.isCounted) step(); };
    }

    protected override void OnFrame()
    {
        isCounted &= isDown;
        if (!isDown || (waited += Engine.Current.Clock.RealDelta) < FirstWait) return;
        if (pace is { } each)
        {
            for (; waited >= FirstWait; waited -= each) step();
            return;
        }
        steps++;
        if (steps <= SlowSteps) waited -= BetweenSteps;
        for (var i = steps > SingleSteps ? 3 : 1; i > 0; i--) step();
    }
}
