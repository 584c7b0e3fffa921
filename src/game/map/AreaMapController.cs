using System.Numerics;

namespace Wendmoor.Map;

/// <summary>
/// The map of a scene: the land, the objects on it, and all types of objects that can be built. The hospital and the maternity ward each have
/// their own subclass.
/// </summary>
public abstract partial class AreaMapController : PFMapController
{
    sealed class CurrentMap { public AreaMapController? Map; }

    static readonly PerRun<CurrentMap> currentMap = new(() => new());

    /// <summary>Separates a placed object's tag from the rest of its line in a save.</summary>
    public const char PARSING_SPLIT = '$';

    /// <summary>The map of the current scene; null if the scene has none.</summary>
    public static AreaMapController? Map => currentMap.Value.Map is { IsDestroyed: false } map ? map : null;

    public static bool HomeMapLoaded { get => homeState.Value.Loaded; protected set => homeState.Value.Loaded = value; }

    sealed class HomeState { public bool Loaded; }
    static readonly PerRun<HomeState> homeState = new(() => new());

    public MapConfiguration mapConfig { get; init; } = null!;

    public bool VisitingMode { get; protected set; }

    public bool Reconstructed { get; protected set; }

    public RotatableSimpleController? DraggedObject { get => field.IsAlive() ? field : null; set; }

    /// <summary>Puts back the object that the player is dragging, for example before a visit.</summary>
    public void CancelDrag()
    {
        try { DraggedObject?.CancelDrag(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Error("The object in the player's hand could not be put back", exception); }
    }

    /// <summary>Called when the view should move elsewhere but can't, because the player is dragging an object.</summary>
    void CancelDragAndCloseDrawers()
    {
        CancelDrag();
        UIController.Current?.CloseDrawers();
    }

    protected override void OnCreated()
    {
        if (Map is not null)
        {
            Log.Warning("Multiple instances of MaternityMapController were found!");
            return;
        }
        currentMap.Value.Map = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (currentMap.Value.Map == this) currentMap.Value.Map = null;
    }

    public override void Initialize()
    {
        base.Initialize();
        RegisterTypes();
        // Panning also counts as a touch on the map, so it closes an open panel.
        if (engineController.MainCamera is { } camera)
        {
            camera.PanStarted += () => OnTileTouch(Vector2i.zero);
            camera.MoveBlocked += CancelDragAndCloseDrawers;
        }
        Reconstructed = false;
    }

    public const float CameraMoveSeconds = 0.7f;

    public void MoveCameraTo(Vector3 position) => engineController.MainCamera?.SmoothMoveToPoint(position with { Y = 0 }, CameraMoveSeconds);

    protected override BaseIsoLevelController CreateLevelController() => new HospitalAreasLevelController();

    public event Action<Toast>? PlacementRefused;

    public Toast? LastRefusal { get; private set; }

    public override void ReportRefusal(Toast reason)
    {
        LastRefusal = reason;
        Listeners.Notify(PlacementRefused, reason);
        BaseGameState.Display.SetPlacementMessage(reason);
    }

    public HospitalAreasLevelController Ground => (HospitalAreasLevelController)GetLevel(0);

    // Life cycle ----------------------------------------------------------------------------------------------------------

    /// <summary>Creates the map, and fills it from the save if there is one.</summary>
    public void StartGame()
    {
        var level = new IsoLevelData(mapConfig.MapSize.x, mapConfig.MapSize.y);
        for (var x = 0; x < mapConfig.MapSize.x; x++)
            for (var y = 0; y < mapConfig.MapSize.y; y++) level.tileData[x, y] = new IsoTileData(x, y) { isInterior = true };
        var data = new IsoMapData { levelData = [level] };
        data.PackData<PFMapAdditionalData>().elevatorEntry = new Vector2i(12, 12);
        CreateMap(data);
        Load();
    }

    public override void CreateMap(IsoMapData mapData)
    {
        base.CreateMap(mapData);
        if (!Reconstructed) ReconstructFromMapData();
    }

    public override void Load()
    {
        base.Load();
        OnDataLoaded();
    }

    /// <summary>Called when the map has been built and is shown.</summary>
    public virtual void OnDataLoaded() { }

    public override void IsoDestroy()
    {
        AllFeatures.LeaveHospital();
        BasePatientAI.ResetAllPatients();
        MedicineBadgeHintsController.Get().Reset();
        foreach (var area in areas.Values) area.IsoDestroy();
        areas.Clear();
        allDecorations.Clear();
        otherSceneDecorations.Clear();
        RemoveAllDoors();
        Reconstructed = false;
        base.IsoDestroy();
    }

    /// <summary>Notes that the player's own map is no longer loaded. The objects on it are destroyed together with the scene.</summary>
    public void DestroyMap() => HomeMapLoaded = false;
}
