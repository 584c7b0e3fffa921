namespace Wendmoor.SimpleUI;

/// <summary>
/// Lets a button do something as soon as it is pressed, and again and again while it is held. The repetitions begin slowly and become ever
/// faster, unless their pace is fixed.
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

    /// <param name="pace">The seconds between two steps, after the first wait; null if the steps become faster.</param>
    public static void Make(Button button, Action step, float? pace = null)
    {
        var held = button.Add(new Held { step = step, pace = pace });
        button.PointerDown = _ =>
        {
            (held.isDown, held.isCounted, held.waited, held.steps) = (true, true, 0, 0);
            step();
        };
        button.PointerUp = _ => held.isDown = false;
        // A press with the pointer has already carried out the step, but a press with a key hasn't.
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
