namespace Wendmoor.Hospital;

/// <summary>
/// Decides when the hospital is saved: immediately, or once enough has happened. Each record is stored on this device. If the player has changed
/// anything, it is also sent to the tables, where <see cref="HospitalRow"/> makes sure that it replaces the right row. <see cref="Homecoming"/>
/// loads the record again.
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

    /// <summary>Whether a save was requested during this step.</summary>
    bool isDue;

    /// <summary>
    /// Whether the hospital has changed since it was last sent to the tables. Changes that simply come with the passing of time don't count.
    /// </summary>
    public bool HasNews { get; set; }

    /// <summary>Whether the player is waiting to be told the result of a save.</summary>
    bool saveByButton;

    static readonly TimeSpan BetweenReminders = TimeSpan.FromMinutes(5);

    /// <summary>When the player was last told that the device can't store the hospital; null while saving works.</summary>
    DateTimeOffset? toldOfRefusal;

    /// <summary>Whether the device failed to store the last save.</summary>
    public bool IsRefused => toldOfRefusal is not null;

    /// <summary>Raised when a record has been written to this device's disk, with the record exactly as it was written.</summary>
    public event Action<Save>? Stored;

    /// <summary>
    /// Raised when a record has been stored in the shared tables or, if there are none, on this device's disk. The rewards in this record can't
    /// be lost any more, so the payments and table rows that they came from can now be deleted.
    /// </summary>
    public event Action<Save>? Secured;

    // When ------------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Counts an event towards the next automatic save. Its weight is usually one of the <see cref="SavePriorities"/>, and the hospital is saved
    /// once the sum of the weights is high enough. Can be called at any time, even before a hospital is loaded.
    /// </summary>
    /// <param name="ofItself">Whether the event happened by itself, such as the end of a cure. It then doesn't have to be sent to the tables,
    /// because the game can work it out again when it loads the hospital.</param>
    public void MarkToSave(int priority, bool ofItself = false)
    {
        savePriority = Math.Clamp(savePriority + priority, 0, 2 * SavePriorities.SaveThreshold);
        HasNews |= !ofItself;
    }

    public void SaveButtonClicked() => saveByButton = true;

    /// <summary>
    /// Saves at the end of the current step of the game. Use this for anything that must not be lost, such as purchases and level-ups. Everything
    /// that happens in one step is saved together, for example a payment and its receipt, or a cure and the level that it brings, so callers
    /// don't have to worry about the order.
    /// </summary>
    public void InstantSave() => isDue = HasNews = true;

    void SaveWhatIsDue()
    {
        if (isDue) SaveGameState();
    }

    /// <summary>
    /// Saves everything that has happened so far. Don't call this in the middle of an action, because only half of the action would be saved. Use
    /// <see cref="InstantSave"/> instead.
    /// </summary>
    public void SaveGameState()
    {
        (savePriority, isDue) = (0, false);
        CognitoEntry.OnSaveIDRetrieval -= SaveGame;
        if (CognitoEntry.SaveID is { } id) SaveGame(id);
        else CognitoEntry.OnSaveIDRetrieval += SaveGame;
    }

    /// <summary>Saves for the last time before the program ends or the game restarts.</summary>
    public void SaveForEnd()
    {
        AreaMapController.Map?.TakeFromHand();
        SaveGameState();
    }

    /// <summary>Starts checking every few seconds whether enough has happened to save.</summary>
    public void StartTicking()
    {
        StopTicking();
        Routines.Run(Synchronizing(), tag: this, realTime: true);
        AlertEvents.GameStopped -= StopTicking;
        AlertEvents.GameStopped += StopTicking;
    }

    /// <summary>Stops the checks until the hospital is loaded again.</summary>
    void StopTicking() => Routines.StopTagged(this);

    IEnumerator<float> Synchronizing()
    {
        while (true)
        {
            if (savePriority >= SavePriorities.SaveThreshold)
            {
                // An error must only affect the current save, not end these checks.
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

    /// <summary>Makes the next check save again, after a save that had to be abandoned.</summary>
    void TryAgainSoon() => MarkToSave(SavePriorities.SaveThreshold);

    // How -------------------------------------------------------------------------------------------------------------

    void SaveGame(string? hash)
    {
        CognitoEntry.OnSaveIDRetrieval -= SaveGame;
        if (RecordToStore(hash) is { } still) Engine.Current.FinishBeforeEnd(Send(still, Store(still)));
    }

    /// <summary>
    /// Saves the hospital before a change to tables that are shared with other players, so that the player's part of the change isn't lost if the
    /// program is killed. Returns whether the record was stored. If it wasn't, the caller must not change the tables.
    /// </summary>
    public async Task<bool> SaveFirst()
    {
        var isShared = BackendSettings.Current.SharesTables;
        // Send the record even if nothing has changed, because the answer shows whether the hospital has been played on another device.
        HasNews |= isShared;
        return await SaveHere() && (!isShared || await sent);
    }

    /// <returns>Whether the record is now on this device.</returns>
    async Task<bool> SaveHere()
    {
        savePriority = 0;
        if (RecordToStore(CognitoEntry.SaveID) is not { } still) return false;
        var stored = Store(still);
        Engine.Current.FinishBeforeEnd(Send(still, stored));
        return await stored;
    }

    /// <summary>Saves the hospital and passes its latest state on to the next scene.</summary>
    /// <returns>False if the record could not be stored on this device or can't be saved at the moment. The player must then stay in this scene.</returns>
    public async Task<bool> SaveForNextScene()
    {
        if (!await SaveHere() || RecordToStore(CognitoEntry.SaveID) is not { } newest) return false;
        Engine.Current.FinishBeforeEnd(Send(newest, Store(newest)));
        home.TakeAlong(StillCopy.Of(newest));
        return true;
    }

    /// <summary>Updates the player's record and returns a copy of it; null if it can't be saved at the moment.</summary>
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

    /// <summary>Completes when the latest changes have been sent. The result is whether the tables have accepted them.</summary>
    Task<bool> sent = Task.FromResult(true);

    Task Send(Save still, Task<bool> stored)
    {
        if (!HasNews) return NoteNothingToSend(still, stored);
        HasNews = false;
        return sent = SendNews(still, stored);
    }

    async Task<bool> SendNews(Save still, Task<bool> stored)
    {
        // If this device couldn't store the record, tables on the same device would fail too, and one error message is enough.
        if (await stored || BackendSettings.Current.SharesTables) return await SendSave(still);
        HasNews = true;
        return false;
    }

    /// <summary>Stores the record on this device without sending it to the tables.</summary>
    public void StoreHere(Save still)
    {
        var stored = Store(still);
        if (!HasNews) _ = NoteNothingToSend(still, stored);
    }

    async Task NoteNothingToSend(Save still, Task<bool> stored)
    {
        await stored;
        // Wait for earlier changes that are still being sent. If they don't arrive, the tables lack something that this record contains.
        if (await sent && !HasNews) row.NoteAsKnown(still);
    }

    /// <summary>Saves on this device and in the tables, before an account is linked or the player moves to another hospital.</summary>
    /// <returns>The record as it was stored.</returns>
    /// <exception cref="StayException">The record can't be stored on this device, or the hospital has been played on another one.</exception>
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
    /// Updates the player's record and returns it; null if there is none or it can't be saved at the moment. Anything that the player is carrying
    /// is saved where it was picked up, or not at all if it hasn't been paid for yet.
    /// </summary>
    Save? WriteRecord(AreaMapController map, string? hash)
    {
        if (SaveLoadController.OwnRecord is not { } record || home.IsMoving || row.IsOvertaken) return null;
        if (hash is not null) record.ID = hash;
        if (map.VisitingMode) map.SaveGameInVisigingMode(record); else map.SaveGame(record);
        return record;
    }

    /// <summary>Updates the player's record and returns it. Nothing is stored.</summary>
    public Save? WriteRecord() => AreaMapController.Map is { } map ? WriteRecord(map, null) : null;

    /// <summary>
    /// Stores the record on this device. If that fails, the player can continue and sees a message every few minutes, and the next check tries
    /// again.
    /// </summary>
    /// <param name="still">A copy of the record, because the game may change the original in the meantime.</param>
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

    // The message is repeated, because it is easily missed, and everything that the player has done since the last save would be lost when the
    // program ends.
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
            AnswerSaveButton(Toast.HospitalIsSaved);
            return true;
        }
        catch (OvertakenException) { }
        catch (Exception failure)
        {
            HasNews = true;
            Log.Warning($"The hospital is on this device but could not be sent: {failure.Message}");
            AnswerSaveButton(Toast.HospitalIsNotSaved);
            BaseGameState.Display.AlertOf(failure);
        }
        return false;
    }

    void AnswerSaveButton(Toast message)
    {
        if (saveByButton) BaseGameState.Display.Say(message);
        saveByButton = false;
    }

    // Other devices -------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when the player has been inactive for a moment. Makes sure that any changes are sent soon, so that another device can continue from
    /// them.
    /// </summary>
    public void SendForOthers()
    {
        if (HasNews && BackendSettings.Current.SharesTables) MarkToSave(SavePriorities.SaveThreshold);
    }

    /// <summary>
    /// Called when the player returns. If the hospital has been played on another device in the meantime, the player is told and nothing more is
    /// saved here.
    /// </summary>
    public async Task CheckOtherDevices()
    {
        if (!BackendSettings.Current.SharesTables || row.IsOvertaken || home.IsMoving || CognitoEntry.SaveID is not { } id
            || !row.TryGetRow(id, out var last))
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
            Log.Info($"It isn't known whether the hospital was played elsewhere: {failure.GetBaseException().Message}");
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
