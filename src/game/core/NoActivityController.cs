namespace Wendmoor.Hospital;

/// <summary>
/// Stops the game if there has been no input for a long time. The player then sees an alert, which leads back to the game through the loading
/// scene.
/// </summary>
public sealed class NoActivityController : Component
{
    const float FirstCheck = 1, BetweenChecks = 11;

    sealed class Running { public NoActivityController? Controller; }
    static readonly PerRun<Running> Current = new(() => new());

    /// <summary>The controller of the current scene; null if it has none.</summary>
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

    /// <summary>
    /// If the player returns after being inactive for longer than this many seconds, the game checks whether the hospital has been played on
    /// another device.
    /// </summary>
    const float LongEnough = 60;

    /// <summary>
    /// After this many seconds without any activity, any changes are sent to the cloud tables that devices share, because the player may be about
    /// to continue on another device.
    /// </summary>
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
        if (ServerTime.getTime() > LastActivity + LongEnough) _ = SaveSynchronizer.Instance.CheckOtherDevices();
        isLeft = false;
        UpdateLastActivityTime();
    }

    IEnumerator<float> Watch()
    {
        yield return Routines.RealSeconds(FirstCheck);
        while (ServerTime.getTime() <= LastActivity + activityDurationInSeconds) yield return Routines.RealSeconds(BetweenChecks);
        // Save the game now, because the player continues from this save after the alert.
        SaveSynchronizer.Instance.SaveForEnd();
        BaseGameState.Display.Alert(AlertType.NON_ACTIVE, "");
        Destroy();
    }
}
