namespace Wendmoor.Hospital;

/// <summary>
/// Stops a game that nobody has touched for long: it waits behind an alert, from which the player comes back through the
/// loading scene.
/// </summary>
public sealed class NoActivityController : Component
{
    const float FirstCheck = 1, BetweenChecks = 11;

    sealed class Running { public NoActivityController? Controller; }
    static readonly PerRun<Running> Current = new(() => new());

    /// <summary>Null while no scene has one.</summary>
    public static NoActivityController? instance => Current.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    public int activityDurationInSeconds { get; init; } = 30 * 60;

    StoredTime touched = -1;
    long LastActivity => touched.Since((long)ServerTime.getTime());

    public void UpdateLastActivityTime() => touched = (long)ServerTime.getTime();

    protected override void OnStarted()
    {
        Current.Value.Controller = this;
        UpdateLastActivityTime();
        Run(Watch(), realTime: true);
    }

    /// <summary>Seconds after which the hospital may have been played elsewhere.</summary>
    const float LongEnough = 60;

    /// <summary>Seconds after which the player may be on the way to another device.</summary>
    const float ShortPause = 10;

    bool isLeft;

    protected override void OnFrame()
    {
        if (!Engine.Current.Input.AnyActivity)
        {
            if (isLeft || ServerTime.getTime() <= LastActivity + ShortPause) return;
            isLeft = true;
            SaveSynchronizer.Instance.SendForOthers();
            return;
        }
        if (ServerTime.getTime() > LastActivity + LongEnough) _ = SaveSynchronizer.Instance.LookElsewhere();
        isLeft = false;
        UpdateLastActivityTime();
    }

    IEnumerator<float> Watch()
    {
        yield return Routines.RealSeconds(FirstCheck);
        while (ServerTime.getTime() <= LastActivity + activityDurationInSeconds) yield return Routines.RealSeconds(BetweenChecks);
        // The way on from the alert leads through the last save.
        SaveSynchronizer.Instance.SaveForEnd();
        BaseGameState.Display.Alert(AlertType.NON_ACTIVE, "");
        Destroy();
    }
}
