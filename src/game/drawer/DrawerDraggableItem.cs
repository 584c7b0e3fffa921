using System.Numerics;

namespace Wendmoor.Drawer;

/// <summary>The picture that follows the pointer from the list to the map, until the actual object replaces it.</summary>
/// <param name="start">Where the pointer left the list, in pixels. It may already be far away from this position.</param>
sealed class DrawerDraggableItem(IDrawer drawer, Rotations type, Vector2 start) : DraggedPicture
{
    /// <summary>How many pixels the picture must be dragged to the right before it becomes an object on the map.</summary>
    const float MapBegins = 50;

    static Input Hands => Engine.Current.Input;

    bool IsOverMap => Hands.Pointer.X > start.X + MapBegins;

    public static void Make(Element source, IDrawer drawer, Rotations type, Vector2 start) =>
        Take(source, new Picture("Dragged", Engine.Current.Ui.Tooltips, ((ShopRoomInfo)type.infos).ShopImage).Centre(At.TopLeft, 150, 150),
            new DrawerDraggableItem(drawer, type, start));

    protected override void Moved()
    {
        var isHeld = Hands.IsHeld(MouseButton.Left) || Hands.Touches.Count == 1;
        if (!isHeld || !IsOverMap && drawer.IsVisible) return;
        PutAway();
        drawer.GenerateSimpleRotatableItem(type);
    }

    /// <summary>
    /// Called when the player drops the picture before the object has been created. If the drag was so quick that the picture is already over the
    /// map, the object is created now.
    /// </summary>
    protected override void Dropped()
    {
        if (IsOverMap && !BaseCameraController.IsPointerOverInterface()) drawer.GenerateSimpleRotatableItem(type);
    }
}
