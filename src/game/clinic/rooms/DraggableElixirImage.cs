using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>An elixir that the player is dragging to the queue in the room's panel or to the room on the map.</summary>
public sealed class DraggableElixirImage(DoctorRoom room, DoctorHover hover) : DraggedPicture
{
    bool addPossible;

    public static DraggableElixirImage StartDrag(Element source, DoctorRoom room, DoctorHover hover)
    {
        var picture = new Icon("Dragged elixir", Engine.Current.Ui.Tooltips, MedicineIcons.Of(room.Kind.cure)) { HasWhiteRim = true }.Centre(Anchor.TopLeft, 84, 84);
        return StartDrag(source, picture, new DraggableElixirImage(room, hover));
    }

    protected override void UpdateDrag()
    {
        // Stop if the panel has been closed or now belongs to another room.
        if (hover.Owner != room)
        {
            EndDrag();
            return;
        }
        var isPossible = hover.IsOverQueue || room.Covers(Engine.Current.World.Camera.PixelToGround(Engine.Current.Input.PointerPosition));
        if (isPossible == addPossible) return;
        addPossible = isPossible;
        var (from, to) = (Picture.Zoom, isPossible ? 1.2f : 1);
        Picture.Animate(Durations.Press, t => Picture.Zoom = from + (to - from) * t, channel: nameof(Picture.Zoom));
        hover.ShowTempElixir(isPossible);
    }

    protected override void OnDropped()
    {
        if (addPossible) room.AddCure();
    }
}
