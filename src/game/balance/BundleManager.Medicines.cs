using static Wendmoor.Balance.AlgorithmHolder;

namespace Wendmoor.Balance;

// This part has the settings for vitamins, bacteria and level goals.
public sealed partial class BundleManager
{
    public static bool IsVitaminRandomizationEndless() => RemoteConfig?.EndlessVitaminRandomization ?? false;
    public static int GetMinVitaminesToCurePatient() => RemoteConfig?.minVitaminesToCure ?? 15;
    public static int GetMaxVitaminesToCurePatient() => RemoteConfig?.maxVitaminesToCure ?? 20;
    public static int GetStartingCollectorMaxCapacity(MedicineRef med) => GetValueOr(RemoteConfig?.VitaminsCollectorCapacity, med.ToString(), 5);
    public static int GetVitaminCollectStep(MedicineRef med) => GetValueOr(RemoteConfig?.VitaminsCollectStep, med.ToString(), 1);

    /// <summary>Returns the basic production time of one vitamin in seconds, without upgrades or mastery.</summary>
    public static float GetVitaminProductionTime(MedicineRef med) => GetValueOr(RemoteConfig?.VitaminsProductionTime, med.ToString(), 60);

    /// <summary>Returns the basic production rate in vitamins per hour, without upgrades or mastery.</summary>
    public static float GetStartingVitaminFillRatio(MedicineRef med) => GetVitaminProductionTime(med) is var seconds and not 0 ? 3600 / seconds : 0;

    public static int GetVitaminesDeltaCapacityUpgrade(MedicineRef med) => GetVitaminSetting(RemoteConfig?.VitaminsDeltaCapacityUpgrade, med, 1);
    public static int GetVitaminesDeltaRatioUpgrade(MedicineRef med) => GetVitaminSetting(RemoteConfig?.VitaminsDeltaFillRatioUpgrade, med, 1);

    public static float[] GetUpgradePositiveEnergyEquationParameters(MedicineRef med) =>
        GetVitaminSetting(RemoteConfig?.PositiveEnergyUpgradeEquationParameters, med, defaultValue: null)?.ToArray() ?? [5.5f, 0.069f, 1];

    public static float[] GetUpgradeToolsEquationParameters(MedicineRef med) =>
        GetVitaminSetting(RemoteConfig?.ToolsUpgradeEquationParameters, med, defaultValue: null)?.ToArray() ?? [5.5f, 0.069f, 1];

    /// <summary>
    /// Returns a remote setting for the upgrades of a vitamin's collector, or the default. Remote settings are ignored if
    /// <c>VitaminsCollectStep</c> has no value for this vitamin.
    /// </summary>
    static T? GetVitaminSetting<T>(Dictionary<string, T>? table, MedicineRef med, T? defaultValue)
    {
        var name = med.ToString();
        return RemoteConfig?.VitaminsCollectStep?.ContainsKey(name) == true && table is not null && table.TryGetValue(name, out var value) ? value
            : defaultValue;
    }

    // Bacteria ----------------------------------------------------------------------------------------------------------

    sealed class Bacteria
    {
        public readonly BalanceableInt[] Rewards =
        [
            BalanceableFactory.CreateBacteriaReward_0_Balanceable(),
            BalanceableFactory.CreateBacteriaReward_1_Balanceable(),
            BalanceableFactory.CreateBacteriaReward_2_Balanceable(),
        ];

        public readonly BalanceableInt[] InfectionTimes =
        [
            BalanceableFactory.CreateBacteriaSpreadDuration_0_Balanceable(),
            BalanceableFactory.CreateBacteriaSpreadDuration_1_Balanceable(),
            BalanceableFactory.CreateBacteriaSpreadDuration_2_Balanceable(),
        ];
    }

    static readonly PerRun<Bacteria> bacteria = new(() => new());

    /// <summary>Returns the positive energy for curing a patient with this kind of germ before it spreads.</summary>
    public static int BacteriaReward(int id) => id is >= 0 and <= 2 ? bacteria.Value.Rewards[id].GetBalancedValue() : 5;

    /// <summary>Returns how many seconds this kind of germ takes to spread to the other patient in the room.</summary>
    public static int BacteriaInfectionTime(int id) => id is >= 0 and <= 2 ? bacteria.Value.InfectionTimes[id].GetBalancedValue() : 86400;

    // Factors for level goals, or null if they aren't set remotely ------------------------------------------------------

    public static ObjectiveRewardFactorHolder? GetObjectiveRewardFactor() => CreateFactors<ObjectiveRewardFactorHolder>(RemoteConfig?.ObjectiveRewardFactor1);

    public static ObjectiveProgressForCurePatientInDoctorFactorHolder? GetObjectiveProgressForCurePatientInDoctorFactor() =>
        CreateFactors<ObjectiveProgressForCurePatientInDoctorFactorHolder>(RemoteConfig?.ObjectiveProgressForCurePatientInDoctorFactor1);

    public static ObjectiveProgressForCurePatientInHospitalRoomFactorHolder? GetObjectiveProgressForCurePatientInHospitalRoomFactor() =>
        CreateFactors<ObjectiveProgressForCurePatientInHospitalRoomFactorHolder>(RemoteConfig?.ObjectiveProgressForCurePatientInHospitalRoomFactor1);

    public static ObjectiveProgressForCureKidstInDoctorFactorHolder? GetObjectiveProgressForCureKidstInDoctorFactor() =>
        CreateFactors<ObjectiveProgressForCureKidstInDoctorFactorHolder>(RemoteConfig?.ObjectiveProgressForCureKidstInDoctorFactor1);

    public static ObjectiveProgressForDiagnosePatientFactorHolder? GetObjectiveProgressForDiagnosePatientFactor() =>
        CreateFactors<ObjectiveProgressForDiagnosePatientFactorHolder>(RemoteConfig?.ObjectiveProgressForDiagnosePatientFactor1);

    /// <summary>Creates a set of factors from a remote setting, which stores them by name. Missing factors keep their defaults.</summary>
    static T? CreateFactors<T>(Dictionary<string, float>? set) where T : class =>
        set is null ? null : (T?)Activator.CreateInstance(typeof(T), [.. typeof(T).GetConstructors().Single().GetParameters()
            .Select(factor => (object)GetValueOr(set, factor.Name!, (float)factor.DefaultValue!))]);
}
