using System.Numerics;
using static Wendmoor.Wards.HospitalBed;

namespace Wendmoor.Wards;

/// <summary>Every bed of the hospital. Once a second it looks at each: what to show over it, and whether to send for a patient.</summary>
public sealed partial class HospitalBedController : Component
{
    readonly List<HospitalBed> beds = [];
    Glance glance = new(1);

    /// <summary>A bed's place in here is its id for cards and lists.</summary>
    public IReadOnlyList<HospitalBed> Beds => beds;

    /// <summary>Seconds for which a bed stays empty when somebody was sent home.</summary>
    public static int LongTimeSpawn => Game.Instance.gameState().GetHospitalLevel() is var level and <= 30 ? 60 * level + 180 : 1800;

    /// <summary>The same at the level at which it is longest.</summary>
    public const int LongestTimeSpawn = 60 * 30 + 180;

    protected override void OnCreated() => RotatableObject.OnMedicineCollected += UpdateAllBedsIndicators;

    protected override void OnDestroyed()
    {
        RotatableObject.OnMedicineCollected -= UpdateAllBedsIndicators;
        ClearAllBedController();
    }

    /// <summary>Enters a room's beds, or those of the VIP ward at the front; harmless to repeat.</summary>
    public void AddBedsToController(IReadOnlyList<HospitalBed> newBeds)
    {
        var added = newBeds.Where(bed => !beds.Contains(bed)).ToArray();
        if (added is [{ room: null }, ..]) beds.InsertRange(0, added); else beds.AddRange(added);
    }

    public void RemoveBedsFromController(IReadOnlyList<HospitalBed> oldBeds)
    {
        foreach (var bed in oldBeds)
        {
            Show(bed, BedStatusIndicator.BedStatus.None);
            bed.Indicator.HidePlagueIndicator();
            beds.Remove(bed);
        }
    }

    /// <summary>The hospital is taken down.</summary>
    public void ClearAllBedController() => RemoveBedsFromController([.. beds]);

    // Questions -----------------------------------------------------------------------------------------------------------

    public HospitalBed? GetBedWithIDFromRoom(HospitalRoom? room, int spotID) => beds.Find(bed => bed.room == room && bed.LocalBedId == spotID);
    public HospitalBed? GetAnyBedWithPatient() => beds.Find(static bed => bed.Patient is not null);
    public HospitalBed? GetAnyBedWithPatientFromRoom(HospitalRoom room) => beds.Find(bed => bed.room == room && bed.Patient is not null);
    public int GetBedID(HospitalBed bed) => beds.IndexOf(bed);
    public BedStatus GetBedStatusForID(int id) => At(id)?._BedStatus ?? BedStatus.NoExist;
    public int GetWaitTimerForBed(int id) => (int)(At(id)?.TimeToNextSpawn ?? 0);

    HospitalBed? At(int id) => (uint)id < (uint)beds.Count ? beds[id] : null;

    /// <summary>Ends the countdown of an empty bed; false when it has none.</summary>
    public bool SpeedBedWaitingForID(int id) => At(id)?.StopWaiting() ?? false;

    /// <param name="point">On the map.</param>
    public HospitalBed? GetClosestBed(HospitalRoom room, Vector3 point) =>
        beds.Where(bed => bed.room == room).Take(Ward.IsForFirstPatientAlone ? 1 : int.MaxValue)
            .MinBy(bed => Vector3.DistanceSquared(bed.Point with { Y = 0 }, point with { Y = 0 }));

    // The look around -----------------------------------------------------------------------------------------------------

    protected override void OnFrame()
    {
        if (!glance.IsDue()) return;
        foreach (var bed in beds)
            if (bed._BedStatus == BedStatus.WaitForPatientSpawn) bed.TimeToNextSpawn--;
        UpdateAllBedsIndicators(false);
    }

    /// <param name="medicineCollected">Just now, so that a cure that it makes possible is news.</param>
    public void UpdateAllBedsIndicators(bool medicineCollected)
    {
        foreach (var bed in beds.ToArray())
        {
            // One bad bed must not keep the others from being looked at.
            try { LookAt(bed, medicineCollected); }
            catch (Exception problem) when (!Content.Stops(problem))
            {
                Log.Error($"A bed of {bed.room?.Tag ?? "the VIP ward"} could not be looked at", problem);
            }
        }
    }

    void LookAt(HospitalBed bed, bool medicineCollected)
    {
        // While others may not come yet, nothing is to be seen to where they will lie.
        if (bed is { room: null, House: null } || !GameState.Get().CanBringPatient(toFirstBed: bed == beds[0])) return;
        if (bed is { room: { } room, _BedStatus: BedStatus.WaitForPatientSpawn or BedStatus.WaitForPatient }) CallNextPatient(bed, room);
        LookForGerms(bed);
        var badge = bed.IsBeingLeft ? BedStatusIndicator.BedStatus.None : BadgeFor(bed);
        if (medicineCollected && badge == BedStatusIndicator.BedStatus.Cure && bed.Indicator.Status != badge) RotatableObject.isNewCureAvailable = true;
        // Where the player has something to do nobody chats.
        if (bed.Indicator.Status != badge)
            bed.Patient?.SetCloud(badge is BedStatusIndicator.BedStatus.LastMedicine ? CloudsManager.CloudState.notActive : CloudsManager.CloudState.disabled,
                CloudsManager.MessageType.inBed);
        Show(bed, badge);
    }

    void CallNextPatient(HospitalBed bed, HospitalRoom room)
    {
        if (bed.TimeToNextSpawn > 0 || !room.CanSpawnpatientInRoom() || AllFeatures.Of<Ward>().Ambulance.IsDriving) return;
        bed._BedStatus = BedStatus.WaitForPatient;
        room.SpawnPerson(bed.LocalBedId);
    }
}
