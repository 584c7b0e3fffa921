namespace Wendmoor.Characters;

// Germs, which go over to whoever lies beside the patient when nobody does anything about them.
public sealed partial class HospitalCharacterInfo
{
    static bool IsGerm(KeyValuePair<MedicineDatabaseEntry, int> need) => need.Key.reference.type == MedicineType.Bacteria;

    /// <summary>The germ that the patient carries, by the medicine against it.</summary>
    public MedicineRef? GetBacteria() => Array.Find(requiredMedicines, IsGerm).Key?.reference;

    public void CheckForBacteria()
    {
        HasBacteria = GetBacteria() is not null;
        if (GetBacteria() is { } germ) SetBacteriaValues(germ.id);
    }

    public void SetBacteriaValues(int id) =>
        (PositiveEnergyForCure, AWS_InfectionTime) = (BundleManager.BacteriaReward(id), BundleManager.BacteriaInfectionTime(id));

    /// <summary>The patient has caught something.</summary>
    public void InfectByDisease(MedicineDatabaseEntry infection, int diseasesAmount)
    {
        if (!Array.Exists(requiredMedicines, need => need.Key == infection))
        {
            requiredMedicines = [.. requiredMedicines, KeyValuePair.Create(infection, diseasesAmount)];
            UpdateReward();
        }
        SetBacteriaValues(infection.reference.id);
        MedicineBadgeHintsController.Get().AddMedNeededToHeal(infection, diseasesAmount, machineExist: true);
        MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(infection.reference, diseasesAmount, null, machineExist: true);
        (BacteriaGlobalTime, HasBacteria) = (0, true);
    }

    /// <summary>Is well, but lies beside somebody who isn't.</summary>
    public bool CanGetInfection() => !HasBacteria && BacteriaGlobalTime >= 1;

    /// <summary>Seconds until germs pass between the patient and the one beside; below 0 they have. 0 when there is nothing to pass.</summary>
    /// <param name="infectedBy">Set for whoever is about to catch them.</param>
    public int GetTimeTillInfection(out HospitalCharacterInfo? infectedBy)
    {
        infectedBy = null;
        if (IsVIP || BacteriaGlobalTime < 1 && !HasBacteria) return 0;
        var (now, roommate) = ((long)ServerTime.getTime(), Roommate?.Invoke());
        if (BacteriaGlobalTime < 1) return (int)((roommate?.BacteriaGlobalTime ?? 0) + AWS_InfectionTime - now);
        infectedBy = roommate;
        return roommate is null ? 0 : (int)(BacteriaGlobalTime + roommate.AWS_InfectionTime - now);
    }
}
