namespace Wendmoor.Medicines;

/// <summary>
/// Knows which medicines bed patients still lack, down to the last ingredient, so that a badge can mark them wherever they are made.
/// What is stored or on its way counts, and so does what went into it.
/// </summary>
public sealed class MedicineBadgeHintsController
{
    const string Garden = "Plantation";

    static readonly PerRun<MedicineBadgeHintsController> badgeHints = new(() => new());

    // On their way; needed and makeable; needed, but a maker is missing; needed by the patients themselves.
    readonly MedicineCounts productionMedList = [], medicineNeedToHeal = [], medicineWillBeNeededToHeal = [], neededMedicines = [];

    public static MedicineBadgeHintsController Get() => badgeHints.Value;

    public void Reset()
    {
        foreach (var list in (MedicineCounts[])[productionMedList, medicineNeedToHeal, medicineWillBeNeededToHeal, neededMedicines]) list.Clear();
    }

    // What is on its way --------------------------------------------------------------------------------------------------

    public void AddSingleMedInProduction(MedicineRef med, int amount, ShopRoomInfo? producedIn)
    {
        if (!VisitingController.Visiting) productionMedList.Merge(med, amount, producedIn ?? MakerOf(med.Entry));
    }

    public bool RemoveMedInProduction(MedicineRef newMed) => productionMedList.Take(newMed, 1);

    // What patients need --------------------------------------------------------------------------------------------------

    /// <summary>Enters a medicine with all that goes into it.</summary>
    public void AddMedNeededToHeal(MedicineDatabaseEntry med, int amount, bool machineExist)
    {
        var canBeMade = machineExist && IsMade(med);
        AddSingleMedNeededToHeal(med.reference, amount, MakerOf(med), canBeMade);
        foreach (var part in med.Prerequisities) AddMedNeededToHeal(part.medicine, amount * part.amount, canBeMade);
    }

    public bool RemoveMedicineNeededToHeal(MedicineDatabaseEntry med, int amount, bool machineExist)
    {
        // What was entered before its machine was begun still waits for that.
        var makeable = machineExist ? Math.Min(medicineNeedToHeal.CountOf(med.reference), amount) : 0;
        if (makeable < amount) RemoveMedicineWillBeNeededToHeal(med, amount - makeable);
        if (makeable < 1) return true;
        RemoveSingleMedicineNeededToHeal(med.reference, makeable, machineExist: true);
        foreach (var part in med.Prerequisities) RemoveMedicineNeededToHeal(part.medicine, makeable * part.amount, machineExist: true);
        return true;
    }

    static ShopRoomInfo? MakerOf(MedicineDatabaseEntry med) => GameData.Current.Shop.Find(med.ProducedInTag);

    static bool IsMade(MedicineDatabaseEntry med) => med.ProducedInTag == Garden
        || med.ProducedInTag is { } maker && BaseGameState.BuildedObjects.GetValueOrDefault(maker) > 0;

    public void AddSingleMedNeededToHeal(MedicineRef med, int amount, ShopRoomInfo? producedIn, bool machineExist)
    {
        if (!VisitingController.Visiting) (machineExist ? medicineNeedToHeal : medicineWillBeNeededToHeal).Merge(med, amount, producedIn);
    }

    public bool RemoveSingleMedicineNeededToHeal(MedicineRef med, int amount, bool machineExist) =>
        machineExist ? medicineNeedToHeal.Take(med, amount) : RemoveSingleMedicineWillBeNeededToHeal(med, amount);

    public void AddOnlyNeededMedicine(MedicineRef med, int amount, ShopRoomInfo? producedIn, bool machineExist)
    {
        if (!VisitingController.Visiting) neededMedicines.Merge(med, amount, producedIn);
    }

    public bool RemoveOnlyNeededMedicine(MedicineRef med, int amount) => neededMedicines.Take(med, amount);

    public bool RemoveMedicineWillBeNeededToHeal(MedicineDatabaseEntry med, int amount)
    {
        var wasThere = RemoveSingleMedicineWillBeNeededToHeal(med.reference, amount);
        foreach (var part in med.Prerequisities) RemoveMedicineWillBeNeededToHeal(part.medicine, amount * part.amount);
        return wasThere;
    }

    public bool RemoveSingleMedicineWillBeNeededToHeal(MedicineRef med, int amount) =>
        !VisitingController.Visiting && medicineWillBeNeededToHeal.Take(med, amount);

    /// <summary>A new machine stands: what only it could make is sorted anew, with all that goes into it.</summary>
    public void UpdateMedicineWillBeNeededToHealWithMachine(ShopRoomInfo machine)
    {
        foreach (var waiting in medicineWillBeNeededToHeal.Where(entry => entry.producedIn == machine).ToArray())
        {
            // One that went into another of these has gone with it.
            if (waiting.count < 1 || !medicineWillBeNeededToHeal.Contains(waiting)) continue;
            var (medicine, count) = (waiting.GetMedicineRef().Entry, waiting.count);
            AddMedNeededToHeal(medicine, count, machineExist: true);
            RemoveMedicineWillBeNeededToHeal(medicine, count);
        }
    }

    // Answers -------------------------------------------------------------------------------------------------------------

    public List<MedicineRef> GetMedicineNeedToHeal() => [.. medicineNeedToHeal.Select(static entry => entry.GetMedicineRef())];
    public List<MedicineBadgeHintInfo> GetNeededMedicines() => neededMedicines;

    /// <summary>How many are still missing; a badge shows from 1 on.</summary>
    public int GetMedicineNeededToHealCount(MedicineRef type) =>
        medicineNeedToHeal.CountOf(type) is > 0 and var needed ? needed - InProduction(type) - InStorage(type) : 0;

    public int GetMedicineNeededToHealCountFromNeededMedicines(MedicineRef type) =>
        neededMedicines.CountOf(type) is > 0 and var needed ? needed - InProduction(type) - Game.Instance.gameState().GetCureCount(type) : 0;

    int InProduction(MedicineRef type) => productionMedList.Sum(entry => Covered(entry.GetMedicineRef(), entry.count, type));

    int InStorage(MedicineRef type) => BaseGameState.Running!.EnumerateResourcesMedRef().Sum(held => Covered(held.Key, held.Value, type));

    /// <summary>How many units of one medicine are spared by having an amount of another that is made with it.</summary>
    int Covered(MedicineRef had, int amount, MedicineRef type)
    {
        var useful = Math.Min(medicineNeedToHeal.CountOf(had), amount);
        return useful <= 0 ? 0 : had == type ? useful : Math.Max(useful * UnitsWithin(had, type), 0);
    }

    /// <summary>Every badge asks this again and again, so it makes no garbage.</summary>
    int UnitsWithin(MedicineRef whole, MedicineRef type)
    {
        var (parts, units) = (whole.Entry.Prerequisities, 0);
        for (var i = 0; i < parts.Count; i++) units += Covered(parts[i].medicine.reference, parts[i].amount, type);
        return units;
    }
}
