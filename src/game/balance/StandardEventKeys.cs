namespace Wendmoor.Balance;

/// <summary>
/// The names by which the configuration of timed economy events refers to numbers in the game, such as prices and waiting times.
/// <see cref="generalData"/> doesn't refer to any number.
/// </summary>
public enum StandardEventKeys
{
    generalData, positiveEnergyRewardForHelpInTreatment_MIN_FACTOR, positiveEnergyRewardForHelpInTreatment_MAX_FACTOR,
    shovelDrawChance_FACTOR, positiveEnergyFromKids_FACTOR, spawnKidChance_FACTOR, vipCureTime_FACTOR,
    nextEpidemyCooldown_FACTOR, nextVIPArriveCooldown_FACTOR, nextVIPPenalizedArrive_FACTOR, nextFreeBubbleBoy_FACTOR,
    treasureChestInterval_FACTOR, bacteriaSpreadDuration0_FACTOR, bacteriaSpreadDuration1_FACTOR,
    bacteriaSpreadDuration2_FACTOR, expForGardenHelp_FACTOR, panaceaCollectorFillRate_FACTOR,
    patientToDiagnoseChance_FACTOR, patientWithBacteriaChance_FACTOR, bacteriaReward0_FACTOR, bacteriaReward1_FACTOR,
    bacteriaReward2_FACTOR, shovelDrawChanceForHelpInGarden_FACTOR, doctorsWorkingTime_FACTOR,
    medicineProductionTime_FACTOR, diagnosticStationsTime_FACTOR, expForDoctors_FACTOR,
    expForMedicineProduction_FACTOR, expForTreatmentRooms_FACTOR, coinsForDoctorRooms_FACTOR,
    coinsForTreatmentRooms_FACTOR, costOfDiagnosis_FACTOR, maxGiftsPerDay_FACTOR, rewardForTODOSCoins_FACTOR,
    rewardForTODOSDiamonds_FACTOR, expForHelpingInTreatmentRoom_FACTOR, coinsForAds_FACTOR, diamondsForAds_FACTOR,
}
