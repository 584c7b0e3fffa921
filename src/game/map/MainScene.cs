using System.Numerics;

namespace Wendmoor.Map;

/// <summary>The hospital's scene: its engine, camera and map.</summary>
public static class MainScene
{
    public const string Name = "MainScene";

    public static IEnumerator<float> Build()
    {
        var root = new SceneObject("Hospital");
        ResourcesHolder.AddHospital(root);
        HospitalServices.AddTo(root);
        var engine = root.Add<EngineController>();
        var site = SiteLayout.Hospital;
        var camera = new SceneObject("Camera", root).Add(new DefaultCameraController
        {
            Settings = new CameraSettings { ZoomToPoint = true, useAxesToMove = true, RestrictedRotating = true },
            doubleTapDelay = 0.3f,
            MoveRestrictionEnabled = true,
            MoveRestrictionFrom = new Vector2(site.MoveRestrictionFrom[0], site.MoveRestrictionFrom[1]),
            MoveRestrictionTo = new Vector2(site.MoveRestrictionTo[0], site.MoveRestrictionTo[1]),
        });
        var map = new SceneObject("Map", root).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
        });
        UIController.MakeHospital();
        var record = SaveSynchronizer.Instance.FindRecord();
        yield return 0.2f;
        engine.Prepare();
        while (!record.IsCompleted) yield return 0.4f;
        if (!record.IsCompletedSuccessfully)
        {
            SaveSynchronizer.RedirectToLoadingScene(record.Exception);
            yield break;
        }
        HospitalRecord.GiveLand(record.Result, map);
        map.StartGame();
        HospitalRecord.PlaceObjects(record.Result);
        SaveSynchronizer.Instance.Begin(record.Result);
        yield return 0.8f;
        camera.ResetCamera();
        HospitalUIPrefabController.Instance?.ShowMainUI(0.5f);
        SoundsController.Instance.CheckSoundSettings();
    }
}
