namespace Wendmoor.Core;

/// <summary>What every scene in which one plays is made of, around its own player, map and screen.</summary>
public static class PlayableScene
{
    /// <param name="site">Of the camera's bounds.</param>
    public static void AddCamera(SceneObject root, SiteLayout site)
    {
        var camera = new SceneObject("Camera", root);
        camera.Add<MapKeys>();
        camera.Add(CameraOver(site));
    }

    static DefaultCameraController CameraOver(SiteLayout site) => new()
    {
        Settings = new CameraSettings { ZoomToPoint = true, useAxesToMove = true, RestrictedRotating = true },
        doubleTapDelay = 0.3f,
        MoveRestrictionEnabled = true,
        MoveRestrictionFrom = new(site.MoveRestrictionFrom[0], site.MoveRestrictionFrom[1]),
        MoveRestrictionTo = new(site.MoveRestrictionTo[0], site.MoveRestrictionTo[1]),
    };

    /// <summary>The screen stands: loads the player's record and builds from it.</summary>
    public static IEnumerator<float> Open(EngineController engine)
    {
        yield return 0.2f;
        engine.Prepare();
        var loading = SaveSynchronizer.Instance.LoadGame(restoreFromVisiting: false);
        while (!loading.IsCompleted) yield return 0.4f;
        // A mistake in our own files or code ends the program here, with its message.
        if (!loading.GetAwaiter().GetResult()) yield break;
        yield return 0.8f;
    }
}
