using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

// How loading ends: in a hospital, before a message, or back at the loading scene.
public sealed partial class SaveSynchronizer
{
    /// <param name="isOther">It went on elsewhere during a visit: what this device remembers of the player belongs to another record.</param>
    void Play(Save record, bool restoreFromVisiting, bool isOther = false)
    {
        var map = AreaMapController.Map ?? throw new IsoException("There is no hospital map to load into.");
        map.ReloadGame(record, visitingMode: false, reloadGameState: !restoreFromVisiting || isOther);
        Begin(map, record, restoreFromVisiting);
    }

    /// <summary>
    /// The hospital stands, and the player may begin. Each step is for itself: what fails from here on is no fault of the record, which would be
    /// set aside for it.
    /// </summary>
    void Begin(AreaMapController map, Save record, bool restoreFromVisiting)
    {
        (failures, isMoving, VisitingController.Instance.RestoringScheduled) = (0, false, false);
        Action steps = () => Practise(map, record);
        steps += () => SuccessGameLoad(restoreFromVisiting);
        steps += static () => PublicSaveManager.Instance?.UpdatePublicSave();
        steps += OnUserDataLoad;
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
            SaveGameState();
        }
        StartTicking();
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
        if (isCritical) CriticalErrorOccuredAndRedirectToLoadingScene(); else RedirectToLoadingScene();
        return false;
    }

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

    /// <summary>Gives the player a new hospital in place of the present one.</summary>
    public void ResetProgress()
    {
        var record = SaveLoadController.GenerateDefaultSave();
        (record.ID, record.CampaignConfigs) = (CognitoEntry.SaveID ?? record.ID, "Objectives?ObjectivesDynamic");
        Play(record, restoreFromVisiting: false);
    }
}
