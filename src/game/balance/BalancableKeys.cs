namespace Wendmoor.Balance;

/// <summary>The keys of the remote table for the game's balance.</summary>
public enum BalancableKeys
{
    positiveEnergyRewardForHelpInTreatment_MIN, positiveEnergyRewardForHelpInTreatment_MAX, shovelDraw_CHANCE,
    spawnKid_CHANCE, nextEpidemy_TIME_INTERVAL, vipCure_TIME, nextVIPArrive_TIME_INTERVAL,
    nextFreeBubbleBoy_TIME_INTERVAL, treasureChestSpawn_TIME_INTERVAL, bacteriaSpread_0_TIME_INTERVAL,
    bacteriaSpread_1_TIME_INTERVAL, bacteriaSpread_2_TIME_INTERVAL, expForGardenHelp_VALUE, patientToDiagnose_CHANCE,
    patientWithBacteria_CHANCE, bacteriaReward_0_VALUE, bacteriaReward_1_VALUE, bacteriaReward_2_VALUE,
    shovelDrawForHelpInGarden_CHANCE, diamondsInTreasureChestAfterIAP_VALUE, storageToolsRange_MIN,
    storageToolsRange_MAX, tankToolsRange_MAX, tankToolsRange_MIN, maxGiftsPerDay_VALUE,
    rewardForTODOSCoinsMultiplikator_VALUE, rewardForTODOSDiamonds_VALUE, patientVitaminRequired_CHANCE,
    maternityTimeToSpawnNextMother_MIN, maternityTimeToSpawnNextMother_MAX, maternityExpToRealtimeSeconds_CONVERSION,
    maternityBloodTestCoinsCost_VALUE, maternityBloodTestDuration_TIME_INTERVAL, maternityLaborStageHard_CHANCE,
    maternityLevelStageDifficultyChange_VALUE, maternityLaborStageEasyDuration_TIME_INTERVAL_MIN,
    maternityLaborStageEasyDuration_TIME_INTERVAL_MAX, maternityLaborStageHardDuration_TIME_INTERVAL_MIN,
    maternityLaborStageHardDuration_TIME_INTERVAL_MAX, maternityBondingDuration_TIME_INTERVAL_MIN,
    maternityBondingDuration_TIME_INTERVAL_MAX, vitaminRandomizationLevelThreshold_VALUE,
    exponentialParameterA_VALUE_MIN, exponentialParameterA_VALUE_MAX, exponentialParameterB_VALUE_MIN,
    exponentialParameterB_VALUE_MAX, hospitalExpToMaternityExp_CONVERSION, diamondSpendLimitToShowConfirmation_VALUE,
    helpInTreatmentRoomCounter_VALUE_MAX, helpInTreatmentRoomRequestCooldown_TIME_INTERVAL,
    helpInTreatmentRoomPushCooldown_TIME_INTERVAL, helpInTreatmentRoomLevelToUnlock_MIN, friendsDrawerItems_VALUE_MAX,
    ktPlayUnlockLevel_MIN, shovelDrawFromGoodieBox1_CHANCE, shovelDrawFromGoodieBox2_CHANCE,
    shovelDrawFromGoodieBox3_CHANCE, shovelDrawFromVIP_CHANCE, shovelDrawFromEpidemyChest_CHANCE,
    shovelDrawFromTreasureChest_CHANCE, bonusMedicineProductionForWatchingAd_PERCENT,
    rewardAdMedicineProductionButtonCooldown_TIME_INTERVAL,
}
