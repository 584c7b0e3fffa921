using System.Numerics;

namespace Wendmoor.Drawer;

/// <summary>The picture that follows the pointer from the drawer to the map, until the actual object replaces it.</summary>
/// <param name="startPixel">The position in pixels from which the length of the drag is measured. The pointer may already be far away from it.</param>
sealed class DrawerDraggableItem(IDrawer drawer, Rotations type, Vector2 startPixel) : DraggedPicture
{
    /// <summary>Once the picture has been dragged this many pixels to the right, it becomes an object on the map.</summary>
    const float MinDragDistance = 50;

    static Input PlayerInput => Engine.Current.Input;

    bool IsOverMap => PlayerInput.PointerPosition.X > startPixel.X + MinDragDistance;

    public static void StartDragging(Element source, IDrawer drawer, Rotations type, Vector2 startPixel) =>
        StartDrag(source, new Picture("Dragged", Engine.Current.Ui.Tooltips, ((ShopRoomInfo)type.infos).ShopImage).Centre(Anchor.TopLeft, 150, 150),
            new DrawerDraggableItem(drawer, type, startPixel));

    protected override void UpdateDrag()
    {
        var isHeld = PlayerInput.IsHeld(MouseButton.Left) || PlayerInput.Touches.Count == 1;
        if (!isHeld || !IsOverMap && drawer.IsVisible) return;
        EndDrag();
        drawer.GenerateSimpleRotatableItem(type);
    }

    /// <summary>
    /// Called when the player drops the picture before the object has been created. If the drag was so quick that the picture is already over the
    /// map, the object is created now.
    /// </summary>
    protected override void OnDropped()
    {
        if (IsOverMap && !BaseCameraController.IsPointerOverInterface()) drawer.GenerateSimpleRotatableItem(type);
    }
}
