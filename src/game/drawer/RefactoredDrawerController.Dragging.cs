using System.Numerics;

namespace Wendmoor.Drawer;

// An object on its way from the drawer to the map.
public sealed partial class RefactoredDrawerController
{
    RotatableObject? rObj;
    Rotation lastRotation;

    public Action<RotatableObject>? StartedDraggingEvent { get; set; }

    public void SetLastRotation(Rotation rotation) => lastRotation = rotation;

    public void GenerateSimpleRotatableItem(Rotations rotations)
    {
        if (AreaMapController.Map is { } map) Generate(rotations, map.Ground.ScreenToTile(Engine.Current.Input.Pointer), isCarried: false);
    }

    /// <summary>Puts an object in the middle of the view; it follows the pointer or the arrow keys until the next click or Enter.</summary>
    internal void Carry(Rotations type)
    {
        if (AreaMapController.Map?.engineController.MainCamera?.LookingAt is { } middle)
            Generate(type, new Vector2i((int)MathF.Round(middle.X), (int)MathF.Round(middle.Z)), isCarried: true);
    }

    void Generate(Rotations type, Vector2i tile, bool isCarried)
    {
        if (AreaMapController.Map is not { VisitingMode: false, Dragged: null } || type.infos is not ShopRoomInfo info) return;
        if (new BuildOffer(info, Level).State != BuildOffer.ItemBuildState.CanBuild) return;
        pastDrawerPosition = list.NormalisedPosition;
        var ground = info.NorthPrefab.prefabData;
        var origin = tile - new Vector2i(ground.tilesX / 2, ground.tilesY / 2);
        rObj = RotatableObject.GenerateRotatableObject(origin.x, origin.y, type, FirstRotation(info, origin));
        rObj.Controller.StartDragging(true, isCarried);
        StartedDraggingEvent?.Invoke(rObj);
        if (IsVisible) ToggleVisible();
    }

    /// <summary>Rooms face the corridor between them, decorations as the player turned the last thing.</summary>
    Rotation FirstRotation(ShopRoomInfo info, Vector2i origin) => info switch
    {
        DecorationInfo decoration => decoration.isDecoration ? lastRotation : Rotation.North,
        { Area: HospitalArea.Clinic or HospitalArea.Hospital } => (origin.y - 23) switch { >= 3 => Rotation.East, <= -3 => Rotation.West, _ => Rotation.South },
        _ => Rotation.North,
    };

    public void ResetDrawerDragableObject() => rObj = null;
    public bool IsDraggingAnything() => rObj.IsAlive();
    public bool IsDragingObjectDummy() => rObj.IsAlive() && rObj.IsDummy;
    public Vector3 DragingObjectPosition() => rObj.IsAlive() ? new Vector3(rObj.position.x, 0, rObj.position.y) : default;
    public HospitalArea DragingObjectArea() =>
        rObj.IsAlive() && rObj.map is HospitalAreasMapController map ? map.GetAreaTypeFromPositionIfNotOnEdge(rObj.position) : HospitalArea.Ignore;
}
