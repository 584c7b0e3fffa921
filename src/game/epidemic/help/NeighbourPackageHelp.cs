using System.Globalization;

namespace Wendmoor.Epidemic;

/// <summary>Simulates the outbreaks of neighbours. They sometimes ask for help with a box, and they pack boxes for the player.</summary>
sealed class NeighbourPackageHelp() : NeighbourHelp<PackageHelpRequest>(HelpKind.Box)
{
    const int SecondsPerDay = 86400;

    protected override int MinLevel => ExternalRoomInfo.Of(ExternalRoomType.Epidemy).UnlockLvl;

    static IReadOnlyList<string> GetFirstBoxIDs(int boxCount) =>
        [.. Enumerable.Range(0, boxCount).Select(static box => box.ToString(CultureInfo.InvariantCulture))];

    protected override IReadOnlyList<string> GetHelpPlaces(Neighbour neighbour) => GetFirstBoxIDs(EpidemyPackageGenerator.GetNumberOfPackages(neighbour.Level));

    /// <summary>Returns the first third of the neighbour's boxes, which always need a basic elixir.</summary>
    protected override IReadOnlyList<string> GetPlacesNeedingMedicine(Neighbour neighbour, string medicineType) =>
        GetFirstBoxIDs(EpidemyPackageGenerator.GetNumberOfPackages(neighbour.Level) / EpidemyPackageGenerator.NumberOfDifferentMedicinesInEpidemy);

    protected override bool CanHelp(Neighbour neighbour, PackageHelpRequest request) => VisitingController.Visiting
        || AllFeatures.Get<EpidemicCentre>().Building?.Epidemy.Packages.Find(box => box.BoxID == request.BoxID) is not { Medicine: { } medicine }
        || medicine.minimumLevel <= neighbour.Level;

    protected override void SetHelpRequested(PublicSaveModel publicSave, bool isAsking) => publicSave.EpidemyHelp = isAsking;

    /// <summary>
    /// If a neighbour's hospital has reached the required level, adds an epidemic centre to it, because the records of neighbours don't contain
    /// one. There is an outbreak if the neighbour is asking for help with a box. Otherwise, the centre is waiting for the next outbreak.
    /// </summary>
    public override async Task AddMissingDetails(string neighbourID, Save hospital)
    {
        if (hospital.Level < MinLevel) return;
        var requestedBoxes = (await HelpRequestConnector<PackageHelpRequest>.GetRequests(neighbourID)).Where(static row => !row.helped)
            .Select(static row => row.BoxID)
            .ToHashSet();
        var random = CreateDailyRandom(neighbourID, hospital);
        var generator = new EpidemyPackageGenerator(random);
        // Only choose medicines that are unlocked at the player's level, so that the player is able to help.
        var player = CognitoEntry.SaveID is { } playerID ? await PublicSaveConnector.LoadAsync(playerID) : null;
        var level = Math.Clamp(player?.Level ?? hospital.Level, MinLevel, hospital.Level);
        MedicineDatabaseEntry[] medicines =
            [generator.PickMedicineOfType(MedicineType.BaseElixir, level), .. generator.GetAllMedicineTypeInPackages(level).Take(2)];
        hospital.EpidemyData =
        [
            "Enabled", "0", bool.TrueString, (requestedBoxes.Count > 0).ToString(), SaveText.Join(' ', SecondsPerDay / 2 + random.Below(SecondsPerDay / 4)),
            SaveText.Join('!', [.. medicines.Select(AllMedicines.GetMedicineIndex).Cast<object>(), hospital.Level]),
        ];
        if (requestedBoxes.Count == 0) return;
        hospital.EpidemyData.Add("0");
        foreach (var box in generator.GetPackagesForGivenMedicineType(hospital.Level, medicines))
        {
            box.IsHelpRequested = requestedBoxes.Contains(box.BoxID);
            if (!box.IsHelpRequested && random.NextBool(0.6f)) box.MarkAsPacked();
            hospital.EpidemyData.Add(box.SaveToString());
        }
    }
}
