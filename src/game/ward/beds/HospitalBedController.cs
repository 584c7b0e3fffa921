using System.Numerics;
using static Wendmoor.Wards.HospitalBed;

namespace Wendmoor.Wards;

/// <summary>
/// Keeps a list of all beds in the hospital. Once a second, it updates the badge over each bed, and sends the ambulance if a bed needs a patient.
/// </summary>
public sealed partial class HospitalBedController : Component
{
    readonly List<HospitalBed> beds = [];
    CheckTimer checkTimer = new(seconds: 1);

    /// <summary>All beds. A bed's index in this list is its id in methods such as <see cref="GetBedStatusForID"/>.</summary>
    public IReadOnlyList<HospitalBed> Beds => beds;

    /// <summary>The number of seconds for which a bed in a normal ward stays empty after its patient has been sent home without a cure.</summary>
    public static int LongTimeSpawn => Game.Instance.gameState().GetHospitalLevel() is var level and <= 30 ? 60 * level + 180 : 1800;

    /// <summary>The highest value that <see cref="LongTimeSpawn"/> has at any level of the hospital.</summary>
    public const int MaxLongTimeSpawn = 60 * 30 + 180;

    protected override void OnCreated() => RotatableObject.OnMedicineCollected += UpdateAllBedsIndicators;

    protected override void OnDestroyed()
    {
        RotatableObject.OnMedicineCollected -= UpdateAllBedsIndicators;
        ClearAllBedController();
    }

    /// <summary>Adds the beds of a room at the end of the list, or the VIP bed at the beginning. Beds that are already in the list are ignored.</summary>
    public void AddBedsToController(IReadOnlyList<HospitalBed> newBeds)
    {
        var added = newBeds.Where(bed => !beds.Contains(bed)).ToArray();
        if (added is [{ room: null }, ..]) beds.InsertRange(0, added); else beds.AddRange(added);
    }

    public void RemoveBedsFromController(IReadOnlyList<HospitalBed> oldBeds)
    {
        foreach (var bed in oldBeds)
        {
            ShowBadge(bed, BedStatusIndicator.BedStatus.None);
            bed.Indicator.HidePlagueIndicator();
            beds.Remove(bed);
        }
    }

    public void ClearAllBedController() => RemoveBedsFromController([.. beds]);

    // Queries -------------------------------------------------------------------------------------------------------------

    public HospitalBed? GetBedWithIDFromRoom(HospitalRoom? room, int spotID) => beds.Find(bed => bed.room == room && bed.LocalBedId == spotID);
    public HospitalBed? GetAnyBedWithPatient() => beds.Find(static bed => bed.Patient is not null);
    public HospitalBed? GetAnyBedWithPatientFromRoom(HospitalRoom room) => beds.Find(bed => bed.room == room && bed.Patient is not null);
    public int GetBedID(HospitalBed bed) => beds.IndexOf(bed);
    public BedStatus GetBedStatusForID(int id) => FindBed(id)?._BedStatus ?? BedStatus.NoExist;
    public int GetWaitTimerForBed(int id) => (int)(FindBed(id)?.TimeToNextSpawn ?? 0);

    HospitalBed? FindBed(int id) => (uint)id < (uint)beds.Count ? beds[id] : null;

    /// <summary>Ends the waiting time of an empty bed. Returns false if the bed isn't waiting.</summary>
    public bool SpeedBedWaitingForID(int id) => FindBed(id)?.StopWaiting() ?? false;

    public HospitalBed? GetClosestBed(HospitalRoom room, Vector3 point) =>
        beds.Where(bed => bed.room == room).Take(Ward.IsBeforeFirstCure ? 1 : int.MaxValue)
            .MinBy(bed => Vector3.DistanceSquared(bed.Position with { Y = 0 }, point with { Y = 0 }));

    // Checking the beds once a second -------------------------------------------------------------------------------------

    protected override void OnFrame()
    {
        if (!checkTimer.IsDue()) return;
        foreach (var bed in beds)
            if (bed._BedStatus == BedStatus.WaitForPatientSpawn) bed.TimeToNextSpawn--;
        UpdateAllBedsIndicators(medicineCollected: false);
    }

    /// <param name="medicineCollected">Whether the player has just collected a medicine. If a patient can now be cured with it, an effect is shown.</param>
    public void UpdateAllBedsIndicators(bool medicineCollected)
    {
        foreach (var bed in beds.ToArray())
        {
            // A fault in one bed must not stop the others from being updated.
            try { UpdateBed(bed, medicineCollected); }
            catch (Exception exception) when (!Content.MustEndProgram(exception))
            {
                Log.Error($"A bed of {bed.room?.Tag ?? "the VIP ward"} could not be updated", exception);
            }
        }
    }

    void UpdateBed(HospitalBed bed, bool medicineCollected)
    {
        // Skip sample beds, which don't belong to a room, and beds to which the tutorial doesn't let patients come yet.
        if (bed is { room: null, VipSystem: null } || !GameState.Get().CanBringPatient(toFirstBed: bed == beds[0])) return;
        if (bed is { room: { } room, _BedStatus: BedStatus.WaitForPatientSpawn or BedStatus.WaitForPatient }) CallNextPatient(bed, room);
        UpdateInfection(bed);
        var badge = bed.IsPatientLeaving ? BedStatusIndicator.BedStatus.None : GetBadgeStatus(bed);
        if (medicineCollected && badge == BedStatusIndicator.BedStatus.Cure && bed.Indicator.Status != badge) RotatableObject.isNewCureAvailable = true;
        // When the status changes to LastMedicine, the patient is given something to say. After any other change, the patient falls silent.
        if (bed.Indicator.Status != badge)
            bed.Patient?.SetSpeechBubble(badge is BedStatusIndicator.BedStatus.LastMedicine ? CloudsManager.CloudState.notActive
                : CloudsManager.CloudState.disabled,
                CloudsManager.MessageType.inBed);
        ShowBadge(bed, badge);
    }

    void CallNextPatient(HospitalBed bed, HospitalRoom room)
    {
        if (bed.TimeToNextSpawn > 0 || !room.CanSpawnpatientInRoom() || AllFeatures.Get<Ward>().Ambulance.IsDriving) return;
        bed._BedStatus = BedStatus.WaitForPatient;
        room.SpawnPerson(bed.LocalBedId);
    }
}
