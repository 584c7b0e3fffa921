using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Hospital;

/// <summary>An elixir in the player's hand, on its way from the panel to the patients or into the room itself.</summary>
public sealed class DraggableElixirImage(DoctorRoom room, Func<bool> isOverQueue, Action onEnd) : Component
{
    Element Picture => (Element)Object;

    public static void Take(DoctorRoom room, Func<bool> isOverQueue, Action onEnd)
    {
        var picture = new Icon("Dragged elixir", Engine.Current.Ui.Tooltips, MedicineIcons.Of(room.Kind.cure)) { Stands = true }.Centre(At.TopLeft, 84, 84);
        picture.Add(new DraggableElixirImage(room, isOverQueue, onEnd)).Follow();
    }

    protected override void OnEnabled() => Engine.Current.Ui.Placing += Follow;
    protected override void OnDisabled() => Engine.Current.Ui.Placing -= Follow;

    void Follow() => Picture.Offset = Engine.Current.Ui.Pointer.Position;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var isPossible = room.IsAlive() && (isOverQueue() || IsOverRoom(input.Pointer));
        Picture.Zoom = isPossible ? 1.2f : 1;
        if (input.IsHeld(MouseButton.Left) || input.Touches.Count > 0) return;
        Object.Destroy();
        if (isPossible) room.AddCure();
        onEnd();
    }

    bool IsOverRoom(Vector2 pixel)
    {
        var ground = Engine.Current.World.Camera.GroundAt(pixel);
        var (x, y) = (ground.X - room.position.x + 0.5f, ground.Z - room.position.y + 0.5f);
        return x >= 0 && y >= 0 && x <= room.actualData.tilesX && y <= room.actualData.tilesY;
    }
}
