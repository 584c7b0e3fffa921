using System.Numerics;

namespace Wendmoor.Wards;

/// <summary>The nurse beside the machine of a diagnostic room. The nurse operates the machine or, while waiting, faces the viewer.</summary>
public sealed class NurseController : BasePatientAI
{
    DiagnosticRoom room = null!;

    protected override bool IsListed => false;

    public void Initialize(DiagnosticRoom room)
    {
        this.room = room;
        Initialize(room.position);
        Object.Add(new ValentineHearts());
        SetNurseRotation(isWaiting: true);
    }

    public void UpdateNursePosition(Vector3 newPosition)
    {
        position = new Vector2i((int)newPosition.X, (int)newPosition.Z);
        TeleportTo(newPosition);
    }

    public void SetNurseRotation(bool isWaiting)
    {
        isFront = isWaiting;
        isRight = room.actualRotation is Rotation.North or Rotation.South;
        ApplyDirection();
        Play(isWaiting ? AnimHash.Stand_Nurse : AnimHash.Stand_NurseWork);
        SetSpeechBubble(isWaiting ? CloudsManager.CloudState.notActive : CloudsManager.CloudState.disabled, CloudsManager.MessageType.nurse);
    }
}
