namespace Wendmoor.Saving;

/// <summary>
/// Saves regularly and when the program is paused, and schedules notifications when the player leaves. When the program resumes, the hospital
/// catches up on the time that has passed. After a long absence, the game usually returns to the loading scene instead.
/// </summary>
public sealed class SaveLoadManager : Component
{
    const long MaxAbsenceWithoutReload = 360;

    sealed class State { public SaveLoadManager? Manager; public bool IsTimeEmulated; }
    static readonly PerRun<State> state = new(() => new());

    /// <summary>The manager of the current scene; null outside of the hospital and the maternity ward.</summary>
    public static SaveLoadManager? Instance => state.Value.Manager is { IsDestroyed: false } manager ? manager : null;

    /// <summary>Whether the hospital has caught up with the current time after being loaded or paused. Until then, a pause must not save it.</summary>
    public static bool timeEmulated { get => state.Value.IsTimeEmulated; set => state.Value.IsTimeEmulated = value; }

    /// <summary>When the program was paused, in seconds since 1970; null when it isn't paused.</summary>
    long? pausedAt;

    Routine? saveRoutine;

    protected override void OnCreated()
    {
        state.Value.Manager = this;
        timeEmulated = false;
        // Each step has its own callback, so that the others still run if one of them fails.
        Engine.Current.Paused += BeginPause;
        Engine.Current.Paused += SaveOnPause;
        Engine.Current.Paused += CloseActiveHover;
        Engine.Current.Resumed += HandlePlayerReturn;
        Engine.Current.Resumed += CatchUpWithElapsedTime;
        StartRoutine(UpdateNotifications(), realTime: true);
    }

    protected override void OnDestroyed()
    {
        Engine.Current.Paused -= BeginPause;
        Engine.Current.Paused -= SaveOnPause;
        Engine.Current.Paused -= CloseActiveHover;
        Engine.Current.Resumed -= HandlePlayerReturn;
        Engine.Current.Resumed -= CatchUpWithElapsedTime;
    }

    /// <summary>Starts saving the game about once a minute, even if nothing else happens. Time spent on visits doesn't count.</summary>
    public void StartSaving()
    {
        StopSaving();
        saveRoutine = StartRoutine(SaveInterval());
    }

    public void StopSaving() => saveRoutine?.Stop();

    static IEnumerator<float> SaveInterval()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            if (!VisitingController.Visiting) SaveSynchronizer.Instance.MarkToSave(priority: 1, isAutomatic: true);
        }
    }

    /// <summary>
    /// Schedules notifications when the player leaves, and removes them when the player returns. Players also count as away while the game is
    /// running in the background.
    /// </summary>
    static IEnumerator<float> UpdateNotifications()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            if (Engine.Current.IsInForeground) LocalNotificationController.Instance.OnPlayerReturned();
            else if (timeEmulated) LocalNotificationController.Instance.OnPlayerLeft();
        }
    }

    // Pausing and resuming ------------------------------------------------------------------------------------------------

    void BeginPause()
    {
        StopSaving();
        pausedAt = (long)ServerTime.getTime();
        AreaMapController.Map?.CancelDrag();
    }

    static void SaveOnPause()
    {
        if (!timeEmulated) return;
        timeEmulated = false;
        LocalNotificationController.Instance.OnPlayerLeft();
        CacheManager.CacheSave(fromPause: true);
    }

    static void CloseActiveHover() => UIController.Current?.CloseActiveHover();

    void HandlePlayerReturn()
    {
        if (pausedAt is null) return;
        LocalNotificationController.Instance.OnPlayerReturned();
        NoActivityController.instance?.UpdateLastActivityTime();
        _ = SaveSynchronizer.Instance.CheckOtherDevices();
        if (!AdsController.instance.IsShowingFilm) SoundsController.Instance.CheckSoundSettings();
    }

    void CatchUpWithElapsedTime()
    {
        if (pausedAt is not { } pauseTime) return;
        pausedAt = null;
        // If the hospital is still loading, let that continue, because it takes the elapsed time into account.
        if (AreaMapController.Map is not { Reconstructed: true } map) return;
        var timePassed = map.GetTimePassed(hospitalSaveTime: pauseTime, maternitySaveTime: pauseTime);
        // Keep the hospital open if the last save has failed, because the hospital still has to be saved.
        var canReload = !IAPController.isPauseBlocked && !SaveSynchronizer.Instance.HasLastSaveFailed;
        // The player's own hospital may only be reloaded if it was saved at the beginning of the pause. Otherwise, progress would be lost.
        if (canReload && timePassed.GetTimePassed() > MaxAbsenceWithoutReload
            && (map.VisitingMode || ReadLastSave() is { } lastSave
            && map.GetTimePassed(lastSave.saveDateTime, lastSave.MaternitySaveDateTime).GetSaveTime() >= pauseTime))
        {
            Log.Info($"RELOAD GAME AFTER TIME : {timePassed.GetTimePassed()}");
            LoadingGame.Restart();
            return;
        }
        Log.Info($"PAUSE TIME EMULATED : {timePassed.GetTimePassed()}");
        map.EmulateMapObjectTime(timePassed);
        Engine.Current.MainThread.Post(static () => timeEmulated = true);
    }

    static Save? ReadLastSave()
    {
        try { return CacheManager.GetSaveFromCache(); }
        catch (UnreadableRecordException exception)
        {
            Log.Warning(exception.Message);
            return null;
        }
    }
}
