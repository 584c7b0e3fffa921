using System.Numerics;

namespace Wendmoor.Drawer;

/// <summary>The picture that follows the pointer from the list to the map, until the actual object replaces it.</summary>
sealed class DrawerDraggableItem(IDrawer drawer, Rotations type) : DraggedPicture
{
    /// <summary>How many pixels the picture must be dragged to the right before it becomes an object on the map.</summary>
    const float MapBegins = 50;

    readonly Vector2 start = Engine.Current.Input.Pointer;

    public static void Make(Element source, IDrawer drawer, Rotations type) =>
        Take(source, new Picture("Dragged", Engine.Current.Ui.Tooltips, ((ShopRoomInfo)type.infos).ShopImage).Centre(At.TopLeft, 150, 150),
            new DrawerDraggableItem(drawer, type));

    protected override void Moved()
    {
        var hands = Engine.Current.Input;
        var isHeld = hands.IsHeld(MouseButton.Left) || hands.Touches.Count == 1;
        if (isHeld && hands.Pointer.X <= start.X + MapBegins && drawer.IsVisible) return;
        PutAway();
        if (isHeld) drawer.GenerateSimpleRotatableItem(type);
    }
}
