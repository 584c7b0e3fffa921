using System.Globalization;

namespace Wendmoor.Garden;

/// <summary>Simulates neighbours who ask for help with exhausted soil, and who help the player.</summary>
sealed class NeighbourGardenHelp() : NeighbourHelp<HelpRequest>(HelpKind.Garden)
{
    static GardenSettings Settings => GardenSettings.Current;

    protected override int MinLevel => Settings.unlockLevels[0];

    protected override IReadOnlyList<string> GetHelpPlaces(Neighbour neighbour) =>
        [.. from row in Enumerable.Range(0, Settings.CountOpenRows(neighbour.Level))
            from column in Enumerable.Range(0, Settings.rowWidth)
            select new Vector2i(column, row).ToString()];

    protected override void SetHelpRequested(PublicSaveModel publicSave, bool isAskingForHelp) => publicSave.PlantationHelp = isAskingForHelp;

    /// <summary>
    /// Fills the garden of a neighbour's hospital with plants, because the neighbours' saves don't contain any. Each row has one kind of plant.
    /// Patches for which the neighbour is asking for help are exhausted.
    /// </summary>
    public override async Task AddMissingDetails(string neighbourID, Save hospital)
    {
        if (hospital.Level < MinLevel) return;
        var requestedPlaces = (await PlantationManager.GetUserRequests(neighbourID)).Where(static row => !row.helped).Select(static row => row.PlaceID)
            .ToHashSet();
        var herbs = GameData.Current.Medicines.cures[(int)MedicineType.BasePlant].medicines.Where(herb => herb.minimumLevel <= hospital.Level).ToArray();
        var random = CreateDailyRandom(neighbourID, hospital);
        hospital.Plantation = [.. Enumerable.Range(0, Settings.CountOpenRows(hospital.Level)).Select(row =>
        {
            var herb = random.Pick(herbs);
            return string.Join(';', Enumerable.Range(0, Settings.rowWidth).Select(column =>
            {
                var age = (int)(random.NextFloat() * 1.5f * herb.productionTime);
                return requestedPlaces.Contains(new Vector2i(column, row).ToString()) ? $"{herb.reference}/0/0/0/{EPatchState.waitingForHelp}"
                    : string.Create(CultureInfo.InvariantCulture, $"{herb.reference}/{age}/2/{Settings.harvestAmount}/{EPatchState.producing}");
            }));
        })];
    }
}
