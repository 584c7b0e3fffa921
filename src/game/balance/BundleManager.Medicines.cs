using static Wendmoor.Balance.AlgorithmHolder;

namespace Wendmoor.Balance;

// Vitamins, bacteria and the numbers behind level goals.
public sealed partial class BundleManager
{
    public static bool IsVitaminRandomizationEndless() => Row?.EndlessVitaminRandomization ?? false;
    public static int GetMinVitaminesToCurePatient() => Row?.minVitaminesToCure ?? 15;
    public static int GetMaxVitaminesToCurePatient() => Row?.maxVitaminesToCure ?? 20;
    public static int GetStartingCollectorMaxCapacity(MedicineRef med) => Of(Row?.VitaminsCollectorCapacity, med.ToString(), 5);
    public static int GetVitaminCollectStep(MedicineRef med) => Of(Row?.VitaminsCollectStep, med.ToString(), 1);

    /// <summary>Seconds for one vitamin.</summary>
    public static float GetVitaminProductionTime(MedicineRef med) => Of(Row?.VitaminsProductionTime, med.ToString(), 60);

    /// <summary>Vitamins an hour.</summary>
    public static float GetStartingVitaminFillRatio(MedicineRef med) => GetVitaminProductionTime(med) is var seconds and not 0 ? 3600 / seconds : 0;

    public static int GetVitaminesDeltaCapacityUpgrade(MedicineRef med) => OfVitamin(Row?.VitaminsDeltaCapacityUpgrade, med, 1);
    public static int GetVitaminesDeltaRatioUpgrade(MedicineRef med) => OfVitamin(Row?.VitaminsDeltaFillRatioUpgrade, med, 1);

    public static float[] GetUpgradePositiveEnergyEquationParameters(MedicineRef med) =>
        OfVitamin(Row?.PositiveEnergyUpgradeEquationParameters, med, null)?.ToArray() ?? [5.5f, 0.069f, 1];

    public static float[] GetUpgradeToolsEquationParameters(MedicineRef med) =>
        OfVitamin(Row?.ToolsUpgradeEquationParameters, med, null)?.ToArray() ?? [5.5f, 0.069f, 1];

    /// <summary>The upgrades of a vitamin are set only together with its collecting.</summary>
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

    /// <summary>The positive energy that curing a patient with bacteria of this strength pays.</summary>
    public static int BacteriaReward(int id) => id is >= 0 and <= 2 ? bacteria.Value.Rewards[id].GetBalancedValue() : 5;

    /// <summary>Seconds until bacteria of this strength reach the next patient.</summary>
    public static int BacteriaInfectionTime(int id) => id is >= 0 and <= 2 ? bacteria.Value.Times[id].GetBalancedValue() : 86400;

    // Level goals: none means that whoever asks keeps its own factors ---------------------------------------------------

    public static ObjectiveRewardFactorHolder? GetObjectiveRewardFactor() =>
        Row?.ObjectiveRewardFactor1 is { } set && new ObjectiveRewardFactorHolder() is var by ? by with
        {
            expParameterA = Of(set, "expParameterA", by.expParameterA),
            expParameterB = Of(set, "expParameterB", by.expParameterB),
            expAdder = Of(set, "expAdder", by.expAdder),
            logParameterA = Of(set, "logParameterA", by.logParameterA),
            logParameterB = Of(set, "logParameterB", by.logParameterB),
            logAdder = Of(set, "logAdder", by.logAdder),
        } : null;

    public static ObjectiveProgressForCurePatientInDoctorFactorHolder? GetObjectiveProgressForCurePatientInDoctorFactor() =>
        Row?.ObjectiveProgressForCurePatientInDoctorFactor1 is { } set && new ObjectiveProgressForCurePatientInDoctorFactorHolder() is var by ? by with
        {
            power = Of(set, "power", by.power),
            logBase = Of(set, "logBase", by.logBase),
            adder = Of(set, "adder", by.adder),
            anyDoctorFactor = Of(set, "anyDoctorFactor", by.anyDoctorFactor),
        } : null;

    public static ObjectiveProgressForCurePatientInHospitalRoomFactorHolder? GetObjectiveProgressForCurePatientInHospitalRoomFactor() =>
        Row?.ObjectiveProgressForCurePatientInHospitalRoomFactor1 is { } set && new ObjectiveProgressForCurePatientInHospitalRoomFactorHolder() is var by
            ? by with
            {
                power = Of(set, "power", by.power),
                logBase = Of(set, "logBase", by.logBase),
                adder = Of(set, "adder", by.adder),
                sexFactor = Of(set, "sexFactor", by.sexFactor),
                deseaseFactor = Of(set, "deseaseFactor", by.deseaseFactor),
                plantFactor = Of(set, "plantFactor", by.plantFactor),
                bacteriaFactor = Of(set, "bacteriaFactor", by.bacteriaFactor),
                vipFactor = Of(set, "vipFactor", by.vipFactor),
                diagnosisFactor = Of(set, "diagnosisFactor", by.diagnosisFactor),
                bloodFactor = Of(set, "bloodFactor", by.bloodFactor),
            } : null;

    public static ObjectiveProgressForCureKidstInDoctorFactorHolder? GetObjectiveProgressForCureKidstInDoctorFactor() =>
        Row?.ObjectiveProgressForCureKidstInDoctorFactor1 is { } set && new ObjectiveProgressForCureKidstInDoctorFactorHolder() is var by ? by with
        {
            power = Of(set, "power", by.power),
            logBase = Of(set, "logBase", by.logBase),
            adder = Of(set, "adder", by.adder),
        } : null;

    public static ObjectiveProgressForDiagnosePatientFactorHolder? GetObjectiveProgressForDiagnosePatientFactor() =>
        Row?.ObjectiveProgressForDiagnosePatientFactor1 is { } set && new ObjectiveProgressForDiagnosePatientFactorHolder() is var by ? by with
        {
            power = Of(set, "power", by.power),
            logBase = Of(set, "logBase", by.logBase),
            adder = Of(set, "adder", by.adder),
            diagnoseAnyFactor = Of(set, "diagnoseAnyFactor", by.diagnoseAnyFactor),
        } : null;
}
