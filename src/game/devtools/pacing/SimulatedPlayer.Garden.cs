using Wendmoor.Garden;

namespace Wendmoor.DevTools.Pacing;

public sealed partial class SimulatedPlayer
{
    /// <summary>How many of each herb to keep ready, in addition to those that are currently needed.</summary>
    const int HerbReserve = 9;

    /// <summary>Harvests and sows the herbs that are needed, and restores exhausted soil.</summary>
    static void TendGarden()
    {
        if (AllFeatures.Get<MedicinalGarden>().Garden is not { IsOpened: true } garden) return;
        var herbs = GameData.Current.Medicines.GetUnlocked(Player.hospitalLevel).OfType<BasePlantInfo>().ToList();
        foreach (var patch in garden.OpenPatches.ToArray())
        {
            // Herbs are only harvested if they are needed, because ripe plants can wait and each harvest wears out the soil.
            if (patch is { PatchState: EPatchState.waitingForUser, GrowingPlant: { } ripe } && Player.GetCureCount(ripe) < GetTargetAmount(ripe)
                && Player.CanAddAmountForElixirStorage(MinFreeTankSpace + patch.HarvestLeft)) patch.Collect();
            if (patch.IsFieldOnlyToExcavate() && Player.GetCureCount(PlantationPatch.Shovel) > 0) patch.Cultivate();
            else if (patch.CanAskForHelp) patch.HelpAsk();
            if (patch.PatchState == EPatchState.empty
                && herbs.MinBy(herb => GetExpectedAmount(herb.reference) - GetTargetAmount(herb.reference)) is { } scarcestHerb
                && GetExpectedAmount(scarcestHerb.reference) < GetTargetAmount(scarcestHerb.reference)
                && PlantationPatch.GetSeedPrice(scarcestHerb) <= Player.GetCoinAmount()) patch.Seed(scarcestHerb.reference);
        }

        static int GetTargetAmount(MedicineRef herb) => HerbReserve + neededIngredients.Value.GetValueOrDefault(herb);
        int GetExpectedAmount(MedicineRef herb) =>
            Player.GetCureCount(herb) + garden.OpenPatches.Where(patch => herb.Equals(patch.GrowingPlant)).Sum(static patch => patch.HarvestLeft);
    }
}
