namespace Wendmoor.Map;

/// <summary>Builds the scene of the hospital.</summary>
public static class MainScene
{
    public const string Name = "MainScene";

    public static IEnumerator<float> Build()
    {
        VisitingController.Reset();
        var root = new SceneObject("Hospital");
        ResourcesHolder.AddHospital(root);
        HospitalServices.AddTo(root);
        var engine = root.Add<EngineController>();
        PlayableScene.AddCamera(root, SiteLayout.Hospital);
        new SceneObject("Map", root).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
        });
        HospitalPeople.AddTo(root);
        AllFeatures.EnterScene(root);
        root.Add<SaveLoadManager>();
        LocalNotificationController.Instance.notificationController = new MainScene_LocalNotificationController();
        ObjectFactory.Register(nameof(MainScene_PublicSaveManager), static () => new MainScene_PublicSaveManager());
        root.Add<PublicSaveManager>();
        UIController.CreateHospitalUI();
        return PlayableScene.LoadHospital(engine);
    }
}
