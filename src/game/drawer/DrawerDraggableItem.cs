using System.Numerics;

namespace Wendmoor.Drawer;

/// <summary>The picture that hangs at the pointer between the list and the map, until the real thing takes its place.</summary>
sealed class DrawerDraggableItem(IDrawer drawer, Rotations type) : Component
{
    /// <summary>Pixels to the right after which the picture becomes an object.</summary>
    const float MapBegins = 50;

    Vector2 start;

    static Input Hands => Engine.Current.Input;

    public static void Make(IDrawer drawer, Rotations type)
    {
        var picture = new Picture("Dragged", Engine.Current.Ui.Tooltips, ((ShopRoomInfo)type.infos).ShopImage).Centre(At.TopLeft, 150, 150);
        picture.Add(new DrawerDraggableItem(drawer, type));
    }

    protected override void OnCreated()
    {
        start = Hands.Pointer;
        Follow(0);
    }

    protected override void OnEnabled() => Engine.Current.Ui.Advancing += Follow;
    protected override void OnDisabled() => Engine.Current.Ui.Advancing -= Follow;

    void Follow(float seconds) => ((Element)Object).Offset = Engine.Current.Ui.Pointer.Position;

    protected override void OnFrame()
    {
        var isHeld = Hands.IsHeld(MouseButton.Left) || Hands.Touches.Count == 1;
        if (isHeld && Hands.Pointer.X <= start.X + MapBegins && drawer.IsVisible) return;
        if (isHeld) drawer.GenerateSimpleRotatableItem(type);
        Object.Destroy();
    }
}
