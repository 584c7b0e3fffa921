namespace Wendmoor.Hospital;

/// <summary>Reacts to a lack of input. After a long time, an alert stops the game, and the player has to load it again.</summary>
public sealed class NoActivityController : Component
{
    const float FirstCheckDelay = 1, CheckInterval = 11;

    sealed class CurrentController { public NoActivityController? Controller; }
    static readonly PerRun<CurrentController> Current = new(() => new());

    /// <summary>The controller of the current scene; null if it has none.</summary>
    public static NoActivityController? instance => Current.Value.Controller is { IsDestroyed: false } controller ? controller : null;

    public int activityDurationInSeconds { get; init; } = 30 * 60;

    StoredTime lastActivity = -1;
    long LastActivity => lastActivity.GetValidPastTime((long)ServerTime.getTime());

    public void UpdateLastActivityTime() => lastActivity = (long)ServerTime.getTime();

    protected override void OnStarted()
    {
        Current.Value.Controller = this;
        UpdateLastActivityTime();
        StartRoutine(StopWhenInactive(), realTime: true);
    }

    /// <summary>
    /// If the player returns after being inactive for longer than this many seconds, the game checks whether the hospital has been played on
    /// another device.
    /// </summary>
    const float AbsenceSecondsBeforeCheck = 60;

    /// <summary>
    /// After this many seconds without any activity, any changes are sent to the cloud tables that devices share, because the player may be about
    /// to continue on another device.
    /// </summary>
    const float IdleSecondsBeforeSending = 10;

    bool isIdle;

    protected override void OnFrame()
    {
        if (!Engine.Current.Input.HasActivity)
        {
            if (isIdle || ServerTime.getTime() <= LastActivity + IdleSecondsBeforeSending) return;
            isIdle = true;
            SaveSynchronizer.Instance.SendChangesSoon();
            return;
        }
        if (ServerTime.getTime() > LastActivity + AbsenceSecondsBeforeCheck) _ = SaveSynchronizer.Instance.CheckOtherDevices();
        isIdle = false;
        UpdateLastActivityTime();
    }

    IEnumerator<float> StopWhenInactive()
    {
        yield return Routines.Seconds(FirstCheckDelay);
        while (ServerTime.getTime() <= LastActivity + activityDurationInSeconds) yield return Routines.Seconds(CheckInterval);
        // Save the game now, because the player continues from this save after the alert.
        SaveSynchronizer.Instance.SaveBeforeExit();
        BaseGameState.Display.ShowAlert(AlertType.NON_ACTIVE, message: "");
        Destroy();
    }
}
