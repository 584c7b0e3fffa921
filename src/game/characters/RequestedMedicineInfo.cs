namespace Wendmoor.Characters;

/// <summary>A medicine that visiting players are asked to give to a patient in bed.</summary>
public sealed class RequestedMedicineInfo(long patientID, MedicineRef med, int requestedAmount, int donatedAmount)
{
    public long patientID { get; } = patientID;
    public MedicineRef med { get; } = med;
    public int requestedAmount { get; } = requestedAmount;

    /// <summary>The amount that all players together have given.</summary>
    public int donatedAmount { get; set; } = donatedAmount;

    public bool IsComplete => donatedAmount >= requestedAmount;

    public int GetMaxValToDonate() => Math.Max(0, requestedAmount - donatedAmount);
}

/// <param name="cureHelpsInfo">Everything that was requested for the patient, including medicines of which the player gave none.</param>
public sealed class SentHelpEventArgs(HospitalCharacterInfo info, IReadOnlyList<RequestedMedicineInfo> cureHelpsInfo) : BaseNotificationEventArgs(null)
{
    public HospitalCharacterInfo Info { get; } = info;
    public IReadOnlyList<RequestedMedicineInfo> CureHelpsInfo { get; } = cureHelpsInfo;
    public override object?[] ToObjectArray() => [Info, CureHelpsInfo];
}
