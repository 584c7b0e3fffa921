using System.Numerics;

namespace Wendmoor.Map;

/// <summary>The hospital's scene: its engine, camera and map.</summary>
public static class MainScene
{
    public const string Name = "MainScene";

    public static IEnumerator<float> Build()
    {
        VisitingController.Begin();
        var root = new SceneObject("Hospital");
        ResourcesHolder.AddHospital(root);
        HospitalServices.AddTo(root);
        var engine = root.Add<EngineController>();
        var site = SiteLayout.Hospital;
        new SceneObject("Camera", root).Add(new DefaultCameraController
        {
            Settings = new CameraSettings { ZoomToPoint = true, useAxesToMove = true, RestrictedRotating = true },
            doubleTapDelay = 0.3f,
            MoveRestrictionEnabled = true,
            MoveRestrictionFrom = new Vector2(site.MoveRestrictionFrom[0], site.MoveRestrictionFrom[1]),
            MoveRestrictionTo = new Vector2(site.MoveRestrictionTo[0], site.MoveRestrictionTo[1]),
        });
        new SceneObject("Map", root).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
        });
        HospitalPeople.AddTo(root);
        AllFeatures.Enter(root);
        root.Add<SaveLoadManager>();
        LocalNotificationController.Instance.notificationController = new MainScene_LocalNotificationController();
        ObjectFactory.Register(nameof(MainScene_PublicSaveManager), static () => new MainScene_PublicSaveManager());
        root.Add<PublicSaveManager>();
        UIController.MakeHospital();
        yield return 0.2f;
        engine.Prepare();
        var loading = SaveSynchronizer.Instance.LoadGame(restoreFromVisiting: false);
        while (!loading.IsCompleted) yield return 0.4f;
        // A mistake in our own files or code ends the program here, with its message.
        if (!loading.GetAwaiter().GetResult()) yield break;
        yield return 0.8f;
    }
}
