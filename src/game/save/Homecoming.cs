using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Loads the player's own hospital when the game starts, after a visit, and after a change of scene or hospital. It uses the newest record that
/// can be played.
/// </summary>
public sealed partial class Homecoming(SaveSynchronizer saves, HospitalRow row)
{
    const int Attempts = 3;

    /// <summary>How many more times the cloud is asked for a missing record before the player is told.</summary>
    int RetryCounter = Attempts;

    /// <summary>The number of consecutive failed requests to the cloud.</summary>
    int failures;

    /// <summary>The record to load in the next scene, or null to load a stored one.</summary>
    Save? carried;

    public void TakeAlong(Save record) => carried = record;

    /// <summary>A record, as JSON, that is loaded once instead of the stored one.</summary>
    public string? GivenRecord { private get; set; }

    /// <summary>
    /// Finds the player's record and builds the hospital from it. If that isn't possible, it shows a message or returns to the loading scene.
    /// </summary>
    /// <param name="own">The player's record from memory, if they are returning from a visit. The stored one may be older, because a save may
    /// have failed.</param>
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
            // The loading scene checks the connection. If it finds no problem, it starts the hospital again and this method is called once more,
            // so the number of attempts has to be limited.
            if (++failures < Attempts) return GoBack(isCritical: false);
            if (failure is not UnreadableItemException)
            {
                failures = 0;
                return GoBack(isCritical: true);
            }
            // The record in the tables is damaged, but the one on this device may be intact. Its id is needed to find it.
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

    /// <summary>Loads the record that the previous scene has passed on, if any. It is the newest one, so there is no need to ask the tables.</summary>
    bool TryPlayCarried()
    {
        if (carried is not { } record) return false;
        carried = null;
        // During the change of scene, the tables may have reported that another device had saved. In that case, the stored records must be compared.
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

    /// <summary>
    /// Loads the newer record, either this device's or the cloud's. If it is damaged, tries the other one, and then the copy that was made when
    /// the hospital was last loaded. If there is no record at all, creates a new hospital.
    /// </summary>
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
        // If a newer version of the game has saved this hospital, its records must stay unchanged, so check this before writing anything.
        if (IsOfNewerGame(cloud) || IsOfNewerGame(cached)) return LeaveToNewerGame();
        if (isDamaged) SaveLoadController.KeepDamaged(id);
        GivenUpRecords.WriteWaiting(id);
        // A damaged record may have lost its id.
        cached?.ID = id;
        // After a visit, sign the record before calling row.Begin. The signature must be based on the row as this device knew it during the
        // visit, and row.Begin forgets that row.
        if (own is null) row.Remember(id, cached); else row.Sign(own);
        row.Begin(id, cloud, cached);
        var choice = row.Choose(cached, cloud);
        // After a visit, the record always differs from the row in the tables, because it has just been signed again. HasNews tells whether there
        // is really anything to send.
        if (own is not null) choice = choice with { IsToSend = choice.PlaysOwn && saves.HasNews, GivesUpOwn = !choice.PlaysOwn && saves.HasNews };
        saves.HasNews = choice.IsToSend;
        // This device's record may be set aside. Add what was gained during the visit, so that the copy is complete.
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
            // If the record in the tables was chosen but turned out to be damaged, this device's record has to be sent.
            if (isHere) saves.HasNews = choice.IsToSend || !choice.PlaysOwn;
            if (isHere && choice.GivesUpOwn) GivenUpRecords.ForgetNews();
            // If another device wrote the row, the hospital may still be open there. Save immediately, so that the other device can't overwrite
            // the row any more.
            if (cloud is not null && !row.IsOwn(cloud)) saves.InstantSave();
            return true;
        }
        if (isDamaged || failures > 0) return PlayCopy(id, restoreFromVisiting) || Refuse("No record of this hospital can be read.");
        AnalyticsController.instance.ReportBug("savedynamo.generate_default");
        Log.Info("Generate default save");
        Play(StartOptions.Current.TriedHospital?.Open() ?? SaveLoadController.GenerateDefaultSave(), restoreFromVisiting);
        // Save immediately, because other players can already see this hospital and visit it.
        saves.InstantSave();
        return true;
    }

    /// <param name="isHere">Whether the record comes from this device rather than from the tables.</param>
    /// <returns>False if the record is damaged. In that case, a copy of it is kept.</returns>
    bool TryPlay(string id, Save record, bool isHere, bool restoreFromVisiting, bool isOther)
    {
        // Copy the record first, because loading may change it. If it is damaged, it must be kept as it was found.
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

    /// <summary>Loads the copy of the record that was made when the hospital was last loaded.</summary>
    /// <returns>False if there is no copy or it can't be played either.</returns>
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

    /// <summary>
    /// Whether the record was saved by a newer version of the game. If this version saved it again, everything that only the newer one knows
    /// would be lost.
    /// </summary>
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

    /// <summary>Starts the game once the hospital has been built. If one of the steps fails, the others are still carried out.</summary>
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
    /// Saves into a copy of the record, which is discarded. The first save of a run takes much longer than later ones, and the loading screen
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
