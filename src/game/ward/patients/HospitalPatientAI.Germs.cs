namespace Wendmoor.Wards;

// Germs, which pass to whoever lies beside the patient when nobody does anything about them.
public sealed partial class HospitalPatientAI
{
    /// <summary>The two in the room have met: if one of them carries something, the other one's time begins to run.</summary>
    void RefreshPlagueStatus()
    {
        if (destRoom.GetOtherPatient(Info) is not { } other) return;
        var (carrier, recipient) = Info.HasBacteria ? (Info, other) : (other, Info);
        if (carrier.GetBacteria() is not { } germ || recipient.HasBacteria || recipient.BacteriaGlobalTime != 0) return;
        carrier.SetBacteriaValues(germ.id);
        recipient.SetBacteriaValues(germ.id);
        recipient.BacteriaGlobalTime = (int)ServerTime.getTime();
    }

    /// <summary>The patient goes, and takes the germs along.</summary>
    void ResetPlagueStatus()
    {
        if (destRoom.GetOtherPatient(Info) is { HasBacteria: false } other) other.BacteriaGlobalTime = 0;
    }

    /// <summary>The time is over.</summary>
    internal void AddBacteriaFromOtherPatient()
    {
        if (destRoom.GetOtherPatient(Info)?.requiredMedicines is not { } needs) return;
        if (Array.Find(needs, static need => need.Key.reference.type == MedicineType.Bacteria) is { Key: { } antidote, Value: var amount })
            Info.InfectByDisease(antidote, amount);
    }
}
