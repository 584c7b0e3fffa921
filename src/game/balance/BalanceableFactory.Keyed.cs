using static Wendmoor.Balance.BalancableKeys;
using static Wendmoor.Balance.StandardEventKeys;
using static Wendmoor.Hospital.MasterableMutator.MasteryType;

namespace Wendmoor.Balance;

/// <summary>
/// This part of the class creates the numbers whose defaults are in content/economy/tweakables.json. The remote balance table can replace the defaults.
/// </summary>
public static partial class BalanceableFactory
{
    public static BalanceableInt CreateMinPositiveEnergyRewardForTreatmentRoomHelpBalanceable() =>
        CreateRounded(positiveEnergyRewardForHelpInTreatment_MIN, EventFactor(positiveEnergyRewardForHelpInTreatment_MIN_FACTOR));

    public static BalanceableInt CreateMaxPositiveEnergyRewardForTreatmentRoomHelpBalanceable() =>
        CreateRounded(positiveEnergyRewardForHelpInTreatment_MAX, EventFactor(positiveEnergyRewardForHelpInTreatment_MAX_FACTOR));

    public static BalanceableFloat CreateShovelDrawChanceBalanceable() => CreateFraction(shovelDraw_CHANCE, EventFactor(shovelDrawChance_FACTOR));
    public static BalanceableFloat CreateSpawnKidsChanceBalanceable() => CreateFraction(spawnKid_CHANCE, EventFactor(spawnKidChance_FACTOR));

    public static BalanceableInt CreateEpidemyCooldownBalanceable() =>
        CreateRounded(nextEpidemy_TIME_INTERVAL, EventFactor(nextEpidemyCooldown_FACTOR));

    public static BalanceableInt CreateBaseVIPArriveCooldownBalanceable() =>
        CreateRounded(nextVIPArrive_TIME_INTERVAL, EventFactor(nextVIPArriveCooldown_FACTOR));

    public static BalanceableInt CreateVIPArriveCooldownBalanceable(MasterableProperties? masterableObject) =>
        CreateRounded(nextVIPArrive_TIME_INTERVAL, MasteryFactor(masterableObject, VIPCoolDownTime), EventFactor(nextVIPArriveCooldown_FACTOR));

    public static BalanceableInt CreateAfterUpgradeVIPArriveCooldownBalanceable(MasterableProperties? masterableObject) =>
        CreateRounded(nextVIPArrive_TIME_INTERVAL, MasteryFactor(masterableObject, VIPCoolDownTimeAfterUpgrade), EventFactor(nextVIPArriveCooldown_FACTOR));

    public static BalanceableInt CreateBaseVIPCureTimeBalanceable() => CreateRounded(vipCure_TIME, EventFactor(vipCureTime_FACTOR));

    public static BalanceableInt CreateVIPCureTimeBalanceable(MasterableProperties? masterableObject) =>
        CreateRounded(vipCure_TIME, MasteryFactor(masterableObject, VIPWaitingForCureTime), EventFactor(vipCureTime_FACTOR));

    public static BalanceableInt CreateAfterUpgradeVIPCureTimeBalanceable(MasterableProperties? masterableObject) =>
        CreateRounded(vipCure_TIME, MasteryFactor(masterableObject, VIPWaitingForCureTimeAfterUpgrade), EventFactor(vipCureTime_FACTOR));

    public static BalanceableInt CreateNextFreeBubbleBoyBalanceable() =>
        CreateRounded(nextFreeBubbleBoy_TIME_INTERVAL, EventFactor(nextFreeBubbleBoy_FACTOR));

    public static BalanceableInt CreateTreasureChestSpawnCooldownBalanceable() =>
        CreateRounded(treasureChestSpawn_TIME_INTERVAL, EventFactor(treasureChestInterval_FACTOR));

    public static BalanceableInt CreateBacteriaSpreadDuration_0_Balanceable() =>
        CreateRounded(bacteriaSpread_0_TIME_INTERVAL, EventFactor(bacteriaSpreadDuration0_FACTOR));

    public static BalanceableInt CreateBacteriaSpreadDuration_1_Balanceable() =>
        CreateRounded(bacteriaSpread_1_TIME_INTERVAL, EventFactor(bacteriaSpreadDuration1_FACTOR));

    public static BalanceableInt CreateBacteriaSpreadDuration_2_Balanceable() =>
        CreateRounded(bacteriaSpread_2_TIME_INTERVAL, EventFactor(bacteriaSpreadDuration2_FACTOR));

    public static BalanceableInt CreateExpForGardenHelpBalanceable() => CreateRounded(expForGardenHelp_VALUE, EventFactor(expForGardenHelp_FACTOR));

    public static BalanceableFloat CreatePatientToDiagnozeChanceBalanceable() =>
        CreateFraction(patientToDiagnose_CHANCE, EventFactor(patientToDiagnoseChance_FACTOR));

    public static BalanceableFloat CreatePatientWithBacteriaChanceBalanceable() =>
        CreateFraction(patientWithBacteria_CHANCE, EventFactor(patientWithBacteriaChance_FACTOR));

    public static BalanceableInt CreateBacteriaReward_0_Balanceable() => CreateRounded(bacteriaReward_0_VALUE, EventFactor(bacteriaReward0_FACTOR));
    public static BalanceableInt CreateBacteriaReward_1_Balanceable() => CreateRounded(bacteriaReward_1_VALUE, EventFactor(bacteriaReward1_FACTOR));
    public static BalanceableInt CreateBacteriaReward_2_Balanceable() => CreateRounded(bacteriaReward_2_VALUE, EventFactor(bacteriaReward2_FACTOR));

    public static BalanceableFloat CreateShovelDrawChanceForGardenHelpBalanceable() =>
        CreateFraction(shovelDrawForHelpInGarden_CHANCE, EventFactor(shovelDrawChanceForHelpInGarden_FACTOR));

    public static BalanceableInt CreateTreasureChestDiamondsAfterIAPBalanceable() => CreateRounded(diamondsInTreasureChestAfterIAP_VALUE);
    public static BalanceableInt CreateStorageToolsMinRangeBalanceable() => CreateRounded(storageToolsRange_MIN);
    public static BalanceableInt CreateStorageToolsMaxRangeBalanceable() => CreateRounded(storageToolsRange_MAX);
    public static BalanceableInt CreateTankToolsMinRangeBalanceable() => CreateRounded(tankToolsRange_MIN);
    public static BalanceableInt CreateTankToolsMaxRangeBalanceable() => CreateRounded(tankToolsRange_MAX);
    public static BalanceableInt CreateMaxGiftsToSendBalanceable() => CreateRounded(maxGiftsPerDay_VALUE);

    public static BalanceableFloat CreateRewardForTODOsCoinsBalanceable() =>
        CreateFraction(rewardForTODOSCoinsMultiplikator_VALUE, EventFactor(rewardForTODOSCoins_FACTOR));

    public static BalanceableFloat CreateRewardForTODOsDiamondsBalanceable() =>
        CreateFraction(rewardForTODOSDiamonds_VALUE, EventFactor(rewardForTODOSDiamonds_FACTOR));

    public static BalanceableFloat CreatePatientVitaminRequiredChanceBalanceable() => CreateFraction(patientVitaminRequired_CHANCE);
    public static BalanceableFloat CreateMaternityExpToRealtimeSecondsBalanceable() => CreateFraction(maternityExpToRealtimeSeconds_CONVERSION);
    public static BalanceableInt CreateMaternityTimeToSpawnNextMotherMinBalanceable() => CreateRounded(maternityTimeToSpawnNextMother_MIN);
    public static BalanceableInt CreateMaternityTimeToSpawnNextMotherMaxBalanceable() => CreateRounded(maternityTimeToSpawnNextMother_MAX);
    public static BalanceableInt CreateMaternityBloodTestCoinsCostBalanceable() => CreateFloored(maternityBloodTestCoinsCost_VALUE);
    public static BalanceableInt CreateMaternityBloodTestDurationBalanceable() => CreateFloored(maternityBloodTestDuration_TIME_INTERVAL);
    public static BalanceableFloat CreateMaternityHardLaborStageChanceBalanceable() => CreateFraction(maternityLaborStageHard_CHANCE);

    public static BalanceableInt CreateMaternityLevelStageDifficultyChangeBalanceable() =>
        CreateFloored(maternityLevelStageDifficultyChange_VALUE);

    public static BalanceableInt CreateMaternityLaborStageMinDurationEasyBalanceable() =>
        CreateFloored(maternityLaborStageEasyDuration_TIME_INTERVAL_MIN);

    public static BalanceableInt CreateMaternityLaborStageMaxDurationEasyBalanceable() =>
        CreateFloored(maternityLaborStageEasyDuration_TIME_INTERVAL_MAX);

    public static BalanceableInt CreateMaternityLaborStageMinDurationHardBalanceable() =>
        CreateFloored(maternityLaborStageHardDuration_TIME_INTERVAL_MIN);

    public static BalanceableInt CreateMaternityLaborStageMaxDurationHardBalanceable() =>
        CreateFloored(maternityLaborStageHardDuration_TIME_INTERVAL_MAX);

    public static BalanceableFloat CreateHospitalExpToMaternityExpConversionBalanceable() => CreateFraction(hospitalExpToMaternityExp_CONVERSION);

    public static BalanceableInt CreateMaternityVitaminRandomizationLevelThresholdBalanceable() =>
        CreateRounded(vitaminRandomizationLevelThreshold_VALUE);

    public static BalanceableFloat CreateExponentialParametreAMinBalanceable() => CreateFraction(exponentialParameterA_VALUE_MIN);
    public static BalanceableFloat CreateExponentialParametreAMaxBalanceable() => CreateFraction(exponentialParameterA_VALUE_MAX);
    public static BalanceableFloat CreateExponentialParametreBMinBalanceable() => CreateFraction(exponentialParameterB_VALUE_MIN);
    public static BalanceableFloat CreateExponentialParametreBMaxBalanceable() => CreateFraction(exponentialParameterB_VALUE_MAX);
    public static BalanceableInt CreateHelpInTreatmentLevelToUnlockBalanceable() => CreateRounded(helpInTreatmentRoomLevelToUnlock_MIN);
    public static BalanceableInt CreateHelpInTreatmentPushCooldownBalanceable() => CreateRounded(helpInTreatmentRoomPushCooldown_TIME_INTERVAL);

    public static BalanceableInt CreateHelpInTreatmentRequestCooldownBalanceable() =>
        CreateRounded(helpInTreatmentRoomRequestCooldown_TIME_INTERVAL);

    public static BalanceableInt CreateHelpInTreatmentRoomCounterMax() => CreateRounded(helpInTreatmentRoomCounter_VALUE_MAX);
    public static BalanceableFloat CreateShovelDrawFromGoodieBox1Balanceable() => CreateFraction(shovelDrawFromGoodieBox1_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromGoodieBox2Balanceable() => CreateFraction(shovelDrawFromGoodieBox2_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromGoodieBox3Balanceable() => CreateFraction(shovelDrawFromGoodieBox3_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromVIPBalanceable() => CreateFraction(shovelDrawFromVIP_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromEpidemyBoxBalanceable() => CreateFraction(shovelDrawFromEpidemyChest_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromTreasureChestBalanceable() => CreateFraction(shovelDrawFromTreasureChest_CHANCE);

    public static BalanceableFloat CreatePercentToMedicineProductionAfterWatchingAd() =>
        CreateFraction(bonusMedicineProductionForWatchingAd_PERCENT);

    public static BalanceableInt CreateRewardAdMedicineProductionCooldownBalanceable() =>
        CreateRounded(rewardAdMedicineProductionButtonCooldown_TIME_INTERVAL);

    static BalanceableInt CreateRounded(BalancableKeys key, params ReadOnlySpan<IMutator> otherFactors) =>
        BalanceableInt.CreateRoundedBalanceableInt(GameData.Current.Tweakables.GetValueInt(key), [new BalanceableMutator(key), .. otherFactors]);

    static BalanceableInt CreateFloored(BalancableKeys key) =>
        BalanceableInt.CreateFlooredBalanceableInt(GameData.Current.Tweakables.GetValueInt(key), new BalanceableMutator(key));

    static BalanceableFloat CreateFraction(BalancableKeys key, params ReadOnlySpan<IMutator> otherFactors) =>
        new(GameData.Current.Tweakables.GetValueFloat(key), [new BalanceableMutator(key), .. otherFactors]);
}
