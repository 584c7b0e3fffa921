namespace Wendmoor.Medicines;

/// <summary>
/// Keeps track of which medicines patients in bed still need, including all ingredients, so that badges can mark them wherever they are made.
/// Medicines in stock or in production are subtracted, together with the ingredients that went into them.
/// </summary>
public sealed class MedicineBadgeHintsController
{
    const string GardenTag = "Plantation";

    static readonly PerRun<MedicineBadgeHintsController> badgeHints = new(() => new());

    // productionMedList contains medicines that are in production or haven't been collected yet. medicineNeedToHeal contains needed medicines and
    // ingredients that can be made. medicineWillBeNeededToHeal contains those for which a machine is missing, and their ingredients.
    // neededMedicines only contains what the patients themselves need, without ingredients.
    readonly MedicineCounts productionMedList = [], medicineNeedToHeal = [], medicineWillBeNeededToHeal = [], neededMedicines = [];

    public static MedicineBadgeHintsController Get() => badgeHints.Value;

    public void Reset()
    {
        foreach (var list in (MedicineCounts[])[productionMedList, medicineNeedToHeal, medicineWillBeNeededToHeal, neededMedicines]) list.Clear();
    }

    // Production ----------------------------------------------------------------------------------------------------------

    public void AddSingleMedInProduction(MedicineRef med, int amount, ShopRoomInfo? producedIn = null)
    {
        if (!VisitingController.Visiting) productionMedList.AddAmount(med, amount, producedIn ?? GetMaker(med.Entry));
    }

    public bool RemoveMedInProduction(MedicineRef newMed) => productionMedList.RemoveAmount(newMed, 1);

    // What patients need --------------------------------------------------------------------------------------------------

    /// <summary>Adds a medicine and all its ingredients to those that are needed.</summary>
    public void AddMedNeededToHeal(MedicineDatabaseEntry med, int amount, bool machineExist)
    {
        var canBeMade = machineExist && HasMaker(med);
        AddSingleMedNeededToHeal(med.reference, amount, GetMaker(med), canBeMade);
        foreach (var ingredient in med.Prerequisities) AddMedNeededToHeal(ingredient.medicine, amount * ingredient.amount, canBeMade);
    }

    public bool RemoveMedicineNeededToHeal(MedicineDatabaseEntry med, int amount, bool machineExist)
    {
        // If the machine hadn't been built when the medicine was added, some units may still be in the list of medicines that can't be made.
        var makeable = machineExist ? Math.Min(medicineNeedToHeal.GetCount(med.reference), amount) : 0;
        if (makeable < amount) RemoveMedicineWillBeNeededToHeal(med, amount - makeable);
        if (makeable < 1) return true;
        RemoveSingleMedicineNeededToHeal(med.reference, makeable, machineExist: true);
        foreach (var ingredient in med.Prerequisities) RemoveMedicineNeededToHeal(ingredient.medicine, makeable * ingredient.amount, machineExist: true);
        return true;
    }

    static ShopRoomInfo? GetMaker(MedicineDatabaseEntry med) => GameData.Current.ObjectInfos.Find(med.ProducedInTag);

    static bool HasMaker(MedicineDatabaseEntry med) => med.ProducedInTag == GardenTag
        || med.ProducedInTag is { } maker && BaseGameState.BuildedObjects.GetValueOrDefault(maker) > 0;

    public void AddSingleMedNeededToHeal(MedicineRef med, int amount, ShopRoomInfo? producedIn, bool machineExist)
    {
        if (!VisitingController.Visiting) (machineExist ? medicineNeedToHeal : medicineWillBeNeededToHeal).AddAmount(med, amount, producedIn);
    }

    public bool RemoveSingleMedicineNeededToHeal(MedicineRef med, int amount, bool machineExist) =>
        machineExist ? medicineNeedToHeal.RemoveAmount(med, amount) : RemoveSingleMedicineWillBeNeededToHeal(med, amount);

    public void AddOnlyNeededMedicine(MedicineRef med, int amount, ShopRoomInfo? producedIn, bool machineExist)
    {
        if (!VisitingController.Visiting) neededMedicines.AddAmount(med, amount, producedIn);
    }

    public bool RemoveOnlyNeededMedicine(MedicineRef med, int amount) => neededMedicines.RemoveAmount(med, amount);

    public bool RemoveMedicineWillBeNeededToHeal(MedicineDatabaseEntry med, int amount)
    {
        var wasNeeded = RemoveSingleMedicineWillBeNeededToHeal(med.reference, amount);
        foreach (var ingredient in med.Prerequisities) RemoveMedicineWillBeNeededToHeal(ingredient.medicine, amount * ingredient.amount);
        return wasNeeded;
    }

    public bool RemoveSingleMedicineWillBeNeededToHeal(MedicineRef med, int amount) =>
        !VisitingController.Visiting && medicineWillBeNeededToHeal.RemoveAmount(med, amount);

    /// <summary>
    /// Called when the player has unwrapped a new machine. Moves the medicines that can now be made, including ingredients, from
    /// <c>medicineWillBeNeededToHeal</c> to <c>medicineNeedToHeal</c>.
    /// </summary>
    public void UpdateMedicineWillBeNeededToHealWithMachine(ShopRoomInfo machine)
    {
        foreach (var waiting in medicineWillBeNeededToHeal.Where(entry => entry.producedIn == machine).ToArray())
        {
            // This medicine may already have been moved together with an earlier one of which it is an ingredient.
            if (waiting.count < 1 || !medicineWillBeNeededToHeal.Contains(waiting)) continue;
            var medicine = waiting.GetMedicineRef().Entry;
            var count = waiting.count;
            AddMedNeededToHeal(medicine, count, machineExist: true);
            RemoveMedicineWillBeNeededToHeal(medicine, count);
        }
    }

    // Queries -------------------------------------------------------------------------------------------------------------

    public List<MedicineRef> GetMedicineNeedToHeal() => [.. medicineNeedToHeal.Select(static entry => entry.GetMedicineRef())];
    public List<MedicineBadgeHintInfo> GetNeededMedicines() => neededMedicines;

    /// <summary>
    /// Returns how many units of a medicine are still missing; 0 or less if there are enough. A badge is shown if at least one is missing.
    /// </summary>
    public int GetMedicineNeededToHealCount(MedicineRef type) =>
        medicineNeedToHeal.GetCount(type) is > 0 and var needed ? needed - CountInProduction(type) - CountInStorage(type) : 0;

    public int GetMedicineNeededToHealCountFromNeededMedicines(MedicineRef type) =>
        neededMedicines.GetCount(type) is > 0 and var needed ? needed - CountInProduction(type) - Game.Instance.gameState().GetCureCount(type) : 0;

    int CountInProduction(MedicineRef type) => productionMedList.Sum(entry => GetCoveredAmount(entry.GetMedicineRef(), entry.count, type));

    int CountInStorage(MedicineRef type) => BaseGameState.Current!.EnumerateResourcesMedRef().Sum(item => GetCoveredAmount(item.Key, item.Value, type));

    /// <summary>
    /// Returns by how many units this amount of <paramref name="supply"/> reduces the need for <paramref name="type"/>. The supply may be the
    /// same medicine, or one that contains it as an ingredient.
    /// </summary>
    int GetCoveredAmount(MedicineRef supply, int amount, MedicineRef type)
    {
        var useful = Math.Min(medicineNeedToHeal.GetCount(supply), amount);
        return useful <= 0 ? 0 : supply == type ? useful : Math.Max(useful * CountAsIngredient(supply, type), 0);
    }

    /// <summary>
    /// Returns how many needed units of <paramref name="type"/> one unit of a medicine contains. Badges call this very often, so it doesn't
    /// allocate memory.
    /// </summary>
    int CountAsIngredient(MedicineRef medicine, MedicineRef type)
    {
        var parts = medicine.Entry.Prerequisities;
        var units = 0;
        for (var i = 0; i < parts.Count; i++) units += GetCoveredAmount(parts[i].medicine.reference, parts[i].amount, type);
        return units;
    }
}
