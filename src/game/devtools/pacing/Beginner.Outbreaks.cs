using Wendmoor.Epidemics;

namespace Wendmoor.DevTools.Pacing;

// What the beginner packs for places in need.
public sealed partial class Beginner
{
    /// <summary>Packs what can be spared, has the rest made, and asks friends for the dearest boxes that are left.</summary>
    static void PackBoxes()
    {
        var centre = AllFeatures.Of<EpidemicCentre>();
        Renovate(centre.House);
        if (centre.House is not { IsOpened: true, Epidemy: { Outbreak: true } epidemy }) return;
        foreach (var box in epidemy.Packages.Where(static box => !box.IsPackageFinished).OrderByDescending(static box => box.CoinsReward).ToArray())
            if (PackageGoods.Stock(box.Medicine!) >= box.Amount) epidemy.PutMedicineIntoBox(box);
        foreach (var alike in epidemy.Packages.Where(static box => !box.IsPackageFinished).GroupBy(static box => box.Medicine!))
            if (alike.Key.reference.type != MedicineType.Fake) Provide(alike.Key, alike.Sum(static box => box.Amount) + KeptForBeds);
        foreach (var box in epidemy.Packages.OrderByDescending(static box => box.CoinsReward)) centre.Help.AskForHelpWithCollectingMedicine(box);
        epidemy.ForceEpidemyEnd();
    }
}
