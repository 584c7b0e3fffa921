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
        Rounded(positiveEnergyRewardForHelpInTreatment_MIN, Event(positiveEnergyRewardForHelpInTreatment_MIN_FACTOR));

    public static BalanceableInt CreateMaxPositiveEnergyRewardForTreatmentRoomHelpBalanceable() =>
        Rounded(positiveEnergyRewardForHelpInTreatment_MAX, Event(positiveEnergyRewardForHelpInTreatment_MAX_FACTOR));

    public static BalanceableFloat CreateShovelDrawChanceBalanceable() => Fraction(shovelDraw_CHANCE, Event(shovelDrawChance_FACTOR));
    public static BalanceableFloat CreateSpawnKidsChanceBalanceable() => Fraction(spawnKid_CHANCE, Event(spawnKidChance_FACTOR));

    public static BalanceableInt CreateEpidemyCooldownBalanceable() =>
        Rounded(nextEpidemy_TIME_INTERVAL, Event(nextEpidemyCooldown_FACTOR));

    public static BalanceableInt CreateBaseVIPArriveCooldownBalanceable() =>
        Rounded(nextVIPArrive_TIME_INTERVAL, Event(nextVIPArriveCooldown_FACTOR));

    public static BalanceableInt CreateVIPArriveCooldownBalanceable(MasterableProperties? masterableObject) =>
        Rounded(nextVIPArrive_TIME_INTERVAL, Mastery(masterableObject, VIPCoolDownTime), Event(nextVIPArriveCooldown_FACTOR));

    public static BalanceableInt CreateAfterUpgradeVIPArriveCooldownBalanceable(MasterableProperties? masterableObject) =>
        Rounded(nextVIPArrive_TIME_INTERVAL, Mastery(masterableObject, VIPCoolDownTimeAfterUpgrade), Event(nextVIPArriveCooldown_FACTOR));

    public static BalanceableInt CreateBaseVIPCureTimeBalanceable() => Rounded(vipCure_TIME, Event(vipCureTime_FACTOR));

    public static BalanceableInt CreateVIPCureTimeBalanceable(MasterableProperties? masterableObject) =>
        Rounded(vipCure_TIME, Mastery(masterableObject, VIPWaitingForCureTime), Event(vipCureTime_FACTOR));

    public static BalanceableInt CreateAfterUpgradeVIPCureTimeBalanceable(MasterableProperties? masterableObject) =>
        Rounded(vipCure_TIME, Mastery(masterableObject, VIPWaitingForCureTimeAfterUpgrade), Event(vipCureTime_FACTOR));

    public static BalanceableInt CreateNextFreeBubbleBoyBalanceable() =>
        Rounded(nextFreeBubbleBoy_TIME_INTERVAL, Event(nextFreeBubbleBoy_FACTOR));

    public static BalanceableInt CreateTreasureChestSpawnCooldownBalanceable() =>
        Rounded(treasureChestSpawn_TIME_INTERVAL, Event(treasureChestInterval_FACTOR));

    public static BalanceableInt CreateBacteriaSpreadDuration_0_Balanceable() =>
        Rounded(bacteriaSpread_0_TIME_INTERVAL, Event(bacteriaSpreadDuration0_FACTOR));

    public static BalanceableInt CreateBacteriaSpreadDuration_1_Balanceable() =>
        Rounded(bacteriaSpread_1_TIME_INTERVAL, Event(bacteriaSpreadDuration1_FACTOR));

    public static BalanceableInt CreateBacteriaSpreadDuration_2_Balanceable() =>
        Rounded(bacteriaSpread_2_TIME_INTERVAL, Event(bacteriaSpreadDuration2_FACTOR));

    public static BalanceableInt CreateExpForGardenHelpBalanceable() => Rounded(expForGardenHelp_VALUE, Event(expForGardenHelp_FACTOR));

    public static BalanceableFloat CreatePatientToDiagnozeChanceBalanceable() =>
        Fraction(patientToDiagnose_CHANCE, Event(patientToDiagnoseChance_FACTOR));

    public static BalanceableFloat CreatePatientWithBacteriaChanceBalanceable() =>
        Fraction(patientWithBacteria_CHANCE, Event(patientWithBacteriaChance_FACTOR));

    public static BalanceableInt CreateBacteriaReward_0_Balanceable() => Rounded(bacteriaReward_0_VALUE, Event(bacteriaReward0_FACTOR));
    public static BalanceableInt CreateBacteriaReward_1_Balanceable() => Rounded(bacteriaReward_1_VALUE, Event(bacteriaReward1_FACTOR));
    public static BalanceableInt CreateBacteriaReward_2_Balanceable() => Rounded(bacteriaReward_2_VALUE, Event(bacteriaReward2_FACTOR));

    public static BalanceableFloat CreateShovelDrawChanceForGardenHelpBalanceable() =>
        Fraction(shovelDrawForHelpInGarden_CHANCE, Event(shovelDrawChanceForHelpInGarden_FACTOR));

    public static BalanceableInt CreateTreasureChestDiamondsAfterIAPBalanceable() => Rounded(diamondsInTreasureChestAfterIAP_VALUE);
    public static BalanceableInt CreateStorageToolsMinRangeBalanceable() => Rounded(storageToolsRange_MIN);
    public static BalanceableInt CreateStorageToolsMaxRangeBalanceable() => Rounded(storageToolsRange_MAX);
    public static BalanceableInt CreateTankToolsMinRangeBalanceable() => Rounded(tankToolsRange_MIN);
    public static BalanceableInt CreateTankToolsMaxRangeBalanceable() => Rounded(tankToolsRange_MAX);
    public static BalanceableInt CreateMaxGiftsToSendBalanceable() => Rounded(maxGiftsPerDay_VALUE);

    public static BalanceableFloat CreateRewardForTODOsCoinsBalanceable() =>
        Fraction(rewardForTODOSCoinsMultiplikator_VALUE, Event(rewardForTODOSCoins_FACTOR));

    public static BalanceableFloat CreateRewardForTODOsDiamondsBalanceable() =>
        Fraction(rewardForTODOSDiamonds_VALUE, Event(rewardForTODOSDiamonds_FACTOR));

    public static BalanceableFloat CreatePatientVitaminRequiredChanceBalanceable() => Fraction(patientVitaminRequired_CHANCE);
    public static BalanceableFloat CreateMaternityExpToRealtimeSecondsBalanceable() => Fraction(maternityExpToRealtimeSeconds_CONVERSION);
    public static BalanceableInt CreateMaternityTimeToSpawnNextMotherMinBalanceable() => Rounded(maternityTimeToSpawnNextMother_MIN);
    public static BalanceableInt CreateMaternityTimeToSpawnNextMotherMaxBalanceable() => Rounded(maternityTimeToSpawnNextMother_MAX);
    public static BalanceableInt CreateMaternityBloodTestCoinsCostBalanceable() => Floored(maternityBloodTestCoinsCost_VALUE);
    public static BalanceableInt CreateMaternityBloodTestDurationBalanceable() => Floored(maternityBloodTestDuration_TIME_INTERVAL);
    public static BalanceableFloat CreateMaternityHardLaborStageChanceBalanceable() => Fraction(maternityLaborStageHard_CHANCE);

    public static BalanceableInt CreateMaternityLevelStageDifficultyChangeBalanceable() =>
        Floored(maternityLevelStageDifficultyChange_VALUE);

    public static BalanceableInt CreateMaternityLaborStageMinDurationEasyBalanceable() =>
        Floored(maternityLaborStageEasyDuration_TIME_INTERVAL_MIN);

    public static BalanceableInt CreateMaternityLaborStageMaxDurationEasyBalanceable() =>
        Floored(maternityLaborStageEasyDuration_TIME_INTERVAL_MAX);

    public static BalanceableInt CreateMaternityLaborStageMinDurationHardBalanceable() =>
        Floored(maternityLaborStageHardDuration_TIME_INTERVAL_MIN);

    public static BalanceableInt CreateMaternityLaborStageMaxDurationHardBalanceable() =>
        Floored(maternityLaborStageHardDuration_TIME_INTERVAL_MAX);

    public static BalanceableFloat CreateHospitalExpToMaternityExpConversionBalanceable() => Fraction(hospitalExpToMaternityExp_CONVERSION);

    public static BalanceableInt CreateMaternityVitaminRandomizationLevelThresholdBalanceable() =>
        Rounded(vitaminRandomizationLevelThreshold_VALUE);

    public static BalanceableFloat CreateExponentialParametreAMinBalanceable() => Fraction(exponentialParameterA_VALUE_MIN);
    public static BalanceableFloat CreateExponentialParametreAMaxBalanceable() => Fraction(exponentialParameterA_VALUE_MAX);
    public static BalanceableFloat CreateExponentialParametreBMinBalanceable() => Fraction(exponentialParameterB_VALUE_MIN);
    public static BalanceableFloat CreateExponentialParametreBMaxBalanceable() => Fraction(exponentialParameterB_VALUE_MAX);
    public static BalanceableInt CreateHelpInTreatmentLevelToUnlockBalanceable() => Rounded(helpInTreatmentRoomLevelToUnlock_MIN);
    public static BalanceableInt CreateHelpInTreatmentPushCooldownBalanceable() => Rounded(helpInTreatmentRoomPushCooldown_TIME_INTERVAL);

    public static BalanceableInt CreateHelpInTreatmentRequestCooldownBalanceable() =>
        Rounded(helpInTreatmentRoomRequestCooldown_TIME_INTERVAL);

    public static BalanceableInt CreateHelpInTreatmentRoomCounterMax() => Rounded(helpInTreatmentRoomCounter_VALUE_MAX);
    public static BalanceableFloat CreateShovelDrawFromGoodieBox1Balanceable() => Fraction(shovelDrawFromGoodieBox1_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromGoodieBox2Balanceable() => Fraction(shovelDrawFromGoodieBox2_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromGoodieBox3Balanceable() => Fraction(shovelDrawFromGoodieBox3_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromVIPBalanceable() => Fraction(shovelDrawFromVIP_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromEpidemyBoxBalanceable() => Fraction(shovelDrawFromEpidemyChest_CHANCE);
    public static BalanceableFloat CreateShovelDrawFromTreasureChestBalanceable() => Fraction(shovelDrawFromTreasureChest_CHANCE);

    public static BalanceableFloat CreatePercentToMedicineProductionAfterWatchingAd() =>
        Fraction(bonusMedicineProductionForWatchingAd_PERCENT);

    public static BalanceableInt CreateRewardAdMedicineProductionCooldownBalanceable() =>
        Rounded(rewardAdMedicineProductionButtonCooldown_TIME_INTERVAL);

    static BalanceableInt Rounded(BalancableKeys key, params ReadOnlySpan<IMutator> others) =>
        BalanceableInt.CreateRoundedBalanceableInt(GameData.Current.Tweakables.GetValueInt(key), [new BalanceableMutator(key), .. others]);

    static BalanceableInt Floored(BalancableKeys key) =>
        BalanceableInt.CreateFlooredBalanceableInt(GameData.Current.Tweakables.GetValueInt(key), new BalanceableMutator(key));

    static BalanceableFloat Fraction(BalancableKeys key, params ReadOnlySpan<IMutator> others) =>
        new(GameData.Current.Tweakables.GetValueFloat(key), [new BalanceableMutator(key), .. others]);
}
