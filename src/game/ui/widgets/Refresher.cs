namespace Wendmoor.SimpleUI;

/// <summary>
/// Calls a method as soon as its element appears, and then several times a second, so that the element always shows the current state. Panels and
/// popups already have a refresher, which calls their <c>ShowState</c>.
/// </summary>
sealed class Refresher(Action refresh) : Component
{
    const float Interval = 0.25f;

    CheckTimer timer;

    protected override void OnEnabled() => timer = new(Interval);

    protected override void OnFrame()
    {
        if (timer.IsDue()) refresh();
    }
}
