namespace Wendmoor.Garden;

// "BasePlant(4)/125/2/3/producing" contains the herb, the seconds since it was sown, the number of harvests that are left, the number of herbs
// that are left in the current harvest, and the state.
public sealed partial class PlantationPatch
{
    public string SaveToString()
    {
        var name = "Garden " + PlaceID;
        return SaveText.Join('/',
            GrowingPlant is null ? "null" : Checkers.CheckedMedicine(GrowingPlant, name),
            (long)Checkers.CheckedAmount(TimeFromSeed, 0, float.MaxValue, name + " TimeFromSeed"),
            Checkers.CheckedAmount(RegrowthLeft, RegrowthWhenShovelNeeded, Settings.maxRegrowth, name + " RegrowthLeft"),
            Checkers.CheckedAmount(HarvestLeft, -1, Settings.harvestAmount, name + " HarvestLeft"),
            Checkers.CheckedPatchState(PatchState, GrowingPlant));
    }

    internal void LoadFromString(string text, long secondsAway)
    {
        if (text.Split('/') is not [var plant, var time, var regrowth, var harvest, var state]
            || !SaveText.TryParse(regrowth, out int harvests) || !SaveText.TryParse(harvest, out int herbs)
            || !Enum.TryParse<EPatchState>(state, out var savedState) || !Enum.IsDefined(savedState) || char.IsAsciiDigit(state[0]))
        {
            Log.Warning($"Garden {PlaceID}: cannot read \"{text}\"; the patch is empty.");
            ResetSoil();
            return;
        }
        var herb = plant == "null" ? null : MedicineRef.Parse(plant);
        if (herb?.Entry is not BasePlantInfo) herb = null;
        if (herb is null && savedState >= EPatchState.producing)
        {
            Log.Warning($"Garden {PlaceID} is {savedState} without a plant; the patch is empty.");
            ResetSoil();
            return;
        }
        GrowingPlant = herb;
        RegrowthLeft = harvests;
        HarvestLeft = herbs;
        // If the time can't be read, the plant counts as ripe, so that the player doesn't lose anything.
        timeFromSeed = SaveText.TryParse(time, out long seconds) ? Math.Clamp(seconds, 0, uint.MaxValue) : RipeAge;
        if (savedState is EPatchState.producing or EPatchState.renewing) CatchUp(secondsAway);
        PatchState = savedState;
        if (savedState == EPatchState.waitingForUser) RegisterHerbsInProduction();
    }

    const int RipeAge = 1_000_000;

    /// <summary>Removes the plant and restores the soil completely.</summary>
    internal void ResetSoil(EPatchState state = EPatchState.empty)
    {
        UnregisterHerbsInProduction();
        GrowingPlant = null;
        timeFromSeed = 0;
        HarvestLeft = 0;
        RegrowthLeft = Settings.maxRegrowth;
        isSendingRequest = false;
        PatchState = state;
    }
}
