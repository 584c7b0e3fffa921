using Wendmoor.Garden;

namespace Wendmoor.DevTools.Pacing;

// This part of the simulated player tends the garden.
public sealed partial class SimulatedPlayer
{
    /// <summary>How many of each herb to keep ready, in addition to those that are currently needed.</summary>
    const int EnoughHerbs = 9;

    /// <summary>Harvests and sows the herbs that are needed, and restores exhausted soil.</summary>
    static void TendGarden()
    {
        if (AllFeatures.Get<MedicinalGarden>().Garden is not { IsOpened: true } garden) return;
        var herbs = GameData.Current.Medicines.GetUnlocked(Player.hospitalLevel).OfType<BasePlantInfo>().ToList();
        foreach (var patch in garden.OpenPatches.ToArray())
        {
            // Herbs are only harvested if they are needed, because ripe plants can wait and each harvest wears out the soil.
            if (patch is { PatchState: EPatchState.waitingForUser, GrowingPlant: { } ripe } && Player.GetCureCount(ripe) < Enough(ripe)
                && Player.CanAddAmountForElixirStorage(FreeInTank + patch.HarvestLeft)) patch.Collect();
            if (patch.IsFieldOnlyToExcavate() && Player.GetCureCount(PlantationPatch.Shovel) > 0) patch.Cultivate();
            else if (patch.CanAskForHelp) patch.HelpAsk();
            if (patch.PatchState == EPatchState.empty && herbs.MinBy(herb => Coming(herb.reference) - Enough(herb.reference)) is { } least
                && Coming(least.reference) < Enough(least.reference)
                && PlantationPatch.GetSeedPrice(least) <= Player.GetCoinAmount()) patch.Seed(least.reference);
        }

        static int Enough(MedicineRef herb) => EnoughHerbs + ingredients.Value.GetValueOrDefault(herb);
        int Coming(MedicineRef herb) =>
            Player.GetCureCount(herb) + garden.OpenPatches.Where(patch => herb.Equals(patch.GrowingPlant)).Sum(static patch => patch.HarvestLeft);
    }
}
