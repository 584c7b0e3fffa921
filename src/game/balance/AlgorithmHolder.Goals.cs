using Wendmoor.Clinics;

namespace Wendmoor.Balance;

/// <summary>Calculates the amounts and rewards of random level goals. They depend on the sequence number of the player's list of goals.</summary>
public static partial class AlgorithmHolder
{
    public sealed record ObjectiveRewardFactorHolder(
        float expParameterA = 0.201f, float expParameterB = 0.2972f, float expAdder = 9,
        float logParameterA = 350.36f, float logParameterB = 863.45f, float logAdder = 9);

    public sealed record ObjectiveProgressForCurePatientInDoctorFactorHolder(
        float power = 2, float logBase = 1.181f, float adder = 0, float anyDoctorFactor = 2.5f);

    public sealed record ObjectiveProgressForCurePatientInHospitalRoomFactorHolder(
        float power = 2, float logBase = 1.3f, float adder = -3, float sexFactor = 0.5f, float deseaseFactor = 0.15f,
        float plantFactor = 0.2f, float bacteriaFactor = 0.1f, float vipFactor = 0.16f, float diagnosisFactor = 0.3f, float bloodFactor = 0.2f);

    public sealed record ObjectiveProgressForCureKidstInDoctorFactorHolder(float power = 2, float logBase = 1.3f, float adder = -11);

    public sealed record ObjectiveProgressForDiagnosePatientFactorHolder(
        float power = 2, float logBase = 1.452f, float adder = 0, float diagnoseAnyFactor = 1.3f);

    // The values above are only defaults, which remote settings can replace.

    public static int GetObjectiveRewardAmount(int goalListNumber)
    {
        var factors = BundleManager.GetObjectiveRewardFactor() ?? new();
        return RoundToAtLeastOne(goalListNumber > 24
            ? factors.logParameterA * MathF.Log(goalListNumber) - factors.logParameterB
            : factors.expParameterA * MathF.Exp(factors.expParameterB * goalListNumber), (int)(goalListNumber > 24 ? factors.logAdder : factors.expAdder));
    }

    /// <summary>
    /// Returns how many patients must be cured by doctors to reach a goal. The number is usually higher for rooms that cure patients faster.
    /// </summary>
    public static int GetObjectiveProgressForCurePatientInDoctor(int goalListNumber, string Tag, bool IsAnyDoctor)
    {
        var roomTime = 0f;
        var longestTime = 0f;
        foreach (var disease in GameData.Current.Medicines.ClinicDiseases)
        {
            if (GameData.Current.ObjectInfos.Find(disease.Doctor) is not DoctorRoomInfo room) continue;
            var time = room.cure.Entry.ProductionTime + room.cureTime;
            longestTime = MathF.Max(longestTime, time);
            if (room.Tag == Tag) roomTime = time;
        }
        // A room that cures nothing gets the smallest goal instead of an infinite one.
        if (roomTime <= 0) return 1;
        var factors = BundleManager.GetObjectiveProgressForCurePatientInDoctorFactor() ?? new();
        var amount = MathF.Floor(factors.adder + (longestTime / roomTime - BundleManager.GetObjectivesDocParam(Tag) + CalculateGrowth(goalListNumber,
            factors.power,
            factors.logBase)));
        return RoundToAtLeastOne(IsAnyDoctor ? factors.anyDoctorFactor * amount : amount);
    }

    public static int GetObjectiveProgressForCurePatientInHospitalRoom(int goalListNumber, HospitalPatientType hospitalPatientType)
    {
        var factors = BundleManager.GetObjectiveProgressForCurePatientInHospitalRoomFactor() ?? new();
        return RoundToAtLeastOne(MathF.Floor(factors.adder + CalculateGrowth(goalListNumber, factors.power, factors.logBase)) * hospitalPatientType switch
        {
            HospitalPatientType.RandomDisease => factors.deseaseFactor,
            HospitalPatientType.RandomGender => factors.sexFactor,
            HospitalPatientType.Bacteria => factors.bacteriaFactor,
            HospitalPatientType.Plant => factors.plantFactor,
            HospitalPatientType.VIP => factors.vipFactor,
            HospitalPatientType.RandomBloodType => factors.bloodFactor,
            _ => 1,
        });
    }

    public static int GetObjectiveProgressForCureKidstInDoctor(int goalListNumber)
    {
        var factors = BundleManager.GetObjectiveProgressForCureKidstInDoctorFactor() ?? new();
        return RoundToAtLeastOne(factors.adder + CalculateGrowth(goalListNumber, factors.power, factors.logBase));
    }

    public static int GetObjectiveProgressForDiagnosePatient(int goalListNumber, DiagnosePatientType diagnosePatientType)
    {
        var factors = BundleManager.GetObjectiveProgressForDiagnosePatientFactor() ?? new();
        var amount = MathF.Floor(factors.adder + CalculateGrowth(goalListNumber, factors.power, factors.logBase));
        return RoundToAtLeastOne(diagnosePatientType == DiagnosePatientType.SingleMachine ? amount : factors.diagnoseAnyFactor * amount);
    }

    static float CalculateGrowth(int goalListNumber, float power, float logBase) => MathF.Log(MathF.Pow(goalListNumber, power)) / MathF.Log(logBase);

    // The amount may be infinite because of a logarithm of 0 or a wrong remote setting. The result is then 1.
    static int RoundToAtLeastOne(float amount, int bonus = 0) => float.IsFinite(amount) ? Math.Max((int)MathF.Floor(amount) + bonus, 1) : 1;
}

/// <summary>Which patients in bed have to be cured for a level goal.</summary>
public enum HospitalPatientType { AnyPatient, RandomDisease, RandomGender, Bacteria, Plant, VIP, RandomBloodType }

/// <summary>Where patients have to be diagnosed for a level goal.</summary>
public enum DiagnosePatientType { AnyMachine, SingleMachine }
