using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Coming home: from the start of the scene, a visit, another scene or another hospital to the player's own, with the newest record that can
/// be played.
/// </summary>
public sealed partial class Homecoming(SaveSynchronizer saves, HospitalRow row)
{
    const int Attempts = 3;

    /// <summary>Loads left before an empty answer of the cloud is believed of a player who had a hospital.</summary>
    int RetryCounter = Attempts;

    /// <summary>Answers of the cloud that failed one after the other.</summary>
    int failures;

    /// <summary>The record on its way into another scene.</summary>
    Save? carried;

    public void TakeAlong(Save record) => carried = record;

    /// <summary>A record, as JSON, that stands in for the stored one; used once.</summary>
    public string? GivenRecord { private get; set; }

    /// <summary>Finds the player's record and builds the hospital from it. What can't be loaded is told to the player.</summary>
    /// <param name="own">The record that was set aside for a visit: newer than what this device has stored, which may have refused the last save.</param>
    /// <returns>False when the game goes back to the loading scene.</returns>
    public async Task<bool> LoadGame(bool restoreFromVisiting, Save? own = null)
    {
        if (TakesAlong()) return true;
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
            // The loading scene finds out what is wrong with the connection. When nothing is, it would come back here for ever.
            if (++failures < Attempts) return GoBack(isCritical: false);
            if (failure is not UnreadableItemException)
            {
                failures = 0;
                return GoBack(isCritical: true);
            }
            // The record in the tables is damaged; that on the device may not be.
            if (CognitoEntry.SaveID is null && AccountManager.Instance is { UserModel: { } user } account
                && (user.CurrentProvider == (int)UserModel.Providers.DEFAULT ? user.SaveID
                    : account.ProviderModel?.SaveID ?? user.SaveID) is { Length: > 0 } id)
                CognitoEntry.SetSaveID(id);
            stored = null;
        }
        if (stored is null && failures == 0 && MustNotBeginAnew())
            return --RetryCounter > 0 ? await LoadGame(restoreFromVisiting, own) : Refuse("savedynamo.fix_failed");
        return PlayNewest(stored, restoreFromVisiting, own);
    }

    /// <summary>Where a player has just come from another scene, the record that was stored there is the newest, and nobody needs to be asked for it.</summary>
    bool TakesAlong()
    {
        if (carried is not { } record) return false;
        carried = null;
        // The tables have said so while the scene changed, when nobody could be told.
        if (row.IsOvertaken) return false;
        try
        {
            Play(record, restoreFromVisiting: false);
            return true;
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"The record that was taken along can't be played; the stored ones are asked. {problem}");
            return false;
        }
    }

    static bool MustNotBeginAnew()
    {
        AnalyticsController.instance.ReportBug("savedynamo.save_is_null");
        if (BundleManager.Instance.config is not { EnableResetHospitalFix: true }
            || CognitoEntry.SaveID is not { } id || !CacheManager.HasUserUpFirstLevel(id)) return false;
        Log.Info("Hospital reset attempt");
        return true;
    }

    /// <summary>Plays the newer one of the records on the device and in the cloud, or the other when that one is damaged.</summary>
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
        // Before anything is written: the newer game will find all as it was.
        if (IsOfNewerGame(cloud) || IsOfNewerGame(cached)) return LeaveToNewerGame();
        if (isDamaged) SaveLoadController.KeepDamaged(id);
        GivenUpRecords.BringOut(id);
        // A damaged one may have lost its name.
        cached?.ID = id;
        // It goes on from the row that was known when the visit began, not from what lies there now.
        if (own is null) row.Remember(id, cached); else row.Sign(own);
        row.Begin(id, cloud, cached);
        var choice = row.Choose(cached, cloud);
        // A visitor's record was never sent as it stands, though nothing may have happened to it.
        if (own is not null) choice = choice with { IsToSend = choice.PlaysOwn && saves.HasNews, GivesUpOwn = !choice.PlaysOwn && saves.HasNews };
        saves.HasNews = choice.IsToSend;
        // What the visit has brought is set aside too.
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
            // Also where the other one, which should have been played, was damaged.
            if (isHere) saves.HasNews = choice.IsToSend || !choice.PlaysOwn;
            if (isHere && choice.GivesUpOwn) GivenUpRecords.ForgetNews();
            // Another device may still be open, and would save before this one has done anything worth it.
            if (cloud is not null && !row.IsOwn(cloud)) saves.InstantSave();
            return true;
        }
        if (isDamaged || failures > 0) return PlayCopy(id, restoreFromVisiting) || Refuse("No record of this hospital can be read.");
        AnalyticsController.instance.ReportBug("savedynamo.generate_default");
        Log.Info("Generate default save");
        Play(StartOptions.Current.TriedHospital?.Open() ?? SaveLoadController.GenerateDefaultSave(), restoreFromVisiting);
        // Others see a card at once, and may come to look.
        saves.InstantSave();
        return true;
    }

    /// <param name="isHere">It is this device's, and not that of the tables.</param>
    /// <returns>False for a damaged one, of which a copy is kept.</returns>
    bool TryPlay(string id, Save record, bool isHere, bool restoreFromVisiting, bool isOther)
    {
        // Kept must be what was found, not what a try has made of it.
        var found = StillCopy.Of(record);
        try
        {
            row.GoOnFrom(id, found);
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

    /// <summary>Goes on from what this device had at its last start.</summary>
    /// <returns>False where that can't be played either.</returns>
    bool PlayCopy(string id, bool restoreFromVisiting)
    {
        try
        {
            if (SaveLoadController.LoadSaveFromCopy(id) is not { } last) return false;
            if (IsOfNewerGame(last)) return LeaveToNewerGame();
            row.GoOnFrom(id, last);
            Play(Prepared(last), restoreFromVisiting);
        }
        catch (Exception problem) when (!Content.Stops(problem))
        {
            Log.Warning($"Nor can the copy of the last start be played: {problem}");
            return false;
        }
        Log.Warning("No record of the hospital could be read; it goes on as it was at the last start.");
        saves.InstantSave();
        return true;
    }

    /// <summary>Keeps a copy of a record that can't be played: the next save of the other one takes its place.</summary>
    /// <param name="isHere">It is this device's, and not that of the tables.</param>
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

    /// <summary>This one would lose of it whatever it doesn't know.</summary>
    static bool IsOfNewerGame(Save? record) => record is not null
        && (SaveLoadController.SaveVersionIsNewerThanGameVerion(string.IsNullOrEmpty(record.maxGameVersion) ? record.gameVersion : record.maxGameVersion)
            || SaveText.Read(record.version, out int format) && SaveText.Read(LoadingGame.version, out int known) && format > known);

    /// <summary>Brings an old record to the present format.</summary>
    public static Save Prepared(Save record)
    {
        record = VersionManager.UpgradeSave(record.Mend(), visitingPurpose: false);
        if (record.Level >= 2 && record.ID is { } id) CacheManager.SetUserHasUpFirstLevel(id);
        return record;
    }

    // How it ends: in a hospital, before a message, or back at the loading scene ----------------------------------------------

    /// <param name="isOther">It went on elsewhere during a visit: what this device remembers of the player belongs to another record.</param>
    void Play(Save record, bool restoreFromVisiting, bool isOther = false)
    {
        var map = AreaMapController.Map ?? throw new IsoException("There is no hospital map to load into.");
        map.ReloadGame(record, visitingMode: false, reloadGameState: !restoreFromVisiting || isOther);
        Begin(map, record, restoreFromVisiting);
    }

    /// <summary>
    /// The hospital stands, and the player may begin. Each step is for itself: what fails from here on is no fault of the record.
    /// </summary>
    void Begin(AreaMapController map, Save record, bool restoreFromVisiting)
    {
        (failures, IsMoving, VisitingController.Instance.RestoringScheduled) = (0, false, false);
        Action steps = () => Practise(map, record);
        steps += () => SuccessGameLoad(restoreFromVisiting);
        steps += static () => PublicSaveManager.Instance?.UpdatePublicSave();
        steps += OnUserDataLoad;
        steps += SetAsidePopup.TellNews;
        steps += PlayerData.KeepCopy;
        Listeners.Tell(steps, "the begin of play");
    }

    /// <summary>The first writing of a run takes much longer than all others. Behind the loading picture nobody sees the game stop for it.</summary>
    static void Practise(AreaMapController map, Save record) => map.SaveGame(StillCopy.Of(record));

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

    /// <summary>No hospital can be shown, and none may take its place: what is stored stays as it is.</summary>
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

    /// <summary>Gives the player a new hospital in place of the present one.</summary>
    public void ResetProgress()
    {
        var record = SaveLoadController.GenerateDefaultSave();
        (record.ID, record.CampaignConfigs) = (CognitoEntry.SaveID ?? record.ID, "Objectives?ObjectivesDynamic");
        Play(record, restoreFromVisiting: false);
    }
}
