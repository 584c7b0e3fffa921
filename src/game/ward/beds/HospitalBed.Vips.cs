namespace Wendmoor.Wards;

// This part of the class is for the bed of the VIP ward. The VIP system decides how long the bed stays empty, and what happens when the VIP leaves.
public sealed partial class HospitalBed : IGuestBed
{
    /// <summary>The system that brings VIPs to this bed; null for beds in normal wards.</summary>
    public IGuestHouse? GuestHouse { get; init; }

    /// <summary>
    /// The name of the picture that is shown while the bed is empty. It shows the bed or, if the next patient is on the way, their vehicle.
    /// </summary>
    internal string WaitingPicture => _BedStatus == BedStatus.WaitForPatientSpawn && TimeToNextSpawn >= 1 ? GuestHouse is null ? "Ward(bed)" : "Ward(silk)"
        : GuestHouse is null ? "Ward(ambulance)" : "Ward(helicopter)";

    void IGuestBed.AssignTo(BedPatientAI guest, bool isAway)
    {
        Patient = guest;
        _BedStatus = BedStatus.OccupiedBed;
        TimeToNextSpawn = 0;
        SetModelState(isAway ? Art.BedState.Opened : Art.BedState.Covered);
        AllFeatures.Get<Ward>().Beds.UpdateAllBedsIndicators(medicineCollected: false);
    }

    void IGuestBed.ScheduleNextGuest(int seconds)
    {
        Patient = null;
        TimeToNextSpawn = seconds;
        _BedStatus = seconds > 0 ? BedStatus.WaitForPatientSpawn : BedStatus.WaitForPatient;
    }

    void IGuestBed.DismissGuest(float delay)
    {
        if (Patient is { } guest) ReleasePatient(guest, isCured: false, delay);
    }

    void IGuestBed.ShowCard() => AllFeatures.Get<Ward>().ShowCard?.Invoke(this);

    IDiagnosticRoom? IGuestBed.RestoreDiagnosis(BedPatientAI guest, int queuePosition, double? elapsed) =>
        guest.Info.RequiresDiagnosis ? AllFeatures.Get<Ward>().DiagnosticQueues.GetQueue(guest.Info)?.RestoreDiagnosis(guest, queuePosition, elapsed) : null;
}
