using System.Numerics;

namespace Wendmoor.IsoEngine;

/// <summary>One storey of the map: a grid of tiles, and the objects on them.</summary>
public abstract partial class BaseIsoLevelController : ComponentController
{
    readonly List<IsoObject> objects = [];
    readonly List<IsoBackgroundData> backgrounds = [];
    IsoTile[,] tiles = new IsoTile[0, 0];

    public int LevelID { get; private set; }
    public int LevelHeight { get; private set; }

    /// <summary>The level's origin on the map, in tiles.</summary>
    public int X { get; private set; }
    public int Y { get; private set; }
    public int Width => tiles.GetLength(0);
    public int Height => tiles.GetLength(1);
    public float ActualLevelHeight => Object.Position.Y;

    public bool IsCreated { get; private set; }
    public bool IsLoaded { get; private set; }
    public bool IsInteriorLoaded { get; private set; } = true;

    public BaseMapController Map => engineController.Map ?? throw new IsoException("The level's engine has no map");

    // Life cycle ----------------------------------------------------------------------------------------------------------

    public virtual void CreateLevel(IsoLevelData levelData)
    {
        if (IsCreated) throw new IsoException("Level is already created");
        LevelID = levelData.levelID;
        LevelHeight = levelData.levelHeight;
        X = levelData.x;
        Y = levelData.y;
        Object.Position = new Vector3(X, Map.LevelHeight * LevelHeight, Y);
        var (width, height) = (levelData.tileData.GetLength(0), levelData.tileData.GetLength(1));
        tiles = new IsoTile[width, height];
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++) tiles[x, y] = new IsoTile(this, levelData.tileData[x, y] ?? new IsoTileData(x, y));
        foreach (var data in levelData.objectsData) AddObject(data, pathTypes: null);
        foreach (var data in levelData.backgroundData) AddBackground(data);
        AddGroundCollider();
        SetTouchable(false);
        IsCreated = true;
    }

    public virtual void Load()
    {
        if (IsLoaded) throw new IsoException("Level is already loaded");
        IsLoaded = true;
        SetTouchable(true);
        SetVisible(part: IsInteriorLoaded ? Part.All : Part.Outside, visible: true);
    }

    public virtual void Unload()
    {
        if (!IsLoaded) throw new IsoException("Level is already unloaded");
        SetVisible(part: IsInteriorLoaded ? Part.All : Part.Outside, visible: false);
        SetTouchable(false);
        IsLoaded = false;
    }

    public virtual void LoadInterior()
    {
        if (IsInteriorLoaded) throw new IsoException("Floor is already loaded");
        IsInteriorLoaded = true;
        if (!IsLoaded) return;
        SetTouchable(true);
        SetVisible(Part.Inside, visible: true);
    }

    public virtual void UnloadInterior()
    {
        if (!IsInteriorLoaded) throw new IsoException("Floor is already unloaded");
        IsInteriorLoaded = false;
        if (!IsLoaded) return;
        SetTouchable(false);
        SetVisible(Part.Inside, visible: false);
    }

    public override void IsoDestroy()
    {
        if (!IsCreated) throw new IsoException("Level is already destroyed");
        foreach (var isoObject in objects) isoObject.IsoDestroy();
        objects.Clear();
        backgrounds.Clear();
        tiles = new IsoTile[0, 0];
        IsCreated = false;
    }

    enum Part { All, Inside, Outside }

    void SetVisible(Part part, bool visible)
    {
        bool IsInPart(bool isInterior) => part == Part.All || isInterior == (part == Part.Inside);
        foreach (var tile in tiles)
            if (IsInPart(tile.IsInterior) && tile.Layers.Count > 0 && tile.Layers.IsLoaded != visible)
                if (visible) tile.Layers.Load(); else tile.Layers.Unload();
        foreach (var isoObject in objects)
            if (IsInPart(isoObject.IsInterior) && isoObject.IsLoaded != visible)
                if (visible) isoObject.Load(); else isoObject.Unload();
        if (visible && part != Part.Outside)
            foreach (var background in backgrounds) Paint(background);
    }

    // Objects -------------------------------------------------------------------------------------------------------------

    /// <summary>Places a new object and returns it; null if it can't be placed there.</summary>
    public IsoObject? AddObject(IsoObjectData objectData, PathType[]? pathTypes)
    {
        var template = engineController.Templates[objectData.objectID];
        template.prefabData.pathTypes = pathTypes ?? [PathType.Default];
        return IsBlocker(objectData.objectID) || CanAddObject(objectData, template, isExistedBefore: false)
            ? PlaceObject(objectData, template, existing: null, pathTypes) : null;
    }

    public IsoObject AddObjectWithoutValidation(IsoObjectData objectData, PathType[]? pathTypes)
    {
        var template = engineController.Templates[objectData.objectID];
        template.prefabData.pathTypes = pathTypes ?? [PathType.Default];
        return PlaceObject(objectData, template, existing: null, pathTypes);
    }

    /// <summary>Puts an object that was removed with <see cref="LightRemoveObject"/> back on the level. Returns null if it can't be placed there.</summary>
    public IsoObject? AddObjectFromExisting(IsoObjectData objectData, SceneObject existing, PathType[]? pathTypes)
    {
        var template = engineController.Templates[objectData.objectID];
        return CanAddObject(objectData, template, isExistedBefore: true) ? PlaceObject(objectData, template, existing, pathTypes) : null;
    }

    bool CanAddObject(IsoObjectData data, ObjectTemplate template, bool isExistedBefore) =>
        CanAddObject(data.x, data.y, template.prefabData.tilesX, template.prefabData.tilesY, template.prefabData, isExistedBefore, isTemporary: false,
        data.objectID);

    IsoObject PlaceObject(IsoObjectData data, ObjectTemplate template, SceneObject? existing, PathType[]? pathTypes)
    {
        var added = new IsoObject(this, data, template, existing);
        AddObjectData(data, added, pathTypes);
        return added;
    }

    protected virtual void AddObjectData(IsoObjectData objectData, IsoObject isoObject, PathType[]? pathTypes)
    {
        objects.Add(isoObject);
        foreach (var tile in GetTilesOf(isoObject)) tile.IsoObject = isoObject;
        if (IsLoaded) isoObject.Load();
    }

    /// <summary>Removes the object from the level and destroys it together with its scene object.</summary>
    public void RemoveObject(IsoObject isoObject)
    {
        RemoveObjectData(isoObject);
        isoObject.IsoDestroy();
    }

    /// <summary>Removes the object from the level and returns its scene object, which the caller then owns.</summary>
    public SceneObject? LightRemoveObject(IsoObject? isoObject)
    {
        if (isoObject is null) return null;
        RemoveObjectData(isoObject);
        return isoObject.LightDestroy();
    }

    protected virtual void RemoveObjectData(IsoObject isoObject)
    {
        foreach (var tile in GetTilesOf(isoObject)) tile.IsoObject = null;
        objects.Remove(isoObject);
    }

    IEnumerable<IsoTile> GetTilesOf(IsoObject isoObject)
    {
        for (var x = isoObject.X; x < isoObject.X + isoObject.W; x++)
            for (var y = isoObject.Y; y < isoObject.Y + isoObject.H; y++) yield return tiles[x, y];
    }

    // Floor ---------------------------------------------------------------------------------------------------------------

    /// <summary>Gives a rectangle of the ground one colour.</summary>
    public void AddBackground(IsoBackgroundData background)
    {
        backgrounds.Add(background);
        if (IsLoaded) Paint(background);
    }

    void Paint(IsoBackgroundData background)
    {
        for (var x = background.x; x < background.x + background.width; x++)
            for (var y = background.y; y < background.y + background.height; y++)
                Engine.Current.World.Ground[X + x, Y + y] = engineController.GroundColours[background.materialID];
    }

    public void AddLayer(int x, int y, IsoLayerData layer) => tiles[x, y].Layers.AddLayer(layer);
    public void RemoveLayer(int x, int y, int height) => tiles[x, y].Layers.RemoveLayer(height);

    // Queries -------------------------------------------------------------------------------------------------------------

    public IReadOnlyList<IsoObject> Objects => objects;
    public int ObjectsCount => objects.Count;
    public IsoObject GetObject(int index) => objects[index];

    /// <summary>Returns the object on the tile; null if there is none. Also returns null for tile (0, 0), which stands for "no tile".</summary>
    public IsoObject? GetObject(int x, int y) => IsPointInBounds(x, y) && (x, y) != (0, 0) ? tiles[x, y].IsoObject : null;

    /// <summary>Whether there is an object on the tile. Also true for tile (0, 0) and for positions outside the level.</summary>
    public bool isObjectExistOnPos(int x, int y) => !IsPointInBounds(x, y) || (x, y) == (0, 0) || tiles[x, y].IsoObject is not null;

    public IsoObject? GetObjectOfType(int id) => objects.Find(isoObject => isoObject.ID == id);
    public IEnumerable<IsoObject> GetObjectsOfType(int id) => objects.Where(isoObject => isoObject.ID == id);
    public IEnumerable<IsoObject> GetObjectsOfArea(HospitalArea area) => objects.Where(isoObject => isoObject.Area == area);

    /// <summary>Returns the door tiles of an area's rooms. The clinic and the hospital count as one area.</summary>
    public List<Vector2i> GetAllDoorObjectOfArea(HospitalArea area)
    {
        var relatedArea = area switch { HospitalArea.Clinic => HospitalArea.Hospital, HospitalArea.Hospital => HospitalArea.Clinic, _ => area };
        var doors = new List<Vector2i>();
        foreach (var isoObject in objects)
            if ((isoObject.Area == area || isoObject.Area == relatedArea) && isoObject.GetSpotOfType(SpotTypes.Door) is { } door) doors.Add(door.Tile);
        return doors;
    }

    public Vector2i GetAnyDoorOfType(HospitalArea area) => GetAllDoorObjectOfArea(area) is [var first, ..] ? first : Vector2i.zero;

    public bool IsPointInBounds(int x, int y) => (uint)x < (uint)Width && (uint)y < (uint)Height;
    public bool IsPointInterior(int x, int y) => IsPointInBounds(x, y) && tiles[x, y].IsInterior;
    public bool IsTileInterior(int x, int y) => IsPointInterior(x, y);

    protected bool IsBlocker(int objectID) => objectID == Map.pathBlockerId || objectID == Map.buildBlockerId;

    public virtual IsoLevelData GetData()
    {
        var data = new IsoLevelData(Width, Height)
        {
            x = X, y = Y, levelID = LevelID, levelHeight = LevelHeight,
            objectsData = [.. objects.Select(isoObject => isoObject.GetData())], backgroundData = [.. backgrounds],
        };
        foreach (var tile in tiles) data.tileData[tile.X, tile.Y] = tile.GetData();
        return data;
    }
}
