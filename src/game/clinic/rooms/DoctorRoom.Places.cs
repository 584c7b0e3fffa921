using System.Numerics;
using Wendmoor.Art;

namespace Wendmoor.Clinics;

// The places for people inside the room and in front of it, and what happens when the room is moved or removed.
public sealed partial class DoctorRoom
{
    SpotPool Seats => field ??= new(seat => position + new Vector2i(seat.x, seat.y) + CorridorOffset, OfferSeat);
    Vector2i entranceOffset, machineOffset;
    Vector3 machinePosPatient, machinePosKids;

    Vector2i CorridorOffset => actualRotation.ToTileOffset();

    public Vector3 GetMachinePosition(int kids) => kids > 0 ? machinePosKids : machinePosPatient;
    public Vector2i GetMachineSpot() => position + machineOffset;
    public Vector2i GetEntrancePosition() => position + entranceOffset;

    /// <summary>Finds the tiles of the door, the machine and the seats.</summary>
    void ReinitializeSpots()
    {
        if (state != State.working) return;
        foreach (var spot in actualData.spotsData)
            switch ((SpotTypes)spot.id)
            {
                case SpotTypes.Door: entranceOffset = new Vector2i(spot.x, spot.y); break;
                case SpotTypes.Machine: machineOffset = new Vector2i(spot.x, spot.y); break;
            }
        Seats.SetSpots(actualData.spotsData.Where(static spot => spot.id == (int)SpotTypes.CorridorChair));
    }

    /// <summary>Takes the first free seat and returns its number; -1 if there is none.</summary>
    public int GetWaitingSpot(out Vector2i pos)
    {
        var seat = Seats.TakeFirstFree();
        pos = seat < 0 ? Vector2i.empty : Seats.GetTile(seat);
        return seat;
    }

    /// <summary>Takes the seat with this number even if it is marked as taken. Returns false if there is no such seat.</summary>
    public bool GetWaitingSpotByID(int id, out Vector2i pos)
    {
        var exists = Seats.ForceTake(id);
        pos = exists ? Seats.GetTile(id) : Vector2i.empty;
        return exists;
    }

    public Vector2i ReacquireTakenSpot(int id)
    {
        if (GetWaitingSpotByID(id, out var tile)) return tile;
        Log.Error($"Problem with reacquireT spot direction in: {Object.Name}");
        return Vector2i.zero;
    }

    public void ReturnTakenSpot(int id) => Seats.FreeSpot(id);

    /// <summary>Offers a seat to the first patient who doesn't have one yet.</summary>
    void OfferSeat(int id)
    {
        if (patients.Count >= Seats.Count) patients.ElementAt(Seats.Count - 1).Notify(StateNotifications.GoToDoctorWaitingSpot, id);
    }

    public Vector2 GetSpotDirection(int id) => Seats.GetDirection(id);

    public override Vector2 GetHoverPosition() => actualRotation switch
    {
        Rotation.North => new(position.x, position.y + 1),
        Rotation.East => new(position.x + 1, position.y + 2),
        Rotation.South => new(position.x + 2, position.y + 1),
        _ => new(position.x + 1, position.y),
    };

    public override void AddToMap()
    {
        base.AddToMap();
        ReinitializeSpots();
        machineObject = state == State.working ? MovingParts : null;
        if (state != State.working) return;
        var index = 0;
        foreach (var patient in patients.Take(Seats.Count).ToArray())
        {
            patient.Notify(StateNotifications.OfficeMoved, !IsDummy);
            if (Seats.IsFree(index)) patient.Notify(StateNotifications.GoToDoctorWaitingSpot, index);
            index++;
        }
        currentPatient?.Notify(StateNotifications.OfficeMoved, !IsDummy);
        doctor?.Notify(StateNotifications.OfficeMoved, !IsDummy);
        if (isPatientReady) StartHealingAnimation();
        UpdateCollectablesPosition();
    }

    protected override void FindPlacesOfPeople(MachineAnimator machine)
    {
        if (machine.Object.Children is not [var patient, var kid, ..]) return;
        machinePosPatient = patient.WorldPosition;
        machinePosKids = kid.WorldPosition;
    }

    internal override IEnumerable<SceneObject> Occupants
    {
        get
        {
            if (doctor.IsAlive()) yield return doctor.Object;
            if (currentPatient.IsAlive() && isPatientReady) yield return currentPatient.Object;
            var ground = new Rectangle(position.x, position.y, actualData.tilesX, actualData.tilesY);
            foreach (var patient in patients)
                if (patient.IsAlive() && ground.Contains(patient.position)) yield return patient.Object;
        }
    }

    protected override void NotifyPeople(StateNotifications notification)
    {
        base.NotifyPeople(notification);
        doctor?.Notify(notification, !IsDummy);
    }

    public override void MoveTo(int x, int y)
    {
        base.MoveTo(x, y);
        NotifyMoved();
    }

    public override void MoveTo(int x, int y, Rotation beforeRotation)
    {
        base.MoveTo(x, y, beforeRotation);
        NotifyMoved();
    }

    void NotifyMoved()
    {
        foreach (var patient in patients.ToArray()) patient.Notify(StateNotifications.OfficeMoved);
        doctor?.Notify(StateNotifications.OfficeMoved);
        currentPatient?.Notify(StateNotifications.OfficeMoved);
    }

    public override void IsoDestroy()
    {
        CloseQueuePopup();
        HideZzz();
        doctor?.IsoDestroy();
        foreach (var patient in patients.ToArray()) patient.IsoDestroy();
        currentPatient?.IsoDestroy();
        patients.Clear();
        doctor = null;
        currentPatient = null;
        base.IsoDestroy();
    }
}
