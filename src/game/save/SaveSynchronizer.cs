namespace Wendmoor.Hospital;

/// <summary>
/// Decides when the hospital is saved: at once, or when what has happened weighs enough. Each save goes to the device first and then to the
/// cloud, where <see cref="HospitalRow"/> knows whose row it takes the place of. <see cref="Homecoming"/> brings the record back.
/// </summary>
public sealed class SaveSynchronizer
{
    static readonly PerRun<SaveSynchronizer> Current = new(() => new());

    public static SaveSynchronizer Instance => Current.Value;

    readonly HospitalRow row;
    readonly Homecoming home;

    public SaveSynchronizer()
    {
        row = new HospitalRow(record => Listeners.Tell(Secured, record));
        home = new Homecoming(this, row);
        Engine.Current.StepEnded += SaveWhatIsDue;
    }

    int savePriority;

    /// <summary>Somebody asked for a save in this step.</summary>
    bool isDue;

    /// <summary>More than time has changed the hospital since it was last sent.</summary>
    public bool HasNews { get; set; }

    /// <summary>The player asked for the save and reads how it ended.</summary>
    bool saveByButton;

    static readonly TimeSpan BetweenReminders = TimeSpan.FromMinutes(5);

    /// <summary>When the player last read that the device refuses every save; none while it takes them.</summary>
    DateTimeOffset? toldOfRefusal;

    /// <summary>The device did not take the last save.</summary>
    public bool IsRefused => toldOfRefusal is not null;

    /// <summary>The record, as it was written, is on this device's disk.</summary>
    public event Action<Save>? Stored;

    /// <summary>
    /// The record can't be set aside any more for one of another device: it is in the tables that they share, or on this disk where they share none.
    /// Only now may others forget what they have given for it.
    /// </summary>
    public event Action<Save>? Secured;

    // When ------------------------------------------------------------------------------------------------------------

    /// <summary>Adds one of the <see cref="SavePriorities"/>; possible at any time, also before a hospital is loaded.</summary>
    /// <param name="ofItself">It comes about without the player, as a cure: the next start catches up with that, so the tables needn't know.</param>
    public void MarkToSave(int priority, bool ofItself = false)
    {
        savePriority = Math.Clamp(savePriority + priority, 0, 2 * SavePriorities.SaveThreshold);
        HasNews |= !ofItself;
    }

    public void SaveButtonClicked() => saveByButton = true;

    /// <summary>
    /// For what must not be lost, as purchases and level-ups: saves when the present step of the game has ended. So whatever happens in one
    /// step is stored together, a payment and the note of it, a cure and the level that it brings, and nobody has to mind the order.
    /// </summary>
    public void InstantSave() => isDue = HasNews = true;

    void SaveWhatIsDue()
    {
        if (isDue) SaveGameState();
    }

    /// <summary>Saves what has happened so far. In the middle of a deed that would be half of it; see <see cref="InstantSave"/>.</summary>
    public void SaveGameState()
    {
        (savePriority, isDue) = (0, false);
        CognitoEntry.OnSaveIDRetrieval -= SaveGame;
        if (CognitoEntry.SaveID is { } id) SaveGame(id);
        else CognitoEntry.OnSaveIDRetrieval += SaveGame;
    }

    /// <summary>The last save before the program ends, or the game begins anew.</summary>
    public void SaveForEnd()
    {
        AreaMapController.Map?.TakeFromHand();
        SaveGameState();
    }

    /// <summary>Looks every few seconds whether enough has happened.</summary>
    public void StartTicking()
    {
        StopTicking();
        Routines.Run(Synchronizing(), tag: this, realTime: true);
        AlertEvents.GameStopped -= StopTicking;
        AlertEvents.GameStopped += StopTicking;
    }

    /// <summary>Until the hospital is loaded again.</summary>
    void StopTicking() => Routines.StopTagged(this);

    IEnumerator<float> Synchronizing()
    {
        while (true)
        {
            if (savePriority >= SavePriorities.SaveThreshold)
            {
                // This must never end.
                try { SaveGameState(); }
                catch (Exception problem) when (!Content.Stops(problem))
                {
                    Log.Error("The hospital could not be saved this time", problem);
                    TryAgainSoon();
                }
            }
            yield return Routines.RealSeconds(SavePriorities.MinimumSaveInterval);
        }
    }

    /// <summary>This save had to be given up: the next look makes up for it.</summary>
    void TryAgainSoon() => MarkToSave(SavePriorities.SaveThreshold);

    // How -------------------------------------------------------------------------------------------------------------

    void SaveGame(string? hash)
    {
        CognitoEntry.OnSaveIDRetrieval -= SaveGame;
        if (RecordToStore(hash) is { } still) Engine.Current.FinishBeforeEnd(Send(still, Store(still)));
    }

    /// <summary>
    /// Saves, and tells whether that holds. Whoever changes a table of other players as well waits for it: a game that is killed then comes back
    /// knowing at least what the table knows, and a window that was left open takes nothing from the hospital that has gone on elsewhere.
    /// </summary>
    public async Task<bool> SaveFirst()
    {
        var isShared = BackendSettings.Current.SharesTables;
        // Also without news: only a save tells whether this is still the hospital that goes on.
        HasNews |= isShared;
        return await SaveHere() && (!isShared || await sent);
    }

    /// <returns>Whether the record lies on this device now.</returns>
    async Task<bool> SaveHere()
    {
        savePriority = 0;
        if (RecordToStore(CognitoEntry.SaveID) is not { } still) return false;
        var stored = Store(still);
        Engine.Current.FinishBeforeEnd(Send(still, stored));
        return await stored;
    }

    /// <summary>
    /// Saves, and takes the record along into the next scene. What has happened while it was written is in it too.
    /// </summary>
    /// <returns>False when it isn't on this device, or this is no moment to save: then nobody may leave.</returns>
    public async Task<bool> SaveForNextScene()
    {
        if (!await SaveHere() || RecordToStore(CognitoEntry.SaveID) is not { } newest) return false;
        Engine.Current.FinishBeforeEnd(Send(newest, Store(newest)));
        home.TakeAlong(StillCopy.Of(newest));
        return true;
    }

    /// <summary>A copy of the record as it stands; null when this is no moment to save.</summary>
    Save? RecordToStore(string? hash)
    {
        if (AreaMapController.Map is not { } map || map.IsMapEmpty())
        {
            Log.Info("Trying save game before loaded");
            return null;
        }
        if (hash is null || WriteRecord(map, hash) is not { } record) return null;
        if (!BaseGameState.saveFilePrepared)
        {
            Log.Warning("Save validation failure");
            TryAgainSoon();
            return null;
        }
        if (record.Level == 0)
        {
            BaseGameState.Display.Alert(AlertType.CRITICAL_LOCAL);
            AnalyticsController.instance.ReportBug(map.VisitingMode ? "level_zero_error_1" : "level_zero_error_2");
            return null;
        }
        if (string.IsNullOrEmpty(record.version))
        {
            AnalyticsController.instance.ReportBug("empty_game_version_error");
            RedirectToLoadingScene();
            return null;
        }
        return StillCopy.Of(record);
    }

    /// <summary>Whether the tables have taken the latest news.</summary>
    Task<bool> sent = Task.FromResult(true);

    Task Send(Save still, Task<bool> stored)
    {
        if (!HasNews) return SendNothing(still, stored);
        HasNews = false;
        return sent = SendNews(still, stored);
    }

    async Task<bool> SendNews(Save still, Task<bool> stored)
    {
        // Tables that lie on this device are refused for the same reason, and one message is enough.
        if (await stored || BackendSettings.Current.SharesTables) return await SendSave(still);
        HasNews = true;
        return false;
    }

    /// <summary>Stores only here. Without news the tables know all of it but the time.</summary>
    public void StoreHere(Save still)
    {
        var stored = Store(still);
        if (!HasNews) _ = SendNothing(still, stored);
    }

    async Task SendNothing(Save still, Task<bool> stored)
    {
        await stored;
        // Earlier news may still be on its way, and fail.
        if (await sent && !HasNews) row.NoteAsKnown(still);
    }

    /// <summary>Saves on this device and in the tables, for whoever is about to let an account lead to the hospital.</summary>
    /// <returns>The record as it lies there now.</returns>
    /// <exception cref="StayException">It could not be saved.</exception>
    public async Task<Save> SaveEverywhere()
    {
        savePriority = 0;
        if (RecordToStore(CognitoEntry.SaveID) is not { } still || !await Store(still))
            throw new StayException("ACCOUNT/NOT_SAVED", "The present hospital can't be saved.");
        try { await row.Replace(still); }
        catch (OvertakenException problem) { throw new StayException("ACCOUNT/NOT_SAVED", problem.Message); }
        return still;
    }

    /// <summary>
    /// The player's record with everything as it stands now; null when there is nothing to save. What hangs in their hand is in it where it was
    /// lifted from, and isn't where it isn't paid for yet.
    /// </summary>
    Save? WriteRecord(AreaMapController map, string? hash)
    {
        if (SaveLoadController.OwnRecord is not { } record || home.IsMoving || row.IsOvertaken) return null;
        if (hash is not null) record.ID = hash;
        if (map.VisitingMode) map.SaveGameInVisigingMode(record); else map.SaveGame(record);
        return record;
    }

    /// <summary>The same for those who only want to look; stores nothing.</summary>
    public Save? WriteRecord() => AreaMapController.Map is { } map ? WriteRecord(map, null) : null;

    /// <summary>Keeps the record on the device. When that fails the player reads so now and then, plays on, and the next look tries again.</summary>
    /// <param name="still">A copy: the game goes on meanwhile.</param>
    public async Task<bool> Store(Save still)
    {
        row.Sign(still);
        try
        {
            await SaveLoadController.SaveGame(still);
            toldOfRefusal = null;
            Listeners.Tell(Stored, still);
            if (!BackendSettings.Current.SharesTables) Listeners.Tell(Secured, still);
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"The hospital could not be stored on this device: {failure.Message}");
            RemindOfRefusal();
            TryAgainSoon();
            return false;
        }
    }

    // One toast is soon missed, and what is played from then on would be gone with the program.
    void RemindOfRefusal()
    {
        var now = Engine.Current.Clock.Now;
        if (now - toldOfRefusal < BetweenReminders) return;
        toldOfRefusal = now;
        BaseGameState.Display.Say(Texts.Get("SAVE_NOT_STORED"));
    }

    async Task<bool> SendSave(Save p)
    {
        if (!AccountManager.HasInternetConnection())
        {
            HasNews = true;
            BaseGameState.Display.Alert(AlertType.NO_INTERNET_CONNECTION);
            return false;
        }
        try
        {
            await row.Replace(p);
            Log.Info("[SYNCHRONIZER] save successfull");
            AnalyticsController.instance.ReportSave(false);
            TellButton(Toast.HospitalIsSaved);
            return true;
        }
        catch (OvertakenException) { }
        catch (Exception failure)
        {
            HasNews = true;
            Log.Warning($"The hospital is on this device but could not be sent: {failure.Message}");
            TellButton(Toast.HospitalIsNotSaved);
            BaseGameState.Display.AlertOf(failure);
        }
        return false;
    }

    void TellButton(Toast message)
    {
        if (saveByButton) BaseGameState.Display.Say(message);
        saveByButton = false;
    }

    // Other devices -------------------------------------------------------------------------------------------------------

    /// <summary>Nobody touches the game any more: whoever goes on with another device must find there what was done here last.</summary>
    public void SendForOthers()
    {
        if (HasNews && BackendSettings.Current.SharesTables) MarkToSave(SavePriorities.SaveThreshold);
    }

    /// <summary>Somebody has come back after a while: he must not build on a hospital that has gone on elsewhere.</summary>
    public async Task LookElsewhere()
    {
        if (!BackendSettings.Current.SharesTables || row.IsOvertaken || home.IsMoving || CognitoEntry.SaveID is not { } id
            || !row.Knows(id, out var last))
            return;
        var stay = Stay.AtHome;
        try
        {
            if (await CloudTables.Load<Save>(id) is { } there && !stay.IsOver && row.IsFromElsewhere(there, last) && WriteRecord() is { } own)
            {
                row.Sign(own);
                row.Overtake(own, HasNews);
            }
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Info($"Whether the hospital was played elsewhere isn't known: {failure.GetBaseException().Message}");
        }
    }

    // Coming home ---------------------------------------------------------------------------------------------------------

    /// <inheritdoc cref="Homecoming.GivenRecord"/>
    public string? GivenRecord { set => home.GivenRecord = value; }

    /// <inheritdoc cref="Homecoming.LoadGame"/>
    public Task<bool> LoadGame(bool restoreFromVisiting, Save? own = null) => home.LoadGame(restoreFromVisiting, own);

    /// <inheritdoc cref="Homecoming.MoveTo"/>
    public Task MoveTo(string saveID, Func<Save, Task> settle) => home.MoveTo(saveID, settle);

    /// <inheritdoc cref="Homecoming.ResetProgress"/>
    public void ResetProgress() => home.ResetProgress();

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

    /// <summary>Another player's record, to be visited.</summary>
    public static void GetUserSave(string UserID, AccountManager.OnSuccessSave? onSuccess, OnFailure? onFailure, Action? whenOffline = null) =>
        AccountManager.ProcessIfInternetConnected(() => AccountManager.GetSave(UserID, onSuccess, onFailure), whenOffline);

    /// <summary>The device's record wins when it is newer, or as new as the cloud's in both scenes.</summary>
    public static bool IsSaveGetFromCache(Save? cached, Save? cloud)
    {
        if (cached is null || cloud is null) return cached is not null;
        return cached.saveDateTime != cloud.saveDateTime
            ? cached.saveDateTime > cloud.saveDateTime
            : cached.MaternitySaveDateTime >= cloud.MaternitySaveDateTime;
    }
}
