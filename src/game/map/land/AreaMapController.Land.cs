namespace Wendmoor.Map;

// Manages the land: what the player owns, what is for sale, and the fixed rooms.
public abstract partial class AreaMapController
{
    protected readonly OrderedDictionary<HospitalArea, GameArea> areas = [];

    public IReadOnlyDictionary<HospitalArea, GameArea> GetAreas() => areas;

    public IEnumerable<RotatableObject> AllObjects => areas.Values.SelectMany(static area => area.rotatableObjects);

    public GameArea? GetArea(HospitalArea area) => areas.GetValueOrDefault(ToLocalArea(area));

    /// <summary>
    /// Converts an area of either scene into the corresponding area of this one. In the maternity ward, for example, the hospital's clinic becomes
    /// the ward's own clinic.
    /// </summary>
    public abstract HospitalArea ToLocalArea(HospitalArea area);

    public override bool IsPosInsideClinic(Vector2i pos) => GetArea(HospitalArea.Clinic)?.ContainsPoint(pos) == true;
    public bool IsPosInsidePatio(Vector2i pos) => GetArea(HospitalArea.Patio)?.ContainsPoint(pos) == true;

    public Rectangle GetWanderingArea() => Site.wanderingArea;

    /// <summary>Whether a position is in the area where patients stroll, including one more row of tiles at two of its edges.</summary>
    public bool isPositionOnPatio(Vector2i pos)
    {
        var (x, y, width, depth) = GetWanderingArea();
        return pos.x >= x && pos.x <= x + width && pos.y >= y && pos.y <= y + depth;
    }

    protected GameArea ClearAndAddArea(HospitalArea area)
    {
        areas.GetValueOrDefault(area)?.IsoDestroy();
        return areas[area] = new GameArea(area, this);
    }

    /// <summary>
    /// Creates the land of an area. The area keeps the list <paramref name="boughtAreas"/> itself, not a copy, and adds any land that is bought later.
    /// </summary>
    protected void ReconstructArea(HospitalArea kind, Section source, List<int> boughtAreas)
    {
        var area = ClearAndAddArea(kind);
        RectWallInfo Rect(Area piece) => new(piece, source.wallType, source.outsideWallType);
        foreach (var piece in source.defaultAreas) area.AddRect(Rect(piece));
        foreach (var piece in source.areas)
            if (boughtAreas.Contains(piece.areaID)) area.AddRect(Rect(piece));
            else area.AddAreaToBuy(new SingleRectArea(Rect(piece), piece.areaID, piece.areaname, area, piece.expansionType, PlantTree));
        area.boughtAreas = boughtAreas;
    }

    /// <summary>Creates a tree on land that is for sale.</summary>
    protected virtual SceneObject PlantTree(int kind, SceneObject? parent) => new($"tree {kind}", parent);

    protected void ReconstructStaticWalls()
    {
        foreach (var section in mapConfig.StaticAreas)
            foreach (var room in section.defaultAreas)
                AddStaticWallsArea(room.position.x, room.position.y, new RectWallInfo(room, section.wallType, section.outsideWallType).data);
        foreach (var blocked in mapConfig.blockedArea)
            ForEachTile(blocked, (x, y) => GetLevel(0).AddObject(new IsoObjectData(areaBlockerId, x, y), pathTypes: null));
        foreach (var blocked in mapConfig.fakeWallDoorBlocker)
            ForEachTile(blocked, (x, y) => BlockPath(x, y, [PathType.NoPath]));

        static void ForEachTile(NotAvaiable area, Action<int, int> act)
        {
            for (var x = area.from.x; x < area.from.x + area.size.x; x++)
                for (var y = area.from.y; y < area.from.y + area.size.y; y++) act(x, y);
        }
    }

    /// <summary>
    /// Builds the fixed walls around a rectangle. Where there is already such a wall, it is removed instead, so that adjoining rectangles form
    /// one space.
    /// </summary>
    public void AddStaticWallsArea(int x, int y, IsoWallData wall) => Ground.AddStaticWallArea(x, y, wall);

    public void AddRectToArea(HospitalArea area, RectWallInfo rect) => areas[area].AddRect(rect);
    public void RemoveRect(HospitalArea area, RectWallInfo rect) => areas[area].RemoveRect(rect);
    public void AddAreaToBuy(HospitalArea area, IMapArea piece) => areas[area].AddAreaToBuy(piece);
    public void RemoveAreaToBuy(HospitalArea area, IMapArea piece) => areas[area].RemoveAreaToBuy(piece);

    public int CountBoughtAreas(HospitalArea area) => GetArea(area)?.CountBoughtAreas() ?? 0;
    public int GetAreaToBuyCounter(HospitalArea area) => GetArea(area)?.areasToBuy.Count ?? 0;
    public int GetAreaSize(HospitalArea area) => GetArea(area)?.GetAreaSize() ?? -1;
    public int GetAllRotatableObjectSizeFromArea(HospitalArea area) => GetArea(area)?.GetAllRotatableObjectsSize() ?? -1;
    public void SetBorders(HospitalArea area, bool isVisible) => GetArea(area)?.SetBorders(isVisible);

    /// <summary>Returns the kind of owned land under a tile; <see cref="HospitalArea.Ignore"/> if there is none.</summary>
    public HospitalArea GetAreaTypeFromPosition(Vector2i pos)
    {
        foreach (var (kind, area) in areas)
            if (area.ContainsPoint(pos)) return kind;
        return HospitalArea.Ignore;
    }

    /// <summary>Returns the kind of indoor land that contains the tile and its four neighbours; <see cref="HospitalArea.Ignore"/> if none does.</summary>
    public HospitalArea GetAreaTypeFromPositionIfNotOnEdge(Vector2i position)
    {
        foreach (var (kind, area) in areas)
            if (kind is not (HospitalArea.Patio or HospitalArea.MaternityWardPatio) && area.ContainsPoint(position)
                && Enum.GetValues<Rotation>().All(side => area.ContainsPoint(position + side.ToTileOffset()))) return kind;
        return HospitalArea.Ignore;
    }
}
