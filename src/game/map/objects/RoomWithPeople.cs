using System.Numerics;

namespace Wendmoor.Map;

/// <summary>A room that people walk into. People are notified when the room is lifted and when it is put down again.</summary>
public abstract class RoomWithPeople : RotatableObject
{
    public override void SetAnchored(bool value)
    {
        base.SetAnchored(value);
        NotifyPeople(value ? StateNotifications.OfficeAnchored : StateNotifications.OfficeUnAnchored);
        map.DisableMutalForStaticDoor();
    }

    protected virtual void NotifyPeople(StateNotifications notification) => BasePatientAI.NotifyAll(notification, !IsDummy);

    public override Vector2 GetHoverPosition() => actualRotation switch
    {
        Rotation.North => new(position.x, position.y + 1),
        Rotation.West => new(position.x + 1, position.y),
        _ => new(position.x + 1, position.y + 1),
    };
}
