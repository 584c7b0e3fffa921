using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>What the info popup tells of a doctor: the cure, and what it takes and gives.</summary>
static class DoctorInfoPage
{
    public static void Fill(InfoPopUp page, DoctorRoomInfo info)
    {
        page.Tell(info.DoctorDescription, "INFO/ONE_CURE", "INFO/CURED", (page.Current as IInfoSubject)?.WorkDone);
        page.Facts.Layout = Layout.Row(5, across: Align.Left);
        var medicine = page.Fact(MedicineIcons.Of(info.cure), "1", "INFO/TAKES", StandardEventKeys.generalData);
        medicine.PointerDown = _ => TextTooltip.Open(info.cure, cures: false, producedIn: true, showProductionTime: true);
        // A room's own time is a second short: it ends with the second in which it is reached.
        var room = page.Current as DoctorRoom;
        page.Fact(Icons.Clock, UIController.GetFormattedShortTime(room?.CureTimeMastered + 1 ?? info.cureTime),
            "INFO/LASTS", StandardEventKeys.doctorsWorkingTime_FACTOR);
        page.Fact(Icons.Coin, $"{room?.CoinRewardMastered ?? info.cureCoinsReward}", "INFO/COINS",
            StandardEventKeys.coinsForDoctorRooms_FACTOR);
        page.Fact(Icons.Star, $"{room?.ExpRewardMastered ?? info.cureXpReward}", "INFO/EXPERIENCE", StandardEventKeys.expForDoctors_FACTOR);
        // Children bring it.
        if (Game.Instance.gameState().GetHospitalLevel() < ExternalRoomInfo.Of(ExternalRoomType.PlayRoom).UnlockLvl) return;
        var energy = page.Fact(Icons.Energy, $"{room?.PositiveEnergyRewardMastered ?? info.curePositiveEnergyReward}",
            "INFO/ENERGY", StandardEventKeys.positiveEnergyFromKids_FACTOR);
        energy.PointerDown = _ => TextTooltip.Open(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
    }
}
