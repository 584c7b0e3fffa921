using System.Numerics;

namespace Wendmoor.Clinics;

/// <summary>The doctor in a doctor's room, who is moved and turned together with it.</summary>
public sealed class DoctorController : BasePatientAI
{
    DoctorRoom room = null!;

    protected override bool IsListed => false;

    public void Initialize(DoctorRoom room)
    {
        this.room = room;
        Initialize(room.position);
        Object.Add(new ValentineHearts());
        SitDown();
    }

    public override void Notify(int id, object? parameters)
    {
        if ((StateNotifications)id is StateNotifications.OfficeMoved or StateNotifications.OfficeAnchored) SitDown();
    }

    void SitDown()
    {
        if (!room.IsAlive() || !room.actualData.points.TryGetValue("DocChairPos", out var chair)) return;
        position = room.position;
        TeleportTo(new Vector3(room.position.x + chair.X, 0, room.position.y + chair.Y));
        AlignWithSeat(room.actualRotation);
        Play(AnimHash.Sit_Doctor);
    }
}
