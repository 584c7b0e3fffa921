using Wendmoor.Art;

namespace Wendmoor.Clinics;

/// <summary>The page about a doctor in the info popup, with facts such as the duration of a cure and the rewards for it.</summary>
static class DoctorInfoPage
{
    public static void Fill(InfoPopUp page, DoctorRoomInfo info)
    {
        page.SetTexts(info.DoctorDescription, "INFO/ONE_CURE", "INFO/CURED", (page.Current as IInfoSubject)?.CompletedWorkCount);
        page.Facts.Layout = Layout.Row(gap: 5, across: Align.Left);
        var medicine = page.AddFact(MedicineIcons.Of(info.cure), "1", "INFO/TAKES", StandardEventKeys.generalData);
        medicine.PointerDown = _ => TextTooltip.Open(info.cure, cures: false, producedIn: true, showProductionTime: true);
        // CureTimeMastered is one second shorter than the duration that players are told, so add this second.
        var room = page.Current as DoctorRoom;
        page.AddFact(Icons.Clock, UIController.GetFormattedShortTime(room?.CureTimeMastered + 1 ?? info.cureTime),
            "INFO/LASTS", StandardEventKeys.doctorsWorkingTime_FACTOR);
        page.AddFact(Icons.Coin, $"{room?.CoinRewardMastered ?? info.cureCoinsReward}", "INFO/COINS",
            StandardEventKeys.coinsForDoctorRooms_FACTOR);
        page.AddFact(Icons.Star, $"{room?.ExpRewardMastered ?? info.cureXpReward}", "INFO/EXPERIENCE", StandardEventKeys.expForDoctors_FACTOR);
        // Of the doctor's patients, only children bring positive energy, so leave it out until the player's level allows a playground.
        if (Game.Instance.gameState().GetHospitalLevel() < ExternalRoomInfo.Of(ExternalRoomType.PlayRoom).UnlockLvl) return;
        var energy = page.AddFact(Icons.Energy, $"{room?.PositiveEnergyRewardMastered ?? info.curePositiveEnergyReward}",
            "INFO/ENERGY", StandardEventKeys.positiveEnergyFromKids_FACTOR);
        energy.PointerDown = _ => TextTooltip.Open(Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY"), Texts.Get("SPECIAL_ITEMS/POSITIVE_ENERGY_TOOLTIP"));
    }
}
