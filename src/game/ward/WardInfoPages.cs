using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The pages about wards and diagnostic rooms in the info popup.</summary>
static class WardInfoPages
{
    const float TileWidth = 140, Gap = 10;

    public static void Fill(InfoPopUp page, HospitalRoomInfo info)
    {
        page.SetTexts(introductionKey: null, "INFO/WARD");
        page.Facts.Layout = Layout.Row(10, across: Align.Left);
        page.AddFact(TreatmentIcons.Bed, $"{info.beds}", "INFO/BEDS", StandardEventKeys.generalData);
    }

    public static void Fill(InfoPopUp page, DiagnosticRoomInfo info)
    {
        page.SetTexts(info.NurseDescription, "INFO/ONE_DIAGNOSIS", "INFO/DIAGNOSED", (page.Current as IInfoSubject)?.CompletedWorkCount);
        page.Facts.Layout = Layout.Column(Gap, across: Align.Left);
        var numbers = new Element("Numbers", page.Facts) { Layout = Layout.Row(Gap) }.Sized(3 * TileWidth + 2 * Gap, 112);
        var cost = info.GetPositiveEnergyCost();
        AddFact(Icons.Energy, cost < 1 ? Texts.Get("FREE") : $"{cost}", "INFO/TAKES", StandardEventKeys.costOfDiagnosis_FACTOR);
        AddFact(Icons.Clock, UIController.GetFormattedShortTime((page.Current as DiagnosticRoom)?.DiagnosisTimeMastered ?? info.CureTime), "INFO/LASTS",
            StandardEventKeys.diagnosticStationsTime_FACTOR);
        AddFact(Icons.Star, $"{info.CureXPReward}", "INFO/EXPERIENCE", StandardEventKeys.generalData);
        if (FindBedToShow(info) is { } bed)
            new Button("Patient", page.Facts, Theme.Green)
            {
                Clicked = () =>
                {
                    page.Exit(hidePopupWithShowMainUI: false);
                    bed.HandleTap();
                },
            }.WithTextKey("BLOOD_TEST/WHO_IS_NEXT").Sized(3 * TileWidth + 2 * Gap, 50);

        void AddFact(IconArt icon, string value, string captionKey, StandardEventKeys raisedBy) =>
            page.AddFact(icon, value, captionKey, raisedBy).Sized(TileWidth, 112).SetParent(numbers);
    }

    /// <summary>
    /// Returns the bed of a patient who needs this type of room, even if they have already been sent there. If there is no such patient, returns
    /// the first occupied bed or null.
    /// </summary>
    static HospitalBed? FindBedToShow(DiagnosticRoomInfo info)
    {
        var ward = AllFeatures.Get<Ward>();
        if (!ward.Beds.IsAlive()) return null;
        var occupiedBeds = ward.Beds.Beds.Where(static bed => bed.Info is not null).ToArray();
        return Array.Find(occupiedBeds, bed => bed.Info is { RequiresDiagnosis: true } patient && ward.DiagnosticQueues.GetQueue(patient)?.Kind == info)
            ?? occupiedBeds.FirstOrDefault();
    }
}
