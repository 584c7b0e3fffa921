namespace Wendmoor.Map;

/// <summary>All land of one kind, such as the clinic's: the owned part, the part that is for sale, and the objects on it.</summary>
public sealed partial class GameArea
{
    readonly List<RectWallInfo> temporaryAvailableAreas = [];

    public GameArea(HospitalArea area, AreaMapController? map)
    {
        myArea = area;
        this.map = map;
        var parent = map?.Object;
        obj = new SceneObject($"GameArea {area}", parent);
        GrassAndTrees = new SceneObject("GrassAndTrees", obj);
    }

    public HospitalArea myArea { get; }
    readonly AreaMapController? map;

    /// <summary>
    /// The parent of the area's objects. The trees on the land for sale are in <see cref="GrassAndTrees"/>, which is one of its children.
    /// </summary>
    public SceneObject obj { get; }
    public SceneObject GrassAndTrees { get; }

    public List<IMapArea> areasToBuy { get; } = [];
    public List<RectWallInfo> avaiableAreas { get; } = [];
    public List<RotatableObject> rotatableObjects { get; } = [];

    /// <summary>Contains ids from <see cref="Section.areas"/>.</summary>
    public List<int> boughtAreas { get; set; } = [];

    // Land ----------------------------------------------------------------------------------------------------------------

    /// <param name="updateMap">If false, the rectangle is only added to a temporary list, and the map doesn't change.</param>
    public void AddRect(RectWallInfo rect, bool updateMap = true)
    {
        (updateMap ? avaiableAreas : temporaryAvailableAreas).Add(rect);
        if (updateMap) map?.AddStaticWallsArea(rect.rect.x, rect.rect.y, rect.data);
    }

    public void RemoveRect(RectWallInfo rect) => avaiableAreas.Remove(rect);

    public void AddAreaToBuy(IMapArea area, bool updateMap = true)
    {
        if (!updateMap) return;
        areasToBuy.Add(area);
        area.SetParent(GrassAndTrees);
    }

    public void RemoveAreaToBuy(IMapArea area) => areasToBuy.Remove(area);

    /// <summary>Marks a piece of land as bought. The caller has to add its rectangles with <see cref="AddRect"/>.</summary>
    public void Buy(IMapArea area)
    {
        areasToBuy.Remove(area);
        boughtAreas.Add(area.GetID());
        area.IsoDestroy();
    }

    public IMapArea? GetAreaToBuy(int id) => areasToBuy.Find(area => area.GetID() == id);
    public int CountBoughtAreas() => boughtAreas.Count;

    /// <summary>Returns the land for sale under a tile; null if there is none.</summary>
    public IMapArea? CheckAreaOfPoint(Vector2i point) => areasToBuy.Find(area => area.ContainsPoint(point));
    public IMapArea? CheckAreaOfPoint(int x, int y) => CheckAreaOfPoint(new Vector2i(x, y));

    public bool ContainsPoint(int x, int y) => ContainsPoint(new Vector2i(x, y));

    public bool ContainsPoint(Vector2i point, bool fromTemp = false)
    {
        foreach (var area in fromTemp ? temporaryAvailableAreas : avaiableAreas)
            if (area.rect.Contains(point)) return true;
        return false;
    }

    /// <summary>Whether an object of this size would stand on owned land. Only its corners and the middles of its sides are checked.</summary>
    public bool CanContainObject(Vector2i objPos, Vector2i objSize)
    {
        var farCorner = objSize - new Vector2i(1, 1);
        var middle = new Vector2i((objSize.x - 1) / 2, (objSize.y - 1) / 2);
        bool Owns(int x, int y) => ContainsPoint(objPos.x + x, objPos.y + y);
        return Owns(0, 0) && Owns(farCorner.x, 0) && Owns(0, farCorner.y) && Owns(farCorner.x, farCorner.y)
            && Owns(middle.x, 0) && Owns(middle.x, farCorner.y) && Owns(farCorner.x, middle.y) && Owns(0, middle.y);
    }

    public bool CanContainObject(IsoObjectData objectData, IsoObjectPrefabData template) =>
        CanContainObject(new Vector2i(objectData.x, objectData.y), new Vector2i(template.tilesX, template.tilesY));

    /// <summary>Returns the number of owned tiles; -1 if there are none, or if there is nothing left to buy.</summary>
    public int GetAreaSize() =>
        areasToBuy.Count == 0 || avaiableAreas.Count == 0 ? -1 : avaiableAreas.Sum(area => area.rect.xSize * area.rect.ySize);

    // Objects -------------------------------------------------------------------------------------------------------------

    public void AddRotatableObject(RotatableObject rotatable)
    {
        rotatableObjects.Add(rotatable);
        rotatable.Object.SetParent(obj);
    }

    public void RemoveRotatableObject(RotatableObject rotatable) => rotatableObjects.Remove(rotatable);

    public RotatableObject? FindRotatableObject(string tag, bool isProbeTabForHintSystem = false) =>
        rotatableObjects.Find(rotatable => rotatable.Tag == tag && (!isProbeTabForHintSystem || rotatable.HasFinishedElixir));

    public int GetRotatableObjectCounter(string tag) => rotatableObjects.Count(rotatable => rotatable.Tag == tag);
    public RotatableObject? GetRotatableObject(Vector2i pos) => rotatableObjects.Find(rotatable => rotatable.position == pos);

    public void SetBorders(bool isVisible)
    {
        foreach (var rotatable in rotatableObjects) rotatable.SetBorderActive(isVisible, hardShow: true);
    }

    /// <summary>Whether this is the laboratory and it has no objects. In that case, no hospital has been loaded, so nothing may be saved.</summary>
    public bool IsEmpty() => myArea == HospitalArea.Laboratory && rotatableObjects.Count == 0;

    /// <summary>
    /// Returns roughly how many tiles the objects occupy, including the tiles beside them that must stay free; -1 if there are no objects.
    /// </summary>
    public int GetAllRotatableObjectsSize() => rotatableObjects.Count == 0 ? -1 : rotatableObjects.Sum(rotatable =>
    {
        var (x, y) = (rotatable.actualData.tilesX, rotatable.actualData.tilesY);
        return rotatable.actualData.mutalTiles switch
        {
            MutalType.South or MutalType.West => x * (y + 1),
            MutalType.North or MutalType.East => (x + 1) * y,
            _ => x * y,
        };
    });

    public void IsoDestroy()
    {
        foreach (var rotatable in rotatableObjects.ToArray())
        {
            // The next hospital must be loaded even if removing an object of the previous one fails.
            try { rotatable.IsoDestroy(); }
            catch (Exception exception) when (!Content.MustEndProgram(exception))
            {
                Log.Error($"{rotatable.Tag} failed when it was removed from the map", exception);
                if (rotatable.IsAlive()) rotatable.Object.Destroy();
            }
        }
        rotatableObjects.Clear();
        foreach (var area in areasToBuy) area.IsoDestroy();
        areasToBuy.Clear();
        obj.Destroy();
    }
}
