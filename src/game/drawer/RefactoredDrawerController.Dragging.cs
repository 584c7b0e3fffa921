using System.Numerics;

namespace Wendmoor.Drawer;

// Moves objects from the drawer to the map, and finds space for them.
public sealed partial class RefactoredDrawerController
{
    /// <summary>The distance from the middle of the view, in tiles, beyond which the camera moves to a new object.</summary>
    const int MaxDistanceFromView = 8;

    RotatableObject? rObj;
    Rotation lastRotation;

    public Action<RotatableObject>? StartedDraggingEvent { get; set; }

    public void SetLastRotation(Rotation rotation) => lastRotation = rotation;

    public void GenerateSimpleRotatableItem(Rotations rotations)
    {
        if (AreaMapController.Map is { } map) CreateObjectOnMap(rotations, map.Ground.ScreenToTile(Engine.Current.Input.PointerPosition), isCarried: false);
    }

    /// <summary>
    /// Puts an object on the free ground nearest to the middle of the view, or in the middle if there is no space for it. The player then moves
    /// it with the pointer or the arrow keys, and puts it down with a click or Enter.
    /// </summary>
    internal void StartCarrying(Rotations type)
    {
        if (AreaMapController.Map is { } map && map.engineController.MainCamera?.LookingAt is { } middle)
        {
            var tile = new Vector2i((int)MathF.Round(middle.X), (int)MathF.Round(middle.Z));
            var space = FindNearestSpace(map, type, tile);
            CreateObjectOnMap(type, space?.Middle ?? tile, isCarried: true, space?.Rotation);
            if (space is null && type.infos is ShopRoomInfo info and not DecorationInfo && !map.RequiredLevelTooLow()
                && map.GetArea(info.Area)?.areasToBuy.Exists(static land => land.CanBuy()) == true)
            {
                // Remove the message about the placement. Otherwise, it would replace the next one as soon as the player releases the mouse button.
                BaseGameState.Display.SetPlacementMessage(null);
                BaseGameState.Display.ShowMessage(Texts.Get("TUTORIAL/BUILD_LAND"));
            }
            if (space is var (spaceMiddle, _)
                && Math.Abs(spaceMiddle.x - tile.x) + Math.Abs(spaceMiddle.y - tile.y) > MaxDistanceFromView) map.DraggedObject?.BringIntoView();
        }
    }

    public bool HasSpaceFor(string tag) =>
        AreaMapController.Map is { } map && map.GetPrefabInfo(tag) is { } type && FindNearestSpace(map, type, tile: default) is not null;

    /// <summary>Returns whether buying this land would make room for an object of this type.</summary>
    public bool WouldHaveSpaceFor(string tag, IMapArea land)
    {
        if (AreaMapController.Map is not { } map || map.GetPrefabInfo(tag) is not { infos: ShopRoomInfo info } type || map.GetArea(info.Area) is not { } area)
            return false;
        var added = land.GetRectangles();
        area.avaiableAreas.AddRange(added);
        try { return FindNearestSpace(map, type, tile: default, added) is not null; }
        finally { foreach (var rect in added) area.RemoveRect(rect); }
    }

    /// <summary>
    /// Returns an object that the player could move to help make room for one of this type, or null if there is none. Prefers places where few
    /// objects are in the way, especially few rooms and machines.
    /// </summary>
    public RotatableObject? FindObstacleFor(string tag)
    {
        const int DecorationCost = 1, RoomCost = 9;
        if (AreaMapController.Map is not { } map || map.GetPrefabInfo(tag) is not { infos: ShopRoomInfo info } type || map.GetArea(info.Area) is not { } area)
            return null;
        var footprints = map.AllObjects.Select(static placedObject =>
            (Object: placedObject, Area: new Rectangle(placedObject.position, new Vector2i(placedObject.actualData.tilesX, placedObject.actualData.tilesY))))
            .ToList();
        return Enum.GetValues<Rotation>().SelectMany(FindPlaces).Select(place => footprints.FindAll(footprint => footprint.Area.Contains(place)))
            .Where(static obstacles => obstacles.Count > 0 && obstacles.TrueForAll(static obstacle => obstacle.Object.Controller.draggingEnabled))
            .MinBy(static obstacles => obstacles.Sum(static obstacle => obstacle.Object.info.infos is DecorationInfo ? DecorationCost : RoomCost))?[0].Object;

        IEnumerable<Rectangle> FindPlaces(Rotation rotation)
        {
            var ground = map.engineController.Templates[type[rotation]].prefabData;
            var size = new Vector2i(ground.tilesX, ground.tilesY);
            return area.avaiableAreas.SelectMany(static land => land.rect.Tiles).Where(tile => area.CanContainObject(tile, size))
                .Select(tile => new Rectangle(tile, size));
        }
    }

    /// <summary>
    /// Finds the free ground nearest to a tile, and the rotation in which the object fits there. Other rotations are only tried if the object
    /// fits nowhere in the usual one.
    /// </summary>
    /// <param name="lands">The land to search, or null for all the land that the player owns in the object's area.</param>
    (Vector2i Middle, Rotation Rotation)? FindNearestSpace(AreaMapController map, Rotations type, Vector2i tile, IReadOnlyList<RectWallInfo>? lands = null) =>
        FindNearestSpace(map, type, tile, fixedRotation: null, lands)
            ?? Enum.GetValues<Rotation>().Select(fixedRotation => FindNearestSpace(map, type, tile, fixedRotation, lands))
            .FirstOrDefault(static space => space is not null);

    (Vector2i Middle, Rotation Rotation)? FindNearestSpace(AreaMapController map, Rotations type, Vector2i tile, Rotation? fixedRotation,
        IReadOnlyList<RectWallInfo>? lands)
    {
        if (type.infos is not ShopRoomInfo info || map.GetArea(info.Area) is not { } area) return null;
        (Vector2i, Rotation)? nearest = null;
        var smallestDistance = int.MaxValue;
        var ground = info.NorthPrefab.prefabData;
        // An object only has to be partly on the given land, so the search begins this many tiles outside it.
        var margin = lands is null ? 0 : Math.Max(ground.tilesX, ground.tilesY) - 1;
        foreach (var land in lands ?? area.avaiableAreas)
            for (var x = land.rect.x - margin; x < land.rect.x + land.rect.xSize; x++)
                for (var y = land.rect.y - margin; y < land.rect.y + land.rect.ySize; y++)
                {
                    var origin = new Vector2i(x, y);
                    var middle = new Vector2i(x + ground.tilesX / 2, y + ground.tilesY / 2);
                    var distanceX = middle.x - tile.x;
                    var distanceY = middle.y - tile.y;
                    var rotation = fixedRotation ?? GetInitialRotation(info, origin);
                    if (distanceX * distanceX + distanceY * distanceY >= smallestDistance || !map.CanAddObject(x, y, type[rotation], info)
                        || !IsUsable(origin, type[rotation])) continue;
                    nearest = (middle, rotation);
                    smallestDistance = distanceX * distanceX + distanceY * distanceY;
                }
        // Checking a position may show the player why it isn't allowed. The player didn't choose these positions, so the message is removed.
        BaseGameState.Display.SetPlacementMessage(null);
        return nearest;

        // Paint must be inside a building and away from its edges. Other objects must not block any path.
        bool IsUsable(Vector2i position, int objectID) => info.dummyType == BuildDummyType.Can
            ? map.GetAreaTypeFromPositionIfNotOnEdge(position) != HospitalArea.Ignore
            : map.KeepsPathsOpen(position.x, position.y, objectID);
    }

    void CreateObjectOnMap(Rotations type, Vector2i tile, bool isCarried, Rotation? rotation = null)
    {
        if (AreaMapController.Map is not { VisitingMode: false, DraggedObject: null } map || type.infos is not ShopRoomInfo info) return;
        if (new BuildOffer(info, info.CurrentLevel).State != BuildOffer.ItemBuildState.CanBuild) return;
        pastDrawerPosition = list.NormalisedPosition;
        var ground = info.NorthPrefab.prefabData;
        var origin = tile - new Vector2i(ground.tilesX / 2, ground.tilesY / 2);
        rObj = RotatableObject.GenerateRotatableObject(origin.x, origin.y, type, rotation ?? GetInitialRotation(info, origin));
        rObj.Controller.StartDragging(isFromShop: true, isCarried);
        StartedDraggingEvent?.Invoke(rObj);
        if (IsVisible) ToggleVisible();
    }

    /// <summary>Returns the rotation of a new object. A new decoration faces the same way as the object that was last turned.</summary>
    Rotation GetInitialRotation(ShopRoomInfo info, Vector2i origin) => info switch
    {
        DecorationInfo decoration => decoration.isDecoration ? lastRotation : Rotation.North,
        _ => plan.GetInitialRotation(info, origin),
    };

    public void ResetDrawerDragableObject() => rObj = null;

    public bool IsDraggingAnything() => rObj.IsAlive();
    public bool IsDragingObjectDummy() => rObj.IsAlive() && rObj.IsDummy;
    public Vector3 DragingObjectPosition() => rObj.IsAlive() ? new Vector3(rObj.position.x, 0, rObj.position.y) : default;
    public HospitalArea DragingObjectArea() =>
        rObj.IsAlive() ? rObj.map.GetAreaTypeFromPositionIfNotOnEdge(rObj.position) : HospitalArea.Ignore;
}
