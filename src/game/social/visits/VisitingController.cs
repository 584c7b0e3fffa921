using System.Globalization;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>
/// Takes the player to other hospitals and back, and from one of their own buildings to another. For a visit, the scene stays the same, but the
/// map is rebuilt from the other hospital's record. The player's own record is kept in <see cref="LocalSave"/>. It is still updated during the
/// visit, for example if the player earns coins.
/// </summary>
public sealed partial class VisitingController
{
    /// <summary>The save id of the old doctor, whose hospital comes with the game.</summary>
    public const string WiseSaveID = "SuperWise";

    /// <summary>The level at which the player can first visit the old doctor.</summary>
    public const int WiseUnlockLevel = 4;

    static readonly PerRun<VisitingController> current = new(() => new());

    public static VisitingController Instance => current.Value;

    /// <summary>Called when a scene begins, so that nothing is left of a visit in an earlier scene.</summary>
    public static void Reset() => current.Set(new());

    public static bool Visiting => AreaMapController.Map is { VisitingMode: true };

    /// <summary>The level of the hospital that is shown, whether it is the player's own or another.</summary>
    public static int ShownHospitalLevel => Visiting ? SaveLoadController.SaveState.Level : Game.Instance.gameState().GetHospitalLevel();

    /// <summary>Whether the player may visit other hospitals. The game never sets this to false.</summary>
    public bool canVisit { get; set; } = true;

    /// <summary>Whether a visit has been requested and has neither begun nor failed yet.</summary>
    public bool VisitingScheduled { get; private set; }

    /// <summary>Whether the player is on the way back to their own hospital.</summary>
    public bool RestoringScheduled { get; set; }

    /// <summary>The player's own record, kept while another hospital is shown.</summary>
    public Save LocalSave { get => localSave ?? throw new IsoException("Fatal Failure of LocalSave. Can't find!"); set => localSave = value; }
    Save? localSave;

    static BaseUIController Hub => UIController.get;

    /// <summary>
    /// Whether the player can visit this hospital now. They can't if it is their own or already on the screen, or while a visit is beginning or
    /// ending.
    /// </summary>
    public bool CanStartVisit(string? saveID) => canVisit && !RestoringScheduled && !VisitingScheduled && !string.IsNullOrEmpty(saveID)
        && saveID != CognitoEntry.SaveID && !(Visiting && saveID == SaveLoadController.SaveState.ID);

    /// <summary>Starts a visit to the hospital with this save id, if that is possible now.</summary>
    /// <returns>Whether the player has set out for the hospital. The visit can still fail.</returns>
    public bool TryVisit(string? saveID, VisitingEntryPoint from)
    {
        if (!CanStartVisit(saveID)) return false;
        if (saveID == WiseSaveID)
        {
            SaveSynchronizer.Instance.InstantSave();
            VisitWiseHospital();
        }
        else Visit(saveID!, OpenPharmacy: false);
        if (VisitingScheduled) AnalyticsController.instance.ReportSocialVisit(from, saveID!);
        return VisitingScheduled;
    }

    // Going there ---------------------------------------------------------------------------------------------------------

    /// <summary>Shows the hospital with this save id.</summary>
    /// <param name="OpenPharmacy">Whether to open the hospital's pharmacy on arrival.</param>
    public void Visit(string UserId, bool OpenPharmacy)
    {
        if (!canVisit || RestoringScheduled || VisitingScheduled) return;
        PrepareToLeave();
        SaveSynchronizer.Instance.InstantSave();
        if (!AccountManager.HasInternetConnection())
        {
            VisitingScheduled = false;
            BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION);
            return;
        }
        Hub.LoadingPopup.Open(from: 0, to: 100, time: 3, "VISIT/ON_THE_WAY");
        SaveSynchronizer.GetUserSave(UserId, save => OnSuccessGetVisitingSave(save, OpenPharmacy), OnVisitFailed, whenOffline: EndVisitRequest);
    }

    /// <summary>Shows the hospital of the old doctor, which needs no connection because it comes with the game.</summary>
    public void VisitWiseHospital()
    {
        if (Game.Instance.gameState().GetHospitalLevel() < WiseUnlockLevel || RestoringScheduled || VisitingScheduled
            || !SaveLoadController.HasSaveInResources("wise"))
            return;
        PrepareToLeave();
        Hub.LoadingPopup.Open(from: 0, to: 100, time: 1, "VISIT/ON_THE_WAY");
        Routines.RunAfter(1, LoadWiseHospital, realTime: true);
    }

    void PrepareToLeave()
    {
        SoundsController.Instance.StopAllSounds();
        VisitingScheduled = true;
        AreaMapController.Map?.CancelDrag();
        Hub.CloseActiveHover();
        Hub.ExitAllPopUps();
        Hub.CloseDrawers();
    }

    /// <summary>Called when a request for a visit is over, whether it succeeded or not.</summary>
    void EndVisitRequest()
    {
        VisitingScheduled = false;
        if (IsSceneCurrent) Hub.LoadingPopup.Exit();
    }

    /// <summary>Whether the scene in which the visit was requested still exists. If it doesn't, late answers to the request are ignored.</summary>
    bool IsSceneCurrent => this == Instance && UIController.Current is not null && HospitalAreasMapController.HospitalMap is not null;

    void OnVisitFailed(Exception exception)
    {
        EndVisitRequest();
        if (!IsSceneCurrent) return;
        Log.Warning($"The other hospital can't be fetched: {exception.GetBaseException().Message}");
        if (exception is UnreadableItemException or UnreadableRecordException) ShowMessage("VISIT/UNREADABLE");
        else BaseGameState.Display.ShowConnectionAlert(exception);
    }

    static void ShowMessage(string textKey) => Hub.Popup<MessageBoxController>().Ask(Texts.Get(textKey), MessageBoxController.Answer.OK);

    void OnSuccessGetVisitingSave(Save? save, bool OpenPharmacy)
    {
        if (save is null || !IsSceneCurrent) EndVisitRequest();
        else AccountManager.GetVersion(newestVersion => StartVisit(save, newestVersion, OpenPharmacy), OnVisitFailed);
    }

    void StartVisit(Save save, string? newestVersion, bool OpenPharmacy)
    {
        if (!IsSceneCurrent) { EndVisitRequest(); return; }
        if (ParseVersion(newestVersion) > ParseVersion(LoadingGame.version))
        {
            EndVisitRequest();
            BaseGameState.Display.ShowAlert(AlertType.NEW_VERSION);
            return;
        }
        save.HospitalName = HospitalNames.CleanLoadedName(save.HospitalName);
        // Repair the record and upgrade it to the current format before any part of the player's own hospital is removed.
        try
        {
            if (save.Level == 0) throw new UnreadableRecordException("nobody has ever played it");
            save = VersionManager.UpgradeSave(save.Repair(), visitingPurpose: true);
        }
        catch (UnreadableRecordException exception)
        {
            OnVisitFailed(exception);
            return;
        }
        save.Level = BaseGameState.ClampLevel(save.Level);
        if (RunVisiting(save) && OpenPharmacy) OpenPharmacyOnVisit?.Invoke();
    }

    sealed class PharmacyOpener { public Action? OpenPharmacy; }
    static readonly PerRun<PharmacyOpener> pharmacyOpener = new(() => new());

    /// <summary>Opens the pharmacy of the hospital that is being visited. This is set by the pharmacy's feature.</summary>
    public static Action? OpenPharmacyOnVisit { private get => pharmacyOpener.Value.OpenPharmacy; set => pharmacyOpener.Value.OpenPharmacy = value; }

    static int ParseVersion(string? text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    void LoadWiseHospital()
    {
        if (!IsSceneCurrent || SaveLoadController.LoadGameFromResourceJSON("wise") is not { } save) { EndVisitRequest(); return; }
        save.HospitalName = Texts.Get("FRIENDS_DR_WISE");
        // Pretend that the record was saved just now. Otherwise, time would have passed in this hospital, and the old doctor's patients might be gone.
        save.saveDateTime = save.MaternitySaveDateTime = (long)ServerTime.getTime();
        if (RunVisiting(save)) NotificationCenter.Instance.WiseHospitalLoaded.Invoke(new BaseNotificationEventArgs());
    }

    /// <returns>Whether the other hospital is shown now.</returns>
    bool RunVisiting(Save save)
    {
        if (!Visiting && !PrepareVisitingSave()) return false;
        var map = HospitalAreasMapController.HospitalMap!;
        try { map.ReloadGame(save, visitingMode: true, reloadGameState: false); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"The hospital {CognitoEntry.GetHash(save.ID)} can't be shown: {exception}");
            VisitingScheduled = false;
            _ = GoHome("VISIT/UNREADABLE");
            return false;
        }
        EndVisitRequest();
        DailyTask.ReportProgress(DailyTask.DailyTaskType.VisitOtherHospitals);
        return true;
    }

    /// <summary>
    /// Saves the player's hospital into its record, and keeps this record until the player returns. If this fails, the visit is cancelled before
    /// the map changes.
    /// </summary>
    bool PrepareVisitingSave()
    {
        var ownRecord = SaveLoadController.OwnRecord;
        if (ownRecord is not null) HospitalAreasMapController.HospitalMap!.SaveGame(ownRecord);
        if (ownRecord is not null && BaseGameState.saveFilePrepared && (string.IsNullOrEmpty(ownRecord.ID) || ownRecord.ID == CognitoEntry.SaveID))
        {
            localSave = ownRecord;
            return true;
        }
        AnalyticsController.instance.ReportException("visitng_reset", new InvalidOperationException());
        EndVisitRequest();
        Log.Warning(
            $"The visit can't begin. Hospital saved: {BaseGameState.saveFilePrepared}; id of its record: {CognitoEntry.GetHash(ownRecord?.ID)}; "
            + $"id of the player's save: {CognitoEntry.GetHash(CognitoEntry.SaveID)}.");
        if (ownRecord is null || BaseGameState.saveFilePrepared) LoadingGame.Restart(); else ShowMessage("VISIT/NOT_NOW");
        return false;
    }

    // Going back ----------------------------------------------------------------------------------------------------------

    /// <summary>Takes the player back to their own hospital.</summary>
    public void Restore()
    {
        if (!Visiting || VisitingScheduled || RestoringScheduled) return;
        SoundsController.Instance.StopAllSounds();
        Hub.CloseDrawers();
        Hub.ExitAllPopUps();
        Hub.LoadingPopup.Open(from: 0, to: 100, time: 1, "VISIT/GOING_HOME");
        _ = GoHome(messageKey: null);
    }

    async Task GoHome(string? messageKey)
    {
        RestoringScheduled = true;
        try
        {
            // LoadGame returns false if the game restarts at the loading scene instead.
            if (!await SaveSynchronizer.Instance.LoadGame(restoreFromVisiting: true, localSave) || !IsSceneCurrent) return;
            if (!Visiting) localSave = null;
            Hub.LoadingPopup.Exit();
            if (messageKey is not null) ShowMessage(messageKey);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Error("The player can't return home, so the game restarts", exception);
            LoadingGame.Restart();
        }
        finally { RestoringScheduled = false; }
    }
}
