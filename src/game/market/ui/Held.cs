using Wendmoor.Platform.Ui;

namespace Wendmoor.Market;

/// <summary>Lets a button repeat what it does while it is held: once, then slowly, then ever faster.</summary>
sealed class Held : Component
{
    const float FirstWait = 0.5f, BetweenSteps = 0.1f;
    const int SlowSteps = 4, SingleSteps = 50;

    Action step = null!;
    float waited;
    int steps;
    bool isDown;

    public static void Make(Button button, Action step)
    {
        var held = button.Add(new Held { step = step });
        button.PointerDown = _ => (held.isDown, held.waited, held.steps) = (true, 0, 0);
        button.PointerUp = _ => held.isDown = false;
        // The click at the end of a long press has been counted already.
        button.Clicked = () => { if (held.steps == 0) step(); };
    }

    protected override void OnFrame()
    {
        if (!isDown || (waited += Engine.Current.Clock.RealDelta) < FirstWait) return;
        steps++;
        if (steps <= SlowSteps) waited -= BetweenSteps;
        for (var i = steps > SingleSteps ? 3 : 1; i > 0; i--) step();
    }
}
