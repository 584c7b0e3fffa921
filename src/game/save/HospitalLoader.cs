using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Loads the player's own hospital when a scene begins or a visit ends, and moves the player from one hospital to another. If a stored record is
/// damaged, another one is tried.
/// </summary>
public sealed partial class HospitalLoader(SaveSynchronizer saves, SaveConflictResolver conflictResolver)
{
    const int MaxAttempts = 3;

    /// <summary>How many more times the tables are asked for a missing record before the player is told.</summary>
    int RetryCounter = MaxAttempts;

    int consecutiveFailures;

    Save? recordForNextScene;

    public void KeepForNextScene(Save record) => recordForNextScene = record;

    /// <summary>A record, as JSON, that is loaded once instead of the stored one.</summary>
    public string? ImportedRecord { private get; set; }

    /// <summary>
    /// Finds the player's record, or creates one if there is none, and builds the hospital from it. If that isn't possible, the player sees a
    /// message or returns to the loading scene.
    /// </summary>
    /// <param name="recordInMemory">The player's record from memory, if they are returning from a visit. The stored one may be older, because a save may
    /// have failed.</param>
    /// <returns>False if the game returns to the loading scene.</returns>
    public async Task<bool> LoadGame(bool restoreFromVisiting, Save? recordInMemory = null)
    {
        if (TryLoadKeptRecord()) return true;
        var map = AreaMapController.Map;
        var player = await CognitoEntry.IdentityTask;
        if (ImportedRecord is { } json)
        {
            ImportedRecord = null;
            try
            {
                var record = SaveLoadController.FromJson(json);
                CognitoEntry.SetSaveID(record.ID = player);
                LoadRecord(RepairAndUpgrade(record), restoreFromVisiting);
                return true;
            }
            catch (UnreadableRecordException exception) { return ShowLoadingError(exception.Message); }
        }
        if (!AccountManager.HasInternetConnection()) return ReturnToLoadingScene(isCritical: false);
        var saveLookup = new TaskCompletionSource<Save?>();
        AccountManager.Instance.GetCurrentSaveByUserId(player, saveLookup.SetResult, _ => saveLookup.SetCanceled(), saveLookup.SetException);
        Save? remote;
        try { remote = await saveLookup.Task; }
        // If the game has restarted in the meantime, it loads the hospital itself.
        catch (Exception) when (AreaMapController.Map != map) { return false; }
        catch (OperationCanceledException) { return ReturnToLoadingScene(isCritical: true); }
        catch (Exception exception)
        {
            Log.Warning($"The hospital can't be loaded now: {exception.GetBaseException().Message}");
            // The loading scene checks the connection. If it finds no problem, it starts the hospital again and this method is called once more,
            // so the number of attempts has to be limited.
            if (++consecutiveFailures < MaxAttempts) return ReturnToLoadingScene(isCritical: false);
            if (exception is not UnreadableItemException)
            {
                consecutiveFailures = 0;
                return ReturnToLoadingScene(isCritical: true);
            }
            // The record in the tables is damaged, but the one on this device may be intact. Set the hospital's id, so that the local record can be found.
            if (CognitoEntry.SaveID is null && AccountManager.Instance is { UserModel: { } user } account
                && (user.CurrentProvider == (int)UserModel.Providers.DEFAULT ? user.SaveID
                    : account.ProviderModel?.SaveID ?? user.SaveID) is { Length: > 0 } id)
                CognitoEntry.SetSaveID(id);
            remote = null;
        }
        if (AreaMapController.Map != map) return false;
        if (remote is null && consecutiveFailures == 0 && IsMissingRecordAnError())
            return --RetryCounter > 0 ? await LoadGame(restoreFromVisiting, recordInMemory) : ShowLoadingError("savedynamo.fix_failed");
        return LoadNewestRecord(remote, restoreFromVisiting, recordInMemory);
    }

    /// <summary>
    /// Tries to load the record that the previous scene has passed on, so that the tables needn't be asked. Returns false if there is none, if
    /// another device is known to have saved in the meantime, or if the record can't be played.
    /// </summary>
    bool TryLoadKeptRecord()
    {
        if (recordForNextScene is not { } record) return false;
        recordForNextScene = null;
        // During the change of scene, the tables may have reported that another device had saved. In that case, the stored records must be compared.
        if (conflictResolver.IsPlayedElsewhere) return false;
        try
        {
            LoadRecord(record, restoreFromVisiting: false);
            return true;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The record that was taken along can't be played; the stored ones are used instead. {exception}");
            return false;
        }
    }

    /// <summary>
    /// Reports that the tables have no record of the hospital. Returns true if this must be an error, because the hospital has got beyond its
    /// first level on this device. Always returns false unless the remote settings enable this check.
    /// </summary>
    static bool IsMissingRecordAnError()
    {
        AnalyticsController.instance.ReportBug("savedynamo.save_is_null");
        if (BundleManager.Instance.config is not { EnableResetHospitalFix: true }
            || CognitoEntry.SaveID is not { } id || !CacheManager.HasUserUpFirstLevel(id)) return false;
        Log.Info("Hospital reset attempt");
        return true;
    }

    /// <summary>
    /// Loads this device's record or the one in the tables, as decided by <see cref="RecordChoice"/>. If it is damaged, tries the other one, and
    /// then the copy that was made when the hospital was last loaded. If there is no record at all, creates a new hospital, unless reading the
    /// tables has failed.
    /// </summary>
    bool LoadNewestRecord(Save? remote, bool restoreFromVisiting, Save? recordInMemory)
    {
        var id = CognitoEntry.SaveID!;
        var isDamaged = false;
        Save? local = null;
        try { local = recordInMemory ?? CacheManager.GetSaveFromCache(); }
        catch (UnreadableRecordException exception)
        {
            Log.Warning($"The record on this device can't be read. {exception.Message}");
            isDamaged = true;
        }
        // If a newer version of the game has saved this hospital, its records must stay unchanged, so check this before writing anything.
        if (IsFromNewerVersion(remote) || IsFromNewerVersion(local)) return ShowNewerVersionAlert();
        if (isDamaged) SaveLoadController.BackUpDamaged(id);
        ReplacedRecords.WritePendingCopies(id);
        // A damaged record may have lost its id.
        local?.ID = id;
        // After a visit, sign the record before calling PrepareToLoad. The signature must be based on the row as this device knew it during the
        // visit, and PrepareToLoad forgets that row.
        if (recordInMemory is null) conflictResolver.RememberPreviousRun(id, local); else conflictResolver.Sign(recordInMemory);
        conflictResolver.PrepareToLoad(id, remote, local);
        var choice = conflictResolver.ChooseRecord(local, remote);
        // After a visit, the record always differs from the row in the tables, because it has just been signed again. HasUnsentChanges tells whether there
        // is really anything to send. If the game continues from the row, changes that are still on their way may be lost too.
        if (recordInMemory is not null) choice = choice with
        {
            MustSendLocal = choice.UsesLocal && saves.HasUnsentChanges,
            AbandonsLocal = !choice.UsesLocal && saves.HasChangesMissingFrom(remote!),
        };
        saves.HasUnsentChanges = choice.MustSendLocal;
        // If this device's record isn't used, a copy of it may be kept. Add what was gained during the visit, so that the copy is complete.
        if (recordInMemory is not null && !choice.UsesLocal) saves.UpdateRecord();
        if (choice.AbandonsLocal) conflictResolver.KeepAbandonedRecord(local!, remote);
        if (choice.AbandonsRemote) ReplacedRecords.StoreCopy(remote!);
        foreach (var record in choice.UsesLocal ? (Save?[])[local, remote] : [remote, local])
        {
            if (record is null) continue;
            var isLocal = record == local;
            if (!TryLoadRecord(id, record, isLocal, restoreFromVisiting, isPlayedElsewhere: recordInMemory is not null && !choice.UsesLocal && !isLocal))
            {
                isDamaged = true;
                continue;
            }
            // If the record in the tables was chosen but turned out to be damaged, this device's record has to be sent.
            if (isLocal) saves.HasUnsentChanges = choice.MustSendLocal || !choice.UsesLocal;
            if (isLocal && choice.AbandonsLocal) ReplacedRecords.DeleteMessage();
            // If another device wrote the row, the hospital may still be open there. Save immediately, so that the other device can't overwrite
            // the row any more.
            if (remote is not null && !conflictResolver.IsFromThisDevice(remote)) saves.InstantSave();
            return true;
        }
        if (isDamaged || consecutiveFailures > 0) return LoadBackup(id, restoreFromVisiting) || ShowLoadingError("No record of this hospital can be read.");
        AnalyticsController.instance.ReportBug("savedynamo.generate_default");
        Log.Info("Generate default save");
        LoadRecord(StartOptions.Current.TestHospital?.LoadInitialSave() ?? SaveLoadController.GenerateDefaultSave(), restoreFromVisiting);
        // Save immediately, because other players will soon see this new hospital, and can only visit it once its record is in the tables.
        saves.InstantSave();
        return true;
    }

    /// <param name="isLocal">Whether the record comes from this device rather than from the tables.</param>
    /// <returns>False if the record is damaged. In that case, a copy of it is kept.</returns>
    bool TryLoadRecord(string id, Save record, bool isLocal, bool restoreFromVisiting, bool isPlayedElsewhere)
    {
        // Copy the record first, because loading may change it. If it is damaged, it must be kept as it was found.
        var original = Snapshot.Of(record);
        try
        {
            conflictResolver.RememberSaveHistory(id, original);
            LoadRecord(RepairAndUpgrade(record), restoreFromVisiting, isPlayedElsewhere);
            if (!isLocal) SaveConflictResolver.StoreSentProgress(id, original);
            return true;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Error from {(isLocal ? "cache" : "cloud")} save: {exception}");
            AnalyticsController.instance.ReportBug(isLocal ? "bug_loading_save_cached" : "bug_loading_save_cloud");
            BackUpDamaged(id, original, isLocal);
            return false;
        }
    }

    /// <summary>Loads the copy of the record that was made when the hospital was last loaded.</summary>
    /// <returns>False if there is no copy or it can't be played either.</returns>
    bool LoadBackup(string id, bool restoreFromVisiting)
    {
        try
        {
            if (SaveLoadController.LoadSaveFromBackup(id) is not { } backup) return false;
            if (IsFromNewerVersion(backup)) return ShowNewerVersionAlert();
            conflictResolver.RememberSaveHistory(id, backup);
            LoadRecord(RepairAndUpgrade(backup), restoreFromVisiting);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The copy from the last start can't be played either: {exception}");
            return false;
        }
        Log.Warning("No record of the hospital could be read; it continues as it was at the last start.");
        saves.InstantSave();
        return true;
    }

    /// <summary>Keeps a copy of a record that can't be played, because the next save will overwrite it.</summary>
    /// <param name="isLocal">Whether the record comes from this device rather than from the tables.</param>
    static void BackUpDamaged(string id, Save original, bool isLocal)
    {
        if (isLocal) SaveLoadController.BackUpDamaged(id); else CloudTables.BackUpDamaged<Save>(id, SaveLoadController.ToJson(original));
    }

    static bool ShowNewerVersionAlert()
    {
        AreaMapController.Map?.ShowEmptySite();
        BaseGameState.Display.ShowAlert(AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT);
        return true;
    }

    /// <summary>
    /// Whether the record was saved by a newer version of the game. If this version saved it again, everything that only the newer one knows
    /// would be lost.
    /// </summary>
    static bool IsFromNewerVersion(Save? record) => record is not null
        && (SaveLoadController.SaveVersionIsNewerThanGameVerion(string.IsNullOrEmpty(record.maxGameVersion) ? record.gameVersion : record.maxGameVersion)
            || SaveText.TryParse(record.version, out int format) && SaveText.TryParse(LoadingGame.version, out int supportedFormat)
            && format > supportedFormat);

    public static Save RepairAndUpgrade(Save record)
    {
        record = VersionManager.UpgradeSave(record.Repair(), visitingPurpose: false);
        if (record.Level >= 2 && record.ID is { } id) CacheManager.SetUserHasUpFirstLevel(id);
        return record;
    }

    // Results: a hospital, a message, or a return to the loading scene -------------------------------------------------------------

    /// <param name="isPlayedElsewhere">Whether the hospital was played elsewhere during the visit, in which case the player's data in memory is
    /// outdated.</param>
    void LoadRecord(Save record, bool restoreFromVisiting, bool isPlayedElsewhere = false)
    {
        var map = AreaMapController.Map ?? throw new IsoException("There is no hospital map to load into.");
        map.ReloadGame(record, visitingMode: false, reloadGameState: !restoreFromVisiting || isPlayedElsewhere);
        StartGame(map, record, restoreFromVisiting);
    }

    /// <summary>Starts the game once the hospital has been built. If one of the steps fails, the others are still carried out.</summary>
    void StartGame(AreaMapController map, Save record, bool restoreFromVisiting)
    {
        consecutiveFailures = 0;
        IsSwitchingHospital = false;
        VisitingController.Instance.RestoringScheduled = false;
        Action steps = () => WarmUpSaving(map, record);
        steps += () => SuccessGameLoad(restoreFromVisiting);
        steps += static () => PublicSaveManager.Instance?.UpdatePublicSave();
        steps += OnUserDataLoad;
        steps += SaveConflictPopup.OpenIfNeeded;
        steps += PlayerData.BackUp;
        Listeners.Notify(steps, "the start of play");
    }

    /// <summary>
    /// Saves into a copy of the record, which is discarded. The first save of a run takes much longer than later ones, and the loading screen
    /// hides the delay.
    /// </summary>
    static void WarmUpSaving(AreaMapController map, Save record) => map.SaveGame(Snapshot.Of(record));

    void SuccessGameLoad(bool restoreFromVisiting)
    {
        if (AnalyticsController.GameLoadedShown) AnalyticsController.instance.ReportDecisionPoint(DecisionPoint.game_reloaded, delay: 2.5f);
        else ImageMessagePopUp.RequestAndShow(DecisionPoint.game_loaded);
        AnalyticsController.GameLoadedShown = true;
        if (restoreFromVisiting)
        {
            NotificationCenter.Instance.HomeHospitalLoaded.Invoke(new BaseNotificationEventArgs());
            saves.SaveGameState();
        }
        saves.StartAutoSave();
        SaveLoadManager.Instance?.StartSaving();
        Engine.Current.MainThread.Post(static () => SaveLoadManager.timeEmulated = true);
    }

    static void OnUserDataLoad()
    {
        HospitalUIPrefabController.Instance?.ShowMainUI(delay: 1.25f);
        SoundsController.Instance.CheckSoundSettings();
    }

    /// <summary>Tells the player that no hospital can be loaded. Whatever is stored stays as it is, and no new hospital replaces it.</summary>
    bool ShowLoadingError(string reason)
    {
        consecutiveFailures = 0;
        VisitingController.Instance.RestoringScheduled = false;
        AreaMapController.Map?.ShowEmptySite();
        BaseGameState.Display.ShowAlert(AlertType.CRITICAL_LOCAL, reason);
        return true;
    }

    static bool ReturnToLoadingScene(bool isCritical)
    {
        VisitingController.Instance.RestoringScheduled = false;
        if (isCritical) SaveSynchronizer.CriticalErrorOccuredAndRedirectToLoadingScene(); else SaveSynchronizer.RedirectToLoadingScene();
        return false;
    }

    /// <summary>Replaces the player's hospital with a new one.</summary>
    public void ResetProgress()
    {
        var record = SaveLoadController.GenerateDefaultSave();
        record.ID = CognitoEntry.SaveID ?? record.ID;
        record.CampaignConfigs = "Objectives?ObjectivesDynamic";
        LoadRecord(record, restoreFromVisiting: false);
    }
}
