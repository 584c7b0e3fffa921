using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Brings the player back to their own hospital from the start of the scene, a visit, another scene or another hospital, using the newest record
/// that can be played.
/// </summary>
public sealed partial class Homecoming(SaveSynchronizer saves, HospitalRow row)
{
    const int Attempts = 3;

    /// <summary>
    /// The number of attempts left to load the record if the cloud has none for a player who had a hospital. After the last one, the player is
    /// told.
    /// </summary>
    int RetryCounter = Attempts;

    /// <summary>The number of consecutive failed requests to the cloud.</summary>
    int failures;

    /// <summary>The record being carried into another scene.</summary>
    Save? carried;

    public void TakeAlong(Save record) => carried = record;

    /// <summary>A record, as JSON, to load once in place of the stored one.</summary>
    public string? GivenRecord { private get; set; }

    /// <summary>Finds the player's record and builds the hospital from it. If that isn't possible, the player is told.</summary>
    /// <param name="own">The player's own record after a visit. The one on this device may be older, because saving may have failed.</param>
    /// <returns>False if the game returns to the loading scene.</returns>
    public async Task<bool> LoadGame(bool restoreFromVisiting, Save? own = null)
    {
        if (TryPlayCarried()) return true;
        var player = await CognitoEntry.IdentityKnown;
        if (GivenRecord is { } given)
        {
            GivenRecord = null;
            try
            {
                var record = SaveLoadController.FromJson(given);
                CognitoEntry.SetSaveID(record.ID = player);
                Play(Prepared(record), restoreFromVisiting);
                return true;
            }
            catch (UnreadableRecordException problem) { return Refuse(problem.Message); }
        }
        if (!AccountManager.HasInternetConnection()) return GoBack(isCritical: false);
        var found = new TaskCompletionSource<Save?>();
        AccountManager.Instance.GetCurrentSaveByUserId(player, found.SetResult, _ => found.SetCanceled(), found.SetException);
        Save? stored;
        try { stored = await found.Task; }
        catch (OperationCanceledException) { return GoBack(isCritical: true); }
        catch (Exception failure)
        {
            Log.Warning($"The hospital can't be loaded now: {failure.GetBaseException().Message}");
            // The loading scene finds out what is wrong with the connection. If it finds nothing, it returns here, so the number of attempts has
            // to be limited.
            if (++failures < Attempts) return GoBack(isCritical: false);
            if (failure is not UnreadableItemException)
            {
                failures = 0;
                return GoBack(isCritical: true);
            }
            // The record in the tables is damaged, but the one on the device may not be.
            if (CognitoEntry.SaveID is null && AccountManager.Instance is { UserModel: { } user } account
                && (user.CurrentProvider == (int)UserModel.Providers.DEFAULT ? user.SaveID
                    : account.ProviderModel?.SaveID ?? user.SaveID) is { Length: > 0 } id)
                CognitoEntry.SetSaveID(id);
            stored = null;
        }
        if (stored is null && failures == 0 && MustNotStartOver())
            return --RetryCounter > 0 ? await LoadGame(restoreFromVisiting, own) : Refuse("savedynamo.fix_failed");
        return PlayNewest(stored, restoreFromVisiting, own);
    }

    /// <summary>After a change of scene, loads the record that was carried along. It is the newest, so there is no need to ask the tables.</summary>
    bool TryPlayCarried()
    {
        if (carried is not { } record) return false;
        carried = null;
        // While the scene was changing, the tables reported that the hospital had been played on another device. The player couldn't be told then.
        if (row.IsOvertaken) return false;
        try
        {
            Play(record, restoreFromVisiting: false);
            return true;
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"The record that was taken along can't be played; the stored ones are used instead. {problem}");
            return false;
        }
    }

    static bool MustNotStartOver()
    {
        AnalyticsController.instance.ReportBug("savedynamo.save_is_null");
        if (BundleManager.Instance.config is not { EnableResetHospitalFix: true }
            || CognitoEntry.SaveID is not { } id || !CacheManager.HasUserUpFirstLevel(id)) return false;
        Log.Info("Hospital reset attempt");
        return true;
    }

    /// <summary>Loads the newer of the two records on the device and in the cloud, or the older one if the newer is damaged.</summary>
    bool PlayNewest(Save? cloud, bool restoreFromVisiting, Save? own)
    {
        var id = CognitoEntry.SaveID!;
        var isDamaged = false;
        Save? cached = null;
        try { cached = own ?? CacheManager.GetSaveFromCache(); }
        catch (UnreadableRecordException problem)
        {
            Log.Warning($"The record on this device can't be read. {problem.Message}");
            isDamaged = true;
        }
        // Check this before anything is written, so that the newer game finds the records unchanged.
        if (IsOfNewerGame(cloud) || IsOfNewerGame(cached)) return LeaveToNewerGame();
        if (isDamaged) SaveLoadController.KeepDamaged(id);
        GivenUpRecords.WriteWaiting(id);
        // A damaged record may have lost its id.
        cached?.ID = id;
        // After a visit, the record continues from the row that was known when the visit began, not from the row that is in the tables now.
        if (own is null) row.Remember(id, cached); else row.Sign(own);
        row.Begin(id, cloud, cached);
        var choice = row.Choose(cached, cloud);
        // The record has just been signed again after the visit, so it differs from the row in the tables even if nothing has changed.
        if (own is not null) choice = choice with { IsToSend = choice.PlaysOwn && saves.HasNews, GivesUpOwn = !choice.PlaysOwn && saves.HasNews };
        saves.HasNews = choice.IsToSend;
        // The record that is set aside must include what the player gained during the visit.
        if (own is not null && !choice.PlaysOwn) saves.WriteRecord();
        if (choice.GivesUpOwn) row.SetAside(cached!, cloud);
        if (choice.GivesUpRow) GivenUpRecords.Keep(cloud!);
        foreach (var record in choice.PlaysOwn ? (Save?[])[cached, cloud] : [cloud, cached])
        {
            if (record is null) continue;
            var isHere = record == cached;
            if (!TryPlay(id, record, isHere, restoreFromVisiting, isOther: own is not null && !choice.PlaysOwn && !isHere))
            {
                isDamaged = true;
                continue;
            }
            // If the record in the tables should have been played but was damaged, this device's record must still be sent.
            if (isHere) saves.HasNews = choice.IsToSend || !choice.PlaysOwn;
            if (isHere && choice.GivesUpOwn) GivenUpRecords.ForgetNews();
            // The hospital may still be open on another device, which could save before anything here triggers a save.
            if (cloud is not null && !row.IsOwn(cloud)) saves.InstantSave();
            return true;
        }
        if (isDamaged || failures > 0) return PlayCopy(id, restoreFromVisiting) || Refuse("No record of this hospital can be read.");
        AnalyticsController.instance.ReportBug("savedynamo.generate_default");
        Log.Info("Generate default save");
        Play(StartOptions.Current.TriedHospital?.Open() ?? SaveLoadController.GenerateDefaultSave(), restoreFromVisiting);
        // Other players can see this hospital immediately, and may come to visit.
        saves.InstantSave();
        return true;
    }

    /// <param name="isHere">Whether the record comes from this device rather than from the tables.</param>
    /// <returns>False if the record is damaged; a copy of it is kept.</returns>
    bool TryPlay(string id, Save record, bool isHere, bool restoreFromVisiting, bool isOther)
    {
        // The copy must show the record as it was found, not as it is after the attempt to load it.
        var found = StillCopy.Of(record);
        try
        {
            row.ContinueFrom(id, found);
            Play(Prepared(record), restoreFromVisiting, isOther);
            if (!isHere) HospitalRow.NoteWealth(id, found);
            return true;
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"Error from {(isHere ? "cache" : "cloud")} save: {problem}");
            AnalyticsController.instance.ReportBug(isHere ? "bug_loading_save_cached" : "bug_loading_save_cloud");
            KeepDamaged(id, found, isHere);
            return false;
        }
    }

    /// <summary>Loads the copy of the record that this device made at its last start.</summary>
    /// <returns>False if the copy can't be played either.</returns>
    bool PlayCopy(string id, bool restoreFromVisiting)
    {
        try
        {
            if (SaveLoadController.LoadSaveFromCopy(id) is not { } last) return false;
            if (IsOfNewerGame(last)) return LeaveToNewerGame();
            row.ContinueFrom(id, last);
            Play(Prepared(last), restoreFromVisiting);
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"The copy from the last start can't be played either: {problem}");
            return false;
        }
        Log.Warning("No record of the hospital could be read; it continues as it was at the last start.");
        saves.InstantSave();
        return true;
    }

    /// <summary>Keeps a copy of a record that can't be played, because the next save will overwrite it.</summary>
    /// <param name="isHere">Whether the record comes from this device rather than from the tables.</param>
    static void KeepDamaged(string id, Save found, bool isHere)
    {
        if (isHere) SaveLoadController.KeepDamaged(id); else CloudTables.KeepDamaged<Save>(id, SaveLoadController.ToJson(found));
    }

    static bool LeaveToNewerGame()
    {
        AreaMapController.Map?.ShowEmptySite();
        BaseGameState.Display.Alert(AlertType.SAVE_HAS_MORE_RECENT_SAVE_THAN_CLIENT);
        return true;
    }

    /// <summary>Whether a newer version of the game wrote the record. This version would lose whatever it doesn't know about.</summary>
    static bool IsOfNewerGame(Save? record) => record is not null
        && (SaveLoadController.SaveVersionIsNewerThanGameVerion(string.IsNullOrEmpty(record.maxGameVersion) ? record.gameVersion : record.maxGameVersion)
            || SaveText.Read(record.version, out int format) && SaveText.Read(LoadingGame.version, out int known) && format > known);

    /// <summary>Repairs a record and upgrades it to the current format.</summary>
    public static Save Prepared(Save record)
    {
        record = VersionManager.UpgradeSave(record.Mend(), visitingPurpose: false);
        if (record.Level >= 2 && record.ID is { } id) CacheManager.SetUserHasUpFirstLevel(id);
        return record;
    }

    // How loading ends: in a hospital, with a message, or back at the loading scene ------------------------------------------------

    /// <param name="isOther">Whether the hospital was played elsewhere during the visit, in which case the player's data in memory is outdated.</param>
    void Play(Save record, bool restoreFromVisiting, bool isOther = false)
    {
        var map = AreaMapController.Map ?? throw new IsoException("There is no hospital map to load into.");
        map.ReloadGame(record, visitingMode: false, reloadGameState: !restoreFromVisiting || isOther);
        Begin(map, record, restoreFromVisiting);
    }

    /// <summary>
    /// Lets the player start once the hospital has been built. Each step runs independently, because a failure from here on doesn't mean that the
    /// record is damaged.
    /// </summary>
    void Begin(AreaMapController map, Save record, bool restoreFromVisiting)
    {
        (failures, IsMoving, VisitingController.Instance.RestoringScheduled) = (0, false, false);
        Action steps = () => WarmUpSaving(map, record);
        steps += () => SuccessGameLoad(restoreFromVisiting);
        steps += static () => PublicSaveManager.Instance?.UpdatePublicSave();
        steps += OnUserDataLoad;
        steps += SetAsidePopup.TellNews;
        steps += PlayerData.KeepCopy;
        Listeners.Tell(steps, "the start of play");
    }

    /// <summary>
    /// Writes the record once into a copy that is discarded. The first save of a run takes much longer than later ones, and the loading screen
    /// hides the delay.
    /// </summary>
    static void WarmUpSaving(AreaMapController map, Save record) => map.SaveGame(StillCopy.Of(record));

    void SuccessGameLoad(bool restoreFromVisiting)
    {
        if (AnalyticsController.GameLoadedShown) AnalyticsController.instance.ReportDecisionPoint(DecisionPoint.game_reloaded, 2.5f);
        else ImageMessagePopUp.Ask(DecisionPoint.game_loaded);
        AnalyticsController.GameLoadedShown = true;
        if (restoreFromVisiting)
        {
            NotificationCenter.Instance.HomeHospitalLoaded.Invoke(new BaseNotificationEventArgs());
            saves.SaveGameState();
        }
        saves.StartTicking();
        SaveLoadManager.Instance?.StartSaving();
        Engine.Current.MainThread.Post(static () => SaveLoadManager.timeEmulated = true);
    }

    static void OnUserDataLoad()
    {
        HospitalUIPrefabController.Instance?.ShowMainUI(1.25f);
        SoundsController.Instance.CheckSoundSettings();
    }

    /// <summary>Tells the player that no hospital can be loaded. Whatever is stored stays as it is, and no new hospital replaces it.</summary>
    bool Refuse(string why)
    {
        (failures, VisitingController.Instance.RestoringScheduled) = (0, false);
        AreaMapController.Map?.ShowEmptySite();
        BaseGameState.Display.Alert(AlertType.CRITICAL_LOCAL, why);
        return true;
    }

    static bool GoBack(bool isCritical)
    {
        VisitingController.Instance.RestoringScheduled = false;
        if (isCritical) SaveSynchronizer.CriticalErrorOccuredAndRedirectToLoadingScene(); else SaveSynchronizer.RedirectToLoadingScene();
        return false;
    }

    /// <summary>Replaces the player's hospital with a new one.</summary>
    public void ResetProgress()
    {
        var record = SaveLoadController.GenerateDefaultSave();
        (record.ID, record.CampaignConfigs) = (CognitoEntry.SaveID ?? record.ID, "Objectives?ObjectivesDynamic");
        Play(record, restoreFromVisiting: false);
    }
}
