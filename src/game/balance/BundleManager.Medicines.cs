using static Wendmoor.Balance.AlgorithmHolder;

namespace Wendmoor.Balance;

// This part has the settings for vitamins, bacteria and level goals.
public sealed partial class BundleManager
{
    public static bool IsVitaminRandomizationEndless() => Row?.EndlessVitaminRandomization ?? false;
    public static int GetMinVitaminesToCurePatient() => Row?.minVitaminesToCure ?? 15;
    public static int GetMaxVitaminesToCurePatient() => Row?.maxVitaminesToCure ?? 20;
    public static int GetStartingCollectorMaxCapacity(MedicineRef med) => Of(Row?.VitaminsCollectorCapacity, med.ToString(), 5);
    public static int GetVitaminCollectStep(MedicineRef med) => Of(Row?.VitaminsCollectStep, med.ToString(), 1);

    /// <summary>Returns the number of seconds that it takes to produce one vitamin.</summary>
    public static float GetVitaminProductionTime(MedicineRef med) => Of(Row?.VitaminsProductionTime, med.ToString(), 60);

    /// <summary>Returns how many vitamins are produced per hour before any upgrades.</summary>
    public static float GetStartingVitaminFillRatio(MedicineRef med) => GetVitaminProductionTime(med) is var seconds and not 0 ? 3600 / seconds : 0;

    public static int GetVitaminesDeltaCapacityUpgrade(MedicineRef med) => OfVitamin(Row?.VitaminsDeltaCapacityUpgrade, med, 1);
    public static int GetVitaminesDeltaRatioUpgrade(MedicineRef med) => OfVitamin(Row?.VitaminsDeltaFillRatioUpgrade, med, 1);

    public static float[] GetUpgradePositiveEnergyEquationParameters(MedicineRef med) =>
        OfVitamin(Row?.PositiveEnergyUpgradeEquationParameters, med, null)?.ToArray() ?? [5.5f, 0.069f, 1];

    public static float[] GetUpgradeToolsEquationParameters(MedicineRef med) =>
        OfVitamin(Row?.ToolsUpgradeEquationParameters, med, null)?.ToArray() ?? [5.5f, 0.069f, 1];

    /// <summary>
    /// Returns a remote setting for the upgrades of a vitamin's collector, or the default. Remote settings are ignored if
    /// <c>VitaminsCollectStep</c> has no value for this vitamin.
    /// </summary>
    static T? OfVitamin<T>(Dictionary<string, T>? table, MedicineRef med, T? otherwise)
    {
        var name = med.ToString();
        return Row?.VitaminsCollectStep?.ContainsKey(name) == true && table is not null && table.TryGetValue(name, out var value) ? value : otherwise;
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

        public readonly BalanceableInt[] Times =
        [
            BalanceableFactory.CreateBacteriaSpreadDuration_0_Balanceable(),
            BalanceableFactory.CreateBacteriaSpreadDuration_1_Balanceable(),
            BalanceableFactory.CreateBacteriaSpreadDuration_2_Balanceable(),
        ];
    }

    static readonly PerRun<Bacteria> bacteria = new(() => new());

    /// <summary>Returns the positive energy for curing a patient who has bacteria of this strength.</summary>
    public static int BacteriaReward(int id) => id is >= 0 and <= 2 ? bacteria.Value.Rewards[id].GetBalancedValue() : 5;

    /// <summary>Returns the seconds until bacteria of this strength reach the next patient.</summary>
    public static int BacteriaInfectionTime(int id) => id is >= 0 and <= 2 ? bacteria.Value.Times[id].GetBalancedValue() : 86400;

    // Factors for level goals, or null if they aren't set remotely ------------------------------------------------------

    public static ObjectiveRewardFactorHolder? GetObjectiveRewardFactor() => Factors<ObjectiveRewardFactorHolder>(Row?.ObjectiveRewardFactor1);

    public static ObjectiveProgressForCurePatientInDoctorFactorHolder? GetObjectiveProgressForCurePatientInDoctorFactor() =>
        Factors<ObjectiveProgressForCurePatientInDoctorFactorHolder>(Row?.ObjectiveProgressForCurePatientInDoctorFactor1);

    public static ObjectiveProgressForCurePatientInHospitalRoomFactorHolder? GetObjectiveProgressForCurePatientInHospitalRoomFactor() =>
        Factors<ObjectiveProgressForCurePatientInHospitalRoomFactorHolder>(Row?.ObjectiveProgressForCurePatientInHospitalRoomFactor1);

    public static ObjectiveProgressForCureKidstInDoctorFactorHolder? GetObjectiveProgressForCureKidstInDoctorFactor() =>
        Factors<ObjectiveProgressForCureKidstInDoctorFactorHolder>(Row?.ObjectiveProgressForCureKidstInDoctorFactor1);

    public static ObjectiveProgressForDiagnosePatientFactorHolder? GetObjectiveProgressForDiagnosePatientFactor() =>
        Factors<ObjectiveProgressForDiagnosePatientFactorHolder>(Row?.ObjectiveProgressForDiagnosePatientFactor1);

    /// <summary>Creates a set of factors from the row, which stores them by name. A factor that the row lacks keeps its default.</summary>
    static T? Factors<T>(Dictionary<string, float>? set) where T : class =>
        set is null ? null : (T?)Activator.CreateInstance(typeof(T), [.. typeof(T).GetConstructors().Single().GetParameters()
            .Select(factor => (object)Of(set, factor.Name!, (float)factor.DefaultValue!))]);
}
