namespace Wendmoor.Hospital;

// Travel between the player's own buildings.
public sealed partial class VisitingController
{
    bool isLeaving;

    public void RedirectToMaternityMap(bool sourceFromButton) => _ = GoToScene("MaternityScene", "MATERNITY/WAY_THERE", sourceFromButton);

    /// <summary>Goes back from the maternity ward to the hospital.</summary>
    public void RedirectToMainMap() => _ = GoToScene(MainScene.Name, "MATERNITY/WAY_BACK", sourceFromButton: false);

    /// <summary>
    /// Saves the game on this device and then takes the player to another of their own buildings. If saving fails, the player stays and is told
    /// why.
    /// </summary>
    public async Task GoToScene(string scene, string title, bool sourceFromButton)
    {
        if (isLeaving || Visiting || VisitingScheduled || AreaMapController.Map is not { } map) return;
        isLeaving = true;
        try
        {
            PrepareToLeave();
            VisitingScheduled = false;
            Hub.LoadingPopup.Open(from: 0, to: 100, time: 1, title);
            var isStored = await SaveSynchronizer.Instance.SaveForNextScene();
            // Stop if the game has been restarted in the meantime.
            if (AreaMapController.Map != map) return;
            if (!isStored)
            {
                Hub.LoadingPopup.Exit();
                Hub.Popup<MessageBoxController>().Ask(Texts.Get("MATERNITY/BUS_WAITS"), MessageBoxController.Answer.OK);
                return;
            }
            LocalNotificationController.Instance.CacheNotifications();
            AnalyticsController.instance.ReportChangeScene(sourceFromButton, scene);
            map.DestroyMap();
            Engine.Current.Scenes.Load(SceneLoader.RedirectTo(scene));
        }
        finally { isLeaving = false; }
    }
}
