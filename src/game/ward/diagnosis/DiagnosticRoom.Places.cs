using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Wards;

// The positions of the machine, its patient and the nurse, and what happens when the room is moved or removed.
public sealed partial class DiagnosticRoom
{
    public Vector2i GetMachineSpot() => position + machineOffset;

    public Vector3 GetMachinePosition(int kids) => machinePosPatient;

    public override void AddToMap()
    {
        base.AddToMap();
        if (state != State.working) return;
        foreach (var spot in actualData.spotsData)
            if (spot.id == (int)SpotTypes.Machine) machineOffset = new Vector2i(spot.x, spot.y);
        machineObject = MovingParts;
        Queue.AssignRoom(this);
        nurse ??= Ward.PatientSpawner?.SpawnNurse(this);
        nurse?.UpdateNursePosition(nursePos);
        currentPatient?.Notify(StateNotifications.OfficeMoved, !IsDummy);
        UpdateAnimations();
    }

    protected override void FindPlacesOfPeople(MachineAnimator machine)
    {
        if (machine.Object.Parent is not SceneObject { Children: [_, var nursePoint, var patientPoint, ..] }) return;
        nursePos = nursePoint.WorldPosition;
        machinePosPatient = patientPoint.WorldPosition;
    }

    internal override IEnumerable<SceneObject> Occupants
    {
        get
        {
            if (nurse.IsAlive()) yield return nurse.Object;
            if (isHealing && currentPatient.IsAlive()) yield return currentPatient.Object;
        }
    }

    public override void IsoDestroy()
    {
        CloseQueuePopup();
        HideIndicator();
        nurse?.IsoDestroy();
        nurse = null;
        Queue.RemoveRoom(this);
        base.IsoDestroy();
    }
}
