namespace Wendmoor.Hospital;

// From one house of the player's to the other.
public sealed partial class VisitingController
{
    bool isLeaving;

    /// <summary>To the maternity ward.</summary>
    public void RedirectToMaternityMap(bool sourceFromButton) => _ = GoTo("MaternityScene", "MATERNITY/WAY_THERE", sourceFromButton);

    /// <summary>Back to the hospital.</summary>
    public void RedirectToMainMap() => _ = GoTo(MainScene.Name, "MATERNITY/WAY_BACK", sourceFromButton: false);

    /// <summary>Leaves for another house of the player's when all is stored on this device; else the player reads why not, and stays.</summary>
    public async Task GoTo(string scene, string title, bool sourceFromButton)
    {
        if (isLeaving || Visiting || VisitingScheduled || AreaMapController.Map is not { } map) return;
        isLeaving = true;
        try
        {
            SetOut();
            VisitingScheduled = false;
            Hub.LoadingPopup.Open(0, 100, 1, title);
            var isStored = await SaveSynchronizer.Instance.SaveForNextScene();
            // The game has begun anew meanwhile.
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
