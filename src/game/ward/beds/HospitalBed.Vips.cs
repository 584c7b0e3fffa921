namespace Wendmoor.Wards;

// The differences between the VIP bed and other beds. The VIP system decides how long the VIP bed stays empty, and what happens when the VIP leaves.
public sealed partial class HospitalBed : IVipBed
{
    /// <summary>The system that brings VIPs to this bed; null for beds in normal wards.</summary>
    public IVipSystem? VipSystem { get; init; }

    /// <summary>
    /// The name of the picture that is shown while the bed is empty. It shows the bed or, once the waiting time is over, the next patient's
    /// vehicle.
    /// </summary>
    internal string WaitingPicture => _BedStatus == BedStatus.WaitForPatientSpawn && TimeToNextSpawn >= 1 ? VipSystem is null ? "Ward(bed)" : "Ward(silk)"
        : VipSystem is null ? "Ward(ambulance)" : "Ward(helicopter)";

    void IVipBed.AssignTo(BedPatientAI vip, bool isAway)
    {
        Patient = vip;
        _BedStatus = BedStatus.OccupiedBed;
        TimeToNextSpawn = 0;
        SetModelState(isAway ? Art.BedState.Opened : Art.BedState.Covered);
        AllFeatures.Get<Ward>().Beds.UpdateAllBedsIndicators(medicineCollected: false);
    }

    void IVipBed.ScheduleNextVip(int seconds)
    {
        Patient = null;
        TimeToNextSpawn = seconds;
        _BedStatus = seconds > 0 ? BedStatus.WaitForPatientSpawn : BedStatus.WaitForPatient;
    }

    void IVipBed.DismissVip(float delay)
    {
        if (Patient is { } vip) ReleasePatient(vip, isCured: false, delay);
    }

    void IVipBed.ShowCard() => AllFeatures.Get<Ward>().ShowCard?.Invoke(this);

    IDiagnosticRoom? IVipBed.RestoreDiagnosis(BedPatientAI vip, int queuePosition, double? elapsed) =>
        vip.Info.RequiresDiagnosis ? AllFeatures.Get<Ward>().DiagnosticQueues.GetQueue(vip.Info)?.RestoreDiagnosis(vip, queuePosition, elapsed) : null;
}
