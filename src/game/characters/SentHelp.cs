namespace Wendmoor.Characters;

/// <summary>A medicine that somebody in bed asks visitors for, and how much of it the player is about to give.</summary>
public sealed class RequestedMedicineInfo(long patientID, MedicineRef med, int requestedAmount, int donatedAmount)
{
    public long patientID { get; } = patientID;
    public MedicineRef med { get; } = med;
    public int requestedAmount { get; } = requestedAmount;

    /// <summary>Given by everybody so far.</summary>
    public int donatedAmount { get; set; } = donatedAmount;

    /// <summary>Chosen, and not given yet.</summary>
    public int donateToSendAmount { get; set; }

    public bool IsComplete => donatedAmount >= requestedAmount;

    public int GetMaxValToDonate() => Math.Max(0, requestedAmount - donatedAmount);

    /// <param name="storageAmount">What the player has of it.</param>
    public bool IncreaseDonation(int storageAmount)
    {
        if (donateToSendAmount >= storageAmount || donateToSendAmount >= GetMaxValToDonate()) return false;
        donateToSendAmount++;
        return true;
    }

    public bool DecreaseDonation()
    {
        if (donateToSendAmount < 1) return false;
        donateToSendAmount--;
        return true;
    }
}

/// <param name="cureHelpsInfo">All that was asked for the patient, also what the player gave nothing of.</param>
public sealed class SentHelpEventArgs(HospitalCharacterInfo info, IReadOnlyList<RequestedMedicineInfo> cureHelpsInfo) : BaseNotificationEventArgs(null)
{
    public HospitalCharacterInfo Info { get; } = info;
    public IReadOnlyList<RequestedMedicineInfo> CureHelpsInfo { get; } = cureHelpsInfo;
    public override object?[] ToObjectArray() => [Info, CureHelpsInfo];
}
