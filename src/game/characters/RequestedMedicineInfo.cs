namespace Wendmoor.Characters;

/// <summary>A medicine that somebody in bed asks visitors for.</summary>
public sealed class RequestedMedicineInfo(long patientID, MedicineRef med, int requestedAmount, int donatedAmount)
{
    public long patientID { get; } = patientID;
    public MedicineRef med { get; } = med;
    public int requestedAmount { get; } = requestedAmount;

    /// <summary>Given by everybody so far.</summary>
    public int donatedAmount { get; set; } = donatedAmount;

    public bool IsComplete => donatedAmount >= requestedAmount;

    public int GetMaxValToDonate() => Math.Max(0, requestedAmount - donatedAmount);
}

/// <param name="cureHelpsInfo">All that was asked for the patient, also what the player gave nothing of.</param>
public sealed class SentHelpEventArgs(HospitalCharacterInfo info, IReadOnlyList<RequestedMedicineInfo> cureHelpsInfo) : BaseNotificationEventArgs(null)
{
    public HospitalCharacterInfo Info { get; } = info;
    public IReadOnlyList<RequestedMedicineInfo> CureHelpsInfo { get; } = cureHelpsInfo;
    public override object?[] ToObjectArray() => [Info, CureHelpsInfo];
}
