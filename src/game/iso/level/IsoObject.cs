namespace Wendmoor.IsoEngine;

/// <summary>An object on a level: the tiles that it takes up, its scene object, and the spots where people use it.</summary>
public sealed class IsoObject
{
    readonly IsoObjectData data;

    public IsoObject(BaseIsoLevelController level, IsoObjectData data, ObjectTemplate template, SceneObject? existing = null)
    {
        this.data = data;
        Level = level;
        prefabData = template.prefabData;
        GameObject = existing ?? template.Create(level.Object);
        GameObject.Active = false;
        GameObject.SetParent(level.Object);
        GameObject.Position = new System.Numerics.Vector3(X, 0, Y);
        spots = [.. prefabData.spotsData.Select(spot => new QueueableSpot(this, spot))];
    }

    readonly QueueableSpot[] spots;

    public BaseIsoLevelController Level { get; }
    public int LevelID => Level.LevelID;

    /// <summary>The column of the object's first tile, which has the lowest column and row of all its tiles.</summary>
    public int X => data.x;
    public int Y => data.y;
    public int W => prefabData.tilesX;
    public int H => prefabData.tilesY;

    public bool IsInterior => data.isInterior;

    /// <summary>The id that the engine has assigned to the object's template.</summary>
    public int objectID => data.objectID;
    public int ID => prefabData.id;
    public HospitalArea Area => prefabData.area;
    public IsoObjectPrefabData prefabData { get; }
    public SceneObject GameObject { get; }
    public bool IsCreated { get; private set; } = true;
    public bool IsLoaded { get; private set; }

    public int SpotsCount => spots.Length;
    public QueueableSpot GetSpot(int index) => spots[index];
    public bool isObjectHaveAnySpot() => spots.Length > 0;
    public QueueableSpot? GetSpotOfType(SpotTypes id) => Array.Find(spots, spot => spot.ID == (int)id);
    public IEnumerable<QueueableSpot> GetSpotsOfType(SpotTypes id) => spots.Where(spot => spot.ID == (int)id);

    public void Load()
    {
        if (IsLoaded) throw new IsoException("The object is already loaded");
        GameObject.Active = IsLoaded = true;
    }

    public void Unload()
    {
        if (!IsLoaded) throw new IsoException("The object is already unloaded");
        GameObject.Active = IsLoaded = false;
    }

    /// <summary>Destroys this object but not its scene object, which is returned so that the caller can place it elsewhere.</summary>
    public SceneObject LightDestroy()
    {
        if (!IsCreated) throw new IsoException("Object is already destroyed");
        IsCreated = false;
        return GameObject;
    }

    public void IsoDestroy() => LightDestroy().Destroy();

    public IsoObjectData GetData() => data;

    public IsoObjectPrefabData.TileData GetTileData(int x, int y) => prefabData.TileAt(x - X, y - Y);
}
