namespace Wendmoor.SimpleUI;

/// <summary>Makes a button carry out its action as soon as it is pressed, and repeatedly while it is held.</summary>
public sealed class AutoRepeat : Component
{
    const float InitialDelay = 0.5f, RepeatInterval = 0.1f;
    const int MaxSlowRepeats = 4, MaxSingleRepeats = 50;

    Action action = null!;
    float elapsedSeconds;
    int repeatCount;
    float? interval;
    bool isDown, hasRun;

    /// <param name="interval">The number of seconds between repetitions; null if they should become faster and faster.</param>
    public static void AddTo(Button button, Action action, float? interval = null)
    {
        var repeat = button.Add(new AutoRepeat { action = action, interval = interval });
        button.PointerDown = _ =>
        {
            repeat.isDown = true;
            repeat.hasRun = true;
            repeat.elapsedSeconds = 0;
            repeat.repeatCount = 0;
            action();
        };
        button.PointerUp = _ => repeat.isDown = false;
        // Only run the action for key presses here. If the button was pressed with the pointer, the action has already run.
        button.Clicked = () => { if (!repeat.hasRun) action(); };
    }

    protected override void OnFrame()
    {
        hasRun &= isDown;
        if (!isDown || (elapsedSeconds += Engine.Current.Clock.RealDelta) < InitialDelay) return;
        if (interval is { } fixedInterval)
        {
            for (; elapsedSeconds >= InitialDelay; elapsedSeconds -= fixedInterval) action();
            return;
        }
        repeatCount++;
        if (repeatCount <= MaxSlowRepeats) elapsedSeconds -= RepeatInterval;
        for (var i = repeatCount > MaxSingleRepeats ? 3 : 1; i > 0; i--) action();
    }
}
