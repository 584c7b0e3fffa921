namespace Wendmoor.IsoEngine;

/// <summary>A map with one or more levels, which are its storeys.</summary>
public abstract class BaseMapController : ComponentController
{
    /// <summary>The height of a storey in world units.</summary>
    public float LevelHeight { get; set; } = 1;

    public int LevelCount { get; private set; }
    public int CurrentLevel { get; private set; }
    public IsoTileType TileType { get; private set; }
    public bool IsCreated { get; private set; }
    public bool IsLoaded { get; private set; }

    protected BaseIsoLevelController[] Levels { get; private set; } = [];

    public event Action<int, Vector2i>? OnTilePressEvent, OnTileTouchedEvent;
    public event Action<int>? OnMouseDownEvent, OnMouseUpEvent;

    /// <summary>Raised when another storey is shown, with the indices of the old and the new one.</summary>
    public event Action<int, int>? OnChangedFloor;

    // Placement -----------------------------------------------------------------------------------------------------------

    /// <summary>The engine id of the invisible object that prevents building on a tile and reserves it for certain types of path.</summary>
    public int pathBlockerId { get; protected set; } = -1;
    public int buildBlockerId { get; protected set; } = -1;

    /// <summary>The engine ids of objects that can be placed without checking the path from their door to the exits. There are none yet.</summary>
    public HashSet<int> NoPathCalculationObjectIds { get; } = [];

    public virtual bool IsPosInsideClinic(Vector2i pos) => true;

    /// <summary>Checks the paths from a room's door to the exits as if the room had already been placed.</summary>
    public virtual bool CheckExitAvailabilityFromNotPlacedRoom(Vector2i doorPos, Vector2i pos, Vector2i size) => true;

    /// <summary>Sets the reason why an object can't be placed here. The player sees it after letting go of the object.</summary>
    public virtual void ReportRefusal(Toast reason) { }

    // Life cycle ----------------------------------------------------------------------------------------------------------

    protected abstract BaseIsoLevelController CreateLevelController();

    public virtual void CreateMap(IsoMapData mapData)
    {
        if (IsCreated) throw new IsoException("Map is already created");
        TileType = mapData.tileType;
        LevelCount = mapData.levelData.Length;
        Levels = new BaseIsoLevelController[LevelCount];
        for (var i = 0; i < LevelCount; i++)
        {
            var index = i;
            var level = CreateLevelController();
            new SceneObject($"Map Level {i}", Object).Add(level);
            level.Initialize();
            Levels[i] = level;
            level.CreateLevel(mapData.levelData[i]);
            level.OnMouseDownEvent += () => Listeners.Notify(OnMouseDownEvent, index);
            level.OnMouseUpEvent += () => Listeners.Notify(OnMouseUpEvent, index);
        }
        CurrentLevel = 0;
        IsCreated = true;
    }

    public virtual void Load()
    {
        if (IsLoaded) throw new IsoException("Map is already loaded");
        Levels[CurrentLevel].Load();
        IsLoaded = true;
    }

    public void Unload()
    {
        if (!IsLoaded) throw new IsoException("Map is already unloaded");
        Levels[CurrentLevel].Unload();
        IsLoaded = false;
    }

    /// <summary>Shows another storey. The storeys below it stay visible, but without their interiors.</summary>
    public void ChangeLevel(int levelID)
    {
        if (levelID < 0 || levelID >= Levels.Length) throw new IsoException("Invalid level id");
        if (levelID == CurrentLevel) throw new IsoException("Tried switch to the same level");
        if (engineController.MainCamera is { } camera)
            camera.SmoothMoveToPoint(camera.LookingAt with { Y = Levels[levelID].ActualLevelHeight }, time: 0.5f, BlockUser: true);
        var from = CurrentLevel;
        if (levelID < from)
        {
            Levels[from].Unload();
            for (var i = from - 1; i > levelID; i--)
            {
                Levels[i].Unload();
                Levels[i].LoadInterior();
            }
            Levels[levelID].LoadInterior();
        }
        else
        {
            Levels[from].UnloadInterior();
            for (var i = from + 1; i < levelID; i++)
            {
                Levels[i].UnloadInterior();
                Levels[i].Load();
            }
            Levels[levelID].Load();
        }
        CurrentLevel = levelID;
        Listeners.Notify(OnChangedFloor, from, levelID);
    }

    public override void IsoDestroy()
    {
        if (!IsCreated) return;
        foreach (var level in Levels)
        {
            level.IsoDestroy();
            level.Object.Destroy();
        }
        Levels = [];
        IsLoaded = IsCreated = false;
    }

    // Levels --------------------------------------------------------------------------------------------------------------

    public BaseIsoLevelController GetLevel(int index) => Levels[index];

    public TLevelController? GetLevel<TLevelController>(int index) where TLevelController : BaseIsoLevelController =>
        (uint)index < (uint)Levels.Length ? Levels[index] as TLevelController : null;

    public virtual void OnTilePress(int levelID, Vector2i tile) => Listeners.Notify(OnTilePressEvent, levelID, tile);
    public virtual void OnTiletouch(int levelID, Vector2i tile) => Listeners.Notify(OnTileTouchedEvent, levelID, tile);

    public virtual IsoMapData GetData() => new() { tileType = TileType, levelData = [.. Levels.Select(level => level.GetData())] };
}
