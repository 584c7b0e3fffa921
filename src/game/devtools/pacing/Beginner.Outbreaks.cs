using Wendmoor.Epidemic;

namespace Wendmoor.DevTools.Pacing;

// This part packs medicines for places in need.
public sealed partial class Beginner
{
    /// <summary>
    /// How many of each medicine are kept for the boxes of an outbreak. They have to be ready in time, because an outbreak doesn't wait. The
    /// medicines for the next outbreak are known a day in advance.
    /// </summary>
    static readonly PerRun<Dictionary<MedicineRef, int>> forBoxes = new(static () => []);

    /// <summary>The elixirs to brew first, because boxes need them or because they are ingredients of medicines for boxes.</summary>
    static readonly PerRun<Dictionary<MedicineRef, int>> elixirsForBoxes = new(static () => []);

    static int Spare(MedicineRef medicine) => Player.GetCureCount(medicine) - forBoxes.Value.GetValueOrDefault(medicine);

    /// <summary>Packs what is in stock, and asks friends for help with the most valuable boxes that are left.</summary>
    static void PackBoxes()
    {
        var centre = AllFeatures.Of<EpidemicCentre>();
        forBoxes.Value.Clear();
        Renovate(centre.House);
        if (centre.House is not { IsOpened: true, Epidemy: var epidemy }) return;
        foreach (var box in epidemy.Packages.Where(static box => !box.IsPackageFinished).OrderByDescending(static box => box.CoinsReward).ToArray())
            if (PackageGoods.Stock(box.Medicine!) >= box.Amount) epidemy.PutMedicineIntoBox(box);
        var open = epidemy.Outbreak ? epidemy.Packages.Where(static box => !box.IsPackageFinished)
            : new EpidemyPackageGenerator(new Chance(0)).GetPackagesForGivenMedicineType(epidemy.LevelWhileGeneratingMedicines, [.. epidemy.ComingMedicines]);
        foreach (var alike in open.GroupBy(static box => box.Medicine!))
            if (alike.Key.reference.type != MedicineType.Fake) forBoxes.Value[alike.Key.reference] = alike.Sum(static box => box.Amount);
        foreach (var box in epidemy.Packages.OrderByDescending(static box => box.CoinsReward)) centre.Help.AskForHelpWithCollectingMedicine(box);
        epidemy.ForceEpidemyEnd();
    }

    /// <summary>Orders the medicines that are missing for boxes, before the needs of patients in bed are known.</summary>
    static void ProvideForBoxes()
    {
        // If a medicine is also an ingredient for other boxes, it's made for both. The total is known only when the other boxes have been looked at.
        foreach (var (medicine, amount) in forBoxes.Value.OrderBy(static box => forBoxes.Value.Keys.Any(other => IsPartOf(box.Key, other))).ToArray())
        {
            var all = amount + ingredients.Value.GetValueOrDefault(medicine);
            if (medicine.Entry is BaseElixirInfo or BasePlantInfo) ingredients.Value[medicine] = all; else Provide(medicine.Entry, all);
        }
        elixirsForBoxes.Value.Clear();
        foreach (var (elixir, amount) in ingredients.Value)
            if (elixir.Entry is BaseElixirInfo) elixirsForBoxes.Value[elixir] = amount;
    }

    static bool IsPartOf(MedicineRef medicine, MedicineRef other) => other.Entry.Prerequisities.Any(part => medicine.Equals(part.medicine));
}
