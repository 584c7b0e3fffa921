using System.Numerics;
using Wendmoor.Art;
using Wendmoor.Platform.World;

namespace Wendmoor.Hospital;

// Queue and chairs. A patient holds a place by its number, and saves that number.
public sealed partial class Reception
{
    const int QueueLength = 25, BeforeTheBend = 8;

    readonly List<IsoObjectPrefabData.SpotData> waitingChairSpots = [], waitingQueueSpots = [];
    readonly List<bool> spotsChairTaken = [], spotsQueueTaken = [];
    IsoObject? chairs;

    /// <summary>In the order in which they asked for a chair; they enter and leave by themselves.</summary>
    public List<BasePatientAI> waitingForChairSpot { get; } = [];

    public Vector2i EntranceSpot => position + places.entranceSpot;

    void MakeChairs()
    {
        if (actualLevel == 0 || AreaMapController.Map is not { } map) return;
        if (chairs is not null) map.Ground.RemoveObject(chairs);
        var kind = places.chairs[actualLevel - 1];
        var id = map.engineController.AddObjectToEngine(kind.Template ??= new ObjectTemplate("chairs", kind.Ground(), made => Furnish(made, kind)));
        chairs = map.AddObject(position.x + places.chairPos.x - 2, position.y + places.chairPos.y, id);
        Log.Info(chairs is null ? $"Error: {id}" : $"Reception.MakeChairs() - added chairs to map {id}");
        waitingChairSpots.Clear();
        waitingChairSpots.AddRange(kind.Ground().spotsData.Where(static spot => spot.id == (int)SpotTypes.CorridorChair));
        while (spotsChairTaken.Count < waitingChairSpots.Count) spotsChairTaken.Add(false);
    }

    static void Furnish(SceneObject made, ReceptionPlaces.Chairs kind)
    {
        made.Add(new StillModel(SiteLooks.ReceptionChairs(kind.tilesX)));
        made.Add(new BoxCollider { Size = new Vector3(kind.tilesX, 0.8f, 0.9f), Centre = new Vector3((kind.tilesX - 1) / 2f, 0.4f, 0) });
        made.Add<ReceptionChairs>();
        made.Add<SpecialObjectController>();
    }

    // From the desk along the hall to the door, and there along the pavement.
    void MakeQueue()
    {
        if (actualLevel == 0) return;
        waitingQueueSpots.Clear();
        var door = EntranceSpot;
        for (var i = 0; i < QueueLength; i++)
            waitingQueueSpots.Add(i < BeforeTheBend ? new(door.x + 6 - i, door.y + 1, i, Vector2.UnitX) : new(door.x - 2, door.y + 8 - i, i, -Vector2.UnitY));
        while (spotsQueueTaken.Count < QueueLength) spotsQueueTaken.Add(false);
    }

    static Vector2i Tile(IsoObjectPrefabData.SpotData spot) => new(spot.x, spot.y);

    static bool Has(List<IsoObjectPrefabData.SpotData> spots, int id) => (uint)id < (uint)spots.Count;

    // The queue -----------------------------------------------------------------------------------------------------------

    /// <summary>Joins the queue behind the last who stands in it; -1 when it is full.</summary>
    public int GetWaitingSpotInQueue(out Vector2i pos)
    {
        var place = spotsQueueTaken.LastIndexOf(true) + 1;
        if (!Has(waitingQueueSpots, place))
        {
            pos = Vector2i.zero;
            return -1;
        }
        spotsQueueTaken[place] = true;
        pos = Tile(waitingQueueSpots[place]);
        return place;
    }

    /// <summary>Takes a certain place if it is free.</summary>
    public bool GetWaitingSpotInQueue(int id, out Vector2i pos)
    {
        pos = Vector2i.zero;
        if (!Has(waitingQueueSpots, id) || spotsQueueTaken[id]) return false;
        spotsQueueTaken[id] = true;
        pos = Tile(waitingQueueSpots[id]);
        return true;
    }

    public void TakeSpotInQueue(int id)
    {
        if (Has(waitingQueueSpots, id)) spotsQueueTaken[id] = true;
    }

    /// <summary>Takes back a place that somebody held before; (0, 0) when there is none such.</summary>
    public Vector2i GetWaitingSpotPosInQueueFromID(int id)
    {
        TakeSpotInQueue(id);
        return Has(waitingQueueSpots, id) ? Tile(waitingQueueSpots[id]) : Vector2i.zero;
    }

    public void ReturnTakenSpotInQueue(int id)
    {
        if (Has(waitingQueueSpots, id)) spotsQueueTaken[id] = false;
    }

    public Vector2 GetWaitingSpotInQueueDirection(int id) => Has(waitingQueueSpots, id) ? waitingQueueSpots[id].direction : default;

    public bool IsWaitingQueueFull() => !spotsQueueTaken.Contains(false);
    public bool IsWaitingQueueEmpty() => spotsQueueTaken is [false, ..];

    // Chairs --------------------------------------------------------------------------------------------------------------

    /// <summary>Takes the first free chair; -1 when there is none.</summary>
    public int GetWaitingSpotOnChairs(out Vector2i pos)
    {
        var chair = spotsChairTaken.IndexOf(false, 0, Math.Min(spotsChairTaken.Count, waitingChairSpots.Count));
        pos = chair < 0 ? Vector2i.empty : GetWaitingSpotOnChairs(chair);
        return chair;
    }

    /// <summary>Takes a certain chair, as after loading.</summary>
    public Vector2i GetWaitingSpotOnChairs(int id)
    {
        if (!IsChairFree(id)) throw new IsoException("Wrong ID");
        spotsChairTaken[id] = true;
        return Tile(waitingChairSpots[id]) + places.chairPos + position;
    }

    public bool IsChairFree(int id) => Has(waitingChairSpots, id) && !spotsChairTaken[id];

    public Vector2 GetWaitingSpotOnChairsDirection(int id) => Has(waitingChairSpots, id) ? waitingChairSpots[id].direction : default;

    /// <summary>Frees a chair and offers it to who has waited longest.</summary>
    public void ReturnTakenSpotOnChairs(int id)
    {
        if (!Has(waitingChairSpots, id) || !spotsChairTaken[id]) return;
        spotsChairTaken[id] = false;
        if (waitingForChairSpot is not [var first, ..]) return;
        waitingForChairSpot.RemoveAt(0);
        first.Notify(StateNotifications.ReceptionSpotFree, null);
    }
}

/// <summary>The chairs on which patients wait whose doctor the hospital doesn't have yet. A tap asks one of them what is wrong.</summary>
public sealed class ReceptionChairs : SuperObject
{
    protected override void OnClick()
    {
        Log.Info("Open new sickness popup");
        var waiting = ClinicPatientAI.Patients.Find(patient => patient.IsAlive() && patient.WaitsForNewDoctor);
        if (!visitingMode) (waiting?.sprites as ClinicCharacterInfo)?.ButtonCloud();
    }

    public override void IsoDestroy() => Object.Destroy();
}
