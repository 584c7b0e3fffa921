using static Wendmoor.Balance.StandardEventKeys;
using static Wendmoor.Hospital.BalanceableInt;
using static Wendmoor.Hospital.MasterableMutator;
using static Wendmoor.Hospital.MasterableMutator.MasteryType;

namespace Wendmoor.Balance;

/// <summary>
/// Creates the numbers that balance the game, such as rewards and durations. They can change, for example through mastery or boosters, so keep
/// the returned object and read it whenever you need the current value.
/// </summary>
public static partial class BalanceableFactory
{
    public static BalanceableFloat CreateVMFillRatioMultiplier(MasterableProperties? masterableObject) =>
        CreateFloat(1, MasteryFactor(masterableObject, ProductionTime));

    public static BalanceableFloat CreateVMFillRatioMultiplier(MasterableProductionMachineConfigData configData) =>
        CreateFloat(1, MasteryFactor(configData, ProductionTime));

    public static BalanceableFloat CreateMedicineProductionTimeBalanceable(float value, MasterableProperties? masterableObject) =>
        CreateFloat(value, MasteryFactor(masterableObject, ProductionTime), EventFactor(medicineProductionTime_FACTOR));

    /// <summary>
    /// Creates the production time of a medicine. The machine is looked up at each read, because it may be built or removed while the returned
    /// object is in use.
    /// </summary>
    public static BalanceableFloat CreateMedicineProductionTimeBalanceable(float value, Func<MasterableProperties?> findMachine) =>
        CreateFloat(value, new MasterableMutator(findMachine, ProductionTime), EventFactor(medicineProductionTime_FACTOR));

    public static BalanceableInt CreateMedicineProductionXPBalanceable(int value) =>
        CreateRoundedBalanceableInt(value, EventFactor(expForMedicineProduction_FACTOR));

    public static BalanceableInt CreateXPForTreatmentRoomsBalanceable(int value) =>
        CreateCeiledBalanceableInt(value, EventFactor(expForTreatmentRooms_FACTOR), BoosterFactor(BoosterType.Exp, BoosterTarget.PatientCard));

    public static BalanceableInt CreateXPForDoctorRoomsBalanceable(int value, MasterableProperties? masterableObject) =>
        CreateCeiledBalanceableInt(value, MasteryFactor(masterableObject, Exp), EventFactor(expForDoctors_FACTOR),
            BoosterFactor(BoosterType.Exp, BoosterTarget.DoctorPatient));

    public static BalanceableInt CreateGoldForTreatmentRoomsBalanceable(int value) =>
        CreateCeiledBalanceableInt(value, EventFactor(coinsForTreatmentRooms_FACTOR), BoosterFactor(BoosterType.Coin, BoosterTarget.PatientCard));

    public static BalanceableInt CreateGoldForDoctorRoomsBalanceable(int value, MasterableProperties? masterableObject) =>
        CreateCeiledBalanceableInt(value, MasteryFactor(masterableObject, Coin), EventFactor(coinsForDoctorRooms_FACTOR),
            BoosterFactor(BoosterType.Coin, BoosterTarget.DoctorPatient));

    public static BalanceableInt CreateDoctorRoomsPositiveEnergyFromKids(int value, MasterableProperties? masterableObject) =>
        CreateCeiledBalanceableInt(value, MasteryFactor(masterableObject, PositiveEnergy), EventFactor(positiveEnergyFromKids_FACTOR));

    public static BalanceableInt CreateDoctorRoomsCureTime(int value, MasterableProperties? masterableObject) =>
        CreateFlooredBalanceableInt(value, MasteryFactor(masterableObject, ProductionTime), EventFactor(doctorsWorkingTime_FACTOR));

    public static BalanceableInt CreateDiagnosisCostBalanceable(int value) =>
        CreateFlooredBalanceableInt(value, EventFactor(costOfDiagnosis_FACTOR));

    public static BalanceableInt CreateDiagnosisTime(int value, MasterableProperties? masterableObject) =>
        CreateFlooredBalanceableInt(value, MasteryFactor(masterableObject, ProductionTime), EventFactor(diagnosticStationsTime_FACTOR));

    public static BalanceableFloat CreatePanaceaCollectorFillRateBalanceable() =>
        CreateFloat(TweakablesDefaultValuesObject.NeutralEventValue, EventFactor(panaceaCollectorFillRate_FACTOR));

    public static BalanceableFloat CreateExpRewardForHelpInTreatmentRoomBalanceable() =>
        CreateFloat(TweakablesDefaultValuesObject.NeutralEventValue, EventFactor(expForHelpingInTreatmentRoom_FACTOR));

    /// <summary>
    /// Creates the number of coins that the player gets for watching a film, based on the player's level at the time of the call. The multiplier
    /// is in percent.
    /// </summary>
    public static BalanceableInt CreateCoinsForAdsAmountBalanceable(int adRewardMultiplier) =>
        CreateRoundedBalanceableInt(adRewardMultiplier * DiamondCostCalculator.GetBaseIAPCoinAmount() / 100, EventFactor(coinsForAds_FACTOR));

    public static BalanceableInt CreateDiamondsForAdsAmountBalanceable(int rawRewardAmount) =>
        CreateRoundedBalanceableInt(rawRewardAmount, EventFactor(diamondsForAds_FACTOR));

    // The factors must always be listed in this order: remote setting, mastery, event, booster. The order matters because whole numbers are
    // rounded after each factor.
    static BalanceableFloat CreateFloat(float value, params IMutator[] mutators) => new(value, mutators);
    static MasterableMutator MasteryFactor(MasterableProperties? owner, MasteryType type) => new(owner, type);
    static MasterableMutator MasteryFactor(MasterableProductionMachineConfigData? config, MasteryType type) => new(config, type);
    static EventableMutator EventFactor(StandardEventKeys key) => new(key);
    static BoosterableMutator BoosterFactor(BoosterType reward, BoosterTarget patients) => new(reward, patients);
}
