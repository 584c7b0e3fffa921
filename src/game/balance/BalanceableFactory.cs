using static Wendmoor.Balance.BoosterDatabase.Booster;
using static Wendmoor.Balance.BoosterDatabase.Booster.BoosterID;
using static Wendmoor.Balance.StandardEventKeys;
using static Wendmoor.Hospital.BalanceableInt;
using static Wendmoor.Hospital.MasterableMutator;
using static Wendmoor.Hospital.MasterableMutator.MasteryType;

namespace Wendmoor.Balance;

/// <summary>
/// Creates numbers for the game's balance. Keep the returned object and read it whenever you need the current value. Most numbers in this file
/// belong to one room, machine or medicine, and the caller provides their base value.
/// </summary>
public static partial class BalanceableFactory
{
    public static BalanceableFloat CreateVMFillRatioMultiplier(MasterableProperties? masterableObject) =>
        Float(1, Mastery(masterableObject, ProductionTime));

    public static BalanceableFloat CreateVMFillRatioMultiplier(MasterableProductionMachineConfigData configData) =>
        Float(1, Mastery(configData, ProductionTime));

    public static BalanceableFloat CreateMedicineProductionTimeBalanceable(float value, MasterableProperties? masterableObject) =>
        Float(value, Mastery(masterableObject, ProductionTime), Event(medicineProductionTime_FACTOR));

    /// <summary>
    /// Creates the production time of a medicine. The machine is looked up at each read, because it may be removed while the returned object is
    /// still in use.
    /// </summary>
    public static BalanceableFloat CreateMedicineProductionTimeBalanceable(float value, Func<MasterableProperties?> findMachine) =>
        Float(value, new MasterableMutator(findMachine, ProductionTime), Event(medicineProductionTime_FACTOR));

    public static BalanceableInt CreateMedicineProductionXPBalanceable(int value) =>
        CreateRoundedBalanceableInt(value, Event(expForMedicineProduction_FACTOR));

    public static BalanceableInt CreateXPForTreatmentRoomsBalanceable(int value) =>
        CreateCeiledBalanceableInt(value, Event(expForTreatmentRooms_FACTOR), Boosters(BedExp, HospitalExp, HospitalCoinsAndExp));

    public static BalanceableInt CreateXPForDoctorRoomsBalanceable(int value, MasterableProperties? masterableObject) =>
        CreateCeiledBalanceableInt(value, Mastery(masterableObject, Exp), Event(expForDoctors_FACTOR),
            Boosters(DoctorExp, HospitalExp, HospitalCoinsAndExp));

    public static BalanceableInt CreateGoldForTreatmentRoomsBalanceable(int value) =>
        CreateCeiledBalanceableInt(value, Event(coinsForTreatmentRooms_FACTOR), Boosters(BedCoins, HospitalCoins, HospitalCoinsAndExp));

    public static BalanceableInt CreateGoldForDoctorRoomsBalanceable(int value, MasterableProperties? masterableObject) =>
        CreateCeiledBalanceableInt(value, Mastery(masterableObject, Coin), Event(coinsForDoctorRooms_FACTOR),
            Boosters(DoctorCoins, HospitalCoins, HospitalCoinsAndExp));

    public static BalanceableInt CreateDoctorRoomsPositiveEnergyFromKids(int value, MasterableProperties? masterableObject) =>
        CreateCeiledBalanceableInt(value, Mastery(masterableObject, PositiveEnergy), Event(positiveEnergyFromKids_FACTOR));

    public static BalanceableInt CreateDoctorRoomsCureTime(int value, MasterableProperties? masterableObject) =>
        CreateFlooredBalanceableInt(value, Mastery(masterableObject, ProductionTime), Event(doctorsWorkingTime_FACTOR));

    public static BalanceableInt CreateDiagnosisCostBalanceable(int value) =>
        CreateFlooredBalanceableInt(value, Event(costOfDiagnosis_FACTOR));

    public static BalanceableInt CreateDiagnosisTime(int value, MasterableProperties? masterableObject) =>
        CreateFlooredBalanceableInt(value, Mastery(masterableObject, ProductionTime), Event(diagnosticStationsTime_FACTOR));

    public static BalanceableFloat CreatePanaceaCollectorFillRateBalanceable() =>
        Float(TweakablesDefaultValuesObject.NeutralEventValue, Event(panaceaCollectorFillRate_FACTOR));

    public static BalanceableFloat CreateExpRewardForHelpInTreatmentRoomBalanceable() =>
        Float(TweakablesDefaultValuesObject.NeutralEventValue, Event(expForHelpingInTreatmentRoom_FACTOR));

    /// <summary>
    /// Creates the number of coins that the player gets for watching a video. The multiplier is in percent of the base amount for the player's
    /// level.
    /// </summary>
    public static BalanceableInt CreateCoinsForAdsAmountBalanceable(int adRewardMultiplier) =>
        CreateRoundedBalanceableInt(adRewardMultiplier * DiamondCostCalculator.GetBaseIAPCoinAmount() / 100, Event(coinsForAds_FACTOR));

    public static BalanceableInt CreateDiamondsForAdsAmountBalanceable(int rawRewardAmount) =>
        CreateRoundedBalanceableInt(rawRewardAmount, Event(diamondsForAds_FACTOR));

    // The factors must always be listed in this order: remote setting, mastery, event, booster. It matters because whole numbers are rounded
    // after each factor.
    static BalanceableFloat Float(float value, params IMutator[] mutators) => new(value, mutators);
    static MasterableMutator Mastery(MasterableProperties? owner, MasteryType type) => new(owner, type);
    static MasterableMutator Mastery(MasterableProductionMachineConfigData? config, MasteryType type) => new(config, type);
    static EventableMutator Event(StandardEventKeys key) => new(key);
    static BoosterableMutator Boosters(params BoosterID[] ids) => new(ids);
}
