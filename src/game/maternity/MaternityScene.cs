using Wendmoor.Platform.World;

namespace Wendmoor.Maternity;

/// <summary>The scene of the maternity ward, with soft light and its own map, game state and screen.</summary>
public static class MaternityScene
{
    public const string Name = "MaternityScene";

    public static IEnumerator<float> Build()
    {
        VisitingController.Reset();
        var root = new SceneObject("Maternity ward");
        root.Add<SoftLight>();
        AddWorld(root, out var engine);
        root.Add<SaveLoadManager>();
        LocalNotificationController.Instance.notificationController = new MaternityScene_LocalNotificationController();
        UIController.CreateMaternityUI();
        return PlayableScene.LoadHospital(engine);
    }

    /// <summary>Adds the game state and the map, but not the main screen.</summary>
    public static MaternityAreasMapController AddWorld(SceneObject root, out EngineController engine)
    {
        ResourcesHolder.Add<MaternityResourcesHolder>(root);
        AddServices(root);
        engine = root.Add<EngineController>();
        var map = MaternityAreasMapController.AddTo(root);
        PlayableScene.AddCamera(root, map.Site);
        AllFeatures.EnterScene(root);
        return map;
    }

    /// <summary>Creates a ward with all five pairs of rooms, for screenshots and benchmarks.</summary>
    public static MaternityAreasMapController AddFullWorld()
    {
        var map = AddWorld(new SceneObject("Ward"), out var engine);
        engine.InitialiseCameraAndMap();
        map.ReloadGame(new Save { Level = 30, MaternityLevel = 9, MaternityIsFirstLoopCompleted = true }, visitingMode: false, reloadGameState: true);
        map.PlaceSampleObjects();
        return map;
    }

    /// <summary>Adds the game state and the ward's services.</summary>
    public static void AddServices(SceneObject root)
    {
        root.Add(new MaternityReferenceHolder { giftSystem = root.Add<GiftSystem>() });
        root.Add<ReferenceHolder>();
        root.Add<MaternityGameState>();
        if (!Engine.Current.IsDeterministic) root.Add<NoActivityController>();
        MaternityCharacterServices.AddTo(root);
    }

    sealed class SoftLight : Component
    {
        protected override void OnCreated() => Engine.Current.World.Daylight = Daylight.Soft;
        protected override void OnDestroyed() => Engine.Current.World.Daylight = Daylight.Noon;
    }
}

/// <summary>Gives the maternity ward access to the game's data.</summary>
public sealed class MaternityResourcesHolder : BaseResourcesHolder
{
    protected override bool IsUnlockedInThisScene(Rotations type) => type.infos.DrawerArea == HospitalAreaInDrawer.MaternityClinic;
}

/// <summary>Chooses the notifications for players who leave the game while they are in the ward.</summary>
sealed class MaternityScene_LocalNotificationController : BaseLocalNotificationController
{
    public override bool SetUp()
    {
        foreach (var (_, notification) in AllFeatures.Reminders)
            if (!SetNotification(notification, breakProcess: true)) return false;
        return true;
    }
}
