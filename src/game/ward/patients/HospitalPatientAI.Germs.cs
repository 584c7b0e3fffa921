namespace Wendmoor.Wards;

// This part of the class lets germs spread from one patient to the other in the same room.
public sealed partial class HospitalPatientAI
{
    /// <summary>Starts the countdown to the infection if only one of the two patients in the room carries germs.</summary>
    void RefreshPlagueStatus()
    {
        if (destRoom.GetOtherPatient(Info) is not { } other) return;
        var (carrier, recipient) = Info.HasBacteria ? (Info, other) : (other, Info);
        if (carrier.GetBacteria() is not { } germ || recipient.HasBacteria || recipient.BacteriaGlobalTime != 0) return;
        carrier.SetBacteriaValues(germ.id);
        recipient.SetBacteriaValues(germ.id);
        recipient.BacteriaGlobalTime = (int)ServerTime.getTime();
    }

    /// <summary>Called when the patient leaves. Stops the countdown to the other patient's infection.</summary>
    void ResetPlagueStatus()
    {
        if (destRoom.GetOtherPatient(Info) is { HasBacteria: false } other) other.BacteriaGlobalTime = 0;
    }

    /// <summary>Infects the patient with the germs of the other patient in the room. Called when the countdown to the infection is over.</summary>
    internal void AddBacteriaFromOtherPatient()
    {
        if (destRoom.GetOtherPatient(Info)?.requiredMedicines is not { } needs) return;
        if (Array.Find(needs, static need => need.Key.reference.type == MedicineType.Bacteria) is { Key: { } antidote, Value: var amount })
            Info.InfectByDisease(antidote, amount);
    }
}
