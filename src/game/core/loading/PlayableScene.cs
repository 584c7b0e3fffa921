namespace Wendmoor.Core;

/// <summary>Builds the parts that all playable scenes have in common.</summary>
public static class PlayableScene
{
    /// <param name="site">The layout of the map, including the limits for the camera.</param>
    public static void AddCamera(SceneObject root, SiteLayout site)
    {
        var camera = new SceneObject("Camera", root);
        camera.Add<MapKeyboardNavigation>();
        camera.Add(CreateCamera(site));
    }

    static DefaultCameraController CreateCamera(SiteLayout site) => new()
    {
        Settings = new CameraSettings { ZoomToPoint = true, useAxesToMove = true, RestrictedRotating = true },
        doubleTapDelay = 0.3f,
        MoveRestrictionEnabled = true,
        MoveRestrictionFrom = new(site.MoveRestrictionFrom[0], site.MoveRestrictionFrom[1]),
        MoveRestrictionTo = new(site.MoveRestrictionTo[0], site.MoveRestrictionTo[1]),
    };

    /// <summary>Loads the player's save record and builds the scene from it. The main screen must already exist.</summary>
    public static IEnumerator<float> LoadHospital(EngineController engine)
    {
        yield return 0.2f;
        engine.InitialiseCameraAndMap();
        var loading = SaveSynchronizer.Instance.LoadGame(restoreFromVisiting: false);
        while (!loading.IsCompleted) yield return 0.4f;
        // If loading has failed with an exception, GetResult throws it again. The program then ends with a crash report.
        if (!loading.GetAwaiter().GetResult()) yield break;
        yield return 0.8f;
    }
}
