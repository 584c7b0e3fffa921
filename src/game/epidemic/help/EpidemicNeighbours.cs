using System.Globalization;

namespace Wendmoor.Epidemic;

/// <summary>Simulates the outbreaks of neighbours. They sometimes ask for help with a box, and they pack boxes for the player.</summary>
sealed class EpidemicNeighbours() : Helping<PackageHelpRequest>(PleaKind.Box)
{
    const int Day = 86400;

    protected override int Level => ExternalRoomInfo.Of(ExternalRoomType.Epidemy).UnlockLvl;

    static IReadOnlyList<string> First(int boxes) => [.. Enumerable.Range(0, boxes).Select(static box => box.ToString(CultureInfo.InvariantCulture))];

    protected override IReadOnlyList<string> Places(Neighbour who) => First(EpidemyPackageGenerator.GetNumberOfPackages(who.Level));

    /// <summary>Returns the boxes that need a basic elixir. These are always the first boxes.</summary>
    protected override IReadOnlyList<string> PlacesWanting(Neighbour who, string what) =>
        First(EpidemyPackageGenerator.GetNumberOfPackages(who.Level) / EpidemyPackageGenerator.NumberOfDifferentMedicinesInEpidemy);

    protected override bool CanHelp(Neighbour who, PackageHelpRequest plea) => VisitingController.Visiting
        || AllFeatures.Of<EpidemicCentre>().House?.Epidemy.Packages.Find(box => box.Place == plea.BoxID) is not { Medicine: { } wanted }
        || wanted.minimumLevel <= who.Level;

    protected override void Mark(PublicSaveModel card, bool asks) => card.EpidemyHelp = asks;

    /// <summary>
    /// Adds an epidemic centre to a neighbour's hospital, because the records of neighbours don't contain one. There is an outbreak if the
    /// neighbour is asking for help with a box. Otherwise, the centre is waiting for the next outbreak.
    /// </summary>
    public override async Task Furnish(string neighbourID, Save hospital)
    {
        if (hospital.Level < Level) return;
        var asked = (await Pleas<PackageHelpRequest>.Of(neighbourID)).Where(static row => !row.helped).Select(static row => row.BoxID).ToHashSet();
        var dice = DiceOfDay(neighbourID, hospital);
        var generator = new EpidemyPackageGenerator(dice);
        // Limits the medicines to those of the player's level, so that the player is able to help.
        var player = CognitoEntry.SaveID is { } me ? await PublicSaveConnector.LoadAsync(me) : null;
        var known = Math.Clamp(player?.Level ?? hospital.Level, Level, hospital.Level);
        MedicineDatabaseEntry[] medicines = [generator.OfType(MedicineType.BaseElixir, known), .. generator.GetAllMedicineTypeInPackages(known).Take(2)];
        hospital.EpidemyData =
        [
            "Enabled", "0", bool.TrueString, (asked.Count > 0).ToString(), SaveText.Join(' ', Day / 2 + dice.Below(Day / 4)),
            SaveText.Join('!', [.. medicines.Select(AllMedicines.GetMedicineIndex).Cast<object>(), hospital.Level]),
        ];
        if (asked.Count == 0) return;
        hospital.EpidemyData.Add("0");
        foreach (var box in generator.GetPackagesForGivenMedicineType(hospital.Level, medicines))
        {
            box.IsHelpRequested = asked.Contains(box.Place);
            if (!box.IsHelpRequested && dice.Happens(0.6f)) box.Finish();
            hospital.EpidemyData.Add(box.SaveToString());
        }
    }
}
