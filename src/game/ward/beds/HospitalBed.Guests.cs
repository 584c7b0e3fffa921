namespace Wendmoor.Wards;

// A bed in a guest house, such as the VIP ward. The guest house decides how long the bed stays empty and what happens when its patient leaves.
public sealed partial class HospitalBed : IGuestBed
{
    /// <summary>The guest house that the bed is in; null for beds in normal wards.</summary>
    public IGuestHouse? House { get; init; }

    /// <summary>
    /// The name of the picture that is shown while the bed is empty. It shows the bed or, if the next patient is on the way, their vehicle.
    /// </summary>
    internal string WaitingPicture => _BedStatus == BedStatus.WaitForPatientSpawn && TimeToNextSpawn >= 1 ? House is null ? "Ward(bed)" : "Ward(silk)"
        : House is null ? "Ward(ambulance)" : "Ward(helicopter)";

    void IGuestBed.Take(BedPatientAI guest, bool isAway)
    {
        (Patient, _BedStatus, TimeToNextSpawn) = (guest, BedStatus.OccupiedBed, 0);
        SetLook(isAway ? Art.BedState.Opened : Art.BedState.Covered);
        AllFeatures.Of<Ward>().Beds.UpdateAllBedsIndicators(false);
    }

    void IGuestBed.WaitFor(int seconds)
    {
        (Patient, TimeToNextSpawn) = (null, seconds);
        _BedStatus = seconds > 0 ? BedStatus.WaitForPatientSpawn : BedStatus.WaitForPatient;
    }

    void IGuestBed.GiveUp(float delay)
    {
        if (Patient is { } guest) Part(guest, isCured: false, delay);
    }

    void IGuestBed.ShowCard() => AllFeatures.Of<Ward>().ShowCard?.Invoke(this);

    IDiagnosticRoom? IGuestBed.GoOnWithDiagnosis(BedPatientAI guest, int place, double? done) =>
        guest.Info.RequiresDiagnosis ? AllFeatures.Of<Ward>().Diagnosis.Of(guest.Info)?.GoOn(guest, place, done) : null;
}
