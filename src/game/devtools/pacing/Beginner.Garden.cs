using Wendmoor.Plantations;

namespace Wendmoor.DevTools.Pacing;

// What the beginner grows.
public sealed partial class Beginner
{
    /// <summary>Of each herb that anybody needs, so many lie ready or grow.</summary>
    const int EnoughHerbs = 9;

    /// <summary>Harvests, sows what patients and machines lack most, and wakes up tired soil.</summary>
    static void TendGarden()
    {
        if (AllFeatures.Of<MedicinalGarden>().Garden is not { IsOpened: true } garden) return;
        var herbs = GameData.Current.Medicines.KnownAt(Player.hospitalLevel).OfType<BasePlantInfo>().ToList();
        foreach (var patch in garden.Open.ToArray())
        {
            // What is ripe can wait, and each harvest tires the soil.
            if (patch is { PatchState: EPatchState.waitingForUser, GrowingPlant: { } ripe } && Player.GetCureCount(ripe) < EnoughHerbs + ingredients.Value.GetValueOrDefault(ripe)
                && Player.CanAddAmountForElixirStorage(FreeInTank + patch.HarvestLeft)) patch.Collect();
            if (patch.IsFieldOnlyToExcavate() && Player.GetCureCount(PlantationPatch.Shovel) > 0) patch.Cultivate();
            else if (patch.CanAskForHelp) patch.HelpAsk();
            if (patch.PatchState != EPatchState.empty) continue;
            // A seed grows again by itself, so only the first of its harvests counts.
            int Coming(BasePlantInfo herb) => Player.GetCureCount(herb.reference) + garden.Open.Where(other => other.HarvestLeft > 0 && herb.reference.Equals(other.GrowingPlant)).Sum(static other => other.HarvestLeft);
            var least = herbs.MinBy(herb => Coming(herb) - ingredients.Value.GetValueOrDefault(herb.reference));
            if (least is not null && Coming(least) < EnoughHerbs + ingredients.Value.GetValueOrDefault(least.reference) && PlantationPatch.PriceOf(least) <= Player.GetCoinAmount()) patch.Seed(least.reference);
        }
    }
}
