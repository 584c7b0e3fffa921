using Wendmoor.Clinics;
using Wendmoor.Donations;
using Wendmoor.Lab;
using Wendmoor.Wards;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player looks after the patients in bed, and runs the machines that make what they need.
public sealed partial class SimulatedPlayer
{
    const double MaxWaitSeconds = 2 * 86400;

    const int MixedElixirsPerDoctor = 4;

    /// <summary>
    /// The amounts of ingredients that will soon be needed, for example for patients in bed. The simulated player doesn't give the last few units
    /// of these to doctors.
    /// </summary>
    static readonly PerRun<Dictionary<MedicineRef, int>> neededIngredients = new(static () => []);

    /// <summary>Whether the player is saving coins for a machine or room.</summary>
    static readonly PerRun<bool[]> isSavingCoins = new(static () => [false]);

    /// <summary>Cures the patients in bed if possible, and has medicines made for the others. Discharges patients who have waited for too long.</summary>
    static void TreatBedPatients()
    {
        EnlargeStores();
        neededIngredients.Value.Clear();
        isSavingCoins.Value[0] = false;
        foreach (var machine in PlacedObjects.OfType<MedicineProductionMachine>().ToArray())
            for (var left = machine.Collectables.Count; left > 0; left--) machine.CollectCollectable();
        ProduceForBoxes();
        var neededMedicines = new Dictionary<MedicineDatabaseEntry, int>();
        foreach (var bed in Map.hospitalBedController.Beds.ToArray())
        {
            if (bed.Info is not { } patient) continue;
            patient.WasPatientCardSeen = true;
            if (bed.Cure()) continue;
            if (bed.ExaminationQueue is { } queue && !bed.SetPatientToDiagnose() && queue.Room is null) BuildOrSaveCoins(Map.GetPrefabInfo(queue.Kind.Tag));
            if (ServerTime.getMilliSecTime() - patient.ID > MaxWaitSeconds * 1000)
            {
                bed.Discharge();
                continue;
            }
            if (AllFeatures.Get<TreatmentHelpFeature>().Requester is { AvailableRequests: > 0 } friends) friends.RequestHelp(patient);
            foreach (var (medicine, amount) in patient.requiredMedicines) neededMedicines[medicine] = neededMedicines.GetValueOrDefault(medicine) + amount;
        }
        foreach (var room in PlacedObjects.OfType<DoctorRoom>())
            if (room.Kind.cure.Entry is not BaseElixirInfo and var mixture) neededMedicines[mixture] =
                neededMedicines.GetValueOrDefault(mixture) + MixedElixirsPerDoctor;
        foreach (var (medicine, amount) in neededMedicines) EnsureStock(medicine, amount);
    }

    /// <summary>Uses tools to enlarge the storage and the tank, because unused tools would fill up the storage.</summary>
    static void EnlargeStores()
    {
        foreach (var (store, firstTool) in ((IElixirStorage?, int)[])[(Player.ElixirStore, 0), (Player.ElixirTank, 4)])
        {
            var tools = Enumerable.Range(firstTool, 3).Select(static tool => new MedicineRef(MedicineType.Special, tool)).ToArray();
            if (store is not ElixirContainer { actualLvl: var level } container
                || !Array.TrueForAll(tools, tool => Player.GetCureCount(tool) >= level)) continue;
            foreach (var tool in tools) Player.GetCure(tool, level, EconomySource.StorageUpgrade);
            container.Upgrade(byLevel: 1);
        }
    }

    /// <summary>
    /// Tries to build an unlocked room or machine if the hospital doesn't have one of this type yet. If the player can't afford it, begins to
    /// save for it.
    /// </summary>
    static void BuildOrSaveCoins(Rotations? type)
    {
        if (type is not { infos: ShopRoomInfo { ComingSoonTextKey: null } room } || Map.FindRotatableObjectExist(room.Tag)
            || room.unlockLVL > Player.hospitalLevel)
            return;
        if (room.GetPriceInCoins(owned: 0) <= Player.GetCoinAmount()) TryBuild(type); else isSavingCoins.Value[0] = true;
    }

    static void EnsureStock(MedicineDatabaseEntry medicine, int amount)
    {
        if (medicine is BaseElixirInfo or BasePlantInfo)
        {
            neededIngredients.Value.TryAdd(medicine.reference, amount);
            return;
        }
        if (PlacedObjects.OfType<VitaminMaker>().FirstOrDefault() is { } vitaminMaker
            && vitaminMaker.vitaminModels.FirstOrDefault(model => model.med == medicine.reference) is { } vitamins)
        {
            while (vitaminMaker.state == RotatableObject.State.working && vitamins is { IsUnlocked: true, ReadyCount: > 0 }
                && Player.GetCureCount(vitamins.med) < amount && Player.GetTankSorageLeftCapacity() > MinFreeTankSpace)
                vitamins.Collect();
            return;
        }
        var machines = PlacedObjects.OfType<MedicineProductionMachine>().Where(machine => machine.Tag == medicine.ProducedInTag).ToList();
        if (machines.Count == 0)
        {
            if (medicine.ProducedInTag is { } tag) BuildOrSaveCoins(Map.GetPrefabInfo(tag));
            return;
        }
        var missingAmount = amount - Player.GetCureCount(medicine.reference) - machines.Sum(machine =>
            machine.GetMedicineCountInQueue(medicine.reference) + machine.Collectables.Count(collectable => medicine.reference.Equals(collectable.medicine)));
        foreach (var part in medicine.Prerequisities)
            if (missingAmount > 0) neededIngredients.Value[part.medicine.reference] =
                neededIngredients.Value.GetValueOrDefault(part.medicine.reference) + part.amount * missingAmount;
        foreach (var part in medicine.Prerequisities)
            if (missingAmount > 0 && Player.GetCureCount(part.medicine.reference) < part.amount) EnsureStock(part.medicine, part.amount);
        for (; missingAmount > 0 && medicine.Prerequisities.All(static part => GetSpareAmount(part.medicine.reference) >= part.amount); missingAmount--)
        {
            if (machines.Find(static machine => machine.state == RotatableObject.State.working
                && machine.HasFreeSlotsForProduction()) is not { } freeMachine) return;
            freeMachine.AddMedicineToQueue(medicine.reference);
        }
    }
}
