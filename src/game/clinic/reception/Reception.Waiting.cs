using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Clinics;

// This part of the class manages the patients who are waiting in the queue or on chairs. Each patient remembers the number of their place, and saves it.
public sealed partial class Reception
{
    const int QueueLength = 25, PlacesBeforeBend = 8;

    SpotPool Queue => field ??= new(static place => new Vector2i(place.x, place.y));
    SpotPool Chairs => field ??= new(chair => new Vector2i(chair.x, chair.y) + layout.chairPos + position, OfferChair);

    IsoObject? placedChairs;

    /// <summary>The patients who are waiting for a chair. The first has waited longest.</summary>
    public List<BasePatientAI> waitingForChairSpot { get; } = [];

    public Vector2i EntranceSpot => position + layout.entranceSpot;

    void MakeChairs()
    {
        if (actualLevel == 0 || AreaMapController.Map is not { } map) return;
        if (placedChairs is not null) map.Ground.RemoveObject(placedChairs);
        var chairGroup = layout.chairs[actualLevel - 1];
        var id = map.engineController.AddObjectToEngine(chairGroup.Template ??= new ObjectTemplate("chairs", chairGroup.CreateFootprint(), model => AddChairModels(model, chairGroup)));
        placedChairs = map.AddObject(position.x + layout.chairPos.x - 2, position.y + layout.chairPos.y, id);
        Log.Info(placedChairs is null ? $"Error: {id}" : $"Reception.MakeChairs() - added chairs to map {id}");
        Chairs.SetSpots(chairGroup.CreateFootprint().spotsData.Where(static spot => spot.id == (int)SpotTypes.CorridorChair));
    }

    static void AddChairModels(SceneObject target, ReceptionLayout.ChairGroup chairGroup)
    {
        target.Add(new StillModel(SiteModels.ReceptionChairs(chairGroup.tilesX)));
        target.Add(new BoxCollider { Size = new Vector3(chairGroup.tilesX, 0.8f, 0.9f), Centre = new Vector3((chairGroup.tilesX - 1) / 2f, 0.4f, 0) });
        target.Add<ReceptionChairs>();
        target.Add<SpecialObjectController>();
    }

    // The queue leads from the desk along the hall to the door, and then along the pavement, except where the ambulance stops.
    void SetQueueSpots()
    {
        if (actualLevel == 0) return;
        var door = EntranceSpot;
        var ambulanceStopRows = PeoplePlaces.Read().SpawnPoints.Select(static spot => spot.y).ToArray();
        Queue.SetSpots(Enumerable.Range(0, PlacesBeforeBend).Select(i => new IsoObjectPrefabData.SpotData(door.x + 6 - i, door.y + 1, i, Vector2.UnitX))
            .Concat(Enumerable.Range(0, QueueLength).Select(i => door.y - i).Where(y => !ambulanceStopRows.Contains(y)).Take(QueueLength - PlacesBeforeBend)
                .Select((y, i) => new IsoObjectPrefabData.SpotData(door.x - 2, y, PlacesBeforeBend + i, -Vector2.UnitY))));
    }

    // The queue -----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Takes the place behind the last patient in the queue, or the first place if the queue is empty. Returns its number, or -1 if there is no
    /// place left behind the last patient.
    /// </summary>
    public int GetWaitingSpotInQueue(out Vector2i pos)
    {
        var queueSpot = Queue.TakeBehindLast();
        pos = queueSpot < 0 ? Vector2i.zero : Queue.GetTile(queueSpot);
        return queueSpot;
    }

    /// <summary>Takes the given place in the queue if it is free, and returns whether it was.</summary>
    public bool GetWaitingSpotInQueue(int id, out Vector2i pos)
    {
        var isTaken = Queue.TryTake(id);
        pos = isTaken ? Queue.GetTile(id) : Vector2i.zero;
        return isTaken;
    }

    public void TakeSpotInQueue(int id) => Queue.ForceTake(id);

    /// <summary>
    /// Gives a patient from a save the same place in the queue as before, and returns its tile. Returns (0, 0) if the place doesn't exist.
    /// </summary>
    public Vector2i GetWaitingSpotPosInQueueFromID(int id) => Queue.ForceTake(id) ? Queue.GetTile(id) : Vector2i.zero;

    public void ReturnTakenSpotInQueue(int id) => Queue.FreeSpot(id);
    public Vector2 GetWaitingSpotInQueueDirection(int id) => Queue.GetDirection(id);

    /// <summary>Patients who have set out for the queue but don't have a place in it yet.</summary>
    public HashSet<ClinicPatientAI> ApproachingPatients { get; } = [];

    /// <summary>
    /// Whether the queue is full. Patients who are still on their way to it are counted too. Otherwise, too many would come and crowd together at
    /// the door.
    /// </summary>
    public bool IsWaitingQueueFull() => Queue.FreeCount <= ApproachingPatients.Count;

    public bool IsWaitingQueueEmpty() => Queue.IsFree(0);

    // Chairs --------------------------------------------------------------------------------------------------------------

    /// <summary>Takes the first free chair and returns its number; -1 if there is none.</summary>
    public int GetWaitingSpotOnChairs(out Vector2i pos)
    {
        var chair = Chairs.TakeFirstFree();
        pos = chair < 0 ? Vector2i.empty : Chairs.GetTile(chair);
        return chair;
    }

    /// <summary>Takes the given chair, which must be free, and returns its tile.</summary>
    public Vector2i GetWaitingSpotOnChairs(int id) => Chairs.TryTake(id) ? Chairs.GetTile(id) : throw new IsoException("Wrong ID");

    public bool IsChairFree(int id) => Chairs.IsFree(id);
    public Vector2 GetWaitingSpotOnChairsDirection(int id) => Chairs.GetDirection(id);
    public void ReturnTakenSpotOnChairs(int id) => Chairs.FreeSpot(id);

    /// <summary>Offers the free chair to the next patient who is waiting for one.</summary>
    void OfferChair(int id)
    {
        if (waitingForChairSpot is not [var first, ..]) return;
        waitingForChairSpot.RemoveAt(0);
        first.Notify(StateNotifications.ReceptionSpotFree);
    }
}

/// <summary>
/// The chairs for patients who need a doctor that the hospital doesn't have yet. A tap shows what one of these patients is suffering from.
/// </summary>
public sealed class ReceptionChairs : SuperObjectWithVisiting
{
    protected override void OnClick()
    {
        Log.Info("Open new sickness popup");
        var waitingPatient = ClinicPatientAI.Patients.Find(patient => patient.IsAlive() && patient.IsWaitingForNewDoctor);
        (waitingPatient?.sprites as ClinicCharacterInfo)?.ButtonCloud();
    }

    public override void IsoDestroy() => Object.Destroy();
}
