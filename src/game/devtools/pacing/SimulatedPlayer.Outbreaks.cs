using Wendmoor.Epidemic;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player packs medicines for places in need.
public sealed partial class SimulatedPlayer
{
    /// <summary>
    /// How many units of each medicine to keep for the current or next outbreak. The game announces in advance which medicines the next one
    /// needs.
    /// </summary>
    static readonly PerRun<Dictionary<MedicineRef, int>> neededForBoxes = new(static () => []);

    /// <summary>The elixirs to brew first, with their amounts, because they are needed for the boxes of an outbreak.</summary>
    static readonly PerRun<Dictionary<MedicineRef, int>> elixirsForBoxes = new(static () => []);

    static int GetSpareAmount(MedicineRef medicine) => Player.GetCureCount(medicine) - neededForBoxes.Value.GetValueOrDefault(medicine);

    /// <summary>Packs boxes for which there is enough in stock, and asks friends for help with the most valuable of the others.</summary>
    static void PackBoxes()
    {
        var centre = AllFeatures.Get<EpidemicCentre>();
        neededForBoxes.Value.Clear();
        Renovate(centre.Building);
        if (centre.Building is not { IsOpened: true, Epidemy: var epidemy }) return;
        foreach (var box in epidemy.Packages.Where(static box => !box.IsPackageFinished).OrderByDescending(static box => box.CoinsReward).ToArray())
            if (PackagePayments.GetStock(box.Medicine!) >= box.Amount) epidemy.PutMedicineIntoBox(box);
        var openBoxes = epidemy.Outbreak ? epidemy.Packages.Where(static box => !box.IsPackageFinished)
            : new EpidemyPackageGenerator(new RandomGenerator(seed: 0))
            .GetPackagesForGivenMedicineType(epidemy.LevelWhileGeneratingMedicines, [.. epidemy.ComingMedicines]);
        foreach (var group in openBoxes.GroupBy(static box => box.Medicine!))
            if (group.Key.reference.type != MedicineType.Fake) neededForBoxes.Value[group.Key.reference] = group.Sum(static box => box.Amount);
        foreach (var box in epidemy.Packages.OrderByDescending(static box => box.CoinsReward)) centre.PackageHelp.AskForHelpWithCollectingMedicine(box);
        epidemy.ForceEpidemyEnd();
    }

    /// <summary>
    /// Starts to make the medicines that are missing for the boxes. Must be called before anything for the patients in bed is added to
    /// <c>neededIngredients</c>, because all elixirs in it count as needed for the boxes.
    /// </summary>
    static void ProduceForBoxes()
    {
        // Medicines that are ingredients of others come last. By then, it is known how many units the others need.
        foreach (var (medicine, amount) in neededForBoxes.Value.OrderBy(static need => neededForBoxes.Value.Keys.Any(other => IsPartOf(need.Key, other)))
            .ToArray())
        {
            var totalAmount = amount + neededIngredients.Value.GetValueOrDefault(medicine);
            if (medicine.Entry is BaseElixirInfo or BasePlantInfo) neededIngredients.Value[medicine] =
                totalAmount;
            else EnsureStock(medicine.Entry, totalAmount);
        }
        elixirsForBoxes.Value.Clear();
        foreach (var (elixir, amount) in neededIngredients.Value)
            if (elixir.Entry is BaseElixirInfo) elixirsForBoxes.Value[elixir] = amount;
    }

    static bool IsPartOf(MedicineRef medicine, MedicineRef other) => other.Entry.Prerequisities.Any(part => medicine.Equals(part.medicine));
}
