using Wendmoor.Platform.Ui;

namespace Wendmoor.SimpleUI;

/// <summary>
/// Lets a button do something as soon as it is pressed, and again while it is held: slowly first, and then, unless it is to stay slow, ever faster.
/// </summary>
public sealed class Held : Component
{
    const float FirstWait = 0.5f, BetweenSteps = 0.1f, BetweenSlowSteps = 0.15f;
    const int SlowSteps = 4, SingleSteps = 50;

    Action step = null!;
    float waited;
    int steps;
    bool staysSlow, isDown, isCounted;

    public static void Make(Button button, Action step, bool staysSlow = false)
    {
        var held = button.Add(new Held { step = step, staysSlow = staysSlow });
        button.PointerDown = _ =>
        {
            (held.isDown, held.isCounted, held.waited, held.steps) = (true, true, 0, 0);
            step();
        };
        button.PointerUp = _ => held.isDown = false;
        // The press has done it already; a key has not.
        button.Clicked = () => { if (!held.isCounted) step(); };
    }

    protected override void OnFrame()
    {
        isCounted &= isDown;
        if (!isDown || (waited += Engine.Current.Clock.RealDelta) < FirstWait) return;
        steps++;
        if (staysSlow) waited -= BetweenSlowSteps; else if (steps <= SlowSteps) waited -= BetweenSteps;
        for (var i = !staysSlow && steps > SingleSteps ? 3 : 1; i > 0; i--) step();
    }
}
