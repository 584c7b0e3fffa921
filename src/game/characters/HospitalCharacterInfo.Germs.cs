namespace Wendmoor.Characters;

// This part of the class manages germs, which can spread to the other patient in the room.
public sealed partial class HospitalCharacterInfo
{
    static bool IsMedicineAgainstGerms(KeyValuePair<MedicineDatabaseEntry, int> need) => need.Key.reference.type == MedicineType.Bacteria;

    /// <summary>Returns the medicine that the patient needs against germs; null if they don't need one.</summary>
    public MedicineRef? GetBacteria() => Array.Find(requiredMedicines, IsMedicineAgainstGerms).Key?.reference;

    public void CheckForBacteria()
    {
        HasBacteria = GetBacteria() is not null;
        if (GetBacteria() is { } germ) SetBacteriaValues(germ.id);
    }

    public void SetBacteriaValues(int id)
    {
        PositiveEnergyForCure = BundleManager.BacteriaReward(id);
        AWS_InfectionTime = BundleManager.BacteriaInfectionTime(id);
    }

    /// <summary>Infects the patient, who then also needs the medicine against the germ.</summary>
    public void InfectByDisease(MedicineDatabaseEntry infection, int diseasesAmount)
    {
        if (!Array.Exists(requiredMedicines, need => need.Key == infection))
        {
            requiredMedicines = [.. requiredMedicines, KeyValuePair.Create(infection, diseasesAmount)];
            UpdateReward();
        }
        SetBacteriaValues(infection.reference.id);
        MedicineBadgeHintsController.Get().AddMedNeededToHeal(infection, diseasesAmount, machineExist: true);
        MedicineBadgeHintsController.Get().AddOnlyNeededMedicine(infection.reference, diseasesAmount, producedIn: null, machineExist: true);
        BacteriaGlobalTime = 0;
        HasBacteria = true;
    }

    /// <summary>Whether the patient can catch a germ from the other patient in the room.</summary>
    public bool CanGetInfection() => !HasBacteria && BacteriaGlobalTime >= 1;

    /// <summary>
    /// Returns how many seconds are left until germs spread from one patient in the room to the other. The result is 0 or less if they have
    /// already spread or can't spread.
    /// </summary>
    /// <param name="infectedBy">The roommate if this patient is the one who will be infected, otherwise null.</param>
    public int GetTimeTillInfection(out HospitalCharacterInfo? infectedBy)
    {
        infectedBy = null;
        if (IsVIP || BacteriaGlobalTime < 1 && !HasBacteria) return 0;
        var now = (long)ServerTime.getTime();
        var roommate = GetRoommate?.Invoke();
        if (BacteriaGlobalTime < 1) return (int)((roommate?.BacteriaGlobalTime ?? 0) + AWS_InfectionTime - now);
        infectedBy = roommate;
        return roommate is null ? 0 : (int)(BacteriaGlobalTime + roommate.AWS_InfectionTime - now);
    }
}
