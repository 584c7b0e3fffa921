using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>
/// Decides when the hospital is saved: immediately, or once enough has happened. Each record is stored on this device and, if the player has
/// changed anything, also sent to the tables, where <see cref="SaveConflictResolver"/> makes sure that it replaces the right row.
/// <see cref="HospitalLoader"/> loads the record again.
/// </summary>
public sealed class SaveSynchronizer
{
    static readonly PerRun<SaveSynchronizer> Current = new(() => new());

    public static SaveSynchronizer Instance => Current.Value;

    readonly SaveConflictResolver conflictResolver;
    readonly HospitalLoader hospitalLoader;

    public SaveSynchronizer()
    {
        conflictResolver = new SaveConflictResolver(record => Listeners.Notify(RecordSecured, record));
        hospitalLoader = new HospitalLoader(this, conflictResolver);
        Engine.Current.StepEnded += SaveIfRequested;
    }

    int savePriority;

    bool isSaveRequested;

    /// <summary>
    /// Whether the hospital has changed since it was last sent to the tables. Changes that simply come with the passing of time don't count.
    /// </summary>
    public bool HasUnsentChanges { get; set; }

    /// <summary>Whether the player is waiting to be told the result of a save.</summary>
    bool saveByButton;

    static readonly TimeSpan FailureMessageInterval = TimeSpan.FromMinutes(5);

    /// <summary>When the player was last told that the hospital can't be stored; null while saving works.</summary>
    DateTimeOffset? failureShownAt;

    public bool HasLastSaveFailed => failureShownAt is not null;

    /// <summary>Whether the last save may be missing from this device's disk, because it has failed or something is still being written.</summary>
    public bool IsLastSaveMissing => HasLastSaveFailed || Preferences.IsWriting;

    /// <summary>Raised when a record has been written to this device's disk, with the record exactly as it was written.</summary>
    public event Action<Save>? RecordStoredOnDevice;

    /// <summary>
    /// Raised when a record has been stored in the shared tables or, if there are none, on this device's disk. The rewards in this record can't
    /// be lost any more, so the payments and table rows that they came from can now be deleted.
    /// </summary>
    public event Action<Save>? RecordSecured;

    // When to save ----------------------------------------------------------------------------------------------------

    /// <summary>
    /// Counts an event towards the next automatic save. Its weight is usually one of the <see cref="SavePriorities"/>, and the hospital is saved
    /// once the sum of the weights is high enough. Can be called at any time, even before a hospital is loaded.
    /// </summary>
    /// <param name="isAutomatic">Whether the event happened by itself, such as the end of a cure. It then doesn't have to be sent to the tables,
    /// because the game can work it out again when it loads the hospital.</param>
    public void MarkToSave(int priority, bool isAutomatic = false)
    {
        savePriority = Math.Clamp(savePriority + priority, 0, 2 * SavePriorities.SaveThreshold);
        HasUnsentChanges |= !isAutomatic;
    }

    public void SaveButtonClicked() => saveByButton = true;

    /// <summary>
    /// Saves at the end of the current step of the game. Use this for anything that must not be lost, such as purchases and level-ups. Everything
    /// that happens in one step is saved together, for example a payment and its receipt, or a cure and the level that it brings, so callers
    /// don't have to worry about the order.
    /// </summary>
    public void InstantSave() => isSaveRequested = HasUnsentChanges = true;

    void SaveIfRequested()
    {
        if (isSaveRequested) SaveGameState();
    }

    /// <summary>
    /// Saves everything that has happened so far. Don't call this in the middle of an action, because only half of the action would be saved. Use
    /// <see cref="InstantSave"/> instead.
    /// </summary>
    public void SaveGameState()
    {
        savePriority = 0;
        isSaveRequested = false;
        CognitoEntry.OnSaveIDRetrieval -= SaveGame;
        if (CognitoEntry.SaveID is { } id) SaveGame(id);
        else CognitoEntry.OnSaveIDRetrieval += SaveGame;
    }

    /// <summary>Saves the hospital before the program ends or the game restarts.</summary>
    public void SaveBeforeExit()
    {
        AreaMapController.Map?.CancelDrag();
        SaveGameState();
    }

    public void StartAutoSave()
    {
        StopAutoSave();
        Routines.Run(Synchronizing(), tag: this, realTime: true);
        AlertEvents.GameStopped -= StopAutoSave;
        AlertEvents.GameStopped += StopAutoSave;
    }

    void StopAutoSave() => Routines.StopTagged(this);

    IEnumerator<float> Synchronizing()
    {
        while (true)
        {
            if (savePriority >= SavePriorities.SaveThreshold)
            {
                // An error must only affect the current save, not end these checks.
                try { SaveGameState(); }
                catch (Exception exception) when (!Content.MustEndProgram(exception))
                {
                    Log.Error("The hospital could not be saved this time", exception);
                    ScheduleRetry();
                }
            }
            yield return Routines.Seconds(SavePriorities.MinimumSaveInterval);
        }
    }

    void ScheduleRetry() => MarkToSave(SavePriorities.SaveThreshold);

    // Saving ----------------------------------------------------------------------------------------------------------

    void SaveGame(string? saveID)
    {
        CognitoEntry.OnSaveIDRetrieval -= SaveGame;
        if (CreateSnapshot(saveID) is { } snapshot) Engine.Current.DelayExitUntilDone(SendIfChanged(snapshot, StoreOnDevice(snapshot)));
    }

    /// <summary>
    /// Saves the hospital before the caller changes the tables, for example before it deletes the row of a present that the player has just opened.
    /// Otherwise, the present would be lost if the program were killed in between.
    /// </summary>
    /// <returns>Whether this device and any shared tables have stored the record. If not, the caller must not make the change.</returns>
    public async Task<bool> SaveBeforeRequest()
    {
        var isShared = BackendSettings.Current.AreTablesShared;
        // Send the record even if nothing has changed, because the answer shows whether the hospital has been played on another device.
        HasUnsentChanges |= isShared;
        return await SaveAndStartSending() && (!isShared || await lastSendTask);
    }

    /// <returns>Whether the record is now on this device.</returns>
    async Task<bool> SaveAndStartSending()
    {
        savePriority = 0;
        if (CreateSnapshot(CognitoEntry.SaveID) is not { } snapshot) return false;
        var storeTask = StoreOnDevice(snapshot);
        Engine.Current.DelayExitUntilDone(SendIfChanged(snapshot, storeTask));
        return await storeTask;
    }

    /// <summary>Saves the hospital and passes its latest state on to the next scene.</summary>
    /// <returns>False if the record could not be stored on this device or can't be saved at the moment. The player must then stay in this scene.</returns>
    public async Task<bool> SaveForNextScene()
    {
        if (!await SaveAndStartSending() || CreateSnapshot(CognitoEntry.SaveID) is not { } newest) return false;
        Engine.Current.DelayExitUntilDone(SendIfChanged(newest, StoreOnDevice(newest)));
        hospitalLoader.KeepForNextScene(Snapshot.Of(newest));
        return true;
    }

    /// <summary>Updates the player's record and returns a copy of it; null if it can't be saved at the moment.</summary>
    Save? CreateSnapshot(string? saveID)
    {
        if (AreaMapController.Map is not { } map || map.IsMapEmpty())
        {
            Log.Info("Trying save game before loaded");
            return null;
        }
        if (saveID is null || UpdateRecord(map, saveID) is not { } record) return null;
        if (!BaseGameState.saveFilePrepared)
        {
            Log.Warning("Save validation failure");
            ScheduleRetry();
            return null;
        }
        if (record.Level == 0)
        {
            BaseGameState.Display.ShowAlert(AlertType.CRITICAL_LOCAL);
            AnalyticsController.instance.ReportBug(map.VisitingMode ? "level_zero_error_1" : "level_zero_error_2");
            return null;
        }
        if (string.IsNullOrEmpty(record.version))
        {
            AnalyticsController.instance.ReportBug("empty_game_version_error");
            RedirectToLoadingScene();
            return null;
        }
        return Snapshot.Of(record);
    }

    /// <summary>Completes when the latest changes have been sent. The result is whether the tables have accepted them.</summary>
    Task<bool> lastSendTask = Task.FromResult(true);

    /// <summary>The last record that was sent because of changes, whether or not the tables have answered.</summary>
    RowStamp? lastSentRecord;

    /// <summary>
    /// Whether another device's row lacks any changes that were made here. Changes that are still on their way may be in it already, for example if
    /// this device fell asleep before the tables answered.
    /// </summary>
    public bool HasChangesMissingFrom(Save row) => HasUnsentChanges || !lastSendTask.IsCompleted && lastSentRecord?.IsContinuedBy(row) != true;

    Task SendIfChanged(Save snapshot, Task<bool> storeTask)
    {
        if (!HasUnsentChanges) return MarkAsSentAfterStoring(snapshot, storeTask);
        HasUnsentChanges = false;
        lastSentRecord = RowStamp.Of(snapshot);
        return lastSendTask = SendChanges(snapshot, storeTask);
    }

    async Task<bool> SendChanges(Save snapshot, Task<bool> storeTask)
    {
        // If the record couldn't be stored on this device, don't send it to tables on the same device. That would fail too, and one error message
        // is enough.
        if (await storeTask || BackendSettings.Current.AreTablesShared) return await SendSave(snapshot);
        HasUnsentChanges = true;
        return false;
    }

    public void StoreWithoutSending(Save snapshot)
    {
        var storeTask = StoreOnDevice(snapshot);
        if (!HasUnsentChanges) _ = MarkAsSentAfterStoring(snapshot, storeTask);
    }

    async Task MarkAsSentAfterStoring(Save snapshot, Task<bool> storeTask)
    {
        await storeTask;
        // Wait for earlier changes that are still being sent. If they don't arrive, the tables lack something that this record contains.
        if (await lastSendTask && !HasUnsentChanges) conflictResolver.MarkAsSent(snapshot);
    }

    /// <summary>Saves on this device and in the tables, before an account is linked or the player moves to another hospital.</summary>
    /// <returns>The record as it was stored.</returns>
    /// <exception cref="HospitalSwitchException">The record can't be stored on this device, or the hospital has been played on another one.</exception>
    public async Task<Save> SaveEverywhere()
    {
        savePriority = 0;
        if (CreateSnapshot(CognitoEntry.SaveID) is not { } snapshot || !await StoreOnDevice(snapshot))
            throw new HospitalSwitchException("ACCOUNT/NOT_SAVED", "The present hospital can't be saved.");
        try { await conflictResolver.WriteToTables(snapshot); }
        catch (PlayedElsewhereException exception) { throw new HospitalSwitchException("ACCOUNT/NOT_SAVED", exception.Message); }
        return snapshot;
    }

    /// <summary>
    /// Updates the player's record and returns it; null if there is none or it must not be saved at the moment. Anything that the player is
    /// carrying is saved where it was picked up, or not at all if it hasn't been paid for yet.
    /// </summary>
    Save? UpdateRecord(AreaMapController map, string? saveID)
    {
        if (SaveLoadController.OwnRecord is not { } record || hospitalLoader.IsSwitchingHospital || conflictResolver.IsPlayedElsewhere) return null;
        if (saveID is not null) record.ID = saveID;
        if (map.VisitingMode) map.SaveGameInVisigingMode(record); else map.SaveGame(record);
        return record;
    }

    /// <summary>
    /// Updates the player's record and returns it, without storing it; null if there is none or it must not be saved at the moment. If the record
    /// couldn't be written completely, <see cref="BaseGameState.saveFilePrepared"/> is false.
    /// </summary>
    public Save? UpdateRecord() => AreaMapController.Map is { } map ? UpdateRecord(map, saveID: null) : null;

    /// <summary>
    /// Stores the record on this device. If that fails, the game continues and soon tries again. As long as it keeps failing, the player sees a
    /// message every few minutes.
    /// </summary>
    /// <param name="snapshot">A copy of the record, because the game may change the original in the meantime.</param>
    public async Task<bool> StoreOnDevice(Save snapshot)
    {
        conflictResolver.Sign(snapshot);
        try
        {
            await SaveLoadController.SaveGame(snapshot);
            failureShownAt = null;
            Listeners.Notify(RecordStoredOnDevice, snapshot);
            if (!BackendSettings.Current.AreTablesShared) Listeners.Notify(RecordSecured, snapshot);
            return true;
        }
        catch (Exception exception)
        {
            Log.Warning($"The hospital could not be stored on this device: {exception.Message}");
            ShowFailureMessage();
            ScheduleRetry();
            return false;
        }
    }

    // The message is repeated, because it is easily missed, and everything that the player has done since the last save would be lost when the
    // program ends.
    void ShowFailureMessage()
    {
        var now = Engine.Current.Clock.Now;
        if (now - failureShownAt < FailureMessageInterval) return;
        failureShownAt = now;
        BaseGameState.Display.ShowMessage(Texts.Get("SAVE_NOT_STORED"));
    }

    async Task<bool> SendSave(Save snapshot)
    {
        if (!AccountManager.HasInternetConnection())
        {
            HasUnsentChanges = true;
            BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION);
            return false;
        }
        try
        {
            await conflictResolver.WriteToTables(snapshot);
            Log.Info("[SYNCHRONIZER] save successfull");
            AnalyticsController.instance.ReportSave(isCloud: false);
            ShowSaveResult(Toast.HospitalIsSaved);
            return true;
        }
        catch (PlayedElsewhereException) { }
        catch (Exception exception)
        {
            HasUnsentChanges = true;
            Log.Warning($"The hospital is on this device but could not be sent: {exception.Message}");
            ShowSaveResult(Toast.HospitalIsNotSaved);
            BaseGameState.Display.ShowConnectionAlert(exception);
        }
        return false;
    }

    void ShowSaveResult(Toast message)
    {
        if (saveByButton) BaseGameState.Display.ShowMessage(message);
        saveByButton = false;
    }

    // Other devices -------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when the player has been inactive for a moment. If the cloud tables are shared between devices, this makes sure that any changes
    /// are sent soon, so that another device can continue from them.
    /// </summary>
    public void SendChangesSoon()
    {
        if (HasUnsentChanges && BackendSettings.Current.AreTablesShared) MarkToSave(SavePriorities.SaveThreshold);
    }

    /// <summary>
    /// Called when the player returns. If the hospital has been played on another device in the meantime, the player is told and nothing more is
    /// saved here.
    /// </summary>
    public async Task CheckOtherDevices()
    {
        if (!BackendSettings.Current.AreTablesShared || conflictResolver.IsPlayedElsewhere || hospitalLoader.IsSwitchingHospital
            || CognitoEntry.SaveID is not { } id
            || !conflictResolver.TryGetKnownRow(id, out var lastKnownRow))
            return;
        var session = PlayerSession.ForCurrentScene;
        try
        {
            if (await CloudTables.Load<Save>(id) is { } remote && !session.IsOver && conflictResolver.IsFromOtherDevice(remote, lastKnownRow)
                && UpdateRecord() is { } local)
            {
                conflictResolver.Sign(local);
                conflictResolver.HandlePlayedElsewhere(local, HasChangesMissingFrom(remote));
            }
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Info($"It isn't known whether the hospital was played elsewhere: {exception.GetBaseException().Message}");
        }
    }

    // Loading -------------------------------------------------------------------------------------------------------------

    /// <inheritdoc cref="HospitalLoader.ImportedRecord"/>
    public string? ImportedRecord { set => hospitalLoader.ImportedRecord = value; }

    /// <inheritdoc cref="HospitalLoader.LoadGame"/>
    public Task<bool> LoadGame(bool restoreFromVisiting, Save? recordInMemory = null) => hospitalLoader.LoadGame(restoreFromVisiting, recordInMemory);

    /// <inheritdoc cref="HospitalLoader.SwitchToHospital"/>
    public Task SwitchToHospital(string saveID, Func<Save, Task> commit) => hospitalLoader.SwitchToHospital(saveID, commit);

    /// <inheritdoc cref="HospitalLoader.ResetProgress"/>
    public void ResetProgress() => hospitalLoader.ResetProgress();

    public static void RedirectToLoadingScene()
    {
        Log.Info("Loading game from 0. This is called from SaveSynchronizer.RedirectToLoadingScene().");
        LoadingGame.Restart();
    }

    public static void CriticalErrorOccuredAndRedirectToLoadingScene()
    {
        GlobalDataHolder.instance.IsCriticalErrorOccured = true;
        RedirectToLoadingScene();
    }

    /// <summary>Loads another player's record for a visit.</summary>
    public static void GetUserSave(string UserID, AccountManager.OnSuccessSave? onSuccess, OnFailure? onFailure, Action? whenOffline = null) =>
        AccountManager.ProcessIfInternetConnected(() => AccountManager.GetSave(UserID, onSuccess, onFailure), whenOffline);

    /// <summary>
    /// Whether the device's record is at least as new as the cloud's. The hospital's save times are compared first, then those of the maternity
    /// ward.
    /// </summary>
    public static bool IsSaveGetFromCache(Save? cached, Save? cloud)
    {
        if (cached is null || cloud is null) return cached is not null;
        return cached.saveDateTime != cloud.saveDateTime
            ? cached.saveDateTime > cloud.saveDateTime
            : cached.MaternitySaveDateTime >= cloud.MaternitySaveDateTime;
    }
}
