using Wendmoor.Art;
using Wendmoor.Events;

namespace Wendmoor.Wards;

/// <summary>What the info popup tells of wards and diagnostic rooms.</summary>
static class WardInfoPages
{
    public static void Fill(InfoPopUp page, HospitalRoomInfo info)
    {
        page.Tell(null, "INFO/WARD");
        page.Facts.Layout = Layout.Row(10, across: Align.Left);
        page.Fact(ReportIcons.Bed, $"{info.beds}", "INFO/BEDS", StandardEventKeys.generalData);
    }

    public static void Fill(InfoPopUp page, DiagnosticRoomInfo info)
    {
        page.Tell(info.NurseDescription, "INFO/ONE_DIAGNOSIS", "INFO/DIAGNOSED", (page.Current as IInfoSubject)?.WorkDone);
        page.Facts.Layout = Layout.Row(10, across: Align.Left);
        var cost = info.GetPositiveEnergyCost();
        page.Fact(Icons.Energy, cost < 1 ? Texts.Get("FREE") : $"{cost}", "INFO/TAKES", StandardEventKeys.costOfDiagnosis_FACTOR);
        page.Fact(Icons.Clock, UIController.GetFormattedShortTime(info.CureTime), "INFO/LASTS", StandardEventKeys.diagnosticStationsTime_FACTOR);
        page.Fact(Icons.Star, $"{info.CureXPReward}", "INFO/EXPERIENCE", StandardEventKeys.generalData);
    }
}
