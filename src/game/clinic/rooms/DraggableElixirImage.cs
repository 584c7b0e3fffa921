using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Hospital;

/// <summary>An elixir in the player's hand, on its way from the panel to the patients or into the room itself.</summary>
public sealed class DraggableElixirImage(DoctorRoom room, DoctorHover hover) : Component
{
    bool addPossible;

    Element Picture => (Element)Object;

    public static SceneObject Take(DoctorRoom room, DoctorHover hover)
    {
        var picture = new Icon("Dragged elixir", Engine.Current.Ui.Tooltips, MedicineIcons.Of(room.Kind.cure)) { Stands = true }.Centre(At.TopLeft, 84, 84);
        picture.Add(new DraggableElixirImage(room, hover)).Follow();
        return picture;
    }

    protected override void OnEnabled() => Engine.Current.Ui.Placing += Follow;
    protected override void OnDisabled() => Engine.Current.Ui.Placing -= Follow;

    void Follow() => Picture.Offset = Engine.Current.Ui.Pointer.Position;

    protected override void OnFrame()
    {
        var input = Engine.Current.Input;
        var isPossible = hover.IsOverQueue || IsOverRoom(input.Pointer);
        if (isPossible != addPossible)
        {
            addPossible = isPossible;
            Picture.Zoom = isPossible ? 1.2f : 1;
            hover.ShowTempElixir(isPossible);
        }
        if (input.IsHeld(MouseButton.Left) || input.Touches.Count > 0) return;
        hover.ShowCureAndArrow();
        if (isPossible) room.AddCure();
    }

    bool IsOverRoom(Vector2 pixel)
    {
        var ground = Engine.Current.World.Camera.GroundAt(pixel);
        var (x, y) = (ground.X - room.position.x + 0.5f, ground.Z - room.position.y + 0.5f);
        return x >= 0 && y >= 0 && x <= room.actualData.tilesX && y <= room.actualData.tilesY;
    }
}
