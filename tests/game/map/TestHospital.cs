namespace Wendmoor.Tests;

/// <summary>
/// The hospital's real site, on which the player hasn't built anything yet. A test fails if the log still contains errors at the end.
/// </summary>
sealed class TestHospital : IDisposable
{
    // This clock only changes when a test sets it, so that a busy machine doesn't affect the result.
    public readonly TestClock Clock = new();
    public readonly Engine Engine;
    public readonly EngineController Root;
    public readonly HospitalAreasMapController Map;
    public readonly List<Toast> Refusals = [];
    readonly List<LogLine> log = [];

    public TestHospital(IEnumerable<int>? clinicAreas = null, IEnumerable<int>? laboratoryAreas = null)
    {
        Log.SetAsyncContextListener(log.Add);
        Engine = new(Clock);
        Root = new SceneObject("Hospital").Add<EngineController>();
        ResourcesHolder.AddHospital(Root.Object);
        HospitalServices.AddTo(Root.Object);
        new SceneObject("Camera", Root.Object).Add<DefaultCameraController>();
        Map = new SceneObject("Map", Root.Object).Add(new HospitalAreasMapController
        {
            mapConfig = Content.Read<MapConfiguration>("map/hospital.json"),
            Types = BuildableTypes.Read(),
            UnlockedClinicAreas = [.. clinicAreas ?? []],
            UnlockedLaboratoryAreas = [.. laboratoryAreas ?? []],
        });
        Root.InitialiseCameraAndMap();
        Map.StartGame();
        Map.PlacementRefused += Refusals.Add;
    }

    public HospitalAreasLevelController Ground => Map.Ground;

    public void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) Engine.Step();
    }

    /// <summary>Clicks a button with the mouse. Several clicks follow each other as quickly as those of a double click.</summary>
    public void Click(string button, int times = 1)
    {
        Engine.Input.MovePointer(Engine.Ui.ToPixels(Engine.Ui.Find(button)!.Area.Centre));
        for (var i = 0; i < times; i++)
        {
            Engine.Input.Press(MouseButton.Left);
            PlaySeconds(0.1f);
            Engine.Input.Release(MouseButton.Left);
            PlaySeconds(0.1f);
        }
    }

    public bool HasPath(Vector2i from, Vector2i to, PathType kind) => Ground.GetPath(from, to, kind, isPathForPatient: true) is not null;

    /// <summary>Removes the errors from the log and returns their number, so that expected ones don't make the test fail.</summary>
    public int CountAndClearErrors() => log.RemoveAll(line => line.Level == LogLevel.Error);

    public void Dispose()
    {
        Engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, line => line.Level == LogLevel.Error);
    }
}
