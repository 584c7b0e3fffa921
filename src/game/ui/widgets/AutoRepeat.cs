namespace Wendmoor.SimpleUI;

/// <summary>
/// Makes a button carry out its action as soon as it is pressed, and repeat it while it is held. The action is repeated faster and faster, unless
/// a fixed pace is given.
/// </summary>
public sealed class AutoRepeat : Component
{
    const float InitialDelay = 0.5f, RepeatInterval = 0.1f;
    const int SlowSteps = 4, SingleSteps = 50;

    Action step = null!;
    float waited;
    int steps;
    float? interval;
    bool isDown, hasRun;

    /// <param name="interval">The seconds between two repetitions. If this is null, the repetitions become faster and faster.</param>
    public static void AddTo(Button button, Action step, float? interval = null)
    {
        var repeat = button.Add(new AutoRepeat { step = step, interval = interval });
        button.PointerDown = _ =>
        {
            repeat.isDown = true;
            repeat.hasRun = true;
            repeat.waited = 0;
            repeat.steps = 0;
            step();
        };
        button.PointerUp = _ => repeat.isDown = false;
        // Only run the action for key presses here. If the button was pressed with the pointer, the action has already run.
        button.Clicked = () => { if (!repeat.hasRun) step(); };
    }

    protected override void OnFrame()
    {
        hasRun &= isDown;
        if (!isDown || (waited += Engine.Current.Clock.RealDelta) < InitialDelay) return;
        if (interval is { } each)
        {
            for (; waited >= InitialDelay; waited -= each) step();
            return;
        }
        steps++;
        if (steps <= SlowSteps) waited -= RepeatInterval;
        for (var i = steps > SingleSteps ? 3 : 1; i > 0; i--) step();
    }
}
