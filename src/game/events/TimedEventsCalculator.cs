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
        Key.increaseXPForDoctors => MathF.Ceiling(value * GetBoosterFactor(BoosterType.Exp, BoosterTarget.DoctorPatient)),
        Key.increaseGoldForDoctors => MathF.Ceiling(value * GetBoosterFactor(BoosterType.Coin, BoosterTarget.DoctorPatient)),
        Key.increaseXPForTreatmentRooms => value * GetBoosterFactor(BoosterType.Exp, BoosterTarget.PatientCard),
        Key.increaseGoldForTreatmentRooms => value * GetBoosterFactor(BoosterType.Coin, BoosterTarget.PatientCard),
        _ => throw new ArgumentOutOfRangeException(nameof(key), key, "No such number."),
    };

    public static int GetParamValueAfterEventAndBooster(Key key, int value) => (int)GetParamValueAfterEventAndBooster(key, (float)value);

    static float GetBoosterFactor(BoosterType reward, BoosterTarget patients) => new BoosterableMutator(reward, patients).GetValue();
}
