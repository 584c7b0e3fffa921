using static Wendmoor.Balance.BoosterDatabase.Booster;

namespace Wendmoor.Events;

/// <summary>Adds the bonus from the player's active booster to some kinds of rewards. No other code uses this class yet.</summary>
public static class TimedEventsCalculator
{
    public enum Key
    {
        decreaseDoctorsWorkingTime, decreaseMedicineProductionTime, decreaseDiagnosticStationsTime, increaseXPForMedicineProduction, decreaseCostOfDiagnosis,
        increasePositiveEnergyForDoctors, increaseXPForDoctors, increaseGoldForDoctors, increaseXPForTreatmentRooms, increaseGoldForTreatmentRooms,
    }

    public static float GetParamValueAfterEventAndBooster(Key key, float value) => key switch
    {
        Key.decreaseDoctorsWorkingTime or Key.decreaseMedicineProductionTime or Key.decreaseDiagnosticStationsTime or Key.increaseXPForMedicineProduction
            or Key.decreaseCostOfDiagnosis => value,
        Key.increasePositiveEnergyForDoctors => MathF.Ceiling(value),
        Key.increaseXPForDoctors => MathF.Ceiling(value * GetBoosterFactor(BoosterID.DoctorExp, BoosterID.HospitalExp, BoosterID.HospitalCoinsAndExp)),
        Key.increaseGoldForDoctors => MathF.Ceiling(value * GetBoosterFactor(BoosterID.DoctorCoins, BoosterID.HospitalCoins, BoosterID.HospitalCoinsAndExp)),
        Key.increaseXPForTreatmentRooms => value * GetBoosterFactor(BoosterID.BedExp, BoosterID.HospitalExp, BoosterID.HospitalCoinsAndExp),
        Key.increaseGoldForTreatmentRooms => value * GetBoosterFactor(BoosterID.BedCoins, BoosterID.HospitalCoins, BoosterID.HospitalCoinsAndExp),
        _ => throw new ArgumentOutOfRangeException(nameof(key), key, "No such number."),
    };

    public static int GetParamValueAfterEventAndBooster(Key key, int value) => (int)GetParamValueAfterEventAndBooster(key, (float)value);

    static float GetBoosterFactor(params BoosterID[] boosters) => new BoosterableMutator(boosters).GetValue();
}
