using Wendmoor.Art;

namespace Wendmoor.Wards;

/// <summary>The pages about wards and diagnostic rooms in the info popup.</summary>
static class WardInfoPages
{
    const float TileWidth = 140, Gap = 10;

    public static void Fill(InfoPopUp page, HospitalRoomInfo info)
    {
        page.Tell(null, "INFO/WARD");
        page.Facts.Layout = Layout.Row(10, across: Align.Left);
        page.Fact(ReportIcons.Bed, $"{info.beds}", "INFO/BEDS", StandardEventKeys.generalData);
    }

    public static void Fill(InfoPopUp page, DiagnosticRoomInfo info)
    {
        page.Tell(info.NurseDescription, "INFO/ONE_DIAGNOSIS", "INFO/DIAGNOSED", (page.Current as IInfoSubject)?.WorkDone);
        page.Facts.Layout = Layout.Column(Gap, across: Align.Left);
        var numbers = new Element("Numbers", page.Facts) { Layout = Layout.Row(Gap) }.Sized(3 * TileWidth + 2 * Gap, 112);
        var cost = info.GetPositiveEnergyCost();
        Fact(Icons.Energy, cost < 1 ? Texts.Get("FREE") : $"{cost}", "INFO/TAKES", StandardEventKeys.costOfDiagnosis_FACTOR);
        Fact(Icons.Clock, UIController.GetFormattedShortTime((page.Current as DiagnosticRoom)?.DiagnosisTimeMastered ?? info.CureTime), "INFO/LASTS",
            StandardEventKeys.diagnosticStationsTime_FACTOR);
        Fact(Icons.Star, $"{info.CureXPReward}", "INFO/EXPERIENCE", StandardEventKeys.generalData);
        if (WhoNeeds(info) is { } bed)
            new Button("Patient", page.Facts, Theme.Green)
            {
                Clicked = () =>
                {
                    page.Exit(false);
                    bed.Tap();
                },
            }.Says("BLOOD_TEST/WHO_IS_NEXT").Sized(3 * TileWidth + 2 * Gap, 50);

        void Fact(IconArt icon, string value, string captionKey, StandardEventKeys raisedBy) =>
            page.Fact(icon, value, captionKey, raisedBy).Sized(TileWidth, 112).SetParent(numbers);
    }

    /// <summary>
    /// Returns the bed of a patient who needs this type of room, even if they have already been sent there. If there is none, returns the first
    /// occupied bed.
    /// </summary>
    static HospitalBed? WhoNeeds(DiagnosticRoomInfo info)
    {
        var ward = AllFeatures.Of<Ward>();
        if (!ward.Beds.IsAlive()) return null;
        var taken = ward.Beds.Beds.Where(static bed => bed.Info is not null).ToArray();
        return Array.Find(taken, bed => bed.Info is { RequiresDiagnosis: true } who && ward.Diagnosis.Of(who)?.Kind == info) ?? taken.FirstOrDefault();
    }
}
